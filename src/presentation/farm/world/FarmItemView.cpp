/*
 * Drives one figure: the animation it loops, the skin attachments in its slots and the target it
 * offers the camera. _currentStageId remembers the loop to return to after an animation that plays
 * once. Whether the figure runs depends on the wish kept by ToggleAnimation and on the count of
 * single plays, which hold it on until they end.
 */
#include "presentation/farm/world/FarmItemView.h"

#include "engine/graphics/Visibility.h"
#include "engine/scene/LinkFields.h"
#include "engine/scene/SharedField.h"
#include "engine/scene/VectorFields.h"

namespace Features::Farm {

void FarmItemsPriorityConfig::Describe(Fields<FarmItemsPriorityConfig>& f) {
  f("_priorities", &FarmItemsPriorityConfig::_priorities);
}

float FarmItemsPriorityConfig::GetPriority(const std::string& id) const {
  auto found = _priorities.find(id);
  return found == _priorities.end() ? 1 : found->second;
}

void FarmItemView::Describe(Fields<FarmItemView>& f) {
  f("_itemId", &FarmItemView::_itemId);
  f("_animation", &FarmItemView::_animation);
  f("_skeleton", &FarmItemView::_skeleton);
  f("_renderer", &FarmItemView::_renderer);
  f("_priorityConfig", &FarmItemView::_priorityConfig);
  f("_cameraAimTargetType", &FarmItemView::_cameraAimTargetType);
  f("_cameraAimTargetCustomPosition", &FarmItemView::_cameraAimTargetCustomPosition);
  f("_cameraAimTargetCustomSize", &FarmItemView::_cameraAimTargetCustomSize);
}

bool FarmItemView::IsVisible() const { return Engine::IsVisible(*_renderer); }

std::optional<FarmCameraAimTarget> FarmItemView::CameraAimTarget() const {
  auto position = Owner().WorldPosition();
  switch (_cameraAimTargetType) {
    case FarmCameraAimTargetType::PerArea: break;
    case FarmCameraAimTargetType::Custom:
      return {{position + _cameraAimTargetCustomPosition, _cameraAimTargetCustomSize}};
    case FarmCameraAimTargetType::PerRenderer: {
      // The height becomes half of the view's height, so an item 3 units tall gets a view 6 units
      // tall. The z stays the item's own.
      auto bounds = Engine::WorldBounds(*_renderer);
      return {{{bounds.Center(), position.z}, bounds.Size().y}};
    }
  }
  return std::nullopt;
}

void FarmItemView::SetItemAnimation(const std::string& targetId) {
  constexpr double kPastTheMix = 0.2;  // seconds; the pose is there even if the figure is switched off right away
  // The figure is switched on for the change even if it should rest; ToggleAnimation below puts
  // the wish back, unless a single play is still under way.
  _skeleton->SetEnabled(true);
  _currentStageId = targetId;
  _animation->SetAnimation(_currentStageId, true);
  _skeleton->Advance(kPastTheMix);
  ToggleAnimation(_animationEnabled);
}

void FarmItemView::PlayIdleAnimation() {
  if (!_currentStageId.empty()) SetItemAnimation(_currentStageId);
}

Task<> FarmItemView::AnimateTransition(std::string transitionId, std::string targetId, CancellationToken token) {
  // Stored before the wait, so that PlayIdleAnimation already leads to the new stage while the
  // transition plays or after it was cancelled.
  _currentStageId = std::move(targetId);
  co_await PlayOnce(std::move(transitionId), std::move(token));
  PlayIdleAnimation();
}

Task<> FarmItemView::PlaySkinChangeAnimation(CancellationToken token) {
  return PlayOnce(ChangeSkinAnimationName, std::move(token));
}

Task<> FarmItemView::PlayOnce(std::string animation, CancellationToken token) {
  struct Transition {
    FarmItemView& Item;
    // Runs on a normal end and on an exception alike, so the count can't stay raised. It must drop
    // before ToggleAnimation, which acts only at zero: of two overlapping plays, the first to end
    // leaves the figure on.
    ~Transition() {
      --Item._transitions;
      Item.ToggleAnimation(Item._animationEnabled);
    }
  } transition{*this};
  ++_transitions;
  _skeleton->SetEnabled(true);
  co_await _animation->Play(std::move(animation), false, Common::AnimCancellationType::Throw,
                            GetLinkedToken(std::move(token), Destroyed()));
}

void FarmItemView::ToggleAnimation(bool isEnabled) {
  _animationEnabled = isEnabled;
  // The wish is kept even when it can't be applied yet; the last play to end applies it.
  if (!_transitions && _skeleton) _skeleton->SetEnabled(isEnabled);
}

bool FarmItemView::HasSkinChoose() const {
  return std::ranges::any_of(_skeleton->Slots(), [](auto& slot) { return slot.contains(SkinnedItemTerm); });
}

void FarmItemView::SetItemSkin(int skinId) {
  for (auto& slot : _skeleton->Slots()) {
    if (!slot.contains(SkinnedItemTerm)) continue;
    auto skins = _skeleton->AttachmentsOf(slot);
    // Sorting makes the numbers stable whatever order the figure lists its attachments in. With
    // three skins, 1 picks index 0, while 0 and 4 change nothing.
    std::ranges::sort(skins);
    if (skinId >= 1 && skinId <= int(skins.size())) _skeleton->SetAttachment(slot, skins[size_t(skinId - 1)]);
  }
}

}  // namespace Features::Farm
