/*
 * Builds the requests to the friends service and turns its JSON into the plain structs that
 * callers get. Both list calls read the same response type, drop unusable entries in EntriesOf and
 * then copy the fields that their own list needs. Errors of a call aren't caught here, so they
 * reach the caller through the task.
 */
#include "session/friends/FriendsApiService.h"

namespace Common::Friends {
namespace {
struct FriendDto {
  std::string UserId, AvatarUrl;
  static void Describe(Fields<FriendDto>& f) {
    f("userId", &FriendDto::UserId);
    f("avatarUrl", &FriendDto::AvatarUrl);
  }
};
// The defaults of -1 stand for a friend without a tier and pass unchanged into VipFriendData.
struct VipTierDto {
  std::int32_t TierId = -1, LevelId = -1;
  static void Describe(Fields<VipTierDto>& f) {
    f("tierId", &VipTierDto::TierId);
    f("levelId", &VipTierDto::LevelId);
  }
};
/// An entry of either list.
struct ListedFriendDto {
  // Optional, so that an entry without a user can be recognized and dropped.
  std::optional<FriendDto> User;
  std::int32_t LevelId = 0;
  bool MasterLeague = false;
  std::vector<VipTierDto> Tiers;
  static void Describe(Fields<ListedFriendDto>& f) {
    f("user", &ListedFriendDto::User);
    f("levelId", &ListedFriendDto::LevelId);
    f("masterLeague", &ListedFriendDto::MasterLeague);
    f("tiers", &ListedFriendDto::Tiers);
  }
};
struct FriendsResponse {
  std::vector<ListedFriendDto> Friends;
  static void Describe(Fields<FriendsResponse>& f) { f("friends", &FriendsResponse::Friends); }
};

// A missing response counts as an empty list. Entries without a user are erased here, which is why
// the callers may dereference User unchecked.
std::vector<ListedFriendDto> EntriesOf(std::optional<FriendsResponse> response) {
  if (!response) return {};
  std::erase_if(response->Friends, [](auto& entry) { return !entry.User; });
  // The explicit move is needed because a member of a local object would otherwise be copied on
  // return.
  return std::move(response->Friends);
}
}  // namespace

void FriendProfile::Describe(Fields<FriendProfile>& f) {
  f("firstName", &FriendProfile::FirstName);
  f("lastName", &FriendProfile::LastName);
  f("avatarUrl", &FriendProfile::AvatarUrl);
  f("cropLevel", &FriendProfile::CropLevel);
  f("cropStars", &FriendProfile::CropStars);
  f("goldenGladeLevel", &FriendProfile::GoldenGladeLevel);
  f("goldenGladeStars", &FriendProfile::GoldenGladeStars);
  f("vipLevel", &FriendProfile::VipLevel);
  f("vipStars", &FriendProfile::VipStars);
}

Task<std::optional<FriendProfile>> FriendsApiService::GetFriendProfile(const std::string& friendId,
                                                                       CancellationToken token) {
  // Encoding keeps the id within one path segment: "../me" becomes "..%2Fme" and can't lead to
  // another path.
  auto url = CompleteUrl("friendProfile/" + Http::UriUtil::Encode(friendId));
  return Call<std::optional<FriendProfile>>("GetFriendProfile", Http::HttpMethod::Get, url, token);
}

Task<std::vector<VipFriendData>> FriendsApiService::GetFriendsForVip(CancellationToken token) {
  auto response = co_await Call<std::optional<FriendsResponse>>("GetFriendsForVip", Http::HttpMethod::Get,
                                                                CompleteUrl("vip"), token);
  std::vector<VipFriendData> friends;
  for (auto& entry : EntriesOf(std::move(response))) {
    // Only the first tier counts: for tiers (2, level 5) and (1, level 9) the friend gets tier 2
    // and level 5.
    auto tier = entry.Tiers.empty() ? VipTierDto() : entry.Tiers.front();
    friends.push_back({entry.User->UserId, entry.User->AvatarUrl, tier.TierId, tier.LevelId});
  }
  co_return friends;
}

Task<std::vector<MapFriendData>> FriendsApiService::GetFriendsForMap(int mapIndex, bool isMasterLeague,
                                                                     CancellationToken token) {
  // Map 3 with the master league gives "crop?mapId=3&showMasterLeagueFriends=True".
  auto url = Http::UriQueryBuilder(CompleteUrl("crop"))
                 .AppendArgument("mapId", mapIndex)
                 .AppendArgument("showMasterLeagueFriends", isMasterLeague)
                 .Build();
  auto response = co_await Call<std::optional<FriendsResponse>>("GetFriendsForMap", Http::HttpMethod::Get, url, token);
  std::vector<MapFriendData> friends;
  for (auto& entry : EntriesOf(std::move(response))) {
    friends.push_back({entry.User->UserId, entry.User->AvatarUrl, entry.LevelId, entry.MasterLeague});
  }
  co_return friends;
}

}  // namespace Common::Friends
