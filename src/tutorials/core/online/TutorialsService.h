#pragma once
#include "base/Container.h"
#include "common/player/records/PlayerData.h"
#include "common/player/repositories/IRepository.h"
#include "common/player/storage/DataProvider.h"
#include "tutorials/core/online/TutorialsNetworkModule.h"

// The progress of lessons as a service keeps it. The game doesn't install this: its lessons keep their flags in the
// player's record.

namespace Common::Tutorial {

/// The progress that was fetched last, on this device.
class TutorialsStepsDataRepository : public Object, public IRepository<TutorialsGetProgressResponse> {
 public:
  static constexpr auto TutorialDataKey = "TutorialsStepsKey";
  explicit TutorialsStepsDataRepository(Named<IDataProvider, DataProviderId::TemporaryFile> dataProvider)
      : _dataProvider(std::move(dataProvider)) {}
  Ref<TutorialsGetProgressResponse> Get() override;
  void Update(Ref<TutorialsGetProgressResponse> data, RepositoryUpdateReason reason = {}) override;

 private:
  Ref<IDataProvider> _dataProvider;
  Ref<TutorialsGetProgressResponse> _data;
};

struct ITutorialsService {
  virtual ~ITutorialsService() = default;
  /// Fetches the progress in the background, unless the player is through with the farm's lessons.
  virtual void Initialize() = 0;
  /// Also stores what has come.
  virtual Task<TutorialsPackage> GetAvailableTutorials(CancellationToken token) = 0;
  virtual Task<TutorialDetailsPackage> GetTutorialDetails(std::string tutorialName, CancellationToken token) = 0;
  virtual Task<TutorialStepPackage> CompleteTutorialStep(std::string tutorialName, int stepId,
                                                         CancellationToken token) = 0;
};

class TutorialsService : public Object, public ITutorialsService, public IDisposable {
 public:
  TutorialsService(Ref<ITutorialsNetworkModule> network, Ref<IRepository<TutorialsGetProgressResponse>> progress,
                   Ref<IRepository<ITutorialDataPart>> player)
      : _network(std::move(network)), _progress(std::move(progress)), _player(std::move(player)) {}

  void Initialize() override;
  Task<TutorialsPackage> GetAvailableTutorials(CancellationToken token) override;
  Task<TutorialDetailsPackage> GetTutorialDetails(std::string tutorialName, CancellationToken token) override;
  Task<TutorialStepPackage> CompleteTutorialStep(std::string tutorialName, int stepId,
                                                 CancellationToken token) override;
  void Dispose() override { _cancellation.Cancel(); }

 private:
  Ref<ITutorialsNetworkModule> _network;
  Ref<IRepository<TutorialsGetProgressResponse>> _progress;
  Ref<IRepository<ITutorialDataPart>> _player;
  CancellationSource _cancellation;
};

void InstallTutorialOnline(Container& container);

}  // namespace Common::Tutorial
