/*
 * Fills the pyramids from the player's record and, after a first win, winds the middle one back.
 * UpdatePyramidView sets rows, slots and chest at once and then waits for the name and fruit. It
 * works out the crop from the stored page at the time of the call, so whoever turns a page must
 * store it before asking for an update.
 */
#include "farm/glade/scene/GladePyramidController.h"

#include "farm/glade/rules/GladePages.h"
#include "map/scene/loading/MapAssets.h"

namespace Features::GoldenGlade {

using Look = GladeChallengeView::Look;

Task<> GladePyramidController::OnInitialize(Common::RootGladeStatePayload payload, CancellationToken) {
  // The pyramids are filled before one is wound back, because filling sets each slot's look from
  // the record and would undo the preparation.
  for (int direction : {-1, 0, 1}) co_await UpdatePyramidView(direction);
  auto& played = payload.OldCropGladeIndex;
  auto& pyramid = _group->GetPyramidView(0);
  if (payload.IsAfterWin() && played.CropIndex == pyramid.CropIndex() &&
      DidPlayerWinLevelForTheFirstTime(*_progress.Crops->Get(), played)) {
    PreparePyramidToComplete(pyramid, played);
  }
}

Task<> GladePyramidController::UpdatePyramidView(int direction) {
  auto token = GetCancellationToken();
  token.ThrowIfCancelled();
  Engine::Link<GladePyramidView> pyramid = _group->GetPyramidView(direction);
  int crop = _progress.ShownCrop() + direction;
  bool isVisible = IsPyramidVisible(*_progress.Crops->Get(), _progress.ShownPage().GladeMapIndex, crop);
  pyramid->Owner().SetActive(isVisible);
  // A hidden pyramid gets its crop too. An earlier call that still waits for its name or fruit
  // then finds another crop here and drops them.
  pyramid->SetCrop(crop);
  if (!isVisible) co_return;

  UpdateChallenges(*pyramid);
  int row = _progress.CurrentRow(crop);
  bool isFinished = AreCropGladeFinished(*_progress.Crops->Get(), crop);
  pyramid->SetActiveRow(row);
  pyramid->SetGladeChestProgressStatus(isFinished);
  if (!isFinished) row == MaxRowsInPyramid - 1 ? pyramid->PlayIdleArrowAnimation() : pyramid->PlayIdleChestAnimation();

  auto name = co_await Common::GetCropPluralName(crop);
  token.ThrowIfCancelled();
  auto fruit = co_await Map::LoadCropFruitSprite(Assets(), Common::CropType(crop), token);
  if (pyramid->CropIndex() != crop) co_return;  // the player has gone on meanwhile
  pyramid->GoldenChallenge().SetCropName(name);
  pyramid->SetFruit(fruit);
}

void GladePyramidController::UpdateChallenges(GladePyramidView& pyramid) {
  auto crops = _progress.Crops->Get();
  int crop = pyramid.CropIndex();
  // Aligns the levels to the last slots. A glade with 3 levels fewer than MaxLevelsInPyramid
  // starts at -4, so the first three slots get -3, -2 and -1 and are hidden, and the fourth gets
  // level 0.
  Common::CropGladeIndex level(crop, GetNumberOfLevelsInGlade(crop) - MaxLevelsInPyramid - 1);
  for (auto& slot : pyramid.Challenges()) {
    ++level.Index;
    auto* deal = level.Index < 0 ? nullptr : GetOriginalGladeLevelProperty(*_levels, level);
    slot->CropGladeIndex = level;
    slot->Owner().SetActive(deal != nullptr);
    if (!deal) continue;
    slot->SetChallengeNumber(level.Index + 1);
    slot->SetChallengeDifficulty(deal->GladeDifficulty);
    int row = GetRowIndexForGladeIndex(level);
    if (!IsGladeRowUnlocked(*crops, crop, row)) {
      slot->SetLook(Look::Locked);
      continue;
    }
    // The row is enabled before its level is read, since the lines below use that level's entry
    // without a check.
    SetGladeRowEnabled(*TryGetPlayerCropProperty(*crops, level), crop, row);
    auto played = GetPlayerGladeLevelProperty(*crops, level);
    slot->SetLook(played->NumWon > 0 ? Look::Completed : Look::Active, IsGladeRowCompleted(*crops, crop, row));
    slot->SetNumberOfStars(played->NumStars);
  }
}

void GladePyramidController::PreparePyramidToComplete(GladePyramidView& pyramid, const Common::CropGladeIndex& won) {
  int crop = won.CropIndex, oldRow = GetRowIndexForGladeIndex(won), row = _progress.CurrentRow(crop);
  auto setLook = [&](int rowIndex, Look look) {
    auto [first, last] = GetGladeRow(crop, rowIndex);
    for (int level = first; level <= last; ++level) pyramid.Challenge(level).SetLook(look);
  };
  // The rows differ when the win has finished a row. If level 4 ends row 0, levels 0 to 4 look
  // completed and row 1 is locked again.
  if (row != oldRow) {
    setLook(oldRow, Look::Completed);
    setLook(row, Look::Locked);
    pyramid.SetActiveRow(oldRow);
  }
  pyramid.SetGladeChestProgressStatus(false);
  // An update starts no idle animation for a finished glade, so the arrow that belongs to the top
  // row is started here.
  AreCropGladeFinished(*_progress.Crops->Get(), crop) ? pyramid.PlayIdleArrowAnimation()
                                                      : pyramid.PlayIdleChestAnimation();
  // This comes last, because completing the old row's look has covered the won level as well.
  pyramid.Challenge(won.Index).SetLook(Look::Active);
}

}  // namespace Features::GoldenGlade
