#pragma once
#include "common/scene/ViewWithButtons.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"

namespace Features::Map::Views {

/// A pointer at the screen's edge towards the player's marker.
class MapOutOfScreenPlayerMarkerView : public Engine::Component {
 public:
  static void Describe(Fields<MapOutOfScreenPlayerMarkerView>& f);

  Engine::Link<Engine::Button> Button;
  Engine::Link<Engine::Node> RootTransform;  ///< badges move it out of their way

  /// Fades in or out, and takes taps only while it is shown.
  void SetShown(bool isShown);
  void SetupBackground(bool hasGoldenTicket);
  /// None: the plain figure.
  void SetFacebookPicture(const Ref<Engine::Texture>& picture);

 private:
  Engine::Link<Engine::Image> _markerImage;
  Engine::Link<Engine::RawImage> _pictureImage;
  Engine::Sprite _defaultBackgroundSprite, _goldenBackgroundSprite;
  bool _isShown = false;
};

class MapOutOfScreenPlayerMarkerContainerView : public Common::ViewWithButtons {
 public:
  enum class Side { None, Left, Right };
  static void Describe(Fields<MapOutOfScreenPlayerMarkerContainerView>& f);

  Event<> OnPlayerMarkerClick;
  Engine::Link<MapOutOfScreenPlayerMarkerView> Left, Right;

  /// Where the player's marker has left the screen.
  void SetPlayerMarkerView(Side side);
  void SetPlayerMarkerViewsBackgrounds(bool hasGoldenTicket);
  void SetFacebookPicture(const Ref<Engine::Texture>& picture);

 protected:
  void OnCreated() override;

 private:
};

}  // namespace Features::Map::Views
