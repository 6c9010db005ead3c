#include "engine/device/Signatures.h"

#include <openssl/evp.h>
#include <openssl/rsa.h>
#include <openssl/x509.h>

#include <memory>

#include "base/Base64.h"
#include "base/Errors.h"

namespace Engine::Signatures {

using RsaKey = std::unique_ptr<EVP_PKEY, decltype([](EVP_PKEY* key) { EVP_PKEY_free(key); })>;
using Digest = std::unique_ptr<EVP_MD_CTX, decltype([](EVP_MD_CTX* digest) { EVP_MD_CTX_free(digest); })>;

static const unsigned char* BytesOf(std::string_view text) {
  return reinterpret_cast<const unsigned char*>(text.data());
}

static std::string WriteKey(const RsaKey& key, int (*write)(const EVP_PKEY*, unsigned char**)) {
  unsigned char* bytes = nullptr;
  int length = write(key.get(), &bytes);
  if (length <= 0) throw Error("A key can't be written.");
  auto text = EncodeBase64({reinterpret_cast<char*>(bytes), size_t(length)});
  OPENSSL_free(bytes);
  return text;
}

static RsaKey ReadKey(std::string_view text, EVP_PKEY* (*read)(EVP_PKEY**, const unsigned char**, long)) {
  auto bytes = DecodeBase64(text).value_or("");
  auto* at = BytesOf(bytes);
  return RsaKey(read(nullptr, &at, long(bytes.size())));
}

KeyPair MakeKeys() {
  RsaKey key(EVP_RSA_gen(2048));
  if (!key) throw Error("A key can't be made.");
  return {WriteKey(key, i2d_PrivateKey), WriteKey(key, i2d_PUBKEY)};
}

std::string Sign(std::string_view text, std::string_view privateKey) {
  auto key = ReadKey(privateKey, d2i_AutoPrivateKey);
  Digest digest(EVP_MD_CTX_new());
  std::string signature(key ? size_t(EVP_PKEY_get_size(key.get())) : 0, 0);
  size_t length = signature.size();
  if (!key || EVP_DigestSignInit(digest.get(), nullptr, EVP_sha1(), nullptr, key.get()) != 1 ||
      EVP_DigestSign(digest.get(), reinterpret_cast<unsigned char*>(signature.data()), &length, BytesOf(text),
                     text.size()) != 1) {
    throw Error("The text can't be signed.");
  }
  return EncodeBase64({signature.data(), length});
}

bool IsSigned(std::string_view text, std::string_view signature, std::string_view publicKey) {
  auto key = ReadKey(publicKey, d2i_PUBKEY);
  auto bytes = DecodeBase64(signature);
  Digest digest(EVP_MD_CTX_new());
  return key && bytes && EVP_DigestVerifyInit(digest.get(), nullptr, EVP_sha1(), nullptr, key.get()) == 1 &&
         EVP_DigestVerify(digest.get(), BytesOf(*bytes), bytes->size(), BytesOf(text), text.size()) == 1;
}

}  // namespace Engine::Signatures
