#include "map/hub/UnlockCropState.h"

#include "common/player/queries/CropQueries.h"
#include "common/scene/DravSpace.h"
#include "map/data/MapAssetKeys.h"
#include "map/scene/download/MapAssetStatusState.h"
#include "map/scene/loading/MapAssets.h"
#include "map/scene/stones/LevelStoneView.h"
#include "presentation/localization/Terms.h"

namespace Features::Hub {

bool IsCropUnlockPopupDue(const Common::ICropDataPart& crops, const Common::IUnmappedPlayerDataPart& player) {
  return Common::IsRequireCropToUnlock(crops, player) && !player.WaitingForHarvestClockOnNewMap;
}

Task<> MapCompletedController::Running(CancellationToken token) {
  auto map = Common::MapIndex(_use.Player->Get()->MapIndex);
  int lastCrop = Common::GetEndCropIndexFromAssets(map);
  if (_use.Places->LatestLevel().CropIndex != lastCrop + 1) co_return;

  bool needsDownload = co_await _use.Resources->NeedToLoadResourcesForMap(int(map) + 1);
  auto background = co_await Children().Run(_use.Background, {}, {.Token = token});
  auto popup = co_await OpenView<MapCompletedPopupView>("MapCompletedPopup", _use.Places->Canvas(), token);
  co_await popup->Init(Common::GetStartCropIndex(map) + 1, lastCrop + 1, needsDownload);
  Listen(popup->OnClose, &MapCompletedController::Close);
  co_await popup->Show();
  Update(
      *_use.Player, [](auto& player) { player.WaitingForHarvestClockOnNewMap = true; },
      Common::UpdateReasonType::Common);
  co_await WaitUntil([this] { return _closed.IsDone(); }, token);
  popup->Hide().Forget();
  co_await Kill(background);
}

Task<> UnlockCropState::OnOpen(CancellationToken token) {
  namespace Terms = Common::Localization::CommonTerms;
  _lastCompletedCrop = Common::GetLatestLevelIndex(*_use.Crops->Get(), *_use.Player->Get()).CropIndex - 1;
  if (IsWaitingForNewMap()) co_return;
  if (!IsCropUnlockPopupDue(*_use.Crops->Get(), *_use.Player->Get())) co_return GoToPreviousState();

  bool isFirstCrop = _lastCompletedCrop == 0;
  auto name = co_await Common::GetCropPluralName(_lastCompletedCrop);
  auto label =
      co_await Common::GetTranslation(isFirstCrop ? Terms::Common_Uppercase_LetsHarvest : Terms::Common_Uppercase_Ok);
  auto fruit = co_await Assets().LoadAsync<Engine::Sprite>(
      Map::Data::GetCropSpriteAddressablesName(Common::CropType(_lastCompletedCrop)), token);
  co_await OpenWindow(UnlockCropPopupView::TemplateKey, _use.Canvas->OwnerLink(), token);
  View().SetCropNameText(std::move(name));
  View().SetButtonText(std::move(label), !isFirstCrop);
  View().SetCropImage(std::move(fruit));
}

Task<> UnlockCropState::OnShow(CancellationToken) {
  if (HasWindow()) {
    View().PlayShowAudio();
    co_return co_await View().Show();
  }
  co_await JumpTo(Payload().NewLevelPosition);
  co_await CheckIfCropShouldBeUnlocked();
  GoToPreviousState();
}

void UnlockCropState::OnBackKeyPressed() {
  if (_mapCompleted) return _mapCompleted->Close();
  if (HasWindow()) WindowState::OnBackKeyPressed();
}

Task<> UnlockCropState::OnClose() {
  co_await View().Hide();
  bool isPastLastMap =
      ShownMap() >= Common::kLastMapIndex && Common::GetEndCropIndexFromAssets(ShownMap()) <= _lastCompletedCrop;
  if (!isPastLastMap && co_await PlayFinalPartOfCropAnimation()) co_return;
  if (Payload().GoToMapFlowType == Common::GoToMapFlowType::Retry) co_await JumpTo(Payload().OldLevelPosition);
  co_await CheckIfCropShouldBeUnlocked();
  GoToPreviousState();
}

Task<bool> UnlockCropState::PlayFinalPartOfCropAnimation() {
  co_await JumpTo(Payload().NewLevelPosition);
  auto mapCompleted = _mapCompleted = Children().Create(_use.MapCompleted);
  co_await Run(mapCompleted);
  _mapCompleted = nullptr;
  GetCancellationToken().ThrowIfCancelled();
  if (!IsWaitingForNewMap()) co_return false;
  auto next = Common::RootMapStatePayload::ToNextMap(int(ShownMap()) + 1, Common::GoToMapFlowType::GoToMap);
  Complete(GoTo(_use.AssetStatus)
               .WithPayload({Common::MapSwitchType::MoveAfterMapFinish,
                             std::make_shared<Common::RootMapStatePayload>(std::move(next))}));
  co_return true;
}

Task<> UnlockCropState::JumpTo(Engine::vec2 place) {
  auto token = GetCancellationToken();
  co_await Children().RunToDispose(_use.Jump, place, {.Token = token});
  token.ThrowIfCancelled();
}

Task<> UnlockCropState::CheckIfCropShouldBeUnlocked() {
  if (IsWaitingForNewMap() && int(ShownMap()) != Common::GetMapIndexByCropIndex(_lastCompletedCrop + 1)) co_return;
  co_await MoveHarvestIconToButton();
  GetCancellationToken().ThrowIfCancelled();
  _use.HarvestTimer->SetHarvestReady();
  Update(*_use.Crops, [this](auto& crops) {
    auto crop = Common::TryGetPlayerCropProperty(crops, Common::CropLevelIndex{_lastCompletedCrop, 0});
    if (crop) crop->CropUnlockedShown = true;
  });
  Update(*_use.Player, [](auto& player) { player.WaitingForHarvestClockOnNewMap = false; });
  _use.Save->RequestSave();
}

Task<> UnlockCropState::MoveHarvestIconToButton() {
  auto& canvas = *_use.Canvas;
  if (!canvas.FirstLevelStoneWithHarvest) co_return;
  auto icon = canvas.FirstLevelStoneWithHarvest->Harvest.View;
  if (!icon) co_return;
  // The place moves from the world to the canvas, and stays the same on the screen.
  auto place = Common::SpaceExtension::GetPositionOnTargetParentByScreenCoordinates(icon->Owner(), *_use.Camera,
                                                                                    *canvas.UICamera());
  icon->Owner().SetParent(*canvas.HarvestArea);
  icon->Owner().SetWorldPosition(place);
  icon->HarvestIconGO().Layer = Engine::LayerNumber(Common::LayerConsts::UI);
  icon->AnimateHarvestIconScale().Forget();
  co_await icon->MoveHarvestIconPosition(canvas.HarvestArea->WorldPosition());
  icon->Owner().SetActive(false);
}

}  // namespace Features::Hub
