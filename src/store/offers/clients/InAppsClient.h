#pragma once
#include "common/session/Session.h"
#include "net/http/ApiServiceBase.h"
#include "store/offers/clients/InAppRecords.h"

namespace Zeb::InApps {

/// The client of the messages service. A message in an answer that can't be read is logged and left out.
class InAppsClient : public Http::ApiServiceBase {
 public:
  InAppsClient(Ref<Common::ServerSideInfo> server, Http::AuthorizedHttpService http)
      : ApiServiceBase(server->SelectedBaseUrl + "inapps/public/client", std::move(http)) {}

  Task<std::vector<InApp>> GetInApps(CancellationToken token);
  Task<std::vector<InApp>> GetInAppsByIds(const std::vector<std::int64_t>& ids, CancellationToken token);
  Task<std::vector<InApp>> GetInAppsForEvent(std::string_view eventName, CancellationToken token);
  Task<std::vector<InApp>> GetInAppsForEvent(std::string_view eventName, std::string_view eventValue,
                                             CancellationToken token);
  Task<> SetInAppsAsViewedByIds(std::vector<std::int64_t> ids, CancellationToken token);
  /// None where the answer is empty.
  Task<std::optional<ActionResult>> SendUserReaction(std::int64_t id, std::string action, std::int32_t actionValue,
                                                     CancellationToken token);
  Task<> LogUserReaction(std::int64_t id, std::int32_t ctaId, std::int32_t actionId, std::string value,
                         CancellationToken token);

 private:
  Task<std::vector<InApp>> GetMessages(std::string path, CancellationToken token);
};

}  // namespace Zeb::InApps
