#include "session/sync/SyncServiceAnalytics.h"

#include <fmt/format.h>

#include "common/analytics/EventFields.h"
#include "common/analytics/EventNames.h"

namespace Common::Sync {

Task<> SyncServiceAnalytics::Initialize() {
  namespace Names = SyncServiceEventNames;
  namespace Keys = SyncServiceEventFields;
  constexpr int kPlayerDataType = 3;
  _subscriptions.clear();  // the game may begin anew
  auto on = [this](auto& event, auto handler) { _subscriptions.push_back(event.Subscribe(this, handler)); };
  auto event = [this](const char* name) { return _use.Events->Create(name); };
  auto& service = *_use.Service;
  auto& requests = *_use.Requests;

  on(service.StartSessionFailed, [=, this] { _use.Stream->SendAuthorized(event(Names::Fallback)); });
  on(service.SelectedCloudPlayerData, [=, this](auto& localId, auto& cloudId) {
    ReportChoice(event(Names::SyncUseCloud).With(Keys::SyncDataSource, "SYNC_SERVICE"), localId, cloudId);
  });
  on(service.SelectedLocalPlayerData, [=, this](bool isSent, auto& localId, auto& cloudId) {
    ReportChoice(event(Names::SyncUseLocal).With(Keys::PushToSyncService, int(isSent)), localId, cloudId);
  });
  on(service.AppliedCloudPlayerData, [=, this](auto& local, auto& cloud) {
    _use.Stream->SendAuthorized(
        event(Names::AppliedCloudPlayerData).With(Keys::ClientMetadata, local).With(Keys::CloudMetadata, cloud), false);
  });
  on(requests.PushStarted, [=, this] {
    _use.Stream->SendAuthorized(event(Names::PushStart).With(Keys::SyncServiceDataType, kPlayerDataType));
  });
  on(requests.PushFinished, [=, this] { _use.Stream->SendAuthorized(event(Names::PushFinish)); });
  on(requests.RequestFailed, [=, this](auto& message, auto& data) {
    _use.Stream->SendAuthorized(
        event(Names::Fail).With(Keys::ErrorMessage, message).With(Keys::Status, "FAILED").With(Keys::Data, data));
  });
  return {};
}

void SyncServiceAnalytics::ReportChoice(EventStream::Event event, const std::string& localId,
                                        const std::string& cloudId) {
  auto line = fmt::format(fmt::runtime(SyncServiceEventNames::SyncLogNameFormat), event.Name, localId, cloudId);
  _use.Stream->SendAuthorized(std::move(event), false);
  _use.SupportLog->Log(line, false);
}

}  // namespace Common::Sync
