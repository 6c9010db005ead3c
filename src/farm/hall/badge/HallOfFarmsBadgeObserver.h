#pragma once
#include "base/Event.h"
#include "base/Object.h"

namespace Features::HallOfFarms {

/// Brings a tap on the book's badge to the screen that is up, which opens the book.
class HallOfFarmsBadgeObserver : public Object {
 public:
  Event<> BadgeClicked;
  void NotifyAboutClick() { BadgeClicked(); }
};

}  // namespace Features::HallOfFarms
