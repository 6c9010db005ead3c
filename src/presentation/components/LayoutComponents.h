#pragma once
#include "engine/motion/Animator.h"
#include "engine/text/Text.h"
#include "engine/ui/LayoutGroup.h"

// Small parts of views that animations and code drive.

namespace Common {

/// Says that it wants only a share of its size, so that an animation can open and close it.
template <class Group, Engine::Axis Along>
class AnimatedLayoutGroup : public Group {
 public:
  Engine::LayoutSize WantedSize(Engine::Axis axis) const override {
    auto size = Group::WantedSize(axis);
    return axis == Along ? Engine::LayoutSize{0, size.Preferred * _fill, size.Flexible} : size;
  }
  static void Describe(Fields<AnimatedLayoutGroup>& f) {
    f.template Base<Group>();
    f("_fill", &AnimatedLayoutGroup::_fill);
  }

 private:
  float _fill = 0;
};
class AnimatedHorizontalLayoutGroup
    : public AnimatedLayoutGroup<Engine::HorizontalLayoutGroup, Engine::Axis::Horizontal> {
 public:
  static void Describe(Fields<AnimatedHorizontalLayoutGroup>& f) { f.Base<AnimatedLayoutGroup>(); }
};
class AnimatedVerticalLayoutGroup : public AnimatedLayoutGroup<Engine::VerticalLayoutGroup, Engine::Axis::Vertical> {
 public:
  static void Describe(Fields<AnimatedVerticalLayoutGroup>& f) { f.Base<AnimatedLayoutGroup>(); }
};

/// A text in pieces, one for each text below it. Those without a piece are hidden.
class SplitText : public Engine::Component {
 public:
  void SetText(const std::vector<std::string>& values);
  static void Describe(Fields<SplitText>& f) { f("_textElements", &SplitText::_textElements); }

 protected:
  void OnCreated() override;

 private:
  std::vector<Engine::Link<Engine::Text>> _textElements;
};

/// One text in several layers, like a shadow and an outline.
class MultilayerText : public Engine::Component {
 public:
  void SetText(const std::string& text);
  static void Describe(Fields<MultilayerText>& f) { f("_textElements", &MultilayerText::_textElements); }

 private:
  std::vector<Engine::Link<Engine::Text>> _textElements;
};

/// Covers so much of its parent's height, from below.
class ProgressAmountView : public Engine::Component {
 public:
  float Value() const { return _value; }
  void SetValue(float value);
  static void Describe(Fields<ProgressAmountView>& f) { f("_value", &ProgressAmountView::_value); }

 protected:
  void OnEnabled() override { Show(); }
  void OnFieldsApplied() override { Show(); }

 private:
  void Show();
  float _value = 0.5f;
};

/// Lets an animation switch an animator.
class AnimatorEnableAsAnimationProperty : public Engine::Component {
 public:
  static void Describe(Fields<AnimatorEnableAsAnimationProperty>& f);

 protected:
  void OnFieldsApplied() override {
    if (_animator && _animator->IsEnabled() != _isEnabled) _animator->SetEnabled(_isEnabled);
  }

 private:
  bool _isEnabled = false;
  Engine::Link<Engine::Animator> _animator;
};

}  // namespace Common
