#pragma once
#include "engine/graphics/SpriteRenderer.h"
#include "engine/input/Pointer.h"
#include "engine/motion/Animator.h"
#include "engine/text/Text.h"
#include "farm/crop-master/rules/CropMasterData.h"
#include "map/scene/api/MapQuestions.h"

namespace Features::CropMaster {

/// The crate that stands at the end of its crop.
class CrateOnMapView : public Engine::Component, public Engine::IPointerClick {
 public:
  Event<> OnClick;

  void SetCrateType(CrateType crate);
  int Stars() const { return _stars; }
  void SetStars(int stars);
  void SetStarsVisible(bool isVisible) { _starsContainer->SetActive(isVisible); }
  /// It glows when all levels of the crop are won.
  void SetCompleted(bool isCompleted);
  void PlayClickAnimation() { _animator->SetTrigger("CrateClick"); }

  void OnPointerClick(Engine::PointerEvent&) override;
  static void Describe(Fields<CrateOnMapView>& f);

 private:
  Engine::Link<Engine::Animator> _animator;
  Engine::Link<Engine::Node> _raysContainer, _starsContainer;
  Engine::Link<Engine::SpriteRenderer> _base;
  std::vector<Engine::Sprite> _bases;  // by CrateType, without the perfect one
  Engine::Link<Engine::Text> _starsCountText;
  int _stars = 0;
};

/// The crate of the map that is shown, for those who don't know whether it has one.
class CrateOnMapViewModel : public Object, public Map::ICrateOnMapView {
 public:
  CrateOnMapView* View() const { return _view.Get(); }  ///< none: the crate stands on another map
  int LevelPlacement() const override { return _view && _view->Owner().IsActive() ? _levelPlacement : 0; }
  Engine::vec2 Position() const { return _view ? Engine::vec2(_view->Owner().Position()) : Engine::vec2(0); }

  void Place(CrateOnMapView& view, Engine::vec2 position, int levelPlacement);
  // Nothing happens without a crate.
  void SetVisible(bool isVisible);
  void SetCrateType(CrateType crate) const;
  void SetStars(int stars) const;

 private:
  Engine::Link<CrateOnMapView> _view;
  int _levelPlacement = 0;
};

}  // namespace Features::CropMaster
