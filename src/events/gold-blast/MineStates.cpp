/*
 * Drives the mine from the request to the saved game. The start state prepares the record and
 * plays the countdown, then the active state builds a game on that record and ticks it each frame.
 * Changes from the game go to the holes of the canvas, and touches go back into the game. Stopping
 * writes the progress into the player's record.
 */
#include "events/gold-blast/MineStates.h"

#include "base/FrameLoop.h"
#include "events/gold-blast/api/MineFlags.h"
#include "framework/states/StateMirrorEvent.h"

namespace Features::GoldBlast {

Task<> GoldBlastLaunchState::OnInitialize(CancellationToken) {
  if (_flags->IsActiveFeature(Common::FeaturesID::GoldBlastInCropMaster)) {
    BubbleEvent(StateMirrorEvent(*this, RequestMineStateEvent()));
  }
  return {};
}

Task<> MinePopupState::OnOpen(CancellationToken token) {
  co_await OpenWindow(_key, _popup.Canvas->OwnerLink(), token);
  // The handlers are virtual: each popup decides what its two buttons lead to.
  OnTap(View().AcceptClicked, [this] { OnAccept(); });
  OnTap(View().RefuseClicked, [this] { OnRefuse(); });
  OnTap(View().HowToPlayButtonClicked, [this] { Complete(GoTo(_popup.HowToPlay).WithoutPayload()); });
}
StackInstruction MinePopupState::ToMap() {
  return ExitTo(_popup.Map).WithPayload(EnteringMap(Common::GoToMapFlowType::GoToMap));
}

Task<StackInstruction> PlayfieldMineGameStartState::RunningForResult(CancellationToken token) {
  // Has to happen before the active state, whose game expects a prepared record.
  Update(*_player, [](auto& player) {
    if (!player.GoldBlastData) player.GoldBlastData = std::make_shared<Common::GoldBlastData>();
    PrepareGame(*player.GoldBlastData);
  });
  auto countdown =
      co_await OpenView<PlayfieldMineGameStartView>("PlayfieldMineGameStartView", _canvas->OwnerLink(), token);
  co_await countdown->Play(token);
  co_return GoTo(_active).Forward().WithoutPayload();
}

Task<> PlayfieldMineGameActiveState::OnInitialize(CancellationToken) {
  _game.emplace(_use.Player->Get()->GoldBlastData);
  // Shows the moles that were out at the pause and the time left, before the bar appears and
  // touches are heard.
  Tick(0);
  _use.Canvas->SetBarVisible(true);
  Listen(_use.Canvas->PauseButtonClicked, &PlayfieldMineGameActiveState::GoToGamePauseState);
  Listen(_use.Canvas->HoleTouched, &PlayfieldMineGameActiveState::OnHoleTouched);
  return {};
}

Task<StackInstruction> PlayfieldMineGameActiveState::RunningForResult(CancellationToken token) {
  // Ticks begin only here, when the game from OnInitialize exists, and the subscription is held by
  // the state.
  Subscriptions().Attach(FrameLoop::Main().Attach(FramePoint::Update, [this] { Tick(FrameLoop::Main().Delta()); }));
  return State::RunningForResult(std::move(token));
}

void PlayfieldMineGameActiveState::Tick(double seconds) {
  auto changes = _game->Advance(seconds);
  // Gone before come: if one mole leaves a hole and another enters it in the same tick, the hole
  // ends up showing the new one.
  for (auto& mole : changes.Gone) _use.Canvas->GetHoleByIndex(mole.Hole).Hide();
  for (auto& mole : changes.Come) _use.Canvas->GetHoleByIndex(mole.Hole).Show(mole.Type);
  _use.Canvas->UpdateTime(_game->SecondsLeft());
}

void PlayfieldMineGameActiveState::OnHoleTouched(int hole) {
  // A mole that was hit is no longer among those that are out, so a later tick won't call Hide for
  // it.
  if (_game->Hit(hole)) _use.Canvas->GetHoleByIndex(hole).ShowHit();
}

Task<> PlayfieldMineGameActiveState::OnStop(bool isForced) {
  _use.Canvas->SetBarVisible(false);
  // The order matters: the progress goes into the record first, then the player to the repository,
  // and the save is requested last.
  _game->Store();
  _use.Player->Update(_use.Player->Get());
  _use.Save->RequestSave();
  return State::OnStop(isForced);
}

}  // namespace Features::GoldBlast
