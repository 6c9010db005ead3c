#pragma once
#include "common/finance/FinanceProcessor.h"
#include "common/player/repositories/IRepository.h"
#include "ecs/PlayField.h"
#include "framework/systems/EcsNames.h"

namespace Common {
struct CropDataPart;
struct UnmappedPlayerDataPart;
}  // namespace Common
namespace Features::Playfield::Data {
struct StartLevelConfig;
}

// A wild card waits in a holder in the corner. The player buys it onto the tray, and the next one takes its place.

namespace Features::Playfield::Cards::CornerWild {

/// The card in the holder is the first of this group: one that an undo has brought back stands behind it until it goes.
inline constexpr auto kInHolder = PlayFieldMatcher::AllOf(PlayFieldMatcher::CornerWildCard)
                                      .NoneOf(PlayFieldMatcher::PlayedCard, PlayFieldMatcher::UndoMove);

class CreateCornerWildCardSystem : public EcsSystemController, public IInitializeSystem, public IExecuteSystem {
 public:
  explicit CreateCornerWildCardSystem(Ref<PlayFieldContext> playField)
      : _playField(std::move(playField)), _inHolder(_playField->GetGroup(kInHolder)) {}
  void Initialize() override { Execute(); }
  void Execute() override;

 private:
  Ref<PlayFieldContext> _playField;
  PlayFieldGroup _inHolder;
};

/// Takes the price and plays the card. A player who can't pay is led to the store.
class UseCornerWildCardSystem : public EcsSystemController, public IExecuteSystem {
 public:
  struct Needs {
    Ref<PlayFieldContext> PlayField;
    Ref<Common::IFinanceProcessor> Finance;
    Ref<Common::IRepository<Common::UnmappedPlayerDataPart>> Player;
    Ref<Common::IRepository<Common::CropDataPart>> Crops;
    Ref<Data::StartLevelConfig> Config;
  };
  explicit UseCornerWildCardSystem(Needs needs);
  void Execute() override;

 private:
  void TryUseCornerWildCard();
  void CountPayment(const Common::IPrice& price);

  Needs _use;
  PlayFieldGroup _inHolder, _stack;
};

class UpdateUsedCornerWildCardCountSystem : public ReactiveEcsSystemController<PlayFieldEntity> {
 public:
  explicit UpdateUsedCornerWildCardCountSystem(Ref<PlayFieldContext> playField);

 protected:
  void Execute(EntitySpan<PlayFieldEntity> cards) override;

 private:
  Ref<PlayFieldContext> _playField;
  PlayFieldGroup _played;
};

/// A card that was taken back goes once it has flown home: the holder has its successor.
class CleanupCornerWildCardAfterUndoSystem : public ReactiveEcsSystemController<PlayFieldEntity> {
 public:
  explicit CleanupCornerWildCardAfterUndoSystem(Ref<PlayFieldContext> playField);

 protected:
  bool Filter(PlayFieldEntity& card) override;
  void Execute(EntitySpan<PlayFieldEntity> cards) override;
};

}  // namespace Features::Playfield::Cards::CornerWild
