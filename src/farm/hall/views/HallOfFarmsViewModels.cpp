/*
 * Feeds the hall's views: chapter pictures, the two pages, the canvas around them and the large
 * book. A season's info goes through FillPages to both page view models, which await their texts
 * and then choose the kind of page. Both share one snapshot store, so a picture that arrives late
 * reaches the page showing its chapter. SetView must come before calls that use the canvas
 * directly, such as ChangeArrowsButtonsVisibility.
 */
#include "farm/hall/views/HallOfFarmsViewModels.h"

#include "base/WhenAll.h"
#include "farm/hall/data/HallOfFarmsNames.h"

namespace Features::HallOfFarms {

HallOfFarmsChapterSnapshots::Picture HallOfFarmsChapterSnapshots::Find(int seasonId, int chapterId) const {
  auto found = _pictures.find({seasonId, chapterId});
  return found == _pictures.end() ? nullptr : found->second;
}

void HallOfFarmsChapterSnapshots::Add(int seasonId, int chapterId, Picture picture) {
  // Stored before the event is raised, because OnArrived fetches the picture with Find. A second
  // picture for the same chapter replaces the first.
  _pictures[{seasonId, chapterId}] = std::move(picture);
  Arrived(seasonId, chapterId);
}

// ---- pages

void HallOfFarmsBookPageViewModel::SetView(Engine::Link<HallOfFarmsBookPageView> view) {
  _view = view;
  // Forgets the chapter shown on the earlier view, so that its late picture isn't put on the new
  // one.
  _shown = {};
  _arrivals = _snapshots->Arrived.Subscribe(this, &HallOfFarmsBookPageViewModel::OnArrived);
}

// _shown is set as soon as ShowPage starts, so this can run while the texts are still awaited.
// ShowPage looks the picture up again afterwards.
void HallOfFarmsBookPageViewModel::OnArrived(int seasonId, int chapterId) {
  if (_view && _shown == std::pair(seasonId, chapterId)) _view->SetSnapshotImage(_snapshots->Find(seasonId, chapterId));
}

Task<> HallOfFarmsBookPageViewModel::ShowPage(int chapterId, HallOfFarmsSeasonInfo seasonInfo) {
  namespace Names = HallOfFarmsLocalizationNames;
  using Common::GetTranslation;
  int seasonId = seasonInfo.SelectedSeasonId;
  // The local copy marks this call. A later ShowPage or SetView overwrites the member during the
  // awaits below, and the comparison after them then ends the older call.
  const auto shown = _shown = {seasonId, chapterId};
  auto* season = seasonInfo.CurrentSeasonInfo();
  const Farm::FarmChapterHistoryData* chapter = nullptr;
  if (season) {
    auto found = std::ranges::find(season->Chapters, chapterId, &Farm::FarmChapterHistoryData::ChapterId);
    if (found != season->Chapters.end()) chapter = &*found;
  }

  HallOfFarmsChapterWords words;
  // A book with an odd number of chapters has a page left over: with 9 chapters, page 10 is blank
  // and needs no title. Without season info this stays false, and the page comes out empty but
  // titled.
  bool isBeyondSeason = season && chapterId > season->ChaptersCount;
  if (!isBeyondSeason) words.Title = co_await GetTranslation(Names::GetChapterTitleTranslation(seasonId, chapterId));
  if (!chapter && !isBeyondSeason)
    _logger->Warning(fmt::format("Hall of Farms (HoF): there is no chapter {} in HoF history", chapterId));
  bool isCompleted = chapter && chapter->CompletionCount != 0;
  if (isCompleted) {
    words.Name = co_await GetTranslation(Names::GetChapterNameTranslation(seasonId, chapterId));
    words.Description = co_await GetTranslation(Names::GetChapterDescriptionTranslation(seasonId, chapterId));
  }
  // Nothing touches the view before this point, so a call that has been overtaken leaves no trace
  // on the page.
  if (!_view || _shown != shown) co_return;

  if (isBeyondSeason) co_return _view->EnableBlankPage();
  if (!isCompleted) co_return _view->EnableEmptyPage(words.Title);
  // Looked up after the awaits, so a picture that came in the meantime is included. If it is null,
  // OnArrived can set it later.
  auto picture = _snapshots->Find(seasonId, chapterId);
  if (chapter->CompletionCount == 1) {
    _view->EnableDefaultSnapshot(picture, words);
  } else {
    _view->EnableRecompletionSnapshot(picture, words);
  }
  // season can't be null here: a completed chapter was found in its list.
  if (chapterId == season->ChaptersCount) _view->EnableRibbon();
}

// ---- the canvas

void HallOfFarmsCanvasViewModel::SetView(HallOfFarmsCanvas& view) {
  // Drops the earlier view's click subscriptions first, so that they don't pile up with each
  // visit.
  Dispose();
  _view = view;
  _clicks.Attach(view.CloseButtonClicked.Subscribe(this, [this] { CloseButtonClicked(); }));
  _clicks.Attach(view.ForwardArrowClicked.Subscribe(this, [this] { ForwardArrowClicked(); }));
  _clicks.Attach(view.BackArrowClicked.Subscribe(this, [this] { BackArrowClicked(); }));
  view.ForwardArrowButton->Owner().SetActive(false);
  view.BackArrowButton->Owner().SetActive(false);
  _pages.Left->SetView(view.LeftPage);
  _pages.Right->SetView(view.RightPage);
  for (auto& book : view.NavigationBooks()) {
    // The lambda keeps a link rather than a reference, and checks that the book still exists when
    // the click comes.
    _clicks.Attach(book->BookSelected.Subscribe(this, [this, book] {
      if (book) BookSelected(*book);
    }));
    book->SetSelected(false);
    book->SetLoading(false);
    book->SetComplete(false);
  }
}

void HallOfFarmsCanvasViewModel::Dispose() {
  _clicks.Clear();
  _view = nullptr;
  _currentBook = nullptr;
}

Task<> HallOfFarmsCanvasViewModel::FillPages(HallOfFarmsSeasonInfo seasonInfo) {
  auto [left, right] = seasonInfo.GetChaptersPair();
  // Both pages load side by side, and the task ends when the slower one is done.
  co_await WhenAll(TaskList(_pages.Left->ShowPage(left, seasonInfo), _pages.Right->ShowPage(right, seasonInfo)));
}

HallOfFarmsNavigationBookView* HallOfFarmsCanvasViewModel::Find(int seasonId) const {
  if (!_view) return nullptr;
  for (auto& book : _view->NavigationBooks()) {
    if (book && book->SeasonId() == seasonId) return &*book;
  }
  return nullptr;
}

HallOfFarmsNavigationBookView* HallOfFarmsCanvasViewModel::GetNavigationBook(int seasonId) const {
  auto* book = Find(seasonId);
  if (!book) {
    _logger->Error(fmt::format("Hall of Farms (HoF): Trying to get navigation book for season {}.", seasonId));
  }
  return book;
}

void HallOfFarmsCanvasViewModel::SelectNavigationBook(int seasonId) {
  auto* book = Find(seasonId);
  if (!book) return;
  // The old book is deselected before the new one is selected, so choosing the same book again
  // leaves it selected. A season without a small book returns above and keeps the current
  // selection.
  if (_currentBook) _currentBook->SetSelected(false);
  _currentBook = *book;
  book->SetSelected(true);
}

void HallOfFarmsCanvasViewModel::ChangeArrowsButtonsVisibility(const HallOfFarmsSeasonInfo& seasonInfo) {
  auto* season = seasonInfo.CurrentSeasonInfo();
  auto [left, right] = seasonInfo.GetChaptersPair();
  // With pages 3 and 4 of 9 both arrows show. With 9 and 10 the forward arrow goes, as 10 is not
  // below 9. Without season info the forward arrow stays.
  _view->BackArrowButton->Owner().SetActive(left > 1);
  _view->ForwardArrowButton->Owner().SetActive(!season || right < season->ChaptersCount);
}

// ---- the world

void HallOfFarmsMainSceneViewModel::Dispose() {
  _books.clear();
  _book = nullptr;
}

void HallOfFarmsMainSceneViewModel::AddBook(int seasonId, Engine::Node& book) {
  // The index creates an empty link for a new season, which is then filled. A link whose node is
  // gone counts as empty too, so the season can get a new book.
  if (_book && !_books[seasonId]) _books[seasonId] = book;
}

bool HallOfFarmsMainSceneViewModel::TrySetBook(int seasonId) {
  auto found = _books.find(seasonId);
  // An entry can outlive its node, hence the second test. Dispose empties the map, so after it
  // this returns before _book is used.
  if (found == _books.end() || !found->second) return false;
  // The book is left hidden after the change, and the caller has to show it.
  _book->Hide();
  _book->SetBook(*found->second);
  return true;
}

}  // namespace Features::HallOfFarms
