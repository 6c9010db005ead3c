/*
 * Keeps the second farm's badge on the map in step with the status of the farm feature. Status
 * changes, and ticks while the farm is active, lead to UpdateOnce, which loads the template if
 * needed, places or removes the badge and sets its line of text. The status shown last is kept and
 * decides what a click does. A template that isn't downloaded yet is left for a later update, and
 * a full row of badges is remembered so that it isn't asked again on each tick.
 */
#include "farm/v2/hud/FarmV2PermanentBadge.h"

#include "engine/scene/LinkFields.h"
#include "farm/v2/service/FarmV2Names.h"
#include "presentation/localization/Terms.h"

namespace Features::FarmV2 {

void FarmV2PermanentBadgeView::Describe(Fields<FarmV2PermanentBadgeView>& f) {
  f.Base<BadgeView>();
  // The string is the name of the field in the scene data and differs from the member's name, so
  // either can't simply be renamed to match the other.
  f("_lobbyBadgeAnimatedTimerView", &FarmV2PermanentBadgeView::AnimatedTimerView);
}

Task<> FarmV2PermanentBadgeController::OnInitialize(CancellationToken) {
  // Kept because updates started by ticks and status changes get no token of their own.
  _disposeControllerToken = GetCancellationToken();
  Subscriptions().Attach([this] {
    _tick.reset();
    RemoveBadge();
  });
  Listen(_use.Feature->StateChanged, [this] { UpdateBadge().Forget(); });
  return UpdateBadge();
}

// Brings the badge in line with the current status. It may be run again at any time, since each
// step first looks at what is already there.
Task<> FarmV2PermanentBadgeController::UpdateOnce() {
  using enum FarmV2Status;
  if (_use.Feature->Status() != Disable && !_farmPermanentBadgePrefab) {
    co_await LoadTemplate();
    // The controller may have been disposed during the load, and a badge placed after that would
    // never be removed.
    _disposeControllerToken.ThrowIfCancelled();
  }
  // Read again, because the status may have changed while the template was loading.
  auto status = _use.Feature->Status();
  if (status != Active) {
    _tick.reset();
  } else if (!_tick) {
    _tick = _use.Ticker->TickElapsed.Subscribe(this, [this] { UpdateBadge().Forget(); });
  }
  // Comes before placing, so a farm disabled during the load doesn't get a badge.
  if (status == Disable) co_return RemoveBadge();
  if (!_farmPermanentBadgeView && _farmPermanentBadgePrefab) PlaceBadge();
  // Without a view the shown status stays as it was: the template isn't there yet or the row had
  // no room.
  if (!_farmPermanentBadgeView) co_return;
  _farmStatus = status;
  auto& line = *_farmPermanentBadgeView->AnimatedTimerView;
  // An active farm needs no line of text, so it is hidden. Otherwise it shows the retry text after
  // a failed load and the loading text in the remaining cases.
  line.Owner().SetActive(status != Active);
  if (status != Active) line.UpdateText(status == FarmAssetsLoadingFailed ? _retryLocale : _loadingLocale);
}

Task<> FarmV2PermanentBadgeController::LoadTemplate() {
  namespace Terms = Common::Localization::Farm;
  auto key = FarmV2AddressablesNames::FarmV2PermanentBadgeKey;
  Logger().Information("FarmV2 Permanent Farm Badge prefab load started");
  // Anything above zero bytes means that the assets aren't on the device yet. The template stays
  // empty, and the next update tries again.
  if (co_await Assets().GetAssetsDownloadSize(_disposeControllerToken, {key}) > 0)  // the feature downloads it
    co_return Logger().Information("FarmV2 Permanent Farm Badge prefab load failed");
  auto loaded = co_await Assets().LoadAsync<FarmV2PermanentBadgeView>(key, _disposeControllerToken);
  Logger().Information("FarmV2 Permanent Farm Badge prefab loaded");
  _loadingLocale = co_await Common::GetTranslation(Terms::FarmBadge_Timer_Loading);
  _retryLocale = co_await Common::GetTranslation(Terms::FarmBadge_Timer_Retry);
  // Set last, so a template that is present implies that both texts are loaded.
  _farmPermanentBadgePrefab = loaded;
}

void FarmV2PermanentBadgeController::PlaceBadge() {
  if (_hasFoundNoRoom) return;
  _farmPermanentBadgeView = _use.Aligner->AddBadge(_farmPermanentBadgePrefab, Common::BadgeType::MyFarmV2);
  _hasFoundNoRoom = !_farmPermanentBadgeView;
  if (_hasFoundNoRoom) return;
  Listen(_farmPermanentBadgeView->OnBadgeClick, &FarmV2PermanentBadgeController::OnBadgeClick);
  Logger().Information("FarmV2 Permanent Farm Badge Added to Aligner");
}

void FarmV2PermanentBadgeController::RemoveBadge() {
  // Forgets the full row, so a farm that is enabled again gets a new try at a place.
  _hasFoundNoRoom = false;
  // Emptied before the aligner is called, so a second call finds nothing to remove.
  auto view = std::exchange(_farmPermanentBadgeView, nullptr);
  if (!view) return;
  _use.Aligner->RemoveBadge(view->OwnerLink(), Common::BadgeType::MyFarmV2);
  Logger().Information("FarmV2 Permanent Farm Badge Removed from Aligner");
}

void FarmV2PermanentBadgeController::OnBadgeClick() {
  // Acts on the status that the player saw, not on a newer one. While the farm is still loading, a
  // click does nothing.
  if (_farmStatus == FarmV2Status::Active) _use.Observer->RequestOpen();
  if (_farmStatus == FarmV2Status::FarmAssetsLoadingFailed) _use.Feature->TriggerUpdateFarmStatusByUserAction();
}

}  // namespace Features::FarmV2
