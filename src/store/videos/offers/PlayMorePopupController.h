/*
 * Declares the popup that offers a level discount for a video: its view, what it is opened with,
 * and the controller that returns the choice. The owner starts it with a PlayMorePayload and may
 * answer in the player's place through Choose.
 */
#pragma once
#include <optional>

#include "base/Cancellation.h"
#include "base/Fields.h"
#include "common/rewards/RewardRecords.h"
#include "engine/scene/Link.h"
#include "engine/scene/Node.h"
#include "engine/text/Text.h"
#include "engine/ui/Button.h"
#include "framework/controllers/Controller.h"
#include "presentation/windows/OpensViews.h"
#include "presentation/windows/UIWindow.h"
#include "store/videos/api/IVideoAdService.h"

namespace Common::VideoAdService {

struct PlayMorePopupView : UIWindow {
  Engine::Link<Engine::Button> WatchAdButton, MissOutButton;
  Engine::Link<Engine::Text> PopupText;
  static void Describe(Fields<PlayMorePopupView>& f);
};

struct PlayMorePayload {
  Engine::Link<Engine::Node> TargetTransform;
  // Held by value, so the popup does not depend on the caller's list of rewards.
  SkuRewardData Discount;
};

/// Says what discount a video would bring, and ends with the player's choice.
class PlayMorePopupController : public ControllerWithResult<PlayMorePayload, VideoAdPlayMoreButtonType>,
                                public OpensViews {
 public:
  /// The first choice counts. For the buttons and the back key.
  void Choose(VideoAdPlayMoreButtonType choice) { _choice = _choice.value_or(choice); }

 private:
  Task<> OnInitialize(PlayMorePayload payload, CancellationToken token) override;
  Task<VideoAdPlayMoreButtonType> RunningForResult(CancellationToken token) override;

  Engine::Link<PlayMorePopupView> _view;
  // Empty until the first choice, which ends the wait in RunningForResult. A later tap, while the
  // popup hides, does not change it.
  std::optional<VideoAdPlayMoreButtonType> _choice;
};

}  // namespace Common::VideoAdService
