/*
 * Tests the order in which layers and modal views get their turn, and what cancelling, failing and
 * disposing do to those that wait. The fixture builds a scene and a service whose factories keep
 * links to what they make, so that a test can count the views and see which are gone. RunToEnd
 * drives a request to its result, while IsDone looks without letting frames pass.
 */
#include <doctest/doctest.h>

#include "base/FrameLoop.h"
#include "base/RunToEnd.h"
#include "engine/scene/Scene.h"
#include "presentation/contexts/ViewService.h"

using namespace Wendmoor::Tarnu::UILibrary;
using enum ViewContextPriority;

namespace {
struct NotingLayer : LayerView {
  static void Describe(Fields<NotingLayer>&) {}
  void Suspend() override { IsSuspended = true; }
  void Resume() override { IsSuspended = false; }
  bool IsSuspended = false;
};

struct Question : ContentView<int> {
  static void Describe(Fields<Question>&) {}
  Task<> ShowOpenAnimation(CancellationToken token) override {
    // Takes a frame, so that an opening is really under way while other requests come in.
    co_await DelayFrames(1, token);
    if (Fails) throw InvalidOperation("no picture");
  }
  Task<> ShowCloseAnimation(CancellationToken) override { return {}; }
  bool Fails = false;
};

struct Layers {
  Engine::Scene Scene;
  std::vector<Engine::Link<NotingLayer>> Made;
  std::vector<Engine::Link<Question>> Asked;
  Ref<ViewService> Service = std::make_shared<ViewService>(
      [this]() -> RootView& { return Scene.Root().Add("Root").Add<RootView>(); },
      [this](Engine::Node& root) -> LayerView& { return *Made.emplace_back(root.Add("Layer").Add<NotingLayer>()); });
  ContentViewFactory<Question> Ask = [this](Engine::Node& parent) -> Question& {
    return *Asked.emplace_back(parent.Add("Question").Add<Question>());
  };

  auto Request(ViewContextPriority priority, CancellationToken token = {}) {
    return Service->GetViewContextAsync(priority, token);
  }
  static void Pass() {
    for (int i = 0; i < 3; ++i) FrameLoop::Main().Step(0.1);
  }
};
}  // namespace

TEST_CASE("a higher priority takes over, the others wait their turn") {
  Layers layers;
  CancellationSource impatient;
  auto screen = RunToEnd(layers.Request(UI));
  auto popup = RunToEnd(layers.Request(Popup));
  auto secondScreen = layers.Request(UI);
  auto cancelled = layers.Request(Popup, impatient.Token());
  auto secondPopup = layers.Request(Popup);
  impatient.Cancel();
  CHECK(layers.Made.size() == 2);
  CHECK(!cancelled.IsDone());

  popup->Dispose();
  // The callback went with the first call, so this one does not pass the turn on again.
  popup->Dispose();
  CHECK(!RunToEnd(std::move(cancelled)));
  CHECK(layers.Made[0]->IsSuspended);
  RunToEnd(std::move(secondPopup))->Dispose();
  // The suspended screen was queued with index -1, ahead of the second one with 0.
  CHECK(!layers.Made[0]->IsSuspended);
  CHECK(!secondScreen.IsDone());
  screen->Dispose();
  CHECK(RunToEnd(std::move(secondScreen)));
}

TEST_CASE("a suspended layer that is disposed leaves the holder alone and never comes back") {
  Layers layers;
  auto screen = RunToEnd(layers.Request(UI));
  auto forced = RunToEnd(layers.Request(Force));
  auto waiting = layers.Request(UI);
  screen->Dispose();
  CHECK(!waiting.IsDone());
  forced->Dispose();
  // Were the disposed layer still in the queue, its index would put it before this request.
  CHECK(waiting.IsDone());
}

TEST_CASE("modal children come one after the other, also after one has failed") {
  Layers layers;
  auto layer = RunToEnd(layers.Request(UI));
  CancellationSource bored;
  auto failing = layer->ShowModal(Decorate(layers.Ask, [](Question& question) { question.Fails = true; }), {});
  auto answered = layer->ShowModalWithResult(layers.Ask, {});
  auto unanswered = layer->ShowModalWithResult(layers.Ask, bored.Token());
  CHECK_THROWS_AS(RunToEnd(std::move(failing)), InvalidOperation);
  layers.Pass();
  // The failed question gave the slot back, so the second one is made; the third still waits for
  // it.
  REQUIRE(layers.Asked.size() == 2);
  CHECK(!layers.Asked[0]);

  RunToEnd(layers.Asked[1]->Close(7, {}));
  CHECK(RunToEnd(std::move(answered)).Get() == 7);
  layers.Pass();
  // Needs no slot, so it opens although the third question is still there.
  auto free = RunToEnd(layer->Show(layers.Ask, {}));
  bored.Cancel();
  CHECK(RunToEnd(std::move(unanswered)).IsIncomplete());
  layer->Dispose();
  layers.Pass();
  // The last one made is the free view, which goes with the layer that holds it.
  CHECK(!layers.Asked.back());
}
