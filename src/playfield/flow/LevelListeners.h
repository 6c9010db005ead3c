#pragma once
#include "base/Container.h"
#include "base/Log.h"
#include "playfield/requests/ILevelListener.h"

namespace Features::Playfield {

/// A listener that fails must not cost the player the result of the level, nor keep the others from hearing of it.
template <class... Parameters, class... Arguments>
void TellListeners(const Many<ILevelListener>& listeners, void (ILevelListener::*news)(Parameters...),
                   const Arguments&... arguments) {
  for (auto& listener : listeners) {
    try {
      ((*listener).*news)(arguments...);
    } catch (...) {
      GetLogger("Playfield")->Error("A listener of the level has failed", std::current_exception());
    }
  }
}

}  // namespace Features::Playfield
