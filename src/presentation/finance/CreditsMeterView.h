#pragma once
#include "common/finance/meters/TransactionMeter.h"
#include "engine/text/Text.h"
#include "engine/ui/Button.h"
#include "presentation/audio/AudioComponents.h"

namespace Common {

/// The player's credits in the corner of a screen. A press on it leads to the store.
class CreditsMeterView : public TransactionMeter {
 public:
  Event<> Clicked;
  Engine::Node& RootTransform() const { return *_rootTransform; }
  Engine::Node& ParticleTarget() const override { return *_particleTarget; }
  Engine::Text& CreditsCountText() const { return *_creditsCountText; }
  void SetCreditsText(std::string text) { _creditsCountText->Set(std::move(text)); }
  static void Describe(Fields<CreditsMeterView>& f);

 protected:
  void OnEnabled() override;
  void OnDisabled() override { _pressed.Dispose(); }
  void SetAmount(std::int64_t amount) override;
  void Pulse() override;
  void PlayAudio() override;

 private:
  Engine::Link<Engine::Node> _rootTransform, _particleTarget;
  Engine::Link<Engine::Button> _button;
  Engine::Link<Engine::Text> _creditsCountText;
  Engine::Link<Audio> _coinsParticlesAudio;
  Subscription _pressed;
  bool _isPulsing = false;
  std::optional<std::int64_t> _lastAmount;
};

/// The meter of the screen that is shown, for those who don't know the screen. All do nothing without one.
class CreditsMeterViewModel : public Object {
 public:
  /// The view is the one until what this returns is disposed, or another is set.
  Ref<IDisposable> SetCreditsMeterView(CreditsMeterView& view);
  CreditsMeterView* View() const { return _view.Get(); }

  // None without a view.
  Engine::Node* RootTransform() const { return _view ? &_view->RootTransform() : nullptr; }
  Engine::Node* SelfTransform() const { return _view ? &_view->Owner() : nullptr; }
  Engine::Node* ParticleTarget() const { return _view ? &_view->ParticleTarget() : nullptr; }
  Engine::Text* CreditsCountText() const { return _view ? &_view->CreditsCountText() : nullptr; }
  Common::TransactionMeter* TransactionMeter() const { return _view.Get(); }

  /// Tells of presses on the present view, until the subscription is disposed.
  [[nodiscard]] Subscription SubscribeToClickEvent(std::function<void()> action) const;
  void PlayFadeInAnimation() const;
  void PlayFadeOutAnimation() const;
  /// Lifts the meter, above a popup for example, until ResetParent.
  void SetTargetTransformAsParent(Engine::Node& targetTransform) const;
  void ResetParent() const;
  void StopAudio() const;
  void SetVisibility(bool isVisible) const;

 private:
  Engine::Link<CreditsMeterView> _view;
};

}  // namespace Common
