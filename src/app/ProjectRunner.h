#pragma once
#include "app/ServicesLaunch.h"
#include "base/CompletionSource.h"
#include "base/Container.h"
#include "base/Event.h"

namespace Engine {
class Catalogue;
class Templates;
}  // namespace Engine

namespace Common {

/// Brings the game up and takes it down again.
class ProjectRunner : public Object {
 public:
  /// Shows the splash screen, then installs the game and runs it. Ends with the game.
  Task<> Start();
  /// The same up to the installation: nothing runs.
  Task<> Prepare();
  /// Writes the grey box of a screen as a file into content/templates of the folder that the program was started in,
  /// and quits. Nothing else runs.
  Task<> WriteTemplate(std::string key);
  /// Once the game has ended, which it does with the application, lets go of all that it holds.
  Task<> End();
  /// Whether it could not start, or not write.
  bool HasFailed() const { return _hasFailed; }
  const Ref<Container>& Game() const { return _game; }

  ServicesLaunch Services;  ///< set before the start

 private:
  struct Ending;
  Task<> InstallBehindSplashScreen();
  Task<> OpenContent();
  Task<> ShowSplashScreen();
  Task<> InitilizeLocalizationAndWaitForLoadingScreen();
  Task<> InstallGame();

  CompletionSource<> _ended;
  bool _hasFailed = false;
  Subscription _languageChanged;
  Ref<Engine::Catalogue> _content;
  Ref<Engine::Templates> _templates;
  Ref<Container> _game = std::make_shared<Container>();
};

}  // namespace Common
