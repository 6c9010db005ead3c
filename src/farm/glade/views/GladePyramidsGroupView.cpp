/*
 * Keeps three pyramids in a list of left, centre and right, reuses them as pages turn, and fits
 * the camera and the scenery to each other. MakePyramids must run before Rotate and
 * GetPyramidView, which rely on a filled list. It also passes the taps of the slots on to
 * OnChallengeClicked.
 */
#include "farm/glade/views/GladePyramidsGroupView.h"

#include "engine/graphics/Camera.h"
#include "engine/motion/Animator.h"

namespace Features::GoldenGlade {

void GladePyramidsGroupView::Describe(Fields<GladePyramidsGroupView>& f) {
  f("_pyramids", &GladePyramidsGroupView::_pyramids);
  f("_scenery", &GladePyramidsGroupView::_scenery);
  f("_pyramidGroupAnimator", &GladePyramidsGroupView::_pyramidGroupAnimator);
}

void GladePyramidsGroupView::MakePyramids(const Common::ViewTemplate<GladePyramidView>& pyramid,
                                          const Common::ViewTemplate<GladeChallengeView>& slot) {
  constexpr size_t kPyramids = 3;
  while (_pyramidsGroup.size() < kPyramids) {
    auto& made = *_pyramidsGroup.emplace_back(pyramid.MakeUnder(*_pyramids));
    made.MakeChallenges(slot);
    for (auto& challenge : made.Challenges()) {
      _taps.push_back(challenge->OnChallengeClickEvent.Subscribe(
          this, [this](Common::CropGladeIndex level) { OnChallengeClicked(level); }));
    }
  }
}

void GladePyramidsGroupView::Rotate(int direction) {
  // Left, centre, right becomes centre, right, left for a positive direction, and right, left,
  // centre otherwise. Only the list changes; no node is moved here.
  std::ranges::rotate(_pyramidsGroup, direction > 0 ? _pyramidsGroup.begin() + 1 : _pyramidsGroup.end() - 1);
}

void GladePyramidsGroupView::FitCamera(Engine::Camera& camera) {
  auto page = _pyramids->Size();
  // A page of 1000 by 1500 at aspect 0.5 needs max(1500, 2000) = 2000 in height; the orthographic
  // size is half of that, 1000.
  float height = std::max(page.y, page.x / camera.Aspect());
  camera.SetOrthographicSize(height / 2);
  for (auto& layer : _scenery) {
    auto cover = Engine::vec2(height * camera.Aspect(), height) / layer->Size();
    // The larger need decides, and pictures are never shrunk: a view of 1000 by 2000 over a
    // picture of 1600 by 1600 gives 1.25.
    float scale = std::max({1.f, cover.x, cover.y});
    layer->SetScale({scale, scale, 1});
  }
}

void GladePyramidsGroupView::MoveCamera(Engine::Camera& camera, float x) {
  camera.Owner().SetAnchoredPosition({x, 0});
  for (auto& layer : _scenery) layer->SetAnchoredPosition({x, 0});
}

void GladePyramidsGroupView::PlayBackgroundShowAnimation() { _pyramidGroupAnimator->Play("bg_show"); }
void GladePyramidsGroupView::PlayBackgroundHideAnimation() { _pyramidGroupAnimator->Play("bg_hide"); }

}  // namespace Features::GoldenGlade
