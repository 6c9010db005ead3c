#pragma once
#include "engine/scene/Node.h"
#include "engine/ui/Layout.h"

namespace Engine {

/// Gives its node the size that its text, picture or layout group wants.
class ContentSizeFitter : public Component, public ILayoutPart {
 public:
  enum class Mode { Unconstrained, MinSize, PreferredSize };
  void SetMode(Axis axis, Mode mode);

  ILayoutPart* AsLayoutPart() override { return this; }
  void Fit(Axis axis) override;
  static void Describe(Fields<ContentSizeFitter>& f);

 protected:
  void OnFieldsApplied() override { Owner().Touch(Change::Layout); }

 private:
  Mode _horizontal = Mode::Unconstrained, _vertical = Mode::Unconstrained;
};

/// Keeps width / height of its node at a ratio.
class AspectRatioFitter : public Component {
 public:
  enum class Mode { None, WidthControlsHeight, HeightControlsWidth, FitInParent, EnvelopeParent };
  void SetAspectMode(Mode mode);
  float AspectRatio() const { return _ratio; }
  void SetAspectRatio(float ratio);
  static void Describe(Fields<AspectRatioFitter>& f);

 protected:
  void OnEnabled() override { Apply(); }
  void OnFieldsApplied() override { Apply(); }
  void OnSizeChanged() override { Apply(); }
  void OnParentChanged() override { Apply(); }

 private:
  void Apply();
  Mode _mode = Mode::None;
  float _ratio = 1;
};

}  // namespace Engine
