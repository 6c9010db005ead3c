/*
 * Looks texts up in the current string tables. Every overload ends in the first one, which handles
 * missing names and unwritten texts.
 */
#include "common/localization/Localization.h"

namespace Common {

// The parameters are taken by value because the coroutine may outlive the caller's strings while
// it waits.
Task<std::string> GetTranslation(std::string term, std::string tableReference,
                                 std::vector<Engine::TextArgument> arguments) {
  if (term.empty() || tableReference.empty()) co_return "";
  auto text = co_await Engine::StringTables::Current().Get(tableReference, term, std::move(arguments));
  // Only a text that is exactly "XXX" counts as unwritten.
  co_return text == "XXX" ? term : text;
}

Task<std::string> GetTranslation(LocalizationConstantData text, std::vector<Engine::TextArgument> arguments) {
  return GetTranslation(std::move(text.Key), std::move(text.TableName), std::move(arguments));
}

Task<std::string> GetTurboHarvestTranslation(std::int64_t milliseconds) {
  constexpr std::int64_t kHour = 3'600'000;
  // Whole hours go in as an integer, others as a fraction: 7,200,000 gives 2 and 5,400,000 gives
  // 1.5.
  if (milliseconds % kHour == 0) {
    return GetTranslation("Common/RewardsPopup/IntegerHourFormat", "CommonTerms", {milliseconds / kHour});
  }
  return GetTranslation("Common/RewardsPopup/DoubleHourFormat", "CommonTerms", {double(milliseconds) / kHour});
}

}  // namespace Common
