/*
 * Leads the player through the first crate on the map. The check state goes on to the intro only
 * while the status is Introduction and the crate is on the map with a view. The intro scrolls to
 * the crate, points at it and waits for the tap, then hands over to the crate's usual click state
 * and the level state.
 */
#include "farm/crop-master/map/CropMasterIntroState.h"

#include "common/animation/AnimatorTasks.h"
#include "common/texts/UpperCaseGuid.h"
#include "farm/crop-master/map/GoToMostProfitablePlayerMarkerState.h"

namespace Features::CropMaster {

Task<> CropMasterTutorialInfoView::Show(CancellationToken token) {
  Owner().SetActive(true);
  return TriggerAsync(_animator, "PopupShow", std::move(token), Common::Sample::Now);
}
Task<> CropMasterTutorialInfoView::Hide() { return Common::TriggerAsync(_animator, "PopupHide"); }

Task<StackInstruction> CheckCropMasterIntroState::RunningForResult(CancellationToken) {
  // All three must hold. The status is asked first, so for a player past the introduction neither
  // the payload nor the crate's view is looked at.
  bool isDue = _facade->Status() == FeatureStatus::Introduction && _facade->IsCrateOnMap(Payload()) && _crate->View();
  co_return isDue ? StackInstruction(GoTo(_intro).Forward().WithoutPayload()) : GoBack();
}

Task<StackInstruction> CropMasterIntroState::RunningForResult(CancellationToken token) {
  if (_use.Facade->Status() != FeatureStatus::Introduction) co_return GoBack();  // it comes back here
  // One id goes with both the impression and the click, so that analytics can pair them.
  auto impression = Common::NewUpperCaseGuid();
  _use.Analytics->TrackIntroImpression(impression);
  co_await WaitForTapOnCrate(GetCancellationToken(token));
  _use.Analytics->TrackIntroClick(impression);
  _use.Facade->OnIntroPopupCrateClicked();
  co_return ManyStates().GoTo(_use.Click).WithoutPayload().GoTo(_use.Level).WithoutPayload().Done();
}

Task<> CropMasterIntroState::WaitForTapOnCrate(CancellationToken token) {
  constexpr Engine::vec2 kCrateShift(-330, 0), kInfoPosition(-440, 0), kMiddle(0, 50);
  co_await Children().Run(_use.Scroll, {_use.Crate->Position() + kCrateShift, 1}, {.Token = token});
  // A cancelled scroll ends here, before a prompt is put over the map.
  token.ThrowIfCancelled();
  auto& crate = _use.Crate->View()->Owner();
  Common::Tutorial::TargetedPrompt prompt(*this, _use.Prompts, crate, &_use.Cameras->Get(Common::CameraId::Map));
  prompt.AddHighlighter({.Offset = kMiddle, .StartSize = {800, 800}, .EndSize = {400, 400}, .Alpha = 0.5f});
  prompt.AddHand({.Offset = {-210, 50}, .Angle = -90, .Scale = 0.7f, .Delay = 0.5f});
  prompt.AddCloneButton({400, 400}, nullptr, kMiddle);
  co_await prompt.Initialize(token);
  auto info =
      co_await OpenView<CropMasterTutorialInfoView>("CropMasterTutorial", _use.Prompts.Overlay->OwnerLink(), token);
  info->Owner().SetPosition({kInfoPosition, 0});

  // The wait for the tap is created before the animations but awaited after them: an early tap
  // counts, yet the crate answers only when both have ended.
  auto tapped = prompt.WaitForTap(token);
  auto shown = info->Show(token);
  co_await prompt.Show(token);
  co_await std::move(shown);
  co_await std::move(tapped);
  // The view is asked for again, since the tap can take any time and the crate may have lost its
  // view by then.
  if (auto* view = _use.Crate->View()) view->PlayClickAnimation();
  // Not awaited, so the info fades while the prompt is taken down.
  info->Hide().Forget();
  co_await prompt.Kill();
}

}  // namespace Features::CropMaster
