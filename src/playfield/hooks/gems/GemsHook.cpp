/*
 * Fits gem cards into the flow around a level by binding systems and parts to the container.
 * Before the level starts, the farm is asked whether loot is available, and the answer is stored
 * as HasLootCard. The meter, the lessons and the final report read that flag instead of asking
 * again, so they agree throughout the level. The proposal popup makes the same query for the level
 * type of its own request.
 */
#include "playfield/hooks/gems/GemsHook.h"

#include "engine/scene/ComponentType.h"
#include "farm/season/api/IFarmService.h"
#include "framework/states/StateMirrorEvent.h"
#include "framework/systems/EcsInstaller.h"
#include "map/level-start/popup/LevelProposalJoints.h"
#include "playfield/flow/LevelResultParts.h"
#include "playfield/hooks/gems/GemLessons.h"
#include "playfield/hooks/gems/LootViewSystems.h"
#include "playfield/requests/LevelParts.h"
#include "playfield/tutorial/PlayfieldTutorials.h"
#include "presentation/finance/GemsMeter.h"

namespace Features::Playfield::LootCard {
namespace {

// Shared by the preparer and the popup, so both judge a level type by the same rule. It holds
// repositories, not records, and fetches the data at each call; a crop or player change between
// the two is therefore seen.
struct LootAvailabilityNeeds {
  Ref<Farm::IFarmService> Farm;
  Ref<Common::IRepository<Common::ICropDataPart>> Crops;
  Ref<Common::IRepository<Common::IUnmappedPlayerDataPart>> Player;

  bool HasLoot(Common::GameLevelType level) const {
    return Farm->IsLootCardsAvailable(level, *Crops->Get(), *Player->Get());
  }
};

class LootLevelPreparer : public Object, public LevelProposal::ILevelRequestPreparer {
 public:
  explicit LootLevelPreparer(LootAvailabilityNeeds needs) : _use(std::move(needs)) {}
  void Prepare(RequestPlayfieldStatePayload& level) override {
    // The one place here where the flag is written. It has to be set before the level's parts
    // start, since LevelGemsMeter reads it while it initializes.
    level.LevelProperty->HasLootCard = _use.HasLoot(level.StartLevelConfig.LevelType);
  }

 private:
  LootAvailabilityNeeds _use;
};

/// The popup with price modes tells that a higher mode brings more gems.
class LootProposalPart : public LevelProposal::LevelProposalPart {
 public:
  explicit LootProposalPart(LootAvailabilityNeeds needs) : _use(std::move(needs)) {}

 private:
  Task<> OnInitialize(LevelProposal::ILevelProposalPopup* popup, CancellationToken) override {
    // A popup without price modes has no ModeRequest and is left as it is. The reference matters:
    // the feature is added to the popup's own content, not to a copy.
    if (auto& modes = popup->Content().ModeRequest; modes && _use.HasLoot(popup->Request().GameLevelType)) {
      modes->EnabledFeaturesList.push_back(LevelProposal::DynamicAreaFeatureType::DynamicAreaMyFarm);
    }
    return {};
  }
  Task<> Running(CancellationToken) override { return {}; }

  LootAvailabilityNeeds _use;
};

/// The meter stays hidden, at the balance of the level's start, until the window at the end counts the gems into it.
class LevelGemsMeter : public Controller<LevelRequest> {
 public:
  LevelGemsMeter(Ref<Views::PlayfieldCanvas> canvas, Factory<Common::GemsMeterController> meter)
      : _canvas(std::move(canvas)), _meter(std::move(meter)) {}

 private:
  Task<> OnInitialize(LevelRequest level, CancellationToken token) override {
    // Without the flag no meter is created at all, rather than one that stays hidden.
    if (!level->LevelProperty->HasLootCard) co_return;
    co_await Children().Run(_meter, {.NeedToLoad = true, .Parent = _canvas->GemsMeterRoot()}, {.Token = token});
  }
  Task<> Running(CancellationToken) override { return {}; }

  Ref<Views::PlayfieldCanvas> _canvas;
  Factory<Common::GemsMeterController> _meter;
};

/// Unheard in a level without gem cards.
class ShowGemsMeterWithResult : public Controller<Finish::FinishLevelStatsArgs> {
  Task<> OnInitialize(Finish::FinishLevelStatsArgs, CancellationToken) override { return {}; }
  Task<> Running(CancellationToken) override {
    // Sent without a look at HasLootCard, because the check was made when the meter was or wasn't
    // created.
    BubbleEvent(StateMirrorEvent(*this, Common::ShowGemsMeterEvent()));
    return {};
  }
};

}  // namespace

void InstallGemsHook(Container& container) {
  using namespace Common::Tutorial;
  using namespace Views;
  // View components are registered apart from the systems: a new view needs an entry here, a new
  // system one in the list below.
  Engine::RegisterComponents<LootCardView, CollectedGemEffectView, GemsBasketView, GemsBasketTransactionMeter,
                             GemsBasketPileAnimationView>();
  // Two of these react to the finish request. The report reads the configuration and the stars,
  // not the granted bonus, so it doesn't depend on the bonus being paid first.
  Common::Ecs::Installer::BindEcsSystems<InitializeLootCardSystem, AccumulateGemsSystem,
                                         FinishLevelGemsBonusRewardSystem, LootCardEventSystem,
                                         View::InitializeLootCardViewSystem, View::UnfoldLootCardViewSystem,
                                         View::AccumulateGemsViewSystem, View::AddGemsEffectsViewSystem>(container);
  // Transient suits the preparer, which keeps nothing between levels but its references.
  container.Bind<LootLevelPreparer>().Transient().Joins<LevelProposal::LevelRequestPreparers>();
  container.Bind<LootProposalPart>().Joins<LevelProposal::LevelProposalParts>();
  container.Bind<LevelGemsMeter>().Joins<LevelParts>("GemsMeter");
  container.Bind<ShowGemsMeterWithResult>().Joins<LevelResultParts>("ShowGemsMeter");
  // Both lessons join the same group, each under its own key.
  container.Bind<TutorialGemsInLevelController>().Joins<Tutorial::PlayfieldTutorials>("GemsInLevel");
  container.Bind<TutorialGemsFinishLevelWithWinController>().Joins<Tutorial::PlayfieldTutorials>(
      "GemsFinishLevelWithWin");
}

}  // namespace Features::Playfield::LootCard
