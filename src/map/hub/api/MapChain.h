#pragma once
#include "engine/scene/Node.h"
#include "framework/states/StateChain.h"
#include "map/scene/api/RootMapStatePayload.h"

class MapContext;

// The states that run one after the other whenever the map is entered. Each decides by itself whether it has something
// to show, and goes back when it is done. A feature's installer fills its rows:
//
//   JoinMapChain<AgeGateState>(container, "AgeGateState");
//   JoinMapChain<MppState>(container, "MppState",
//                          [](const MapArrival& arrival) { return MppStatePayload{arrival.Canvas}; });

namespace Features::Hub {

/// What payloads of a chain are made of.
struct MapArrival {
  Ref<Common::RootMapStatePayload> Payload;
  Ref<MapContext> Context;
  Engine::Link<Engine::Node> Canvas;  ///< the parent of popups
  Engine::vec2 LatestLevelPosition{0};
};

using IMapChainEntry = IChainEntry<MapArrival>;

/// The chains, as bits.
enum MapChains : unsigned {
  kDefaultChain = 1,
  kSignInChain = 2,
  kExitToMapChain = 4,
  kLevelChain = 8,
  kAlbumToStoreChain = 16,  // the one back to the map, with the store on top
  kStartChains = kDefaultChain | kSignInChain,
  kExitChains = kExitToMapChain | kAlbumToStoreChain,
  kAllChains = kStartChains | kExitChains | kLevelChain,
};
MapChains ChainOf(Common::GoToMapFlowType flow);

struct MapChainRow {
  std::string_view Name;
  unsigned Chains = kAllChains;
};

/// The rows stand from the bottom of the stack on, so the last row runs first.
struct MapChain {
  using Visit = MapArrival;
  using Entry = IMapChainEntry;
  static constexpr MapChainRow Rows[] = {
      {"CoreMapState"},
      {"DiceQuestBadgeTutorialState"},
      {"NarrativeForceCollectState"},
      {"LevelProposalChoiceState", kLevelChain},
      {"WinStreakState"},
      {"MissionsAutoOpenPopupState"},
      {"MissionsRewardsCollectionRecoveryState", kStartChains},
      {"RootInAppState"},
      {"LoginPersonalOffer", kSignInChain},
      {"BackToLobbyPersonalOffer", kExitChains | kLevelChain},
      {"PlayerMarkerState", kLevelChain},
      {"TournamentBadgeTutorialState"},
      {"TournamentState"},
      {"TournamentRulesState"},
      {"CheckCropMasterIntroState"},
      {"MapTutorialState"},
      {"PlayerMarkerWithMasterLeaguesState", kLevelChain},
      {"MppState"},
      {"DailyGoodiesState"},
      {"RestorePurchasesState"},
      {"FarmSeasonEndPopupState"},
      {"RecognitionState"},
      {"UnlockCropState"},
      {"CheckCropCompletionState"},
      {"ConsentRestoreState", kStartChains | kLevelChain},
      {"FacebookLimitedLoginCheckState"},
      {"BonusLuckyWheel"},
      {"MapLuckyWheel"},
      {"PiggyMaxedOutAnimationState"},
      {"CropMasterCheckCrateUnlockOrUpgrade", kLevelChain},
      {"PiggyPurchaseRecoveryState", kStartChains},
      {"MissionsNotificationState"},
      {"MissionsProgressState", kExitChains | kLevelChain},
      {"WhatsNewPopupState", kStartChains},
      {"CropMasterCheckStarsProgressionState", kLevelChain},
      {"FinishLevelMapState", kLevelChain},
      {"AgeGateState"},
      {"CheckSelfExclusionState"},
      {"CheckUserBanState"},
      {"LoginFailedState"},
      {"UserDeletionState"},
      {"CheckPrivacyPolicyState"},
      {"StoreRootState", kAlbumToStoreChain},
  };
};

/// The states that run when the application comes back from the background; the last row runs first. Of the MapArrival
/// only the canvas is set.
struct MapResumeChain {
  using Visit = MapArrival;
  using Entry = IMapChainEntry;
  static constexpr std::string_view Rows[] = {"LoginPersonalOfferState", "DailyGoodiesState"};
};

/// Fills a row with a state that is bound elsewhere. An entry that needs services is a class of its own:
/// container.Bind<LoginOfferEntry>().Transient().Joins<MapResumeChain>("LoginPersonalOfferState").
template <class TState, class Chain = MapChain>
void JoinMapChain(Container& container, std::type_identity_t<JoinPlace<Chain>> row,
                  std::function<typename TState::ArgsType(const MapArrival&)> makePayload) {
  JoinStateChain<Chain, TState>(container, row, std::move(makePayload));
}
template <class TState, class Chain = MapChain>
void JoinMapChain(Container& container, std::type_identity_t<JoinPlace<Chain>> row) {
  JoinMapChain<TState, Chain>(container, row, [](const MapArrival&) { return Unit(); });
}

}  // namespace Features::Hub
