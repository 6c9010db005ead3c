#pragma once
#include "base/Event.h"
#include "engine/graphics/Graphic.h"
#include "engine/text/TextLayout.h"
#include "engine/ui/Layout.h"

namespace Engine {

/// Words, in the rectangle of its node. Below a canvas it is drawn in the order of the tree.
class Text : public SortedGraphic, public ILayoutPart {
 public:
  static void Describe(Fields<Text>& f);

  const std::string& Get() const { return _text; }
  void Set(std::string text) { Set(_text, std::move(text)); }
  /// The name of a font.
  void SetFont(std::string name) { Set(_font, std::move(name)); }
  float FontSize() const { return _fontSize; }
  void SetFontSize(float size) { Set(_fontSize, size); }
  int Align() const { return _align; }
  void SetAlign(int align) { Set(_align, align); }  ///< see TextAlign
  bool Wraps() const { return _wraps; }
  void SetWraps(bool wraps) { Set(_wraps, wraps); }
  void SetSpacing(float line, float word) { Set(_lineSpacing, line), Set(_wordSpacing, word); }
  /// The largest size at which it fits into its rectangle is taken. FontSize tells what came out.
  void SetAutoSize(bool on, float smallest = 18, float largest = 72);
  void SetOutline(float width, vec4 color);
  float OutlineWidth() const { return _outlineWidth; }
  vec4 OutlineColor() const { return _outlineColor; }
  void SetShadow(vec2 offset, vec4 color, float softness = 0);
  /// False: every letter is shown as it is. For what players have written.
  void SetTags(bool understood) { Set(_tags, understood); }
  void SetSpriteAtlas(std::string key) { Set(_atlas, std::move(key)); }  ///< where tags find their sprites

  /// The size it needs when lines may be this wide; zero: any width.
  vec2 PreferredSize(float width = 0);

  struct Character {
    char32_t Code;
    int Line;
    int FirstVertex;  ///< of the four in Mesh() that show it, without outline and shadow; -1: nothing is seen
    float Size;       ///< of its font
    Rect Place;       ///< the room it takes in its line
    int Link;
  };
  const std::vector<Character>& Characters();
  /// The id of the link at a point of its node's space; none when there is none.
  std::optional<std::string> LinkAt(vec2 point);

  /// Raised after the mesh was made and before it is drawn: a handler may change Mesh().
  Event<Text&> Filled;

  ILayoutPart* AsLayoutPart() override { return this; }
  void Measure(Axis axis) override;
  LayoutSize WantedSize(Axis axis) const override { return {0, _wanted[int(axis)], -1}; }
  std::optional<SortKey> Sorting() const override { return std::nullopt; }

 protected:
  void OnFill(MeshBuilder& mesh) override;
  void OnFieldsApplied() override;

 private:
  struct Layer;
  template <class T>
  void Set(T& field, T value) {
    if (field == value) return;
    field = std::move(value);
    Changed();
  }
  TextStyle Style() const { return {_fontSize, _align, _wraps, _lineSpacing, _wordSpacing}; }
  TextLayout& Shaped();
  void Changed();  // also what it wants from layout
  void FitSize(vec2 room);
  void AddLayer(MeshBuilder& mesh, const Layer& layer);

  std::string _text, _font, _atlas;
  float _fontSize = 36;
  int _align = TextAlign::Left | TextAlign::Top;
  bool _wraps = true, _autoSize = false, _tags = true;
  float _lineSpacing = 0, _wordSpacing = 0;
  float _smallest = 18, _largest = 72;
  // Widths and offsets are shares of the font size.
  float _outlineWidth = 0, _shadowSoftness = 0;
  vec4 _outlineColor{0, 0, 0, 1}, _shadowColor{0};
  vec2 _shadowOffset{0};

  bool _isShaped = false;
  TextLayout _layout;
  std::vector<Character> _characters;
  std::vector<std::string> _links;
  float _wanted[2]{};
};

/// Words in the world, drawn by sorting layer and order, also below a canvas.
class WorldText : public Text {
 public:
  static void Describe(Fields<WorldText>& f);
  std::optional<SortKey> Sorting() const override { return SortedGraphic::Sorting(); }
};

}  // namespace Engine
