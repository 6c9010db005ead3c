/*
 * Runs the window of a won level: a timed celebration of fanfare, title and stars, after which the
 * body with its buttons and rewards slides in. Reset lays out the hidden starting state that
 * Celebrate and BringBody animate away from. PlayAnim owns the _celebration source, and its token
 * goes through every wait, so pressing a button cuts the sequence short. Particles and confetti
 * have sources of their own and play on until Reset stops them or they are disabled.
 */
#include "playfield/views/finish/WinWindow.h"

#include "base/FrameLoop.h"
#include "base/WhenAll.h"
#include "engine/motion/Figure.h"
#include "engine/ui/Button.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/LayoutGroup.h"
#include "playfield/views/finish/LevelStatsViews.h"
#include "playfield/views/finish/WinParticles.h"
#include "playfield/views/finish/WinStars.h"
#include "presentation/audio/AudioComponents.h"

namespace Features::Playfield::Views::FinishLevel {
using Engine::Along;
using Engine::Ease;
using Engine::vec3;

void FinishLevelBaseView::Describe(Fields<FinishLevelBaseView>& f) {
  f.Base<UIWindow>();
  f("_statsViewContainer", &FinishLevelBaseView::_statsViewContainer);
}
void FinishLevelBaseView::OnHide() {
  // Counting that still runs jumps to its end when the window hides. The link is tested because a
  // stats view may not have been set.
  if (_statsView) _statsView->StatsCancellationTokenSource().Cancel();
}

void FinishLevelBaseView::SetFinishStatsView(FinishLevelStatsBaseView& view) { _statsView = view; }

void FinishLevelWithWinView::ViewConfig::Describe(Fields<ViewConfig>& f) {
  f("StatsPositionWithRewards", &ViewConfig::StatsPositionWithRewards);
  f("StatsPaddingWithRewards", &ViewConfig::StatsPaddingWithRewards);
  f("StarsYOffsetOnPopup", &ViewConfig::StarsYOffsetOnPopup);
}
void FinishLevelWithWinView::Describe(Fields<FinishLevelWithWinView>& f) {
  f.Base<FinishLevelBaseView>();
  f("_popup", &FinishLevelWithWinView::_popup);
  f("_popUpRoot", &FinishLevelWithWinView::_popUpRoot);
  f("_replayAndNextBtnGO", &FinishLevelWithWinView::_replayAndNextBtnGO).In("_popUpRoot");
  f("_nextOnlyBtnGO", &FinishLevelWithWinView::_nextOnlyBtnGO).In("_popUpRoot");
  f("_starsParentCanvas", &FinishLevelWithWinView::_starsParentCanvas).In("_popup");
  f("_finishLevelStarsView", &FinishLevelWithWinView::_finishLevelStarsView).In("_starsParentCanvas");
  f("_finishLevelZavAnim", &FinishLevelWithWinView::_finishLevelZavAnim);
  f("_finishLevelCongratsTextView", &FinishLevelWithWinView::_finishLevelCongratsTextView).In("_popup");
  f("_nextButtons", &FinishLevelWithWinView::_nextButtons);
  f("_replayButton", &FinishLevelWithWinView::_replayButton).In("_replayAndNextBtnGO");
  f("_viewConfig", &FinishLevelWithWinView::_viewConfig);
  f("_particlesPlayDelay", &FinishLevelWithWinView::_particlesPlayDelay);
  f("_particlesView", &FinishLevelWithWinView::_particlesView);
  f("_confettiView", &FinishLevelWithWinView::_confettiView);
  f("_winFanfareAudio", &FinishLevelWithWinView::_winFanfareAudio);
  f("_gameRewardAudio", &FinishLevelWithWinView::_gameRewardAudio);
}

void FinishLevelWithWinView::OnCreated() {
  FinishLevelBaseView::OnCreated();
  _finishLevelZavAnim->Owner().SetActive(false);
  auto goOn = [this](Event<>& chosen) {
    // The celebration is cancelled before the event is raised, so its later steps do not start
    // behind whatever the listeners do.
    _celebration.Cancel();
    chosen();
  };
  for (auto& button : _nextButtons) {
    Bind(button, [this, goOn] { goOn(OnNext); });
  }
  Bind(_replayButton, [this, goOn] { goOn(OnReplay); });
  Reset();
}

void FinishLevelWithWinView::InitOnlyNextButton(bool active) {
  _nextOnlyBtnGO->SetActive(active);
  _replayAndNextBtnGO->SetActive(!active);
}

// The stats view must be set before this, as it is used at once. Position and padding are
// assigned, not added to, so a second reward does not shift the layout further.
void FinishLevelWithWinView::InitReward(Common::RewardType type, int amount) {
  auto& stats = *StatsView();
  stats.InitReward(type, amount);
  stats.RootTransform().SetAnchoredPosition(_viewConfig.StatsPositionWithRewards);
  auto& group = stats.StatsLayoutGroup();
  auto padding = group.Padding();
  padding.Left = padding.Right = float(_viewConfig.StatsPaddingWithRewards);
  group.SetPadding(padding);
}

void FinishLevelWithWinView::Reset() {
  // Places and scales are tweened on the nodes, alpha on the canvas groups, so both kinds are
  // stopped before the values below are set.
  for (auto* node :
       {_popup.Get(), &_popUpRoot->Owner(), &_starsParentCanvas->Owner(), &_finishLevelStarsView->Owner()}) {
    KillTweens(*node);
  }
  KillTweens(*_popUpRoot);
  KillTweens(*_starsParentCanvas);
  _popup->SetPosition(vec3(0));
  // The body waits 100 below its place, unseen and not interactable, until BringBody raises it to
  // zero.
  _popUpRoot->Owner().SetPosition({0, -100, 0});
  _popUpRoot->SetAlpha(0);
  _popUpRoot->SetInteractable(false);
  _starsParentCanvas->Owner().SetScale(vec3(0.5f));
  _starsParentCanvas->SetAlpha(0);
  _finishLevelStarsView->Owner().SetScale(vec3(1));
  _finishLevelStarsView->Owner().SetPosition(vec3(0));
  _finishLevelStarsView->Reset();
  _finishLevelCongratsTextView->Reset();
  _particlesView->StopInternal();
  for (auto& confetti : _confettiView) confetti->StopInternal();
}

Task<> FinishLevelWithWinView::PlayAnim(int fromStars, int toStars) {
  _celebration = CancellationSource::Linked({Destroyed()});
  auto token = _celebration.Token();
  // A cancel counts as a normal end, so the awaiting caller simply continues. Other errors still
  // pass through.
  try {
    co_await Celebrate(fromStars, toStars, token);
  } catch (const OperationCanceled&) {  // the player goes on, or the window has gone
  }
}

Task<> FinishLevelWithWinView::Celebrate(int fromStars, int toStars, CancellationToken token) {
  _winFanfareAudio->Play();
  // The title has no line for zero stars, so it is left out then, as is its hiding further down.
  if (toStars > 0) _finishLevelCongratsTextView->Init(toStars, token).Forget();
  co_await Delay(0.3, token);

  _finishLevelStarsView->SetOpen(fromStars);
  PopIn(*_starsParentCanvas, token).Forget();
  // Both start together and the longer one decides. From 0 to 3 stars the last star starts at 1.2
  // seconds, after the light's 0.9; from 3 to 3 no star falls and only the light is waited for.
  co_await WhenAll(TaskList(_finishLevelStarsView->PlayShineAnim(fromStars, toStars, token),
                            _finishLevelStarsView->AnimateStars(fromStars, toStars, token)));
  // AnimateStars ends as the last star begins to fall, and that fall takes this one second.
  co_await Delay(1, token);
  if (toStars == 3) co_await PlayFriend(token);

  BringBody();
  PlayRewardAudio(token).Forget();
  if (toStars > 0) _finishLevelCongratsTextView->Hide(toStars, token).Forget();
  co_await Delay(_particlesPlayDelay, token);
  PlayParticles();
  // As long as the header's move in BringBody. Since it is counted from after the particle delay,
  // the header has arrived when the task ends.
  co_await Delay(1.4, token);
}

Task<> FinishLevelWithWinView::PlayFriend(CancellationToken token) {
  auto& figure = *_finishLevelZavAnim;
  figure.Owner().SetActive(true);
  co_await NextFrame(token);  // it begins with the next one
  // The body comes in only after this, so the figure has the window to itself for one full run of
  // its animation.
  co_await Delay(figure.LengthOf(figure.CurrentAnimation()), token);
  _finishLevelZavAnim->Owner().SetActive(false);
}

// Nothing here is awaited and the tweens take no token, so a later cancel does not halt them.
// PopIn scales the parent canvas while this scales the stars' own node, so the two do not disturb
// each other.
void FinishLevelWithWinView::BringBody() {
  constexpr float kHeaderY = 450, kHeaderDuration = 1.4f, kBodyDuration = 1, kFadeDuration = 0.6f, kStarsScale = 0.85f;
  auto& stars = _finishLevelStarsView->Owner();
  MoveTo(*_popup, Along::Y, kHeaderY, kHeaderDuration).By(Ease::InOutSine);
  ScaleTo(stars, kStarsScale, kHeaderDuration).By(Ease::InOutSine);
  MoveTo(stars, Along::Y, _viewConfig.StarsYOffsetOnPopup, kBodyDuration).By(Ease::InOutSine);
  MoveTo(_popUpRoot->Owner(), vec3(0), kBodyDuration).By(Ease::InOutSine);
  FadeTo(*_popUpRoot, 1, kFadeDuration);
  // Set at once and not after the fade, so the player can go on while the body is still appearing.
  _popUpRoot->SetInteractable(true);
}
Task<> FinishLevelWithWinView::PlayRewardAudio(CancellationToken token) {
  co_await Delay(0.5, token);
  _gameRewardAudio->Play();
}
void FinishLevelWithWinView::PlayParticles() {
  _particlesView->Play();
  for (auto& confetti : _confettiView) confetti->Play();
}

}  // namespace Features::Playfield::Views::FinishLevel
