/*
 * Lights a stone's stars, either at once or one by one with a star that falls into place. A single
 * flying star serves all the places, so AnimateStars awaits each fall before it begins the next.
 * Both ways finish by setting the gold marker.
 */
#include "map/scene/stones/LevelStoneStarContainerView.h"

#include "engine/motion/Tween.h"
#include "engine/scene/LinkFields.h"

namespace Features::Map::Views::LevelStone {

void LevelStoneStarContainerView::Describe(Fields<LevelStoneStarContainerView>& f) {
  f("_stars", &LevelStoneStarContainerView::_stars);
  f("_flyingStar", &LevelStoneStarContainerView::_flyingStar);
  f("_markerGold", &LevelStoneStarContainerView::_markerGold);
  f("_starImpactAudio", &LevelStoneStarContainerView::_starImpactAudio);
}

void LevelStoneStarContainerView::SetOpen(int count) {
  constexpr float kUnlitAlpha = 77 / 255.f;
  // With a count of 2 the first two stars are opaque and the third has an alpha of about 0.3.
  for (int i = 0; auto& star : _stars) star->SetColor({1, 1, 1, i++ < count ? 1 : kUnlitAlpha});
  _markerGold->SetActive(count == MaxCountStars);
}

Task<> LevelStoneStarContainerView::AnimateStars(int from, int to) {
  // From 1 to 3 lights the stars at index 1 and 2. When there is nothing new the loop is skipped,
  // but the marker is still set.
  for (int i = from; i < std::min(to, int(_stars.size())); ++i) {
    _starImpactAudio->Play(i);
    co_await AnimateStar(_stars[std::size_t(i)]);
  }
  _markerGold->SetActive(to == MaxCountStars);
}

Task<> LevelStoneStarContainerView::AnimateStar(Engine::Link<Engine::SpriteRenderer> star) {
  constexpr float kSeconds = 0.5f, kStarScaleFactor = 6;
  auto flying = _flyingStar->OwnerLink();
  flying->SetActive(true);
  flying->SetPosition(star->Owner().Position());
  flying->SetScale(star->Owner().Scale() * kStarScaleFactor);
  _flyingStar->SetColor({1, 1, 1, 0});
  Engine::FadeTo(*_flyingStar, 1, kSeconds);
  co_await Engine::ScaleTo(*flying, star->Owner().Scale(), kSeconds).Await(Destroyed());
  flying->SetActive(false);
  // The resting star is lit only now, when the flying one has shrunk to its size and vanished.
  star->SetColor(Engine::vec4(1));
}

}  // namespace Features::Map::Views::LevelStone
