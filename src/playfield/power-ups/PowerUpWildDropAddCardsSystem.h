#pragma once
#include "base/Random.h"
#include "ecs/PlayField.h"
#include "framework/systems/EcsNames.h"
#include "playfield/data/Cards.h"

namespace Features::Playfield::PowerUps::WildDrop {

/// Tucks up to three wild cards under cards of the board during the intro, rather under those that lie high. None goes
/// where it would cover what it waits for itself: both would stay for ever.
class PowerUpWildDropAddCardsSystem : public EcsSystemController, public IExecuteSystem {
 public:
  PowerUpWildDropAddCardsSystem(Ref<PlayFieldContext> playField, Ref<IRandom> random);
  void Execute() override;

 private:
  using Cards = std::vector<PlayFieldEntity*>;

  /// Answers whether there was a place for it.
  bool DropUnder(const PlayFieldEntity& card, const Cards& board);
  /// Answers with the direction in which the wild card may be pushed on.
  glm::vec2 SetWildCardPosition(const PlayFieldEntity& card, Data::Cards::CardProperty& wild) const;
  int GetSortingOrderForNewWildCard(const PlayFieldEntity& card) const;
  void UpdateSortingOrderForAllPlayfieldCards(int newWildCardSortingOrder);

  Ref<PlayFieldContext> _playField;
  Ref<IRandom> _random;
  PlayFieldGroup _board;
};

}  // namespace Features::Playfield::PowerUps::WildDrop
