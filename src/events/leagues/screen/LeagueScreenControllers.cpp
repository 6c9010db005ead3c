/*
 * Sets up and serves the leagues' screen: it opens the canvas, loads the popup's assets ahead,
 * counts down a league's time and links the missions badge to the popup. The canvas is registered
 * with the shared camera, meter and background services. The timer follows ticks, data updates and
 * tab clicks, all of which end in ProcessTimer.
 */
#include "events/leagues/screen/LeagueScreenControllers.h"

#include "engine/scene/Scene.h"
#include "events/leagues/views/LeagueBoardViews.h"
#include "events/pass/api/FarmerPassFlags.h"
#include "framework/states/StateMirrorEvent.h"
#include "presentation/badges/BadgeRegions.h"

namespace Features::MasterLeagues {

Task<> MasterLeaguesCanvasController::OnInitialize(CancellationToken token) {
  auto canvas = co_await OpenView<MasterLeagueCanvas>("MasterLeagueCanvas", Engine::Scene::Current().Root(), token);
  canvas->SetUICamera(&_use.Cameras->Get(Common::CameraId::MasterLeagueUI));
  Resources().Attach(_use.CreditsMeter->SetCreditsMeterView(*canvas->CreditsMeter));
  // Hidden until needed; the popup shows the meter only while prize coins fly.
  _use.CreditsMeter->SetVisibility(false);
  Resources().Attach(_use.Background->SetBackgroundCanvasView(*canvas->Owner().Get<Common::BackgroundCanvas>()));
  // Comes last, so whoever gets the canvas from the holder finds camera, meter and background set.
  Resources().Attach(_use.Holder->GetDisposableFromBindObject(canvas));
}

Task<> MasterLeaguesPrewarmController::OnInitialize(CancellationToken token) {
  token = GetCancellationToken(token);
  co_await Children().InitAndRun(_levelStart, _canvas->OwnerLink(), token);
  // The same name under which the popup's state opens its view.
  co_await Assets().LoadAsync<MasterLeagueStateView>("MasterLeagueState", token);
  for (auto* row : {"MasterLeaguesUserRow", "MasterLeaguesSelfUserRow"}) {
    co_await Assets().LoadAsync<MasterLeaguesLeaderboardUserRowView>(row, token);
  }
}

// ---- the timer

Task<> MasterLeaguesTimerController::OnInitialize(Engine::Link<MasterLeaguesTimerView> view, CancellationToken token) {
  _view = view;
  co_await view->LoadTimerTextsTranslation();
  // The texts may arrive after the controller was stopped; then nothing may be listened to any
  // more.
  token.ThrowIfCancelled();
  // Fills the text at once rather than at the first tick.
  ProcessTimer();
  Listen(_use.Ticker->TickElapsed, &MasterLeaguesTimerController::ProcessTimer);
  Listen(_use.Leagues->LeagueDataUpdated, [this](ContestTag tag) {
    if (tag == _league) ProcessTimer();
  });
}

void MasterLeaguesTimerController::ProcessTimer() {
  using enum MasterLeaguesDataState;
  // Ticks can still come when the view is gone.
  if (!_view) return;
  auto data = _use.Leagues->GetLeagueData(_league);
  if (data->State == Fetching || data->State == Finished || data->State == Error) return _view->SetFetchingText();
  // The run is read only for an active league. Every other state left here shows 0.
  _view->UpdateTimer(data->IsActive() ? data->Run->TimeRange.GetTimeTillFinish(_use.Time->GetCurrentTime()) : 0);
}

bool MasterLeaguesTimerController::HandleEvent(const ControllerEvent& event) {
  auto* clicked = event.As<MasterLeagueTabClickedEvent>();
  // The statistics tab belongs to no league, so the timer keeps counting for the one before.
  if (!clicked || clicked->SelectedTab == MasterLeaguesTabType::Statistic) return Controller::HandleEvent(event);
  _league = GetTabLeagueTag(clicked->SelectedTab);
  ProcessTimer();
  return true;
}

// ---- the missions

Task<> MasterLeaguesMissionsBadgeHandler::Running(CancellationToken token) {
  if (!_use.Flags->IsActiveFeature(Common::FeaturesID::FarmerPass)) co_return;
  Listen(_use.Missions->MissionsPopupRequested, [this](auto) { OnMissionsPopupRequested(); });
  // The holder is captured by value and checked at each use, because the regions may be switched
  // after the popup has closed.
  _use.Aligner->SetRegions([holder = Payload()->MissionsHolder] {
    return Common::MakeMasterLeagueRegions(holder, [holder](bool isActive) {
      if (holder) holder->SetActive(isActive);
    });
  });
  co_await Children().Run(_use.Badges, {}, {.Token = token});
}

void MasterLeaguesMissionsBadgeHandler::OnMissionsPopupRequested() {
  // A waiting masters league prize goes first, so the request is dropped.
  if (_use.Leagues->GetLeagueData(ContestTag::MastersLeague)->ContainsReward()) return;
  // The state that opens the missions runs in the overlay machine, beside this controller and not
  // above it, so a plain bubbling event wouldn't reach it.
  BubbleEvent(
      StateMirrorEvent(*this, MasterLeagueOpenMissionsPopupEvent(Missions::MissionsPopupRequestSource::MasterLeagues)));
}

}  // namespace Features::MasterLeagues
