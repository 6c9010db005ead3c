/*
 * Keeps text values encrypted in the preferences. A value goes from UTF-8 to UTF-16, is encrypted
 * under a fresh random vector and is stored as Base64; reading runs the same steps backwards. The
 * cipher is made on the first value that needs it, and its key comes from the environment or the
 * key file. Each change is saved at once.
 */
#include "net/user/SecureStorage.h"

#include <openssl/evp.h>
#include <openssl/rand.h>
#include <unicode/unistr.h>

#include <memory>

#include "base/Base64.h"
#include "base/Errors.h"
#include "base/Files.h"
#include "base/Utf8.h"
#include "engine/device/Preferences.h"

namespace UserService {
namespace {

// Sixteen UTF-16 characters make 32 bytes, the 256 bits of an AES-256 key.
constexpr size_t kKeyCharacters = 16, kBlockBytes = 16;

const unsigned char* BytesOf(std::string_view text) { return reinterpret_cast<const unsigned char*>(text.data()); }

std::string RandomBytes(size_t count) {
  std::string bytes(count, '\0');
  if (RAND_bytes(reinterpret_cast<unsigned char*>(bytes.data()), int(count)) != 1)
    throw Error("There are no random numbers.");
  return bytes;
}

std::string ToUtf16LittleEndian(std::string_view text) {
  auto units = icu::UnicodeString::fromUTF8(text);
  std::string bytes;
  for (int i = 0; i < units.length(); ++i) bytes += {char(units[i] & 0xFF), char(units[i] >> 8)};
  return bytes;
}

std::string FromUtf16LittleEndian(std::string_view bytes) {
  icu::UnicodeString units;
  // The bytes must be unsigned: a signed 0xE9 would be extended to 0xFFE9 and spoil the character
  // U+00E9.
  for (size_t i = 0; i + 1 < bytes.size(); i += 2) units += char16_t(BytesOf(bytes)[i] | BytesOf(bytes)[i + 1] << 8);
  std::string text;
  return units.toUTF8String(text);
}

std::string Transform(bool encrypts, std::string_view key, std::string_view vector, std::string_view input) {
  std::unique_ptr<EVP_CIPHER_CTX, void (*)(EVP_CIPHER_CTX*)> cipher(EVP_CIPHER_CTX_new(), EVP_CIPHER_CTX_free);
  // Padding adds 1 to 16 bytes, so one spare block is enough: 10 bytes become 16, and 16 become
  // 32.
  std::string output(input.size() + kBlockBytes, '\0');
  auto* to = reinterpret_cast<unsigned char*>(output.data());
  int body = 0, tail = 0;
  bool isDone = cipher &&
                EVP_CipherInit_ex(cipher.get(), EVP_aes_256_cbc(), nullptr, BytesOf(key), BytesOf(vector), encrypts) &&
                EVP_CipherUpdate(cipher.get(), to, &body, BytesOf(input), int(input.size())) &&
                EVP_CipherFinal_ex(cipher.get(), to + body, &tail);
  if (!isDone) throw Error(encrypts ? "The value can't be encrypted." : "The value is damaged, or has another key.");
  output.resize(size_t(body) + size_t(tail));
  return output;
}

/// A damaged key is put aside: its values are lost either way, and new ones must be possible.
std::string ReadOrMakeKey(const std::string& file) {
  auto key = Files::Read(file);
  // CryptoService would refuse a key of another length, so such a key counts as damaged here.
  if (key && Utf16Length(*key) == kKeyCharacters) return *key;
  if (key) Files::MoveAside(file);
  // 12 random bytes give exactly 16 Base64 characters, with no padding.
  key = EncodeBase64(RandomBytes(kKeyCharacters * 3 / 4));
  Files::Replace(file, *key);
  return *key;
}

}  // namespace

CryptoService::CryptoService(std::string_view key) : _key(ToUtf16LittleEndian(key)) {
  if (_key.size() != 2 * kKeyCharacters)
    throw ArgumentError("The key of the secure storage must have 16 characters.", "key");
}

std::string CryptoService::Encrypt(std::string_view text) const {
  auto vector = RandomBytes(kBlockBytes);
  // The vector goes in front, where Decrypt finds it. Five ASCII letters are 10 bytes, padded to
  // 16, 32 with the vector, and 44 characters as Base64.
  return EncodeBase64(vector + Transform(true, _key, vector, ToUtf16LittleEndian(text)));
}

std::string CryptoService::Decrypt(std::string_view stored) const {
  // Text that is not Base64 becomes empty and fails the length check below.
  auto bytes = DecodeBase64(stored).value_or("");
  if (bytes.size() < kBlockBytes) throw Error("The value is not an encrypted one.");
  auto text = Transform(false, _key, bytes.substr(0, kBlockBytes), bytes.substr(kBlockBytes));
  // Another key passes the check of the padding once in 256 times, nearly always with a padding of one byte.
  if (text.size() % 2) throw Error("The value is damaged, or has another key.");
  return FromUtf16LittleEndian(text);
}

const CryptoService& SecureStorage::Crypto() {
  if (_crypto) return *_crypto;
  auto* setting = std::getenv("FARM_CARDS_STORAGE_KEY");
  // The variable wins over the file, which is then neither read nor made. A failure leaves _crypto
  // empty, so the next call tries again.
  return _crypto.emplace(setting ? setting : ReadOrMakeKey(_keyFile));
}

std::optional<std::string> SecureStorage::Get(const std::string& key) {
  auto stored = _preferences.Get(key);
  // Set stores an empty value as it is, so it must not go to Decrypt, which would refuse it.
  return !stored || stored->empty() ? stored : Crypto().Decrypt(*stored);
}

void SecureStorage::Set(const std::string& key, const std::string& value) {
  _preferences.Set(key, value.empty() ? value : Crypto().Encrypt(value));
  _preferences.Save();
}

void SecureStorage::Remove(const std::string& key) {
  _preferences.Remove(key);
  _preferences.Save();
}

void SecureStorage::Clear() {
  _preferences.Clear();
  _preferences.Save();
}

}  // namespace UserService
