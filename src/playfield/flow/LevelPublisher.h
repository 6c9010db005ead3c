#pragma once
#include "framework/controllers/ControllerResources.h"
#include "framework/controllers/ObjectHolder.h"
#include "playfield/core/StarLogicConfigurationProvider.h"
#include "playfield/finish/WinBehaviours.h"
#include "playfield/helping-hand/HelpingHandSettings.h"
#include "playfield/requests/RequestPlayfieldStatePayload.h"

namespace Features::Playfield {

/// Gives the data of the level in play to the controllers and systems that are made in it. The scope that is passed in
/// takes the data back, so nothing of a level outlives it.
class LevelPublisher {
 public:
  template <class T>
  using Holder = Ref<ObjectHolderAcrossControllersChildren<T>>;
  struct Needs {
    Holder<Common::CropArrayIndex> LevelIndex;
    Holder<Data::StartLevelConfig> Start;
    Holder<IPlayfieldExitStates> ExitStates;
    Holder<Map::Data::LevelCost::ProgressLevelCostData> ProgressCosts;
    Holder<Map::Data::TutorialLevelData> Tutorials;
    Holder<Data::TournamentLevelData> Tournament;
    Holder<Finish::FinishLevelEndBehaviour> EndBehaviour;
    Holder<Data::LevelPropertyBase> Deal;
    Ref<Providers::LevelCostByModeProvider> Costs;
    Ref<Data::HelpingHand::HelpingHandSettings> HelpingHand;
  };
  explicit LevelPublisher(Needs needs) : _use(std::move(needs)) {}

  void PublishRequest(const RequestPlayfieldStatePayload& request, ControllerResources& scope);
  /// The deal that the simulator has chosen. Its play begins without any help from the helping hand.
  void PublishDeal(Ref<Data::LevelPropertyBase> deal, ControllerResources& scope);

 private:
  Needs _use;
};

}  // namespace Features::Playfield
