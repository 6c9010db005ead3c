#pragma once
#include "framework/controllers/Controller.h"

namespace Common {

/// A door: measures while the game runs.
class ApplicationMetricsController : public Controller<> {};

}  // namespace Common
