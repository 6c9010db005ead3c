#pragma once
#include "presentation/farm/world/FarmItemView.h"
#include "presentation/graphics/BoundBox.h"

namespace Features::Farm {

/// A part of a farm. It is empty in the farm's template: FarmAreaSpawnViewController builds its items.
class FarmAreaViewBase : public Engine::Component, public Common::IBoundBoxView {
 public:
  using Items = std::vector<Engine::Link<FarmItemView>>;
  static constexpr int kWholeArea = -1;  ///< in place of an item's id

  int Id() const { return _id; }
  Engine::vec2 BoundBoxSize() const override { return _boundBoxSize; }
  Engine::vec3 BoundBoxWorldPosition() const override { return Owner().WorldPosition() + _boundBoxPosition; }

  bool AreAllInstantiated() const { return _areAllInstantiated; }
  Task<> WaitForItems(CancellationToken token) const;
  const Items& FarmItemViews() const { return _items; }
  /// The area is built from then on.
  void SetItems(Items items);
  // None when the area has no such item.
  FarmItemView* GetItem(std::string_view itemId) const;
  virtual FarmItemView* GetItem(int itemId) const { return GetItem(std::to_string(itemId)); }

  virtual void SetInitialState() = 0;
  virtual Task<> AnimateStageComplete(int stageId, CancellationToken token) = 0;
  virtual void SetStageCompleted(int stageId) = 0;
  virtual void SetAllStagesCompleted() = 0;

  FarmCameraAimTarget GetCameraAimTarget() const { return {BoundBoxWorldPosition(), _boundBoxSize.y}; }
  virtual FarmCameraAimTarget GetCameraAimTargetPerItem(int itemId) const;

  static void Describe(Fields<FarmAreaViewBase>& f);

 private:
  int _id = 0;
  Engine::vec3 _boundBoxPosition{0};
  Engine::vec2 _boundBoxSize{0};

  Items _items;
  bool _areAllInstantiated = false;
};

using FarmAreas = std::vector<Engine::Link<FarmAreaViewBase>>;

}  // namespace Features::Farm
