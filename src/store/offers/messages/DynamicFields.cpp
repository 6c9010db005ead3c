/*
 * Fills a message's dynamic fields: for a list of keys it finds the provider with the same key and
 * takes its text. One such provider gives the last level's cost in scientific notation.
 */
#include "store/offers/messages/DynamicFields.h"

#include "common/numbers/ScientificNotation.h"

namespace Features::Offers {

std::map<std::string, std::string> DynamicFieldDataProviderFacade::GetMappedContent(
    const std::vector<std::string>& keys) const {
  std::map<std::string, std::string> content;
  for (auto& key : keys) {
    auto provider = std::ranges::find(_providers, key, &IDynamicFieldDataProvider::Key);
    // One unknown key fails the whole call, even when earlier keys already have their text.
    if (provider == _providers.end()) throw DynamicFieldNotSupportedException("Nothing gives the field " + key + ".");
    content[key] = (*provider)->GetContent(key);
  }
  return content;
}

std::string LevelCostDynamicFieldDataProvider::GetContent(const std::string&) const {
  return Common::ScientificNotation::SetScientificNotationString(_costs->GetLastLevelCostInCredits());
}

}  // namespace Features::Offers
