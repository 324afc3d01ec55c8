// A list in columns of 35 records, five columns to a page. Its arrows move the page by one column.
#pragma once

#include <string>
#include <vector>

#include "engine/scene/scene.h"

struct ListRecord {
  std::string text;
  Colour bar, letters{0, 0, 0};
  Action press;
  int marks = 0;            // letters in front of the name, which a strip sets off
  bool is_complex = false;  // framed
};

class ListPages {
 public:
  // "room" or "progress", as the scene data names its parts.
  ListPages(Scene& scene, std::string type);

  // Shows the first page.
  void Fill(std::vector<ListRecord> records);

 private:
  void MoveList(int columns);
  void ShowPage();
  void CreateColumn(std::size_t column);
  void CreateRecord(std::size_t number, const std::string& column, double y);

  Scene& scene_;
  const std::string type_;
  std::vector<ListRecord> records_;
  std::size_t first_ = 0;             // column on the page
  std::vector<std::string> columns_;  // their objects
};
