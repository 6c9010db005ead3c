#include "engine/ui/Layout.h"

#include "engine/scene/Node.h"

namespace Engine {

static void EachPart(const Node& node, auto&& visit) {
  for (auto& component : node.Components()) {
    auto* part = component->IsEnabled() ? component->AsLayoutPart() : nullptr;
    if (part) visit(*part);
  }
}

static bool ArrangesChildren(const Node& node) {
  bool arranges = false;
  EachPart(node, [&](ILayoutPart& part) { arranges |= part.ArrangesChildren(); });
  return arranges;
}

static bool HasParts(const Node& node) {
  bool any = false;
  EachPart(node, [&](ILayoutPart&) { any = true; });
  return any;
}

// Goes up from below, because a group wants what its children want. Nodes that fit themselves do it here already, so a
// group that leaves its children their own sizes finds them.
static void Measure(Node& node, Axis axis) {
  if (ArrangesChildren(node)) {
    for (auto& child : node.Children()) {
      if (child->IsActive()) Measure(*child, axis);
    }
  }
  EachPart(node, [&](ILayoutPart& part) { part.Measure(axis); });
  EachPart(node, [&](ILayoutPart& part) { part.Fit(axis); });
}

static void Arrange(Node& node, Axis axis) {
  bool arranges = false;
  EachPart(node, [&](ILayoutPart& part) {
    if (!part.ArrangesChildren()) return;
    part.Arrange(axis);
    arranges = true;
  });
  if (!arranges) return;
  for (auto& child : node.Children()) {
    if (child->IsActive()) Arrange(*child, axis);
  }
}

static void RunLayout(Node& node) {
  for (auto axis : {Axis::Horizontal, Axis::Vertical}) {
    Measure(node, axis);
    Arrange(node, axis);
  }
}

// A node whose parent arranges its children was laid out with it.
static void LayOutChanged(Node& node, bool isArranged) {
  node.TakeChange(Change::Layout);
  bool arranges = ArrangesChildren(node);
  if (!isArranged && (arranges || HasParts(node))) RunLayout(node);
  for (size_t i = 0; i < node.Children().size(); ++i) {
    auto child = node.Children()[i];
    if (child->IsActive() && child->HasChange(Change::Layout)) LayOutChanged(*child, arranges);
  }
}

// Each size that layout sets marks its node again. The second round finds nothing more to do, except where sizes depend
// on each other in both directions; those that never settle go on in the next frame.
void RunMarkedLayout(Node& top) {
  constexpr int kRounds = 6;
  for (int round = 0; round < kRounds && top.HasChange(Change::Layout); ++round) LayOutChanged(top, false);
}

void RebuildLayout(Node& node) {
  node.Touch(Change::Layout);
  RunMarkedLayout(node);
}

LayoutSize WantedSize(const Node& node, Axis axis) {
  LayoutSize wanted;
  int priorities[3] = {};
  EachPart(node, [&](ILayoutPart& part) {
    auto size = part.WantedSize(axis);
    int priority = part.LayoutPriority(), i = 0;
    for (auto member : {&LayoutSize::Min, &LayoutSize::Preferred, &LayoutSize::Flexible}) {
      int& highest = priorities[i++];
      if (size.*member < 0 || (wanted.*member >= 0 && priority < highest)) continue;
      wanted.*member = priority > highest ? size.*member : std::max(wanted.*member, size.*member);
      highest = priority;
    }
  });
  wanted.Min = std::max(wanted.Min, 0.f);
  wanted.Preferred = std::max(wanted.Preferred, wanted.Min);
  wanted.Flexible = std::max(wanted.Flexible, 0.f);
  return wanted;
}

}  // namespace Engine
