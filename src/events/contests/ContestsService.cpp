#include "events/contests/ContestsService.h"

namespace Common::Contests {
namespace {

using Http::UriUtil::Encode;

struct ContestRunsAnswer {
  std::optional<std::vector<ContestRun>> ContestRuns;
  static void Describe(Fields<ContestRunsAnswer>& f) { f("contestRuns", &ContestRunsAnswer::ContestRuns); }
};
struct BoardHistoryAnswer {
  std::vector<ContestPlayer> BoardHistories;
  static void Describe(Fields<BoardHistoryAnswer>& f) { f("boardHistories", &BoardHistoryAnswer::BoardHistories); }
};
struct ServerErrorAnswer {
  std::string Message;
  static void Describe(Fields<ServerErrorAnswer>& f) { f("message", &ServerErrorAnswer::Message); }
};

void RequireNotNegative(int value, const char* name) {
  if (value < 0) throw ArgumentError(std::string(name) + " should be greater than or equal to zero", name);
}

}  // namespace

void ContestRunHistory::Describe(Fields<ContestRunHistory>& f) {
  f("runId", &ContestRunHistory::RunId);
  f("boardId", &ContestRunHistory::BoardId);
  f("name", &ContestRunHistory::Name);
  f("finishReason", &ContestRunHistory::FinishReason);
  f("startDateMs", &ContestRunHistory::StartDateMs);
  f("endDateMs", &ContestRunHistory::EndDateMs);
  f("rank", &ContestRunHistory::Rank);
  f("score", &ContestRunHistory::Score);
  f("board", &ContestRunHistory::Board);
}

void ContestsService::CheckStatus(const Http::HttpResponse& response) const {
  if (response.StatusCode == 403) {
    auto error = ParseStringResponse<std::optional<ServerErrorAnswer>>(response);
    throw ContestNotFoundException(response, error.value_or(ServerErrorAnswer()).Message);
  }
  ApiServiceBase::CheckStatus(response);
}

void ContestsService::Page::Describe(Fields<Page>& f) {
  f("offset", &Page::Offset);
  f("limit", &Page::Limit);
}
std::string ContestsService::UrlOf(std::string_view path, Page page) const {
  RequireNotNegative(page.Offset, "offset");
  RequireNotNegative(page.Limit, "limit");
  return Http::UriQueryBuilder::Build(CompleteUrl(path), page);
}

Task<std::vector<ContestRun>> ContestsService::GetActiveContestRunsByTagsAsync(std::vector<std::string> tags,
                                                                               CancellationToken token) {
  auto url = Http::UriQueryBuilder(CompleteUrl("v1/runs/active")).AppendArgument("tags", tags).Build();
  auto answer = co_await Get<std::optional<ContestRunsAnswer>>(url, std::move(token));
  if (!answer) co_return {};
  if (!answer->ContestRuns) throw ArgumentNull("contestRuns");
  co_return std::move(*answer->ContestRuns);
}

Task<> ContestsService::JoinToContestRunAsync(std::string runId, CancellationToken token) {
  Require(runId, "runId", "JoinToContestRun");
  co_await Send<void>({Http::HttpMethod::Post, CompleteUrl("v1/runs/" + Encode(runId))}, std::move(token));
}

Task<ContestBoard> ContestsService::GetBoardPlayersWithRewardsAsync(std::string runId, Page page,
                                                                    CancellationToken token) {
  Require(runId, "runId", "GetBoardPlayersWithRewards");
  auto url = UrlOf("v2/runs/" + Encode(runId) + "/board/players-with-rewards", page);
  co_return co_await Get<ContestBoard>(url, std::move(token));
}

Task<std::vector<ContestRunHistory>> ContestsService::GetUserPastContestsAsync(Page page, CancellationToken token) {
  auto runs = co_await Get<std::optional<std::vector<ContestRunHistory>>>(UrlOf("v1/history/runs/user", page),
                                                                          std::move(token));
  co_return runs.value_or(std::vector<ContestRunHistory>());
}

Task<ContestRunHistory> ContestsService::GetUserPastContestByRunIdAsync(std::string runId, Page page,
                                                                        CancellationToken token) {
  Require(runId, "runId", "GetUserPastContestByRunId");
  auto url = UrlOf("v1/history/runs/" + Encode(runId) + "/user", page);
  co_return co_await Get<ContestRunHistory>(url, std::move(token));
}

Task<std::vector<ContestPlayer>> ContestsService::GetPastContestBoardAsync(std::string boardId, Page page,
                                                                           CancellationToken token) {
  Require(boardId, "boardId", "GetPastContestBoard");
  auto url = UrlOf("v1/history/runs/board/" + Encode(boardId), page);
  auto answer = co_await Get<std::optional<BoardHistoryAnswer>>(url, std::move(token));
  co_return answer.value_or(BoardHistoryAnswer()).BoardHistories;
}

}  // namespace Common::Contests
