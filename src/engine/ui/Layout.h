#pragma once
#include "engine/Forward.h"

namespace Engine {

enum class Axis { Horizontal, Vertical };  // the index of its value in a vector

/// How much room something wants along one axis. Below zero: it does not say.
struct LayoutSize {
  float Min = -1;
  float Preferred = -1;
  float Flexible = -1;  ///< its share of what is left when all have their preferred size
};

/// How a component takes part in layout; it answers Component::AsLayoutPart with this. Layout goes through the
/// horizontal axis first, so an element that is asked for its height knows its width.
struct ILayoutPart {
  virtual ~ILayoutPart() = default;
  /// Works out what WantedSize answers. The nodes below have been measured.
  virtual void Measure(Axis) {}
  virtual LayoutSize WantedSize(Axis) const { return {}; }
  /// Of several parts on a node the highest counts; among equals the largest size.
  virtual int LayoutPriority() const { return 0; }
  /// Sets the size of its own node.
  virtual void Fit(Axis) {}
  /// Sets places and sizes of the children. Only asked where ArrangesChildren.
  virtual void Arrange(Axis) {}
  virtual bool ArrangesChildren() const { return false; }
};

/// Runs the layout of this node and all below now, as code needs it that goes on to read places and sizes. Otherwise it
/// runs by itself before drawing, wherever somebody touched Change::Layout.
void RebuildLayout(Node& node);

/// What the scene does before each picture.
void RunMarkedLayout(Node& top);

/// What the parts of a node want together. Zero where none says anything.
LayoutSize WantedSize(const Node& node, Axis axis);

}  // namespace Engine
