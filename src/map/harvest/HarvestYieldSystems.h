#pragma once
#include "map/harvest/HarvestButtonSystems.h"
#include "presentation/finance/CreditsMeterView.h"

// Show what a harvest has brought.

namespace Features::Map {

/// Streams of fruits come from the crops beside the screen and fly to the meter. The harvest ends with the last one.
class PlayOutOfScreenParticlesAnimationViewSystem : public ReactiveMapSystem, public Common::OpensViews {
 public:
  struct Needs {
    Ref<MapContext> Map;
    Ref<Views::MapCanvas> Canvas;
    Ref<Harvest::PlayerRepository> Player;
    Ref<Harvest::CropRepository> Crops;
    Ref<Harvest::IHarvestNotifier> Notifier;
  };
  explicit PlayOutOfScreenParticlesAnimationViewSystem(Needs needs);

 private:
  using Stream = Harvest::HarvestOutsideScreenParticlesView;
  enum class Side { Left, Right };
  void Execute(MapEntities) override { PlayOutOfScreenParticles().Forget(); }
  Task<> PlayOutOfScreenParticles();
  /// One stream for each map that has some of the crops.
  Task<> PlayFruits(std::vector<int> crops, Side side);
  Task<> PlayCoins();
  Task<> Fly(Ref<Stream> stream);

  Needs _use;
};

/// Lists what a harvest has paid, line by line: the base or the earlier maps, the daily bonus, then each crop of the
/// map from the latest back.
class PlayHarvestCreditsTextAnimationViewSystem : public ReactiveMapSystem, public Common::OpensViews {
 public:
  struct Needs {
    Ref<MapContext> Map;
    Ref<Views::MapCanvas> Canvas;
    Ref<Harvest::PlayerRepository> Player;
    Ref<Harvest::CropRepository> Crops;
    Ref<Harvest::IHarvestRewardsController> Rewards;
  };
  explicit PlayHarvestCreditsTextAnimationViewSystem(Needs needs);

 private:
  void Execute(MapEntities) override;
  Task<> ShowLines(bool hasDailyBonus, CancellationToken token);
  Task<> ShowNextLine(Task<std::string> name, std::int64_t credits, CancellationToken token);

  Needs _use;
  CancellationSource _run;
};

}  // namespace Features::Map
