/*
 * Picks the name for boards, tidying spaces in the player's own names; the translation is asked
 * for only when both are empty.
 */
#include "session/profile/api/UserProfile.h"

#include "common/texts/StringFormat.h"
#include "presentation/localization/Terms.h"

Task<std::string> Common::GetPlayerContestName(ZebProfile profile) {
  if (!profile.ContestPlayerName.empty()) co_return RemoveExtraSpaces(profile.ContestPlayerName);
  if (!profile.FirstName.empty()) co_return RemoveExtraSpaces(profile.FirstName);
  co_return co_await GetTranslation(Localization::CommonTerms::Contests_DefaultPlayerName);
}
