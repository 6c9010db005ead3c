#pragma once
#include "playfield/obstacles/presentation/ObstacleViewSystem.h"
#include "playfield/views/obstacles/SurpriseCardView.h"

// A closed surprise card gleams now and then, and sparkles once each time it opens.

namespace Features::Playfield::Surprise::View {

class SetupSurpriseCardViewSystem : public ObstacleViewSystem, public IExecuteSystem {
 public:
  explicit SetupSurpriseCardViewSystem(Needs needs);
  void Execute() override;

 private:
  Task<> Load(CancellationToken token) override;

  PlayFieldGroup _unseen;
  Common::ViewTemplate<Views::SurpriseCardView> _template;
};

/// The cards shine from the end of the deal on.
class ShineSurpriseCardViewSystem : public EcsSystemController,
                                    public IInitializeSystem,
                                    public IExecuteSystem,
                                    public ITearDownSystem {
 public:
  explicit ShineSurpriseCardViewSystem(Ref<PlayFieldContext> playField);
  void Initialize() override;
  void Execute() override;
  void TearDown() override { _stepBegun.Dispose(); }

 private:
  Task<> Shine(EntityRef<PlayFieldEntity> card);

  Ref<PlayFieldContext> _playField;
  PlayFieldGroup _ready;
  Subscription _stepBegun;
};

/// Waits while a power-up is shown.
class ShowSurpriseEffectViewSystem : public ReactiveObstacleViewSystem {
 public:
  explicit ShowSurpriseEffectViewSystem(Needs needs);

 private:
  void Execute(EntitySpan<PlayFieldEntity>) override;

  PlayFieldGroup _opened;
  LevelSound& _sound = AddSound("SurpriseCardAudioConfig", "SurpriseCardChannel");
};

/// A card that an undo has covered again keeps still until the covering card has landed.
class SetWaitForEndUndoAnimationViewSystem : public ReactiveEcsSystemController<PlayFieldEntity> {
 public:
  explicit SetWaitForEndUndoAnimationViewSystem(Ref<PlayFieldContext> playField);

 private:
  bool Filter(PlayFieldEntity& card) override { return card.hasSurpriseCardView() && !card.isOpened(); }
  void Execute(EntitySpan<PlayFieldEntity> cards) override;
};

class EnableSurpriseCardShineAfterUndoSystem : public ReactiveEcsSystemController<PlayFieldEntity> {
 public:
  explicit EnableSurpriseCardShineAfterUndoSystem(Ref<PlayFieldContext> playField);

 private:
  bool Filter(PlayFieldEntity& card) override { return !card.hasSurpriseCardView(); }
  void Execute(EntitySpan<PlayFieldEntity>) override;

  PlayFieldGroup _waiting;
};

class InvokeSurpriseCardCancellationTokenOnApplyUndoSystem : public ReactiveEcsSystemController<PlayFieldEntity> {
 public:
  explicit InvokeSurpriseCardCancellationTokenOnApplyUndoSystem(Ref<PlayFieldContext> playField);

 private:
  bool Filter(PlayFieldEntity& card) override { return card.hasSurpriseCardViewCancellationToken(); }
  void Execute(EntitySpan<PlayFieldEntity> cards) override;
};

class CancelSurpriseCardViewCancellationTokenSourceSystem : public EcsSystemController, public ITearDownSystem {
 public:
  explicit CancelSurpriseCardViewCancellationTokenSourceSystem(Ref<PlayFieldContext> playField)
      : _cards(playField->GetGroup(PlayFieldMatcher::SurpriseCardViewCancellationToken)) {}
  void TearDown() override;

 private:
  PlayFieldGroup _cards;
};

}  // namespace Features::Playfield::Surprise::View
