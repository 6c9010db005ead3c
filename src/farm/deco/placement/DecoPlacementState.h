/*
 * Declares what the farm shows of the player's decorations: the placement state, the celebration
 * it may start, and the entries through which the farm's machine reaches the placement and the
 * store's explanation. An entry answers with null when there is nothing to do. States and
 * controllers are held as factories, so deciding about an entry doesn't need the state itself. The
 * placement takes its ids from the season and asks the store's state only whether the collection
 * is complete.
 */
#pragma once
#include "farm/deco/service/DecoMessages.h"
#include "farm/deco/service/DecoStoreTutorialFacade.h"
#include "farm/deco/states/DecoStorePopupStates.h"
#include "farm/season/api/FarmCanvas.h"
#include "farm/season/api/FarmNetworkStateBase.h"
#include "farm/season/api/FarmProgress.h"
#include "farm/season/api/FarmViewModels.h"
#include "farm/season/api/IFarmProgressService.h"
#include "presentation/animation/AnimationAdapter.h"
#include "presentation/audio/AudioManager.h"
#include "presentation/flows/Background.h"
#include "presentation/windows/OpensViews.h"

// The decorations on the farm itself.

namespace Features::Deco {

/// A short celebration, as long as one animation.
class FarmDecoCollectionCompletePopupView : public Engine::Component {
 public:
  // Play asks for the animation by this string, so the popup's asset must have one of that name.
  static constexpr auto AnimationName = "animation";
  Task<> Play(CancellationToken token);
  static void Describe(Fields<FarmDecoCollectionCompletePopupView>& f);

 private:
  // Filled through the name given in Describe. Play uses it unchecked, so the popup's asset must
  // link it.
  Engine::Link<Common::AnimationAdapter> _animation;
};

/// The whole collection stands on the farm. The celebration is over with OnInitialize.
class FarmDecoCollectionCompletePopupController : public Controller<>, public Common::OpensViews {
 public:
  FarmDecoCollectionCompletePopupController(Factory<Common::BackgroundController> background,
                                            Ref<Farm::FarmCanvas> canvas)
      : _background(std::move(background)), _canvas(std::move(canvas)) {}

 private:
  Task<> OnInitialize(CancellationToken token) override;
  Task<> Running(CancellationToken) override { return {}; }

  Factory<Common::BackgroundController> _background;
  Ref<Farm::FarmCanvas> _canvas;
};

/// Has the server place the decorations that the player has, and shows each as it lands.
class DecoPlacementState : public Farm::FarmNetworkStateBase<State<>, Farm::DecoPlacePackage> {
 public:
  struct Needs {
    Farm::FarmNetworkNeeds Network;
    Ref<Farm::IFarmProgressService> Progress;
    Ref<Farm::SeasonProgressRepository> Farm;
    Ref<StoreStateRepository> Store;
    Ref<Farm::IFarmDecoViewModel> Decorations;
    Ref<Farm::IFarmChaptersViewModel> Chapters;
    Ref<Farm::FarmCameraViewModel> Camera;
    Ref<Farm::IFarmAlerts> Alerts;
    Ref<Common::IAssetProvider> Assets;
    Ref<Common::AudioManager> Audio;
    // Used only when AllItemsPlaced holds, and run to its end before the camera turns back to the
    // current task.
    Factory<FarmDecoCollectionCompletePopupController> Celebration;
  };
  // The base is initialised first and reads needs.Network while needs is still whole; the move
  // into _use comes after it.
  explicit DecoPlacementState(Needs needs) : FarmNetworkStateBase(needs.Network), _use(std::move(needs)) {}

 private:
  Task<> OnInitialize(CancellationToken token) override;
  Task<StackInstruction> RunningForResult(CancellationToken token) override;
  // Sends the ids as OnInitialize found them. RunningForResult has left already if there are none.
  Task<Farm::DecoPlacePackage> SendRequest(CancellationToken token) override {
    return _use.Progress->PlaceDecoItems(_claimedDecoIds, std::move(token));
  }
  Task<> OnSuccess(Farm::DecoPlacePackage package, CancellationToken token) override;
  bool AllItemsPlaced() const;

  Needs _use;
  // Filled in OnInitialize and only read afterwards. It keeps the season's order, which is also
  // the order in which the decorations are shown.
  std::vector<std::int32_t> _claimedDecoIds;
  // May stay null, in which case OnSuccess skips the sound.
  Ref<const Common::AudioConfig> _placed;
};

// ---- where they join the farm's machine

class DecoPlacementEntry : public Object, public Farm::IFarmStateEntry {
 public:
  DecoPlacementEntry(Ref<Farm::SeasonProgressRepository> farm, Factory<DecoPlacementState> placement)
      : _farm(std::move(farm)), _placement(std::move(placement)) {}
  // Looks at the season alone, whereas the state also drops decorations without an item on the
  // farm. So the state can be entered and leave again at once.
  StackEntry Make() override;

 private:
  Ref<Farm::SeasonProgressRepository> _farm;
  Factory<DecoPlacementState> _placement;
};

/// After the first purchase the store is explained once, on the farm.
class DecoInfoEntry : public Object, public Farm::IFarmStateEntry {
 public:
  struct Needs {
    Ref<DecoStoreTutorialFacade> Tutorials;
    Ref<StoreStateRepository> Store;
    Ref<Farm::FarmCanvas> Canvas;
    Factory<DecoStoreInfoPopupState> Info;
  };
  explicit DecoInfoEntry(Needs needs) : _use(std::move(needs)) {}
  // More than a query: when it returns an entry, it has already recorded the intro as completed.
  StackEntry Make() override;

 private:
  Needs _use;
};

}  // namespace Features::Deco
