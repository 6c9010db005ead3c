#pragma once
#include "events/contests/api/ChangeNamePopup.h"
#include "events/tournaments/popup/TournamentScreens.h"
#include "farm/deco/api/DecoItemFacade.h"

namespace Features::Tournaments {

/// Asks for the name that the board shows.
class TournamentChangeNamePopupController : public Common::Contests::ChangeNamePopupController {
 public:
  TournamentChangeNamePopupController(Ref<Map::Views::MapCanvas> canvas, Ref<ITournamentService> service)
      : _canvas(std::move(canvas)), _service(std::move(service)) {}

 protected:
  std::string ChangeNamePopupKeyBase() const override;
  Engine::Link<Engine::Node> PopupParent() const override { return _canvas->OwnerLink(); }
  std::string PlayerName() const override;

 private:
  Ref<Map::Views::MapCanvas> _canvas;
  Ref<ITournamentService> _service;
};

/// Tells what a decoration on the board is.
class TournamentDecoTooltipView : public TournamentTooltipBase {
 public:
  void Init(const Engine::Sprite& decoSprite, std::string decoName) const;
  /// Lies above or below the item, where there is more room.
  void PointAt(const Engine::Link<Engine::Node>& item);
  static void Describe(Fields<TournamentDecoTooltipView>& f);

 private:
  Engine::Link<Engine::Node> _bottomArrow, _topArrow;
  Engine::Link<Engine::Image> _decoImage;
  Engine::Link<Engine::Text> _decoName;
  float _topPivot = 1.2f, _bottomPivot = -0.2f;
};

/// The board while the run goes on, and once more when it is over: then its button leads to the result.
class TournamentLeaderboardInnerState : public TournamentInnerState<TournamentLeaderboardView> {
 public:
  struct Needs {
    Ref<ITournamentService> Service;
    Ref<Common::IUserProfileServiceWrapper> Profile;
    Ref<Common::IRepository<Common::IUnmappedPlayerDataPart>> Player;
    Ref<ITournamentLeaderboardPopupAnalytics> Analytics;
    Factory<TournamentChangeNamePopupController> ChangeName;
    Ref<Deco::IDecoItemFacade> Decorations;
  };
  explicit TournamentLeaderboardInnerState(Needs needs) : _use(std::move(needs)) {}
  void OnBackKeyPressed() override;

 protected:
  Task<> OnOpen(CancellationToken token) override;
  Task<> OnShow(CancellationToken token) override;
  bool HandleEvent(const ControllerEvent& event) override;
  Task<> OnClose() override;

 private:
  void OnTournamentDataUpdated();
  Task<> OnDecoItemClicked(DecoTooltipInfo info);
  Task<> ShowDecoTooltip(DecoTooltipInfo info);
  Task<> HideDecoTooltip();
  Task<> OpenChangeNamePopup(bool isCloseButtonEnabled);

  Needs _use;
  const std::string _appearanceId = Common::NewUpperCaseGuid();
  std::string _defaultName;
  bool _isFinal = false, _isTooltipShown = false;
  Ref<TournamentDecoTooltipView> _tooltip;
};

}  // namespace Features::Tournaments
