#include "events/contests/api/CompetitorNames.h"

#include "common/texts/StringFormat.h"

namespace Common::Contests {

std::string ExtractCompetitorProfileName(const ContestCompetitorBase& competitor, const ZebProfile& profile,
                                         bool isSelf) {
  if (!competitor.ContestName.empty()) return competitor.ContestName;
  if (isSelf && !profile.ContestPlayerName.empty()) return profile.ContestPlayerName;
  return competitor.FacebookName;
}

std::string ToDisplayedName(std::string_view name) { return MakeCapitalizeWords(RemoveExtraSpaces(name)); }

}  // namespace Common::Contests
