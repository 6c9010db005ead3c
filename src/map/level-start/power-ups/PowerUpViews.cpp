#include "map/level-start/power-ups/PowerUpViews.h"

#include "map/level-start/power-ups/PowerUpCatalogue.h"
#include "presentation/localization/TermBuilders.h"

namespace Features::PowerUps {

void PowerUpIcon::Describe(Fields<PowerUpIcon>& f) { f("_sprites", &PowerUpIcon::_sprites); }

void PowerUpIcon::Show(PowerUpsType type) const {
  if (auto found = _sprites.find(type); found != _sprites.end())
    Owner().Get<Engine::Image>()->SetPicture(found->second);
}

void ImageGroupColorChanger::Describe(Fields<ImageGroupColorChanger>& f) {
  f("_images", &ImageGroupColorChanger::_images);
  f("_color", &ImageGroupColorChanger::_color);
}

void ImageGroupColorChanger::SetTinted(bool isTinted) const {
  for (auto& image : _images) image->SetColor(isTinted ? _color : Engine::vec4(1));
}

void PowerUpViewBase::Describe(Fields<PowerUpViewBase>& f) {
  f("PowerUpType", &PowerUpViewBase::PowerUpType);
  f("_powerUpGetMark", &PowerUpViewBase::_powerUpGetMark);
  f("_powerUpAmountBadge", &PowerUpViewBase::_powerUpAmountBadge);
  f("_powerUpAmountText", &PowerUpViewBase::_powerUpAmountText);
  f("_powerUpBtn", &PowerUpViewBase::_powerUpBtn);
}

void PowerUpViewBase::OnCreated() {
  Bind(_powerUpBtn, [this] { PowerUpClickEvent(PowerUpType); });
}

void PowerUpViewBase::SetAmountText(int count) {
  _powerUpAmountText->Set(std::to_string(count));
  _powerUpAmountBadge->SetActive(count != 0);
  _powerUpGetMark->SetActive(count == 0);
}

void PowerUpView::Describe(Fields<PowerUpView>& f) {
  f.Base<PowerUpViewBase>();
  f("_powerUpCheckMark", &PowerUpView::_powerUpCheckMark);
  f("_powerUpRecommendationBadge", &PowerUpView::_powerUpRecommendationBadge);
  f("_powerUpLockIcon", &PowerUpView::_powerUpLockIcon);
  f("_powerUpIcon", &PowerUpView::_powerUpIcon);
  f("_powerUpName", &PowerUpView::_powerUpName);
  f("_canvasGroupInputLocker", &PowerUpView::_canvasGroupInputLocker);
  f("_canvasGroupForUnavailablePowerUps", &PowerUpView::_canvasGroupForUnavailablePowerUps);
  f("_imageGroupColorChanger", &PowerUpView::_imageGroupColorChanger);
}

void PowerUpView::SetPowerUp(PowerUpsType type) {
  PowerUpType = type;
  _powerUpIcon->Show(type);
  _powerUpName->SetTerm(Common::Localization::PowerUpsExtension::GetPowerUpLocalizationName(ToText(type)));
}

void PowerUpView::SetPowerUpAmountView(int count, bool isSelected) {
  SetAmountText(count);
  _powerUpCheckMark->SetActive(isSelected);
  if (isSelected) _powerUpAmountBadge->SetActive(false);
}

void PowerUpView::InitAvailabilityPowerUpWithoutModes(bool isAvailable) {
  _canvasGroupForUnavailablePowerUps->SetAlpha(isAvailable ? PowerUpDefaultAlpha : PowerUpClosedAlpha);
}

void PowerUpView::InitAvailabilityPowerUpWithModes(bool isAvailable) {
  _canvasGroupInputLocker->SetInteractable(isAvailable);
  _powerUpLockIcon->SetActive(!isAvailable);
  _imageGroupColorChanger->SetTinted(!isAvailable);
  if (!isAvailable) HideMarks();
}

void PowerUpView::HideMarks() {
  for (auto& mark : {_powerUpAmountBadge, _powerUpGetMark, _powerUpCheckMark}) mark->SetActive(false);
}

void LevelProposalPowerUpContainerView::Describe(Fields<LevelProposalPowerUpContainerView>& f) {
  f("_firstPowerUpView", &LevelProposalPowerUpContainerView::_firstPowerUpView);
  f("_windmillPowerUpView", &LevelProposalPowerUpContainerView::_windmillPowerUpView);
  f("_wildDropPowerUpView", &LevelProposalPowerUpContainerView::_wildDropPowerUpView);
  f("_infoButton", &LevelProposalPowerUpContainerView::_infoButton);
  f("_infoAnimation", &LevelProposalPowerUpContainerView::_infoAnimation);
}

void LevelProposalPowerUpContainerView::OnCreated() {
  _infoClicks = _infoButton->Clicked.Subscribe(this, &LevelProposalPowerUpContainerView::OnInfoClick);
}

void LevelProposalPowerUpContainerView::OnInfoClick() {
  if (InfoButtonClickEvent.HasSubscribers()) return InfoButtonClickEvent();
  if (_infoAnimation) _infoAnimation->Play(std::exchange(_isShown, !_isShown) ? "hide_info" : "show_info");
}

void LevelProposalPowerUpContainerView::InitPowerUps(const LevelProposalPowerUpsRequest& request) {
  for (auto type : request.PowerUpsTypes) GetPowerUpView(type).SetPowerUp(type);
  if (std::exchange(_isShown, false)) _infoAnimation->Play("hide_info", 1);
}

PowerUpView& LevelProposalPowerUpContainerView::GetPowerUpView(PowerUpsType type) const {
  if (IsOnFirstButton(type)) return *_firstPowerUpView;
  return type == PowerUpsType::ClearPlayables ? *_windmillPowerUpView : *_wildDropPowerUpView;
}

std::array<PowerUpView*, 3> LevelProposalPowerUpContainerView::CurrentLevelPowerUps() const {
  return {&*_firstPowerUpView, &*_windmillPowerUpView, &*_wildDropPowerUpView};
}

}  // namespace Features::PowerUps
