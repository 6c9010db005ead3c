/*
 * Keeps the items that the spawner hands to an area and looks them up by id. SetItems is the
 * signal that building is over, and WaitForItems waits for it.
 */
#include "presentation/farm/world/FarmAreaViewBase.h"

#include "base/FrameLoop.h"
#include "engine/scene/VectorFields.h"

namespace Features::Farm {

void FarmAreaViewBase::Describe(Fields<FarmAreaViewBase>& f) {
  f("_id", &FarmAreaViewBase::_id);
  f("_boundBoxPosition", &FarmAreaViewBase::_boundBoxPosition);
  f("_boundBoxSize", &FarmAreaViewBase::_boundBoxSize);
}

Task<> FarmAreaViewBase::WaitForItems(CancellationToken token) const {
  // The area's destruction ends the wait as well as the token does.
  return WaitUntil([self = Self(this)] { return self->_areAllInstantiated; },
                   GetLinkedToken(std::move(token), Destroyed()));
}

void FarmAreaViewBase::SetItems(Items items) {
  _items = std::move(items);
  _areAllInstantiated = true;
}

FarmItemView* FarmAreaViewBase::GetItem(std::string_view itemId) const {
  // Skips links whose item is gone.
  auto found = std::ranges::find_if(_items, [&](auto& item) { return item && item->ItemId() == itemId; });
  return found == _items.end() ? nullptr : found->Get();
}

FarmCameraAimTarget FarmAreaViewBase::GetCameraAimTargetPerItem(int itemId) const {
  auto* item = GetItem(itemId);
  // Falls back to the whole area when no item has the id, or when the item has no target of its
  // own.
  return (item ? item->CameraAimTarget() : std::nullopt).value_or(GetCameraAimTarget());
}

}  // namespace Features::Farm
