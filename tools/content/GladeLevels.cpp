#include "GladeLevels.h"

#include <array>
#include <cmath>
#include <mutex>
#include <numbers>
#include <sstream>
#include <stdexcept>

#include "Files.h"
#include "Levels.h"
#include "base/Json.h"

namespace {

constexpr int kGladeMaps = 11, kLastGladeCrop = 100;
constexpr size_t kFewestCards = 20;  // a smaller board too seldom has what a challenge asks for
constexpr size_t kMostWanted = 4;    // the meter has room for no more

/// The difficulties of a pyramid's levels, row by row from the bottom.
constexpr std::array<std::string_view, 15> kPyramid{"EASY",   "EASY",   "EASY",   "EASY",   "MEDIUM",
                                                    "EASY",   "MEDIUM", "EASY",   "MEDIUM", "EASY",
                                                    "MEDIUM", "HARD",   "MEDIUM", "HARD",   "HARD"};

struct Challenge {
  std::string Difficulty, Type;
  std::vector<std::string> Cards;
};

std::vector<Challenge> ReadChallenges(const std::string& text) {
  std::vector<Challenge> all;
  std::istringstream lines(text);
  for (std::string line; std::getline(lines, line);) {
    if (line.empty() || line[0] == '#') continue;
    std::istringstream words(line);
    auto& challenge = all.emplace_back();
    words >> challenge.Difficulty >> challenge.Type;
    for (std::string card; words >> card;) challenge.Cards.push_back(card);
    if (!std::ranges::count(kPyramid, challenge.Difficulty) ||
        (challenge.Type != "LEVEL" && challenge.Type != "STREAK") || challenge.Cards.empty() ||
        challenge.Cards.size() > kMostWanted) {
      throw std::runtime_error("this is no challenge: " + line);
    }
  }
  return all;
}

void PutWanted(JsonWriter& json, const std::string& kind, Dice& dice) {
  auto put = [&](const char* name, std::initializer_list<const char*> choices) {
    json.Name(name);
    json.Text(choices.begin()[dice(int(choices.size()))]);
  };
  bool hasColor = kind == "colour" || kind == "coloured-face", hasFace = kind == "face" || kind == "coloured-face";
  json.BeginObject();
  if (hasColor) put("CardColor", {"BLACK", "RED"});
  if (hasFace) put("CardFace", {"ACE", "2", "3", "4", "5", "6", "7", "8", "9", "10", "JACK", "QUEEN", "KING"});
  if (kind == "suit") {
    put("CardSuit", {"CLUBS", "DIAMONDS", "HEARTS", "SPADES"});
  } else if (kind == "any") {
    put("CardColor", {"WILD"});
  } else if (!hasColor && !hasFace) {
    throw std::runtime_error("a challenge can't ask for " + kind);
  }
  json.EndObject();
}

std::string MakeChallenge(const Challenge& challenge, Dice& dice) {
  JsonWriter json;
  json.BeginObject();
  json.Name("ChallengeType");
  json.Text(challenge.Type);
  json.Name("CardValues");
  json.BeginList();
  for (auto& kind : challenge.Cards) PutWanted(json, kind, dice);
  json.EndList();
  json.EndObject();
  return json.Take();
}

/// One level in three has a special card that the player knows by then, and that leaves the challenge its cards.
Features FeaturesOf(int lastLevelWon, Dice& dice) {
  Features known;
  for (auto& row : kFeatures) {
    bool suits =
        std::ranges::count(std::array{Kind::Wild, Kind::AddCards, Kind::Changer, Kind::Bomb, Kind::Color}, row.What);
    if (suits && IsKnown(row, lastLevelWon)) known.push_back(row);
  }
  if (known.empty() || dice(3)) return {};
  return {known[size_t(dice(int(known.size())))]};
}

/// A board is easier than on the main map: its challenge loses games too.
Difficulty BoardDifficulty(std::string_view difficulty, int like) {
  Difficulty wanted = DifficultyOf(like, {});
  wanted.Wins = difficulty == "EASY" ? 0.56 : difficulty == "MEDIUM" ? 0.52 : 0.48;
  wanted.Closeness = difficulty == "EASY" ? 0.3 : 0.6;
  return wanted;
}

/// The shapes that leave room for the challenge's meter, some of them moved down for it.
std::vector<Shape> ShapesBelowMeter(std::vector<Shape> all) {
  constexpr double kMeterHalfWidth = 260, kMeterBottom = 450, kLowest = -375, kHalfWidth = 90, kHalfHeight = 140;
  std::vector<Shape> fitting;
  for (auto& shape : all) {
    double down = 0, bottom = 0;
    for (auto& card : shape.Cards) {
      double angle = card.Angle * std::numbers::pi / 180, sine = std::abs(std::sin(angle)),
             cosine = std::abs(std::cos(angle));
      double across = kHalfWidth * cosine + kHalfHeight * sine, up = kHalfHeight * cosine + kHalfWidth * sine;
      if (std::abs(card.X) - across < kMeterHalfWidth) down = std::max(down, std::ceil(card.Y + up - kMeterBottom));
      bottom = std::min(bottom, card.Y - up);
    }
    if (shape.IsMadeByHand() || shape.Cards.size() < kFewestCards || bottom - down < kLowest) continue;
    for (auto& card : shape.Cards) card.Y -= down;
    fitting.push_back(std::move(shape));
  }
  return fitting;
}

struct Sources {
  std::vector<Shape> Shapes;
  std::vector<Challenge> Challenges;
};

void PutPyramid(JsonWriter& json, const Sources& from, int crop) {
  constexpr int kEasiestLike = 21;  // the levels before it are for learning
  int lastLevelWon = 0;
  for (int finished = 0; finished <= crop; ++finished) lastLevelWon += LevelsOf(finished);
  Dice dice(1'000'000 + crop);
  auto unused = from.Challenges;
  dice.Shuffle(unused);
  json.BeginList();
  for (int index = 0; index < (crop == 0 ? 1 : std::ssize(kPyramid)); ++index) {
    std::string difficulty(crop == 0 ? "MEDIUM" : kPyramid[size_t(index)]);
    auto challenge = std::ranges::find(unused, difficulty, &Challenge::Difficulty);
    if (challenge == unused.end()) throw std::runtime_error("there is no challenge of the difficulty " + difficulty);
    auto name = "Glade " + std::to_string(crop) + "-" + std::to_string(index + 1);
    auto features = FeaturesOf(lastLevelWon, dice);
    int like = kEasiestLike + lastLevelWon + index;
    auto deal = MakeDealLike(from.Shapes, like, features, BoardDifficulty(difficulty, like), name, index, dice);
    deal.insert(deal.rfind('}'),
                R"(,"GladeDifficulty":")" + difficulty + R"(","Challenge":)" + MakeChallenge(*challenge, dice));
    json.Raw(deal);
    std::rotate(challenge, challenge + 1, unused.end());  // it comes again after all others
  }
  json.EndList();
}

std::string MakeGladeConfig(const Sources& from, int map) {
  JsonWriter json;
  json.BeginObject();
  json.Name("mapLevelData");
  json.BeginObject();
  json.Name("CropFields");
  json.BeginList();
  for (int crop = FirstCrop(map); crop < FirstCrop(map + 1) && crop <= kLastGladeCrop; ++crop) {
    json.BeginObject();
    json.Name("CropType");
    json.Integer(crop);
    json.Name("Levels");
    PutPyramid(json, from, crop);
    json.EndObject();
  }
  json.EndList();
  json.EndObject();
  json.EndObject();
  return json.Take();
}

}  // namespace

void AddGlades(Builder& builder, const std::filesystem::path& folder) {
  std::string shapes = ReadFile(folder / "shapes.json"), challenges = ReadFile(folder / "challenges.txt");
  auto once = std::make_shared<std::once_flag>();  // weighing the shapes takes a while: only when a glade is made
  auto sources = std::make_shared<Sources>();
  for (int map = 0; map < kGladeMaps; ++map) {
    builder.Add(MakeJob(
        "GladeConfig_" + std::to_string(map + 1), Engine::AssetKind::File, "glade", Hash(shapes + challenges), [=] {
          std::call_once(*once, [&] { *sources = {ShapesBelowMeter(ReadShapes(shapes)), ReadChallenges(challenges)}; });
          return Job::Blocks{Engine::Pack(MakeGladeConfig(*sources, map), Engine::Packing::Fast)};
        }));
  }
}
