/*
 * Binds the mine into the container: its view components, its canvas and its states. It also joins
 * a part to the map's hub, which waits for RequestMineStateEvent and then exits to the mine's root
 * state. The event is the only link from a requester to this part, so neither needs to know the
 * other.
 */
#include "events/gold-blast/GoldBlastInstaller.h"

#include "base/Container.h"
#include "events/gold-blast/RootMineState.h"
#include "map/hub/api/HubPart.h"

namespace Features::GoldBlast {

namespace {
class MineHubPart : public Hub::HubPart {
 public:
  explicit MineHubPart(Factory<RootMineState> mine) : _mine(std::move(mine)) {}
  // Other events give a null pointer here, so the part reports them as not handled and stays as it
  // is.
  bool HandleEvent(const ControllerEvent& event) override {
    auto* request = event.As<RequestMineStateEvent>();
    if (request) Complete(StateMachineTools::Exit(_mine).WithoutPayload());
    return request;
  }

 private:
  Factory<RootMineState> _mine;
};
}  // namespace

void InstallMine(Container& container) {
  Engine::RegisterComponents<MoleView, MineCanvas, MinePopupView, GoldBlastHowToPlayView, PlayfieldMineGameStartView>();
  BindHolder<MineCanvas>(container);
  container.Bind<GoldBlastLaunchState>();
  container.Bind<GoldBlastHowToPlayState>();
  container.Bind<RootMineState>();
  container.Bind<OfferMineState>();
  container.Bind<PlayfieldMineGameStartState>();
  container.Bind<PlayfieldMineGameActiveState>();
  container.Bind<PlayfieldMineGamePauseState>();
  container.Bind<PlayfieldMineAreYouSureState>();
  container.Bind<MineHubPart>().Transient().Joins<Hub::MapHub>();
}

}  // namespace Features::GoldBlast
