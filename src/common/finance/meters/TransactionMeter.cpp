/*
 * Carries the numbers of a MeterCount to the screen. Each frame advances the count and passes its
 * step to the pulse, the sound and the text of the derived class. Fading and changing the parent
 * don't touch the count.
 */
#include "common/finance/meters/TransactionMeter.h"

#include "base/Fields.h"
#include "engine/motion/Tween.h"
#include "engine/scene/LinkFields.h"

namespace Common {

void TransactionMeter::Describe(Fields<TransactionMeter>& f) { f("_canvasGroup", &TransactionMeter::_canvasGroup); }

void TransactionMeter::OnCreated() { _initialParent = Owner().Parent(); }

void TransactionMeter::OnUpdate() {
  auto step = _count.Advance(float(FrameLoop::Main().Delta()));
  if (step.Pulses) Pulse();
  if (step.Ticks) PlayAudio();
  if (step.HasChanged) SetAmount(_count.Shown());
}

void TransactionMeter::SetInitial(std::int64_t amount) {
  _count.SetInitial(amount);
  // Written here, because the count is already at its target and OnUpdate would see no change.
  SetAmount(amount);
}

void TransactionMeter::Fade(float from, float to, float seconds) {
  if (!_canvasGroup) return;
  // A fade still running would go on setting the alpha against the new one.
  Engine::KillTweens(*_canvasGroup);
  _canvasGroup->SetAlpha(from);
  Engine::FadeTo(*_canvasGroup, to, seconds);
}
void TransactionMeter::FadeIn() { Fade(0, 1, 0.3f); }
void TransactionMeter::FadeOut() { Fade(1, 0, 0.5f); }

void TransactionMeter::SetParent(Engine::Node& target) { Owner().SetParent(target); }
void TransactionMeter::ResetParent() {
  if (_initialParent) Owner().SetParent(*_initialParent);
}

Task<> TransactionMeter::WaitForCurrentTransactionComplete() { co_await _count.CurrentTransaction(); }

}  // namespace Common
