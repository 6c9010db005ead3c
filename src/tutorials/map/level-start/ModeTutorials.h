#pragma once
#include "common/finance/FinanceProcessor.h"
#include "common/localization/Localization.h"
#include "common/player/records/PlayerData.h"
#include "common/player/records/TutorialRecords.h"
#include "common/player/repositories/IRepository.h"
#include "common/player/repositories/SaveNotifier.h"
#include "map/level-start/api/IModesFacade.h"
#include "map/level-start/api/TutorialBonusEventSenderController.h"
#include "map/level-start/popup/ModeInfoPopup.h"
#include "map/level-start/popup/views/LevelProposalModeView.h"
#include "presentation/localization/Term.h"
#include "presentation/windows/background/BackgroundControllers.h"
#include "tutorials/core/TargetedPrompt.h"
#include "tutorials/core/TutorialStep.h"
#include "tutorials/core/actions/TutorialRewardMovingAction.h"
#include "tutorials/map/level-start/TutorialLevelProposalPayload.h"

namespace Common::Tutorial {

/// What differs between the lessons of the two modes.
struct ModeLesson {
  GamePriceMode Mode;
  LocalizationTerm PlayTutorialTextKey;
  Features::LevelProposal::ModesInfoState ModesInfoState;
  SkuId RewardType;
  const char* BonusType;
  bool TutorialFlags::* IsComplete;
  bool TutorialFlags::* IsRewardGiven;
  bool TutorialFlags::* IsModeReset;  ///< the player was put back to the first mode after the free rounds
  RewardSkuId FreeRounds;
};
/// The lessons of the second and of the third mode.
extern const ModeLesson kModeLessons[2];

/// Breaks the lock of a mode, explains the modes, has the player choose the new one, and grants its free rounds.
class TutorialModeBaseController
    : public TutorialStepControllerWithResult<
          TutorialLevelProposalPayload<Engine::Link<Features::LevelProposal::LevelProposalModeView>>, bool> {
 public:
  struct Needs {
    Ref<Features::Modes::IModesFacade> Modes;
    Ref<IRepository<ITutorialDataPart>> Tutorials;
    Ref<IFinanceProcessor> Finance;
    Ref<IRequestSaveNotifier> Saves;
    PromptNeeds Prompts;
    Factory<TutorialRewardMovingAction> RewardMoving;
    Factory<BackgroundAtCustomPlaceController> Background;
    Factory<Features::LevelProposal::ModeInfoPopupController> Info;
    Factory<Features::Modes::TutorialBonusEventSenderController> BonusEvent;
  };
  void InjectBase(Needs needs) { _use = std::move(needs); }

  /// Closes the explanation of the modes, if that is open.
  void OnBackKeyPressed() {
    if (_infoPopup) _infoPopup->Cancel();
  }

 protected:
  explicit TutorialModeBaseController(const ModeLesson& lesson) : _lesson(lesson) {}

 private:
  bool IsEnabledTutorial() override { return _use.Modes->CanShowTutorial(_lesson.Mode); }
  Task<> OnInitializeTutorial(ArgsType payload, CancellationToken token) override;
  Task<bool> OnRunningTutorial(CancellationToken token) override;
  Task<> UnlockAndExplain(CancellationToken token);
  Task<> LeadToPlusButton(CancellationToken token);
  Task<> LeadToPlayButton(CancellationToken token);
  Task<> AddRewards();
  void SetFlag(bool TutorialFlags::* flag) const;
  Features::LevelProposal::LevelProposalModeView& View() const { return *Payload().Payload; }

  const ModeLesson& _lesson;
  Needs _use;
  std::optional<CancellationSource> _infoPopup;
};

class TutorialMode2Controller : public TutorialModeBaseController {
 public:
  TutorialMode2Controller() : TutorialModeBaseController(kModeLessons[0]) {}
};

class TutorialMode3Controller : public TutorialModeBaseController {
 public:
  TutorialMode3Controller() : TutorialModeBaseController(kModeLessons[1]) {}
};

}  // namespace Common::Tutorial
