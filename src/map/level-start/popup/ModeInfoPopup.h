#pragma once
#include "engine/motion/Animator.h"
#include "map/level-start/popup/InfoPopupController.h"
#include "presentation/localization/LocalizedText.h"

// Explains the price modes.

namespace Features::LevelProposal {

/// How many modes are explained. A transition is the first showing after a mode was unlocked.
enum class ModesInfoState { None, OneToTwoTutorialTransition, Two, TwoToThreeTutorialTransition, Three };

class LevelProposalModeInfoView : public InfoPopupView {
 public:
  static constexpr auto TemplateKey = "InfoModesPopup";

  /// Fails for None.
  void Init(ModesInfoState state);
  static void Describe(Fields<LevelProposalModeInfoView>& f);

 protected:
  void OnShow() override;
  void OnHide() override;

 private:
  template <int Mode>
  void OnModeIsShown();

  Engine::Link<Engine::Animator> _cardsAnimator;
  std::vector<Engine::Link<Engine::Animator>> _modeAnimators;  // of the icons, by mode
  Engine::Link<Common::LocalizedText> _footerText;
  ModesInfoState _modesInfoState = ModesInfoState::None;
};

struct ModeInfoRequest {
  Engine::Link<Engine::Node> TargetTransform;
  ModesInfoState State;
  bool ShowBackground = true;
};

class ModeInfoPopupController : public InfoPopupController<ModeInfoRequest> {
 protected:
  Task<> OnInitialize(ModeInfoRequest request, CancellationToken token) override;
};

}  // namespace Features::LevelProposal
