#pragma once
#include "engine/motion/Animator.h"
#include "events/tournaments/api/LuckyCard.h"
#include "events/tournaments/api/TournamentLeaderboardView.h"
#include "events/tournaments/api/TournamentTimers.h"
#include "presentation/windows/ClosableWindow.h"

// What earns points in the tournament, as two popups explain it.

namespace Features::Tournaments {

/// The face of one card.
class TournamentLuckyCardView : public Engine::Component {
 public:
  void SetCardFront(const Engine::Sprite& big, const Engine::Sprite& small) const {
    _rankImage->SetPicture(big);
    _smallRankImage->SetPicture(small);
  }
  static void Describe(Fields<TournamentLuckyCardView>& f);

 private:
  Engine::Link<Engine::Image> _rankImage, _smallRankImage;
};

/// One way to earn points.
class TournamentTriggerView : public Common::ViewWithButtons {
 public:
  Event<> OnTriggerClick;

  void SetTrigger(const Common::TriggerConfiguration& trigger);
  Common::TournamentTriggerType TriggerType() const { return _triggerType; }
  const Engine::Link<Engine::Button>& TriggerButton() const { return _triggerButton; }
  Task<> Show(CancellationToken token) const;
  static void Describe(Fields<TournamentTriggerView>& f);

 protected:
  void OnCreated() override;

 private:
  Engine::Link<Engine::Text> _energyAmountText;
  Engine::Link<Engine::Animator> _showAnimation;
  Engine::Link<Engine::Button> _triggerButton;  // missing where there is nothing more to tell
  Common::TournamentTriggerType _triggerType = Common::TournamentTriggerType::Undefined;
};

/// Shows the lucky card in black and in red, and lets the player change it.
class TournamentLuckyCardTriggerView : public TournamentTriggerView {
 public:
  Event<> ChangeLuckyCardClicked;

  const Engine::Link<Engine::Button>& ChangeLuckyCardButton() const { return _changeLuckyCardButton; }
  void SetupCards(const LuckyCardSpritesConfig& sprites) const;
  /// The card that chance has chosen.
  Task<> PlayRandomSelectCardAnimation(CancellationToken token) const;
  Task<> PlayShowCardsAnimation(CancellationToken token) const;
  static void Describe(Fields<TournamentLuckyCardTriggerView>& f);

 protected:
  void OnCreated() override;

 private:
  Engine::Link<Engine::Button> _changeLuckyCardButton;
  Engine::Link<TournamentLuckyCardView> _blackCard, _redCard;
  Engine::Link<Engine::Animator> _triggerIcon;
};

struct TournamentTriggerTemplates {
  Common::ViewTemplate<TournamentTriggerView> Common;
  Common::ViewTemplate<TournamentLuckyCardTriggerView> LuckyCard;
};
using TournamentTriggers = std::vector<Common::TriggerConfiguration>;

/// Greets the player in a new tournament.
class TournamentRulesPopupView : public TournamentStateBaseView {
 public:
  /// Heights and distances of the column of triggers.
  struct ViewConfig {
    float TriggersSpacing = 55, TriggerHeight = 150;
    float BackgroundMinHeight = 220, BackgroundExpand = 50;
    float TopTextMinPosY = 128, TopTextTwoTriggersPosY = 222, TopTextThreeTriggersPosY = 295;
    static void Describe(Fields<ViewConfig>& f);
  };

  void SetupTriggers(const TournamentTriggerTemplates& templates, const TournamentTriggers& triggers);
  /// One after another.
  Task<> ShowTriggers(CancellationToken token);
  /// None when no trigger is the lucky card.
  const Engine::Link<TournamentLuckyCardTriggerView>& LuckyCardTrigger() const { return _luckyCardTrigger; }
  Engine::Node& Flag() const { return *_flag; }
  const Engine::Link<TournamentTimerViewWithBackground>& Timer() const { return _timer; }
  static void Describe(Fields<TournamentRulesPopupView>& f);

 private:
  Engine::Link<Engine::Node> _triggersRootTransform, _flag, _hint, _backgroundRect;
  Engine::Link<TournamentTimerViewWithBackground> _timer;
  std::vector<Engine::Link<Engine::Node>> _separators;  // between two triggers each
  ViewConfig _viewConfig;
  std::vector<Engine::Link<TournamentTriggerView>> _triggers;
  Engine::Link<TournamentLuckyCardTriggerView> _luckyCardTrigger;
};

/// Explains at any time how points are earned.
class TournamentInfoPopupView : public Common::ClosableWindow {
 public:
  /// Those beyond the last slot aren't shown.
  void SetupTriggers(const TournamentTriggerTemplates& templates, const TournamentTriggers& triggers);
  void SetModeIndicatorActive(bool isActive) const { _modesIndicator->SetActive(isActive); }
  Task<> PlayEnergyShowAnimation(CancellationToken token);

  const std::vector<Engine::Link<TournamentTriggerView>>& Triggers() const { return _triggers; }
  /// None when no trigger is the lucky card.
  const Engine::Link<TournamentLuckyCardTriggerView>& LuckyCardTrigger() const { return _luckyCardTrigger; }
  static void Describe(Fields<TournamentInfoPopupView>& f);

 protected:
  void OnCreated() override;

 private:
  Engine::Link<Engine::Button> _gotItButton;  // closes it as well
  std::vector<Engine::Link<Engine::Node>> _triggerContainers;
  Engine::Link<Engine::Node> _modesIndicator;
  std::vector<Engine::Link<TournamentTriggerView>> _triggers;
  Engine::Link<TournamentLuckyCardTriggerView> _luckyCardTrigger;
};

}  // namespace Features::Tournaments
