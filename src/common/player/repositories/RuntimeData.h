#pragma once
#include <string>

#include "common/player/repositories/IRepository.h"
#include "common/startup/Initialize.h"

namespace Common {

/// What login and session flows tell each other. Lives in memory only.
struct RuntimeData {
  std::string PreviousCredentialType;  ///< "deviceId", "facebookId" or "appleId"
  bool IsInstallationTokenUsedForLogin = false;
  bool IsUserDeleteInSession = false;
  bool IsServicesInitialized = false;
  bool IsUnderLoginFlow = false;
  bool IsMultipleTabsDetected = false;
  bool IsUnderLoginWork = false;
};
enum class LoginType { Guest, Facebook, Apple };
LoginType GetPrevLoginType(const RuntimeData& data);

class RuntimeDataRepository : public Object, public IRepository<RuntimeData>, public IBaseInitialize {
 public:
  Task<> Initialize() override {
    _data = std::make_shared<RuntimeData>();
    co_return;
  }
  Ref<RuntimeData> Get() override { return _data; }
  void Update(Ref<RuntimeData> data, RepositoryUpdateReason reason) override {
    _data = std::move(data);
    OnUpdated(reason);
  }

 private:
  Ref<RuntimeData> _data;
};

}  // namespace Common
