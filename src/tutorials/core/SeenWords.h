#pragma once
#include <vector>

#include "engine/scene/Node.h"

namespace Engine {
class Text;
}

namespace Common::Tutorial {

struct SeenWords {
  Engine::Link<Engine::Text> Text;
  Engine::Rect Area;  ///< of the screen, close around the letters
  bool IsLarge;       ///< a title, a sum or a button
};

/// The ribbon, button or badge that carries the words, else the words themselves.
Engine::Rect SignOf(const SeenWords& words);

/// What a player reads on the canvases behind the lessons' one: of open windows, only the uppermost.
std::vector<SeenWords> FindSeenWords(const Engine::Node& lessons);

/// The hole in the dark, or a little less or more of the screen, so that its edge goes through no words.
Engine::Rect CutBesideWords(const Engine::Rect& hole, const std::vector<SeenWords>& words);

}  // namespace Common::Tutorial
