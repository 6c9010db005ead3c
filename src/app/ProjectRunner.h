#pragma once
#include "base/Container.h"
#include "base/Task.h"

namespace Engine {
class Catalogue;
class Font;
}  // namespace Engine

namespace Common {

/// Brings the game up and takes it down again.
class ProjectRunner : public Object {
 public:
  /// Shows the splash screen, then installs the game and runs it. Ends when it has begun to run.
  Task<> Start();
  /// Lets go of all that the game holds. Its root has ended before, with the application.
  void End();
  const Ref<Container>& Game() const { return _game; }

 private:
  Task<> OpenContent();
  Task<> ShowSplashScreen();
  Task<> InitilizeLocalizationAndWaitForLoadingScreen();

  Ref<Engine::Catalogue> _content;
  Ref<Container> _game;
};

}  // namespace Common
