/*
 * Writes the player's figures into the labels of the inventory window and passes taps on the shop
 * and the portrait on as events. The setters that need translations are tasks: they wait for their
 * texts first and then write their labels in one go. Power-ups are unlocked one by one, by being
 * given an amount. The Describe functions tie text keys to the linked members.
 */
#include "map/level-start/inventory/PlayerInventoryView.h"

#include "common/numbers/ScientificNotation.h"
#include "map/level-start/api/LevelStartTerms.h"

namespace Features::PlayerInventory {

using namespace Common;
namespace Terms = Localization::PlayerInventory;

// A link added to the class needs its line here too, after the fields of the base.
void PlayerInventoryPowerUpView::Describe(Fields<PlayerInventoryPowerUpView>& f) {
  f.Base<PowerUpViewBase>();
  f("_lock", &PlayerInventoryPowerUpView::_lock);
}

// An amount of 0 unlocks it as well, so the player can tap a power-up that has run out.
void PlayerInventoryPowerUpView::SetPowerUpAmountView(int count) {
  _lock->SetActive(false);
  PowerUpBtn().SetInteractable(true);
  SetAmountText(count);
}

void PlayerVipInfoView::Describe(Fields<PlayerVipInfoView>& f) {
  f("_vipLevelText", &PlayerVipInfoView::_vipLevelText);
  f("_vipStarsText", &PlayerVipInfoView::_vipStarsText);
  f("_vipRankText", &PlayerVipInfoView::_vipRankText);
  f("_rankColors", &PlayerVipInfoView::_rankColors);
}

void PlayerVipInfoView::SetVipInfo(const std::string& levelsText, const std::string& starsText, VipRank rank,
                                   const std::string& rankText) const {
  _vipLevelText->Set(levelsText);
  _vipStarsText->Set(starsText);
  // The label is switched off for None, but its text is set in either case.
  _vipRankText->SetEnabled(rank != VipRank::None);
  _vipRankText->Set(rankText);
  // A rank that has no entry leaves the label in the colour it had.
  if (auto color = _rankColors.find(rank); color != _rankColors.end()) _vipRankText->SetColor(color->second);
}

void PlayerInventoryView::Describe(Fields<PlayerInventoryView>& f) {
  f.Base<ClosableWindow>();
  f("_goldText", &PlayerInventoryView::_goldText);
  f("_levelText", &PlayerInventoryView::_levelText);
  f("_starsText", &PlayerInventoryView::_starsText);
  f("_playerRankText", &PlayerInventoryView::_playerRankText);
  f("_cropText", &PlayerInventoryView::_cropText);
  f("_goldenGladeLevelText", &PlayerInventoryView::_goldenGladeLevelText);
  f("_goldenGladeStarsText", &PlayerInventoryView::_goldenGladeStarsText);
  f("_freeWild", &PlayerInventoryView::_freeWild);
  f("_freePlus5", &PlayerInventoryView::_freePlus5);
  f("_freeUndo", &PlayerInventoryView::_freeUndo);
  f("_freeRounds", &PlayerInventoryView::_freeRounds);
  f("_profilePictureButton", &PlayerInventoryView::_profilePictureButton);
  f("_shopButton", &PlayerInventoryView::_shopButton);
  f("_playerVipInfoView", &PlayerInventoryView::_playerVipInfoView);
  f("_facebookPicture", &PlayerInventoryView::_facebookPicture);
  f("_window", &PlayerInventoryView::_window);
  f("_powerUpsPanel", &PlayerInventoryView::_powerUpsPanel);
  f("_sizeWithoutPowerUps", &PlayerInventoryView::_sizeWithoutPowerUps);
  f("_powerUps", &PlayerInventoryView::_powerUps);
}

void PlayerInventoryView::OnCreated() {
  // The base sets up its own part of the window before the two buttons are bound.
  ClosableWindow::OnCreated();
  Bind(_shopButton, ShopClicked);
  Bind(_profilePictureButton, ProfilePictureClicked);
}

// The rank is taken by value because this is a coroutine: a reference could dangle once the first
// translation is awaited.
Task<> PlayerInventoryView::SetPlayerGeneralInfo(std::int64_t gold, int level, int stars, std::string rank, int crops) {
  auto levelText = co_await GetTranslation(Terms::MaxLevelNumber, {std::int64_t(level)});
  auto cropText = co_await GetTranslation(Terms::MaxOpenedCropNumber, {std::int64_t(crops)});
  // From here on nothing is awaited, so the five labels change together.
  _goldText->Set(ScientificNotation::SetScientificNotationString(gold));
  _levelText->Set(levelText);
  _starsText->Set(std::to_string(stars));
  _playerRankText->Set(std::move(rank));
  _cropText->Set(cropText);
}

Task<> PlayerInventoryView::SetPlayerGoldenGladeInfo(int levels, std::int64_t stars) {
  auto levelsText = co_await GetTranslation(Terms::LevelsCount, {std::int64_t(levels)});
  _goldenGladeLevelText->Set(levelsText);
  _goldenGladeStarsText->Set(std::to_string(stars));
}

// The count is translated first; SetVipInfo then writes the whole VIP part without a pause.
Task<> PlayerInventoryView::SetPlayerVipInfo(int levels, std::int64_t stars, VipRank rank, std::string rankText) {
  auto levelsText = co_await GetTranslation(Terms::LevelsCount, {std::int64_t(levels)});
  _playerVipInfoView->SetVipInfo(levelsText, std::to_string(stars), rank, rankText);
}

void PlayerInventoryView::SetFacebookPicture(Ref<Engine::Texture> texture) const {
  // The picture's node is switched off for a null texture, which uncovers what lies beneath. This
  // may be called several times, first without a picture and later with one.
  _facebookPicture->Owner().SetActive(texture != nullptr);
  _facebookPicture->SetPicture(std::move(texture));
}

// Plain numbers need no translation, so this one is done when it returns.
void PlayerInventoryView::SetBoosters(const IWalletDataPart& wallet) const {
  _freeWild->Set(std::to_string(wallet.FreeWild));
  _freePlus5->Set(std::to_string(wallet.FreePlus5));
  _freeUndo->Set(std::to_string(wallet.FreeUndo));
  _freeRounds->Set(std::to_string(wallet.FreeRounds));
}

void PlayerInventoryView::SetPowerUpPanelShown(bool isShown) const {
  _powerUpsPanel->SetActive(isShown);
  // The template's own size is meant for the window with its panel, so a size is set only for the
  // case without it.
  if (!isShown) _window->SetSize(_sizeWithoutPowerUps);
}

}  // namespace Features::PlayerInventory
