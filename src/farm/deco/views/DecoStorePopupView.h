#pragma once
#include "farm/deco/api/DecoCurrencyMeterView.h"
#include "farm/deco/views/DecoStoreItemView.h"
#include "farm/deco/views/DecoStoreProgressBarView.h"
#include "presentation/graphics/ParticleMoving.h"
#include "presentation/timers/AnimatedTimer.h"
#include "presentation/windows/UIWindow.h"

namespace Features::Deco {

/// The store: a row of cards, the balance, the event's progress and its countdown.
class DecoStorePopupView : public Common::UIWindow {
 public:
  Event<> InfoButtonClicked, PreviewButtonClicked, CloseButtonClicked;
  Event<const DecoItemViewInfo&> DecoItemClicked;
  Event<int> MilestoneClicked;

  Engine::Link<Engine::Node> DecoItemRoot() const { return _scrollContentRect; }
  Common::AnimatedTimerView& TimerView() const { return *_timerView; }
  DecoStoreProgressBarView& ProgressBarView() const { return *_progressBarView; }
  DecoCurrencyMeterView& CurrencyMeterView() const { return *_currencyMeterView; }
  /// How slowly the meter goes down for a purchase.
  float CurrencyDecreaseDuration() const { return _currencyDecreaseDuration; }

  /// Puts the cards in a row, in this order, behind those that are there.
  void AddItems(const std::vector<Ref<DecoStoreItemView>>& cards);
  /// The card turns over, and sparks fly from it to the bar, which fills.
  Task<> AnimatePurchase(int decoId, DecoStoreProgressInfo progress, CancellationToken token);
  static void Describe(Fields<DecoStorePopupView>& f);

 protected:
  void OnCreated() override;

 private:
  static constexpr float ScrollItemPadding = -1, ScrollLeftPadding = 25, ScrollRightPadding = 25;
  Task<> FlySparks(Engine::vec3 from, CancellationToken token);

  Engine::Link<Engine::Node> _scrollContentRect, _particlesFXRoot;
  Engine::Link<Engine::Button> _infoButton, _closeButton, _previewButton;
  Engine::Link<Engine::Button> _hideGiftTooltipButton;  // over the screen while a tooltip is open
  Engine::Link<DecoCurrencyMeterView> _currencyMeterView;
  Engine::Link<DecoStoreProgressBarView> _progressBarView;
  Engine::Link<Common::AnimatedTimerView> _timerView;
  Engine::Link<Common::Audio> _particlesAudio;
  Engine::Link<Common::ParticleMoving> _particleMovingComponent;
  float _currencyDecreaseDuration = 10;

  std::map<int, Engine::Link<DecoStoreItemView>> _itemMap;
  std::vector<Subscription> _subscriptions;
};

}  // namespace Features::Deco
