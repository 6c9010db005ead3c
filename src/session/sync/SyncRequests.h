#pragma once
#include "base/Log.h"
#include "common/flags/ISegmentationProvider.h"
#include "common/player/repositories/PlayerDataAnalytics.h"
#include "common/session/Session.h"
#include "net/http/ApiServiceBase.h"
#include "session/sync/api/PlayerMetaData.h"

namespace Common::Sync {

enum class PushReason { Regular, SyncPopup, UseClient };
/// Outdated: another device has begun a session since this one, which has to ask again first.
enum class PushResult { Done, Failed, Outdated };

struct StartSessionData {
  std::optional<PlayerMetaData> CloudMetadata;
  std::string Hint;  ///< the name of a SyncHint
  static void Describe(Fields<StartSessionData>& f);
};

struct PlayerDataUploadRequest {
  std::string PlayerData;  ///< encoded
  std::string Reason;
  PlayerMetaData PlayerMetadata;
  static void Describe(Fields<PlayerDataUploadRequest>& f);
};
std::string ReasonToString(PushReason reason);

/// The three calls to the sync service. Only 200 is a success; no failure but a cancellation is thrown.
class SyncRequestsController : public Object {
 public:
  struct Needs {
    Http::AuthorizedHttpService Http;
    Ref<IPlayerDataAnalytics> Analytics;
    Ref<ServerSideInfo> Server;
    Ref<ISegmentationProvider> Flags;
  };
  explicit SyncRequestsController(Needs needs) : _use(std::move(needs)) {}

  Event<> PushStarted, PushFinished;
  Event<const std::string&, const std::string&> RequestFailed;  ///< which call, and the body of the refusal

  /// The id is that of the user whose progress the device holds; it may be empty.
  Task<std::optional<StartSessionData>> SendStartSession(PlayerMetaData data, std::string currentPlayerDataUserId,
                                                         CancellationToken token);
  Task<PushResult> SendPlayerData(PlayerDataUploadRequest uploadRequest, CancellationToken token);
  /// The encoded record, never empty.
  Task<std::optional<std::string>> GetPlayerData(CancellationToken token);

 private:
  std::string PlayerDataUrl() const;
  /// The body of the answer; fails with Error for another status.
  Task<std::string> Send(Http::HttpRequest request, const char* failureText, CancellationToken token);

  Needs _use;
  Ref<ILogger> _logger = GetLogger<SyncRequestsController>();
};

}  // namespace Common::Sync
