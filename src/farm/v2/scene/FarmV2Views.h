#pragma once
#include "farm/v2/network/FarmV2Records.h"
#include "presentation/farm/world/FarmCameraViewModel.h"
#include "presentation/farm/world/FarmChapterAreaView.h"

// The second farm's world. Its areas, items and camera are those of any farm.

namespace Features::FarmV2 {

/// Apart from that of the seasonal farm, which keeps its own aims.
class FarmV2CameraViewModel : public Farm::FarmCameraViewModel {};

/// After a transition the next stage just begins to play.
class FarmV2ItemView : public Farm::FarmItemView {
 public:
  Task<> AnimateTransition(std::string transitionId, std::string targetId, CancellationToken token) override;
  static void Describe(Fields<FarmV2ItemView>& f) { f.Base<FarmItemView>(); }
};

/// A permanent area: stage u is the look after its upgrade u.
class FarmV2PermanentAreaView : public Farm::FarmChapterAreaView {
 public:
  static void Describe(Fields<FarmV2PermanentAreaView>& f) { f.Base<FarmChapterAreaView>(); }
};

/// For a season's chapter on the second farm, which has no place there yet.
class FarmV2ChapterView : public Farm::FarmChapterAreaView {
 public:
  static void Describe(Fields<FarmV2ChapterView>& f) { f.Base<FarmChapterAreaView>(); }
};

class FarmV2MapView : public Engine::Component {
 public:
  Engine::Link<Engine::Node> CameraBounds, PermanentFarmRoot, HouseAreaRoot;
  static void Describe(Fields<FarmV2MapView>& f);
};

class FarmV2PermanentFarmView : public Engine::Component {
 public:
  std::vector<Engine::Link<FarmV2PermanentAreaView>> Areas;
  static void Describe(Fields<FarmV2PermanentFarmView>& f);
};

// ---- around the house

class FarmV2HouseAreaItemView : public FarmV2ItemView {
 public:
  static constexpr auto InitialAnimationName = "stage_0", TransitionAnimationName = "stage_0-1",
                        FinalAnimationName = "stage_1";
  void SetStageCompleted() { SetItemAnimation(FinalAnimationName); }
  static void Describe(Fields<FarmV2HouseAreaItemView>& f) { f.Base<FarmV2ItemView>(); }
};

class FarmV2HouseAreaViewBase : public Engine::Component, public Common::IBoundBoxView {
 public:
  Engine::vec2 BoundBoxSize() const override { return _boundBoxSize; }
  Engine::vec3 BoundBoxWorldPosition() const override { return Owner().WorldPosition() + _boundBoxPosition; }
  Farm::FarmCameraAimTarget GetCameraAimTarget() const { return {BoundBoxWorldPosition(), _boundBoxSize.y}; }
  static void Describe(Fields<FarmV2HouseAreaViewBase>& f);

 private:
  Engine::vec3 _boundBoxPosition{0};
  Engine::vec2 _boundBoxSize{0};
};

/// The place of one decoration.
class FarmV2HouseAreaPlaceholderView : public FarmV2HouseAreaViewBase {
 public:
  int PlaceholderId = 0;
  /// Shows it finished.
  void SetDecoItem(FarmV2HouseAreaItemView& item);
  static void Describe(Fields<FarmV2HouseAreaPlaceholderView>& f);

 private:
  Engine::Link<FarmV2HouseAreaItemView> _instantiatedItem;
};

class FarmV2HouseAreaCollectionView : public FarmV2HouseAreaViewBase {
 public:
  std::vector<Engine::Link<FarmV2HouseAreaPlaceholderView>> Placeholders;
  FarmV2DecoCollectionType CollectionType{};
  static void Describe(Fields<FarmV2HouseAreaCollectionView>& f);
};

class FarmV2HouseAreaView : public FarmV2HouseAreaViewBase {
 public:
  std::vector<Engine::Link<FarmV2HouseAreaCollectionView>> Collections;
  static void Describe(Fields<FarmV2HouseAreaView>& f);
};

// ---- for the controllers and states. Each view stays set until the result is disposed.

class FarmV2PermanentFarmViewModel : public Object {
 public:
  using AreaViews = std::vector<Engine::Link<FarmV2PermanentAreaView>>;

  const AreaViews& Areas() const { return _areas; }
  /// Fails when two areas have one id.
  Ref<IDisposable> SetView(const AreaViews& permanentAreaViews);

  // Each fails for an area that isn't there.
  /// FarmAreaViewBase::kWholeArea in place of an upgrade stands for the whole area.
  Farm::AimCameraRequest GetAimRequest(int areaId, int upgradeId) const;
  Task<> AnimateStageComplete(int areaId, int upgradeId, CancellationToken token);
  void PlayIdleAnimation(int areaId, int upgradeId);

 private:
  FarmV2PermanentAreaView& AreaOf(int areaId) const;
  AreaViews _areas;
};

class FarmV2HouseAreaViewModel : public Object {
 public:
  /// Fails when two collections have one type or two places one id.
  Ref<IDisposable> SetView(const FarmV2HouseAreaView& view);
  FarmV2HouseAreaPlaceholderView* GetPlaceholderById(int id) const;
  FarmV2HouseAreaCollectionView* GetCollectionByType(FarmV2DecoCollectionType collectionType) const;

 private:
  std::map<FarmV2DecoCollectionType, Engine::Link<FarmV2HouseAreaCollectionView>> _collections;
  std::map<int, Engine::Link<FarmV2HouseAreaPlaceholderView>> _placeholders;
};

}  // namespace Features::FarmV2
