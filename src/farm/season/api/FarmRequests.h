#pragma once
#include "framework/controllers/ControllerEvent.h"

namespace Common {

enum class FarmExitType { Map, HallOfFarms };

class CloseFarmStateEvent : public AnonymousControllerEvent {
 public:
  explicit CloseFarmStateEvent(FarmExitType exitType) : ExitType(exitType) {}
  FarmExitType ExitType;
};

class ReloadFarmStateEvent : public AnonymousControllerEvent {};

}  // namespace Common
