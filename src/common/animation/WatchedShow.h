#pragma once
#include "base/Event.h"

namespace Common {

/// A show that the player can only watch. While it runs, a touch anywhere lets the game's time go faster, until no show
/// is left.
class WatchedShow {
 public:
  WatchedShow();
  ~WatchedShow();
  WatchedShow(const WatchedShow&) = delete;

 private:
  Subscription _touches;
};

}  // namespace Common
