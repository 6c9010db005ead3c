#pragma once
#include "base/Disposables.h"
#include "map/level-start/popup/views/LevelProposalBaseView.h"
#include "map/level-start/popup/views/LevelProposalModePartView.h"

namespace Features::LevelProposal {

struct ModeLevelProposalView : LevelProposalView {
  Link<LevelProposalModePartView> Selector;
  Link<Engine::Button> InfoButton;
  Link<Engine::Node> WinStreakPart;        ///< the carrots of a win-streak campaign
  Engine::vec2 WindowSizeWithoutPanel{0};  ///< where the level has no power-ups
  float SelectorShift = 0;                 ///< from the middle, to make room for the power-ups
  static void Describe(Fields<ModeLevelProposalView>& f);
};

/// The popup with the price modes.
class LevelProposalModeView : public LevelProposalBaseView {
 public:
  Event<> OpenInfoPopupButtonClicked;

  void SetModeLevelProposalView(ModeLevelProposalView& section, PowerUps::LevelProposalPowerUpContainerView& powerUps);
  void InitView(const LevelProposalViewRequest& request) override;
  void UpdateData() override;
  PowerUps::LevelProposalPowerUpContainerView* PowerUpContainer() const override { return &*_powerUps; }
  LevelProposalModePartView& Selector() const { return *_section->Selector; }
  /// The top of all that a skin may change.
  Engine::Node& SkinnedSection() const { return _section->Owner(); }
  void EnableDynamicArea() const { Selector().EnableDynamicArea(); }

  // ---- for the introduction of a mode
  /// Until the result is disposed, the place of the breaking lock lies above all sections.
  [[nodiscard]] Ref<IDisposable> RaiseLockTransform() const;
  Task<> PlayUnlockAnimation(Common::GamePriceMode mode, double delay, CancellationToken token) const;
  Task<> PlayRewardAnimation() const { return CostView().PlayCostChangeAnimation(); }
  void SetLockButtonsState(bool isLocked);

  static void Describe(Fields<LevelProposalModeView>&) {}

 private:
  LevelProposalView& Middle() const override { return *_section; }

  Link<ModeLevelProposalView> _section;
  Link<PowerUps::LevelProposalPowerUpContainerView> _powerUps;
  Ref<LevelProposalModeRequest> _modes;
};

}  // namespace Features::LevelProposal
