/*
 * Answers what lies under a point of the screen by sending a line through the entries of the
 * current draw list, from the uppermost down. Both TouchFirst and TouchWorld hand a view and a
 * visitor to Meet, which drops entries that are cut away, not met or let through by canvas groups.
 * TouchFirst tries the screen itself before the cameras and stops at the first hit, while
 * TouchWorld gathers hits of one camera. BoxCollider takes part as a graphic that borrows its
 * place in the order from a picture.
 */
#include "engine/input/Touch.h"

#include "engine/graphics/Camera.h"
#include "engine/graphics/DrawList.h"
#include "engine/scene/VectorFields.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/CanvasGroup.h"

namespace Engine {

namespace {
/// What a touch goes through: the screen itself, or the view of a camera.
struct View {
  Ray Line;
  const Camera* SeenThrough = nullptr;
};

// The point has to lie within every cut up the chain; a cut whose node is gone, or whose plane the
// line misses, hides the entry. Padding narrows a clip but not a mask: bounds from 0 to 100 with x
// 10 and z 20 let through 10 to 80.
bool IsInside(const Cut* cut, const View& view) {
  for (; cut; cut = cut->Above) {
    auto* node = cut->Mask ? cut->Mask->OwnerLink().Get() : cut->Clip;
    auto met = node ? view.Line.MeetPlaneOf(*node) : std::nullopt;
    if (!met) return false;
    auto bounds = node->Bounds();
    if (!cut->Mask) {
      bounds.Min += vec2(cut->Padding.x, cut->Padding.y);
      bounds.Max -= vec2(cut->Padding.z, cut->Padding.w);
    }
    if (!bounds.Contains(*met)) return false;
  }
  return true;
}

bool IsSeen(const DrawList::Entry& entry, const DrawList::Scope& scope, const View& view) {
  if (scope.Where == DrawScope::Place::Overlay) return !view.SeenThrough;
  auto* camera = view.SeenThrough;
  return camera && camera->Shows(*entry.Where, scope.Only);
}

/// Hands out what the line meets, uppermost first, until the visitor has enough.
bool Meet(const View& view, auto&& visit) {
  auto& list = DrawList::Current();
  list.UpToDate();
  const Cut* missed = nullptr;  // the rows of a list share their mask
  for (const Cut* met = nullptr; auto& entry : list.Touchable() | std::views::reverse) {
    auto& scope = list.ScopeOf(entry);
    if ((missed && scope.Cuts == missed) || !IsSeen(entry, scope, view) || !entry.What->IsActiveAndEnabled()) continue;
    // Entries without cuts pass at once: met begins as null, and IsInside is true for an empty
    // chain.
    if (scope.Cuts != met && !IsInside(scope.Cuts, view)) {
      missed = scope.Cuts;
      continue;
    }
    met = scope.Cuts;
    auto local = view.Line.MeetPlaneOf(*entry.Where);
    if (!local || !entry.What->StopsTouchAt(*local)) continue;
    vec3 world = entry.Where->ToWorld(vec3(*local, 0));
    if (view.SeenThrough && glm::dot(world - view.Line.Origin, view.Line.Direction) < 0) continue;  // behind the eye
    if (!CanvasGroup::Of(*entry.Where).BlocksTouches) continue;
    // False travels up to the caller and means that the visitor has enough; true means that the
    // list ran out.
    if (!visit(TouchHit{const_cast<Node*>(entry.Where), const_cast<Camera*>(view.SeenThrough), world}, scope)) {
      return false;
    }
  }
  return true;
}

View ViewOfScreen(vec2 screen) {
  constexpr float kAbove = 1e5f;  // pixels before the screen: tilted nodes of overlays come forward
  return {{vec3(screen, -kAbove), vec3(0, 0, 1)}};
}
}  // namespace

TouchHit TouchFirst(vec2 screen) {
  TouchHit first;
  auto take = [&](const TouchHit& hit, auto&) {
    first = hit;
    return false;
  };
  if (!Meet(ViewOfScreen(screen), take)) return first;
  // The last enabled camera is asked first. One with a target, or whose rectangle doesn't hold the
  // point, is passed over.
  for (auto& link : Camera::Enabled() | std::views::reverse) {
    auto* camera = link.Get();
    if (!camera || camera->Target() || !camera->PixelRect().Contains(screen)) continue;
    if (!Meet({camera->ScreenRay(screen), camera}, take)) break;
  }
  return first;
}

std::vector<TouchHit> TouchWorld(vec2 screen, const Camera& camera) {
  std::vector<TouchHit> hits;
  Meet({camera.ScreenRay(screen), &camera}, [&](const TouchHit& hit, const DrawList::Scope& scope) {
    if (!scope.Only) hits.push_back(hit);
    return true;
  });
  return hits;
}

std::optional<vec2> ScreenToLocal(const Node& node, vec2 screen, const Camera* camera) {
  // The canvas decides even when its camera is null: then the line of the screen is used, not the
  // given camera.
  if (auto* canvas = Canvas::Around(node)) camera = canvas->ViewCamera();
  return (camera ? camera->ScreenRay(screen) : ViewOfScreen(screen).Line).MeetPlaneOf(node);
}

std::optional<SortKey> BoxCollider::Sorting() const {
  auto find = [](this auto& self, const Node& node) -> const Graphic* {
    for (auto& component : node.Components()) {
      auto* graphic = component->AsGraphic();
      // Boxes are passed over, or this one could find itself and ask for its own sorting without
      // end.
      if (graphic && !dynamic_cast<const BoxCollider*>(graphic)) return graphic;
    }
    for (auto& child : node.Children()) {
      if (auto* graphic = self(*child)) return graphic;
    }
    return nullptr;
  };
  auto* picture = find(Owner());
  return picture ? picture->Sorting() : std::nullopt;
}

bool BoxCollider::StopsTouchAt(vec2 local) const {
  // The center has no effect here. With a size, center (10, 0) and size (20, 10) cover x from 0 to
  // 20 and y from -5 to 5.
  if (_size == vec2(0)) return Owner().Bounds().Contains(local);
  return Rect{_center - _size / 2.f, _center + _size / 2.f}.Contains(local);
}

void BoxCollider::Describe(Fields<BoxCollider>& f) {
  f("center", &BoxCollider::_center);
  f("size", &BoxCollider::_size);
}

}  // namespace Engine
