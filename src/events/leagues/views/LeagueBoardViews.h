#pragma once
#include "common/scene/ViewWithButtons.h"
#include "engine/text/Text.h"
#include "engine/ui/Image.h"
#include "events/contests/api/BoardRowsView.h"
#include "events/leagues/views/LeaguePictures.h"

// What the middle of the popup shows: the players, the player's own record, or what went wrong.

namespace Features::MasterLeagues {

/// A row of the board. The player's own has a template of its own.
class MasterLeaguesLeaderboardUserRowView : public Engine::Component {
 public:
  void Init(const MasterLeaguesCompetitor& competitor, const std::string& name, MasterLeaguesDataState state,
            ContestTag league);
  /// Every other row has a background.
  void SetRowIndex(int index);
  static void Describe(Fields<MasterLeaguesLeaderboardUserRowView>& f);

 private:
  void ShowReward(const MasterLeaguesCompetitorReward& reward, ContestTag league);

  Ref<const LeaguePictures> _pictures;
  Engine::Link<Engine::Text> _playerNameText, _starsText, _playerPlaceText, _monthlyRewardAmountText;
  Engine::Link<Engine::Image> _playerPlaceBG, _rewardView;
  Engine::Link<Engine::Image> _backgroundImage;  // the player's own row has neither
  Engine::Link<Engine::Node> _medalGround;       // of the first three
  Engine::Link<Engine::Node> _monthlyLeagueCoinRewardContainer, _monthlyLeagueCreditsRewardContainer;
  std::vector<Engine::Sprite> _faces;  // a player keeps the face that follows from the name
  Engine::Link<Engine::Image> _face;
  float _nameWidth = 340;
};

class MasterLeaguesLeaderboardView : public Engine::Component {
 public:
  Common::Contests::BoardRowsView& Rows() const { return *_rows; }
  void UpdateSearchingForPlayersLabel(bool isActive) { _searchingForPlayersText->SetActive(isActive); }
  static void Describe(Fields<MasterLeaguesLeaderboardView>& f);

 private:
  Engine::Link<Common::Contests::BoardRowsView> _rows;
  Engine::Link<Engine::Node> _searchingForPlayersText;
};

struct ProfileViewData {
  std::string PlayerName;
  std::int32_t GoldRanksCount = 0, SilverRanksCount = 0, BronzeRanksCount = 0;
  std::int64_t StarsCount = 0;
  std::int32_t LeaguesCount = 0;
  std::int32_t BestRank = -1;  ///< -1: no league yet
};

class MasterLeaguesProfileView : public Common::ViewWithButtons {
 public:
  Event<> ChangePlayerNameRequest;
  void SetupView(const ProfileViewData& profile);
  void UpdatePlayerName(std::string name) { _playerName->Set(std::move(name)); }
  static void Describe(Fields<MasterLeaguesProfileView>& f);

 protected:
  void OnCreated() override { Bind(_changePlayerName, ChangePlayerNameRequest); }

 private:
  void SetupMedals(const ProfileViewData& profile);

  Ref<const LeaguePictures> _pictures;
  Engine::Link<Engine::Button> _changePlayerName;
  Engine::Link<Engine::Text> _goldenLeaguesRanks, _silverLeaguesRanks, _bronzeLeaguesRanks;
  Engine::Link<Engine::Text> _playerName, _totalStars, _totalLeaguesCompleted, _bestLeagueRank;
  Engine::Link<Engine::Node> _multipleMedalsContainer, _singleDataContainer;
  Engine::Link<Engine::Image> _singleMedal;
};

class MasterLeagueErrorStateView : public Engine::Component {
 public:
  Task<> InitError(MasterLeaguesErrorType errorType);
  static void Describe(Fields<MasterLeagueErrorStateView>& f);

 private:
  Engine::Link<Engine::Text> _errorText;
  Engine::Link<Engine::Node> _sadSquirrel, _happySquirrel;
};

}  // namespace Features::MasterLeagues
