// Things that are costly to make, kept by what they were made from until they have not been used for a while.
#pragma once

#include <unordered_map>
#include <utility>

template <class Key, class T, class Hash>
class Recent {
 public:
  // Null when it is not there (any more). The pointer is good until the next call.
  T* Find(const Key& key) {
    const auto young = young_.find(key);
    if (young != young_.end()) return &young->second;
    const auto old = old_.find(key);
    if (old == old_.end()) return nullptr;
    return &young_.insert(old_.extract(old)).position->second;
  }

  T& Keep(const Key& key, T thing) { return young_.insert_or_assign(key, std::move(thing)).first->second; }

  // Drops what was not used since the last call, unless somebody still holds it.
  template <class Test>
  void Age(const Test& is_held) {
    std::erase_if(old_, [&](const auto& entry) { return !is_held(entry.second); });
    young_.merge(old_);
    old_ = std::move(young_);
    young_.clear();
  }

 private:
  std::unordered_map<Key, T, Hash> young_, old_;
};
