#include "tutorials/tournaments/TournamentPointer.h"

#include "common/player/queries/PlayerQueries.h"

namespace Common::Tutorial {

bool TournamentMapLessonNeeds::IsToCome(Flag flag) const {
  auto& tournament = Player->Get()->TournamentProperties;
  return Switch->IsOn && tournament && (*tournament).*flag;
}

void TournamentMapLessonNeeds::Finish(Flag flag) const {
  Update(*Player, [flag](IUnmappedPlayerDataPart& player) { (*player.TournamentProperties).*flag = false; });
}

bool TournamentMapLessonNeeds::HasLuckyCard() const {
  return IsTournamentTriggerConfigured(*Player->Get(), TournamentTriggerType::LuckyCard);
}

/// An unseen mask takes the touches where the prompt has no other.
static PromptLayout WithCover(PromptLayout layout, bool isCovered) {
  if (isCovered && !layout.Hole) layout.Hole = {{.StartSize{1}, .EndSize{1}, .Alpha = 0}};
  layout.Tap = PromptTap::None;
  return layout;
}

TournamentPointer::TournamentPointer(ControllerBase& step, const TournamentMapLessonNeeds& needs, Engine::Node& target,
                                     PromptLayout layout, Beside beside, std::string text)
    : LaidOutPrompt(step, needs.Prompts, target, WithCover(layout, beside == Beside::DoesNothing), std::move(text)),
      _endsBeside(beside == Beside::Ends) {
  if (_endsBeside) AddScreenButton();
}

void TournamentPointer::LetTap(const Engine::Link<Engine::Button>& button) {
  auto& node = button->Owner();
  auto middleOf = [&](Engine::Node& one) {
    return Engine::vec2(_target->Parent()->ToLocal(one.ToWorld({one.Bounds().Center(), 0})));
  };
  AddCloneButton(node.Size(), button, middleOf(node) - middleOf(*_target));
}

Task<bool> TournamentPointer::Run(std::function<void()> onShown, CancellationToken token) {
  co_await Initialize(token);
  onShown();
  auto following = CancellationSource::Linked({token});
  FollowTarget(_overlay, _target, Project(), following.Token()).Forget();
  co_await Show(token);
  size_t tapped = co_await WaitForTap(token);
  following.Cancel();
  co_await Kill();
  co_return !_endsBeside || tapped > 0;
}

}  // namespace Common::Tutorial
