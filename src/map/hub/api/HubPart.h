#pragma once
#include "base/JoinTable.h"
#include "engine/scene/Node.h"
#include "framework/states/State.h"

namespace Features::Hub {
class HubParts;

/// What a feature adds to the idle state of a screen: answers to its buttons, requests and notices. A part is made anew
/// with each hub, and the first answer of any part ends the hub.
///
///   container.Bind<PiggyHubPart>().Transient().Joins<MapHub>();
///
///   bool PiggyHubPart::HandleEvent(const ControllerEvent& event) {
///     auto* request = event.As<RequestPiggyState>();
///     if (request) Complete(StateMachineTools::GoTo(_piggy).IgnoreInHistory().WithPayload(*request));
///     return request;
///   }
class HubPart : public Object {
 public:
  // The moments of a hub, in their order. When the map is about to resume, those after OnRun are left out.
  /// For the buttons of views.
  virtual void OnInitialize() {}
  /// Work that is due at each return to the screen.
  virtual void OnRun() {}
  /// The place to subscribe to the notices of services.
  virtual void Subscribe() {}
  /// The popup that opens by itself now, if any. The part with the lowest rank wins. One that has failed in this visit
  /// isn't opened: it would come again at once, for ever.
  virtual StackInstruction AutomaticPopup() { return {}; }
  /// The place to start watchers that run as children of the hub.
  virtual void Launch() {}

  /// A request from the screen's views, systems or badges. True when it is this part's.
  virtual bool HandleEvent(const ControllerEvent&) { return false; }

 protected:
  void Complete(StackInstruction answer);
  /// Asks all parts for their automatic popups again.
  void CheckAutomaticPopups();
  /// Whether the state has failed in this visit, or something below it.
  bool HasFailed(const ClassId& state) const;
  /// Listens until the hub stops.
  template <class... Args, class F>
  void Listen(Event<Args...>& event, F handler) {
    Hub().Subscriptions().Attach(event.Subscribe(this, std::move(handler)));
  }
  ControllerBase& Hub() const;
  /// The parent of popups.
  Engine::Link<Engine::Node> Canvas() const;

 private:
  friend class HubParts;
  HubParts* _parts = nullptr;  // none once the hub has gone
};

/// The parts of the map's hub. Ranks: tournaments 10, the farmer pass 20, others 0. The hub of another screen declares
/// a list like this one.
struct MapHub {
  using Entry = HubPart;
};

/// A member of a hub, which calls it at each of its moments.
class HubParts {
 public:
  HubParts(ControllerBase& hub, StateAnswer answer, std::vector<Ref<HubPart>> parts);
  ~HubParts();
  HubParts(const HubParts&) = delete;

  void Initialize(Engine::Link<Engine::Node> canvas);
  void Run();
  /// Subscriptions, automatic popups and watchers.
  void Watch();
  bool HandleEvent(const ControllerEvent& event);

 private:
  friend class HubPart;
  void CheckAutomaticPopups();
  /// A part that fails is logged; the screen has to stay usable.
  void ForEach(const std::function<void(HubPart&)>& call);

  ControllerBase& _hub;
  StateAnswer _answer;
  std::vector<Ref<HubPart>> _parts;
  Engine::Link<Engine::Node> _canvas;
};

}  // namespace Features::Hub
