#pragma once
#include "engine/motion/Tween.h"
#include "engine/ui/ScrollView.h"

namespace Features::Map::Views {

/// What the player drags. Its content is empty: the map's camera follows its position.
class MapCanvasScrollView : public Engine::Component {
 public:
  static void Describe(Fields<MapCanvasScrollView>& f);

  // After every move, in this order: handlers of the first may still move the content.
  Event<Engine::Node&> CurrentTransformAction;
  Event<Engine::vec2> CurrentPositionAction;

  Engine::ScrollView& ScrollRect() const { return *Owner().Get<Engine::ScrollView>(); }
  /// Holds parts of the user interface that scroll with the map; places in it are those of the world.
  Engine::Node& Contents() const { return *_contents; }
  /// x is 0 at the left end.
  Engine::vec2 CurrentPosition() const { return -Content().AnchoredPosition(); }
  float Width() const { return Content().SizeDelta().x; }
  void SetMapSize(Engine::vec2 size);

  // Both stay between the map's ends.
  void JumpTo(float x);
  Engine::Tween ScrollTo(float x, float seconds);
  /// Raises the two events, also when nothing has moved.
  void NotifyPosition();

  /// Only the player is locked out.
  void LockScroll();
  void UnlockScroll();

 protected:
  void OnCreated() override;

 private:
  Engine::Node& Content() const { return *ScrollRect().Content(); }
  float BetweenEnds(float x) const;

  Engine::Link<Engine::Node> _contents;
  Subscription _scrolled;
};

}  // namespace Features::Map::Views
