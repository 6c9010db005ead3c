#pragma once
#include "assets/pools/PoolStrategies.h"
#include "assets/provider/ViewTemplate.h"
#include "base/Task.h"
#include "engine/input/Pointer.h"

namespace Engine {
class BoxCollider;
class Camera;
class CanvasGroup;
class Sprite;
class SortingGroup;
}  // namespace Engine
namespace Common {
class CanvasSpriteRenderer;
}

namespace Features::Playfield::Views {
class BaseCardShinyView;
class CardFlashFadeView;

/// A card as it is seen: front, back and shadow, how it turns, shakes and fades. Taken from a pool.
///
/// Its angle is a triple in radians: (0, 0, 0) lies flat and face up, y = -pi is face down. The card itself looks which
/// side the camera sees.
class CardView : public Engine::Component, public Engine::IPointerDown, public Common::IPrefabPoolCallbacks {
 public:
  struct AnimConfig {  // seconds and alphas
    static constexpr float DurationOpenCard = 0.3f, OpenCardHalfDuration = 0.15f, CardFadeDuration = 0.5f,
                           ShadowFadeDuration = 1;
    static constexpr float VisibleAlpha = 1, SemiVisibleAlpha = 0.5f, RopesSemiVisibleAlpha = 0.45f, InvisibleAlpha = 0;
  };

  std::function<void()> OnClick;  ///< a press, at once

  Engine::SortingGroup& SortingGroup() const { return *_sortingGroup; }
  Engine::CanvasGroup& CanvasGroup() const { return *_cardCanvasGroup; }
  Engine::Node& RootZ() const { return *_rootZ; }    ///< spins in the plane of the table
  Engine::Node& RootXY() const { return *_rootXY; }  ///< tilts and turns over
  Engine::Node& RopePinPivotTransform() const { return *_ropePinPivotTransform; }
  Common::CanvasSpriteRenderer& CardFrontImage() const { return *_cardFrontImage; }
  BaseCardShinyView& Shiny() const { return *_baseCardShinyView; }
  CardFlashFadeView& Flash() const { return *_cardFlashFadeView; }

  void SetInteractive(bool isInteractive);
  void SetSize(Engine::vec2 size);
  void SetCamera(Engine::Link<Engine::Camera> camera) { _cam = camera; }
  void SetCreationIndex(int index);  ///< names its nodes

  // Sides. Where a sprite is none, nothing is shown.
  void SetWholeFrontImage(const Engine::Sprite& front);
  void SetClearClassicFrontImage(const Engine::Sprite& general);
  void SetClassicFrontImage(const Engine::Sprite& general, const Engine::Sprite& rank, const Engine::Sprite& smallRank,
                            const Engine::Sprite& suit);
  void SetColorCardFrontImage(const Engine::Sprite& general, const Engine::Sprite& firstSuit,
                              const Engine::Sprite& secondSuit);
  /// What its front is made of now, the lowest first.
  std::vector<const Common::CanvasSpriteRenderer*> FrontPictures() const;
  void SetBackImage(const Engine::Sprite& back);
  void SetCardFrontOrBack(bool showFront);

  // The code that turns the roots keeps the angle in step.
  Engine::vec3 VirtualRealAngle() const { return _virtualRealAngle; }
  void UpdateRealAngle(Engine::vec3 angle) { _virtualRealAngle = angle; }
  void UpdateRealAngleXY(Engine::vec3 angle) { _virtualRealAngle = {angle.x, angle.y, _virtualRealAngle.z}; }
  void UpdateRealAngleZ(Engine::vec3 angle) { _virtualRealAngle.z = angle.z; }

  // Cancelled, these stop where they are. They don't wait for each other: see CardAnimationType.
  Task<> ShowFrontAsync(CancellationToken token, float duration, float delay);
  Task<> ShowBackAsync(CancellationToken token, float duration);
  Task<> ShakeCard(float duration, CancellationToken token);  ///< says that this card could have been played
  Task<> ShakeUnplayableCard(CancellationToken token);        ///< says that this card can't be played now
  Task<> ZoomInOutLilyCard(CancellationToken token, float duration);
  Task<> HideCardAsync(CancellationToken token, float duration);  ///< cancelled, it is gone at once
  void Settle();                                                  ///< it has just landed: a little squash, by itself
  /// These two run by themselves; the newest wins.
  void SetVisible(float duration);
  void SetSemiVisible(float cardAlpha, float shadowAlpha);
  /// For those who show and hide the card: a new change begins. The answer tells whether it is still the newest one.
  std::function<bool()> NextVisibility();

  /// Where something that a card carries is fixed. It goes when the card returns to its pool.
  enum class Place { Front, Back, Group, Card };
  template <class T>
  T& AddOn(const Common::ViewTemplate<T>& view, Place place) {
    auto& made = view.MakeUnder(NodeOf(place));
    if constexpr (std::is_same_v<T, Engine::Node>) {
      _objectsToDeleteAfterReturnToPool.emplace_back(made);
    } else {
      _objectsToDeleteAfterReturnToPool.emplace_back(made.Owner());
    }
    return made;
  }
  // Hides it until the card is next taken from the pool.
  void HideShadow() { _cardShadow->SetActive(false); }
  /// Grows by so much beyond the card's own shadow, for a frame around the card.
  void GrowShadow(Engine::vec2 growth);

  void OnPointerDown(Engine::PointerEvent&) override;
  void BeforeSpawn() override;
  void AfterReturnToPool() override;
  static void Describe(Fields<CardView>& f);

 protected:
  void OnCreated() override;
  void OnLateUpdate() override;
  void OnDestroyed() override { OnClick = nullptr; }

 private:
  Engine::Node& NodeOf(Place place) const;
  Task<> TurnOver(CancellationToken token, float y, float duration);
  void Fade(float cardAlpha, float cardSeconds, float shadowAlpha, float shadowSeconds);

  Engine::Link<Engine::SortingGroup> _sortingGroup;
  Engine::Link<Engine::BoxCollider> _boxCollider2D;
  Engine::Link<Engine::Node> _rootZ, _rootXY, _cardBack, _cardFront, _cardShadow, _ropePinPivotTransform;
  Engine::Link<Engine::Node> _classicCardFrontComposite, _colorCardFrontComposite;
  Engine::Link<Common::CanvasSpriteRenderer> _cardBackImage, _cardFrontImage, _cardSmallRankImage, _cardLargeRankImage,
      _cardSuitImage, _colorCardFirstSuit, _colorCardSecondSuit;
  Engine::Link<Engine::CanvasGroup> _cardCanvasGroup, _shadowCanvasGroup;
  Engine::Link<CardFlashFadeView> _cardFlashFadeView;
  Engine::Link<BaseCardShinyView> _baseCardShinyView;

  Engine::vec3 _virtualRealAngle{0};
  Engine::Link<Engine::Camera> _cam;  // none: it keeps the side that it shows
  bool _showFront = true;
  Engine::vec3 _rootXYforward{0}, _rootXYposition{0};  // when it last looked
  Engine::vec2 _shadowGrowth{0};
  CancellationSource _fade;
  int _visibility = 0;  // counts its changes
  std::vector<Engine::Link<Engine::Node>> _objectsToDeleteAfterReturnToPool;
};

}  // namespace Features::Playfield::Views
