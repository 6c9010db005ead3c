#pragma once
#include "common/player/records/PlayerData.h"
#include "common/player/repositories/IRepository.h"
#include "events/tournaments/api/TournamentAnalytics.h"
#include "events/tournaments/carousel/LuckyCardSwitcherViews.h"
#include "map/scene/canvas/MapCanvas.h"
#include "presentation/windows/OpensViews.h"

namespace Features::Tournaments {

/// Lets the player choose the lucky card; runs until that is done. Its argument is the present one.
class TournamentSwitchLuckyCardPopupController : public Controller<CardValue>, public Common::OpensViews {
 public:
  TournamentSwitchLuckyCardPopupController(Ref<Map::Views::MapCanvas> canvas,
                                           Ref<Common::IRepository<Common::IUnmappedPlayerDataPart>> player,
                                           Ref<ITournamentLuckyCardSelectorPopupAnalytics> analytics)
      : _canvas(std::move(canvas)), _player(std::move(player)), _analytics(std::move(analytics)) {}

 protected:
  Task<> OnInitialize(CardValue previousLuckyCard, CancellationToken token) override;
  Task<> Running(CancellationToken token) override;
  Task<> OnStop(bool isForced) override;

 private:
  void UpdateLuckyCard();

  Ref<Map::Views::MapCanvas> _canvas;
  Ref<Common::IRepository<Common::IUnmappedPlayerDataPart>> _player;
  Ref<ITournamentLuckyCardSelectorPopupAnalytics> _analytics;
  CardValue _previousLuckyCard;
  Ref<LuckyCardSwitcherPopupView> _view;
};

// ---- what several screens show of the player's record
/// No face before the service has chosen one.
CardValue StoredLuckyCard(const Common::IUnmappedPlayerDataPart& player);
/// What a lucky card earns; 0 when it isn't among the triggers.
std::int32_t LuckyCardPoints(const Common::IUnmappedPlayerDataPart& player);

}  // namespace Features::Tournaments
