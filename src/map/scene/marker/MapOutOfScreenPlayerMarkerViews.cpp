/*
 * Shows the pointers at the left and right edges of the screen. The container passes the
 * background and the picture to both markers, so that either is ready when its side is called for,
 * and shows at most one at a time. A tap on either raises the container's one click event.
 */
#include "map/scene/marker/MapOutOfScreenPlayerMarkerViews.h"

#include "engine/motion/Tween.h"
#include "engine/scene/LinkFields.h"
#include "engine/ui/CanvasGroup.h"

namespace Features::Map::Views {

void MapOutOfScreenPlayerMarkerView::Describe(Fields<MapOutOfScreenPlayerMarkerView>& f) {
  using T = MapOutOfScreenPlayerMarkerView;
  f("_button", &T::Button);
  f("_rootTransform", &T::RootTransform);
  f("_markerImage", &T::_markerImage);
  f("_pictureImage", &T::_pictureImage);
  f("_defaultBackgroundSprite", &T::_defaultBackgroundSprite);
  f("_goldenBackgroundSprite", &T::_goldenBackgroundSprite);
}

void MapOutOfScreenPlayerMarkerView::SetShown(bool isShown) {
  constexpr float kFaderDuration = 0.3f;
  // Stores the new state and stops if it is the old one. Callers may repeat the same state while
  // the map scrolls, and without this each call would restart the fade. As the state begins as
  // false, a first call with false changes nothing.
  if (std::exchange(_isShown, isShown) == isShown) return;
  auto& group = *Owner().Get<Engine::CanvasGroup>();
  // Taps are switched at once, not at the end of the fade, so a marker that is fading out no
  // longer takes them.
  group.SetBlocksTouches(isShown);
  // Ends a fade still under way, which would otherwise pull the alpha the other way.
  Engine::KillTweens(group);
  Engine::FadeTo(group, isShown ? 1 : 0, kFaderDuration);
}

void MapOutOfScreenPlayerMarkerView::SetupBackground(bool hasGoldenTicket) {
  _markerImage->SetPicture(hasGoldenTicket ? _goldenBackgroundSprite : _defaultBackgroundSprite);
}

void MapOutOfScreenPlayerMarkerView::SetFacebookPicture(const Ref<Engine::Texture>& picture) {
  _pictureImage->SetPicture(picture);
  // Without a picture the image's node is switched off, which uncovers the plain figure.
  _pictureImage->Owner().SetActive(picture != nullptr);
}

void MapOutOfScreenPlayerMarkerContainerView::Describe(Fields<MapOutOfScreenPlayerMarkerContainerView>& f) {
  f("_left", &MapOutOfScreenPlayerMarkerContainerView::Left);
  f("_right", &MapOutOfScreenPlayerMarkerContainerView::Right);
}

void MapOutOfScreenPlayerMarkerContainerView::OnCreated() {
  for (auto& marker : {Left, Right}) {
    Bind(marker->Button, OnPlayerMarkerClick);
  }
}

void MapOutOfScreenPlayerMarkerContainerView::SetPlayerMarkerView(Side side) {
  // Side::None matches neither line, so both markers fade out.
  Left->SetShown(side == Side::Left);
  Right->SetShown(side == Side::Right);
}

void MapOutOfScreenPlayerMarkerContainerView::SetPlayerMarkerViewsBackgrounds(bool hasGoldenTicket) {
  for (auto& marker : {Left, Right}) marker->SetupBackground(hasGoldenTicket);
}

void MapOutOfScreenPlayerMarkerContainerView::SetFacebookPicture(const Ref<Engine::Texture>& picture) {
  for (auto& marker : {Left, Right}) marker->SetFacebookPicture(picture);
}

}  // namespace Features::Map::Views
