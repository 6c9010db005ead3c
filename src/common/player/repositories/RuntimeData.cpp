#include "common/player/repositories/RuntimeData.h"

#include "base/Log.h"

namespace Common {

LoginType GetPrevLoginType(const RuntimeData& data) {
  auto& type = data.PreviousCredentialType;
  if (type == "appleId") return LoginType::Apple;
  if (type == "facebookId") return LoginType::Facebook;
  if (type != "deviceId") {
    GetLogger<RuntimeData>()->Warning("[GetPrevLoginType] In previous login, was use " + type +
                                      " provider. We don't support it");
  }
  return LoginType::Guest;
}

}  // namespace Common
