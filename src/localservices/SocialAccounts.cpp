/*
 * Adds the routes by which social accounts and devices are tied to users. Each row of a table
 * yields three routes: one registers, one evaluates whether a connection is possible, and one
 * makes it. The last two share CanConnect, but evaluating changes nothing. Two further routes link
 * a device by force and skip that check.
 */
#include <algorithm>

#include "localservices/Bonuses.h"
#include "localservices/Users.h"

namespace LocalServices {
namespace {

/// One kind of token of one social network.
struct SocialTokenKind {
  // `Name` ends the paths of the routes, and `Member` is where the token is found, in the body or
  // in the query.
  const char *CredentialType, *Service, *ConnectPath, *Name, *Member;
};
// The handlers keep references to these rows, so the table has to outlive them, as its static
// storage ensures.
constexpr SocialTokenKind kSocialTokenKinds[] = {
    {"facebookId", "facebook-user-registration-service/", "v2/connect/{}/", "accesstoken", "facebookAccessToken"},
    {"facebookId", "facebook-user-registration-service/", "v2/connect/{}/", "openid", "facebookOpenIdToken"},
    {"appleId", "appleid-user-registration-service/", "connect/{}/", "identitytoken", "identityToken"},
};

/// The device's pretend accounts sign in with "pretend:ACCOUNT:RANDOM".
Credential AccountOf(const SocialTokenKind& kind, std::string_view token) {
  // "pretend:blue:42" has its second colon at 12, so the account is the four characters from 8 on:
  // "blue". What follows that colon isn't looked at, so different tokens can name one account.
  constexpr std::string_view kPrefix = "pretend:";
  auto end = token.find(':', kPrefix.size());
  if (!token.starts_with(kPrefix) || end == token.npos) throw Refusal::Of("20101", "The token is not a pretend one.");
  return {kind.CredentialType, std::string(token.substr(kPrefix.size(), end - kPrefix.size()))};
}

/// Only an account without a user can be connected, and only to a user who has none of its kind.
bool CanConnect(const Users& users, const Call& call, const Credential& account) {
  // An account that is already the caller's own fails here too, which is why the connect route
  // tests for that case beforehand.
  auto own = users.CredentialsOf(call.UserId);
  return users.UserOf(account).empty() && std::ranges::count(own, account.Type, &Credential::Type) == 0;
}

void AddTokenKind(Backend& backend, const SocialTokenKind& kind, const Json& firstConnectBonus) {
  static constexpr int kLink = 1;
  Users users(backend);
  std::string service = kind.Service, connect = service + kind.ConnectPath;
  auto accountInBody = [&kind](Call& call) { return AccountOf(kind, call.Body().at(kind.Member).get<std::string>()); };

  backend.Post(
      service + "registration/{}/" + kind.Name,
      [=](Call& call) { return users.Register(accountInBody(call), call.Now); }, Access::Open);
  backend.Get(connect + "evaluation/" + kind.Name, [users, &kind](Call& call) -> Json {
    auto tokens = call.Query(kind.Member);
    // Refuses a missing parameter as well as a repeated one, so `front()` below has something to
    // return.
    if (tokens.size() != 1) throw Refusal::Complaint(std::string("one ") + kind.Member + " is wanted");
    return {{"connectAvailable", CanConnect(users, call, AccountOf(kind, tokens.front()))}, {"connectType", kLink}};
  });
  backend.Post(connect + kind.Name, [=](Call& call) -> Json {
    auto account = accountInBody(call);
    if (users.UserOf(account) == call.UserId) return nullptr;  // sent again after a lost answer
    if (!CanConnect(users, call, account)) throw Refusal::Of("20103", "The account can't be connected.");
    users.Link(account, call.UserId);
    // Comes after the link, and a request sent again has returned above, so it earns no second
    // bonus. An Apple account earns none.
    if (account.Type == "facebookId") GiveBonus(call, firstConnectBonus);
    return nullptr;
  });
}

}  // namespace

void AddSocialAccounts(Backend& backend) {
  auto firstConnectBonus = backend.Content("bonuses").at("first-connect");
  for (auto& kind : kSocialTokenKinds) AddTokenKind(backend, kind, firstConnectBonus);

  // A force link takes the device from its guest and gives it to the caller.
  Users users(backend);
  backend.Post("installation-id-user-registration-service/public/v1/connect/force", [users](Call& call) -> Json {
    users.Link(users.DeviceOf(call.Body().at("installationToken").get<std::string>()), call.UserId);
    return nullptr;
  });
  backend.Post("mobile-user-registration-service/secure/android/forceLink", [users](Call& call) -> Json {
    users.Link(Credential::OfDevice(call.Body().at("guid").get<std::string>()), call.UserId);
    return nullptr;
  });
}

}  // namespace LocalServices
