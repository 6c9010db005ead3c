#pragma once
#include "base/Log.h"
#include "events/contests/ContestsService.h"
#include "events/contests/api/IContestsServerRequests.h"

namespace Common::Contests {

class ContestsServerRequests : public Object, public IContestsServerRequests {
 public:
  explicit ContestsServerRequests(Ref<ContestsService> service) : _service(std::move(service)) {}

  Task<std::optional<std::vector<ContestRun>>> GetRuns(ContestTag tag, CancellationToken token) override;
  Task<bool> JoinToBoard(std::string runId, CancellationToken token) override;
  Task<std::optional<ContestBoard>> GetBoard(std::string runId, CancellationToken token) override;

 private:
  Ref<ContestsService> _service;
  Ref<ILogger> _logger = GetLogger<ContestsServerRequests>();
};

}  // namespace Common::Contests
