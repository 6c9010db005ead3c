#pragma once
#include "common/player/repositories/IRepository.h"
#include "events/tournaments/api/ITournamentService.h"
#include "tutorials/core/LaidOutPrompt.h"
#include "tutorials/map/api/MapLessonsSwitch.h"

namespace Common::Tutorial {

/// What the tournament's lessons on the map have in common. Each points at one button; they differ by their layouts.
struct TournamentMapLessonNeeds {
  /// Says whether a lesson is still to come.
  using Flag = bool TournamentProperties::*;

  Ref<IRepository<IUnmappedPlayerDataPart>> Player;
  Ref<Features::Tournaments::ITournamentService> Service;
  Ref<MapLessonsSwitch> Switch;
  PromptNeeds Prompts;

  bool IsToCome(Flag flag) const;
  void Finish(Flag flag) const;
  /// Lucky cards earn points in this tournament.
  bool HasLuckyCard() const;
};

/// A prompt that leads to buttons. What lies beside their tap areas is covered: a tap there ends the prompt, or does
/// nothing.
class TournamentPointer : public LaidOutPrompt {
 public:
  enum class Beside { Ends, DoesNothing };
  TournamentPointer(ControllerBase& step, const TournamentMapLessonNeeds& needs, Engine::Node& target,
                    PromptLayout layout, Beside beside, std::string text = {});

  /// A tap area over the button, which it presses as well. The button lies on the target's canvas.
  void LetTap(const Engine::Link<Engine::Button>& button);
  /// One over the target that presses nothing.
  void LetTapTarget() { AddAudibleCloneButton(_target->Size()); }

  /// Shows it, calls this and waits for a tap: true when that was on a tap area.
  Task<bool> Run(std::function<void()> onShown, CancellationToken token);

 private:
  bool _endsBeside;
};

}  // namespace Common::Tutorial
