/*
 * Gives the signed-in user's id for display, or a translated text while that id is empty or "0".
 */
#include "common/player/queries/UserQueries.h"

#include "common/localization/Localization.h"

namespace Common {

Task<std::string> GetUserIDFromUnsyncedData(Ref<const UnsyncedData> data) {
  if (IsUserIdValid(data->UserID)) co_return data->UserID;
  co_return co_await GetTranslation("UserIdField", "SettingsPopup");
}

}  // namespace Common
