#include "events/album/screen/AlbumScreen.h"

#include "engine/scene/Scene.h"
#include "events/album/screen/AlbumInfoPopup.h"

namespace Features::Collectibles::Album {

Task<> AlbumInitializeController::OnInitialize(CancellationToken token) {
  using Common::CameraId;
  auto visit = std::make_shared<AlbumVisit>();
  Resources().Attach(_use.Visit->GetDisposableFromBindObject(visit));
  _use.Cameras->SwitchCameraTo({CameraId::Album});

  auto canvas = co_await OpenView<AlbumCanvas>("AlbumCanvas", Engine::Scene::Current().Root(), token);
  canvas->SetVisible(false);
  canvas->SetUICamera(_use.Cameras->Get(CameraId::Album));
  Resources().Attach(_use.Background->SetBackgroundCanvasView(*canvas->Owner().Get<Common::BackgroundCanvas>()));
  Resources().Attach(_use.Canvas->GetDisposableFromBindObject(canvas));
  auto lobby = co_await OpenView<AlbumLobbyView>("AlbumLobby", canvas->LobbyContainer(), token);
  Resources().Attach(_use.Lobby->GetDisposableFromBindObject(lobby));
  lobby->ToggleCatAnimation(false);

  co_await Assets().LoadAsync<AlbumInfoPopupView>(AlbumInfoPopupView::TemplateKey, token);  // then it opens at once

  auto sets = co_await LoadSets(Assets(), _use.Album->GetSetsData(), token);
  canvas->InitSets(sets);
  if (auto album = _use.Album->GetAlbumData()) {
    canvas->SetAlbumGrandPrize(CreditsOf(album->Rewards), album->IsCompleted);
  }
  canvas->SetCrownsAmount(0);
  Resources().Attach(
      visit->SetViewRefreshRequested.Subscribe(this, [this, canvas = Link(*canvas)](const std::string& setId) {
        auto set = _use.Album->GetSetData(setId);
        if (set && canvas) canvas->RefreshSetView(*set);
      }));
}

}  // namespace Features::Collectibles::Album
