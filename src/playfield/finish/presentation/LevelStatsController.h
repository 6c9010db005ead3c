#pragma once
#include "assets/provider/IAssetProvider.h"
#include "base/Container.h"
#include "common/data/GameModes.h"
#include "common/finance/meters/TransactionAnimation.h"
#include "framework/controllers/Controller.h"
#include "playfield/data/LevelProperty.h"
#include "playfield/requests/LevelEndEvents.h"

namespace Features::Playfield {
namespace Views::FinishLevel {
class FinishLevelBaseView;
class FinishLevelStatsView;
}  // namespace Views::FinishLevel

namespace Finish {

struct FinishLevelStatsArgs {
  Ref<Views::FinishLevel::FinishLevelBaseView> Window;
  FinishPlayfieldEvent Finish;
};

// The templates of the windows.
const char* GetFinishLevelWithWinPrefabKey(Common::GameLevelType level);
const char* GetFinishLevelWithLosePrefabKey(Common::GameLevelType level);
/// Puts what the level has brought into the window at its end, and counts it up together with the meter of the credits.
/// It stays in the window, which owns it.
class FinishLevelStatsClassicViewController : public Controller<FinishLevelStatsArgs> {
 public:
  FinishLevelStatsClassicViewController(Ref<Common::IAssetProvider> assets,
                                        Ref<Common::ITransactionAnimationController> meters)
      : _assets(std::move(assets)), _meters(std::move(meters)) {}

 protected:
  Task<> OnInitialize(FinishLevelStatsArgs args, CancellationToken token) override;
  Task<> Running(CancellationToken token) override;

 private:
  Task<> AnimateCurrency(CancellationToken token);

  Ref<Common::IAssetProvider> _assets;
  Ref<Common::ITransactionAnimationController> _meters;
  Engine::Link<Views::FinishLevel::FinishLevelStatsView> _statsView;
  FinishPlayfieldEvent _finish;
};

class FinishLevelStatsFarmViewController;

/// Runs the farm's variant after a level with gem cards, and the classic one after any other.
class FinishLevelStatsViewController : public Controller<FinishLevelStatsArgs> {
 public:
  FinishLevelStatsViewController(Ref<Data::LevelPropertyBase> deal,
                                 Factory<FinishLevelStatsClassicViewController> classic,
                                 Factory<FinishLevelStatsFarmViewController> farm)
      : _deal(std::move(deal)), _classic(std::move(classic)), _farm(std::move(farm)) {}

 private:
  Task<> OnInitialize(FinishLevelStatsArgs args, CancellationToken token) override;
  Task<> Running(CancellationToken token) override { return _variant->Execute(std::move(token)); }

  Ref<Data::LevelPropertyBase> _deal;
  Factory<FinishLevelStatsClassicViewController> _classic;
  Factory<FinishLevelStatsFarmViewController> _farm;
  Ref<Controller<FinishLevelStatsArgs>> _variant;
};

}  // namespace Finish
}  // namespace Features::Playfield
