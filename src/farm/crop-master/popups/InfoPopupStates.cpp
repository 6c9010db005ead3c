/*
 * Opens the windows that explain crates and wires their buttons to the next state. The info popup
 * and the how-to popup lead to each other, and the payload tells the info popup which way it was
 * reached.
 */
#include "farm/crop-master/popups/InfoPopupStates.h"

#include "map/scene/api/MapQuestions.h"

namespace Features::CropMaster {

Task<> InfoPopupState::OnOpen(CancellationToken token) {
  co_await OpenWindow("CropMasterInfoPopup", _use.Canvas->OwnerLink(), token);
  Ref<Engine::Texture> picture;
  // Without a picture service the picture stays null, and the view then shows the pin without it.
  if (_use.Pictures) picture = co_await _use.Pictures->GetImage(token);
  co_await View().Init(_use.Facade->ProgressionData(), picture);
  OnTap(View().OkClicked, &InfoPopupState::OnClose);
  OnTap(View().HowToClicked, [this] { Complete(GoTo(_use.HowTo).Forward().WithoutPayload()); });
  // Coming back from the explanation is not a new impression, so it isn't reported.
  if (Payload() == InfoPopupOpening::FromMap) _use.Analytics->TrackInfoPopupImpression();
}

Task<> HowToPopupState::OnOpen(CancellationToken token) {
  co_await OpenWindow("CropMasterHowToPopup", _use.Canvas->OwnerLink(), token);
  OnTap(View().OkClicked, [this] { GoToPreviousState(); });
  OnTap(View().CloseClicked, &HowToPopupState::OnClose);
}
Task<> HowToPopupState::OnShow(CancellationToken token) {
  co_await WindowState::OnShow(token);
  _use.Analytics->TrackHowToBeACropMasterPopupImpression();
}
Task<> HowToPopupState::OnClose() {
  Complete(GoTo(_use.Info).Forward().WithPayload(InfoPopupOpening::FromHowTo));
  return {};
}

Task<> PreviewPopupState::OnOpen(CancellationToken token) {
  co_await OpenWindow("CropMasterPreviewPopup", _canvas->OwnerLink(), token);
  co_await View().Init(int(_facade->StartCrop()));
  OnTap(View().OkClicked, &PreviewPopupState::OnClose);
}

}  // namespace Features::CropMaster
