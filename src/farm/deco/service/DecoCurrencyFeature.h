/*
 * Declares the feature that decides whether the deco currency is available, on top of the flag
 * handling in FeatureBase. It listens to its configuration from OnInitialize until OnDispose, and
 * changes of the flag and of the configuration's validity end in the same log method.
 */
#pragma once
#include "farm/deco/api/DecoCurrencyConfig.h"
#include "farm/deco/api/DecoFeatures.h"
#include "farm/deco/service/DecoStoreTutorialFacade.h"

namespace Features::Deco {

/// The currency needs its configuration, and the store's first lesson.
class DecoCurrencyFeature : public Common::FeatureBase, public IDecoCurrencyFeature {
 public:
  using Config = DecoCurrencyAccumulationConfig;
  DecoCurrencyFeature(Ref<Common::ISegmentationProvider> flags, Ref<Common::IOptionsMonitor<Config>> config,
                      Ref<DecoStoreTutorialFacade> tutorials)
      : FeatureBase(std::move(flags)), _config(std::move(config)), _tutorials(std::move(tutorials)) {}

  std::string GetName() const override;
  bool IsFeatureAvailable() const override;

 private:
  Task<> OnInitialize(CancellationToken token) override;
  // The handler captures this, so the subscription must not outlive the feature.
  void OnDispose() override { _changes.Dispose(); }
  void OnFeatureFlagChanging() override { LogFeatureAvailability(); }
  void LogFeatureAvailability() const;

  Ref<Common::IOptionsMonitor<Config>> _config;
  Ref<DecoStoreTutorialFacade> _tutorials;
  Ref<ILogger> _logger = GetLogger<DecoCurrencyFeature>();
  // The validity last seen, set by OnInitialize and the change handler. IsFeatureAvailable doesn't
  // rely on it but asks the configuration directly.
  bool _configIsValid = false;
  Subscription _changes;
};

}  // namespace Features::Deco
