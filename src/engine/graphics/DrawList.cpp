/*
 * Works out what is drawn, in which order, and with which alpha and cuts. When the tree has
 * changed, Collect walks it anew, gathers entries, scopes and units, and has Sort put the entries
 * in order; ReadScopes then works out the sums of the scopes. When only the look has changed,
 * ReadScopes alone is enough, unless a modifier now contradicts what the walk relied on. Entries
 * refer to scopes and units by index, so these lists are rebuilt together.
 */
#include "engine/graphics/DrawList.h"

#include <numeric>

#include "engine/graphics/Graphic.h"
#include "engine/scene/Scene.h"

namespace Engine {

DrawList& DrawList::Current() {
  static DrawList list;
  return list;
}

bool DrawList::Refresh() {
  UpToDate();
  return std::exchange(_changed, false);
}

const std::vector<DrawList::Entry>& DrawList::UpToDate() {
  if (Update()) _changed = true;
  return _entries;
}

bool DrawList::Update() {
  auto root = Scene::Exists() ? Scene::Current().Root().InstanceId() : 0;
  bool treeChanged = Node::TakePictureChange(Change::Tree);
  bool lookChanged = Node::TakePictureChange(Change::Look);
  if (std::exchange(_root, root) != root || treeChanged) {
    Collect();
  } else if (!lookChanged) {
    return false;
  }
  // A canvas may have begun to be sorted in another way; then what was collected is out of date.
  if (!ReadScopes()) {
    Collect();
    ReadScopes();
  }
  return true;
}

struct DrawList::Walk {
  DrawList& To;

  struct Place {
    std::uint32_t Scope, Group, Tree;  // Tree: the unit drawn in the order of the tree; 0: none
  };

  std::uint32_t AddUnit(std::uint32_t group, SortKey key) {
    To._units.push_back({group, key});
    return std::uint32_t(To._units.size() - 1);
  }

  std::uint32_t AddScope(std::uint32_t above, std::uint32_t cutsOf, bool fadesWithAll) {
    ScopeEntry scope;
    scope.Above = above;
    scope.CutsOf = cutsOf;
    scope.FadesWithAll = fadesWithAll;
    To._scopes.push_back(std::move(scope));
    return std::uint32_t(To._scopes.size() - 1);
  }

  void Visit(const Node& node, Place place) {
    Place below = place;
    bool cuts = false;
    const Graphic* unseen = nullptr;
    for (auto& component : node.Components()) {
      auto* modifier = component->AsDrawModifier();
      if (!modifier || !component->IsEnabled()) continue;
      ScopeEntry scope;
      scope.By = modifier;
      scope.Above = below.Scope;
      modifier->OnScope(scope.Says);
      if (scope.Says.Kind != DrawScope::Unit::None) {
        auto unit = AddUnit(below.Group, scope.Says.Sorting);
        bool isTree = scope.Says.Kind == DrawScope::Unit::Tree;
        // Inside a group new units belong to it, and the tree's unit no longer counts. Inside a
        // tree the group stays, so a graphic with its own sorting stands beside the canvas, not
        // within it.
        if (!isTree) below.Group = unit;
        below.Tree = isTree ? unit : 0;
      }
      if (scope.Says.Clip || scope.Says.Mask) {
        cuts = true;
        // On the heap, since other cuts and sums point to it while the list of scopes grows and
        // moves.
        scope.Own = std::make_unique<Cut>();
        if (!scope.Says.ShowsMask) unseen = scope.Says.Mask;
      }
      below.Scope = std::uint32_t(To._scopes.size());
      To._scopes.push_back(std::move(scope));
    }

    auto own = below.Scope;  // of the node's graphics: not cut by its own masks
    for (auto& component : node.Components()) {
      auto* graphic = component->AsGraphic();
      if (!graphic || graphic == unseen) continue;
      // Made once, for the first graphic, and shared by the rest: alpha from the node's own
      // scopes, cuts from above the node.
      if (std::exchange(cuts, false)) own = AddScope(below.Scope, place.Scope, false);
      auto scope = graphic->FadesWithAllGroups() ? AddScope(own, own, true) : own;
      auto sorting = graphic->Sorting();
      auto unit = !sorting && below.Tree ? below.Tree : AddUnit(below.Group, sorting.value_or(SortKey{}));
      To._entries.push_back({graphic, &node, scope, unit});
    }

    for (auto& child : node.Children()) {
      if (child->HasBeenActiveInTree()) Visit(*child, below);
    }
  }
};

void DrawList::Collect() {
  _entries.clear();
  _touchable.clear();
  _scopes.clear();
  // Unit 0 is the outermost group and scope 0 says nothing; the empty Place given to Visit refers
  // to both.
  _units.assign(1, {});
  _scopes.emplace_back();
  if (!Scene::Exists()) return;
  Walk{*this}.Visit(Scene::Current().Root(), {});
  Sort();
  std::ranges::copy_if(_entries, std::back_inserter(_touchable),
                       [](auto& entry) { return entry.What->MayStopTouches(); });
}

// Units are sorted among those of their group, groups stand where their unit stands.
void DrawList::Sort() {
  // Unit 1 with key 5, unit 2 with key 1 and unit 3 inside unit 2 give the order 2, 1, 3.
  // Numbering goes into a group before it goes on, so unit 2 gets rank 1, unit 3 rank 2 and unit 1
  // rank 3. Equal keys keep the order of the walk.
  std::vector<std::uint32_t> order(_units.size() - 1), firstOf(_units.size(), 0), rank(_units.size(), 0);
  std::iota(order.begin(), order.end(), 1);
  std::ranges::sort(order, {}, [this](auto unit) { return std::tuple(_units[unit].Group, _units[unit].Key, unit); });
  for (auto i = order.size(); i-- > 0;) firstOf[_units[order[i]].Group] = std::uint32_t(i + 1);  // 0: none
  std::uint32_t next = 0;
  auto number = [&](this auto& self, std::uint32_t group) -> void {
    rank[group] = next++;
    if (!firstOf[group]) return;
    for (size_t i = firstOf[group] - 1; i < order.size() && _units[order[i]].Group == group; ++i) self(order[i]);
  };
  number(0);

  std::vector<std::uint32_t> place(_units.size() + 1, 0);  // where the entries of each rank begin
  // Entries of ranks 2, 1, 2 go to places 1, 0, 2. Those of one unit keep the order of the walk,
  // which is that of the tree.
  for (auto& entry : _entries) ++place[rank[entry.Unit] + 1];
  std::partial_sum(place.begin(), place.end(), place.begin());
  std::vector<Entry> sorted(_entries.size());
  for (auto& entry : _entries) sorted[place[rank[entry.Unit]]++] = entry;
  _entries = std::move(sorted);
}

bool DrawList::ReadScopes() {
  // Scopes refer only to earlier ones, so one pass forwards finds the sums above already made.
  for (size_t i = 1; i < _scopes.size(); ++i) {
    auto& scope = _scopes[i];
    auto& above = _scopes[scope.Above].Sums;
    scope.Sums = above;
    if (!scope.By) {
      scope.Sums.Cuts = _scopes[scope.CutsOf].Sums.Cuts;
      if (scope.FadesWithAll) scope.Sums.Alpha = scope.Sums.AlphaOfAll;
      continue;
    }
    // Switched off, it leaves the sums as they are above.
    if (!scope.By->IsActiveAndEnabled()) continue;
    DrawScope says;
    scope.By->OnScope(says);
    auto& was = scope.Says;
    if (says.Kind != was.Kind || says.Sorting != was.Sorting || says.Clip != was.Clip || says.Mask != was.Mask ||
        says.ShowsMask != was.ShowsMask) {
      return false;
    }
    scope.Sums.AlphaOfAll = above.AlphaOfAll * says.Alpha;
    // Below an alpha of 0.5, a scope of 0.5 that ignores it gets Alpha 0.5 but AlphaOfAll 0.25.
    scope.Sums.Alpha = says.IgnoresAlphaAbove ? says.Alpha : above.Alpha * says.Alpha;
    if (says.Where != DrawScope::Place::Same) {
      scope.Sums.Where = says.Where;
      scope.Sums.Only = says.Only;
    }
    if (scope.Own) {
      *scope.Own = {above.Cuts, says.Clip, says.ClipPadding, says.Mask, says.MaskCutoff};
      scope.Sums.Cuts = scope.Own.get();
    }
  }
  return true;
}

}  // namespace Engine
