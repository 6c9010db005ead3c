
/*
 * Checks that each text term the code can name has a non-empty entry in the English tables. It
 * merges the JSON files under content/texts/en into one map by table and key, then looks up both
 * the terms found by regex in the source headers and a sample of keys built at run time. The paths
 * are relative, so it has to run from the directory that holds content and src.
 */
#include <doctest/doctest.h>

#include <filesystem>
#include <regex>

#include "base/Fields.h"
#include "base/Files.h"
#include "presentation/localization/Term.h"
#include "presentation/localization/TermBuilders.h"

using namespace Common;

TEST_CASE("every text that code can ask for has been written") {
  using Tables = std::map<std::string, std::map<std::string, std::string>>;
  Tables tables;
  for (auto& file : Files::List("content/texts/en", "*.json")) {
    // On a key that two files share, merge keeps the text read first.
    for (auto& [name, table] : ParseJson<Tables>(*Files::Read("content/texts/en/" + file))) tables[name].merge(table);
  }
  std::string headers;
  for (auto& entry : std::filesystem::recursive_directory_iterator("src")) {
    if (entry.path().string().ends_with("Terms.h")) headers += *Files::Read(entry.path());
  }
  std::regex term(R"x(Term (\w+)\{\s*"([^"]*)",\s*"(\w+)"\})x");
  std::sregex_iterator it(headers.begin(), headers.end(), term), end;
  // Without a match the loop below would check nothing and still pass.
  REQUIRE(it != end);
  for (; it != end; ++it) {
    auto& row = *it;
    CAPTURE(row.str());
    CHECK(std::regex_replace(row.str(2), std::regex("[/ ]"), "_") == row[1]);
    // A missing table or key is created empty by the index operators, so it fails here like a
    // blank text.
    CHECK(!tables[row[3]][row[2]].empty());
  }

  for (auto& built :
       {Localization::DecoItems::GetDecoName(110), Localization::DecoMonths::GetDecoMonthData(7),
        Localization::FarmChaptersInfo::GetLocalizedChapterName(1, 1),
        Localization::FarmChaptersInfo::GetLocalizedChapterIntroDescription(1, 1),
        Localization::HallOfFarms::GetLocalizedChapterName(1, 3), Localization::MapCrops::GetCropNameStruct(3, "YAM"),
        Localization::MissionTypes::GetLocalizedMissionName("CompleteLevels"),
        Localization::PowerUpsExtension::GetPowerUpLocalizationName("WildDrop"),
        Localization::PowerUpsExtension::GetPowerUpLocalizationDescription("WildDrop"),
        Localization::Rank::GetLocalizationData("BronzeApprentice"),
        Localization::VipRank::GetLocalizationData("Gold")}) {
    CAPTURE(built.TableName + ": " + built.Key);
    CHECK(!tables[built.TableName][built.Key].empty());
  }
}
