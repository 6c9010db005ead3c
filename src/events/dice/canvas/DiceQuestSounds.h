/*
 * Names the board's sounds and declares the two classes that play them. DiceQuestSounds starts
 * single sounds on request, between Open and the disposal of what it returns.
 * DiceQuestMusicController follows the steps of a controller instead: it loads the theme, plays it
 * on a channel of its own and fades that channel out when it stops.
 */
#pragma once
#include "base/Container.h"
#include "framework/controllers/Controller.h"
#include "presentation/audio/AudioManager.h"

namespace Features::DiceQuest {

/// The names of the sounds, odd spellings included.
namespace DiceQuestAudio {
// These strings go to the loader exactly as they stand, so a spelling changed only here would ask
// for a different asset.
inline constexpr auto MainTheme = "SFX_Unique_dice_screen_background_music_AudioConfig",
                      ScreenEntrance = "SFX_Unique_screen_entrance_AudioConfig",
                      DiceRolling = "SFX_Unique_dice_rolling_AudioConfig",
                      AvatarMoving = "SFX_Unique_avatar_moving_AudioConfig",
                      BoosterPowerup = "SFX_Unique_booster_powerup_AudioConfig",
                      PrizeAppearing = "SFX_Unique_prize_re_appearing_AudioConfig",
                      EnergyJump = "SFX_Unique_energy_accumilation_jump_AudioConfig",
                      EnergyLand = "SFX_Unique_energy_accumilation_land_AudioConfig",
                      RollAccumulation = "SFX_Unique_dice_roll_accumilation_AudioConfig",
                      RollAccumulationCounter = "SFX_Unique_dice_roll_accumilation_counter_AudioConfig",
                      LapFinished = "SFX_Unique_lap_finish_AudioConfig",
                      TaskFinishGlow = "SFX_Unique_task_finish_glow_AudioConfig",
                      JpAccumulation = "SFX_Unique_jp_accumulation_AudioConfig",
                      JpKeyFly = "SFX_Unique_jp_key_fly_AudioConfig",
                      NewMission = "SFX_Unique_new_mission_sign_drop_down_AudioConfig",
                      TaskFinishMusic = "SFX_Unique_task_finish_music_chimes_AudioConfig",
                      WinningCelebration = "SFX_Unique_winning_celebration_music_AudioConfig",
                      WinningGrandPrize = "SFX_Unique_winning_grand_prize_AudioConfig",
                      TreeDissapearing = "SFX_Unique_tree_dissapearing_AudioConfig",
                      BarFilled = "SFX_Unique_bar_fill_AudioConfig";
}  // namespace DiceQuestAudio

/// Plays the board's sounds while the board is open. Nobody waits for one, so none can hold up a flow.
class DiceQuestSounds : public Object {
 public:
  // Nothing is loaded yet. Until Open has made a provider, Play has no effect.
  DiceQuestSounds(Factory<Common::IAssetProvider> assets, Ref<Common::AudioManager> audio)
      : _makeAssets(std::move(assets)), _audio(std::move(audio)) {}

  // Visits mustn't overlap: dispose the last handle before opening again, as all handles work on
  // the same provider and the same token source.
  Ref<IDisposable> Open();
  /// The delay counts seconds.
  void Play(const char* audioConfigName, double delay = 0) { PlayOne(audioConfigName, delay).Forget(); }

 private:
  // Takes the name as a string of its own, because the task can outlive the call to Play that
  // started it.
  Task<> PlayOne(std::string audioConfigName, double delay);

  // A factory, not a provider, since closing disposes the provider and the next visit needs a new
  // one.
  Factory<Common::IAssetProvider> _makeAssets;
  Ref<Common::AudioManager> _audio;
  Ref<Common::IAssetProvider> _assets;  // while the board is open
  // Cancelled on closing, which reaches the loads and delays still under way.
  CancellationSource _closed;
};

/// The board's music, from its beginning at each visit.
class DiceQuestMusicController : public Controller<> {
 public:
  // Starting and stopping must use the same channel name, or the fade at the end would miss the
  // music.
  static constexpr auto DiceQuestMusicAudioChannelName = "DiceQuestMusicAudioChannel";
  DiceQuestMusicController(Ref<Common::IAssetProvider> assets, Ref<Common::AudioManager> audio)
      : _assets(std::move(assets)), _audio(std::move(audio)) {}

 private:
  Task<> OnInitialize(CancellationToken token) override;
  // Returns at once and doesn't wait for the music, which goes on until OnStop.
  Task<> Running(CancellationToken token) override;
  Task<> OnStop(bool isForced) override;

  Ref<Common::IAssetProvider> _assets;
  Ref<Common::AudioManager> _audio;
  // Set by OnInitialize and read by Running, so loading has to be finished before the music can
  // start.
  Ref<const Common::AudioConfig> _theme;
};

}  // namespace Features::DiceQuest
