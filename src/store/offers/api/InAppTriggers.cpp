/*
 * Binds the fields of a conditional trigger to their names, and turns a trigger's name into lower
 * camel case.
 */
#include "store/offers/api/InAppTriggers.h"

#include <cctype>

namespace Features::Offers {

void InAppsConditionalTrigger::Describe(Fields<InAppsConditionalTrigger>& f) {
  f("Trigger", &InAppsConditionalTrigger::Trigger);
  f("Condition", &InAppsConditionalTrigger::Condition);
}

std::string ToLowerCamelCase(std::string text) {
  // The cast matters because tolower is undefined for negative values, which a plain char can
  // have.
  if (!text.empty()) text.front() = char(std::tolower(static_cast<unsigned char>(text.front())));
  return text;
}

}  // namespace Features::Offers
