/*
 * Holds the expiration values of packages, one double per text key.
 */
#pragma once
#include "common/data/JsonData.h"

namespace Common {

struct PackageServiceState : JsonData {
  std::map<std::string, double> PackagesExpiration;
  static void Describe(Fields<PackageServiceState>& f);
};

}  // namespace Common
