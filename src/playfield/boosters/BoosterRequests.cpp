/*
 * Watches for a booster's request entity and destroys it as it appears if the level is finished or
 * the player may not act.
 */
#include "playfield/boosters/BoosterRequests.h"

namespace Features::Playfield::InputProcessors {

void BoosterInputSystem::Initialize() {
  _requested = _playField->GetGroup(_request).OnAdded([this](PlayFieldEntity& request) {
    bool isOver = _playField->isRequestFinish();  // since this frame
    if (isOver || _playField->isDisallowPlayerInput() || _playField->isDisallowPlayerStepByLogic()) {
      _playField->Destroy(request);
    }
  });
}

}  // namespace Features::Playfield::InputProcessors
