// Seconds: 60
#include <doctest/doctest.h>

#include "LevelTrial.h"
#include "MapLevels.h"
#include "farm/glade/api/GladeLayout.h"

using namespace Features::GoldenGlade;

namespace {
/// "STREAK csf": the type, and for each card whether it asks for a colour, a suit, a face, a coloured face or any.
std::string KindOf(const Features::Playfield::Data::Challange::ChallengeProperty& challenge) {
  using namespace Features::Playfield::Data;
  std::string kind = challenge.ChallengeType == Challange::ChallengeType::STREAK ? "STREAK " : "LEVEL ";
  for (auto& card : challenge.CardValues) {
    bool hasColor =
        card.CardColor == Cards::CardSuitColorType::RED || card.CardColor == Cards::CardSuitColorType::BLACK;
    bool hasSuit = card.CardSuit != Cards::CardSuitType::NONE, hasFace = card.CardFace != Cards::CardFaceType::NONE;
    kind += hasSuit ? 's' : hasFace ? (hasColor ? 'F' : 'f') : hasColor ? 'c' : 'a';
  }
  return kind;
}
}  // namespace

// ALL_GLADES=1 plays every level, which takes minutes.
TEST_CASE("every crop has its pyramid, whose levels a plain player can win with their challenges") {
  constexpr int kMostDeals = 30;
  int every = std::getenv("ALL_GLADES") ? 1 : 17, number = 0;
  LevelTrial trial;
  std::map<std::string, Outcomes> byKind;
  for (int map = 0; map < MaxGladeMapIndex; ++map) {
    auto levels = MapLevels::ReadAsset("GladeConfig_" + std::to_string(map + 1));
    int expected = 0;
    for (int crop = GetStartGladeCropIndex(map); crop <= GetEndGladeCropIndexFromAssets(map); ++crop) {
      expected += GetNumberOfLevelsInGlade(crop);
    }
    CHECK(std::ssize(levels) == expected);
    for (auto& level : levels) {
      auto& deal = level.Original;
      CAPTURE(deal.Name);
      REQUIRE(deal.Challenge);
      if (number++ % every) continue;
      auto outcomes = trial.Play(deal, LevelTrial::Deals::Chosen, 1);
      byKind[KindOf(*deal.Challenge)] += outcomes;
      for (int deals = 1; deals < kMostDeals && outcomes.AtLeast(1) == 0; ++deals) {
        outcomes += trial.Play(deal, LevelTrial::Deals::Chosen, 1);
      }
      CHECK(outcomes.AtLeast(1) > 0);
      CHECK(outcomes.FailedSearches == 0);
    }
  }
  for (auto& [kind, outcomes] : byKind)
    MESSAGE(kind, ": ", int(100 * outcomes.AtLeast(1)), " % of ", outcomes.Games(), " games won");
}
