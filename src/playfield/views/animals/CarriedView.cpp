/*
 * Takes a root off its card, throws it through the air and brings it home. A derived view takes
 * the token of Away, calls Leave to change the parent and then moves the root in the new parent's
 * coordinates. SetToDefault cancels that token and undoes the changes of place, turn, size and
 * order.
 */
#include "playfield/views/animals/CarriedView.h"

#include "base/Random.h"
#include "base/WhenAll.h"
#include "common/animation/DravEase.h"
#include "common/random/WeightedPick.h"
#include "engine/graphics/SpriteRenderer.h"
#include "engine/scene/LinkFields.h"
#include "engine/ui/CanvasGroup.h"

namespace Features::Playfield::Views {
using Engine::Along;
using Engine::Ease;
using Engine::vec3;

void CarriedView::Describe(Fields<CarriedView>& f) {
  f("_root", &CarriedView::_root);
  f("_rootSortingGroup", &CarriedView::_rootSortingGroup);
  f("_rootCanvasGroup", &CarriedView::_rootCanvasGroup);
}

void CarriedView::OnDestroyed() {
  // The root may hang below another node by now and would outlive the view. It may also have gone
  // with that node, hence the check.
  if (_root) _root->Destroy();
}

void CarriedView::SetToDefault() {
  constexpr int kAboveFace = 10;
  // Cancels before the resets below, so that no running motion writes over them. The new source is
  // in place before the old one is cancelled, so a call of Away from then on gets a live token.
  std::exchange(_away, CancellationSource()).Cancel();
  _root->SetParent(Owner(), Engine::Keep::LocalPlace);
  _root->SetPosition(vec3(0));
  _root->SetEuler(vec3(0));
  _root->SetScale(vec3(1));
  _rootSortingGroup->SetOrder(kAboveFace);
}

void CarriedView::Leave(Engine::Node& newParent, int sortingOrder) {
  // Read before the change of parent, which keeps the local numbers and would make the root jump.
  vec3 place = _root->WorldPosition();
  _root->SetParent(newParent, Engine::Keep::LocalPlace);
  _root->SetWorldPosition(place);
  _root->SetScale(vec3(1));
  _rootSortingGroup->SetOrder(sortingOrder);
}

Task<> CarriedView::Throw(Arc arc, CancellationToken token) {
  constexpr float kHeightByChance = 25;
  constexpr auto kSlowing = Common::DravEase::INTERPOLATION_SMOOTHERSTEP_OUT;
  static Random random;
  auto& root = *_root;
  vec3 from = root.Position();
  // Thrown from y = 0 to y = -200 with a height of 200, the root turns back at 200, give or take
  // 25.
  float top = std::max(from.y, arc.To.y) + arc.Height + Common::NextFloat(random, -kHeightByChance, kHeightByChance);
  // Starts a full turn away and runs to 0, so the root ends upright; the sign makes it roll the
  // way it flies.
  root.SetEuler({0, 0, from.x > arc.To.x ? -360 : 360});
  return WhenAll(
      TaskList(MoveTo(root, Along::X, arc.To.x, arc.Duration).By(kSlowing).Await(token),
               MoveTo(root, Along::Z, arc.To.z, arc.Duration).By(kSlowing).Await(token),
               MoveTo(root, Along::Y, top, arc.Rise).By(kSlowing).Await(token),
               MoveTo(root, Along::Y, arc.To.y, arc.Fall).By(Ease::InSine).After(arc.Rise).Await(token),
               TurnTo(root, Along::Z, 0, arc.Duration, Engine::Turning::Full).By(Ease::Linear).Await(token)));
}

}  // namespace Features::Playfield::Views
