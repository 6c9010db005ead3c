/*
 * Checks how patterns are filled and how the tables behave while languages load. The second case
 * holds each file back in a completion source, so that it can look at the texts before and after a
 * file arrives.
 */
#include "engine/localization/StringTables.h"

#include <doctest/doctest.h>

#include "base/LogCapture.h"

using namespace Engine;

// Among the cases are arguments that look like syntax, such as "{0}" and "O'Neil {#}", which must
// come out unchanged, and a place without argument, which stays as written. 12345 in a plain place
// is not grouped, while 10000 in a number form becomes "10,000".
TEST_CASE("places and plural forms are filled") {
  const std::string kLevels = "{0, plural, one {# level} other {# levels}}";
  struct {
    std::string Pattern;
    std::vector<TextArgument> Arguments;
    const char* Text;
  } cases[] = {
      {"Good luck!", {}, "Good luck!"},
      {"{0} of {1}", {std::int64_t(3), "ten"}, "3 of ten"},
      {"{1}, {1}: {0}", {1234.5, "{0}"}, "{0}, {0}: 1234.5"},
      {"{0} coins", {std::int64_t(12345)}, "12345 coins"},
      {kLevels, {std::int64_t(1)}, "1 level"},
      {kLevels, {std::int64_t(5)}, "5 levels"},
      {"{1} has " + kLevels, {std::int64_t(2), "O'Neil {#}"}, "O'Neil {#} has 2 levels"},
      {"{0, plural, one {# day, {1}} other {# days, {1}}}", {std::int64_t(3), "Ann"}, "3 days, Ann"},
      {"{2} is missing", {"x"}, "{2} is missing"},
      {"{0, number} credits", {std::int64_t(10000)}, "10,000 credits"},
  };
  for (auto& c : cases) CHECK(FormatText(c.Pattern, c.Arguments, "en") == c.Text);
  LogCapture log;
  CHECK(FormatText("{0, plural, one {#", {std::int64_t(3)}, "en") == "{0, plural, one {#");
  CHECK(log.Lines().size() == 1);
}

TEST_CASE("texts follow the selected language and wait for the first one") {
  std::map<std::string, CompletionSource<std::string>> files;
  StringTables tables;
  // Asking for a locale creates its source in the map; the read ends once the test sets a result
  // there.
  tables.Open({"en", "de"}, [&](std::string locale) -> Task<std::string> { co_return co_await files[locale]; });
  std::string shown;
  auto show = [&]() -> Task<> { shown = co_await tables.Get("Shop", "Title"); };
  auto first = show();
  CHECK(shown == "");
  files["en"].TrySetResult(R"({"Shop": {"Title": "Store"}})");
  CHECK(shown == "Store");
  CHECK(tables.SelectedLocale() == "en");

  // Each change fetches the title anew, so "Laden" shows up below without another call to show.
  auto changed = tables.LocaleChanged.Subscribe([&] { show().Forget(); });
  auto selecting = tables.Select("de");
  show().Forget();
  CHECK(shown == "Store");
  files["de"].TrySetResult(R"({"Shop": {"Title": "Laden"}})");
  CHECK(shown == "Laden");

  // The former source is already done; a new one keeps the second load of "en" open.
  auto slow = files["en"] = {};
  // "de" is still selected, so choosing it reads nothing, but it outdates the load of "en", whose
  // late result is then dropped.
  auto givenUp = tables.Select("en"), kept = tables.Select("de");
  slow.TrySetResult(R"({"Shop": {"Title": "Store"}})");
  CHECK(tables.SelectedLocale() == "de");

  LogCapture log;
  [&]() -> Task<> { shown = co_await tables.Get("Shop", "Close"); }().Forget();
  CHECK(shown == "Close");
  CHECK(log.Lines(LogLevel::Warning) ==
        std::vector<std::string>{"[Engine.StringTables] No text \"Close\" in \"Shop\""});
}
