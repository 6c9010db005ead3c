/*
 * Turns the buttons of the two replay popups into events and writes the harvest bonus as a
 * percentage.
 */
#include "farm/season/popups/RecompletionPopupViews.h"

#include <fmt/format.h>

#include "engine/scene/LinkFields.h"
#include "engine/text/Text.h"
#include "engine/ui/Button.h"

namespace Features::Farm {

void RecompletionPopupView::Describe(Fields<RecompletionPopupView>& f) {
  f.Base<ClosableWindow>();
  f("_recompleteButton", &RecompletionPopupView::_recompleteButton);
  f("_dailyHarvestPercentageText", &RecompletionPopupView::_dailyHarvestPercentageText);
}

void RecompletionPopupView::OnCreated() {
  ClosableWindow::OnCreated();
  Bind(_recompleteButton, Recomplete);
}

void RecompletionPopupView::SetDailyHarvestBonus(double multiplier) {
  // A negative multiplier is raised to 0 and reads "+0%"; 0.25 reads "+25%". Rounding comes after
  // the multiplication, so it works on whole percents.
  _dailyHarvestPercentageText->Set(fmt::format("+{}%", std::lrint(std::max(multiplier, 0.) * 100)));
}

void StartOverPopupView::Describe(Fields<StartOverPopupView>& f) {
  f.Base<ClosableWindow>();
  f("_yesButton", &StartOverPopupView::_yesButton);
  f("_noButton", &StartOverPopupView::_noButton);
}

void StartOverPopupView::OnCreated() {
  ClosableWindow::OnCreated();
  // Each answer has its own event, apart from the closing that the base window handles.
  Bind(_yesButton, Yes);
  Bind(_noButton, No);
}

}  // namespace Features::Farm
