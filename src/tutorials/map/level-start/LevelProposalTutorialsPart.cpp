/*
 * Chooses and runs the lesson of a level-start popup. Before the window shows, it brings the
 * stored mode flags up to the configured version and sets the price mode that a lesson starts
 * from. Running then looks for a due power-up, next for a due mode, and creates the matching
 * controller. While it works, a shared flag makes the part take the back key.
 */
#include "tutorials/map/level-start/LevelProposalTutorialsPart.h"

#include "base/RaisedFlag.h"
#include "map/level-start/power-ups/PowerUpCatalogue.h"
#include "tutorials/core/RunLesson.h"

namespace Common::Tutorial {

void LevelProposalTutorialsPart::PrepareToShowWindow() {
  if (!_use.Lessons->IsOn || !_use.Modes->IsActive()) return;
  auto& flags = _use.Tutorials->Get()->TutorialFlags;
  // The updates below dereference TutorialFlags unchecked, so it has to exist before they run.
  if (!flags) flags = std::make_shared<TutorialFlags>();
  ResetTutorialsIfNeed(*flags);
  for (auto& lesson : kModeLessons) FinishResetTutorialIfNeed(*flags, lesson);
  // A lesson begins one mode below the one that it teaches.
  for (auto& lesson : kModeLessons) {
    // Stops at the first lesson that can show, so Mode2 goes before Mode3. The subtraction needs
    // consecutive enum values: the lesson for Mode2 then starts in Mode1.
    if (_use.Modes->CanShowTutorial(lesson.Mode)) return _use.Modes->SetMode(GamePriceMode(int(lesson.Mode) - 1));
  }
}

void LevelProposalTutorialsPart::ResetTutorialsIfNeed(const TutorialFlags& stored) const {
  int version = _use.Modes->ModeTutorialVersion();
  // With 3 stored and 4 configured, the flags of both lessons are cleared and 4 is stored, so the
  // next popup returns here.
  if (stored.TutorialGameModeVersion >= version) return;
  Update(*_use.Tutorials, [version](auto& tutorials) {
    auto& flags = *tutorials.TutorialFlags;
    flags.TutorialGameModeVersion = version;
    for (auto& lesson : kModeLessons) {
      flags.*lesson.IsComplete = flags.*lesson.IsRewardGiven = flags.*lesson.IsModeReset = false;
    }
  });
}

/// A player who has spent the free rounds of a lesson doesn't stay in the dearer mode unasked.
void LevelProposalTutorialsPart::FinishResetTutorialIfNeed(const TutorialFlags& stored,
                                                           const ModeLesson& lesson) const {
  // Acts only when the reward was given, no free rounds are left and the reset is still open. With
  // two rounds left nothing happens; at zero the mode drops to Mode1 once, and IsModeReset keeps
  // later choices from being overridden.
  if (stored.*lesson.IsModeReset || !(stored.*lesson.IsRewardGiven) || _use.Wallet->Get()->Get(lesson.FreeRounds))
    return;
  _use.Modes->SetMode(GamePriceMode::Mode1);
  Update(*_use.Tutorials, [&](auto& tutorials) { (*tutorials.TutorialFlags).*lesson.IsModeReset = true; });
}

std::optional<PowerUpsType> LevelProposalTutorialsPart::DuePowerUp(const Popup& popup) const {
  auto& content = popup.Content();
  if (!_use.Lessons->IsOn || !content.PowerUpsRequest || !popup.View().PowerUpContainer()) return std::nullopt;
  for (auto type : content.PowerUpsRequest->PowerUpsTypes) {
    // With a mode request any listed type qualifies; without one, only a type whose catalogue
    // entry has a tutorial.
    bool hasLessonHere = content.ModeRequest || Features::PowerUps::InfoOf(type).Tutorial;
    if (hasLessonHere && _use.PowerUps->IsEnabledTutorial(type)) return type;
  }
  return std::nullopt;
}

std::optional<GamePriceMode> LevelProposalTutorialsPart::DueMode(const Popup& popup) const {
  if (!_use.Lessons->IsOn || !popup.Content().ModeRequest) return std::nullopt;
  for (auto& lesson : kModeLessons) {
    if (_use.Modes->CanShowTutorial(lesson.Mode)) return lesson.Mode;
  }
  return std::nullopt;
}

Task<> LevelProposalTutorialsPart::Running(CancellationToken token) {
  RaisedFlag teaching(_isTeaching);
  if (auto type = DuePowerUp(*_popup)) {
    co_await ShowPowerUpTutorial(*type, token);
  } else if (auto mode = DueMode(*_popup)) {
    co_await ShowModeTutorial(*mode, token);
  }
}

Task<> LevelProposalTutorialsPart::ShowPowerUpTutorial(PowerUpsType type, CancellationToken token) {
  auto& view = _popup->View();
  // Generic because the two factories make controllers of different types.
  auto run = [&](auto& step, TutorialPowerUpsConfig config) {
    return RunLesson(Children().Create(step), GetLevelProposalTutorialPayload(_popup->Request(), config), token);
  };
  if (_popup->Content().ModeRequest) {
    co_await run(_use.PowerUpWithMode, GetPowerUpWithModeTutorialConfig(view, type));
  } else {
    co_await run(_use.PowerUp, GetLevelProposalPowerUpTutorialConfig(view, type));
  }
}

Task<> LevelProposalTutorialsPart::ShowModeTutorial(GamePriceMode mode, CancellationToken token) {
  // A cast to a reference throws if the view has no modes; DueMode has already required a mode
  // request.
  Engine::Link view = dynamic_cast<Features::LevelProposal::LevelProposalModeView&>(_popup->View());
  // Kept in the member while it runs, so that TakesBackKey can reach it.
  if (mode == GamePriceMode::Mode2) {
    _modeLesson = Children().Create(_use.Mode2);
  } else {
    _modeLesson = Children().Create(_use.Mode3);
  }
  co_await RunLesson(_modeLesson, GetLevelProposalTutorialPayload(_popup->Request(), view), token);
  _modeLesson = nullptr;
}

bool LevelProposalTutorialsPart::TakesBackKey() {
  // Read before the lesson hears of the key: its handler may let Running finish and lower the
  // flag, and the key would then count as not taken.
  bool isTaken = _isTeaching;
  // The local copy keeps the lesson alive during the call, even if the member is cleared.
  if (auto lesson = _modeLesson) lesson->OnBackKeyPressed();
  return isTaken;
}

}  // namespace Common::Tutorial
