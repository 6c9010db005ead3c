#pragma once
#include "ecs/PlayField.h"
#include "framework/systems/EcsNames.h"

// A rope ties two cards: neither can be played before both lie free, and the one that is played pulls the other along.
// The rope is an entity of its own.

namespace Features::Playfield {
namespace Data {
struct LevelPropertyBase;
}

namespace Ropes {

/// The card at the other end of this card's rope.
PlayFieldEntity& PartnerOf(const PlayFieldContext& playField, const PlayFieldEntity& card);
/// The two cards of a rope, in the order of the deal.
std::array<PlayFieldEntity*, 2> CardsOf(const PlayFieldContext& playField, const PlayFieldEntity& rope);

/// A card that names itself or no card of the board stays untied.
class InitializeRopesConnectCardsSystem : public EcsSystemController, public IInitializeSystem {
 public:
  InitializeRopesConnectCardsSystem(Ref<PlayFieldContext> playField, Ref<Data::LevelPropertyBase> deal);
  void Initialize() override;

 private:
  Ref<PlayFieldContext> _playField;
  Ref<Data::LevelPropertyBase> _deal;
  PlayFieldGroup _board;
};

/// Tied cards can't fly in one by one. A scrolling board keeps its own deal.
class SetRopesUnfoldCardTypeSystem : public EcsSystemController, public IInitializeSystem {
 public:
  SetRopesUnfoldCardTypeSystem(Ref<PlayFieldContext> playField, Ref<Data::LevelPropertyBase> deal)
      : _playField(std::move(playField)), _deal(std::move(deal)) {}
  void Initialize() override;

 private:
  Ref<PlayFieldContext> _playField;
  Ref<Data::LevelPropertyBase> _deal;
};

/// A waiting card is played only as the follower of its partner.
class RemovePlayCardRequestForRopesWaitingCardsSystem : public EcsSystemController, public IExecuteSystem {
 public:
  explicit RemovePlayCardRequestForRopesWaitingCardsSystem(Ref<PlayFieldContext> playField);
  void Execute() override;

 private:
  Ref<PlayFieldContext> _playField;
  PlayFieldGroup _requested;
};

/// A card is held while its partner is covered, or held by anything but the rope.
class CheckRopesConnectedCardsPlayabilitySystem : public EcsSystemController,
                                                  public IInitializeSystem,
                                                  public IExecuteSystem {
 public:
  explicit CheckRopesConnectedCardsPlayabilitySystem(Ref<PlayFieldContext> playField);
  void Initialize() override { Execute(); }
  void Execute() override;

 private:
  Ref<PlayFieldContext> _playField;
  PlayFieldGroup _ropes;
};

class RequestAutoplayForConnectedCardsSystem : public ReactiveEcsSystemController<PlayFieldEntity> {
 public:
  explicit RequestAutoplayForConnectedCardsSystem(Ref<PlayFieldContext> playField);

 protected:
  bool Filter(PlayFieldEntity& card) override { return card.hasConnectedCardId() && !card.isPlayedByWindmillCard(); }
  void Execute(EntitySpan<PlayFieldEntity> cards) override;

 private:
  Ref<PlayFieldContext> _playField;
};

}  // namespace Ropes
}  // namespace Features::Playfield
