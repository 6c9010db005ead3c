/*
 * Ties the members of the popup and pinata records to their JSON keys, so one table per record
 * serves both reading and writing. A popup nests a list of components and a package nests a list
 * of bundles, and each nested record brings its own table. The quoted keys are the stored format:
 * renaming a member is harmless, while renaming a key cuts the tie to data already written.
 */
#include "common/player/records/PopupRecords.h"

namespace Common {

void DynamicPopupComponentData::Describe(Fields<DynamicPopupComponentData>& f) {
  f("type", &DynamicPopupComponentData::type);
  f("text", &DynamicPopupComponentData::text, Write::NotNull);
  f("posX", &DynamicPopupComponentData::posX);
  f("posY", &DynamicPopupComponentData::posY);
  f("width", &DynamicPopupComponentData::width);
  f("height", &DynamicPopupComponentData::height);
  f("textSize", &DynamicPopupComponentData::textSize);
  f("font", &DynamicPopupComponentData::font, Write::NotNull);
  f("angle", &DynamicPopupComponentData::angle);
  f("align", &DynamicPopupComponentData::align, Write::NotNull);
  f("alignY", &DynamicPopupComponentData::alignY, Write::NotNull);
  f("endTs", &DynamicPopupComponentData::endTs);
  f("action", &DynamicPopupComponentData::action);
  f("actionData", &DynamicPopupComponentData::actionData, Write::NotNull);
}
void DynamicPopupData::Describe(Fields<DynamicPopupData>& f) {
  f("background", &DynamicPopupData::background, Write::NotNull);
  f("components", &DynamicPopupData::components, Write::NotNull);
}
void PinataBundleData::Describe(Fields<PinataBundleData>& f) {
  // The key starts in lower case and the member in upper case, so neither can be derived from the
  // other by copying.
  f("bundleId", &PinataBundleData::BundleId);
  f("probability", &PinataBundleData::Probability);
  f("rewards", &PinataBundleData::Rewards, Write::NotNull);
}
void PinataPackageData::Describe(Fields<PinataPackageData>& f) {
  f("bundles", &PinataPackageData::Bundles, Write::NotNull);
}

}  // namespace Common
