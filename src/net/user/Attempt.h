#pragma once
#include "base/Errors.h"
#include "base/Log.h"

namespace UserService {

/// For work that the login can do without, as with storage: a failure becomes a warning that ends with its message.
template <class F>
void Attempt(ILogger& logger, const std::string& warning, F work) {
  try {
    work();
  } catch (const Error& error) {
    logger.Warning(warning + error.what());
  }
}

inline std::string RestoreWarning(const std::string& key) {
  return "IPersistentStorage.RestoreData() failed trying to restore data from file '" + key + "'. Error: ";
}

}  // namespace UserService
