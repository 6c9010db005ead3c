/*
 * Points a hand at the map's harvest button, waits for the tap, and then sends up a request for a
 * popup that explains the harvest. The lesson waits its turn behind the first crop's celebration:
 * until that is recorded, the run ends with false and stores nothing.
 */
#include "tutorials/map/steps/TutorialHarvestController.h"

#include "common/localization/Localization.h"
#include "framework/states/StateMirrorEvent.h"
#include "presentation/windows/popups/GenericPopupRequest.h"
#include "tutorials/core/TutorialTerms.h"

namespace Common::Tutorial {

Task<bool> TutorialHarvestController::OnRunningTutorial(CancellationToken token) {
  constexpr int kPopupWidth = 1200;
  // The crop's celebration comes earlier in the map's chain. When that has failed, both come with the next entry.
  auto firstCrop = TryGetPlayerCropProperty(*_base.Crops->Get(), CropLevelIndex{0, 0});
  // Covers a first crop without a record, one whose celebration hasn't been shown, and an area
  // without a button. The lesson stays due, though only while the player is at its level, as
  // IsDueAt counts it as shown after that.
  if (!firstCrop || !firstCrop->CropUnlockedShown || !_area->Button) co_return false;

  auto& button = _area->Button->CurrentButton().Owner();
  TargetedPrompt prompt(*this, _base.Prompts, button, _base.Canvas->UICamera());
  prompt.AddHighlighter({.Alpha = 0.5f});
  prompt.AddHand({{-250, 140}, 230});
  prompt.Add(_base.Prompts.Actions.PlayAudio, {});
  prompt.AddCloneButton(button.Size());
  co_await prompt.Initialize(token);
  co_await prompt.Show(token);
  co_await prompt.WaitForTap(token);

  // The two translations are handed over without being awaited, so the request goes out without
  // delay from them.
  auto request = TutorialGenericPopupRequest::BaseRequest(_base.Prompts.Overlay->OwnerLink(),
                                                          GetTranslation(Localization::Tutorial::HarvestTutorialTitle),
                                                          GetTranslation(Localization::Tutorial::HarvestTutorialText),
                                                          kPopupWidth, StateMachineTools::GoBack(), nullptr, nullptr);
  request.Picture = "HarvestPicture";
  BubbleEvent(StateMirrorEvent(*this, std::move(request)));
  // Stored before the prompt is removed, so the record doesn't depend on the removal coming to an
  // end.
  FinishTutorial(&ITutorialDataPart::TutorialHarvestShown);
  co_await prompt.Kill();
  co_return true;
}

}  // namespace Common::Tutorial
