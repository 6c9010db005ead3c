/*
 * Shows the stars and the titles of a won level through tweens and short timed tasks. Reset brings
 * the views to their hidden state, from which PopIn, GainStar and the fades start, so it has to
 * come before a new showing. Several tasks end while their tweens still run, and callers that need
 * the rest have to wait for it themselves. The token stops the waits between steps.
 */
#include "playfield/views/finish/WinStars.h"

#include "base/Errors.h"
#include "engine/motion/Tween.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Image.h"
#include "presentation/audio/AudioComponents.h"
#include "presentation/graphics/Shine.h"

namespace Features::Playfield::Views::FinishLevel {
using Engine::Ease;
using Engine::vec3;

static constexpr float kSmall = 0.5f;  // the size at which titles begin to grow

static void SetHidden(Engine::CanvasGroup& group) {
  // A tween that still runs would overwrite the values set below. Fades run on the group and
  // scaling on its node, so both are cleared.
  KillTweens(group);
  KillTweens(group.Owner());
  group.SetAlpha(0);
  group.Owner().SetScale(vec3(kSmall));
}

Task<> PopIn(Engine::CanvasGroup& group, CancellationToken token) {
  auto& node = group.Owner();
  KillTweens(group);
  KillTweens(node);
  FadeTo(group, 1, 0.5f);
  Engine::Sequence growing;
  growing.Append(ScaleTo(node, 1.1f, 0.5f).By(Ease::OutSine));
  growing.Append(ScaleTo(node, 0.95f, 0.2f).By(Ease::OutSine));
  growing.Append(ScaleTo(node, 1, 0.2f).By(Ease::OutSine));
  return growing.Await(std::move(token));
}

// ---- stars

void FinishLevelStarsView::Describe(Fields<FinishLevelStarsView>& f) {
  f("_starsForEnable", &FinishLevelStarsView::_starsForEnable);
  f("_starAudio", &FinishLevelStarsView::_starAudio);
}

void FinishLevelStarsView::Reset() {
  for (auto& star : _starsForEnable) {
    KillTweens(*star);
    KillTweens(star->Owner());
    // Only the colour is reset; SetOpen and GainStar set the scale themselves when they show a
    // star.
    star->SetColor({1, 1, 1, 0});
  }
}
void FinishLevelStarsView::SetOpen(int countStars) {
  Reset();
  for (size_t i = 0; i < _starsForEnable.size() && int(i) < countStars; ++i) {
    _starsForEnable[i]->SetColor({1, 1, 1, 1});
    _starsForEnable[i]->Owner().SetScale(vec3(1));
  }
}

Task<> FinishLevelStarsView::AnimateStars(int from, int to, CancellationToken token) {
  constexpr float kBetween = 0.4f;
  if (from >= to) co_return;
  // The wait is also spent on stars already held. From 1 to 3, star 0 passes silently at 0.4
  // seconds, and stars 1 and 2 start at 0.8 and 1.2.
  for (int index = 0; index < to; ++index) {
    co_await Delay(kBetween, token);
    if (index >= from) GainStar(index, token);
  }
}
void FinishLevelStarsView::GainStar(int index, CancellationToken token) {
  constexpr float kFrom = 5, kDuration = 1;
  if (size_t(index) >= _starsForEnable.size()) throw ArgumentOutOfRange("index", std::to_string(index));
  auto& star = *_starsForEnable[size_t(index)];
  // The sound comes 0.5 seconds into a fall of 1 second.
  PlayStarAudio(index, std::move(token)).Forget();
  star.Owner().SetScale(vec3(kFrom));
  ScaleTo(star.Owner(), 1, kDuration).By(Ease::InQuad);
  FadeTo(star, 1, kDuration).By(Ease::InQuad);
}
Task<> FinishLevelStarsView::PlayStarAudio(int index, CancellationToken token) {
  co_await Delay(0.5, token);
  _starAudio->Play(index);
}

Task<> FinishLevelStarsView::PlayShineAnim(int from, int to, CancellationToken token) {
  // As long as PopIn takes, so stars whose parent pops in at the same moment are at rest when the
  // light comes.
  co_await Delay(0.9, token);
  for (size_t i = 0; i < _starsForEnable.size() && int(i) < std::min(from, to); ++i) {
    if (auto* shine = _starsForEnable[i]->Owner().Get<Common::ShinyGraphicAnimator>()) shine->PlayOnce(token).Forget();
  }
}

// ---- words

void FinishLevelCongratsTextView::Describe(Fields<FinishLevelCongratsTextView>& f) {
  f("_congratsText", &FinishLevelCongratsTextView::_congratsText);
  f("_starsProgressText", &FinishLevelCongratsTextView::_starsProgressText);
  f("_congratsAppearAudio", &FinishLevelCongratsTextView::_congratsAppearAudio);
}

// Counts start at one, so 3 gives element 2. Zero throws, and callers must leave out the line when
// no star was won.
Engine::CanvasGroup& FinishLevelCongratsTextView::LineFor(int countStars) const {
  if (countStars < 1 || size_t(countStars) > _starsProgressText.size()) {
    throw ArgumentOutOfRange("countStars", std::to_string(countStars));
  }
  return *_starsProgressText[size_t(countStars) - 1];
}

Task<> FinishLevelCongratsTextView::Init(int countStars, CancellationToken token) {
  // Looked up first, so a bad count throws before the title starts to show.
  auto& line = LineFor(countStars);
  PopIn(*_congratsText, token).Forget();
  PlayCongratsAppearAudio(token).Forget();
  co_await Delay(0.15, token);
  PopIn(line, token).Forget();
}
Task<> FinishLevelCongratsTextView::PlayCongratsAppearAudio(CancellationToken token) {
  // Each delay follows the one before, so the sounds come at 0.2, 0.35 and 0.5 seconds.
  for (double delay : {0.2, 0.15, 0.15}) {
    co_await Delay(delay, token);
    _congratsAppearAudio->Play();
  }
}
Task<> FinishLevelCongratsTextView::Hide(int countStars, CancellationToken token) {
  auto& line = LineFor(countStars);
  FadeTo(*_congratsText, 0, 0.5f).By(Ease::OutSine);
  co_await Delay(0.15, token);
  FadeTo(line, 0, 0.5f).By(Ease::OutSine);
}
void FinishLevelCongratsTextView::Reset() {
  SetHidden(*_congratsText);
  for (auto& line : _starsProgressText) SetHidden(*line);
}

}  // namespace Features::Playfield::Views::FinishLevel
