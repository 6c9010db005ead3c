#pragma once
#include <string>
#include <string_view>

/// RSA signatures over SHA-1, the form in which stores sign receipts. Keys and signatures are Base64 texts.
namespace Engine::Signatures {

struct KeyPair {
  std::string Private, Public;
};

KeyPair MakeKeys();
/// Fails with Error for a key that can't be read.
std::string Sign(std::string_view text, std::string_view privateKey);
/// False also where the signature or the key can't be read.
bool IsSigned(std::string_view text, std::string_view signature, std::string_view publicKey);

}  // namespace Engine::Signatures
