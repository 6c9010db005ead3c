#pragma once
#include "base/Random.h"
#include "common/finance/FinanceProcessor.h"
#include "common/options/Options.h"
#include "common/player/records/PlayerData.h"
#include "common/player/repositories/HeldRecord.h"
#include "ecs/ContextsExtensions.h"
#include "ecs/components/Cards.h"
#include "ecs/components/Infrastructure.h"
#include "framework/controllers/TestTree.h"
#include "framework/systems/EcsInstaller.h"
#include "framework/systems/ManualRunEcsSystemsController.h"
#include "playfield/core/CoreSystems.h"
#include "playfield/core/PlayfieldSystemsOrder.h"
#include "playfield/data/LevelCostByMode.h"
#include "playfield/data/LevelProperty.h"
#include "playfield/data/StarLogicConfiguration.h"
#include "playfield/data/StartLevelConfig.h"

namespace Features::Playfield {

using Common::HeldRecord;

/// For tests: pays for everything and remembers what it was to grant.
struct OpenPurse : Object, Common::IFinanceProcessor {
  std::map<Common::RewardSkuId, int> Granted;
  bool IsEnough(const Common::IPrice&) const override { return true; }
  Subscription SubscribeEnoughChanged(Ref<const Common::IPrice>, std::function<void(bool)>) override { return {}; }
  bool Process(Ref<Common::IPrice>, const Common::SkuChangeInfo&, bool) override { return true; }
  bool Process(Ref<Common::IReward> reward, const Common::SkuChangeInfo&, bool) override {
    if (auto* amount = dynamic_cast<Common::ITransactionWithAmount*>(reward.get())) {
      Granted[reward->Kind] += amount->Amount;
    }
    return true;
  }
};

/// For tests: a level in play without anything to see. Its stack lies as PrepareLevel leaves it.
class LevelFixture {
 public:
  using Feature = EcsFeatures::PlayfieldFeature;
  using StarRules = Data::Stars::StarLogicConfiguration;
  using LevelCosts = Map::Data::LevelCost::LevelCostByMode;

  /// Add what the features need to Services, then Start.
  explicit LevelFixture(Data::LevelPropertyBase deal)
      : Deal(std::make_shared<Data::LevelPropertyBase>(std::move(deal))) {
    Services->Bind<Data::LevelPropertyBase>(Deal);
    Services->Bind<Random>(std::make_shared<Random>(1)).As<IRandom>();
    Services->Bind<Data::StartLevelConfig>(Config);
    Services->Bind<OpenPurse>(Purse).As<Common::IFinanceProcessor>();
    Services->Bind<HeldRecord<Common::ITutorialDataPart>>(Lessons).As<Common::IRepository<Common::ITutorialDataPart>>();
    auto options = std::make_shared<Common::OptionsRoot>();
    Rules->RegisterInRoot(*options);
    Costs->RegisterInRoot(*options);
    Services->Bind<Common::OptionsRoot>(std::move(options));
    Common::Ecs::Installer::InstallEcs(*Services);
    Installers::InstallCoreSystems(*Services);
  }

  /// Runs the rules of these features, and further systems after them.
  LevelFixture& Start(std::initializer_list<Feature> features = {Feature::CoreFeature},
                      const std::vector<SystemType>& more = {}) {
    auto systems = OnlyFeatures(PlayfieldSystemsOrder::Logical(), EcsFeatures::GetFeatures(features));
    systems.insert(systems.end(), more.begin(), more.end());
    return Start({std::make_shared<Common::Ecs::CustomEcsFeatureSetup>(std::move(systems))});
  }
  LevelFixture& Start(std::vector<Ref<Common::Ecs::EcsFeatureSetup>> setups) {
    _runner = _tree.Children().Create(Factory<Common::Ecs::ManualRunEcsSystemsController>(Services->weak_from_this()));
    RunToEnd(_runner->Initialize(std::move(setups)));
    _runner->SetEnableAll();
    Tick();
    return *this;
  }

  /// Plays the deal anew, as it is by now.
  void Restart() {
    _runner->SetDisableAll();
    _runner->SetEnableAll();
    Tick();
  }

  void Tick() { _runner->Tick(); }
  void Tap(PlayFieldEntity& card) {
    card.isTap(true);
    Tick();
  }
  void Draw() {
    World().isRequiredNextStackCard(true);
    Tick();
  }

  template <class T>
  T& System() {
    return *_runner->GetSystemController<T>();
  }
  PlayFieldContext& World() { return *_runner->Contexts().PlayField; }
  /// The index is the card's place in the deal.
  PlayFieldEntity& BoardCard(int index) { return *GetEntityWithId(World(), index); }
  PlayFieldEntity& StackCard(int index) {
    for (auto& card : World().GetGroup(PlayFieldMatcher::StackCard)) {
      if (index-- == 0) return card;
    }
    throw InvalidOperation("There are too few stack cards.");
  }
  PlayFieldEntity& Tray() { return *World().trayCardEntity(); }

  const Ref<Container> Services = std::make_shared<Container>();
  const Ref<Data::LevelPropertyBase> Deal;
  const Ref<Data::StartLevelConfig> Config = std::make_shared<Data::StartLevelConfig>();
  const Ref<HeldRecord<Common::ITutorialDataPart>> Lessons = std::make_shared<HeldRecord<Common::ITutorialDataPart>>();
  const Ref<OpenPurse> Purse = std::make_shared<OpenPurse>();
  const Ref<Common::OptionsProvider<StarRules>> Rules =
      std::make_shared<Common::OptionsProvider<StarRules>>(StarRules::Default());
  /// Starting the level cost 4000 credits, winning may bring 5000.
  const Ref<Common::OptionsProvider<LevelCosts>> Costs =
      std::make_shared<Common::OptionsProvider<LevelCosts>>(LevelCosts{.LevelStartCost = 4000, .LevelWonReward = 5000});

 private:
  TestTree _tree;
  Ref<Common::Ecs::ManualRunEcsSystemsController> _runner;
};

/// A classic card of clubs.
inline Data::Cards::CardProperty MakeCard(Data::Cards::CardFaceType face, glm::vec2 position = {0, 0}) {
  Data::Cards::CardProperty card;
  card.CardFace = face;
  card.CardSuit = Data::Cards::CardSuitType::CLUBS;
  card.Position = position;
  return card;
}

}  // namespace Features::Playfield
