#pragma once
#include <filesystem>

#include "net/user/ISecureStorage.h"

namespace Engine {
class Preferences;
}

namespace UserService {

/// AES-256 in CBC mode over a text's UTF-16. The stored form is the Base64 of a random vector and the cipher text.
class CryptoService {
 public:
  /// Fails with ArgumentError unless the key has 16 characters.
  explicit CryptoService(std::string_view key);

  std::string Encrypt(std::string_view text) const;
  /// Fails with Error where the text is damaged or was made with another key.
  std::string Decrypt(std::string_view stored) const;

 private:
  std::string _key;
};

/// The key is the variable FARM_CARDS_STORAGE_KEY. Without that it stands in the key file, which is made on first use
/// and which only the user can read.
class SecureStorage : public ISecureStorage {
 public:
  SecureStorage(Engine::Preferences& preferences, std::filesystem::path keyFile)
      : _preferences(preferences), _keyFile(std::move(keyFile)) {}

  std::optional<std::string> Get(const std::string& key) override;
  void Set(const std::string& key, const std::string& value) override;
  void Remove(const std::string& key) override;
  void Clear() override;

 private:
  const CryptoService& Crypto();

  Engine::Preferences& _preferences;
  std::filesystem::path _keyFile;
  std::optional<CryptoService> _crypto;
};

}  // namespace UserService
