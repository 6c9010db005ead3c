#pragma once
#include "common/player/records/CropRecords.h"
#include "engine/input/Pointer.h"
#include "map/scene/stones/LevelStoneHarvestView.h"
#include "map/scene/stones/LevelStoneParts.h"
#include "map/scene/stones/LevelStoneStarContainerView.h"

namespace Features::Map::Views::LevelStone {

/// The place of a part that only some stones have, and the part while there is one.
template <class T>
struct LevelStoneElement {
  Engine::Link<Engine::Node> Root;
  Engine::Link<T> View;
};

/// A level on the road. The map's systems give it the parts that it needs, from pools of their own.
class LevelStoneView : public Engine::Component,
                       public Engine::IPointerDown,
                       public Engine::IPointerUp,
                       public Engine::IPointerClick,
                       public Common::IPrefabPoolCallbacks {
 public:
  static void Describe(Fields<LevelStoneView>& f);

  /// Also of a closed stone, but not of one that is coming soon.
  Event<> OnClick;

  LevelStoneElement<LevelStoneNumberTextView> Number;
  LevelStoneElement<LevelStoneNumberMillenniumTextView> Millennium;
  LevelStoneElement<LevelStoneComingSoonTextView> ComingSoon;
  LevelStoneElement<LevelStoneStarContainerView> Stars;
  LevelStoneElement<LevelStoneBoneView> Bone;
  LevelStoneElement<LevelStoneNutView> Nut;
  LevelStoneElement<LevelStoneLilyView> Lily;
  LevelStoneElement<LevelStoneCheeseView> Cheese;
  LevelStoneElement<LevelStoneHarvestView> Harvest;

  /// Other features hang their own views below its node.
  Engine::SortingGroup& SortingGroup() const { return *Owner().Get<Engine::SortingGroup>(); }
  bool IsHidden() const { return !Owner().IsActive(); }
  void SetHidden(bool isHidden) { Owner().SetActive(!isHidden); }

  void SetLevelStoneNumber(int number) {
    if (Number.View) Number.View->SetText(std::to_string(number));
  }
  void SetLevelStoneNumberMillennium(int number) {
    if (Millennium.View) Millennium.View->SetText(std::to_string(number / 1000) + "K");
  }
  void SetLevelStoneView(Data::StoneViewType type) { _levelStoneBackgroundView->SetStoneType(type); }

  void SetupComingSoonLevelView();
  void SetDisabled(const Common::CropLevelIndex& level);
  void SetOpen(int stars);
  /// Shows the old stars, then lights the new ones in turn.
  Task<> AnimateStars(int oldStars, int stars);

  void OnPointerDown(Engine::PointerEvent& event) override;
  void OnPointerUp(Engine::PointerEvent& event) override;
  void OnPointerClick(Engine::PointerEvent& event) override;
  void BeforeSpawn() override {}
  void AfterReturnToPool() override { _isComingSoonLevel = _isSelected = false; }

 protected:
  void OnCreated() override;

 private:
  enum class Look { Closed, Unplayed, Won };
  void Show(Look look);

  Engine::Link<LevelStoneBackgroundView> _levelStoneBackgroundView;
  Engine::Link<Engine::Node> _animationRoot, _closedLook, _unplayedLook;
  Engine::Link<Engine::Node> _textRoot, _starsRoot, _iconRoot, _harvestRoot;
  Engine::Link<Common::SpriteGroup> _spriteGroup;
  Engine::Link<Common::Audio> _clickAudio;
  bool _isOpenLevel = false, _isComingSoonLevel = false, _isSelected = false;
};

}  // namespace Features::Map::Views::LevelStone
