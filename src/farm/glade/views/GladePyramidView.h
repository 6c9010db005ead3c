#pragma once
#include "assets/provider/ViewTemplate.h"
#include "farm/glade/api/GladeLayout.h"
#include "farm/glade/views/GladeChallengeView.h"

namespace Features::GoldenGlade {

/// A tier of the pyramid below the top, with the gift for its levels.
class GladeRowView : public Engine::Component {
 public:
  /// Side by side, from left to right.
  std::vector<Engine::Link<GladeChallengeView>> MakeChallenges(const Common::ViewTemplate<GladeChallengeView>& slot,
                                                               int count);
  /// A tick takes the gift's place.
  void SetCompleted(bool isCompleted);
  static void Describe(Fields<GladeRowView>& f);

 private:
  Engine::Link<Engine::Node> _challengesInRow, _gift, _tick;
  float _spacing = 244;
};

/// The pyramid of one crop with its golden chest. Rows are counted from 0, at the bottom.
class GladePyramidView : public Engine::Component {
 public:
  /// Once, before all else.
  void MakeChallenges(const Common::ViewTemplate<GladeChallengeView>& slot);
  /// Row by row from the bottom, each from left to right; the last one is the golden slot.
  const std::vector<Engine::Link<GladeChallengeView>>& Challenges() const { return _challenges; }
  GladeGoldenChallengeView& GoldenChallenge() const { return *_goldenChallenge; }
  /// The slot of a level of its crop. The secret glade's level has the golden one.
  GladeChallengeView& Challenge(int levelIndex) const;

  int CropIndex() const { return _cropIndex; }
  /// The secret glade has a lower pyramid, without rows.
  void SetCrop(int cropIndex);
  void SetFruit(const Engine::Sprite& fruit);
  /// The rows below it are ticked off.
  void SetActiveRow(int rowIndex);
  /// The crop's trophy takes the chest's place.
  void SetGladeChestProgressStatus(bool isGladeFinished);

  /// The pyramid lies flat, before it rises.
  void PlayPyramidStaticAnimation();
  Task<> PlayShowPyramidAnimation(int activeRowIndex, CancellationToken token);
  void PlayHidePyramidAnimation();
  /// The rings move up from the row below. This row is the active one afterwards.
  Task<> PlaySwitchRowAnimation(int rowIndex, CancellationToken token);

  void PlayIdleChestAnimation();
  /// The arrow points eagerly: one level is left.
  void PlayIdleArrowAnimation();
  Task<> PlayMoveChestArrowAnimation(CancellationToken token);
  /// The chest comes to the middle, before a dark background, and opens.
  void PlayOpenChestAnimation();
  Task<> HidePyramidRewardBackground(CancellationToken token);
  void PlayShowGladeCompleteAnimation();

  static void Describe(Fields<GladePyramidView>& f);

 private:
  /// Where a part stands on the pyramid of the secret glade, and on all others.
  struct Places {
    Engine::Link<Engine::Node> Moved, Default, Secret;
    static void Describe(Fields<Places>& f);
  };

  bool IsSecret() const { return _cropIndex == 0; }
  int RowNumber(int rowIndex) const { return IsSecret() ? MaxRowsInPyramid : rowIndex + 1; }

  std::vector<Engine::Link<GladeRowView>> _rowsInPyramid;
  Engine::Link<GladeGoldenChallengeView> _goldenChallenge;
  std::vector<Engine::Link<GladeChallengeView>> _challenges;
  std::vector<Engine::Link<Engine::Node>> _hiddenInSecret, _shownInSecret;
  std::vector<Places> _places;
  std::vector<Engine::Link<Engine::SpriteRenderer>> _fruitIcons;  // each is fitted into its parent
  Engine::Link<Engine::Animator> _pyramidAnimator, _chestAnimator, _gladeCompletedAnimator, _gladeBackgroundAnimator;
  int _cropIndex = -1;
};

}  // namespace Features::GoldenGlade
