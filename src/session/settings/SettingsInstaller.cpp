/*
 * Registers the settings windows, their controllers and helpers with the container.
 */
#include "session/settings/SettingsInstaller.h"

#include "assets/pools/GlobalPrewarmPrefabsController.h"
#include "session/settings/SettingsStateImplementation.h"

namespace Features::Settings {

void InstallSettings(Container& container) {
  Engine::RegisterComponents<DeleteAccountConfirmationPopupView>();
  // The prewarmed prefab and the one that OnOpen asks for share this constant, so they can't drift
  // apart.
  Common::BindPrewarm<Common::SettingsView>(container, SettingsStateImplementation::SettingsPopupName, 0);
  // Users of the abstract SettingsState get this implementation.
  container.Bind<SettingsStateImplementation>().As<Common::SettingsState>();
  container.Bind<SoundSettingsState>();
  container.Bind<GameRulesState>();
  container.Bind<SelfExclusionLinkHandler>().Single();
  container.Bind<ResponsibleGamingController>();
  container.Bind<DeleteAccountAnalytics>().Single();
  container.Bind<DeleteAccountButtonViewController>();
  container.Bind<DeleteAccountConfirmationPopupState>();
}

}  // namespace Features::Settings
