#pragma once
#include "base/Event.h"
#include "base/Task.h"
#include "common/player/records/CropRecords.h"
#include "engine/graphics/Sprite.h"
#include "engine/input/Pointer.h"
#include "engine/scene/Component.h"
#include "playfield/data/LevelProperty.h"

namespace Engine {
class Animator;
class SpriteRenderer;
class Text;
}  // namespace Engine

namespace Features::GoldenGlade {

struct DifficultyIconContainer {
  Playfield::Data::GladeDifficultyType DifficultyType{};
  Engine::Sprite DifficultyIcon;
  static void Describe(Fields<DifficultyIconContainer>& f);
};

/// The slot of one level on a pyramid. It reports taps whatever it shows.
class GladeChallengeView : public Engine::Component, public Engine::IPointerClick {
 public:
  enum class Look { Locked, Active, Completed };

  Event<const Common::CropGladeIndex&> OnChallengeClickEvent;
  Common::CropGladeIndex CropGladeIndex{-1, -1};

  /// The open slots of a row wear a ring until the row is completed.
  void SetLook(Look look, bool isRowCompleted = false);
  virtual void SetChallengeNumber(int number) { SetText(std::to_string(number)); }
  void SetNumberOfStars(int stars);
  void SetChallengeDifficulty(Playfield::Data::GladeDifficultyType difficulty);
  void SetGoldenGlowEffectActive(bool isActive) { _glow->SetActive(isActive); }

  // Each leaves the slot with the look that it has moved to.
  Task<> PlayChallengeFinishedAnimation(CancellationToken token);
  Task<> PlayRemoveLockAnimationWithDelay(double seconds, CancellationToken token);
  Task<> PlayFromLockToActiveAnimation(CancellationToken token);
  Task<> PlayHideSelectedRowAnimation(CancellationToken token);
  Task<> PlayShowGoldenSlotGlowEffect(CancellationToken token);

  void OnPointerClick(Engine::PointerEvent&) override { OnChallengeClickEvent(CropGladeIndex); }
  static void Describe(Fields<GladeChallengeView>& f);

 protected:
  void SetText(const std::string& text);

 private:
  Engine::Link<Engine::Node> _glow, _ring, _challengeCompleted, _challengeActive, _challengeLock;
  std::vector<Engine::Link<Engine::Text>> _numberFieldArray;
  std::vector<Engine::Link<Engine::SpriteRenderer>> _challengeStars;
  Engine::Link<Engine::SpriteRenderer> _difficultyIcon;
  std::vector<DifficultyIconContainer> _difficultyIconContainer;
  Engine::Link<Engine::Animator> _animator;
};

/// The top slot: it has the crop's name in place of a number.
class GladeGoldenChallengeView : public GladeChallengeView {
 public:
  void SetChallengeNumber(int) override {}
  void SetCropName(const std::string& name);
  static void Describe(Fields<GladeGoldenChallengeView>& f) { f.Base<GladeChallengeView>(); }
};

}  // namespace Features::GoldenGlade
