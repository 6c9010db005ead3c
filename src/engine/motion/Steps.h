// Lets frames of game time pass, for tests.
#pragma once
#include "base/FrameLoop.h"

inline void Steps(int count, double seconds = 0.1) {
  while (count--) FrameLoop::Main().Step(seconds);
}
