#include "farm/crop-master/mini-game/MiniGameTutorials.h"

#include "presentation/localization/Terms.h"
#include "tutorials/core/TutorialData.h"

namespace Features::CropMaster {

using namespace Common::Tutorial;
namespace Terms = Common::Localization::CropMaster;
using Common::CameraId;

bool CropMasterMiniGamePickTutorialController::HasPicked() const {
  return _use.Facade->Status() != FeatureStatus::MiniGame || _use.Facade->MiniGameData().GetUserPicks() > 0;
}

Task<> CropMasterMiniGamePickTutorialController::Running(CancellationToken token) {
  constexpr size_t kMiddlePlace = 7;
  if (HasPicked()) co_return;
  co_await Delay(TutorialDelay, token);
  if (HasPicked()) co_return;
  auto text = co_await GetTranslation(Terms::MiniGame_PickTutorial);
  TargetedPrompt prompt(*this, _use.Prompts, _use.View->Prizes()[kMiddlePlace]->Owner(),
                        &_use.Cameras->Get(CameraId::CropMasterMiniGame));
  prompt.Add(_use.Prompts.Actions.Highlighter, {.TargetTransform = _use.Prompts.Overlay->HighlighterLocation(),
                                                .TargetPosition = prompt.Project(),
                                                .StartRectSize = {1540, 860},
                                                .EndRectSize = {1540, 860},
                                                .TargetAlpha = 0.6f,
                                                .BlockRaycasts = false});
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
  Listen(_use.View->VideoAdsButton().Clicked, [this] { _hasDecided = true; });
  Listen(_use.View->CollectButton().Clicked, [this] { _hasDecided = true; });
  auto text = co_await GetTranslation(Terms::MiniGame_VideoAdsTutorial);
  TargetedPrompt prompt(*this, _use.Prompts, _use.View->VideoAdsButton().Owner(),
                        &_use.Cameras->Get(CameraId::CropMasterMiniGame));
  prompt.AddGlow();
  prompt.AddArrow(TutorialArrowKey::SemiStraightArrowKey);
  prompt.AddText(std::move(text));
  co_await prompt.Initialize(token);
  _use.Videos->OnTutorialImpression();
  auto shown = prompt.Show(token);
  co_await WaitUntil([this] { return _hasDecided; }, token);
  _use.Videos->OnTutorialVideoAdsCompleted();
  co_await std::move(shown);
  co_await prompt.Kill();
}

}  // namespace Features::CropMaster
