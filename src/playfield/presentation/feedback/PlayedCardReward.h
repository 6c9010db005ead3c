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
  ShowPlayedCardRewardViewSystem(Ref<PlayFieldContext> playField, Ref<PlayfieldCanvas> canvas,
                                 Ref<Common::IAssetProvider> assets,
                                 Ref<Common::ITransactionAnimationController> meters,
                                 Ref<Common::PrefabsPool<CreditsTextView>> pool);

 protected:
  Task<> OnInitialize(CancellationToken token) override;
  bool Filter(PlayFieldEntity& card) override;
  void Execute(Common::Ecs::EntitySpan<PlayFieldEntity> cards) override;

 private:
  Task<> ShowScore(int score, glm::vec3 place, int depth);

  Ref<PlayfieldCanvas> _canvas;
  Ref<Common::IAssetProvider> _assets;
  Ref<Common::ITransactionAnimationController> _meters;
  Ref<Common::PrefabsPool<CreditsTextView>> _pool;
  Ref<Common::PrefabsPool<CreditsTextView>::PrefabPoolReference> _texts;
};

}  // namespace Features::Playfield::Views
