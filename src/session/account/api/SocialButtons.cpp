/*
 * Passes the clicks of two buttons on as events of their view, and tracks in a model which view is
 * current. The view subscribes when it is enabled and drops the subscriptions when it is disabled,
 * so clicks are passed on only in between.
 */
#include "session/account/api/SocialButtons.h"

#include "engine/scene/LinkFields.h"
#include "engine/scene/Node.h"
#include "engine/ui/Button.h"

namespace Common {

void SocialButtonsView::Describe(Fields<SocialButtonsView>& f) {
  f("_facebookButton", &SocialButtonsView::_facebookButton);
  f("_signInWithAppleButton", &SocialButtonsView::_signInWithAppleButton);
}

void SocialButtonsView::OnEnabled() {
  _clicks.push_back(_facebookButton->Clicked.Subscribe(this, [this] { FacebookButtonClicked(); }));
  _clicks.push_back(_signInWithAppleButton->Clicked.Subscribe(this, [this] { SignInWithAppleButtonClicked(); }));
}

bool SocialButtonsView::IsFacebookButtonVisible() const { return _facebookButton->Owner().IsActive(); }
bool SocialButtonsView::IsSignInWithAppleButtonVisible() const { return _signInWithAppleButton->Owner().IsActive(); }
void SocialButtonsView::SetFacebookButtonVisible(bool isVisible) { _facebookButton->Owner().SetActive(isVisible); }
void SocialButtonsView::SetSignInWithAppleButtonVisible(bool isVisible) {
  _signInWithAppleButton->Owner().SetActive(isVisible);
}

void SocialButtonsView::SetVisible(bool isVisible) {
  SetFacebookButtonVisible(isVisible);
  SetSignInWithAppleButtonVisible(isVisible);
}

Ref<IDisposable> SocialButtonsViewModel::SetView(SocialButtonsView& view) {
  _view = view;
  // The number is taken when the lambda is made. If view A gets 1 and view B then gets 2,
  // disposing A's result finds 2 and leaves B in place.
  return std::make_shared<Disposable>([self = Self(this), binding = ++_binding] {
    if (self->_binding == binding) self->_view = {};
  });
}

}  // namespace Common
