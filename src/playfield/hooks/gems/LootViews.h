#pragma once
#include "common/data/GameModes.h"
#include "common/finance/meters/TransactionMeter.h"
#include "engine/motion/Animator.h"
#include "engine/particles/ParticleSystem.h"
#include "engine/text/Text.h"
#include "engine/ui/Image.h"
#include "presentation/audio/AudioComponents.h"
#include "presentation/graphics/ParticleMoving.h"

namespace Features::Playfield::Views {

/// The gem on a card. It isn't seen before Show.
class LootCardView : public Engine::Component {
 public:
  /// How high it sits, from 0 to 1.
  void Initialize(float offsetRatio);
  void Show() { _animator->SetTrigger("ShowGem"); }
  void Hide() { Owner().SetActive(false); }
  static void Describe(Fields<LootCardView>& f);

 private:
  Engine::Link<Engine::Node> _viewTransform;
  Engine::Link<Engine::Animator> _animator;
  float _minYOffset = -100, _maxYOffset = 100;
};

/// A played card's gem bursts, and its pieces fly to the basket.
class CollectedGemEffectView : public Engine::Component {
 public:
  static constexpr int MaxGemPartsParticles = 40;

  /// Ends when the first piece has arrived.
  Task<> PlayEffect(int particlesCount, Engine::Link<Engine::Node> target, CancellationToken token);
  Task<> WaitUntilFinished(CancellationToken token);
  static void Describe(Fields<CollectedGemEffectView>& f);

 private:
  Engine::Link<Engine::ParticleSystem> _explosion;
  Engine::Link<Common::ParticleMoving> _particleMoving;
  Engine::Link<Common::Audio> _effectAudio;
};

class GemsBasketTransactionMeter : public Common::TransactionMeter {
 public:
  Engine::Node& ParticleTarget() const override { return *_particleTarget; }
  static void Describe(Fields<GemsBasketTransactionMeter>& f);

 private:
  void SetAmount(std::int64_t amount) override;
  void Pulse() override {}
  void PlayAudio() override { _gemsIncrementAudio->Play(); }

  Engine::Link<Engine::Text> _gemsCountText;
  Engine::Link<Engine::Node> _particleTarget;
  Engine::Link<Common::Audio> _gemsIncrementAudio;
};

/// The gems in the basket. A larger pile fades in over the former one.
class GemsBasketPileAnimationView : public Engine::Component {
 public:
  void ResetPile();
  /// The largest pile only sparkles.
  void IncreasePile();
  static void Describe(Fields<GemsBasketPileAnimationView>& f);

 private:
  void ShowPile(Engine::Image& pile, int index) const;

  std::vector<Engine::Sprite> _pileSprites;  // from the smallest
  Engine::Link<Engine::Animator> _gemsPileAnimator;
  Engine::Link<Engine::ParticleSystem> _gemsBasketEffect;
  Engine::Link<Engine::Image> _mainPile, _fadeOutPile;
  int _currentPileSpriteIndex = -1;  // empty
};

/// Counts the gems collected in this level.
class GemsBasketView : public Engine::Component {
 public:
  Engine::Node& ParticleTarget() const { return _gemsBasketTransactionMeter->ParticleTarget(); }
  /// Empty, in the look of the mode.
  void Show(Common::GamePriceMode mode);
  void AddGems(int gems) { _gemsBasketTransactionMeter->AddAmount({.PlayAudio = true}, gems); }
  void IncreasePile() { _gemsBasketPileAnimationView->IncreasePile(); }
  static void Describe(Fields<GemsBasketView>& f);

 private:
  Engine::Link<Engine::Image> _basketBottom;
  std::map<Common::GamePriceMode, Engine::Sprite> _bottomSprites;
  Engine::Link<GemsBasketTransactionMeter> _gemsBasketTransactionMeter;
  Engine::Link<GemsBasketPileAnimationView> _gemsBasketPileAnimationView;
};

}  // namespace Features::Playfield::Views
