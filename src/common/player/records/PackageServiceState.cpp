/*
 * Ties the map of package expirations to the JSON key "meta".
 */
#include "common/player/records/PackageServiceState.h"

namespace Common {

void PackageServiceState::Describe(Fields<PackageServiceState>& f) {
  f("meta", &PackageServiceState::PackagesExpiration, Write::NotNull);
}

}  // namespace Common
