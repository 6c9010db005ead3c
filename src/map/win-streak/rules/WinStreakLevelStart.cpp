#include "map/win-streak/rules/WinStreakLevelStart.h"

#include "playfield/data/LevelProperty.h"

namespace Features::WinStreak {

void WinStreakLevelPreparer::Prepare(Playfield::RequestPlayfieldStatePayload& level) {
  if (!_status->IsEventStarted() || !_status->IsLevelEligible(level.StartLevelConfig.LevelType)) return;
  auto& deal = *level.LevelProperty;
  auto rewards = _progress->CurrentRewards();
  auto constraints = _progress->CurrentConstraints();
  deal.HasWinStreak = true;
  deal.WinStreakProgress = _progress->CarrotsCount();
  deal.CarrotCardsAmount = rewards.CarrotCards;
  deal.StreakCarrotsAmount = rewards.StreakCarrots;
  deal.SimulateBoundPlayfield += constraints.IncreasePlayfieldCards;
  deal.SimulateBoundStack -= constraints.DecreaseCardsInDeck;
}

Task<> WinStreakProposalPart::OnInitialize(LevelProposal::ILevelProposalPopup* popup, CancellationToken) {
  auto& modes = popup->Content().ModeRequest;
  if (modes && _status->IsLevelEligible(popup->Request().GameLevelType)) {
    modes->WinStreakType = _status->WinStreakType();
  }
  return {};
}

}  // namespace Features::WinStreak
