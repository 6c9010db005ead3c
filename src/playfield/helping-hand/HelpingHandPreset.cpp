#include "playfield/helping-hand/HelpingHandPreset.h"

#include "common/player/queries/CropQueries.h"
#include "common/player/records/DailyRecords.h"
#include "playfield/data/StartLevelConfig.h"

namespace Features::Playfield {

using Settings = Data::HelpingHand::HelpingHandSettings;

void Settings::OptimizeHelpingHandLimits() {
  LimitInARow = std::min(LimitInARow, 2);
  LimitCardsOnPlayfield = 100;
}

namespace HelpingHand {

Help GetHelpForPowerUps(const Data::StartLevelConfig& start) {
  if (start.PowerUpWildDrop) return Settings::PowerUpWildDrop();
  if (start.PowerUpRemoveCardsAtStart || start.PowerUpRemoveCodeBreaker || start.PowerUpRemoveSuicide ||
      start.PowerUpRemoveValueChanger) {
    return Settings::PowerUpsRemove();
  }
  if (start.PowerUpClearPlayables) return Settings::PowerUpWindmill();
  return {};
}

/// Grows with the starts of the level; full at `full` of them.
static int GetMultiplicator(int base, int full, std::int64_t starts) {
  return int(float(base) + 30 * std::clamp(1 - float(full - starts) / 10, 0.f, 1.f));
}
/// Falls with the levels won since the help was granted.
static int GetSupportMultiplicator(std::int64_t won, std::int64_t granted) {
  if (granted == 1) return 40;
  return int(20 + 20 * std::clamp(1 - float(won) / float(granted - 1), 0.f, 1.f));
}

static Help GetHelpAfterPurchase(const Common::PlayerData& player) {
  if (!player.HelpingHandAfterPurchase) return {};
  auto& levels = player.HelpingHandAfterPurchase->LevelMultipliers;
  auto found = std::ranges::find(levels, player.LevelsWonSinceLastPurchase + 1, &Common::LevelMultiplierData::Level);
  if (found == levels.end()) return {};
  return Settings::PurchaseHelp(int(found->Multiplier * 100));
}

Help GetHelpForPlayer(const Data::StartLevelConfig& start, const Common::PlayerData& player, bool hasPaid) {
  auto level = Common::TryGetPlayerLevelProperty(player, player.LevelIndex);
  std::int64_t starts = level ? level->NumStarted.Value() : 0, won = level ? level->NumWon.Value() : 0;
  if (player.EasierLevelCounter > 0) return Settings::LastLevelLostYesterdayHelp(GetMultiplicator(5, 15, starts));
  if (starts >= 10 && won == 0) return Settings::TenTimesNotCompletedHelp(GetMultiplicator(10, 20, starts));

  std::int64_t wonSince = player.LevelsWonSinceLastSupportHelpingHand, granted = player.SupportNumberOfHelpingHands;
  if (wonSince < granted) return Settings::SupportHelp(GetSupportMultiplicator(wonSince, granted));

  bool isBeginner = start.IsProgressLevel() && Common::GetCurrentLevel(player).Number() <= 100 && starts == 1;
  if (isBeginner && player.ProgressLevelsLostOnFirstPlaySinceLastWonOnFirstPlay > 4) return Settings::First100Help();
  return hasPaid ? GetHelpAfterPurchase(player) : Help();
}

}  // namespace HelpingHand
}  // namespace Features::Playfield
