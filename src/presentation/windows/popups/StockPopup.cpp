/*
 * Loads a popup template, turns it into a window and takes that window down again. Open keeps the
 * view transparent while it hooks up the clicks, loads the picture and lays everything out, and
 * only then shows it. Close cancels the source that Open's token is linked to, so an opening still
 * under way stops at its next check.
 */
#include "presentation/windows/popups/StockPopup.h"

#include "assets/provider/IAssetProvider.h"

namespace Common {

// A shared text may still be awaited by others.
static Task<std::string> TextOf(GenericPopupRequest::PopupText text) { co_return co_await text; }

Task<> StockPopup::Open(GenericPopupRequest request, CancellationToken token) {
  token = GetLinkedToken(std::move(token), _closing.Token());
  auto popup = co_await _assetProvider->LoadAsync<GenericPopupView>(TemplateKey, token);
  token.ThrowIfCancelled();
  _view = Self(&popup.MakeUnder(*request.ParentTransform));
  _view->SetWindowAlpha(0);
  _buttonClicks = _view->OnButtonClick.Subscribe(this, [this](int index) { ButtonClicked(index); });
  _closeClicks = _view->OnCloseButtonClick.Subscribe(this, [this] { CloseClicked(); });
  ViewTemplate<Engine::Node> picture;
  if (!request.Picture.empty()) {
    picture = co_await _assetProvider->LoadAsync<Engine::Node>(request.Picture, token);
    token.ThrowIfCancelled();
  }
  auto* room = picture ? &_view->MakeRoomForPicture() : nullptr;
  co_await _view->PreparePopupLayout(TextOf(request.Title), TextOf(request.Text), request.HasToShowCloseButton,
                                     request.HasToCloseOnBkgClick, float(request.TextContainerWidth));
  token.ThrowIfCancelled();
  _view->UpdateButtonsSpacing(float(request.ButtonsSpacing));
  _view->SetWindowAlpha(1);
  for (auto& button : request.ButtonConfigurations) {
    _view->PrepareButton(button.Color, button.ButtonTextColor, button.TextKey, float(button.Width)).Forget();
  }
  if (room) picture.MakeUnder(*room);  // last, because its motion begins at once
}

Task<> StockPopup::Close(bool isForced) {
  // A second call returns at once, without waiting for the first one's hiding to end.
  if (_closing.IsCancelled()) co_return;
  _closing.Cancel();
  // Null when Close comes before the template has loaded; then only the provider is left to
  // dispose.
  if (_view) {
    co_await _view->Hide(isForced);
    // The node may have gone while Hide was awaited.
    if (auto node = _view->OwnerLink()) node->Destroy();
  }
  _assetProvider->Dispose();
}

}  // namespace Common
