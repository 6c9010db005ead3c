#include "events/album/screen/AlbumInnerPageState.h"

#include "base/WhenAll.h"
#include "tutorials/core/RunLesson.h"

namespace Features::Collectibles::Album {

Task<> AlbumInnerPageState::OnOpen(CancellationToken token) {
  _page = co_await LoadPage(Payload().SelectedSetId, true, token);
  co_await OpenWindow("AlbumInnerPagePopup", _use.Canvas->AlbumContainer(), token);
  OnTap(View().RightArrowClicked, [this] { return TurnPage(false); });
  OnTap(View().LeftArrowClicked, [this] { return TurnPage(true); });
}

/// The pictures stay loaded until the popup closes.
Task<AlbumSetDetailsData> AlbumInnerPageState::LoadPage(std::string setId, bool needPreview, CancellationToken token) {
  auto set = _use.Album->GetSetData(setId);
  if (!set) throw ArgumentError("The album has no such set.", "setId");
  auto cards = co_await LoadCards(Assets(), _use.Album->GetCardsData(setId), token);
  auto sets = co_await LoadSets(Assets(), {*set}, token);
  co_return AlbumSetDetailsData{sets.front(), std::move(cards), int(_use.Album->GetSetsData().size()), needPreview};
}

Task<> AlbumInnerPageState::OnShow(CancellationToken token) {
  bool isTutorialPending = !_use.Tutorials->IsAlbumInfoCompleted() && _use.Album->HaveSetsNewCards();
  _use.Lobby->ToggleCatAnimation(false);
  Engine::Link prize(_use.Canvas->GrandPrizeTransform());  // it would look out from behind the page's title
  prize->SetActive(false);
  Subscriptions().Attach([prize] {
    if (prize) prize->SetActive(true);
  });
  co_await WhenAll(TaskList(WindowState::OnShow(token), ShowPage(_page)));
  if (isTutorialPending && _use.Visit->IsSetButtonTutorialPassed && !Answer.IsDone())
    co_await Common::Tutorial::HoweverItEnds(
        Children().RunToDispose(_use.Tutorial, View().PrizeTransform(), {.Token = token}), token);
  _isOpen = true;
}

Task<> AlbumInnerPageState::ShowPage(AlbumSetDetailsData page) {
  TellOfNewCards(_use, page.Set.Set.Id).Forget();
  return View().ShowPage(std::move(page), GetCancellationToken({}));
}

/// It may outlive the page.
Task<> AlbumInnerPageState::TellOfNewCards(Needs use, std::string setId) {
  auto cards = use.Album->GetNewCardsIds(setId);
  if (cards.empty()) co_return;
  if (co_await use.Service->UpdateViewedItems(std::move(cards))) use.Visit->SetViewRefreshRequested(setId);
}

/// When the next page can't be loaded, this one stays.
Task<> AlbumInnerPageState::TurnPage(bool isBack) {
  auto next = _use.Album->GetNeighbourSetId(_page.Set.Set.Id, isBack);
  if (!_isOpen || !next) co_return;
  try {
    _page = co_await LoadPage(*next, false, GetCancellationToken({}));
  } catch (const OperationCanceled&) {
    throw;
  } catch (...) {
    Logger().Error("The album's page could not be turned", std::current_exception());
    co_return;
  }
  co_await ShowPage(_page);
}

Task<> AlbumInnerPageState::OnStop(bool isForced) {
  _use.Lobby->ToggleCatAnimation(true);
  return WindowState::OnStop(isForced);
}

}  // namespace Features::Collectibles::Album
