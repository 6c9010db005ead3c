/*
 * Declares the states for resting on a glade map, for entering it and for leaving it, and the
 * scene references they share. The idle state lies at the bottom, and the show animation goes back
 * to it when done. The menu's quit button and the farm button both lead to GladeBackToFarmState,
 * which exits to the map.
 */
#pragma once
#include "farm/glade/api/GladeFeature.h"
#include "farm/glade/rules/GladeProgressNeeds.h"
#include "farm/glade/views/GladeCanvas.h"
#include "farm/glade/views/GladePyramidsGroupView.h"
#include "framework/states/ICoreState.h"
#include "map/scene/api/RootMapState.h"
#include "presentation/windows/menu/MenuState.h"

namespace Features::GoldenGlade {

/// The idle glade, at the bottom of the glade's machine. Only while it runs can pages be turned.
class CoreGladeState : public State<>, public Common::ICoreState {
 public:
  CoreGladeState(Ref<GladeCanvas> canvas, Joined<GladeHub> parts);

 private:
  Task<> OnInitialize(CancellationToken token) override;
  Task<StackInstruction> RunningForResult(CancellationToken token) override;
  bool HandleEvent(const ControllerEvent& event) override { return _parts.HandleEvent(event); }

  Ref<GladeCanvas> _canvas;
  // Gets the state's Answer, through which a part can end the idle state.
  Hub::HubParts _parts;
};

// What a state needs to read the progress and move the scene. The win states and the providers
// take it as well.
struct GladeSceneNeeds {
  GladeProgressNeeds Progress;
  Ref<GladeCanvas> Canvas;
  Ref<GladePyramidsGroupView> Group;

  // The 0 is a place in the group and not a crop; ask the view's CropIndex() for that.
  GladePyramidView& Pyramid() const { return Group->GetPyramidView(0); }
};

/// The curtain parts and the pyramid rises.
class ShowGladeAnimationState : public State<> {
 public:
  explicit ShowGladeAnimationState(GladeSceneNeeds scene) : _scene(std::move(scene)) {}

 private:
  Task<> OnInitialize(CancellationToken token) override;
  Task<StackInstruction> RunningForResult(CancellationToken token) override;

  GladeSceneNeeds _scene;
  // Started in OnInitialize and awaited in RunningForResult, which moves it out, so it can be
  // awaited only once.
  Task<> _trees;
};

// Starts the hiding animations without waiting for them, so the exit to the map isn't held up.
class GladeBackToFarmState : public State<> {
 public:
  GladeBackToFarmState(GladeSceneNeeds scene, Factory<Common::RootMapState> map)
      : _scene(std::move(scene)), _map(std::move(map)) {}

 private:
  Task<> OnInitialize(CancellationToken) override { return {}; }
  Task<StackInstruction> RunningForResult(CancellationToken token) override;

  GladeSceneNeeds _scene;
  Factory<Common::RootMapState> _map;
};

class GladeMenuState : public Common::MenuState {
 public:
  GladeMenuState(MenuNeeds menu, Factory<GladeBackToFarmState> backToFarm)
      : MenuState(std::move(menu)), _backToFarm(std::move(backToFarm)) {}

 private:
  Common::PurchaseSourceType PurchaseSourceType() const override {
    return Common::PurchaseSourceType::SHOP_BUTTON_OF_MENU_ON_GLADE_MAP;
  }
  // After a purchase the player lands on the idle glade and not in the menu again.
  StackInstruction ShopBackAfterSuccess() override { return GoBackTo<CoreGladeState>(); }
  Common::RequestSettingsStateEvent RequestSettingsStateEvent() const override { return {TargetTransform(), true}; }
  void OpenQuitMenu() override { Complete(GoTo(_backToFarm).WithoutPayload()); }

  Factory<GladeBackToFarmState> _backToFarm;
};

}  // namespace Features::GoldenGlade
