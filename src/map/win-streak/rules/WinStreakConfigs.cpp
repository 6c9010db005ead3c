/*
 * Ties the keys of the streak's configuration data to the members that they fill.
 */
#include "map/win-streak/rules/WinStreakConfigs.h"

#include "base/Fields.h"

namespace Features::WinStreak {

// Several keys differ from their members, such as addCarrots and CarrotsToAddDictionary, so
// renaming a member must leave its key alone.
void WinStreakMainConfigData::Describe(Fields<WinStreakMainConfigData>& f) {
  f("uniqueName", &WinStreakMainConfigData::Name);
  f("minMode", &WinStreakMainConfigData::MinNode);
  f("isPermanent", &WinStreakMainConfigData::IsPermanent);
  f("addCarrots", &WinStreakMainConfigData::CarrotsToAddDictionary);
}
// Adds no fields: this type and the permanent one differ only in their ConfigId.
void WinStreakCrmConfigData::Describe(Fields<WinStreakCrmConfigData>& f) { f.Base<WinStreakMainConfigData>(); }
void WinStreakPermanentConfigData::Describe(Fields<WinStreakPermanentConfigData>& f) {
  f.Base<WinStreakMainConfigData>();
}

void WinStreakConstraintsStagesData::Describe(Fields<WinStreakConstraintsStagesData>& f) {
  f("maxDeckCards", &WinStreakConstraintsStagesData::MaxDeckCards);
  f("maxPlayfieldCards", &WinStreakConstraintsStagesData::ExtraPlayfieldCards);
}
void WinStreakConstraintsConfigData::Describe(Fields<WinStreakConstraintsConfigData>& f) {
  f("stages", &WinStreakConstraintsConfigData::Stages);
}

}  // namespace Features::WinStreak
