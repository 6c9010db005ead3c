#pragma once
#include <string>

#include "base/Cancellation.h"
#include "base/Object.h"
#include "engine/sound/SoundOutput.h"
#include "store/videos/kit/TukListenerProxy.h"
#include "store/videos/kit/TukSdk.h"

namespace Common::VideoAdService {

/// A kit without advertisers. Its video is an alert that stays for three seconds; closed before that, it earns nothing.
class PretendTukSdk : public Object, public Wendmoor::ITukSdk, public IDisposable {
 public:
  static constexpr double VideoSeconds = 3;

  void Initialize(const std::string&, const std::string&, Wendmoor::PrivacyConsent,
                  Weak<Wendmoor::ITukListener> listener) override {
    _proxy = Wendmoor::TukListenerProxy(std::move(listener));
  }
  bool IsRewardedVideoReady(std::string_view) const override { return true; }
  void ShowRewardedVideo(std::string_view placementName) override { Play(std::string(placementName)).Forget(); }
  // Nothing leaves the machine, so there is nobody to tell.
  void SetUserId(const std::string&) override {}
  void SetPrivacyConsent(Wendmoor::PrivacyConsent) override {}
  void SetDebugLogEnabled(bool) override {}

  void Dispose() override { _lifetime.Cancel(); }

 private:
  Task<> Play(std::string placementName);

  Wendmoor::TukListenerProxy _proxy;
  CancellationSource _lifetime;
};

}  // namespace Common::VideoAdService
