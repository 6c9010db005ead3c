// Seconds: 45
#include <doctest/doctest.h>

#include "base/LogCapture.h"
#include "common/finance/FinanceProcessor.h"
#include "common/player/records/TutorialRecords.h"
#include "ecs/components/MetaFeatures.h"
#include "farm/season/api/GemsAccumulation.h"
#include "farm/season/api/IFarmProgressService.h"
#include "farm/season/api/IFarmService.h"
#include "map/harvest/api/DailyHarvest.h"
#include "playfield/requests/IDecoSpinner.h"
#include "tests/SurePlayer.h"

using namespace Features::Farm;

namespace {

struct GemHunter : SurePlayer {
  explicit GemHunter(int level = 12, const std::filesystem::path& folder = {}, bool isOffline = false)
      : SurePlayer(folder, OptionsFor(level, isOffline)) {
    WaitForMap();
    PlayUntil("the farm", [this] { return Resolve<IFarmService>()->FarmStatus() == FarmStatus::Active; });
  }
  static LocalServices::Options OptionsFor(int level, bool isOffline) {
    LocalServices::Options options{.Level = level, .Flags = {{"MyFarm", true}, {"WinStreak", false}}};
    if (isOffline) options.Faults.insert("offline");
    return options;
  }

  int Gems() const { return Resolve<IRepository<GemsData>>()->Get()->Gems; }
  int GemsOfServer() {
    auto outcome = std::make_shared<ResponseResultStorage>();
    Resolve<IFarmProgressService>()->GetSeasonProgress({}, outcome).Forget();
    PlayUntil("the season", [&] { return outcome->ResponseResult == ResponseResultStorage::Result::Success; });
    return Gems();
  }
  std::string TextOf(std::string_view path) const { return Find(path)->Get<Engine::Text>()->Get(); }
  std::string Meter() const { return TextOf("GemsMeter/_rootTransform/_gemsCountText"); }
  void KnowGems() {
    Player().TutorialFlags->Farm->GemsInLevelComplete = Player().TutorialFlags->Farm->IntroduceGemsComplete = true;
  }
  void PlayToFirstGem() {
    for (int moves = 0; !Gems(); ++moves) {
      REQUIRE(moves < 200);
      MakeMove();
    }
  }
};

struct HalfMore : Object, Features::GemsAccumulation::IGemsPromotionService {
  std::int32_t GetPromotionPercentage(GamePriceMode) const override { return 50; }
};

struct Spinner : Object, Features::Playfield::IDecoSpinner {
  bool IsAvailable() const override { return true; }
  std::vector<int> GetRewards(GamePriceMode) const override { return {5, 0, 20, 50}; }
  int CollectionId() const override { return 1; }
  std::string GetCurrencyIconKey(int) const override { return "Medium[DecoCurrency]"; }
};

}  // namespace

TEST_CASE("gems are taught, fill the basket and the meter, and the service counts the same") {
  GemHunter game;
  game.Play(1);
  CHECK(game.Meter() == "0");
  Ref<IReward> share = std::make_shared<RewardWithMultiplier>(RewardSkuId::FarmHarvestMultiplier, 0.25);
  game.Resolve<IFinanceProcessor>()->Process(share, SkuChangeSource::FarmReward);
  CHECK(game.Resolve<Features::Harvest::IDailyHarvestService>()->IsDailyHarvestActive());
  game.WaitForLevel();
  game.Play(2);
  game.WritePictures("gems_level");
  int dealt = 0;
  auto cards = game.World().GetGroup(M::LootCard);
  for (auto& card : cards) dealt += card.lootCard().Gems;
  CHECK((cards.Count() >= 2 && cards.Count() <= 4));

  game.PlayToFirstGem();
  game.Play(0.3);
  game.WritePictures("gems_lesson_level");
  int first = game.Gems();
  AnswerPrompt(game);
  CHECK(game.TextOf("GemsBasket/Count/_gemsCountText") == std::to_string(first));
  game.Player().FreeUndo = 1;
  game.TapAt(*game.Find("_undoPriceView"));
  game.Play(1);
  CHECK(game.World().GetGroup(M::AllOf(M::LootCardCollected, M::PlayedCard)).IsEmpty());
  game.Win();
  game.Play(0.1);
  int total = dealt + game.World().accumulatedGemsBonus().Gems;
  CHECK(total > dealt);
  CHECK(game.Gems() == total);

  game.PlayUntil("the lesson", [&] { return game.Shows("TutorialStaticArrow"); });
  game.Play(1.5);
  game.WritePictures("gems_lesson_won");
  CHECK(game.Meter() == std::to_string(total));
  AnswerPrompt(game);
  CHECK(game.Player().TutorialFlags->Farm->GemsInLevelComplete);
  CHECK(game.Player().TutorialFlags->Farm->IntroduceGemsComplete);
  CHECK(game.CountEvents(R"("farm_user_config")") == 1);
  CHECK(game.GemsOfServer() == total);
  game.Press("Next");
  game.PlayUntil("the map", [&] { return game.Shows("_playBtn") || game.IsOnMap(); });
  game.WritePictures("gems_map");
  CHECK(game.Meter() == std::to_string(total));
}

TEST_CASE("a player who goes on early sees the final sums, with the promotion and the spin machine") {
  GemHunter game(27);
  game.KnowGems();
  game.Player().TutorialFlags->TutorialMode2InfoComplete = true;
  auto& container = *game.Runner->Game();
  container.Unbind<Features::GemsAccumulation::IGemsPromotionService>();
  container.Bind<HalfMore>().As<Features::GemsAccumulation::IGemsPromotionService>().Single();
  container.Unbind<Features::Playfield::IDecoSpinner>();
  container.Bind<Spinner>().As<Features::Playfield::IDecoSpinner>().Single();
  game.TapStone(game.CurrentLevel());
  game.Play(3);
  game.WritePictures("gems_level_start");
  game.WaitForLevel();
  game.Win();
  game.PlayUntil("the window", [&] { return game.FindButton("Next"); });
  game.Play(0.4);
  Engine::Click(game.FindButton("Next")->Owner());
  game.Play(0.1);
  game.WritePictures("gems_won_early");
  CHECK(game.World().accumulatedGemsPromotion().GemsCount > 0);
  CHECK(game.TextOf("_gemsCollectedValueText").ends_with(">" + std::to_string(game.Gems())));
  CHECK(game.TextOf("_gemsPromotion/_text") == "+50%");
  CHECK(game.Meter() == std::to_string(game.Gems()));
  CHECK(game.TextOf("Sector0/Amount") == "0");
  CHECK(game.Find("Sector2/Highlight")->IsActive());

  // Who waits sees the same sum, counted in steps.
  int before = game.Gems();
  if (auto* next = game.FindButton("Next")) Engine::Click(next->Owner());  // the early press may have led on already
  game.WaitForLevel();
  game.Win();
  game.PlayUntil("the sum", [&] {
    auto* text = game.Find("_gemsCollectedValueText");
    return text && game.Gems() > before &&
           text->Get<Engine::Text>()->Get().ends_with(">" + std::to_string(game.Gems() - before));
  });
  CHECK(game.Shows("_gemsPromotion"));
}

TEST_CASE("the window of a lost level shows the meter with the gems that were found") {
  GemHunter game;
  game.KnowGems();
  game.WaitForLevel();
  game.PlayToFirstGem();
  REQUIRE(!game.PlayLevel(LevelPlayer::Way::OnlyDraw));
  game.PlayUntil("the window", [&] { return game.FindButton("Retry"); });
  game.Play(2);
  game.WritePictures("gems_meter_lost");
  REQUIRE(game.Shows("GemsMeter"));
  CHECK(game.Meter() == std::to_string(game.Gems()));
}

TEST_CASE("gems found offline in a lost level stay, also without their views, and reach the service later") {
  TestFolder folder;
  {
    GemHunter(12, folder.Path).KnowGems();
  }
  GemHunter game(0, folder.Path, true);
  game.KnowGems();
  BreakAssets(*game.Runner->Game(), {"GemView", "CollectedGemFX", "GemsMeter", "PlayfieldCardTapAudioConfig"});
  LogCapture log;
  game.WaitForLevel();
  game.PlayToFirstGem();
  REQUIRE(!game.PlayLevel(LevelPlayer::Way::OnlyDraw));
  int found = game.World().accumulatedGems().Gems;
  game.PlayUntil("the window", [&] { return game.Shows("FinishLevelStatsViewFarm"); });
  game.Play(2);
  game.WritePictures("gems_lost");
  CHECK(!game.Shows("_youWonTextObject"));
  CHECK(game.Gems() == found);
  CHECK(log.Lines(LogLevel::Error).size() >= 3);

  game.Services.IsReachable = true;
  game.Play(130);
  CHECK(game.GemsOfServer() == found);
}
