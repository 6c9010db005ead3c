#include "presentation/localization/Terms.h"

#include <doctest/doctest.h>

#include <regex>

#include "base/Fields.h"
#include "base/Files.h"
#include "presentation/localization/TermBuilders.h"

using namespace Common;

TEST_CASE("every text that code can ask for has been written") {
  auto tables =
      ParseJson<std::map<std::string, std::map<std::string, std::string>>>(*Files::Read("content/texts/en.json"));
  auto header = *Files::Read("src/presentation/localization/Terms.h");
  std::regex term(R"x(Term (\w+)\{"([^"]*)", "(\w+)"\})x");
  int count = 0;
  for (std::sregex_iterator it(header.begin(), header.end(), term), end; it != end; ++it, ++count) {
    auto& row = *it;
    CAPTURE(row.str());
    CHECK(std::regex_replace(row.str(2), std::regex("[/ ]"), "_") == row[1]);
    CHECK(!tables[row[3]][row[2]].empty());
  }
  CHECK(count == 793);

  for (auto& built :
       {Localization::DecoItems::GetDecoName(12), Localization::DecoMonths::GetDecoMonthData(7),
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
