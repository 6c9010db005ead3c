// A save of 6,000 levels with 8 members each (700 KB), text to records and back, beside a plain hand-written pass of
// RapidJSON over the same text.
#include <benchmark/benchmark.h>
#include <malloc.h>
#include <rapidjson/reader.h>
#include <rapidjson/stringbuffer.h>
#include <rapidjson/writer.h>

#include "base/Fields.h"
#include "engine/app/Application.h"

namespace {
// Sample fills this by position, so the order of the members counts: bool, four 64-bit counts with
// HighScore last, NumStars, LastPlayed, Deal. Moving one means changing the braces there as well.
struct Level {
  bool IsEnabled = false;
  std::int64_t NumStarted = 0, NumWon = 0, NumLost = 0, HighScore = 0;
  int NumStars = 0;
  double LastPlayed = 0;
  std::string Deal;
  // NumStars stands before HighScore here, unlike in the struct. WriteByRapidJson repeats these
  // names in this order, because RecordsWriteFloor compares its text with that of ToJson byte for
  // byte.
  static void Describe(Fields<Level>& f) {
    f("IsEnabled", &Level::IsEnabled);
    f("NumStarted", &Level::NumStarted);
    f("NumWon", &Level::NumWon);
    f("NumLost", &Level::NumLost);
    f("NumStars", &Level::NumStars);
    f("HighScore", &Level::HighScore);
    f("LastPlayed", &Level::LastPlayed);
    f("Deal", &Level::Deal);
  }
};
struct Save {
  std::vector<Level> Levels;
  static void Describe(Fields<Save>& f) { f("Levels", &Save::Levels); }
};

const Save& Sample() {
  static const Save save = [] {
    Save made;
    // The remainders have different periods, so that neighbouring levels differ. Number 41 becomes
    // enabled, 2 started, 2 won, 14 lost, a score of 1000 + 41 * 37 = 2517, 1 star, 1766700010.25
    // and "d41".
    for (int i = 0; i < 6000; ++i) {
      made.Levels.push_back({i % 7 != 0, i % 40 + 1, i % 13, i % 27, 1000 + i * 37, i % 4, 1766700000 + i * 0.25,
                             "d" + std::to_string(i)});
    }
    return made;
  }();
  return save;
}
const std::string& SampleText() {
  static const std::string text = ToJson(Sample());
  return text;
}

// Hears the parser's events and puts each value where its key says.
struct SaveHandler : rapidjson::BaseReaderHandler<rapidjson::UTF8<>, SaveHandler> {
  Save Made;
  // The member that the next value belongs to. It views kNames or a literal, not the parser's own
  // text, which is gone after the call to Key.
  std::string_view At;
  Level& Now() { return Made.Levels.back(); }
  // The outer object opens before the list does, so it adds nothing; each object inside the list
  // adds the level that Now() then returns. A false from one of these handlers would stop the
  // parser.
  bool StartObject() {
    if (InList) Made.Levels.emplace_back();
    return true;
  }
  // The assignment is also the answer: true, so the parser goes on. EndArray negates its false for
  // the same reason.
  bool StartArray() { return InList = true; }
  bool EndArray(unsigned) { return !(InList = false); }
  bool Key(const char* text, unsigned size, bool) {
    static constexpr std::string_view kNames[] = {"IsEnabled", "NumStarted", "NumWon",     "NumLost",
                                                  "NumStars",  "HighScore",  "LastPlayed", "Deal"};
    auto found = std::ranges::find(kNames, std::string_view(text, size));
    At = found == std::end(kNames) ? "" : *found;
    return true;
  }
  // RapidJSON reports a whole number by the smallest type that fits, and only Uint and Int lead
  // here. Larger ones would go to the base class, which accepts and drops them; the highest score
  // in the sample, 1000 + 5999 * 37 = 222,963, fits.
  bool Whole(std::int64_t value) {
    if (At == "NumStarted")
      Now().NumStarted = value;
    else if (At == "NumWon")
      Now().NumWon = value;
    else if (At == "NumLost")
      Now().NumLost = value;
    else if (At == "NumStars")
      Now().NumStars = int(value);
    else if (At == "HighScore")
      Now().HighScore = value;
    return true;
  }
  bool Uint(unsigned value) { return Whole(value); }
  bool Int(int value) { return Whole(value); }
  // Needs no look at At, as LastPlayed is the one member with a fraction. Whole values come here
  // too, since they are written with a point: the first level has 1766700000.0. Bool and String
  // likewise have one member each.
  bool Double(double value) {
    Now().LastPlayed = value;
    return true;
  }
  bool Bool(bool value) {
    Now().IsEnabled = value;
    return true;
  }
  bool String(const char* text, unsigned size, bool) {
    Now().Deal.assign(text, size);
    return true;
  }
  bool InList = false;
};
// The parser's result isn't looked at here: RecordsReadFloor compares what was read with the
// sample before it measures. The move is needed because a member of a local isn't moved by itself,
// and a copy of 6,000 levels would count as reading.
Save ReadByRapidJson(const std::string& text) {
  SaveHandler handler;
  rapidjson::StringStream stream(text.c_str());
  rapidjson::Reader().Parse(stream, handler);
  return std::move(handler.Made);
}
std::string WriteByRapidJson(const Save& save) {
  rapidjson::StringBuffer buffer;
  rapidjson::Writer writer(buffer);
  writer.StartObject();
  writer.Key("Levels");
  writer.StartArray();
  for (auto& level : save.Levels) {
    writer.StartObject();
    writer.Key("IsEnabled");
    writer.Bool(level.IsEnabled);
    writer.Key("NumStarted");
    writer.Int64(level.NumStarted);
    writer.Key("NumWon");
    writer.Int64(level.NumWon);
    writer.Key("NumLost");
    writer.Int64(level.NumLost);
    writer.Key("NumStars");
    writer.Int(level.NumStars);
    writer.Key("HighScore");
    writer.Int64(level.HighScore);
    writer.Key("LastPlayed");
    writer.Double(level.LastPlayed);
    writer.Key("Deal");
    writer.String(level.Deal.data(), unsigned(level.Deal.size()));
    writer.EndObject();
  }
  writer.EndArray();
  writer.EndObject();
  return {buffer.GetString(), buffer.GetSize()};
}

// Destroying the result falls inside the loop, so freeing the records or the text is part of the
// time. Reads and writes both count the bytes of the same text, which makes the four speeds
// comparable.
template <class F>
void Run(benchmark::State& state, F work) {
  for (auto _ : state) benchmark::DoNotOptimize(work());
  state.SetBytesProcessed(std::int64_t(state.iterations() * SampleText().size()));
}
// As the game's main does: fresh pages for every large block would cost more than the work itself.
const bool kKeepsPages = mallopt(M_MMAP_THRESHOLD, 64 << 20) && mallopt(M_TRIM_THRESHOLD, 256 << 20);

// The check comes before the timed loop and also builds the sample and its text, so neither is
// measured. After SkipWithError the loop makes no rounds.
void RecordsRead(benchmark::State& state) {
  if (ToJson(ParseJson<Save>(SampleText())) != SampleText()) state.SkipWithError("the text came back changed");
  Run(state, [] { return ParseJson<Save>(SampleText()); });
}
// ToJson turns the floor's records back into text, so a member that SaveHandler missed shows up as
// a difference.
void RecordsReadFloor(benchmark::State& state) {
  if (ToJson(ReadByRapidJson(SampleText())) != SampleText()) state.SkipWithError("the floor reads otherwise");
  Run(state, [] { return ReadByRapidJson(SampleText()); });
}
void RecordsWrite(benchmark::State& state) {
  Run(state, [] { return ToJson(Sample()); });
}
void RecordsWriteFloor(benchmark::State& state) {
  if (WriteByRapidJson(Sample()) != SampleText()) state.SkipWithError("the floor writes otherwise");
  Run(state, [] { return WriteByRapidJson(Sample()); });
}
BENCHMARK(RecordsRead);
BENCHMARK(RecordsReadFloor);
BENCHMARK(RecordsWrite);
BENCHMARK(RecordsWriteFloor);
}  // namespace
