#pragma once

#include "base/Task.h"
#include "engine/scene/Node.h"

class PlayFieldContext;
class PlayFieldEntity;

namespace Features::Playfield {

namespace Views {
class ExtraCardParticleView;
namespace Infrastructure {
class IExtraCardSoundPlayer;
}
}  // namespace Views

namespace Extensions {

/// A card that comes onto the board from outside it, and what comes with it.
struct ExtraCardDeal {
  int CardIndex = 0, NumberOfCards = 1;  ///< of those that are dealt together
  glm::vec2 HalfVisibleSize{0};          ///< it flies no further than this
  glm::vec2 ScrollPosition{0};           ///< the middle of what is seen
  Engine::Link<Engine::Node> TempParticleTransform;
  Engine::Link<Views::ExtraCardParticleView> Particles;
  Engine::Link<Views::Infrastructure::IExtraCardSoundPlayer> Sounds;
};

/// It appears large in the middle, then flies to its place. Ends when it has landed; the waiting code then removes its
/// CardAnimationType.
Task<> DealExtraCard(PlayFieldContext& playField, PlayFieldEntity& card, ExtraCardDeal deal, CancellationToken token);

}  // namespace Extensions
}  // namespace Features::Playfield
