#pragma once
#include "common/finance/FinanceProcessor.h"
#include "common/player/records/PlayerData.h"
#include "common/player/repositories/IRepository.h"
#include "common/player/repositories/SaveNotifier.h"
#include "map/level-start/api/IModesFacade.h"
#include "map/level-start/popup/LevelProposalJoints.h"
#include "map/level-start/popup/ModeInfoPopup.h"

namespace Features::LevelProposal {

/// A mode stays locked until it has been introduced. This part breaks the lock of a mode that the player has reached,
/// grants the mode's bonus and shows what the modes are.
// LATER(lessons): the guided tutorials of the two modes take its place.
class ModeUnlockPart : public LevelProposalPart {
 public:
  struct Needs {
    Ref<Modes::IModesFacade> Modes;
    Ref<Common::IRepository<Common::ITutorialDataPart>> Tutorials;
    Ref<Common::IFinanceProcessor> Finance;
    Ref<Common::IRequestSaveNotifier> Saves;
    Factory<Modes::TutorialBonusEventSenderController> BonusEvent;
    Factory<ModeInfoPopupController> Info;
  };
  explicit ModeUnlockPart(Needs needs) : _use(std::move(needs)) {}

  bool HasTutorial(const ILevelProposalPopup& popup) const override { return DueMode(popup).has_value(); }

 protected:
  Task<> OnInitialize(ILevelProposalPopup* popup, CancellationToken) override { return _popup = popup, Task<>(); }
  Task<> Running(CancellationToken token) override;

 private:
  std::optional<Common::GamePriceMode> DueMode(const ILevelProposalPopup& popup) const;
  void Unlock(Common::GamePriceMode mode);

  Needs _use;
  ILevelProposalPopup* _popup = nullptr;
};

}  // namespace Features::LevelProposal
