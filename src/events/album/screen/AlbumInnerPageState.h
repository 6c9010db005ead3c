#pragma once
#include "events/album/screen/AlbumScreen.h"
#include "events/album/screen/AlbumTutorials.h"
#include "events/album/service/CollectiblesService.h"
#include "presentation/flows/Background.h"
#include "presentation/windows/WindowState.h"

namespace Features::Collectibles::Album {

struct AlbumInnerPageStatePayload {
  std::string SelectedSetId;
};

/// Shows the cards of a set, and from there those of its neighbours. Cards that are shown count as seen.
class AlbumInnerPageState : public Common::WindowState<AlbumInnerPagePopupView, AlbumInnerPageStatePayload>,
                            public Common::UseBackgroundAttribute {
 public:
  struct Needs {
    Ref<AlbumCanvas> Canvas;
    Ref<AlbumLobbyView> Lobby;
    Ref<AlbumVisit> Visit;
    Ref<AlbumDataProvider> Album;
    Ref<CollectiblesService> Service;
    Ref<AlbumTutorialDataProvider> Tutorials;
    Factory<AlbumInnerPageTutorialController> Tutorial;
  };
  explicit AlbumInnerPageState(Needs needs) : _use(std::move(needs)) {}
  void OnBackKeyPressed() override {}  // like all of the album, only its buttons close it

 private:
  Task<> OnOpen(CancellationToken token) override;
  Task<> OnShow(CancellationToken token) override;
  Task<> OnStop(bool isForced) override;

  Task<AlbumSetDetailsData> LoadPage(std::string setId, bool needPreview, CancellationToken token);
  Task<> ShowPage(AlbumSetDetailsData page);
  Task<> TurnPage(bool isBack);
  static Task<> TellOfNewCards(Needs use, std::string setId);

  Needs _use;
  AlbumSetDetailsData _page;
  bool _isOpen = false;  // the arrows answer
};

}  // namespace Features::Collectibles::Album
