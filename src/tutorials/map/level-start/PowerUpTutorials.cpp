/*
 * Leads the player through two taps in the level-start popup, first on the power-up's button and
 * then on the play button. The prompts are built from the payload's config and initialized
 * together, then shown in turn, so the play step has nothing left to load. The event that the
 * tutorial was shown goes out only after the second tap.
 */
#include "tutorials/map/level-start/PowerUpTutorials.h"

#include "base/WhenAll.h"

namespace Common::Tutorial {

Task<bool> TutorialPowerUpsBaseController::OnRunningTutorial(CancellationToken token) {
  auto& config = Payload().Payload;
  auto& positions = config.Positions;
  auto text = co_await GetTranslation(config.PowerUpLocalizationConstantData);
  auto view = config.LevelProposalBaseView;
  auto& powerUpButton = config.PowerUpView->PowerUpBtn();
  auto& playButton = view->PlayButton();

  TargetedPrompt powerUp(*this, _prompts, powerUpButton.Owner(), Payload().Camera());
  powerUp.AddHighlighter({});
  powerUp.AddHand(positions.PowerUpHand);
  powerUp.AddCloneButton(powerUpButton.Owner().Size(), powerUpButton);
  TargetedPrompt words(*this, _prompts, powerUpButton.Owner(), Payload().Camera());
  words.AddText(text);
  TargetedPrompt play(*this, _prompts, playButton.Owner(), Payload().Camera());
  play.AddHighlighter({});
  play.AddHand(positions.PlayHand);
  play.AddCloneButton(playButton.Owner().Size(), playButton);
  // The second mask takes touches from here on, so that none reaches the popup between the two.
  co_await WhenAll(TaskList(powerUp.Initialize(token), words.Initialize(token), play.Initialize(token)));

  co_await WhenAll(TaskList(powerUp.Show(token), words.Show(token)));
  // The view is made interactable only once both prompts have been shown, and before the first tap
  // is awaited.
  view->SetInteractable(true);
  co_await powerUp.WaitForTap(token);
  co_await powerUp.Kill();
  // When the flag is false the text goes now, and the Kill after the second tap meets it again, so
  // Kill has to bear a repeated call.
  if (!_keepsTextForPlay) co_await words.Kill();

  co_await play.Show(token);
  co_await play.WaitForTap(token);
  co_await WhenAll(TaskList(play.Kill(), words.Kill()));
  _events->SendTutorialShown(config.PowerUpType);
  co_return true;
}

}  // namespace Common::Tutorial
