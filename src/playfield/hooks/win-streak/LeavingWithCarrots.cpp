/*
 * Handles a level that is given up while a streak runs. The quit controller swaps the dark
 * background for the popup's lifetime and fills in the carrots at stake; the listener remembers at
 * the start whether the deal has a streak and resets the carrots on a quit.
 */
#include "playfield/hooks/win-streak/LeavingWithCarrots.h"

#include "playfield/data/LevelProperty.h"
#include "playfield/hooks/win-streak/CarrotViews.h"
#include "playfield/requests/RequestPlayfieldStatePayload.h"
#include "playfield/views/PlayfieldQuestionView.h"

namespace Features::Playfield::WinStreak {

Task<> WinStreakQuitController::OnSetupQuitPopupView(CancellationToken) {
  // Both links are kept because the swap is undone from another callback, once the popup has been
  // hidden.
  _commonBackground = _use.Base.Canvas->BackgroundContainer();
  _cameraBackground = _use.CameraCanvas->BackgroundContainer();
  UseCameraBackground(true);
  // The view is optional: a popup without it is still shown and reported.
  if (auto* carrots = View().Owner().Get<Playfield::Views::WinStreakAreYouSureWithCarrotsPopupView>()) {
    co_await carrots->Setup(_use.Progress->CarrotsCount());
  }
  _use.Analytics->SendQuitLevelPopupEvent();
}

void WinStreakQuitController::UseCameraBackground(bool isUsed) {
  if (_commonBackground) _commonBackground->SetActive(!isUsed);
  if (_cameraBackground) _cameraBackground->SetActive(isUsed);
}

void WinStreakLevelListener::OnLevelStarting(const RequestPlayfieldStatePayload& request) {
  _hasWinStreak = request.LevelProperty->HasWinStreak;
  _tutorialLevels->ProcessLevelStart(*request.LevelProperty);
}

void WinStreakLevelListener::OnLevelQuit() {
  // OnLevelQuit gets no request, so it relies on the flag from the last start. Quitting a deal
  // without a streak costs no carrots.
  if (_hasWinStreak) _progress->ResetCarrots();
}

}  // namespace Features::Playfield::WinStreak
