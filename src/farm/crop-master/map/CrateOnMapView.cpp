/*
 * Draws the crate and passes on clicks, and holds the view model through which others reach the
 * crate without knowing whether there is one. The model tells its listeners only when placement or
 * visibility changes.
 */
#include "farm/crop-master/map/CrateOnMapView.h"

namespace Features::CropMaster {

void CrateOnMapView::Describe(Fields<CrateOnMapView>& f) {
  f("_animator", &CrateOnMapView::_animator);
  f("_raysContainer", &CrateOnMapView::_raysContainer);
  f("_base", &CrateOnMapView::_base);
  f("_bases", &CrateOnMapView::_bases);
  f("_starsContainer", &CrateOnMapView::_starsContainer);
  f("_starsCountText", &CrateOnMapView::_starsCountText);
}

// The perfect crate has no picture of its own, so the type is first mapped to one that has. A list
// of pictures that is too short makes at() throw.
void CrateOnMapView::SetCrateType(CrateType crate) { _base->SetPicture(_bases.at(size_t(GetVisualCrateType(crate)))); }
void CrateOnMapView::SetStars(int stars) {
  // Kept as a number besides the text, because CrateOnMapController reads it back to subtract the
  // new stars.
  _stars = stars;
  _starsCountText->Set(std::to_string(stars));
}
void CrateOnMapView::SetCompleted(bool isCompleted) {
  _raysContainer->SetActive(isCompleted);
  _animator->SetBool("CratePulse", isCompleted);
}
void CrateOnMapView::OnPointerClick(Engine::PointerEvent&) {
  PlayClickAnimation();
  OnClick();
}

void CrateOnMapViewModel::Place(CrateOnMapView& view, Engine::vec2 position, int levelPlacement) {
  view.Owner().SetPosition({position, 0});
  _view = view;
  _levelPlacement = levelPlacement;
  // Raised last, so that listeners find the new view, position and level together.
  Updated();
}
void CrateOnMapViewModel::SetVisible(bool isVisible) {
  // An unchanged state raises no event. A real change must raise it, since LevelPlacement gives 0
  // for a hidden crate.
  if (!_view || _view->Owner().IsActive() == isVisible) return;
  _view->Owner().SetActive(isVisible);
  Updated();
}
void CrateOnMapViewModel::SetCrateType(CrateType crate) const {
  if (_view) _view->SetCrateType(crate);
}
void CrateOnMapViewModel::SetStars(int stars) const {
  if (_view) _view->SetStars(stars);
}

}  // namespace Features::CropMaster
