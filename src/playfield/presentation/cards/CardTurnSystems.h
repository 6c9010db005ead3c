#pragma once
#include "ecs/PlayField.h"
#include "framework/systems/EcsNames.h"

// Cards turn face up when they open and nothing is seen above them any more, and face down when something covers them
// again. CardFrontShowed says which side lies up once a turn has ended.

namespace Features::Playfield::Views {

class ShowFrontCardViewSystem : public ReactiveEcsSystemController<PlayFieldEntity> {
 public:
  explicit ShowFrontCardViewSystem(Ref<PlayFieldContext> playField);

 protected:
  bool Filter(PlayFieldEntity& card) override;
  void Execute(EntitySpan<PlayFieldEntity> cards) override;

 private:
  Task<> ShowFront(PlayFieldEntity& card);
  Ref<PlayFieldContext> _playField;
  PlayFieldGroup _waiting;
};

class ShowBackCardViewSystem : public ReactiveEcsSystemController<PlayFieldEntity> {
 public:
  explicit ShowBackCardViewSystem(Ref<PlayFieldContext> playField);

 protected:
  bool Filter(PlayFieldEntity& card) override;
  void Execute(EntitySpan<PlayFieldEntity> cards) override;

 private:
  Task<> ShowBack(PlayFieldEntity& card);
};

/// A card has left the board: those that it lay on may turn.
class RequestShowCardFrontToChildSystem : public ReactiveEcsSystemController<PlayFieldEntity> {
 public:
  explicit RequestShowCardFrontToChildSystem(Ref<PlayFieldContext> playField);

 protected:
  bool Filter(PlayFieldEntity& card) override { return !card.isPresentVisuallyOnPlayfield(); }
  void Execute(EntitySpan<PlayFieldEntity> cards) override;

 private:
  Ref<PlayFieldContext> _playField;
};

class CleanUpRequestShowFrontSystem : public EcsSystemController, public ICleanupSystem {
 public:
  explicit CleanUpRequestShowFrontSystem(Ref<PlayFieldContext> playField)
      : _requested(playField->GetGroup(PlayFieldMatcher::RequestShowCardFront)) {}
  void Cleanup() override {
    for (auto& card : _requested) card.isRequestShowCardFront(false);
  }

 private:
  PlayFieldGroup _requested;
};

}  // namespace Features::Playfield::Views
