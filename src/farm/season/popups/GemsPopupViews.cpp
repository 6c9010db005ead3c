/*
 * Fills the popups about gems and turns their buttons into events. The buttons are bound once, in
 * OnCreated, after the base window has set itself up; the balance and the panels are set by each
 * popup's own methods.
 */
#include "farm/season/popups/GemsPopupViews.h"

#include "engine/scene/LinkFields.h"
#include "engine/text/Text.h"
#include "engine/ui/Button.h"
#include "presentation/localization/Terms.h"

namespace Features::Farm {

void InfoPopupView::Describe(Fields<InfoPopupView>& f) {
  f.Base<ClosableWindow>();
  f("_goPlayButton", &InfoPopupView::_goPlayButton);
  f("_higherModesPanel", &InfoPopupView::_higherModesPanel);
  f("_title", &InfoPopupView::_title);
  f("_gemsMeter", &InfoPopupView::_gemsMeter);
}

void InfoPopupView::OnCreated() {
  ClosableWindow::OnCreated();
  // The second button raises the same event as the window's own closing, so listeners need no case
  // for it.
  Bind(_goPlayButton, OnClose);
}

Task<> InfoPopupView::Configure(InfoPopupType popupType, int gemsBalance, bool isModesPanelAvailable) {
  namespace Terms = Common::Localization::Farm;
  // Tutorial alone counts as a lesson; it decides both the extra button and the title.
  bool isLesson = popupType == InfoPopupType::Tutorial;
  _gemsMeter->SetInitial(gemsBalance);
  _goPlayButton->Owner().SetActive(isLesson);
  _higherModesPanel->SetActive(isModesPanelAvailable);
  auto title =
      co_await Common::GetTranslation(isLesson ? Terms::FarmInfoPopup_TitleTutorial : Terms::FarmInfoPopup_TitleInfo);
  // The title comes last, as its translation has to be awaited; the meter and panels are set
  // before that.
  _title->Set(title);
}

void IntroduceGemsPopupView::Describe(Fields<IntroduceGemsPopupView>& f) {
  f.Base<ClosableWindow>();
  f("_gemsAmountText", &IntroduceGemsPopupView::_gemsAmountText);
}

// An amount of 50 reads "x50".
void IntroduceGemsPopupView::SetGemsAmount(int gemsAmount) { _gemsAmountText->Set("x" + std::to_string(gemsAmount)); }

Engine::Node& IntroduceGemsPopupView::GemsAnchor() const { return _gemsAmountText->Owner(); }

void OutOfGemsPopupView::Describe(Fields<OutOfGemsPopupView>& f) {
  f.Base<ClosableWindow>();
  f("_playButton", &OutOfGemsPopupView::_playButton);
  f("_modesInfoBar", &OutOfGemsPopupView::_modesInfoBar);
  f("_gemsMeter", &OutOfGemsPopupView::_gemsMeter);
}

void OutOfGemsPopupView::OnCreated() {
  ClosableWindow::OnCreated();
  // Raises an event of its own instead of OnClose, so a listener can tell playing from merely
  // closing.
  Bind(_playButton, GoToLevelStart);
}

void OutOfGemsPopupView::Configure(int gemsBalance, bool showModesPanel) {
  _gemsMeter->SetInitial(gemsBalance);
  _modesInfoBar->SetActive(showModesPanel);
}

}  // namespace Features::Farm
