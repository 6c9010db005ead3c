/*
 * Hands a group's alpha to the drawing scope and folds the groups from a node upwards into one
 * state for controls. Alphas multiply, and a single refusal on the way is enough. Nothing is
 * cached, so Of walks the tree at each call.
 */
#include "engine/ui/CanvasGroup.h"

namespace Engine {

void CanvasGroup::SetAlpha(float alpha) {
  if (alpha == _alpha) return;
  _alpha = alpha;
  Owner().Touch(Change::Look);
}

void CanvasGroup::SetInteractable(bool interactable) {
  _interactable = interactable;
  Owner().Touch(Change::Look);
}

void CanvasGroup::SetIgnoresParents(bool ignores) {
  _ignoresParents = ignores;
  Owner().Touch(Change::Look);
}

void CanvasGroup::OnScope(DrawScope& scope) const {
  scope.Alpha = _alpha;
  scope.IgnoresAlphaAbove = _ignoresParents;
}

CanvasGroup::State CanvasGroup::Of(const Node& node) {
  State state;
  for (auto* at = &node; at; at = at->Parent()) {
    auto* group = at->Get<CanvasGroup>();
    if (!group || !group->IsEnabled()) continue;
    state.Alpha *= group->_alpha;
    state.IsInteractable &= group->_interactable;
    state.BlocksTouches &= group->_blocksTouches;
    // Left only after its own values are counted: alpha 0.5 below a group of 0.2 gives 0.5, not
    // 0.1.
    if (group->_ignoresParents) break;
  }
  return state;
}

void CanvasGroup::Describe(Fields<CanvasGroup>& f) {
  f("alpha", &CanvasGroup::_alpha);
  f("interactable", &CanvasGroup::_interactable);
  f("blocksTouches", &CanvasGroup::_blocksTouches);
  f("ignoresParents", &CanvasGroup::_ignoresParents);
}

}  // namespace Engine
