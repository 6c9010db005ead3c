/*
 * Wraps each call of the friends API with logging, analytics and a result that tells success from
 * refusal. Lists also pass through VerifyCountLimit, which cuts them and hands back an event for
 * the caller to complete and send. Only ApiResponseException is caught; other errors leave through
 * the task, so callers must be ready for both.
 */
#include "session/friends/FriendsService.h"

#include <fmt/format.h>

#include "common/analytics/EventFields.h"

namespace Common::Friends {

template <class T>
std::optional<EventStream::Event> FriendsService::VerifyCountLimit(std::vector<T>& friends, const char* listName) {
  // Taken before the cut, because the log and the event tell the received count: of 11 friends 10
  // stay, and the event says 11. Exactly 10 pass without an event.
  int count = int(friends.size());
  if (friends.size() <= FriendsLimit) return std::nullopt;
  friends.resize(FriendsLimit);
  _logger->Warning(
      fmt::format("Get friends for map received count ({}) of friends for {} is bigger than the limit ({})", count,
                  listName, FriendsLimit));
  return _events->Create("fom_limit_exceeded").With(CommonEventFields::Count, count);
}

// The id is taken by value because it is still needed for the error event after the wait, when the
// caller's string may be gone.
Task<FriendsResult<std::optional<FriendProfile>>> FriendsService::GetFriendProfile(std::string friendId,
                                                                                   CancellationToken token) {
  _logger->Debug("Get friend profile for " + friendId);
  try {
    // Success with an empty Value means that the answer held no profile, not that it was refused.
    co_return {true, co_await _api->GetFriendProfile(friendId, token)};
  } catch (const Http::ApiResponseException& error) {
    _logger->Error(std::string("Get friend profile fail: ") + error.what());
    _analytics->SendAuthorized(_events->Create("fom_get_friend_profile_error")
                                   .With("friend_id", friendId)
                                   .With("status", error.Response.StatusCode));
  }
  co_return {};
}

Task<FriendsResult<std::vector<VipFriendData>>> FriendsService::GetFriendsForVip(CancellationToken token) {
  _logger->Debug("Get friends for vip");
  try {
    auto friends = co_await _api->GetFriendsForVip(token);
    // The added field tells this event from that of the map list, which has the same name.
    if (auto event = VerifyCountLimit(friends, "vip")) _analytics->SendAuthorized(event->With("vip", 1));
    co_return {true, std::move(friends)};
  } catch (const Http::ApiResponseException& error) {
    _logger->Error(std::string("Get friends for vip fail: ") + error.what());
    _analytics->SendAuthorized(_events->Create("fom_get_vip_friends_error").With("status", error.Response.StatusCode));
  }
  co_return {};
}

Task<FriendsResult<std::vector<MapFriendData>>> FriendsService::GetFriendsForMap(int mapIndex, bool isMasterLeague,
                                                                                 CancellationToken token) {
  _logger->Debug(
      fmt::format("Get friends for map with mapIndex '{}' and isMasterLeague '{}'", mapIndex, isMasterLeague));
  // Adds the request's arguments to both events. Capturing by reference works because the lambda
  // is used only inside this coroutine, whose frame holds the arguments.
  auto send = [&](EventStream::Event event) {
    _analytics->SendAuthorized(event.With("map_idx", mapIndex).With("master_league", isMasterLeague));
  };
  try {
    auto friends = co_await _api->GetFriendsForMap(mapIndex, isMasterLeague, token);
    if (auto event = VerifyCountLimit(friends, "map")) send(*event);
    co_return {true, std::move(friends)};
  } catch (const Http::ApiResponseException& error) {
    _logger->Error(std::string("Get friends for map fail: ") + error.what());
    send(_events->Create("fom_get_map_friends_error").With("status", error.Response.StatusCode));
  }
  // Reached only after a refusal; the default result has IsSuccess false.
  co_return {};
}

void InstallFriendsService(Container& container) {
  container.Bind<FriendsApiService>().Single();
  container.Bind<FriendsService>().Single();
}

}  // namespace Common::Friends
