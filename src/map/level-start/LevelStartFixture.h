/*
 * Sets up what a level start needs, with the real installers for finance, costs, modes and
 * power-ups, and one fake object for everything outside the game. The constructor binds the
 * services and registers the configuration, then starts the player, then runs each bootstrap
 * service to its end, so a test begins with everything loaded. Tests steer the answers through
 * `Server` and read there what was sent.
 */
#pragma once
#include "common/finance/FinanceInstaller.h"
#include "common/finance/FinanceProcessor.h"
#include "common/finance/IdleFeaturesFixture.h"
#include "common/lifecycle/ITickerProvider.h"
#include "common/player/PlayerFixture.h"
#include "common/player/queries/SetToLevel.h"
#include "common/session/Session.h"
#include "engine/device/Folders.h"
#include "engine/device/Preferences.h"
#include "framework/controllers/TestTree.h"
#include "map/level-start/costs/LevelCostInstaller.h"
#include "map/level-start/modes/ModesFacade.h"
#include "map/level-start/modes/ModesInstaller.h"
#include "map/level-start/power-ups/PowerUpCatalogue.h"
#include "map/level-start/power-ups/PowerUpsInstaller.h"
#include "net/http/HttpService.h"

namespace Features {

/// For tests: a player with money, costs, price modes and power-ups, without a screen. The server answers a frame
/// later.
struct LevelStartFixture : Common::PlayerFixture {
  struct Outside : Object,
                   Http::IHttpService,
                   Common::ILoginState,
                   Common::IUserSessionNotifier,
                   Common::ITickerProvider {
    bool LoggedIn = true;
    Http::HttpResponse Answer{.StatusCode = 200, .Content = "{}"};
    std::vector<std::string> Requests;

    bool IsLoggedIn() const override { return LoggedIn; }
    Task<Http::HttpResponse> SendRequestAsync(Http::HttpRequest request, CancellationToken token) override {
      // Noted before the wait, so a request is listed even if it is cancelled before its answer.
      Requests.push_back(request.Content->Content);
      co_await NextFrame(token);
      // Read only after the frame, so a test that changes `Answer` while a request is on its way
      // changes what that request gets.
      co_return Answer;
    }
  };

  explicit LevelStartFixture(const std::string& folder = "") : PlayerFixture(folder) {
    // Comes before the installers, so that the services find the test's own folder when they are
    // made.
    Engine::Folders::SetData(Folder);
    // The HTTP service is bound under an id, apart from the other roles of the same object, which
    // are bound without one.
    Services->Bind(Server).As<Http::IHttpService>().Id("authorized");
    Services->Bind(Server).As<Common::ILoginState, Common::IUserSessionNotifier, Common::ITickerProvider>();
    Services->Bind(std::make_shared<Common::ServerSideInfo>("https://game/"));
    Common::InstallFinance(*Services);
    Common::IdleFeatures::Install(*Services);
    LevelCost::InstallLevelCosts(*Services);
    Modes::InstallModes(*Services);
    PowerUps::InstallPowerUps(*Services);
    auto options = std::make_shared<Common::OptionsRoot>();
    ModesConfig->RegisterInRoot(*options);
    PowerUpsConfig->RegisterInRoot(*options);
    Services->Bind(options);
    Start();
    for (auto& service : Services->ResolveAll<Common::IBootstrapInitialize>()) RunToEnd(service->Initialize());
  }
  // A second fixture on the same folder can then read what this one has saved.
  ~LevelStartFixture() { Workers::WaitUntilIdle(); }  // what is being saved lies in the folder

  template <class T>
  Ref<T> Get() {
    return Services->Resolve<T>();
  }
  void MoveTo(int level) { SetProgressToLevel(Player(), Player(), Common::MainMapLevelNumber(level), 1); }
  void SwitchOn(std::string_view flag) { Features->Active.emplace_back(flag); }

  // These members are made after PlayerFixture's constructor and before this one's body, which
  // binds and registers them.
  Ref<Outside> Server = std::make_shared<Outside>();
  Ref<Common::OptionsProvider<Modes::ModesConfigData>> ModesConfig =
      std::make_shared<Common::OptionsProvider<Modes::ModesConfigData>>();
  Ref<Common::OptionsProvider<PowerUps::PowerUpsConfigData>> PowerUpsConfig =
      std::make_shared<Common::OptionsProvider<PowerUps::PowerUpsConfigData>>();
  TestTree Tree;
};

}  // namespace Features
