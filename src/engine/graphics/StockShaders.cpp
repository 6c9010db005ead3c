#include "engine/graphics/StockShaders.h"

namespace Engine {

// Keeps one side of a straight cut. uv1 is the place in the thing that is cut, from 0 to 1 (CanvasSpriteUVMapper), so
// that all pictures of a card are cut along one line. The line runs through the middle; _Kept points to what stays.
static const char* const kHalfShader = R"(
uniform vec2 _Kept;
void main() {
  float side = dot(uv1.xy - 0.5, _Kept);
  result = Common() * clamp(side / max(fwidth(side), 1e-6) + 0.5, 0.0, 1.0);
})";

// Fills the shape of the graphic's own picture with _Pattern, tinted by _Color. _MainTex_ST: how often it repeats
// across and up, and where it begins. _Speed: repeats a second, in a material that moves.
static const char* const kPatternShader = R"(
uniform sampler2D _Pattern;
uniform vec4 _PatternUv, _PatternDrawn;
uniform vec4 _MainTex_ST;
uniform vec4 _Color;
uniform vec2 _Speed;
uniform float _Time;
void main() {
  vec2 share = fract(paint.yz * _MainTex_ST.xy + _MainTex_ST.zw - _Speed * _Time);
  result = FromSprite(_Pattern, _PatternUv, _PatternDrawn, share) * vec4(_Color.rgb, 1.0) * _Color.a * Common().a;
})";

// Lays _Face over the letters of a text, once across the text and as high as each line. Outline, shadow and inserted
// pictures stay as they are. uv1 comes from Text.
static const char* const kTextFaceShader = R"(
uniform sampler2D _Face;
uniform vec4 _FaceUv, _FaceDrawn;
void main() {
  result = Common();
  vec4 face = FromSprite(_Face, _FaceUv, _FaceDrawn, clamp(uv1.xy, 0.001, 0.999)) * uv1.z;
  result.rgb *= face.rgb + (1.0 - face.a);
})";

// The graphic's colour, with holes where its picture is light: the picture is a mask that others draw into.
static const char* const kSheetShader = R"(
void main() { result = color * (1.0 - texture(_MainTex, uv).r); })";

std::map<std::string, Shaders::Source, std::less<>> StockShaders() {
  return {{"Sprites/Half", {kHalfShader}},
          {"Sprites/Pattern", {kPatternShader}},
          {"Text/Face", {kTextFaceShader}},
          {"UI/Sheet", {kSheetShader}}};
}

}  // namespace Engine
