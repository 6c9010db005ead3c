/*
 * Fills the info, how-to and preview windows from progression data and passes their button clicks
 * on as events. The info window sets its own texts and progress bar, then lets one row for each
 * crate fill itself, and marks the player's row last. Perfect diamond has no row of its own: it is
 * shown as diamond.
 */
#include "farm/crop-master/popups/InfoPopupViews.h"

#include "base/WhenAll.h"
#include "farm/crop-master/CropMasterTerms.h"

namespace Features::CropMaster {

namespace Terms = Common::Localization::CropMaster;

void CrateInfoView::Describe(Fields<CrateInfoView>& f) {
  f("_crateType", &CrateInfoView::_crateType);
  f("_minStarsText", &CrateInfoView::_minStarsText);
  f("_pickText", &CrateInfoView::_pickText);
  f("_noPicks", &CrateInfoView::_noPicks);
  f("_pin", &CrateInfoView::_pin);
  f("_pinPicture", &CrateInfoView::_pinPicture);
}

Task<> CrateInfoView::Init(CropProgressionData progression) {
  int picks = progression.GetPicksForCrate(_crateType);
  _minStarsText->Set(std::to_string(progression.ProgressionConfig.StarsFor(_crateType)));
  // A crate without picks shows the other node instead of a zero.
  _noPicks->SetActive(picks == 0);
  _pickText->Owner().SetActive(picks != 0);
  // Init hides the pin, so ShowPin has to come after it.
  _pin->SetActive(false);
  co_await _pickText->Init(picks, Terms::InfoPopup_Pick);
}

void CrateInfoView::ShowPin(const Ref<Engine::Texture>& picture) {
  _pin->SetActive(true);
  // A null picture hides only the image; the pin itself still marks the crate.
  _pinPicture->Owner().SetActive(picture != nullptr);
  if (picture) _pinPicture->SetPicture(Engine::Sprite::Of(picture, Engine::vec2(128)));
}

void InfoPopupView::Describe(Fields<InfoPopupView>& f) {
  f("_howToButton", &InfoPopupView::_howToButton);
  f("_okButton", &InfoPopupView::_okButton);
  f("_starsCountText", &InfoPopupView::_starsCountText);
  f("_starsInCropText", &InfoPopupView::_starsInCropText);
  f("_nextCrateText", &InfoPopupView::_nextCrateText);
  f("_progress", &InfoPopupView::_progress);
  f("_cratesInfo", &InfoPopupView::_cratesInfo);
}

void InfoPopupView::OnCreated() {
  UIWindow::OnCreated();
  Bind(_okButton, OkClicked);
  Bind(_howToButton, HowToClicked);
}

/// The crates stand equally far apart, whatever stars lie between them.
static float GetShareOfWay(const CropProgressionData& progression) {
  auto crate = GetVisualCrateType(progression.Crate);
  // Diamond is the end of the bar, and there is no further crate to measure towards.
  if (crate == CrateType::Diamond) return 1;
  int from = progression.ProgressionConfig.StarsFor(crate);
  int to = progression.ProgressionConfig.StarsFor(GetNextVisualCrate(crate));
  // Equal thresholds would divide by zero, so such a step counts as done. With 20 stars between
  // thresholds of 10 and 30 the share is 0.5; from crate 1 that gives 1.5 divided by Diamond's
  // index.
  float share = to > from ? float(progression.TotalEarnedStars - from) / float(to - from) : 1;
  return (float(crate) + share) / float(CrateType::Diamond);
}

Task<> InfoPopupView::Init(CropProgressionData progression, Ref<Engine::Texture> playerImage) {
  auto crate = GetVisualCrateType(progression.Crate);
  _starsCountText->Set(std::to_string(progression.TotalEarnedStars));
  _starsInCropText->Set("/ " + std::to_string(progression.StarsInCrop));
  _progress->SetFillAmount(GetShareOfWay(progression));
  // For diamond the next visual crate is diamond again, so this number no longer counts missing
  // stars, and the text for the best crate is chosen below.
  int missing = progression.ProgressionConfig.StarsFor(GetNextVisualCrate(crate)) - progression.TotalEarnedStars;
  bool isBest = crate == CrateType::Diamond;
  auto next = co_await GetTranslation(isBest ? Terms::InfoPopup_BestCrate : Terms::InfoPopup_ToNextCrate, {missing});
  _nextCrateText->Set(std::move(next));
  std::vector<Task<>> rows;
  for (auto& row : _cratesInfo) rows.push_back(row->Init(progression));
  // Waits for every row, since a row's Init would hide the pin that is set next.
  co_await WhenAll(std::move(rows));
  _cratesInfo.at(size_t(crate))->ShowPin(playerImage);
}

void HowToPopupView::Describe(Fields<HowToPopupView>& f) {
  f("_okButton", &HowToPopupView::_okButton);
  f("_closeButton", &HowToPopupView::_closeButton);
}
void HowToPopupView::OnCreated() {
  UIWindow::OnCreated();
  Bind(_okButton, OkClicked);
  Bind(_closeButton, CloseClicked);
}

void PreviewPopupView::Describe(Fields<PreviewPopupView>& f) {
  f("_ctaButton", &PreviewPopupView::_ctaButton);
  f("_openingText", &PreviewPopupView::_openingText);
}
Task<> PreviewPopupView::Init(int openingCrop) {
  auto text = co_await GetTranslation(Terms::PreviewPopup_InfoText, {openingCrop});
  _openingText->Set(std::move(text));
}

}  // namespace Features::CropMaster
