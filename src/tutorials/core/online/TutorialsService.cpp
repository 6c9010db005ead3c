/*
 * Fetches the progress of lessons, logs each answer and keeps the last list that came through. The
 * service asks the network module and hands a successful list to the repository, which holds it in
 * memory and writes it to its data provider. Details and completed steps are passed to the caller
 * without changing the stored list.
 */
#include "tutorials/core/online/TutorialsService.h"

#include "common/player/records/TutorialRecords.h"

namespace Common::Tutorial {

Ref<TutorialsGetProgressResponse> TutorialsStepsDataRepository::Get() {
  // Once loaded, the copy in memory answers. While nothing is stored the result is null, and the
  // next call looks again.
  if (_data) return _data;
  auto stored = _dataProvider->Get<TutorialsGetProgressResponse>(TutorialDataKey);
  if (stored) _data = std::make_shared<TutorialsGetProgressResponse>(std::move(*stored));
  return _data;
}

// The data must not be null, as it is written out at once.
void TutorialsStepsDataRepository::Update(Ref<TutorialsGetProgressResponse> data, RepositoryUpdateReason reason) {
  _data = std::move(data);
  _dataProvider->Set(TutorialDataKey, *_data);
  OnUpdated(reason);
}

template <class TPackage>
static Task<TPackage> Logged(Task<TPackage> call) {
  auto package = co_await std::move(call);
  LogNetworkPackage(*GetLogger<TutorialsService>(), package);
  co_return package;
}

void TutorialsService::Initialize() {
  auto flags = _player->Get()->TutorialFlags;
  // Flags that are missing at any level count as unfinished, so the fetch goes ahead.
  if (flags && flags->Farm && flags->Farm->BigPrizeComplete) return;
  GetAvailableTutorials(_cancellation.Token()).Forget();
}

Task<TutorialsPackage> TutorialsService::GetAvailableTutorials(CancellationToken token) {
  auto package = co_await Logged(_network->GetTutorials(token));
  // A failed fetch leaves the earlier progress in place.
  if (package.IsSuccess()) _progress->Update(package.Response);
  co_return package;
}

Task<TutorialDetailsPackage> TutorialsService::GetTutorialDetails(std::string tutorialName, CancellationToken token) {
  return Logged(_network->GetTutorialDetails(std::move(tutorialName), std::move(token)));
}

Task<TutorialStepPackage> TutorialsService::CompleteTutorialStep(std::string tutorialName, int stepId,
                                                                 CancellationToken token) {
  return Logged(_network->CompleteTutorialStep(std::move(tutorialName), stepId, std::move(token)));
}

void InstallTutorialOnline(Container& container) {
  container.Bind<TutorialsService>().As<ITutorialsService>().Single();
  container.Bind<TutorialsNetworkModule>().As<ITutorialsNetworkModule>().Single();
  container.Bind<TutorialsStepsDataRepository>().As<IRepository<TutorialsGetProgressResponse>>().Single();
}

}  // namespace Common::Tutorial
