#include "farm/season/scene/FarmAreaViewModels.h"

namespace Features::Farm {

static AimCameraRequest AimAt(const FarmCameraAimTarget& target) {
  constexpr float kDurationSec = 1;
  return {{target.TargetPosition, kDurationSec}, {target.TargetSize, kDurationSec}};
}

static ArgumentError NoSuchArea(int id) {
  return ArgumentError("There is no areaView with AreaId " + std::to_string(id), "id");
}

// ---- chapters

Ref<IDisposable> FarmChaptersViewModel::SetView(const FarmMapView& farmMapView) {
  _chapters = farmMapView.AreasOf<FarmChapterAreaView>();
  return std::make_shared<Disposable>([self = Self(this)] { self->_chapters.clear(); });
}

FarmChapterAreaView& FarmChaptersViewModel::AreaOf(int chapterId) const {
  auto found = std::ranges::find_if(_chapters, [&](auto& area) { return area->Id() == chapterId; });
  if (found == _chapters.end()) throw NoSuchArea(chapterId);
  return **found;
}

AimCameraRequest FarmChaptersViewModel::GetAimRequest(int chapterId, int taskId) const {
  return AimAt(AreaOf(chapterId).GetCameraAimTargetPerItem(taskId));
}

AimCameraRequest FarmChaptersViewModel::GetCurrentChapterAimRequest() const {
  auto progress = GetPlayedSeason(*_repository);
  return progress ? GetAimRequest(progress->CurrentChapter->ChapterId, FarmAreaViewBase::kWholeArea)
                  : AimCameraRequest();
}

AimCameraRequest FarmChaptersViewModel::GetCurrentChapterTaskAimRequestByState(Common::FarmTaskState state) const {
  auto progress = GetPlayedSeason(*_repository);
  auto task = progress ? FindTask(*progress->CurrentChapter, state) : std::nullopt;
  return task ? GetAimRequest(progress->CurrentChapter->ChapterId, task->TaskId) : GetCurrentChapterAimRequest();
}

std::pair<Engine::vec3, IndicatorDirection> FarmChaptersViewModel::GetTaskIndicatorPositionAndDirectionType(
    int chapterId, int taskId) const {
  auto& area = AreaOf(chapterId);
  return {area.GetIndicatorWorldPosition(taskId), area.GetIndicatorDirectionType(taskId)};
}

Task<> FarmChaptersViewModel::AnimateStageComplete(int chapterId, int taskId, CancellationToken token) {
  return AreaOf(chapterId).AnimateStageComplete(taskId, std::move(token));
}

Task<> FarmChaptersViewModel::AnimateItemSkinChange(int chapterId, int taskId, int skinId, CancellationToken token) {
  return AreaOf(chapterId).AnimateStageSkinChange(taskId, skinId, std::move(token));
}

void FarmChaptersViewModel::PlayIdleAnimation(int chapterId, int taskId, int skinId) {
  AreaOf(chapterId).SetStageSkin(taskId, skinId);
  AreaOf(chapterId).PlayIdleAnimation(taskId);
}

bool FarmChaptersViewModel::AreSkinsValid(int chapterId, const Common::FarmTaskData& task) {
  auto* item = AreaOf(chapterId).GetItem(task.TaskId);
  if (item && item->HasSkinChoose() && task.AvailableSkins == std::vector{1, 2, 3}) return true;
  _farmAlerts->SendChapterSkinChooseMismatchAssetsAlert(chapterId, task.TaskId);
  return false;
}

// ---- decorations

Ref<IDisposable> FarmDecoViewModel::SetView(const FarmMapView& farmMapView) {
  _decoAreas = farmMapView.AreasOf<FarmDecoAreaView>();
  return std::make_shared<Disposable>([self = Self(this)] { self->_decoAreas.clear(); });
}

bool FarmDecoViewModel::AllAreasInstantiated() const {
  return std::ranges::all_of(_decoAreas, [](auto& area) { return area->AreAllInstantiated(); });
}

bool FarmDecoViewModel::HasDecoItem(int decoId) const {
  return std::ranges::any_of(_decoAreas, [&](auto& area) { return area->HasItem(decoId); });
}

FarmDecoAreaView& FarmDecoViewModel::AreaOf(int decoId) const {
  auto found = std::ranges::find_if(_decoAreas, [&](auto& area) { return area->HasItem(decoId); });
  if (found == _decoAreas.end()) throw NoSuchArea(decoId);
  return **found;
}

AimCameraRequest FarmDecoViewModel::GetAimRequest(int decoId) const {
  return AimAt(AreaOf(decoId).GetCameraAimTargetPerItem(decoId));
}

Task<> FarmDecoViewModel::AnimateStageComplete(int decoId, CancellationToken token) {
  return AreaOf(decoId).AnimateStageComplete(decoId, std::move(token));
}

}  // namespace Features::Farm
