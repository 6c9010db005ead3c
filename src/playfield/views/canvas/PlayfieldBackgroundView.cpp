#include "playfield/views/canvas/PlayfieldBackgroundView.h"

#include "common/scene/ScreenRatio.h"
#include "engine/ui/Fitters.h"
#include "engine/ui/Image.h"

namespace Features::Playfield::Views {

void PlayfieldBackgroundView::Describe(Fields<PlayfieldBackgroundView>& f) {
  f("_backgroundRectTransform", &PlayfieldBackgroundView::_backgroundRectTransform);
  f("_backgroundImage", &PlayfieldBackgroundView::_backgroundImage).On("_backgroundRectTransform");
  f("_aspectRatioFitter", &PlayfieldBackgroundView::_aspectRatioFitter).On("_backgroundRectTransform");
}

void PlayfieldBackgroundView::UpdateBackground(const Engine::Sprite& sprite) {
  _backgroundImage->Owner().SetActive(true);
  _backgroundImage->SetEnabled(true);
  _backgroundImage->SetPicture(sprite);
  _aspectRatioFitter->SetAspectRatio(sprite.Size().x / sprite.Size().y);
}

/// Counts on wide screens, whose upper and lower edges are cut off.
static float OffsetOf(int map, int image) {
  struct Row {
    int Map, Image;  // -1: any
    float Y;
  };
  static constexpr Row kRows[] = {{0, 0, -80},   {0, 1, -170},  {0, 2, -230},  {0, 3, -60}, {1, 0, -120},  {1, 1, -50},
                                  {2, -1, -280}, {3, -1, -180}, {4, -1, -100}, {8, -1, 10}, {9, -1, -180}, {10, -1, 10},
                                  {11, -1, 10},  {12, -1, 10},  {13, -1, 10},  {14, -1, 10}};
  for (auto& row : kRows) {
    if (row.Map == map && (row.Image == image || row.Image == -1)) return row.Y;
  }
  return 0;
}

void PlayfieldBackgroundView::SetupBackgroundLayout(int backgroundMapIndex, int backgroundImageIndex,
                                                    bool isLadderEnabled, bool isMasterLeagueBackground) {
  constexpr float kLifted = 256;
  float y = isLadderEnabled || isMasterLeagueBackground ? kLifted : 0;
  if (!isLadderEnabled && Common::CanvasExtension::IsWideScreenRatio(Common::CanvasExtension::GetSurfaceRatio())) {
    y += OffsetOf(backgroundMapIndex, backgroundImageIndex);
  }
  _backgroundRectTransform->SetPosition({0, y, 0});
}

}  // namespace Features::Playfield::Views
