#pragma once
#include "base/JoinTable.h"
#include "ecs/PlayField.h"
#include "framework/controllers/Controller.h"

namespace Features::Playfield::Tutorial {

/// The lessons inside a level, in the order in which they are made and started. All are made for every level; each
/// decides for itself whether it has anything to show. Most derive from PlayfieldTutorialStep.
struct PlayfieldTutorials {
  using Entry = Controller<Ref<PlayFieldContext>>;
  static constexpr std::string_view Rows[] = {
      "ScrollingIntro",
      "WildOnStack",
      "BigCardIntro",
      "ValueChanger",
      "Level1",
      "HighlightCard",
      "StreakIntro",
      "ForcedUndo",
      "RopesIntro",
      "StackIntro",
      "SurpriseCard",
      "WildIntro",
      "MouseIntro",
      "LadderIntro",
      "SquirrelIntro",
      "StreakPureIntro",
      "ZavAndBonesIntro",
      "ColorCardIntro",
      "FrogIntro",
      "ReflectionCardIntro",
      "TournamentInLevelLuckyCard",
      "GemsFinishLevelWithWin",
      "GemsInLevel",
      "WinStreakMeter",
      "WinStreakCarrotCard",
      "DiceQuestLevel",
  };
};

}  // namespace Features::Playfield::Tutorial
