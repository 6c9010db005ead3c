#pragma once
#include "engine/ui/CanvasScaler.h"

namespace Features::Playfield::Views {

/// Fits the board to the shape of the screen, and places stack, tray and undo at its lower edge. On the node of the
/// PlayfieldCanvas.
class PlayfieldCanvasScaler : public Engine::Component {
 public:
  void SetLocationPositions(float scaleFactor, float displayRatio);
  static void Describe(Fields<PlayfieldCanvasScaler>& f);

 protected:
  void OnCreated() override { Fit(); }
  void OnUpdate() override { Fit(); }

 private:
  void Fit();
  void FitCamera();

  float _baseBottomElementsPosition = -600;
  Engine::vec3 _trayPositionAnchoredToBottomElements{120, 70, 0}, _undoPositionAnchoredToBottomElements{480, -17, 0};
  float _aspect = 0;  // when it last fitted
};

/// A canvas scaler that leaves bands free at the top and the bottom of the screen.
class AnchoredCanvasScaler : public Engine::CanvasScaler {
 public:
  static void Describe(Fields<AnchoredCanvasScaler>& f);

 protected:
  Engine::vec2 Room() const override;

 private:
  float _topOffset = 0, _bottomOffset = 0;  // pixels
};

}  // namespace Features::Playfield::Views
