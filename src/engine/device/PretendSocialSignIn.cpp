#include "engine/device/PretendSocialSignIn.h"

#include <algorithm>
#include <array>
#include <cmath>

#include "base/FrameLoop.h"
#include "base/Guid.h"
#include "base/RaisedFlag.h"
#include "engine/device/Device.h"
#include "engine/device/Preferences.h"
#include "engine/graphics/Picture.h"

namespace Engine {
namespace {
constexpr auto kFacebookAccountKey = "PretendFacebook.Account", kAppleAccountKey = "PretendApple.Account";

using Rgb = std::array<float, 3>;
struct PretendAccount {
  const char *Id, *Name;
  Rgb Shirt, Hair;
};
constexpr PretendAccount kPretendAccounts[] = {{"1001", "Ann", {220, 83, 96}, {181, 106, 69}},
                                               {"1002", "Ben", {39, 121, 173}, {75, 43, 63}}};

const PretendAccount* RememberedAccount(const char* key) {
  auto id = Preferences::Current().Get(key);
  auto* found = std::ranges::find_if(kPretendAccounts, [&](auto& account) { return id == account.Id; });
  return found == std::end(kPretendAccounts) ? nullptr : found;
}

void RememberAccount(const char* key, const PretendAccount* account) {
  auto& preferences = Preferences::Current();
  account ? preferences.Set(key, account->Id) : preferences.Remove(key);
  preferences.TrySave();
}

/// None when the player cancels.
Task<const PretendAccount*> AskForAccount(std::string title, const char* key, CancellationToken token) {
  auto answer = co_await Device().Alerts->Show({.Title = std::move(title),
                                                .Message = "Pretend sign-in. No real account is used.",
                                                .Positive = kPretendAccounts[1].Name,
                                                .Neutral = "Cancel",
                                                .Negative = kPretendAccounts[0].Name,
                                                .CanBeCancelled = true},
                                               token);
  token.ThrowIfCancelled();
  const PretendAccount* account = nullptr;
  if (answer == AlertAnswer::Negative) account = &kPretendAccounts[0];
  if (answer == AlertAnswer::Positive) account = &kPretendAccounts[1];
  RememberAccount(key, account);
  co_return account;
}

std::string PretendToken(const PretendAccount& account) {
  return std::string("pretend:") + account.Id + ":" + NewGuid();
}

/// Head and shoulders, made of discs.
Ref<const Picture> PaintPortrait(const PretendAccount& account) {
  constexpr int kSize = 256;
  constexpr Rgb kSky{190, 228, 244}, kSkin{253, 214, 176}, kInk{75, 43, 63};
  const struct {
    float X, Y, Radius;
    Rgb Color;
  } discs[] = {
      {128, 290, 108, account.Shirt}, {128, 108, 76, account.Hair}, {128, 128, 62, kSkin}, {128, 146, 22, kInk},
      {128, 137, 26, kSkin},          {104, 122, 8, kInk},          {152, 122, 8, kInk}};
  auto picture = std::make_shared<Picture>(kSize, kSize);
  for (int y = 0; y < kSize; ++y) {
    for (int x = 0; x < kSize; ++x) {
      auto color = kSky;
      for (auto& disc : discs) {
        float cover = std::clamp(disc.Radius - std::hypot(float(x) - disc.X, float(y) - disc.Y), 0.f, 1.f);
        for (size_t i = 0; i < color.size(); ++i) color[i] = std::lerp(color[i], disc.Color[i], cover);
      }
      for (float channel : color) picture->Pixels.push_back(std::uint8_t(channel));
      picture->Pixels.push_back(255);
    }
  }
  return picture;
}

AppleAnswer<AppleCredential> AnswerWith(const PretendAccount* account, AppleError otherwise) {
  if (!account) return {.Error = std::move(otherwise)};
  return {{account->Id, PretendToken(*account)}};
}
}  // namespace

// ---- Facebook

Task<> PretendFacebook::Init(CancellationToken) {
  _isInitialized = true;
  return {};
}

Task<FacebookLoginAnswer> PretendFacebook::LogIn(std::vector<std::string>, CancellationToken token) {
  RaisedFlag asking(_isAsking);
  auto* account = co_await AskForAccount("Facebook", kFacebookAccountKey, token);
  co_return FacebookLoginAnswer{.AccessToken = account ? PretendToken(*account) : ""};
}

Task<FacebookLoginAnswer> PretendFacebook::LogInLimited(std::vector<std::string> permissions, std::string,
                                                        CancellationToken token) {
  auto answer = co_await LogIn(std::move(permissions), token);
  co_return FacebookLoginAnswer{.AuthenticationToken = answer.AccessToken};
}

void PretendFacebook::LogOut() { RememberAccount(kFacebookAccountKey, nullptr); }

std::optional<FacebookProfile> PretendFacebook::CurrentProfile() const {
  auto* account = RememberedAccount(kFacebookAccountKey);
  if (!account) return std::nullopt;
  return FacebookProfile{account->Id, account->Name, "/me/picture"};
}

Task<FacebookGraphResult> PretendFacebook::Request(std::string query, CancellationToken token) {
  co_await NextFrame(token);
  auto* account = RememberedAccount(kFacebookAccountKey);
  if (!account) co_return FacebookGraphResult{.Error = "Nobody is logged in."};
  if (query.starts_with("/me/picture")) co_return FacebookGraphResult{.Picture = PaintPortrait(*account)};
  co_return FacebookGraphResult{std::string(R"({"first_name":")") + account->Name + R"(","id":")" + account->Id +
                                "\"}"};
}

Task<FacebookGraphResult> PretendFacebook::DownloadPicture(std::string imageUrl, CancellationToken token) {
  return Request(std::move(imageUrl), std::move(token));
}

// ---- Apple

Task<AppleAnswer<AppleCredentialState>> PretendAppleSignIn::GetCredentialState(std::string userId,
                                                                               CancellationToken token) {
  co_await NextFrame(token);
  auto* account = RememberedAccount(kAppleAccountKey);
  co_return {account && userId == account->Id ? AppleCredentialState::Authorized : AppleCredentialState::NotFound};
}

Task<AppleAnswer<AppleCredential>> PretendAppleSignIn::QuickLogin(CancellationToken token) {
  co_await NextFrame(token);
  co_return AnswerWith(RememberedAccount(kAppleAccountKey), {AppleError::Code::NotHandled, "No account is granted."});
}

Task<AppleAnswer<AppleCredential>> PretendAppleSignIn::LoginWithAppleId(CancellationToken token) {
  auto* account = co_await AskForAccount("Apple", kAppleAccountKey, token);
  co_return AnswerWith(account, {AppleError::Code::Canceled, "The player has cancelled."});
}

void PretendAppleSignIn::Revoke() {
  RememberAccount(kAppleAccountKey, nullptr);
  CredentialsRevoked("pretend");
}

}  // namespace Engine
