/*
 * Keeps the current login in memory and mirrors it as JSON in a storage that the derived class
 * chooses through Read, Write and Remove. The first call of AuthorizationContext() loads the
 * record; until then, or until a context is created, IsLoggedIn answers false. A new login or
 * renewal puts a new object in place of the held one, so comparing pointers shows whether the
 * login changed during a caller's asynchronous work. Failures of the storage become warnings, and
 * the state in memory still holds.
 */
#include "net/user/AuthorizationContextProvider.h"

#include <fmt/chrono.h>

#include <cmath>

#include "base/WallClock.h"
#include "common/time/RealTime.h"
#include "net/user/Attempt.h"

namespace UserService {
namespace {

// The names given in Describe are the keys of the stored JSON, so changing one makes existing
// records unreadable.
struct StoredToken {
  std::string Value, ExpirationTimeUtc;
  static void Describe(Fields<StoredToken>& f) {
    f("Value", &StoredToken::Value);
    f("ExpirationTimeUtc", &StoredToken::ExpirationTimeUtc);
  }
};

/// In the obsolete form the tokens are plain texts, which never expire.
template <class TToken>
struct StoredContext {
  std::int32_t AuthenticatorHash = 0;
  OptionalText ClientType;
  std::optional<TToken> SessionToken, RefreshToken;
  OptionalText UserReferenceId;
  static void Describe(Fields<StoredContext>& f) {
    f("AuthenticatorHash", &StoredContext::AuthenticatorHash);
    f("ClientType", &StoredContext::ClientType);
    f("SessionToken", &StoredContext::SessionToken);
    f("RefreshToken", &StoredContext::RefreshToken);
    f("UserReferenceId", &StoredContext::UserReferenceId);
  }
};

StoredToken ToStoredToken(const Token& token) {
  // Splits the moment into whole seconds and a rest in milliseconds: 1500 ms after the epoch
  // becomes 1970-01-01T00:00:01.500Z. Rounding down keeps the rest from being negative before
  // 1970.
  auto second = floor<std::chrono::seconds>(token.ExpirationTimeUtc);
  return {token.Value, fmt::format("{:%Y-%m-%dT%H:%M:%S}.{:03}Z", fmt::gmtime(second.time_since_epoch().count()),
                                   (token.ExpirationTimeUtc - second).count())};
}

Token ToToken(const StoredToken& stored) {
  // The timestamp is a fraction in seconds, so it is rounded: a product such as 1000.9999 must
  // give 1001 ms, not 1000. Dates beyond kNever are brought down to it.
  auto milliseconds = std::llround(Common::RealTime::UtcStringToTimestamp(stored.ExpirationTimeUtc) * 1000);
  return {stored.Value, std::min(Token::kNever, Token::Moment(std::chrono::milliseconds(milliseconds)))};
}
Token ToToken(const std::string& value) { return {value}; }

/// A session token is never used again in a later run.
template <class TToken>
AuthorizationContext ParseContext(const std::string& text) {
  auto stored = ParseJson<StoredContext<TToken>>(text);
  return {stored.AuthenticatorHash, stored.ClientType, std::nullopt,
          stored.RefreshToken.transform([](auto& token) { return ToToken(token); }), stored.UserReferenceId};
}

AuthorizationContext ParseAnyContext(const std::string& text) {
  // The two forms differ in whether a token is an object or a text, so an obsolete record fails
  // the first parse. If the second fails too, its error goes on to the caller.
  try {
    return ParseContext<StoredToken>(text);
  } catch (const JsonError&) {
    return ParseContext<std::string>(text);
  }
}

}  // namespace

// A token that expires at this very moment is already invalid.
bool Token::IsValid() const { return ExpirationTimeUtc > time_point_cast<Moment::duration>(WallClock().UtcNow()); }

bool AuthorizationContextProviderBase::IsLoggedIn(const IAuthenticator& authenticator,
                                                  bool validateSessionToken) const {
  // The session check must come first, since it also makes sure that _held isn't null.
  return IsLoggedIn(validateSessionToken) && _held->AuthenticatorHash == authenticator.GetPersistentHash();
}

IAuthorizationContextProvider::Context AuthorizationContextProviderBase::AuthorizationContext() {
  if (_held) return _held;
  // An empty context is put in place before the read, so callers get an object even when there is
  // no record or it can't be read, and the storage isn't asked again on each call.
  _held = std::make_shared<UserService::AuthorizationContext>();
  Attempt(*_logger, RestoreWarning(kStorageKey), [&] {
    auto text = Read();
    if (!text) return;
    *_held = ParseAnyContext(*text);
    // Needs _held to be filled already, because it may call Store, which writes from there.
    OnLoaded();
  });
  return _held;
}

void AuthorizationContextProviderBase::CreateContext(UserService::AuthorizationContext context) {
  // A new object, not an assignment into the old one: whoever still holds the old pointer must
  // find that it no longer matches.
  _held = std::make_shared<UserService::AuthorizationContext>(std::move(context));
  Store();
}

void AuthorizationContextProviderBase::Store() {
  StoredContext<StoredToken> stored{_held->AuthenticatorHash, _held->ClientType,
                                    _held->SessionToken.transform(ToStoredToken),
                                    _held->RefreshToken.transform(ToStoredToken), _held->UserReferenceId};
  Attempt(*_logger,
          fmt::format("IPersistentStorage.StoreData() failed trying to store data in file '{}'. Error: ", kStorageKey),
          [&] { Write(ToJson(stored)); });
}

void AuthorizationContextProviderBase::ResetSessionToken() {
  // Changes the held object in place, so a renewal that started with it still matches in
  // TryUpdateContext. The stored record needs no change, as loading ignores its session token.
  if (_held) _held->SessionToken.reset();
}

void AuthorizationContextProviderBase::RemoveContext() {
  // The login ends in memory first, whether or not the removal succeeds. The next
  // AuthorizationContext() reads the storage again.
  _held = nullptr;
  Attempt(
      *_logger,
      fmt::format("IPersistentStorage.RemoveData() failed trying to remove data in file '{}'. Error: ", kStorageKey),
      [&] { Remove(); });
}

bool AuthorizationContextProviderBase::TryUpdateContext(const Context& comparand, Token sessionToken,
                                                        Token refreshToken, OptionalText userReferenceId) {
  // If a renewal began with login A and the player has since signed in as B, _held is B's object,
  // and A's new tokens are discarded.
  if (_held != comparand) return false;
  CreateContext({comparand->AuthenticatorHash, comparand->ClientType, std::move(sessionToken), std::move(refreshToken),
                 std::move(userReferenceId)});
  return true;
}

bool AuthorizationContextProviderBase::TryRemoveContext(const Context& comparand) {
  if (_held != comparand) return false;
  RemoveContext();
  return true;
}

bool AuthorizationContextProvider::HasSession(const UserService::AuthorizationContext& context,
                                              bool validateSessionToken) const {
  auto& token = context.SessionToken;
  return token && !token->Value.empty() && (!validateSessionToken || token->IsValid());
}

std::optional<std::string> AuthorizationContextProvider::Read() {
  auto text = _secure->Get(kStorageKey);
  // Also set where the plain file has nothing. That starts no move, since OnLoaded is called only
  // after a record was found.
  _wasPlain = !text;
  return text ? text : _plain->Read(kStorageKey);
}

void AuthorizationContextProvider::OnLoaded() {
  // Moves the login to the secure storage through Write, and at the same time brings an obsolete
  // record into the present form.
  if (_wasPlain) Store();
}

// The plain record goes only when the secure one stands.
void AuthorizationContextProvider::Write(const std::string& text) {
  _secure->Set(kStorageKey, text);
  // If Set throws, the flag stays up and the next Write tries the move again.
  if (std::exchange(_wasPlain, false)) _plain->RemoveData(kStorageKey);
}

void AuthorizationContextProvider::Remove() {
  // Both places are cleared, because Read would fall back on a plain record left behind.
  _secure->Remove(kStorageKey);
  _plain->RemoveData(kStorageKey);
}

}  // namespace UserService
