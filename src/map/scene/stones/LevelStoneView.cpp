/*
 * Shows a level's stone as closed, unplayed or won, and answers the pointer. Show sets the look
 * and remembers whether the level is open, which later decides the click's sound and the speed of
 * the release. Number, stars and other parts may be absent, so the code here checks a part's View
 * before using it. Parts should be in place before the look is set, since a part that comes later
 * misses that call.
 */
#include "map/scene/stones/LevelStoneView.h"

#include "engine/motion/Tween.h"
#include "engine/scene/LinkFields.h"

namespace Features::Map::Views::LevelStone {

void LevelStoneView::Describe(Fields<LevelStoneView>& f) {
  f("_levelStoneBackgroundView", &LevelStoneView::_levelStoneBackgroundView);
  f("_animationRoot", &LevelStoneView::_animationRoot);
  f("_closedLook", &LevelStoneView::_closedLook);
  f("_unplayedLook", &LevelStoneView::_unplayedLook);
  f("_textRoot", &LevelStoneView::_textRoot);
  f("_starsRoot", &LevelStoneView::_starsRoot);
  f("_iconRoot", &LevelStoneView::_iconRoot);
  f("_harvestRoot", &LevelStoneView::_harvestRoot);
  f("_spriteGroup", &LevelStoneView::_spriteGroup);
  f("_clickAudio", &LevelStoneView::_clickAudio);
}

void LevelStoneView::OnCreated() {
  // The kinds of text share one root, as do the friends' icons below.
  Number.Root = Millennium.Root = ComingSoon.Root = _textRoot;
  Bone.Root = Nut.Root = Lily.Root = Cheese.Root = _iconRoot;
  Stars.Root = _starsRoot;
  Harvest.Root = _harvestRoot;
}

void LevelStoneView::Show(Look look) {
  constexpr float kDisabledColorAlpha = 0.6f, kDisabledColorTextAlpha = 0.5f;
  _isOpenLevel = look != Look::Closed;
  _closedLook->SetActive(look == Look::Closed);
  _unplayedLook->SetActive(look == Look::Unplayed);
  _spriteGroup->SetAlpha(_isOpenLevel ? 1 : kDisabledColorAlpha);
  if (Number.View) Number.View->SetAlpha(_isOpenLevel ? 1 : kDisabledColorTextAlpha);
  if (Millennium.View) Millennium.View->SetAlpha(_isOpenLevel ? 1 : kDisabledColorTextAlpha);
}

void LevelStoneView::SetupComingSoonLevelView() {
  // Silences the three pointer handlers until the stone goes back to its pool.
  _isComingSoonLevel = true;
  Show(Look::Closed);
}

void LevelStoneView::SetDisabled(const Common::CropLevelIndex& level) {
  // The first stones of crop 1 turn smalt when closed, whatever type was set before; a later
  // SetLevelStoneView would override this.
  if (level.CropIndex == 1 && level.Index <= 1) SetLevelStoneView(Data::StoneViewType::Smalt);
  Show(Look::Closed);
}

void LevelStoneView::SetOpen(int stars) {
  Show(stars > 0 ? Look::Won : Look::Unplayed);
  if (Stars.View) Stars.View->SetOpen(stars);
}

Task<> LevelStoneView::AnimateStars(int oldStars, int stars) {
  SetOpen(oldStars);
  // SetOpen(0) would leave the unplayed look, so a first win from 0 to 2 stars needs the won look
  // set again before the stars fall.
  Show(Look::Won);
  return Stars.View ? Stars.View->AnimateStars(oldStars, stars) : Task<>();
}

void LevelStoneView::OnPointerDown(Engine::PointerEvent&) {
  constexpr float kScaleOnClick = 1.3f, kSeconds = 0.1f;
  // The exchange lets just the first press through; OnPointerUp clears the flag and ignores a
  // release without a press.
  if (_isComingSoonLevel || std::exchange(_isSelected, true)) return;
  // A release may still be shrinking the stone; two tweens would fight over its scale.
  Engine::KillTweens(_animationRoot);
  Engine::ScaleTo(*_animationRoot, kScaleOnClick, kSeconds);
}

void LevelStoneView::OnPointerUp(Engine::PointerEvent&) {
  constexpr float kSecondsWhenOpen = 1, kSecondsWhenClosed = 0.1f;
  if (_isComingSoonLevel || !std::exchange(_isSelected, false)) return;
  Engine::KillTweens(_animationRoot);
  Engine::ScaleTo(*_animationRoot, 1.f, _isOpenLevel ? kSecondsWhenOpen : kSecondsWhenClosed);
}

void LevelStoneView::OnPointerClick(Engine::PointerEvent&) {
  if (_isComingSoonLevel) return;
  // Listeners hear of closed stones as well and must check for themselves whether the level can be
  // played.
  OnClick();
  if (_isOpenLevel) _clickAudio->Play();
}

}  // namespace Features::Map::Views::LevelStone
