/*
 * Runs the lessons of the dice board: the first roll, the keys and the jackpot's tooltip. The
 * first two build prompts around a node of the canvas, then initialize, show, wait for a tap and
 * remove them, in that order. The two jackpot lessons read the quest's data to decide whether they
 * apply, and store a flag in the player's data once they are through.
 */
#include "events/dice/lessons/DiceQuestBoardLessons.h"

#include "base/WhenAll.h"
#include "engine/ui/Canvas.h"
#include "tutorials/core/TutorialTerms.h"

namespace Features::DiceQuest {

using namespace Common::Tutorial;
namespace Lessons = Common::Localization::Tutorial;

Task<bool> TutorialDiceQuestBoardController::OnRunningTutorial(CancellationToken token) {
  auto words = co_await Common::GetTranslation(Lessons::DiceQuestBoardTutorialText);
  auto& button = _use.Canvas->Canvas().RollDiceButton->ButtonTransform();
  auto* camera = Engine::Canvas::Around(button)->ViewCamera();
  // Two prompts share the button: one only dims and highlights, the other carries the text, the
  // hand and the clone that takes the tap. They are shown and removed together, but only the
  // second is waited for.
  TargetedPrompt mask(*this, _use.Prompts, button, camera), hints(*this, _use.Prompts, button, camera);
  mask.AddHighlighter({.Alpha = 0.62f});
  hints.AddText(words);
  hints.AddHand({.Offset = {-240, 120}, .Angle = -120, .Animation = TutorialHandAnimationType::Fade, .Delay = 0.5f});
  hints.AddAudibleCloneButton(button.Size());
  co_await WhenAll(TaskList(mask.Initialize(token), hints.Initialize(token)));
  co_await WhenAll(TaskList(mask.Show(token), hints.Show(token)));
  co_await hints.WaitForTap(token);
  _use.Analytics->SendImpressionBoardTutorial();
  co_await WhenAll(TaskList(mask.Kill(), hints.Kill()));
  co_return true;
}

bool DiceQuestJPKeyTutorialController::IsEnabledTutorial() {
  // The flag is tested first, so the tiles aren't searched once the lesson is done.
  return !DicePlayerOf(*_use.Player).JackpotKeyTutorialFinished && HasKeyInSight();
}

bool DiceQuestJPKeyTutorialController::HasKeyInSight() const {
  constexpr int kNearTiles = 5;
  auto task = _use.Data->TaskConfig();
  int here = _use.Data->UserProgress().TileId;
  // Without a task there are no tiles to look at, and the answer is false.
  return task && std::ranges::any_of(task->Tiles, [&](auto& tile) {
           return tile.Index > kNearTiles && tile.Index != here && tile.HasKey();
         });
}

Task<bool> DiceQuestJPKeyTutorialController::OnRunningTutorial(CancellationToken token) {
  auto words = co_await Common::GetTranslation(Lessons::DiceQuestJackpotKeyTutorialText);
  auto& panel = _use.Canvas->Canvas().JackpotPanel->Owner();
  TargetedPrompt hints(*this, _use.Prompts, panel, Engine::Canvas::Around(panel)->ViewCamera());
  hints.AddGlow();
  hints.AddText(words);
  hints.AddScreenButton();
  co_await hints.Initialize(token);
  co_await hints.Show(token);
  co_await hints.WaitForTap(token);
  co_await hints.Kill();
  // Stored last: a lesson broken off by an exception in an await above stays unfinished.
  UpdateDicePlayer(*_use.Player, [](auto& player) { player.JackpotKeyTutorialFinished = true; });
  co_return true;
}

Task<> DiceQuestJPTooltipTutorialController::Running(CancellationToken token) {
  auto config = _use.Data->EventConfig();
  // The null test must come first, as the next one reads the config. Leaving here doesn't touch
  // the flag.
  if (!config || !config->IsJackPotGame() || IsFinalTask(_use.Data->TaskType()) ||
      DicePlayerOf(*_use.Player).JackpotRewardTutorialFinished) {
    co_return;
  }
  token = GetCancellationToken(token);
  auto& panel = *_use.Canvas->Canvas().JackpotPanel;
  // A run that has begun behind a throw shows its jackpot only when the board rests.
  if (!panel.Owner().IsActiveInTree()) co_return;
  co_await panel.TrySetTooltipActive(true);
  co_await panel.WaitUntilTooltipClosed(token);
  // Reached only after the tooltip was closed; the early return for a hidden panel leaves the
  // lesson open for another time.
  UpdateDicePlayer(*_use.Player, [](auto& player) { player.JackpotRewardTutorialFinished = true; });
}

}  // namespace Features::DiceQuest
