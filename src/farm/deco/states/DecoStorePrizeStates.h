#pragma once
#include "farm/deco/api/DecoStoreRequests.h"
#include "farm/deco/service/DecoItems.h"
#include "farm/deco/service/DecoPrizes.h"
#include "farm/deco/states/DecoStoreRequests.h"
#include "farm/deco/views/DecoStorePopupView.h"
#include "farm/deco/views/DecoStorePrizePopupViews.h"
#include "presentation/farm/requests/FarmCommonNetworkStateBase.h"
#include "presentation/finance/TransactionParticleProvider.h"
#include "presentation/windows/WindowState.h"

namespace Features::Deco {

struct DecoPrizeStateNeeds {
  Farm::AnyNetworkState::NetworkNeeds Network;
  Ref<DecoPrizes> Prizes;
  Ref<DecoCollectionAnalytics> Analytics;
  Ref<Common::IRewardFormatConverterFacade> Formats;
  Ref<Common::ITransactionParticleProvider> Particles;
};

/// Shows a prize, claims it at the tap of its button and pays it when the server agrees.
template <class TWindowState>
class DecoStorePrizeCollectionState : public Farm::FarmCommonNetworkStateBase<TWindowState, ClaimPackage> {
  using Base = Farm::FarmCommonNetworkStateBase<TWindowState, ClaimPackage>;

 protected:
  explicit DecoStorePrizeCollectionState(DecoPrizeStateNeeds needs) : Base(needs.Network), _prize(std::move(needs)) {}

  Task<> OpenPrize(DecoClaimedPrize claim, std::string key, Engine::Link<Engine::Node> parent,
                   CancellationToken token) {
    _claim = std::move(claim);
    _rewards = _prize.Prizes->Convert(_claim);
    co_await this->OpenWindow(key, parent, token);
    this->View().RewardsView().SetRewardFormatConverter(_prize.Formats);
    this->OnTap(this->View().RewardsView().TakeRewardsButtonClicked, [this] {
      this->View().RewardsView().SetInteractable(false);
      return this->SendRequestWithHandle({});
    });
  }
  const Common::RewardList& Rewards() const { return _rewards; }
  const DecoPrizeStateNeeds& PrizeNeeds() const { return _prize; }

  /// The prize has to be collected first.
  Task<> OnClose() override { return {}; }

 private:
  Task<ClaimPackage> SendRequest(CancellationToken token) override {
    return _prize.Prizes->Claim(_claim, std::move(token));
  }

  Task<> OnSuccess(ClaimPackage, CancellationToken token) override {
    if (!co_await _prize.Prizes->Grant(_claim, token)) co_return co_await this->OnFail({}, token);
    _prize.Analytics->SendImpression(DecoCollectionEventNames::BonusCollectedImpression);
    co_await this->View().TakeRewards(token);
    token.ThrowIfCancelled();
    auto* credits = this->View().RewardsView().GetParticlesStartPositionBySkuId(Common::SkuId::Credits);
    _prize.Particles->AnimateParticles({_rewards, Common::RewardSkuId::Credits, credits}).Forget();
    co_await this->View().Hide();
    this->GoToPreviousState();
  }

  DecoPrizeStateNeeds _prize;
  DecoClaimedPrize _claim;
  Common::RewardList _rewards;
};

/// The prize of a milestone, over the store. When it can't be claimed the store closes.
class DecoStoreMilestoneCollectionState
    : public DecoStorePrizeCollectionState<
          Common::WindowState<DecoStorePrizeCollectionPopupView, Common::DecoStorePendingPrizeData>> {
 public:
  DecoStoreMilestoneCollectionState(DecoPrizeStateNeeds prize, Ref<IDecoStoreFeature> store,
                                    Ref<DecoStorePopupView> popup)
      : DecoStorePrizeCollectionState(std::move(prize)), _store(std::move(store)), _popup(std::move(popup)) {}

 private:
  Task<> OnOpen(CancellationToken token) override;
  Task<> OnShow(CancellationToken token) override;
  Task<> OnFail(Outcome package, CancellationToken token) override;
  /// Going back would lead to the same prize again.
  StackInstruction AfterFailure() override { return StateMachineTools::Exit(); }

  Ref<IDecoStoreFeature> _store;
  Ref<DecoStorePopupView> _popup;
};

/// What the player gets for the currency that is left, over the map or the farm. Prizes of former events that were
/// never paid come here too.
class DecoStoreExchangePrizeCollectionStateImplementation
    : public DecoStorePrizeCollectionState<
          Common::WindowBehind<DecoStoreExchangePrizeCollectionState, DecoStoreExchangePopupView>> {
 public:
  explicit DecoStoreExchangePrizeCollectionStateImplementation(DecoPrizeStateNeeds prize)
      : DecoStorePrizeCollectionState(std::move(prize)) {}

 private:
  Task<> OnOpen(CancellationToken token) override;
  Task<> OnShow(CancellationToken token) override;
  Task<> OnFail(Outcome package, CancellationToken token) override;
};

}  // namespace Features::Deco
