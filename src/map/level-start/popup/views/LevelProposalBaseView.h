/*
 * Holds what the forms of the level-start popup share, and two of those forms. The base works the
 * common sections itself and reaches the form's own section through Middle(). A form must
 * therefore get its section before SetSections, which reads the window size from there. InitView
 * follows, since it may replace that size with one that fits the request.
 */
#pragma once
#include "map/level-start/popup/views/LevelProposalSectionViews.h"

namespace Features::LevelProposal {

/// One showing of the level-start popup. It is added to the structure's node and works the sections placed there.
class LevelProposalBaseView : public Engine::Component {
 public:
  /// The sections that every form has.
  struct Sections {
    Link<LevelProposalStructureView> Structure;
    Link<BackGroundConstructPopupView> BackGround;
    Link<PlayLevelProposalView> Play;
    Link<StarsLevelProposalView> Stars;
    Link<AdOfferBadgeLevelProposalView> AdOfferBadge;
  };

  // SetSections binds the fader and the close button to the same CloseClick, so a listener can't
  // tell which was used.
  Event<> PlayClick, CloseClick;  ///< only while it is interactable

  void SetSections(Sections sections);
  void SetLevelView(const std::string& levelTitle, int levelNumber) const {
    Middle().SetLevel(levelTitle, levelNumber);
  }
  void SetStarsView(int starsCount) const { _sections.Stars->SetStars(starsCount); }
  virtual void InitView(const LevelProposalViewRequest& request) = 0;
  /// The mode request has changed.
  virtual void UpdateData() {}

  Task<> Show();
  Task<> Hide();
  void SetInteractable(bool isInteractable);

  // The references returned here lead into the sections, so SetSections must have run before they
  // are used.
  LevelProposalCostView& CostView() const { return *_sections.Play->CostView; }
  Engine::Button& PlayButton() const { return *_sections.Play->PlayBtn; }
  AdOfferBadgeLevelProposalView& AdOfferBadge() const { return *_sections.AdOfferBadge; }
  /// None in the form without power-ups.
  virtual PowerUps::LevelProposalPowerUpContainerView* PowerUpContainer() const { return nullptr; }

  static void Describe(Fields<LevelProposalBaseView>&) {}

 protected:
  // The form's own section, from which the base takes the window size and in which it sets the
  // level.
  virtual LevelProposalView& Middle() const = 0;
  Engine::Node& Window() const { return *_sections.Structure->Window; }
  void SetWindowSize(Engine::vec2 size) const { Window().SetSize(size); }
  void RaiseOnClick(Engine::Button& button, Event<>& event);

 private:
  Sections _sections;
  // Starts as false, so clicks raise nothing until SetInteractable(true) is called.
  bool _isInteractable = false;
  // Filled by RaiseOnClick, also for buttons that a derived form adds, and kept as long as the
  // view.
  std::vector<Subscription> _clicks;
};

class LevelProposalWithObstacleView : public LevelProposalBaseView {
 public:
  void SetObstacleLevelProposalView(ObstacleLevelProposalView& section) { _section = section; }
  void InitView(const LevelProposalViewRequest& request) override;
  static void Describe(Fields<LevelProposalWithObstacleView>&) {}

 private:
  LevelProposalView& Middle() const override { return *_section; }

  Link<ObstacleLevelProposalView> _section;
};

class LevelProposalPowerUpView : public LevelProposalBaseView {
 public:
  void SetPowerUpLevelProposalView(PowerUpLevelProposalView& section) { _section = section; }
  void InitView(const LevelProposalViewRequest& request) override;
  // Points into the section, so it may be called only once SetPowerUpLevelProposalView has given
  // one.
  PowerUps::LevelProposalPowerUpContainerView* PowerUpContainer() const override { return &*_section->Container; }
  static void Describe(Fields<LevelProposalPowerUpView>&) {}

 private:
  LevelProposalView& Middle() const override { return *_section; }

  Link<PowerUpLevelProposalView> _section;
};

}  // namespace Features::LevelProposal
