#pragma once
#include <string>
#include <vector>

#include "engine/localization/StringTables.h"

namespace Common {

/// Names one text of the game.
struct LocalizationConstantData {
  std::string Key, TableName;
  bool operator==(const LocalizationConstantData&) const = default;
};

/// The text in the selected language with its arguments; empty without a term or a table. A text that is still to be
/// written, "XXX", shows its term.
Task<std::string> GetTranslation(std::string term, std::string tableReference = "CommonTerms",
                                 std::vector<Engine::TextArgument> arguments = {});
Task<std::string> GetTranslation(LocalizationConstantData text, std::vector<Engine::TextArgument> arguments = {});
/// How long a harvest runs at double speed: "2hr".
Task<std::string> GetTurboHarvestTranslation(std::int64_t milliseconds);

}  // namespace Common
