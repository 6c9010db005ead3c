/*
 * Ends a finished crop: it shows the crate that was earned and leads to a replay, the prize game
 * or the map. CheckCropCompletionState decides from the facade's status whether the popup is
 * needed or a game in progress should be resumed. The popup draws its mini game on opening and
 * keeps it in _offer, and the same offer is handed back to the facade when the player goes to pick
 * prizes.
 */
#include "farm/crop-master/popups/CompleteCropPopupState.h"

#include "farm/crop-master/CropMasterTerms.h"
#include "farm/crop-master/map/GoToMostProfitablePlayerMarkerState.h"
#include "farm/crop-master/mini-game/CropMasterExitFromMapToMiniGameState.h"

namespace Features::CropMaster {

void CompleteCropPopupView::Describe(Fields<CompleteCropPopupView>& f) {
  f("_base", &CompleteCropPopupView::_base);
  f("_bases", &CompleteCropPopupView::_bases);
  f("_pickText", &CompleteCropPopupView::_pickText);
  f("_replayButton", &CompleteCropPopupView::_replayButton);
  f("_pickPrizesButton", &CompleteCropPopupView::_pickPrizesButton);
  f("_starsCountText", &CompleteCropPopupView::_starsCountText);
}

void CompleteCropPopupView::OnCreated() {
  UIWindow::OnCreated();
  Bind(_replayButton, ReplayClicked);
  Bind(_pickPrizesButton, PickPrizesClicked);
}

Task<> CompleteCropPopupView::Init(CropProgressionData progression) {
  _base->SetPicture(_bases.at(size_t(progression.Crate)));
  _starsCountText->Set(std::to_string(progression.TotalEarnedStars));
  // Replay is offered for crates below Diamond; at Diamond the button is hidden.
  _replayButton->Owner().SetActive(progression.Crate < CrateType::Diamond);
  co_await _pickText->Init(progression.GetPicksForCrate(progression.Crate),
                           Common::Localization::CropMaster::CompletedPopup_BtnTextRight);
}

Task<> CompleteCropPopupState::OnOpen(CancellationToken token) {
  // Drawn before the window opens, because the view is filled from the offer's progression.
  _offer = _use.Facade->DrawMiniGame();
  co_await OpenWindow("CropMasterCompletedPopup", _use.Canvas->OwnerLink(), token);
  co_await View().Init(_offer->Progression);
  OnTap(View().ReplayClicked, [this] {
    // The facade is told of the replay before the state completes, so the next state starts from
    // the updated record.
    _use.Facade->OnCompleteCropPopupReplayClicked();
    Complete(GoTo(_use.Replay).Forward().WithoutPayload());
  });
  OnTap(View().PickPrizesClicked, [this] { return CompleteWhenHidden(ToMiniGame()); });
  _use.Facade->OnCompleteCropPopupShow(Payload());
}

// A game that has already begun is entered without starting it again. Otherwise the facade has to
// accept the stored offer, and if it declines, the player goes to the map.
StackInstruction CompleteCropPopupState::ToMiniGame() {
  bool hasBegun = _use.Facade->Status() == FeatureStatus::MiniGame;
  if (hasBegun || (_offer && _use.Facade->OnCompleteCropPopupGoToMiniGameClicked(*_offer))) {
    return GoTo(_use.MiniGame).Forward().WithoutPayload();
  }
  // There are no prizes, or the feature went off before the popup. The map opens the next crop as it is entered.
  return StateMachineTools::Exit(_use.Map).WithPayload(std::make_shared<Common::RootMapStatePayload>());
}

Task<StackInstruction> CheckCropCompletionState::RunningForResult(CancellationToken) {
  auto status = _facade->Status();
  // A crate that isn't on the map ends the check, whatever the status is.
  if (!_facade->IsCrateOnMap(Payload())) co_return GoBack();
  if (status == FeatureStatus::AllLevelsFinished) {
    co_return GoTo(_popup).Forward().WithPayload(CompleteCropPopupOrigin::EndOfCrop);
  }
  // A game that was left midway is resumed directly, without the popup. Any status other than
  // these two goes back.
  if (status == FeatureStatus::MiniGame) co_return GoTo(_miniGame).Forward().WithoutPayload();
  co_return GoBack();
}

}  // namespace Features::CropMaster
