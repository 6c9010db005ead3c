#pragma once
#include "framework/controllers/ControllerEvent.h"

namespace Common {

/// Asks the idle map for the board of daily gifts.
class DailyGoodiesEvent : public AnonymousControllerEvent {};

}  // namespace Common
