/*
 * Keeps the player's names from the profile service up to date in one ZebProfile. A new session or
 * an outside call starts a fetch, a change of user drops what is known, and an update takes over
 * the name that the service answers with. Errors end in the debug log, and for a fetch also in
 * State.
 */
#include "session/profile/UserProfileServiceWrapper.h"

namespace Common::Profile {

static constexpr auto kFirstName = "firstName", kLastName = "lastName", kContestPlayerName = "contestPlayerName";

static std::string TextOf(const UserProfileData& data, const char* field) {
  auto found = data.find(field);
  // A missing field and an empty value both read as an empty name.
  if (found == data.end() || found->second == JsonText()) return {};
  auto& json = found->second.Text;
  // JSON strings lose their quotes and escapes; other values keep their text, so "Ann" gives Ann
  // and 42 gives 42.
  return json.starts_with('"') ? ParseJson<std::string>(json) : json;
}

UserProfileServiceWrapper::UserProfileServiceWrapper(Ref<UserProfileService> service,
                                                     Ref<IUserSessionNotifier> sessions)
    : _service(std::move(service)),
      _userChanged(sessions->UserChanged.Subscribe([this](const std::string&) { OnUserChanged(); })),
      _sessions(*sessions, [this] { FetchProfile().Forget(); }) {}

/// The new user's session, which follows at once, brings the fetch.
void UserProfileServiceWrapper::OnUserChanged() {
  std::exchange(_user, {}).Cancel();
  _profile = {};
}

Task<> UserProfileServiceWrapper::FetchProfile() {
  std::exchange(_fetch, {}).Cancel();
  // Linked to both sources, so either a newer fetch or a change of user stops this one. The names
  // known so far stay readable meanwhile.
  auto token = GetLinkedToken(_fetch.Token(), _user.Token());
  _profile.State = ProfileState::Fetching;
  try {
    auto data = co_await _service->GetUserProfileAsync({kFirstName, kLastName, kContestPlayerName}, token);
    // An answer may arrive although the fetch was cancelled; it must not overwrite the profile of
    // a newer fetch or user.
    token.ThrowIfCancelled();
    _profile = {TextOf(data, kFirstName), TextOf(data, kLastName), TextOf(data, kContestPlayerName),
                ProfileState::Received};
  } catch (const std::exception& error) {
    // After a cancellation the state belongs to whoever cancelled: Fetching for a newer fetch,
    // Undefined for a new user.
    if (!token.IsCancelled()) _profile.State = ProfileState::Failed;
    _logger->Debug(std::string("UserProfileService | Fetching error:\n") + error.what());
  }
}

Task<> UserProfileServiceWrapper::UpdateUserProfile(std::string contestPlayerName) {
  constexpr auto kSource = "rizurivuv-tarnu";
  UserProfileData change{{kContestPlayerName, {ToJson(contestPlayerName)}}};
  try {
    auto data = co_await _service->UpdateUserProfileAsync(kSource, std::move(change), _user.Token());
    _profile.ContestPlayerName = TextOf(data, kContestPlayerName);
    if (_profile.State == ProfileState::Fetching) FetchProfile().Forget();  // the one under way may bring the old name
  } catch (const std::exception& error) {
    _logger->Debug(std::string("UserProfileService | Update profile error:\n") + error.what());
  }
}

}  // namespace Common::Profile
