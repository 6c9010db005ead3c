/*
 * Declares the states of the mine and the ways between them. The offer leads to the start state,
 * which leads to the active game; a pause leaves the game for a popup, from which the player goes
 * back or, after one more question, out to the map. The popups share a base that opens the window
 * and connects its buttons, so each of them mostly supplies a key and two reactions. The states
 * hand no game to each other: it passes through the player's record.
 */
#pragma once
#include "base/Container.h"
#include "common/flags/ISegmentationProvider.h"
#include "common/player/records/PlayerData.h"
#include "common/player/repositories/IRepository.h"
#include "common/player/repositories/SaveNotifier.h"
#include "events/gold-blast/MineViews.h"
#include "map/scene/api/RootMapState.h"
#include "presentation/flows/Background.h"
#include "presentation/windows/WindowState.h"

namespace Features::GoldBlast {

/// Asks the map to switch to the mine.
class RequestMineStateEvent : public AnonymousControllerEvent {};

/// Opens the mine from anywhere on the map, while it is switched on. No flow of the map leads here yet.
class GoldBlastLaunchState : public State<> {
 public:
  // The flag is read when the state starts, not here. While it is off, the state sends no event.
  explicit GoldBlastLaunchState(Ref<Common::ISegmentationProvider> flags) : _flags(std::move(flags)) {}

 private:
  Task<> OnInitialize(CancellationToken token) override;
  Ref<Common::ISegmentationProvider> _flags;
};

// Reached from the explanation button of any popup built on MinePopupState. It only opens its
// window, and leaves closing to the base class.
class GoldBlastHowToPlayState : public Common::WindowState<GoldBlastHowToPlayView>,
                                public Common::UseBackgroundAttribute {
 public:
  explicit GoldBlastHowToPlayState(Ref<MineCanvas> canvas) : _canvas(std::move(canvas)) {}

 protected:
  Task<> OnOpen(CancellationToken token) override {
    return OpenWindow("GoldBlastHowToPlayPopup", _canvas->OwnerLink(), std::move(token));
  }

 private:
  Ref<MineCanvas> _canvas;
};

/// What the popups of the mine share: the way out to the map, and the explanation.
class MinePopupState : public Common::WindowState<MinePopupView>, public Common::UseBackgroundAttribute {
 public:
  // Every popup takes these and passes them on to the base, apart from its own factories.
  struct PopupNeeds {
    Ref<MineCanvas> Canvas;
    Factory<GoldBlastHowToPlayState> HowToPlay;
    Factory<Common::RootMapState> Map;
  };

 protected:
  // Protected, as only a concrete popup knows its key and what accepting means.
  MinePopupState(const char* key, PopupNeeds needs) : _key(key), _popup(std::move(needs)) {}
  Task<> OnOpen(CancellationToken token) override;
  virtual void OnAccept() = 0;
  // Refusing leaves for the map unless a popup overrides it, as the pause does to ask first.
  virtual void OnRefuse() { Complete(ToMap()); }
  StackInstruction ToMap();

 private:
  // Not copied, so the text must outlive the state. The popups here pass string literals, which
  // do.
  const char* _key;
  PopupNeeds _popup;
};

// The last question before the mine is left. Accepting returns to the previous state, while
// refusing keeps the base's way out to the map.
class PlayfieldMineAreYouSureState : public MinePopupState {
 public:
  explicit PlayfieldMineAreYouSureState(PopupNeeds popup)
      : MinePopupState("PlayfieldMineAreYouSurePopup", std::move(popup)) {}

 private:
  void OnAccept() override { GoToPreviousState(); }
};

// Accepting goes back to the previous state. Refusing doesn't leave yet, but asks once more
// through the other popup. The progress was already stored when the active state stopped.
class PlayfieldMineGamePauseState : public MinePopupState {
 public:
  PlayfieldMineGamePauseState(PopupNeeds popup, Factory<PlayfieldMineAreYouSureState> areYouSure)
      : MinePopupState("PlayfieldMineGamePauseView", std::move(popup)), _areYouSure(std::move(areYouSure)) {}

 private:
  void OnAccept() override { GoToPreviousState(); }
  void OnRefuse() override { Complete(GoTo(_areYouSure).Forward().WithoutPayload()); }

  Factory<PlayfieldMineAreYouSureState> _areYouSure;
};

/// The game itself. Each pause ends it, and it goes on from the record.
class PlayfieldMineGameActiveState : public State<> {
 public:
  struct Needs {
    Ref<MineCanvas> Canvas;
    Ref<Common::IRepository<Common::IUnmappedPlayerDataPart>> Player;
    Ref<Common::IRequestSaveNotifier> Save;
    Factory<PlayfieldMineGamePauseState> Pause;
  };
  explicit PlayfieldMineGameActiveState(Needs needs) : _use(std::move(needs)) {}
  // The back key does the same as the pause button, so it doesn't leave the mine directly.
  void OnBackKeyPressed() override { GoToGamePauseState(); }

 private:
  Task<> OnInitialize(CancellationToken token) override;
  Task<StackInstruction> RunningForResult(CancellationToken token) override;
  // Runs for a pause as for any other end of the state, and is the one place where the progress is
  // stored.
  Task<> OnStop(bool isForced) override;
  void Tick(double seconds);
  void OnHoleTouched(int hole);
  // Only completes the state. Storing the game is left to OnStop.
  void GoToGamePauseState() { Complete(GoTo(_use.Pause).WithoutPayload()); }

  Needs _use;
  // Empty until OnInitialize fills it from the record. Tick, OnHoleTouched and OnStop use it
  // without a check, so it has to be filled before them.
  std::optional<GoldBlastGame> _game;
};

// Prepares the record and counts down before the game. A game left halfway is continued by
// PrepareGame: one stored at 5000 ms starts again from there, after a new countdown.
class PlayfieldMineGameStartState : public State<>, public Common::OpensViews {
 public:
  PlayfieldMineGameStartState(Ref<MineCanvas> canvas, Ref<Common::IRepository<Common::IUnmappedPlayerDataPart>> player,
                              Factory<PlayfieldMineGameActiveState> active)
      : _canvas(std::move(canvas)), _player(std::move(player)), _active(std::move(active)) {}

 private:
  Task<> OnInitialize(CancellationToken) override { return {}; }
  Task<StackInstruction> RunningForResult(CancellationToken token) override;

  Ref<MineCanvas> _canvas;
  Ref<Common::IRepository<Common::IUnmappedPlayerDataPart>> _player;
  Factory<PlayfieldMineGameActiveState> _active;
};

// The way into a game: accepting goes to the start state, and refusing uses the base's way to the
// map.
class OfferMineState : public MinePopupState {
 public:
  OfferMineState(PopupNeeds popup, Factory<PlayfieldMineGameStartState> start)
      : MinePopupState("GoldBlastOfferPopup", std::move(popup)), _start(std::move(start)) {}

 private:
  void OnAccept() override { Complete(GoTo(_start).WithoutPayload()); }
  // Completes nothing, so closing the window alone chooses no next state.
  Task<> OnClose() override { return {}; }  // the player decides with a button

  Factory<PlayfieldMineGameStartState> _start;
};

}  // namespace Features::GoldBlast
