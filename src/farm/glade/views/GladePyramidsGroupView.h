#pragma once
#include "farm/glade/views/GladePyramidView.h"

namespace Features::GoldenGlade {

/// The glade's world: the wood, which stays in sight, and three pyramids that take turns as the pages go by. While the
/// glade is shown, the container gives this and GladeCanvas to the classes that take them.
class GladePyramidsGroupView : public Engine::Component {
 public:
  Event<const Common::CropGladeIndex&> OnChallengeClicked;
  /// A page was turned, and a pyramid has got another crop.
  Event<> PyramidChanged;

  void MakePyramids(const Common::ViewTemplate<GladePyramidView>& pyramid,
                    const Common::ViewTemplate<GladeChallengeView>& slot);
  /// -1: the left one, 0: the one in sight, 1: the right one.
  GladePyramidView& GetPyramidView(int direction) const { return *_pyramidsGroup.at(size_t(direction + 1)); }
  /// The neighbour on that side becomes the one in sight, and the pyramid that is left behind its far neighbour.
  void Rotate(int direction);

  /// Makes the camera show a whole pyramid, and the wood fill its view.
  void FitCamera(Engine::Camera& camera);
  void MoveCamera(Engine::Camera& camera, float x);

  void PlayBackgroundShowAnimation();
  void PlayBackgroundHideAnimation();
  static void Describe(Fields<GladePyramidsGroupView>& f);

 private:
  Engine::Link<Engine::Node> _pyramids;              // as large as what has to be seen of a page
  std::vector<Engine::Link<Engine::Node>> _scenery;  // each as large as the wood's picture
  Engine::Link<Engine::Animator> _pyramidGroupAnimator;
  std::vector<Engine::Link<GladePyramidView>> _pyramidsGroup;  // from left to right
  std::vector<Subscription> _taps;
};

}  // namespace Features::GoldenGlade
