#pragma once
#include "app/splash/SplashScreenView.h"
#include "common/flags/ISegmentationProvider.h"
#include "common/options/Options.h"
#include "common/player/configs/SegmentedConfig.h"
#include "common/player/records/UnsyncedData.h"
#include "common/player/repositories/IRepository.h"
#include "common/startup/Initialize.h"

namespace Common {

struct DynamicHintsConfig : SegmentedConfig {
  static constexpr auto ConfigId = "dynamic_hints";
  std::vector<std::string> Hints;  ///< shown as they are
  static void Describe(Fields<DynamicHintsConfig>& f);
};

/// Shows the next hint at each start.
class DynamicHintsConfigurator : public Object, public IBootstrapInitialize {
 public:
  struct Needs {
    Ref<SplashScreen> Splash;
    Ref<IRepository<UnsyncedData>> Unsynced;
    Ref<IOptionsMonitor<DynamicHintsConfig>> Config;
    Ref<ISegmentationProvider> Segmentation;
  };
  explicit DynamicHintsConfigurator(Needs needs) : _use(std::move(needs)) {}
  Task<> Initialize() override;

 private:
  Needs _use;
};

/// Shows players how to reach the support, and under which id they are known there.
class SplashScreenUserIdSetter : public Object, public IBootstrapInitialize {
 public:
  SplashScreenUserIdSetter(Ref<SplashScreen> splash, Ref<IRepository<UnsyncedData>> unsynced)
      : _splashScreen(std::move(splash)), _unsyncedDataRepository(std::move(unsynced)) {}
  Task<> Initialize() override;

 private:
  static Task<> ShowUserId(Engine::Link<SplashScreenView> view, std::string userId);
  Ref<SplashScreen> _splashScreen;
  Ref<IRepository<UnsyncedData>> _unsyncedDataRepository;
};

}  // namespace Common
