#pragma once
#include "map/level-start/popup/ConstructPopup.h"
#include "map/level-start/popup/views/LevelProposalModeView.h"

namespace Features::LevelProposal {

using LevelProposalStructureViewModel =
    ConstructPopup::ConstructPopupStructureViewModel<LevelStartSpotType, LevelProposalStructureView>;

template <class T>
using Section = Ref<ConstructPopup::ConstructPopupViewModel<T>>;

/// The popup's structure and the views of its sections. The screens that open the popup share them.
struct LevelProposalSectionNeeds {
  Ref<LevelProposalStructureViewModel> Structure;
  Section<BackGroundConstructPopupView> BackGround;
  Section<PlayLevelProposalView> Play;
  Section<StarsLevelProposalView> Stars;
  Section<ModeLevelProposalView> Mode;
  Section<PowerUps::LevelProposalPowerUpContainerView> ModePowerUps;
  Section<PowerUpLevelProposalView> PowerUp;
  Section<ObstacleLevelProposalView> Obstacle;
  Section<AdOfferBadgeLevelProposalView> AdOfferBadge;
  Section<AlbumLevelPacksLevelProposalView> AlbumLevelPacks;  ///< leagues have none
};

}  // namespace Features::LevelProposal
