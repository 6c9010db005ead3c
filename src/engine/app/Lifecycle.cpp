/*
 * Keeps the application's state and fires an event only when that state really changes.
 */
#include "engine/app/Lifecycle.h"

#include <utility>

namespace Engine {

Lifecycle& Lifecycle::Current() {
  static Lifecycle lifecycle;
  return lifecycle;
}

void Lifecycle::SetFocused(bool focused) {
  // The field has its new value before the handlers run, so they can ask for it.
  if (std::exchange(_focused, focused) != focused) FocusChanged(focused);
}

void Lifecycle::SetPaused(bool paused) {
  if (paused) SetFocused(false);
  if (std::exchange(_paused, paused) != paused) PauseChanged(paused);
  if (!paused) SetFocused(true);
}

void Lifecycle::Close() {
  bool isAsked = false;
  if (!_paused) Closing(isAsked);  // out of sight no question would be seen
  if (!isAsked) Quit();
}

void Lifecycle::Quit() {
  // Set before any handler runs, so a Quit from inside one returns at once.
  if (std::exchange(_quitting, true)) return;
  SetPaused(true);
  Quitting();
}

}  // namespace Engine
