/*
 * Starts the attribution kit, waits for its conversion data and reads what it delivers into
 * QuillfenData. The kit answers through notifications, so QuillfenInitController subscribes before
 * it starts the kit, and its Running waits for the first answer, kept in _answer. Links that it
 * hears meanwhile are read without an event, while QuillfenAttributionListenerController reads and
 * reports its own. Both send their results through QuillfenAnalytics.
 */
#include "session/device/AttributionControllers.h"

#include "base/Timeout.h"
#include "engine/device/Device.h"
#include "session/device/AttributionData.h"

namespace Features::Device {

void QuillfenSettings::Describe(Fields<QuillfenSettings>& f) {
  f("DevKey", &QuillfenSettings::DevKey);
  f("AppId", &QuillfenSettings::AppId);
  f("InviteOneLinkId", &QuillfenSettings::InviteOneLinkId);
  f("IsDebug", &QuillfenSettings::IsDebug);
  f("IsGetConversionData", &QuillfenSettings::IsGetConversionData);
  f("ConversionResponseTimeout", &QuillfenSettings::ConversionResponseTimeout);
}

// Sends the whole of data, so a link's event also carries campaign fields set by an earlier
// delivery.
void QuillfenAnalytics::SendDataReceived(const QuillfenData& data) const {
  _stream->SendAuthorized(_events->Create("appsflyer_data_received")
                              .With("attr_is_first_launch", data.IsFirstLaunch)
                              .With("attr_source_id", data.SourceId)
                              .With("attr_campaign_id", data.CampaignId)
                              .With("attr_channel_id", data.ChannelId)
                              .With("attr_referrer_customer_id", data.ReferrerCustomerId)
                              .With("attr_deep_link", data.DeepLink()),
                          false);
}

void QuillfenAnalytics::SendFail(const std::string& errorMessage) const {
  _stream->SendAuthorized(_events->Create("appsflyer_data_failed").With("error_msg", errorMessage));
}

/// False, with a warning, when the kit has delivered no JSON object.
static bool TryRead(void (*deserialize)(std::string_view, QuillfenData&), const std::string& json, QuillfenData& data) {
  try {
    deserialize(json, data);
    return true;
  } catch (const JsonError&) {
    GetLogger<QuillfenData>()->Warning("Quillfen: the data can't be read", std::current_exception());
    return false;
  }
}

Task<> QuillfenInitController::OnInitialize(CancellationToken) {
  auto loading = _use.Content->Load<Engine::FileData>(QuillfenSettingsKey);
  auto file = co_await loading;
  _settings = ParseJson<QuillfenSettings>(file->Text);
  auto& kit = *_use.Kit;
  _use.Data->AppsflyerId = kit.InstallId();

  Listen(_use.PrivacyPolicy->OnAccept, &QuillfenInitController::UpdatePrivacy);
  // The first result given to _answer decides. The subscriptions come before Start, so an answer
  // given during Start is kept for Running.
  Listen(kit.ConversionData, [this](const std::string& json) { _answer.TrySetResult({true, json}); });
  Listen(kit.ConversionDataError, [this](const std::string& reason) { _answer.TrySetResult({false, reason}); });
  _openedByLink = kit.AppOpenAttribution.Subscribe(this, [this](const std::string& json) {
    Logger().Debug("Quillfen: Attribution data received at start!");
    TryRead(DeserializeAttributionData, json, *_use.Data);
  });

  // This subscription is local and ends with OnInitialize, so it hears only a failure reported
  // before Start returns. Running then skips the wait.
  auto startFailed = kit.ConversionDataError.Subscribe([this](const std::string& reason) {
    _isFailedOnStart = true;
    _use.Analytics->SendFail(reason);
    Logger().Error("Appsflyer: conversion receive failed on init.");
  });
  // Must come before Start, so that the kit starts with the player's choice already applied.
  UpdatePrivacy();
  kit.Start(
      {_settings.DevKey, _settings.AppId, _settings.InviteOneLinkId, _settings.IsDebug, _settings.IsGetConversionData});
}

void QuillfenInitController::UpdatePrivacy() {
  _use.Kit->AnonymizeUser(_use.PrivacyPolicy->PrivacyPolicyState() == Common::PrivacyPolicyState::AnyNotAccepted);
}

Task<> QuillfenInitController::Running(CancellationToken token) {
  // The local holds the subscription until Running ends in whatever way, also at the early return
  // below.
  auto openedByLink = std::move(_openedByLink);  // later links are the listener's
  if (_isFailedOnStart) co_return;
  auto response = co_await WaitForConversionData(std::move(token));
  if (response.IsSuccess && TryRead(DeserializeConversionData, response.Text, *_use.Data)) {
    _use.Analytics->SendDataReceived(*_use.Data);
    Logger().Information("Quillfen: conversion success!");
    co_return;
  }
  auto reason = response.IsSuccess ? "Quillfen: the data can't be read" : response.Text;
  _use.Data->IsStatusGetFailed = true;
  // A kit error or a time-out has already been sent by WaitForConversionData and goes out twice in
  // all; a switched-off setting, no network or unreadable data go out once.
  _use.Analytics->SendFail(reason);
  Logger().Information("Quillfen: conversion error " + reason);
}

Task<QuillfenInitController::Response> QuillfenInitController::WaitForConversionData(CancellationToken token) {
  Logger().Information("Quillfen: waiting for conversion");
  // Both early returns come before the wait, so without the setting or a network Running isn't
  // held up for the time-out.
  if (!_settings.IsGetConversionData) co_return Response{false, "Quillfen: conversion data get turned off in config"};
  if (Engine::Device().FindReachability() == Engine::Reachability::None) {
    co_return Response{false, "Quillfen: internet not reachable"};
  }
  // The setting is in milliseconds: 10'000 gives 10 s, and the floating-point divisor keeps
  // fractions, as 2500 gives 2.5.
  Deadline timeOut(_settings.ConversionResponseTimeout / 1000., Clock::Scaled);
  co_await WaitUntil([&] { return _answer.IsDone() || timeOut.IsOver(); }, std::move(token));
  // Does nothing when an answer is there; after the time-out it completes _answer, so the await
  // below can't hang and a late answer is dropped.
  _answer.TrySetResult({false, "Appsflyer: Request timeout"});
  auto response = co_await _answer;
  if (!response.IsSuccess) {
    Logger().Error("Quillfen: Conversion data receive fail, reason: " + response.Text);
    _use.Analytics->SendFail(response.Text);  // analytics tell the kit's failures from ours by this second event
  }
  co_return response;
}

Task<> QuillfenAttributionListenerController::OnInitialize(CancellationToken) {
  Listen(_use.Kit->AppOpenAttribution, &QuillfenAttributionListenerController::OnAttribution);
  Listen(_use.Kit->AppOpenAttributionError, &QuillfenAttributionListenerController::OnError);
  return {};
}

void QuillfenAttributionListenerController::OnAttribution(const std::string& json) {
  Logger().Debug("Quillfen: Attribution data received at running app!");
  // Unreadable data end here with TryRead's warning, and no event is sent.
  if (!TryRead(DeserializeAttributionData, json, *_use.Data)) return;
  Logger().Information("Quillfen: attribution success!");
  _use.Analytics->SendDataReceived(*_use.Data);
}

void QuillfenAttributionListenerController::OnError(const std::string& reason) {
  _use.Analytics->SendFail(reason);
  Logger().Information("Quillfen: attribution error " + reason);
}

}  // namespace Features::Device
