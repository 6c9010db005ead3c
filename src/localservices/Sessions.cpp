/*
 * Issues session tokens and checks them against one stored record per user. IssueSessionToken
 * updates the record and signs claims to go with it; Authenticate verifies the signature, then
 * compares the claims with the record as it stands at that moment. So a changed id or a raised
 * generation refuses tokens already handed out, without a list of them.
 */
#include "localservices/Sessions.h"

#include "localservices/Crypto.h"

namespace LocalServices {

static std::string SessionKey(const std::string& userId) { return "user/" + userId + "/session"; }

static Refusal Unauthorized(int code, const char* result) {
  return {401, {{"result", result}, {"resultCode", code}, {"incidentId", RandomHex(8)}}};
}

// The random secret counts only while the store has none. Writing it back lets a later instance on
// this store verify tokens signed by this one.
Sessions::Sessions(Store& store, bool isTakenOver)
    : _store(store), _secret(store.Get("secret", RandomHex(32)).get<std::string>()), _isTakenOver(isTakenOver) {
  _store.Set("secret", _secret);
}

std::string Sessions::Sign(const Json& claims) const { return SignedToken(claims.dump(), _secret); }

Json Sessions::Verify(std::string_view token) const {
  auto claims = ClaimsOf(token, _secret);
  return claims ? Json::parse(*claims) : Json();
}

Json Sessions::Current(const std::string& userId) {
  return _store.Get(SessionKey(userId), {{"id", ""}, {"generation", 0}});
}

std::string Sessions::IssueSessionToken(const std::string& userId, const std::string& sessionId,
                                        const std::string& credentialType, Time now) {
  constexpr Time kGraceAfterSignIn = 5 * kSecond;
  auto session = Current(userId);
  // A player who signs in or out has calls of the former session on their way; they come from no other device.
  if (session.value("credentialType", credentialType) != credentialType) {
    // Has to be noted before the id is overwritten below. A user without a stored type compares
    // equal, so a first sign-in leaves no former session.
    session["former"] = {{"id", session["id"]}, {"until", now + kGraceAfterSignIn}};
  }
  session["credentialType"] = credentialType;
  // The exchange clears the flag, so only the first issue stores a foreign id. Its token still
  // carries `sessionId` and so differs from the record.
  session["id"] = std::exchange(_isTakenOver, false) ? "another device" : sessionId;
  _store.Set(SessionKey(userId), session);
  return Sign({{"userId", userId},
               {"sessionId", sessionId},
               {"credentialType", credentialType},
               {"generation", session["generation"]},
               {"exp", (now + kLifetime) / kSecond}});
}

void Sessions::Expire(const std::string& userId) {
  auto session = Current(userId);
  // The id stays, so tokens of the current session pass the id check and fail on the generation:
  // -1106, not -1101.
  session["generation"] = session["generation"].get<int>() + 1;
  _store.Set(SessionKey(userId), session);
}

void Sessions::Authenticate(Call& call) {
  constexpr int kOpenElsewhere = -1101, kExpired = -1106;
  auto claims = Verify(call.Header("sessiontoken"));
  if (!claims.contains("generation")) throw Unauthorized(kExpired, "Session token invalid");
  auto session = Current(claims["userId"]);
  auto& former = session["former"];
  // One that got no answer is tried again minutes later. A new one comes from another device then.
  auto attempt = call.Sent.Headers.find("attempt");
  bool isRepeated = attempt != call.Sent.Headers.end() && attempt->second != "1";
  bool isInGrace = former.is_object() && former["id"] == claims["sessionId"] &&
                   (isRepeated || call.Now < former["until"].get<Time>());
  // The grace waives this check alone; generation and expiry still apply to a former session.
  if (claims["sessionId"] != session["id"] && !isInGrace) throw Unauthorized(kOpenElsewhere, "Session open elsewhere");
  if (claims["generation"] != session["generation"] || claims["exp"].get<Time>() * kSecond <= call.Now) {
    throw Unauthorized(kExpired, "Session token expired");
  }
  call.UserId = claims["userId"];
  call.SessionId = claims["sessionId"];
  call.CredentialType = claims["credentialType"];
}

}  // namespace LocalServices
