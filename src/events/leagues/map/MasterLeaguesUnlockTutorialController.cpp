/*
 * Offers the badge tutorial while its stored flag is unset, waits for the badge to exist, points a
 * tap prompt at it and sets the flag once the tap has come.
 */
#include "events/leagues/map/MasterLeaguesUnlockTutorialController.h"

#include "events/leagues/LeagueTerms.h"

namespace Features::MasterLeagues {

using namespace Common::Tutorial;

bool MasterLeaguesUnlockTutorialController::IsEnabledTutorial() {
  return _use.Leagues->IsMasterLeagueAllowedForCurrentMap() &&
         !_use.Tutorials->Get()->TutorialMastersLeagueFirstIntroShown && _use.Leagues->IsPlayerAtBadge();
}

Task<bool> MasterLeaguesUnlockTutorialController::OnRunningTutorial(CancellationToken token) {
  auto text = co_await Common::GetTranslation(Common::Localization::MasterLeagues::TutorialOpenMasterLeagues);
  co_await WaitForBadge([leagues = _use.Leagues] { return bool(leagues->BadgeTransform); }, token);
  // The link is dereferenced next, so it is tested again after the wait. Leaving here or for a
  // target off screen skips the Update, and the tutorial stays enabled for another try.
  if (!_use.Leagues->BadgeTransform) co_return false;
  TargetedPrompt prompt(*this, _use.Prompts, *_use.Leagues->BadgeTransform, &_use.Cameras->Get(Common::CameraId::Map));
  if (!prompt.IsTargetOnScreen()) co_return false;
  prompt.AddGlow();
  prompt.AddText(text);
  prompt.AddArrow();
  prompt.AddScreenButton();

  co_await prompt.Initialize(token);
  co_await prompt.Show(token);
  co_await prompt.WaitForTap(token);
  co_await prompt.Kill();
  Update(*_use.Tutorials,
         [](Common::ITutorialDataPart& tutorials) { tutorials.TutorialMastersLeagueFirstIntroShown = true; });
  co_return false;
}

}  // namespace Features::MasterLeagues
