/*
 * Builds the map badge through one refresh: wait for the configuration, load its art into the
 * holder, then show, renew or remove the badge. A valid configuration or the feature being
 * switched on starts that refresh, while a change of the record only touches the bell. Running
 * must store the token first, because each step checks it or passes it on. A click and the end of
 * the countdown lead to the same popup request.
 */
#include "events/narrative/badge/NarrativeBadgeController.h"

#include <fmt/format.h>

namespace Features::Narrative {

using namespace Common;

Task<> NarrativeBadgeController::Running(CancellationToken token) {
  _token = std::move(token);
  Subscriptions().Attach([this] {
    RemoveBadge();
    _use.Holder->Reset();
  });
  Listen(_use.Record->OnUpdated, [this](const RepositoryUpdateReason&) { UpdateBell(); });
  Listen(_use.Configs->NarrativeConfigLoadedWithResult, [this](bool isValid) {
    if (isValid && _isEnabled) Refresh().Forget();
  });
  Listen(_use.State->StateChanged, &NarrativeBadgeController::OnFeatureChanged);
  Listen(_use.Pass->ConfigUpdated, &NarrativeBadgeController::OnFeatureChanged);
  // The feature may have been on before the subscriptions existed, so its state is read once here.
  OnFeatureChanged();
  return {};
}

// Only a flip of the state acts, so repeated notices cost nothing. Switching off leaves the holder
// as it is and removes just the badge.
void NarrativeBadgeController::OnFeatureChanged() {
  if (_isEnabled == _use.State->IsFeatureEnabled()) return;
  _isEnabled = !_isEnabled;
  if (_isEnabled) return Refresh().Forget();
  RemoveBadge();
}

// The callers forget this task, so cancellation and failures are logged here instead of being
// thrown to them.
Task<> NarrativeBadgeController::UpdateOnce() {
  if (_token.IsCancelled()) co_return;
  try {
    if (!co_await _use.Configs->WaitForConfigOrTimeout(_token)) co_return;
    co_await UpdateAssetHolder();
    co_await UpdateBadge();
  } catch (const OperationCanceled&) {
    Logger().Warning(BadgesConstants::MessageCanceled);
  } catch (...) {
    Logger().Error(BadgesConstants::MessageError, std::current_exception());
  }
}

Task<> NarrativeBadgeController::UpdateAssetHolder() {
  auto config = _use.Configs->Config();
  if (!_use.Holder->AssetsOf(config->AssetKey())) {
    auto load = co_await _use.Downloads->LoadFeature<NarrativeAssets>(config->AssetKey(), _token);
    _token.ThrowIfCancelled();
    if (load.Status != AssetService::FeatureLoadStatus::Completed) {
      auto message = fmt::format("Narrative assets are not loaded with result {}. {}", ToText(load.Status),
                                 load.Exception ? MessageOf(load.Exception) : "");
      Logger().Error(message);
      _use.Analytics->SendNarrativeErrorReportEvent(message);
      // Only a key that is missing while online, for an event with no time left, gives up the
      // picture. After other failures the pieces go on waiting.
      bool isGone = load.Status == AssetService::FeatureLoadStatus::KeyNotFound && !load.IsOffline;
      if (isGone && _use.Event->TimeToEndSeconds() <= 0) CollectWithoutPicture(*config);
      co_return _use.Holder->MarkUnavailable();
    }
    // The cap is also the number of pieces, so a cap of 20 needs exactly 20 pictures; 19 or 21
    // make the art unavailable.
    if (int pieces = int(load.Feature->Pieces->List.size()); pieces != config->EnergyCap()) {
      Logger().Warning(
          fmt::format("Narrative pieces count in assets({}) is different from max puzzles amount from config({}).",
                      pieces, config->EnergyCap()));
      co_return _use.Holder->MarkUnavailable();
    }
    _use.Holder->Initialize(config->AssetKey(), load.Feature);
  }
  _use.MissionRewards->RestoreNarrativesRequested();
}

/// Nobody can place the pieces any more, and the next event waits for it.
void NarrativeBadgeController::CollectWithoutPicture(const NarrativeConfig& config) {
  if (_use.Data->NotCollectedPiecesCount() <= 0) return;
  auto record = *_use.Record->Get();
  // With 3 viewed and a balance of 7, a milestone at 5 is due and one at 10 is not.
  NarrativeRewardsRequest due{.MilestonesToCollect =
                                  config.MilestonesReached(record.EnergyViewed, record.EnergyBalance)};
  _use.Collector->Collect(due.MergedRewards(), record.EnergyBalance, true);
  Refresh().Forget();  // the next event may begin
}

Task<> NarrativeBadgeController::UpdateBadge() {
  bool isOver = _use.Event->TimeToEndSeconds() <= 0;
  _use.Event->SetEventExpired(isOver);
  // An event that is over keeps its badge while pieces wait, but without loaded art there is no
  // badge at all.
  if (!_use.Holder->IsFeatureLoaded() || (isOver && _use.Data->NotCollectedPiecesCount() == 0)) co_return RemoveBadge();
  auto badge = co_await Assets().LoadAsync<NarrativeBadgeView>(NarrativeKeys::LobbyBadgePrefabName, _token);
  _token.ThrowIfCancelled();
  // The feature may have been switched off during the load; going on would bring back a badge that
  // was just removed.
  if (!_isEnabled) co_return;
  // A later refresh reuses the view, so the click is subscribed once for each badge.
  if (!_view) {
    _view = _use.Aligner->AddBadge(badge, BadgeType::Narrative);
    if (!_view) co_return;
    _clicks = _view->OnBadgeClick.Subscribe(this, [this] {
      _use.Impressions->SendLobbyBadgeClickEvent();
      RequestNarrativePopupState();
    });
  }
  _use.Skins->ApplyDynamicView(_use.Holder->BadgeConfig(), _view->DynamicView());
  UpdateBell();
  if (!_countdown) RunCountdown().Forget();
}

Task<> NarrativeBadgeController::RunCountdown() {
  constexpr double kRedTime = NarrativeConstants::RedTimerThresholdSeconds;
  auto countdown = _countdown.emplace(CancellationSource::Linked({_token}));
  AnimatedTimerData timer{Self(&_view->TimerView()), _use.Event,
                          std::make_shared<TimeFormatConverterWithZeros>(kRedTime - 1), kRedTime};
  co_await Children().RunToDispose(_use.Timer, timer, {.Token = countdown.Token()});
  // RemoveBadge has already emptied _countdown by then, and a new badge may have put its own
  // there, which a reset would drop.
  if (countdown.IsCancelled()) co_return;
  _countdown.reset();
  if (_use.Data->NotCollectedPiecesCount() > 0) RequestNarrativePopupState();
}

void NarrativeBadgeController::UpdateBell() const {
  if (_view) _view->SetBellAmount(_use.Data->NotCollectedPiecesCount());
}

void NarrativeBadgeController::RequestNarrativePopupState() const {
  _use.Requests->RequestNarrativeState({NarrativeRequestSource::Badge, _use.Canvas->OwnerLink()});
}

// The countdown and the view are swapped for empty ones before use, so a call without a badge
// cancels and removes nothing.
void NarrativeBadgeController::RemoveBadge() {
  if (auto countdown = std::exchange(_countdown, std::nullopt)) countdown->Cancel();
  _clicks.Dispose();
  if (auto view = std::exchange(_view, {})) _use.Aligner->RemoveBadge(view->Owner(), BadgeType::Narrative);
}

}  // namespace Features::Narrative
