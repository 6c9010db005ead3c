#pragma once
#include "assets/pools/PrefabsPool.h"
#include "assets/provider/IAssetProvider.h"
#include "ecs/PlayField.h"
#include "framework/systems/ReactiveEcsSystemController.h"

namespace Common {
class ITransactionAnimationController;
}

namespace Features::Playfield::Views {
class CreditsTextView;
class PlayfieldCanvas;

/// What a played card brings rises from it as it leaves the board, and is counted by the meter.
class ShowPlayedCardRewardViewSystem
    : public Common::Ecs::Systems::Infrastructure::ReactiveEcsSystemController<PlayFieldEntity> {
 public:
  struct Needs {
    Ref<PlayFieldContext> PlayField;
    Ref<PlayfieldCanvas> Canvas;
    Ref<Common::IAssetProvider> Assets;
    Ref<Common::ITransactionAnimationController> Meters;
    Ref<Common::PrefabsPool<CreditsTextView>> Pool;
  };
  explicit ShowPlayedCardRewardViewSystem(Needs needs);

 protected:
  Task<> OnInitialize(CancellationToken token) override;
  bool Filter(PlayFieldEntity& card) override;
  void Execute(Common::Ecs::EntitySpan<PlayFieldEntity> cards) override;

 private:
  Task<> ShowScore(int score, glm::vec3 place, int depth);

  Needs _use;
  Ref<Common::PrefabsPool<CreditsTextView>::PrefabPoolReference> _texts;
};

}  // namespace Features::Playfield::Views
