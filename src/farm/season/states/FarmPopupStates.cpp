#include "farm/season/states/FarmPopupStates.h"

#include "base/RaisedFlag.h"
#include "base/WhenAll.h"
#include "farm/season/api/FarmAddressablesNames.h"
#include "farm/season/popups/SeasonalTemplates.h"
#include "tutorials/core/RunLesson.h"

namespace Features::Farm {

Task<> FarmIntroPopupState::OnOpen(CancellationToken token) {
  auto progress = GetPlayedSeason(*_use.Stored);
  auto chapter = progress ? progress->CurrentChapter : nullptr;
  if (!chapter || chapter->State != Common::FarmChapterState::Active) co_return NextState();

  auto key = co_await SeasonalOr(Assets(), "Intro",
                                 fmt::format("Farm_{}_IntroPopup_{}", progress->SeasonId, chapter->ChapterId),
                                 "FarmIntroPopupFallback", token);
  co_await OpenWindow(key, _use.Canvas->OwnerLink(), token);
  View().RewardsView().SetRewardFormatConverter(_use.Formats);
  co_await View().Init(_use.Prizes->Convert(chapter->CompleteRewards), progress->SeasonId, chapter->ChapterId,
                       progress->ChaptersCount);
}

Task<> FarmIntroPopupState::OnShow(CancellationToken token) {
  co_await WhenAll(TaskList(View().Show(), _use.Canvas->Hide()));
  token.ThrowIfCancelled();
  if (Answer.IsDone()) co_return;
  auto* harvest = View().RewardsView().GetRewardTransformBySkuId(Common::SkuId::FarmHarvestMultiplier);
  RaisedFlag teaching(_isTeaching);
  co_await Common::Tutorial::HoweverItEnds(
      Children().RunToDispose(_use.Lesson, {FarmLesson::DailyHarvestChapterIntro, harvest}, {.Token = token}), token);
}

Task<> FarmIntroPopupState::OnClose() {
  if (_isTeaching) return {};  // the prompt stops touches, but not the back key
  _use.Camera->Aim(_use.Chapters->GetCurrentChapterTaskAimRequestByState(Common::FarmTaskState::Active)).Forget();
  _use.Canvas->Show().Forget();
  NextState();
  return {};
}

Task<> FarmInfoPopupState::OnOpen(CancellationToken token) {
  co_await OpenWindow(FarmAddressablesNames::InfoPopupAssetsKey, _canvas->OwnerLink(), token);
  _canvas->Hide().Forget();
  co_await View().Configure(Payload(), _gems->Get()->Gems, _modes->IsActive());
}

Task<> OutOfGemsPopupState::OnOpen(CancellationToken token) {
  _use.Canvas->Hide().Forget();
  co_await OpenWindow(FarmAddressablesNames::OutOfGemsPopupAssetsKey, _use.Canvas->OwnerLink(), token);
  View().Configure(_use.Gems->Get()->Gems, _use.Modes->IsActive());
  OnTap(View().GoToLevelStart, &OutOfGemsPopupState::OnGoToLevelStart);
}

Task<> OutOfGemsPopupState::OnClose() {
  _use.Analytics->SendOOGPopupClickImpression(FarmOutOfGemsPopupCTANames::Exit);
  return FarmWindowState::OnClose();
}

void OutOfGemsPopupState::OnGoToLevelStart() {
  _use.Analytics->SendOOGPopupClickImpression(FarmOutOfGemsPopupCTANames::Level);
  Complete(_use.LatestLevel->Take(Common::GoToMapFlowType::ExitFromFarmOutOfGems));
}

}  // namespace Features::Farm
