#pragma once

#include "events/pass/MissionsAnalyticsService.h"
#include "events/pass/api/IMilestones.h"
#include "events/pass/api/MissionsPopupState.h"
#include "events/pass/popup/MissionsPopupViewModel.h"
#include "presentation/audio/AudioManager.h"
#include "presentation/windows/OpensViews.h"

namespace Features::Missions {

class GoldenTicketActivationState;
class MilestonesPostCompletionState;
class MissionsInfoPopupState;
class MissionsPopupListInputChoiceState;
class MissionsPopupMilestonesListState;
class MissionsPopupMilestonesRewardsState;
class MissionsPopupMilestonesScrollState;
class MissionsPopupMilestonesUnlockState;
class MissionsPopupPremiumMilestoneTutorialState;
class MissionsPopupProgressState;

namespace ImpressionNames = FarmerPassImpressionEventNames;

inline constexpr auto kProgressFillAudio = "SFX_Universal_audio_progress_bar_fill_AudioConfig",
                      kMilestoneCompletedAudio = "SFX_Unique_audio_check_on_reward_AudioConfig";

/// A second base class for everything that runs inside the missions popup.
class InMissionsPopup : public Common::OpensViews {
 public:
  struct PopupNeeds {
    Ref<MissionsPopupViewModel> Popup;
    Ref<IMissionsDataProvider> Missions;
    Ref<IMilestonesDataProvider> Trail;
    Ref<IMilestonesDataUpdater> TrailUpdater;
    Ref<MissionsAnalyticsService> Analytics;
    Ref<Common::AudioManager> Audio;
  };
  explicit InMissionsPopup(PopupNeeds needs) : _shared(std::move(needs)) {}

 protected:
  MissionsPopupView& Popup() const { return _shared.Popup->View(); }
  RewardsTabView& RewardsTab() const { return Popup().RewardsTab(); }
  IMissionsDataProvider& Missions() const { return *_shared.Missions; }
  IMilestonesDataProvider& Trail() const { return *_shared.Trail; }
  IMilestonesDataUpdater& TrailUpdater() const { return *_shared.TrailUpdater; }
  MissionsAnalyticsService& Analytics() const { return *_shared.Analytics; }

  /// The player has passed the first milestone and has never been shown its premium reward.
  bool IsPremiumMilestoneTutorialDue() const;

  template <class TView>
  Task<Ref<TView>> OpenDialog(std::string key, CancellationToken token) {
    return OpenView<TView>(std::move(key), Popup().Foreground(), std::move(token));
  }
  /// Plays the sound on the channel of the same key.
  Task<> PlaySound(std::string key, CancellationToken token);
  /// The sound of a filling bar, for as long as the task runs.
  Task<> WithFillSound(Task<> filling, CancellationToken token);

 private:
  PopupNeeds _shared;
};

/// A state of the popup's inner machine. It loads what it shows when it runs.
template <class TDoor = State<>>
class InnerState : public TDoor, public InMissionsPopup {
 public:
  using InMissionsPopup::InMissionsPopup;

 protected:
  Task<> OnInitialize(CancellationToken) override { return {}; }
};

}  // namespace Features::Missions
