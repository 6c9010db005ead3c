/*
 * Declares the settings, the event sender and the two controllers that bring attribution data into
 * the game. The init controller covers the start of the kit and the wait for conversion data, the
 * listener the links that come to the running game. What they work with comes through
 * AttributionNeeds, above all Data, which both fill.
 */
#pragma once
#include "base/CompletionSource.h"
#include "common/analytics/CommonEventFactory.h"
#include "common/analytics/IAnalyticsStream.h"
#include "engine/content/Catalogue.h"
#include "engine/device/Kits.h"
#include "framework/controllers/Controller.h"
#include "session/device/api/Attribution.h"
#include "session/login/api/Session.h"

namespace Features::Device {

/// The content "QuillfenSettings"; a release puts its own keys there.
struct QuillfenSettings {
  std::string DevKey, AppId, InviteOneLinkId;
  // While IsGetConversionData is off, the init controller doesn't wait and records the conversion
  // as failed.
  bool IsDebug = false, IsGetConversionData = false;
  std::int32_t ConversionResponseTimeout = 10'000;  ///< milliseconds
  static void Describe(Fields<QuillfenSettings>& f);
};

// Gives both controllers the same two events, so a success or a failure looks alike from either.
class QuillfenAnalytics {
 public:
  QuillfenAnalytics(Ref<Common::IAnalyticsStream> stream, Ref<Common::CommonEventFactory> events)
      : _stream(std::move(stream)), _events(std::move(events)) {}
  void SendDataReceived(const QuillfenData& data) const;
  void SendFail(const std::string& errorMessage) const;

 private:
  Ref<Common::IAnalyticsStream> _stream;
  Ref<Common::CommonEventFactory> _events;
};

struct AttributionNeeds {
  Ref<Engine::IAttributionKit> Kit;
  Ref<QuillfenData> Data;
  Ref<QuillfenAnalytics> Analytics;
  Ref<Engine::Catalogue> Content;
  Ref<Common::IPrivacyPolicyFacade> PrivacyPolicy;
};

/// Starts the attribution kit. Its running ends with the conversion data, their failure or the settings' time-out.
class QuillfenInitController : public Controller<> {
 public:
  static constexpr auto QuillfenSettingsKey = "QuillfenSettings";
  explicit QuillfenInitController(AttributionNeeds needs) : _use(std::move(needs)) {}

 protected:
  Task<> OnInitialize(CancellationToken token) override;
  // Needs a finished OnInitialize, which loads the settings and subscribes to the kit's answers.
  Task<> Running(CancellationToken token) override;

 private:
  struct Response {
    bool IsSuccess = false;
    std::string Text;  ///< the data, or the reason
  };
  void UpdatePrivacy();
  Task<Response> WaitForConversionData(CancellationToken token);

  AttributionNeeds _use;
  QuillfenSettings _settings;
  // Completed once, by the data, an error or the time-out; later results are ignored.
  CompletionSource<Response> _answer;
  Subscription _openedByLink;
  // Set when the kit fails inside Start; Running then ends at once.
  bool _isFailedOnStart = false;
};

/// Takes the links that open the running game, until it is stopped.
class QuillfenAttributionListenerController : public Controller<> {
 public:
  explicit QuillfenAttributionListenerController(AttributionNeeds needs) : _use(std::move(needs)) {}

 protected:
  Task<> OnInitialize(CancellationToken token) override;
  // Nothing to wait for: the subscriptions made in OnInitialize do the work.
  Task<> Running(CancellationToken) override { return {}; }

 private:
  void OnAttribution(const std::string& json);
  void OnError(const std::string& reason);

  AttributionNeeds _use;
};

}  // namespace Features::Device
