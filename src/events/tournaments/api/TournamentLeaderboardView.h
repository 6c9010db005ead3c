#pragma once
#include "assets/provider/ViewTemplate.h"
#include "engine/text/Text.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "events/contests/api/BoardRowsView.h"
#include "events/tournaments/api/TournamentData.h"
#include "events/tournaments/api/TournamentEvents.h"
#include "presentation/graphics/SkuGraphics.h"
#include "presentation/windows/UIWindow.h"

namespace Features::Tournaments {

/// What the popup and the screens in it have in common.
class TournamentStateBaseView : public Common::UIWindow {
 public:
  Event<> OkClicked;
  const Engine::Link<Engine::Button>& OkButton() const { return _okButton; }
  void SetOkButtonActive(bool isActive) const { _okButton->Owner().SetActive(isActive); }
  static void Describe(Fields<TournamentStateBaseView>& f);

 protected:
  void OnCreated() override;
  Engine::Link<Engine::Button> _okButton;  // may be missing
};

/// Points at something. Any press closes it, and does what it would do without it, unless it is on that thing.
class TournamentTooltipBase : public Common::UIWindow {
 public:
  Event<> FadeButtonClicked;
  void PointAt(Engine::Link<Engine::Node> target);
  static void Describe(Fields<TournamentTooltipBase>& f);

 protected:
  Engine::Link<Engine::Node> _bgRect;

 private:
  Subscription _pressed;
};

/// One thing that a place wins.
class TournamentRewardItemView : public Common::ViewWithButtons {
 public:
  Event<> RewardClicked;
  void SetReward(Common::SkuId sku, std::int64_t amount);
  bool IsDecoItem() const { return _decoId.has_value(); }
  std::int32_t DecoId() const { return _decoId.value_or(0); }
  static void Describe(Fields<TournamentRewardItemView>& f);

 private:
  void OnCreated() override { Bind(_decoRewardButton, RewardClicked); }

  Engine::Link<Engine::Text> _amountText;
  Engine::Link<Common::SkuGraphic> _rewardImage;
  Engine::Link<Engine::Button> _decoRewardButton;
  std::optional<std::int32_t> _decoId;
};

/// The player's name and points.
class TournamentUserRowView : public Common::ViewWithButtons {
 public:
  void UpdatePlayerNameText(const std::string& playerName) const { _playerNameText->Set(playerName); }
  void UpdatePlayerEnergyText(std::int64_t playerEnergy) const { _playerEnergyText->Set(std::to_string(playerEnergy)); }
  static void Describe(Fields<TournamentUserRowView>& f);

 protected:
  Engine::Link<Engine::Text> _playerNameText, _playerEnergyText;
};

class TournamentLeaderboardUserRowView : public TournamentUserRowView {
 public:
  Event<const DecoTooltipInfo&> DecoItemClicked;
  void Init(const TournamentCompetitor& competitor, const std::string& competitorName);
  /// The decorations among its rewards.
  std::vector<Engine::Link<TournamentRewardItemView>> DecoItemRewards() const;
  static void Describe(Fields<TournamentLeaderboardUserRowView>& f);

 protected:
  void OnCreated() override;

 private:
  void UpdatePlayerRankText(std::int32_t playerRank) const;

  Engine::Link<Engine::Text> _playerPlaceText;
  Engine::Link<Engine::Image> _placeImage, _backgroundImage, _faceImage;
  std::vector<Engine::Sprite> _placeSprites;       // of the first three and of all others
  std::vector<Engine::Sprite> _backgroundSprites;  // of the first three and of all others; none: as the template has it
  std::vector<Engine::Sprite> _faceSprites;        // one of them goes with each name; none: as the template has it
  std::vector<Engine::Link<TournamentRewardItemView>> _tournamentRewardViews;
  float _nameWidth = 480, _rewardWidth = 92;  // the name has the room that rewards leave it
  std::vector<Subscription> _rewardClicks;
};

/// The player's own row.
class TournamentLeaderboardSelfUserRowView : public TournamentLeaderboardUserRowView {
 public:
  Event<> EditNameClicked;
  static void Describe(Fields<TournamentLeaderboardSelfUserRowView>& f);

 protected:
  void OnCreated() override;

 private:
  Engine::Link<Engine::Button> _editButton;
};

/// The board of rivals.
class TournamentLeaderboardView : public TournamentStateBaseView {
 public:
  struct RowTemplates {
    Common::ViewTemplate<TournamentLeaderboardUserRowView> Row;
    Common::ViewTemplate<TournamentLeaderboardSelfUserRowView> SelfRow;
  };
  Event<> EditNameClicked;
  Event<const DecoTooltipInfo&> DecoItemClicked;

  void Setup(RowTemplates templates) { _templates = std::move(templates); }
  /// The competitors stand in the order of their ranks, with a name for each.
  void ShowCompetitors(TournamentCompetitors competitors, std::vector<std::string> names);
  void SetSearchingForPlayersState(bool isActive) const { _searchingForPlayersText->SetActive(isActive); }
  /// The final board leaves room for its button.
  void SetViewportSize(bool isFinalBoard) const;

  void SetScrollingActive(bool isActive) const { _board->SetScrollingActive(isActive); }
  /// The place in the list of the first row whose prize holds a decoration; none when there is none.
  std::optional<int> GetFirstRowWithDecoItem() const;
  /// The row has to be in sight.
  Engine::Link<TournamentRewardItemView> DecoItemAt(int row) const;
  bool IsRowInScreen(int row) const;
  void SnapToRow(int row) const { _board->SnapToRow(row); }
  static void Describe(Fields<TournamentLeaderboardView>& f);

 private:
  TournamentLeaderboardUserRowView& Connect(TournamentLeaderboardUserRowView& row);

  Engine::Link<Common::Contests::BoardRowsView> _board;
  Engine::Link<Engine::Node> _searchingForPlayersText, _viewPort;
  Engine::vec2 _defaultMinViewportOffset{0}, _finalBoardMinViewportOffset{0, 150};
  RowTemplates _templates;
  TournamentCompetitors _competitors;
  std::vector<std::string> _names;
  std::vector<Subscription> _rowEvents;
};

}  // namespace Features::Tournaments
