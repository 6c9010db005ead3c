#include "events/contests/api/BoardRowsView.h"

#include "engine/scene/LinkFields.h"
#include "engine/ui/ScrollView.h"

namespace Common::Contests {

using Engine::Node;
using Engine::vec2;
using Engine::vec3;

void BoardRowsView::Describe(Fields<BoardRowsView>& f) {
  f("_scroll", &BoardRowsView::_scroll);
  f("_upperSelfRowPosition", &BoardRowsView::_upperSelfRowPosition);
  f("_bottomSelfRowPosition", &BoardRowsView::_bottomSelfRowPosition);
  f("_selfRowHolder", &BoardRowsView::_selfRowHolder);
  f("_aboveBottomSelfRow", &BoardRowsView::_aboveBottomSelfRow);
  f("_rowHeight", &BoardRowsView::_rowHeight);
  f("_padding", &BoardRowsView::_padding);
  f("_snapDuration", &BoardRowsView::_snapDuration);
}

void BoardRowsView::OnCreated() {
  _scrolled = _scroll->Changed.Subscribe(this, [this](vec2) { Arrange(); });
}

Node& BoardRowsView::Window() const { return _scroll->Viewport(); }

void BoardRowsView::Set(Rows rows) {
  _rows = std::move(rows);
  auto* content = _scroll->Content();
  content->SetPivot({content->Pivot().x, 1});
  content->SetSize({content->Size().x, float(_rows.Count) * _rowHeight + 2 * _padding});
  for (auto& slot : std::exchange(_slots, {})) _free.push_back(slot.Row);
  if (_rows.SelfIndex >= 0 && !_selfRow) _selfRow = _rows.MakeSelf(*_selfRowHolder);
  if (_selfRow) _selfRow->Owner().SetActive(_rows.SelfIndex >= 0);
  if (_rows.SelfIndex >= 0) _rows.Fill(*_selfRow, _rows.SelfIndex);
  Arrange();
}

void BoardRowsView::Forget() {
  _rows = {};
  _slots.clear();
  _free.clear();
  _selfRow = {};
}

/// Rows that have left the window go to places that have come into it.
void BoardRowsView::Arrange() {
  if (!_rows.Count) {
    for (auto& row : _free) {
      if (row) row->Owner().SetActive(false);
    }
    return;
  }
  auto window = Window().Bounds();
  float top = HeightOf(0) + _rowHeight / 2;
  int first = std::max(0, int(std::floor((top - window.Max.y) / _rowHeight)));
  int last = std::min(_rows.Count - 1, int(std::floor((top - window.Min.y) / _rowHeight)));
  std::erase_if(_slots, [&](Slot& slot) {
    bool isOut = slot.Index < first || slot.Index > last;
    if (isOut) _free.push_back(slot.Row);
    return isOut;
  });
  for (int index = first; index <= last; ++index) {
    if (index == _rows.SelfIndex || RowAt(index)) continue;
    Engine::Link<Component> row;
    while (!row && !_free.empty()) {
      row = _free.back();
      _free.pop_back();
    }
    if (!row) row = _rows.Make(*_scroll->Content());
    row->Owner().SetActive(true);
    _slots.push_back({row, index});
    Place(*row, index);
    _rows.Fill(*row, index);
  }
  for (auto& row : _free) {
    if (row) row->Owner().SetActive(false);
  }
  ArrangeSelfRow();
}

void BoardRowsView::Place(Component& row, int index) {
  auto& node = row.Owner();
  node.SetAnchors({0.5f, 1}, {0.5f, 1});
  node.SetPivot({0.5f, 0.5f});
  node.SetAnchoredPosition({0, -_padding - (float(index) + 0.5f) * _rowHeight});
}

void BoardRowsView::ArrangeSelfRow() {
  if (!_selfRow || _rows.SelfIndex < 0) return;
  float top = HeightOf(*_upperSelfRowPosition), bottom = HeightOf(*_bottomSelfRowPosition);
  float height = std::clamp(HeightOf(_rows.SelfIndex), std::min(top, bottom), top);
  auto& node = _selfRow->Owner();
  node.SetPosition(vec3(vec2(node.Parent()->ToLocal(Window().ToWorld({Window().Bounds().Center().x, height, 0}))), 0));
}

float BoardRowsView::HeightOf(const Node& node) const { return Window().ToLocal(node.WorldPosition()).y; }

float BoardRowsView::HeightOf(int index) const {
  auto& content = *_scroll->Content();
  float below = _padding + (float(index) + 0.5f) * _rowHeight;
  return Window().ToLocal(content.ToWorld({0, content.Bounds().Max.y - below, 0})).y;
}

BoardRowsView::Component* BoardRowsView::RowAt(int index) const {
  if (index >= 0 && index == _rows.SelfIndex) return _selfRow.Get();
  auto found = std::ranges::find(_slots, index, &Slot::Index);
  return found == _slots.end() ? nullptr : found->Row.Get();
}

bool BoardRowsView::IsInSight(const Node& node) const {
  float height = HeightOf(node);
  return height >= HeightOf(*_bottomSelfRowPosition) && height <= HeightOf(*_upperSelfRowPosition);
}

void BoardRowsView::SetScrollingActive(bool isActive) {
  if (!isActive) _scroll->StopMovement();
  _scroll->SetEnabled(isActive);
}

void BoardRowsView::SnapToRow(int index) {
  if (index < 0 || index >= _rows.Count) return;
  float top = HeightOf(*_upperSelfRowPosition), bottom = HeightOf(*_bottomSelfRowPosition);
  float height = HeightOf(index);
  if (bottom < height && height < top) return;
  float aim = height >= top ? top : bottom;
  bool isOwnDockedBelow = _rows.SelfIndex >= 0 && HeightOf(_rows.SelfIndex) < bottom;
  if (height <= bottom && index != _rows.SelfIndex && isOwnDockedBelow && _aboveBottomSelfRow) {
    aim = HeightOf(*_aboveBottomSelfRow);
  }
  auto& content = *_scroll->Content();
  // Not past the ends of the list, from which the view would spring back.
  float longest = std::max(0.f, content.Size().y - Window().Size().y);
  float to = std::clamp(content.AnchoredPosition().y + aim - height, 0.f, longest);
  _snap.Kill();
  _scroll->StopMovement();
  _scroll->SetInertia(false);
  _snap = MoveAnchoredTo(content, Engine::Along::Y, to, _snapDuration);
  // A view that the player can't scroll now tells nothing of it.
  _snap.OnStep([board = Engine::Link(*this)] {
    if (board) board->Arrange();
  });
  _snap.OnComplete([scroll = _scroll] {
    if (scroll) scroll->SetInertia(true);
  });
}

}  // namespace Common::Contests
