/*
 * Registers the simulated player's systems, the card generator and the simulators themselves. Each
 * simulator is built by MakeSimulator over a container of its own, whose bindings stand before
 * those of the game's container, so level, strategy, chance and money are separate for each
 * simulator. The simulator then makes its games from that container through a factory that it
 * holds.
 */
#include "playfield/simulator/SimulatorInstaller.h"

#include "common/finance/FinanceProcessor.h"
#include "common/options/Options.h"
#include "framework/systems/EcsInstaller.h"
#include "playfield/card-generator/PlayfieldCardGenerator.h"
#include "playfield/data/LevelCostByMode.h"
#include "playfield/data/LevelEndRecords.h"
#include "playfield/data/LevelProperty.h"
#include "playfield/data/PlayfieldStates.h"
#include "playfield/helping-hand/HelpingHandSettings.h"
#include "playfield/simulator/BestCardSystems.h"
#include "playfield/simulator/PlayfieldSimulatorEditor.h"
#include "playfield/simulator/PrioritySystems.h"
#include "playfield/simulator/SessionSystems.h"

namespace Features::Playfield {

using CardGenerator::ICardGenerator;
using CardGenerator::PlayfieldCardGenerator;
using Data::HelpingHand::HelpingHandSettings;
using Map::Data::LevelCost::LevelCostByMode;

namespace Simulator {
namespace {
/// Simulated games pay for everything and bring the player nothing.
struct PlayMoney : Object, Common::IFinanceProcessor {
  // Every price can be paid and every change reports success, but nothing is recorded anywhere, so
  // rewards in a simulated game never reach the real purse.
  bool IsEnough(const Common::IPrice&) const override { return true; }
  // The answer of IsEnough never changes, so there is nothing to report and the subscription is
  // empty.
  Subscription SubscribeEnoughChanged(Ref<const Common::IPrice>, std::function<void(bool)>) override { return {}; }
  bool Process(Ref<Common::IPrice>, const Common::SkuChangeInfo&, bool) override { return true; }
  bool Process(Ref<Common::IReward>, const Common::SkuChangeInfo&, bool) override { return true; }
};

/// Simulated games run on a worker thread beside the game itself: what they change is theirs alone.
template <class T>
Ref<T> MakeSimulator(InjectContext& context) {
  auto own = std::make_shared<Container>(Self(&context.In));
  // Level and strategy are single here, so the world below and the games made from this container
  // see the same objects.
  own->Bind<Data::LevelPropertyBase>().Single();
  own->Bind<SimulatorStrategy>().Single();
  // Only one number is drawn from the game's chance, as the seed. The worker then has a generator
  // to itself, and a seeded game still leads to the same simulations.
  own->Bind(std::make_shared<Random>(context.Resolve<IRandom>()->Next())).As<IRandom>();
  own->Bind<PlayfieldCardGenerator>().As<ICardGenerator>().Single();
  own->Bind(std::make_shared<HelpingHandSettings>(HelpingHandSettings::Default()));
  own->Bind<PlayMoney>().As<Common::IFinanceProcessor>().Single();
  own->Bind<Common::Ecs::EcsFeatureSetupsHolder>().Single();
  // The lambda holds the container by value, which keeps it alive as long as the world can make
  // games. Costs are read once, when the simulator is made. The record of the level's end comes
  // from the outer context, because the game reads it too.
  return std::make_shared<T>(
      SimulatorWorld{own->Resolve<Data::LevelPropertyBase>(), own->Resolve<SimulatorStrategy>(),
                     own->Resolve<ICardGenerator>(), [own] { return own->Make<PlayfieldEcsSimulator>(); },
                     context.Resolve<Common::IOptionsMonitor<LevelCostByMode>>()->CurrentValue()},
      context.Resolve<Data::LevelEndedData>());
}
}  // namespace
}  // namespace Simulator

void Installers::InstallPlayfieldSimulator(Container& container) {
  using namespace Simulator;
  using namespace Simulator::Systems;
  using namespace Simulator::Systems::PlayCard;
  using namespace Simulator::Systems::PlayCard::BestFromPriority;
  // Only promised: the strategy is bound by MakeSimulator for each simulator, or by a test.
  container.Promise<SimulatorStrategy>();
  container.Bind<Random>().As<IRandom>().Single().Fallback();  // tests and tools bring a seeded one
  container.Bind<Random, std::int32_t>().As<IRandom>();        // by seed
  container.Bind<PlayfieldCardGenerator>().As<ICardGenerator>().Single();
  // Transient, so each resolve gets a new simulator with a new container and seed.
  container.Bind<PlayfieldSimulatorBase>(&MakeSimulator<PlayfieldSimulatorBase>).Transient();
  container.Bind<PlayfieldSimulatorEditor>(&MakeSimulator<PlayfieldSimulatorEditor>).Transient();
  // A system must be bound here and also be listed in SimulatorSessionFeature::GetSystemsTypes,
  // which sets the order of play.
  Common::Ecs::Installer::BindEcsSystems<
      EmulateInTrayWildCardSystem, MockupPricesSystem, PlayAvailableReflectionCardSystem,
      Priority::UpdatePriorityForBombSystem, Priority::UpdatePriorityForScrollingSystem,
      Priority::UpdatePriorityForValueChangerAndCodeBreakerCardSystem, Priority::UpdatePriorityForSquirrelSystem,
      Priority::UpdatePriorityForFrogSystem, Priority::UpdatePriorityForBaseCardsSystem,
      Priority::CleanUpPresentSpecialPlayableCardSystem, Priority::PlayFirstPriorityCardSystem,
      PlayFirstAvailableCardSystem, PlayRandomAvailableCardSystem, UpdateBest::UpdateBestCardsByStreaksSystem,
      UpdateBest::UpdateBestCardsByOnlyDepthSystem, RemoveBestCardsByDepthSystem, RemoveBestCardsByColorSystem,
      RemoveBestCardsByNotSuicideSystem, PlayRandomFromBestCardsSystem, TryPlayNextStackCardSystem,
      Priority::CleanUpPriorityCardsSystem, CleanUpAllBestCardsSystem, CheckNoPlayableSystem,
      EndSimulationSessionSystem>(container);
}

}  // namespace Features::Playfield
