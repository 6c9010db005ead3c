#pragma once
#include "framework/controllers/Controller.h"

namespace Common {

/// A door: downloads what features will show.
class FeaturesPreloadStartController : public Controller<> {};

}  // namespace Common
