#pragma once
#include "playfield/tutorial/PlayfieldPrompt.h"
#include "playfield/views/boosters/StreakMeterView.h"

namespace Common::Tutorial {

/// Two lines of text below the streak meter, with an arrow up to it. Any tap ends it.
struct StreakMeterPrompt : PlayfieldPrompt {
  StreakMeterPrompt(PlayfieldTutorialStep& step, Features::Playfield::Views::StreakMeterView& meter, std::string text)
      : PlayfieldPrompt(step, meter.Owner(), Scale::AsMeters) {
    AddGlow({110, -210}, {6, 1.7f});
    AddText({-270, -210}, {.Text = std::move(text), .PivotPreset = PivotPreset::MiddleLeft});
    AddArrow({-370, -150}, {0, 0, -90});
    AddScreenButton();
  }
};

}  // namespace Common::Tutorial
