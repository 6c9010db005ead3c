/*
 * Joins the view models of the dice screen, which come in through Needs, with the views, which are
 * opened here and handed to them. The work is done during initialization; after that the ticker's
 * event keeps the timer going and the children do the rest. The private steps aren't independent:
 * OpenCanvas sets the link that the timer and the stop rely on.
 */
#pragma once
#include "common/lifecycle/ITickerProvider.h"
#include "common/player/records/UnsyncedData.h"
#include "events/dice/board/DiceQuestBoardViewModel.h"
#include "events/dice/canvas/DiceQuestAssets.h"
#include "events/dice/canvas/DiceQuestBoardCounterController.h"
#include "events/dice/states/DiceQuestErrorHandlingController.h"
#include "map/scene/api/MapQuestions.h"
#include "presentation/finance/CreditsMeterController.h"
#include "presentation/graphics/CameraSwitch.h"
#include "presentation/windows/OpensViews.h"
#include "presentation/windows/background/BackgroundCanvas.h"

namespace Features::DiceQuest {

/// Opens the screen: its cameras, its canvas with meters, timer and counter, and the board. All end with it.
class DiceQuestInitController : public Controller<>, public Common::OpensViews {
 public:
  struct Needs {
    Ref<DiceQuestAssetService> Skins;
    Ref<DiceQuestSounds> Sounds;
    Ref<DiceQuestCanvasViewModel> Canvas;
    Ref<DiceQuestBoardViewModel> Board;
    Ref<DiceQuestDataProviderService> Data;
    Ref<IDiceQuestAnalytics> Analytics;
    Ref<Common::IRepository<Common::UnsyncedData>> Device;
    Ref<Common::ITickerProvider> Ticker;
    Ref<Common::CameraSwitchViewModel> Cameras;
    Ref<Common::IBackgroundCanvasViewModel> Background;
    Ref<Common::CreditsMeterViewModel> CreditsMeter;
    Ref<Common::IRewardFormatConverterFacade> Formats;
    // May be absent; the player's marker then gets no picture from here.
    Optional<Map::IFacebookPictureService> Picture;
    Factory<Common::CreditsMeterController> Credits;
    Factory<Common::GemsMeterController> Gems;
    Factory<DiceQuestBoardCounterController> Counter;
    Factory<DiceQuestMusicController> Music;
    Factory<DiceQuestErrorHandlingController> Errors;
  };
  explicit DiceQuestInitController(Needs needs) : _use(std::move(needs)) {}

 private:
  Task<> OnInitialize(CancellationToken token) override;
  // Returns at once, as nothing is left to do after initialization.
  Task<> Running(CancellationToken) override { return {}; }
  Task<> OnStop(bool isForced) override;
  Task<> OpenCanvas(CancellationToken token);
  Task<> OpenBoard(CancellationToken token);
  Task<> ShowPicture(CancellationToken token);
  // Divides as double to keep parts of a second: 1500 ms gives 1.5. It dereferences _canvas, so it
  // may be called only once OpenCanvas has set it.
  void UpdateTimer() { _canvas->Timer->UpdateTimer(double(_use.Data->EventTimeLeftInMs()) / 1000); }

  Needs _use;
  Engine::Link<DiceQuestCanvasView> _canvas;
};

}  // namespace Features::DiceQuest
