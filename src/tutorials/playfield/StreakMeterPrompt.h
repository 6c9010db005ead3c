#pragma once
#include "playfield/tutorial/PlayfieldPrompt.h"
#include "playfield/views/boosters/StreakMeterView.h"

namespace Common::Tutorial {

/// Explains the streak meter. Any tap ends it.
struct StreakMeterPrompt : PlayfieldPrompt {
  StreakMeterPrompt(PlayfieldTutorialStep& step, Features::Playfield::Views::StreakMeterView& meter, std::string text)
      : PlayfieldPrompt(step, meter.Panel(), Scale::AsMeters) {
    AddGlow();
    AddText(std::move(text));
    AddArrow();
    AddScreenButton();
  }
};

}  // namespace Common::Tutorial
