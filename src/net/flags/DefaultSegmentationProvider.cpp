#include "net/flags/DefaultSegmentationProvider.h"

#include <ranges>

#include "common/flags/FeaturesID.h"

namespace Common {

static constexpr const char* kFeaturesFileName = "features_keys";

// Loaded at once: the splash screen and the first services ask before the bootstrap.
DefaultSegmentationProvider::DefaultSegmentationProvider(Needs needs) : _use(std::move(needs)) {
  auto stored = _use.Store->Get<std::string>(kFeaturesFileName).value_or("");
  for (auto key : std::views::split(stored, '\n')) _activeFeatures.emplace_back(key.begin(), key.end());
}

Task<> DefaultSegmentationProvider::Initialize() {
  _lastUserId = _use.Device->Get()->UserID;
  _sessionChanged = _use.Session->SessionChanged.Subscribe(this, [this](const std::string&) { OnSessionChanged(); });
  _paused = _use.Lifecycle->ApplicationPauses.Subscribe(this, [this](bool isPaused) {
    if (!isPaused) RequestFeatures().Forget();
  });
  return {};
}

void DefaultSegmentationProvider::OnSessionChanged() {
  auto userId = _use.Device->Get()->UserID;
  if (std::exchange(_lastUserId, userId) != userId) {
    _use.Store->Set(kFeaturesFileName, std::string());
    _isStored = false;
  }
  RequestFeatures().Forget();
}

Task<> DefaultSegmentationProvider::RequestFeatures(std::vector<std::string> features) {
  if (features.empty()) {
    for (auto key : FeaturesID::AllFeatures()) features.emplace_back(key);
  }
  auto userId = _lastUserId;
  Segmentation active;
  try {
    auto service = _use.Service.Get();
    active = co_await service->EvaluateAsync({.FeatureIds = features}, {});
  } catch (const std::exception&) {
    co_return;
  }
  if (userId == _lastUserId) UpdateFeatures(features, active.FeatureIds);
}

void DefaultSegmentationProvider::UpdateFeatures(const std::vector<std::string>& sent,
                                                 const std::vector<std::string>& received) {
  auto former = _activeFeatures;
  std::erase_if(_activeFeatures,
                [&](auto& key) { return std::ranges::count(sent, key) && !std::ranges::count(received, key); });
  for (auto& key : received) {
    if (!IsActiveFeature(key)) _activeFeatures.push_back(key);
  }
  bool hasChanged = _activeFeatures != former;
  if (!std::exchange(_isStored, true) || hasChanged) {
    std::string text;
    for (auto& key : _activeFeatures) text += (text.empty() ? "" : "\n") + key;
    _use.Store->Set(kFeaturesFileName, text);
  }
  if (hasChanged) OnUpdateFeatures.SafeInvoke();
}

void InstallSegmentation(Container& container) {
  container.Bind<SegmentationService>().Single();
  container.Bind<DefaultSegmentationProvider>().As<ISegmentationProvider, IBootstrapInitialize>().Single();
}

}  // namespace Common
