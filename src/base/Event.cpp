/*
 * Lets a handler list change while an event walks it, and puts off a handler's release until its
 * last running call has returned.
 */
#include "base/Event.h"

namespace EventDetail {

void HandlerBase::End() {
  Alive = false;
  if (!Running) Release();
}

Call::Call(OwnedHandler& handler) {
  if (!handler.Alive) return;
  _owner = handler.Owner.lock();
  // A handler without an owner also locks to null, so HasOwner tells it from one whose owner is
  // gone.
  if (handler.HasOwner && !_owner) return;
  _handler = &handler;
  ++handler.Running;
}

Call::~Call() {
  if (_handler && !--_handler->Running && !_handler->Alive) _handler->Release();
}

void Add(Ref<Handlers>& handlers, Ref<OwnedHandler> added) {
  if (!handlers) {
    handlers = std::make_shared<Handlers>();
  } else if (handlers.use_count() > 1) {  // it is being walked
    // The walk goes on over the old list; both lists share their handlers, so End still reaches
    // them.
    handlers = std::make_shared<Handlers>(*handlers);
  }
  if (handlers->size() == handlers->capacity()) {
    std::erase_if(*handlers, [](auto& handler) { return !handler->Alive; });
  }
  handlers->push_back(std::move(added));
}

void Clear(Ref<Handlers>& handlers) {
  if (auto list = std::exchange(handlers, nullptr)) {
    for (auto& handler : *list) handler->End();
  }
}

bool HasSubscribers(const Ref<Handlers>& handlers) {
  return handlers && std::ranges::any_of(*handlers, &HandlerBase::Alive);
}

}  // namespace EventDetail

void Subscription::Dispose() {
  if (auto handler = std::exchange(_handler, {}).lock()) handler->End();
}
