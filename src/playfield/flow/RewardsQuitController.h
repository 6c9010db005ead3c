#pragma once
#include "playfield/finish/report/AnimalEvents.h"
#include "playfield/flow/QuitControllers.h"

namespace Features::Playfield {

/// Shows the rewards that the dog's bones have collected in this play, which giving up would lose.
class RewardsQuitController : public QuitControllerBase {
 public:
  RewardsQuitController(QuitNeeds needs, Ref<Events::SamsTreatReporter> reporter)
      : QuitControllerBase(std::move(needs)), _reporter(std::move(reporter)) {}

 protected:
  std::string AreYouSurePopupName() const override { return "AreYouSureWithRewardsPopup"; }
  Task<> OnSetupQuitPopupView(CancellationToken) override;
  void OnAnswered(bool isAccepted) override { _reporter->SendQuitAnswer(isAccepted, Question().ResultBoneRewards()); }

 private:
  Ref<Events::SamsTreatReporter> _reporter;
};

}  // namespace Features::Playfield
