/*
 * Puts children into cells of one size, line by line from a chosen corner. Measure counts the
 * cells from the limit or, in a flexible grid, takes the rows from the width that the node has by
 * then, so the horizontal axis must be settled before the vertical one is measured. Arrange waits
 * for its vertical call and places both axes there.
 */
#include "engine/ui/GridLayoutGroup.h"

#include "engine/scene/VectorFields.h"

namespace Engine {

void GridLayoutGroup::SetStart(Corner corner, Axis firstAxis) {
  Set(_corner, corner);
  Set(_firstAxis, firstAxis);
}

void GridLayoutGroup::SetLimit(Limit limit, int count) {
  Set(_limit, limit);
  Set(_limitCount, std::max(1, count));
}

// Rounds up: 8 children in 3 columns give (8 + 2) / 3 = 3 rows. The number of columns must not be
// 0.
static int RowsFor(int children, int columns) { return (children + columns - 1) / columns; }

void GridLayoutGroup::Measure(Axis axis) {
  int children = int(CollectChildren().size()), least, preferred;
  int limit = std::max(1, _limitCount);
  if (_limit == Limit::Flexible) {
    // Wide grids want to be about as wide as high; their height follows from the width that they got.
    least = axis == Axis::Horizontal ? 1 : RowsFor(children, CellsThatFit(Axis::Horizontal));
    preferred = axis == Axis::Horizontal ? int(std::ceil(std::sqrt(float(children)))) : least;
  } else {
    // True for the axis that the limit counts; the other takes what the children need.
    bool isLimited = (_limit == Limit::Columns) == (axis == Axis::Horizontal);
    least = preferred = isLimited ? limit : RowsFor(children, limit);
  }
  int i = int(axis);
  auto size = [&](int cells) {
    // There is one gap fewer than cells: two of 100 with a gap of 16 take 2 * 116 - 16 = 216.
    // Without cells this would fall below 0, hence the max.
    return PaddingAlong(axis) + std::max(0.f, float(cells) * (_cellSize[i] + _spacing[i]) - _spacing[i]);
  };
  _wanted[i] = {size(least), size(preferred), -1};
}

int GridLayoutGroup::CellsThatFit(Axis axis) const {
  constexpr float kRounding = 0.001f;
  int i = int(axis);
  // The added gap makes up for the last cell, which has none behind it. The tiny extra keeps an
  // exact fit, such as 348 / 116, from being cut down to 2.
  float room = Owner().Size()[i] - PaddingAlong(axis) + _spacing[i] + kRounding, step = _cellSize[i] + _spacing[i];
  return step > 0 ? std::max(1, int(room / step)) : INT32_MAX;
}

// How many columns and rows there can be.
glm::ivec2 GridLayoutGroup::CellCounts(int children) const {
  int limit = std::max(1, _limitCount);
  switch (_limit) {
    case Limit::Columns: return {limit, RowsFor(children, limit)};
    case Limit::Rows: return {RowsFor(children, limit), limit};
    case Limit::Flexible: break;
  }
  return {CellsThatFit(Axis::Horizontal), CellsThatFit(Axis::Vertical)};
}

void GridLayoutGroup::Arrange(Axis axis) {
  if (axis == Axis::Horizontal) return;  // cells need both, so all is done with the second
  auto& children = CollectChildren();
  int count = int(children.size()), first = int(_firstAxis), second = 1 - first;
  if (!count) return;
  glm::ivec2 cells = CellCounts(count), used;
  // No longer than the number of children, so that a short single line is aligned by its real
  // length.
  int inLine = std::clamp(cells[first], 1, count);
  used[first] = inLine;
  used[second] = RowsFor(count, inLine);
  vec2 needed = vec2(used) * (_cellSize + _spacing) - _spacing;
  vec2 start{StartOffset(Axis::Horizontal, needed.x), StartOffset(Axis::Vertical, needed.y)};
  // Reads the corner as two bits: LowerRight is 3, thus both from the right and from below.
  bool fromRight = int(_corner) % 2, fromBelow = int(_corner) / 2;
  for (int i = 0; i < count; ++i) {
    glm::ivec2 cell;
    cell[first] = i % inLine;
    cell[second] = i / inLine;
    if (fromRight) cell.x = used.x - 1 - cell.x;
    if (fromBelow) cell.y = used.y - 1 - cell.y;
    vec2 at = start + vec2(cell) * (_cellSize + _spacing);
    Place(*children[i], Axis::Horizontal, at.x, _cellSize.x);
    Place(*children[i], Axis::Vertical, at.y, _cellSize.y);
  }
}

void GridLayoutGroup::Describe(Fields<GridLayoutGroup>& f) {
  f.Base<LayoutGroup>();
  f("cellSize", &GridLayoutGroup::_cellSize);
  f("spacing", &GridLayoutGroup::_spacing);
  f("corner", &GridLayoutGroup::_corner);
  f("firstAxis", &GridLayoutGroup::_firstAxis);
  f("limit", &GridLayoutGroup::_limit);
  f("limitCount", &GridLayoutGroup::_limitCount);
}

}  // namespace Engine
