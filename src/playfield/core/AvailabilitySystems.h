#pragma once
#include "base/Random.h"
#include "ecs/PlayField.h"
#include "framework/systems/EcsNames.h"

// After every move: which cards lie free, what colour they have, and which of them can be played next.

namespace Features::Playfield {

namespace Cards {
class OpenCardsSystem : public ReactiveEcsSystemController<PlayFieldEntity>, public IInitializeSystem {
 public:
  explicit OpenCardsSystem(Ref<PlayFieldContext> playField);
  void Initialize() override;

 protected:
  bool Filter(PlayFieldEntity& card) override { return card.isPlayfieldCard(); }
  void Execute(EntitySpan<PlayFieldEntity> cards) override;

 private:
  /// Whatever covered it has left.
  bool IsEntityOpened(const PlayFieldEntity& card) const;

  Ref<PlayFieldContext> _playField;
  PlayFieldGroup _lying;
};

/// A colour card of random colour keeps the one that was drawn for it.
class UpdateCardColorSystem : public ReactiveEcsSystemController<PlayFieldEntity>, public IInitializeSystem {
 public:
  UpdateCardColorSystem(Ref<PlayFieldContext> playField, Ref<IRandom> random);
  void Initialize() override;

 protected:
  bool Filter(PlayFieldEntity& card) override {
    return card.hasClassicCard() || card.hasBigCard() || card.hasColorCard();
  }
  void Execute(EntitySpan<PlayFieldEntity> cards) override;

 private:
  void SetSuitColor(PlayFieldEntity& card);

  Ref<IRandom> _random;
  PlayFieldGroup _classic, _big, _color;
};

/// Features say why a card can't be played; it can again when the last reason is gone.
class ApplyUnplayableCardSystem : public EcsSystemController, public IInitializeSystem, public IExecuteSystem {
 public:
  explicit ApplyUnplayableCardSystem(Ref<PlayFieldContext> playField);
  void Initialize() override { Execute(); }
  void Execute() override;

 private:
  PlayFieldGroup _marked;
};
}  // namespace Cards

namespace Stack {
class AvailablePlayCardSystem : public EcsSystemController, public IInitializeSystem, public IExecuteSystem {
 public:
  explicit AvailablePlayCardSystem(Ref<PlayFieldContext> playField);
  void Initialize() override { Execute(); }
  void Execute() override;
  /// Has something that can fit: other cards leave the board in other ways.
  static bool IsMatchableCard(const PlayFieldEntity& card);
  static bool IsInactiveCard(const PlayFieldEntity& card);

 private:
  Ref<PlayFieldContext> _playField;
  PlayFieldGroup _board;
};
}  // namespace Stack

}  // namespace Features::Playfield
