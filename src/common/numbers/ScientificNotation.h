#pragma once
#include <cstdint>
#include <string>
#include <string_view>

/// Amounts as the player reads them, with the separators of the player's country. Main thread only.
namespace Common::ScientificNotation {

struct Separators {
  std::string Grouping, Decimal;
  bool operator==(const Separators&) const = default;
};
/// Those of a country, by its code of two letters. Where they are neither "," nor "." the language decides.
Separators SeparatorsOf(std::string_view country, std::string_view language);

/// The separators that the texts below use; at the start those of the device's country with English texts.
const Separators& CurrentSeparators();
/// Called when the player has chosen a language, with its code of two letters.
void SetLanguage(std::string_view language);

std::string SetScientificNotationString(std::int64_t value);  ///< "1,234,567"
std::string ToShortString(std::int64_t value);                ///< "999", "1.25K", "1,234"; never rounded
/// "1,234" with all digits equally wide: each group stands in a tag that text fields understand.
std::string ScientificNotationMonoSpaceString(std::int64_t value, float em);
std::string MillisecondToHourString(std::int64_t value);  ///< "3hr"

}  // namespace Common::ScientificNotation
