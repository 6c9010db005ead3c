#pragma once
#include <filesystem>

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
  /// Shows the splash screen, then installs the game and runs it. Ends with the game; a failure that
  /// nothing below has handled quits the application.
  Task<> Start();
  /// The same up to the installation: nothing runs.
  Task<> Prepare();
  /// Writes the grey box of a screen as a file into content/templates of the folder that the program was started in,
  /// and quits. Nothing else runs.
  Task<> WriteTemplate(std::string key);
  /// Once the game has ended, which it does with the application, lets go of all that it holds.
  Task<> End();
  /// What kept the game from starting or going on, or the template from being written; none otherwise.
  const std::exception_ptr& Failure() const { return _failure; }
  const Ref<Container>& Game() const { return _game; }

  // Set before the start.
  ServicesLaunch Services;
  std::filesystem::path Content;  ///< the delivered content; empty: what lies beside the program

 private:
  Task<> QuitAfter(Task<> work);
  Task<> RunGame();
  Task<> WriteGreyBox(std::string key);
  Task<> InstallBehindSplashScreen();
  Task<> OpenContent();
  Task<> ShowSplashScreen();
  Task<> InitilizeLocalizationAndWaitForLoadingScreen();
  Task<> InstallGame();

  CompletionSource<> _ended;
  Subscription _languageChanged;
  std::exception_ptr _failure;
  Ref<Engine::Catalogue> _content;
  Ref<void> _interfaceAtlas;  // every screen uses it: it is loaded once
  Ref<Engine::Templates> _templates;
  Ref<Container> _game = std::make_shared<Container>();
};

}  // namespace Common
