/*
 * Turns an area's progress into animations and skins of its items, and works out where the
 * indicator and the camera should aim. Each stage stores only its own changes, so the look of a
 * stage is rebuilt by applying the list from 0 upwards. Stage transitions name their items by full
 * id, while the methods that take a number first turn it into an item id.
 */
#include "presentation/farm/world/FarmChapterAreaView.h"

#include "base/FrameLoop.h"
#include "base/WhenAll.h"
#include "engine/scene/SharedField.h"
#include "engine/scene/VectorFields.h"

namespace Features::Farm {

void IndicatorPoint::Describe(Fields<IndicatorPoint>& f) {
  f("TaskId", &IndicatorPoint::TaskId);
  f("Position", &IndicatorPoint::Position);
  f("Direction", &IndicatorPoint::Direction);
}
void AreaTransitionConfig::Describe(Fields<AreaTransitionConfig>& f) {
  f("TaskId", &AreaTransitionConfig::TaskId);
  f("TargetAnimationId", &AreaTransitionConfig::TargetAnimationId);
  f("TransitionAnimationId", &AreaTransitionConfig::TransitionAnimationId);
}
void FarmAreaStageConfig::Describe(Fields<FarmAreaStageConfig>& f) {
  f("Transitions", &FarmAreaStageConfig::Transitions);
}
void FarmAreaConfig::Describe(Fields<FarmAreaConfig>& f) {
  f("_configs", &FarmAreaConfig::_configs);
  f("_points", &FarmAreaConfig::_points);
}
void FarmChapterAreaView::Describe(Fields<FarmChapterAreaView>& f) {
  f.Base<FarmAreaViewBase>();
  f("_areaConfig", &FarmChapterAreaView::_areaConfig);
}

std::span<const AreaTransitionConfig> FarmChapterAreaView::TransitionsOf(int stageId) const {
  // Callers rely on this check: a stage outside the list gives an empty span, so their loops do
  // nothing.
  if (stageId < 0 || stageId >= StagesCount()) return {};
  return _areaConfig->_configs[size_t(stageId)].Transitions;
}

void FarmChapterAreaView::SetStageCompleted(int stageId) {
  // The order must rise, because a later stage may give the same item another animation and the
  // last one set stays. With 4 stages, 9 is cut to 3, and -1 applies nothing.
  for (int stage = 0; stage <= std::min(stageId, StagesCount() - 1); ++stage) {
    for (auto& change : TransitionsOf(stage)) {
      if (auto* item = GetItem(change.TaskId)) item->SetItemAnimation(change.TargetAnimationId);
    }
  }
}

Task<> FarmChapterAreaView::AnimateStageComplete(int stageId, CancellationToken token) {
  // Applies the changes of this stage alone. Items without a transition switch at once; the others
  // are gathered so that one task waits for all of them.
  std::vector<Task<>> transitions;
  for (auto& change : TransitionsOf(stageId)) {
    auto* item = GetItem(change.TaskId);
    if (!item) continue;
    if (change.TransitionAnimationId.empty()) {
      item->SetItemAnimation(change.TargetAnimationId);
    } else {
      transitions.push_back(item->AnimateTransition(change.TransitionAnimationId, change.TargetAnimationId, token));
    }
  }
  return WhenAll(std::move(transitions));
}

void FarmChapterAreaView::SetDefaultSkins() {
  for (auto& item : FarmItemViews()) item->SetItemSkin(FarmAreaConfig::DefaultSkinId);
}

void FarmChapterAreaView::SetStageSkin(int stageId, int skinId) {
  if (auto* item = GetItem(stageId)) item->SetItemSkin(skinId);
}

Task<> FarmChapterAreaView::AnimateStageSkinChange(int stageId, int skinId, CancellationToken token) {
  if (auto* item = GetItem(stageId)) item->PlaySkinChangeAnimation(token).Forget();
  // The wait is also linked to the end of this view, because the next step uses its members.
  co_await Delay(FarmAreaConfig::SkinChoiceDelay, GetLinkedToken(token, Destroyed()));
  SetStageSkin(stageId, skinId);
}

void FarmChapterAreaView::PlayIdleAnimation(int taskId) {
  if (auto* item = GetItem(taskId)) item->PlayIdleAnimation();
}

const IndicatorPoint* FarmChapterAreaView::GetStageIndicatorPoint(int stageId) const {
  auto& points = _areaConfig->_points;
  // The number 3 is looked up as "task_3", and the first match wins. The result points into the
  // shared config, so it must not outlive it.
  auto found = std::ranges::find(points, FarmAreaConfig::ItemIdOfTask(stageId), &IndicatorPoint::TaskId);
  return found == points.end() ? nullptr : &*found;
}

Engine::vec3 FarmChapterAreaView::GetIndicatorWorldPosition(int stageId) const {
  auto* point = GetStageIndicatorPoint(stageId);
  // The offset is added in world units and keeps the area's z: an area at (10, 5, 2) with a point
  // (1, 3) gives (11, 8, 2).
  return point ? Owner().WorldPosition() + Engine::vec3(point->Position, 0) : BoundBoxWorldPosition();
}

IndicatorDirection FarmChapterAreaView::GetIndicatorDirectionType(int stageId) const {
  auto* point = GetStageIndicatorPoint(stageId);
  return point ? point->Direction : IndicatorDirection::Up;
}

FarmCameraAimTarget FarmChapterAreaView::GetCameraAimTargetPerItem(int itemId) const {
  auto* item = GetItem(itemId);
  if (!item) return GetCameraAimTarget();
  // An item without a target of its own is framed at its indicator, with the size taken from the
  // bounds' height.
  return item->CameraAimTarget().value_or(FarmCameraAimTarget{GetIndicatorWorldPosition(itemId), BoundBoxSize().y});
}

}  // namespace Features::Farm
