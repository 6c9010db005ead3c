#pragma once
#include "common/finance/FinanceProcessor.h"
#include "common/flags/ISegmentationProvider.h"
#include "common/options/Options.h"
#include "common/startup/Initialize.h"
#include "map/level-start/costs/PlayerProgressNeeds.h"
#include "map/level-start/power-ups/PowerUpCatalogue.h"
#include "playfield/helping-hand/ITutorialLevels.h"

namespace Features::PowerUps {

class PowerUpsController : public Object, public IPowerUpsController, public Common::IBootstrapInitialize {
 public:
  struct Needs {
    PlayerProgressNeeds Progress;
    Ref<Common::IRepository<Common::ITutorialDataPart>> Tutorials;
    Ref<Common::IRepository<Common::IWalletDataPart>> Wallet;
    Ref<Common::IOptionsMonitor<PowerUpsConfigData>> Config;
    Ref<Common::IFinanceProcessor> Finance;
    Ref<Common::ISegmentationProvider> Flags;
    Ref<ISelectPowerUpsForLevelProposal> Selection;
    Many<Playfield::HelpingHand::ITutorialLevels> TutorialLevels;
  };
  explicit PowerUpsController(Needs needs) : _use(std::move(needs)) {}

  Task<> Initialize() override;

  bool IsEnabledPowerUpsFeature() const override;
  bool CanUsePowerUpsFeature(const Playfield::Data::LevelPropertyBase& level) const override;
  LevelProposalPowerUpsRequest InitNewPowerUpRequest(const Playfield::Data::LevelPropertyBase& level) const override;
  void UseSelectedPowerUps(Playfield::Data::StartLevelConfig& startLevelConfig) override;
  bool IsEnabledTutorial(PowerUpsType type) const override;

 private:
  void GrantInitialStock();

  Needs _use;
  Subscription _configChanged;
};

}  // namespace Features::PowerUps
