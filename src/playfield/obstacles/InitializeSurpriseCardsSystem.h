#pragma once
#include "base/Random.h"
#include "common/player/records/PlayerData.h"
#include "common/player/repositories/IRepository.h"
#include "framework/systems/EcsNames.h"
#include "playfield/data/LevelProperty.h"

namespace Features::Playfield::Surprise {

/// Turns each surprise card of the deal into a card of another kind, before the board is set up. Kinds that the player
/// has not been taught are not drawn.
class InitializeSurpriseCardsSystem : public EcsSystemController, public IInitializeSystem {
 public:
  InitializeSurpriseCardsSystem(Ref<Data::LevelPropertyBase> deal, Ref<IRandom> random,
                                Ref<Common::IRepository<Common::ITutorialDataPart>> tutorials);
  void Initialize() override;

 private:
  void DrawOutcome(Data::Cards::CardProperty& card, bool isPositive);
  void DrawDetails(Data::Cards::CardProperty& card);
  Data::Surprise::SurpriseCards Limits() const {
    return _deal->SurpriseCards.value_or(Data::Surprise::SurpriseCards());
  }

  Ref<Data::LevelPropertyBase> _deal;
  Ref<IRandom> _random;
  bool _knowsColorCards, _knowsReflection;
};

}  // namespace Features::Playfield::Surprise
