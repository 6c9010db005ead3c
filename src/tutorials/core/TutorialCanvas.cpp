/*
 * Keeps what a lesson shows standing around its target when the window changes size. PointAt takes
 * a first look: where the target's middle lies, in canvas units and in the world, and how large
 * one of its units is seen. After a resize OnUpdate calls CatchUp on each frame, which looks again
 * and gives every view its old offset from the target, counted in the target's units. _placed
 * remembers the look for which a view stands right. When the last view has gone, OnUpdate drops
 * the target.
 */
#include "tutorials/core/TutorialCanvas.h"

#include "base/FrameLoop.h"
#include "common/scene/DravSpace.h"
#include "engine/graphics/Screen.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/CanvasScaler.h"
#include "tutorials/core/LabelPlace.h"
#include "tutorials/core/views/ButtonViews.h"
#include "tutorials/core/views/HighlightViews.h"
#include "tutorials/core/views/PointerViews.h"

namespace Common::Tutorial {

void TutorialCanvas::Describe(Fields<TutorialCanvas>& f) {
  f("_foregroundLocation", &TutorialCanvas::_foregroundLocation);
  f("_backgroundLocation", &TutorialCanvas::_backgroundLocation);
  f("_highlighterLocation", &TutorialCanvas::_highlighterLocation);
}

Engine::Canvas& TutorialCanvas::Canvas() const { return *Owner().Get<Engine::Canvas>(); }

Task<> TutorialCanvas::SetScaleMatchWidthOrHeight(float value) {
  Owner().Get<Engine::CanvasScaler>()->SetMatchWidthOrHeight(value);
  co_await NextFrame({}, FramePoint::End);
}

void TutorialCanvas::SetTutorialObjectsScale(Engine::vec3 scale) {
  _foregroundLocation->SetScale(scale);
  _backgroundLocation->SetScale(scale);
}

// Takes the windows' sorting with an order one lower, so windows at 20 put this canvas at 19. The
// link lets the canvas die before the result is disposed.
Ref<IDisposable> TutorialCanvas::LieBelow(const Engine::Canvas& windows) {
  Engine::Link canvas(Canvas());
  auto former = canvas->Sorting();
  canvas->SetSorting(windows.Sorting());
  canvas->SetOrder(windows.Sorting().Order - 1);
  return std::make_shared<Disposable>([canvas, former] {
    if (canvas) canvas->SetSorting(former);
  });
}

// ---- beside the target

void TutorialCanvas::OnEnabled() {
  _resized = Engine::Screen::Resized.Subscribe([this] {
    // Views that stand at this moment were laid out for the first look, so they are recorded with
    // it, and entries made earlier stay. Views that come later have no entry and count as new in
    // CatchUp.
    for (auto* view : Shown()) _placed.try_emplace(view, _first);
    _wasResized = true;
  });
}

void TutorialCanvas::OnUpdate() {
  if (!_target) return;
  bool isShowing = !Shown().empty();
  if (std::exchange(_wasShowing, isShowing) && !isShowing) {
    _target = nullptr;  // the lesson is over: the target goes its own way
  } else if (_wasResized) {
    CatchUp();
  }
}

void TutorialCanvas::PointAt(Engine::Node& target, const Engine::Camera* camera) {
  _target = target;
  _camera = camera;
  _first = Look();
  auto& canvas = Owner();
  _firstInWorld = Engine::vec2(canvas.ToWorld({_first.Middle, 0}));
  _firstUnitInWorld = canvas.ToWorld({_first.Middle + Engine::vec2(_first.Unit, 0), 0}).x - _firstInWorld.x;
  _unit = _first.Unit;
  if (!(_firstUnitInWorld > 0)) _target = nullptr;  // it has no size yet: nothing can be reckoned from it
  _wasResized = _wasShowing = false;
  _placed.clear();
  for (auto* view : Shown()) _placed.emplace(view, _first);
}

void TutorialCanvas::PointAt(Engine::Node& target, const Engine::Camera* camera, Engine::vec2 formerMiddle) {
  PointAt(target, camera);
  _firstInWorld = formerMiddle;
  // With no entries left, CatchUp takes the views as new and measures them from the former middle
  // set above.
  _placed.clear();
}

TutorialCanvas::Sight TutorialCanvas::Look() const {
  constexpr float kYardstick = 100;
  auto see = [this](float beside) {
    Engine::vec3 offset(_target->Bounds().Center() + Engine::vec2(beside, 0), 0);
    return Engine::vec2(Owner().ToLocal(
        SpaceExtension::GetPositionOnTargetParentByScreenCoordinates(*_target, Owner(), offset, _camera)));
  };
  auto middle = see(0);
  // A point 100 to the side that is seen 50 further on gives a unit of 0.5.
  return {middle, (see(kYardstick).x - middle.x) / kYardstick};
}

Engine::vec2 TutorialCanvas::Drift() const {
  return _target ? Engine::vec2(Owner().ToWorld({Look().Middle, 0})) - _firstInWorld : Engine::vec2(0);
}

std::vector<TutorialView*> TutorialCanvas::Shown() const {
  std::vector<TutorialView*> shown;
  for (auto* view : Owner().AllBelow<TutorialView>(Engine::Search::ActiveOnly)) {
    bool isWholeScreen = dynamic_cast<TutorialScreenButtonView*>(view) || dynamic_cast<TutorialGPURenderView*>(view);
    if (!isWholeScreen) shown.push_back(view);
  }
  return shown;
}

void TutorialCanvas::CatchUp() {
  if (!_target) return;
  constexpr float kSameScale = 1e-3f;
  struct Move {
    Engine::Node& Node;
    Engine::vec2 To;
    float Growth;
  };
  std::vector<Move> moves;
  auto now = Look();
  for (auto* view : Shown()) {
    auto* hole = dynamic_cast<TutorialHoleView*>(view);
    auto& node = hole ? hole->HighlightedAreaRectTransform() : view->Owner();
    auto [placed, isNew] = _placed.try_emplace(view, _first);
    auto& former = placed->second;
    // A new view is measured in the world from the first look, a known one in canvas units from
    // its own last look. When the unit goes from 1 to 0.8, a view 100 beside the middle ends 80
    // beside it, and a hole 500 wide becomes 400.
    auto offset = isNew ? (Engine::vec2(node.WorldPosition()) - _firstInWorld) / _firstUnitInWorld
                        : (Engine::vec2(Owner().ToLocal(node.WorldPosition())) - former.Middle) / former.Unit;
    float ratio = now.Unit / former.Unit;
    bool isSameSize = std::abs(ratio - 1) < kSameScale;
    if (!isNew && isSameSize && now.Middle == former.Middle) continue;
    if (isSameSize) ratio = 1;
    bool hasOwnSize = hole || dynamic_cast<TutorialCloneButtonView*>(view);  // others grow with their parent
    auto to = now.Middle + offset * (isSameSize ? former.Unit : now.Unit);
    moves.push_back({node, to, hasOwnSize ? ratio : 1});
    if (hole && hole->ShrinksTo) {
      hole->ShrinksTo = {Engine::vec2(hole->Owner().ToLocal(Owner().ToWorld({to, 0}))), hole->ShrinksTo->Size * ratio};
    }
    // On the same scale the old unit is kept, so that tiny changes add up against one base until
    // they pass the threshold.
    former = {now.Middle, isSameSize ? former.Unit : now.Unit};
  }
  // Scaling the two locations shifts what they hold, so it comes after all positions are read and
  // before the new ones are written.
  if (std::abs(now.Unit / _unit - 1) >= kSameScale) {
    SetTutorialObjectsScale(_foregroundLocation->Scale() * (now.Unit / std::exchange(_unit, now.Unit)));
  }
  for (auto& [node, to, grown] : moves) {
    node.SetWorldPosition(Owner().ToWorld({to, 0}));
    if (grown != 1) node.SetSizeDelta(node.SizeDelta() * grown);
  }
}

std::vector<Engine::Rect> TutorialCanvas::ShownThings() const {
  constexpr float kUnseen = 10;  // some masks only keep touches away
  std::vector<Engine::Rect> things;
  for (auto* hole : Owner().AllBelow<TutorialHoleView>(Engine::Search::ActiveOnly)) {
    if (!hole->ShrinksTo || hole->ShrinksTo->Size.x < kUnseen) continue;
    // A size of 500 by 200 at a world scale of 1.5 gives a half of 375 by 150.
    auto half = hole->ShrinksTo->Size * Engine::vec2(hole->Owner().WorldScale()) / 2.f;
    Engine::vec2 middle(hole->Owner().ToWorld({hole->ShrinksTo->Middle, 0}));
    things.push_back({middle - half, middle + half});
  }
  if (things.empty() && _target) things.push_back(AreaOnScreen(*_target, _camera));
  return things;
}

}  // namespace Common::Tutorial
