/*
 * Ties the dice quest's service to its feature flag and tells others whether the quest can be
 * played. The service is started at initialization if the flag is on, then started or disposed as
 * the flag changes, and disposed with the feature.
 */
#pragma once
#include "common/flags/Feature.h"
#include "events/dice/api/DiceQuestFlags.h"
#include "events/dice/service/DiceQuestService.h"

namespace Features::DiceQuest {

/// Runs the service while the flag is on.
class DiceQuestFeature : public Common::FeatureBase, public IDiceQuestFeature {
 public:
  DiceQuestFeature(Ref<Common::ISegmentationProvider> flags, Ref<DiceQuestService> service,
                   Ref<DiceQuestDataProviderService> data)
      : FeatureBase(std::move(flags)), _service(std::move(service)), _data(std::move(data)) {}

  std::string GetName() const override { return std::string(Common::FeaturesID::DiceQuest); }
  bool IsFeatureAvailable() const override {
    // The flag alone isn't enough: both configs must be stored, and the player must take part in a
    // run with time left.
    return IsFeatureFlagEnabled() && _data->IsConfigReady() && _data->IsFeatureActive();
  }
  bool IsModesAvailable() const override {
    // Looks only at the flag of the modes; whether the quest itself is available is a separate
    // question.
    return SegmentationProvider->IsActiveFeature(std::string(Common::FeaturesID::DiceQuestMode));
  }

 private:
  Task<> OnInitialize(CancellationToken) override {
    if (IsFeatureFlagEnabled()) _service->Initialize();
    co_return;
  }
  void OnFeatureFlagChanging() override {
    bool isOn = IsFeatureFlagEnabled();
    GetLogger<DiceQuestFeature>()->Warning(std::string("DQ feature status was changed. Current availability: ") +
                                           (isOn ? "True" : "False"));
    isOn ? _service->Initialize() : _service->Dispose();
  }
  void OnDispose() override { _service->Dispose(); }

  Ref<DiceQuestService> _service;
  Ref<DiceQuestDataProviderService> _data;
};

}  // namespace Features::DiceQuest
