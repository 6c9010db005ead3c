#pragma once
#include "assets/provider/IAssetProvider.h"
#include "ecs/PlayField.h"
#include "framework/systems/EcsNames.h"
#include "playfield/data/PlayfieldStates.h"
#include "playfield/presentation/audio/LevelSound.h"
#include "playfield/views/canvas/PlayfieldCanvas.h"

// What the systems that show boosters share.

namespace Features::Playfield {

using Views::PlayfieldCanvas;

struct BoosterViewNeeds {
  Ref<PlayFieldContext> PlayField;
  Ref<PlayfieldCanvas> Canvas;
  Ref<Common::IAssetProvider> Assets;
  Ref<Common::AudioManager> Audio;
};

/// The caller attaches the asset provider to its resources.
Task<Ref<LevelSound>> LoadLevelSound(BoosterViewNeeds needs, std::string config, std::string channel,
                                     CancellationToken token);

/// Stops what the card is doing, and answers with the token of its new animation.
CancellationToken BeginCardAnimation(PlayFieldEntity& card, Data::Cards::CardAnimationType type);
void EndCardAnimation(PlayFieldEntity& card);
/// Puts the card's view below the stack's node, where it stands.
void SetParentToStackCard(PlayFieldEntity& card, const PlayfieldCanvas& canvas);

}  // namespace Features::Playfield
