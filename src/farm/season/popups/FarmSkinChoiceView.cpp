/*
 * Lets one skin at a time look selected. The window finds its items by skin id and remembers the
 * active one, so that the next choice can switch it off.
 */
#include "farm/season/popups/FarmSkinChoiceView.h"

#include "common/animation/AnimatorTasks.h"
#include "engine/motion/Animator.h"
#include "engine/scene/LinkFields.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"

namespace Features::Farm {

void FarmSkinChoiceItemView::Describe(Fields<FarmSkinChoiceItemView>& f) {
  f("_id", &FarmSkinChoiceItemView::_id);
  f("_icon", &FarmSkinChoiceItemView::_icon);
  f("_animator", &FarmSkinChoiceItemView::_animator);
  f("_button", &FarmSkinChoiceItemView::_button);
}

void FarmSkinChoiceItemView::SetIcon(const Engine::Sprite& sprite) {
  _icon->SetPicture(sprite);
  _icon->SetNativeSize();
}

void FarmSkinChoiceItemView::PlaySelection(bool isOn) {
  // Not waited for, so the caller goes on at once; the animation is tied to the item's own
  // lifetime.
  TriggerAsync(_animator, isOn ? "SelectionOn" : "SelectionOff", Destroyed(), Common::Sample::Now).Forget();
}

void FarmSkinChoiceView::Describe(Fields<FarmSkinChoiceView>& f) {
  f.Base<UIWindow>();
  f("_items", &FarmSkinChoiceView::_items);
  f("_button", &FarmSkinChoiceView::_button);
}

FarmSkinChoiceItemView* FarmSkinChoiceView::GetItem(int skinId) const {
  // With duplicate ids the first item in the list wins.
  auto found = std::ranges::find_if(_items, [&](auto& item) { return item->Id() == skinId; });
  return found == _items.end() ? nullptr : found->Get();
}

void FarmSkinChoiceView::ChangeToggleTo(int skinId) {
  // Going from skin 1 to skin 2 plays "SelectionOff" on the first and "SelectionOn" on the second.
  // The first choice has nothing to switch off, and an id without an item leaves none active.
  if (_activeItem) _activeItem->PlaySelection(false);
  _activeItem = GetItem(skinId);
  if (_activeItem) _activeItem->PlaySelection(true);
}

}  // namespace Features::Farm
