#include "net/flags/DefaultSegmentationProvider.h"

#include <ranges>

#include "common/flags/FeaturesID.h"
#include "net/http/NetworkPackage.h"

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
  _deviceChanged = _use.Device->OnUpdated.Subscribe(this, [this](auto&) {
    if (!_use.Device->Get()->UserID.empty()) return;
    _lastUserId.clear();  // the account is deleted: also an answer that is on its way is nobody's
    UpdateFeatures(std::vector(_activeFeatures), {});
  });
  _paused = _use.Lifecycle->ApplicationPauses.Subscribe(this, [this](bool isPaused) {
    if (!isPaused) RequestFeatures().Forget();
  });
  return {};
}

void DefaultSegmentationProvider::OnSessionChanged() {
  _answeredUserId.reset();
  auto userId = _use.Device->Get()->UserID;
  if (std::exchange(_lastUserId, userId) != userId) {
    _use.Store->Set(kFeaturesFileName, std::string());
    _isStored = false;
  } else if (_requestsUnderWay) {
    _isSessionNew = true;
    return;
  }
  RequestFeatures().Forget();
}

// A request that is refused with 401 has the session renewed. If each renewal began a request, a service that refuses
// every token would be called without a pause. So a new session waits for the requests that are under way.
Task<> DefaultSegmentationProvider::RequestFeatures(std::vector<std::string> features) {
  ++_requestsUnderWay;
  bool isUnauthorized = false;
  try {
    co_await Evaluate(std::move(features));
  } catch (const Http::ApiResponseException& error) {
    isUnauthorized = error.Response.StatusCode == Http::NetworkHttpStatus::Unauthorized;
  } catch (const std::exception&) {  // the flags stay
  }
  if (--_requestsUnderWay == 0 && std::exchange(_isSessionNew, false) && !isUnauthorized) RequestFeatures().Forget();
}

Task<> DefaultSegmentationProvider::Evaluate(std::vector<std::string> features) {
  if (features.empty()) {
    for (auto key : FeaturesID::AllFeatures()) features.emplace_back(key);
  }
  auto userId = _lastUserId;
  auto service = _use.Service.Get();
  auto active = co_await service->EvaluateAsync({.FeatureIds = features}, {});
  if (userId != _lastUserId) co_return;
  _answeredUserId = userId;
  UpdateFeatures(features, active.FeatureIds);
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
