#include "farm/glade/views/GladeRewardPopupViews.h"

#include "engine/text/Text.h"
#include "engine/ui/Button.h"
#include "farm/glade/api/GladeTerms.h"

namespace Features::GoldenGlade {

void GladeRowCompleteRewardPopupView::Describe(Fields<GladeRowCompleteRewardPopupView>& f) {
  f("_descriptionField", &GladeRowCompleteRewardPopupView::_descriptionField);
  f("_creditsAmountField", &GladeRowCompleteRewardPopupView::_creditsAmountField);
  f("_coinParticleTransform", &GladeRowCompleteRewardPopupView::CoinParticleTransform);
  f("_okButton", &GladeRowCompleteRewardPopupView::_okButton);
}

Task<> GladeRowCompleteRewardPopupView::SetCreditsRewardAmount(std::string amount) {
  auto description =
      co_await Common::GetTranslation(Common::Localization::GoldenGlade::RowCompletePopup_Info, {amount});
  _descriptionField->Set(description);
  _creditsAmountField->Set(amount);
}

Event<>& GladeRowCompleteRewardPopupView::OkButtonPressed() const { return _okButton->Clicked; }

void GladePyramidRewardPopupView::Describe(Fields<GladePyramidRewardPopupView>& f) {
  f("_rewardPopupView", &GladePyramidRewardPopupView::RewardsView);
}

}  // namespace Features::GoldenGlade
