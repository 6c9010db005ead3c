#pragma once
#include "base/Log.h"
#include "framework/controllers/Controller.h"

// Controllers that the session starts and that aren't built yet: they only say so. When one lands, its header is
// included in the place of the class here, and its line in StandIns.cpp goes.

namespace Common {

template <class T, class Args = Unit>
class LaterController : public Controller<Args> {
 protected:
  Task<> OnInitializeWith(Args, CancellationToken) final { return {}; }
  Task<> Running(CancellationToken) final {
    GetLogger("StandIns")->Debug("Not built yet: " + std::string(ShortName(TypeName<T>)));
    return {};
  }
};
template <class T>
class LaterPlain : public LaterController<T> {
  Task<> OnInitialize(CancellationToken) final { return {}; }
};

/// Login and all that comes with it.
class ServicesInitializeController : public LaterPlain<ServicesInitializeController> {};
/// Login after the account was deleted.
class SessionRestartController : public LaterPlain<SessionRestartController> {};
/// Measures while the game runs.
class ApplicationMetricsController : public LaterPlain<ApplicationMetricsController> {};
/// Downloads what features will show.
class FeaturesPreloadStartController : public LaterPlain<FeaturesPreloadStartController> {};

struct LevelCostSeed {
  int MapIndex = 0;
  std::string AssetName;
};
/// Gives a map its level costs when the server's aren't there yet.
class SetUpProgressLevelCostDataController
    : public LaterController<SetUpProgressLevelCostDataController, LevelCostSeed> {
  Task<> OnInitialize(LevelCostSeed, CancellationToken) final { return {}; }
};

// Each stays until its condition is over.
class BlackoutMaintenanceModePopupController : public LaterPlain<BlackoutMaintenanceModePopupController> {};
class MultipleTabsPopupController : public LaterPlain<MultipleTabsPopupController> {};

}  // namespace Common
