#include "farm/season/states/FarmChapterTaskChooseSkinState.h"

#include "base/WhenAll.h"
#include "engine/ui/Button.h"
#include "farm/season/api/FarmAddressablesNames.h"

namespace Features::Farm {

Task<> FarmChapterTaskChooseSkinState::OnOpen(CancellationToken token) {
  auto progress = _use.Stored->Get();
  if (!progress) co_return Complete(BackToDistribution());
  co_await OpenWindow(FarmAddressablesNames::ChooseSkinPopupAssetsKey, _use.Canvas->OwnerLink(), token);
  std::vector<Task<>> offers;
  for (int skinId : Payload().AvailableSkins) offers.push_back(Offer(progress->SeasonId, skinId, token));
  co_await WhenAll(std::move(offers));
  // The second of two quick taps that ended the choice before this one doesn't end this one unseen.
  OnTap(View().ConfirmButton().Clicked, [this] { return View().IsVisible() ? SendRequestWithHandle({}) : Task<>(); });
}

Task<> FarmChapterTaskChooseSkinState::Offer(int seasonId, int skinId, CancellationToken token) {
  Engine::Link item = View().GetItem(skinId);
  if (!item) co_return Logger().Error(fmt::format("The panel has no place for the skin {}", skinId));
  OnTap(item->Button().Clicked, [this, skinId] { OnChangeSkinButton(skinId); });
  int chapterId = Payload().ChapterId, taskId = Payload().TaskId;
  try {
    auto icon = co_await Assets().LoadAsync<Engine::Sprite>(
        FarmAddressablesNames::GetTaskIconName(seasonId, chapterId, taskId, skinId), token);
    item->SetIcon(icon);
  } catch (const OperationCanceled&) {
    throw;
  } catch (const std::exception&) {
    Logger().Error(fmt::format("There is no such icon ChapterId/TaskId/SkinId {} {} {}", chapterId, taskId, skinId));
  }
}

Task<> FarmChapterTaskChooseSkinState::OnShow(CancellationToken token) {
  constexpr float kCameraSizeOnEnterSkinChoice = 250;
  View().ChangeToggleTo(_activeSkinId);
  _use.Canvas->Hide().Forget();
  _use.Chapters->PlayIdleAnimation(Payload().ChapterId, Payload().TaskId, _activeSkinId);  // after a choice given up
  auto aim = _use.Chapters->GetAimRequest(Payload().ChapterId, Payload().TaskId);
  aim.Scale.TargetSize = kCameraSizeOnEnterSkinChoice;
  _use.Camera->Aim(aim, GetCancellationToken(token)).Forget();
  return View().Show();
}

void FarmChapterTaskChooseSkinState::OnChangeSkinButton(int skinId) {
  if (std::exchange(_activeSkinId, skinId) == skinId) return;
  std::exchange(_preview, CancellationSource::Linked({GetCancellationToken()})).Cancel();
  View().ChangeToggleTo(skinId);
  _use.Chapters->AnimateItemSkinChange(Payload().ChapterId, Payload().TaskId, skinId, _preview.Token()).Forget();
}

Task<SetSkinPackage> FarmChapterTaskChooseSkinState::SendRequest(CancellationToken token) {
  return _use.Progress->SetSkin(Payload().TaskId, _activeSkinId, std::move(token));
}

Task<> FarmChapterTaskChooseSkinState::OnSuccess(SetSkinPackage, CancellationToken) {
  _preview.Cancel();
  _use.Chapters->PlayIdleAnimation(Payload().ChapterId, Payload().TaskId, _activeSkinId);
  Complete(BackToDistribution());
  return {};
}

}  // namespace Features::Farm
