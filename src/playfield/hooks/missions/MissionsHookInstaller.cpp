/*
 * Connects the missions to a level through the container. One object hears the level start and
 * quit and names the mission that a quit would interrupt, a controller puts that mission into the
 * quit question, and the systems count progress during play. The event id kept at the start is the
 * one a quit applies progress under, so OnLevelStarting has to come before OnLevelQuit.
 */
#include "playfield/hooks/missions/MissionsHookInstaller.h"

#include "events/pass/api/IFarmerPassFacade.h"
#include "framework/systems/EcsInstaller.h"
#include "playfield/hooks/missions/MissionsQuit.h"
#include "playfield/hooks/missions/MissionsSystems.h"
#include "playfield/requests/IInterruptedMissionProvider.h"
#include "playfield/requests/ILevelListener.h"
#include "playfield/requests/LevelParts.h"
#include "playfield/requests/RequestPlayfieldStatePayload.h"

namespace Features::Playfield::Missions {

using namespace Common;

namespace {

/// What a level's states ask of the missions, and tell them.
class MissionsInLevel : public Object,
                        public ILevelMetaFeature,
                        public ILevelListener,
                        public IInterruptedMissionProvider {
 public:
  struct Needs {
    Ref<Features::Missions::IFarmerPassFacade> Pass;
    Ref<Features::Missions::IMissionsDataProvider> Missions;
    Ref<IMissionsDataUpdater> Updater;
    Ref<IRepository<IUnmappedPlayerDataPart>> Player;
    Ref<IRepository<ICropDataPart>> Crops;
  };
  explicit MissionsInLevel(Needs needs) : _use(std::move(needs)) {}

  bool TakesPart(const RequestPlayfieldStatePayload&) const override { return _use.Pass->IsReadyToUse(); }

  void OnLevelStarting(const RequestPlayfieldStatePayload& request) override {
    _levelEndEventUid = request.StartLevelConfig.LevelEndEventUid;
  }
  // A quit counts like a lost level: the row is broken first, then the progress that the cards
  // have stored is applied under this level's id.
  void OnLevelQuit() override {
    _use.Updater->TryToResetMissionProgress(MissionType::LevelsInRow);
    _use.Updater->TryToApplyMissionsStoredProgress(_levelEndEventUid);
  }

  // A row comes first, but only with stored progress above 0. Otherwise the first-try mission is
  // returned, which is null when none is active. A level that was won before, or a pass that isn't
  // ready, has nothing to lose.
  Ref<const RegularMissionDto> GetAnyLevelMissionInterrupted() const override {
    bool isFirstCompletion = CurrentLevelRecord(*_use.Player->Get(), *_use.Crops->Get()).NumWon == 0;
    if (!isFirstCompletion || !_use.Pass->IsReadyToUse()) return nullptr;
    auto inRow = _use.Missions->GetActiveNotCompletedMissionsOfType(MissionType::LevelsInRow);
    if (inRow && inRow->StoredProgress > 0) return inRow;
    return _use.Missions->GetActiveNotCompletedMissionsOfType(MissionType::LevelsOnFirstTry);
  }

 private:
  Needs _use;
  std::string _levelEndEventUid = kEmptyGuid;
};

}  // namespace

void InstallMissionsHook(Container& container) {
  // A single object takes these roles, so the id stored by OnLevelStarting is still there in
  // OnLevelQuit.
  container.Bind<MissionsInLevel>()
      .As<ILevelListener, IInterruptedMissionProvider>()
      .Joins<LevelMetaFeatures>("Missions")
      .Single();
  container.Bind<MissionsQuitController>().Joins<QuitQuestions>("MissionsQuitController");
  Common::Ecs::Installer::BindEcsSystems<MissionsStoreProgressInitializeSystem, MissionsReactOnPlayedCardSystem,
                                         MissionsReactOnStreakCompletedSystem, MissionsReactOnFinishSystem,
                                         MissionsReactOnUndoCardSystem>(container);
  Engine::RegisterComponents<PopupInterruptedMissionView>();
}

}  // namespace Features::Playfield::Missions
