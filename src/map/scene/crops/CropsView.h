#pragma once
#include "base/Task.h"
#include "engine/scene/Node.h"
#include "map/data/MapViewData.h"

namespace Common {
class BoundBoxView;
}

namespace Features::Map::Views::Crops {
class CropGoldenGladeView;
class CropParticlesView;
class CropsFullView;
class CropsSproutsView;

/// One crop beside the road, on all its beds. It switches its parts, any of which may be missing.
class CropsView : public Engine::Component {
 public:
  using CropState = Data::Crops::CropState;
  static void Describe(Fields<CropsView>& f);

  std::int32_t Index = 0;  ///< its place on the map, counted from 1
  Common::BoundBoxView* BoundBoxView() const;

  /// False when the state is shown already.
  bool DisplayCurrentCropState(CropState state, bool immediate);
  /// A crop whose levels are being played, after so many of them.
  void DisplaySprouts(bool immediately, int progress);
  /// A crop that the player has not reached: only its signs stand there.
  void HideAll();
  void SetClearState() { _currentState = CropState::None; }

  /// Shown in a crop whose Golden Glade is finished. What is shown already stays.
  void SetGladeCropDecorations(bool enabled);
  void DisplayGoldenGladeBadge();
  void DisplayGoldenGladeParticles();

  /// Where the fruit of a harvest flies to.
  void SetParticleTarget(Engine::Link<Engine::Node> target) { _particleTarget = target; }
  Task<> WaitForFirstParticleFinishMoving();
  Task<> WaitForAllParticlesFinishMoving();

 private:
  enum class Look { Closed, Sprouts, Grown };
  void Show(Look look);
  void DisplayUpToGrowth(bool immediately);
  void DisplayTheGrowth(bool immediately);
  void DisplayHarvest();

  Engine::Link<CropsSproutsView> _sprouts;
  Engine::Link<CropsFullView> _full;
  Engine::Link<CropParticlesView> _particles;
  Engine::Link<CropGoldenGladeView> _goldenGlade;
  Engine::Link<Engine::Node> _signs, _particleTarget;
  CropState _currentState = CropState::None;
  bool _isGladeDecorationEnabled = false;
};

}  // namespace Features::Map::Views::Crops
