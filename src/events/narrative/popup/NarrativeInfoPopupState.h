#pragma once
#include "events/narrative/NarrativeAnalytics.h"
#include "events/narrative/NarrativeConstants.h"
#include "events/narrative/popup/NarrativePopupView.h"
#include "presentation/windows/WindowState.h"
#include "presentation/windows/background/BackgroundControllers.h"

namespace Features::Narrative {

/// Explains the event, on a dark background of its own above the story's popup. Its payload is the parent of both.
class NarrativeInfoPopupState : public Common::WindowState<NarrativeInfoPopupView, Engine::Link<Engine::Node>> {
 public:
  NarrativeInfoPopupState(Factory<Common::BackgroundAtCustomPlaceController> background,
                          Ref<SubNarrativeAnalytics> impressions)
      : _backgrounds(std::move(background)), _impressions(std::move(impressions)) {}

  void OnBackKeyPressed() override {}  // like the popup below, only its buttons close it

 protected:
  Task<> OnOpen(CancellationToken token) override {
    _background = Children().Create(_backgrounds);
    co_await _background->Initialize(Payload(), token);
    co_await OpenWindow(NarrativeKeys::InfoPopupPrefabName, Payload(), token);
    _impressions->SendInfoPopupOpenedEvent();
  }
  Task<> OnShow(CancellationToken token) override {
    _background->Execute(token).Forget();
    return WindowState::OnShow(token);
  }
  Task<> OnClose() override {
    View().Hide().Forget();  // together with the background, for which the stop waits
    return WindowState::OnClose();
  }

 private:
  Factory<Common::BackgroundAtCustomPlaceController> _backgrounds;
  Ref<SubNarrativeAnalytics> _impressions;
  Ref<Common::BackgroundAtCustomPlaceController> _background;
};

}  // namespace Features::Narrative
