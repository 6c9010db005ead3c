#pragma once
#include "common/data/GameModes.h"
#include "common/player/records/CropRecords.h"
#include "engine/scene/Node.h"
#include "framework/states/State.h"

namespace Engine {
class Camera;
}
namespace Features::Map::Data {
struct MapLevelData;
}

namespace Features::LevelProposal {

/// Asks for the level-start popup of one level. A request rises in the tree to the hub, or is
/// LevelProposalChoiceState's payload:
///
///   if (auto* request = event.As<BaseLevelProposalStateEvent>()) Complete(GoTo(_choice).WithPayload(request->Copy()));
class BaseLevelProposalStateEvent : public AnonymousControllerEvent {
 public:
  using NodeLink = Engine::Link<Engine::Node>;
  using CameraLink = Engine::Link<Engine::Camera>;

  Common::GameLevelType GameLevelType;
  int StarsCount;  ///< that the level has already
  Engine::vec2 LevelPosition;
  NodeLink PopupParent;  ///< may be none when the popup is skipped
  CameraLink TutorialWorldCamera;
  bool NeedSkipProposalPopup = false;    ///< the level is paid and started without the popup
  bool ShouldRefreshSkipOption = false;  ///< the request was made ahead: skipping is decided anew when its turn comes

  virtual Ref<BaseLevelProposalStateEvent> Copy() const = 0;
  /// A CropLevelIndex or a CropGladeIndex.
  virtual Ref<Common::CropArrayIndex> AbstractLevelIndex() const = 0;

 protected:
  BaseLevelProposalStateEvent(int starsCount, Engine::vec2 levelPosition, NodeLink popupParent, CameraLink camera,
                              Common::GameLevelType levelType, bool needSkip = false, bool shouldRefreshSkip = false)
      : GameLevelType(levelType),
        StarsCount(starsCount),
        LevelPosition(levelPosition),
        PopupParent(popupParent),
        TutorialWorldCamera(camera),
        NeedSkipProposalPopup(needSkip),
        ShouldRefreshSkipOption(shouldRefreshSkip) {}
};

using LevelProposalRequest = Ref<BaseLevelProposalStateEvent>;

class MainMapLevelProposalStateEvent : public BaseLevelProposalStateEvent {
 public:
  MainMapLevelProposalStateEvent(Common::CropLevelIndex index, int starsCount, Engine::vec2 levelPosition,
                                 NodeLink popupParent, CameraLink camera, bool needSkipProposalPopup = false,
                                 bool shouldRefreshSkipOption = false)
      : BaseLevelProposalStateEvent(starsCount, levelPosition, popupParent, camera, Common::GameLevelType::MainMap,
                                    needSkipProposalPopup, shouldRefreshSkipOption),
        CropLevelIndex(std::move(index)) {}

  Common::CropLevelIndex CropLevelIndex;

  LevelProposalRequest Copy() const override { return std::make_shared<MainMapLevelProposalStateEvent>(*this); }
  Ref<Common::CropArrayIndex> AbstractLevelIndex() const override {
    return std::make_shared<Common::CropLevelIndex>(CropLevelIndex);
  }
};

class GoldenGladeLevelProposalStateEvent : public BaseLevelProposalStateEvent {
 public:
  GoldenGladeLevelProposalStateEvent(Common::CropGladeIndex index, int starsCount, NodeLink popupParent,
                                     CameraLink camera, bool needSkipProposalPopup = false,
                                     bool shouldRefreshSkipOption = false)
      : BaseLevelProposalStateEvent(starsCount, {0, 0}, popupParent, camera, Common::GameLevelType::Glade,
                                    needSkipProposalPopup, shouldRefreshSkipOption),
        CropGladeIndex(std::move(index)) {}

  Common::CropGladeIndex CropGladeIndex;

  LevelProposalRequest Copy() const override { return std::make_shared<GoldenGladeLevelProposalStateEvent>(*this); }
  Ref<Common::CropArrayIndex> AbstractLevelIndex() const override {
    return std::make_shared<Common::CropGladeIndex>(CropGladeIndex);
  }
};

class MasterLeagueLevelProposalStateEvent : public BaseLevelProposalStateEvent {
 public:
  MasterLeagueLevelProposalStateEvent(int starsCount, Engine::vec2 levelPosition, NodeLink popupParent,
                                      CameraLink camera, Common::CropLevelIndex index,
                                      Ref<Map::Data::MapLevelData> mapLevelData)
      : BaseLevelProposalStateEvent(starsCount, levelPosition, popupParent, camera,
                                    Common::GameLevelType::MastersLeague),
        CropLevelIndex(std::move(index)),
        MapLevelData(std::move(mapLevelData)) {}

  Common::CropLevelIndex CropLevelIndex;
  Ref<Map::Data::MapLevelData> MapLevelData;  ///< the league's own levels

  LevelProposalRequest Copy() const override { return std::make_shared<MasterLeagueLevelProposalStateEvent>(*this); }
  Ref<Common::CropArrayIndex> AbstractLevelIndex() const override {
    return std::make_shared<Common::CropLevelIndex>(CropLevelIndex);
  }
};

/// Opens the popup that fits the level, or starts the level at once. A paid level ends the machine with the level's
/// root state; a closed popup goes back to the nearest ICoreState.
class LevelProposalChoiceState : public State<LevelProposalRequest> {};

// A screen that can open the popup keeps one of these running. They make the popup's views below the given canvas.
class LevelProposalPrewarmController : public Controller<Engine::Link<Engine::Node>> {};
class MasterLeagueLevelProposalPrewarmController : public Controller<Engine::Link<Engine::Node>> {};

}  // namespace Features::LevelProposal
