#pragma once
#include "base/Container.h"
#include "engine/input/Gestures.h"
#include "farm/glade/scene/GladePyramidController.h"
#include "farm/glade/views/GladeCanvas.h"
#include "presentation/graphics/CameraSwitch.h"

namespace Features::GoldenGlade {

/// Turns the pages of a glade map for arrows, swipes and drags, stores the page that is reached, and keeps camera and
/// pyramids in their places.
class GladeUserInputScrollController : public Controller<Ref<GladePyramidController>> {
 public:
  struct Needs {
    GladeProgressNeeds Progress;
    Ref<GladeCanvas> Canvas;
    Ref<GladePyramidsGroupView> Group;
    Ref<Engine::Gestures> Touch;
    Named<Engine::Camera, Common::CameraId::Glade> Camera;
  };
  explicit GladeUserInputScrollController(Needs needs) : _use(std::move(needs)) {}

 private:
  Task<> OnInitialize(Ref<GladePyramidController> pyramids, CancellationToken token) override;
  Task<> Running(CancellationToken) override { return {}; }

  void FitToScreen();
  void PlacePyramids();
  void FollowScroll();
  void ScrollMoveByArrow(GladeArrowType arrow);
  void ScrollMoveBySwipe(const Engine::Finger& finger);
  void OnUserFingerUp(const Engine::Finger& finger);
  Task<> MoveToScreen(int screen);

  int ShownScreen() const { return _use.Progress.ShownPage().GladeScreenIndex; }
  float CanvasWidth() const { return _use.Canvas->Owner().Size().x; }
  float PositionOf(int screen) const { return GetScrollXPositionByPage(screen - _pages.First, CanvasWidth()); }
  /// Where the camera stands for a scroll position.
  float ToWorld(float scrollPosition) const;

  Needs _use;
  Ref<GladePyramidController> _pyramids;
  GladePages _pages;
  CancellationSource _scrollOperation;
};

}  // namespace Features::GoldenGlade
