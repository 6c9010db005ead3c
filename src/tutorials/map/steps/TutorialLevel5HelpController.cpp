/*
 * Covers the map with a full-screen button, pauses for half a second, and then has the player tap
 * the stone of one fixed level. The tap is passed on by marking the stone's entity. FindStone is
 * asked both before the prompt and after the tap, so no entity pointer is relied on across the
 * wait.
 */
#include "tutorials/map/steps/TutorialLevel5HelpController.h"

#include "common/localization/Localization.h"
#include "ecs/Map.h"
#include "ecs/components/Map.h"
#include "engine/graphics/Camera.h"
#include "map/scene/stones/LevelStoneView.h"
#include "tutorials/core/TutorialTerms.h"

namespace Common::Tutorial {

// Matches on the crop and level index worked out from kLevel. A stone of that level without level
// progress is passed over, which gives null just as a missing stone does.
MapEntity* TutorialLevel5HelpController::FindStone() const {
  auto level = GetCropLevelIndex(MainMapLevelNumber(kLevel));
  for (auto& stone : Payload()->GetGroup(MapMatcher::LevelView)) {
    if (*stone.crop().CropLevelIndex == level && stone.hasLevelProgress()) return &stone;
  }
  return nullptr;
}

Task<bool> TutorialLevel5HelpController::OnRunningTutorial(CancellationToken token) {
  constexpr double kVisualDelayInSeconds = 0.5;
  TutorialPrompt shield(*this);  // a tap on another stone would be answered in place of the lesson's
  shield.AddButton(_base.Prompts.Actions.ScreenButton, {_base.Prompts.Overlay->Owner()});
  co_await shield.Initialize(token);
  co_await Delay(kVisualDelayInSeconds, token);
  auto text = co_await GetTranslation(Localization::Tutorial::TutorialLevel5Help);

  auto* stone = FindStone();
  // Neither a missing stone nor one off the screen sets the flag, so the lesson can come again.
  if (!stone) co_return false;
  TargetedPrompt prompt(*this, _base.Prompts, stone->levelView().View->Owner(), &*_mapCamera);
  if (!prompt.IsTargetOnScreen()) co_return false;
  prompt.AddHighlighter({{0, 75}, {1500, 1500}, {360, 360}, 0.5f});
  prompt.AddText(text);
  prompt.AddHand({{150, 45}, 105, 0.75f});
  prompt.Add(_base.Prompts.Actions.PlayAudio, {});
  prompt.AddCloneButton({150, 140});
  co_await prompt.Initialize(token);
  // The shield goes only after the prompt has been initialized. In the other order, taps could
  // reach the map between the two.
  co_await shield.Kill();
  co_await prompt.Show(token);
  co_await prompt.WaitForTap(token);

  // Looked up anew, as the entity may have gone while the player was reading. The lesson counts as
  // shown even then, but the result is false because no stone took the tap.
  stone = FindStone();
  if (stone) stone->isTap(true);
  FinishTutorial(&ITutorialDataPart::TutorialLevel5HelpShown);
  co_await prompt.Kill();
  co_return stone != nullptr;
}

}  // namespace Common::Tutorial
