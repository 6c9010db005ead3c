/*
 * Turns pushes from the server into messages that wait for the journey trigger. A push enters at
 * OnMessageReceived, which parses and checks it; ProcessJourneyInApps then fetches its messages by
 * id and stores them. Meanwhile the confirmation handler holds the push under the id of its last
 * message until someone confirms that id, and a restart of the messages service empties it.
 */
#include "store/offers/messages/PushedInApps.h"

namespace Features::Offers {

namespace {

struct InAppMessageData {
  std::optional<std::vector<InApp>> InApps;
  static void Describe(Fields<InAppMessageData>& f) { f("inapps", &InAppMessageData::InApps); }
};

std::optional<std::vector<InApp>> ReadPushedInApps(const JsonText& payload) {
  try {
    return ParseJson<InAppMessageData>(payload.Text).InApps;
  } catch (const JsonError&) {
    return std::nullopt;
  }
}

}  // namespace

void InAppsConfirmationHandler::Confirm(std::int64_t inAppId) {
  // Taking the entry out of the map before confirming makes a second call for the same id find
  // nothing and send nothing.
  if (auto found = _pushes.extract(inAppId)) _messaging->ConfirmMessages(found.mapped());
}

void InAppsJourneyService::Initialize() {
  _received = _use.Messaging->MessageReceived.Subscribe(this, &InAppsJourneyService::OnMessageReceived);
  _restarted = _use.InApps->Restarted.Subscribe(this, [this] { _use.Confirmations->Clear(); });
  _use.Messaging->Subscribe(MessageKey).Forget();
}

void InAppsJourneyService::OnMessageReceived(const Common::Messaging::MessageInfoData& push) {
  if (push.KeyHash != Common::Messaging::KeyHashOf(MessageKey)) return;
  auto inApps = ReadPushedInApps(push.Message);
  if (!inApps) return _logger->Debug("InApp message deserialization error. Data from message: " + push.Message.Text);
  _logger->Debug("InApp message received. Data from message: " + push.Message.Text);

  std::vector<std::int64_t> ids;
  for (auto& inApp : *inApps) {
    // Expiration is in milliseconds and the clock in seconds: 100500 at clock 100 leaves 0.5 s,
    // under the minimum of 1. One such message ends the whole push, which is confirmed at once and
    // has nothing fetched.
    if (double(inApp.Expiration) / 1000 - _use.Time->GetCurrentTime() < MinTimeToLiveInSec) {
      _logger->Information("Received journey InApp is expired.");
      return _use.Messaging->ConfirmMessages(push);
    }
    ids.push_back(inApp.Id);
  }
  if (ids.empty()) return _use.Analytics->SendErrorEvent();
  // Must come before the next line, which moves the ids away and starts work that may confirm this
  // very id.
  _use.Confirmations->AddConfirmation(ids.back(), push);
  ProcessJourneyInApps(std::move(ids)).Forget();
}

Task<> InAppsJourneyService::ProcessJourneyInApps(std::vector<std::int64_t> ids) {
  auto fetched = co_await _use.InApps->GetInAppsByIds(std::move(ids), {});
  for (auto& inApp : fetched) {
    if (auto active = _use.InApps->CreateInAppForTrigger(inApp, InAppsTrigger::Journey)) {
      _use.Storage->AddInApp(std::move(active));
    } else {
      _use.Confirmations->Confirm(inApp.Id);  // it will never be shown
    }
  }
}

}  // namespace Features::Offers
