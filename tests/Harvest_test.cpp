#include "base/WallClock.h"
#include "common/finance/FinanceProcessor.h"
#include "common/flags/ISegmentationProvider.h"
#include "common/time/RealTime.h"
#include "engine/text/Text.h"
#include "map/harvest/HarvestRewardsController.h"
#include "map/harvest/HarvestTimerSystems.h"
#include "map/harvest/api/DailyHarvest.h"
#include "map/harvest/api/HarvestPopupViews.h"
#include "map/harvest/api/HarvestStates.h"
#include "map/hub/api/GiftCouponPopupView.h"
#include "presentation/windows/OpensViews.h"
#include "tests/Progress.h"
#include "tests/StateTest.h"

using namespace Common;
using namespace Features::Harvest;

namespace {
struct Farm : IDailyHarvestFarm {
  bool IsRunning = true;
  bool IsSeasonRunning() const override { return IsRunning; }
};
struct AllFlags : ISegmentationProvider {
  bool IsActiveFeature(std::string_view) const override { return true; }
};

Ref<RewardsDto> VideoRewards(SkuId sku) {
  auto rewards = std::make_shared<RewardsDto>();
  auto& data = rewards->Rewards[std::int32_t(sku)].SkuData;
  data.Amount = 1;
  data.Duration = 2 * 3'600'000;
  return rewards;
}

/// Offers the double harvest, whose video ends at once.
struct DoubleOffer : HarvestPopupPart {
  Task<> OnInitialize(IHarvestPopup* popup, CancellationToken) override {
    auto hint = co_await popup->GetDoubleHarvestHintText();
    popup->HarvestPopupView().SetupDoubleHarvestVideoAd(hint);
    Listen(popup->HarvestPopupView().DoubleHarvestVideoAdView().ShowVideoAdButtonClick,
           [popup] { popup->CollectWith(VideoRewards(SkuId::DoubleHarvest)); });
  }
  Task<> Running(CancellationToken) override { return {}; }
};

/// A player with finished crops of 25 credits each, a base of 984, and a farm.
struct HarvestTest : StateTest {
  explicit HarvestTest(int crops, bool hasOffer = false)
      : StateTest([hasOffer](Container& container) {
          container.Unbind<IDailyHarvestFarm>();
          container.Bind<Farm>().As<IDailyHarvestFarm>().Single();
          container.Unbind<ISegmentationProvider>();
          container.Bind<AllFlags>().As<ISegmentationProvider>().Single();
          if (hasOffer) container.Bind<DoubleOffer>().Joins<HarvestPopupParts>(11);  // after the real offer
        }) {
    FinishCropsBefore(*this, crops, true);
    Features::Map::Data::LevelCost::HarvestCostConfig costs;
    costs.Harvest.BaseConfig.HarvestBaseCredits = 984;
    costs.Harvest.BaseConfig.CropHarvestPrizes = {{1, 25}};
    Resolve<HarvestCosts>()->SaveConfig(costs);
    Daily->Init();
  }
  void Grant(Ref<IReward> reward) { REQUIRE(Resolve<IFinanceProcessor>()->Process(reward, SkuChangeSource::VideoAd)); }
  void GrantDailyShare() {
    Update(*Resolve<MultiplierRepository>(), [](auto& data) { data.Multiplier = 0.25; });
  }
  void OpenPopup() { Open<HarvestPopupState>(RequestHarvestPopupStateEvent(Canvas()), 1.5); }
  std::int64_t Credits() const { return Resolve<IRepository<IWalletDataPart>>()->Get()->Credits; }

  Ref<IDailyHarvestService> Daily = Resolve<IDailyHarvestService>();
  Ref<IHarvestTimerController> Timer = Resolve<IHarvestTimerController>();
  Ref<ITimeService> Time = Resolve<ITimeService>();
};
}  // namespace

TEST_CASE("a harvest pays the base and each finished crop, a finished glade a fifth more, the farm its share") {
  using enum HarvestRewardCalculationStrategy;
  HarvestTest test(10);
  auto rewards = test.Resolve<IHarvestRewardsController>();
  CHECK(rewards->GetTotalHarvestReward(11, Regular) == 1234);
  CHECK(rewards->GetHarvestRewardForCrop(10, Regular) == 0);
  CHECK(rewards->GetTotalHarvestReward(11, MyFarmMultiplierBonus) == 0);
  test.GrantDailyShare();
  CHECK(rewards->GetTotalHarvestReward(11, MyFarmMultiplierBonus) == 310);

  auto crops = test.Resolve<CropRepository>()->Get();
  ExpandCropsPlayed(*crops, CropGladeIndex{5, GameConstants::GladeLevelsPerCrop()[5] - 1});
  for (auto& level : crops->CropsPlayed[5]->GladesPlayed) level->NumWon = 1;
  CHECK(rewards->GetHarvestRewardForCrop(5, Regular) == 30);
}

TEST_CASE("turbo harvest halves the wait until its time is over") {
  HarvestTest test(1);
  test.Timer->ResetHarvestTimer();
  test.Time->AddForwardTime(1900);
  CHECK(!test.Timer->IsHarvestReady());
  test.Grant(std::make_shared<RewardWithAmount>(RewardSkuId::TurboHarvest, 600'000));
  auto map = std::make_shared<MapContext>();
  Features::Map::CheckTurboHarvestActiveSystem(map, test.Resolve<PlayerRepository>(),
                                               test.Resolve<ITurboHarvestTimer>())
      .Initialize();
  CHECK(map->isTurboHarvestActive());
  CHECK(test.Timer->IsHarvestReady());
  test.Time->AddForwardTime(601);
  CHECK(!test.Timer->IsHarvestReady());
  test.Timer->ResetHarvestTimer();
  test.Time->ResetForwardTime();  // a clock that was set back holds nobody up
  CHECK(test.Timer->IsHarvestReady());
}

TEST_CASE("the daily bonus comes once a day, also just after midnight, and only with the farm's season") {
  HarvestTest test(1);
  HandSetClock clock(WallClock().UtcNow(), std::chrono::hours(5));  // the player's midnight counts
  CHECK(!test.Daily->IsDailyHarvestActive());
  test.GrantDailyShare();
  double now = test.Time->GetCurrentTimeInLocalTimezone();
  test.Time->AddForwardTime(GetNextMidnight(now) + 10 - now);
  CHECK(test.Daily->IsDailyHarvestReady());
  test.Daily->DailyHarvestWasUsed();
  test.Time->AddForwardTime(86'000);
  CHECK(!test.Daily->IsDailyHarvestReady());
  test.Time->AddForwardTime(400);
  CHECK(test.Daily->IsDailyHarvestReady());
  test.Daily->DailyHarvestWasUsed();
  test.Time->ResetForwardTime();  // a clock that was set back holds nobody up
  CHECK(test.Daily->IsDailyHarvestReady());

  auto farm = test.Resolve<Farm>();
  SUBCASE("the season ends") {
    farm->IsRunning = false;
    farm->StatusChanged();
  }
  SUBCASE("its progress is cleared") { farm->ProgressCleared({}); }
  CHECK(!test.Daily->IsDailyHarvestActive());
}

TEST_CASE("a video doubles the regular part of a harvest and not the daily bonus; closing pays nothing") {
  HarvestTest test(10, true);
  test.GrantDailyShare();
  auto before = test.Credits();
  test.OpenPopup();
  test.WritePictures("harvest_daily");
  CHECK(test.Find("_totalBonusText")->Get<Engine::Text>()->Get() == "1,544");
  test.PressBack();
  CHECK(test.HasGoneBack());
  CHECK(test.Credits() == before);

  test.OpenPopup();
  test.Tap("Double/Button");
  test.Tap("OfferCollect");
  test.Play(3);
  CHECK(test.HasGoneBack());
  CHECK(test.Credits() == before + 2 * 1234 + 310);
  CHECK(!test.Timer->IsHarvestReady());

  test.OpenPopup();
  auto* popup = test.Screen.Scene.Root().GetBelow<BaseHarvestPopupView>();
  RunToEnd(popup->SetupTurboHarvestVideoAd(2 * 3'600'000));
  test.WritePictures("harvest_daily_used");
  test.Press("OfferCollect");
  CHECK(test.Credits() == before + 3 * 1234 + 310);
}

TEST_CASE("the box of a gift coupon opens, waits for its button and goes") {
  struct GiftState : State<Engine::Link<Engine::Node>>, OpensViews, UseBackgroundAttribute {
    explicit GiftState(Ref<IRewardFormatConverterFacade> formats) : Formats(std::move(formats)) {}
    Task<> OnInitialize(Engine::Link<Engine::Node> parent, CancellationToken token) override {
      View = co_await OpenView<Features::Hub::GiftCouponPopupView>("GiftCouponPopup", parent, token);
    }
    Task<StackInstruction> RunningForResult(CancellationToken token) override {
      View->Initialize("A present for your farm. Enjoy it!", token);
      View->RewardsView().SetRewardFormatConverter(Formats);
      co_await View->Show(std::make_shared<RewardWithAmount>(RewardSkuId::FreeWild, 3), token);
      co_await View->WaitForCollectButtonPressed();
      co_await View->TakeRewards();
      co_await View->Hide();
      co_return GoBack();
    }
    Ref<IRewardFormatConverterFacade> Formats;
    Ref<Features::Hub::GiftCouponPopupView> View;
  };
  StateTest test([](Container& container) { container.Bind<GiftState>(); });
  test.Open<GiftState>(test.Canvas(), 2);
  test.WritePictures("gift_coupon");
  CHECK(!test.HasGoneBack());
  test.Tap("_takeRewardButton");
  test.Play(2);
  CHECK(test.HasGoneBack());
}
