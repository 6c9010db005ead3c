/*
 * Reports what happens to messages as analytics events. Initialize subscribes to the popup
 * notifier and the message observer, and the handlers build an event and hand it to the stream.
 * They all start from CreateInAppEvent, which puts in the message's id and its appearance id, so
 * that the events of one showing can be joined. Impressions and exits also list the enabled
 * buttons, clicks name the one pressed, and collected bonuses carry their rewards.
 */
#include "store/offers/messages/InAppsAnalytics.h"

#include "common/analytics/EventFields.h"

namespace Features::Offers {

namespace {

constexpr auto kInAppEventName = "in_app_event_name", kInAppActionName = "in_app_action_name";

// Only some actions have a name of their own; the others, OpenVip for one, are reported as "NONE"
// just like a button without an action.
const char* InAppActionTypeToString(InAppActionType action) {
  switch (action) {
    case InAppActionType::Close: return "CLOSE";
    case InAppActionType::OpenShop: return "OPEN_SHOP";
    case InAppActionType::URL: return "OPEN_URL";
    case InAppActionType::OpenPiggyPopup: return "POPUP_PIGGY";
    case InAppActionType::OpenDiceQuest: return "OPEN_DICE_QUEST";
    case InAppActionType::OpenOtherInApp: return "OPEN_INAPP";
    default: return "NONE";
  }
}

std::string EventNameOf(const ActiveInAppInfo& inApp) {
  auto trigger = inApp.Trigger.Trigger;
  // A message opened from another one is named by its id, such as "12"; otherwise the trigger's
  // name is used in lower camel case.
  return trigger == InAppsTrigger::OpenInapp ? std::to_string(inApp.Id()) : ToLowerCamelCase(ToText(trigger));
}

/// A reward in an event, with the members that its kind has.
struct ReportedReward {
  Common::RewardSkuId RewardSkuId{};
  // Left empty unless the reward has such a value; Write::NotNull below then keeps the key out of
  // the event, so a missing amount can't be taken for 0.
  std::optional<std::int32_t> Amount, DecoId;
  std::optional<double> Multiplier;

  static void Describe(Fields<ReportedReward>& f) {
    f("RewardSkuId", &ReportedReward::RewardSkuId);
    f("Amount", &ReportedReward::Amount, Write::NotNull);
    f("DecoId", &ReportedReward::DecoId, Write::NotNull);
    f("Multiplier", &ReportedReward::Multiplier, Write::NotNull);
  }
};

ReportedReward Report(const Common::IReward& reward) {
  ReportedReward reported{reward.Kind};
  // The checks are independent, not a chain, so a reward type that fits several of them fills
  // several members. One that fits none is reported by its kind alone.
  if (auto* counted = dynamic_cast<const Common::RewardWithAmount*>(&reward)) reported.Amount = counted->Amount;
  if (auto* deco = dynamic_cast<const Common::TransactionWithDeco*>(&reward)) reported.DecoId = deco->DecoId;
  if (auto* factor = dynamic_cast<const Common::RewardWithMultiplier*>(&reward))
    reported.Multiplier = factor->Multiplier;
  return reported;
}

}  // namespace

Task<> InAppsAnalytics::Initialize() {
  auto& notifier = *_use.Notifier;
  // Emptied first, so that after a repeated call the list holds one set of subscriptions.
  _subscriptions.clear();
  _subscriptions.push_back(notifier.InAppRewardCollected.Subscribe(
      this, [this](InAppRef inApp, auto& rewards) { SendInAppRewardCollected(inApp, rewards); }));
  _subscriptions.push_back(notifier.InAppPopupClosed.Subscribe(
      this, [this](InAppRef inApp) { SendWithButtons("inapp_impression_exit", *inApp); }));
  _subscriptions.push_back(notifier.InAppCtaClicked.Subscribe(
      this, [this](InAppRef inApp, auto& button) { SendInAppImpressionClick(inApp, button); }));
  _subscriptions.push_back(notifier.InAppResourceDownloadError.Subscribe(this, [this](InAppRef inApp) {
    // This event carries just the two ids, without the event name or the buttons' actions.
    _use.Stream->SendAsync(CreateInAppEvent("inapp_load_resources_error", *inApp));
  }));
  // InAppActivated is also raised for a message that is restored or becomes current again, so one
  // message can send several impressions.
  _subscriptions.push_back(_use.Observer->InAppActivated.Subscribe(
      this, [this](InAppRef inApp) { SendWithButtons("inapp_impression", *inApp); }));
  return {};
}

EventStream::Event InAppsAnalytics::CreateInAppEvent(const char* name, const ActiveInAppInfo& inApp) const {
  return _use.Events->Create(name)
      .With("impression_id", std::to_string(inApp.Id()))
      .With(Common::ImpressionEventFields::AppearanceId, inApp.AppearanceId);
}

void InAppsAnalytics::SendWithButtons(const char* name, const ActiveInAppInfo& inApp) const {
  auto event = CreateInAppEvent(name, inApp).With(kInAppEventName, EventNameOf(inApp));
  std::string actions;
  for (auto& [button, index] : inApp.Assets().ConvertToList()) {
    // Disabled buttons are left out and the rest keep their order: an enabled first button with
    // Close and third with URL give "CLOSE, OPEN_URL". With none enabled the field is absent.
    if (button.Enabled)
      actions += (actions.empty() ? "" : ", ") + std::string(InAppActionTypeToString(button.ActionType));
  }
  if (!actions.empty()) event.With(kInAppActionName, actions);
  _use.Stream->SendAsync(std::move(event));
}

void InAppsAnalytics::SendInAppImpressionClick(InAppRef inApp, const InAppCtaIndexedButtonData& button) const {
  // The index comes from ConvertToList and runs from 0 to 2. A new button there needs a name here,
  // as at() throws for an index beyond the array.
  constexpr std::array kButtonNames{"first_button", "second_button", "third_button"};
  _use.Stream->SendAsync(CreateInAppEvent("inapp_impression_click", *inApp)
                             .With(kInAppEventName, EventNameOf(*inApp))
                             .With(kInAppActionName, InAppActionTypeToString(button.InAppCtaButtonData.ActionType))
                             .With(Common::CommonEventFields::Cta, kButtonNames.at(size_t(button.CtaIndex))));
}

void InAppsAnalytics::SendInAppRewardCollected(InAppRef inApp, const Common::RewardList& rewards) const {
  namespace Bonus = Common::BonusEventFields;
  std::vector<ReportedReward> reported;
  // Every reward is reported, and an empty list still sends the event.
  for (auto& reward : rewards) reported.push_back(Report(*reward));
  auto event = CreateInAppEvent("bonus", *inApp)
                   .With(Bonus::BonusType, Bonus::BonusTypeRewardedInApp)
                   .With(Bonus::Rewards, reported);
  // The extra field marks messages with an energy balance of at least 1; for 0 it is absent.
  if (inApp->Configuration().EnergyBalance >= 1) event.With("reward_type", "mission_v3_mini_narrative_bonus_collected");
  _use.Stream->SendAsync(std::move(event));
}

}  // namespace Features::Offers
