#pragma once
#include "base/Event.h"

namespace Common {

/// Once a second of game time: for countdowns.
class ITickerProvider {
 public:
  virtual ~ITickerProvider() = default;
  Event<> TickElapsed;
};

}  // namespace Common
