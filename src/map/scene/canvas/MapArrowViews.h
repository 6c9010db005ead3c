#pragma once
#include "common/scene/ViewWithButtons.h"

namespace Features::Map::Views {

/// A swinging button that leads to the next or the former map.
class MapArrowView : public Common::ViewWithButtons {
 public:
  static void Describe(Fields<MapArrowView>& f);
  Event<> OnClick;

 protected:
  void OnCreated() override;

 private:
  Engine::Link<Engine::Button> _arrowButton;
};

/// The arrows at both ends of the map.
class MapArrowContainerView : public Engine::Component {
 public:
  static void Describe(Fields<MapArrowContainerView>& f);
  Event<> NextMap, PrevMap;

  void LeftMapArrowEnable(bool enable) { _leftMapArrowView->Owner().SetActive(enable); }
  void RightMapArrowEnable(bool enable) { _rightMapArrowView->Owner().SetActive(enable); }

 protected:
  void OnCreated() override;

 private:
  Engine::Link<MapArrowView> _leftMapArrowView, _rightMapArrowView;
  Subscription _leftClicked, _rightClicked;
};

/// Moves an arrow inwards by as much as camera holes and round corners take from its side of the screen.
class SafeAreaForMapArrow : public Engine::Component {
 public:
  static void Describe(Fields<SafeAreaForMapArrow>& f);

 protected:
  void OnCreated() override { _arrowPosition = Owner().AnchoredPosition(); }
  void OnEnabled() override;
  void OnDisabled() override { _resized.Dispose(); }

 private:
  void SetupArrow();

  bool _leftAnchor = false, _rightAnchor = false;
  Engine::vec2 _arrowPosition{0};
  Subscription _resized;
};

}  // namespace Features::Map::Views
