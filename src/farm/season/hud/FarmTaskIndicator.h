#pragma once
#include "assets/provider/IAssetProvider.h"
#include "farm/season/api/FarmProgress.h"
#include "farm/season/api/FarmViewModels.h"
#include "presentation/graphics/CameraSwitch.h"

namespace Engine {
class Animator;
class Button;
class Canvas;
class Image;
class Text;
}  // namespace Engine

namespace Features::Farm {

/// The indicator as it points from one side. It keeps its size on the screen whatever the zoom.
class FarmTaskIndicatorViewItem : public Engine::Component {
 public:
  Engine::Button& Button() const { return *_button; }
  void SetCamera(Engine::Camera& worldCamera);
  void SetIcon(const Engine::Sprite& sprite);
  void SetPrice(int count);
  Task<> PlayShowAnim(CancellationToken token);
  Task<> PlayHideAnim();
  static void Describe(Fields<FarmTaskIndicatorViewItem>& f);

 protected:
  void OnLateUpdate() override;

 private:
  float _referenceCameraOrthographicSize = 500;  // at which it has the size of its template
  float _defaultCompensationCoefficient = 1, _wideScreenCompensationCoefficient = 0.6f;
  Engine::Link<Engine::Animator> _animator;
  Engine::Link<Engine::Canvas> _canvas;
  Engine::Link<Engine::Image> _icon;
  Engine::Link<Engine::Text> _price;
  Engine::Link<Engine::Node> _freeText, _costText;
  Engine::Link<Engine::Button> _button;

  CancellationSource _hiding;  // a new showing cancels it
};

/// Stands in the farm's world, at the task that can be built next.
class FarmTaskIndicatorView : public Engine::Component {
 public:
  FarmTaskIndicatorViewItem& ItemFor(IndicatorDirection direction) const;
  static void Describe(Fields<FarmTaskIndicatorView>& f);

 private:
  Engine::Link<FarmTaskIndicatorViewItem> _bottom, _left, _right, _top;
};

/// The indicator for the farm's states. One for the application; without a view it does nothing.
class FarmTaskIndicatorViewModel : public Object {
 public:
  FarmTaskIndicatorViewModel(Ref<IFarmChaptersViewModel> chapters, Ref<Common::CameraSwitchViewModel> cameras)
      : _chaptersViewModel(std::move(chapters)), _cameras(std::move(cameras)) {}

  Event<> ButtonClicked;

  /// Serves the view until the result is disposed.
  Ref<IDisposable> SetView(FarmTaskIndicatorView& view, Ref<Common::IAssetProvider> assetProvider);
  Task<> ShowAboveChapterTask(int seasonId, int chapterId, int taskId, int price, CancellationToken token);
  void Hide();
  /// What can be pressed; none while the indicator is hidden.
  Engine::Node* GetRectTransform() const;

 private:
  Ref<IFarmChaptersViewModel> _chaptersViewModel;
  Ref<Common::CameraSwitchViewModel> _cameras;
  Engine::Link<FarmTaskIndicatorView> _view;
  Engine::Link<FarmTaskIndicatorViewItem> _active;
  CancellationSource _loading;  // of the icon that is to be shown next
  Ref<Common::IAssetProvider> _assetProvider;
  Subscription _clicks;
};

}  // namespace Features::Farm
