#pragma once
#include "common/scene/ViewWithButtons.h"
#include "engine/motion/Tween.h"
#include "farm/glade/rules/GladePages.h"

namespace Engine {
class Animator;
class Camera;
class ScrollView;
}  // namespace Engine
namespace Common {
class BadgeAlignersView;
class CreditsMeterView;
}  // namespace Common

namespace Features::GoldenGlade {

/// The user interface in front of the glade. Popups are placed below its node. The content of its scroll view is
/// empty: the glade's camera follows its position.
class GladeCanvas : public Common::ViewWithButtons {
 public:
  Event<GladeArrowType> ArrowClicked;
  Event<> ToFarmButtonClicked, MenuButtonClicked;
  Event<> SizeChanged, Scrolled;

  Engine::Link<Common::CreditsMeterView> CreditsMeter;
  Engine::Link<Common::BadgeAlignersView> BadgeAligners;
  Engine::Link<Engine::Node> GemsMeterRoot, DecoCurrencyMeterRoot;

  Engine::Camera* UICamera() const;
  /// Taps go through the scroll view to what the world's camera shows.
  void SetCameras(Engine::Camera& world, Engine::Camera& ui);
  void SetLeftArrowVisibility(bool isVisible);
  void SetRightArrowVisibility(bool isVisible);

  void SetPageCount(int pages);
  float ScrollPosition() const;
  void SetScrollPosition(float x);
  Engine::Tween ScrollToPage(float x, float seconds);
  /// Pages are turned only while the glade is idle, and one at a time.
  bool IsIdle() const { return _isIdle; }
  void SetIdle(bool isIdle);
  bool IsTurningPage() const { return _isTurningPage; }
  void SetTurningPage(bool isTurning);

  /// A curtain of leaves parts, or closes.
  Task<> PlayGladeTreesShowAnimation(CancellationToken token);
  void PlayGladeTreesHideAnimation();

  static void Describe(Fields<GladeCanvas>& f);

 protected:
  void OnCreated() override;
  void OnLateUpdate() override;

 private:
  void UpdateScrollStatus();

  Engine::Link<Engine::Button> _menuButton, _toFarmButton, _arrowLeftButton, _arrowRightButton;
  Engine::Link<Engine::ScrollView> _scrollView;
  Engine::Link<Engine::Animator> _treesAnimator;
  bool _isIdle = false, _isTurningPage = false;
  Engine::vec2 _toldSize{0};
  float _toldPosition = 0;
};

}  // namespace Features::GoldenGlade
