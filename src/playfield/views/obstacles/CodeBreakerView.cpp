/*
 * Shows a lock whose code is a column of slots, along with the clouds that belong to it. ForceShow
 * brings the lock to a given state and hands out slots to values it hasn't met; PlayDeltaAnim then
 * breaks single values and lets the lock fade after the last. A value's index in _values is also
 * the index of its slot, and that list only grows, so broken values keep their place. Lock and
 * clouds each cancel their previous fade before starting another.
 */
#include "playfield/views/obstacles/CodeBreakerView.h"

#include "engine/graphics/SpriteRenderer.h"
#include "engine/motion/Animator.h"
#include "engine/motion/Tween.h"
#include "engine/ui/CanvasGroup.h"
#include "playfield/data/CardQueries.h"
#include "presentation/graphics/CanvasSpriteRenderer.h"

namespace Features::Playfield::Views::CodeBreaker {

using Engine::Ease;
using Engine::vec3;

// ---- a slot

void LockSigns::Describe(Fields<LockSigns>& f) {
  f("Faces", &LockSigns::Faces);
  f("Suits", &LockSigns::Suits);
  f("Colors", &LockSigns::Colors);
  f("Inks", &LockSigns::Inks);
}

void LockDigitView::Describe(Fields<LockDigitView>& f) {
  f("_symbolImage", &LockDigitView::_symbolImage);
  f("_suitImage", &LockDigitView::_suitImage);
  // Both ways of fading out raise the same event, so OnHidden follows a forced one too.
  f.Raises<&LockDigitView::OnAnimationCompleted>("OnAnimationCompleted", "lock_fade_out");
  f.Raises<&LockDigitView::OnAnimationCompleted>("OnAnimationCompleted", "lock_fade_out_force");
}

void LockDigitView::Setup(const Data::Cards::CardValue& value, const LockSigns& signs) {
  auto show = [](Common::CanvasSpriteRenderer& image, const std::vector<Engine::Sprite>& sprites, auto which) {
    // A negative enumeration value becomes a huge size_t, so it fails this test like one past the
    // end, and the image is switched off.
    bool isSet = size_t(which) < sprites.size();
    if (isSet) image.SetPicture(sprites[size_t(which)]);
    image.Owner().SetActive(isSet);
    return isSet;
  };
  bool hasFace = show(*_symbolImage, signs.Faces, value.CardFace);
  bool hasSuit = show(*_suitImage, signs.Suits, value.CardSuit);
  // Suit and colour share one image. The colour is tried only when there is no suit, or it would
  // replace the suit's picture.
  bool hasSign = hasSuit || show(*_suitImage, signs.Colors, value.CardColor);
  // Moves the colour up by one, so that -1, for no set colour, takes the first ink. A suit decides
  // the ink before the value's own colour does.
  auto ink = size_t(int(hasSuit ? Data::Extensions::GetColorFromSuit(value.CardSuit) : value.CardColor) + 1);
  if (ink < signs.Inks.size()) _symbolImage->SetColor(signs.Inks[ink]);
  if (hasFace != hasSign) {  // alone, it has the whole slot
    auto& alone = (hasFace ? _symbolImage : _suitImage)->Owner();
    alone.SetPosition(vec3(0));
    // Multiplies the present scale, so a second Setup would enlarge the sign again. GiveSlot calls
    // it once for each slot.
    alone.SetScale(alone.Scale() * 1.4f);
  }
  Owner().SetActive(true);
  _isOccupied = true;
}

void LockDigitView::Show() {
  _isShown = true;
  Owner().Get<Engine::Animator>()->SetTrigger("lock_fade_in");
}

void LockDigitView::Hide(bool isForced) {
  _isShown = false;
  Owner().Get<Engine::Animator>()->SetTrigger(isForced ? "lock_fade_out_force" : "lock_fade_out");
}

// ---- the clouds

void CodeBreakerCloudsView::Describe(Fields<CodeBreakerCloudsView>& f) {
  f("_cloudsParent", &CodeBreakerCloudsView::_cloudsParent);
  f("_cloudsCanvasGroup", &CodeBreakerCloudsView::_cloudsCanvasGroup);
  f("_fadingDuration", &CodeBreakerCloudsView::_fadingDuration);
}

void CodeBreakerCloudsView::SetDirection(Data::CodeBreaker::DirectionType direction) {
  // The clouds are laid out for the right side; a negative x scale mirrors them to the left.
  _cloudsParent->SetScale({direction == Data::CodeBreaker::DirectionType::RIGHT ? 1 : -1, 1, 1});
}

Task<> CodeBreakerCloudsView::Fade(bool isShown, CancellationToken token) {
  // Asking for the state already aimed at returns at once, even if that fade is still running.
  if (std::exchange(_isShown, isShown) == isShown) co_return;
  _tokenSource.Cancel();
  _tokenSource = CancellationSource::Linked({token});
  // A node switched off by an earlier fade-out must be active again before its alpha can be seen
  // to rise.
  _cloudsParent->SetActive(true);
  co_await FadeTo(*_cloudsCanvasGroup, isShown ? 1.f : 0.f, _fadingDuration)
      .By(Ease::InOutSine)
      .Await(_tokenSource.Token());
  _cloudsParent->SetActive(isShown);
}

// ---- the lock

void CodeBreakerView::Describe(Fields<CodeBreakerView>& f) {
  f("_codeBreakerLayoutTransform", &CodeBreakerView::_codeBreakerLayoutTransform);
  f("_body", &CodeBreakerView::_body).In("_codeBreakerLayoutTransform");
  f("_lockDigitViews", &CodeBreakerView::_lockDigitViews).In("_codeBreakerLayoutTransform");
  f("_clouds", &CodeBreakerView::_clouds);
  f("_lockSortingGroup", &CodeBreakerView::_lockSortingGroup);
  f("_cloudsSortingGroup", &CodeBreakerView::_cloudsSortingGroup);
  f("_canvasGroup", &CodeBreakerView::_canvasGroup);
  f("_fadingDuration", &CodeBreakerView::_fadingDuration);
  f("_semiVisibleAlpha", &CodeBreakerView::_semiVisibleAlpha);
  f("_signs", &CodeBreakerView::_signs);
  f("_slotDistance", &CodeBreakerView::_slotDistance);
  f("_bodyMargin", &CodeBreakerView::_bodyMargin);
}

// SetVisible and SetSemiVisible come straight here and change only the alpha, not the _isShown
// that Show and Hide compare. Nobody waits for the result.
void CodeBreakerView::Fade(float alpha, CancellationToken token) {
  _tokenSource.Cancel();
  _tokenSource = CancellationSource::Linked({token});
  FadeTo(*_canvasGroup, alpha, _fadingDuration).By(Ease::InOutSine).Await(_tokenSource.Token()).Forget();
}

void CodeBreakerView::Show(CancellationToken token) {
  if (!std::exchange(_isShown, true)) Fade(1, token);
}

void CodeBreakerView::Hide(CancellationToken token) {
  if (std::exchange(_isShown, false)) Fade(0, token);
}

LockDigitView* CodeBreakerView::SlotOf(Value value) const {
  // Compares addresses, not contents, so two equal cards in a code find their own slots.
  auto found = std::ranges::find(_values, value);
  return found == _values.end() ? nullptr : _lockDigitViews[size_t(found - _values.begin())].Get();
}

vec3 CodeBreakerView::GetTargetPosition(Value value) const {
  auto* slot = SlotOf(value);
  return slot ? slot->Position() : _codeBreakerLayoutTransform->WorldPosition();
}

void CodeBreakerView::GiveSlot(Value value) {
  // With every slot taken the value is left out, and SlotOf goes on returning null for it; callers
  // must check.
  if (_values.size() == _lockDigitViews.size()) return;
  auto& slot = *_lockDigitViews[_values.size()];
  // Added before Arrange, which finds the slots through this list.
  _values.push_back(value);
  slot.Setup(*value, _signs);
  _slotsHidden.push_back(slot.OnHidden.Subscribe(this, [this] { _digitAnimationInProgress = false; }));
  Arrange();
}

void CodeBreakerView::Arrange() {
  // Centres the column on 0: three values at a distance of 119 stand at 119, 0 and -119, a single
  // one at 0.
  float height = float(_values.size()) * _slotDistance, y = (height - _slotDistance) / 2;
  // Divided by the body's own scale, which would otherwise stretch the margin and the column once
  // more.
  _body->SetSize({_body->Size().x, (height + _bodyMargin) / _body->Scale().y});
  for (auto value : _values) {
    SlotOf(value)->Owner().SetPosition({0, y, 0});
    y -= _slotDistance;
  }
}

void CodeBreakerView::ForceShow(const std::vector<Value>& values, CancellationToken token) {
  Show(token);
  // Values no longer in the code are broken by force but keep their slots, so the column doesn't
  // close up.
  for (auto value : _values) {
    if (std::ranges::find(values, value) == values.end()) SlotOf(value)->Hide(true);
  }
  for (auto value : values) {
    if (!SlotOf(value)) GiveSlot(value);
    // Still null when GiveSlot found no room.
    if (auto* slot = SlotOf(value)) slot->Show();
  }
}

Task<> CodeBreakerView::PlayDeltaAnim(Value value, bool isCompleted, CancellationToken token) {
  if (auto* slot = SlotOf(value); slot && slot->IsShown()) {
    slot->Hide(false);
    // One flag serves all the slots, so values are to be broken one after another. A value without
    // a slot, or already hidden, skips the wait.
    _digitAnimationInProgress = true;
    co_await WaitUntil([this] { return !_digitAnimationInProgress; }, token);
  }
  // Bound to the lock's own lifetime, so cancelling the caller's token later doesn't stop the lock
  // from fading.
  if (isCompleted) Hide(Destroyed());
}

}  // namespace Features::Playfield::Views::CodeBreaker
