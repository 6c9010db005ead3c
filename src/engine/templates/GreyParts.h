#pragma once
#include "engine/graphics/Sprite.h"
#include "engine/ui/Image.h"

namespace Engine {
class InputField;
class Slider;
class Text;
class Toggle;

// The parts that grey boxes are put together from, in the look of the stock art. Without the atlas they are plain.

constexpr vec4 Hex(std::uint32_t rgb, float alpha = 1) {
  return {float(rgb >> 16) / 255, float(rgb >> 8 & 255) / 255, float(rgb & 255) / 255, alpha};
}
namespace GreyColors {
inline constexpr vec4 kInk = Hex(0x4b2b3f), kLight = Hex(0xfffaf0), kDim = Hex(0x3b1f5e, 0.5f), kPanel = Hex(0xfff1d2),
                      kInset = Hex(0xf9e2b4), kSun = Hex(0xffc93c);
}

struct ButtonHue {
  const char* Name;
  vec4 Border;
};
inline constexpr ButtonHue kGreen{"green", Hex(0x285a34)}, kBlue{"blue", Hex(0x1d4770)}, kRed{"red", Hex(0x6e2038)};

/// "_playButton" reads "Play"; what says only what kind of thing it is stays.
std::string TitleOf(std::string_view name);
bool IsNamed(const Node& node, std::initializer_list<std::string_view> anyOf);

Sprite StockSprite(const std::string& name);
/// Fills its parent but for an edge.
void Stretch(Node& node, vec2 edge = {0, 0});
/// Gives it a stock picture, or a plain colour where there is none.
Image& Paint(Node& node, const std::string& stock, vec4 plain, Image::Mode mode = Image::Mode::Sliced);

/// A sentence or a value.
void Write(Text& text, const std::string& words, int align);
/// Light letters with an outline, as large as there is room for.
void Letter(Text& text, const std::string& words, vec4 border, float size);
void AddLabel(Node& under, const std::string& words, vec4 border, float size);

// Each answers its size.
vec2 MakeSlider(Slider& slider, const std::string& title);
vec2 MakeToggle(Toggle& toggle, const std::string& title);
vec2 MakeInput(InputField& input, const std::string& title);

}  // namespace Engine
