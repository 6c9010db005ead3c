/*
 * Turns a deal into entities, one for each card of the board and of the stack, numbered in the
 * order of the deal. SetCard is given the card's property, while the loops here add what depends
 * on its place. Later the stack's numbers are kept up by two group subscriptions, which live from
 * Initialize to TearDown and shift cards when an extra card is hidden or shown.
 */
#include "playfield/core/BoardSetupSystems.h"

#include "ecs/components/Cards.h"
#include "ecs/components/MetaFeatures.h"
#include "playfield/core/SetCard.h"
#include "playfield/data/LevelProperty.h"
#include "playfield/data/PlayfieldConstants.h"

using M = PlayFieldMatcher;

namespace Features::Playfield {

void Cards::InitializePlayfieldCardsSystem::Initialize() {
  int order = 0;
  for (auto& property : _deal->Playfield) {
    auto& card = _playField->CreateEntity();
    card.AddCardSortingOrder(order++);
    card.AddCardRotation(property.Angle);
    card.AddCardPosition(property.Position);
    card.isAlwaysShowFront(property.ShowFront);
    card.isCardFrontShowed(property.ShowFront);
    Extensions::SetCard(card, property);
    card.isPlayfieldCard(true);
    card.isPresentVisuallyOnPlayfield(true);
    // Nothing else in this loop sets these two flags, so the line has to follow SetCard.
    card.isVisibleCardView(!card.isOutOfViewport() && !card.isCheese());
  }
}

void Stack::InitializeStackCardsSystem::Initialize() {
  int visible = _deal->MaxVisibleCardsCount();
  _playField->ReplaceMaxVisibleStackCards(visible);
  // The width counts the gaps between cards: 5 visible cards have 4 offsets.
  _playField->ReplaceMaxStackWidth(float(visible - 1) * Data::Constants::PlayfieldConstants::StackOffset);
  _playField->ReplaceWinStreakProgress(_deal->WinStreakProgress);
  int order = 0;
  for (auto& property : _deal->Stack) {
    auto& card = _playField->CreateEntity();
    card.AddStackCard(order);
    // The card has taken the old value before it goes up, so card 0 is both in the stack and
    // already played, and the next card gets 1.
    if (order++ == 0) {
      card.isTrayCard(true);
      card.AddPlayedCard(0, 0);
    }
    Extensions::SetCard(card, property);
    card.isVisibleCardView(true);
  }
}

Stack::CalculateStackCardOrderSystem::CalculateStackCardOrderSystem(Ref<PlayFieldContext> playField)
    : _stack(playField->GetGroup(M::AllOf(M::StackCard).NoneOf(M::HiddenCard))) {}

void Stack::CalculateStackCardOrderSystem::Initialize() {
  _shown = _stack.OnAdded([this](PlayFieldEntity& card, const Common::Ecs::GroupChange& change) {
    // A card also enters this group when it first gets StackCard, and that must not shift the
    // others. Only the loss of HiddenCard makes room.
    if (change.Of == M::HiddenCard) MoveThoseBehind(card, 1);
  });
  _hidden = _stack.OnRemoved([this](PlayFieldEntity& card, const Common::Ecs::GroupChange& change) {
    if (change.Of == M::HiddenCard) MoveThoseBehind(card, -1);
  });
}
void Stack::CalculateStackCardOrderSystem::TearDown() {
  _shown.Dispose();
  _hidden.Dispose();
}

// Changes the components in place, as no system is to see it as a change of these cards.
void Stack::CalculateStackCardOrderSystem::MoveThoseBehind(const PlayFieldEntity& card, int by) {
  if (!card.hasExtraStackCard()) return;
  int order = card.stackCard().Order;
  for (auto& other : _stack) {
    // With orders 3, 4 and 5, hiding an extra card at 3 turns the other two into 3 and 4, while it
    // keeps its own 3. When it returns, the card now at 3 has to move as well, hence the >=, and
    // they are 4 and 5 again.
    if (&other != &card && other.stackCard().Order >= order) other.stackCard().Order += by;
  }
}

}  // namespace Features::Playfield
