#include "events/leagues/views/LeagueStatusAreaView.h"

#include "common/animation/AnimatorTasks.h"
#include "common/numbers/ScientificNotation.h"
#include "engine/scene/LinkFields.h"
#include "events/leagues/LeagueTerms.h"
#include "presentation/localization/Terms.h"

namespace Features::MasterLeagues {

namespace Terms = Common::Localization::MasterLeagues;
using Common::LocalizationConstantData;
using Engine::Text;

// ---- late texts

void LateText::Show(const Engine::Link<Text>& text, const LocalizationConstantData& term) {
  Hide(text);
  Write(text, term, _pending.Token()).Forget();
}

void LateText::Hide(const Engine::Link<Text>& text) {
  std::exchange(_pending, {}).Cancel();
  text->Owner().SetActive(false);
}

Task<> LateText::Write(Engine::Link<Text> text, LocalizationConstantData term, CancellationToken token) {
  auto translated = co_await Common::GetTranslation(std::move(term));
  if (token.IsCancelled() || !text) co_return;
  text->Set(translated);
  text->Owner().SetActive(true);
}

// ---- the cup

void CupAreaView::Describe(Fields<CupAreaView>& f) {
  f("_mastersCup", &CupAreaView::_mastersCup);
  f("_monthlyCup", &CupAreaView::_monthlyCup);
  f("_cupGlow", &CupAreaView::_cupGlow);
}

void CupAreaView::SetLeague(ContestTag league) {
  _mastersCup->SetActive(league == ContestTag::MastersLeague);
  _monthlyCup->SetActive(league != ContestTag::MastersLeague);
}

void CupAreaView::SetCupParticlesColor(Engine::vec4 color) {
  for (auto& glow : _cupGlow) glow->SetColor(color);
}

// ---- the prize

void MasterLeaguesRewardsAreaView::Describe(Fields<MasterLeaguesRewardsAreaView>& f) {
  using T = MasterLeaguesRewardsAreaView;
  f("_goldPilesObject", &T::_goldPilesObject);
  f("_safeTransform", &T::SafeTransform);
  f("_chestTransform", &T::ChestTransform);
  f("_coinsFlyoutPosition", &T::CoinsFlyoutPosition);
  f("_coinsRewardArea", &T::_coinsRewardArea);
  f("_coinsText", &T::_coinsText);
  f("_coinsAnimator", &T::_coinsAnimator);
  f("_collectButton", &T::_collectButton);
  f("_collectButtonAnimator", &T::_collectButtonAnimator);
  f("_collectButtonAudio", &T::_collectButtonAudio);
}

void MasterLeaguesRewardsAreaView::ConfigureCoinsReward(std::int64_t coinsAmount) {
  ResetObjects();
  _goldPilesObject->SetActive(true);
  _coinsRewardArea->SetActive(true);
  _coinsAnimator->Rebind();
  _coinsText->Set(Common::ScientificNotation::SetScientificNotationString(coinsAmount));
  SetCoinsBumpSpeed(NormalCoinsBumpSpeed);
}

void MasterLeaguesRewardsAreaView::SetRewardAreaActive(bool isActive) {
  _collectButton->Owner().SetActive(isActive);
  if (isActive) _collectButtonAnimator->Rebind();  // it may have been pressed before
  _goldPilesObject->SetActive(isActive);
}

void MasterLeaguesRewardsAreaView::HideCollectButton() {
  Common::TriggerAsync(_collectButtonAnimator, "Hide").Forget();
}

Task<> MasterLeaguesRewardsAreaView::HideCoins() { return Common::TriggerAsync(_coinsAnimator, "Hide"); }

void MasterLeaguesRewardsAreaView::ResetObjects() {
  for (auto& object : {_goldPilesObject, SafeTransform, ChestTransform, _coinsRewardArea}) object->SetActive(false);
}

// ---- the button to play

void PlayButtonAreaView::Describe(Fields<PlayButtonAreaView>& f) {
  f("_bottomText", &PlayButtonAreaView::_bottomText);
  f("_playButtonText", &PlayButtonAreaView::_playButtonText);
  f("_playButton", &PlayButtonAreaView::_playButton);
  f("_notificationIcon", &PlayButtonAreaView::_notificationIcon);
}

void PlayButtonAreaView::Set(bool hasButton, const LocalizationConstantData& text, bool hasNews) {
  _playButton->Owner().SetActive(hasButton);
  _notificationIcon->SetActive(hasNews);
  _bottom.Hide(_bottomText);
  if (!text.Key.empty()) hasButton ? _label.Show(_playButtonText, text) : _bottom.Show(_bottomText, text);
}

void PlayButtonAreaView::SetFinishedState() { Set(false, Terms::WaitingForFinalResultText); }
void PlayButtonAreaView::SetMasterLeagueActiveState() { Set(true, Terms::PlayButtonText); }
void PlayButtonAreaView::SetMonthlyLeagueActiveState(bool isMasterLeagueActive) {
  isMasterLeagueActive ? Set(true, Terms::PlayButtonText) : Set(false, Terms::MonthlyLeagueWaitingState);
}
void PlayButtonAreaView::SetEmptyRewardState() {
  Set(true, Common::Localization::CommonTerms::Common_Uppercase_Ok, true);
}

// ---- all of it

void LeagueStatusAreaView::Describe(Fields<LeagueStatusAreaView>& f) {
  using T = LeagueStatusAreaView;
  f("_ribbon", &T::_ribbon);
  f("_comingSoonTextObject", &T::_comingSoonTextObject);
  f("_loadingTextObject", &T::_loadingTextObject);
  f("_finalResultParent", &T::_finalResultParent);
  f("_finalResultText", &T::_finalResultText);
  f("_roundParent", &T::_roundParent);
  f("_roundText", &T::_roundText);
  f("_titleText", &T::_titleText);
  f("_subtitleText", &T::_subtitleText);
  f("_blockByLevelText", &T::_blockByLevelText);
  f("_transparentGroup", &T::_transparentGroup);
  f("_transparentColor", &T::_transparentColor);
  f("_playButtonArea", &T::_playButtonArea);
  f("_cupAreaView", &T::_cupAreaView);
  f("_masterLeaguesRewardsArea", &T::_masterLeaguesRewardsArea);
}

void LeagueStatusAreaView::Reset() {
  std::exchange(_blocked, {}).Cancel();
  _title.Hide(_titleText);
  _subtitle.Hide(_subtitleText);
  _blockByLevelText->Owner().SetActive(false);
  for (auto& object : {_ribbon, _comingSoonTextObject, _loadingTextObject, _finalResultParent, _roundParent}) {
    object->SetActive(false);
  }
  _masterLeaguesRewardsArea->SetRewardAreaActive(false);
  _masterLeaguesRewardsArea->ResetObjects();
  for (auto& graphic : _transparentGroup) graphic->SetColor(Engine::vec4(1));
}

/// A league that can't be played now looks faint.
void LeagueStatusAreaView::ShowCup(ContestTag league, bool isWaiting) {
  _cupAreaView->SetCupActive(true);
  _cupAreaView->SetLeague(league);
  _cupAreaView->SetCupParticlesColor(isWaiting ? _transparentColor : Engine::vec4(1));
  if (!isWaiting) return;
  _ribbon->SetActive(true);
  for (auto& graphic : _transparentGroup) graphic->SetColor(_transparentColor);
}

void LeagueStatusAreaView::UpdateLeagueState(ContestTag league, bool isMasterLeagueActive, MasterLeaguesDataState state,
                                             bool hasReward) {
  using enum MasterLeaguesDataState;
  bool isMasters = league == ContestTag::MastersLeague;
  auto& leagueTitle = isMasters ? Terms::TitleCollectStars : Terms::TitleMonthlyLeague;
  Reset();
  switch (state) {
    case Undefined:
    case Future: break;
    case Fetching:
    case Error:
      ShowCup(league, true);
      _loadingTextObject->SetActive(true);
      _playButtonArea->SetLoadingState();
      break;
    case Finished:
      _title.Show(_titleText, leagueTitle);
      ShowCup(league, true);
      _loadingTextObject->SetActive(true);
      _playButtonArea->SetFinishedState();
      break;
    case Absent:
      _title.Show(_titleText, leagueTitle);
      ShowCup(league, true);
      _comingSoonTextObject->SetActive(true);
      _playButtonArea->SetAbsentState(isMasters ? Terms::MasterLeagueStartsInAFewHoursText
                                                : Terms::MonthlyLeagueStartsInAFewHoursText);
      break;
    case Active:
      _title.Show(_titleText, leagueTitle);
      ShowCup(league, false);
      _ribbon->SetActive(isMasters);
      _roundParent->SetActive(isMasters);
      isMasters ? _playButtonArea->SetMasterLeagueActiveState()
                : _playButtonArea->SetMonthlyLeagueActiveState(isMasterLeagueActive);
      break;
    case Reward:
      _cupAreaView->SetCupActive(false);
      if (hasReward) {
        _masterLeaguesRewardsArea->SetRewardAreaActive(true);
        _subtitle.Show(_subtitleText, Terms::YouDidItCongratulations);
        _playButtonArea->SetLoadingState();
      } else {
        _finalResultParent->SetActive(true);
        _subtitle.Show(_subtitleText,
                       isMasters ? Terms::MasterLeagueNoRewardSubtitleText : Terms::MonthlyLeagueStartsInAFewHoursText);
        _playButtonArea->SetEmptyRewardState();
      }
      break;
    case BlockByLevel:
      ShowBlockedByLevel(league);
      _cupAreaView->SetCupActive(false);
      _playButtonArea->SetLoadingState();
      break;
  }
}

void LeagueStatusAreaView::ShowBlockedByLevel(ContestTag league) {
  WriteBlockedByLevel(
      league == ContestTag::MastersLeague ? Terms::EligibleForMasterLeagueText : Terms::EligibleForMonthlyLeagueText,
      _blocked.Token())
      .Forget();
}

Task<> LeagueStatusAreaView::WriteBlockedByLevel(LocalizationConstantData term, CancellationToken token) {
  auto text = co_await Common::GetTranslation(std::move(term), {std::int64_t(_lastLevelNumber)});
  if (token.IsCancelled() || !_blockByLevelText) co_return;
  _blockByLevelText->Set(text);
  _blockByLevelText->Owner().SetActive(true);
}

void LeagueStatusAreaView::HideCollectButton() {
  _masterLeaguesRewardsArea->PlayCollectCoinsSound();
  _masterLeaguesRewardsArea->HideCollectButton();
  _masterLeaguesRewardsArea->SetCoinsBumpSpeed(MasterLeaguesRewardsAreaView::FastCoinsBumpSpeed);
}

}  // namespace Features::MasterLeagues
