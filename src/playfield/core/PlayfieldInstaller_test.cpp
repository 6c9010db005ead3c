/*
 * Checks the bindings of the playfield in a container set up much as the application's: options
 * follow their sources, the deal in play can be resolved only while it is held, and the history
 * outlives a restart. The last case needs no container of this kind and runs the timer system in a
 * LevelFixture.
 */
#include "playfield/core/PlayfieldInstaller.h"

#include <doctest/doctest.h>

#include "common/configurations/SegmentConfigsInstaller.h"
#include "common/configurations/SegmentedConfigsService.h"
#include "common/player/PlayerFixture.h"
#include "framework/controllers/ObjectHolder.h"
#include "playfield/core/LevelFixture.h"
#include "playfield/core/PlayfieldHistory.h"
#include "playfield/core/PlayfieldTimerSystem.h"
#include "playfield/core/StarLogicConfigurationProvider.h"

using namespace Features::Playfield;
using Data::Stars::StarLogicConfiguration;
using Repository::PlayfieldHistoryData;

namespace {
// The playfield comes last because it needs what the two installers before it and the player's
// fixture bind.
struct Installed : Common::PlayerFixture {
  explicit Installed(const std::string& folder = "") : PlayerFixture(folder) {
    Common::InstallSegmentConfigs(*Services);
    Common::Ecs::Installer::InstallEcs(*Services);
    Installers::InstallPlayfield(*Services);
    Start();
  }
  template <class T>
  const T& Option() {
    // Asks the monitor anew on each call, so a case sees changes made after the start.
    return *Services->Resolve<Common::IOptionsMonitor<T>>()->CurrentValue();
  }
};
}  // namespace

TEST_CASE("the rules of stars are the default or wholly the server's, a level's costs those of its start") {
  Installed game;
  CHECK(game.Option<StarLogicConfiguration>().ScoreForStreakType6 == 500);
  auto service = game.Services->Resolve<Common::ISegmentedConfigsService>();
  service->GetConfig("score_configuration")->Value.Text = R"({"score_win":500})";
  // Changing the text alone tells nobody; this call makes the options read it again.
  service->LocalSegmentedConfigsUpdated();
  CHECK(game.Option<StarLogicConfiguration>().ScoreForWinning == 500);
  // The server's text doesn't name this score, so it is 0 and not the default 500: the two sets of
  // rules aren't mixed.
  CHECK(game.Option<StarLogicConfiguration>().ScoreForStreakType6 == 0);

  using Features::Map::Data::LevelCost::LevelCostByMode;
  CHECK(game.Option<LevelCostByMode>().LevelStartCost == 0);
  game.Services->Resolve<Providers::LevelCostByModeProvider>()->ChangeValue({.LevelStartCost = 700});
  CHECK(game.Option<LevelCostByMode>().LevelStartCost == 700);
}

TEST_CASE("the deal in play is injected as long as its level holds it") {
  Installed game;
  auto deal = std::make_shared<Data::LevelPropertyBase>();
  {
    auto holder = game.Services->Resolve<ObjectHolderAcrossControllersChildren<Data::LevelPropertyBase>>();
    auto held = holder->GetDisposableFromBindObject(deal);
    CHECK(game.Services->Resolve<Data::LevelPropertyBase>() == deal);
    // Ends the hold as the end of a level would. From then on resolving throws rather than hand
    // out the old deal.
    held->Dispose();
  }
  CHECK_THROWS_AS(game.Services->Resolve<Data::LevelPropertyBase>(), ObjectDisposed);
}

TEST_CASE("after a crash the next start knows the level") {
  Installed game;
  auto history = game.Repository<PlayfieldHistoryData>();
  CHECK(!history->Get()->AppCrashedInLevel);
  Common::Update(*history, [](auto& level) {
    level.AppCrashedInLevel = true;
    level.Level = 77;
  });
  // A second game on the same folder, while the first was never shut down: only what Update had
  // already stored can be found.
  Installed restarted(game.Folder);
  auto found = restarted.Repository<PlayfieldHistoryData>()->Get();
  CHECK(found->AppCrashedInLevel);
  CHECK(found->Level == 77);
}

TEST_CASE("timers run out in game time") {
  LevelFixture level({});
  level.Start({}, {Common::Ecs::GetSystemType<Timer::PlayfieldTimerSystem>()});
  auto& waiting = level.World().CreateEntity();
  waiting.AddTimer(1.f, 1.f);
  level.World().ReplaceTick(0.4f);
  level.Tick();
  CHECK(waiting.timer().Current == doctest::Approx(0.6));
  // The Tick component wasn't replaced, so the timer system isn't woken and the 0.4 isn't taken
  // off twice.
  level.Tick();  // no time has passed
  CHECK(waiting.timer().Current == doctest::Approx(0.6));
  // More than the 0.6 that is left, so the timer is removed and never falls below zero.
  level.World().ReplaceTick(0.7f);
  level.Tick();
  CHECK(!waiting.hasTimer());
}
