#pragma once
#include "engine/motion/Tween.h"
#include "engine/scene/Component.h"

namespace Engine {
class CanvasGroup;
class SortingGroup;
}  // namespace Engine

namespace Features::Playfield::Views {

/// A lily, cheese or nut: its root lies on a card, leaves it when the card is played, and comes back with an undo.
class CarriedView : public Engine::Component {
 public:
  Engine::Node& Root() const { return *_root; }
  Engine::SortingGroup& RootSortingGroup() const { return *_rootSortingGroup; }
  /// Ends what the root is doing, and puts it back on its card.
  virtual void SetToDefault();
  static void Describe(Fields<CarriedView>& f);

 protected:
  struct Arc {
    Engine::vec3 To;             ///< in the root's parent
    float Height;                ///< of its top above the higher end, give or take a little
    float Rise, Fall, Duration;  ///< seconds; it moves sideways and turns for the whole duration
  };
  /// Throws the root from where it is, with one turn.
  Task<> Throw(Arc arc, CancellationToken token);
  /// The root moves below another node, where it stands, and is drawn there in this order.
  void Leave(Engine::Node& newParent, int sortingOrder);
  /// Cancelled when the root is put back, and when the view ends.
  CancellationToken Away() const { return GetLinkedToken(_away.Token(), Destroyed()); }
  void OnDestroyed() override;

  Engine::Link<Engine::CanvasGroup> _rootCanvasGroup;

 private:
  Engine::Link<Engine::Node> _root;
  Engine::Link<Engine::SortingGroup> _rootSortingGroup;
  CancellationSource _away;
};

}  // namespace Features::Playfield::Views
