#pragma once
#include "map/level-start/popup/ConstructPopup.h"
#include "map/level-start/popup/views/LevelProposalCostView.h"
#include "map/level-start/popup/views/LevelProposalViewRequest.h"
#include "map/level-start/power-ups/PowerUpViews.h"
#include "presentation/components/LayoutComponents.h"
#include "presentation/graphics/ImageGroup.h"
#include "presentation/graphics/SkuGraphics.h"
#include "presentation/windows/UIView.h"

// The structure of the level-start popup and the sections that are placed in it. Each stands at the top of a template
// of its own.

namespace Features::LevelProposal {

using Engine::Link;

enum class LevelStartSpotType { None, BackGround, Middle, Top, Left, Right, Bottom, SpecialLeftDown, AlbumLevelPacks };

struct LevelProposalStructureView : Engine::Component {
  Link<Engine::Animator> Animator;
  Link<Engine::Button> FaderBtn;  ///< lies outside of the input locker, so the screen behind gets no touch
  Link<Common::CanvasGroupInputLocker> CanvasGroupInputLocker;
  Link<Engine::Node> Window;  ///< the spots fill it
  std::vector<ConstructPopup::ConstructPopupSpot<LevelStartSpotType>> Spots;
  static void Describe(Fields<LevelProposalStructureView>& f);
};

struct BackGroundConstructPopupView : Engine::Component {
  Link<Engine::Button> CloseBtn;
  static void Describe(Fields<BackGroundConstructPopupView>& f);
};

class StarsLevelProposalView : public Engine::Component {
 public:
  void SetStars(int starsCount) const;
  static void Describe(Fields<StarsLevelProposalView>& f);

 private:
  std::vector<Link<Engine::Node>> _activeStars, _unActiveStars;
};

struct PlayLevelProposalView : Engine::Component {
  Link<Engine::Button> PlayBtn;
  Link<LevelProposalCostView> CostView;
  static void Describe(Fields<PlayLevelProposalView>& f);
};

/// Offers a video for a discount. Every popup begins without it.
struct AdOfferBadgeLevelProposalView : Engine::Component {
  Link<Engine::Button> Button;
  void Show() const { Owner().SetActive(true); }
  void Hide() const { Owner().SetActive(false); }
  bool IsActive() const { return Owner().IsActive(); }
  static void Describe(Fields<AdOfferBadgeLevelProposalView>& f);
};

/// The album pack that the level can bring in the chosen price mode, and a bubble that explains it.
class AlbumLevelPacksLevelProposalView : public Common::ViewWithButtons {
 public:
  Event<> InfoButtonClicked;

  void SetPack(Common::SkuGraphicId pack);
  /// The picture changes while it can't be seen.
  void SwitchPack(Common::SkuGraphicId from, Common::SkuGraphicId to);
  void OnPackChanged();  ///< called by the animation
  /// Offline the section is tinted.
  void SetOnline(bool isOnline) const;
  /// Does nothing unless the former bubble has gone.
  void ShowTooltip(std::string text) const;
  /// Does nothing while the bubble is still coming, unless it has to go at once.
  void HideTooltip(bool atOnce = false) const;
  static void Describe(Fields<AlbumLevelPacksLevelProposalView>& f);

 protected:
  void OnCreated() override;

 private:
  Link<Common::SkuGraphic> _skuGraphic;
  Link<Common::ImageGroup> _imageGroup;
  Link<Engine::Button> _infoButton;
  Link<Common::UIView> _tooltip;
  Link<Engine::Text> _tooltipText;
  Link<Engine::Animator> _switchAnimator;
  Common::SkuGraphicId _nextPack{};
};

/// Base of the sections in the middle, one for each form of the popup.
class LevelProposalView : public Engine::Component {
 public:
  Engine::vec2 WindowSize{0};  ///< that the section needs

  void SetLevel(const std::string& title, int number) const;
  static void Describe(Fields<LevelProposalView>& f);

 private:
  Link<Engine::Text> _levelTitleText, _levelNumberText;
};

class ObstacleLevelProposalView : public LevelProposalView {
 public:
  void SetupObstacles(const LevelProposalObstaclesRequest& obstacles) const;
  void SetProgressText(const LevelProposalProgressInfo& progress) const { _progressInfoText->SetText(progress); }
  static void Describe(Fields<ObstacleLevelProposalView>& f);

 private:
  Link<Engine::Node> _scrollingObject, _ladderObject, _addNCardsObject, _codeBreakerObject, _bombObject;
  Link<Common::SplitText> _progressInfoText;
};

struct PowerUpLevelProposalView : LevelProposalView {
  Link<Common::LocalizedText> FirstPowerUpInfoText;
  Link<PowerUps::LevelProposalPowerUpContainerView> Container;
  static void Describe(Fields<PowerUpLevelProposalView>& f);
};

}  // namespace Features::LevelProposal
