#include "Levels.h"

#include <array>
#include <cmath>
#include <numbers>
#include <numeric>
#include <span>
#include <sstream>
#include <stdexcept>
#include <utility>

#include "Balance.h"
#include "Features.h"
#include "TrialGame.h"
#include "base/Json.h"

namespace {

constexpr int kEasyLevels = 20;  // the first levels, with the lightest shapes and the same streaks

constexpr std::array kUnfoldTypes{"DEFAULT", "DISTANCE_IN", "DISTANCE_OUT", "RANDOM"};

struct Deal {
  Board On;
  Balance Fit;
  int Unfold = 0;  // the order in which the open cards turn over: one of kUnfoldTypes
};

// Most games finish one to three streaks, so the lists differ from their start.
Streaks DrawStreaks(Dice& dice) {
  using enum Streak;
  static const Streaks lists[] = {kFirstStreaks,
                                  {FewCoins, Card, Coins, Card, ManyCoins, Wild},
                                  {FewCoins, Wild, Coins, Card, ManyCoins},
                                  {FewCoins, Coins, Card, ManyCoins, Wild},
                                  {Card, Card, Coins, Wild, ManyCoins},
                                  {Card, Coins, Wild, ManyCoins},
                                  {Coins, Card, FewCoins, Wild, ManyCoins},
                                  {Wild, FewCoins, Card, Coins, Card, ManyCoins}};
  return lists[dice(std::size(lists))];
}

Features FeaturesOf(int level, Dice& dice) {
  Features known;
  for (auto& row : kFeatures) {
    int age = level - row.First;
    if (age == 0 || age == 2 || age == 4) return {row};
    if (std::ranges::count(kRemoverLevels, std::pair(level, row.What))) return {row};
    if (IsKnown(row, level)) known.push_back(row);
  }
  if (known.empty() || dice(100) < 35) return {};
  dice.Shuffle(known);
  // A wide board begins at the edge of the window, where it would lie over the dog's bar.
  bool mixes = known[1].Mixes && !(known[0].What == Kind::Scroll && known[1].What == Kind::Bones);
  return level > 250 && mixes ? Features{known[0], known[1]} : Features{known[0]};
}

// Every shape once, then all of them in a new order. Wide and tall boards are made of light shapes, side by side or a
// page each.
Shape Lay(const std::vector<Shape>& shapes, int turn, const Features& features, bool isKnown, Dice& dice) {
  Kind main = features.empty() ? Kind::Plain : features[0].What;
  bool wide = main == Kind::Scroll, tall = main == Kind::Ladder;
  std::vector<int> order(shapes.size());
  std::iota(order.begin(), order.end(), 0);
  if (turn >= kEasyLevels) Dice(turn / shapes.size()).Shuffle(order);
  auto light = [&] { return shapes[dice(int(shapes.size()) / 5)]; };
  Shape shape = wide || tall ? light() : shapes[order[turn % shapes.size()]];
  if (dice(2)) Mirror(shape.Cards);
  int lastPage = !tall ? 0 : isKnown ? 1 + dice(3) : 1;
  while (wide ? SpanOf(shape.Cards).second - SpanOf(shape.Cards).first < 2300 : PageOf(shape.Cards.back()) < lastPage) {
    Shape next = light();
    double right = wide ? SpanOf(shape.Cards).second + 60 - SpanOf(next.Cards).first : 0;
    double up = tall ? kPageHeight * (PageOf(shape.Cards.back()) + 1) : 0;
    for (auto card : next.Cards) {
      card.X += right;
      card.Y += up;
      shape.Cards.push_back(card);
    }
    shape.Name += " and " + next.Name;
  }
  return shape;
}

// The game counts the pages of a ladder by the lowest cards of the piles that lie near their middles.
bool CanBeClimbed(const Board& board) {
  constexpr double kNearMiddle = 350;
  Mask covering = 0, pages = 0;
  for (Mask over : board.Over) covering |= over;
  for (int i = 0; i < int(board.Cards.size()); ++i) {
    auto& card = board.Cards[i];
    if (!(covering & Bit(i)) && std::abs(card.Y - PageOf(card) * kPageHeight) <= kNearMiddle)
      pages |= Bit(PageOf(card));
  }
  return std::popcount(pages) == PageOf(board.Cards.back()) + 1;
}

/// Lays the deal on a shape that has none of the names in `taken`.
Deal MakeDeal(const std::vector<Shape>& shapes, int level, const Features& features, Dice& dice,
              std::span<const std::string> taken = {}, const Difficulty* wanted = nullptr) {
  int step = level <= kEasyLevels ? 1 : int(shapes.size()) / 2;  // to a light shape, or away from the next levels' ones
  Kind main = features.empty() ? Kind::Plain : features[0].What;
  bool isKnown = !features.empty() && IsKnown(features[0], level);
  for (int attempt = 0; attempt < 500; ++attempt) {
    Shape shape = Lay(shapes, level - 1 + attempt * step, features, isKnown, dice);
    if (shape.Cards.size() > 64 || std::ranges::count(taken, shape.Name)) continue;
    if (level > kEasyLevels) shape.Streaks = DrawStreaks(dice);
    Deal deal{Board(shape)};
    bool placed = (main != Kind::Ladder || CanBeClimbed(deal.On)) && std::ranges::all_of(features, [&](auto& row) {
                    return Place(deal.On, row, dice, IsKnown(row, level));
                  });
    auto fit = placed ? FindBalance(deal.On, wanted ? *wanted : DifficultyOf(level, features), dice) : std::nullopt;
    if (!fit) continue;
    deal.Fit = *fit;
    if (main == Kind::Scroll && isKnown && dice(2)) Mirror(deal.On.Cards);  // it scrolls to the left
    if (level > kEasyLevels) deal.Unfold = level % int(kUnfoldTypes.size());
    return deal;
  }
  throw std::runtime_error("no shape suits level " + std::to_string(level));
}

constexpr std::array kFaces{"ACE", "2", "3", "4", "5", "6", "7", "8", "9", "10", "JACK", "QUEEN", "KING"};
constexpr std::array kSuits{"CLUBS", "DIAMONDS", "HEARTS", "SPADES"};

struct Json : JsonWriter {
  void Put(std::string_view name, std::string_view text) {
    Name(name);
    Text(text);
  }
  void Put(std::string_view name, const char* text) {
    Name(name);
    Text(text);
  }
  void Put(std::string_view name, int number) {
    Name(name);
    Integer(number);
  }
  void Put(std::string_view name, double number) {
    Name(name);
    Coordinate(number);
  }
  void Put(std::string_view name, bool value) {
    Name(name);
    Bool(value);
  }
  void Ready(std::string_view name, std::string_view json) {
    Name(name);
    Raw(json);
  }
  void Object(std::string_view name) {
    Name(name);
    BeginObject();
  }
  void List(std::string_view name) {
    Name(name);
    BeginList();
  }
  void Put(std::string_view name, std::span<const double> numbers) {
    List(name);
    for (double number : numbers) Coordinate(number);
    EndList();
  }
  void Position(double x, double y) { Put("Position", std::array{x, y}); }

 private:
  void Coordinate(double number) { Number(std::round(number * 1e4) / 1e4 + 0.); }
};

void PutValue(Json& json, int value, const std::string& which = "") {
  json.Put("CardSuit" + which, kSuits[value / 13]);
  json.Put("CardFace" + which, kFaces[value % 13]);
}

void PutSurprise(Json& json, int surprise) {
  constexpr std::array strategies{"RANDOM", "POSITIVE", "NEGATIVE", "FIXED"};
  constexpr std::array types{"WILD", "ADD_CARDS", "COLOR_CARD", "VALUE_CHANGER", "SUICIDE", "REFLECTION"};
  json.Put("SurpriseStrategy", strategies[std::min<int>(surprise, FirstFixed)]);
  if (surprise < FirstFixed) return;
  json.Put("SurpriseType", types[surprise - FirstFixed]);
  Kind kind = kSurprises[surprise - FirstFixed];
  if (kind == Kind::AddCards) json.Put("NumberOfCardsToAdd", 1);
  if (kind == Kind::Changer) json.Put("CardChangerType", "FACE_INC");
  if (kind == Kind::Bomb) json.Put("NumberOfMoves", kSurpriseBombMoves);
}

void PutCard(Json& json, const Card& card, int uid, bool showsFront) {
  constexpr std::array addons{"",         "CHANGER", "SUICIDE",  "NUT",   "LILY",   "FROG",
                              "SURPRISE", "",        "SQUIRREL", "MOUSE", "CHEESE", "REFLECTION"};
  json.BeginObject();
  json.Put("UID", uid);
  if (HasFace(card.Is)) json.Put("GroupIndex", 0);
  if (card.Value >= 0) {
    json.Put("Generated", true);
    PutValue(json, card.Value);
  }
  if (card.Is < Kind::Wild && *addons[int(card.Is)]) json.Put("AddonType", addons[int(card.Is)]);
  if (card.Is == Kind::Big) {
    if (card.Value < 0) PutValue(json, (card.Value2 + 20) % 52);  // drawn anew
    PutValue(json, card.Value2, "2");
  }
  if (card.Is == Kind::Bomb) json.Put("NumberOfMoves", card.Amount);
  if (card.Is == Kind::Changer) json.Put("CardChangerType", card.Amount > 0 ? "FACE_INC" : "FACE_DEC");
  if (card.Is == Kind::Surprise) PutSurprise(json, card.Amount);
  if (card.Is == Kind::Wild) json.Put("ExtraType", "WILD");
  if (card.Is == Kind::AddCards) {
    json.Put("ExtraType", "ADD_CARDS");
    json.Put("NumberOfCardsToAdd", card.Amount);
  }
  if (card.Is == Kind::Color) {
    json.Put("ExtraType", "COLOR_CARD");
    json.Put("ColorCardType", card.Amount == 1 ? "BLACK" : "RED");
  }
  if (card.Is == Kind::Lily) json.Put("FrogQuality", 1 + uid % 3);
  if (showsFront) json.Put("ShowFront", true);
  if (card.Partner >= 0) {
    json.Put("ConnectedCardIndex", card.Partner);
    json.Put("RopeLengthFactor", 1.25);
  }
  json.Position(card.X, card.Y);
  if (card.Angle) json.Put("Angle", card.Angle * std::numbers::pi / 180);
  json.EndObject();
}

void PutLocks(Json& json, const std::vector<Lock>& locks) {
  json.List("CodeBreakers");
  for (auto& lock : locks) {
    json.BeginObject();
    json.Put("Direction", lock.HoldsLeft ? "LEFT" : "RIGHT");
    json.Position(lock.X, 135);
    json.List("CardValues");
    for (auto& value : lock.Code) {
      json.BeginObject();
      if (value.AsksFace()) json.Put("CardFace", kFaces[value.Key % 13]);
      if (value.AsksSuit()) json.Put("CardSuit", kSuits[value.Key / 13]);
      if (value.Asks == CodeValue::Color) json.Put("CardColor", ColorOf(value.Key) == 1 ? "BLACK" : "RED");
      json.EndObject();
    }
    json.EndList();
    json.EndObject();
  }
  json.EndList();
}

void PutStreaks(Json& json, const Streaks& streaks, bool bones) {
  constexpr std::array types{"CARD", "COINS_SMALL", "COINS_MEDIUM", "COINS_LARGE", "WILD"};
  json.List("Streaks");
  json.BeginObject();
  json.List("StreakPropertiesList");
  for (Streak streak : streaks) {
    json.BeginObject();
    json.Put("StreakType", types[int(streak)]);
    json.Ready("BoneProperty", bones ? R"({"Type":"ON","Count":1})" : R"({"Type":"OFF","Count":0})");
    json.EndObject();
  }
  json.EndList();
  json.EndObject();
  json.EndList();
}

/// A cheese lies face up, and so does a plain card on which only a mouse or a squirrel sits.
bool ShowsFront(const Board& board, int i) {
  if (board.Cards[i].Is == Kind::Cheese) return true;
  if (board.Cards[i].Is != Kind::Plain || board.Cards[i].Partner >= 0 || std::popcount(board.Over[i]) != 1)
    return false;
  Kind above = board.Cards[std::countr_zero(board.Over[i])].Is;
  return above == Kind::Squirrel || above == Kind::Mouse;
}

void PutFrog(Json& json, Dice& dice) {
  constexpr std::array strategies{"SEQUENCE", "RANDOM", "RANDOM_WEIGHT"};
  constexpr std::array prizes{"SMALL", "SMALL", "SMALL", "MEDIUM", "MEDIUM", "LARGE"};
  std::string strategy = strategies[dice(strategies.size())], prize = prizes[dice(prizes.size())];
  json.Ready("FrogProperty", R"({"StrategyType":")" + strategy + R"(","PrizeType":")" + prize + R"("})");
}

/// Gives each of the two groups of players three rewards, of three bones at most. Bones can't pay coins.
void PutBoneRewards(Json& json, Dice& dice) {
  struct Reward {
    const char* Type;
    int Bones, Count;
  };
  constexpr Reward sets[][3] = {{{"UNDO", 1, 1}, {"PLUS_5", 1, 1}, {"WILD", 2, 1}},
                                {{"UNDO", 1, 1}, {"WILD", 1, 1}, {"BOOSTER_REMOVE_CARDS", 2, 1}},
                                {{"UNDO", 1, 2}, {"PLUS_5", 2, 1}, {"BOOSTER_WINDMILL", 1, 1}},
                                {{"PLUS_5", 2, 1}, {"UNDO", 1, 2}, {"BOOSTER_WILD_DROP", 1, 1}},
                                {{"UNDO", 1, 1}, {"WILD", 1, 1}, {"FREE_LVL", 3, 1}}};
  json.List("BoneRewards");
  for (int group = 0; group < 2; ++group) {
    json.BeginObject();
    json.List("Rewards");
    for (auto& reward : sets[dice(std::size(sets))]) {
      json.BeginObject();
      json.Put("RewardType", reward.Type);
      json.Put("BonesCount", reward.Bones);
      json.Put("mRewardsCount", reward.Count);
      json.EndObject();
    }
    json.EndList();
    json.EndObject();
  }
  json.EndList();
}

void PutDeal(Json& json, const Deal& deal, const std::string& name, int index, Dice& dice,
             const char* knownId = nullptr, const Deal* alternative = nullptr) {
  auto& board = deal.On;
  std::string id = "00000000-0000-4000-8000-000000000000";
  for (char& c : id) {
    if (c == '0') c = "0123456789ABCDEF"[dice(16)];
  }
  json.BeginObject();
  json.Put("Name", knownId ? name : name + " " + board.Name);  // the game finds such a deal by its name
  json.Put("UUID", knownId ? knownId : id);
  json.Put("LevelIndex", index);
  json.List("Playfield");
  int uid = 0;
  for (int i = 0; i < std::ssize(board.Cards); ++i) PutCard(json, board.Cards[i], ++uid, ShowsFront(board, i));
  json.EndList();
  json.List("Stack");
  for (int i = 0; i < deal.Fit.Stack; ++i) {
    json.BeginObject();
    json.Put("UID", ++uid);
    json.Put("GroupIndex", 1);
    if (board.IsMadeByHand()) {
      json.Put("Generated", true);
      PutValue(json, board.Stack[deal.Fit.Stack - 1 - i]);
    }
    json.EndObject();
  }
  json.EndList();
  if (!board.Locks.empty()) PutLocks(json, board.Locks);
  if (deal.Unfold) json.Put("UnfoldType", kUnfoldTypes[deal.Unfold]);
  // Seconds of the intro, in which nobody can play.
  json.Put("DealDuration", 0.35);
  json.Put("DealStackDuration", 0.15);
  json.Put("UnfoldDuration", 0.1);
  json.Ready("Groups", R"([{"DrawType":"CARD","GroupIndex":0},{"DrawType":"CARD","GroupIndex":1}])");
  if (!board.Streaks.empty()) PutStreaks(json, board.Streaks, board.Bones);
  json.Put("BoundStack", deal.Fit.BoundStack);
  json.Put("BoundPlayfield", deal.Fit.BoundBoard);
  json.Put("StarLimits", deal.Fit.StarLimits);
  json.Put("StarProbs", deal.Fit.StarChances);
  auto has = [&](Kind kind) { return std::ranges::count(board.Cards, kind, &Card::Is) > 0; };
  if (has(Kind::Frog)) PutFrog(json, dice);
  if (has(Kind::Surprise)) json.Ready("SurpriseCards", R"({"PositiveRatio":0.5})");
  if (board.Bones) PutBoneRewards(json, dice);
  if (alternative) {
    json.List("Alternatives");
    PutDeal(json, *alternative, name + " again", index, dice);
    json.EndList();
  }
  json.EndObject();
}

/// "10H" is the ten of hearts.
int ReadValue(const std::string& word) {
  auto suit = std::ranges::find(kSuits, word.back(), [](auto name) { return name[0]; });
  auto rank = word.substr(0, word.size() - 1);
  auto face = std::ranges::find_if(kFaces, [&](std::string_view name) { return name.starts_with(rank); });
  if (rank.empty() || suit == kSuits.end() || face == kFaces.end()) throw std::runtime_error(word + " is no card");
  return int(suit - kSuits.begin()) * 13 + int(face - kFaces.begin());
}

/// What a word of a deal makes of its card: alone, or behind the value and a plus.
void GiveKind(Card& card, const std::string& word) {
  struct Row {
    const char* Word;
    Kind Is;
    int Amount = 0;
  };
  constexpr Row rows[] = {{"black", Kind::Color, 1},
                          {"red", Kind::Color, 2},
                          {"squirrel", Kind::Squirrel},
                          {"mouse", Kind::Mouse},
                          {"cheese", Kind::Cheese},
                          {"mirror", Kind::Reflection},
                          {"up", Kind::Changer, 1},
                          {"nut", Kind::Nut},
                          {"lily", Kind::Lily},
                          {"frog", Kind::Frog},
                          {"hidden-wild", Kind::Surprise, FirstFixed},
                          {"hidden-cards", Kind::Surprise, FirstFixed + 1}};
  auto row = std::ranges::find(rows, word, &Row::Word);
  if (row == std::end(rows)) throw std::runtime_error(word + " is no kind of card");
  card.Is = row->Is;
  card.Amount = row->Amount;
}

void GiveValues(Shape& shape, const std::string& values, const std::string& stack) {
  std::istringstream onBoard(values), inStack(stack);
  std::string word;
  int looseEnd = -1;  // of a rope
  for (int i = 0; i < std::ssize(shape.Cards); ++i) {
    auto& card = shape.Cards[i];
    if (!(onBoard >> word)) throw std::runtime_error(shape.Name + ": every card needs a value");
    if (std::islower(word[0])) {
      GiveKind(card, word);
      continue;
    }
    auto mark = word.find_first_of("/+");
    card.Value = ReadValue(word.substr(0, mark));
    if (mark == std::string::npos) continue;
    auto rest = word.substr(mark + 1);
    if (word[mark] == '/') {
      card.Is = Kind::Big;
      card.Value2 = ReadValue(rest);
    } else if (rest != "rope") {
      GiveKind(card, rest);
    } else if (looseEnd < 0) {
      looseEnd = i;
    } else {
      card.Partner = std::exchange(looseEnd, -1);
      shape.Cards[card.Partner].Partner = i;
    }
  }
  if (looseEnd >= 0) throw std::runtime_error(shape.Name + ": a rope needs two cards");
  while (inStack >> word) shape.Stack.push_back(ReadValue(word));
}

template <class Member, class Value>
std::optional<Deal> FindMadeDeal(const std::vector<Shape>& all, Member member, const Value& value) {
  auto found = std::ranges::find(all, value, member);
  if (found == all.end() || !found->IsMadeByHand()) return std::nullopt;
  Board board(*found);
  Dice dice;
  return Deal{board, BalanceOfMadeDeal(board, dice)};
}

/// The shapes that all other deals are made of.
std::vector<Shape> RoundOf(std::vector<Shape> all) {
  std::erase_if(all, [](auto& shape) { return shape.IsMadeByHand(); });
  return all;
}

}  // namespace

int FirstCrop(int map) { return map == 0 ? 0 : map == 1 ? 11 : map * 10; }
int LevelsOf(int crop) { return crop == 0 ? 4 : crop == 1 ? 7 : crop == 2 ? 15 : crop < 14 || crop == 17 ? 20 : 25; }

int FirstLevel(int map) {
  int level = 1;
  for (int crop = 0; crop < FirstCrop(map); ++crop) level += LevelsOf(crop);
  return level;
}

static bool ReachesMeters(const Card& card) {
  constexpr double kHighest = 550.5, kHalfWidth = 90, kHalfHeight = 140;
  double angle = card.Angle * std::numbers::pi / 180;
  return card.Y - PageOf(card) * kPageHeight + kHalfHeight * std::abs(std::cos(angle)) +
             kHalfWidth * std::abs(std::sin(angle)) >
         kHighest;
}

std::vector<Shape> ReadShapes(const std::string& text) {
  std::vector<Shape> shapes;
  ReadJson(text, [&](JsonReader& file) {
    file.Members([&](JsonReader& list, std::string_view) {
      list.Elements([&](JsonReader& entry) {
        Shape& shape = shapes.emplace_back();
        std::string values, stack;
        entry.Members([&](JsonReader& member, std::string_view name) {
          if (name == "name") shape.Name = member.Text();
          if (name == "level") shape.Level = int(member.Number());
          if (name == "lesson") shape.Lesson = member.Text();
          if (name == "streaks") shape.Streaks = member.Bool() ? kFirstStreaks : Streaks();
          if (name == "bones") shape.Bones = member.Bool();
          if (name == "values") values = member.Text();
          if (name == "stack") stack = member.Text();
          if (name != "cards") return;
          member.Elements([&](JsonReader& numbers) {
            double all[3] = {};
            int count = 0;
            numbers.Elements([&](JsonReader& number) { all[count++ % 3] = number.Number(); });
            if (count != 3) throw std::runtime_error(shape.Name + ": a card is [x, y, angle]");
            shape.Cards.push_back({all[0], all[1], all[2]});
            if (ReachesMeters(shape.Cards.back())) throw std::runtime_error(shape.Name + " reaches under the meters");
          });
        });
        if (!stack.empty()) GiveValues(shape, values, stack);
      });
    });
  });
  for (auto& shape : shapes) {
    Dice dice;
    if (!shape.IsMadeByHand()) shape.Effort = PlayAll(Board(shape), dice)[kGames / 2].Needed;
  }
  if (RoundOf(shapes).size() < kEasyLevels) throw std::runtime_error("there are too few shapes");
  std::ranges::sort(shapes, {}, [](const Shape& shape) { return std::tie(shape.Effort, shape.Name); });
  return shapes;
}

std::string MakeMapConfig(const std::vector<Shape>& all, int map) {
  auto shapes = RoundOf(all);
  int level = FirstLevel(map);
  std::array<std::string, 10> lastShapes;
  Json json;
  json.BeginObject();
  json.Object("mapLevelData");
  json.List("CropFields");
  for (int crop = FirstCrop(map); crop < FirstCrop(map + 1); ++crop) {
    json.BeginObject();
    json.Put("CropType", crop);
    json.Put("CropExportIndex", crop);
    json.List("Levels");
    for (int i = 0; i < LevelsOf(crop); ++i, ++level) {
      Dice dice(level);
      Features features = FeaturesOf(level, dice);
      auto made = FindMadeDeal(all, &Shape::Level, level);
      Deal first = made ? *made : MakeDeal(shapes, level, features, dice, lastShapes);
      std::shift_left(lastShapes.begin(), lastShapes.end(), 1);
      lastShapes.back() = first.On.Name;
      // The game deals the other board only when the dog has had all bones of the first.
      std::erase_if(features, [](auto& row) { return row.What == Kind::Bones; });
      Deal again = MakeDeal(shapes, level, features, dice, lastShapes);
      PutDeal(json, first, std::to_string(level), i, dice, nullptr, &again);
    }
    json.EndList();
    json.EndObject();
  }
  json.EndList();
  json.EndObject();
  json.EndObject();
  return json.Take();
}

std::string MakeTutorials(const std::vector<Shape>& all) {
  Json json;
  json.BeginObject();
  for (auto& row : kFeatures) {
    if (!*row.Record || row.What == Kind::Reflection) continue;            // the file has no place for their levels
    json.Put("First" + std::string(row.Record) + "Level", row.First - 1);  // counted from 0
  }
  json.List("Tutorials");
  for (int lesson = 0; lesson <= 10; ++lesson) {
    auto row = std::ranges::find(kFeatures, lesson, &FeatureRow::Lesson);
    if (row == std::end(kFeatures)) {
      json.Null();
      continue;
    }
    Dice dice(row->First);
    auto made = FindMadeDeal(all, &Shape::Lesson, std::string(row->Record));
    if (!made) throw std::runtime_error("no deal teaches " + std::string(row->Record));
    PutDeal(json, *made, "Lesson", 0, dice);
  }
  json.EndList();
  json.EndObject();
  return json.Take();
}

std::string MakeWinStreakLessons(const std::vector<Shape>& all) {
  auto shapes = RoundOf(all);
  Json json;
  json.BeginObject();
  json.Put("Version", 1);
  json.List("CropFields");
  json.BeginObject();
  json.Put("CropType", "CARROT");
  json.List("Levels");
  int level = 0;
  for (auto [name, id] : {std::pair("FTUE_01", "959A4FE0-9ECC-4DAB-9C3D-19C94656FFE5"),
                          {"FTUE_02", "D166DBF1-2D52-4DFC-9267-41AEED3A954F"}}) {
    Dice dice(level);
    PutDeal(json, MakeDeal(shapes, kEasyLevels / 2 - level, {}, dice), name, level, dice, id);
    ++level;
  }
  json.EndList();
  json.EndObject();
  json.EndList();
  json.EndObject();
  return json.Take();
}

std::string MakeDealLike(const std::vector<Shape>& shapes, int level, const Features& features,
                         const Difficulty& wanted, const std::string& name, int index, Dice& dice) {
  Json json;
  PutDeal(json, MakeDeal(shapes, level, features, dice, {}, &wanted), name, index, dice);
  return json.Take();
}
