#pragma once
#include "base/JoinTable.h"
#include "framework/states/State.h"
#include "map/scene/api/MapRequests.h"
#include "presentation/flows/Background.h"

namespace Features::Harvest {
class BaseHarvestPopupView;

/// Shows what the harvest brings; its button leads to HarvestCollectState.
class HarvestPopupState : public State<Common::RequestHarvestPopupStateEvent>, public Common::UseBackgroundAttribute {};
/// Pays the harvest and lets the map show it. Ends at the hub, a tutorial's request at the state below.
class HarvestCollectState : public State<Common::RequestHarvestStateEvent> {};

/// Reports how the harvest stands whenever the player comes to the map: at its entry, from the background, and with
/// another kind of account.
class HarvestEventSenderController : public Controller<> {};

/// The open harvest popup, for its parts.
struct IHarvestPopup {
  virtual ~IHarvestPopup() = default;
  virtual BaseHarvestPopupView& HarvestPopupView() const = 0;
  /// The player has collected or closed.
  virtual bool IsAnswered() const = 0;
  /// Collects with the rewards of a video that was watched.
  virtual void CollectWith(Ref<Common::RewardsDto> videoAdRewards) = 0;
  /// Says what a doubled harvest would bring.
  virtual Task<std::string> GetDoubleHarvestHintText() = 0;
};

/// A child of the popup's state. It is initialized before the popup shows; then the parts run one after the other, as
/// long as the player hasn't answered. Ranks: video offers 10, the daily harvest's tutorial 20, those of videos 30.
class HarvestPopupPart : public Controller<IHarvestPopup*> {
 protected:
  Task<> OnInitialize(IHarvestPopup* popup, CancellationToken) override {
    _popup = popup;
    return {};
  }
  IHarvestPopup* _popup = nullptr;
};
struct HarvestPopupParts {
  using Entry = HarvestPopupPart;
};

struct IHarvestCollectPart {
  virtual ~IHarvestCollectPart() = default;
  /// Right before they are granted.
  virtual void OnVideoAdRewards(const Common::RewardsDto&) {}
  /// The state that follows a harvest with the daily bonus, if any.
  virtual StackEntry AfterDailyHarvest() { return {}; }
};
struct HarvestCollectParts {
  using Entry = IHarvestCollectPart;
};

}  // namespace Features::Harvest
