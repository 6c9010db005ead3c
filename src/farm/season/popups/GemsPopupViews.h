#pragma once
#include "presentation/finance/GemsMeter.h"
#include "presentation/windows/ClosableWindow.h"

// The three popups that explain gems.

namespace Features::Farm {

enum class InfoPopupType { Info, Tutorial };

class InfoPopupView : public Common::ClosableWindow {
 public:
  /// As a lesson it has another title, and a second button that closes it.
  Task<> Configure(InfoPopupType popupType, int gemsBalance, bool isModesPanelAvailable);
  static void Describe(Fields<InfoPopupView>& f);

 protected:
  void OnCreated() override;

 private:
  Engine::Link<Engine::Button> _goPlayButton;
  Engine::Link<Engine::Node> _higherModesPanel;
  Engine::Link<Engine::Text> _title;
  Engine::Link<Common::GemsMeterView> _gemsMeter;
};

/// Hands over the season's first gems. Its one button closes it.
class IntroduceGemsPopupView : public Common::ClosableWindow {
 public:
  void SetGemsAmount(int gemsAmount);
  Engine::Node& GemsAnchor() const;
  static void Describe(Fields<IntroduceGemsPopupView>& f);

 private:
  Engine::Link<Engine::Text> _gemsAmountText;
};

class OutOfGemsPopupView : public Common::ClosableWindow {
 public:
  Event<> GoToLevelStart;
  void Configure(int gemsBalance, bool showModesPanel);
  static void Describe(Fields<OutOfGemsPopupView>& f);

 protected:
  void OnCreated() override;

 private:
  Engine::Link<Engine::Button> _playButton;
  Engine::Link<Engine::Node> _modesInfoBar;
  Engine::Link<Common::GemsMeterView> _gemsMeter;
};

}  // namespace Features::Farm
