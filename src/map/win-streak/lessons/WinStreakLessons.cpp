#include "map/win-streak/lessons/WinStreakLessons.h"

#include "base/WhenAll.h"
#include "common/scene/DravSpace.h"
#include "map/win-streak/api/WinStreakTerms.h"
#include "tutorials/core/LabelPlace.h"
#include "tutorials/core/LaidOutPrompt.h"

namespace Features::WinStreak {

namespace StreakTerms = Common::Localization::WinStreak;
using Common::GetTranslation;
using Engine::vec2;

static constexpr float kHandDelay = 5;

Task<> WinStreakLesson::OnInitializeTutorial(Engine::Link<Engine::Node> explained, CancellationToken) {
  _explained = explained;
  auto inOverlay = [this](vec2 offset) { return _base.Overlay->Owner().ToLocal(Engine::vec3(Project(offset), 0)).x; };
  _scale = (inOverlay({100, 0}) - inOverlay({0, 0})) / 100;
  _base.Overlay->SetTutorialObjectsScale(Engine::vec3(_scale));
  _base.Overlay->PointAt(*_explained, _base.Canvas->UICamera());
  Resources().Attach([overlay = Engine::Link(*_base.Overlay)] {
    if (overlay) overlay->SetTutorialObjectsScale(Engine::vec3(1));
  });
  return {};
}

vec2 WinStreakLesson::Project(vec2 offset) const {
  return Common::SpaceExtension::GetPositionOnTargetParentByScreenCoordinates(
      *_explained, _base.Overlay->Owner(), Engine::vec3(offset, 0), _base.Canvas->UICamera());
}

void WinStreakLesson::AddHighlighter(Prompt& prompt, const Hole& hole) {
  prompt.Add(_base.Actions.Highlighter, {.TargetTransform = _base.Overlay->HighlighterLocation(),
                                         .TargetPosition = Project(hole.Offset),
                                         .StartRectSize = hole.StartSize * _scale,
                                         .EndRectSize = hole.EndSize * _scale,
                                         .MaskType = hole.Shape,
                                         .TargetAlpha = hole.Alpha});
}

void WinStreakLesson::AddText(Prompt& prompt, std::string text) {
  prompt.Add(_base.Actions.Text, {.TargetTransform = _base.Overlay->ForegroundLocation(),
                                  .TargetPosition = Project({0, 0}),
                                  .Text = std::move(text),
                                  .NeedSlideAnimation = true});
}

void WinStreakLesson::AddArrow(Prompt& prompt) {
  prompt.Add(_base.Actions.StaticArrow, {.TargetTransform = _base.Overlay->ForegroundLocation(),
                                         .TargetPosition = Project({0, 0}),
                                         .LeadsFromLabel = true});
}

void WinStreakLesson::AddHand(Prompt& prompt, vec2 offset, float angle, float delay) {
  prompt.Add(_base.Actions.Hand, {.TargetTransform = _base.Overlay->ForegroundLocation(),
                                  .TargetPosition = Project(offset),
                                  .TargetRotation = {0, 0, angle},
                                  .HandAnimationType = Common::Tutorial::TutorialHandAnimationType::Fade,
                                  .DelayBeforeShow = delay});
}

Task<> WinStreakLesson::Explain(Prompt& mask, Prompt& words, CancellationToken token) {
  constexpr double kAutoResumeDelay = 7;
  words.AddButton(_base.Actions.ScreenButton, {_base.Overlay->Owner()});
  co_await WhenAll(TaskList(mask.Initialize(token), words.Initialize(token)));
  co_await mask.Show(token);
  co_await words.Show(token);
  auto tapped = words.WaitForTap(token);
  Deadline resume(kAutoResumeDelay, Clock::Scaled);
  co_await WaitUntil([&] { return tapped.IsDone() || resume.IsOver(); }, token);
  FinishTutorial();
  co_await WhenAll(TaskList(mask.Kill(), words.Kill()));
}

Task<> WinStreakTutorialFirstImpressionBadgeController::OnRunningTutorial(CancellationToken token) {
  auto text = co_await GetTranslation(StreakTerms::WinStreakTutorials_FirstImpression_BadgeText);
  Prompt mask(*this), words(*this), hand(*this);
  auto hole = Common::Tutorial::HoleAround(Common::Tutorial::AreaOnScreen(*_explained, _base.Canvas->UICamera()),
                                           _base.Overlay->HighlighterLocation());
  hole.TargetAlpha = Hole().Alpha;
  mask.Add(_base.Actions.Highlighter, hole);
  AddText(words, text);
  AddArrow(words);
  words.AddButton(_base.Actions.CloneButton, {_base.Overlay->Owner(), Project({0, 0}), ExplainedSize()});
  AddHand(hand, {110, -195}, 45, kHandDelay);
  co_await WhenAll(TaskList(mask.Initialize(token), words.Initialize(token), hand.Initialize(token)));
  _analytics->SendTutorialImpressionEvent();
  auto following = CancellationSource::Linked({token});
  Common::Tutorial::FollowTarget(*_base.Overlay, _explained, Project({0, 0}), following.Token()).Forget();
  co_await mask.Show(token);
  co_await words.Show(token);
  hand.Show(token).Forget();
  co_await words.WaitForTap(token);
  following.Cancel();
  co_await WhenAll(TaskList(mask.Kill(), words.Kill(), hand.Kill()));
}

Task<> WinStreakTutorialFirstImpressionPopupController::OnRunningTutorial(CancellationToken token) {
  constexpr float kSoundDelay = 0.6f, kPopupOpeningTime = 2;
  Prompt sound(*this), panel(*this), hand(*this);
  sound.Add(_base.Actions.PlayAudio, {.InitDelay = kSoundDelay});
  AddHighlighter(panel, {Mask::Circle, {0, 0}, vec2(1), vec2(1), 0.7f});  // all is dark behind the panel
  panel.AddButton(_info, {_base.Overlay->ForegroundLocation()});
  AddHand(hand, {850, 230}, 45, kPopupOpeningTime + kHandDelay);
  co_await WhenAll(TaskList(sound.Initialize(token), panel.Initialize(token), hand.Initialize(token)));
  sound.Show(token).Forget();
  co_await panel.Show(token);
  hand.Show(token).Forget();
  co_await panel.WaitForTap(token);
  FinishTutorial();
  _levels->ProcessProgress();
  co_await WhenAll(TaskList(panel.Kill(), hand.Kill()));
}

Task<> WinStreakStageLesson::OnRunningTutorial(CancellationToken token) {
  auto text = co_await GetTranslation(_layout.Text);
  Prompt mask(*this), words(*this);
  AddHighlighter(mask, {Mask::Square, _layout.HoleOffset, {1500, 3500}, {304, 580}});  // one stage, without the buttons
  AddText(words, text);
  AddArrow(words);
  co_await Explain(mask, words, token);
}

WinStreakTutorialAfterFirstWinController::WinStreakTutorialAfterFirstWinController()
    : WinStreakStageLesson(WinStreakTutorialType::AfterFirstWin,
                           {StreakTerms::WinStreakTutorials_AfterFirstWin_Text, {-575, 14}}) {}

WinStreakTutorialCarrotWinController::WinStreakTutorialCarrotWinController()
    : WinStreakStageLesson(WinStreakTutorialType::CarrotWin,
                           {StreakTerms::WinStreakTutorials_CarrotWin_Text, {285, 14}}) {}

Task<> WinStreakTutorialAfterFifthWinController::OnRunningTutorial(CancellationToken token) {
  auto header = co_await GetTranslation(StreakTerms::WinStreakTutorials_AfterFifthWin_HeaderText);
  auto text = co_await GetTranslation(StreakTerms::WinStreakTutorials_AfterFifthWin_Text);
  Prompt nothingFirst(*this), all(*this);
  AddHighlighter(all, {Mask::Square, {0, 0}, {2400, 960}, {1500, 560}});  // below the popup's title
  AddText(all, "<size=130%>" + header + "</size>\n" + text);
  co_await Explain(nothingFirst, all, token);
}

}  // namespace Features::WinStreak
