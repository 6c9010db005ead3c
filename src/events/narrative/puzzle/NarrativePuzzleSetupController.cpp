/*
 * Gets the event's art, opens the puzzle view and makes one piece for each slot that is to be seen
 * in this opening. Art already in the holder is used first, and a download is the fallback. The
 * result sorts the pieces by their part in the reveal, so that the view model needs no slot
 * arithmetic of its own.
 */
#include "events/narrative/puzzle/NarrativePuzzleSetupController.h"

namespace Features::Narrative {

using namespace Common;

Task<Ref<NarrativePuzzleElementsViewModel>> NarrativePuzzleSetupController::RunningForResult(CancellationToken token) {
  using enum NarrativePuzzleState;
  auto& request = Payload();
  int cap = request.Config->EnergyCap(), viewed = request.Viewed, balance = request.Balance;
  auto art = _holder->AssetsOf(request.Config->AssetKey());  // a tap on the badge doesn't wait for the network
  if (!art) art = (co_await _downloads->LoadFeatureInTime<NarrativeAssets>(request.Config->AssetKey(), token)).Feature;
  token.ThrowIfCancelled();
  // Slots index the list directly, so it must hold at least as many pieces as the cap.
  if (!art || int(art->Pieces->List.size()) < cap) throw Error("Can't load Dynamic Assets for Puzzles");
  Resources().Attach([art] {});  // held, not disposed: the badge may share it

  auto element = co_await Assets().LoadAsync<NarrativePuzzleElementView>(NarrativeKeys::PuzzleElementPrefabName, token);
  auto view = co_await OpenView<NarrativePuzzleView>(NarrativeKeys::PuzzleContainerPrefabName,
                                                     request.FeatureContainerParentTransform, token);
  _skins->ApplyDynamicView(art->Backgrounds.get(), view->RootDynamicView());
  auto makePiece = [&](int slot, NarrativePuzzleState state, bool isShown) -> NarrativePuzzleElementView& {
    auto& piece = element.MakeUnder(view->PiecesParent());
    piece.Setup(state);
    _skins->ApplyDynamicView(&art->Pieces->List[size_t(slot)], piece.DynamicView());
    piece.Owner().SetActive(isShown);
    return piece;
  };

  auto puzzle = std::make_shared<NarrativePuzzleElementsViewModel>();
  puzzle->View = *view;
  puzzle->FirstSlotToReveal = viewed;
  for (int slot = 0; slot < viewed; ++slot) makePiece(slot, Revealed, true);
  // With 3 viewed, a balance of 5 and a cap of 9, slots 0 to 2 are shown, slot 3 has the locked
  // piece, 3 and 4 also get hidden revealed pieces, and 5 a hidden locked one. With nothing
  // waiting, the first locked piece simply stays and no second is made.
  if (viewed < cap) puzzle->TempPlaceholder = makePiece(viewed, Locked, true);
  for (int slot = viewed; slot < balance; ++slot) puzzle->ElementsToReveal.push_back(makePiece(slot, Revealed, false));
  if (viewed < balance && balance < cap) puzzle->Placeholder = makePiece(balance, Locked, false);
  co_return puzzle;
}

}  // namespace Features::Narrative
