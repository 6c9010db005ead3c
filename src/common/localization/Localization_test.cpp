/*
 * Checks the lookup against a small table made up here, and then the game's real English texts for
 * patterns that can't be filled. The first test replaces the content of the current string tables.
 */
#include "common/localization/Localization.h"

#include <doctest/doctest.h>

#include "base/Fields.h"
#include "base/Files.h"
#include "base/LogCapture.h"

using namespace Common;

TEST_CASE("texts by handle, by term, and those still to be written") {
  Engine::StringTables::Current().Open({"en"}, [](std::string) -> Task<std::string> {
    co_return R"({"CommonTerms": {"Ok": "Fine, {0}", "New": "XXX"}, "Farm": {"Ok": "XXX!"}})";
  });
  auto shows = [](Task<std::string> task, const char* expected) -> Task<> {
    // The loader above answers without waiting, so the task must be finished already. The checks
    // then run before Forget returns, not after the test.
    CHECK(task.IsDone());
    CHECK(co_await std::move(task) == expected);
  };
  shows(GetTranslation("Ok", "CommonTerms", {"Ann"}), "Fine, Ann").Forget();
  shows(GetTranslation("New"), "New").Forget();
  shows(GetTranslation({.Key = "Ok", .TableName = "Farm"}), "XXX!").Forget();
  shows(GetTranslation("Ok", ""), "").Forget();
  shows(GetTranslation(LocalizationConstantData()), "").Forget();
}

// Fills each text with five equal arguments, once with 1 and once with 7, so that singular and
// plural forms are both tried. A brace left over or any line in the log fails the test.
TEST_CASE("every text of the game can be filled") {
  LogCapture log;
  for (auto& file : Files::List("content/texts/en", "*.json")) {
    auto text = Files::Read("content/texts/en/" + file).value();
    auto tables = ParseJson<std::map<std::string, std::map<std::string, std::string>>>(text);
    for (auto& [name, table] : tables) {
      for (auto& [key, pattern] : table) {
        for (std::int64_t count : {1, 7}) {
          auto filled = Engine::FormatText(pattern, {count, count, count, count, count}, "en");
          CAPTURE(key);
          CHECK(filled.find('{') == filled.npos);
        }
      }
    }
  }
  CHECK(log.Lines().empty());
}
