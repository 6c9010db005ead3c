/*
 * Turns language codes into SystemLanguage values and back through one text of codes, where a
 * code's position divided by 3 is the enum value.
 */
#include "common/regions/LanguageHelper.h"

#include "engine/device/Device.h"

namespace Common {
namespace {
// One for each language up to Vietnamese. Some are older than today's standard; the services know these.
constexpr std::string_view kCodes =
    "af ar eu by bg ca zh cs da nl en et fo fi fr de el iw hu is in it ja ko lv lt no pl pt ro ru sh sk sl es sv th tr "
    "uk vi";

SystemLanguage LanguageOf(std::string_view code, SystemLanguage otherwise) {
  auto at = code.size() == 2 ? kCodes.find(code) : kCodes.npos;
  // "en" is found at 30 and gives 10, English; a hit off the multiples of 3 includes a blank and
  // counts as not found.
  return at == kCodes.npos || at % 3 != 0 ? otherwise : SystemLanguage(at / 3);
}
}  // namespace

SystemLanguage LanguageHelper::DeviceLanguage() {
  auto& code = Engine::Device().Facts.Language;
  // Where the device's code is newer than ours.
  std::pair<std::string_view, SystemLanguage> renamed[] = {
      {"be", SystemLanguage::Belarusian},       {"he", SystemLanguage::Hebrew},
      {"id", SystemLanguage::Indonesian},       {"nb", SystemLanguage::Norwegian},
      {"hr", SystemLanguage::SerboCroatian},    {"sr", SystemLanguage::SerboCroatian},
      {"zh", SystemLanguage::ChineseSimplified}};
  // These go first because kCodes also holds "zh", which would otherwise give Chinese instead of
  // ChineseSimplified.
  for (auto& [newer, language] : renamed) {
    if (code == newer) return language;
  }
  return LanguageOf(code, SystemLanguage::Unknown);
}

std::string LanguageHelper::GetLanguageInISOFormat(SystemLanguage language) {
  // kCodes has 119 characters, so ChineseSimplified, with the value 40, would start at 120 and
  // make substr throw.
  if (language > SystemLanguage::Vietnamese) return "en";
  return std::string(kCodes.substr(size_t(language) * 3, 2));
}

SystemLanguage LanguageHelper::GetLanguageFromISOFormat(std::string_view language) {
  std::string code(language);
  // Only the letters A to Z change, whatever the locale.
  for (char& c : code) c = c >= 'A' && c <= 'Z' ? char(c + 32) : c;
  return LanguageOf(code, SystemLanguage::English);
}

}  // namespace Common
