#pragma once
#include "events/contests/api/ContestRecords.h"
#include "session/profile/api/UserProfile.h"

namespace Engine {
class Text;
}

namespace Common::Contests {

/// The contest name of a row, for the player's own also that of the profile, else the social name. May be empty: a
/// board then shows CommonTerms::Contests_DefaultPlayerName, which it loads once for all its rows.
std::string ExtractCompetitorProfileName(const ContestCompetitorBase& competitor, const ZebProfile& profile,
                                         bool isSelf);
/// Writes the name with single blanks, and each word with a capital.
std::string ToDisplayedName(std::string_view name);
/// Fits the name into the row of a board. A long one gets smaller, takes two lines where the text wraps, and ends in
/// dots before it becomes too small to read.
void FitName(Engine::Text& text, std::string name, float width);

}  // namespace Common::Contests
