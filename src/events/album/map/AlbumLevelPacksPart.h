#pragma once
#include "events/album/service/CollectiblesFeature.h"
#include "map/level-start/api/IModesFacade.h"
#include "map/level-start/popup/LevelProposalJoints.h"
#include "map/level-start/popup/LevelProposalSectionNeeds.h"

namespace Features::Collectibles {

/// Undefined for a pack without a type.
Common::SkuGraphicId ToSkuGraphicId(AlbumPackType pack);

/// Shows in the level-start popup which album pack the level can bring. It only tells: the services open the packs.
class AlbumLevelPacksPart : public LevelProposal::LevelProposalPart {
 public:
  struct Needs {
    Ref<CollectiblesFeature> Album;
    Ref<LevelPacksFeature> LevelPacks;
    Ref<AlbumLevelPacksProvider> Packs;
    Ref<Modes::IModesFacade> Modes;
    Ref<Common::IUserOnlineStatusProvider> Online;
    Ref<LevelProposal::LevelProposalStructureViewModel> Structure;
    LevelProposal::Section<LevelProposal::AlbumLevelPacksLevelProposalView> Section;
  };
  explicit AlbumLevelPacksPart(Needs needs) : _use(std::move(needs)) {}

 private:
  Task<> OnInitialize(LevelProposal::ILevelProposalPopup* popup, CancellationToken token) override;
  Task<> Running(CancellationToken) override { return {}; }
  Common::SkuGraphicId PackOfMode() const;
  void OnModeChanged();

  Needs _use;
  Engine::Link<LevelProposal::AlbumLevelPacksLevelProposalView> _view;
  std::map<Common::GamePriceMode, AlbumPackType> _packs;
  std::vector<std::string> _texts;  // of the modes, and offline
  Common::SkuGraphicId _pack{};
};

}  // namespace Features::Collectibles
