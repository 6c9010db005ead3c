/*
 * Exercises payments and rewards through a real container, with the records held in memory and the
 * live features replaced by small recorders. Every case builds its own Shop, calls
 * IFinanceProcessor through it and then reads the records, events or log lines that resulted. The
 * order of steps within a case matters, as later checks build on the balances left by earlier
 * ones.
 */
#include <doctest/doctest.h>

#include "base/LogCapture.h"
#include "common/finance/FeatureGoods.h"
#include "common/finance/FinanceAnalytics.h"
#include "common/finance/FinanceInstaller.h"
#include "common/finance/FinanceProcessor.h"
#include "common/player/PlayerFixture.h"
#include "common/player/records/MiniGameRecords.h"
#include "common/player/records/MissionRecords.h"
#include "common/player/repositories/HeldRecord.h"

using namespace Common;
using RewardSkuId::Credits, RewardSkuId::CropMasterExtraPicks, RewardSkuId::DecoCurrency, RewardSkuId::DiceQuestDice,
    RewardSkuId::DiceQuestEnergy, RewardSkuId::DoubleCredits, RewardSkuId::DoubleHarvest,
    RewardSkuId::FarmHarvestMultiplier, RewardSkuId::Gems, RewardSkuId::GoldenTicket, RewardSkuId::MissionPoints,
    RewardSkuId::NarrativeEnergy, RewardSkuId::Pack, RewardSkuId::Pinata, RewardSkuId::TurboHarvest,
    RewardSkuId::WinStreakCarrot;

namespace {
struct Alerts : Object, IFarmAlerts {
  std::vector<std::string> Sources;
  void SendGemsAccumulationFarmInactive(const std::string& source) override { Sources.push_back(source); }
};
// Starts with room for 5. AddEnergy doesn't limit anything itself, so a balance above the cap
// would show that the goods had not cut the reward.
struct Energy : Object, INarrativeEnergy {
  std::int32_t Now = 95;
  std::int32_t EnergyBalance() const override { return Now; }
  std::int32_t EnergyCap() const override { return 100; }
  void AddEnergy(std::int32_t change) override { Now += change; }
};
// Counts the calls, which lets a test see that a grant signals readiness and a payment doesn't.
struct Harvest : Object, IHarvestReadiness {
  int Ready = 0;
  void SetHarvestReady() override { ++Ready; }
};

struct LevelCost : ILevelCostProvider {
  std::int32_t GetLastLevelCostInCredits() override { return 5000; }
};

struct Shop : PlayerFixture {
  // The feature objects are bound before finance is installed and the eager services are created,
  // so that these can get them. Credits are set to 0 last, so the cases can count from there
  // whatever the fixture starts with.
  Shop() {
    Bind<IRepository<GemsData>>(Gems);
    Bind<IRepository<FarmSeasonProgressResponse>>(Farm);
    Bind<IRepository<DecoCurrencyData>>(DecoCurrency);
    Bind<IRepository<DecoStoreStateResponse>>(DecoStore);
    Bind<IRepository<UserDiceState>>(Dice);
    Bind<IRepository<FarmHarvestMultiplierData>>(Multiplier);
    Bind<IFarmAlerts>(FarmAlerts);
    Bind<INarrativeEnergy>(Narrative);
    Bind<IHarvestReadiness>(DailyHarvest);
    Bind<ILevelCostProvider>(std::make_shared<LevelCost>());
    InstallFinance(*Services);
    Start();
    Services->CreateEager();
    Finance = Services->Resolve<IFinanceProcessor>();
    Player().Credits = 0;
  }
  // Binds an existing object rather than a type, so the test reads and changes the very record
  // that the goods work on.
  template <class I, class T>
  void Bind(const Ref<T>& object) {
    Services->Bind<T>(object).template As<I>();
  }
  bool Grant(RewardSkuId kind, std::int32_t amount, SkuChangeSource source = SkuChangeSource::InLevel) {
    return Finance->Process(std::make_shared<RewardWithAmount>(kind, amount), source);
  }
  bool Pay(RewardSkuId kind, std::int32_t amount, SkuChangeSource source = SkuChangeSource::InLevel) {
    return Finance->Process(std::make_shared<PriceWithAmount>(kind, amount), source);
  }

  // Inside Shop these members hide the enumerators of the same name from the using line: Gems is
  // the record here, and the kind has to be written RewardSkuId::Gems.
  Ref<HeldRecord<GemsData>> Gems = std::make_shared<HeldRecord<GemsData>>();
  Ref<HeldRecord<FarmSeasonProgressResponse>> Farm = std::make_shared<HeldRecord<FarmSeasonProgressResponse>>();
  Ref<HeldRecord<DecoCurrencyData>> DecoCurrency = std::make_shared<HeldRecord<DecoCurrencyData>>();
  Ref<HeldRecord<DecoStoreStateResponse>> DecoStore = std::make_shared<HeldRecord<DecoStoreStateResponse>>();
  Ref<HeldRecord<UserDiceState>> Dice = std::make_shared<HeldRecord<UserDiceState>>();
  Ref<HeldRecord<FarmHarvestMultiplierData>> Multiplier = std::make_shared<HeldRecord<FarmHarvestMultiplierData>>();
  Ref<Alerts> FarmAlerts = std::make_shared<Alerts>();
  Ref<Energy> Narrative = std::make_shared<Energy>();
  Ref<Harvest> DailyHarvest = std::make_shared<Harvest>();
  Ref<IFinanceProcessor> Finance;
};
}  // namespace

TEST_CASE("credits are granted and paid") {
  Shop shop;
  CHECK(shop.Grant(Credits, 100));
  // One more than the balance is refused and takes nothing; the exact balance can be paid.
  CHECK(!shop.Pay(Credits, 101));
  CHECK(shop.Player().Credits == 100);
  CHECK(shop.Pay(Credits, 100));
  CHECK(shop.Player().Credits == 0);
  // A price of 0 goes through even with an empty balance, whereas a reward of 0 is refused below.
  CHECK(shop.Pay(Credits, 0));
  // Credits are counted, so a price with a multiplier is a caller's mistake and throws instead of
  // returning false.
  CHECK_THROWS_AS(shop.Finance->Process(std::make_shared<PriceWithMultiplier>(Credits, 2), SkuChangeSource::InLevel),
                  InvalidCast);
  LogCapture log;
  CHECK(!shop.Grant(Credits, 0));
  CHECK(!shop.Grant(Pack, 1));
  // The unknown type is logged as critical and still appears here, so Lines gives the asked level
  // and those above it.
  CHECK(log.Lines(LogLevel::Warning) ==
        std::vector<std::string>{"[Finance] Trying to add reward Credits with negative amount 0",
                                 "[Common.IFinanceProcessor] Unknown reward type Pack"});
}

TEST_CASE("a negative price is refused") {
  Shop shop;
  // A bare comparison of the balance with the price would pass, as 0 is more than -5.
  CHECK(!shop.Finance->IsEnough(PriceWithAmount(Credits, -5)));
  CHECK(!shop.Pay(Credits, -5));
  // Takes the other branch of the sign check, the one for multipliers.
  CHECK(!shop.Finance->Process(std::make_shared<PriceWithMultiplier>(FarmHarvestMultiplier, -2),
                               SkuChangeSource::InLevel));
  CHECK(shop.Player().Credits == 0);
  CHECK(shop.DailyHarvest->Ready == 0);
}

TEST_CASE("of several rewards each is tried, and everybody is told in order") {
  Shop shop;
  std::vector<std::string> news;
  auto wallet = shop.Repository<IWalletDataPart>();
  auto price = std::make_shared<PriceWithAmount>(Credits, 50);
  // The array holds the subscriptions until the case ends; dropping one would silence its news.
  Subscription listening[] = {
      wallet->OnUpdated.Subscribe([&](auto&) { news.push_back("stored"); }),
      shop.Finance->SubscribeEnoughChanged(price, [&](bool is) { news.push_back(is ? "affordable" : "too dear"); }),
      shop.Finance->TransactionProcessed.Subscribe([&](auto& each) { news.push_back("changed " + ToText(each.Kind)); }),
      shop.Finance->OnProcessCompleted.Subscribe([&](auto& done) {
        news.push_back("done " + std::to_string(done.ProcessedTransactions.size()) +
                       (done.IsSuccess ? "" : " not all"));
      })};
  LogCapture log;
  // Nothing handles Pinata here, so the middle reward fails. The gems after it must arrive all the
  // same.
  CHECK(!shop.Finance->Process(
      std::make_shared<RewardListContainer>(RewardList{std::make_shared<RewardWithAmount>(Credits, 60),
                                                       std::make_shared<RewardWithAmount>(Pinata, 1),
                                                       std::make_shared<RewardWithAmount>(RewardSkuId::Gems, 5)}),
      SkuChangeSource::InLevel));
  CHECK(shop.Gems->Data->Gems == 5);
  // The wallet is stored before anybody hears of it, then the watched price of 50 turns affordable
  // with 60 credits. Gems lie in another record, hence no second "stored". Two of the three
  // rewards went through.
  CHECK(news == std::vector<std::string>{"stored", "affordable", "changed Credits", "changed Gems", "done 2 not all"});
  CHECK(log.Lines(LogLevel::Critical).size() == 1);

  news.clear();
  CHECK(shop.Grant(Credits, 100));
  CHECK(shop.Pay(Credits, 120));
  // 60 + 100 leaves the price of 50 affordable, so the first call brings no news of it. 160 - 120
  // = 40 is below 50, and the change is told once.
  CHECK(news == std::vector<std::string>{"stored", "changed Credits", "done 1", "stored", "too dear", "changed Credits",
                                         "done 1"});
  CHECK(shop.Finance->Process(std::make_shared<RewardListContainer>(RewardList()), SkuChangeSource::InLevel));
}

TEST_CASE("a container's rewards follow the level's cost") {
  Shop shop;
  RewardsData data;
  data.Credits = 100;
  data.CreditsFactor = 0.5;
  data.Undos = 2;
  // Only the credits are reset by Shop, so the undos are compared with what the player had before.
  auto before = shop.Player().FreeUndo;
  CHECK(shop.Finance->Process(std::make_shared<RewardContainer>(data), SkuChangeSource::LuckyWheel));
  // 100 fixed credits and 0.5 of the level cost of 5000 make 100 + 2500 = 2600.
  CHECK(shop.Player().Credits == 2600);
  CHECK(shop.Player().FreeUndo == before + 2);
}

TEST_CASE("goods with rules of their own") {
  Shop shop;
  LogCapture log;
  auto& player = shop.Player();

  // The streak holds at most 5 carrots: 3 + 2 fills it, and one more is refused.
  CHECK((shop.Grant(WinStreakCarrot, 3) && shop.Grant(WinStreakCarrot, 2) && !shop.Grant(WinStreakCarrot, 1)));
  CHECK(player.WinStreak->CurrentProgress == 5);

  // Of the 20 only 5 fit between 95 and the cap of 100, and the reward still succeeds. With no
  // room left, even 1 is refused.
  CHECK(shop.Grant(NarrativeEnergy, 20));
  CHECK((shop.Narrative->Now == 100 && !shop.Grant(NarrativeEnergy, 1)));

  // The boost ended 50 seconds ago, so the new one counts from now and not from the old end.
  // 7,200,000 milliseconds are 7200 seconds.
  player.DoubleHarvestEndTime = shop.Clock->Now - 50;
  CHECK((shop.Grant(TurboHarvest, 7'200'000) && player.DoubleHarvestEndTime == shop.Clock->Now + 7200));
  // Less than a full second is accepted but adds nothing: 999 / 1000 is 0 in whole numbers.
  CHECK((shop.Grant(TurboHarvest, 999) && player.DoubleHarvestEndTime == shop.Clock->Now + 7200));

  // 3 + 2 - 3 leaves 2 rounds, too few for a price of 6. The chain of && also fixes the order of
  // the calls.
  CHECK((shop.Grant(DoubleHarvest, 3) && shop.Grant(DoubleHarvest, 2) && shop.Pay(DoubleHarvest, 3)));
  CHECK((player.HarvestMultiplier == 2 && player.HarvestMultiplierRounds == 2 && !shop.Pay(DoubleHarvest, 6)));

  shop.Multiplier->Data->Multiplier = 0.5;
  auto multiply = std::make_shared<RewardWithMultiplier>(FarmHarvestMultiplier, 1.5);
  CHECK(shop.Finance->Process(multiply, SkuChangeSource::InLevel));
  // The reward adds to the multiplier, 0.5 + 1.5 = 2, and makes the harvest ready.
  CHECK((shop.Multiplier->Data->Multiplier == 2 && shop.DailyHarvest->Ready == 1));
  CHECK(
      shop.Finance->Process(std::make_shared<PriceWithMultiplier>(FarmHarvestMultiplier, 3), SkuChangeSource::InLevel));
  // Paying 3 out of 2 succeeds and stops at 0. The count of ready signals stays at 1.
  CHECK((shop.Multiplier->Data->Multiplier == 0 && shop.DailyHarvest->Ready == 1));

  // With season 12 running, item 1203 is claimed and item 1303 is refused.
  shop.Farm->Data->SeasonId = 12;
  CHECK(shop.Finance->Process(std::make_shared<DecoItemReward>(1203), SkuChangeSource::InLevel));
  CHECK(!shop.Finance->Process(std::make_shared<DecoItemReward>(1303), SkuChangeSource::InLevel));
  CHECK(shop.Farm->Data->Decorations.at(0).State == DecorationState::Claimed);

  // A coupon needs its item in the store: 7 is there and becomes claimable, 8 isn't.
  shop.DecoStore->Data->StoreItems.emplace_back().DecoId = 7;
  CHECK(shop.Finance->Process(std::make_shared<DecoCouponReward>(7), SkuChangeSource::InLevel));
  CHECK(!shop.Finance->Process(std::make_shared<DecoCouponReward>(8), SkuChangeSource::InLevel));
  CHECK(shop.DecoStore->Data->StoreItems[0].State == DecoItemState::Claimable);

  // A spin can't be paid before the wheel is granted, and one grant pays for exactly one spin.
  auto spin = std::make_shared<SuperLuckyWheelPrice>();
  CHECK(!shop.Finance->Process(spin, SkuChangeSource::InLevel));
  CHECK(shop.Finance->Process(std::make_shared<SuperLuckyWheelReward>(), SkuChangeSource::InLevel));
  CHECK((shop.Finance->Process(spin, SkuChangeSource::InLevel) &&
         !shop.Finance->Process(spin, SkuChangeSource::InLevel)));

  CHECK((shop.Pay(RewardSkuId::Gems, 10) && shop.Gems->Data->Gems == 0));  // its server takes them
  // Without a record there is nowhere to add the currency, so the grant fails.
  shop.DecoCurrency->Data = nullptr;
  CHECK(!shop.Grant(RewardSkuId::DecoCurrency, 5));

  // 9 - 4 = 5. As the payment comes from a restore, the viewed points follow the balance down.
  CHECK((shop.Grant(MissionPoints, 9) && shop.Pay(MissionPoints, 4, SkuChangeSource::Restore)));
  CHECK(player.FarmerPassData->MissionPointsViewedFreemium == 5);
  CHECK((shop.Grant(CropMasterExtraPicks, 2) && shop.Grant(DiceQuestEnergy, 3) && shop.Grant(GoldenTicket, 1)));
  CHECK((player.StarChasePlayerData->ExtraPicks == 2 && player.DiceQuestPlayerData->Energy == 3));
}

TEST_CASE("balances are reported, in a level at its end") {
  Shop shop;
  auto analytics = shop.Services->Resolve<IFinanceAnalytics>();
  auto& events = shop.Analytics->Events;
  // Takes the events out and leaves the list empty, so each check sees just what came since the
  // last one.
  auto updates = [&] {
    std::vector<std::string> found;
    for (auto& event : std::exchange(events, {})) {
      if (event.Name == "balance_update") found.push_back(event.Fields.Find("sku_update")->Text);
    }
    return found;
  };
  shop.Grant(Credits, 500);
  CHECK(updates() ==
        std::vector<std::string>{R"([{"sku_id":0,"balance_after":{"amount":500},"update":{"amount":500}}])"});
  // While sending is off, changes are gathered by kind: 100 - 30 becomes one update of 70 on a
  // balance of 570. The gems are left out of this report.
  analytics->DisableSendingAnalytics();
  shop.Grant(Credits, 100);
  shop.Pay(Credits, 30);
  shop.Grant(DoubleCredits, 2);
  shop.Grant(RewardSkuId::Gems, 5);
  CHECK(updates().empty());
  analytics->EnableSendingAnalytics();
  CHECK(updates() == std::vector<std::string>{R"([{"sku_id":0,"balance_after":{"amount":570},"update":{"amount":70}},)"
                                              R"({"sku_id":252,"balance_after":{"rounds":2},"update":{"rounds":2}}])"});

  shop.Farm->Data->SeasonId = 3;
  shop.Grant(RewardSkuId::Gems, 1);
  shop.Grant(RewardSkuId::Gems, 1, SkuChangeSource::Restore);
  shop.Grant(DiceQuestDice, 1, SkuChangeSource::Restore);
  // Of the two gem grants only one is reported, while the dice are reported even for a restore.
  CHECK(shop.Analytics->Names() == std::vector<std::string>{"balance_update_gems", "balance_update_dice"});
  shop.Farm->Data = nullptr;
  // With no season record, gems raise the farm alert, which carries the name of their source. The
  // gem grants before this one raised none.
  shop.Grant(RewardSkuId::Gems, 1, SkuChangeSource::Harvest);
  CHECK(shop.FarmAlerts->Sources == std::vector<std::string>{"Harvest"});
}
