/*
 * Carries the age question between the login and the player, and keeps the server's verdict on the
 * device. A login waits in GetUserAgeAsync until NotifyAgeInputted completes its request. The
 * response then reaches AgeGateLoginResponseHandler, which stores the verdict and forgets the
 * typed age. Initialize has to run first, or no verdict is stored.
 */
#include "session/compliance/gates/AgeGate.h"

#include <charconv>

#include "base/FrameLoop.h"
#include "base/Log.h"
#include "common/session/SessionToken.h"

namespace Features::Compliance {

using Common::ResponseStatus;

std::optional<std::int32_t> ParseAge(std::string_view text) {
  constexpr int kMinPossibleAge = 1, kMaxPossibleAge = 110;
  std::int32_t age = 0;
  auto [end, failure] = std::from_chars(text.begin(), text.end(), age);
  // The whole text must be consumed: "12a" parses as 12 but stops early and is refused, as are
  // "0", "111" and an empty text.
  bool isPossible = failure == std::errc() && end == text.end() && age >= kMinPossibleAge && age <= kMaxPossibleAge;
  return isPossible ? std::optional(age) : std::nullopt;
}

Task<std::int32_t> AgeGateUserInfoProvider::GetUserAgeAsync(bool, CancellationToken token) {
  // The member is emptied before the old request is cancelled, so whatever reacts to that finds no
  // stale question. This happens even when a stored age answers the new call at once.
  if (auto earlier = std::exchange(_request, std::nullopt)) earlier->TrySetCanceled();
  if (auto age = _device->Get()->InputtedUserAge) co_return *age;
  auto request = _request.emplace();
  auto cancelled = token.Register([request] { request.TrySetCanceled(); });
  co_return co_await request;
}

void AgeGateUserInfoProvider::NotifyAgeInputted(std::int32_t age) {
  // Stored before the request completes, so a login repeated before the verdict gets the age
  // without asking again.
  Update(*_device, [=](auto& device) { device.InputtedUserAge = age; });
  if (auto request = std::exchange(_request, std::nullopt)) request->TrySetResult(age);
}

Task<> AgeGateLoginResponseHandler::Initialize() {
  _responses = _logins->LoginResponseReceived.Subscribe(this, &AgeGateLoginResponseHandler::OnLoginResponse);
  _userChanged = _session->UserChanged.Subscribe(this, [this](const std::string& userId) {
    if (userId != _refusedUserId) StoreVerdict(false);
  });
  return {};
}

void AgeGateLoginResponseHandler::OnLoginResponse(const Common::UserServiceResponse& response) {
  _refusedUserId = Common::ClaimOf(response.SupportToken, "sub");
  switch (auto status = response.Info.Status) {
    case ResponseStatus::Success:
    case ResponseStatus::UserBanned: return StoreVerdict(false);
    // The verdict bars the device only if the response is of the device. Either way the typed age
    // is dropped, while an unhandled status below leaves both values alone.
    case ResponseStatus::UserIsTooYoung: return StoreVerdict(response.IsOfDevice);
    default:
      GetLogger<AgeGateLoginResponseHandler>()->Warning("UserService response status " + ToText(status) +
                                                        " not being handled.");
  }
}

void AgeGateLoginResponseHandler::StoreVerdict(bool isTooYoung) {
  Update(*_device, [=](auto& device) {
    device.IsUserTooYoung = isTooYoung;
    device.InputtedUserAge.reset();
  });
}

Task<bool> AgeGateLoginResponseHandler::WaitInputtedAgeServerHandle(int timeoutMilliseconds) {
  std::optional<ResponseStatus> answer;
  // Keeps the first response and ignores later ones. On a timeout the answer stays empty, which
  // compares unequal to the status and gives false.
  auto answers =
      _logins->LoginResponseReceived.Subscribe([&](auto& response) { answer = answer.value_or(response.Info.Status); });
  Deadline timeOut(timeoutMilliseconds / 1000., Clock::Scaled);
  co_await WaitUntil([&] { return answer || timeOut.IsOver(); });
  co_return answer == ResponseStatus::UserIsTooYoung;
}

}  // namespace Features::Compliance
