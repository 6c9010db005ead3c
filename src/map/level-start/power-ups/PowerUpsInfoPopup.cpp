#include "map/level-start/power-ups/PowerUpsInfoPopup.h"

namespace Features::PowerUps {

void PowerUpsInfoView::Describe(Fields<PowerUpsInfoView>& f) {
  f("_powerUpIcon", &PowerUpsInfoView::_powerUpIcon);
  f("_powerUpTitleBadge", &PowerUpsInfoView::_powerUpTitleBadge);
  f("_powerUpLockIcon", &PowerUpsInfoView::_powerUpLockIcon);
  f("_powerUpTitleName", &PowerUpsInfoView::_powerUpTitleName);
  f("_powerUpInfoDescription", &PowerUpsInfoView::_powerUpInfoDescription);
  f("_imageGroupColorChanger", &PowerUpsInfoView::_imageGroupColorChanger);
}

void PowerUpsInfoView::Show(PowerUpsType type, const std::optional<PowerUpTexts>& texts) {
  bool isAvailable = texts.has_value();
  _powerUpIcon->Show(type);
  _powerUpTitleBadge->SetActive(isAvailable);
  _powerUpInfoDescription->Owner().SetActive(isAvailable);
  _powerUpLockIcon->SetActive(!isAvailable);
  _imageGroupColorChanger->SetTinted(!isAvailable);
  if (!isAvailable) return;
  _powerUpTitleName->Set(texts->Name);
  _powerUpInfoDescription->Set(texts->Description);
}

void PowerUpsInfoPopupView::Describe(Fields<PowerUpsInfoPopupView>& f) {
  f.Base<InfoPopupView>();
  f("_firstInfoIcon", &PowerUpsInfoPopupView::_firstInfoIcon);
  f("_windmillInfoIcon", &PowerUpsInfoPopupView::_windmillInfoIcon);
  f("_wildDropInfoIcon", &PowerUpsInfoPopupView::_wildDropInfoIcon);
}

PowerUpsInfoView& PowerUpsInfoPopupView::EntryOf(PowerUpsType type) const {
  if (IsOnFirstButton(type)) return *_firstInfoIcon;
  return type == PowerUpsType::ClearPlayables ? *_windmillInfoIcon : *_wildDropInfoIcon;
}

Task<> PowerUpsModeInfoController::OnInitialize(PowerUpsModeInfoRequest request, CancellationToken token) {
  auto view = co_await OpenPopup<PowerUpsInfoPopupView>(request.TargetTransform, true, token);
  for (auto type : request.PowerUpsOnModePopup) {
    std::optional<PowerUpTexts> texts;
    if (_progress.LatestLevel() >= GetOpeningLevel(type)) texts = co_await GetPowerUpLocalization(type);
    view->EntryOf(type).Show(type, texts);
  }
}

}  // namespace Features::PowerUps
