/*
 * Asks the player whether a failed request is to be sent again. The caller picks a popup with
 * ErrorPopupArgs, runs the controller and awaits an ErrorPopupResult; the view merely passes on
 * presses as events, which the controller turns into that result.
 */
#pragma once
#include "base/CompletionSource.h"
#include "common/player/storage/SaveTroubles.h"
#include "framework/controllers/KeepsPayload.h"
#include "presentation/flows/Loader.h"
#include "presentation/windows/ClosableWindow.h"
#include "presentation/windows/OpensViews.h"
#include "presentation/windows/background/BackgroundControllers.h"

namespace Features::Farm {

enum class ErrorPopupResult { TryAgain, Close };

struct ErrorPopupArgs {
  std::string PopupKey;
  bool IsNeedBlackBackground = false;

  static ErrorPopupArgs GetNoConnectionPopupArgs() { return {"NoConnectionPopup"}; }
  static ErrorPopupArgs GetOopsPopupArgs() { return {"OopsPopup"}; }
  // Returns a changed copy, so it can follow the functions above:
  // GetOopsPopupArgs().WithBackground() gives OopsPopup with the background.
  ErrorPopupArgs WithBackground(bool isNeeded = true) const { return {PopupKey, isNeeded}; }
};

class ErrorPopupView : public Common::ClosableWindow {
 public:
  // Raised by the button that OnCreated binds; closing has its own event, OnClose.
  Event<> TryAgain;
  static void Describe(Fields<ErrorPopupView>& f);

 protected:
  void OnCreated() override;

 private:
  Engine::Link<Engine::Button> _tryAgainButton;
};

/// Tells of a failed request above everything else, and ends with the player's first answer.
class ErrorPopupControllerWithResult : public KeepsPayload<ControllerWithResult<ErrorPopupArgs, ErrorPopupResult>>,
                                       public Common::OpensViews {
 public:
  ErrorPopupControllerWithResult(Factory<Common::BackgroundAtCustomPlaceController> background,
                                 Ref<Common::IOverlayCanvas> overlay, Optional<Common::SaveTroubles> troubles)
      : _background(std::move(background)), _overlay(std::move(overlay)), _troubles(std::move(troubles)) {}

  /// Serves the back key of a state: closes the popup among its children. False when there is none.
  static bool CloseBelow(ControllerBase& parent);

 private:
  Task<ErrorPopupResult> RunningForResult(CancellationToken token) override;
  Task<> OnStop(bool isForced) override;

  Factory<Common::BackgroundAtCustomPlaceController> _background;
  Ref<Common::IOverlayCanvas> _overlay;
  // May be missing, so RunningForResult checks before it reminds.
  Optional<Common::SaveTroubles> _troubles;
  // Null until OpenView has finished, which OnStop has to allow for.
  Ref<ErrorPopupView> _popupView;
  // Takes one answer and is not reset, so a controller instance serves a single question.
  CompletionSource<ErrorPopupResult> _completionSource;
};

}  // namespace Features::Farm
