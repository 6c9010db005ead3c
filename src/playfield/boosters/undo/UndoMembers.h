#pragma once
#include "ecs/PlayField.h"
#include "framework/systems/EcsNames.h"

// A rule sets RequestCreateUndoStep on an entity before it changes it. Each member hears of that at once, and records
// the entities of its own kind.

namespace Features::Playfield {

namespace Undo::AddUndoStep {

/// Hands each request to all members, in the order of their systems. The flag is off the entity by then.
struct UndoRequests : Object {
  Event<PlayFieldEntity&> Raised;
};

class UndoMember : public EcsSystemController, public IInitializeSystem, public ITearDownSystem {
 public:
  struct MemberNeeds {
    Ref<PlayFieldContext> PlayField;
    Ref<UndoRequests> Requests;
  };
  explicit UndoMember(MemberNeeds needs) : _use(std::move(needs)) {}
  void Initialize() override;
  void TearDown() override { _requested.Dispose(); }

 protected:
  /// Does nothing for an entity of another kind.
  virtual void Record(PlayFieldEntity& entity) = 0;
  /// False for a change that is made by an undo or by the intro.
  bool IsMove(const PlayFieldEntity& entity) const;
  PlayFieldContext& World() const { return *_use.PlayField; }

 private:
  MemberNeeds _use;
  Subscription _requested;
};

/// A card on its way from the board or the corner to the tray.
class SetUndoStepToPlayedCardSystem : public UndoMember {
  using UndoMember::UndoMember;
  void Record(PlayFieldEntity& entity) override;
};
/// The progress of a challenge.
class SetUndoStepToGoldenGladeSystem : public UndoMember {
  using UndoMember::UndoMember;
  void Record(PlayFieldEntity& entity) override;
};
/// A card that is drawn.
class SetUndoStepToStackCardSystem : public UndoMember {
  using UndoMember::UndoMember;
  void Record(PlayFieldEntity& entity) override;
};
/// A card that the windmill blows away.
class SetUndoStepToPlayedByWindmillCardSystem : public UndoMember {
  using UndoMember::UndoMember;
  void Record(PlayFieldEntity& entity) override;
};
/// A windmill card that is drawn.
class SetUndoStepToWindmillStackCardSystem : public UndoMember {
  using UndoMember::UndoMember;
  void Record(PlayFieldEntity& entity) override;
};
class SetUndoStepToAddNCardSystem : public UndoMember {
  using UndoMember::UndoMember;
  void Record(PlayFieldEntity& entity) override;
};
/// The entity that the cards of a streak's reward belong to.
class SetUndoStepToStreakCardSystem : public UndoMember {
  using UndoMember::UndoMember;
  void Record(PlayFieldEntity& entity) override;
};
/// A card that joins the stack.
class SetUndoStepToExtraStackCardSystem : public UndoMember {
  using UndoMember::UndoMember;
  void Record(PlayFieldEntity& entity) override;
};
class SetUndoComponentToBombCountDownSystem : public UndoMember {
  using UndoMember::UndoMember;
  void Record(PlayFieldEntity& entity) override;
};
class SetUndoStepToBlockCardSystem : public UndoMember {
  using UndoMember::UndoMember;
  void Record(PlayFieldEntity& entity) override;
};
class SetUndoComponentBonesCollectedCountSystem : public UndoMember {
  using UndoMember::UndoMember;
  void Record(PlayFieldEntity& entity) override;
};
/// A wild card of the board that becomes a free wild.
class SetUndoStepToWildCardToTrayToCornerSystem : public UndoMember {
  using UndoMember::UndoMember;
  void Record(PlayFieldEntity& entity) override;
};
/// A drawn card keeps the face that the helping hand gave it.
class SetUndoStepToHelpingHandSystem : public UndoMember {
  using UndoMember::UndoMember;
  void Record(PlayFieldEntity& entity) override;
};
class SetUndoStepToCodeBreakerSystem : public UndoMember {
  using UndoMember::UndoMember;
  void Record(PlayFieldEntity& entity) override;
};
class SetUndoStepToFrogSystem : public UndoMember {
  using UndoMember::UndoMember;
  void Record(PlayFieldEntity& entity) override;
};
class SetUndoStepToLilyCardSystem : public UndoMember {
  using UndoMember::UndoMember;
  void Record(PlayFieldEntity& entity) override;
};

/// When a wild card is played and only reflection cards lie open, they change by themselves: that belongs to its step.
class SetUndoStepToWildAutoReflectionSystem : public ReactiveEcsSystemController<PlayFieldEntity> {
 public:
  explicit SetUndoStepToWildAutoReflectionSystem(Ref<PlayFieldContext> playField);

 protected:
  bool Filter(PlayFieldEntity& card) override { return card.hasPlayedCard() && !card.hasUndoMove(); }
  void Execute(EntitySpan<PlayFieldEntity> cards) override;

 private:
  Ref<PlayFieldContext> _playField;
  PlayFieldGroup _open, _openReflections;
};

}  // namespace Undo::AddUndoStep

namespace Mouse {
class SetUndoStepToCheeseCardSystem : public Undo::AddUndoStep::UndoMember {
  using UndoMember::UndoMember;
  void Record(PlayFieldEntity& entity) override;
};
}  // namespace Mouse

}  // namespace Features::Playfield
