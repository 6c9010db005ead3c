/*
 * Plays the large book and its completion text for whichever season's book is set. SetBook() looks
 * up the animation, the text and the text's clip player below the given node, and the other
 * methods work on these links, so it has to come first. The book's figure has its own animation,
 * while showing and hiding go through the view's animator and flights move the view's node.
 */
#include "farm/hall/views/HallOfFarmsBookView.h"

#include "common/animation/AnimatorTasks.h"
#include "engine/motion/ClipPlayer.h"
#include "engine/motion/Figure.h"
#include "engine/motion/Tween.h"
#include "engine/scene/LinkFields.h"
#include "engine/text/Text.h"
#include "farm/hall/data/HallOfFarmsTerms.h"

namespace Features::HallOfFarms {

static constexpr auto kRibbonSlot = "ribbon_complete_merged", kCountText = "CompletionCount";

void HallOfFarmsBookView::Describe(Fields<HallOfFarmsBookView>& f) {
  // The key is a name of its own and need not match the member, as this pair shows.
  f("_bookParent", &HallOfFarmsBookView::BookParent);
  f("_hideTriggerName", &HallOfFarmsBookView::_hideTriggerName);
  f("_showTriggerName", &HallOfFarmsBookView::_showTriggerName);
  f("_animator", &HallOfFarmsBookView::_animator);
  f("_movementDuration", &HallOfFarmsBookView::_movementDuration);
}

void HallOfFarmsBookView::SetBook(Engine::Node& book) {
  _bookAnimation = book.GetBelow<Common::AnimationAdapter>();
  // The animation is required, while the completion text is optional and its links may stay empty.
  if (!_bookAnimation) throw InvalidOperation("A season's book has no animation.");
  auto* words = book.FindBelow(kCountText);
  _recompletionCount = words ? words->Get<Engine::Text>() : nullptr;
  _recompletionAnimation = words ? words->Get<Engine::ClipPlayer>() : nullptr;
  Hide();
}

void HallOfFarmsBookView::SetShown(bool isShown) {
  if (_bookAnimation) _bookAnimation->Owner().SetActive(isShown);
}

// No count and 0 both mean not completed: the text is hidden and the ribbon's slot is changed. For
// any other count the text is shown and written.
void HallOfFarmsBookView::SetRecompletionCount(std::optional<int> count) {
  bool isCompleted = count.value_or(0) != 0;
  if (_recompletionCount) _recompletionCount->Owner().SetActive(isCompleted);
  if (isCompleted) return WriteRecompletionCount(*count).Forget();
  // An animation without a figure, or a figure without slots, has no ribbon to change.
  if (auto* figure = _bookAnimation->Owner().Get<Engine::Figure>(); figure && !figure->Slots().empty())
    figure->SetAttachment(kRibbonSlot, "");
}

Task<> HallOfFarmsBookView::WriteRecompletionCount(int count) {
  // Copied before the wait: if another book is set while the translation loads, the text still
  // goes to the book it was meant for.
  auto field = _recompletionCount;
  // A count of 3 gives " x3"; the number is added only from the second completion on.
  std::string times = count > 1 ? " x" + std::to_string(count) : "";
  auto text = co_await Common::GetTranslation(HallOfFarmsTerms::SeasonCompleted, {times});
  if (field) field->Set(text);
}

bool HallOfFarmsBookView::IsRecompletionCountTextEnabled() const {
  return _recompletionCount && _recompletionCount->Owner().IsActive();
}

void HallOfFarmsBookView::PlayText(const char* clip) {
  // A book without the text has no clip player, so callers need not ask first.
  if (_recompletionAnimation) _recompletionAnimation->Play(clip);
}

Task<> HallOfFarmsBookView::PlayAnimation(std::string name, CancellationToken token) {
  // The token is linked with the view's own end, so the animation does not outlast the view.
  return _bookAnimation->Play(std::move(name), false, Common::AnimCancellationType::Throw,
                              GetLinkedToken(std::move(token), Destroyed()));
}

Task<> HallOfFarmsBookView::PlayShowAnimation(CancellationToken token) {
  return Common::TriggerAsync(_animator, _showTriggerName, std::move(token));
}

Task<> HallOfFarmsBookView::PlayHideAnimation(CancellationToken token) {
  return Common::TriggerAsync(_animator, _hideTriggerName, std::move(token));
}

Task<> HallOfFarmsBookView::PlayMovementAnimation(Engine::vec3 endPosition, CancellationToken token) {
  // The goal is a world position, which is also what the closing state works out from the small
  // books.
  return MoveWorldTo(Owner(), endPosition, _movementDuration).Await(std::move(token));
}

}  // namespace Features::HallOfFarms
