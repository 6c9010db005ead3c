/*
 * Opens the popup's views ahead of time and hands each to its section, where the popup can find
 * it. OnInitialize starts one Make for each view and finishes when all of them have. The door type
 * decides at compile time between the main and the league variant, which differ in two view keys
 * and in the album section.
 */
#include "map/level-start/popup/LevelProposalPrewarm.h"

#include "base/WhenAll.h"

namespace Features::LevelProposal {

template <class TDoor>
Task<> LevelProposalPrewarm<TDoor>::OnInitialize(Link<Engine::Node> canvas, CancellationToken token) {
  constexpr bool kIsLeague = std::is_same_v<TDoor, MasterLeagueLevelProposalPrewarmController>;
  // The captures by reference are used only while the list is built; Make takes its arguments by
  // value, because its coroutine goes on after that.
  auto make = [&](auto section, const char* key) { return Make(std::move(section), key, canvas, token); };
  return WhenAll(
      TaskList(make(Section<LevelProposalStructureView>(_sections.Structure), "LevelProposalStructureView"),
               make(_sections.BackGround,
                    kIsLeague ? "MasterLeaguesBackGroundLevelProposalView" : "BackGroundLevelProposalView"),
               make(_sections.Play, "PlayLevelProposalView"), make(_sections.Stars, "StarsLevelProposalView"),
               make(_sections.PowerUp, "PowerUpLevelProposalView"), make(_sections.Mode, "ModeLevelProposalView"),
               make(_sections.ModePowerUps,
                    kIsLeague ? "MasterLeagueModePowerUpsLevelProposalView" : "ModePowerUpsLevelProposalView"),
               make(_sections.Obstacle, "ObstacleLevelProposalView"),
               make(_sections.AdOfferBadge, "AdOfferBadgeLevelProposalView"),
               kIsLeague ? Task<>() : make(_sections.AlbumLevelPacks, "AlbumContainerLevelProposalView")));
}

template <class TDoor>
template <class T>
Task<> LevelProposalPrewarm<TDoor>::Make(Section<T> section, std::string key, Link<Engine::Node> canvas,
                                         CancellationToken token) {
  auto view = co_await OpenView<T>(std::move(key), canvas, token);
  // Hidden before the section gets it, so a prewarmed view isn't left showing on the canvas.
  view->Owner().SetActive(false);
  // The registration is attached to the controller's resources and so ends with it.
  this->Resources().Attach(section->SetConstructPopupView(*view));
}

// The template bodies are in this source file, so each door type needs its own instantiation here
// or it won't link.
template class LevelProposalPrewarm<LevelProposalPrewarmController>;
template class LevelProposalPrewarm<MasterLeagueLevelProposalPrewarmController>;

}  // namespace Features::LevelProposal
