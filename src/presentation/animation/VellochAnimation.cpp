/*
 * Plays a figure's animations, either by the figure's own names or by names from a skin adapter
 * that pair an animation with a skin. SetAnimation goes from the asked name to the skin and then
 * to the figure's animation; GetCurrentAnimationName goes the way back. Both rest on
 * VellochSkinAdapterObject::Find, so a name means the same entry in each direction.
 */
#include "presentation/animation/VellochAnimation.h"

namespace Common {

void VellochSkinnedAnimation::Describe(Fields<VellochSkinnedAnimation>& f) {
  f("name", &VellochSkinnedAnimation::Name);
  f("animation", &VellochSkinnedAnimation::Animation);
  f("skin", &VellochSkinnedAnimation::Skin);
}
void VellochSkinAdapterObject::Describe(Fields<VellochSkinAdapterObject>& f) {
  f("animations", &VellochSkinAdapterObject::Animations);
}

const VellochSkinnedAnimation* VellochSkinAdapterObject::Find(std::string_view name) const {
  for (auto& animation : Animations | std::views::reverse) {
    if (animation.Name == name) return &animation;
  }
  return nullptr;
}

// ---- skins

void VellochSkinAdapter::Describe(Fields<VellochSkinAdapter>& f) { f("_adapter", &VellochSkinAdapter::_adapter); }

void VellochSkinAdapter::SetSkin(std::string_view animationName) {
  // Without an adapter object or a listed name the figure gets the default skin, whereas
  // GetAnimation throws.
  auto* found = _adapter ? _adapter->Find(animationName) : nullptr;
  Owner().GetOrAdd<Engine::Figure>().SetSkin(found ? found->Skin : "default");
}

const std::string& VellochSkinAdapter::GetAnimation(std::string_view animationName) const {
  if (auto* found = _adapter ? _adapter->Find(animationName) : nullptr) return found->Animation;
  throw ArgumentError("Can't find animation with name " + std::string(animationName) + ". Check Skin Adapter Object",
                      "animationName");
}

std::string VellochSkinAdapter::GetAdaptedName(const std::string& animationName) const {
  std::string name;
  for (size_t i = 0; _adapter && i < _adapter->Animations.size(); ++i) {
    auto& animation = _adapter->Animations[i];
    // An entry counts only if Find gives this very one. If Run is listed first for run and later
    // for trot, the first is passed over when run is looked up.
    if (animation.Animation != animationName || _adapter->Find(animation.Name) != &animation) continue;
    // Two names for one animation can't be told apart, as only the animation is compared and not
    // the skin.
    if (!name.empty()) throw InvalidOperation("Several names stand for the animation " + animationName + ".");
    name = animation.Name;
  }
  if (!name.empty()) return name;
  throw InvalidOperation("Current animation in velloch not included to adapter, check adapter settings.");
}

// ---- animations

void VellochAnimation::Describe(Fields<VellochAnimation>& f) {
  f("_vellochSkinAdapter", &VellochAnimation::_vellochSkinAdapter).Hidden();
}

void VellochAnimation::OnEnabled() {
  // Without an adapter on the node the link stays empty, and names go to the figure unchanged.
  if (!_vellochSkinAdapter) _vellochSkinAdapter = Owner().Get<VellochSkinAdapter>();
}

Engine::Figure& VellochAnimation::AnimationState() const {
  // Looked up or added at the first use, then kept in the link.
  if (!_figure) _figure = Owner().GetOrAdd<Engine::Figure>();
  return *_figure;
}

void VellochAnimation::SetAnimation(const std::string& animationName, bool loop) {
  if (!_vellochSkinAdapter) return AnimationState().SetAnimation(animationName, loop);
  _vellochSkinAdapter->SetSkin(animationName);
  AnimationState().SetAnimation(_vellochSkinAdapter->GetAnimation(animationName), loop);
}

std::optional<std::string> VellochAnimation::GetCurrentAnimationName() const {
  auto& playing = AnimationState().CurrentAnimation();
  if (playing.empty()) return std::nullopt;
  return _vellochSkinAdapter ? _vellochSkinAdapter->GetAdaptedName(playing) : playing;
}

}  // namespace Common
