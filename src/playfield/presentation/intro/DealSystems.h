#pragma once
#include "playfield/presentation/audio/LevelSound.h"
#include "playfield/presentation/intro/UnfoldSystems.h"

class IRandom;
namespace Features::Playfield::Data {
struct LevelPropertyBase;
}

// The cards fly in and turn over.

namespace Features::Playfield {

namespace Extensions {
/// Puts a card on the board at once; angles in radians.
void PutCardToPlayfieldAndUpdateEntity(PlayFieldEntity& card, float x, float y, float z);
/// Face down, but for cards that always show their front.
void DealCardToPlayfieldWithoutAnimation(PlayFieldEntity& card);
/// Open cards face up as well.
void DealAndUnfoldCardToPlayfieldWithoutAnimation(PlayFieldEntity& card);
/// The same for the cards on the upper pages of a ladder, which no deal shows.
void DealCardsOutOfView(PlayFieldContext& playField);
}  // namespace Extensions

namespace Unfold {
/// A step with a sound of its own.
class SoundingStepSystem : public UnfoldStepSystem {
 protected:
  SoundingStepSystem(Ref<PlayFieldContext> playField, std::vector<PlayFieldUnfoldState> steps, Ref<LevelSound> sound);
  Task<> OnInitialize(CancellationToken token) override;
  void PlaySound() { _sound->Play(DisposeCancellation()); }
  void FadeOutSound() { _sound->FadeOut(); }

 private:
  Ref<LevelSound> _sound;
};

struct DealNeeds {
  Ref<PlayFieldContext> PlayField;
  Ref<Data::LevelPropertyBase> Level;
  Ref<Common::IAssetProvider> Assets;
  Ref<Common::AudioManager> Audio;
};

/// The cards of the board fly in from above.
class DealPlayfieldCardViewSystem : public SoundingStepSystem {
 public:
  explicit DealPlayfieldCardViewSystem(DealNeeds needs);

 protected:
  Task<> Perform(CancellationToken token) override;

 private:
  Task<> DealVisibleCards(CancellationToken token);
  Task<> FlyCard(PlayFieldEntity& card);
  /// Those that the screen doesn't show come when the others have landed.
  Task<> DealHiddenCards();

  DealNeeds _use;
  PlayFieldGroup _visible, _flying;
};

/// The stack flies in from below.
class DealStackCardViewSystem : public SoundingStepSystem {
 public:
  DealStackCardViewSystem(DealNeeds needs, Ref<Views::PlayfieldCanvas> canvas);

 protected:
  Task<> Perform(CancellationToken token) override;

 private:
  Task<> DealCards(CancellationToken token);
  Task<> FlyCard(PlayFieldEntity& card, int place, float duration);
  Task<> PlayIntroSound();

  DealNeeds _use;
  Ref<Views::PlayfieldCanvas> _canvas;
  PlayFieldGroup _dealt;
};

/// The open cards turn face up, in the order that the level chooses.
class TurnOverPlayfieldCardViewSystem : public SoundingStepSystem {
 public:
  TurnOverPlayfieldCardViewSystem(DealNeeds needs, Ref<IRandom> random);

 protected:
  Task<> Perform(CancellationToken token) override;

 private:
  Task<> TurnCard(PlayFieldEntity& card, float delay);
  Task<> RequestFront(PlayFieldEntity& card, float delay);
  Task<> PlayTurnSound(float delay);
  std::vector<PlayFieldEntity*> CardsInOrder();

  DealNeeds _use;
  Ref<IRandom> _random;
  PlayFieldGroup _cards;
  double _unfoldCardLastSoundTime = 0;
};
}  // namespace Unfold

}  // namespace Features::Playfield
