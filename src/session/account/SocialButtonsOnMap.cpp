/*
 * Shows the sign-in buttons on the map and turns their clicks into states of the hub. A click
 * travels from the view to SocialButtonsViewController, which raises the matching event of the
 * MapCanvas; SignInHubPart listens to that canvas and completes with the Facebook or the Apple
 * state. The canvas is the only link between the two classes, so both must be given the same one.
 */
#include "session/account/SocialButtonsOnMap.h"

#include "map/hub/api/HubPart.h"
#include "map/scene/api/MapEntry.h"
#include "map/scene/canvas/MapCanvas.h"
#include "presentation/windows/OpensViews.h"
#include "session/account/api/SignIn.h"
#include "session/account/api/SocialButtons.h"

namespace Common::Account {
namespace {
using Features::Map::Views::MapCanvas;

class SocialButtonsViewController : public Controller<>, public OpensViews {
 public:
  SocialButtonsViewController(Ref<MapCanvas> canvas, Ref<SocialButtonsViewModel> model, Ref<IAppleSignInSupport> apple)
      : _canvas(std::move(canvas)), _model(std::move(model)), _apple(std::move(apple)) {}

 private:
  Task<> OnInitialize(CancellationToken token) override {
    auto view = co_await OpenView<SocialButtonsView>(SocialButtonsView::TemplateKey, _canvas->SocialButtonsRoot, token);
    // Only the Apple button depends on the platform; the Facebook button stays as the template has
    // it.
    view->SetSignInWithAppleButtonVisible(_apple->IsCurrentPlatformSupported());
    // The controller's resources own the binding, so the model lets go of this view when they are
    // released.
    Resources().Attach(_model->SetView(*view));
    Listen(view->FacebookButtonClicked, [this] { _canvas->OnMapFacebookButtonClick(); });
    Listen(view->SignInWithAppleButtonClicked, [this] { _canvas->OnMapSignInWithAppleButtonClick(); });
  }
  Task<> Running(CancellationToken) override { return {}; }

  Ref<MapCanvas> _canvas;
  Ref<SocialButtonsViewModel> _model;
  Ref<IAppleSignInSupport> _apple;
};

class SignInHubPart : public Features::Hub::HubPart {
 public:
  SignInHubPart(Ref<MapCanvas> canvas, Factory<FacebookSignInState> facebook, Factory<AppleSignInState> apple)
      : _canvas(std::move(canvas)), _facebook(std::move(facebook)), _apple(std::move(apple)) {}

  void OnInitialize() override {
    Listen(_canvas->OnMapFacebookButtonClick, [this] { Open(_facebook); });
    Listen(_canvas->OnMapSignInWithAppleButtonClick, [this] { Open(_apple); });
  }

 private:
  // Canvas() becomes the state's PopupParent, the node below which its popups are placed.
  void Open(const auto& state) { Complete(StateMachineTools::GoTo(state).IgnoreInHistory().WithPayload(Canvas())); }

  Ref<MapCanvas> _canvas;
  Factory<FacebookSignInState> _facebook;
  Factory<AppleSignInState> _apple;
};
}  // namespace

void InstallSocialButtons(Container& container) {
  Engine::RegisterComponents<SocialButtonsView>();
  container.Bind<SocialButtonsViewModel>().Single();
  container.Bind<SocialButtonsViewController>().Joins<Features::Map::MapEntry>("SocialButtonsViewController");
  container.Bind<SignInHubPart>().Transient().Joins<Features::Hub::MapHub>();
}

}  // namespace Common::Account
