#pragma once
#include "common/finance/FinanceProcessor.h"
#include "common/finance/RewardFormats.h"
#include "common/player/repositories/SaveNotifier.h"
#include "farm/glade/states/GladeBonusEventController.h"
#include "farm/glade/states/GladeStates.h"
#include "farm/glade/views/GladeRewardPopupViews.h"
#include "framework/controllers/KeepsPayload.h"
#include "map/level-start/api/IModesFacade.h"
#include "presentation/finance/TransactionParticleProvider.h"
#include "presentation/windows/WindowState.h"

// What follows a won level. The payload of each state is that level; its pyramid is the one in sight.

namespace Features::GoldenGlade {

/// A slot that is won for the first time gets its stars.
class GladeLevelCompleteState : public KeepsPayload<State<Common::CropGladeIndex>> {
 public:
  explicit GladeLevelCompleteState(GladeSceneNeeds scene) : _scene(std::move(scene)) {}

 private:
  Task<StackInstruction> RunningForResult(CancellationToken token) override;

  GladeSceneNeeds _scene;
};

/// The locks of the row that was reached fall, and the rings move up to it.
class GladeRowUnlockAnimationState : public KeepsPayload<State<Common::CropGladeIndex>> {
 public:
  static constexpr double DefaultLockAnimationDelay = 0.2, LockAnimationDelayStep = 0.3;
  explicit GladeRowUnlockAnimationState(GladeSceneNeeds scene) : _scene(std::move(scene)) {}

 private:
  Task<StackInstruction> RunningForResult(CancellationToken token) override;

  GladeSceneNeeds _scene;
};

struct GladePrizeNeeds {
  GladeSceneNeeds Scene;
  Ref<Modes::IModesFacade> Modes;
  Ref<Common::IFinanceProcessor> Finance;
  Ref<Common::IRequestSaveNotifier> Save;
  Ref<Common::ITransactionParticleProvider> Particles;
  Factory<GladeBonusEventController> BonusEvent;
};

/// Pays the credits of a completed row as its popup opens. A prize whose popup fails stays due.
class GladeRowCompletePopupState : public Common::WindowState<GladeRowCompleteRewardPopupView, Common::CropGladeIndex>,
                                   public Common::UseBackgroundAttribute {
 public:
  GladeRowCompletePopupState(GladePrizeNeeds needs, Factory<GladeRowUnlockAnimationState> unlock)
      : _use(std::move(needs)), _unlock(std::move(unlock)) {}

 private:
  Task<> OnOpen(CancellationToken token) override;
  Task<> OnShow(CancellationToken token) override;
  Task<> OnClose() override;
  StackInstruction AfterFailure() override { return ToUnlock(); }
  StackInstruction ToUnlock() { return GoTo(_unlock).Forward().WithPayload(Payload()); }

  GladePrizeNeeds _use;
  Factory<GladeRowUnlockAnimationState> _unlock;
  Common::RewardsData _prizes;
  Ref<Common::IReward> _credits;
};

/// Opens the golden chest and pays what it holds. Only the collect button leads on.
class GladePyramidCompleteAnimationState
    : public Common::WindowState<GladePyramidRewardPopupView, Common::CropGladeIndex> {
 public:
  static constexpr int OpenChestRewardFrameDelay = 320, PyramidRewardPopupHideFrameDelay = 40;
  GladePyramidCompleteAnimationState(GladePrizeNeeds needs, Ref<Common::IRewardFormatConverterFacade> formats)
      : _use(std::move(needs)), _formats(std::move(formats)) {}

 private:
  Task<> OnOpen(CancellationToken token) override;
  Task<> OnShow(CancellationToken token) override;
  Task<> OnClose() override { return {}; }
  Task<> Collect();

  GladePrizeNeeds _use;
  Ref<Common::IRewardFormatConverterFacade> _formats;
  Common::RewardsData _prizes;
  Common::RewardList _rewards;
};

/// Leads to the row's popup when its prize is due.
class GladeRowCompleteState : public State<Common::CropGladeIndex> {
 public:
  GladeRowCompleteState(GladeProgressNeeds progress, Factory<GladeRowCompletePopupState> popup)
      : _progress(std::move(progress)), _popup(std::move(popup)) {}

 private:
  Task<> OnInitialize(Common::CropGladeIndex won, CancellationToken token) override;

  GladeProgressNeeds _progress;
  Factory<GladeRowCompletePopupState> _popup;
};

/// Leads to the golden chest when that is due.
class CheckGladesPyramidCompletionState : public State<Common::CropGladeIndex> {
 public:
  CheckGladesPyramidCompletionState(GladeProgressNeeds progress, Factory<GladePyramidCompleteAnimationState> chest)
      : _progress(std::move(progress)), _chest(std::move(chest)) {}

 private:
  Task<> OnInitialize(Common::CropGladeIndex won, CancellationToken token) override;

  GladeProgressNeeds _progress;
  Factory<GladePyramidCompleteAnimationState> _chest;
};

}  // namespace Features::GoldenGlade
