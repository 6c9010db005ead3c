/*
 * Shows an earned amount as one short animation: the text is built, waits unseen, then drifts
 * while it appears and fades, all timed as shares of one duration.
 */
#include "playfield/views/meters/CreditsTextView.h"

#include <fmt/format.h>

#include "base/WhenAll.h"
#include "common/texts/StringFormat.h"
#include "engine/graphics/SpriteRenderer.h"
#include "engine/motion/Tween.h"
#include "engine/text/Text.h"
#include "engine/ui/CanvasGroup.h"

namespace Features::Playfield::Views {
using Engine::Ease;

void CreditsTextView::Describe(Fields<CreditsTextView>& f) {
  f("_coinsText", &CreditsTextView::_coinsText);
  f("_canvasGroup", &CreditsTextView::_canvasGroup);
  f("_sortingGroup", &CreditsTextView::_sortingGroup);
  f("_icon", &CreditsTextView::_icon);
}

void CreditsTextView::SetSorting(int layer, int order) { _sortingGroup->SetSorting({layer, order + 20}); }

// With a duration of 2 the fades take 0.1, 0.1 and 1.8 seconds after the delay, while the drift
// takes 3. The task therefore lasts one second longer than the text can be seen.
Task<> CreditsTextView::AnimateScore(float score, float multiplier, float duration, Engine::vec3 offset, float delay,
                                     CancellationToken token) {
  constexpr float kAppear = 0.05f, kStay = 0.05f, kVanish = 0.9f, kMove = 1.5f;  // shares of the duration
  auto text = fmt::format("{} {}", Common::ToGlxSpriteTag("IconCreditsSoft"), score);
  if (multiplier > 1) text += fmt::format("x{}", multiplier);
  _coinsText->Set(std::move(text));
  // Fixed before the delay, so a node moved while waiting still heads for this place.
  auto end = Owner().Position() + offset;
  _canvasGroup->SetAlpha(0);
  co_await Delay(delay, token, Clock::Scaled, FramePoint::End);
  // Held, not awaited here, so that the fades run during the drift.
  auto moving = MoveTo(Owner(), end, kMove * duration).By(Ease::OutCubic).Await(token);
  co_await FadeTo(*_canvasGroup, 1, kAppear * duration).By(Ease::OutSine).Await(token);
  co_await Delay(kStay * duration, token);
  co_await FadeTo(*_canvasGroup, 0, kVanish * duration).By(Ease::InSine).Await(token);
  co_await std::move(moving);
}

}  // namespace Features::Playfield::Views
