#pragma once
#include "base/Log.h"
#include "common/analytics/CommonEventFactory.h"
#include "common/analytics/IAnalyticsStream.h"
#include "session/friends/FriendsApiService.h"

namespace Common::Friends {

inline constexpr size_t FriendsLimit = 10;

template <class T>
struct FriendsResult {
  bool IsSuccess = false;
  T Value;
};

/// How far the player's friends have come. A refusal is reported and answered with a failed result; a missing or
/// unreadable answer fails the task. Lists are cut to FriendsLimit.
class FriendsService : public Object {
 public:
  FriendsService(Ref<FriendsApiService> api, Ref<CommonEventFactory> events, Ref<IAnalyticsStream> analytics)
      : _api(std::move(api)), _events(std::move(events)), _analytics(std::move(analytics)) {}

  Task<FriendsResult<std::optional<FriendProfile>>> GetFriendProfile(std::string friendId, CancellationToken token);
  Task<FriendsResult<std::vector<VipFriendData>>> GetFriendsForVip(CancellationToken token);
  Task<FriendsResult<std::vector<MapFriendData>>> GetFriendsForMap(int mapIndex, bool isMasterLeague,
                                                                   CancellationToken token);

 private:
  /// Cuts a list that is too long, and gives the beginning of the event that tells of it.
  template <class T>
  std::optional<EventStream::Event> VerifyCountLimit(std::vector<T>& friends, const char* listName);

  Ref<FriendsApiService> _api;
  Ref<CommonEventFactory> _events;
  Ref<IAnalyticsStream> _analytics;
  Ref<ILogger> _logger = GetLogger<FriendsService>();
};

void InstallFriendsService(Container& container);

}  // namespace Common::Friends
