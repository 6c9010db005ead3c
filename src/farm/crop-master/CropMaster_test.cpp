/*
 * Checks the feature's rules without a running engine: how stars lead to crates and picks, how
 * prizes are drawn from the configuration, how wide the progress bar is, where the crate stands
 * and which level is most profitable. The configuration is built as JSON text by small helpers,
 * and chance is replaced by a fixed source, so every result can be worked out by hand.
 */
#include <doctest/doctest.h>

#include "common/player/queries/CropQueries.h"
#include "farm/crop-master/map/CrateOnMapController.h"
#include "farm/crop-master/map/GoToMostProfitablePlayerMarkerState.h"
#include "farm/crop-master/map/StarsProgressBarView.h"
#include "farm/crop-master/rules/CropMasterConfig.h"

using namespace Features::CropMaster;
using Common::CropType;
using Common::MainMapLevelNumber;

namespace {
struct Fixed : IRandom {
  int Next() override { return Value; }
  explicit Fixed(int value) : Value(value) {}
  // The upper bound is exclusive, so the fixed value is clamped to max - 1. With min 0 and max 5,
  // a value of 9 gives 4.
  int Next(int min, int max) override { return std::clamp(Value, min, max - 1); }
  double NextDouble() override { return 0; }
  int Value;
};

// Values rise while indexes fall: with 15 prizes the first has value 0 and index 15, the last
// value 14 and index 1. A reader that ignored the index would therefore return them in the wrong
// order.
std::string Prizes(std::string_view type, int count = 15) {
  std::string list;
  for (int i = 0; i < count; ++i) {
    list += (i ? "," : "") + std::string(R"({"Type":")") + std::string(type) + R"(","Value":)" + std::to_string(i) +
            R"(,"Index":)" + std::to_string(count - i) + "}";
  }
  return "[" + list + "]";
}
// The two ranges overlap from level 100 to 120, which lets a test see which one wins. The given
// prizes go into both, but in the second range their probability is 0.
std::string Config(const std::string& prizes) {
  return R"({"startCropIndex":2,"starsThresholds":[0,30,50,70,90],"minigamePicks":[0,3,4,5,10],"minigameConfigs":[
    {"StartLevel":1,"EndLevel":120,"ProbabilityConfigs":[{"Probability":0,"Rewards":)" +
         Prizes("UNDO") + R"(},{"Probability":0.01,"Rewards":)" + prizes + R"(}]},
    {"StartLevel":100,"EndLevel":200,"ProbabilityConfigs":[{"Probability":0,"Rewards":)" +
         prizes + "}]}]}";
}

// Asks the configuration crate by crate, so the ladder holds star counts for this crop instead of
// the percentages in the JSON.
ProgressionConfig LadderOf(const CropMasterConfig& config, CropType crop) {
  ProgressionConfig ladder;
  for (int crate = 0; crate < kCrateTypes; ++crate) {
    ladder.StarsThresholds[size_t(crate)] = config.GetStarsForCrate(CrateType(crate), crop);
    ladder.Picks[size_t(crate)] = config.GetPicksForCrate(CrateType(crate));
  }
  return ladder;
}
}  // namespace

TEST_CASE("stars reach the crates of a crop, and crates give picks") {
  using enum CrateType;
  auto config = CropMasterConfig::Parse(Config(Prizes("COINS")));
  REQUIRE(config.IsValid());
  auto ladder = LadderOf(config, CropType::PUMPKIN);  // 15 levels
  // 15 levels with 3 stars each make 45. 30% of that is 13.5 and needs 14 stars, 50% is 22.5 and
  // needs 23, 70% gives 32 and 90% gives 41. The last entry, for the perfect crate, is all 45.
  CHECK(ladder.StarsThresholds == std::array{0, 14, 23, 32, 41, 45});
  // The pairs sit on both sides of a threshold: 13 stars still leave the crate locked, 14 open it.
  const std::pair<int, CrateType> kCrates[] = {{0, LockedWooden}, {13, LockedWooden}, {14, Wooden},        {31, Silver},
                                               {32, Golden},      {44, Diamond},      {45, PerfectDiamond}};
  for (auto [stars, crate] : kCrates) {
    CAPTURE(stars);
    CHECK(ladder.GetCrateByStars(stars) == crate);
  }
  CropProgressionData progression{.ProgressionConfig = ladder, .SupportExtraPicks = 8};
  // A locked crate gives nothing, even with 8 extra picks at hand.
  CHECK(progression.GetPicksForCrate(LockedWooden) == 0);
  // 5 picks of the golden crate plus the 8 extra ones.
  CHECK(progression.GetPicksForCrate(Golden) == 13);
  // Not 10 + 8 = 18: the result equals the 15 prizes of a list.
  CHECK(progression.GetPicksForCrate(PerfectDiamond) == 15);
  CHECK((GetNextVisualCrate(Golden) == Diamond && GetNextVisualCrate(Diamond) == Diamond));
}

TEST_CASE("the first range of a level gives one of its lists, in the order of its places") {
  auto config = CropMasterConfig::Parse(Config(Prizes("COINS")));
  Fixed random(0);
  // Level 110 lies in both ranges and the first one counts. Its UNDO list has probability 0, so
  // even the lowest roll, 0, must pass over it and draw the coins.
  auto* drawn = config.DrawMiniGameRewards(MainMapLevelNumber(110), random);
  REQUIRE(drawn);
  CHECK((drawn->front().Type == Common::RewardType::COINS && drawn->front().Value == 14 && drawn->back().Value == 0));
  // Level 150 lies only in the second range, whose single list has probability 0. Level 201 lies
  // in no range.
  CHECK(!config.DrawMiniGameRewards(MainMapLevelNumber(150), random));  // nothing in it may come
  CHECK(!config.DrawMiniGameRewards(MainMapLevelNumber(201), random));
}

TEST_CASE("a configuration with an unknown prize or too few of them is refused as a whole") {
  // The lower-case "undo" fails although "UNDO" is accepted in the same text, so names are
  // case-sensitive. The last entry has a known type but one prize less than 15.
  for (auto& prizes : {Prizes("undo"), Prizes("VIP_COINS"), Prizes("4"), Prizes("COINS", 14)}) {
    CAPTURE(prizes);
    CHECK_THROWS(CropMasterConfig::Parse(Config(prizes)));
  }
}

TEST_CASE("the bar fills towards the next crate") {
  auto width = &CropMasterStarsProgressBarView::CalculateProgressBarWidth;
  // The bar is 30 wide when empty and 130 when full: 30 + 100 * 13 / 14 = 122.86.
  CHECK(width(0, 14, 13) == doctest::Approx(122.86).epsilon(0.001));
  CHECK(width(0, 14, 15) == 130);
  // Equal thresholds leave no distance to divide by, and the bar counts as full.
  CHECK(width(41, 41, 41) == 130);
  CHECK(width(14, 23, 14) == 30);
}

TEST_CASE("the crate stands on the stone after its crop") {
  using Features::Map::Data::CropViewData;
  auto stone = [](int number, float x) { return Features::Map::Data::LevelViewData{.LevelNumber = number, .PosX = x}; };
  Features::Map::Data::MapViewData view;
  for (int crop = 0; crop <= 11; ++crop) {
    // Each crop gets a first stone numbered crop * 10 + 1 at x = crop * 100. The second stone, at
    // x = 1, would show up in the result if the wrong one were taken.
    view.Crops.push_back(CropViewData{.Levels = {stone(crop * 10 + 1, float(crop) * 100), stone(0, 1)}});
  }
  auto middle = GetCrateLevelStone(view, 0, CropType(2));
  REQUIRE(middle);
  CHECK((middle->Level == 31 && middle->Position.x == 300));
  auto last = GetCrateLevelStone(view, 0, CropType(10));  // the stone of the levels to come
  REQUIRE(last);
  CHECK((last->Level == 0 && last->Position.x == 1100));
  CHECK(!GetCrateLevelStone(view, 0, CropType(11)));
}

TEST_CASE("the most profitable level is the newest, or of an open crop the one with the fewest stars") {
  Common::PlayerData player;
  ExpandCropsPlayed(player, Common::CropLevelIndex{0, 1});
  auto choose = [&] { return GetMostProfitableLevelInLatestCrop(player, player).Index; };
  for (auto& level : player.CropsPlayed[0]->LevelsPlayed) level->IsEnabled = true;
  CHECK(choose() == 1);
  ExpandCropsPlayed(player, Common::CropLevelIndex{0, 3});
  for (int index = 0; int stars : {3, 1, 2, 1}) player.CropsPlayed[0]->LevelsPlayed[size_t(index++)]->NumStars = stars;
  // Levels 1 and 3 tie with one star, and the earlier is chosen.
  CHECK(choose() == 1);
}
