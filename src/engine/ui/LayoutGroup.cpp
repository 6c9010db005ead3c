/*
 * Measures and places children in rows and columns, and keeps what a single node asks for. On each
 * axis Measure must run before Arrange: it adds up the children's wishes in _wanted, which a
 * parent reads through WantedSize and which ArrangeLine uses to share out the room. Both steps
 * gather the children anew and ask SizeOf for each, so they count alike as long as the wishes stay
 * the same between them. All placing ends in Place, which writes one axis at a time.
 */
#include "engine/ui/LayoutGroup.h"

namespace Engine {

// ---- what all groups share

float LayoutGroup::PaddingAlong(Axis axis) const {
  return axis == Axis::Horizontal ? _padding.Left + _padding.Right : _padding.Top + _padding.Bottom;
}

// Reads the enum as a grid of three by three, so the order of its values must stay. LowerCenter is
// 7: 7 % 3 = 1 gives 0.5 across, 7 / 3 = 2 gives 1 downwards.
float LayoutGroup::AlignmentAlong(Axis axis) const {
  int alignment = int(_alignment);
  return float(axis == Axis::Horizontal ? alignment % 3 : alignment / 3) / 2;
}

// The needed length comes without padding, which is taken off the room here. If more is needed
// than there is, the difference is negative, and centred or right-aligned children begin before
// the padding.
float LayoutGroup::StartOffset(Axis axis, float needed) const {
  float room = Owner().Size()[int(axis)] - PaddingAlong(axis);
  return PaddingBefore(axis) + (room - needed) * AlignmentAlong(axis);
}

// Refills one shared vector, so a list got earlier changes with the next call. The nodes still
// belong to their parent.
const std::vector<Node*>& LayoutGroup::CollectChildren() {
  _arranged.clear();
  for (auto& child : Owner().Children()) {
    if (!child->IsActive()) continue;
    auto* element = child->Get<LayoutElement>();
    // A disabled element has no say, so its child is arranged even if it is marked as ignored.
    if (!element || !element->IsIgnored() || !element->IsEnabled()) _arranged.push_back(child.get());
  }
  return _arranged;
}

void LayoutGroup::Place(Node& child, Axis axis, float from, float size) const {
  // Counted from the upper left corner, so that the places read the same at every size of the group.
  child.SetAnchors({0, 1}, {0, 1});
  int i = int(axis);
  // Only this axis is written; the other keeps what its own pass gave it.
  if (size >= 0) {
    auto whole = child.SizeDelta();
    whole[i] = size;
    child.SetSizeDelta(whole);
  }
  // Positions count upwards but places count downwards, hence the turned share and sign for the
  // vertical axis. A child 40 high with its pivot at the bottom, placed at 45, gets 45 + 40 = 85
  // and so the position -85.
  float share = axis == Axis::Horizontal ? child.Pivot().x : 1 - child.Pivot().y;
  float pivot = from + child.SizeDelta()[i] * share * child.Scale()[i];
  auto position = child.AnchoredPosition();
  position[i] = axis == Axis::Horizontal ? pivot : -pivot;
  child.SetAnchoredPosition(position);
}

void LayoutGroup::Describe(Fields<LayoutGroup>& f) {
  f("padding", &LayoutGroup::_padding);
  f("alignment", &LayoutGroup::_alignment);
}

// ---- rows and columns

LayoutSize LineLayoutGroup::SizeOf(const Node& child, Axis axis) const {
  LayoutSize size;
  if (ControlsSize(axis)) {
    size = Engine::WantedSize(child, axis);
  } else {
    // Least and preferred are both the present size, so growth between them cannot change it.
    size.Min = size.Preferred = child.Size()[int(axis)];
    size.Flexible = 0;
  }
  // Expanding gives a child at least one share of the surplus, even if it asked for none. A larger
  // share of its own stays.
  if (Expands(axis)) size.Flexible = std::max(size.Flexible, 1.f);
  float scale = ScaleOf(child, axis);
  return {size.Min * scale, size.Preferred * scale, size.Flexible * scale};
}

void LineLayoutGroup::Measure(Axis axis) {
  LayoutSize all{0, 0, 0};
  auto& children = CollectChildren();
  for (auto* child : children) {
    auto size = SizeOf(*child, axis);
    if (axis == _line) {
      all.Min += size.Min;
      all.Preferred += size.Preferred;
      all.Flexible += size.Flexible;
    } else {
      all.Min = std::max(all.Min, size.Min);
      all.Preferred = std::max(all.Preferred, size.Preferred);
      all.Flexible = std::max(all.Flexible, size.Flexible);
    }
  }
  float rest = PaddingAlong(axis);
  // Without the check the unsigned size() - 1 would wrap around in an empty group.
  if (axis == _line && !children.empty()) rest += _spacing * float(children.size() - 1);
  all.Min += rest;
  // Keeps the preferred size from falling below the smallest, which the division in ArrangeLine
  // relies on.
  all.Preferred = std::max(all.Preferred + rest, all.Min);
  _wanted[int(axis)] = all;
}

void LineLayoutGroup::Arrange(Axis axis) {
  if (axis == _line) {
    ArrangeLine();
  } else {
    ArrangeAcross(axis);
  }
}

// Between the smallest and the preferred sizes all grow alike; what is left beyond goes to the flexible ones.
void LineLayoutGroup::ArrangeLine() {
  auto& all = _wanted[int(_line)];
  float room = Owner().Size()[int(_line)], surplus = room - all.Preferred;
  float at = PaddingBefore(_line), flexibleUnit = 0;
  if (surplus > 0 && all.Flexible > 0) flexibleUnit = surplus / all.Flexible;
  // Alignment of the whole line matters only when nobody stretches; otherwise the surplus is used
  // up. StartOffset takes off the padding itself, so it must not be in the length handed over.
  if (surplus > 0 && all.Flexible <= 0) at = StartOffset(_line, all.Preferred - PaddingAlong(_line));
  float growth = 1;
  // With 110 as the smallest, 290 as the preferred and 200 as the real size, growth is 90 / 180 =
  // 0.5. With less room than the smallest it stays 0 and the children run over the end.
  if (all.Preferred > all.Min) growth = std::clamp((room - all.Min) / (all.Preferred - all.Min), 0.f, 1.f);

  auto place = [&](Node& child) {
    auto wanted = SizeOf(child, _line);
    float size = std::lerp(wanted.Min, wanted.Preferred, growth) + wanted.Flexible * flexibleUnit;
    if (ControlsSize(_line)) {
      float scale = ScaleOf(child, _line);
      // SizeOf counted the scale in, and Place wants the size before scaling. A scale of zero must
      // not be divided by.
      Place(child, _line, at, scale ? size / scale : 0);
    } else {
      float own = child.Size()[int(_line)] * ScaleOf(child, _line);
      // The child keeps its size and is aligned within its slot: 60 wide in a slot of 100,
      // centred, it moves 20 further.
      Place(child, _line, at + (size - own) * AlignmentAlong(_line));
    }
    at += size + _spacing;
  };
  auto& children = CollectChildren();
  if (_reversed) {
    for (auto* child : children | std::views::reverse) place(*child);
  } else {
    for (auto* child : children) place(*child);
  }
}

// Each child is sized and aligned by itself here, as none takes room from another on this axis.
void LineLayoutGroup::ArrangeAcross(Axis axis) {
  float room = Owner().Size()[int(axis)] - PaddingAlong(axis);
  for (auto* child : CollectChildren()) {
    auto wanted = SizeOf(*child, axis);
    // Never below the smallest size, since std::clamp needs its bounds in order. In a room of 200
    // a child that prefers 100 gets 200 if it is flexible, else 100.
    float largest = std::max(wanted.Min, wanted.Flexible > 0 ? room : wanted.Preferred);
    float size = std::clamp(room, wanted.Min, largest), scale = ScaleOf(*child, axis);
    if (ControlsSize(axis)) {
      Place(*child, axis, StartOffset(axis, size), scale ? size / scale : 0);
    } else {
      Place(*child, axis, StartOffset(axis, child->Size()[int(axis)] * scale));
    }
  }
}

// The axis of the line is not listed: it is constant and comes from the constructor.
void LineLayoutGroup::Describe(Fields<LineLayoutGroup>& f) {
  f.Base<LayoutGroup>();
  f("spacing", &LineLayoutGroup::_spacing);
  f("reversed", &LineLayoutGroup::_reversed);
  f("controlWidth", &LineLayoutGroup::_controlWidth);
  f("controlHeight", &LineLayoutGroup::_controlHeight);
  f("expandWidth", &LineLayoutGroup::_expandWidth);
  f("expandHeight", &LineLayoutGroup::_expandHeight);
  f("countScale", &LineLayoutGroup::_countScale);
}

void HorizontalLayoutGroup::Describe(Fields<HorizontalLayoutGroup>& f) { f.Base<LineLayoutGroup>(); }
void VerticalLayoutGroup::Describe(Fields<VerticalLayoutGroup>& f) { f.Base<LineLayoutGroup>(); }

// ---- what a single node wants

void LayoutElement::SetIgnored(bool ignored) {
  if (_ignored == ignored) return;
  _ignored = ignored;
  Owner().Touch(Change::Layout);
}

// Replaces all three wishes of the axis; a value below zero withdraws that one.
void LayoutElement::SetWantedSize(Axis axis, LayoutSize size) {
  bool isWidth = axis == Axis::Horizontal;
  (isWidth ? _minWidth : _minHeight) = size.Min;
  (isWidth ? _preferredWidth : _preferredHeight) = size.Preferred;
  (isWidth ? _flexibleWidth : _flexibleHeight) = size.Flexible;
  Owner().Touch(Change::Layout);
}

// An ignored element answers nothing on every count, so the other parts of its node decide.
LayoutSize LayoutElement::WantedSize(Axis axis) const {
  if (_ignored) return {};
  return axis == Axis::Horizontal ? LayoutSize{_minWidth, _preferredWidth, _flexibleWidth}
                                  : LayoutSize{_minHeight, _preferredHeight, _flexibleHeight};
}

void LayoutElement::Describe(Fields<LayoutElement>& f) {
  f("ignored", &LayoutElement::_ignored);
  f("priority", &LayoutElement::_priority);
  f("minWidth", &LayoutElement::_minWidth);
  f("minHeight", &LayoutElement::_minHeight);
  f("preferredWidth", &LayoutElement::_preferredWidth);
  f("preferredHeight", &LayoutElement::_preferredHeight);
  f("flexibleWidth", &LayoutElement::_flexibleWidth);
  f("flexibleHeight", &LayoutElement::_flexibleHeight);
}

}  // namespace Engine
