/*
 * Pays the bonus for the first Facebook login and shows the popup that tells of credits. Each
 * bonus update pops the waiting bonuses, pays the first one, marks the player's record, reports
 * the collection and raises an event. The popup pays nothing: it only animates an amount given in
 * its payload.
 */
#include "session/account/facebook/FacebookFirstLoginBonus.h"

#include <algorithm>

#include "common/analytics/EventExtensions.h"
#include "common/analytics/EventFields.h"
#include "common/player/queries/LevelNumbers.h"

namespace Common::Account {

Task<> FacebookFirstLoginBonusController::Initialize() {
  _updates = _use.Bonuses->OnBonusesUpdated.Subscribe(this, &FacebookFirstLoginBonusController::CheckBonuses);
  return {};
}

void FacebookFirstLoginBonusController::CheckBonuses() {
  // Comes before the pop, so that without a login the bonuses aren't taken from the service.
  if (!_use.Login->IsLoggedIn()) return;
  auto bonuses = _use.Bonuses->PopBonusListByType(BonusType::FacebookFirstLogin);
  if (bonuses.empty()) return;
  // The flag in the record keeps the payment to one; a bonus that comes later is neither paid nor
  // collected.
  if (_use.Player->Get()->FacebookLoginRewardReceived) {
    return _logger->Warning("[BonusService] ProcessRetrieveFacebookFirstLogin Player already collected bonus");
  }
  if (bonuses.size() > 1) _logger->Error("[BonusService] ProcessRetrieveFacebookFirstLogin has several bonuses.");

  auto& bonus = bonuses.front();
  // Clamped before the cast, since casting a double beyond the range of int32 is undefined. An
  // amount of 3000000000 becomes 2147483647, and -5 becomes 0.
  auto credits = std::int32_t(std::clamp<double>(GetSkuAmount(bonus, SkuId::Credits), 0, INT32_MAX));
  auto reward = std::make_shared<RewardWithAmount>(RewardSkuId::Credits, credits);
  _use.Finance->Process(Ref<IReward>(reward), SkuChangeSource::FirstFacebookLogin, false);
  Update(*_use.Player, [](PlayerData& player) { player.FacebookLoginRewardReceived = true; });
  _use.Bonuses->CollectBonus(bonus.Id);
  SendBonusEvent(bonus, credits);
  // Set before the event, so that a listener finds the reward already there.
  _availableRewardData = reward;
  RewardReceived();
}

void FacebookFirstLoginBonusController::SendBonusEvent(const Bonus& bonus, std::int32_t credits) {
  auto& player = *_use.Player->Get();
  // Null when the bonus has no such unit; the field is then sent without a value.
  auto* unit = GetSkuUnit(bonus, SkuId::Credits);
  _use.Analytics->SendAuthorized(AddBonusDataEvent(_use.Events->Create("bonus"), _use.Online->IsOnline(),
                                                   BonusEventFields::BonusTypeFirstFacebookLogin)
                                     .With(BonusEventFields::CreditsGained, credits)
                                     .With(PlayerDataEventFields::Level, GetCurrentLevel(player).Index())
                                     .With(BonusEventFields::Rewards, unit ? std::optional(*unit) : std::nullopt));
}

Task<> AddCreditsPopupStateImplementation::OnOpen(CancellationToken token) {
  auto& request = Payload();
  AddCreditsPopupData data{.Credits = request.Credits};
  // All texts are fetched before the window opens, so nothing is waited for between opening and
  // filling it.
  data.TitleText = co_await GetTranslation(request.TextKeys.Title);
  data.BodyText = co_await GetTranslation(request.TextKeys.Body, {request.Credits});
  data.ButtonText = co_await GetTranslation(request.TextKeys.Button);
  data.CreditsText = co_await GetTranslation(request.TextKeys.Credits);
  // The window may outlive the state while it hides.
  data.OnClosePopup = [state = weak_from_this(), this] {
    // The lock proves that the state is still there and holds it during the call; the bare pointer
    // alone could dangle.
    if (auto alive = state.lock()) _closeClicked();
  };
  co_await OpenWindow("AddCreditsPopup", request.ParentTransform, token);
  View().Prepare(std::move(data));
  OnTap(_closeClicked, &AddCreditsPopupStateImplementation::PlayCoinsParticlesAndLeave);
}

Task<> AddCreditsPopupStateImplementation::PlayCoinsParticlesAndLeave() {
  constexpr double OutDelay = 0.5;
  if (Payload().Credits > 0) {
    auto reward = std::make_shared<RewardWithAmount>(RewardSkuId::Credits, Saturate(Payload().Credits));
    // Not awaited: the particles fly on while the state leaves after half a second.
    _particles
        ->AnimateParticles({{reward}, RewardSkuId::Credits, View().CreditsCoinsAnchor()}, Payload().ParentTransform)
        .Forget();
  }
  // Waited even with zero credits, when nothing flies.
  co_await Delay(OutDelay, GetCancellationToken());
  GoToPreviousState();
}

}  // namespace Common::Account
