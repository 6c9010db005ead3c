/*
 * Declares the two flow states that keep the login waiting for the privacy policy.
 * CheckPrivacyPolicyState asks the facade and, if needed, creates the popup state through its
 * factory with a request as payload. ShowPrivacyPolicyPopupState then opens the window, reports to
 * the same facade and goes back once the player accepts.
 */
#pragma once
#include "common/player/records/UnsyncedData.h"
#include "map/scene/canvas/MapCanvas.h"
#include "presentation/flows/Background.h"
#include "presentation/windows/WindowState.h"
#include "session/compliance/api/Support.h"
#include "session/login/privacy/PrivacyPolicy.h"
#include "session/login/privacy/PrivacyPolicyPopupView.h"

namespace Features::Privacy {

/// Only its accept button closes it.
class ShowPrivacyPolicyPopupState : public Common::WindowState<PrivacyPolicyPopupView, PrivacyPolicyPopupRequest>,
                                    public Common::UseBackgroundAttribute {
 public:
  // Player gives the verification code and Device the user ID; both are read only for the updated
  // popup.
  struct Needs {
    Ref<PrivacyPolicyFacade> Policy;
    Ref<Common::IPrivacyPolicyLinkHandler> Links;
    Ref<Compliance::IServiceNowRequestService> Support;
    Ref<Map::Views::MapCanvas> Canvas;
    Ref<Common::IRepository<Common::ICommonDataPart>> Player;
    Ref<Common::IRepository<Common::UnsyncedData>> Device;
  };
  explicit ShowPrivacyPolicyPopupState(Needs needs) : _use(std::move(needs)) {}

 private:
  Task<> OnOpen(CancellationToken token) override;
  Task<> OnShow(CancellationToken token) override;
  // Nothing to undo here: Accept has reported to the policy before the window hides.
  Task<> OnClose() override { return {}; }
  Task<> Accept();

  Needs _use;
};

/// The first state on the map: everything else waits until the policy is accepted.
class CheckPrivacyPolicyState : public State<> {
 public:
  CheckPrivacyPolicyState(Ref<PrivacyPolicyFacade> policy, Factory<ShowPrivacyPolicyPopupState> popup)
      : _policy(std::move(policy)), _popup(std::move(popup)) {}

 private:
  Task<> OnInitialize(CancellationToken token) override;

  Ref<PrivacyPolicyFacade> _policy;
  // A factory, so no popup state is built when the policy is already accepted.
  Factory<ShowPrivacyPolicyPopupState> _popup;
};

}  // namespace Features::Privacy
