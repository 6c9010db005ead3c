#pragma once
#include "farm/crop-master/popups/PicksTextView.h"
#include "farm/crop-master/rules/CropMasterFacade.h"
#include "framework/controllers/KeepsPayload.h"
#include "map/scene/api/RootMapState.h"
#include "map/scene/canvas/MapCanvas.h"
#include "presentation/flows/Background.h"
#include "presentation/windows/WindowState.h"

namespace Features::CropMaster {
class CropMasterExitFromMapToMiniGameState;
class GoToMostProfitablePlayerMarkerState;

/// The crate that the crop has earned: the player opens it, or plays the crop's levels again for a better one.
class CompleteCropPopupView : public Common::UIWindow {
 public:
  Event<> ReplayClicked, PickPrizesClicked;
  Task<> Init(CropProgressionData progression);
  static void Describe(Fields<CompleteCropPopupView>& f);

 protected:
  void OnCreated() override;

 private:
  Engine::Link<Engine::Image> _base;
  std::vector<Engine::Sprite> _bases;  // by CrateType
  Engine::Link<PicksTextView> _pickText;
  Engine::Link<Engine::Button> _replayButton, _pickPrizesButton;
  Engine::Link<Engine::Text> _starsCountText;
};

/// Has no way back but its two buttons. When it can't be shown the prizes are picked at once: the next crop waits for
/// them.
class CompleteCropPopupState : public Common::WindowState<CompleteCropPopupView, CompleteCropPopupOrigin>,
                               public Common::UseBackgroundAttribute {
 public:
  struct Needs {
    Ref<CropMasterFacade> Facade;
    Ref<Map::Views::MapCanvas> Canvas;
    Factory<CropMasterExitFromMapToMiniGameState> MiniGame;
    Factory<GoToMostProfitablePlayerMarkerState> Replay;
    Factory<Common::RootMapState> Map;
  };
  explicit CompleteCropPopupState(Needs needs) : _use(std::move(needs)) {}

 protected:
  Task<> OnOpen(CancellationToken token) override;
  Task<> OnClose() override { return {}; }
  StackInstruction AfterFailure() override { return ToMiniGame(); }

 private:
  StackInstruction ToMiniGame();

  Needs _use;
  std::optional<MiniGameOffer> _offer;
};

/// Runs on entering the map: a finished crop leads to the popup, a game that was left goes on.
class CheckCropCompletionState : public KeepsPayload<State<int>> {
 public:
  CheckCropCompletionState(Ref<CropMasterFacade> facade, Factory<CompleteCropPopupState> popup,
                           Factory<CropMasterExitFromMapToMiniGameState> miniGame)
      : _facade(std::move(facade)), _popup(std::move(popup)), _miniGame(std::move(miniGame)) {}

 private:
  Task<StackInstruction> RunningForResult(CancellationToken token) override;

  Ref<CropMasterFacade> _facade;
  Factory<CompleteCropPopupState> _popup;
  Factory<CropMasterExitFromMapToMiniGameState> _miniGame;
};

}  // namespace Features::CropMaster
