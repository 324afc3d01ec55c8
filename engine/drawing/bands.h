// Work on the lines of a picture, shared among threads that stay: to start one takes as long as to draw a small place.
#pragma once

#include <functional>

// Calls `work(top, bottom)` for each of so many bands of the lines from 0 to `height`, side by side, and returns when
// all are done. Only for the frame loop; whoever works beside it has a thread already.
void InBands(int height, int bands, const std::function<void(int top, int bottom)>& work);

// For threads that work ahead: where there are few processors, they get what the frame loop leaves them.
void LetFrameLoopGoFirst();
