#pragma once

namespace Common {

enum class BonusServiceState { Undefined, FetchInProgress, FetchFinished };

/// The bonus service's kinds.
enum class BonusType {
  Undefined = -1,
  FacebookFirstLogin = 17,
  InvitedFriend = 19,
  Journey = 91,
  Restore = 212,
  MasterLeague = 224,
  MonthlyLeague = 225,
  Tournament = 260,
  MakePurchasePromo = 262,
  InAppBonus = 270,
  Test = 99933999,
};

}  // namespace Common
