/*
 * Events with which controllers ask for something around the map: another map, a level, a crop's
 * unlocking, the harvest or a gift of credits. The type of the event is the request, and its
 * public fields carry what the receiver needs. A receiver can tell them apart with
 * ControllerEvent::As.
 */
#pragma once
#include <glm/vec2.hpp>

#include "common/localization/Localization.h"
#include "common/player/world/MainMapLevelNumber.h"
#include "common/rewards/RewardRecords.h"
#include "engine/Forward.h"
#include "engine/scene/Link.h"
#include "framework/controllers/ControllerEvent.h"
#include "map/scene/api/RootMapStatePayload.h"

namespace Common {

// Carries no data; its type says it all.
class PlayerInventoryEvent : public AnonymousControllerEvent {};

class GoToMapEvent : public AnonymousControllerEvent {
 public:
  explicit GoToMapEvent(Ref<Common::RootMapStatePayload> payload) : RootMapStatePayload(std::move(payload)) {}
  // The member has the same name as its type, so inside the class the type must be written with
  // Common:: in front.
  Ref<Common::RootMapStatePayload> RootMapStatePayload;
};

/// Whether a map's assets are there is looked at before it is entered.
struct RequestMapAssetStatusPayload {
  // The braces give the zero value, which is MapSwitchType::Default. The switch type stays the
  // first member, so that a braced list can give it before the payload.
  Common::MapSwitchType MapSwitchType = {};
  Ref<Common::RootMapStatePayload> RootMapStatePayload;
};
class RequestMapAssetStatusStateEvent : public ControllerEventWith<RequestMapAssetStatusPayload> {
 public:
  using ControllerEventWith::ControllerEventWith;
};

class RequestChangeLevelStateEvent : public AnonymousControllerEvent {
 public:
  explicit RequestChangeLevelStateEvent(MainMapLevelNumber levelNumber) : LevelNumber(levelNumber) {}
  MainMapLevelNumber LevelNumber;
};

class RequestCropUnlockStateEvent : public AnonymousControllerEvent {
 public:
  // Both positions have the same type, the new one first; arguments in the wrong order would still
  // compile.
  RequestCropUnlockStateEvent(glm::vec2 newLevelPosition, glm::vec2 oldLevelPosition, GoToMapFlowType type)
      : NewLevelPosition(newLevelPosition), OldLevelPosition(oldLevelPosition), GoToMapFlowType(type) {}
  glm::vec2 NewLevelPosition, OldLevelPosition;
  Common::GoToMapFlowType GoToMapFlowType;
};

class RequestHarvestPopupStateEvent : public AnonymousControllerEvent {
 public:
  explicit RequestHarvestPopupStateEvent(Engine::Link<Engine::Node> target) : TargetTransform(target) {}
  Engine::Link<Engine::Node> TargetTransform;
};

class RequestHarvestStateEvent : public AnonymousControllerEvent {
 public:
  explicit RequestHarvestStateEvent(bool isTutorial = false) : IsTutorial(isTutorial) {}
  // Leaves IsTutorial false, while the constructor above leaves VideoAdRewards empty, so neither
  // sets both.
  explicit RequestHarvestStateEvent(Ref<RewardsDto> videoAdRewards) : VideoAdRewards(std::move(videoAdRewards)) {}
  bool IsTutorial = false;
  Ref<RewardsDto> VideoAdRewards;  ///< earned with a video
};

/// Credits that the player is given, with a popup that says what for.
class RequestAddCreditsPopupStateEvent : public AnonymousControllerEvent {
 public:
  // Filled by position in GetFacebookFirstLoginDataRequest; all members have one type, so a
  // changed order would mix up the texts without an error.
  struct Texts {
    LocalizationConstantData Title, Body, Button, Credits;
  };
  RequestAddCreditsPopupStateEvent(Engine::Link<Engine::Node> parent, Texts texts, std::int64_t credits)
      : ParentTransform(parent), TextKeys(std::move(texts)), Credits(credits) {}
  static RequestAddCreditsPopupStateEvent GetFacebookFirstLoginDataRequest(Engine::Link<Engine::Node> parent,
                                                                           std::int64_t credits) {
    // Puts the popup's common prefix before a short name: "OkButton" becomes
    // "Common/AddCreditsPopup/OkButton".
    auto text = [](const char* name) {
      return LocalizationConstantData{"Common/AddCreditsPopup/" + std::string(name), "CommonTerms"};
    };
    // The braces call the constructor above, which must stay non-explicit for this return to
    // compile.
    return {parent,
            {text("FacebookTitle"), text("FacebookConfirmLogInRewardBody"), text("OkButton"), text("Credits")},
            credits};
  }
  Engine::Link<Engine::Node> ParentTransform;
  Texts TextKeys;
  std::int64_t Credits;
};

}  // namespace Common
