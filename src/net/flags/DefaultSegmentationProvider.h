#pragma once
#include "common/flags/ISegmentationProvider.h"
#include "common/lifecycle/IApplicationLifecycleNotifier.h"
#include "common/player/records/UnsyncedData.h"
#include "common/player/repositories/IRepository.h"
#include "common/player/storage/DataProvider.h"
#include "common/startup/Initialize.h"
#include "net/flags/SegmentationService.h"

namespace Common {

/// The flags of the last answer, also in the next run. Asks again with each new session and after each pause.
class DefaultSegmentationProvider : public Object, public ISegmentationProvider, public IBootstrapInitialize {
 public:
  /// What is found on first use may itself ask for flags.
  struct Needs {
    Lazy<SegmentationService> Service;
    Lazy<IUserSessionNotifier> Session;
    Named<IDataProvider, DataProviderId::TemporaryFile> Store;
    Ref<IApplicationLifecycleNotifier> Lifecycle;
    Ref<IRepository<UnsyncedData>> Device;
  };
  explicit DefaultSegmentationProvider(Needs needs);

  Task<> Initialize() override;
  bool IsActiveFeature(std::string_view feature) const override { return std::ranges::count(_activeFeatures, feature); }
  /// Asks about these, or without any about all. Where no answer comes the flags stay, silently.
  Task<> RequestFeatures(std::vector<std::string> features = {});
  /// True once the server has answered in this session. Until then the flags may be those of the former user, or of a
  /// farm that has given way.
  bool HasServerAnswered() const { return _answeredUserId == _use.Device->Get()->UserID; }

 private:
  void OnSessionChanged();
  Task<> Evaluate(std::vector<std::string> features);
  void UpdateFeatures(const std::vector<std::string>& sent, const std::vector<std::string>& received);

  Needs _use;
  std::vector<std::string> _activeFeatures;
  std::string _lastUserId;
  std::optional<std::string> _answeredUserId;
  bool _isStored = true;  // the store holds these flags
  int _requestsUnderWay = 0;
  bool _isSessionNew = false;  // since those requests began
  Subscription _sessionChanged, _deviceChanged, _paused;
};

void InstallSegmentation(Container& container);

}  // namespace Common
