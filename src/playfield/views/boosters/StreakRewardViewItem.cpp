#include "playfield/views/boosters/StreakRewardViewItem.h"

#include "base/WhenAll.h"
#include "common/animation/DravEase.h"
#include "engine/motion/Tween.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Image.h"
#include "presentation/graphics/Shine.h"

namespace Features::Playfield::Views {
using namespace Common::DravEase;
using Engine::Along;
using Engine::Ease;
using Engine::vec3;

bool HasBones(const Data::Streaks::StreakElementProperty& streak) {
  return streak.BoneProperty && streak.BoneProperty->Type == Data::Streaks::StreakBoneType::ON;
}

void StreakRewardViewItem::Describe(Fields<StreakRewardViewItem>& f) {
  using T = StreakRewardViewItem;
  f("_canvasGroup", &T::_canvasGroup);
  f("_icon", &T::_icon).In("_canvasGroup");
  f("_uiShiny", &T::_uiShiny).On("_icon");
  f("_plusImage", &T::_plusImage).In("_canvasGroup");
  f("_boneImage", &T::_boneImage).In("_canvasGroup");
  f("_cardIcon", &T::_cardIcon);
  f("_coinsSmallIcon", &T::_coinsSmallIcon);
  f("_coinsMediumIcon", &T::_coinsMediumIcon);
  f("_coinsLargeIcon", &T::_coinsLargeIcon);
  f("_wildIcon", &T::_wildIcon);
  f("_colorBlackIcon", &T::_colorBlackIcon);
  f("_colorRedIcon", &T::_colorRedIcon);
  f("_currentBonePosition", &T::_currentBonePosition);
  f("_halfNextBonePosition", &T::_halfNextBonePosition);
  f("_nextBonePosition", &T::_nextBonePosition);
  f("_currentPlusPosition", &T::_currentPlusPosition);
  f("_nextPlusPosition", &T::_nextPlusPosition);
  f("CurrentNoBones", &T::_currentNoBones);
  f("CurrentWithBones", &T::_currentWithBones);
  f("Next", &T::_next);
  f("None", &T::_none);
}

void StreakRewardViewItem::SetIcon(const Streak& streak) {
  const Engine::Sprite* byType[] = {&_cardIcon, &_coinsSmallIcon, &_coinsMediumIcon, &_coinsLargeIcon,
                                    &_wildIcon, &_colorBlackIcon, &_colorRedIcon};
  if (auto type = size_t(streak.StreakType); type < std::size(byType)) _icon->SetPicture(*byType[type]);
  _hasBones = HasBones(streak);
  _plusImage->Owner().SetActive(_hasBones);
  ShowBone();
}

void StreakRewardViewItem::PutInto(const Engine::Node& slot) {
  Owner().SetAnchoredPosition(slot.AnchoredPosition());
  Owner().SetScale(slot.Scale());
  _icon->Owner().SetScale(vec3(1));
  _canvasGroup->Owner().SetScale(vec3(1));
  _canvasGroup->SetAlpha(1);
}
void StreakRewardViewItem::PlaceBone(const Engine::Node& plus, const Engine::Node& bone, float scale) {
  for (auto [image, place] : {std::pair(&*_plusImage, &plus), std::pair(&*_boneImage, &bone)}) {
    image->Owner().SetAnchoredPosition(place->AnchoredPosition());
    image->Owner().SetScale({scale, scale, 1});
    image->SetColor(Engine::vec4(1));
  }
}
void StreakRewardViewItem::SetAsCurrent(const Streak& streak) {
  PutInto(HasBones(streak) ? *_currentWithBones : *_currentNoBones);
  PlaceBone(*_currentPlusPosition, *_currentBonePosition, 1);
}
void StreakRewardViewItem::SetAsWaiting(const Engine::Node& slot) {
  PutInto(slot);
  PlaceBone(*_nextPlusPosition, *_nextBonePosition, 0.66f);
}

void StreakRewardViewItem::HideBone() { _boneImage->Owner().SetActive(false); }
void StreakRewardViewItem::ShowBone() { _boneImage->Owner().SetActive(_hasBones); }

Task<> StreakRewardViewItem::MoveFromCurrentToNone(CancellationToken token) {
  constexpr auto kQuietly = Engine::OnCancel::KillAndEnd;
  _uiShiny->PlayOnce(Destroyed()).Forget();
  HideBone();
  co_await WhenAll(TaskList(ScaleTo(_canvasGroup->Owner(), 1.4f, 1).By(SmootherstepInOut).Await(token, kQuietly),
                            FadeTo(*_canvasGroup, 0, 0.5f).After(0.5f).Await(token, kQuietly)));
  ShowBone();
}

Task<> StreakRewardViewItem::MoveFromNextToCurrent(CancellationToken token) {
  auto& slot = _hasBones ? *_currentWithBones : *_currentNoBones;
  auto& icon = _icon->Owner();
  auto place = slot.AnchoredPosition();
  return WhenAll(TaskList(ScaleTo(icon, 1.5f, 0.5f).By(INTERPOLATION_SMOOTHERSTEP_IN).Await(token),
                          ScaleTo(icon, 1, 0.5f).By(INTERPOLATION_SMOOTHERSTEP_OUT).After(0.5f).Await(token),
                          ScaleTo(Owner(), slot.Scale(), 1).By(SmootherstepInOut).Await(token),
                          MoveAnchoredTo(Owner(), Along::X, place.x, 1).By(SmootherstepInOut).Await(token),
                          MoveAnchoredTo(Owner(), Along::Y, place.y, 0.5f).By(SmootherstepInOut).Await(token),
                          _hasBones ? MoveBoneIn(token) : Task<>()));
}

Task<> StreakRewardViewItem::MoveBoneIn(CancellationToken token) {
  auto& bone = _boneImage->Owner();
  auto movePlus = [this] {
    _plusImage->Owner().SetScale(vec3(1));
    _plusImage->Owner().SetAnchoredPosition(_currentPlusPosition->AnchoredPosition());
  };
  return WhenAll(TaskList(
      ScaleTo(bone, 1.4f, 0.3f).By(Ease::OutSine).Await(token),
      ScaleTo(bone, 1, 0.6f).By(Ease::Linear).After(0.3f).Await(token),
      FadeTo(*_plusImage, 0, 0.15f).By(Ease::InSine).OnComplete(movePlus).Await(token),
      FadeTo(*_plusImage, 1, 0.15f).By(Ease::OutSine).After(0.85f).Await(token),
      MoveAnchoredTo(bone, _halfNextBonePosition->AnchoredPosition(), 0.3f).By(Ease::Linear).Await(token),
      MoveAnchoredTo(bone, _currentBonePosition->AnchoredPosition(), 0.7f).By(Ease::OutSine).After(0.3f).Await(token)));
}

Task<> StreakRewardViewItem::MoveFromNoneToNext(CancellationToken token) {
  return WhenAll(
      TaskList(MoveAnchoredTo(Owner(), Along::X, _next->AnchoredPosition().x, 1).By(Ease::InOutSine).Await(token),
               ScaleTo(Owner(), _next->Scale(), 1).By(Ease::InOutSine).Await(token)));
}

}  // namespace Features::Playfield::Views
