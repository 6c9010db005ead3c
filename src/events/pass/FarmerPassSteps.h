#pragma once

#include <string_view>

#include "base/Disposables.h"

namespace Features::Missions {

/// Runs from Init to Dispose while the flag of the farmer pass is on, which may be several times.
struct IFarmerPassInitializeStep : IDisposable {
  virtual void Init() = 0;
};

struct FarmerPassSteps {
  using Entry = IFarmerPassInitializeStep;
  static constexpr std::string_view Rows[] = {"MissionsService", "FarmerPassConfigHandler",
                                              "MissionsTutorialStatusProvider", "CompleteFarmTasks"};
};

}  // namespace Features::Missions
