#pragma once
#include "base/Container.h"
#include "common/analytics/CommonEventFactory.h"
#include "common/analytics/IAnalyticsStream.h"
#include "presentation/flows/Background.h"
#include "presentation/windows/WindowState.h"
#include "presentation/windows/menu/MenuViews.h"
#include "session/compliance/api/Support.h"

// The player asks the support to delete the account. The device forgets the player only when the login reports the
// account as gone.
namespace Features::Settings {

class DeleteAccountAnalytics {
 public:
  DeleteAccountAnalytics(Ref<Common::IAnalyticsStream> stream, Ref<Common::CommonEventFactory> events)
      : _stream(std::move(stream)), _events(std::move(events)) {}
  void TrackImpression(const std::string& name) const {
    _stream->SendAuthorized(_events->CreateImpression(kFeature, name));
  }
  void TrackClick(const std::string& name) const {
    _stream->SendAuthorized(_events->CreateImpressionClick(kFeature, name));
  }

 private:
  static constexpr auto kFeature = "delete_my_account";
  Ref<Common::IAnalyticsStream> _stream;
  Ref<Common::CommonEventFactory> _events;
};

class DeleteAccountConfirmationPopupView : public Common::UIWindow {
 public:
  Engine::Link<Engine::Button> KeepButton, RequestDeletionButton;
  static void Describe(Fields<DeleteAccountConfirmationPopupView>& f);
};

/// The payload is the popup's parent. The back key keeps the account.
class DeleteAccountConfirmationPopupState
    : public Common::WindowState<DeleteAccountConfirmationPopupView, Engine::Link<Engine::Node>>,
      public Common::UseBackgroundAttribute {
 public:
  DeleteAccountConfirmationPopupState(Ref<Compliance::IServiceNowRequestService> support,
                                      Ref<DeleteAccountAnalytics> analytics)
      : _support(std::move(support)), _analytics(std::move(analytics)) {}

 protected:
  Task<> OnOpen(CancellationToken token) override;
  Task<> OnShow(CancellationToken token) override;
  Task<> OnClose() override { return OnKeepClick(); }

 private:
  Task<> OnKeepClick();
  Task<> OnDeleteClick();

  Ref<Compliance::IServiceNowRequestService> _support;
  Ref<DeleteAccountAnalytics> _analytics;
};

struct DeleteAccountButtonViewControllerPayload {
  Engine::Link<Common::DeleteAccountButtonView> ButtonView;
  Engine::Link<Engine::Node> ParentTransform;
};

/// A click rises as a ChangeStateEvent that leads to the confirmation.
class DeleteAccountButtonViewController : public Controller<DeleteAccountButtonViewControllerPayload> {
 public:
  DeleteAccountButtonViewController(Factory<DeleteAccountConfirmationPopupState> confirmation,
                                    Ref<DeleteAccountAnalytics> analytics)
      : _confirmation(std::move(confirmation)), _analytics(std::move(analytics)) {}

 protected:
  /// This release hides the button: players ask for the deletion through the contact form.
  virtual bool IsFeatureEnabled() const { return false; }
  Task<> OnInitialize(DeleteAccountButtonViewControllerPayload payload, CancellationToken token) override;
  Task<> Running(CancellationToken) override { return {}; }

 private:
  Factory<DeleteAccountConfirmationPopupState> _confirmation;
  Ref<DeleteAccountAnalytics> _analytics;
};

}  // namespace Features::Settings
