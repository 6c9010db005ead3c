/*
 * Declares the view that shows an endangered mission in the quit popup, and the controller that
 * opens that popup and fills the view.
 */
#pragma once

#include "engine/text/Text.h"
#include "engine/ui/Image.h"
#include "events/pass/api/MissionIcons.h"
#include "playfield/flow/QuitControllers.h"

namespace Features::Playfield::Missions {

/// The mission that would be lost with the level.
class PopupInterruptedMissionView : public Engine::Component {
 public:
  Task<> Setup(Ref<const Common::RegularMissionDto> interruptedMission);
  static void Describe(Fields<PopupInterruptedMissionView>& f);

 private:
  // Sprites by mission type; a type may be absent.
  Ref<const Features::Missions::MissionIcons> _missionIconsScriptableObject;
  Engine::Link<Engine::Image> _missionIcon;
  Engine::Link<Engine::Text> _progressField, _missionName;
};

class MissionsQuitController : public QuitControllerBase {
 public:
  using QuitControllerBase::QuitControllerBase;

 protected:
  // The popup of this name carries a PopupInterruptedMissionView on its owner node, where
  // OnSetupQuitPopupView looks for it.
  std::string AreYouSurePopupName() const override { return "MissionsAreYouSurePopup"; }
  Task<> OnSetupQuitPopupView(CancellationToken token) override;
};

}  // namespace Features::Playfield::Missions
