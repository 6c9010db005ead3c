/*
 * Plays the win streak's carrot scenes and fills its small views. The two directors choose a
 * timeline from the streak's state, and the signals raised while it runs come out as events, so
 * that listeners can act in step with the animation. The start scene must be given its data before
 * it is played, since the carrot count kept there selects the timeline. The other views set a
 * text, a burst of particles or the contents of the quit popup.
 */
#include "playfield/hooks/win-streak/CarrotViews.h"

#include <fmt/format.h>

#include "base/Fields.h"
#include "base/FrameLoop.h"
#include "engine/scene/LinkFields.h"
#include "map/win-streak/api/WinStreak.h"
#include "map/win-streak/api/WinStreakTerms.h"

namespace Features::Playfield::Views {

using StartDirector = WinStreakStartLevelDirectorView;
using WinDirector = WinStreakWinLevelDirectorView;

void StartDirector::Scene::Describe(Fields<Scene>& f) {
  f("timeline", &Scene::Timeline);
  f("paths", &Scene::Paths);
}

void StartDirector::Describe(Fields<StartDirector>& f) {
  f("_playableDirector", &StartDirector::_playableDirector);
  f("_scenes", &StartDirector::_scenes);
  f("_cardAndCarrotRenderers", &StartDirector::_cardAndCarrotRenderers);
  using S = StartDirector;
  // Raise turns a pointer to an event member into a method that fires it, so these signals need no
  // forwarding methods of their own.
  f.Raises<&S::Raise<&S::CarrotCardsInStackAnimationFinished>>("OnCarrotCardsInStackAnimationFinished", "timeline");
  f.Raises<&S::Raise<&S::Carrot1InStackAnimationFinished>>("OnCarrot1InStackAnimationFinished", "timeline");
  f.Raises<&S::Raise<&S::Carrot2InStackAnimationFinished>>("OnCarrot2InStackAnimationFinished", "timeline");
  f.Raises<&S::Raise<&S::CarrotToCardAnimationAboutToHappen>>("OnCarrotToCardAnimationAboutToHappen", "timeline");
  f.Raises<&S::Raise<&S::CarrotToMeterAnimationAboutToHappen>>("OnCarrotToMeterAnimationAboutToHappen", "timeline");
  f.Raises<&S::Raise<&S::CarrotToDeckAnimationAboutToHappen>>("OnCarrotToDeckAnimationAboutToHappen", "timeline");
}

void StartDirector::UpdateData(int progress, int orderDifference, const std::vector<Engine::vec3>& ends) {
  _progress = progress;
  // The shift is relative to the present order, so a second call moves the renderers again: with a
  // difference of 4, order 10 becomes 5 and then 0.
  for (auto& renderer : _cardAndCarrotRenderers) renderer->SetOrder(renderer->Sorting()->Order - orderDifference - 1);
  // Scenes start at one carrot, so a progress of 2 takes index 1. Zero wraps to a huge size_t,
  // which at() rejects, but by then the renderers have been shifted.
  auto& paths = _scenes.at(size_t(progress - 1)).Paths;
  // With fewer ends than paths, the remaining paths keep the last point they had.
  for (size_t i = 0; i < ends.size(); ++i) paths.at(i)->SetLastPointPosition(ends[i]);
}

// Needs UpdateData first: _progress starts at 0, which has no scene. As this is not a coroutine,
// at() throws in the call itself and not when the task is awaited.
Task<> StartDirector::PlayAsync(Common::StreamActors actors, CancellationToken token) {
  return Common::PlayAsync(_playableDirector, {_scenes.at(size_t(_progress - 1)).Timeline}, std::move(actors), token);
}

void WinDirector::Describe(Fields<WinDirector>& f) {
  f("_playableDirector", &WinDirector::_playableDirector);
  f("_inProgressAsset", &WinDirector::_inProgressAsset);
  f("_finishedProgressAsset", &WinDirector::_finishedProgressAsset);
  f.Raises<&WinDirector::OnCarrotsShouldBeUpdatedInAnimation>("OnCarrotsShouldBeUpdatedInAnimation", "timeline");
  f.Raises<&WinDirector::OnCarrotsMaxUpdated>("OnCarrotsMaxUpdated", "timeline");
}

// Leaves the board's number alone; whoever listens to the two events has to change it at the
// moment the timeline signals.
Task<> WinDirector::PlayAsync(bool isProgressed, Common::StreamActors actors, CancellationToken token) {
  return Common::PlayAsync(_playableDirector, {isProgressed ? _inProgressAsset : _finishedProgressAsset},
                           std::move(actors), token);
}

void WinStreakCarrotBoardView::Describe(Fields<WinStreakCarrotBoardView>& f) {
  f("_carrotsText", &WinStreakCarrotBoardView::_carrotsText);
}

void WinStreakCarrotBoardView::UpdateCarrotsText(int progress) {
  _carrotsText->Set(fmt::format("{}/{}", progress, Features::WinStreak::WinStreakConstants::MaxCarrotsAmount));
}

void WinStreakCarrotVfxView::Describe(Fields<WinStreakCarrotVfxView>& f) {
  f("_particleSystem", &WinStreakCarrotVfxView::_particleSystem);
  f("_sortingGroup", &WinStreakCarrotVfxView::_sortingGroup);
}

// Place and order are set before Play, so the burst starts where it belongs. The task ends after
// the system's Duration and does not watch the particles themselves.
Task<> WinStreakCarrotVfxView::PlayAtPosition(Engine::vec3 position, int sortingOrder, CancellationToken token) {
  Owner().SetWorldPosition(position);
  _sortingGroup->SetOrder(sortingOrder);
  _particleSystem->Play();
  return Delay(_particleSystem->Duration, std::move(token));
}

void WinStreakAreYouSureWithCarrotsPopupView::Describe(Fields<WinStreakAreYouSureWithCarrotsPopupView>& f) {
  f("_bunnyAnimationAdapter", &WinStreakAreYouSureWithCarrotsPopupView::_bunnyAnimationAdapter);
  f("_carrots", &WinStreakAreYouSureWithCarrotsPopupView::_carrots);
  f("_panelText", &WinStreakAreYouSureWithCarrotsPopupView::_panelText);
}

Task<> WinStreakAreYouSureWithCarrotsPopupView::Setup(int carrotCount) {
  using namespace Common::Localization::WinStreak;
  // A count of 2 shows the nodes 0 and 1 and hides the rest. A count above the number of nodes
  // shows them all.
  for (size_t i = 0; i < _carrots.size(); ++i) _carrots[i]->SetActive(int(i) < carrotCount);
  // The carrots are already switched at this point, while the text and the animation follow once
  // the translation has arrived. The singular text also serves a count of 0.
  auto text = co_await GetTranslation(carrotCount > 1 ? WinStreakAreYouSureWithCarrotsPopup_CarrotsText
                                                      : WinStreakAreYouSureWithCarrotsPopup_CarrotText);
  _panelText->Set(text);
  _bunnyAnimationAdapter->SetAnimation("idle41", true);
}

}  // namespace Features::Playfield::Views
