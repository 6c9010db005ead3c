/*
 * Declares the states of the book with the payloads and events that join them. Each state holds
 * factories for the states that can follow it, and these links form a circle. The view models are
 * shared by reference, so a state finds the canvas and the scene as the one before left them. The
 * season info travels by value in the payload, and a state that needs it after OnInitialize()
 * keeps it in an optional.
 */
#pragma once
#include "common/flags/IUserOnlineStatusProvider.h"
#include "farm/hall/service/HallOfFarmsAnalytics.h"
#include "farm/hall/views/HallOfFarmsViewModels.h"
#include "framework/states/State.h"
#include "presentation/flows/CoreStateMachine.h"

// The way through the book: it comes and opens, shows two chapters, and waits. Then a page turns, or another season's
// book takes its place.

namespace Features::HallOfFarms {

// Adds nothing to its base but a type of its own, by which factories and the screen state can name
// it.
class HallOfFarmsStateMachine : public Common::CoreStateMachine {
 public:
  using CoreStateMachine::CoreStateMachine;
};

// Carries no data; the type is the whole message. The core state bubbles it and the screen state
// answers it by ending the visit.
class HallOfFarmsCloseEvent : public AnonymousControllerEvent {};

// Seen from the reader: Forward leads to later chapters, whatever the book's figure calls that
// movement.
enum class HallOfFarmsPagesFlippingDirection { Forward, Back };
struct HallOfFarmsPagesFlippingDirectionPayload {
  HallOfFarmsPagesFlippingDirection Direction;
  HallOfFarmsSeasonInfo SeasonInfo;  ///< before the flip
};

// The pair that each state here needs, kept together so that the constructors stay short.
struct HallOfFarmsStateNeeds {
  Ref<HallOfFarmsCanvasViewModel> Canvas;
  Ref<HallOfFarmsMainSceneViewModel> Scene;
};

// Named ahead because the states refer to each other in a circle, so no order of the classes would
// do without it.
class HallOfFarmsShowSelectedChapterState;
class HallOfFarmsCloseCurrentBookState;
class HallOfFarmsFlipPageState;
class HallOfFarmsCoreState;

class HallOfFarmsShowSelectedBookState : public State<HallOfFarmsSeasonInfo> {
 public:
  HallOfFarmsShowSelectedBookState(HallOfFarmsStateNeeds needs, Ref<Common::IUserOnlineStatusProvider> online,
                                   Factory<HallOfFarmsShowSelectedChapterState> chapter)
      : _use(std::move(needs)), _online(std::move(online)), _chapter(std::move(chapter)) {}

 private:
  Task<> OnInitialize(HallOfFarmsSeasonInfo seasonInfo, CancellationToken token) override;
  // The flight and the opening belong here, after OnInitialize() has set up the scene and the
  // small books.
  Task<StackInstruction> RunningForResult(CancellationToken token) override;

  HallOfFarmsStateNeeds _use;
  Ref<Common::IUserOnlineStatusProvider> _online;
  Factory<HallOfFarmsShowSelectedChapterState> _chapter;
  // Set in OnInitialize() and read without a check in RunningForResult(), so that order must hold.
  std::optional<HallOfFarmsSeasonInfo> _seasonInfo;
};

class HallOfFarmsShowSelectedChapterState : public State<HallOfFarmsSeasonInfo> {
 public:
  HallOfFarmsShowSelectedChapterState(HallOfFarmsStateNeeds needs, Factory<HallOfFarmsCoreState> core)
      : _use(std::move(needs)), _core(std::move(core)) {}

 private:
  // Does the whole work of the state and gives the answer itself, so there is no
  // RunningForResult() here.
  Task<> OnInitialize(HallOfFarmsSeasonInfo seasonInfo, CancellationToken token) override;

  HallOfFarmsStateNeeds _use;
  Factory<HallOfFarmsCoreState> _core;
};

/// The one state in which the player's taps count.
class HallOfFarmsCoreState : public State<HallOfFarmsSeasonInfo> {
 public:
  struct Needs {
    HallOfFarmsStateNeeds Views;
    Ref<HallOfFarmsAnalytics> Analytics;
    Factory<HallOfFarmsFlipPageState> Flip;
    // Leads to another season's book, not out of the hall; that is the matter of OnClose().
    Factory<HallOfFarmsCloseCurrentBookState> CloseBook;
  };
  explicit HallOfFarmsCoreState(Needs needs) : _use(std::move(needs)) {}

 private:
  Task<> OnInitialize(HallOfFarmsSeasonInfo seasonInfo, CancellationToken token) override;
  void OnClose();
  void Flip(HallOfFarmsPagesFlippingDirection direction);
  void OnBookSelected(HallOfFarmsNavigationBookView& book);

  Needs _use;
  std::optional<HallOfFarmsSeasonInfo> _seasonInfo;
  // Once true it stays true. It blocks page turns and book choices while the close event is being
  // handled.
  bool _isClosing = false;
};

class HallOfFarmsFlipPageState : public State<HallOfFarmsPagesFlippingDirectionPayload> {
 public:
  HallOfFarmsFlipPageState(HallOfFarmsStateNeeds needs, Factory<HallOfFarmsShowSelectedChapterState> chapter)
      : _use(std::move(needs)), _chapter(std::move(chapter)) {}

 private:
  // Like the chapter state, it completes from here, with the chapters that follow the flip.
  Task<> OnInitialize(HallOfFarmsPagesFlippingDirectionPayload payload, CancellationToken token) override;

  HallOfFarmsStateNeeds _use;
  Factory<HallOfFarmsShowSelectedChapterState> _chapter;
};

/// Puts the open book back among the small ones and takes the one that its payload selects.
class HallOfFarmsCloseCurrentBookState : public State<HallOfFarmsSeasonInfo> {
 public:
  HallOfFarmsCloseCurrentBookState(HallOfFarmsStateNeeds needs, Factory<HallOfFarmsShowSelectedBookState> book)
      : _use(std::move(needs)), _book(std::move(book)) {}

 private:
  Task<> OnInitialize(HallOfFarmsSeasonInfo seasonInfo, CancellationToken token) override;
  // Expects the book closed and the pages hidden, which OnInitialize() has waited for.
  Task<StackInstruction> RunningForResult(CancellationToken token) override;
  Engine::vec3 PlaceOf(int seasonId) const;

  HallOfFarmsStateNeeds _use;
  Factory<HallOfFarmsShowSelectedBookState> _book;
  // Names two seasons: the one being left, where the old book flies, and the selected one, where
  // the new book appears.
  std::optional<HallOfFarmsSeasonInfo> _seasonInfo;
};

}  // namespace Features::HallOfFarms
