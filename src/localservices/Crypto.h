#pragma once
#include <optional>
#include <string>
#include <string_view>

namespace LocalServices {

std::string RandomHex(size_t bytes);
/// Sixteen digits that change with the text: for the hashes that clients compare.
std::string HashOf(std::string_view text);
/// A token of three fields, signed with the secret.
std::string SignedToken(std::string_view claims, std::string_view secret);
/// None unless it was signed with this secret.
std::optional<std::string> ClaimsOf(std::string_view token, std::string_view secret);

/// Whether the store's RSA key has signed the text. Signature and key are Base64.
bool IsSignedByStore(std::string_view text, std::string signature, std::string publicKey);

}  // namespace LocalServices
