#pragma once

#include "engine/ui/Button.h"
#include "events/pass/views/MissionsTabView.h"
#include "presentation/rewards/RewardsView.h"
#include "presentation/windows/ClosableWindow.h"
#include "presentation/windows/info/InfoViews.h"

// The dialogs that open above the missions popup. Each brings its own dark background.

namespace Features::Missions {

/// Says one thing and has one button.
class MissionsDialogView : public Engine::Component {
 public:
  /// Shows the dialog, and ends with the first press of its button after that.
  Task<> ShowUntilPressed(CancellationToken token);
  Task<> Hide(CancellationToken token) const;
  static void Describe(Fields<MissionsDialogView>& f);

 protected:
  Task<> WaitForPress(CancellationToken token);
  Engine::Link<Engine::Animator> _animator;

 private:
  Engine::Link<Engine::Button> _takeRewardButton;
};

class CongratsGoldenTicketPopupView : public MissionsDialogView {
 public:
  static void Describe(Fields<CongratsGoldenTicketPopupView>& f) { f.Base<MissionsDialogView>(); }
};

/// Tells of the mystery doors.
class MilestonePostCompletionPopupView : public MissionsDialogView {
 public:
  void SetGolden() const { _doorImage->SetPicture(_goldenDoorSprite); }
  static void Describe(Fields<MilestonePostCompletionPopupView>& f);

 private:
  Engine::Link<Engine::Image> _doorImage;
  Engine::Sprite _goldenDoorSprite;
};

class MissionsEnergyPopupView : public MissionsDialogView {
 public:
  void SetMissionPointsAmount(int amount) const;
  Task<> SpawnParticles(Engine::Link<Engine::Node> particleTarget, CancellationToken token) const;
  static void Describe(Fields<MissionsEnergyPopupView>& f);

 private:
  Engine::Link<Engine::Text> _missionPointsAmount;
  Engine::Link<MissionPointsParticles> _particles;
};

/// What completed missions pay besides their points.
class MissionsBonusRewardsPopupView : public MissionsDialogView {
 public:
  Common::CollectableRewardsView& RewardsView() const { return *_rewardsView; }
  static void Describe(Fields<MissionsBonusRewardsPopupView>& f);

 private:
  Engine::Link<Common::CollectableRewardsView> _rewardsView;
};

/// The rewards of the trail: a gift for each side that pays.
class MilestonesRewardsPopupView : public MissionsBonusRewardsPopupView {
 public:
  /// With both sides the list begins with the free rewards and changes to the total.
  Task<> ShowRewardsUntilPressed(Common::RewardList freemiumRewards, Common::RewardList premiumRewards,
                                 Common::RewardList totalRewards, CancellationToken token);
  static void Describe(Fields<MilestonesRewardsPopupView>& f) { f.Base<MissionsBonusRewardsPopupView>(); }
};

class MissionsInfoPopupView : public Common::GenericInfoPopupView {
 public:
  Task<> ShowWithTicket() {
    _ticketRule->SetActive(true);
    return Show();
  }
  static void Describe(Fields<MissionsInfoPopupView>& f);

 private:
  Engine::Link<Engine::Node> _ticketRule;
};

/// Sells the golden ticket. Its button is disabled until it has a price.
class FarmerPassDynamicPurchasePopupView : public Common::ClosableWindow {
 public:
  Event<> PurchaseClicked;
  void SetRewardsCountText(int gemsCount, int creditsCount, int boostersCount) const;
  void EnablePurchaseButton(const std::string& price) const;
  Common::DynamicAssets::DynamicView& DynamicView() const { return *_dynamicView; }
  static void Describe(Fields<FarmerPassDynamicPurchasePopupView>& f);

 protected:
  void OnCreated() override;

 private:
  Engine::Link<Engine::Button> _purchaseButton;
  Engine::Sprite _enabledButtonSprite;
  Engine::Link<Engine::Text> _purchaseButtonText, _gemsCountField, _creditsCountField, _boostersCountField;
  Engine::Link<Common::DynamicAssets::DynamicView> _dynamicView;
};

}  // namespace Features::Missions
