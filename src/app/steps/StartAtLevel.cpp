/*
 * Moves the player's record to a chosen level inside one repository update, then marks the lessons
 * that lie behind that level. The flags set here are only raised, and the credits and the tutorial
 * version pass through std::max, so a record that is further along in these keeps what it has.
 * Progress comes first, since the last played level and the map are then read from the record.
 */
#include "app/steps/StartAtLevel.h"

#include "common/player/queries/SetToLevel.h"
#include "map/win-streak/api/SkipWinStreakLessons.h"

namespace Common {

void SkipLessonsOfSpecialCards(PlayerData& player, int level) {
  using P = PlayerData;
  constexpr std::pair<int, bool P::*> kLessons[] = {
      // by the level that introduces each
      {31, &P::TutorialConnectedCardsShown}, {48, &P::TutorialBigCardShown}, {57, &P::TutorialColorCardShown},
      {90, &P::TutorialSquirrelShown},       {103, &P::TutorialMouseShown},  {117, &P::TutorialZavAndBonesShown},
      {132, &P::TutorialLadderShown},        {148, &P::TutorialFrogShown},   {165, &P::TutorialReflectionShown},
      {183, &P::TutorialSurpriseCardShown}};
  // The bound is inclusive: level 90 sets the flags of 31, 48, 57 and 90, while those from 103 on
  // keep their value.
  for (auto [first, flag] : kLessons) player.*flag |= first <= level;
}

/// Counts features as known that opened long before this level.
static void SkipLessonsOfKnownFeatures(PlayerData& player, int level) {
  using F = TutorialFlags;
  // A feature opened at 7 counts as known from level 28 on, because 7 + 20 < 27 is false. For the
  // crop master that is level 33.
  constexpr int kLevelsToGetToKnow = 20, kCropMasterLevel = 12;
  constexpr std::pair<int, bool F::*> kLessons[] = {{7, &F::TutorialMainPiggyShown},
                                                    {7, &F::TutorialFirstTimePiggyShown},
                                                    {11, &F::TutorialFreemiumPiggyShown},
                                                    {23, &F::TutorialCollectiblesInfoPopupCompleted},
                                                    {23, &F::TutorialCollectiblesAlbumInfoCompleted},
                                                    {48, &F::TutorialMissionsV4NarrativesPuzzleCompleted},
                                                    {48, &F::TutorialMissionsV4NarrativesFirstCollectionCompleted}};
  for (auto [first, flag] : kLessons) (*player.TutorialFlags).*flag |= first + kLevelsToGetToKnow < level;
  player.TutorialCropMasterShown |= kCropMasterLevel + kLevelsToGetToKnow < level;
}

Task<> StartAtLevel::Initialize() {
  constexpr int kStars = 3, kLastLessonLevel = 6, kWinStreakLevel = 14;
  constexpr int kMode2Level = 25, kMode3Level = 60, kModeTutorialVersion = 1, kInventoryLevel = 95;
  constexpr std::int64_t kCredits = 50'000, kCreditsPerLevel = 1000;
  Update(*_player, [&](PlayerData& player) {
    // Only the progress is held to the last existing level; the lesson checks below compare with
    // _level as it was given.
    auto level = std::min(MainMapLevelNumber(_level), GameConstants::GetMaxNumberOfProgressLevels(player.MaxCropIndex));
    SetProgressToLevel(player, player, level, kStars);
    player.LastPlayedLevelIndex = player.LevelIndex;
    player.MapIndex = GetMapIndexByCropIndex(player.LevelIndex.CropIndex);
    // A level number of 10 gives at least 50,000 + 10 * 1000 = 60,000 credits; a richer player
    // loses nothing.
    player.Credits = std::max(player.Credits, kCredits + kCreditsPerLevel * level.Number());
    if (_level > 1) player.TutorialWelcomeShown = true;
    // The comparisons from here on are strict, so a player put on level 6 itself still gets these
    // lessons.
    if (_level > kLastLessonLevel) {
      player.TutorialHarvestShown = player.TutorialLevel5HelpShown = player.TutorialForcedUndoUsed = true;
      player.TutorialStreakPureShown = player.TutorialWildCardShown = true;
    }
    SkipLessonsOfSpecialCards(player, _level);
    SkipLessonsOfKnownFeatures(player, _level);
    if (_level > kWinStreakLevel) Features::WinStreak::SkipWinStreakLessons(*player.TutorialFlags);
    auto& flags = *player.TutorialFlags;
    if (_level > kMode2Level) {
      flags.TutorialMode2InfoComplete = true;
      // The maximum keeps a record that has already seen a later version of this tutorial from
      // falling back.
      flags.TutorialGameModeVersion = std::max(flags.TutorialGameModeVersion, kModeTutorialVersion);
    }
    if (_level > kMode3Level) flags.TutorialMode3InfoComplete = true;
    if (_level > kInventoryLevel) player.TutorialBigMeProfileWithInventoryShown = true;
  });
  return {};
}

}  // namespace Common
