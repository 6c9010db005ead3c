// Seconds: 70
// The loop of the map: what happens when the player arrives, and what the idle map answers.
#include "common/numbers/ScientificNotation.h"
#include "common/time/ITimeService.h"
#include "engine/sound/AudioSource.h"
#include "map/harvest/api/Harvest.h"
#include "map/harvest/api/HarvestStates.h"
#include "map/hub/api/GiftCouponBonusEventSender.h"
#include "map/hub/api/MapMachine.h"
#include "map/hub/api/OutOfCreditsEvent.h"
#include "map/scene/api/MapRequests.h"
#include "map/scene/api/RootMapState.h"
#include "presentation/finance/CreditsMeterView.h"
#include "presentation/flows/CommonRequests.h"
#include "tests/LevelPlayer.h"
#include "tests/Progress.h"

using namespace Features::Harvest;

namespace {
struct HubPlayer : LevelPlayer {
  explicit HubPlayer(const std::filesystem::path& folder = {}) : LevelPlayer(folder) {
    Screen.Resize({2340, 1080});
    WaitForMap();
  }
  Ref<CoreMapState> Hub() const { return FindRunning<CoreMapState>(*RootController::Instance()); }
  bool HearsCreditsMeter() const {
    auto channel = std::to_string(Resolve<CreditsMeterViewModel>()->View()->Owner().InstanceId()) + "/";
    return std::ranges::any_of(Screen.Scene.Root().AllBelow<Engine::AudioSource>(), [&](auto* source) {
      return source->IsPlaying() && source->Owner().Name().starts_with(channel);
    });
  }
  bool IsShown(std::string_view path) const { return Find(path) && Find(path)->IsActiveInTree(); }
  void WaitFor(std::string_view popup) {
    PlayUntil("a popup", [&] { return IsShown(popup); });
    Play(1.3);
  }
  /// Enters the map anew, as after the win of the last level before this crop.
  void ComeBackFromFinishing(int nextCrop, GoToMapFlowType flow = GoToMapFlowType::ExitFromPlayfield) {
    FinishCropsBefore(*this, nextCrop);
    CropLevelIndex won{nextCrop - 1, GameConstants::ProgressLevelsPerCrop()[size_t(nextCrop - 1)] - 1};
    auto payload = std::make_shared<RootMapStatePayload>(RootMapStatePayload::ExitToCurrentMap(won, won, 0, flow));
    Hub()->DispatchEvent(
        ChangeStateEvent(StateMachineTools::Exit(Factory<RootMapState>(Runner->Game())).WithPayload(payload)));
    Play(0.1);
  }
  /// Says what it has paid.
  std::int64_t Harvest() {
    auto before = Credits();
    Tap("_normalHarvestButton");
    Play(1);
    for (int taps = 0; taps < 2 && Find("HarvestBonusPopup"); ++taps) Tap("_collectButton");
    WaitForMap();
    return Credits() - before;
  }
  /// What the services have got by now.
  auto EventsOf(std::string_view type) {
    Resolve<IAnalyticsStream>()->Flush();
    Play(1);
    return Services.Noted().EventsOf(type);
  }
  template <class TState>
  void GoTo(typename TState::ArgsType payload = NoArgs<typename TState::ArgsType>()) {
    Hub()->DispatchEvent(
        ChangeStateEvent(StateMachineTools::GoTo(Factory<TState>(Runner->Game())).WithPayload(payload)));
    Play(0.1);
  }
  std::int64_t Credits() const { return Resolve<IRepository<IWalletDataPart>>()->Get()->Credits; }
  Ref<IUnmappedPlayerDataPart> Player() const { return Resolve<IRepository<IUnmappedPlayerDataPart>>()->Get(); }
  bool IsUnlockShown(int crop) const {
    return Resolve<IRepository<ICropDataPart>>()->Get()->CropsPlayed[size_t(crop)]->CropUnlockedShown;
  }
  std::int64_t Prize() const {
    return Resolve<IHarvestRewardsController>()->GetTotalHarvestReward(-1, HarvestRewardCalculationStrategy::Regular);
  }
};
}  // namespace

TEST_CASE("a finished crop, a harvest, a skipped hour and a restart: each reward is paid once") {
  TestFolder folder;
  std::int64_t credits = 0;
  {
    HubPlayer game(folder.Path);
    CHECK(!game.IsShown("HarvestButton"));
    game.Resolve<IHarvestTimerController>()->ResetHarvestTimer();
    game.ComeBackFromFinishing(3);
    game.WaitFor("CropUnlockedPopup");
    game.WritePictures("crop_unlocked");
    game.Tap("CropUnlockedPopup/_fadeButton");
    game.Tap("CropUnlockedPopup/_fadeButton");
    game.Play(1.6);
    game.WritePictures("crop_handed_over");
    game.WaitForMap();
    CHECK(game.IsUnlockShown(2));
    game.Play(1.5);
    game.WritePictures("harvest_ready");

    int ends = 0;
    auto ending = game.Resolve<IHarvestNotifier>()->EndHarvest.Subscribe([&] { ++ends; });
    REQUIRE(game.Prize() > 0);
    CHECK(game.Harvest() == game.Prize());
    game.Play(1.6);
    game.WritePictures("harvest_flying");
    game.PlayUntil("the meter ticks", [&] { return game.HearsCreditsMeter(); });
    CHECK(game.Harvest() == 0);
    game.Play(3);
    game.WritePictures("harvest_lines");
    game.Play(10);
    CHECK(ends == 1);
    CHECK(!game.Find("HarvestCredits"));
    CHECK(game.Resolve<CreditsMeterViewModel>()->View()->CreditsCountText().Get() ==
          ScientificNotation::SetScientificNotationString(game.Credits()));

    game.Resolve<ITimeService>()->AddForwardTime(3600);
    game.Play(0.1);
    game.Tap("_normalHarvestButton");
    game.WaitFor("HarvestBonusPopup");
    game.WritePictures("harvest");
    game.PressBack();
    CHECK(game.Harvest() == game.Prize());

    auto bonuses = game.EventsOf("bonus");
    REQUIRE(bonuses.size() == 2);
    CHECK(bonuses[0].Json.contains(R"("credits_gained":)" + std::to_string(game.Prize())));
    CHECK(game.EventsOf("harvest_impression").back().Json.contains(R"("trigger":"enter_map")"));

    // The next game begins with the real clock.
    game.Resolve<ITimeService>()->ResetForwardTime();
    game.Resolve<IHarvestTimerController>()->SetHarvestReady();
    game.Play(0.1);
    CHECK(game.Harvest() == game.Prize());
    credits = game.Credits();
  }
  HubPlayer game(folder.Path);
  CHECK(game.Credits() == credits);
  CHECK(game.Harvest() == 0);
}

TEST_CASE("a video's reward is shown on the map, and its turbo harvest begins whether the player stays or not") {
  HubPlayer game;
  game.ComeBackFromFinishing(1);
  game.WaitFor("CropUnlockedPopup");
  game.WritePictures("first_crop_unlocked");
  game.Press("Let’s go");
  game.WaitForMap();
  auto collectWith = [&](SkuId sku) {
    auto rewards = std::make_shared<RewardsDto>();
    auto& data = rewards->Rewards[std::int32_t(sku)].SkuData;
    data.Amount = 1;
    data.Duration = 2 * 3'600'000;
    game.GoTo<HarvestCollectState>(RequestHarvestStateEvent(rewards));
  };
  auto timer = game.Resolve<IHarvestTimerController>();

  collectWith(SkuId::DoubleHarvest);
  game.Play(1.5);
  CHECK(game.IsShown("DoubleHarvestFX"));
  game.WritePictures("harvest_doubled");
  game.Play(5);
  CHECK(!game.Find("DoubleHarvestFX"));

  collectWith(SkuId::TurboHarvest);
  game.Play(1);
  CHECK(timer->GetHarvestTimeLeft() > 3000);
  SUBCASE("the player stays") {
    game.Play(8);
    collectWith(SkuId::TurboHarvest);
    game.PlayUntil("the added time", [&] { return game.IsShown("_durationText"); });
    game.Play(0.4);
    game.WritePictures("harvest_turbo");
    game.Play(3);
    CHECK(timer->GetHarvestTimeLeft() < 1800);
    CHECK(game.IsShown("_turboHarvestStaticIcon"));
    game.Resolve<ITimeService>()->AddForwardTime(4 * 3600);
    game.Play(0.1);
    CHECK(!game.IsShown("_turboHarvestStaticIcon"));
  }
  SUBCASE("the player leaves") {
    game.GoTo<PlayerMarkerAndLevelProposalState>();
    game.WaitForLevel();
    CHECK(game.Player()->DoubleHarvestTimeActive);
  }
}

TEST_CASE("running out of credits is reported once; a gift coupon with its credits") {
  HubPlayer game;
  auto outOfCredits = game.Resolve<Features::Hub::OutOfCreditsEvent>();
  CHECK(game.EventsOf("outofcredits_first").empty());
  Update(*game.Resolve<IRepository<IWalletDataPart>>(), [](auto& wallet) { wallet.Credits = 0; });
  outOfCredits->TrySendEvent();
  outOfCredits->TrySendEvent();
  CHECK(game.EventsOf("outofcredits_first").size() == 1);

  RunToEnd(game.Hub()->Children().RunToDispose(
      Factory<Features::Hub::GiftCouponBonusEventSenderController>(game.Runner->Game()),
      {.Token = "abc",
       .SkuId = SkuId::CreditsFactor,
       .CouponReward = std::make_shared<RewardWithAmount>(RewardSkuId::Credits, 4321)}));
  auto bonuses = game.EventsOf("bonus");
  REQUIRE(bonuses.size() == 1);
  CHECK(bonuses[0].Json.contains(R"("coupon_token":"abc")"));
  CHECK(bonuses[0].Json.contains(":4321"));
}

TEST_CASE("the last crop of a map leads to the next map, where the harvest is handed over") {
  HubPlayer game;
  game.ComeBackFromFinishing(11, GoToMapFlowType::Next);
  game.WaitFor("CropUnlockedPopup");
  game.PressBack();
  game.WaitFor("MapCompletedPopup");
  game.WritePictures("map_completed");
  CHECK(!game.IsUnlockShown(10));
  SUBCASE("by its button") { game.Tap("_okButton"); }
  SUBCASE("by the back key") { game.PressBack(); }
  game.WaitForMap();
  CHECK(game.Player()->MapIndex == 1);
  CHECK(game.IsUnlockShown(10));
  CHECK(!game.Player()->WaitingForHarvestClockOnNewMap);
  CHECK(game.Harvest() == game.Prize());
  game.Play(1.5);
  game.WritePictures("harvest_next_map");
}

TEST_CASE("the idle map opens its menu, asks before it quits, resumes, and starts a level by its number") {
  HubPlayer game;
  game.Tap("_menuButton");
  game.WaitFor("MenuPopup");
  game.Tap("_quitButton");
  game.WaitFor("GenericPopup");
  game.PressBack();
  game.WaitFor("MenuPopup");
  game.PressBack();
  game.WaitForMap();

  auto former = game.Hub();
  Engine::Lifecycle::Current().SetPaused(true);
  Engine::Lifecycle::Current().SetPaused(false);
  game.Play(0.3);
  game.WaitForMap();
  CHECK(game.Hub() != former);

  SUBCASE("a level that doesn't exist") {
    game.Hub()->DispatchEvent(RequestChangeLevelStateEvent(MainMapLevelNumber(99'999)));
    game.Play(0.3);
    CHECK(game.Hub());
  }
  SUBCASE("a level") {
    game.Hub()->DispatchEvent(RequestChangeLevelStateEvent(MainMapLevelNumber(1)));
    game.WaitForLevel();
  }
  SUBCASE("quitting") {
    game.PressBack();
    game.Press("Yes");
    CHECK(Engine::Lifecycle::Current().IsQuitting());
  }
}
