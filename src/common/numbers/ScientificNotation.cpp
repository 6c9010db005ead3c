/*
 * Writes whole amounts as text by integer arithmetic, so no digit is rounded. The texts share one
 * pair of separators, made at first use and replaced by SetLanguage. ICU supplies the separators
 * of a country, and the language fills in for those that can't be used.
 */
#include "common/numbers/ScientificNotation.h"

#include <fmt/format.h>
#include <unicode/dcfmtsym.h>
#include <unicode/locid.h>

#include "engine/device/Device.h"

namespace Common::ScientificNotation {
namespace {
constexpr int kThousand = 1000;

bool IsUsable(const std::string& separator) { return separator == "," || separator == "."; }

std::string SymbolOf(const icu::DecimalFormatSymbols& symbols, icu::DecimalFormatSymbols::ENumberFormatSymbol symbol) {
  std::string text;
  symbols.getSymbol(symbol).toUTF8String(text);
  return text;
}

// The region is read at the first call and again in SetLanguage; a change of region in between has
// no effect.
Separators& TheSeparators() {
  static Separators separators = SeparatorsOf(Engine::Device().Facts.Region, "en");
  return separators;
}
}  // namespace

Separators SeparatorsOf(std::string_view country, std::string_view language) {
  // The language that most people of the country speak; without a country the device's own settings.
  UErrorCode error = U_ZERO_ERROR;
  auto locale = icu::Locale::getDefault();
  if (!country.empty()) {
    // "und" leaves the language open, and the likely subtags fill it in: for SE that is Swedish.
    locale = icu::Locale("und", std::string(country).c_str());
    locale.addLikelySubtags(error);
  }
  icu::DecimalFormatSymbols symbols(locale, error);
  bool isEnglish = language == "en";
  Separators found;
  if (U_SUCCESS(error)) {
    found.Grouping = SymbolOf(symbols, icu::DecimalFormatSymbols::kGroupingSeparatorSymbol);
    found.Decimal = SymbolOf(symbols, icu::DecimalFormatSymbols::kDecimalSeparatorSymbol);
  }
  // Each separator is judged on its own. After an ICU error both are empty, and the language
  // decides both.
  if (!IsUsable(found.Grouping)) found.Grouping = isEnglish ? "," : ".";
  if (!IsUsable(found.Decimal)) found.Decimal = isEnglish ? "." : ",";
  return found;
}

const Separators& CurrentSeparators() { return TheSeparators(); }

void SetLanguage(std::string_view language) { TheSeparators() = SeparatorsOf(Engine::Device().Facts.Region, language); }

std::string SetScientificNotationString(std::int64_t value) {
  auto text = std::to_string(value);
  // Skips the minus sign, so that -123 does not become "-,123". Working from the end keeps the
  // positions still to come valid.
  auto first = std::ptrdiff_t(value < 0);
  for (auto at = std::ptrdiff_t(text.size()) - 3; at > first; at -= 3)
    text.insert(size_t(at), TheSeparators().Grouping);
  return text;
}

std::string ToShortString(std::int64_t value) {
  if (value < kThousand) return std::to_string(value);
  auto rest = value % kThousand;
  // Two decimals of a thousand can't show the units, so 1001 is written in full.
  if (rest % 10 != 0) return SetScientificNotationString(value);
  auto head = SetScientificNotationString(value / kThousand);
  if (rest == 0) return head + "K";
  // 1100 leaves 100 and gives "1"; 1250 leaves 250 and gives "25"; 1010 leaves 10 and needs the
  // leading zero of "01".
  auto fraction = rest % 100 == 0 ? std::to_string(rest / 100) : fmt::format("{:02}", rest / 10);
  return head + TheSeparators().Decimal + fraction + "K";
}

std::string ScientificNotationMonoSpaceString(std::int64_t value, float em) {
  // The loop below would not run for zero and would leave the text empty.
  if (value == 0) return "0";
  std::string text;
  for (; value != 0; value /= kThousand) {
    // Groups are taken from the end, so the leading one comes last. It alone keeps its sign and
    // goes without padding: 1,004,567 yields 567, 004 and 1.
    bool isFirst = std::abs(value) < kThousand;
    auto digits = isFirst ? std::to_string(value) : fmt::format("{:03}", std::abs(value % kThousand));
    text = fmt::format("{}<mspace={}em>{}</mspace>{}", isFirst ? "" : TheSeparators().Grouping, em, digits, text);
  }
  return text;
}

// Started hours are dropped: 7,199,999 gives "1hr".
std::string MillisecondToHourString(std::int64_t value) { return std::to_string(value / 3'600'000) + "hr"; }

}  // namespace Common::ScientificNotation
