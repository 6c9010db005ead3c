/*
 * Decides whether a refused player is stopped at a popup, and defines the popups that do so. A
 * check state compares the device's record with the reason that its popup declares, then either
 * goes to that popup or goes back. The popups share one base that opens the window and handles its
 * buttons; a concrete popup adds its template name, its support origin and its two events.
 */
#pragma once
#include "base/Container.h"
#include "common/analytics/CommonEventFactory.h"
#include "common/analytics/IAnalyticsStream.h"
#include "common/player/records/PlayerData.h"
#include "common/player/records/UnsyncedData.h"
#include "common/player/repositories/IRepository.h"
#include "engine/text/Text.h"
#include "engine/ui/Button.h"
#include "map/scene/canvas/MapCanvas.h"
#include "presentation/flows/Background.h"
#include "presentation/windows/WindowState.h"
#include "session/compliance/api/Support.h"
#include "session/login/api/IPrivacyPolicyLinkHandler.h"

// Players whom the user service refuses: banned, excluded at their own wish, or too young.
namespace Features::Compliance {

class BarredPopupView : public Common::UIWindow {
 public:
  Engine::Link<Engine::Button> ContactSupportButton;
  // A template may set either of these to null.
  Engine::Link<Engine::Button> TermsOfServiceButton;
  Engine::Link<Engine::Text> VerificationCodeText;
  static void Describe(Fields<BarredPopupView>& f);
};

/// A popup that nothing closes. The player can only ask the support or read the terms.
class BarredPopupState : public Common::WindowState<BarredPopupView>, public Common::UseBackgroundAttribute {
 public:
  struct BarredNeeds {
    Ref<Map::Views::MapCanvas> Canvas;
    Ref<Common::IRepository<Common::ICommonDataPart>> Player;
    Ref<Common::IRepository<Common::UnsyncedData>> Unsynced;
    Ref<Common::IPrivacyPolicyLinkHandler> Documents;
    Ref<Common::IAnalyticsStream> Stream;
    Ref<Common::CommonEventFactory> Events;
    Factory<ContactSupportController> ContactSupport;
  };

 protected:
  BarredPopupState(BarredNeeds needs, const char* templateKey, ContactSupportOrigin origin)
      : _use(std::move(needs)), _templateKey(templateKey), _origin(origin) {}

  // Both hooks are called from OnOpen and ContactSupport, not from the constructor, so the call
  // reaches the override of the concrete class.
  virtual void SendShown() const = 0;
  virtual void SendSupportClicked() const = 0;
  // Final, so a concrete popup can't change the order of event, window and buttons.
  Task<> OnOpen(CancellationToken token) final;
  Task<> OnClose() final { return {}; }

  // Protected because the concrete popups build and send their events through it.
  BarredNeeds _use;

 private:
  Task<> ContactSupport();

  // Kept as a bare pointer without a copy, so the string must outlive the state, as the literals
  // passed by the concrete popups do.
  const char* _templateKey;
  ContactSupportOrigin _origin;
};

class BanPopupState : public BarredPopupState {
 public:
  // Read by CheckBanReasonState at compile time; a popup type without this constant can't be used
  // with that check.
  static constexpr auto kReason = Common::UserBanReason::Ban;
  explicit BanPopupState(BarredNeeds needs)
      : BarredPopupState(std::move(needs), "BanPopup", ContactSupportOrigin::Ban) {}

 private:
  void SendShown() const override { Send("ban_show"); }
  void SendSupportClicked() const override { Send("ban_contact_us_clicked"); }
  void Send(const char* eventName) const;
};

class SelfExclusionPopupState : public BarredPopupState {
 public:
  static constexpr auto kReason = Common::UserBanReason::SelfExclusion;
  explicit SelfExclusionPopupState(BarredNeeds needs)
      : BarredPopupState(std::move(needs), "SelfExcludedPopup", ContactSupportOrigin::SelfExclusion) {}

 private:
  void SendShown() const override;
  void SendSupportClicked() const override;
};

// Declares no kReason, so CheckBanReasonState can't lead here: the ban flag and its reason play no
// part in this popup.
class TooYoungPopupState : public BarredPopupState {
 public:
  explicit TooYoungPopupState(BarredNeeds needs)
      : BarredPopupState(std::move(needs), "TooYoungPopup", ContactSupportOrigin::AgeGate) {}

 private:
  void SendShown() const override;
  void SendSupportClicked() const override;
};

/// Stands in the map's chain: leads to the popup when the last login has refused the player for the popup's reason.
template <class TPopup>
class CheckBanReasonState : public State<> {
 public:
  CheckBanReasonState(Ref<Common::IRepository<Common::UnsyncedData>> device, Factory<TPopup> popup)
      : _device(std::move(device)), _popup(std::move(popup)) {}

 protected:
  Task<> OnInitialize(CancellationToken) override {
    auto device = _device->Get();
    // Both parts must hold. With IsUserBanned set and the reason SelfExclusion, CheckUserBanState
    // goes back while CheckSelfExclusionState goes to its popup. With the flag unset, the reason
    // is ignored.
    bool isBarred = device->IsUserBanned && device->UserBanReason == TPopup::kReason;
    Complete(isBarred ? GoTo(_popup).IgnoreInHistory().WithoutPayload() : GoBack());
    return {};
  }

 private:
  Ref<Common::IRepository<Common::UnsyncedData>> _device;
  Factory<TPopup> _popup;
};

// Inherits the constructor, so it takes the device's repository and a factory of BanPopupState.
class CheckUserBanState : public CheckBanReasonState<BanPopupState> {
  using CheckBanReasonState::CheckBanReasonState;
};
class CheckSelfExclusionState : public CheckBanReasonState<SelfExclusionPopupState> {
  using CheckBanReasonState::CheckBanReasonState;
};

}  // namespace Features::Compliance
