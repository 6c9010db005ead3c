#pragma once
#include "common/localization/Localization.h"
#include "common/scene/ViewWithButtons.h"
#include "engine/motion/Animator.h"
#include "engine/text/Text.h"
#include "engine/ui/Image.h"
#include "events/leagues/data/MasterLeaguesData.h"
#include "presentation/audio/AudioComponents.h"

// The left half of the league's popup: the cup or the prize, what goes on, and the button to play.

namespace Features::MasterLeagues {

/// Writes a text once it is translated. Of several asked for one after another only the last appears.
class LateText {
 public:
  /// The node of the text is hidden until then.
  void Show(const Engine::Link<Engine::Text>& text, const Common::LocalizationConstantData& term);
  void Hide(const Engine::Link<Engine::Text>& text);

 private:
  static Task<> Write(Engine::Link<Engine::Text> text, Common::LocalizationConstantData term, CancellationToken token);
  CancellationSource _pending;
};

class CupAreaView : public Engine::Component {
 public:
  void SetCupActive(bool isActive) { Owner().SetActive(isActive); }
  /// The masters' cup has a star, the monthly one a moon.
  void SetLeague(ContestTag league);
  void SetCupParticlesColor(Engine::vec4 color);
  static void Describe(Fields<CupAreaView>& f);

 private:
  Engine::Link<Engine::Node> _mastersCup, _monthlyCup;
  std::vector<Engine::Link<Engine::Image>> _cupGlow;
};

class MasterLeaguesRewardsAreaView : public Common::ViewWithButtons {
 public:
  static constexpr float NormalCoinsBumpSpeed = 1, FastCoinsBumpSpeed = 3;
  Event<> CollectButtonClicked;

  /// A pile of coins of this worth.
  void ConfigureCoinsReward(std::int64_t coinsAmount);
  void SetSafeActive(bool isActive) { SafeTransform->SetActive(isActive); }
  void SetChestActive(bool isActive) { ChestTransform->SetActive(isActive); }
  /// The collect button and the gold around the prize.
  void SetRewardAreaActive(bool isActive);
  void HideCollectButton();
  void SetCoinsBumpSpeed(float speed) { _coinsAnimator->Speed = speed; }
  void PlayCollectCoinsSound() { _collectButtonAudio->Play(); }
  Task<> HideCoins();
  void ResetObjects();

  Engine::Link<Engine::Node> SafeTransform, ChestTransform, CoinsFlyoutPosition;
  static void Describe(Fields<MasterLeaguesRewardsAreaView>& f);

 protected:
  void OnCreated() override { Bind(_collectButton, CollectButtonClicked); }

 private:
  Engine::Link<Engine::Node> _goldPilesObject, _coinsRewardArea;
  Engine::Link<Engine::Text> _coinsText;
  Engine::Link<Engine::Animator> _coinsAnimator, _collectButtonAnimator;
  Engine::Link<Engine::Button> _collectButton;
  Engine::Link<Common::Audio> _collectButtonAudio;
};

class PlayButtonAreaView : public Common::ViewWithButtons {
 public:
  Event<> PlayButtonClicked;

  void SetLoadingState() { Set(false, {}); }
  void SetAbsentState(const Common::LocalizationConstantData& bottomText) { Set(false, bottomText); }
  void SetFinishedState();
  void SetMasterLeagueActiveState();
  void SetMonthlyLeagueActiveState(bool isMasterLeagueActive);
  void SetEmptyRewardState();
  static void Describe(Fields<PlayButtonAreaView>& f);

 protected:
  void OnCreated() override { Bind(_playButton, PlayButtonClicked); }

 private:
  /// The text stands on the button, or in its place.
  void Set(bool hasButton, const Common::LocalizationConstantData& text, bool hasNews = false);

  Engine::Link<Engine::Text> _bottomText, _playButtonText;
  Engine::Link<Engine::Button> _playButton;
  Engine::Link<Engine::Node> _notificationIcon;
  LateText _bottom, _label;
};

class LeagueStatusAreaView : public Engine::Component {
 public:
  /// Shows the state of that league; what its data say in addition is set afterwards.
  void UpdateLeagueState(ContestTag league, bool isMasterLeagueActive, MasterLeaguesDataState state, bool hasReward);
  /// The level that has to be won first.
  void SetupLastLevelNumber(int levelNumber) { _lastLevelNumber = levelNumber; }
  void SetRoundText(int round) { _roundText->Set(std::to_string(round)); }
  void SetFinalResultRankText(int rank) { _finalResultText->Set("#" + std::to_string(rank)); }
  /// Plays its sound; the coins then bump faster.
  void HideCollectButton();

  PlayButtonAreaView& PlayButtonArea() const { return *_playButtonArea; }
  MasterLeaguesRewardsAreaView& RewardsArea() const { return *_masterLeaguesRewardsArea; }
  static void Describe(Fields<LeagueStatusAreaView>& f);

 private:
  void Reset();
  void ShowCup(ContestTag league, bool isWaiting);
  void ShowBlockedByLevel(ContestTag league);
  Task<> WriteBlockedByLevel(Common::LocalizationConstantData term, CancellationToken token);

  Engine::Link<Engine::Node> _ribbon, _comingSoonTextObject, _loadingTextObject, _finalResultParent, _roundParent;
  Engine::Link<Engine::Text> _finalResultText, _roundText, _titleText, _subtitleText, _blockByLevelText;
  std::vector<Engine::Link<Engine::Image>> _transparentGroup;
  Engine::vec4 _transparentColor{1, 1, 1, 0.5f};
  Engine::Link<PlayButtonAreaView> _playButtonArea;
  Engine::Link<CupAreaView> _cupAreaView;
  Engine::Link<MasterLeaguesRewardsAreaView> _masterLeaguesRewardsArea;
  LateText _title, _subtitle;
  CancellationSource _blocked;
  int _lastLevelNumber = 0;
};

}  // namespace Features::MasterLeagues
