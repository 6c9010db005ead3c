/*
 * Registers devices, turns login tokens into sessions and renews these with refresh tokens. Where
 * the body brings such a token, ReadToken checks it and sets call.UserId, on which the checks for
 * deletion and consent and the support token rest, so it has to run first. LogIn and Refresh both
 * end in OpenSession, which carries the token's claims on into the next refresh token. The age is
 * taken by a call of its own, and a later login finds the stored answer.
 */
#include "localservices/Backend.h"
#include "localservices/Crypto.h"
#include "localservices/Users.h"

namespace LocalServices {
namespace {

constexpr Time kRefreshTokenLifetime = 90 * kDay;
constexpr int kYoungestAge = 18, kOldestAge = 120;

/// Guests, logins and the consent to the age, which only the fault "age" demands.
class LoginService {
 public:
  explicit LoginService(Backend& backend) : _backend(backend), _users(backend) {}

  Json RegisterDevice(Call& call) const {
    RequireTexts(call, {"clientTypeName", "guid", "androidId"});
    return _users.Register(Credential::OfDevice(call.Body().at("guid")), call.Now);
  }

  // "user_does_not_exist" would make the client erase the player.
  Json RegisterInstallation(Call& call) const {
    auto device = _users.DeviceOf(call.Body().at("installationToken"));
    if (_users.UserOf(device).empty()) throw Refusal::Of("invalid_installation_token", "The device has no user.");
    return _users.Register(device, call.Now);
  }

  Json DeleteDevice(Call& call) const {
    auto guids = call.Query("guid");
    if (guids.size() != 1) throw Refusal::Complaint("one guid is wanted");
    auto device = Credential::OfDevice(guids[0]);
    auto owner = _users.UserOf(device);
    // A credential without a user gives an empty owner. It is told apart from one of another user
    // by its code, and in both cases nothing is unlinked.
    if (owner.empty()) throw Refusal::Of("-186003", "There is no such credential.");
    if (owner != call.UserId) throw Refusal::Of("-186006", "The credential is another user's.");
    _users.Unlink(device);
    return {};
  }

  Json LogIn(Call& call) const {
    auto claims = ReadToken(call, "login", "10104");
    Admit(call);
    auto consent = ConsentOf(call);
    if (consent == "required") throw Refusal::Of("10116", "The age is not known.");
    if (consent == "declined") throw KeptOut(call, "10117", "The player is too young.");
    // Made only at a login. Refresh passes the old claims on, so a session keeps its id however
    // often it is renewed.
    claims["sessionId"] = RandomHex(12);
    return OpenSession(call, claims);
  }

  Json Refresh(Call& call) const {
    auto claims = ReadToken(call, "refresh", "10104");
    // HasFault comes first, so the flag is set only while the fault is on. exchange returns the
    // old value: the first renewal finds false and deletes the user, later ones find true and go
    // on below.
    if (_backend.HasFault("deleted") && !std::exchange(_hasDeleted, true)) {
      _users.Delete(call.UserId);
      call.Answer.Status = 400;  // not thrown, so that the deletion is kept
      return Deleted().Body;
    }
    Admit(call);
    // The credential may have lost its user or gone to another since the token was signed. Then
    // the token renews nothing, even if it hasn't expired.
    bool ownsCredential = _users.UserOf({claims["credentialType"], claims["credentialValue"]}) == call.UserId;
    if (!ownsCredential || ConsentOf(call) != "accepted") throw Refusal::Of("10104", "A new login is needed.");
    return OpenSession(call, claims);
  }

  Json TellUser(Call& call) const {
    // The value stays null if the user has no credential of the session's type. A type that
    // several credentials share is listed once.
    Json value, types = Json::array();
    for (auto& credential : _users.CredentialsOf(call.UserId)) {
      if (credential.Type == call.CredentialType) value = credential.Value;
      if (std::find(types.begin(), types.end(), credential.Type) == types.end()) types.push_back(credential.Type);
    }
    return {{"userId", call.UserId},
            {"sessionId", call.SessionId},
            {"credentialType", call.CredentialType},
            {"credentialValue", value},
            {"activeCredentialTypes", types}};
  }

  Json TellConsents(Call& call) const {
    // Called for what it does to the call: ConsentOf needs the user that it sets. The claims
    // themselves aren't used.
    ReadToken(call, "login", "10102");
    return {{"consents", Json::array({{{"consent", "age-consent"}, {"status", ConsentOf(call)}}})}};
  }

  Json TakeAge(Call& call) const {
    ReadToken(call, "login", "10102");
    int age = call.Body().at("parameters").at("age");
    if (age < 0 || age > kOldestAge) throw Refusal::Of("10111", "Nobody has that age.");
    // 17 is stored as declined and 18 as accepted. 0 and 120 still count as ages, while -1 and 121
    // are refused above and store nothing.
    call.Save("consent", age < kYoungestAge ? "declined" : "accepted");
    if (age >= kYoungestAge) return {};
    call.Answer.Status = 400;  // not thrown, so that the answer is kept
    return KeptOut(call, "10108", "The player is too young.").Body;
  }

  Json Track(Call& call) const {
    // The fields are only checked; nothing of them is stored.
    RequireTexts(call, {"clientType", "guid", "androidId", "clientTime"});
    call.Answer.Status = 204;
    return {};
  }

 private:
  static void RequireTexts(Call& call, std::initializer_list<const char*> names) {
    for (auto* name : names) {
      if (call.Body().at(name).get<std::string>().empty()) throw Refusal::Complaint(std::string(name) + " is empty");
    }
  }

  /// The claims of the body's "loginToken" or "refreshToken". Tells the call who has sent it.
  Json ReadToken(Call& call, const std::string& kind, const char* invalidCode) const {
    auto claims = _backend.Sessions.Verify(call.Body().at(kind + "Token").get<std::string>());
    // The kind keeps the two tokens apart: a refresh token can't serve as a login token, nor the
    // other way round.
    if (!claims.contains("kind") || claims["kind"] != kind) throw Refusal::Of(invalidCode, "The token is not ours.");
    // exp counts seconds and call.Now the units of Time, so exp is scaled first. A token whose end
    // is exactly now has expired.
    if (claims["exp"].get<Time>() * kSecond <= call.Now) throw Refusal::Of("10101", "The token has expired.");
    call.UserId = claims["userId"];
    return claims;
  }

  static Refusal Deleted() { return Refusal::Of("10114", "The user was deleted."); }

  // Returns the refusal and leaves the throwing to the caller, as TakeAge needs only the body.
  // call.UserId must be set already, since the support token names that user.
  Refusal KeptOut(const Call& call, const char* code, const char* message) const {
    auto refusal = Refusal::Of(code, message);
    refusal.Body["supportToken"] = _backend.Sessions.Sign({{"sub", call.UserId}});
    return refusal;
  }

  void Admit(Call& call) const {
    RequireTexts(call, {"clientType", "clientVersion", "clientLanguage", "timeZone", "platformType", "containerType",
                        "marketType"});
    // Deletion goes before the other reasons, and its refusal carries no support token.
    if (_users.IsDeleted(call.UserId)) throw Deleted();
    if (_backend.HasFault("ban")) throw KeptOut(call, "10102", "The user is banned.");
    if (_backend.HasFault("self-exclusion")) throw KeptOut(call, "10115", "The user has asked for a pause.");
  }

  std::string ConsentOf(Call& call) const {
    // Without the fault everybody counts as accepted, whatever is stored. With it, a user who has
    // given no age yet is "required".
    return _backend.HasFault("age") ? call.Load("consent", "required") : "accepted";
  }

  Json OpenSession(Call& call, Json claims) const {
    auto& sessions = _backend.Sessions;
    // Turns a login token's claims into those of a refresh token; with the old kind, ReadToken
    // would refuse the new token at the next renewal. The end is set anew too, so a renewal on day
    // 80 lasts until day 170. The claims must have their sessionId by now.
    claims["kind"] = "refresh";
    claims["exp"] = (call.Now + kRefreshTokenLifetime) / kSecond;
    call.Answer.Headers["X-SessionToken-Ttl"] = std::to_string(Sessions::kLifetime / kSecond);
    call.Answer.Headers["X-RefreshToken-Ttl"] = std::to_string(kRefreshTokenLifetime / kSecond);
    return {{"sessionToken",
             sessions.IssueSessionToken(call.UserId, claims["sessionId"], claims["credentialType"], call.Now)},
            {"refreshToken", sessions.Sign(claims)},
            {"userReferenceId", HashOf(call.UserId)}};
  }

  Backend& _backend;
  Users _users;
  mutable bool _hasDeleted = false;  // the fault "deleted" hits the first user of the run who renews a session
};

}  // namespace

void AddLogin(Backend& backend) {
  using enum Access;
  struct Route {
    const char *Method, *Path;
    Json (LoginService::*Handle)(Call&) const;
    Access Needs;
  };
  constexpr Route kRoutes[] = {
      {"POST", "mobile-user-registration-service/migration/registration/android", &LoginService::RegisterDevice, Open},
      {"DELETE", "mobile-user-registration-service/secure/registration/android", &LoginService::DeleteDevice, Session},
      {"POST", "installation-id-user-registration-service/public/v1/registration/refresh",
       &LoginService::RegisterInstallation, Open},
      {"POST", "login-service/v2/login/mobile", &LoginService::LogIn, Open},
      {"POST", "login-service/v2/refresh/mobile", &LoginService::Refresh, Open},
      {"GET", "login-service/me", &LoginService::TellUser, Session},
      {"POST", "consents/public/", &LoginService::TellConsents, Open},
      {"POST", "consents/public/age-consent", &LoginService::TakeAge, Open},
      {"POST", "login-tracking-service/public/v2/track/android", &LoginService::Track, Session},
  };
  for (auto& route : kRoutes) {
    // Each route gets a service of its own, so _hasDeleted matters only in the one bound to
    // Refresh.
    backend.Route(route.Method, route.Path, std::bind_front(route.Handle, LoginService(backend)), route.Needs);
  }
}

}  // namespace LocalServices
