/*
 * Settles a message's bonus with the server and pays it out on the client. RunningForResult
 * chooses by the bonus that the message has. To collect, CollectInAppReward waits for the sync,
 * marks the message as unsettled, asks the server and waits for the sync again. CollectInAppBonus
 * then grants the rewards and adds a receipt, and after that the mark is cleared and the
 * confirmation sent. An exit in the middle leaves the mark in place.
 */
#include "store/offers/messages/InAppCollectRewardController.h"

#include "base/Timeout.h"
#include "farm/deco/api/DecoFlags.h"
#include "session/bonuses/api/Receipts.h"
#include "session/sync/api/WaitForSync.h"
#include "store/offers/messages/InAppBonusConverter.h"

namespace Features::Offers {

static bool HasKind(const Common::RewardList& rewards, Common::RewardSkuId kind) {
  return std::ranges::count(rewards, kind, &Common::IReward::Kind) > 0;
}

/// Empty where the server doesn't name the bonus: a message may then pay each time that it is sent.
static std::string ReceiptOf(const ActiveInAppInfo& inApp, const Zeb::InApps::Bonus& granted) {
  if (!granted.Id && granted.IdempotenceId.empty()) return {};
  // Message 12 with bonus 7 and idempotence id "ab" gives "message 12 7 ab".
  return "message " + std::to_string(inApp.Id()) + " " + std::to_string(granted.Id) + " " + granted.IdempotenceId;
}

// The Any bonus goes first when a message has both. A View bonus needs no answer here, just the
// confirmation; with neither, nothing is sent.
Task<InAppCollectRewardStatus> InAppCollectRewardController::RunningForResult(CancellationToken token) {
  auto inApp = Payload().ActiveInAppInfo;
  if (inApp->GetInAppBonus(InAppBonusActionType::Any)) co_return co_await CollectInAppReward(inApp, token);
  if (!inApp->GetInAppBonus(InAppBonusActionType::View)) co_return InAppCollectRewardStatus::Undefined;
  _use.Confirmations->SendExplicitConfirmation(*inApp);
  co_return InAppCollectRewardStatus::ViewOnly;
}

Task<InAppCollectRewardStatus> InAppCollectRewardController::CollectInAppReward(InAppRef inApp,
                                                                                CancellationToken token) {
  using enum InAppCollectRewardStatus;
  if (!_use.Online->IsOnline() || !co_await Common::WaitForSync(_use.Sync, token)) co_return FailedNoInternet;
  // The mark must be set before the request goes out: if the answer gets lost, it is what tells
  // that this message is still open.
  if (!_use.Stored->SetUnsettled(inApp, true)) co_return FailedNoInternet;
  InAppsUserReactionAnswer answer;  // without one, the next login asks again
  try {
    answer = co_await WaitInTime(_use.InApps->SendUserReaction({inApp->Id(), ToText(InAppBonusActionType::Any)}, token),
                                 token);
  } catch (const TimedOut&) {
  }
  // A cancelled token ends the task here by an exception, so it isn't reported as a missing
  // connection.
  token.ThrowIfCancelled();
  // Neither a result nor a refusal means that the outcome is unknown, so the mark stays.
  if (!answer.Result && !answer.IsRefused) co_return FailedNoInternet;
  // The call may have renewed the session. While the record is in doubt the message comes again.
  if (!co_await Common::WaitForSync(_use.Sync, token)) co_return FailedNoInternet;

  if (answer.Result) {
    _use.Observer->InAppRemoved(inApp);
    CollectInAppBonus(inApp, answer.Result->Bonus);
  }
  // A refusal is a final answer too, so it clears the mark and is confirmed like a success.
  _use.Stored->SetUnsettled(inApp, false);
  _use.Confirmations->SendExplicitConfirmation(*inApp);
  co_return answer.Result ? Collected : FailedNoBonus;
}

void InAppCollectRewardController::CollectInAppBonus(const InAppRef& inApp, const Zeb::InApps::Bonus& granted) {
  auto receipt = ReceiptOf(*inApp, granted);
  // A repeated answer ends here, before the rewards, the particles and the event. The caller still
  // clears the mark and reports Collected.
  if (Common::HasReceipt(*_use.Player->Get(), receipt)) return;

  auto rewards = GetInAppRewards(*inApp, *_use.LevelCost);
  _use.Finance->Process(std::make_shared<Common::RewardListContainer>(rewards),
                        {Common::SkuChangeSource::InAppPurchase}, false);
  if (!receipt.empty()) Common::Update(*_use.Player, [&](auto& player) { Common::AddReceipt(player, receipt); });
  if (HasKind(rewards, Common::RewardSkuId::TurboHarvest)) _use.HarvestTimer->SetHarvestReady();
  Logger().Information("InApp reward collected");
  PlayGeneralRewardParticles(rewards);
  _use.Notifier->InAppRewardCollected(inApp, rewards);
  _use.Save->RequestSave(true);  // on the disk before the message counts as settled
}

void InAppCollectRewardController::PlayGeneralRewardParticles(const Common::RewardList& rewards) const {
  using enum Common::RewardSkuId;
  namespace FeaturesID = Common::FeaturesID;
  auto play = [&](Common::RewardSkuId kind) {
    // The animation isn't awaited, so the controller's result doesn't depend on it.
    _use.Particles
        ->AnimateParticles({rewards, kind, Payload().ParticlesAnchorTransform}, Payload().ParticlesParentTransform)
        .Forget();
  };
  auto isOn = [this](std::string_view feature) { return _use.Features->IsFeatureAvailable(std::string(feature)); };
  play(Credits);
  if (_use.Farm->AreGemsAvailable()) play(Gems);
  // Deco currency plays only when it is among the rewards and both features are on; credits are
  // played without such a check.
  if (HasKind(rewards, DecoCurrency) && isOn(FeaturesID::DecoCurrency) && isOn(FeaturesID::DecoStore))
    play(DecoCurrency);
}

}  // namespace Features::Offers
