/*
 * Shows a task's icon and price in the farm's world, on one of four items that point from
 * different sides. The view model loads the icon, asks the chapters for a position and a
 * direction, moves the whole view there and plays the item that ItemFor picks. That item stays in
 * _active, which Hide and GetRectTransform rely on. SetView has to come first, as
 * ShowAboveChapterTask returns at once without a view.
 */
#include "farm/season/hud/FarmTaskIndicator.h"

#include "base/Log.h"
#include "common/animation/AnimatorTasks.h"
#include "common/numbers/ScientificNotation.h"
#include "engine/motion/Animator.h"
#include "engine/scene/LinkFields.h"
#include "engine/text/Text.h"
#include "engine/ui/Button.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Image.h"
#include "farm/season/api/FarmAddressablesNames.h"

namespace Features::Farm {

void FarmTaskIndicatorViewItem::Describe(Fields<FarmTaskIndicatorViewItem>& f) {
  f("_referenceCameraOrthographicSize", &FarmTaskIndicatorViewItem::_referenceCameraOrthographicSize);
  f("_defaultCompensationCoefficient", &FarmTaskIndicatorViewItem::_defaultCompensationCoefficient);
  f("_wideScreenCompensationCoefficient", &FarmTaskIndicatorViewItem::_wideScreenCompensationCoefficient);
  f("_animator", &FarmTaskIndicatorViewItem::_animator);
  f("_canvas", &FarmTaskIndicatorViewItem::_canvas);
  f("_icon", &FarmTaskIndicatorViewItem::_icon);
  f("_price", &FarmTaskIndicatorViewItem::_price);
  f("_freeText", &FarmTaskIndicatorViewItem::_freeText);
  f("_costText", &FarmTaskIndicatorViewItem::_costText);
  f("_button", &FarmTaskIndicatorViewItem::_button);
}

void FarmTaskIndicatorViewItem::SetCamera(Engine::Camera& worldCamera) { _canvas->SetCamera(worldCamera); }

void FarmTaskIndicatorViewItem::SetIcon(const Engine::Sprite& sprite) {
  // An icon that failed to load arrives here empty: the image is switched off and keeps its size.
  _icon->SetEnabled(bool(sprite));
  _icon->SetPicture(sprite);
  if (_icon->Picture()) _icon->SetNativeSize();
}

void FarmTaskIndicatorViewItem::SetPrice(int count) {
  _freeText->SetActive(count == 0);
  _costText->SetActive(count != 0);
  _price->Set(Common::ScientificNotation::ToShortString(count));
}

Task<> FarmTaskIndicatorViewItem::PlayShowAnim(CancellationToken token) {
  // Cancelled before the node is activated, or a hiding still under way would end by switching off
  // the item now being shown.
  std::exchange(_hiding, {}).Cancel();
  Owner().SetActive(true);
  return TriggerAsync(_animator, "ShowTask", GetLinkedToken(std::move(token), Destroyed()), Common::Sample::Now);
}

Task<> FarmTaskIndicatorViewItem::PlayHideAnim() {
  if (!Owner().IsActiveInTree()) co_return;
  auto token = GetLinkedToken(_hiding.Token(), Destroyed());
  co_await TriggerAsync(_animator, "HideTask", token, Common::Sample::Now);
  // A showing may have begun during the animation; throwing here leaves the node active for it.
  token.ThrowIfCancelled();
  Owner().SetActive(false);
}

void FarmTaskIndicatorViewItem::OnLateUpdate() {
  auto* camera = _canvas->ViewCamera();
  if (!camera) return;
  // The scale follows the camera's size, so zooming out doesn't shrink the indicator. With the
  // default fields, a tool result of 0.5 gives a compensation of 0.8, and a camera size of 1000
  // then gives 1000 / 500 * 0.8 = 1.6.
  float compensation = std::lerp(_wideScreenCompensationCoefficient, _defaultCompensationCoefficient,
                                 ScreenDiagonalCompensationTool::GetCompensationCoefficientFromScreenDiagonalInches());
  Owner().SetScale(Engine::vec3(camera->OrthographicSize() / _referenceCameraOrthographicSize * compensation));
}

void FarmTaskIndicatorView::Describe(Fields<FarmTaskIndicatorView>& f) {
  f("_bottom", &FarmTaskIndicatorView::_bottom);
  f("_left", &FarmTaskIndicatorView::_left);
  f("_right", &FarmTaskIndicatorView::_right);
  f("_top", &FarmTaskIndicatorView::_top);
}

FarmTaskIndicatorViewItem& FarmTaskIndicatorView::ItemFor(IndicatorDirection direction) const {
  switch (direction) {
    case IndicatorDirection::Right: return *_right;
    case IndicatorDirection::Down: return *_bottom;
    case IndicatorDirection::Left: return *_left;
    case IndicatorDirection::Up: break;
  }
  return *_top;
}

Ref<IDisposable> FarmTaskIndicatorViewModel::SetView(FarmTaskIndicatorView& view,
                                                     Ref<Common::IAssetProvider> assetProvider) {
  _view = view;
  _assetProvider = std::move(assetProvider);
  return std::make_shared<Disposable>([self = Self(this)] {
    self->_view = nullptr;
    self->_active = nullptr;
    self->_assetProvider = nullptr;
  });
}

Task<> FarmTaskIndicatorViewModel::ShowAboveChapterTask(int seasonId, int chapterId, int taskId, int price,
                                                        CancellationToken token) {
  if (!_view) co_return;
  std::exchange(_loading, {}).Cancel();
  // Keeps this call's own source, since a later call puts a new one into _loading.
  auto isWanted = _loading;
  Engine::Sprite icon;
  try {
    auto key = FarmAddressablesNames::GetTaskIconName(seasonId, chapterId, taskId, FarmAreaConfig::DefaultSkinId);
    icon = co_await _assetProvider->LoadAsync<Engine::Sprite>(key, token);
  } catch (const OperationCanceled&) {
    // Rethrown so that a cancelled load isn't logged as a missing icon. After other failures the
    // indicator still appears, without a picture.
    throw;
  } catch (const std::exception&) {
    GetLogger<FarmTaskIndicatorViewModel>()->Error("Missing icon sprite");
  }
  token.ThrowIfCancelled();
  // Hide or a newer call can make this one obsolete while the caller's token is still live; it
  // then ends quietly.
  if (isWanted.IsCancelled()) co_return;

  auto [position, direction] = _chaptersViewModel->GetTaskIndicatorPositionAndDirectionType(chapterId, taskId);
  _view->Owner().SetWorldPosition(position);
  _active = _view->ItemFor(direction);
  _clicks = _active->Button().Clicked.Subscribe(this, [this] { ButtonClicked(); });
  _active->SetCamera(_cameras->Get(Common::CameraId::Farm));
  _active->SetIcon(icon);
  _active->SetPrice(price);
  co_await _active->PlayShowAnim(token);
}

void FarmTaskIndicatorViewModel::Hide() {
  _loading.Cancel();
  _clicks.Dispose();
  // _active is emptied before the animation ends, so GetRectTransform returns none at once and a
  // second Hide has nothing to play.
  if (auto shown = std::exchange(_active, nullptr)) shown->PlayHideAnim().Forget();
}

Engine::Node* FarmTaskIndicatorViewModel::GetRectTransform() const {
  return _active ? &_active->Button().Owner() : nullptr;
}

}  // namespace Features::Farm
