#pragma once
#include "common/session/Session.h"
#include "net/http/ApiServiceBase.h"

namespace Common {

/// What is asked about, and in the answer what of it is active.
struct Segmentation {
  std::vector<std::string> FeatureIds;
  std::vector<std::int64_t> SegmentIds;
  static void Describe(Fields<Segmentation>& f);
};

/// Tells which flags are on for the player, and in which segments the player is.
class SegmentationService : public Http::ApiServiceBase {
 public:
  SegmentationService(Ref<ServerSideInfo> server, Http::AuthorizedHttpService http)
      : ApiServiceBase(server->SelectedBaseUrl, std::move(http)) {}
  Task<Segmentation> EvaluateAsync(const Segmentation& asked, CancellationToken token);
};

}  // namespace Common
