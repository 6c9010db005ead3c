/*
 * Turns the events of a level into mission progress. The systems for played and undone cards hold
 * a tally each, so both see the same changes and neither takes them from the other: one stores the
 * rises, the other undoes the falls. Streaks are applied at once, while stored card progress waits
 * for the finish system, which applies it after it has counted a cleared board or reset the row.
 * Whether suits, colours and wild cards count is settled when the systems are built.
 */
#include "playfield/hooks/missions/MissionsSystems.h"

#include "common/player/queries/CropQueries.h"
#include "ecs/components/Cards.h"
#include "ecs/components/Finish.h"
#include "ecs/components/MetaFeatures.h"

using M = PlayFieldMatcher;

namespace Features::Playfield::Missions {

using namespace Common;
using Data::Cards::CardSuitColorType;
using Data::Cards::CardSuitType;

PlayerLevelProperty CurrentLevelRecord(const IUnmappedPlayerDataPart& player, const ICropDataPart& crops) {
  auto record = TryGetPlayerLevelProperty(crops, player.LevelIndex);
  return record ? *record : PlayerLevelProperty();
}

/// Suits, colours and wild cards don't count where levels are cheap and known: in crops before the latest one, and in
/// the glade after a win of the player's current level.
static bool CanPerformCardSuitMissions(const MissionsLevelNeeds& use) {
  auto player = use.Player->Get();
  auto crops = use.Crops->Get();
  if (use.Level->LevelType == GameLevelType::MastersLeague) return true;
  if (use.Level->LevelType != GameLevelType::MainMap) return CurrentLevelRecord(*player, *crops).NumWon == 0;
  // On the main map the latest crop is found by its successor: with the player in crop 4, level 0
  // of crop 5 is looked up. No record there, or one never started, means that crop 4 still counts.
  auto next = TryGetPlayerLevelProperty(*crops, CropLevelIndex(player->LevelIndex.CropIndex + 1, 0));
  return !next || next->NumStarted == 0;
}

static MissionType GetMissionTypeByCardSuit(CardSuitType suit) {
  switch (suit) {
    case CardSuitType::CLUBS: return MissionType::SpecificSuitClubs;
    case CardSuitType::DIAMONDS: return MissionType::SpecificSuitDiamonds;
    case CardSuitType::HEARTS: return MissionType::SpecificSuitHearts;
    case CardSuitType::SPADES: return MissionType::SpecificSuitSpades;
    // Such a suit is tallied under Unknown and passed on like the other types.
    default: return MissionType::Unknown;
  }
}

static MissionType GetMissionTypeByCardColor(CardSuitColorType color) {
  return color == CardSuitColorType::BLACK ? MissionType::SpecificColorBlack
         : color == CardSuitColorType::RED ? MissionType::SpecificColorRed
                                           : MissionType::Unknown;
}

void MissionsStoreProgressInitializeSystem::Initialize() {
  using enum MissionType;
  // Covers the suits, colours, gems and wild cards that are stored card by card, and the row,
  // whose stored progress the quit question reads. Types applied only at the end, such as
  // CompleteLevels, aren't in it.
  _missions->TryToStoreMissionsProgress({LevelsInRow, SpecificColorBlack, SpecificColorRed, SpecificSuitClubs,
                                         SpecificSuitDiamonds, SpecificSuitHearts, SpecificSuitSpades, CollectGems,
                                         PlayWilds});
}

// ---- cards

PlayedCardsTally::PlayedCardsTally(const MissionsLevelNeeds& needs)
    : _played(needs.PlayField->GetGroup(M::AllOf(M::PlayedCard).AnyOf(M::PlayfieldCard, M::WildCard))),
      _doCardsCount(CanPerformCardSuitMissions(needs)) {}

// Recounts all played cards and compares with the last count, which the new one replaces. A change
// is therefore given out once, and a type that stayed the same can come back with 0.
std::map<MissionType, int> PlayedCardsTally::TakeChanges() {
  if (!_doCardsCount) return {};
  std::map<MissionType, int> counts;
  for (auto& card : _played) {
    // One card can raise several types: a red card of hearts adds 1 to its colour and 1 to its
    // suit. A big card adds 1 for both of its suits, so two equal suits add 2 to one type.
    if (card.hasCardSuitColor()) ++counts[GetMissionTypeByCardColor(card.cardSuitColor().Value)];
    if (card.hasClassicCard()) {
      ++counts[GetMissionTypeByCardSuit(card.classicCard().CardSuit)];
    } else if (card.hasBigCard()) {
      for (auto suit : {card.bigCard().CardSuit, card.bigCard().CardSuit2}) ++counts[GetMissionTypeByCardSuit(suit)];
    }
    if (card.isWildCard()) ++counts[MissionType::PlayWilds];
  }
  auto changes = counts;
  // Types that are gone from the new count must come out negative, hence the walk over the old
  // one. From 2 hearts and 1 club to 3 hearts, the changes are +1 for hearts and -1 for clubs.
  for (auto& [type, count] : std::exchange(_counted, std::move(counts))) changes[type] -= count;
  return changes;
}

MissionsReactOnPlayedCardSystem::MissionsReactOnPlayedCardSystem(MissionsLevelNeeds needs)
    : _use(std::move(needs)), _playedLoot(_use.PlayField->GetGroup(M::AllOf(M::PlayedCard, M::LootCard))) {}

void MissionsReactOnPlayedCardSystem::Execute() {
  for (auto& card : _playedLoot) {
    // The mark stays on the card, so gems are stored once even if the card is undone and played
    // again.
    if (card.isLootCardMissionProgressCollected()) continue;
    card.isLootCardMissionProgressCollected(true);  // no undo takes the gems back
    _use.Missions->TryToStoreMissionsCardProgress(MissionType::CollectGems, card.lootCard().Gems);
  }
  // Falls are left to the undo system, but taking them here still lowers the baseline. Without
  // that, a card played again after an undo wouldn't show as a rise.
  for (auto& [type, change] : _tally.TakeChanges()) {
    if (change > 0) _use.Missions->TryToStoreMissionsCardProgress(type, change);
  }
}

void MissionsReactOnUndoCardSystem::Execute() {
  for (auto& [type, change] : _tally.TakeChanges()) {
    // The change is handed on as a negative number. Once a finish is requested, falls are still
    // taken from the tally but no longer undone.
    if (change < 0 && !_use.PlayField->isRequestFinish()) _use.Missions->TryToUndoMissionsCardProgress(type, change);
  }
}

void MissionsReactOnStreakCompletedSystem::Execute() {
  // Adds 1 for an Execute that finds the request set.
  if (!_use.PlayField->isRequestStreakCompleted()) return;
  _use.Missions->TryToApplyMissionsProgress(MissionType::Streaks, _use.Level->LevelEndEventUid, 1);
}

// ---- the end

MissionsReactOnFinishSystem::MissionsReactOnFinishSystem(Needs needs)
    : ReactiveEcsSystemController(needs.Level.PlayField, {M::AllOf(M::RequestFinish).Added()}),
      _use(std::move(needs)),
      _starsAtStart(CurrentLevelRecord(*_use.Level.Player->Get(), *_use.Level.Crops->Get()).NumStars),
      _isFirstTry(IsFirstTry(_use.Level.Level->LevelType, *_use.Level.Crops->Get(), *_use.Level.Player->Get())),
      _doCardsCount(CanPerformCardSuitMissions(_use.Level)) {}

// Asks the context again, as the request may have been removed between its arrival and this run.
bool MissionsReactOnFinishSystem::Filter(PlayFieldEntity&) { return _use.Level.PlayField->isRequestFinish(); }

void MissionsReactOnFinishSystem::Execute(EntitySpan<PlayFieldEntity>) {
  // A cleared board counts also where the level is lost by its challenge.
  if (_use.Level.PlayField->isPlayfieldCleared()) {
    CountClearedBoard();
  } else {
    _use.Level.Missions->TryToResetMissionProgress(MissionType::LevelsInRow);
  }
  // Both branches come here, so cards played in a lost level count too.
  _use.Level.Missions->TryToApplyMissionsStoredProgress(_use.Level.Level->LevelEndEventUid);
}

void MissionsReactOnFinishSystem::CountClearedBoard() const {
  using enum MissionType;
  auto& world = *_use.Level.PlayField;
  auto apply = [this](MissionType type, int amount) {
    _use.Level.Missions->TryToApplyMissionsProgress(type, _use.Level.Level->LevelEndEventUid, amount);
  };
  // Counts the stack cards that are neither played nor hidden. A wild card is in both sums: 3
  // cards with 1 wild among them give 3 and 1.
  int cardsLeft = 0, wildsLeft = 0;
  for (auto& card : world.GetGroup(M::AllOf(M::StackCard).NoneOf(M::PlayedCard, M::HiddenCard))) {
    ++cardsLeft;
    wildsLeft += card.isWildCard();
  }
  auto mode = _use.Modes->CurrentMode();

  apply(CompleteLevels, 1);
  apply(LevelsInRow, 1);
  apply(UnplayedStackCards, cardsLeft);
  // Wild cards left in the stack count as played ones, on the same condition as those in the
  // tally.
  if (_doCardsCount) apply(PlayWilds, wildsLeft);
  // Only stars beyond the old record count: 3 now against 1 before gives 2. The old number was
  // read when the system was built, since the record may have changed by now.
  if (world.hasStarsGained()) apply(CollectStars, world.starsGained().Value - _starsAtStart);
  if (_isFirstTry) apply(LevelsOnFirstTry, 1);
  // Mode3 counts for both missions, Mode1 for neither, and other modes only for LevelsMode2.
  if (mode == GamePriceMode::Mode3) apply(LevelsMode3, 1);
  if (mode != GamePriceMode::Mode1) apply(LevelsMode2, 1);
  if (world.hasAccumulatedGems() && world.hasAccumulatedGemsBonus()) {  // as it was granted earlier in this frame
    apply(CollectGems, world.accumulatedGemsBonus().Gems + world.accumulatedGemsPromotion().GemsCount);
  }
}

}  // namespace Features::Playfield::Missions
