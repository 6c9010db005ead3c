#pragma once
#include <memory>
#include <vector>

#include "engine/graphics/DrawScope.h"

namespace Engine {

/// What hides parts of a graphic: a rectangle or the shape of another graphic, and what hides parts already above.
struct Cut {
  const Cut* Above;
  const Node* Clip;
  vec4 Padding;
  Graphic* Mask;
  float Cutoff;
};

/// Everything that can be seen, in the order in which it is drawn. Kept from picture to picture: the tree is walked
/// anew only after parts, children or sorting changed. What has been switched off stays in it, so that switching costs
/// nothing: ask each graphic whether it IsActiveAndEnabled.
class DrawList {
 public:
  struct Scope {
    float Alpha = 1;
    float AlphaOfAll = 1;  ///< with those that others ignore
    const Cut* Cuts = nullptr;
    DrawScope::Place Where = DrawScope::Place::World;
    const Camera* Only = nullptr;
  };
  struct Entry {
    Graphic* What;
    const Node* Where;
    std::uint32_t In;  ///< of Scopes
    std::uint32_t Unit;
  };

  static DrawList& Current();

  /// Brings it up to date; false when nothing in the scene has changed since the last call.
  bool Refresh();
  /// The entries stand from back to front, and are good until something changes in the scene.
  const std::vector<Entry>& Entries() const { return _entries; }
  const std::vector<Entry>& Touchable() const { return _touchable; }  ///< those that may stop touches
  const Scope& ScopeOf(const Entry& entry) const { return _scopes[entry.In].Sums; }
  /// Does what Refresh does, for code that wants the order between two pictures, such as touches. The next Refresh
  /// still tells of the change.
  const std::vector<Entry>& UpToDate();

 private:
  struct ScopeEntry {
    const DrawModifier* By = nullptr;  // none: as above, but cut as in CutsOf
    std::uint32_t Above = 0, CutsOf = 0;
    bool FadesWithAll = false;
    DrawScope Says;
    Scope Sums;
    std::unique_ptr<Cut> Own;
  };
  struct Unit {  // drawn as one
    std::uint32_t Group;
    SortKey Key;
  };
  struct Walk;
  bool Update();
  void Collect();
  void Sort();
  bool ReadScopes();  // false: they say something new about what Collect relied on

  std::vector<Entry> _entries, _touchable;
  std::vector<ScopeEntry> _scopes;
  std::vector<Unit> _units;
  std::int64_t _root = 0;  // whose tree it is
  bool _changed = true;
};

}  // namespace Engine
