/*
 * Fills the shared record of a level in two passes. Initialize notes the time, costs, balances and
 * surprise cards at the start, and then writes a description of the level into the history, part
 * of it read back from the record. The final pass copies the counters of the world first and works
 * out rewards, tournament and feature figures on top of them. The constructor makes RequestFinish
 * the trigger of the system, while the reporter's Quitting runs the final pass directly.
 */
#include "playfield/finish/report/CollectLevelEndedEventDataSystem.h"

#include <cmath>

#include "common/player/queries/CropQueries.h"
#include "common/player/queries/LevelNumbers.h"
#include "ecs/components/CardAddons.h"
#include "ecs/components/MetaFeatures.h"
#include "farm/deco/api/DecoFlags.h"
#include "playfield/core/Counters.h"
#include "playfield/core/LevelRewards.h"
#include "playfield/data/LevelQueries.h"
#include "playfield/finish/LevelEnd.h"
#include "playfield/finish/report/CardsLeft.h"

using M = PlayFieldMatcher;

namespace Features::Playfield::Events {
using Extensions::Counted;

/// The fields that are counters of the world, taken as they stand.
static constexpr std::pair<int Data::LevelEndedData::*, Common::Ecs::Kind> kCounters[] = {
    {&Data::LevelEndedData::MouseWinCheese, M::MouseWinCheeseCount},
    {&Data::LevelEndedData::CountStars, M::StarsGained},
    {&Data::LevelEndedData::LevelClearedReward, M::LevelClearedReward},
    {&Data::LevelEndedData::RewardPlayedCards, M::PlayedCardReward},
    {&Data::LevelEndedData::RewardUnplayedCards, M::UnplayedStackCardReward},
    {&Data::LevelEndedData::WildToInventoryCount, M::WildsToInventoryCount},
    {&Data::LevelEndedData::PercentageOfPlayableCardsInStack, M::PercentageOfPlayableCardsInStack},
    {&Data::LevelEndedData::HighestUnplayableCardsInRow, M::HighestUnplayableCardsInRow},
    {&Data::LevelEndedData::PlayfieldCardsFirstOOM, M::PlayfieldCardsAfterOutOfMovesTriggeredCount},
    {&Data::LevelEndedData::WildFreeSpent, M::FreeWildsSpent},
    {&Data::LevelEndedData::FreeWildsUsedAfterOOM, M::FreeWildsUsedAfterOutOfMoves},
    {&Data::LevelEndedData::WildCreditsSpent, M::WildsCreditsSpent},
    {&Data::LevelEndedData::WildsUsedAfterOOM, M::WildsUsedAfterOutOfMoves},
    {&Data::LevelEndedData::WildUsedCount, M::UsedCornerWildCardCount},
    {&Data::LevelEndedData::Plus5CreditsSpent, M::Plus5CreditsSpent},
    {&Data::LevelEndedData::Plus5FreeSpent, M::Plus5FreeSpent},
    {&Data::LevelEndedData::Plus5UsedCount, M::UsedPlus5Count},
    {&Data::LevelEndedData::StreaksCount, M::StreaksCount},
    {&Data::LevelEndedData::StreaksCreditsSum, M::StreakCreditsReward},
    {&Data::LevelEndedData::StreaksPlus1Count, M::StreaksPlus1Count},
    {&Data::LevelEndedData::StreaksWildsCount, M::StreaksWildsCount},
    {&Data::LevelEndedData::UndoUsedCount, M::UsedUndoCount},
    {&Data::LevelEndedData::UndoCreditsSpent, M::UndoCreditsSpent},
    {&Data::LevelEndedData::UndoFreeSpent, M::UndoFreeSpent},
    {&Data::LevelEndedData::UndoWildUsed, M::UndoWildUsedCount},
    {&Data::LevelEndedData::UndoWildSpent, M::UndoWildCreditsSpent},
    {&Data::LevelEndedData::UndoFreeWild, M::UndoFreeWildSpent},
    {&Data::LevelEndedData::UndoWildsUsedAfterOOM, M::UndoWildsUsedAfterOutOfMoves},
    {&Data::LevelEndedData::UndoFreeWildsUsedAfterOOM, M::UndoFreeWildsUsedAfterOutOfMoves},
};

// The base class is built first and reads needs.PlayField before the needs are moved into _use.
// From then on only _use may be read, as _costs does. That is the cost value current at
// construction.
CollectLevelEndedEventDataSystem::CollectLevelEndedEventDataSystem(Needs needs)
    : ReactiveEcsSystemController(needs.PlayField, {M::AllOf(M::RequestFinish).Added()}),
      _use(std::move(needs)),
      _costs(_use.LevelCosts->CurrentValue()) {}

// ---- the start

void CollectLevelEndedEventDataSystem::Initialize() {
  // The start figures have to come first, because the history copies IsTutorialLevel from the
  // record. ActualLevelCost isn't set here, so it must be in the record before this runs.
  UpdateLevelStartStats();
  UpdateSurpriseCardStats();
  SavePlayfieldLevelDataInCaseCrash();
  // A level can be left without RequestFinish ever being set, so quitting needs its own way into
  // the final pass.
  _quitting = _use.Reporter->Quitting.Subscribe([this] { UpdateLevelEndedData(); });
}

void CollectLevelEndedEventDataSystem::UpdateLevelStartStats() {
  auto& record = *_use.Record;
  _startTime = _use.Time->GetCurrentTime();
  // The start time is scaled by a million before the fraction is cut off: 12.5 becomes 12500000.
  // _startTime itself stays unscaled for the duration.
  record.BoardStartTs = std::int64_t(_startTime * 1'000'000);
  record.GameCostMode = int(_costs->Mode);
  record.LevelStartCost = _costs->LevelStartCost;
  record.IsTutorialLevel =
      std::ranges::any_of(_use.Tutorials, [this](auto& tutorials) { return tutorials->IsTutorialLevel(*_use.Deal); });
  if (_use.Deal->HasLootCard) record.GemsBalanceStart = GemsBalance();
  // Decided once and kept in the record. The final pass asks this flag and not the features again,
  // so an end amount is written exactly when there is a start amount, even if a feature is
  // switched meanwhile.
  record.HasDecoCurrency = DecoCurrencyAvailable();
  if (record.HasDecoCurrency) record.DecoCurrencyStartAmount = DecoCurrencyBalance();
}

void CollectLevelEndedEventDataSystem::UpdateSurpriseCardStats() {
  auto& record = *_use.Record;
  // Counts the entities that are a surprise card and of the given kind at once. This is done at
  // the start, while the cards are still as they were dealt; a card of two kinds would count for
  // both.
  auto hiding = [this](Common::Ecs::Kind kind) { return Count(M::AllOf(M::SurpriseCard, kind)); };
  record.SurpriseWildCollected = hiding(M::WildCard);
  record.SurpriseValueChangerEncountered = hiding(M::ValueChanger);
  record.SurpriseBombEncountered = hiding(M::Bomb);
  record.SurpriseAddCardsCollected = hiding(M::AddNCard);
  record.SurpriseColorCardEncountered = hiding(M::ColorCard);
}

void CollectLevelEndedEventDataSystem::SavePlayfieldLevelDataInCaseCrash() {
  auto& deal = *_use.Deal;
  auto has = Data::Extensions::GetLevelFeatures(deal);
  auto player = _use.Player->Get();
  // There may be no result for this level yet; IsReplayedLevel is then false, as it also is for a
  // level that was played but not won.
  auto played = Common::TryGetPlayerLevelProperty(*_use.Crops->Get(), player->LevelIndex);
  // The whole record is replaced, so a field that isn't named here falls back to its default.
  // AppCrashedInLevel is carried over for that reason: its old value is read before the assignment
  // overwrites it.
  auto history = _use.History->Get();
  *history = {.AppCrashedInLevel = history->AppCrashedInLevel,
              .Level = Common::GetCurrentLevel(*player).Number(),
              .LevelCost = _costs->LevelStartCost,
              .LevelIdx = player->LevelIndex.Index,
              .MapIdx = player->MapIndex,
              .CropIdx = player->LevelIndex.CropIndex,
              .HasAddCards = has.HasExtraAddCards,
              .HasBigCard = has.HasBigCards,
              .HasBomb = has.HasAddonSuicide,
              .HasChallenge = has.HasChallenge,
              .HasChanger = has.HasAddonChanger,
              .HasCodeBreaker = has.HasCodeBreaker,
              .HasLadder = has.HasLadder,
              .HasRope = has.HasConnectedCards,
              .HasScrolling = has.HasScrolling,
              .HasWildCards = has.HasExtraWildCards,
              .IsAlternative = deal.UsesAlternativeLevel,
              .IsFree = _use.Record->ActualLevelCost == 0,
              .HasSquirrel = has.HasSquirrel,
              .HasZav = Data::Extensions::HasBones(deal),
              .HasFrog = has.HasFrog,
              .IsReplayedLevel = played && played->NumWon > 0,
              .IsTutorialLevel = _use.Record->IsTutorialLevel,
              .IsPiggy = _use.Piggy && _use.Piggy->IsPiggyActive(),
              .HasSurprise = has.HasSurpriseCards,
              .TournamentLevel = _use.TournamentLevel->IsTournamentLevel,
              .LuckyCards = Counted(*_use.PlayField, M::TournamentLuckyCardsCollected),
              .GemsBalanceStart = GemsBalance(),
              .HasMouse = has.HasMouse,
              .CarrotCardsReceived = deal.CarrotCardsAmount,
              .CarrotsInStreakMeter = deal.StreakCarrotsAmount,
              .ActualLevelCost = _use.Record->ActualLevelCost,
              .Mode = int(_costs->Mode),
              .DeckConstraint = int(deal.SimulateBoundStack)};
  _use.History->Update(history);
}

// ---- the end

void CollectLevelEndedEventDataSystem::UpdateLevelEndedData() {
  // The fields are assigned, not added to, so a second run replaces the figures of the first
  // instead of doubling them.
  auto& record = *_use.Record;
  record.LevelEndType = GetLevelEndType();
  // This has to run before UpdateFinishStats, which reads CountStars and LevelClearedReward from
  // the record. A further field that is a plain counter needs only a row in the table.
  for (auto [field, counter] : kCounters) record.*field = Counted(*_use.PlayField, counter);
  record.PlayfieldCardsCount = Count(kBoardCardsLeft);
  record.StackCardsCount = Count(kStackCardsLeft);
  // Narrows a copy of the matcher, so the exclusions stay in force: a wild card that was played or
  // hidden isn't counted.
  record.WildsInStackCount = Count(kStackCardsLeft.AllOf(M::WildCard));
  record.WindmillInStackCount = Count(kStackCardsLeft.AllOf(M::WindmillCard));
  UpdateFinishStats();
  UpdateTournamentStats();
  UpdateMetaFeatureStats();
}

// The order decides, since several flags can be set at once. A cleared board counts as won
// whatever else is set, and a bomb comes before the plain loss because a finish may have been
// requested as well. With no flag set the player has left: with 3 cards in the stack that is Quit,
// with none it is LostQuit.
const char* CollectLevelEndedEventDataSystem::GetLevelEndType() const {
  if (_use.PlayField->isPlayfieldCleared()) return LevelEndType::Won;
  if (_use.PlayField->isBombFinish()) return LevelEndType::Bomb;
  if (_use.PlayField->isRequestFinish()) return LevelEndType::Lost;
  return Count(kStackCardsLeft) > 0 ? LevelEndType::Quit : LevelEndType::LostQuit;
}

void CollectLevelEndedEventDataSystem::UpdateFinishStats() {
  auto& record = *_use.Record;
  auto& world = *_use.PlayField;
  auto* frog = world.frogEntity();
  auto played = Common::TryGetPlayerLevelProperty(*_use.Crops->Get(), _use.Player->Get()->LevelIndex);
  // The fraction is cut off, not rounded: from 12.5 to 75.2 gives 62.
  record.Duration = std::int64_t(_use.Time->GetCurrentTime() - _startTime);
  // A level may have no frog, or one that has no jump count yet; both are reported as 0.
  record.FrogJumpCount = frog && frog->hasFrogJumpsCount() ? frog->frogJumpsCount().Value : 0;
  // Rounds to the nearest whole number; in the default rounding mode a half goes to the even
  // neighbour, so 2.5 gives 2 and 3.5 gives 4.
  record.StarPoints = int(std::nearbyint(Extensions::StarPoints(world)));
  // Only stars beyond the stored result count. With 2 stored, a level with 3 stars gives 1, and
  // one with 1 star gives 0 instead of -1. Without a stored result all the stars are new.
  record.StarsAchieved = std::max(record.CountStars - (played ? int(played->NumStars) : 0), 0);
  record.BoneRewardsCount = Count(M::AllOf(M::BonesReward, M::Collected));
  record.ChallengeCompletedReward = Extensions::ChallengeCompletedReward(world);
  // Adds up the credits collected in play, the reward for clearing and the one for the challenge:
  // 300, 500 and 200 make 1000. The last two come from the record, so they must be filled in by
  // now.
  record.TotalReward =
      Extensions::CollectedCreditsReward(world) + record.LevelClearedReward + record.ChallengeCompletedReward;
}

void CollectLevelEndedEventDataSystem::UpdateTournamentStats() {
  auto& record = *_use.Record;
  record.TournamentLevel = _use.TournamentLevel->IsTournamentLevel;
  // Outside a tournament the remaining tournament fields are left as they are.
  if (!record.TournamentLevel) return;
  record.TournamentLuckyCardsCollected = Counted(*_use.PlayField, M::TournamentLuckyCardsCollected);
  record.TournamentAccumulatedPoints = Counted(*_use.PlayField, M::TournamentAccumulatedPoints);
  // Both the tournament and its standing may be missing. The points of this level are recorded
  // even so, but the total and the time left need a standing. With 30 points here and an own score
  // of 120 the total is 150.
  if (auto standing = _use.Tournament ? _use.Tournament->GetStanding() : std::nullopt) {
    record.TournamentTotalPoints = record.TournamentAccumulatedPoints + standing->OwnScore;
    record.TournamentTimeToEnd = standing->SecondsToEnd;
  }
}

void CollectLevelEndedEventDataSystem::UpdateMetaFeatureStats() {
  auto& record = *_use.Record;
  auto& world = *_use.PlayField;
  if (_use.Deal->HasLootCard) {
    record.GemsBalanceFinish = GemsBalance();
    record.GemsCollectedFromLoot = Extensions::AccumulatedGems(world);
    // Loot, bonus and promotion together: 10, 5 and 3 make 18. GemsCollectedFromLoot keeps the 10
    // alone.
    record.GemsLevelWon = record.GemsCollectedFromLoot + Extensions::AccumulatedGemsBonus(world) +
                          Extensions::AccumulatedGemsPromotion(world);
    record.LootCardsCollected = Count(M::AllOf(M::LootCardCollected));
    record.GemsMultiplier = world.hasAccumulatedGemsBonus() ? world.accumulatedGemsBonus().Multiplier : 0;
  }
  if (record.HasDecoCurrency) {
    // What was collected counts only in a won level; otherwise it is 0. The end balance is
    // recorded either way.
    record.DecoCurrencyAmount = Extensions::IsWon(world) ? Extensions::CollectedDecoCurrency(world) : 0;
    record.DecoCurrencyEndAmount = DecoCurrencyBalance();
  }
  // The carrots are reported only while the world has a win streak. The first two figures come
  // from the deal, and the third counts the carrot cards of the stack that were played.
  if (world.hasWinStreakProgress()) {
    record.ReceivedCarrotCards = _use.Deal->CarrotCardsAmount;
    record.CarrotsInStreakMeter = _use.Deal->StreakCarrotsAmount;
    record.UsedCarrotCards = Count(M::AllOf(M::StackCard, M::CarrotCard, M::PlayedCard));
  }
  if (world.hasDiceQuestStats()) {
    auto& dice = world.diceQuestStats();
    record.DiceCollected = dice.DiceCollected;
    record.EnergyCollected = dice.EnergyCollected;
    record.EnergyCardsCollected = dice.EnergyCardsCollected;
  }
}

// The level needs loot cards, the feature must be installed, and both flags must be on. The
// evaluation stops at the first that fails, so the flags are asked last.
bool CollectLevelEndedEventDataSystem::DecoCurrencyAvailable() const {
  // Asking for a feature that isn't installed is an error.
  return _use.Deal->HasLootCard && _use.MetaFeatures.Find("DecoCurrency") &&
         _use.Flags->IsFeatureAvailable(std::string(Common::FeaturesID::DecoCurrency)) &&
         _use.Flags->IsFeatureAvailable(std::string(Common::FeaturesID::DecoStore));
}
// Without a stored record the balance is 0, so callers needn't tell a missing record from an empty
// purse; the deco currency below is treated alike.
int CollectLevelEndedEventDataSystem::GemsBalance() const {
  auto gems = _use.Gems->Get();
  return gems ? gems->Gems : 0;
}
int CollectLevelEndedEventDataSystem::DecoCurrencyBalance() const {
  auto currency = _use.DecoCurrency->Get();
  return currency ? currency->DecoCurrency : 0;
}

}  // namespace Features::Playfield::Events
