#include "app/playfield/WinFinishPlayfieldState.h"

#include "base/Errors.h"
#include "common/player/queries/PlayerQueries.h"

namespace Features::Playfield {

using Common::GameLevelType;

Task<> WinFinishPlayfieldState::OnInitialize(FinishPlayfieldEvent finish, CancellationToken) {
  _finish = std::move(finish);
  return {};
}

Task<StackInstruction> WinFinishPlayfieldState::RunningForResult(CancellationToken token) {
  for (auto& listener : _listeners) listener->OnLevelWon(_finish);
  UpdatePlayerDataByWon();
  co_await CheckLevelUp();
  _saveNotifier->RequestSave();  // before anything that could fail
  co_await RunWonPopup(token);
  _financeAnalytics->EnableSendingAnalytics();
  co_return co_await State::RunningForResult(token);
}

void WinFinishPlayfieldState::UpdatePlayerDataByWon() {
  auto player = _player->Get();
  player->LastLevelLost = false;
  Common::IncrementLevelsWonSinceLastSupportHelpingHand(*player);
  Common::DecrementEasierLevels(*player);
  Common::DecrementProgressLevelsDrawWinningGames(*player);
  _oldStarsCount = _winBehaviour->GetOldStarsCount(*_levelIndex);
  _winBehaviour->UpdateLevelProperty(*_levelIndex, _finish);
  ++player->LevelsWonSinceLastPurchase;
  _player->Update(player);
  _crops->Update(_crops->Get());
}

Task<> WinFinishPlayfieldState::CheckLevelUp() {
  if (!_startLevelConfig->IsProgressLevel()) co_return;
  co_await Children().Run(_checkLevelUp, _player->Get()->LevelIndex);
}

Task<> WinFinishPlayfieldState::RunWonPopup(CancellationToken token) {
  using Common::GetTranslation;
  std::vector<Common::PopupButtonConfiguration> buttons;
  if (!IsOnlyNextButton()) buttons.push_back({.TextKey = {"FinishLevel/Replay", "CommonTerms"}});
  buttons.push_back({.TextKey = {"FinishLevel/Next", "CommonTerms"}});
  Subscriptions().Attach(_popup->ButtonClicked.Subscribe(this, [this, next = int(buttons.size()) - 1](int index) {
    (index == next ? OnNextButtonClick() : OnReplayButtonClick()).Forget();
  }));
  auto stars = std::to_string(_finish.CountStars), credits = std::to_string(_finish.FinishLevelStats.CreditsSum());
  co_await _popup->Open(
      {_background->BackgroundCanvasTransform(), GetTranslation("Popups/LevelEndPopups/YouWon", "Playfield"),
       Task<std::string>([](std::string text) -> Task<std::string> { co_return text; }(stars + " / 3, " + credits)),
       buttons, Common::PopupClosing::ButtonsOnly},
      token);
  co_await _popup->View().Show();
}

bool WinFinishPlayfieldState::IsOnlyNextButton() const {
  switch (_startLevelConfig->LevelType) {
    case GameLevelType::MainMap:
      return Common::GetLevelNumber(*_player->Get(), *_levelIndex) < Common::MainMapLevelNumber(ReplayButtonOpenLevel);
    case GameLevelType::Glade: return false;
    case GameLevelType::MastersLeague: return true;
    default: throw InvalidOperation("IsOnlyNextButton is not supported for this level type");
  }
}

Task<> WinFinishPlayfieldState::OnNextButtonClick() {
  co_await _endBehaviour->FinishBehaviour();
  Complete(_exitStates->ExitToPlayNextLevel(*_levelIndex, _oldStarsCount, _finish.CountStars));
}
Task<> WinFinishPlayfieldState::OnReplayButtonClick() {
  co_await _endBehaviour->FinishBehaviour();
  Complete(_exitStates->ExitToRetryPlayLevel(*_levelIndex, _oldStarsCount));
}

Task<> WinFinishPlayfieldState::OnStop(bool isForced) {
  _popup->Close(isForced).Forget();
  return {};
}

}  // namespace Features::Playfield
