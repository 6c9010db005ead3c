#pragma once
#include "base/Event.h"
#include "engine/input/Pointer.h"

namespace Engine {
class CanvasGroup;
}
namespace Common {
class UIView;
}

namespace Features::Playfield::Views {

/// Lies over the stack, whose cards are never touched themselves.
class StackClickAreaView : public Engine::Component, public Engine::IPointerDown {
 public:
  Event<> OnClick;
  void OnPointerDown(Engine::PointerEvent&) override { OnClick(); }
  static void Describe(Fields<StackClickAreaView>&) {}
};

/// Holds what is not to be seen before the intro begins.
class FadeInContainerView : public Engine::Component {
 public:
  Task<> Show() { return Fade(_visibleAlphaValue); }
  Task<> Hide() { return Fade(_notVisibleAlphaValue); }
  static void Describe(Fields<FadeInContainerView>& f);

 protected:
  void OnCreated() override;
  void OnDestroyed() override { _tokenSource.Cancel(); }

 private:
  /// The newest one wins.
  Task<> Fade(float alpha);

  Engine::Link<Engine::CanvasGroup> _canvasGroup;
  float _showUIDuration = 0.7f, _visibleAlphaValue = 1, _notVisibleAlphaValue = 0;
  CancellationSource _tokenSource;
};

/// Tells that there are more cards beside the screen, and where the board ends.
class ScrollingViews : public Engine::Component {
 public:
  void TurnOnScrollingViews(bool isMoveLeft);
  void ChangeScrollingViewState(bool isOn);
  void HideFinishOnCompleted();
  void SetScrollingFinish(Engine::vec2 borderEndPosition, bool isMoveLeft);
  static void Describe(Fields<ScrollingViews>& f);

 protected:
  void OnCreated() override;

 private:
  Engine::Link<Common::UIView> _scrollingArrows, _scrollingTree, _scrollingFinish;
  bool _isViewOn = false;
};

}  // namespace Features::Playfield::Views
