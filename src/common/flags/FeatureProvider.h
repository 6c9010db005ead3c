#pragma once
#include <map>

#include "base/Container.h"
#include "base/Log.h"
#include "common/flags/Feature.h"
#include "common/startup/Initialize.h"

namespace Common {

/// Answers for features by name, so that others need not know their services.
class IFeatureProvider {
 public:
  virtual ~IFeatureProvider() = default;
  virtual bool IsFeatureFlagEnabled(const std::string& name) const = 0;
  virtual bool IsFeatureAvailable(const std::string& name) const = 0;
  /// Without such a feature the subscription is empty.
  virtual Subscription SubscribeStatusChanged(const std::string& name, std::function<void(IFeature&)> callback) = 0;
};

/// Knows every feature that is bound as IFeature, once the records are loaded.
class FeatureProvider : public Object, public IFeatureProvider, public IPostBaseInitialize {
 public:
  explicit FeatureProvider(Many<IFeature> features) : _features(std::move(features)) {}
  Task<> Initialize() override;
  bool IsFeatureFlagEnabled(const std::string& name) const override;
  bool IsFeatureAvailable(const std::string& name) const override;
  Subscription SubscribeStatusChanged(const std::string& name, std::function<void(IFeature&)> callback) override;

 private:
  IFeature* Find(const std::string& name, std::string_view consequence) const;

  Many<IFeature> _features;
  std::map<std::string, Ref<IFeature>> _registeredFeatures;
  Ref<ILogger> _logger = GetLogger<FeatureProvider>();
};

inline void InstallFeatureProvider(Container& container) {
  container.Bind<FeatureProvider>().As<IFeatureProvider, IPostBaseInitialize>().Single();
}

}  // namespace Common
