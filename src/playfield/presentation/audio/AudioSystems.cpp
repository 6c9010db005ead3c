/*
 * Plays the sounds and the music of a level through one LevelSound per system. SoundSystemBase
 * attaches that sound to the resources of the system and loads it in OnInitialize. The systems for
 * stack and missed cards then look at a flag of the context in Execute, and AudioCleanupSystem
 * lowers both flags in Cleanup. The unfolding has a request entity instead, on which a timer
 * spaces the sounds, while the music starts in Initialize and fades in TearDown.
 */
#include "playfield/presentation/audio/AudioSystems.h"

#include "common/player/records/PlayerData.h"
#include "ecs/components/Infrastructure.h"

namespace Features::Playfield {
using Common::AudioManager;
using Common::IAssetProvider;

// The fade serves both the start and FadeOut of the sound. Callers that give none get a default
// AudioFadeConfig; only the music passes its own.
static Ref<LevelSound> MakeSound(Ref<IAssetProvider> assets, Ref<AudioManager> audio, std::string config,
                                 std::string channel, Common::AudioFadeConfig fade = {}) {
  return std::make_shared<LevelSound>(std::move(assets), std::move(audio), std::move(config), std::move(channel), fade);
}

Stack::Views::PlayAudioOnStackToTrayCardSystem::PlayAudioOnStackToTrayCardSystem(Ref<PlayFieldContext> playField,
                                                                                 Ref<IAssetProvider> assets,
                                                                                 Ref<AudioManager> audio)
    : SoundSystemBase(MakeSound(assets, audio, "StackCardTapAudioConfig", "StackCardTapAudioChannel")),
      _playField(std::move(playField)) {}
void Stack::Views::PlayAudioOnStackToTrayCardSystem::Execute() {
  // The flag is read but not lowered here, as that is left to Cleanup. Several requests in one
  // tick still make one sound, since they raise the same flag.
  if (_playField->isRequestPlayAudioFromStackToTray()) Sound->Play(DisposeCancellation());
}

Cards::ShakingCards::PlayAudioOnMissCardSystem::PlayAudioOnMissCardSystem(Ref<PlayFieldContext> playField,
                                                                          Ref<IAssetProvider> assets,
                                                                          Ref<AudioManager> audio)
    : SoundSystemBase(MakeSound(assets, audio, "MissedCardAudioConfig", "MissedCardAudioChannel")),
      _playField(std::move(playField)) {}
void Cards::ShakingCards::PlayAudioOnMissCardSystem::Execute() {
  if (_playField->isRequestPlayAudioMissCard()) Sound->Play(DisposeCancellation());
}

Unfold::PlayAudioOnPlayfieldUnfoldSystem::PlayAudioOnPlayfieldUnfoldSystem(Ref<PlayFieldContext> playField,
                                                                           Ref<IAssetProvider> assets,
                                                                           Ref<AudioManager> audio)
    : SoundSystemBase(MakeSound(assets, audio, "UnfoldWhipAudioConfig", "UnfoldWhipChannel")),
      _playField(std::move(playField)) {}
void Unfold::PlayAudioOnPlayfieldUnfoldSystem::Execute() {
  constexpr float kBetweenWhips = 0.2f;
  auto* request = _playField->requirePlayUnfoldCardWhipAudioEntity();
  // The timer on the request means that a whip has just sounded. While the request stays, the next
  // whip comes on the first Execute that finds the timer gone.
  if (!request || request->hasTimer()) return;
  Sound->Play(DisposeCancellation());
  request->AddTimer(kBetweenWhips, kBetweenWhips);
}

// ---- music

std::string Audio::GetPlayfieldMusicName(int map) {
  static constexpr const char* kByMap[] = {"BirdsChirp", "Mediterrenean", "Hawaii",     "Desert",
                                           "BirdsChirp", "Savannah",      "BirdsChirp", "Hawaii"};
  // Map 3 gives "PlayFieldMusicDesertAudioConfig". A map outside the table, such as -1 or 8, takes
  // the music of map 0. The names go into the key letter for letter, so change one only together
  // with its asset.
  bool hasItsOwn = map >= 0 && map < int(std::size(kByMap));
  return "PlayFieldMusic" + std::string(kByMap[hasItsOwn ? map : 0]) + "AudioConfig";
}
// The map is read once, while the system is built, so the player record must be there by then, and
// a later change of MapIndex doesn't change the music.
Audio::PlayMusicOnPlayfieldSystem::PlayMusicOnPlayfieldSystem(
    Ref<Common::IRepository<Common::UnmappedPlayerDataPart>> player, Ref<IAssetProvider> assets,
    Ref<AudioManager> audio)
    : SoundSystemBase(
          MakeSound(assets, audio, GetPlayfieldMusicName(player->Get()->MapIndex), "PlayFieldMusicChannel", {1, 1})) {}

}  // namespace Features::Playfield
