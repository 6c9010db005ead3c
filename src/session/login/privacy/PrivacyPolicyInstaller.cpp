/*
 * Binds the privacy policy's facade, link handler, configurations and states, and joins the check
 * to the map's chain. A separate installer binds a startup step that marks the policy as accepted
 * without a popup.
 */
#include "common/configurations/SegmentedOptionProvider.h"
#include "common/startup/Initialize.h"
#include "map/hub/api/MapChain.h"
#include "session/login/LoginInstallers.h"
#include "session/login/privacy/PrivacyPolicyStates.h"

namespace Common {
namespace {

// Changes only a record that holds -1, which becomes 4. A player who accepted version 3 keeps the
// 3 and can still be asked about the update.
class AcceptEmbeddedPolicy : public IPostBaseInitialize {
 public:
  explicit AcceptEmbeddedPolicy(Ref<IRepository<ICommonDataPart>> player) : _player(std::move(player)) {}

  Task<> Initialize() override {
    if (_player->Get()->GDPRVersionAccepted != Features::Privacy::kNeverAccepted) return {};
    Update(*_player, [](auto& player) { player.GDPRVersionAccepted = Features::Privacy::kEmbeddedPolicyVersion; });
    return {};
  }

 private:
  Ref<IRepository<ICommonDataPart>> _player;
};

// Binds one provider for each listed config. A new config has to be added to the list in
// InstallPrivacyPolicy, or it gets no provider here.
template <class... TConfigs>
void BindPolicyConfigs(Container& container) {
  (container.Bind<SegmentedOptionProvider<TConfigs>>().template As<IOptionsRegistrator>().Single(), ...);
}

}  // namespace

void InstallPrivacyPolicy(Container& container) {
  using namespace Features::Privacy;
  Engine::RegisterComponents<PrivacyPolicyPopupView, PrivacyPolicyUpdatedPopupView>();
  container.Bind<PrivacyPolicyFacade>().As<IPrivacyPolicyFacade>().Single();
  container.Bind<PrivacyPolicyLinkHandler>().As<IPrivacyPolicyLinkHandler>().Single();
  BindPolicyConfigs<PrivacyPolicyUpdateEnabledConfig, PrivacyPolicyVersionConfig, EnglishPrivacyPolicyLinkConfig,
                    DeutschPrivacyPolicyLinkConfig, EnglishTermsOfServiceLinkConfig, DeutschTermsOfServiceLinkConfig>(
      container);
  container.Bind<CheckPrivacyPolicyState>();
  container.Bind<ShowPrivacyPolicyPopupState>();
  Features::Hub::JoinMapChain<CheckPrivacyPolicyState>(container, "CheckPrivacyPolicyState");
}

// Acceptance is written straight to the record, not through OnAcceptClick, so no analytics event
// is sent and OnAccept isn't raised.
void SkipPrivacyPopup(Container& container) {
  container.Bind<AcceptEmbeddedPolicy>().As<IPostBaseInitialize>().Transient();
}

}  // namespace Common
