/*
 * Fills the sections of the level-start popup and reacts to their buttons, each section tying its
 * fields to the names of its template through Describe. The setters write straight into the linked
 * nodes and texts and keep no copy. The album section is the exception: it remembers the pack to
 * show next, because its picture is replaced by a callback in the middle of an animation. Its
 * bubble is guarded by its own visibility, so repeated calls don't restart it.
 */
#include "map/level-start/popup/views/LevelProposalSectionViews.h"

namespace Features::LevelProposal {

void LevelProposalStructureView::Describe(Fields<LevelProposalStructureView>& f) {
  f("_animator", &LevelProposalStructureView::Animator);
  f("_faderBtn", &LevelProposalStructureView::FaderBtn);
  f("_canvasGroupInputLocker", &LevelProposalStructureView::CanvasGroupInputLocker);
  f("_window", &LevelProposalStructureView::Window);
  // The name in quotes is independent of the member, here Spots, so renaming a member must leave
  // the string as it is.
  f("_constructPopupSpotList", &LevelProposalStructureView::Spots);
}

void BackGroundConstructPopupView::Describe(Fields<BackGroundConstructPopupView>& f) {
  f("_closeBtn", &BackGroundConstructPopupView::CloseBtn);
}

void StarsLevelProposalView::Describe(Fields<StarsLevelProposalView>& f) {
  f("_activeStars", &StarsLevelProposalView::_activeStars);
  f("_unActiveStars", &StarsLevelProposalView::_unActiveStars);
}

// Both lists are walked by place, so exactly one star of a pair is on. With three places and a
// count of 2, places 0 and 1 are active and place 2 shows the inactive star; 0 leaves just
// inactive ones.
void StarsLevelProposalView::SetStars(int starsCount) const {
  for (int place = 0; auto& star : _activeStars) star->SetActive(place++ < starsCount);
  for (int place = 0; auto& star : _unActiveStars) star->SetActive(place++ >= starsCount);
}

void PlayLevelProposalView::Describe(Fields<PlayLevelProposalView>& f) {
  f("_playBtn", &PlayLevelProposalView::PlayBtn);
  f("_levelProposalCostView", &PlayLevelProposalView::CostView);
}

void AdOfferBadgeLevelProposalView::Describe(Fields<AdOfferBadgeLevelProposalView>& f) {
  f("_button", &AdOfferBadgeLevelProposalView::Button);
}

void AlbumLevelPacksLevelProposalView::Describe(Fields<AlbumLevelPacksLevelProposalView>& f) {
  f("_skuGraphic", &AlbumLevelPacksLevelProposalView::_skuGraphic);
  f("_imageGroup", &AlbumLevelPacksLevelProposalView::_imageGroup);
  f("_infoButton", &AlbumLevelPacksLevelProposalView::_infoButton);
  f("_tooltip", &AlbumLevelPacksLevelProposalView::_tooltip);
  f("_tooltipText", &AlbumLevelPacksLevelProposalView::_tooltipText);
  f("_switchAnimator", &AlbumLevelPacksLevelProposalView::_switchAnimator);
  // Without this registration SwitchPack would play the animation but the picture would stay on
  // the old pack.
  f.Raises<&AlbumLevelPacksLevelProposalView::OnPackChanged>("OnPackChanged", "Switch", 0.5f);
}

void AlbumLevelPacksLevelProposalView::OnCreated() { Bind(_infoButton, InfoButtonClicked); }

void AlbumLevelPacksLevelProposalView::SetPack(Common::SkuGraphicId pack) {
  // Also overwrites the target of a switch still running, so its late callback shows this pack and
  // not an outdated one.
  _nextPack = pack;
  _skuGraphic->SetGraphicBySkuId(pack);
}

// If A to B is still running and B to C is asked for, the picture jumps to B and the target
// becomes C, so a callback of either animation ends on C.
void AlbumLevelPacksLevelProposalView::SwitchPack(Common::SkuGraphicId from, Common::SkuGraphicId to) {
  SetPack(from);  // a switch may still be under way
  _nextPack = to;
  _switchAnimator->SetTrigger("Switch");
}

void AlbumLevelPacksLevelProposalView::OnPackChanged() { _skuGraphic->SetGraphicBySkuId(_nextPack); }

void AlbumLevelPacksLevelProposalView::SetOnline(bool isOnline) const {
  isOnline ? _imageGroup->SetDefaultColor() : _imageGroup->SetGroupColor();
}

// A call while the old bubble is still leaving is dropped together with its text, and so is one
// while a bubble is shown.
void AlbumLevelPacksLevelProposalView::ShowTooltip(std::string text) const {
  if (_tooltip->CurrentVisibility() != Common::UIView::Visibility::NotVisible) return;
  _tooltipText->Set(std::move(text));
  _tooltip->Show().Forget();
}

void AlbumLevelPacksLevelProposalView::HideTooltip(bool atOnce) const {
  if (atOnce || _tooltip->IsVisible()) _tooltip->Hide(atOnce).Forget();
}

void LevelProposalView::Describe(Fields<LevelProposalView>& f) {
  f("_windowSize", &LevelProposalView::WindowSize);
  f("_levelTitleText", &LevelProposalView::_levelTitleText);
  f("_levelNumberText", &LevelProposalView::_levelNumberText);
}

void LevelProposalView::SetLevel(const std::string& title, int number) const {
  _levelTitleText->Set(title);
  _levelNumberText->Set(std::to_string(number));
}

void ObstacleLevelProposalView::Describe(Fields<ObstacleLevelProposalView>& f) {
  // Brings in the window size and the level texts of the base; without it SetLevel would work on
  // links that were not filled.
  f.Base<LevelProposalView>();
  f("_scrollingObject", &ObstacleLevelProposalView::_scrollingObject);
  f("_ladderObject", &ObstacleLevelProposalView::_ladderObject);
  f("_addNCardsObject", &ObstacleLevelProposalView::_addNCardsObject);
  f("_codeBreakerObject", &ObstacleLevelProposalView::_codeBreakerObject);
  f("_bombObject", &ObstacleLevelProposalView::_bombObject);
  f("_progressInfoText", &ObstacleLevelProposalView::_progressInfoText);
}

// Sets each node on or off, so nothing of an earlier level remains when the section is filled
// again.
void ObstacleLevelProposalView::SetupObstacles(const LevelProposalObstaclesRequest& obstacles) const {
  _scrollingObject->SetActive(obstacles.HasScrolling);
  _ladderObject->SetActive(obstacles.HasLadder);
  _addNCardsObject->SetActive(obstacles.HasAddNCards);
  _codeBreakerObject->SetActive(obstacles.HasCodeBreaker);
  _bombObject->SetActive(obstacles.HasBomb);
}

void PowerUpLevelProposalView::Describe(Fields<PowerUpLevelProposalView>& f) {
  f.Base<LevelProposalView>();
  f("_firstPowerUpInfoText", &PowerUpLevelProposalView::FirstPowerUpInfoText);
  f("_levelProposalPowerUpContainerView", &PowerUpLevelProposalView::Container);
}

}  // namespace Features::LevelProposal
