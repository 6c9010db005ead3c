#pragma once
#include "ecs/PlayField.h"
#include "framework/systems/EcsNames.h"

// How kind the stack has been: which of its cards found an open card to go with when they were drawn.

namespace Features::Playfield::Events {

class UpdateOpenedStackCardStatusSystem : public EcsSystemController,
                                          public IInitializeSystem,
                                          public IExecuteSystem,
                                          public ITearDownSystem {
 public:
  explicit UpdateOpenedStackCardStatusSystem(Ref<PlayFieldContext> playField);
  void Initialize() override;
  void Execute() override;
  void TearDown() override { _drawn.Dispose(); }

 private:
  void UpdateOpenedStackCardStatus(PlayFieldEntity& card);

  PlayFieldGroup _onTray, _backOnTray, _open;
  Subscription _drawn;
};

/// Keeps the share of playable cards and the longest run of unplayable ones.
class CalculateUnplayableCardSequenceSystem : public EcsSystemController,
                                              public IInitializeSystem,
                                              public ITearDownSystem {
 public:
  explicit CalculateUnplayableCardSequenceSystem(Ref<PlayFieldContext> playField);
  void Initialize() override;
  void TearDown() override { _changed.Dispose(); }

 private:
  void CalculateUnplayableCardsInRow();

  Ref<PlayFieldContext> _playField;
  PlayFieldGroup _opened;
  Subscription _changed;
};

}  // namespace Features::Playfield::Events
