/*
 * Switches the look and behaviour of the player's marker. The base class chooses between the plain
 * figure and the framed picture, and the map's marker adds golden backgrounds, hover animation and
 * taps. One animator drives the hovering and the change to and from the league badge's form, while
 * the click collider is turned off and on alongside it. The callers await the animated switch, but
 * the instant one returns at once.
 */
#include "map/scene/marker/MapPlayerMarkerView.h"

#include "common/animation/AnimatorTasks.h"
#include "engine/scene/LinkFields.h"

namespace Features::Map::Views {

void PlayerMarkerViewBase::Describe(Fields<PlayerMarkerViewBase>& f) {
  f("_basePlayerMarker", &PlayerMarkerViewBase::_basePlayerMarker);
  f("_facebookPlayerMarker", &PlayerMarkerViewBase::_facebookPlayerMarker);
  f("_facebookPicture", &PlayerMarkerViewBase::_facebookPicture);
}

// One of the two figures is active after each call, never both. Without a picture the framed
// figure is hidden and its old sprite stays in place.
void PlayerMarkerViewBase::SetFacebookPicture(const Ref<Engine::Texture>& picture) {
  constexpr Engine::vec2 kPictureSize{256};  // however many pixels it has
  _basePlayerMarker->SetActive(!picture);
  _facebookPlayerMarker->SetActive(picture != nullptr);
  if (picture) _facebookPicture->SetPicture(Engine::Sprite::Of(picture, kPictureSize));
}

void MapPlayerMarkerView::Describe(Fields<MapPlayerMarkerView>& f) {
  using T = MapPlayerMarkerView;
  // Takes in the base's three links too; without it the figures and the picture would stay
  // unlinked.
  f.Base<PlayerMarkerViewBase>();
  f("_rootPositioningTransform", &T::RootPositioningTransform);
  f("_animationTransformParent", &T::AnimationTransformParent);
  f("_animationTransform", &T::AnimationTransform);
  f("_animator", &T::_animator);
  f("_clickCollider", &T::_clickCollider);
  f("_background", &T::_background);
  f("_facebookBackground", &T::_facebookBackground);
  f("_defaultBackgroundSprite", &T::_defaultBackgroundSprite);
  f("_goldenBackgroundSprite", &T::_goldenBackgroundSprite);
  f("_defaultFacebookBackgroundSprite", &T::_defaultFacebookBackgroundSprite);
  f("_goldenFacebookBackgroundSprite", &T::_goldenFacebookBackgroundSprite);
}

// Sets both backgrounds, also the hidden one, so it doesn't matter whether this or
// SetFacebookPicture is called first.
void MapPlayerMarkerView::SetupBackground(bool hasGoldenTicket) {
  _background->SetPicture(hasGoldenTicket ? _goldenBackgroundSprite : _defaultBackgroundSprite);
  _facebookBackground->SetPicture(hasGoldenTicket ? _goldenFacebookBackgroundSprite : _defaultFacebookBackgroundSprite);
}

void MapPlayerMarkerView::SwitchBadgeStateToMasterLeagues() {
  _animator->Play("on_masterleagues");
  _clickCollider->SetEnabled(false);
}

// Taps are off before the animation begins, so none can arrive halfway. On the way to the badge
// they stay off; on the way back hovering and taps return only after the animation has ended.
Task<> MapPlayerMarkerView::SwitchMasterLeagueBadgeAsync(bool gotoMasterLeagues, CancellationToken token) {
  _clickCollider->SetEnabled(false);
  co_await Common::PlayAsync(_animator, gotoMasterLeagues ? "to_masterleagues" : "from_masterleagues", token);
  if (gotoMasterLeagues) co_return;
  _animator->SetEnabled(true);
  ContinueAnimation();
  _clickCollider->SetEnabled(true);
}

}  // namespace Features::Map::Views
