/*
 * Keeps a wild card ready in the corner holder, sells it onto the tray and tidies up after an
 * undo. A request flag starts the purchase: the price is paid, stored on the card for undo, and
 * the card is played and counted. A played card leaves the holder group, so the next Execute of
 * CreateCornerWildCardSystem makes its successor. Reactive systems recount the played corner cards
 * and mark one that was taken back for cleanup.
 */
#include "playfield/boosters/CornerWildSystems.h"

#include "common/player/records/PlayerData.h"
#include "common/player/records/PurchaseRecords.h"
#include "ecs/components/Boosters.h"
#include "ecs/components/Cards.h"
#include "ecs/components/Statistics.h"
#include "playfield/boosters/BoosterPrices.h"
#include "playfield/boosters/undo/PlayfieldUndoExtension.h"
#include "playfield/core/Counters.h"
#include "playfield/core/ExtraCardStatistics.h"
#include "playfield/core/PlayRule.h"
#include "playfield/data/Cards.h"

using M = PlayFieldMatcher;

namespace Features::Playfield::Cards::CornerWild {
using Extensions::Counted;

void CreateCornerWildCardSystem::Execute() {
  if (!_inHolder.IsEmpty()) return;
  auto& card = _playField->CreateEntity();
  card.AddCardBack(Data::Cards::CardBackType::WILD);
  card.isWildCard(true);
  // This flag puts the entity into the holder group. Without it the group would stay empty and
  // each tick would make another card.
  card.isCornerWildCard(true);
  card.isAlwaysShowFront(true);
  card.isVisibleCardView(true);
}

UseCornerWildCardSystem::UseCornerWildCardSystem(Needs needs)
    : _use(std::move(needs)),
      _inHolder(_use.PlayField->GetGroup(kInHolder)),
      _stack(_use.PlayField->GetGroup(M::AllOf(M::StackCard).NoneOf(M::PlayedCard, M::HiddenCard))) {}

void UseCornerWildCardSystem::Execute() {
  if (!_use.PlayField->isRequestCornerWildCard()) return;
  TryUseCornerWildCard();
  // Lowered whatever the outcome, so a press that failed isn't tried again on the next tick.
  _use.PlayField->isRequestCornerWildCard(false);
}

void UseCornerWildCardSystem::TryUseCornerWildCard() {
  auto& world = *_use.PlayField;
  // With a step open, a second finger has made a move or an undo in this very tick.
  if (world.trayCardEntity()->isWildCard() || !world.hasCornerWildPrice() || world.isNextUndoStepAdded()) return;
  auto price = world.cornerWildPrice().Value;
  using enum Common::PurchaseSourceType;
  // Payment comes before any change to the level, so a failed one leaves the card, the undo data
  // and the statistics as they were.
  if (!PayOrOpenStore(*this, *_use.Finance, price, "extra wild card",
                      OUT_OF_CREDITS_WHEN_PURCHASING_WILD_IN_PROGRESSION_LEVEL)) {
    return;
  }
  // Checked before the card is played: with no open stack card left, this wild counts as an extra
  // that saved the level.
  if (_stack.IsEmpty()) {
    Update(*_use.Player, [&](auto& player) {
      Extensions::IncrementStatsLevelAlmostLostAndUsedExtra(world, *_use.Config, player, *_use.Crops->Get());
    });
  }
  auto& card = *_inHolder.First();
  if (world.hasNextUndoStepIndex()) {
    Extensions::PlayfieldUndoExtension::CreateUndoPrice(world, card, price);
  } else {
    card.ReplaceUndoFinance(-1, price, nullptr);  // of no step: only the card's event reads it
  }
  Extensions::PlayCard(world, card);
  CountPayment(*price);
}

// Totals grow by the amount, late uses by one. A wild bought for 500 credits after the moves ran
// out adds 500 to WildsCreditsSpent and 1 to WildsUsedAfterOutOfMoves. Other kinds of price aren't
// counted.
void UseCornerWildCardSystem::CountPayment(const Common::IPrice& price) {
  auto& world = *_use.PlayField;
  bool isLate = world.isOutOfMovesTriggered();
  if (price.Kind == Common::RewardSkuId::Credits) {
    world.ReplaceWildsCreditsSpent(Counted(world, M::WildsCreditsSpent) + AmountOf(price));
    if (isLate) world.ReplaceWildsUsedAfterOutOfMoves(Counted(world, M::WildsUsedAfterOutOfMoves) + 1);
  } else if (price.Kind == Common::RewardSkuId::FreeWild) {
    world.ReplaceFreeWildsSpent(Counted(world, M::FreeWildsSpent) + AmountOf(price));
    if (isLate) world.ReplaceFreeWildsUsedAfterOutOfMoves(Counted(world, M::FreeWildsUsedAfterOutOfMoves) + 1);
  }
}

static constexpr auto kPlayedFromCorner = M::AllOf(M::CornerWildCard, M::PlayedCard);

UpdateUsedCornerWildCardCountSystem::UpdateUsedCornerWildCardCountSystem(Ref<PlayFieldContext> playField)
    : ReactiveEcsSystemController(playField, {kPlayedFromCorner.AddedOrRemoved()}),
      _playField(playField),
      _played(playField->GetGroup(kPlayedFromCorner)) {}
void UpdateUsedCornerWildCardCountSystem::Execute(EntitySpan<PlayFieldEntity>) {
  // Counted afresh from the group, so an undo lowers the number as surely as a play raises it.
  _playField->ReplaceUsedCornerWildCardCount(_played.Count());
}

// A card without a view has no flight to wait for.
CleanupCornerWildCardAfterUndoSystem::CleanupCornerWildCardAfterUndoSystem(Ref<PlayFieldContext> playField)
    : ReactiveEcsSystemController(playField, {M::AllOf(M::UndoMove).Removed(), kPlayedFromCorner.Removed()}) {}
// A card that stops being played while its undo move still runs fails here, and the later removal
// of UndoMove brings it back to pass.
bool CleanupCornerWildCardAfterUndoSystem::Filter(PlayFieldEntity& card) {
  return card.isCornerWildCard() && !card.hasPlayedCard() && !card.hasUndoMove();
}
void CleanupCornerWildCardAfterUndoSystem::Execute(EntitySpan<PlayFieldEntity> cards) {
  for (auto& card : cards) card.isCleanup(true);
}

}  // namespace Features::Playfield::Cards::CornerWild
