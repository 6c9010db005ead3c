#pragma once
#include <optional>
#include <string>

namespace UserService {

/// Keeps credentials encrypted among the device's preferences. Every change is written at once. Fails with Error where
/// that can't be done, or where a value can't be decrypted.
class ISecureStorage {
 public:
  virtual ~ISecureStorage() = default;
  virtual std::optional<std::string> Get(const std::string& key) = 0;
  virtual void Set(const std::string& key, const std::string& value) = 0;
  virtual void Remove(const std::string& key) = 0;
  /// All preferences, also those that were not written here.
  virtual void Clear() = 0;
};

/// The token by which the service knows a guest's installation. Failures of the storage are only logged.
class IInstallationTokenProvider {
 public:
  virtual ~IInstallationTokenProvider() = default;
  /// Never empty: then it is none.
  virtual std::optional<std::string> GetInstallationToken() = 0;
  virtual void StoreInstallationToken(const std::string& token) = 0;
  virtual void RemoveInstallationToken() = 0;
};

}  // namespace UserService
