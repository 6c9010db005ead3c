#pragma once
#include "framework/controllers/ControllerEvent.h"

namespace Common {

/// Marks the requests that lead to a farm: clouds cover the way there.
struct IFarmRequest {
  virtual ~IFarmRequest() = default;
};

enum class FarmExitType { Map, HallOfFarms };

class CloseFarmStateEvent : public AnonymousControllerEvent {
 public:
  explicit CloseFarmStateEvent(FarmExitType exitType) : ExitType(exitType) {}
  FarmExitType ExitType;
};

class ReloadFarmStateEvent : public AnonymousControllerEvent {};

}  // namespace Common
