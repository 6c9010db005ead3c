#pragma once
#include <string>
#include <string_view>

namespace Common {

/// The device's languages, in the order in which stored values count them.
enum class SystemLanguage {
  Afrikaans,
  Arabic,
  Basque,
  Belarusian,
  Bulgarian,
  Catalan,
  Chinese,
  Czech,
  Danish,
  Dutch,
  English,
  Estonian,
  Faroese,
  Finnish,
  French,
  German,
  Greek,
  Hebrew,
  Hungarian,
  Icelandic,
  Indonesian,
  Italian,
  Japanese,
  Korean,
  Latvian,
  Lithuanian,
  Norwegian,
  Polish,
  Portuguese,
  Romanian,
  Russian,
  SerboCroatian,
  Slovak,
  Slovenian,
  Spanish,
  Swedish,
  Thai,
  Turkish,
  Ukrainian,
  Vietnamese,
  ChineseSimplified,
  ChineseTraditional,
  Unknown,
};

namespace LanguageHelper {
SystemLanguage DeviceLanguage();
/// The services' code of two small letters; "en" for a language without one.
std::string GetLanguageInISOFormat(SystemLanguage language = DeviceLanguage());
/// English when no language has the code.
SystemLanguage GetLanguageFromISOFormat(std::string_view language);
}  // namespace LanguageHelper

}  // namespace Common
