#pragma once
#include "map/level-start/api/PowerUps.h"
#include "map/level-start/popup/LevelProposalJoints.h"
#include "tutorials/map/api/MapLessonsSwitch.h"
#include "tutorials/map/level-start/ModeTutorials.h"
#include "tutorials/map/level-start/PowerUpTutorials.h"

namespace Common::Tutorial {

/// Runs at most one lesson in each level-start popup: that of a power-up, else that of a price mode.
class LevelProposalTutorialsPart : public Features::LevelProposal::LevelProposalPart {
 public:
  using Popup = Features::LevelProposal::ILevelProposalPopup;
  struct Needs {
    Ref<MapLessonsSwitch> Lessons;
    Ref<Features::Modes::IModesFacade> Modes;
    Ref<Features::PowerUps::IPowerUpsController> PowerUps;
    Ref<IRepository<ITutorialDataPart>> Tutorials;
    Ref<IRepository<IWalletDataPart>> Wallet;
    Factory<TutorialLevelProposalPowerUpsController> PowerUp;
    Factory<TutorialPowerUpsWithModeController> PowerUpWithMode;
    Factory<TutorialMode2Controller> Mode2;
    Factory<TutorialMode3Controller> Mode3;
  };
  explicit LevelProposalTutorialsPart(Needs needs) : _use(std::move(needs)) {}

  /// Keeps the flags of the modes' lessons in step with the configuration, and the chosen mode with the flags.
  void PrepareToShowWindow() override;
  bool HasTutorial(const Popup& popup) const override { return DuePowerUp(popup) || DueMode(popup); }
  bool TakesBackKey() override;

 private:
  Task<> OnInitialize(Popup* popup, CancellationToken) override {
    _popup = popup;
    return {};
  }
  Task<> Running(CancellationToken token) override;
  Task<> ShowPowerUpTutorial(PowerUpsType type, CancellationToken token);
  Task<> ShowModeTutorial(GamePriceMode mode, CancellationToken token);
  std::optional<PowerUpsType> DuePowerUp(const Popup& popup) const;
  std::optional<GamePriceMode> DueMode(const Popup& popup) const;
  void ResetTutorialsIfNeed(const TutorialFlags& stored) const;
  void FinishResetTutorialIfNeed(const TutorialFlags& stored, const ModeLesson& lesson) const;

  Needs _use;
  Popup* _popup = nullptr;
  Ref<TutorialModeBaseController> _modeLesson;  // while one runs
  bool _isTeaching = false;
};

}  // namespace Common::Tutorial
