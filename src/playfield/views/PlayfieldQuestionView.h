#pragma once
#include "presentation/windows/UIWindow.h"

namespace Engine {
class Button;
}

namespace Features::Playfield::Views {

/// Asks whether to leave the level.
class PlayfieldQuestionView : public Common::UIWindow {
 public:
  Event<> QuitAccepted;
  Event<> QuitRefused;  ///< also by the close button or the backdrop
  Engine::Node& BackgroundContainer() const { return *_backgroundContainer; }
  static void Describe(Fields<PlayfieldQuestionView>& f);

 protected:
  void OnCreated() override;

 private:
  Engine::Link<Engine::Button> _yesButton, _noButton, _closeButton, _fadeButton;
  Engine::Link<Engine::Node> _backgroundContainer;
};

}  // namespace Features::Playfield::Views
