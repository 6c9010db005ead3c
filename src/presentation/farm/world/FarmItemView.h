#pragma once
#include "engine/motion/Figure.h"
#include "presentation/animation/AnimationAdapter.h"

namespace Features::Farm {

struct FarmCameraAimTarget {
  Engine::vec3 TargetPosition{0};
  float TargetSize = 0;  ///< half of the view's height
};

enum class FarmCameraAimTargetType { PerArea, PerRenderer, Custom };

/// Which items keep moving when not all may. An item that isn't listed has the priority 1.
struct FarmItemsPriorityConfig {
  std::map<std::string, float> _priorities;
  float GetPriority(const std::string& id) const;
  static void Describe(Fields<FarmItemsPriorityConfig>& f);
};

/// A building, an animal or a decoration: a figure that loops the animation of its stage.
class FarmItemView : public Engine::Component {
 public:
  static constexpr auto ChangeSkinAnimationName = "change_skin", SkinnedItemTerm = "skin_switch";

  const std::string& ItemId() const { return _itemId; }
  bool IsVisible() const;
  float Priority() const { return _priorityConfig ? _priorityConfig->GetPriority(_itemId) : 1; }
  /// None for an item that leaves that to its area.
  std::optional<FarmCameraAimTarget> CameraAimTarget() const;

  /// Shows the stage at once.
  void SetItemAnimation(const std::string& targetId);
  void PlayIdleAnimation();
  virtual Task<> AnimateTransition(std::string transitionId, std::string targetId, CancellationToken token);
  /// The item rests on the last frame until PlayIdleAnimation.
  Task<> PlaySkinChangeAnimation(CancellationToken token);
  /// Switched off, the item stays in its pose. A transition or a change of skin plays to its end first.
  void ToggleAnimation(bool isEnabled);

  bool HasSkinChoose() const;
  /// Skins count from 1, in the order of the attachments' names. A slot without so many stays as it is.
  void SetItemSkin(int skinId);

  static void Describe(Fields<FarmItemView>& f);

 protected:
  Task<> PlayOnce(std::string animation, CancellationToken token);
  void PlayLooping(const std::string& animation) { _animation->SetAnimation(animation, true); }

  std::string _currentStageId;

 private:
  std::string _itemId;
  Engine::Link<Common::AnimationAdapter> _animation;
  Engine::Link<Engine::Figure> _skeleton;
  Engine::Link<Engine::Node> _renderer;  // the top of what is drawn
  Ref<const FarmItemsPriorityConfig> _priorityConfig;
  FarmCameraAimTargetType _cameraAimTargetType = FarmCameraAimTargetType::PerArea;
  Engine::vec3 _cameraAimTargetCustomPosition{0};  // from the item's own
  float _cameraAimTargetCustomSize = 0;

  bool _animationEnabled = true;
  int _transitions = 0;  // under way
};

}  // namespace Features::Farm
