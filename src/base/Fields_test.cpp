/*
 * Checks that records which list their fields in a static Describe keep their content from JSON
 * text to object and back. Populate fills an object from a text, and ToJson must then give the
 * same text, character for character. Bad input must throw JsonError, with the path to the value
 * in the message.
 */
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
  }
};
struct Base {
  std::string Name;
  static void Describe(Fields<Base>& f) { f("name", &Base::Name); }
};
// Stands first among Player's bases, so that the Base part lies behind a double and f.Base must
// reach its fields at an offset.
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
  // 9007199254740993 is 2^53 + 1, which a double would round to an even number. The unknown
  // "new_one" must come back as it was written, with 2.50 keeping its last zero.
  std::string text =
      R"({"name":"Ada \"A\"","crops":[{"crop_index":1,"stars":3,"kind":3,"new_one":{"a":[1,2.50,"x\n"]}}],)"
      R"("best":null,"counts":{"Spade":9007199254740993}})";
  Player player;
  // Populate adds to a list, so the default crop would stay in front of the one from the text.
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
  // The key matches despite its case, a number may come as a string, and an enum as its name.
  Populate(R"({"BEST":{"crop_index":"5"},"crops":[{"kind":"Spade"}]})", player);
  CHECK(player.Best == before);
  CHECK(before->Index == 5);
  CHECK(before->Stars == 2);
  CHECK(player.Crops.size() == 2);
  CHECK(player.Crops[1].Index == 7);
  Populate(R"({"crops":[null]})", player);
  CHECK(player.Crops[2].Index == 7);
}

namespace {
struct Odd {
  std::uint64_t Hash = 0;
  double Share = 0;
  std::string Name = "made";
  std::vector<bool> Flags;
  Suit Shown = Suit::Heart;
  int Memory = 1;
  AdditionalFieldMap AdditionalFields;
  static void Describe(Fields<Odd>& f) {
    f("hash", &Odd::Hash);
    f("share", &Odd::Share);
    f("name", &Odd::Name, Write::NotNull);
    f("flags", &Odd::Flags, Write::NotNull);
    f("shown", &Odd::Shown).As(FieldTypes::ByName<Suit>());
    // JSON neither reads nor writes this field, but DeepCopy carries it over.
    f.Memory(&Odd::Memory);
  }
};
}  // namespace

TEST_CASE("odd values survive") {
  for (std::string_view text :
       {R"({"hash":18446744073709551615,"share":0.1,"flags":[true,false],"shown":"Spade"})",
        R"({"hash":0,"share":"NaN","shown":"Heart"})", R"({"hash":0,"share":-1e+300,"shown":"7","a\"b\\":{"\\":1}})"}) {
    CAPTURE(text);
    Odd odd;
    // None of the texts has a name: "made" would be written, while NotNull leaves an empty string
    // out.
    odd.Name = "";
    Populate(text, odd);
    CHECK(ToJson(odd) == text);
  }
  Odd odd;
  Populate(R"({"hash":"9007199254740993","name":null,"memory":5})", odd);
  CHECK(odd.Hash == 9007199254740993);
  CHECK(odd.Name == "");
  CHECK(odd.Memory == 1);
  odd.Memory = 2;
  CHECK(DeepCopy(odd).Memory == 2);
}

TEST_CASE("broken UTF-8 doesn't make a record unreadable") {
  Base base;
  // The last three bytes are a four-byte character cut short; they become a single U+FFFD, and the
  // whole character before them stays.
  base.Name = "caf\xC3\xA9 \"\xF0\x9F\x8C";
  CHECK(ParseJson<Base>(ToJson(base)).Name == "caf\xC3\xA9 \"\uFFFD");
}

TEST_CASE("an error says where it was") {
  struct Case {
    const char *Text, *Where;
  };
  // The index counts the elements of the text: this crop comes third in the list, after the
  // default one, but the message says crops[1].
  for (auto [text, where] : {Case{R"({"crops":[{},{"stars":1.5}]})", "crops[1].stars: a whole number is wanted"},
                             Case{R"({"counts":{"Club":1}})", "counts.Club: \"Club\" is no key"},
                             Case{R"({"best":{"kind":"spade"}})", "best.kind: there is no value \"spade\""}}) {
    CAPTURE(text);
    Player player;
    CHECK_THROWS_WITH_AS(Populate(text, player), where, JsonError);
  }
  Player player;
  CHECK_THROWS_AS(Populate(R"({"best":{"unknown":{"a":tru}}})", player), JsonError);
  for (auto text :
       {R"({"name":"a"} x)", R"({"name":"a"}], [{})", R"({"name":"a"},{})", "", "]", R"({"name":"a")", "[]"}) {
    CAPTURE(text);
    CHECK_THROWS_AS(Populate(text, player), JsonError);
  }
}

TEST_CASE("values that are nested too deeply are refused") {
  auto nested = [](size_t depth) { return std::string(depth, '[') + std::string(depth, ']'); };
  CHECK(ParseJson<JsonText>(nested(100)).Text == nested(100));
  CHECK_THROWS_AS(ParseJson<JsonText>(nested(50'000)), JsonError);
  // Calls itself for each element, so without a limit in the reader 50'000 levels would pile up on
  // the stack.
  std::function<void(JsonReader&)> descend = [&](JsonReader& reader) { reader.Elements(descend); };
  CHECK_THROWS_AS(ReadJson(nested(50'000), descend), JsonError);
}
