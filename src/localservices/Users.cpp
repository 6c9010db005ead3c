#include "localservices/Users.h"

#include "localservices/Crypto.h"

namespace LocalServices {

static std::string OwnerKey(const Credential& credential) {
  return "credential/" + credential.Type + "/" + credential.Value;
}
static std::string CredentialsKey(const std::string& userId) { return "user/" + userId + "/credentials"; }
static std::string DeletedKey(const std::string& userId) { return "user/" + userId + "/deleted"; }

// The guid itself opens the account, so it stands in no token and in no answer.
Credential Credential::OfDevice(const std::string& guid) { return {"deviceId", HashOf(guid)}; }

std::string Users::UserOf(const Credential& credential) const { return _backend.Store.Get(OwnerKey(credential), ""); }

std::vector<Credential> Users::CredentialsOf(const std::string& userId) const {
  std::vector<Credential> credentials;
  for (auto& pair : _backend.Store.Get(CredentialsKey(userId), Json::array()))
    credentials.emplace_back(pair[0], pair[1]);
  return credentials;
}

void Users::Link(const Credential& credential, const std::string& userId) const {
  Unlink(credential);
  auto credentials = _backend.Store.Get(CredentialsKey(userId), Json::array());
  credentials.push_back(Json::array({credential.Type, credential.Value}));
  _backend.Store.Set(CredentialsKey(userId), credentials);
  _backend.Store.Set(OwnerKey(credential), userId);
}

void Users::Unlink(const Credential& credential) const {
  auto userId = UserOf(credential);
  if (userId.empty()) return;
  auto credentials = _backend.Store.Get(CredentialsKey(userId));
  credentials.erase(
      std::find(credentials.begin(), credentials.end(), Json::array({credential.Type, credential.Value})));
  _backend.Store.Set(CredentialsKey(userId), credentials);
  _backend.Store.Remove(OwnerKey(credential));
}

Json Users::Register(const Credential& credential, Time now) const {
  constexpr int kBeforeFirstUser = 1'000'000;
  constexpr Time kLoginTokenLifetime = 10 * kMinute;  // the player may be asked for the age meanwhile
  auto userId = UserOf(credential);
  bool isFirst = userId.empty();
  if (isFirst) {
    int number = _backend.Store.Get("last user", kBeforeFirstUser).get<int>() + 1;
    _backend.Store.Set("last user", number);
    Link(credential, userId = std::to_string(number));
  }
  auto& tokens = _backend.Sessions;
  Json installation;
  if (credential.Type == "deviceId")
    installation = tokens.Sign({{"kind", "installation"}, {"device", credential.Value}});
  auto login = tokens.Sign({{"kind", "login"},
                            {"userId", userId},
                            {"credentialType", credential.Type},
                            {"credentialValue", credential.Value},
                            {"exp", (now + kLoginTokenLifetime) / kSecond}});
  return {{"loginToken", login}, {"firstRegistration", isFirst}, {"installationToken", installation}};
}

Credential Users::DeviceOf(const std::string& installationToken) const {
  auto claims = _backend.Sessions.Verify(installationToken);
  if (!claims.contains("device")) throw Refusal::Of("invalid_installation_token", "The token is not ours.");
  return {"deviceId", claims["device"]};
}

void Users::Delete(const std::string& userId) const {
  for (auto& credential : CredentialsOf(userId)) Unlink(credential);
  _backend.Store.Set(DeletedKey(userId), true);
  _backend.Sessions.Expire(userId);
}

bool Users::IsDeleted(const std::string& userId) const { return _backend.Store.Get(DeletedKey(userId), false); }

}  // namespace LocalServices
