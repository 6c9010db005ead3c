/*
 * Declares the payer of the first login bonus and the popup for granted credits. The payer listens
 * to the bonus service from its initialization on and keeps the last reward until its showing
 * starts, so that a screen can fetch it later. The popup works from its payload alone and brings
 * the credits meter up to date when it is disposed.
 */
#pragma once
#include "common/analytics/CommonEventFactory.h"
#include "common/analytics/IAnalyticsStream.h"
#include "common/finance/FinanceProcessor.h"
#include "common/finance/meters/TransactionAnimation.h"
#include "common/player/records/PlayerData.h"
#include "common/player/repositories/IRepository.h"
#include "common/session/Session.h"
#include "common/startup/Initialize.h"
#include "presentation/finance/TransactionParticleProvider.h"
#include "presentation/flows/Background.h"
#include "presentation/windows/WindowState.h"
#include "presentation/windows/info/AddCreditsPopupView.h"
#include "session/account/api/Account.h"
#include "session/bonuses/api/IBonusService.h"

namespace Common::Account {

/// Pays the server's bonus for the first connection, once for each player's record.
class FacebookFirstLoginBonusController : public Object,
                                          public IFacebookFirstLoginBonusController,
                                          public IBootstrapInitialize {
 public:
  struct Needs {
    Ref<IBonusService> Bonuses;
    Ref<IUserOnlineStatusProvider> Online;
    Ref<ILoginState> Login;
    Ref<IFinanceProcessor> Finance;
    // Holds the flag that keeps the bonus from being paid twice.
    Ref<IRepository<PlayerData>> Player;
    Ref<CommonEventFactory> Events;
    Ref<IAnalyticsStream> Analytics;
  };
  explicit FacebookFirstLoginBonusController(Needs needs) : _use(std::move(needs)) {}

  Task<> Initialize() override;
  // Null until a bonus is paid, and again once its showing has started.
  Ref<RewardWithAmount> AvailableRewardData() const override { return _availableRewardData; }
  // Forgets the reward only for display; the credits were already processed when it was set.
  void OnRewardStarted() override { _availableRewardData = nullptr; }

 private:
  void CheckBonuses();
  // Takes the clamped amount, so that the event reports what was paid.
  void SendBonusEvent(const Bonus& bonus, std::int32_t credits);

  Needs _use;
  Ref<ILogger> _logger = GetLogger<IFacebookFirstLoginBonusController>();
  Ref<RewardWithAmount> _availableRewardData;
  // Keeps the handler of bonus updates subscribed; it is filled by Initialize, before which no
  // bonus is noticed.
  Subscription _updates;
};

/// Tells of credits that were granted before. They fly to the meter when the player closes it; the back key doesn't.
class AddCreditsPopupStateImplementation : public WindowBehind<AddCreditsPopupState, AddCreditsPopupView>,
                                           public UseBackgroundAttribute {
 public:
  AddCreditsPopupStateImplementation(Ref<ITransactionParticleProvider> particles,
                                     Ref<ITransactionAnimationController> meters)
      : _particles(std::move(particles)), _meters(std::move(meters)) {}

 protected:
  Task<> OnOpen(CancellationToken token) override;
  Task<> OnClose() override { return {}; }
  // Updates the meter here and not after the particles, so that it also happens when the player
  // leaves without them.
  void OnDispose() override { _meters->Update(RewardSkuId::Credits, {}); }

 private:
  Task<> PlayCoinsParticlesAndLeave();

  Ref<ITransactionParticleProvider> _particles;
  Ref<ITransactionAnimationController> _meters;
  // Links the window's close callback to the handler that plays the particles and leaves.
  Event<> _closeClicked;
};

}  // namespace Common::Account
