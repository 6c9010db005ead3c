#pragma once
#include <glm/vec2.hpp>
#include <glm/vec4.hpp>

#include "engine/scene/Node.h"
#include "engine/scene/VectorFields.h"
#include "engine/ui/Layout.h"

namespace Engine {

/// Where something stands in a room that is larger than it.
enum class ChildAlignment {
  UpperLeft,
  UpperCenter,
  UpperRight,
  MiddleLeft,
  MiddleCenter,
  MiddleRight,
  LowerLeft,
  LowerCenter,
  LowerRight,
};

struct Edges {
  float Left = 0, Right = 0, Top = 0, Bottom = 0;
  bool operator==(const Edges&) const = default;
};

}  // namespace Engine

/// Left, right, top, bottom: four numbers, so that animations can write each.
template <>
struct TypeOf<Engine::Edges> : TypeOf<glm::vec4> {};

namespace Engine {

/// Sets the places of its node's active children, in their order.
class LayoutGroup : public Component, public ILayoutPart {
 public:
  const Edges& Padding() const { return _padding; }
  void SetPadding(const Edges& padding) { Set(_padding, padding); }
  ChildAlignment Alignment() const { return _alignment; }
  void SetAlignment(ChildAlignment alignment) { Set(_alignment, alignment); }

  ILayoutPart* AsLayoutPart() override { return this; }
  bool ArrangesChildren() const override { return true; }
  LayoutSize WantedSize(Axis axis) const override { return _wanted[int(axis)]; }

  static void Describe(Fields<LayoutGroup>& f);

 protected:
  void OnFieldsApplied() override { Owner().Touch(Change::Layout); }
  template <class T>
  void Set(T& field, const T& value) {
    if (field == value) return;
    field = value;
    Owner().Touch(Change::Layout);
  }
  float PaddingAlong(Axis axis) const;
  float PaddingBefore(Axis axis) const { return axis == Axis::Horizontal ? _padding.Left : _padding.Top; }
  float AlignmentAlong(Axis axis) const;  ///< 0: left or top, 1: right or bottom
  /// Where the first child begins when together they need this much.
  float StartOffset(Axis axis, float needed) const;
  /// Children without those that want to be left out.
  const std::vector<Node*>& CollectChildren();
  /// Puts a child that far from the left or upper edge. Below zero the size stays.
  void Place(Node& child, Axis axis, float from, float size = -1) const;

  LayoutSize _wanted[2];

 private:
  Edges _padding;
  ChildAlignment _alignment = ChildAlignment::UpperLeft;
  std::vector<Node*> _arranged;  // only good while layout runs
};

/// Children in a row or a column.
class LineLayoutGroup : public LayoutGroup {
 public:
  float Spacing() const { return _spacing; }
  void SetSpacing(float spacing) { Set(_spacing, spacing); }
  bool IsReversed() const { return _reversed; }
  void SetReversed(bool reversed) { Set(_reversed, reversed); }
  /// Whether the children get the size that they want; else they keep their own.
  bool ControlsSize(Axis axis) const { return axis == Axis::Horizontal ? _controlWidth : _controlHeight; }
  void SetControlsSize(Axis axis, bool controls) {
    Set(axis == Axis::Horizontal ? _controlWidth : _controlHeight, controls);
  }
  /// Whether children share the room that is left over.
  bool Expands(Axis axis) const { return axis == Axis::Horizontal ? _expandWidth : _expandHeight; }
  void SetExpands(Axis axis, bool expands) { Set(axis == Axis::Horizontal ? _expandWidth : _expandHeight, expands); }

  void Measure(Axis axis) override;
  void Arrange(Axis axis) override;
  static void Describe(Fields<LineLayoutGroup>& f);

 protected:
  explicit LineLayoutGroup(Axis line) : _line(line) {}

 private:
  LayoutSize SizeOf(const Node& child, Axis axis) const;
  float ScaleOf(const Node& child, Axis axis) const { return _countScale ? child.Scale()[int(axis)] : 1; }
  void ArrangeLine();
  void ArrangeAcross(Axis axis);

  const Axis _line;
  float _spacing = 0;
  bool _reversed = false;
  bool _controlWidth = false, _controlHeight = false, _expandWidth = true, _expandHeight = true, _countScale = false;
};

class HorizontalLayoutGroup : public LineLayoutGroup {
 public:
  HorizontalLayoutGroup() : LineLayoutGroup(Axis::Horizontal) {}
  static void Describe(Fields<HorizontalLayoutGroup>& f);
};

class VerticalLayoutGroup : public LineLayoutGroup {
 public:
  VerticalLayoutGroup() : LineLayoutGroup(Axis::Vertical) {}
  static void Describe(Fields<VerticalLayoutGroup>& f);
};

/// What a node wants, in place of or beside what its other parts want.
class LayoutElement : public Component, public ILayoutPart {
 public:
  bool IsIgnored() const { return _ignored; }
  void SetIgnored(bool ignored);  ///< groups pass it by
  void SetWantedSize(Axis axis, LayoutSize size);

  ILayoutPart* AsLayoutPart() override { return this; }
  LayoutSize WantedSize(Axis axis) const override;
  int LayoutPriority() const override { return _priority; }
  static void Describe(Fields<LayoutElement>& f);

 protected:
  void OnFieldsApplied() override { Owner().Touch(Change::Layout); }

 private:
  bool _ignored = false;
  int _priority = 1;
  float _minWidth = -1, _minHeight = -1, _preferredWidth = -1, _preferredHeight = -1, _flexibleWidth = -1,
        _flexibleHeight = -1;
};

}  // namespace Engine
