/*
 * Waits for the videos' flag, loads the settings, starts the kit and then tells the interested
 * objects in their bound order. The flag is tested again after each update, since an update may
 * leave it off.
 */
#include "store/videos/adapter/MarlockVideoAdInitializeController.h"

#include "base/NextOf.h"
#include "store/videos/adapter/VideoAdHandlers.h"
#include "store/videos/api/VideoAdFlags.h"

namespace Common::VideoAdService {

Task<> MarlockVideoAdInitializeController::Running(CancellationToken token) {
  while (!_use.Flags->IsActiveFeature(FeaturesID::VideoAd)) co_await NextOf(_use.Flags->OnUpdateFeatures, token);
  auto settings = co_await Assets().LoadAsync<MarlockVideoAdSettings>(MarlockVideoAdSettingsKey, token);
  _use.Sdk->Initialize(settings->MarlockSdkAppKey, _use.Device->Get()->UserID, ConsentOf(*_use.Record->Get()),
                       _use.Results);
  _use.Sdk->SetDebugLogEnabled(settings->IsDebug);
  for (auto& interested : _use.Interested) interested->OnMarlockInitialize(*settings);
}

}  // namespace Common::VideoAdService
