// Seconds: 450
#include <doctest/doctest.h>

#include "base/LogCapture.h"
#include "common/finance/FinanceProcessor.h"
#include "common/finance/RewardTexts.h"
#include "common/player/queries/LevelNumbers.h"
#include "common/player/records/WheelRecords.h"
#include "common/player/world/GameConstants.h"
#include "presentation/finance/CreditsMeterView.h"
#include "store/retention/rate-us/RateUsPopupController.h"
#include "store/wheel/LuckyWheelConfigs.h"
#include "tests/GiftsPlayer.h"
#include "tests/MissingAsset.h"
#include "tests/SlowPayment.h"
#include "tests/SurePlayer.h"

namespace {
using Features::LuckyWheel::LuckyWheelConfigs;
using Restore = SuperLuckyWheelRestoreState;

/// A player who has just won the level before the first wheel.
struct WheelPlayer : GiftsPlayer {
  explicit WheelPlayer(const std::filesystem::path& folder = {}, std::map<std::string, bool> flags = {},
                       bool isNew = true)
      : GiftsPlayer(folder, {.Level = isNew ? Level() : 0, .Flags = std::move(flags)}) {
    if (!isNew) return;
    WaitForMap();
    Update(*Resolve<IRepository<ICropDataPart>>(), [](auto& crops) { crops.CropsPlayed[2]->WheelPlayed = false; });
  }
  static int Level() {
    return GameConstants::ProgressLevelsPerCrop()[0] + GameConstants::ProgressLevelsPerCrop()[1] +
           GetLevelIndexForWheelInCrop(2) + 2;
  }

  void EnterMap() {
    auto payload = std::make_shared<RootMapStatePayload>(RootMapStatePayload::ToPlayerMarkerMap(0));
    FindRunning<CoreMapState>(*RootController::Instance())
        ->DispatchEvent(
            ChangeStateEvent(StateMachineTools::Exit(Factory<RootMapState>(Runner->Game())).WithPayload(payload)));
    Play(1);
  }
  void SpinFreeWheel() {
    EnterMap();
    TouchButton("Spin");
    TouchButton("Collect");
  }
  void BuySpin(const char* answer = "Buy") {
    TouchButton("Spin $2.99 demo");
    WaitFor("Alert");
    Answer(answer);
  }
  Restore Stored() const {
    return Resolve<IRepository<LuckyWheelData>>()->Get()->SuperLuckyWheelRestoreData->SuperLuckyWheelRestoreState;
  }

  /// The wedge that the carrot's tip points at, found as the player would: by the picture.
  Engine::Node& PointedAt(const std::string& edges) const {
    auto tip = Find("_arrow")->ToWorld({0, 330, 0});
    auto distanceOf = [&](int wedge) {
      return glm::distance(Find(edges + std::to_string(wedge))->GetBelow<Engine::Text>()->Owner().WorldPosition(), tip);
    };
    return *Find(edges + std::to_string(std::ranges::min(std::views::iota(0, 8), {}, distanceOf)));
  }
  static std::string AmountOn(const Engine::Node& wedge) {
    return wedge.GetBelow<Engine::Text>(Engine::Search::ActiveOnly)->Get();
  }
};
}  // namespace

TEST_CASE("the map's wheel stops on the wedge that it pays, pays once, and leads to rate-us") {
  WheelPlayer game({}, {{"RateUs", true}});
  std::vector<std::string> paid;
  auto payments = game.Resolve<IFinanceProcessor>()->TransactionProcessed.Subscribe([&](const ITransaction& reward) {
    paid.push_back(GetRewardCountString(reward.Kind, dynamic_cast<const RewardWithAmount&>(reward).Amount));
  });
  game.EnterMap();
  game.PlayUntil("the marker's run", [&] { return game.Sees("_openingParticlesParent"); });
  game.Play(0.5);
  game.Draw("map_wheel");
  game.PlayUntil("the wheel", [&] { return game.FindButton("Spin"); });
  game.Draw("wheel");
  game.PressBack();
  game.Touch(*game.Find("_wheelButton"));
  game.Touch(*game.Find("_wheelButton"));
  game.Play(9);
  CHECK(paid.empty());

  game.PlayUntil("the prize", [&] { return game.FindButton("Collect"); });
  game.Play(0.8);
  game.Draw("wheel_won");
  auto& wedge = game.PointedAt("_edgeViews_");
  CHECK(paid == std::vector{game.AmountOn(wedge)});
  auto bonuses = game.Bonuses("lucky_wheel");
  REQUIRE(bonuses.size() == 1);
  CHECK(bonuses[0].contains("\"wheel_wedge_id\":" + wedge.Name().substr(wedge.Name().size() - 1)));
  game.TouchButton("Collect");

  game.WaitFor("_mainPopupView");
  game.Play(1);
  auto credits = game.Player().Credits;
  game.Touch(*game.Find("Star_1"));
  game.Play(0.3);
  game.Draw("rate_us");
  game.PlayUntil("the thanks", [&] { return game.FindButton("Get help"); });
  game.Draw("rate_us_contact");
  auto thanks = Features::RateUs::GetFeedbackReward(game.Resolve<ILevelCostProvider>()->GetLastLevelCostInCredits());
  CHECK(paid.back() == GetRewardCountString(RewardSkuId::Credits, thanks));
  game.PressBack();
  game.WaitForMap();
  game.Draw("map_wheel_done");
  CHECK(game.Sees("_doneState"));
  CHECK(game.Player().IsAppRated);
  CHECK(game.SentNames("acceptance_rate_us") == "acceptance_rate_us");
  CHECK(game.Bonuses("rate_us_bonus").at(0).contains("\"credit_balance\":" + std::to_string(credits) + ","));
  CHECK(game.SentEvents("lucky_wheel_test_group").at(0).Json.contains("control_group"));

  game.EnterMap();
  game.WaitForMap();
  CHECK(paid.size() == 2);
}

TEST_CASE("a game that ends in mid-spin doesn't give the free wheel another draw") {
  TestFolder folder;
  std::string wedge;
  {
    WheelPlayer game(folder.Path);
    game.EnterMap();
    game.TouchButton("Spin");
    game.Play(9);
    wedge = game.PointedAt("_edgeViews_").Name();
  }
  WheelPlayer game(folder.Path, {}, false);
  game.TouchButton("Spin");
  game.PlayUntil("the prize", [&] { return game.FindButton("Collect"); });
  CHECK(game.PointedAt("_edgeViews_").Name() == wedge);
  game.TouchButton("Collect");
  game.WaitForMap();
  CHECK(game.Bonuses("lucky_wheel").size() == 1);
  game.EnterMap();
  game.WaitForMap();
  CHECK(!game.Player().AdditionalFields.contains("SpunLuckyWheel"));
}

TEST_CASE("a paid spin survives the game's end after the purchase and again in mid-spin") {
  TestFolder folder;
  const std::map<std::string, bool> flags = {{"SuperLuckyWheel", true}};
  std::int64_t credits = 0;
  {
    WheelPlayer game(folder.Path, flags);
    game.SpinFreeWheel();
    game.PlayUntil("the offer", [&] { return game.FindButton("Spin $2.99 demo"); });
    game.Draw("super_wheel");
    game.BuySpin("Cancel");
    game.PlayUntil("the offer or a message",
                   [&] { return game.FindButton("Spin $2.99 demo") || game.Sees("GenericPopup"); });
    if (game.Sees("GenericPopup")) {
      game.Play(1);
      game.Tap("_genericPopupButtonViews_0/_button");
    }
    PayImpatiently(game, [&] { game.BuySpin(); });
    game.PlayUntil("the spin", [&] { return game.FindButton("Spin now"); });
    game.PressBack();
    CHECK(game.Stored() == Restore::PURCHASED);
  }
  int wedge = 0;
  {
    WheelPlayer game(folder.Path, {}, false);  // the flag is off by now
    game.TouchButton("Spin now");
    game.Play(3);
    CHECK(game.Stored() == Restore::SPINNED);
    wedge = game.Player().SuperLuckyWheelRestoreData->SuperLuckyWheelRespinWinIndex;
    credits = game.Player().Credits;
  }
  {
    WheelPlayer game(folder.Path, {}, false);
    game.PlayUntil("the prize", [&] { return game.FindButton("Collect"); });
    game.Draw("super_wheel_won");
    auto& pointed = game.PointedAt("_superEdgeViews_");
    CHECK(pointed.Name() == "_superEdgeViews_" + std::to_string(wedge));
    CHECK(GetRewardCountString(RewardSkuId::Credits, game.Player().Credits - credits) == game.AmountOn(pointed));
    credits = game.Player().Credits;
    CHECK(game.Bonuses("super_lucky_wheel").at(0).contains("\"wheel_respin_price\":2.99"));
  }
  WheelPlayer game(folder.Path, flags, false);
  game.WaitForMap();
  CHECK(game.Stored() == Restore::NONE);
  CHECK(game.Player().Credits == credits);
}

TEST_CASE("the paid wheel can't be bought offline, and the back key declines it") {
  WheelPlayer game({}, {{"SuperLuckyWheel", true}});
  game.SpinFreeWheel();
  game.PlayUntil("the offer", [&] { return game.FindButton("Spin $2.99 demo"); });
  auto credits = game.Player().Credits;
  game.Services.IsReachable = false;
  game.Play(6);
  game.TouchButton("Spin $2.99 demo");
  game.WaitFor("Alert");
  game.Touch(game.Find("Alert/Window/Buttons")->GetBelow<Engine::Button>()->Owner());
  game.Play(1);
  game.PressBack();
  game.WaitForMap();
  CHECK(game.Stored() == Restore::NONE);
  CHECK(game.Player().Credits == credits);
}

TEST_CASE("the paid wheel is downloaded first, and an offer that the game's end cuts short comes again") {
  TestFolder folder;
  const std::map<std::string, bool> flags = {{"SuperLuckyWheel", true}};
  auto hasOffer = [](WheelPlayer& game) { return game.FindButton("Spin $2.99 demo") != nullptr; };
  {
    WheelPlayer game(folder.Path, flags);
    MissingAsset::Install(*game.Runner->Game(), "SuperLuckyWheelPopup")->IsAllowed = true;
    game.EnterMap();
    game.WaitFor("DownloadPopup");
    game.TouchButton("Spin");
    game.TouchButton("Collect");
    game.PlayUntil("the offer", [&] { return hasOffer(game); });
    CHECK(game.Stored() == Restore::TRIGGERED);
  }
  {
    LogCapture log;
    WheelPlayer slow(folder.Path, flags, false);
    using LocalServices::Fault;
    slow.Services.Faults.push_back(
        {.Path = "brm-payment-present", .Is = Fault::Kind::Delay, .Count = Fault::kAlways, .Delay = 400'000});
    slow.PlayUntil("the map, though the price doesn't come", [&] { return slow.IsOnMap(); }, 15);
  }
  WheelPlayer game(folder.Path, flags, false);
  game.PlayUntil("the offer again", [&] { return hasOffer(game); }, 60);
  game.PressBack();
  game.WaitForMap();
  CHECK(game.Stored() == Restore::NONE);
}

TEST_CASE("a wheel after the shop is charged to whatever made it due") {
  WheelPlayer game;
  auto wheels = game.Resolve<IRepository<LuckyWheelData>>();
  Update(*wheels, [](auto& data) { data.LuckyWheelsToShow = 2; });
  for (bool isOfCrop : {false, true}) {
    game.OpenShop();
    game.CloseShop();
    game.TouchButton("Spin");
    game.TouchButton("Collect");
    game.WaitForMap();
    CHECK(wheels->Get()->LuckyWheelsToShow == 0);
    CHECK(game.Player().CropsPlayed[2]->WheelPlayed == isOfCrop);
  }
}

TEST_CASE("a bonus wheel turns after the shop of a level, and the level goes on") {
  WheelPlayer game({}, {{"RateUs", true}, {"SuperLuckyWheel", true}});
  game.WaitForLevel();
  while (IsPrompting(game)) AnswerPrompt(game);
  Update(*game.Resolve<IRepository<LuckyWheelData>>(), [](auto& data) { data.LuckyWheelsToShow = 1; });
  game.Resolve<CreditsMeterViewModel>()->View()->Clicked();
  game.WaitForShop();
  game.CloseShop();
  game.TouchButton("Spin");
  game.Draw("wheel_in_level");
  game.TouchButton("Collect");
  game.PlayUntil("the offer", [&] { return game.FindButton("Spin $2.99 demo"); });
  game.PressBack();
  game.WaitFor("_mainPopupView");
  game.Play(1);
  game.PressBack();
  game.Play(2);
  CHECK(!game.Sees("_mainPopupView"));
  CHECK(game.Player().LuckyWheelsToShow == 0);
  game.PlayLevel(LevelPlayer::Way::OnlyDraw);
}

TEST_CASE("a spin whose payment is confirmed only after the offer has closed is turned at the next entry") {
  WheelPlayer game({}, {{"SuperLuckyWheel", true}});
  game.SpinFreeWheel();
  game.PlayUntil("the offer", [&] { return game.FindButton("Spin $2.99 demo"); });
  game.Services.Faults = {{"android-api", LocalServices::Fault::Kind::AnswerLost, LocalServices::Fault::kAlways}};
  game.BuySpin();
  game.PlayUntil("the message", [&] { return game.Reads("Almost there"); }, 120);
  game.TouchButton("OK");
  game.Play(2);
  game.PressBack();
  game.WaitForMap();
  game.Services.Faults.clear();
  FrameLoop::Main().Step(300);
  game.Play(5);
  CHECK(game.Stored() == Restore::PURCHASED);
  auto credits = game.Player().Credits;
  game.EnterMap();
  game.TouchButton("Spin now");
  game.TouchButton("Collect");
  game.WaitForMap();
  CHECK(game.Player().Credits > credits);
  CHECK(game.Bonuses("super_lucky_wheel").size() == 1);
}

TEST_CASE("a paid wheel whose wedges haven't come yet stays owed, and nothing is shown for it") {
  struct WithoutSuper : LuckyWheelConfigs {
    explicit WithoutSuper(Ref<IOptionsMonitor<LuckyWheelConfigData>> free)
        : LuckyWheelConfigs(std::move(free), std::make_shared<OptionsMonitor<SuperLuckyWheelConfigData>>(
                                                 OptionsSteps<SuperLuckyWheelConfigData>())) {}
  };
  WheelPlayer game({}, {{"RateUs", true}});
  game.Player().CropsPlayed[2]->WheelPlayed = true;
  Update(*game.Resolve<IRepository<LuckyWheelData>>(), [](auto& data) {
    data.SuperLuckyWheelRestoreData = std::make_shared<SuperLuckyWheelData>();
    data.SuperLuckyWheelRestoreData->SuperLuckyWheelRestoreState = Restore::PURCHASED;
  });
  game.Runner->Game()->Unbind<LuckyWheelConfigs>();
  game.Runner->Game()->Bind<WithoutSuper>().As<LuckyWheelConfigs>().Single();
  game.EnterMap();
  game.PlayUntil("the map", [&] {
    CHECK(!game.Sees("BlackBackgroundPopup"));
    return game.IsOnMap();
  });
  CHECK(game.Stored() == Restore::PURCHASED);
}

TEST_CASE("winning the level before a wheel leads to it, and five stars to the game's page in the store") {
  SurePlayer game({.Level = WheelPlayer::Level() - 1, .Flags = {{"RateUs", true}, {"Mpp", false}}});
  game.AskForGifts();
  game.WaitForLevel();
  game.Win();
  game.Press("Next");
  game.PlayUntil("the marker's run", [&] { return game.Shows("_openingParticlesParent"); });
  game.Touch(*game.Find("_menuButton"));
  game.PressBack();
  game.PlayUntil("the wheel", [&] { return game.Shows("_wheelButton"); });
  game.Play(2);
  game.Tap("_wheelButton");
  game.PlayUntil("the prize", [&] { return game.Shows("_afterWin"); });
  game.Play(2);
  game.Tap("_getRewardButton");

  game.PlayUntil("the stars", [&] { return game.Shows("_mainPopupView"); });
  game.Play(1);
  game.Touch(*game.Find("Star_4"));
  game.Play(7);
  std::vector<std::string> opened;
  auto open = std::exchange(Engine::Device().Open, [&](auto& address) {
    opened.push_back(address);
    return true;
  });
  game.Touch(*game.Find("_feedbackButton"));
  game.Touch(*game.Find("_feedbackButton"));
  game.Play(2);
  Engine::Device().Open = open;
  CHECK(opened.size() == 1);
  game.WaitForLevel();
  CHECK(game.CountEvents("clicked_cta_rate_us") == 1);
  CHECK(game.Player().CropsPlayed[2]->WheelPlayed);
}
