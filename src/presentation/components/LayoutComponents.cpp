#include "presentation/components/LayoutComponents.h"

namespace Common {

void SplitText::OnCreated() {
  if (!_textElements.empty()) return;
  for (auto* text : Owner().AllBelow<Engine::Text>(Engine::Search::ActiveOnly)) _textElements.push_back(text);
}

void SplitText::SetText(const std::vector<std::string>& values) {
  for (size_t i = 0; i < _textElements.size(); ++i) {
    bool isUsed = i < values.size();
    if (isUsed) _textElements[i]->Set(values[i]);
    _textElements[i]->Owner().SetActive(isUsed);
  }
}

void MultilayerText::SetText(const std::string& text) {
  for (auto& element : _textElements) element->Set(text);
}

void ProgressAmountView::SetValue(float value) {
  if (std::exchange(_value, value) != value) Show();
}

void ProgressAmountView::Show() {
  auto* parent = OwnerLink() ? Owner().Parent() : nullptr;
  if (!parent) return;
  // Only its upper edge moves: so far below the top of its anchors.
  auto& node = Owner();
  float lower = node.AnchoredPosition().y - node.SizeDelta().y * node.Pivot().y;
  float size = -parent->Size().y * (1 - _value) - lower;
  node.SetSizeDelta({node.SizeDelta().x, size});
  node.SetAnchoredPosition({node.AnchoredPosition().x, lower + size * node.Pivot().y});
}

void AnimatorEnableAsAnimationProperty::Describe(Fields<AnimatorEnableAsAnimationProperty>& f) {
  f("_isEnabled", &AnimatorEnableAsAnimationProperty::_isEnabled);
  f("_animator", &AnimatorEnableAsAnimationProperty::_animator);
}

}  // namespace Common
