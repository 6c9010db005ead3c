/*
 * Asks the player whether to watch a video for a discount and waits for the answer. OnInitialize
 * fills in the text and ties both buttons to Choose, and RunningForResult waits until a choice is
 * stored, whether by a button or by the popup's owner.
 */
#include "store/videos/offers/PlayMorePopupController.h"

#include "base/FrameLoop.h"
#include "common/localization/Localization.h"
#include "presentation/localization/Terms.h"

namespace Common::VideoAdService {

void PlayMorePopupView::Describe(Fields<PlayMorePopupView>& f) {
  f.Base<UIWindow>();
  f("_watchAdButton", &PlayMorePopupView::WatchAdButton);
  f("_missOutButton", &PlayMorePopupView::MissOutButton);
  f("_popupText", &PlayMorePopupView::PopupText);
}

Task<> PlayMorePopupController::OnInitialize(PlayMorePayload payload, CancellationToken token) {
  // From milliseconds: 900000 gives 15 minutes, and 90000 gives 1.5.
  double minutes = double(payload.Discount.Duration) / 60'000;
  auto text =
      co_await GetTranslation(Localization::Map::PlayMorePopup_Text, {payload.Discount.DiscountPercent, minutes});
  _view = co_await OpenView<PlayMorePopupView>("PlayMorePopup", payload.TargetTransform, token);
  _view->PopupText->Set(text);
  Listen(_view->WatchAdButton->Clicked, [this] { Choose(VideoAdPlayMoreButtonType::WatchAd); });
  Listen(_view->MissOutButton->Clicked, [this] { Choose(VideoAdPlayMoreButtonType::MissOut); });
}

Task<VideoAdPlayMoreButtonType> PlayMorePopupController::RunningForResult(CancellationToken token) {
  co_await _view->Show();
  // A choice made while the view was still appearing is kept, and this wait then finds it there.
  co_await WaitUntil([this] { return _choice.has_value(); }, token);
  co_await _view->Hide();
  co_return *_choice;
}

}  // namespace Common::VideoAdService
