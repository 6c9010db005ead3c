#pragma once
#include "common/configurations/SegmentedConfigsService.h"
#include "common/options/Options.h"

namespace Common {

/// Serves a typed configuration to the classes that take IOptionsMonitor<T>: what the server chose for this player, or
/// the default where it chose nothing. T is a SegmentedConfig; a new T is the default. A configuration whose JSON
/// differs from its record, or whose default needs others, has a provider of its own.
template <class T>
class SegmentedOptionProvider : public Object, public IOptionsProvider<T>, public IOptionsRegistrator {
 public:
  explicit SegmentedOptionProvider(Ref<ISegmentedConfigsService> service) : _service(std::move(service)) {
    _service->Register(T::ConfigId);
    _updated = _service->LocalSegmentedConfigsUpdated.Subscribe([this] { this->Changed(); });
  }

  void RegisterInRoot(OptionsRoot& root) final {
    root.RegisterMonitor<T>(std::make_shared<OptionsMonitor<T>>(OptionsSteps<T>{.Providers = {Self(this)}}));
  }
  void Configure(T& options) final {
    auto raw = _service->GetConfig(T::ConfigId);
    auto read = raw->GetRawValue() ? ReadOrNothing(*raw->GetRawValue()) : std::nullopt;
    options = read ? std::move(*read) : GetDefaultConfig();
    options.Raw = std::move(raw);
  }

  /// These take effect at the next request; "unstick" lets the server choose anew.
  void RequestUpdate() { _service->GetConfig(T::ConfigId)->RequestUpdateState(); }
  void RequestUpdateAndUnstick() { _service->GetConfig(T::ConfigId)->RequestUpdateAndUnstickState(); }

 protected:
  virtual T GetDefaultConfig() { return {}; }
  /// Throws when the value is not such a configuration.
  virtual T Read(const JsonText& value) { return ParseJson<T>(value.Text); }

 private:
  std::optional<T> ReadOrNothing(const JsonText& value) {
    try {
      return Read(value);
    } catch (const std::exception&) {
      GetLogger("SegmentedConfigs")
          ->Warning(std::string(T::ConfigId) + " cannot be read, its default holds", std::current_exception());
      return std::nullopt;
    }
  }

  Ref<ISegmentedConfigsService> _service;
  Subscription _updated;
};

}  // namespace Common
