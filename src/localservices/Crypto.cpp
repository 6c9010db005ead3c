#include "localservices/Crypto.h"

#include <openssl/crypto.h>
#include <openssl/evp.h>
#include <openssl/hmac.h>
#include <openssl/rand.h>
#include <openssl/sha.h>
#include <openssl/x509.h>

#include <algorithm>
#include <stdexcept>

namespace LocalServices {

static unsigned char* BytesOf(std::string& text) { return reinterpret_cast<unsigned char*>(text.data()); }
static const unsigned char* BytesOf(std::string_view text) {
  return reinterpret_cast<const unsigned char*>(text.data());
}

static std::string HexOf(std::string_view bytes) {
  constexpr std::string_view kDigits = "0123456789abcdef";
  std::string text;
  for (unsigned char byte : bytes) text += {kDigits[byte / 16], kDigits[byte % 16]};
  return text;
}

static std::string ToUrlBase64(std::string_view bytes) {
  std::string text(bytes.size() / 3 * 4 + 5, 0);
  text.resize(size_t(EVP_EncodeBlock(BytesOf(text), BytesOf(bytes), int(bytes.size()))));
  std::ranges::replace(text, '+', '-');
  std::ranges::replace(text, '/', '_');
  std::erase(text, '=');
  return text;
}

static std::string FromUrlBase64(std::string text) {
  std::ranges::replace(text, '-', '+');
  std::ranges::replace(text, '_', '/');
  size_t length = text.size() * 3 / 4;
  text.append((4 - text.size() % 4) % 4, '=');
  std::string bytes(text.size(), 0);
  EVP_DecodeBlock(BytesOf(bytes), BytesOf(text), int(text.size()));
  return bytes.substr(0, length);
}

static std::string SignatureOf(std::string_view text, std::string_view secret) {
  std::string signature(SHA256_DIGEST_LENGTH, 0);
  HMAC(EVP_sha256(), secret.data(), int(secret.size()), BytesOf(text), text.size(), BytesOf(signature), nullptr);
  return ToUrlBase64(signature);
}

std::string RandomHex(size_t bytes) {
  std::string random(bytes, 0);
  if (RAND_bytes(BytesOf(random), int(bytes)) != 1) throw std::runtime_error("The system gives no random numbers.");
  return HexOf(random);
}

std::string HashOf(std::string_view text) {
  std::string hash(SHA256_DIGEST_LENGTH, 0);
  SHA256(BytesOf(text), text.size(), BytesOf(hash));
  return HexOf(hash.substr(0, 8));
}

std::string SignedToken(std::string_view claims, std::string_view secret) {
  auto fields = ToUrlBase64(R"({"alg":"HS256","typ":"JWT"})") + "." + ToUrlBase64(claims);
  return fields + "." + SignatureOf(fields, secret);
}

std::optional<std::string> ClaimsOf(std::string_view token, std::string_view secret) {
  auto first = token.find('.'), last = token.rfind('.');
  if (first == last) return std::nullopt;
  auto expected = SignatureOf(token.substr(0, last), secret);
  auto given = token.substr(last + 1);
  if (given.size() != expected.size() || CRYPTO_memcmp(given.data(), expected.data(), given.size()))
    return std::nullopt;
  return FromUrlBase64(std::string(token.substr(first + 1, last - first - 1)));
}

bool IsSignedByStore(std::string_view text, std::string signature, std::string publicKey) {
  for (auto* encoded : {&signature, &publicKey}) {
    std::erase(*encoded, '=');
    *encoded = FromUrlBase64(*encoded);
  }
  const unsigned char* keyBytes = BytesOf(publicKey);
  auto* key = d2i_PUBKEY(nullptr, &keyBytes, long(publicKey.size()));
  auto* digest = EVP_MD_CTX_new();
  bool isSigned = key && EVP_DigestVerifyInit(digest, nullptr, EVP_sha1(), nullptr, key) == 1 &&
                  EVP_DigestVerify(digest, BytesOf(signature), signature.size(), BytesOf(text), text.size()) == 1;
  EVP_MD_CTX_free(digest);
  EVP_PKEY_free(key);
  return isSigned;
}

}  // namespace LocalServices
