#pragma once
#include "common/player/repositories/IRepository.h"
#include "ecs/PlayField.h"
#include "framework/controllers/ObjectHolder.h"
#include "map/data/TutorialLevelData.h"
#include "playfield/data/LevelProperty.h"
#include "playfield/data/StartLevelConfig.h"
#include "playfield/views/canvas/PlayfieldCanvas.h"
#include "tutorials/core/TutorialActionNeeds.h"
#include "tutorials/core/TutorialSession.h"
#include "tutorials/core/TutorialStep.h"

namespace Common::Tutorial {

/// A lesson inside a level. A derived class says when it is enabled, names the kinds of its actions with Prewarm if it
/// does more than explain, and writes its script, in which each showing is a PlayfieldPrompt.
class PlayfieldTutorialStep : public TutorialStepController<Ref<PlayFieldContext>> {
 public:
  struct StepNeeds {
    TutorialActionNeeds Actions;
    Ref<TutorialCanvas> Overlay;
    Ref<Features::Playfield::Views::PlayfieldCanvas> Canvas;
    Ref<Features::Playfield::Data::LevelPropertyBase> Deal;
    Ref<Features::Playfield::Data::StartLevelConfig> Start;
    Ref<IRepository<IUnmappedPlayerDataPart>> Player;
    Ref<IRepository<ICropDataPart>> Crops;
    Ref<IRepository<ITutorialDataPart>> Tutorials;
    Ref<TutorialSession> Session;
    Ref<ObjectHolderAcrossControllersChildren<Features::Map::Data::TutorialLevelData>> FirstLevels;
  };
  void InjectBase(StepNeeds needs) { _step = std::move(needs); }

 protected:
  friend class PlayfieldPrompt;

  /// For CreateTutorialActions: the views of these kinds are loaded before the level's first tick, and stay ready.
  template <class... TActions>
  void Prewarm(const Factory<TActions>&... kinds) {
    (_prewarming.push_back([this, action = Children().Create(kinds)](CancellationToken token) {
      return action->PrewarmActionPool(&Resources(), std::move(token));
    }),
     ...);
  }
  /// Names what PlayfieldPrompt::AddExplanation shows.
  void CreateTutorialActions() override;
  Task<> PrewarmTutorialActions(CancellationToken token) override;

  PlayFieldContext& World() const { return *Payload(); }
  const TutorialActionNeeds& Actions() const { return _step.Actions; }
  MainMapLevelNumber CurrentLevel() const;
  MainMapLevelNumber LatestLevel() const;
  /// A level of the main map, and not in one of the deals for replays.
  bool IsMainDealOfProgressLevel() const;
  /// The level of the main map that introduces a feature, as long as the player has never won it.
  bool IsUnwonFirstLevel(std::int32_t Features::Map::Data::TutorialLevelData::* firstLevel) const;

  /// No prompt is shown: two would both point at what the later one speaks of.
  bool IsAlone() const;
  bool IsTrayCardPlaced() const;
  // These three also wait until no other prompt is shown.
  Task<> WaitForTrayCardPlaced(CancellationToken token);
  Task<> WaitForIntroEnd(CancellationToken token);
  /// Waits until the condition holds. False when the level is over first.
  Task<bool> WaitForMoment(std::function<bool()> hasCome, CancellationToken token);
  /// Waits for the end of the level, and tells whether it is won.
  Task<bool> WaitForWin(CancellationToken token);
  /// Waits for the end of the level, and sets the flag when it is won.
  Task<> StoreWhenWon(bool ITutorialDataPart::* flag, CancellationToken token);
  void Store(bool ITutorialDataPart::* flag);
  /// The node of the card's view.
  static Engine::Node& NodeOf(PlayFieldEntity& card);

  StepNeeds _step;

 private:
  std::vector<std::function<Task<>(CancellationToken)>> _prewarming;
};

}  // namespace Common::Tutorial
