#pragma once
#include "base/Disposables.h"
#include "base/Event.h"
#include "tutorials/core/LabelPlace.h"

namespace Common::Tutorial {

/// Finds the places of all labels on the lessons' canvas, and of the arrows that lead from them: beside what the lesson
/// shows, and where they cover nothing that the player needs to see. Lessons give no places of their own. Seams are
/// laid around what is shown.
class TutorialLabels : public Engine::Component {
 public:
  using Areas = std::function<std::vector<InSight>()>;
  /// Until the result is disposed, labels leave these areas of the screen in sight too.
  [[nodiscard]] Ref<IDisposable> KeepInSight(Areas areas);
  std::vector<InSight> KeptInSight() const { return _kept ? _kept() : std::vector<InSight>(); }

  static void Describe(Fields<TutorialLabels>&) {}

 protected:
  void OnEnabled() override;
  void OnUpdate() override;
  void OnDisabled() override { _resized.Dispose(); }

 private:
  Areas _kept;
  std::vector<Engine::Rect> _placedFor;  // what was shown then, and the sizes of the labels
  int _unsettledFrames = 0;              // layouts and cameras follow a new size of the window one after the other
  Subscription _resized;
};

}  // namespace Common::Tutorial
