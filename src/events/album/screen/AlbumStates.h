#pragma once
#include "base/Container.h"
#include "events/album/api/RootAlbumState.h"
#include "events/album/screen/AlbumInfoPopup.h"
#include "events/album/screen/AlbumInnerPageState.h"
#include "events/album/screen/AlbumTutorials.h"
#include "events/album/service/CollectiblesService.h"
#include "framework/states/ICoreState.h"
#include "map/scene/api/SideScreenState.h"

namespace Features::Collectibles::Album {

/// Base of the states in which the buttons of the first screen answer.
class AlbumMainScreenState : public State<> {
 public:
  struct ButtonNeeds {
    Ref<AlbumCanvas> Canvas;
    Ref<AlbumDataProvider> Album;
    Factory<Common::RootMapState> Map;
    Factory<AlbumInfoPopupState> Info;
    Factory<AlbumInnerPageState> InnerPage;
  };
  void InjectBase(ButtonNeeds needs) { _base = std::move(needs); }

 protected:
  void AnswerButtons();
  void OpenSet(const std::string& setId);

  ButtonNeeds _base;

 private:
  void LeaveForMap(Common::GoToMapFlowType flow);
};

/// The idle album.
class AlbumCoreState : public AlbumMainScreenState, public Common::ICoreState {
  Task<> OnInitialize(CancellationToken) override {
    AnswerButtons();
    return {};
  }
};

/// The album comes in.
class AlbumWaitForIntroState : public State<> {
 public:
  AlbumWaitForIntroState(Ref<AlbumCanvas> canvas, Ref<AlbumLobbyView> lobby)
      : _canvas(std::move(canvas)), _lobby(std::move(lobby)) {}

 private:
  Task<> OnInitialize(CancellationToken) override { return {}; }
  Task<StackInstruction> RunningForResult(CancellationToken token) override;

  Ref<AlbumCanvas> _canvas;
  Ref<AlbumLobbyView> _lobby;
};

/// Teaches a player with new cards to open a set, and when they come back from it, what a full album pays.
class AlbumMainScreenTutorialState : public AlbumMainScreenState {
 public:
  struct Needs {
    Ref<AlbumVisit> Visit;
    Ref<AlbumTutorialDataProvider> Tutorials;
    Factory<AlbumMainScreenSetButtonTutorialController> SetButton;
    Factory<AlbumMainScreenGrandPrizeTutorialController> GrandPrize;
  };
  explicit AlbumMainScreenTutorialState(Needs needs) : _use(std::move(needs)) {}

 private:
  Task<> OnInitialize(CancellationToken) override { return {}; }
  Task<StackInstruction> RunningForResult(CancellationToken token) override;

  Needs _use;
};

class AlbumStateMachine : public Common::CoreStateMachine {
  using CoreStateMachine::CoreStateMachine;
};

/// One visit of the album, which is brought up to date first.
class RootAlbumStateImplementation : public Common::SideScreenState<Common::RootAlbumState, AlbumStateMachine> {
 public:
  struct Needs {
    Ref<CollectiblesService> Service;
    Ref<AlbumDataProvider> Album;
    Ref<AlbumTutorialDataProvider> Tutorials;
    Factory<AlbumInitializeController> Screen;
    Factory<AlbumWaitForIntroState> Intro;
    Factory<AlbumCoreState> Core;
    Factory<AlbumMainScreenTutorialState> Tutorial;
  };
  RootAlbumStateImplementation(ScreenNeeds screen, Needs needs)
      : SideScreenState(std::move(screen)), _use(std::move(needs)) {}

 private:
  Task<> OnInitialize(CancellationToken token) override { return Open(OpenScreen(GetCancellationToken(token))); }
  Task<std::vector<StackEntry>> OpenScreen(CancellationToken token);

  Needs _use;
};

}  // namespace Features::Collectibles::Album
