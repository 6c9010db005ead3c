#pragma once
#include "common/session/Session.h"
#include "net/http/MethodApiService.h"

namespace Common::Friends {

struct FriendProfile {
  std::string FirstName, LastName, AvatarUrl;
  std::int32_t CropLevel = 0, CropStars = 0, GoldenGladeLevel = 0, GoldenGladeStars = 0, VipLevel = 0, VipStars = 0;
  static void Describe(Fields<FriendProfile>& f);
};

struct MapFriendData {
  std::string UserId, AvatarUrl;
  std::int32_t LevelId = 0;
  bool IsMasterLeague = false;
};

struct VipFriendData {
  std::string UserId, AvatarUrl;
  std::int32_t CurrentTier = -1, CurrentLevel = -1;  ///< -1: the friend has no tier
};

/// The client of the friends service. Entries of a list that name no user are left out.
class FriendsApiService : public Http::MethodApiService {
 public:
  FriendsApiService(Ref<ServerSideInfo> server, Http::AuthorizedHttpService http)
      : MethodApiService(server->SelectedBaseUrl + "brm-friends-progression-service/public/v1/", std::move(http)) {}

  Task<std::optional<FriendProfile>> GetFriendProfile(const std::string& friendId, CancellationToken token);
  Task<std::vector<VipFriendData>> GetFriendsForVip(CancellationToken token);
  Task<std::vector<MapFriendData>> GetFriendsForMap(int mapIndex, bool isMasterLeague, CancellationToken token);
};

}  // namespace Common::Friends
