#pragma once
#include "engine/graphics/Sprite.h"
#include "map/harvest/api/HarvestVideoAdViews.h"
#include "presentation/windows/ClosableWindow.h"

namespace Features::Harvest {

/// The basket of the harvest popup.
class HarvestPopupFruitsView : public Engine::Component {
 public:
  /// The newest first: they get the places in front. Few are repeated until the basket is full.
  void ShowFruits(const std::vector<Engine::Sprite>& fruits);
  void ShowCoinStack();
  /// Lets what it holds drop in, from the back to the front.
  void PlayDrop();
  static void Describe(Fields<HarvestPopupFruitsView>& f);

 private:
  Engine::Link<Engine::Node> _fruitsRoot;  // its children are the places, each with an Image
  Engine::Link<Engine::Node> _coinStack;
};

/// What a harvest brings, with the button that collects it.
class BaseHarvestPopupView : public Common::ClosableWindow {
 public:
  Event<> OnCollectButtonClick;

  virtual Task<> Initialize() { return {}; }
  void SetupHarvestRewards(std::int64_t totalPrize);
  /// The duration counts milliseconds.
  Task<> SetupTurboHarvestVideoAd(std::int64_t duration);
  void SetupDoubleHarvestVideoAd(std::string hintText);
  void HideVideoAd();

  /// The collect button that is seen.
  Engine::Button& GetCurrentActiveHarvestButton() const;
  Engine::Node& ButtonsTransform() const { return *_buttonsTransform; }
  Engine::Text& TotalBonusText() const { return *_totalBonusText; }
  HarvestPopupFruitsView& FruitsView() const { return *_fruitsView; }
  Harvest::TurboHarvestVideoAdView& TurboHarvestVideoAdView() const { return *_turboHarvestVideoAdView; }
  Harvest::DoubleHarvestVideoAdView& DoubleHarvestVideoAdView() const { return *_doubleHarvestVideoAdView; }
  static void Describe(Fields<BaseHarvestPopupView>& f);

 protected:
  void OnCreated() override;
  void OnShow() override;

 private:
  void WriteTotal(std::int64_t credits);

  Engine::Link<Engine::Button> _collectButton;
  Engine::Link<Engine::Text> _totalBonusText;
  Engine::Link<Engine::Node> _buttonsTransform;
  Engine::Link<HarvestPopupFruitsView> _fruitsView;
  Engine::Link<Harvest::TurboHarvestVideoAdView> _turboHarvestVideoAdView;
  Engine::Link<Harvest::DoubleHarvestVideoAdView> _doubleHarvestVideoAdView;
  std::int64_t _totalPrize = 0;
};

class RegularHarvestPopupView : public BaseHarvestPopupView {
 public:
  static void Describe(Fields<RegularHarvestPopupView>& f) { f.Base<BaseHarvestPopupView>(); }
};

/// Shows the farm's daily bonus, or the time until it is ready again.
class DailyHarvestPopupView : public BaseHarvestPopupView {
 public:
  static constexpr int TimeFormatWithSecondsThresholdInHours = 5;

  Task<> Initialize() override;
  /// A share of 1.
  void SetDailyBonus(double harvestBonus);
  void SetDailyBonusReady(bool ready);
  void UpdateDailyBonusTimer(double timeLeftSec);
  Engine::Node& BonusSectionAvailableTransform() const { return *_bonusSectionAvailable; }
  static void Describe(Fields<DailyHarvestPopupView>& f);

 private:
  Engine::Link<Engine::Node> _bonusSectionAvailable, _bonusSectionNotAvailable;
  Engine::Link<Engine::Text> _farmBonusTextAvailable, _farmBonusNotAvailable, _bonusTimerText;
  std::string _hoursTranslation, _minutesTranslation;
};

}  // namespace Features::Harvest
