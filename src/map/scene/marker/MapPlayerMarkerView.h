#pragma once
#include "engine/graphics/SpriteRenderer.h"
#include "engine/input/Pointer.h"
#include "engine/input/Touch.h"
#include "engine/motion/Animator.h"

namespace Features::Map::Views {

/// The figure that stands for the player on a map or a board: a plain one, or a frame with the player's picture.
class PlayerMarkerViewBase : public Engine::Component {
 public:
  static void Describe(Fields<PlayerMarkerViewBase>& f);
  /// None: the plain marker.
  void SetFacebookPicture(const Ref<Engine::Texture>& picture);

 private:
  Engine::Link<Engine::Node> _basePlayerMarker, _facebookPlayerMarker;
  Engine::Link<Engine::SpriteRenderer> _facebookPicture;
};

class MapPlayerMarkerView : public PlayerMarkerViewBase, public Engine::IPointerClick {
 public:
  static void Describe(Fields<MapPlayerMarkerView>& f);

  Event<> OnClick;
  /// The player's level lies on another map.
  bool IsOutOfMap = false;
  /// The nodes that a lucky wheel's animation moves, each below the one before.
  Engine::Link<Engine::Node> RootPositioningTransform, AnimationTransformParent, AnimationTransform;

  void SetupBackground(bool hasGoldenTicket);
  // The hovering.
  void StopAnimation() { _animator->SetTrigger("stop"); }
  void ContinueAnimation() { _animator->SetTrigger("marker_hover"); }
  // On the masters league's badge the marker is small and takes no taps.
  void SwitchBadgeStateToMasterLeagues();
  Task<> SwitchMasterLeagueBadgeAsync(bool gotoMasterLeagues, CancellationToken token);

  void OnPointerClick(Engine::PointerEvent&) override { OnClick(); }

 private:
  Engine::Link<Engine::Animator> _animator;
  Engine::Link<Engine::BoxCollider> _clickCollider;
  Engine::Link<Engine::SpriteRenderer> _background, _facebookBackground;
  Engine::Sprite _defaultBackgroundSprite, _goldenBackgroundSprite, _defaultFacebookBackgroundSprite,
      _goldenFacebookBackgroundSprite;
};

}  // namespace Features::Map::Views
