#pragma once
#include "common/session/Session.h"
#include "events/contests/api/ContestRecords.h"
#include "net/http/ApiServiceBase.h"

namespace Common::Contests {

/// The service knows no such contest. The exception bears the message of the service.
class ContestNotFoundException : public Http::ApiResponseException {
  using ApiResponseException::ApiResponseException;
};

/// A run that the player took part in.
struct ContestRunHistory {
  std::string RunId, BoardId, Name;
  std::string FinishReason;                     ///< "COMPLETED" or "CANCELED"
  std::int64_t StartDateMs = 0, EndDateMs = 0;  ///< Unix time
  std::int64_t Rank = 0, Score = 0;
  std::vector<ContestPlayer> Board;  ///< only where it was asked for
  static void Describe(Fields<ContestRunHistory>& f);
};

/// The platform's client for runs, their boards and those of the past. Its tasks fail as those of ApiServiceBase do.
class ContestsService : public Http::ApiServiceBase {
 public:
  /// A part of a board: so many places are left out, then come at most so many.
  struct Page {
    int Offset = 0, Limit = 0;
    static void Describe(Fields<Page>& f);
  };
  ContestsService(Ref<ServerSideInfo> server, Http::AuthorizedHttpService http)
      : ApiServiceBase(server->SelectedBaseUrl + "contests-api/public/", std::move(http)) {}

  /// Without tags it asks for all runs.
  Task<std::vector<ContestRun>> GetActiveContestRunsByTagsAsync(std::vector<std::string> tags, CancellationToken token);
  Task<> JoinToContestRunAsync(std::string runId, CancellationToken token);
  Task<ContestBoard> GetBoardPlayersWithRewardsAsync(std::string runId, Page page, CancellationToken token);

  Task<std::vector<ContestRunHistory>> GetUserPastContestsAsync(Page page, CancellationToken token);
  Task<ContestRunHistory> GetUserPastContestByRunIdAsync(std::string runId, Page page, CancellationToken token);
  Task<std::vector<ContestPlayer>> GetPastContestBoardAsync(std::string boardId, Page page, CancellationToken token);

 private:
  void CheckStatus(const Http::HttpResponse& response) const override;
  std::string UrlOf(std::string_view path, Page page) const;
};

}  // namespace Common::Contests
