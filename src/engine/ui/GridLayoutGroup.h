/*
 * Declares a layout group of rows and columns with equal cells, whose setters pass through Set and
 * whose fields both Measure and Arrange read.
 */
#pragma once
#include "engine/ui/LayoutGroup.h"

namespace Engine {

/// Children in cells of one size.
class GridLayoutGroup : public LayoutGroup {
 public:
  // The order matters: Arrange takes odd values as right and those from 2 on as lower.
  enum class Corner { UpperLeft, UpperRight, LowerLeft, LowerRight };
  enum class Limit { Flexible, Columns, Rows };

  void SetCellSize(vec2 size) { Set(_cellSize, size); }
  vec2 Spacing() const { return _spacing; }
  void SetSpacing(vec2 spacing) { Set(_spacing, spacing); }
  void SetStart(Corner corner, Axis firstAxis);
  void SetLimit(Limit limit, int count);

  void Measure(Axis axis) override;
  void Arrange(Axis axis) override;
  static void Describe(Fields<GridLayoutGroup>& f);

 private:
  int CellsThatFit(Axis axis) const;
  glm::ivec2 CellCounts(int children) const;

  vec2 _cellSize{100}, _spacing{0};
  Corner _corner = Corner::UpperLeft;
  Axis _firstAxis = Axis::Horizontal;
  Limit _limit = Limit::Flexible;
  // Counts only with Columns or Rows, and is at least 1 when used.
  int _limitCount = 2;
};

}  // namespace Engine
