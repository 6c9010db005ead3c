/*
 * Base of the components that show a balance. Calls that change the amount just queue it in the
 * count, and the number moves with the frames that follow; SetInitial alone writes at once.
 * Derived classes decide how the number, the pulse and the sound look and where particles land.
 */
#pragma once
#include "base/Task.h"
#include "common/finance/meters/MeterCount.h"
#include "engine/scene/Component.h"
#include "engine/ui/CanvasGroup.h"

namespace Common {

/// Shows a balance. It can be lifted above a popup while something flies to it.
class TransactionMeter : public Engine::Component {
 public:
  /// Where particles fly to.
  virtual Engine::Node& ParticleTarget() const = 0;

  void SetInitial(std::int64_t amount);
  void UpdateMeter(const TransactionAnimationSettings& settings, std::int64_t newAmount) {
    _count.UpdateTo(settings, newAmount);
  }
  void AddAmount(const TransactionAnimationSettings& settings, std::int64_t amount) { _count.Add(settings, amount); }
  void FlushMeter(const TransactionAnimationSettings& settings, std::int64_t newAmount) {
    _count.Flush(settings, newAmount);
  }
  void FadeIn();
  void FadeOut();
  void SetParent(Engine::Node& target);
  void ResetParent();
  void StopAudio() { _count.StopAudio(); }
  Task<> WaitForCurrentTransactionComplete();
  static void Describe(Fields<TransactionMeter>& f);

 protected:
  void OnCreated() override;
  void OnUpdate() override;
  // Held changes are dropped and the count ends where it stands; SetAmount isn't called any more.
  void OnDestroyed() override { _count.SetInitial(_count.Shown()); }  // waiting tasks go on
  // Called by SetInitial, then in every frame in which the number moved.
  virtual void SetAmount(std::int64_t amount) = 0;
  virtual void Pulse() = 0;
  virtual void PlayAudio() = 0;

 private:
  void Fade(float from, float to, float seconds);
  Engine::Link<Engine::CanvasGroup> _canvasGroup;
  Engine::Link<Engine::Node> _initialParent;
  MeterCount _count;
};

}  // namespace Common
