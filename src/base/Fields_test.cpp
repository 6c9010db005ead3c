#include "base/Fields.h"

#include <doctest/doctest.h>

namespace {
enum class Suit { Heart, Spade = 3 };

struct Crop {
  int Index = 7;
  std::optional<int> Stars;
  Suit Kind = Suit::Heart;
  AdditionalFieldMap AdditionalFields;
  static void Describe(Fields<Crop>& f) {
    f("crop_index", &Crop::Index);
    f("stars", &Crop::Stars, Write::NotNull);
    f("kind", &Crop::Kind, Write::NotZero);
    f.Keeps(&Crop::AdditionalFields);
  }
};
struct Base {
  std::string Name;
  static void Describe(Fields<Base>& f) { f("name", &Base::Name); }
};
struct Other {
  double First = 0;
};
struct Player : Other, Base {
  std::vector<Crop> Crops{Crop{}};
  Ref<Crop> Best;
  std::map<Suit, std::int64_t> Counts;
  static void Describe(Fields<Player>& f) {
    f.Base<Base>();
    f("crops", &Player::Crops);
    f("best", &Player::Best);
    f("counts", &Player::Counts);
  }
};
}  // namespace

TEST_CASE("a record survives the way through its text") {
  std::string text =
      R"({"name":"Ada \"A\"","crops":[{"crop_index":1,"stars":3,"kind":3,"new_one":{"a":[1,2.50,"x\n"]}}],)"
      R"("best":null,"counts":{"Spade":9007199254740993}})";
  Player player;
  player.Crops.clear();
  Populate(text, player);
  CHECK(player.Name == "Ada \"A\"");
  CHECK(player.Crops[0].Kind == Suit::Spade);
  CHECK(ToJson(player) == text);
  CHECK(ToJson(DeepCopy(player)) == text);
}

TEST_CASE("populating fills what is there") {
  Player player;
  player.Best = std::make_shared<Crop>();
  player.Best->Stars = 2;
  auto before = player.Best;
  Populate(R"({"BEST":{"crop_index":"5"},"crops":[{"kind":"Spade"}]})", player);
  CHECK(player.Best == before);
  CHECK(before->Index == 5);
  CHECK(before->Stars == 2);
  CHECK(player.Crops.size() == 2);
  CHECK(player.Crops[1].Index == 7);
}

TEST_CASE("an error says where it was") {
  struct Case {
    const char *Text, *Where;
  };
  for (auto [text, where] : {Case{R"({"crops":[{},{"stars":1.5}]})", ".crops[1].stars: a whole number is wanted"},
                             Case{R"({"counts":{"Club":1}})", ".counts.Club: \"Club\" is no key"},
                             Case{R"({"best":{"kind":"spade"}})", ".best.kind: there is no value \"spade\""}}) {
    CAPTURE(text);
    Player player;
    CHECK_THROWS_WITH_AS(Populate(text, player), where, JsonError);
  }
  Player player;
  CHECK_THROWS_AS(Populate(R"({"best":{"unknown":{"a":tru}}})", player), JsonError);
  CHECK_THROWS_AS(Populate(R"({"name":"a"} x)", player), JsonError);
}
