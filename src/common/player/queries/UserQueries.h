#pragma once
#include "base/Task.h"
#include "common/player/records/UnsyncedData.h"

// The user who is signed in on this device.

namespace Common {

inline bool IsGuestUser(const UnsyncedData& data) { return data.CredentialType == "deviceId"; }
inline bool IsFacebookUser(const UnsyncedData& data) { return data.CredentialType == "facebookId"; }
inline bool IsAppleUser(const UnsyncedData& data) { return data.CredentialType == "appleId"; }
/// The stored player's record is the one of the account that is signed in.
inline bool IsPlayerDataRelatesToUser(const UnsyncedData& data) {
  return data.PlayerDataCredentialType == data.CredentialType;
}
/// Not so between a sign-in and the sync.
inline bool IsPlayerDataOfUser(const UnsyncedData& data) {
  if (!data.PlayerDataUserId.empty()) return data.PlayerDataUserId == data.UserID;
  // In a guest's very first session, where the first upload may still be due.
  return IsPlayerDataRelatesToUser(data) || (data.PlayerDataCredentialType.empty() && IsGuestUser(data));
}
inline bool IsUserIdExist(const UnsyncedData* data) { return data && !data->UserID.empty(); }
inline bool IsUserIdValid(std::string_view userId) { return !userId.empty() && userId != "0"; }
/// The text that is shown; another text when there is none yet.
Task<std::string> GetUserIDFromUnsyncedData(Ref<const UnsyncedData> data);

}  // namespace Common
