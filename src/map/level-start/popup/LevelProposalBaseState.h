#pragma once
#include "map/level-start/api/IModesFacade.h"
#include "map/level-start/popup/LevelProposalSectionNeeds.h"
#include "map/level-start/popup/LevelStarter.h"
#include "map/level-start/power-ups/PowerUpPurchaseState.h"
#include "map/level-start/power-ups/PowerUpsViewController.h"

namespace Features::LevelProposal {

/// What the three forms of the level-start popup share: the level and its price, putting the popup together, and the
/// ways out of it. A skipped popup has no view and pays at once.
class LevelProposalBaseState : public State<LevelProposalRequest>, public ILevelProposalPopup {
 public:
  struct Needs {
    LevelProposalSectionNeeds Sections;
    Many<ILevelProposalGameEventSpecificBehaviour> Behaviours;
    Joined<LevelProposalParts> Parts;
    Ref<LevelStarter> Starter;
    Ref<Modes::IModesFacade> Modes;
    Ref<LevelCost::ILevelCostNotifier> CostNotifier;
    Ref<Common::IRepository<Common::ICropDataPart>> Crops;
    Ref<PowerUps::IPowerUpsController> PowerUps;
    Ref<PowerUps::ISelectPowerUpsForLevelProposal> Selection;
    Ref<PowerUps::ISelectPurchasedPowerUp> PurchaseSelection;
    Factory<PowerUps::PowerUpsViewController> PowerUpButtons;
    Factory<PowerUps::PowerUpPurchaseState> PowerUpPurchase;
    Factory<Common::StoreRootState> Store;
  };
  explicit LevelProposalBaseState(Needs needs) : _use(std::move(needs)) {}

  void OnBackKeyPressed() override;

  const BaseLevelProposalStateEvent& Request() const override { return *_request; }
  LevelProposalBaseView& View() const override { return *_view; }
  const LevelProposalViewRequest& Content() const override { return _content; }
  int CreditsPrice() const override { return _price.Credits; }
  bool IsAnyTutorialActive() const override;

 protected:
  /// Places the sections of this form, and adds the form's view to the structure's node.
  virtual LevelProposalBaseView& GetView(Engine::Node& structure) = 0;
  virtual Task<Ref<LevelProposalModeRequest>> GetModeRequest() { co_return nullptr; }
  virtual LevelPrice CalculatePrice(const LevelCost::LevelCostByMode& costs) const;
  virtual void OnUnavailablePowerUp(PowerUps::PowerUpsType) {}
  /// Looks the price up anew and shows it.
  virtual void UpdateCost();

  Task<> OnInitialize(LevelProposalRequest request, CancellationToken token) override;
  Task<StackInstruction> RunningForResult(CancellationToken token) override;
  Task<> OnStop(bool isForced) override;
  void OnDispose() override { HideAndReturn(true).Forget(); }
  bool HandleEvent(const ControllerEvent& event) override;

  template <class T>
  T& Place(LevelStartSpotType spot, const Section<T>& section) {
    _use.Sections.Structure->TakeConstructPopupSpot(spot, *section);
    return *section->ConstructPopupView();
  }

  Needs _use;

 private:
  void CalculateLevelCost();
  void BuildView();
  Task<> LevelProposalViewInit(CancellationToken token);
  Task<> InitPowerUpView(CancellationToken token);
  Task<> InitLevelProposalCostView();
  Task<> HideAndReturn(bool atOnce);

  void TryGoToPlayfieldState();
  void OpenShop();
  void OpenPowerUpPurchasePopup(PowerUps::PowerUpsType type);
  void ExitBackFromLevelProposalState();

  LevelProposalRequest _request;
  Ref<ILevelProposalGameEventSpecificBehaviour> _behaviour;
  Ref<Playfield::Data::LevelPropertyBase> _levelProperty;
  LevelCost::LevelCostByMode _levelCostByMode;
  LevelPrice _price;
  std::vector<Ref<LevelProposalPart>> _parts;
  LevelProposalViewRequest _content;
  Link<LevelProposalBaseView> _view;
  Ref<IDisposable> _structureInUse;  // until the popup has hidden
};

}  // namespace Features::LevelProposal
