#pragma once
#include <glm/vec4.hpp>

#include "engine/motion/Curve.h"
#include "engine/scene/VectorFields.h"

namespace Common {

/// Colours over time, from 0 to 1.
struct Gradient {
  struct Key {
    float Time = 0;
    glm::vec4 Color{1};
    static void Describe(Fields<Key>& f);
  };
  std::vector<Key> Keys;  ///< in the order of their times; none: white
  glm::vec4 At(float time) const;
  static void Describe(Fields<Gradient>& f);
};

enum class ColorGradientMode { Color, Gradient };

/// A colour, alone or over time.
class ColorGradient {
 public:
  ColorGradient(glm::vec4 color = glm::vec4(1)) : _color(color) {}
  ColorGradient(Gradient gradient, glm::vec4 color, ColorGradientMode mode)
      : _gradient(std::move(gradient)), _color(color), _mode(mode) {}
  glm::vec4 GetValue(float time) const {
    return _mode == ColorGradientMode::Color ? _color : _color * _gradient.At(time);
  }
  static void Describe(Fields<ColorGradient>& f);

 private:
  Gradient _gradient;
  glm::vec4 _color;
  ColorGradientMode _mode = ColorGradientMode::Color;
};

enum class ValueCurveMode { Constant, Curve };

/// A number, alone or over time. A curve without keys is 1 throughout.
class ValueCurve {
 public:
  ValueCurve(float value = 0) : _value(value) {}
  ValueCurve(ValueCurveMode mode, float multiply, Engine::Curve curve)
      : _mode(mode), _value(multiply), _curve(std::move(curve)) {}
  float GetValue(float time) const {
    return _mode == ValueCurveMode::Constant || _curve.Keys.empty() ? _value : _curve.At(time) * _value;
  }
  static void Describe(Fields<ValueCurve>& f);

 private:
  ValueCurveMode _mode = ValueCurveMode::Constant;
  float _value;
  Engine::Curve _curve;
};

}  // namespace Common
