#include "farm/season/states/FarmCompleteTaskInChapterState.h"

#include "base/FrameLoop.h"
#include "base/Random.h"
#include "base/WhenAll.h"
#include "farm/season/api/FarmAddressablesNames.h"

namespace Features::Farm {

Task<> FarmCompleteTaskInChapterState::OnInitialize(FarmCompleteTaskArgs args, CancellationToken token) {
  namespace Names = FarmAddressablesNames;
  _args = args;
  Resources().Attach(_use.Assets);
  _use.Camera->Release();
  _use.Canvas->Show().Forget();
  auto load = [&](const char* key) {
    return Common::LoadAudioConfigAsync(_use.Assets, key, GetLogger<FarmCompleteTaskInChapterState>(), token);
  };
  _building = co_await load(Random().Next(0, 2) ? Names::GenericBuildingSoundAudioConfigName
                                                : Names::BuildingSoundAudioConfigName);
  _fill = co_await load(args.IsLastTask ? Names::LastOneBuildingSoundAudioConfigName : Names::FillConfigName);
  _poof = co_await load(Names::PoofWinMConfigName);
}

Task<StackInstruction> FarmCompleteTaskInChapterState::RunningForResult(CancellationToken token) {
  SendRequestWithHandle(token).Forget();
  return State::RunningForResult(std::move(token));
}

Task<CompleteTaskPackage> FarmCompleteTaskInChapterState::SendRequest(CancellationToken token) {
  return _use.Progress->CompleteTask(_args.TaskId, std::move(token));
}

Task<> FarmCompleteTaskInChapterState::OnSuccess(CompleteTaskPackage, CancellationToken token) {
  constexpr double kDelayTillPoof = 0.5;
  _use.Meters->Update(Common::RewardSkuId::Gems, {});
  auto building = _use.Chapters->AnimateStageComplete(_args.ChapterId, _args.TaskId, {});
  Play(_building, "BuildChannel", token).Forget();
  Play(_fill, "BuildLastOrFillChannel", token).Forget();
  _use.ProgressBar->Update({}).Forget();
  co_await Delay(kDelayTillPoof, token);
  co_await WhenAll(TaskList(Play(_poof, "PoofChannel", token), std::move(building)));
  Complete(BackToDistribution());
}

Task<bool> FarmCompleteTaskInChapterState::OnUnhandled(Outcome package, CancellationToken token) {
  if (!package.HasServerError(FarmCompleteTaskErrorCode::InsufficientGemsBalance))
    co_return co_await OnError(package, token);
  Complete(GoTo(_use.OutOfGems).WithoutPayload());
  co_return false;
}

Task<> FarmCompleteTaskInChapterState::Play(const Sound& sound, const char* channel, CancellationToken token) {
  return sound ? _use.Audio->PlayAudio(sound, std::move(token), {.Channel = channel}) : Task<>();
}

Task<> FarmCompleteTaskInChapterState::OnStop(bool) {
  _use.Camera->Hold();
  return {};
}

}  // namespace Features::Farm
