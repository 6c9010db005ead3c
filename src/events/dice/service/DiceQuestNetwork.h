#pragma once
#include "common/analytics/IGameEventStream.h"
#include "common/configurations/SegmentedOptionProvider.h"
#include "common/session/Session.h"
#include "events/dice/api/DiceQuestRecords.h"
#include "net/http/INetworkHttpClient.h"

// What goes between the client and the dice quest's service, which decides every throw.

namespace Features::DiceQuest {

struct DiceQuestConfigResponse {
  bool Modified = false;  ///< else the client has the current one
  Ref<DiceQuestEventConfig> EventConfig;
  static void Describe(Fields<DiceQuestConfigResponse>& f);
};
struct DiceQuestCurrentTaskConfigResponse {
  bool Modified = false;
  Ref<DiceQuestTaskConfig> CurrentTaskConfig;
  static void Describe(Fields<DiceQuestCurrentTaskConfigResponse>& f);
};

/// The answer to every call. What is missing doesn't exist; a missing list of rewards has not changed.
struct DiceQuestStateResponse : Common::JsonData {
  std::optional<DiceQuestConfigResponse> EventConfigResponse;
  std::optional<DiceQuestCurrentTaskConfigResponse> CurrentTaskConfigResponse;
  std::optional<Common::UserDiceState> UserDiceState;
  std::optional<std::vector<CollectableReward>> RewardsToCollect;
  static void Describe(Fields<DiceQuestStateResponse>& f);
};

enum class RewardCollectResult { REWARDED, FAILED, NOT_FOUND, ALREADY_COLLECTED };
struct CollectRewardResultData {
  std::int32_t RewardId = 0;
  RewardCollectResult CollectResult{};
  std::vector<Common::RewardListData> Rewards;
  static void Describe(Fields<CollectRewardResultData>& f);
};
struct DiceQuestCollectResponse : DiceQuestStateResponse {
  std::vector<CollectRewardResultData> RewardResults;
  static void Describe(Fields<DiceQuestCollectResponse>& f);
};

/// How a call to the server has ended.
struct NetworkResult {
  bool IsCompleted = false;
  /// No answer came. What was asked for may have happened all the same.
  bool IsUnanswered = false;
  /// The server has refused, or the service doesn't run.
  bool IsProblemOnServer() const { return !IsCompleted && !IsUnanswered; }
};

/// The configurations that the client has; empty: none.
struct DiceQuestConfigHashes {
  std::string EventConfigHash, TaskConfigHash;
};

/// How many milliseconds an answer may take. Usually that is less than a phone's network needs now and then, so a
/// server can allow more.
struct DiceQuestRequestConfig : Common::SegmentedConfig {
  static constexpr auto ConfigId = "dice_quest_requests";
  std::int32_t AttemptTimeout = 500, FullTimeout = 1000;
  static void Describe(Fields<DiceQuestRequestConfig>& f);
};

class DiceQuestNetworkModule : public Http::NetworkModuleBase {
 public:
  struct Needs {
    Ref<Http::INetworkHttpClient> Client;
    Ref<Common::ServerSideInfo> Server;
    Ref<Common::IGameEventStream> Events;
    Ref<Common::IOptionsMonitor<DiceQuestRequestConfig>> Config;
  };
  using StatePackage = Http::NetworkPackage<Http::NetworkEmptyRequest, DiceQuestStateResponse>;
  using CollectPackage = Http::NetworkPackage<Http::NetworkEmptyRequest, DiceQuestCollectResponse>;

  explicit DiceQuestNetworkModule(Needs needs)
      : NetworkModuleBase(needs.Client, needs.Server, "brm-dice-quest-service/public"),
        _events(std::move(needs.Events)),
        _config(std::move(needs.Config)) {}

  /// The service counts won dice from events, so this waits until it has all of them.
  Task<StatePackage> UpdateState(DiceQuestConfigHashes hashes, CancellationToken token);
  Task<StatePackage> Activate(DiceQuestConfigHashes hashes, CancellationToken token);
  /// The id names the throw, however often it is sent.
  Task<StatePackage> Throw(DiceQuestConfigHashes hashes, std::string idempotencyId, CancellationToken token);
  Task<CollectPackage> CollectReward(DiceQuestConfigHashes hashes, std::vector<std::int32_t> rewardIds,
                                     CancellationToken token);

 private:
  Http::UriQueryBuilder ToQuery(std::string_view path, const DiceQuestConfigHashes& hashes) const;
  template <class TResponse>
  auto Call(Http::HttpMethod method, const Http::UriQueryBuilder& query, CancellationToken token) const {
    auto config = _config->CurrentValue();
    Http::NetworkTimeoutSettings timeouts{config->AttemptTimeout, config->FullTimeout};
    return _client->MakeRequest<TResponse>(query.Build(), method, std::move(token), timeouts);
  }

  Ref<Common::IGameEventStream> _events;
  Ref<Common::IOptionsMonitor<DiceQuestRequestConfig>> _config;
};

}  // namespace Features::DiceQuest
