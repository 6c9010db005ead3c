#pragma once
#include "presentation/animation/AnimationAdapter.h"

namespace Features::Farm {

/// A friend beside a popup, who comes in and then idles.
class FarmPopupFigureView : public Engine::Component {
 public:
  Task<> Play();
  static void Describe(Fields<FarmPopupFigureView>& f);

 private:
  Engine::Link<Common::AnimationAdapter> _animation;
};

/// The friends of a chapter's reward; each chapter has its own company.
class ChapterRewardPopupSpineView : public Engine::Component {
 public:
  /// A chapter beyond the list begins the list anew.
  void Show(int chapterId);
  static void Describe(Fields<ChapterRewardPopupSpineView>& f);

 private:
  std::vector<Engine::Link<FarmPopupFigureView>> _figures;
  std::vector<int> _popupConfig;  // for each chapter, a bit for each of the figures
};

}  // namespace Features::Farm
