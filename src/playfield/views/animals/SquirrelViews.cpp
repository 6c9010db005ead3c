/*
 * Shows a squirrel with a basket and a counter, and flies nuts into the basket and out of it. A
 * nut flies to the squirrel, hangs itself below the basket and reports there, which lowers the
 * counter; then it fades. It can later burst out of the basket in a ring with the others. The
 * counter is worked out from the highest number set and the list of nuts that have arrived, so
 * both have to be kept in step with the nuts.
 */
#include "playfield/views/animals/SquirrelViews.h"

#include <numbers>

#include "base/FrameLoop.h"
#include "base/WhenAll.h"
#include "common/animation/DravEase.h"
#include "engine/graphics/SpriteRenderer.h"
#include "engine/scene/LinkFields.h"
#include "engine/text/Text.h"
#include "engine/ui/CanvasGroup.h"
#include "playfield/data/PlayfieldConstants.h"

namespace Features::Playfield::Views::Squirrel {
namespace DravEase = Common::DravEase;
using Engine::Ease;
using Engine::vec3;

// ---- the squirrel

static constexpr float kPopDuration = 0.25f, kCounterDuration = 0.5f;

void SquirrelView::Describe(Fields<SquirrelView>& f) {
  f.Base<AnimalView>();
  f("_viewRoot", &SquirrelView::_viewRoot);
  f("_squirrelModelRoot", &SquirrelView::_squirrelModelRoot);
  f("_basketRoot", &SquirrelView::_basketRoot);
  f("_counter", &SquirrelView::_counter);
  f("_counterText", &SquirrelView::_counterText);
}

void SquirrelView::SetCountLeftSteps(int count) {
  // The number can rise but not fall: after 5, a call with 3 changes nothing. Arriving nuts lower
  // the counter through the list instead.
  if (count <= _nuts) return;
  _nuts = count;
  UpdateNutCounter();
}

void SquirrelView::PutIntoBasket(NutView& nut) {
  _arrived.emplace_back(nut);
  UpdateNutCounter();
  // A nut that arrives during a pulse does not restart it, but its number is already shown.
  if (_pulse.IsActive()) return;
  _counter->Owner().SetScale(vec3(2));
  _pulse = ScaleTo(_counter->Owner(), 1, kCounterDuration).By(DravEase::INTERPOLATION_SMOOTHERSTEP_OUT);
}

void SquirrelView::TakeOutOfBasket(NutView& nut) {
  // Drops each entry of this nut; one that is not in the basket leaves the counter as it was.
  std::erase(_arrived, Engine::Link(nut));
  UpdateNutCounter();
}

// With 5 nuts and 2 arrived it shows 3. The signed size keeps the subtraction from wrapping round.
void SquirrelView::UpdateNutCounter() { _counterText->Set(std::to_string(_nuts - std::ssize(_arrived))); }

// It is drawn with its tail on the right: so it faces left.
void SquirrelView::ChangeOrientation(SquirrelOrientation orientation) {
  // Mirrors the model's own node, since Show and Hide scale the root of the view and would undo a
  // flip there.
  _squirrelModelRoot->SetScale({orientation == SquirrelOrientation::Left ? 1 : -1, 1, 1});
}

// Takes 1 s in all: 0.25 s of waiting, 0.25 s of growing and 0.5 s of rest before the caller goes
// on.
Task<> SquirrelView::Show(CancellationToken token) {
  constexpr float kDelay = 0.25f, kAdditionalDelay = 0.5f;
  KillTweens(*_viewRoot);
  _viewRoot->SetScale(vec3(0));
  co_await ScaleTo(*_viewRoot, 1, kPopDuration).By(DravEase::INTERPOLATION_SMOOTHERSTEP_OUT).After(kDelay).Await(token);
  co_await Delay(kAdditionalDelay, token);
}

Task<> SquirrelView::Hide(CancellationToken token) {
  constexpr float kDelay = 0.5f;
  KillTweens(*_viewRoot);
  return ScaleTo(*_viewRoot, 0, kPopDuration).By(DravEase::INTERPOLATION_SMOOTHERSTEP_IN).After(kDelay).Await(token);
}

void SquirrelView::FadeNutCounter(float alpha) {
  // An earlier fade would go on pulling at the same alpha.
  KillTweens(*_counter);
  FadeTo(*_counter, alpha, kCounterDuration);
}

// ---- its nuts

static constexpr float kNutFlightHeight = 300;

Task<> NutView::MoveToSquirrel(Engine::Link<SquirrelView> squirrel, Engine::Node& board) {
  constexpr float kToSquirrel = 0.5f, kToBasket = 0.25f, kFade = 0.25f, kAboveBasket = 80;
  constexpr int kInBasket = 12;  // between its back and its front
  auto token = Away();
  _nutState = NutState::MovingToSquirrel;
  Leave(board, RootSortingGroup().Sorting().Order);
  // The throw works in the parent's coordinates, and the parent is now the board.
  vec3 above = board.ToLocal(squirrel->BasketRoot().WorldPosition()) + vec3(0, kAboveBasket, 0);
  co_await Throw({above, kNutFlightHeight / 2, kToSquirrel / 2, kToSquirrel / 2, kToSquirrel}, token);

  _nutState = NutState::MovingToBasket;
  // Changes the parent before the last move, so that vec3(0) there means the basket's origin. The
  // nut counts as arrived from here on, before it has faded.
  Leave(squirrel->BasketRoot(), kInBasket);
  squirrel->PutIntoBasket(*this);
  co_await WhenAll(TaskList(MoveTo(Root(), vec3(0), kToBasket).By(Ease::OutSine).Await(token),
                            ScaleTo(Root(), 0.65f, kToBasket).Await(token)));
  co_await FadeTo(*_rootCanvasGroup, 0, kFade).By(Ease::Linear).Await(token);
  _nutState = NutState::Hidden;
}

Task<> NutView::PlayNutsJumpFromBasketAnimation(Engine::Link<Engine::Node> parent, int nutIndex, int totalNutsCount) {
  constexpr float kDelay = 0.6f, kDuration = 1, kRadius = 400, kDrop = 800, kFade = 0.2f;
  auto token = Away();
  _nutState = NutState::WaitingJumpFromBasket;
  co_await Delay(kDelay, token);

  _nutState = NutState::JumpFromBasket;
  Leave(*parent, Data::Constants::DepthOrderConfiguration::UpperAllDepthOrder);
  _rootCanvasGroup->SetAlpha(1);
  // Spreads the nuts evenly: number 1 of 4 gets a quarter turn and lands 400 to the side and 800
  // below. The total must not be 0.
  float angle = 2 * std::numbers::pi_v<float> * float(nutIndex) / float(totalNutsCount);
  vec3 landing = Root().Position() + vec3(std::sin(angle) * kRadius, -kDrop, std::cos(angle) * kRadius);
  // The fade fills the last 0.2 s of the flight, from 0.8 s on. Alpha was set to 1 above because a
  // nut in the basket has faded to 0.
  co_await WhenAll(TaskList(Throw({landing, kNutFlightHeight, kDuration / 2, kDuration / 2, kDuration}, token),
                            FadeTo(*_rootCanvasGroup, 0, kFade).After(kDuration - kFade).Await(token)));
  _nutState = NutState::Hidden;
}

void NutView::SetToDefault() {
  // First cancels the flight, which could otherwise still change the alpha and state set below.
  // The squirrel's list is not touched; that takes TakeOutOfBasket.
  CarriedView::SetToDefault();
  _rootCanvasGroup->SetAlpha(1);
  _nutState = NutState::Default;
}

}  // namespace Features::Playfield::Views::Squirrel
