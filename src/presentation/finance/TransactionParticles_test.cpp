/*
 * Lets credits fly from a popup to a meter and checks what the meter shows on the way. Screen sets
 * up the services, loads the coin particles and registers a recording meter at a balance of 100.
 * The tests mostly raise the balance to 150, start a flight and step the frame loop by hand, so
 * the amounts can be compared at chosen moments.
 */
#include <doctest/doctest.h>

#include "assets/provider/AssetProviderInstaller.h"
#include "base/RunToEnd.h"
#include "base/SharedTask.h"
#include "common/finance/FinanceInstaller.h"
#include "common/finance/IdleFeaturesFixture.h"
#include "common/player/PlayerFixture.h"
#include "engine/scene/Scene.h"
#include "presentation/finance/CreditsMeterView.h"
#include "presentation/finance/FinanceViews.h"
#include "presentation/finance/TransactionParticleProvider.h"
#include "presentation/graphics/GraphicsComponents.h"

using namespace Common;
using Engine::Node;

namespace {
// Keeps the last amount and the number of pulses for the checks, and is itself the node that coins
// fly to.
struct Meter : TransactionMeter {
  static void Describe(Fields<Meter>& f) { f.Base<TransactionMeter>(); }
  Node& ParticleTarget() const override { return Owner(); }
  void SetAmount(std::int64_t amount) override { Shown = amount; }
  void Pulse() override { ++Pulses; }
  void PlayAudio() override {}
  std::int64_t Shown = 0;
  int Pulses = 0;
};

/// A screen with a meter, and a popup from which coins fly.
struct Screen : PlayerFixture {
  Screen() {
    RegisterGraphicsComponents();
    RegisterFinanceComponents();
    InstallFinance(*Services);
    IdleFeatures::Install(*Services);
    Services->Unbind<Engine::Catalogue>();
    Services->Bind(std::make_shared<Engine::Catalogue>(Engine::ContentPlaces{Engine::FindInstalledContent()}));
    InstallAssetProvider(*Services);
    InstallPools(*Services);
    InstallFinanceViews(*Services);
    auto assets = Services->Resolve<IAssetProvider>();
    RunToEnd(assets->Initialize());
    Start();
    // Set before the meter is registered, so 100 is what it shows until a flight lets it count on.
    Player().Credits = 100;
    Registration =
        Services->Resolve<TransactionAnimationController>()->AddTransactionMeter(RewardSkuId::Credits, Credits);
    Particles = Services->Resolve<ITransactionParticleProvider>();
    RunToEnd(Particles->Initialize(assets, "CoinsParticlesEffectDefault", RewardSkuId::Credits, Corner, 1));
    Popup.SetPosition({-800, -400, 0});
  }
  AnimateParticlesConfig FromPopup(RewardSkuId kind = RewardSkuId::Credits) {
    // The argument changes only the reward inside, not the kind that is asked for. FromPopup(Gems)
    // is therefore a config for Credits without any credits in it.
    return {{std::make_shared<RewardWithAmount>(kind, 50)}, RewardSkuId::Credits, Popup};
  }
  int CoinsFlying() {
    int count = 0;
    for (auto* system : Scene.Root().AllBelow<Engine::ParticleSystem>()) count += system->Count();
    return count;
  }
  void Play(int frames) {
    while (frames-- > 0) FrameLoop::Main().Step(1 / 60.);
  }

  // Members are initialised from top to bottom: the scene has to come before its nodes, and the
  // corner before the meter placed below it.
  Engine::Scene Scene;
  Node& Corner = Scene.Root().Add("corner");
  Node& Popup = Scene.Root().Add("popup");
  Meter& Credits = Corner.Add("meter").Add<Meter>();
  Ref<IDisposable> Registration;
  Ref<ITransactionParticleProvider> Particles;
};
}  // namespace

TEST_CASE("a meter counts when the first coins have landed") {
  Screen screen;
  screen.Player().Credits = 150;
  SharedTask flight = screen.Particles->AnimateParticles(screen.FromPopup());
  // 30 steps of 1/60 make half a second: the coins are in the air but none has landed, so the
  // meter still holds at 100.
  screen.Play(30);
  CHECK(screen.CoinsFlying() == 14);
  CHECK(screen.Credits.Shown == 100);
  RunToEnd(flight, 60);
  CHECK(screen.CoinsFlying() == 0);
  // AnimateParticles ends with the last landing and doesn't wait for the count, so the amount is
  // only known to be above 100 here. The full 150 is expected after 60 more frames.
  CHECK(screen.Credits.Shown > 100);
  CHECK(screen.Credits.Pulses > 0);
  screen.Play(60);
  CHECK(screen.Credits.Shown == 150);

  auto& again = *screen.Particles->GetDefaultParticles(RewardSkuId::Credits);  // the same, back from its flight
  CHECK(screen.Scene.Root().AllBelow<MeterParticles>() == std::vector{&again});
}

TEST_CASE("a meter is lifted above a popup until it has counted") {
  Screen screen;
  screen.Player().Credits = 150;
  SharedTask flight = screen.Particles->AnimateParticlesFade(screen.FromPopup(), screen.Popup);
  // No frame has passed yet: credits need no icon, so the call itself runs as far as lifting the
  // meter.
  CHECK(screen.Credits.Owner().Parent() == &screen.Popup);
  RunToEnd(flight, 200);
  // This flight does wait for the count, so the full amount is there without further frames.
  CHECK(screen.Credits.Shown == 150);
  CHECK(screen.Credits.Owner().Parent() == &screen.Corner);
}

TEST_CASE("nobody waits any more for a meter that goes before it has counted") {
  Screen screen;
  screen.Player().Credits = 150;
  SharedTask flight = screen.Particles->AnimateParticlesFade(screen.FromPopup(), screen.Popup);
  while (screen.Credits.Shown == 100) screen.Play(1);
  // The loop above stops as soon as the amount leaves 100, so the meter is switched off in the
  // middle of its count. The flight then still waits after 200 frames.
  screen.Credits.Owner().SetActive(false);  // as with a popup that closes
  screen.Play(200);
  REQUIRE(!flight.IsDone());
  screen.Credits.Owner().Destroy();
  // No result is checked any more; these frames only have to pass without a failure after the
  // meter is gone.
  screen.Play(2);
}

TEST_CASE("without coins to fly nothing is held") {
  Screen screen;
  screen.Player().Credits = 150;
  RunToEnd(screen.Particles->AnimateParticles(screen.FromPopup(RewardSkuId::Gems)), 1);
  screen.Play(60);
  CHECK(screen.Credits.Shown == 100);  // the reward is another one
  CHECK(!screen.Particles->GetDefaultParticles(RewardSkuId::Gems));
  // The null provider and the empty key are never used, because an unsupported kind throws before
  // anything is loaded.
  CHECK_THROWS_AS(RunToEnd(screen.Particles->Initialize(nullptr, "", RewardSkuId::FreeWild, screen.Corner, 1)),
                  ArgumentError);
  // With its only meter gone the kind has no target, so no particles are handed out although the
  // pool is still there. The flight below then ends without waiting.
  screen.Registration->Dispose();
  CHECK(!screen.Particles->GetDefaultParticles(RewardSkuId::Credits));
  RunToEnd(screen.Particles->AnimateParticles(screen.FromPopup()), 1);
}
