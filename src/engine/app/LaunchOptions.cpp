/*
 * Turns the command line into LaunchOptions, or throws an Error that quotes the bad argument.
 * Parse goes through the arguments once, a name and then its value, and leaves the reading of
 * numbers to Numbers. A switch given twice keeps the last value, while taps add up.
 */
#include "engine/app/LaunchOptions.h"

#include <charconv>

#include "base/Errors.h"

namespace Engine {

static const char* const kUsage = "\n--help lists the options.";

const char* LaunchOptions::Usage() {
  return R"(Options, all for developers:
  --data DIR            where the game keeps its files
  --size 2340x1080      the screen, in pixels
  --offscreen           runs without a display, as fast as it can
  --seconds 5           ends after so much time of the game
  --tap 640,360@2.5     touches the screen at that time; as often as wanted
  --screenshot out.png  writes the last picture
  --recording out.wav   writes what was heard, offscreen
  --write-template KEY  writes a screen's grey box into content/templates, and ends
  --help                prints this
)";
}

/// Numbers with the given marks between them, and nothing else.
static std::vector<double> Numbers(std::string_view text, std::string_view marks) {
  std::vector<double> numbers;
  const char *at = text.data(), *end = at + text.size();
  for (size_t i = 0; i <= marks.size(); ++i) {
    double number;
    auto [next, failure] = std::from_chars(at, end, number);
    bool isLast = i == marks.size();
    // from_chars takes "inf" and "nan" for numbers too, so they are refused here. The last number
    // must reach the end of the text, and each one before it must stop at its mark.
    if (failure != std::errc() || !std::isfinite(number) || (isLast ? next != end : next == end || *next != marks[i])) {
      throw Error("\"" + std::string(text) + "\" can't be read." + kUsage);
    }
    numbers.push_back(number);
    at = next + 1;
  }
  return numbers;
}

LaunchOptions LaunchOptions::Parse(std::span<const char* const> arguments) {
  LaunchOptions options;
  for (size_t i = 0; i < arguments.size(); ++i) {
    std::string_view name = arguments[i];
    // Help drops what was read before it and leaves the rest unread.
    if (name == "--help" || name == "-h") return {.Help = true};
    if (name == "--offscreen") {
      options.Offscreen = true;
      continue;
    }
    // From here on a switch needs a value, and the next argument is taken as such even if it
    // starts with dashes.
    if (++i == arguments.size()) throw Error("Nothing can be done with \"" + std::string(name) + "\"." + kUsage);
    std::string value = arguments[i];
    if (name == "--seconds") {
      options.Seconds = Numbers(value, "")[0];
    } else if (name == "--screenshot") {
      options.Screenshot = value;
    } else if (name == "--recording") {
      options.Recording = value;
    } else if (name == "--size") {
      auto size = Numbers(value, "x");
      options.Size = {size[0], size[1]};
      constexpr float kLargest = 16384;
      if (!(options.Size.x >= 1 && options.Size.y >= 1 && std::max(options.Size.x, options.Size.y) <= kLargest)) {
        throw Error("A screen can't have the size " + value + ".");
      }
    } else if (name == "--tap") {
      auto tap = Numbers(value, ",@");
      options.Taps.push_back({vec2(tap[0], tap[1]), tap[2]});
    } else if (name == "--data") {
      options.Data = value;
    } else if (name == "--write-template") {
      options.WriteTemplate = value;
    } else {
      throw Error("Nothing is known of \"" + std::string(name) + "\"." + kUsage);
    }
  }
  // Taps may be given in any order: one at 2.5 and then one at 1 come out as 1, 2.5.
  std::ranges::sort(options.Taps, {}, &Tap::Time);
  return options;
}

}  // namespace Engine
