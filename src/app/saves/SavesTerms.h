/*
 * Names the texts of the save alerts, a title and a body for each kind of trouble; being inline
 * constexpr, they can be included in several sources without duplicate definitions.
 */
#pragma once
#include "presentation/localization/Term.h"

namespace Common::Localization::Saves {
inline constexpr Term Lost_Body{"Lost/Body", "Saves"};
inline constexpr Term Lost_Title{"Lost/Title", "Saves"};
inline constexpr Term NotSaved_Body{"NotSaved/Body", "Saves"};
inline constexpr Term NotSaved_Title{"NotSaved/Title", "Saves"};
inline constexpr Term Restored_Body{"Restored/Body", "Saves"};
inline constexpr Term Restored_Title{"Restored/Title", "Saves"};
inline constexpr Term Unreadable_Body{"Unreadable/Body", "Saves"};
inline constexpr Term Unreadable_Title{"Unreadable/Title", "Saves"};
}  // namespace Common::Localization::Saves
