/*
 * Plays out the placing of claimed decorations on the farm, together with the celebration of a
 * full collection and the entries that lead to these states. DecoPlacementState gathers the ids in
 * OnInitialize, has RunningForResult start the request for them, and in OnSuccess visits them one
 * by one before it goes back to the distribution. The same list of ids feeds the request and the
 * animations, so a season that changes meanwhile doesn't alter what is shown.
 */
#include "farm/deco/placement/DecoPlacementState.h"

#include "base/FrameLoop.h"
#include "base/WhenAll.h"
#include "engine/scene/LinkFields.h"
#include "farm/season/api/FarmAddressablesNames.h"
#include "framework/controllers/RunController.h"

namespace Features::Deco {

using StateMachineTools::GoTo;

// ---- the celebration

void FarmDecoCollectionCompletePopupView::Describe(Fields<FarmDecoCollectionCompletePopupView>& f) {
  f("_animation", &FarmDecoCollectionCompletePopupView::_animation);
}

Task<> FarmDecoCollectionCompletePopupView::Play(CancellationToken token) {
  return _animation->Play(AnimationName, false, Common::AnimCancellationType::Throw, std::move(token));
}

Task<> FarmDecoCollectionCompletePopupController::OnInitialize(CancellationToken token) {
  auto background = Children().Create(_background);
  co_await background->Initialize({}, token);
  auto popup = co_await OpenView<FarmDecoCollectionCompletePopupView>(
      Farm::FarmAddressablesNames::DecoCollectionCompletePopup, _canvas->OwnerLink(), token);
  co_await WhenAll(TaskList(background->Execute(token), popup->Play(token)));
  co_await Kill(background, token.IsCancelled());
}

// ---- the placement

Task<> DecoPlacementState::OnInitialize(CancellationToken token) {
  Resources().Attach(_use.Assets);
  // HasDecoItem is asked below, so the areas must be there first; otherwise a decoration whose
  // area is still to come would be reported as a mismatch.
  co_await WaitUntil([decorations = _use.Decorations] { return decorations->AllAreasInstantiated(); },
                     GetCancellationToken(token));
  if (auto season = _use.Farm->Get()) {
    for (auto& decoration : season->Decorations) {
      // With 3 claimed, 5 in another state and 7 claimed but without an item on the farm, the list
      // becomes {3}, 7 is reported and 5 is passed over.
      if (decoration.State != Common::DecorationState::Claimed) continue;
      if (_use.Decorations->HasDecoItem(decoration.DecorationId)) {
        _claimedDecoIds.push_back(decoration.DecorationId);
      } else {
        _use.Alerts->SendDecoPlacementMismatchAssets(decoration.DecorationId, season->SeasonId);
      }
    }
  }
  _placed = co_await Common::LoadAudioConfigAsync(_use.Assets, Farm::FarmAddressablesNames::DecoPlacementConfigName,
                                                  GetLogger<DecoPlacementState>(), token);
}

Task<StackInstruction> DecoPlacementState::RunningForResult(CancellationToken token) {
  // The list is also empty without a season, or when no claimed decoration has its item on the
  // farm. No request is sent then.
  if (_claimedDecoIds.empty()) co_return Farm::BackToDistribution();
  // The request isn't awaited here: the state stays in WaitForAnswer, and OnSuccess ends with
  // Complete.
  SendRequestWithHandle(token).Forget();
  co_return co_await WaitForAnswer(Answer, token);
}

Task<> DecoPlacementState::OnSuccess(Farm::DecoPlacePackage, CancellationToken token) {
  auto placed = _claimedDecoIds;
  for (int decoId : placed) {
    co_await _use.Camera->Aim(_use.Decorations->GetAimRequest(decoId), token);
    // A cancellation during the camera's move stops here, before the sound and the animation
    // start.
    token.ThrowIfCancelled();
    // Not awaited, so the sound runs alongside the animation. Without its configuration the
    // decoration lands silently.
    if (_placed) _use.Audio->PlayAudio(_placed, token).Forget();
    co_await _use.Decorations->AnimateStageComplete(decoId, token);
  }
  if (AllItemsPlaced()) co_await Children().RunToDispose(_use.Celebration, {}, {.Token = token});
  auto task = _use.Chapters->GetCurrentChapterTaskAimRequestByState(Common::FarmTaskState::Active);
  // The zoom is finished before the move begins, as these are two awaited requests.
  co_await _use.Camera->Aim({.Scale = task.Scale}, token);
  co_await _use.Camera->Aim({.Move = task.Move}, token);
  Complete(Farm::BackToDistribution());
}

// Purchased counts as well as Claimed. Without a store state the answer is false; a state with an
// empty item list gives true.
bool DecoPlacementState::AllItemsPlaced() const {
  using enum Common::DecoItemState;
  auto store = _use.Store->Get();
  return store && std::ranges::all_of(store->StoreItems,
                                      [](auto& item) { return item.State == Purchased || item.State == Claimed; });
}

// ---- the entries

StackEntry DecoPlacementEntry::Make() {
  auto season = _farm->Get();
  // The count serves as a yes or no: two claimed decorations give 2, hence true.
  bool isDue = season && std::ranges::count(season->Decorations, Common::DecorationState::Claimed,
                                            &Common::DecorationData::State);
  return isDue ? GoTo(_placement).WithoutPayload() : nullptr;  // not ignored: going back leads to it
}

StackEntry DecoInfoEntry::Make() {
  if (!_use.Tutorials->ShouldShowDecoStoreIntroInFarm() || !_use.Store->Get()) return nullptr;
  // Marked before the popup opens, and only once a store state exists; without one the intro stays
  // due for a later call.
  _use.Tutorials->SetDecoStoreInfoPopupCompleted();
  return GoTo(_use.Info).WithPayload(_use.Canvas->OwnerLink());
}

}  // namespace Features::Deco
