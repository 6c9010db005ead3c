#include "common/player/repositories/SaveNotifier.h"

#include "engine/app/Lifecycle.h"

namespace Common {

RequestSaveNotifier::RequestSaveNotifier()
    : _paused(Engine::Lifecycle::Current().PauseChanged.Subscribe([this](bool isPaused) {
        if (isPaused) RequestSave(true);
      })),
      _quitting(Engine::Lifecycle::Current().Quitting.Subscribe([this] { RequestSave(true); })) {}

}  // namespace Common
