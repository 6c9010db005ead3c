/*
 * Animates the harvest's clock on a stone: it springs up, flies off and is made ready for its next
 * use from the pool. Sounds and fading run beside the flight on their own delays, and the closing
 * ding waits for both flight and fade. The timings are fields that Describe exposes under longer
 * names than those of the members.
 */
#include "map/scene/stones/LevelStoneHarvestView.h"

#include "base/FrameLoop.h"
#include "common/animation/DravEase.h"
#include "engine/motion/Tween.h"
#include "engine/scene/LinkFields.h"
#include "presentation/windows/UIWindow.h"

namespace Features::Map::Views::LevelStone {

void LevelStoneHarvestView::Describe(Fields<LevelStoneHarvestView>& f) {
  using T = LevelStoneHarvestView;
  f("HarvestAnimationMoveDuration", &T::_moveDuration);
  f("HarvestAnimationMoveDelay", &T::_moveDelay);
  f("HarvestAnimationFadeDuration", &T::_fadeDuration);
  f("HarvestAnimationFadeDelay", &T::_fadeDelay);
  f("HarvestAnimationScaleDuration", &T::_scaleDuration);
  f("MoveAudioDelay", &T::_moveAudioDelay);
  f("_harvestIcon", &T::_harvestIcon);
  f("_cropUnlockFanfareAudio", &T::_cropUnlockFanfareAudio);
  f("_cropUnlockMoveAudio", &T::_cropUnlockMoveAudio);
  f("_harvestClockDingAudio", &T::_harvestClockDingAudio);
}

Task<> LevelStoneHarvestView::AnimateHarvestIconScale() {
  _cropUnlockFanfareAudio->Play();
  // Set before the tween is made, so that it grows from nothing and not from the scale left by an
  // earlier use.
  Owner().SetScale(Engine::vec3(0));
  return Engine::ScaleTo(Owner(), 1.f, _scaleDuration).By(Common::DravEase::INTERPOLATION_EASE_BACK_OUT).Await({});
}

Task<> LevelStoneHarvestView::MoveHarvestIconPosition(Engine::vec3 newPosition) {
  using Common::DravEase::INTERPOLATION_SMOOTHERSTEP_IN_OUT;
  PlayMoveAudio().Forget();
  // Made before the flight is awaited, so both run at once. With the default times the icon is
  // gone after 1 second, while the flight lasts until 1.5.
  auto fade = Engine::FadeTo(*_harvestIcon, 0, _fadeDuration).After(_fadeDelay).By(INTERPOLATION_SMOOTHERSTEP_IN_OUT);
  co_await Engine::MoveWorldTo(Owner(), newPosition, _moveDuration)
      .After(_moveDelay)
      .By(INTERPOLATION_SMOOTHERSTEP_IN_OUT)
      .Await({});
  co_await fade.Await({});
  _harvestClockDingAudio->Play();
}

Task<> LevelStoneHarvestView::PlayMoveAudio() {
  // Destroyed() ends the wait together with the view, so a late sound doesn't reach for a
  // component that is gone.
  co_await Delay(_moveAudioDelay, Destroyed());
  _cropUnlockMoveAudio->Play();
}

void LevelStoneHarvestView::AfterReturnToPool() {
  // The flight leaves the alpha at 0; the next stone would get an invisible clock. The colour
  // itself is kept.
  _harvestIcon->SetColor({Engine::vec3(_harvestIcon->Color()), 1});
  HarvestIconGO().Layer = Engine::LayerNumber(Common::LayerConsts::Default);
}

}  // namespace Features::Map::Views::LevelStone
