#pragma once
#include "base/Disposables.h"
#include "base/Log.h"
#include "farm/hall/data/HallOfFarmsSeasonInfo.h"
#include "farm/hall/views/HallOfFarmsBookView.h"
#include "farm/hall/views/HallOfFarmsCanvas.h"

// What the states of the book use. The views behind come and go with each visit.

namespace Features::HallOfFarms {

/// The pictures of the chapters that have come so far. They come in the background, and some never do.
class HallOfFarmsChapterSnapshots : public Object {
 public:
  using Picture = Ref<const Common::TileTexture>;

  Event<int, int> Arrived;  ///< season, chapter
  Picture Find(int seasonId, int chapterId) const;
  void Add(int seasonId, int chapterId, Picture picture);
  void Clear() { _pictures.clear(); }

 private:
  std::map<std::pair<int, int>, Picture> _pictures;
};

/// Turns a chapter of the history into a page.
class HallOfFarmsBookPageViewModel : public Object {
 public:
  explicit HallOfFarmsBookPageViewModel(Ref<HallOfFarmsChapterSnapshots> snapshots)
      : _snapshots(std::move(snapshots)) {}

  void SetView(Engine::Link<HallOfFarmsBookPageView> view);
  /// The later call wins.
  Task<> ShowPage(int chapterId, HallOfFarmsSeasonInfo seasonInfo);

 private:
  void OnArrived(int seasonId, int chapterId);

  Ref<HallOfFarmsChapterSnapshots> _snapshots;
  Ref<ILogger> _logger = GetLogger<HallOfFarmsBookPageViewModel>();
  Engine::Link<HallOfFarmsBookPageView> _view;
  std::pair<int, int> _shown;  // season and chapter
  Subscription _arrivals;
};

class HallOfFarmsCanvasViewModel : public Object, public IDisposable {
 public:
  /// Two pages of a kind, left and right.
  struct Pages {
    Ref<HallOfFarmsBookPageViewModel> Left, Right;
  };
  explicit HallOfFarmsCanvasViewModel(Ref<HallOfFarmsChapterSnapshots> snapshots)
      : _pages{std::make_shared<HallOfFarmsBookPageViewModel>(snapshots),
               std::make_shared<HallOfFarmsBookPageViewModel>(snapshots)} {}

  Event<> CloseButtonClicked, ForwardArrowClicked, BackArrowClicked;
  Event<HallOfFarmsNavigationBookView&> BookSelected;

  void SetView(HallOfFarmsCanvas& view);
  void Dispose() override;  ///< nothing is raised until the next view comes
  bool IsAvailable() const { return _view.IsAlive(); }
  HallOfFarmsCanvas& View() const { return *_view; }

  /// Fills both pages with the chapters that are selected.
  Task<> FillPages(HallOfFarmsSeasonInfo seasonInfo);
  /// None, with an error in the log, for a season without a small book.
  HallOfFarmsNavigationBookView* GetNavigationBook(int seasonId) const;
  void SelectNavigationBook(int seasonId);
  /// An arrow is there while it leads somewhere.
  void ChangeArrowsButtonsVisibility(const HallOfFarmsSeasonInfo& seasonInfo);

 private:
  HallOfFarmsNavigationBookView* Find(int seasonId) const;

  Pages _pages;
  Ref<ILogger> _logger = GetLogger<HallOfFarmsCanvasViewModel>();
  Engine::Link<HallOfFarmsCanvas> _view;
  Engine::Link<HallOfFarmsNavigationBookView> _currentBook;
  CompositeDisposable _clicks;
};

/// The large book and those of the other seasons, which wait hidden until they are chosen.
class HallOfFarmsMainSceneViewModel : public Object, public IDisposable {
 public:
  void SetBook(HallOfFarmsBookView& view) { _book = view; }
  HallOfFarmsBookView& Book() const { return *_book; }
  void Dispose() override;

  /// The first one of a season stays. None is taken once the book has been left.
  void AddBook(int seasonId, Engine::Node& book);
  /// False while the season's book hasn't come.
  bool TrySetBook(int seasonId);

 private:
  Engine::Link<HallOfFarmsBookView> _book;
  std::map<int, Engine::Link<Engine::Node>> _books;
};

}  // namespace Features::HallOfFarms
