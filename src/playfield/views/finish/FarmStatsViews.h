#pragma once
#include "common/data/GameModes.h"
#include "engine/motion/Animator.h"
#include "engine/particles/ParticleSystem.h"
#include "engine/text/Text.h"
#include "engine/ui/Image.h"
#include "playfield/views/finish/LevelStatsViews.h"

namespace Common {
class DecoCurrencyMeterParticles;
}

// What a level with gem cards has earned.

namespace Features::Playfield::Views::FinishLevel {

/// A cloth for the level's price mode, and smaller ones behind it for the modes below.
class ModeProgressView : public Engine::Component {
 public:
  void SetModeProgress(Common::GamePriceMode gamePriceMode);
  static void Describe(Fields<ModeProgressView>& f);

 private:
  std::vector<Engine::Link<Engine::Image>> _modeImages;
  // The looks of each image: for its own mode, for the next one above, and so on.
  std::vector<Engine::Sprite> _mode1Sprites, _mode2Sprites, _mode3Sprites;
};

/// A wheel of amounts of the deco store's currency. It comes to rest on its first sector.
class FinishLevelSpinMachineView : public Engine::Component {
 public:
  /// Fails with ArgumentOutOfRange when the selected value is not among the rewards.
  void SetUpSpinMachine(const std::vector<int>& rewards, int selectedValue, const Engine::Sprite& icon,
                        Common::GamePriceMode mode);
  Task<> AnimateSpinMachine(CancellationToken token);
  void FinishAnimationImmediately() { _animator->Rebind(); }
  static void Describe(Fields<FinishLevelSpinMachineView>& f);

 private:
  struct Sector {
    Engine::Link<Engine::Text> Text;
    Engine::Link<Engine::Node> Highlight;  ///< of the largest amount
    Engine::Link<Engine::Image> Icon;
    static void Describe(Fields<Sector>& f);
  };

  std::vector<Sector> _wheelSectors;
  Engine::Link<Engine::Animator> _animator;
  Engine::Link<Engine::Image> _backgroundImage, _glassImage;
  std::vector<Engine::Sprite> _modeBackgroundImages, _modeGlassesImages;
};

/// Counts credits and gems; after a win the numbers sparkle meanwhile.
class FinishLevelStatsFarmView : public FinishLevelStatsBaseView {
 public:
  struct AnimationConfig {
    float GemsPromotionAnimationDuration = 0.42f;               ///< seconds
    float ShowStatsImmediatelyAnimationMillisecDuration = 500;  ///< for the final sums, when the player has gone on
    static void Describe(Fields<AnimationConfig>& f);
  };
  const AnimationConfig& AnimationFarmConfig() const { return _animationFarmConfig; }

  Engine::Node& CollectedGems() const { return _gemsCollectedValueText->Owner(); }
  void SetUpWonTextVisibility(bool isVisible);
  void StopWonParticles() { _wonTextParticles->Stop(); }
  /// None hides it.
  void SetupModeProgress(std::optional<Common::GamePriceMode> mode);

  /// The machine stays hidden until it spins.
  void SetUpSpinMachine(const std::vector<int>& rewards, const Engine::Sprite& decoCurrencyIcon,
                        Common::GamePriceMode mode);
  Task<> AnimateSpinMachine(bool isBigWin, CancellationToken token);
  void FinishSpinMachineAnimationImmediately();
  /// The token is cancelled when the first particles have landed.
  CancellationToken SpawnSpinMachineParticlesWithCancel(Engine::Node& particleTarget);

  Task<> AnimateCredits();
  Task<> AnimateDoubleCredits() override;
  Task<> AnimateGems();
  Task<> AnimateGemsPromotion();
  void TryShowGemsPromotion(bool isAnimated);
  void SetStatsImmediately() override;
  static void Describe(Fields<FinishLevelStatsFarmView>& f);

 private:
  void SetStats(const Data::FinishLevelStats& targetStats) override;
  void InitializeInner() override;
  Task<> CountSparkling(Engine::Link<Engine::Text> text, Engine::Link<Engine::ParticleSystem> sparkles, int from,
                        int to);
  Task<> CountOn(Engine::Link<Engine::Text> text, int from, int more);

  Engine::Link<Engine::Node> _youWonTextObject, _decoCurrencyBigWonParticleAnimation;
  Engine::Link<Engine::Text> _gemsCollectedValueText, _creditsCollectedValueText;
  Engine::Link<FinishLevelDoubleCurrencyView> _gemsPromotion;
  Engine::Link<Common::Audio> _incrementAudio;
  Engine::Link<ModeProgressView> _modeProgressView;
  Engine::Link<FinishLevelSpinMachineView> _finishLevelSpinMachineView;
  Engine::Link<Engine::ParticleSystem> _wonTextParticles, _creditTextParticles, _gemTextParticles;
  Engine::Link<Common::DecoCurrencyMeterParticles> _decoCurrencyMeterParticles;
  AnimationConfig _animationFarmConfig;
  bool _isWon = false;
};

}  // namespace Features::Playfield::Views::FinishLevel
