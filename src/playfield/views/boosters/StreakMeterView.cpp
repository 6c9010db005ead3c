/*
 * Lays out a row of indicators, a panel whose right padding depends on the reward, and carrots on
 * the last visible indicators. Each layout change comes in an immediate and an animated form; both
 * set the items' visibility first and then place the carrots by it. Callers pass the tokens in,
 * usually bound to the one source that is kept here and can be replaced.
 */
#include "playfield/views/boosters/StreakMeterView.h"

#include "base/WhenAll.h"
#include "engine/motion/Tween.h"
#include "engine/ui/Button.h"
#include "engine/ui/LayoutGroup.h"
#include "playfield/data/LevelQueries.h"
#include "presentation/finance/MeterParticles.h"

namespace Features::Playfield::Views {
using Data::Extensions::GetStreakNumberOfCards;

// The padding also serves as state: CardHolder compares it with the wide value to choose the
// holder.
static constexpr int kPanelPaddingRightNoBones = 175, kPanelPaddingRightWithBones = 305;
static int PaddingFor(const StreakMeterView::Streak& streak) {
  return HasBones(streak) ? kPanelPaddingRightWithBones : kPanelPaddingRightNoBones;
}
// Room for 3 indicators, for example, is 25 + 150 = 175.
static float GetSizeByCount(int indicators) { return 25 + 50 * float(indicators); }

void StreakMeterView::Describe(Fields<StreakMeterView>& f) {
  using T = StreakMeterView;
  f("_panelLayoutGroup", &T::_panelLayoutGroup);
  f("_button", &T::_button).In("_panelLayoutGroup");
  f("_indicatorLayoutElement", &T::_indicatorLayoutElement).In("_panelLayoutGroup");
  f("_items", &T::_items).In("_indicatorLayoutElement");
  f("_currentReward", &T::_currentReward);
  f("_nextReward", &T::_nextReward);
  f("_cardHolderNoBones", &T::_cardHolderNoBones);
  f("_cardHolderWithBones", &T::_cardHolderWithBones);
  f("_creditsTextHolder", &T::_creditsTextHolder);
  f("_coinsMeterParticles", &T::_coinsMeterParticles);
  f("_starsParticleEffect", &T::_starsParticleEffect);
}

void StreakMeterView::OnCreated() {
  _coinsMeterParticles->Owner().SetActive(false);
  _starsParticleEffect->Owner().SetActive(false);
  Bind(_button, StreakMeterClicked);
}

Engine::Node& StreakMeterView::Panel() const { return _panelLayoutGroup->Owner(); }

Engine::Node& StreakMeterView::CardHolder() const {
  // While the padding is being animated it lies between the two values, so the holder without
  // bones is chosen until the wide one is fully reached.
  return _panelLayoutGroup->Padding().Right == kPanelPaddingRightWithBones ? *_cardHolderWithBones
                                                                           : *_cardHolderNoBones;
}

Task<> StreakMeterView::PlayStarsParticleEffect(CancellationToken token) {
  // A copy of the link, which the callback can test, as the effect may be gone by the time the
  // token is cancelled.
  auto stars = _starsParticleEffect;
  stars->Owner().SetPosition(CardHolder().Position());
  stars->Owner().SetActive(true);
  auto clearing = token.Register([stars] {
    if (stars) stars->Clear();
  });
  co_await stars->Emit(token);
  co_await stars->WaitUntilFinished(token);
  stars->Owner().SetActive(false);
}

void StreakMeterView::ReplaceTokenSource(CancellationSource tokenSource, bool doCancelOld) {
  // Has to come before the assignment, since Cancel acts on the stored source. Without it the old
  // animations run on, and a later Cancel no longer reaches them.
  if (doCancelOld) Cancel();
  _tokenSource = std::move(tokenSource);
}
void StreakMeterView::Cancel() {
  if (_tokenSource) _tokenSource->Cancel();
}

// ---- the panel

void StreakMeterView::SetPaddingRight(int padding) {
  auto edges = _panelLayoutGroup->Padding();
  edges.Right = float(padding);
  _panelLayoutGroup->SetPadding(edges);
}
void StreakMeterView::UpdateViewLayout(const Streak& current) { SetPaddingRight(PaddingFor(current)); }
Task<> StreakMeterView::UpdateViewLayoutAsync(const Streak& current, CancellationToken token) {
  // Starts from the present padding, so a change that was cut off halfway continues without a
  // jump.
  int from = int(_panelLayoutGroup->Padding().Right);
  return Engine::TweenValue(*this, from, PaddingFor(current), 1, [this](int padding) { SetPaddingRight(padding); })
      .Await(token);
}

// ---- the row

StreakIndicatorItemView& StreakMeterView::Item(int index) const {
  // The cast turns a negative index into a huge one, so a single comparison covers both ends.
  if (size_t(index) >= _items.size()) throw ArgumentOutOfRange("index", std::to_string(index));
  return *_items[size_t(index)];
}
void StreakMeterView::SetRowWidth(float width) {
  _indicatorLayoutElement->SetWantedSize(Engine::Axis::Horizontal, {.Preferred = width});
}

void StreakMeterView::UpdateStreakCount(const Streak& current) {
  int count = GetStreakNumberOfCards(&current);
  SetRowWidth(GetSizeByCount(count));
  for (int i = 0; i < std::ssize(_items); ++i) Item(i).SetVisible(i < count);
  _rightEdgeMeterItemTransform = {};
  if (count > 0) _rightEdgeMeterItemTransform = Item(count - 1).Owner();
  UpdateEnabledCarrots(false);
}
Task<> StreakMeterView::UpdateStreakCountAsync(const Streak& current, CancellationToken token) {
  int count = GetStreakNumberOfCards(&current);
  // TrySetVisible changes each status at once, though the fade comes later, so the carrots below
  // are already placed by the new row.
  for (int i = 0; i < std::ssize(_items); ++i) Item(i).TrySetVisible(i < count, token).Forget();
  UpdateEnabledCarrots(false);
  float from = _indicatorLayoutElement->WantedSize(Engine::Axis::Horizontal).Preferred;
  return Engine::TweenValue(*this, from, GetSizeByCount(count), 0.4f, [this](float width) { SetRowWidth(width); })
      .By(Engine::Ease::InOutSine)
      .Await(token);
}

Engine::Node* StreakMeterView::GetVisibleItemTransformFromEnd(int index) const {
  for (auto item = _items.rbegin(); item != _items.rend(); ++item) {
    // The index counts down on visible items only. With 5 items of which the first 3 are visible,
    // 0 gives item 2, 2 gives item 0, and 3 gives none.
    if ((*item)->IsVisibleStatus() && index-- == 0) return &(*item)->Owner();
  }
  return nullptr;
}

// ---- carrots

void StreakMeterView::UpdateEnabledStreakCarrotsCount(int count) {
  _currentStreakCarrotsCount = count;
  UpdateEnabledCarrots(true);
}

void StreakMeterView::UpdateEnabledCarrots(bool shouldPlayShowAnimation) {
  // A count of 0 leaves the carrots as they are; they are not cleared.
  if (_currentStreakCarrotsCount == 0) return;
  int left = _currentStreakCarrotsCount;
  bool hasAppeared = false;
  // Goes from the right and spends carrots on visible items only: with 3 of 5 items visible and 2
  // carrots, items 2 and 1 get them, and the others lose theirs.
  for (int i = int(_items.size()); i-- > 0;) {
    auto& item = Item(i);
    bool hasCarrot = item.IsVisibleStatus() && left-- > 0;
    // Must be read before SetCarrotActive, which makes old and new carrots look alike.
    bool isNew = hasCarrot && !item.IsCarrotVisible();
    item.SetCarrotActive(hasCarrot);
    hasAppeared |= isNew;
    if (isNew && shouldPlayShowAnimation) ShowCarrot(item).Forget();
  }
  // Without a show clip, new carrots go straight to idle, and the older ones restart with them to
  // stay in step.
  if (hasAppeared && !shouldPlayShowAnimation) RestartCarrots();
}

Task<> StreakMeterView::ShowCarrot(StreakIndicatorItemView& item) {
  co_await item.PlayCarrotShowAnimation();
  auto isAtRest = [](auto& other) { return !other->IsCarrotVisible() || other->IsCarrotShowAnimationFinished(); };
  // Each carrot checks this when its own clip ends, so the restart waits for the slowest one.
  // Hidden carrots don't hold it up.
  if (std::ranges::all_of(_items, isAtRest)) RestartCarrots();
}

/// So that they sway in step.
void StreakMeterView::RestartCarrots() {
  for (auto& item : _items) {
    if (item->IsCarrotVisible()) item->PlayCarrotIdleAnimation();
  }
}

}  // namespace Features::Playfield::Views
