/*
 * Moves the enabled players on once a frame. OnEnabled enters a component in one shared list;
 * MoveAll calls OnMove on those that are active and then drops the ones that are gone or switched
 * off.
 */
#include "engine/motion/Moving.h"

#include "base/FrameLoop.h"

namespace Engine {

static std::vector<Link<Moving>>& AllMoving() {
  static std::vector<Link<Moving>> all;
  return all;
}

void Moving::Describe(Fields<Moving>& f) { f("listeners", &Moving::_listeners, Write::NotZero); }

void Moving::AddListener(Component& listener) {
  // Listeners adds the components of the own node itself, so here they would be called twice.
  if (&listener.Owner() != &Owner()) _listeners.emplace_back(listener);
}

std::vector<Link<Component>> Moving::Listeners() const {
  auto all = _listeners;
  for (auto& part : Owner().Components()) all.emplace_back(part);
  return all;
}

void Moving::OnEnabled() {
  static Subscription subscription = FrameLoop::Main().Attach(FramePoint::LastUpdate, [] { MoveAll(); });
  if (!std::exchange(_moves, true)) AllMoving().emplace_back(*this);
}

void Moving::MoveAll() {
  double seconds = FrameLoop::Main().Delta();
  // The count is fixed first: what gets enabled during the loop waits for the next frame, and an
  // index still holds when the list grows.
  for (size_t i = 0, count = AllMoving().size(); i < count; ++i) {
    auto* part = AllMoving()[i].Get();
    if (!part || !part->IsActiveAndEnabled()) continue;
    try {
      part->OnMove(seconds);
    } catch (...) {
      TaskDetail::ReportUnobserved(std::current_exception());
    }
  }
  std::erase_if(AllMoving(), [](auto& link) {
    auto* part = link.Get();
    // Lets OnEnabled enter it again; until this sweep a part switched off and on is still listed
    // and isn't added twice.
    if (part && !part->IsActiveAndEnabled()) part->_moves = false;
    return !part || !part->_moves;
  });
}

}  // namespace Engine
