/*
 * Fills the quit popup with the mission that would be interrupted. The controller gets the view
 * from the popup's own node and hands it the mission that came with the question.
 */
#include "playfield/hooks/missions/MissionsQuit.h"

#include "common/localization/Localization.h"
#include "playfield/views/PlayfieldQuestionView.h"
#include "presentation/localization/TermBuilders.h"

namespace Features::Playfield::Missions {

using namespace Common;

void PopupInterruptedMissionView::Describe(Fields<PopupInterruptedMissionView>& f) {
  f("_missionIconsScriptableObject", &PopupInterruptedMissionView::_missionIconsScriptableObject);
  f("_missionIcon", &PopupInterruptedMissionView::_missionIcon);
  f("_progressField", &PopupInterruptedMissionView::_progressField);
  f("_missionName", &PopupInterruptedMissionView::_missionName);
}

Task<> PopupInterruptedMissionView::Setup(Ref<const RegularMissionDto> mission) {
  // Progress stored in this level goes before the applied one: 3 stored of 5 shows "3/5", and with
  // 0 stored the Progress field is shown instead.
  auto progress = mission->StoredProgress > 0 ? mission->StoredProgress : mission->Progress;
  _progressField->Set(std::to_string(progress) + "/" + std::to_string(mission->MissionAmount));
  auto& icons = _missionIconsScriptableObject->SpriteByType;
  // A type without a sprite leaves the picture as it is.
  if (icons.contains(mission->MissionType)) _missionIcon->SetPicture(icons.at(mission->MissionType));
  // The translation is awaited last, so the icon and the numbers don't wait for it.
  auto name =
      co_await GetTranslation(Localization::MissionTypes::GetLocalizedMissionName(ToText(mission->MissionType)));
  _missionName->Set(name);
}

Task<> MissionsQuitController::OnSetupQuitPopupView(CancellationToken) {
  return View().Owner().Get<PopupInterruptedMissionView>()->Setup(Question().InterruptedMission());
}

}  // namespace Features::Playfield::Missions
