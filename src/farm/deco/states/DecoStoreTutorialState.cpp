/*
 * Plays the due lessons one by one, then offers the cheapest item on sale if the player can pay
 * for it, and otherwise goes back.
 */
#include "farm/deco/states/DecoStoreTutorialState.h"

#include "farm/deco/states/DecoStoreRootStateImplementation.h"
#include "tutorials/core/RunLesson.h"

namespace Features::Deco {

Task<> DecoStoreTutorialState::OnInitialize(CancellationToken) {
  _lessons = {Children().Create(_use.FirstOpen), Children().Create(_use.StarterPack),
              Children().Create(_use.BuyFirstItem)};
  return {};
}

// Takes the lesson out of the list, so none runs twice in a visit and the loop below must end. The
// others are asked again each time, after the lesson before them is over.
Ref<DecoStoreLesson> DecoStoreTutorialState::NextLesson() {
  auto due = std::ranges::find_if(_lessons, [](auto& lesson) { return lesson->IsEnabledTutorial(); });
  if (due == _lessons.end()) return nullptr;
  auto lesson = *due;
  _lessons.erase(due);
  return lesson;
}

Task<StackInstruction> DecoStoreTutorialState::RunningForResult(CancellationToken token) {
  token = GetCancellationToken(token);
  while (auto lesson = NextLesson()) co_await Common::Tutorial::RunLesson(lesson, _use.Popup, token);
  if (_use.Tutorials->IsDecoStorePopup2Completed()) co_return GoBack();

  auto state = _use.State->Get();
  auto items = state ? SortInTutorialOrder(state->StoreItems) : std::vector<Common::DecoItemData>();
  // The sort puts an item for sale in front if there is one, so a first item that isn't
  // purchasable means that none is.
  if (items.empty() || items[0].State != Common::DecoItemState::Purchasable ||
      !_use.Finance->IsEnough(Common::PriceWithAmount(Common::RewardSkuId::DecoCurrency, items[0].Cost)))
    co_return GoBack();
  auto name = co_await GetDecoName(items[0].DecoId);
  co_return GoTo(_use.Confirmation).IgnoreInHistory().WithPayload({{items[0].DecoId, name}, true});
}

}  // namespace Features::Deco
