#pragma once
#include <map>

#include "assets/provider/IAssetProvider.h"
#include "common/data/GameModes.h"
#include "ecs/PlayField.h"
#include "engine/graphics/Sprite.h"
#include "framework/systems/EcsNames.h"
#include "playfield/data/Cards.h"

namespace Common {
template <class T>
class IOptionsMonitor;
}
namespace Features::Map::Data::LevelCost {
struct LevelCostByMode;
}

// Which sprites a card shows.

namespace Features::Playfield {

namespace Utils {
/// The key of a back's sprite. Types without a back of their own have the default one.
std::string GetBackCardName(Data::Cards::CardBackType type, Common::GamePriceMode mode);
}  // namespace Utils

namespace Views {

class SetFrontCardImageSystem : public ReactiveEcsSystemController<PlayFieldEntity> {
 public:
  SetFrontCardImageSystem(Ref<PlayFieldContext> playField, Ref<Common::IAssetProvider> assets);

 protected:
  Task<> OnInitialize(CancellationToken token) override;
  bool Filter(PlayFieldEntity& card) override;
  void Execute(EntitySpan<PlayFieldEntity> cards) override;

 private:
  Task<> UpdateFace(PlayFieldEntity& card);
  /// The name doesn't contain that of the atlas.
  Task<Engine::Sprite> GetSprite(std::string name);

  Ref<Common::IAssetProvider> _assets;
  std::map<std::string, Engine::Sprite> _sprites;
  std::map<int, int> _updates;  // by card: how many have begun. The newest one wins
};

class SetBackCardImageSystem : public ReactiveEcsSystemController<PlayFieldEntity> {
 public:
  SetBackCardImageSystem(Ref<PlayFieldContext> playField, Ref<Common::IAssetProvider> assets,
                         Ref<Common::IOptionsMonitor<Map::Data::LevelCost::LevelCostByMode>> costs);

 protected:
  Task<> OnInitialize(CancellationToken token) override;
  bool Filter(PlayFieldEntity& card) override;
  void Execute(EntitySpan<PlayFieldEntity> cards) override;

 private:
  Task<> UpdateBack(PlayFieldEntity& card);

  Ref<Common::IAssetProvider> _assets;
  Common::GamePriceMode _mode;
};
}  // namespace Views

}  // namespace Features::Playfield
