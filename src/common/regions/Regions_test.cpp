/*
 * Checks the country groups and the language codes, replacing the device's language for a while to
 * test the default argument.
 */
#include <doctest/doctest.h>

#include "common/regions/ISOCountryCodes.h"
#include "common/regions/LanguageHelper.h"
#include "engine/device/Device.h"

using namespace Common;

TEST_CASE("regions stand in their groups") {
  using namespace ISOCountryCodes;
  CHECK(IsInNorthAmerica("MX"));
  CHECK(IsInEurope("RU"));
  CHECK(IsInAsia("TR"));
  CHECK_FALSE(IsInEurope("TR"));
  CHECK((IsInEurope("CY") && IsInEuropeanUnion("CY")));
  // "N" occurs in the list at the start of "NL", and the empty text at 0, so it is the length test
  // that refuses them.
  CHECK_FALSE(IsInEuropeanUnion("N"));
  CHECK_FALSE(IsInEuropeanUnion(""));
}

TEST_CASE("languages have the services' codes") {
  using namespace LanguageHelper;
  CHECK(GetLanguageFromISOFormat("pt") == SystemLanguage::Portuguese);
  CHECK(GetLanguageFromISOFormat("IW") == SystemLanguage::Hebrew);
  for (const char* none : {"he", "", "t t", "english"})
    CHECK(GetLanguageFromISOFormat(none) == SystemLanguage::English);
  CHECK(GetLanguageInISOFormat(SystemLanguage::Vietnamese) == "vi");
  CHECK(GetLanguageInISOFormat(SystemLanguage::ChineseSimplified) == "en");
  CHECK(int(SystemLanguage::Unknown) == 42);

  auto facts = Engine::Device().Facts;
  // "he" is renamed to Hebrew, whose code for the services is "iw"; "zh" becomes ChineseSimplified
  // and the empty text Unknown, and both fall back to "en".
  std::pair<const char*, const char*> devices[] = {{"fr", "fr"}, {"he", "iw"}, {"zh", "en"}, {"", "en"}};
  for (auto& [language, code] : devices) {
    Engine::Device().Facts.Language = language;
    CHECK(GetLanguageInISOFormat() == code);
  }
  // The device's facts are shared, so the saved copy goes back for whatever runs next.
  Engine::Device().Facts = facts;
}
