#include "store/piggy/lessons/PiggyPopupLessons.h"

#include "common/localization/Localization.h"
#include "engine/ui/Canvas.h"
#include "store/piggy/PiggyTerms.h"

namespace Features::Piggy {
using Common::TutorialFlags;
using Common::Tutorial::PromptNeeds;
using Common::Tutorial::TargetedPrompt;
namespace LessonTexts = Common::Localization::Piggy;

namespace {
constexpr float kMaskAlpha = 0.82f;

void AddSlidingText(TargetedPrompt& prompt, const PromptNeeds& use, std::string text) {
  prompt.Add(use.Actions.Text, {.TargetTransform = use.Overlay->ForegroundLocation(),
                                .TargetPosition = prompt.Project(),
                                .Text = std::move(text),
                                .NeedSlideAnimation = true});
}

void AddHandAtPiggy(TargetedPrompt& prompt, const PromptNeeds& use) {
  prompt.Add(use.Actions.Hand, {.TargetTransform = use.Overlay->ForegroundLocation(),
                                .TargetPosition = prompt.Project({270, -150}),
                                .TargetRotation = {0, 0, 55},
                                .TargetScale = Engine::vec3(1.5f),
                                .HandAnimationType = Common::Tutorial::TutorialHandAnimationType::FadeLong,
                                .DelayBeforeShow = 0.5f});
}

/// The mask, then the words, which have the button.
Task<> ShowUntilTap(TargetedPrompt& mask, TargetedPrompt& words, CancellationToken token) {
  co_await mask.Initialize(token);
  co_await words.Initialize(token);
  co_await mask.Show(token);
  co_await words.Show(token);
  co_await words.WaitForTap(token);
}
}  // namespace

bool PiggyLessonNeeds::IsToCome(Flag flag) const { return Switch->IsOn && !(*Tutorials->Get()->TutorialFlags.*flag); }

void PiggyLessonNeeds::FinishTutorial(Flag flag) const {
  Common::Update(*Tutorials, [flag](auto& tutorials) { *tutorials.TutorialFlags.*flag = true; });
}

TargetedPrompt PiggyPopupLesson::PromptAround(Engine::Node& target) {
  return TargetedPrompt(*this, _use.Prompts, target, Engine::Canvas::Around(target)->ViewCamera());
}

bool PiggyPopupLesson::IsFreemiumDue() const {
  auto& piggy = *_use.Facade;
  return piggy.IsPiggyFreemiumFeatureEnabled() && piggy.IsPiggyFreemiumReady() && piggy.IsPiggyActive();
}

Task<> PiggyPopupLesson::Play(const char* sound, CancellationToken token) {
  co_await Children().Run(_use.Prompts.Actions.PlayAudio, {sound}, {.Token = token});
}

bool TutorialPiggyMaxedOutController::IsEnabledTutorial() {
  return _use.IsToCome(&TutorialFlags::TutorialMaxedoutPiggyShown) && _use.Facade->IsPiggyActive() &&
         _progress->Get()->IsCapReached;
}

Task<bool> TutorialPiggyMaxedOutController::OnRunningTutorial(CancellationToken token) {
  auto text = co_await Common::GetTranslation(LessonTexts::PiggyTutorials_PiggyMaxedOutTutorialText);
  token.ThrowIfCancelled();
  auto& actions = _use.Prompts.Actions;
  auto mask = PromptAround(_view->Picture()), words = PromptAround(_view->Figure().Owner());
  mask.AddHighlighter({.Alpha = kMaskAlpha});
  mask.Add(actions.PlayAudio, {"SFX_Unique_PiggyMaxedOutTutorialIntro_AudioConfig"});
  words.AddText(text);
  words.AddButton(actions.ScreenButton, {_use.Prompts.Overlay->Owner(), false});
  co_await ShowUntilTap(mask, words, token);
  _use.FinishTutorial(&TutorialFlags::TutorialMaxedoutPiggyShown);
  co_await WhenAll(
      TaskList(Play("SFX_Unique_PiggyMaxedOutTutorialOutro_AudioConfig", token), mask.Kill(), words.Kill()));
  co_return true;
}

bool TutorialPiggyFirstTimeController::IsEnabledTutorial() {
  return _use.IsToCome(&TutorialFlags::TutorialFirstTimePiggyShown) && _use.Facade->IsPiggyActive();
}

Task<bool> TutorialPiggyFirstTimeController::OnRunningTutorial(CancellationToken token) {
  constexpr float kTextAudioDelay = 0.4f;
  auto text = co_await Common::GetTranslation(LessonTexts::PiggyTutorials_PiggyFirstTimeTutorialText);
  token.ThrowIfCancelled();
  auto& actions = _use.Prompts.Actions;
  auto mask = PromptAround(_view->Picture()), words = PromptAround(_view->Figure().Owner());
  mask.AddHighlighter({.Alpha = kMaskAlpha});
  mask.Add(actions.PlayAudio, {"SFX_Unique_PiggyFirstTimeTutorialIntro_AudioConfig"});
  mask.Add(actions.PlayAudio, {"SFX_Unique_PiggyFirstTimeTutorialText_AudioConfig", kTextAudioDelay});
  AddSlidingText(words, _use.Prompts, text);
  words.AddButton(actions.ScreenButton, {_use.Prompts.Overlay->Owner(), false});
  co_await ShowUntilTap(mask, words, token);
  _use.FinishTutorial(&TutorialFlags::TutorialFirstTimePiggyShown);
  co_await WhenAll(TaskList(Play("SFX_Unique_PiggyTutorialClick_AudioConfig", token), mask.Kill(), words.Kill()));
  co_return true;
}

bool TutorialPiggyFreemiumController::IsEnabledTutorial() {
  return IsFreemiumDue() && _use.IsToCome(&TutorialFlags::TutorialFreemiumPiggyShown);
}

Task<bool> TutorialPiggyFreemiumController::OnRunningTutorial(CancellationToken token) {
  auto text = co_await Common::GetTranslation(LessonTexts::PiggyTutorials_PiggyFreemiumTutorialText);
  token.ThrowIfCancelled();
  auto mask = PromptAround(_view->Picture()), words = PromptAround(_view->Figure().Owner());
  mask.AddHighlighter({.Alpha = kMaskAlpha});
  mask.Add(_use.Prompts.Actions.PlayAudio, {});
  AddSlidingText(words, _use.Prompts, text);
  AddHandAtPiggy(words, _use.Prompts);
  words.AddCloneButton({400, 400}, _view->Figure().PiggyButton(), {0, 60});
  co_await ShowUntilTap(mask, words, token);
  _use.FinishTutorial(&TutorialFlags::TutorialFreemiumPiggyShown);
  co_await WhenAll(TaskList(mask.Kill(), words.Kill()));
  co_return true;
}

Task<bool> TutorialPiggyFreemiumHelperController::OnRunningTutorial(CancellationToken token) {
  auto hand = PromptAround(_view->Figure().Owner());
  AddHandAtPiggy(hand, _use.Prompts);
  co_await hand.Initialize(token);
  co_await hand.Show(token);
  co_await WaitUntil([this] { return !_use.Facade->IsPiggyFreemiumReady(); }, token);
  co_await hand.Kill();
  co_return true;
}

bool TutorialPiggyNotAGoodDealController::IsEnabledTutorial() {
  return _use.IsToCome(&TutorialFlags::TutorialNotAGoodDealPiggyShown);
}

Task<bool> TutorialPiggyNotAGoodDealController::OnRunningTutorial(CancellationToken token) {
  _use.Analytics->SendNotAGoodDealTutorialEvent();
  auto& actions = _use.Prompts.Actions;
  auto& savings = _view->PiggyProgress().Savings();
  auto mask = PromptAround(savings), words = PromptAround(savings);
  mask.AddHighlighter({.Alpha = kMaskAlpha});
  mask.Add(actions.PlayAudio, {});
  words.Add(_panel, _overlay->Transform());
  words.AddButton(actions.ScreenButton, {_use.Prompts.Overlay->Owner(), true});
  co_await ShowUntilTap(mask, words, token);
  _use.FinishTutorial(&TutorialFlags::TutorialNotAGoodDealPiggyShown);
  co_await WhenAll(TaskList(mask.Kill(), words.Kill()));
  co_return true;
}

}  // namespace Features::Piggy
