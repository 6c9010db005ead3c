/*
 * Runs the Facebook login and the check of a saved Apple account against fakes whose answers are
 * set in advance. Each test walks through a table of cases, builds fresh objects for each, runs
 * the task to its end and compares the outcome with the table. No real SDK, storage or network
 * takes part.
 */
#include <doctest/doctest.h>

#include "base/RunToEnd.h"
#include "engine/device/PretendSocialSignIn.h"
#include "framework/controllers/TestTree.h"
#include "session/account/apple/AppleSignInManager.h"
#include "session/account/facebook/FacebookSdkControllers.h"

using namespace Common;
using namespace Common::Account;

namespace {
// IsIn is set apart from Answer, so a case can deliver a token while the SDK still denies the
// login. The wait in LogIn obeys the token, so a controller that gives up can end it.
struct SlowFacebook : Engine::PretendFacebook {
  double Seconds = 0;
  bool IsIn = true;
  Engine::FacebookLoginAnswer Answer;
  bool IsLoggedIn() const override { return IsIn; }
  Task<Engine::FacebookLoginAnswer> LogIn(std::vector<std::string>, CancellationToken token) override {
    co_await Delay(Seconds, token);
    co_return Answer;
  }
};

struct MemoryStorage : UserService::ISecureStorage {
  // Starts with a saved account, as CheckCredentials would otherwise return before it asks for a
  // state. The keys must equal those in AppleSignInManager.cpp.
  std::map<std::string, std::string> Values{{"AppleUserId", "1"}, {"AppleIdentity", "token"}};
  std::optional<std::string> Get(const std::string& key) override {
    return Values.contains(key) ? std::optional(Values[key]) : std::nullopt;
  }
  void Set(const std::string& key, const std::string& value) override { Values[key] = value; }
  void Remove(const std::string& key) override { Values.erase(key); }
  void Clear() override { Values.clear(); }
};

struct AnsweringApple : Engine::PretendAppleSignIn {
  Engine::AppleAnswer<Engine::AppleCredentialState> Answer;
  // ReadCredentials gives nothing on an unsupported platform, so the fake claims support.
  bool IsSupported() const override { return true; }
  Task<decltype(Answer)> GetCredentialState(std::string, CancellationToken) override { co_return Answer; }
};
}  // namespace

TEST_CASE("a Facebook login ends with a status; only time in front counts against it") {
  using enum FacebookLoginStatus;
  // The second and third cases differ only in focus: 8 seconds succeed in the background and time
  // out in front, while 2 seconds in front are fine. A token without a login counts as cancelled
  // by the user, and an answer with only an AuthenticationToken is an error for the Classic kind.
  const struct {
    double Seconds;
    bool HasFocus, IsLoggedIn;
    Engine::FacebookLoginAnswer Answer;
    FacebookLoginStatus Status;
  } cases[] = {
      {2, true, true, {"token"}, Success},
      {8, false, true, {"token"}, Success},
      {8, true, true, {"token"}, FailedWithTimeout},
      {2, true, false, {"token"}, CanceledByUser},
      {2, true, true, {.AuthenticationToken = "limited"}, FailedWithError},
  };
  for (auto& given : cases) {
    TestTree tree;
    auto sdk = std::make_shared<SlowFacebook>();
    sdk->Seconds = given.Seconds;
    sdk->IsIn = given.IsLoggedIn;
    sdk->Answer = given.Answer;
    auto lifecycle = std::make_shared<IApplicationLifecycleNotifier>();
    auto login = tree.Root->Children().RunToDisposeForResult(
        [=] { return std::make_shared<FacebookLoginController>(sdk, lifecycle); }, FacebookLoginKind::Classic);
    lifecycle->ApplicationFocuses(given.HasFocus);
    CHECK(ToText(RunToEnd(std::move(login)).Status) == ToText(given.Status));
    FrameLoop::Main().Step(0.1);
  }
}

TEST_CASE("the saved Apple account is deleted only when Apple no longer knows it") {
  using enum Engine::AppleCredentialState;
  // Transferred and a plugin error fail the check but keep the account; only Revoked and NotFound
  // lead to the deletion.
  const struct {
    Engine::AppleAnswer<Engine::AppleCredentialState> Answer;
    bool IsSuccess, IsKept;
  } cases[] = {
      {{Authorized}, true, true},
      {{Revoked}, false, false},
      {{NotFound}, false, false},
      {{Transferred}, false, true},
      {{.Error = Engine::AppleError{Engine::AppleError::Code::Failed}}, false, true},
  };
  for (auto& given : cases) {
    // A new container brings a newly filled storage, so a deletion in one case can't reach the
    // next.
    auto container = std::make_shared<Container>();
    auto apple = std::make_shared<AnsweringApple>();
    apple->Answer = given.Answer;
    container->Bind(apple).As<Engine::IAppleSignIn>();
    container->Bind<MemoryStorage>().As<UserService::ISecureStorage>().Single();
    container->Bind<CredentialRevokedNotifier>().Single();
    auto manager = container->Make<AppleSignInManager>();
    CHECK(RunToEnd(manager->CheckCredentials({})).IsSuccess == given.IsSuccess);
    CHECK(manager->IsHasSavedData() == given.IsKept);
  }
}
