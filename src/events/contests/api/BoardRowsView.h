#pragma once
#include "base/Event.h"
#include "engine/motion/Tween.h"

namespace Engine {
class ScrollView;
}

namespace Common::Contests {

/// What a board shows. TRow is a component of the row's template; the player's own row has a template of its own, whose
/// component may derive from TRow.
template <class TRow>
struct BoardRows {
  int Count = 0;
  int SelfIndex = -1;  ///< none: the player isn't on the board
  std::function<TRow&(Engine::Node& holder)> Make, MakeSelf;
  std::function<void(TRow& row, int index)> Fill;
};

/// The list of a board, which may be hundreds of rows long. Only the rows in sight exist; scrolling fills those that
/// have left it anew. The player's own row lies over its place in the list and stays at the window's edge when that
/// place is scrolled out.
class BoardRowsView : public Engine::Component {
 public:
  /// With fewer players a board that still runs says that it looks for more.
  static constexpr int kPartiallyFilledBoardSize = 5;

  /// Also refreshes: the place in the list stays, and so do the rows. What makes and fills them must outlive the view
  /// or be replaced.
  template <class TRow>
  void Show(BoardRows<TRow> rows) {
    Set({rows.Count, rows.SelfIndex,
         [make = std::move(rows.Make)](Engine::Node& holder) -> Component& { return make(holder); },
         [make = std::move(rows.MakeSelf)](Engine::Node& holder) -> Component& { return make(holder); },
         [fill = std::move(rows.Fill)](Component& row, int index) { fill(dynamic_cast<TRow&>(row), index); }});
  }
  /// The rows go back to their pools.
  void Forget();

  /// Switches the player's scrolling off and on.
  void SetScrollingActive(bool isActive);
  /// Scrolls the row into sight, unless it is there.
  void SnapToRow(int index);
  void SnapToSelfRow() { SnapToRow(_rows.SelfIndex); }

  /// The row that shows this place, none while it is out of sight; for the player's place the player's own.
  Component* RowAt(int index) const;
  /// Whether it stands between the docks of the player's own row.
  bool IsInSight(const Engine::Node& node) const;

  static void Describe(Fields<BoardRowsView>& f);

 protected:
  void OnCreated() override;

 private:
  struct Rows {
    int Count = 0, SelfIndex = -1;
    std::function<Component&(Engine::Node&)> Make, MakeSelf;
    std::function<void(Component&, int)> Fill;
  };
  struct Slot {
    Engine::Link<Component> Row;
    int Index;
  };
  void Set(Rows rows);
  void Arrange();
  void ArrangeSelfRow();
  void Place(Component& row, int index);
  float HeightOf(const Engine::Node& node) const;  // in the window's space
  float HeightOf(int index) const;
  Engine::Node& Window() const;

  Engine::Link<Engine::ScrollView> _scroll;
  Engine::Link<Engine::Node> _upperSelfRowPosition, _bottomSelfRowPosition;  // the docks of the player's own row
  Engine::Link<Engine::Node> _selfRowHolder;                                 // drawn above the other rows
  Engine::Link<Engine::Node>
      _aboveBottomSelfRow;               // where another row comes to a stop while the own one is docked below
  float _rowHeight = 120, _padding = 0;  // from one row to the next; above the first and below the last
  float _snapDuration = 0.3f;

  Rows _rows;
  std::vector<Slot> _slots;                    // those in sight
  std::vector<Engine::Link<Component>> _free;  // hidden
  Engine::Link<Component> _selfRow;
  Engine::Tween _snap;
  Subscription _scrolled;
};

}  // namespace Common::Contests
