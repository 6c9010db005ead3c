/*
 * Runs two prompts beside the prize game, one for a first pick and one for the video offer. Each
 * gives up early if it isn't needed, loads its text, tells the labels which screen areas matter,
 * then builds and shows a prompt. The first watches the facade for a pick, the second listens to
 * the two buttons. Both wait for the show animation to finish before they remove the prompt.
 */
#include "farm/crop-master/mini-game/MiniGameTutorials.h"

#include <glm/common.hpp>

#include "farm/crop-master/CropMasterTerms.h"
#include "tutorials/core/LabelPlace.h"
#include "tutorials/core/TutorialData.h"
#include "tutorials/core/TutorialLabels.h"

namespace Features::CropMaster {

using namespace Common::Tutorial;
namespace Terms = Common::Localization::CropMaster;
using Common::CameraId;

// Leaving the mini game counts as having picked, which also ends the wait in Running. The status
// is tested first, so game data is read only during a game.
bool CropMasterMiniGamePickTutorialController::HasPicked() const {
  return _use.Facade->Status() != FeatureStatus::MiniGame || _use.Facade->MiniGameData().GetUserPicks() > 0;
}

Task<> CropMasterMiniGamePickTutorialController::Running(CancellationToken token) {
  // Places count from 0 to 14, so 7 is the middle one.
  constexpr size_t kMiddlePlace = 7;
  if (HasPicked()) co_return;
  co_await Delay(TutorialDelay, token);
  // The player may have picked during the delay, so the test is repeated before anything is loaded
  // or shown.
  if (HasPicked()) co_return;
  auto text = co_await GetTranslation(Terms::MiniGame_PickTutorial);
  auto& camera = _use.Cameras->Get(CameraId::CropMasterMiniGame);
  auto& prizes = _use.View->Prizes();
  auto& labels = *_use.Prompts.Overlay->Owner().Get<TutorialLabels>();
  Resources().Attach(labels.KeepInSight(
      [board = _use.View, &camera] { return std::vector<InSight>{{AreaOnScreen(board->Crate(), &camera), 0.5f}}; }));
  TargetedPrompt prompt(*this, _use.Prompts, prizes[kMiddlePlace]->Owner(), &camera);
  // Grows one rectangle around the whole plot: areas (10,10)-(30,30) and (40,5)-(60,25) give
  // (10,5)-(60,30).
  auto board = AreaOnScreen(prizes.front()->Owner(), &camera);
  for (auto& prize : prizes) {
    auto area = AreaOnScreen(prize->Owner(), &camera);
    board = {glm::min(board.Min, area.Min), glm::max(board.Max, area.Max)};
  }
  auto hole = HoleAround(board, _use.Prompts.Overlay->HighlighterLocation());
  hole.TargetAlpha = 0.6f;
  // The highlighter mustn't catch taps, because the prompt goes away only when a fruit is picked.
  hole.BlockRaycasts = false;
  prompt.Add(_use.Prompts.Actions.Highlighter, hole);
  prompt.AddArrow();
  prompt.AddText(std::move(text));
  co_await prompt.Initialize(token);
  auto shown = prompt.Show(token);
  co_await WaitUntil([this] { return HasPicked(); }, token);
  co_await std::move(shown);
  co_await prompt.Kill();
}

Task<> CropMasterMiniGameVideoAdsTutorialController::Running(CancellationToken token) {
  if (_use.Videos->WasTutorialShown()) co_return;
  // Both buttons are heard before the first await, so a decision made while the text loads isn't
  // lost. The wait below then ends at once.
  Listen(_use.View->VideoAdsButton().Clicked, [this] { _hasDecided = true; });
  Listen(_use.View->CollectButton().Clicked, [this] { _hasDecided = true; });
  auto text = co_await GetTranslation(Terms::MiniGame_VideoAdsTutorial);
  auto& camera = _use.Cameras->Get(CameraId::CropMasterMiniGame);
  auto& labels = *_use.Prompts.Overlay->Owner().Get<TutorialLabels>();
  Resources().Attach(labels.KeepInSight([facade = _use.Facade, board = _use.Board, buttons = _use.View, &camera] {
    auto rowOf = [&](const Engine::Node& node) {  // there, words would speak of that
      auto area = AreaOnScreen(node, &camera);
      // The area is stretched to the left edge of the screen, keeping the node's height and right
      // edge.
      return Engine::Rect{{0, area.Min.y}, area.Max};
    };
    auto collect = rowOf(buttons->CollectButton().Owner());
    // A row from y 200 to 300 ends at 280 after this.
    collect.Max.y -= collect.Size().y / 5;  // its upper edge lies close below the other button
    std::vector<InSight> areas{{rowOf(board->Crate()), 0.3f}, {collect, 0.5f}};
    // The game is read on each call, so places picked in the meantime get the higher number.
    auto game = facade->MiniGameData();
    for (int place = 0; auto& prize : board->Prizes()) {
      areas.push_back({AreaOnScreen(prize->Owner(), &camera), game.FindReward(place++) ? 0.3f : 0.04f});
    }
    return areas;
  }));
  TargetedPrompt prompt(*this, _use.Prompts, _use.View->VideoAdsButton().Owner(), &camera);
  prompt.AddGlow();
  prompt.AddArrow(TutorialArrowKey::SemiStraightArrowKey);
  prompt.AddText(std::move(text));
  co_await prompt.Initialize(token);
  _use.Videos->OnTutorialImpression();
  auto shown = prompt.Show(token);
  co_await WaitUntil([this] { return _hasDecided; }, token);
  // The flag is stored after a decision, not on showing, and either button counts as one.
  _use.Videos->OnTutorialVideoAdsCompleted();
  co_await std::move(shown);
  co_await prompt.Kill();
}

}  // namespace Features::CropMaster
