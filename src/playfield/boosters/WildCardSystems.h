#pragma once
#include "ecs/PlayField.h"
#include "framework/systems/EcsNames.h"

namespace Common {
class IFinanceProcessor;
}

// A wild card on the board plays itself once it lies free. A wild card on the tray can't take it: then it flies on into
// the corner and the player keeps it.

namespace Features::Playfield::Cards::WildCard {

class RequestAutoplayForPlayfieldWildCardsSystem : public EcsSystemController, public IExecuteSystem {
 public:
  explicit RequestAutoplayForPlayfieldWildCardsSystem(Ref<PlayFieldContext> playField);
  void Execute() override;

 private:
  Ref<PlayFieldContext> _playField;
  PlayFieldGroup _free;
};

class ProcessPlayWildCardToTrayToCornerSystem : public EcsSystemController, public IExecuteSystem {
 public:
  explicit ProcessPlayWildCardToTrayToCornerSystem(Ref<PlayFieldContext> playField);
  void Execute() override;

 private:
  PlayFieldGroup _requested;
};

/// Among the systems that show a level, so that simulated games grant nothing.
class ProcessAddingFreeWildCardRewardSystem : public EcsSystemController, public IExecuteSystem {
 public:
  ProcessAddingFreeWildCardRewardSystem(Ref<PlayFieldContext> playField, Ref<Common::IFinanceProcessor> finance);
  void Execute() override;

 private:
  Ref<PlayFieldContext> _playField;
  Ref<Common::IFinanceProcessor> _finance;
  PlayFieldGroup _leaving;
};

}  // namespace Features::Playfield::Cards::WildCard
