#pragma once
#include "playfield/boosters/presentation/BoosterViews.h"

// The meter runs behind the rules: it plays the completed streaks one by one and counts them in StreaksCountVisual.
// StreakMeterState tells the phase of that, and the rewards set off with AcquiringReward.

namespace Features::Playfield::Streak {

bool IsAcquiringReward(PlayFieldContext& playField);

namespace Views {

class SetActiveStreakMeterViewSystem : public EcsSystemController, public IInitializeSystem {
 public:
  SetActiveStreakMeterViewSystem(Ref<PlayFieldContext> playField, Ref<PlayfieldCanvas> canvas)
      : _playField(std::move(playField)), _canvas(std::move(canvas)) {}
  void Initialize() override;

 private:
  Ref<PlayFieldContext> _playField;
  Ref<PlayfieldCanvas> _canvas;
};

/// Sets the meter up. After an undo it stops whatever the meter plays, and shows at once how the rules stand.
class ReactOnUndoStreakCompletedViewSystem : public ReactiveEcsSystemController<PlayFieldEntity>,
                                             public IInitializeSystem,
                                             public ITearDownSystem {
 public:
  ReactOnUndoStreakCompletedViewSystem(Ref<PlayFieldContext> playField, Ref<PlayfieldCanvas> canvas);
  void Initialize() override;
  void TearDown() override;

 protected:
  bool Filter(PlayFieldEntity& card) override { return card.isApplyUndoAction() && _playField->hasStreakProperties(); }
  void Execute(EntitySpan<PlayFieldEntity>) override;

 private:
  void UpdatePreviousReward();
  Ref<PlayFieldContext> _playField;
  Ref<PlayfieldCanvas> _canvas;
};

class UpdateStreakMeterIndicatorOnPlayCardViewSystem : public ReactiveEcsSystemController<PlayFieldEntity> {
 public:
  UpdateStreakMeterIndicatorOnPlayCardViewSystem(Ref<PlayFieldContext> playField, Ref<PlayfieldCanvas> canvas);

 protected:
  bool Filter(PlayFieldEntity& card) override { return card.hasStackCard() || card.isPlayfieldCard(); }
  void Execute(EntitySpan<PlayFieldEntity>) override;

 private:
  Ref<PlayFieldContext> _playField;
  Ref<PlayfieldCanvas> _canvas;
};

class ReactOnStreakCompletedViewSystem : public EcsSystemController, public IExecuteSystem {
 public:
  ReactOnStreakCompletedViewSystem(Ref<PlayFieldContext> playField, Ref<PlayfieldCanvas> canvas)
      : _playField(std::move(playField)), _canvas(std::move(canvas)) {}
  void Execute() override;

 private:
  Task<> UpdateNextReward(CancellationToken token);
  Task<> PendingStreakRewardState(CancellationToken token);
  Task<> AcquiringRewardState(CancellationToken token);
  Task<> ChangingToNextStreakRewardState(CancellationToken token);

  Ref<PlayFieldContext> _playField;
  Ref<PlayfieldCanvas> _canvas;
  std::optional<CancellationToken> _pass;  // of the one that runs, unless it is cancelled
};

/// The longer the run, the higher the tone.
class PlayAudioOnPlayfieldCardTapSystem : public ReactiveEcsSystemController<PlayFieldEntity> {
 public:
  explicit PlayAudioOnPlayfieldCardTapSystem(BoosterViewNeeds needs);

 protected:
  Task<> OnInitialize(CancellationToken token) override;
  bool Filter(PlayFieldEntity& card) override;
  void Execute(EntitySpan<PlayFieldEntity>) override;

 private:
  BoosterViewNeeds _use;
  Ref<LevelSound> _tap;
};

}  // namespace Views
}  // namespace Features::Playfield::Streak
