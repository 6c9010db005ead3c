/*
 * Declares the inventory window, its VIP part and its power-up entries. The window knows nothing
 * of the player's records apart from the wallet it reads the boosters from: its owner hands it
 * finished figures and listens to its events. The links are private and reached through Describe,
 * so the setters are the way to change what is shown.
 */
#pragma once
#include "common/player/queries/PlayerQueries.h"
#include "common/player/records/Ranks.h"
#include "map/level-start/power-ups/PowerUpViews.h"
#include "presentation/windows/ClosableWindow.h"

namespace Features::PlayerInventory {

using Engine::Link;

/// One power-up of the inventory. It stays locked until it is given its amount.
class PlayerInventoryPowerUpView : public PowerUps::PowerUpViewBase {
 public:
  // Gives the amount and unlocks the entry in the same step.
  void SetPowerUpAmountView(int count);
  static void Describe(Fields<PlayerInventoryPowerUpView>& f);

 private:
  Link<Engine::Node> _lock;
};

class PlayerVipInfoView : public Engine::Component {
 public:
  /// Without a rank its text is hidden.
  void SetVipInfo(const std::string& levelsText, const std::string& starsText, Common::VipRank rank,
                  const std::string& rankText) const;
  static void Describe(Fields<PlayerVipInfoView>& f);

 private:
  Link<Engine::Text> _vipLevelText, _vipStarsText, _vipRankText;
  // Need not hold each rank; one without a colour is shown in the current one.
  std::map<Common::VipRank, Engine::vec4> _rankColors;
};

class PlayerInventoryView : public Common::ClosableWindow {
 public:
  static constexpr auto TemplateKey = "PlayerInventoryPopup";

  // Raised by the two buttons, which OnCreated binds to them.
  Event<> ShopClicked, ProfilePictureClicked;

  // This task and the next two have to be awaited before their labels can be relied on, since the
  // translations come first.
  Task<> SetPlayerGeneralInfo(std::int64_t gold, int level, int stars, std::string rank, int crops);
  Task<> SetPlayerGoldenGladeInfo(int levels, std::int64_t stars);
  Task<> SetPlayerVipInfo(int levels, std::int64_t stars, Common::VipRank rank, std::string rankText);
  /// Without one the plain portrait is seen.
  void SetFacebookPicture(Ref<Engine::Texture> texture) const;
  void SetBoosters(const Common::IWalletDataPart& wallet) const;
  /// The window is lower without the panel.
  void SetPowerUpPanelShown(bool isShown) const;
  // Handed out so that the owner can decide for each entry, by its type, whether it is unlocked.
  const std::vector<Link<PlayerInventoryPowerUpView>>& PowerUpViews() const { return _powerUps; }

  static void Describe(Fields<PlayerInventoryView>& f);

 protected:
  void OnCreated() override;

 private:
  Link<Engine::Text> _goldText, _levelText, _starsText, _playerRankText, _cropText;
  Link<Engine::Text> _goldenGladeLevelText, _goldenGladeStarsText;
  Link<Engine::Text> _freeWild, _freePlus5, _freeUndo, _freeRounds;
  Link<Engine::Button> _profilePictureButton, _shopButton;
  Link<PlayerVipInfoView> _playerVipInfoView;
  Link<Engine::RawImage> _facebookPicture;
  Link<Engine::Node> _window, _powerUpsPanel;
  // Used in place of the template's size when the power-up panel is hidden.
  Engine::vec2 _sizeWithoutPowerUps{0};
  std::vector<Link<PlayerInventoryPowerUpView>> _powerUps;
};

}  // namespace Features::PlayerInventory
