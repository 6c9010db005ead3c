#include "playfield/views/finish/LevelStatsViews.h"

#include "common/numbers/ScientificNotation.h"
#include "engine/motion/Animator.h"
#include "engine/motion/Tween.h"
#include "engine/scene/LinkFields.h"
#include "engine/text/Text.h"
#include "engine/ui/Image.h"
#include "engine/ui/LayoutGroup.h"
#include "presentation/audio/AudioComponents.h"
#include "presentation/localization/LocalizedText.h"

namespace Features::Playfield::Views {
using Common::ScientificNotation::SetScientificNotationString;

// ---- bones

void PopupBonesRewardsView::BoneRewardView::Describe(Fields<BoneRewardView>& f) {
  f("Icon", &BoneRewardView::Icon);
  f("AmountField", &BoneRewardView::AmountField);
}
void PopupBonesRewardsView::Describe(Fields<PopupBonesRewardsView>& f) {
  f("_boneBonusGameObject", &PopupBonesRewardsView::_boneBonusGameObject);
  f("_boneRewardViews", &PopupBonesRewardsView::_boneRewardViews);
  f("_rewardSprites", &PopupBonesRewardsView::_rewardSprites);
}
void PopupBonesRewardsView::InitReward(Common::RewardType type, int amount) {
  _boneBonusGameObject->SetActive(true);
  auto free = std::ranges::find_if(_boneRewardViews, [](auto& slot) { return !slot.Icon->Owner().IsActive(); });
  if (free == _boneRewardViews.end()) return;
  auto sprite = _rewardSprites.find(type);
  if (sprite != _rewardSprites.end()) free->Icon->SetPicture(sprite->second);
  free->Icon->Owner().SetActive(true);
  free->AmountField->Set(std::to_string(amount));
}

namespace FinishLevel {

// ---- the badge

void FinishLevelDoubleCurrencyView::Describe(Fields<FinishLevelDoubleCurrencyView>& f) {
  f("_text", &FinishLevelDoubleCurrencyView::_text);
  f("_animator", &FinishLevelDoubleCurrencyView::_animator);
}
void FinishLevelDoubleCurrencyView::SetText(std::string text) { _text->Set(std::move(text)); }
void FinishLevelDoubleCurrencyView::SkipAnimation() { _animator->SetEnabled(false); }

// ---- what all variants share

void FinishLevelStatsBaseView::AnimationBaseConfig::Describe(Fields<AnimationBaseConfig>& f) {
  f("CountdownDelay", &AnimationBaseConfig::CountdownDelay);
  f("DoubleCreditsAnimationDuration", &AnimationBaseConfig::DoubleCreditsAnimationDuration);
  f("IncrementAudioInterval", &AnimationBaseConfig::IncrementAudioInterval);
}
void FinishLevelStatsBaseView::Describe(Fields<FinishLevelStatsBaseView>& f) {
  f("_rootTransform", &FinishLevelStatsBaseView::_rootTransform);
  f("_cheerAfterIncrementAudio", &FinishLevelStatsBaseView::_cheerAfterIncrementAudio);
  f("_statsLayoutGroup", &FinishLevelStatsBaseView::_statsLayoutGroup);
  f("_doubleCreditsView", &FinishLevelStatsBaseView::_doubleCreditsView);
  f("_bonesRewardsView", &FinishLevelStatsBaseView::_bonesRewardsView);
  f("_animationBaseConfig", &FinishLevelStatsBaseView::_animationBaseConfig);
}

void FinishLevelStatsBaseView::Initialize(const Data::FinishLevelStats& targetStats) {
  SetStats(targetStats);
  InitializeInner();
}

void FinishLevelStatsBaseView::SetStats(const Data::FinishLevelStats& targetStats) {
  _currentStats = {.CollectedCredits = targetStats.CollectedCredits};
  _targetStats = targetStats;
}
void FinishLevelStatsBaseView::InitReward(Common::RewardType type, int amount) {
  _bonesRewardsView->InitReward(type, amount);
}

void FinishLevelStatsBaseView::ShowDoubleCreditsView() { _doubleCreditsView->Owner().SetActive(true); }
void FinishLevelStatsBaseView::SkipDoubleCreditsViewAnimation() {
  if (!_targetStats.DoubleCreditsReward) return;
  ShowDoubleCreditsView();
  _doubleCreditsView->SkipAnimation();
}
void FinishLevelStatsBaseView::PlayCheerAfterIncrementAudio() {
  _tokenSource.Token().ThrowIfCancelled();
  _cheerAfterIncrementAudio->Play();
}

Task<> FinishLevelStatsBaseView::AnimateCurrency(int startValue, int endValue, float duration,
                                                 Engine::Link<Common::Audio> incrementAudio,
                                                 std::function<void(int)> setter) {
  auto token = _tokenSource.Token();
  if (!token.IsCancelled()) {
    auto counting = TweenValue(*this, float(startValue), float(endValue), duration, [=, this](float value) {
      setter(int(value));
      PlayIncrementAudio(*incrementAudio);
    });
    co_await counting.Await(token, Engine::OnCancel::KillAndEnd);
  }
  if (token.IsCancelled()) {
    SetStatsImmediately();
  } else {
    setter(endValue);  // a float can't hold every large number
  }
}

float FinishLevelStatsBaseView::CalculateDuration(std::int64_t increment) {
  float amount = float(FrameLoop::Main().Delta()) * float(increment);
  return std::max(amount / (amount + 1), 0.f);
}

void FinishLevelStatsBaseView::PlayIncrementAudio(Common::Audio& incrementAudio) {
  _incrementAudioTime -= float(FrameLoop::Main().Delta());
  if (_incrementAudioTime > 0) return;
  incrementAudio.Play();
  _incrementAudioTime = _animationBaseConfig.IncrementAudioInterval;
}

// ---- credits

void FinishLevelStatsView::ViewConfig::Describe(Fields<ViewConfig>& f) {
  f("YouWonTextSizeWithRewards", &ViewConfig::YouWonTextSizeWithRewards);
  f("YouWonCoinOffsetWithRewards", &ViewConfig::YouWonCoinOffsetWithRewards);
}
void FinishLevelStatsView::Describe(Fields<FinishLevelStatsView>& f) {
  f.Base<FinishLevelStatsBaseView>();
  f("_creditsCollectedValueText", &FinishLevelStatsView::_creditsCollectedValueText);
  f("_levelClearedValueText", &FinishLevelStatsView::_levelClearedValueText);
  f("_challengeValueText", &FinishLevelStatsView::_challengeValueText);
  f("_youWonText", &FinishLevelStatsView::_youWonText);
  f("_youWonValueText", &FinishLevelStatsView::_youWonValueText);
  f("_coinIconTransform", &FinishLevelStatsView::_coinIconTransform);
  f("_creditsIncrementAudio", &FinishLevelStatsView::_creditsIncrementAudio);
  f("_viewConfig", &FinishLevelStatsView::_viewConfig);
}

void FinishLevelStatsView::InitializeInner() {
  _levelClearedValueText->Set(SetScientificNotationString(_currentStats.LevelCleared));
  _creditsCollectedValueText->Set(SetScientificNotationString(_currentStats.CollectedCredits));
  bool hasChallenge = _targetStats.ChallengeCompleted > 0;
  _challengeValueText->Owner().Parent()->SetActive(hasChallenge);
  _levelClearedValueText->Owner().Parent()->SetActive(!hasChallenge || _targetStats.LevelCleared > 0);
  SetYouWonValueText(_currentStats.CreditsSum());
}
void FinishLevelStatsView::SetYouWonValueText(int value) {
  _youWonValueText->Set("<space=0.5em>" + SetScientificNotationString(value));
}

/// A player who has lost hasn't won credits either, so the text just calls them credits.
void FinishLevelStatsView::SetWon(bool isWon) {
  _youWonText->Owner().GetOrAdd<Common::LocalizedText>().SetTerm(
      {isWon ? "Popups/LevelEndPopups/YouWon" : "Popups/LevelEndPopups/Credits", "Playfield"});
}

void FinishLevelStatsView::InitReward(Common::RewardType type, int amount) {
  FinishLevelStatsBaseView::InitReward(type, amount);
  float size = _viewConfig.YouWonTextSizeWithRewards;
  _youWonText->SetFontSize(size);
  _youWonValueText->SetAutoSize(true, std::min(38.f, size), size);
  auto place = _coinIconTransform->Position();
  place.y = _viewConfig.YouWonCoinOffsetWithRewards;
  _coinIconTransform->SetPosition(place);
}

Task<> FinishLevelStatsView::CountRow(Engine::Link<Engine::Text> text, int Data::FinishLevelStats::* row) {
  int target = _targetStats.*row;
  return AnimateCurrency(_currentStats.*row, target, CalculateDuration(target), _creditsIncrementAudio,
                         [this, text, row](int value) {
                           text->Set(SetScientificNotationString(value));
                           _currentStats.*row = value;
                           SetYouWonValueText(_currentStats.CreditsSum());
                         });
}
Task<> FinishLevelStatsView::AnimateLevelClearedStats() {
  return CountRow(_levelClearedValueText, &Data::FinishLevelStats::LevelCleared);
}
Task<> FinishLevelStatsView::AnimateChallengeStats() {
  return CountRow(_challengeValueText, &Data::FinishLevelStats::ChallengeCompleted);
}
Task<> FinishLevelStatsView::AnimateDoubleCredits() {
  int sum = _currentStats.CreditsSum(), reward = _targetStats.DoubleCreditsReward;
  return AnimateCurrency(sum, sum + reward, CalculateDuration(reward), _creditsIncrementAudio,
                         [this](int value) { SetYouWonValueText(value); });
}
void FinishLevelStatsView::SetStatsImmediately() {
  _levelClearedValueText->Set(SetScientificNotationString(_targetStats.LevelCleared));
  _challengeValueText->Set(SetScientificNotationString(_targetStats.ChallengeCompleted));
  _creditsCollectedValueText->Set(SetScientificNotationString(_targetStats.CollectedCredits));
  SetYouWonValueText(_targetStats.CreditsSum() + _targetStats.DoubleCreditsReward);
  SkipDoubleCreditsViewAnimation();
}

}  // namespace FinishLevel
}  // namespace Features::Playfield::Views
