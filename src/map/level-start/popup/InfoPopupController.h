#pragma once
#include "base/NextOf.h"
#include "framework/controllers/Controller.h"
#include "presentation/windows/ClosableWindow.h"
#include "presentation/windows/OpensViews.h"

namespace Features::LevelProposal {

/// A window that only explains something.
class InfoPopupView : public Common::ClosableWindow {
 public:
  void SetBackgroundShown(bool isShown) { _background->SetActive(isShown); }
  static void Describe(Fields<InfoPopupView>& f) {
    f.Base<ClosableWindow>();
    f("_background", &InfoPopupView::_background);
  }

 private:
  Engine::Link<Engine::Node> _background;
};

/// Shows an InfoPopupView until the player closes it. Run it with RunToDispose: the window hides as it is disposed.
template <class TRequest>
class InfoPopupController : public Controller<TRequest>, public Common::OpensViews {
 protected:
  /// For OnInitialize, which then fills the window.
  template <class TView>
  Task<Ref<TView>> OpenPopup(Engine::Link<Engine::Node> target, bool showBackground, CancellationToken token) {
    auto view = co_await OpenView<TView>(TView::TemplateKey, target, token);
    view->SetBackgroundShown(showBackground);
    _view = view;
    co_return view;
  }

 private:
  Task<> Running(CancellationToken token) override {
    _view->Show().Forget();
    return NextOf(_view->OnClose, token);
  }

  Ref<InfoPopupView> _view;
};

}  // namespace Features::LevelProposal
