#include "events/leagues/views/LeagueBoardViews.h"

#include "common/numbers/ScientificNotation.h"
#include "engine/scene/LinkFields.h"
#include "engine/scene/SharedField.h"
#include "events/contests/api/CompetitorNames.h"
#include "events/leagues/LeagueTerms.h"
#include "events/leagues/views/LeaguePictures.h"

namespace Features::MasterLeagues {

/// These places have medals.
static constexpr int kMaxMedalRank = 3;

// ---- rows

void MasterLeaguesLeaderboardUserRowView::Describe(Fields<MasterLeaguesLeaderboardUserRowView>& f) {
  using T = MasterLeaguesLeaderboardUserRowView;
  f("_pictures", &T::_pictures);
  f("_playerNameText", &T::_playerNameText);
  f("_starsText", &T::_starsText);
  f("_playerPlaceText", &T::_playerPlaceText);
  f("_playerPlaceBG", &T::_playerPlaceBG);
  f("_rewardView", &T::_rewardView);
  f("_monthlyRewardAmountText", &T::_monthlyRewardAmountText);
  f("_monthlyLeagueCoinRewardContainer", &T::_monthlyLeagueCoinRewardContainer);
  f("_monthlyLeagueCreditsRewardContainer", &T::_monthlyLeagueCreditsRewardContainer);
  f("_backgroundImage", &T::_backgroundImage);
  f("_medalGround", &T::_medalGround);
  f("_face", &T::_face);
  f("_faces", &T::_faces);
  f("_nameWidth", &T::_nameWidth);
}

void MasterLeaguesLeaderboardUserRowView::SetRowIndex(int index) {
  if (!_backgroundImage) return;
  _backgroundImage->SetColor(Engine::vec4(Engine::vec3(_backgroundImage->Color()), index % 2));
}

void MasterLeaguesLeaderboardUserRowView::Init(const MasterLeaguesCompetitor& competitor, const std::string& name,
                                               MasterLeaguesDataState state, ContestTag league) {
  _starsText->Set(std::to_string(competitor.Score));
  Common::Contests::FitName(*_playerNameText, name, _nameWidth);
  if (_face && !_faces.empty()) {
    size_t sum = 0;
    for (unsigned char letter : name) sum = sum * 31 + letter;
    _face->SetPicture(_faces[sum % _faces.size()]);
  }
  int rank = competitor.Rank.value_or(0);
  _playerPlaceText->Owner().SetActive(rank > 0);
  _playerPlaceText->Set(std::to_string(rank));
  _playerPlaceBG->SetPicture(_pictures->PlaceOf(rank));
  _playerPlaceBG->SetNativeSize();
  if (_medalGround) _medalGround->SetActive(rank >= 1 && rank <= kMaxMedalRank);

  _rewardView->Owner().SetActive(false);
  _monthlyLeagueCreditsRewardContainer->SetActive(false);
  using enum MasterLeaguesDataState;
  if (state == Absent || state == Active || state == Reward) {
    ShowReward(competitor.Reward.value_or(MasterLeaguesCompetitorReward()), league);
  }
}

void MasterLeaguesLeaderboardUserRowView::ShowReward(const MasterLeaguesCompetitorReward& reward, ContestTag league) {
  bool isMonthly = league == ContestTag::MonthlyLeague;
  if (isMonthly && reward.Amount == 0) return;
  auto* picture = _pictures->RewardOf(reward.RewardType, league);
  _rewardView->Owner().SetActive(picture);
  if (picture) _rewardView->SetPicture(*picture);
  if (!isMonthly) return;
  _monthlyLeagueCreditsRewardContainer->SetActive(true);
  _monthlyLeagueCoinRewardContainer->SetActive(!picture);
  _monthlyRewardAmountText->Set(Common::ScientificNotation::SetScientificNotationString(reward.Amount));
}

void MasterLeaguesLeaderboardView::Describe(Fields<MasterLeaguesLeaderboardView>& f) {
  f("_rows", &MasterLeaguesLeaderboardView::_rows);
  f("_searchingForPlayersText", &MasterLeaguesLeaderboardView::_searchingForPlayersText);
}

// ---- the player's record

void MasterLeaguesProfileView::Describe(Fields<MasterLeaguesProfileView>& f) {
  using T = MasterLeaguesProfileView;
  f("_pictures", &T::_pictures);
  f("_changePlayerName", &T::_changePlayerName);
  f("_goldenLeaguesRanks", &T::_goldenLeaguesRanks);
  f("_silverLeaguesRanks", &T::_silverLeaguesRanks);
  f("_bronzeLeaguesRanks", &T::_bronzeLeaguesRanks);
  f("_playerName", &T::_playerName);
  f("_totalStars", &T::_totalStars);
  f("_totalLeaguesCompleted", &T::_totalLeaguesCompleted);
  f("_bestLeagueRank", &T::_bestLeagueRank);
  f("_multipleMedalsContainer", &T::_multipleMedalsContainer);
  f("_singleDataContainer", &T::_singleDataContainer);
  f("_singleMedal", &T::_singleMedal);
}

void MasterLeaguesProfileView::SetupView(const ProfileViewData& profile) {
  UpdatePlayerName(profile.PlayerName);
  SetupMedals(profile);
  _totalStars->Set(std::to_string(profile.StarsCount));
  _totalLeaguesCompleted->Set(std::to_string(profile.LeaguesCount));
}

void MasterLeaguesProfileView::SetupMedals(const ProfileViewData& profile) {
  bool hasManyMedals = profile.GoldRanksCount + profile.SilverRanksCount + profile.BronzeRanksCount > 1;
  bool hasOneMedal = !hasManyMedals && profile.BestRank >= 1 && profile.BestRank <= kMaxMedalRank;
  _multipleMedalsContainer->SetActive(hasManyMedals);
  _singleDataContainer->SetActive(!hasManyMedals);
  _singleMedal->Owner().SetActive(hasOneMedal);
  _bestLeagueRank->Owner().SetActive(!hasManyMedals && !hasOneMedal);
  _goldenLeaguesRanks->Set("x" + std::to_string(profile.GoldRanksCount));
  _silverLeaguesRanks->Set("x" + std::to_string(profile.SilverRanksCount));
  _bronzeLeaguesRanks->Set("x" + std::to_string(profile.BronzeRanksCount));
  _bestLeagueRank->Set(profile.BestRank < 1 ? "-" : std::to_string(profile.BestRank));
  if (hasOneMedal) _singleMedal->SetPicture(_pictures->PlaceOf(profile.BestRank));
}

// ---- what went wrong

void MasterLeagueErrorStateView::Describe(Fields<MasterLeagueErrorStateView>& f) {
  f("_errorText", &MasterLeagueErrorStateView::_errorText);
  f("_sadSquirrel", &MasterLeagueErrorStateView::_sadSquirrel);
  f("_happySquirrel", &MasterLeagueErrorStateView::_happySquirrel);
}

Task<> MasterLeagueErrorStateView::InitError(MasterLeaguesErrorType errorType) {
  namespace Terms = Common::Localization::MasterLeagues;
  using enum MasterLeaguesErrorType;
  auto term = errorType == ReopenPopupError         ? Terms::ErrorReOpenText
              : errorType == CalculatingResultError ? Terms::ErrorCalculatingText
              : errorType == NewLeagueLoadingError  ? Terms::ErrorLoadingText
                                                    : Terms::ErrorContactSupportText;
  bool isHappy = errorType == CalculatingResultError || errorType == NewLeagueLoadingError;
  _sadSquirrel->SetActive(!isHappy);
  _happySquirrel->SetActive(isHappy);
  auto text = co_await Common::GetTranslation(term);
  if (_errorText) _errorText->Set(text);
}

}  // namespace Features::MasterLeagues
