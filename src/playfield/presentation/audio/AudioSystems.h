#pragma once
#include "common/player/repositories/IRepository.h"
#include "ecs/PlayField.h"
#include "framework/systems/EcsNames.h"
#include "playfield/presentation/audio/LevelSound.h"

namespace Common {
struct UnmappedPlayerDataPart;
}

// The sounds and the music of a level. Others raise a request; it sounds once, in the tick in which it was raised.

namespace Features::Playfield {

namespace Audio {
class SoundSystemBase : public EcsSystemController {
 protected:
  explicit SoundSystemBase(Ref<LevelSound> sound) : Sound(std::move(sound)) {}
  Task<> OnInitialize(CancellationToken token) override {
    Resources().Attach(Sound);
    return Sound->Load(token);
  }
  const Ref<LevelSound> Sound;
};

class AudioCleanupSystem : public EcsSystemController, public ICleanupSystem {
 public:
  explicit AudioCleanupSystem(Ref<PlayFieldContext> playField) : _playField(std::move(playField)) {}
  void Cleanup() override {
    _playField->isRequestPlayAudioFromStackToTray(false);
    _playField->isRequestPlayAudioMissCard(false);
  }

 private:
  Ref<PlayFieldContext> _playField;
};

/// Each map has its music.
class PlayMusicOnPlayfieldSystem : public SoundSystemBase, public IInitializeSystem, public ITearDownSystem {
 public:
  PlayMusicOnPlayfieldSystem(Ref<Common::IRepository<Common::UnmappedPlayerDataPart>> player,
                             Ref<Common::IAssetProvider> assets, Ref<Common::AudioManager> audio);
  void Initialize() override { Sound->Play(DisposeCancellation()); }
  void TearDown() override { Sound->FadeOut(); }
};
/// The music of a map, counted from 0.
std::string GetPlayfieldMusicName(int map);
}  // namespace Audio

namespace Stack::Views {
class PlayAudioOnStackToTrayCardSystem : public Audio::SoundSystemBase, public IExecuteSystem {
 public:
  PlayAudioOnStackToTrayCardSystem(Ref<PlayFieldContext> playField, Ref<Common::IAssetProvider> assets,
                                   Ref<Common::AudioManager> audio);
  void Execute() override;

 private:
  Ref<PlayFieldContext> _playField;
};
}  // namespace Stack::Views

namespace Cards::ShakingCards {
class PlayAudioOnMissCardSystem : public Audio::SoundSystemBase, public IExecuteSystem {
 public:
  PlayAudioOnMissCardSystem(Ref<PlayFieldContext> playField, Ref<Common::IAssetProvider> assets,
                            Ref<Common::AudioManager> audio);
  void Execute() override;

 private:
  Ref<PlayFieldContext> _playField;
};
}  // namespace Cards::ShakingCards

namespace Unfold {
/// Cards that are dealt whip through the air, again and again.
class PlayAudioOnPlayfieldUnfoldSystem : public Audio::SoundSystemBase, public IExecuteSystem {
 public:
  PlayAudioOnPlayfieldUnfoldSystem(Ref<PlayFieldContext> playField, Ref<Common::IAssetProvider> assets,
                                   Ref<Common::AudioManager> audio);
  void Execute() override;

 private:
  Ref<PlayFieldContext> _playField;
};
}  // namespace Unfold

}  // namespace Features::Playfield
