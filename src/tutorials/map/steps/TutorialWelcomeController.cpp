/*
 * Greets a new player: the popup loads while the marker jumps to its stone, is shown after both
 * are done, and gives way to the level's request once closed. That request is built first, because
 * it holds the jump's target and because without it there is no lesson.
 */
#include "tutorials/map/steps/TutorialWelcomeController.h"

#include "framework/states/StateMirrorEvent.h"

namespace Common::Tutorial {

using Features::LevelProposal::MainMapLevelProposalStateEvent;

bool TutorialWelcomeController::IsEnabledTutorial() {
  return !IsShown(&ITutorialDataPart::TutorialWelcomeShown) && !_use.Device->Get()->IsUserBanned;
}

std::optional<MainMapLevelProposalStateEvent> TutorialWelcomeController::GetLevelProposalEvent() const {
  auto player = _base.Player->Get();
  auto* stone = GetLevelViewDataByIndex(*_use.View, int(player->MapIndex), player->LevelIndex);
  if (!stone) return std::nullopt;
  auto played = TryGetPlayerLevelProperty(*_base.Crops->Get(), player->LevelIndex);
  // A level without a record counts as zero stars.
  return MainMapLevelProposalStateEvent(player->LevelIndex, played ? int(played->NumStars) : 0, stone->Position(),
                                        _base.Canvas->OwnerLink(), _base.Canvas->UICamera(), true);
}

Task<bool> TutorialWelcomeController::OnRunningTutorial(CancellationToken token) {
  auto level = GetLevelProposalEvent();
  if (!level) co_return false;

  TutorialPrompt welcome(*this);
  welcome.Add(_use.Popup, _base.Canvas->OwnerLink());
  // Started here and awaited after the jump, so loading and jump overlap and the popup can't be
  // shown before the marker has landed.
  auto loading = welcome.Initialize(token);
  co_await Children().RunToDispose(_use.Jump, level->LevelPosition, {.Token = token});
  co_await std::move(loading);
  co_await welcome.Show(token);  // ends when the player has closed it
  // Comes after the popup is closed, so a run that ends earlier leaves the greeting due.
  FinishTutorial(&ITutorialDataPart::TutorialWelcomeShown);
  co_await welcome.Kill();
  BubbleEvent(StateMirrorEvent(*this, *level));
  co_return true;
}

}  // namespace Common::Tutorial
