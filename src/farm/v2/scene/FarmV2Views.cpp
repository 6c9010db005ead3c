/*
 * Binds the views' fields to their keys and gives the view models their lookups. SetView checks a
 * view for duplicates, keeps its parts by id or type and returns a disposable that empties the
 * model again; lookups find something only in between. An unknown permanent area is an error,
 * whereas an unknown house place or collection gives null, which the caller has to test.
 */
#include "farm/v2/scene/FarmV2Views.h"

#include <set>

#include "engine/scene/LinkFields.h"
#include "engine/scene/VectorFields.h"

namespace Features::FarmV2 {

Task<> FarmV2ItemView::AnimateTransition(std::string transitionId, std::string targetId, CancellationToken token) {
  // Set before the wait, so the target already counts as the current stage during the transition.
  // If PlayOnce throws, the id stays but the loop isn't started. targetId is moved from here, so
  // the loop below has to use the member.
  _currentStageId = std::move(targetId);
  co_await PlayOnce(std::move(transitionId), token);
  PlayLooping(_currentStageId);
}

void FarmV2MapView::Describe(Fields<FarmV2MapView>& f) {
  // The key is separate from the member's name, so renaming the member must leave the string as it
  // is.
  f("_cameraBounds", &FarmV2MapView::CameraBounds);
  f("_permanentFarmRoot", &FarmV2MapView::PermanentFarmRoot);
  f("_houseAreaRoot", &FarmV2MapView::HouseAreaRoot);
}
void FarmV2PermanentFarmView::Describe(Fields<FarmV2PermanentFarmView>& f) {
  f("_areas", &FarmV2PermanentFarmView::Areas);
}
void FarmV2HouseAreaViewBase::Describe(Fields<FarmV2HouseAreaViewBase>& f) {
  f("_boundBoxPosition", &FarmV2HouseAreaViewBase::_boundBoxPosition);
  f("_boundBoxSize", &FarmV2HouseAreaViewBase::_boundBoxSize);
}
void FarmV2HouseAreaPlaceholderView::Describe(Fields<FarmV2HouseAreaPlaceholderView>& f) {
  // Brings in the bound box fields, which are private to the base and can't be named here.
  f.Base<FarmV2HouseAreaViewBase>();
  f("_placeholderId", &FarmV2HouseAreaPlaceholderView::PlaceholderId);
}
void FarmV2HouseAreaCollectionView::Describe(Fields<FarmV2HouseAreaCollectionView>& f) {
  f.Base<FarmV2HouseAreaViewBase>();
  f("_placeholders", &FarmV2HouseAreaCollectionView::Placeholders);
  f("_collectionType", &FarmV2HouseAreaCollectionView::CollectionType);
}
void FarmV2HouseAreaView::Describe(Fields<FarmV2HouseAreaView>& f) {
  f.Base<FarmV2HouseAreaViewBase>();
  f("_collections", &FarmV2HouseAreaView::Collections);
}

void FarmV2HouseAreaPlaceholderView::SetDecoItem(FarmV2HouseAreaItemView& item) {
  // Replaces the link only; an item set earlier is not removed here.
  _instantiatedItem = item;
  item.SetStageCompleted();
}

// ---- the permanent farm

Ref<IDisposable> FarmV2PermanentFarmViewModel::SetView(const AreaViews& permanentAreaViews) {
  std::set<int> ids;
  for (auto& area : permanentAreaViews) {
    // Checked before _areas is touched: ids 1, 2, 2 throw at the third and the former list stays.
    if (!ids.insert(area->Id()).second)
      throw ArgumentError("Two areas have the id " + std::to_string(area->Id()), "areas");
  }
  _areas = permanentAreaViews;
  // Clears whatever the model holds at that moment, so dispose an old result before setting the
  // next view.
  return std::make_shared<Disposable>([self = Self(this)] { self->_areas.clear(); });
}

FarmV2PermanentAreaView& FarmV2PermanentFarmViewModel::AreaOf(int areaId) const {
  auto found = std::ranges::find_if(_areas, [&](auto& area) { return area->Id() == areaId; });
  // Throwing here lets the callers use the reference without a test.
  if (found == _areas.end()) throw ArgumentError("There is no areaView with AreaId " + std::to_string(areaId), "id");
  return **found;
}

Farm::AimCameraRequest FarmV2PermanentFarmViewModel::GetAimRequest(int areaId, int upgradeId) const {
  constexpr float kDurationSec = 1;
  auto target = AreaOf(areaId).GetCameraAimTargetPerItem(upgradeId);
  // Move and resize take the same second, so they end together.
  return {{target.TargetPosition, kDurationSec}, {target.TargetSize, kDurationSec}};
}

Task<> FarmV2PermanentFarmViewModel::AnimateStageComplete(int areaId, int upgradeId, CancellationToken token) {
  // Not a coroutine: an unknown area throws at the call itself, not when the task is awaited.
  return AreaOf(areaId).AnimateStageComplete(upgradeId, std::move(token));
}

void FarmV2PermanentFarmViewModel::PlayIdleAnimation(int areaId, int upgradeId) {
  AreaOf(areaId).PlayIdleAnimation(upgradeId);
}

// ---- the house area

Ref<IDisposable> FarmV2HouseAreaViewModel::SetView(const FarmV2HouseAreaView& view) {
  // Both maps are filled aside and moved in at the end, so a duplicate leaves the model as it was.
  decltype(_collections) collections;
  decltype(_placeholders) placeholders;
  for (auto& collection : view.Collections) {
    if (!collections.emplace(collection->CollectionType, collection).second)
      throw ArgumentError("Two collections of the house area have one type.", "view");
    for (auto& place : collection->Placeholders) {
      // Ids are unique across the whole house: place 4 in two different collections throws too.
      if (!placeholders.emplace(place->PlaceholderId, place).second)
        throw ArgumentError("Two places have the id " + std::to_string(place->PlaceholderId), "view");
    }
  }
  _collections = std::move(collections);
  _placeholders = std::move(placeholders);
  return std::make_shared<Disposable>([self = Self(this)] {
    self->_collections.clear();
    self->_placeholders.clear();
  });
}

FarmV2HouseAreaPlaceholderView* FarmV2HouseAreaViewModel::GetPlaceholderById(int id) const {
  auto found = _placeholders.find(id);
  // Null for an unknown id; Fill then logs a warning and skips the decoration.
  return found == _placeholders.end() ? nullptr : found->second.Get();
}

FarmV2HouseAreaCollectionView* FarmV2HouseAreaViewModel::GetCollectionByType(
    FarmV2DecoCollectionType collectionType) const {
  auto found = _collections.find(collectionType);
  return found == _collections.end() ? nullptr : found->second.Get();
}

}  // namespace Features::FarmV2
