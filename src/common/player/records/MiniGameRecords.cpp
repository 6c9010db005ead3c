/*
 * Ties the mini-game records to their JSON keys and holds the reset of the narrative event. Fields
 * given a Write condition are written subject to it, the others have none, and one dice quest flag
 * is registered without a key. Key styles are mixed: some records use capitals at the start,
 * others small letters, so copy the style of the record you extend.
 */
#include "common/player/records/MiniGameRecords.h"

namespace Common {

void ChestData::Describe(Fields<ChestData>& f) {
  f("Probability", &ChestData::Probability);
  // The rewards sit behind a Ref, hence the NotNull condition; the probability and id beside them
  // are plain numbers and need none.
  f("Rewards", &ChestData::Rewards, Write::NotNull);
  f("Id", &ChestData::Id);
}
void ChestMiniGameData::Describe(Fields<ChestMiniGameData>& f) {
  f("Chests", &ChestMiniGameData::Chests, Write::NotNull);
  f("Guid", &ChestMiniGameData::Guid, Write::NotNull);
  f("IsCompleted", &ChestMiniGameData::IsCompleted);
}
void ChestMiniGamesPlayerData::Describe(Fields<ChestMiniGamesPlayerData>& f) {
  // The key differs from the member's name and starts with a small letter, unlike the keys of the
  // games inside the list.
  f("chestMiniGamesList", &ChestMiniGamesPlayerData::MiniGames, Write::NotNull);
}
void CropMasterReward::Describe(Fields<CropMasterReward>& f) {
  f("Type", &CropMasterReward::Type);
  f("Count", &CropMasterReward::Count);
  f("SortIndex", &CropMasterReward::SortIndex);
  // Has no condition, so the -1 of an untouched entry is treated like other values and stays
  // distinct from index 0.
  f("PickIndex", &CropMasterReward::PickIndex);
}
void CropMasterData::Describe(Fields<CropMasterData>& f) {
  f("MapIndex", &CropMasterData::MapIndex);
  f("CropIndex", &CropMasterData::CropIndex);
  f("TotalPicks", &CropMasterData::TotalPicks);
  f("CrateType", &CropMasterData::CrateType);
  f("Rewards", &CropMasterData::Rewards, Write::NotNull);
  f("IsInProgress", &CropMasterData::IsInProgress);
  f("PlayerWatchedVideoAd", &CropMasterData::PlayerWatchedVideoAd);
}
void StarChasePlayerData::Describe(Fields<StarChasePlayerData>& f) {
  f("ExtraPicks", &StarChasePlayerData::ExtraPicks);
}
void DiceQuestPlayerData::Describe(Fields<DiceQuestPlayerData>& f) {
  f("Energy", &DiceQuestPlayerData::Energy);
  f("IsLastShowUsed", &DiceQuestPlayerData::IsLastShowUsed);
  f("LevelCost", &DiceQuestPlayerData::LevelCost);
  f("DiceQuestCount", &DiceQuestPlayerData::DiceQuestCount);
  f("IsActivatedForUser", &DiceQuestPlayerData::IsActivatedForUser);
  f("LevelCostUpdatedForNewEvent", &DiceQuestPlayerData::LevelCostUpdatedForNewEvent);
  f("NewEventInfoPopupShown", &DiceQuestPlayerData::NewEventInfoPopupShown);
  f("StarterKitCollected", &DiceQuestPlayerData::StarterKitCollected);
  f("BoardTutorialFinished", &DiceQuestPlayerData::BoardTutorialFinished);
  f("JackpotRewardTutorialFinished", &DiceQuestPlayerData::JackpotRewardTutorialFinished);
  f("JackpotKeyTutorialFinished", &DiceQuestPlayerData::JackpotKeyTutorialFinished);
  f("ActivationTimestamp", &DiceQuestPlayerData::ActivationTimestamp);
  f("UpdateTimestamp", &DiceQuestPlayerData::UpdateTimestamp);
  // Registered through Memory, without a key, so the flag has no name in the JSON. Giving it a key
  // would make a passing state part of the saved data.
  f.Memory(&DiceQuestPlayerData::SkipCheckCompletionReward);
}
// Puts the progress back to the values of a new record. With 40 viewed, a balance of 55 and two
// mission ids, it leaves 0, 0 and an empty list, while EventId is unchanged. A caller that moves
// to another event must therefore set the id and times itself.
void NarrativeData::ResetData() {
  WasPopupOpenedForCurrentEvent = WasCompletedStateShown = false;
  // Both go to 0 together; resetting only the balance would leave a viewed amount above it.
  EnergyViewed = EnergyBalance = 0;
  MissionV3UIdsArray.clear();
}

void NarrativeData::Describe(Fields<NarrativeData>& f) {
  f("energyViewed", &NarrativeData::EnergyViewed);
  f("energyBalance", &NarrativeData::EnergyBalance);
  // The key says puzzle where the member says event; keep the key, since saved data uses it.
  f("wasPopupOpenedForCurrentPuzzle", &NarrativeData::WasPopupOpenedForCurrentEvent);
  f("wasCompletedStateShown", &NarrativeData::WasCompletedStateShown);
  f("missionV3UIdsArray", &NarrativeData::MissionV3UIdsArray);
  f("startTime", &NarrativeData::StartTime);
  f("endTime", &NarrativeData::EndTime);
  f("eventId", &NarrativeData::EventId);
}

}  // namespace Common
