#pragma once
#include "base/Disposables.h"
#include "base/Fields.h"
#include "engine/scene/Component.h"
#include "engine/scene/Link.h"

namespace Engine {
class Button;
}

namespace Common {

/// The two sign-in buttons of a screen's canvas.
class SocialButtonsView : public Engine::Component {
 public:
  static constexpr auto TemplateKey = "SocialButtons";
  Event<> FacebookButtonClicked, SignInWithAppleButtonClicked;

  bool IsFacebookButtonVisible() const;
  bool IsSignInWithAppleButtonVisible() const;
  bool IsVisible() const { return IsFacebookButtonVisible() && IsSignInWithAppleButtonVisible(); }
  void SetFacebookButtonVisible(bool isVisible);
  void SetSignInWithAppleButtonVisible(bool isVisible);
  void SetVisible(bool isVisible);
  static void Describe(Fields<SocialButtonsView>& f);

 protected:
  void OnEnabled() override;
  void OnDisabled() override { _clicks.clear(); }

 private:
  Engine::Link<Engine::Button> _facebookButton, _signInWithAppleButton;
  std::vector<Subscription> _clicks;
};

/// The buttons of the screen that is shown.
class SocialButtonsViewModel : public Object {
 public:
  /// None between two screens.
  const Engine::Link<SocialButtonsView>& View() const { return _view; }
  /// Holds until the result is disposed, or another view is set.
  [[nodiscard]] Ref<IDisposable> SetView(SocialButtonsView& view);

 private:
  Engine::Link<SocialButtonsView> _view;
  int _binding = 0;
};

}  // namespace Common
