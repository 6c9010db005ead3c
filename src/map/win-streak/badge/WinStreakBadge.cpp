/*
 * Shows the streak's badge on the map while a streak runs and keeps its carrots and timer up to
 * date. Running shows it at once or when the status changes. ShowBadge loads it, fills the view
 * and, for a timed streak, starts CountDown, which removes the badge at the end and waits until
 * there is time left again. The flag _isShown, set before loading, keeps these paths from adding
 * two badges.
 */
#include "map/win-streak/badge/WinStreakBadge.h"

#include <fmt/format.h>

#include "base/Fields.h"
#include "engine/scene/LinkFields.h"
#include "engine/text/Text.h"
#include "map/win-streak/rules/WinStreakStatusProvider.h"

namespace Features::WinStreak {

// Each row ends in idle_11, as does the row for a win, so any row can follow another from the same
// clip.
WinStreakBadgeView::WinStreakBadgeView()
    : _routine({BunnyRoutine::Row(std::vector<std::string>{"idle_11", "idle_11"}),
                BunnyRoutine::Row({"idle_12", "idle_11", "idle_11"}),
                BunnyRoutine::Row({"idle_13", "idle_11", "idle_11", "idle_13", "idle_11"})}) {}

void WinStreakBadgeView::Describe(Fields<WinStreakBadgeView>& f) {
  f.Base<BadgeView>();
  f("_crmPart", &WinStreakBadgeView::_crmPart);
  f("_permanentPart", &WinStreakBadgeView::_permanentPart);
  f("_timerView", &WinStreakBadgeView::_timerView);
  f("_animationAdapter", &WinStreakBadgeView::_animationAdapter);
  f("_carrotsCrmText", &WinStreakBadgeView::_carrotsCrmText);
  f("_carrotsPermanentText", &WinStreakBadgeView::_carrotsPermanentText);
}

void WinStreakBadgeView::Init(Common::WinStreakType type, bool needToPlayWinAnimation) {
  _crmPart->SetActive(IsTimed(type));
  _permanentPart->SetActive(!IsTimed(type));
  if (needToPlayWinAnimation) _routine.Interrupt(BunnyRoutine::Row(std::vector<std::string>{"idle_14", "idle_11"}));
}

// Both texts are written, the inactive part's too, so the type needn't be known here. Three
// carrots read "3/5".
void WinStreakBadgeView::UpdateCarrots(int carrots) {
  auto text = fmt::format("{}/{}", carrots, WinStreakConstants::MaxCarrotsAmount);
  _carrotsCrmText->Set(text);
  _carrotsPermanentText->Set(text);
}

Task<> WinStreakBadgeController::OnInitialize(CancellationToken) {
  Subscriptions().Attach([this] { RemoveBadge(); });
  // Updates that come before the view exists are skipped; ShowBadge sets the count itself once it
  // has one.
  Listen(_use.Progress->CarrotsCountUpdated, [this] {
    if (_view) _view->UpdateCarrots(_use.Progress->CarrotsCount());
  });
  return {};
}

Task<> WinStreakBadgeController::Running(CancellationToken token) {
  token = GetCancellationToken(token);
  Listen(_use.Status->EventStatusChanged, [this, token](bool) { ShowBadge(token).Forget(); });
  return ShowBadge(token);
}

Task<> WinStreakBadgeController::ShowBadge(CancellationToken token) {
  static const std::string kSoundKey = "SFX_Unique_win_streak_badge_appear_AudioConfig";
  // The exchange runs only when a streak is on, so a call without one leaves the flag alone. It
  // sets the flag before the first co_await, and a second call during loading returns here.
  if (!_use.Status->IsEventStarted() || std::exchange(_isShown, true)) co_return;
  auto sound = co_await Assets().LoadAsync<Common::AudioConfig>(kSoundKey, token);
  Common::ViewTemplate<WinStreakBadgeView> badge;
  try {
    badge = co_await Assets().LoadAsync<WinStreakBadgeView>("WinStreakBadge", token);
    token.ThrowIfCancelled();
  } catch (const OperationCanceled&) {
    co_return Logger().Warning(Common::BadgesConstants::MessageCanceled);
  } catch (const std::exception&) {
    co_return Logger().Error(Common::BadgesConstants::MessageError, std::current_exception());
  }
  auto* view = _use.Aligner->AddBadge(badge, Common::BadgeType::Winstreak);
  // If the aligner gives no view, the flag is cleared so that a later status change can try again.
  _isShown = view != nullptr;
  if (!view) co_return;
  _view = *view;
  auto type = _use.Status->WinStreakType();
  view->Init(type, _use.Progress->IsLastLevelWon());
  // Comes after Init, whose argument asks whether the last level was won.
  _use.Progress->NotifyWinAnimationFinished();
  view->UpdateCarrots(_use.Progress->CarrotsCount());
  Listen(view->OnBadgeClick, [this] {
    _use.Analytics->SendLobbyClickImpressionEvent();
    _use.Observer->Clicked();
  });
  if (IsTimed(type)) CountDown(token).Forget();
  _use.Audio->PlayAudio(sound, token, {.Channel = kSoundKey + "Channel"}).Forget();
}

Task<> WinStreakBadgeController::CountDown(CancellationToken token) {
  do {  // the next streak may have begun in the last second of this one
    co_await Children().RunToDispose(_use.Timer, CountdownOf(_use.Status, _view->TimerView()), {.Token = token});
    token.ThrowIfCancelled();
  } while (_use.Status->GetTimeToEnd() > 0);
  RemoveBadge();
  // After a sign-in the configuration of a streak that goes on comes again.
  co_await WaitUntil([this] { return _use.Status->GetTimeToEnd() > 0; }, token);
  // Returns at once if a status change has already brought the badge back.
  co_await ShowBadge(token);
}

void WinStreakBadgeController::RemoveBadge() {
  if (_view) _use.Aligner->RemoveBadge(_view->OwnerLink(), Common::BadgeType::Winstreak);
  _view = {};
  _isShown = false;
}

}  // namespace Features::WinStreak
