#pragma once
#include "engine/motion/Figure.h"
#include "presentation/animation/AnimationAdapter.h"

namespace Common {

/// The name by which views ask for an animation, and the skin that is shown with it.
struct VellochSkinnedAnimation {
  std::string Name, Animation;
  std::string Skin = "default";
  static void Describe(Fields<VellochSkinnedAnimation>& f);
};
struct VellochSkinAdapterObject {
  std::vector<VellochSkinnedAnimation> Animations;  ///< of two with one name the later counts
  static void Describe(Fields<VellochSkinAdapterObject>& f);
  const VellochSkinnedAnimation* Find(std::string_view name) const;
};

/// Lets one name choose both an animation and a skin of the figure on its node.
class VellochSkinAdapter : public Engine::Component {
 public:
  static void Describe(Fields<VellochSkinAdapter>& f);
  /// The skin of that animation, or the default one.
  void SetSkin(std::string_view animationName);
  /// What the figure calls it. Fails for a name that isn't listed.
  const std::string& GetAnimation(std::string_view animationName) const;
  /// The name by which views know what the figure plays. Fails when it is listed never or twice.
  std::string GetAdaptedName(const std::string& animationName) const;

 private:
  Ref<const VellochSkinAdapterObject> _adapter;
};

/// Plays the animations of the figure on its node, if there is a skin adapter by the names listed there.
class VellochAnimation : public AnimationAdapter {
 public:
  static void Describe(Fields<VellochAnimation>& f);
  void SetAnimation(const std::string& animationName, bool loop) override;
  std::optional<std::string> GetCurrentAnimationName() const override;
  bool IsComplete() const override { return AnimationState().IsComplete(); }
  Engine::Figure& AnimationState() const;

 protected:
  void OnEnabled() override;
  void StopPlaying() override { AnimationState().Clear(); }
  void ResetPose() override { AnimationState().Rest(); }

 private:
  Engine::Link<VellochSkinAdapter> _vellochSkinAdapter;
  mutable Engine::Link<Engine::Figure> _figure;
};

}  // namespace Common
