/*
 * Carries out the action of a button or link: it opens an address, queues a connected message,
 * asks for a change of state or opens a screen. Afterwards control returns to the validation
 * state, which takes the next message from the queue. For a screen opened here, that state waits
 * beneath it on the stack.
 */
#include "store/offers/messages/states/ProcessInAppCtaActionState.h"

#include "base/Timeout.h"
#include "engine/device/Device.h"
#include "net/http/Uri.h"

namespace Features::Offers {

std::string BuildUrlFromInApp(const std::string& address, const std::string& userId) {
  if (address.empty() || userId.empty()) return address;
  // Without a '#' find gives npos, which min turns into the full length, leaving an empty tail.
  // The argument has to stand before the fragment: with id 42, "page?a=1#top" becomes
  // "page?a=1&zeb_uid=42#top", and "page" becomes "page?zeb_uid=42".
  auto end = std::min(address.find('#'), address.size());
  auto page = address.substr(0, end);
  return page + (page.contains('?') ? "&" : "?") + "zeb_uid=" + Http::UriUtil::Encode(userId) + address.substr(end);
}

Task<StackInstruction> ProcessInAppCtaActionState::RunningForResult(CancellationToken token) {
  auto& button = Payload();
  if (button.ActionType == InAppActionType::URL && !button.ActionData.empty()) {
    Engine::OpenAddress(BuildUrlFromInApp(button.ActionData, _use.Device->Get()->UserID));
  } else if (button.ActionType == InAppActionType::OpenOtherInApp) {
    try {
      co_await WithTimeout(_use.InApps->AddAdditionalInAppInQueue(button.ConnectedInAppId, token));
    } catch (const TimedOut&) {  // it comes with the next messages
    }
  } else if (auto screen = ScreenOf(button.ActionType); screen && screen->IsFinalState) {
    // A final state is requested through the notifier and not stacked here, so this path still
    // goes on to validation below.
    _use.Notifier->RequestStateChange(screen);
  } else if (screen) {
    auto afterwards = ManyStates().GoTo(_use.Validation).WithoutPayload().Exit();
    // Pushed last, the screen runs first, and the next message waits until the player leaves it.
    afterwards.Many.push_back(screen);  // on top of them
    co_return afterwards;
  }
  co_return GoTo(_use.Validation).IgnoreInHistory().WithoutPayload();
}

StackEntry ProcessInAppCtaActionState::ScreenOf(InAppActionType action) {
  using enum InAppActionType;
  using Source = Missions::MissionsPopupRequestSource;
  switch (action) {
    case OpenShop:
      return GoTo(_use.Store)
          .WithPayload({Common::PurchaseSourceType::IN_APP_SHOP_ACTION_ON_PROGRESSION_MAP,
                        _use.Background->BackgroundCanvasTransform()});
    case OpenMyTrailRewardsTab: return GoTo(_use.Missions).WithPayload(Source::InAppOpenMyTrailRewardsTab);
    case OpenMyTrailMissionsTab: return GoTo(_use.Missions).WithPayload(Source::InAppOpenMyTrailMissionsTab);
    case OpenMyTrailGTPurchasePopup:
      return GoTo(_use.GoldenTicket).WithPayload(Missions::MissionsDynamicPurchaseSourceType::InApp);
    default: break;
  }
  // Actions outside the switch are looked up by their text in the joined table. A name without a
  // row gives null, and RunningForResult then just goes on with the queue.
  auto row = std::ranges::find(_use.Actions, ToText(action), &JoinedEntry<InAppActions>::Name);
  return row == _use.Actions.end() ? nullptr : row->Create()->Make();
}

}  // namespace Features::Offers
