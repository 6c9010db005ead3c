#pragma once
#include "common/geometry/PositionComparator.h"
#include "engine/motion/ClipPlayer.h"
#include "map/scene/crops/PlantPlace.h"
#include "presentation/graphics/BoundBox.h"

namespace Features::Map::Views::Crops {

/// One plant of a finished crop. It moves by the clips of the player on its node, and only while its crop is in sight.
class CropPiesView : public Engine::Component, public Common::IBecomeVisible, public Common::IBecomeInvisible {
 public:
  static void Describe(Fields<CropPiesView>&) {}

  void DisplayUpToGrowth() { PlayThen("up_to_growth", "up_to_growth_idle").Forget(); }
  void DisplayGrown() { PlayThen("growth", "growth_idle").Forget(); }
  void DisplayUpToGrowthIdle() { Play("up_to_growth_idle"); }
  void DisplayGrownIdle() { Play("growth_idle"); }
  void DisplayHarvest() { Play("harvest"); }
  void PlayReset() { Play("reset"); }

  void ObjectBecomeVisible() override { Animation().SetEnabled(true); }
  void ObjectBecomeInvisible() override { Animation().SetEnabled(false); }

 private:
  Engine::ClipPlayer& Animation() const { return *Owner().Get<Engine::ClipPlayer>(); }
  void Play(std::string_view clip);
  Task<> PlayThen(std::string clip, std::string idle);

  int _plays = 0;  // a later clip ends the wait for an idle one
};

/// A crop whose levels are all won. Its plants grow and are harvested one after the other, from a corner on.
class CropsFullView : public Engine::Component {
 public:
  static void Describe(Fields<CropsFullView>& f);

  // All plants at once.
  void DisplayUpToGrowth();
  void DisplayGrowth();
  void PlayReset();

  void PlayFromEmptyToUpToGrowth() { PlayInTurn(&CropPiesView::DisplayUpToGrowth); }
  void PlayGrown() { PlayInTurn(&CropPiesView::DisplayGrown); }
  void PlayHarvest() { PlayInTurn(&CropPiesView::DisplayHarvest); }

 protected:
  void OnCreated() override;

 private:
  using Comparison = Common::PositionComparator::Comparison;
  using Action = void (CropPiesView::*)();
  void PlayInTurn(Action action);
  Task<> PlayLater(Engine::Link<CropPiesView> piece, Action action, float seconds);

  Engine::Link<Engine::Node> _piece;  // hidden; every plant is a copy of it
  std::vector<PlantPlace> _plants;    // from back to front
  float _growDelay = 0.01f;           // seconds from one plant to the next
  Engine::vec2 _sortingFactor{1};
  Comparison _xComp = Comparison::TheBiggest, _yComp = Comparison::TheSmallest;
  std::vector<Engine::Link<CropPiesView>> _cropsPies;  // in the order in which they play
};

}  // namespace Features::Map::Views::Crops
