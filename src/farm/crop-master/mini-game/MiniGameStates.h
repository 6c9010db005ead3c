#pragma once
#include "farm/crop-master/mini-game/MiniGameTutorials.h"
#include "framework/states/State.h"
#include "map/scene/api/RootMapState.h"
#include "presentation/finance/TransactionParticleProvider.h"

// The game of picking prizes, in this order. What was picked is in the player's record at once, so a game goes on where
// it was left.

namespace Features::CropMaster {

struct MiniGameNeeds {
  Ref<CropMasterFacade> Facade;
  Ref<CropMasterMiniGameView> View;
  Ref<CropMasterMiniGameUIView> UI;
};

/// The fruits grow in no order, and the prizes that were picked before come back.
class CropMasterMiniGameIntroState : public State<> {
 public:
  CropMasterMiniGameIntroState(MiniGameNeeds needs, Ref<IRandom> random)
      : _use(std::move(needs)), _random(std::move(random)) {}

 private:
  Task<> OnInitialize(CancellationToken) override { return {}; }
  Task<StackInstruction> RunningForResult(CancellationToken token) override;

  MiniGameNeeds _use;
  Ref<IRandom> _random;
};

/// The player picks until no pick is left.
class CropMasterMiniGamePlayState : public State<> {
 public:
  CropMasterMiniGamePlayState(MiniGameNeeds needs, Factory<CropMasterMiniGamePickTutorialController> tutorial)
      : _use(std::move(needs)), _tutorial(std::move(tutorial)) {}

 private:
  Task<> OnInitialize(CancellationToken) override { return {}; }
  Task<StackInstruction> RunningForResult(CancellationToken token) override;
  void OnPrizeClicked(int place);
  Task<> ShowPick(MiniGameReward reward);

  MiniGameNeeds _use;
  Factory<CropMasterMiniGamePickTutorialController> _tutorial;
  int _picksLeft = 0, _shownPicksLeft = 0;  // the second trails behind while prizes are revealed
  std::vector<Task<>> _pickAnimations;
};

/// Offers another pick for a video, and shows what lay behind the other fruits.
class CropMasterMiniGameCollectOrOneMoreState : public State<> {
 public:
  struct Needs {
    MiniGameNeeds Game;
    Ref<CropMasterVideoAdsService> Videos;
    Factory<CropMasterMiniGamePlayState> Play;
    Factory<CropMasterMiniGameVideoAdsTutorialController> Tutorial;
  };
  explicit CropMasterMiniGameCollectOrOneMoreState(Needs needs) : _use(std::move(needs)) {}

 private:
  Task<> OnInitialize(CancellationToken) override { return {}; }
  Task<StackInstruction> RunningForResult(CancellationToken token) override;
  /// Whether it has won more picks.
  Task<bool> OfferVideo(CancellationToken token);
  Task<> ShowButtons(CancellationToken token);
  Task<> RevealUnselected(CancellationToken token);

  Needs _use;
  bool _isVideoClicked = false, _isCollectClicked = false;
};

/// Pays the prizes, and returns to the map.
class CropMasterMiniGameCollectingState : public State<> {
 public:
  CropMasterMiniGameCollectingState(MiniGameNeeds needs, Factory<Common::RootMapState> map,
                                    Ref<Common::ITransactionParticleProvider> particles)
      : _use(std::move(needs)), _map(std::move(map)), _particles(std::move(particles)) {}

 private:
  Task<> OnInitialize(CancellationToken) override { return {}; }
  Task<StackInstruction> RunningForResult(CancellationToken token) override;
  Task<> CollectCredits(MiniGameData game, CancellationToken token);
  Task<> CollectOthers(MiniGameData game, CancellationToken token);

  MiniGameNeeds _use;
  Factory<Common::RootMapState> _map;
  Ref<Common::ITransactionParticleProvider> _particles;
};

}  // namespace Features::CropMaster
