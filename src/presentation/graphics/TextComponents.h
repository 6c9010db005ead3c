#pragma once
#include "engine/input/Pointer.h"
#include "engine/text/Text.h"
#include "presentation/graphics/SpriteGroup.h"

namespace Common {

/// Stands on a text in the world: every canvas group above fades it, also those above one that ignores its parents.
class GLXCanvasGroupAdapter : public Engine::Component {
 public:
  static void Describe(Fields<GLXCanvasGroupAdapter>&) {}

 protected:
  void OnEnabled() override { Set(true); }
  void OnDisabled() override { Set(false); }

 private:
  void Set(bool all);
};

/// Answers taps on the links of its text.
class GLXLinkClickHandler : public Engine::Component, public Engine::IPointerClick {
 public:
  enum class Result { Handled, Unhandled };
  static void Describe(Fields<GLXLinkClickHandler>&) {}

  /// None, or Unhandled: the id is opened as an address, when it is one of the web or of a store.
  std::function<Result(const std::string& linkId)> OnLinkClick;
  void HandleLinkClick(const std::string& linkId);
  void OnPointerClick(Engine::PointerEvent& event) override;

 protected:
  void OnCreated() override;
};

/// Keeps the outline of its text as thick as it is at the reference size, however large the letters come out.
class GLXOutlineCorrector : public Engine::Component {
 public:
  static void Describe(Fields<GLXOutlineCorrector>& f);

 protected:
  void OnEnabled() override;
  void OnDisabled() override { _listening.Dispose(); }

 private:
  int _referenceSize = 72;
  float _width = 0;  // of the outline at that size, as a share of it
  Subscription _listening;
};

/// A short text spelled with a sprite for each character, centred: the numbers of levels.
class SpriteRendererText : public Engine::Component {
 public:
  struct SpriteChar {
    std::string Char;
    Engine::Sprite Sprite;
    static void Describe(Fields<SpriteChar>& f);
  };
  static void Describe(Fields<SpriteRendererText>& f);

  const std::string& Text() const { return _text; }
  void SetText(const std::string& text);
  Engine::vec4 Color() const { return _color; }
  void SetColor(Engine::vec4 color);

 protected:
  void OnEnabled() override { SetSpritesDirty(); }

 private:
  void PopulateRenderers(size_t length);
  void SetSpritesDirty();
  std::vector<SpriteChar> _chars;
  Engine::Link<SpriteRendererAdapter> _charTemplate;
  Engine::Link<Engine::Node> _holder;  // none: its own node
  float _charOffset = 0;               // taken off after each character
  Engine::vec4 _color{1};
  std::vector<Engine::Link<SpriteRendererAdapter>> _objs;
  std::string _text;
};

}  // namespace Common
