#include "events/album/map/AlbumLevelPacksPart.h"

#include "base/WhenAll.h"
#include "engine/input/Input.h"
#include "events/album/AlbumTerms.h"

namespace Features::Collectibles {

using Common::SkuGraphicId;

SkuGraphicId ToSkuGraphicId(AlbumPackType pack) {
  switch (pack) {
    case AlbumPackType::Green: return SkuGraphicId::AlbumGreen;
    case AlbumPackType::Blue: return SkuGraphicId::AlbumBlue;
    case AlbumPackType::Purple: return SkuGraphicId::AlbumPurple;
    case AlbumPackType::Silver: return SkuGraphicId::AlbumSilver;
    case AlbumPackType::Gold: return SkuGraphicId::AlbumGold;
    default: return SkuGraphicId::Undefined;
  }
}

Task<> AlbumLevelPacksPart::OnInitialize(LevelProposal::ILevelProposalPopup* popup, CancellationToken token) {
  namespace Terms = Common::Localization::Collectibles;
  _view = _use.Section->ConstructPopupView();
  bool isLeague = popup->Request().GameLevelType == Common::GameLevelType::MastersLeague;
  if (!_view || isLeague || !_use.Album->IsFeatureAvailable() || !_use.LevelPacks->IsFeatureAvailable()) co_return;
  _packs = _use.Packs->GetBestPackTypes();
  _pack = PackOfMode();
  _view->SetPack(_pack);
  _view->SetOnline(_use.Online->IsOnline());
  _view->HideTooltip(true);
  _use.Structure->TakeConstructPopupSpot(LevelProposal::LevelStartSpotType::AlbumLevelPacks, *_use.Section);

  _texts = co_await WhenAll(TaskList(Common::GetTranslation(Terms::StartModesPopup_Mode1_Info),
                                     Common::GetTranslation(Terms::StartModesPopup_Mode2_Info),
                                     Common::GetTranslation(Terms::StartModesPopup_Mode3_Info),
                                     Common::GetTranslation(Terms::StartModesPopup_Offline_Info)));
  token.ThrowIfCancelled();
  Listen(_use.Modes->ModeChanged, &AlbumLevelPacksPart::OnModeChanged);
  Listen(_use.Online->StatusChanged, [this](bool isOnline) {
    _view->SetOnline(isOnline);
    _view->HideTooltip();
  });
  Listen(_view->InfoButtonClicked,
         [this] { _view->ShowTooltip(_texts[_use.Online->IsOnline() ? size_t(_use.Modes->CurrentMode()) : 3]); });
  // The first press anywhere takes the bubble away.
  Listen(Engine::Input::Current().PointerPressed, [this](Engine::PointerEvent&) {
    if (_view) _view->HideTooltip();
  });
}

SkuGraphicId AlbumLevelPacksPart::PackOfMode() const {
  auto found = _packs.find(_use.Modes->CurrentMode());
  return found == _packs.end() ? SkuGraphicId::Undefined : ToSkuGraphicId(found->second);
}

void AlbumLevelPacksPart::OnModeChanged() {
  auto next = PackOfMode();
  _view->SwitchPack(std::exchange(_pack, next), next);
  _view->HideTooltip(true);
}

}  // namespace Features::Collectibles
