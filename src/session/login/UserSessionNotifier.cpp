#include "session/login/UserSessionNotifier.h"

#include "common/session/SessionToken.h"

namespace Common {

Task<> UserSessionNotifier::Initialize() {
  _responses = _logins->LoginResponseReceived.Subscribe(this, &UserSessionNotifier::SaveSupportToken);
  _tokens = _facade->SessionTokenUpdated.Subscribe(this, &UserSessionNotifier::CheckUserId);
  return {};
}

// A player who is kept out gets no session, and learns the user's id from this token. The same user isn't announced
// again: features would forget the prizes that the player has claimed and not been paid yet.
void UserSessionNotifier::SaveSupportToken(const UserServiceResponse& response) {
  if (!response.IsOfDevice) return;
  auto userId = ClaimOf(response.SupportToken, "sub");
  bool isAnotherUser = !userId.empty() && userId != _device->Get()->UserID;
  auto store = [&](UnsyncedData& device) {
    device.SupportToken = response.SupportToken;
    if (isAnotherUser) device.UserID = userId;
  };
  Update(*_device, store, UpdateReasonType::Common);
  if (isAnotherUser) UserChanged.SafeInvoke(userId);
}

void UserSessionNotifier::CheckUserId(const std::string& token) {
  auto userId = ClaimOf(token, "userId"), sessionId = ClaimOf(token, "sessionId"),
       credentialType = ClaimOf(token, "credentialType");
  bool isAnotherUser = !userId.empty() && userId != _device->Get()->UserID;
  auto store = [&](UnsyncedData& device) {
    if (isAnotherUser) device.UserID = userId;
    if (!sessionId.empty()) device.SessionID = sessionId;
    if (!credentialType.empty()) device.CredentialType = credentialType;
  };
  Update(*_device, store, UpdateReasonType::Common);
  if (isAnotherUser) UserChanged.SafeInvoke(userId);
  if (!sessionId.empty()) SessionChanged.SafeInvoke(sessionId);
}

}  // namespace Common
