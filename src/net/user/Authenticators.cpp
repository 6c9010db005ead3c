/*
 * Computes the hash by which a stored login is matched to a credential, from the runtime class
 * name, client type and token.
 */
#include "net/user/Authenticators.h"

#include "base/TypeName.h"
#include "net/platform/ClientTexts.h"

namespace UserService {

std::int32_t IAuthenticator::GetPersistentHash() const {
  constexpr std::uint32_t kFactor = 397;
  std::uint32_t hash = Common::GetPersistentHash(ShortName(TypeNameOf(typeid(*this))));
  // Each step is (hash * 397) ^ text, so the order of the texts counts. Unsigned arithmetic wraps
  // on overflow, where signed would be undefined.
  for (auto* text : {&ClientType, &Token}) hash = hash * kFactor ^ (*text ? Common::GetPersistentHash(**text) : 0);
  return std::int32_t(hash);
}

std::string IAuthenticator::ToString() const { return DottedName(TypeNameOf(typeid(*this))); }

}  // namespace UserService
