/*
 * Builds a crop's pyramid out of rows and slots and plays its clips and those of its chest.
 * MakeChallenges fills the slot list once; SetCrop then stores the crop on which slot lookup, row
 * numbers and the secret layout depend, so it must come before these are used. The show, switch
 * and arrow clips are awaited and end in a resting state, while clips that nobody waits for go
 * through Enter.
 */
#include "farm/glade/views/GladePyramidView.h"

#include "common/animation/AnimatorTasks.h"
#include "engine/graphics/SpriteRenderer.h"
#include "engine/motion/Tween.h"
#include "presentation/graphics/SpriteGroup.h"

namespace Features::GoldenGlade {

using Engine::Link;

/// Enters a state that nobody waits for.
static void Enter(Engine::Animator& animator, const std::string& state) {
  animator.SetEnabled(true);
  animator.Play(state);
  // The zero step applies the new state's first pose now instead of at the next update.
  animator.Advance(0);
}

void GladeRowView::Describe(Fields<GladeRowView>& f) {
  f("_challengesInRow", &GladeRowView::_challengesInRow);
  f("_gift", &GladeRowView::_gift);
  f("_tick", &GladeRowView::_tick);
  f("_spacing", &GladeRowView::_spacing);
}

std::vector<Link<GladeChallengeView>> GladeRowView::MakeChallenges(const Common::ViewTemplate<GladeChallengeView>& slot,
                                                                   int count) {
  std::vector<Link<GladeChallengeView>> made;
  for (int place = 0; place < count; ++place) {
    auto& challenge = slot.MakeUnder(*_challengesInRow);
    // Centres the row: with a spacing of 244, three slots stand at -244, 0 and 244, and two at
    // -122 and 122.
    challenge.Owner().SetAnchoredPosition({_spacing * (float(place) - float(count - 1) / 2), 0});
    made.emplace_back(challenge);
  }
  return made;
}

void GladeRowView::SetCompleted(bool isCompleted) {
  _gift->SetScale(Engine::vec3(1));
  _gift->SetActive(!isCompleted);
  _tick->SetActive(isCompleted);
}

void GladePyramidView::Places::Describe(Fields<Places>& f) {
  f("moved", &Places::Moved);
  f("default", &Places::Default);
  f("secret", &Places::Secret);
}

void GladePyramidView::Describe(Fields<GladePyramidView>& f) {
  f("_rowsInPyramid", &GladePyramidView::_rowsInPyramid);
  f("_goldenChallenge", &GladePyramidView::_goldenChallenge);
  f("_hiddenInSecret", &GladePyramidView::_hiddenInSecret);
  f("_shownInSecret", &GladePyramidView::_shownInSecret);
  f("_places", &GladePyramidView::_places);
  f("_fruitIcons", &GladePyramidView::_fruitIcons);
  f("_pyramidAnimator", &GladePyramidView::_pyramidAnimator);
  f("_chestAnimator", &GladePyramidView::_chestAnimator);
  f("_gladeCompletedAnimator", &GladePyramidView::_gladeCompletedAnimator);
  f("_gladeBackgroundAnimator", &GladePyramidView::_gladeBackgroundAnimator);
}

void GladePyramidView::MakeChallenges(const Common::ViewTemplate<GladeChallengeView>& slot) {
  // The bottom row gets MaxRowsInPyramid slots and each row above it one fewer. The golden slot
  // has to be added last, since Challenge counts on this order.
  int count = MaxRowsInPyramid;
  for (auto& row : _rowsInPyramid)
    std::ranges::copy(row->MakeChallenges(slot, count--), std::back_inserter(_challenges));
  _challenges.emplace_back(*_goldenChallenge);
}

GladeChallengeView& GladePyramidView::Challenge(int levelIndex) const {
  // Smaller glades use the end of the list: a glade with one level maps level 0 to
  // MaxLevelsInPyramid - 1, the golden slot. An index beyond the list makes at() throw
  // std::out_of_range.
  return *_challenges.at(size_t(MaxLevelsInPyramid - GetNumberOfLevelsInGlade(_cropIndex) + levelIndex));
}

void GladePyramidView::SetCrop(int cropIndex) {
  _cropIndex = cropIndex;
  for (auto& part : _hiddenInSecret) part->SetActive(!IsSecret());
  for (auto& part : _shownInSecret) part->SetActive(IsSecret());
  for (auto& places : _places) {
    auto& place = IsSecret() ? *places.Secret : *places.Default;
    places.Moved->SetPosition(place.Position());
    places.Moved->SetEuler(place.Euler());
    places.Moved->SetScale(place.Scale());
  }
}

void GladePyramidView::SetFruit(const Engine::Sprite& fruit) {
  for (auto& icon : _fruitIcons) {
    icon->SetPicture(fruit);
    auto extent = icon->Extent();
    // For a parent of 100 by 100 and a picture of 200 by 50, fit is 0.5 and 2; the smaller one
    // keeps the whole picture inside, at 100 by 25. The floor of 1 prevents a division by zero.
    auto fit = icon->Owner().Parent()->Size() / glm::max(extent.Size(), 1.f);
    float scale = std::min(fit.x, fit.y);
    icon->Owner().SetScale({scale, scale, 1});
    icon->Owner().SetAnchoredPosition(-extent.Center() * scale);
  }
}

void GladePyramidView::SetActiveRow(int rowIndex) {
  for (int row = 0; row < std::ssize(_rowsInPyramid); ++row) _rowsInPyramid[size_t(row)]->SetCompleted(row < rowIndex);
  // For row 2 of an ordinary crop this enters main_idle_3, with rows 0 and 1 ticked. The secret
  // glade uses MaxRowsInPyramid as its number for any row.
  Enter(*_pyramidAnimator, "main_idle_" + std::to_string(RowNumber(rowIndex)));
}

void GladePyramidView::SetGladeChestProgressStatus(bool isGladeFinished) {
  _chestAnimator->Owner().Get<Common::SpriteGroup>()->SetAlpha(1);
  _chestAnimator->Owner().SetActive(!isGladeFinished);
  _gladeCompletedAnimator->Owner().SetActive(isGladeFinished);
}

void GladePyramidView::PlayPyramidStaticAnimation() { Enter(*_pyramidAnimator, "main_static"); }

Task<> GladePyramidView::PlayShowPyramidAnimation(int activeRowIndex, CancellationToken token) {
  co_await Common::PlayAsync(_pyramidAnimator, "main_show_" + std::to_string(RowNumber(activeRowIndex)), token);
  SetActiveRow(activeRowIndex);
}

void GladePyramidView::PlayHidePyramidAnimation() { Enter(*_pyramidAnimator, "main_hide"); }

Task<> GladePyramidView::PlaySwitchRowAnimation(int rowIndex, CancellationToken token) {
  // The change clip takes the index itself: on an ordinary crop, going to row 1 plays
  // main_change_1 and then rests in main_idle_2.
  co_await Common::PlayAsync(_pyramidAnimator, "main_change_" + std::to_string(rowIndex), token);
  SetActiveRow(rowIndex);
}

void GladePyramidView::PlayIdleChestAnimation() { Enter(*_chestAnimator, "idle_chest"); }
void GladePyramidView::PlayIdleArrowAnimation() { Enter(*_chestAnimator, "after_arrow_idle"); }

Task<> GladePyramidView::PlayMoveChestArrowAnimation(CancellationToken token) {
  co_await Common::PlayAsync(_chestAnimator, "change_arrow", token);
  PlayIdleArrowAnimation();
}

void GladePyramidView::PlayOpenChestAnimation() {
  // Has to come first: HidePyramidRewardBackground fades the chest out, and this restores its
  // alpha and activates its node before the clip is entered.
  SetGladeChestProgressStatus(false);
  Enter(*_gladeBackgroundAnimator, "show_bg");
  Enter(*_chestAnimator, "open_chest");
}

Task<> GladePyramidView::HidePyramidRewardBackground(CancellationToken token) {
  // The fade runs beside the clip and takes half its time, 0.5 s for a clip of 1 s. The returned
  // task covers the clip only.
  Engine::FadeTo(*_chestAnimator->Owner().Get<Common::SpriteGroup>(), 0,
                 _gladeBackgroundAnimator->LengthOf("hide_bg") / 2);
  return Common::PlayAsync(_gladeBackgroundAnimator, "hide_bg", std::move(token));
}

void GladePyramidView::PlayShowGladeCompleteAnimation() {
  SetGladeChestProgressStatus(true);
  Enter(*_gladeCompletedAnimator, "complete_pyramid");
}

}  // namespace Features::GoldenGlade
