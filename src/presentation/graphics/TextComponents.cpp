/*
 * Adds to texts what they don't do themselves: fading with canvas groups, answering taps on links,
 * keeping outlines even and spelling with sprites. The first three work on the text of their own
 * node and do nothing without one. SpriteRendererText keeps a pool of renderers under a holder and
 * lays all of them out again on each change.
 */
#include "presentation/graphics/TextComponents.h"

#include "engine/device/Device.h"
#include "engine/input/Touch.h"
#include "engine/templates/TreeCopy.h"

namespace Common {
using Engine::vec3;

void GLXCanvasGroupAdapter::Set(bool all) {
  if (auto* text = Owner().Get<Engine::Text>()) text->SetFadesWithAllGroups(all);
}

// ---- links

void GLXLinkClickHandler::OnCreated() { Owner().GetOrAdd<Engine::BoxCollider>(); }

// A tap that misses the text or hits no link ends here, since each step hands on an empty
// optional.
void GLXLinkClickHandler::OnPointerClick(Engine::PointerEvent& event) {
  auto* text = Owner().Get<Engine::Text>();
  auto at = text ? ScreenToLocal(Owner(), event.Position, event.SeenThrough.Get()) : std::nullopt;
  if (auto link = at ? text->LinkAt(*at) : std::nullopt) HandleLinkClick(*link);
}

void GLXLinkClickHandler::HandleLinkClick(const std::string& linkId) {
  if (!OnLinkClick || OnLinkClick(linkId) == Result::Unhandled) Engine::OpenAddress(linkId);
}

// ---- outlines

void GLXOutlineCorrector::Describe(Fields<GLXOutlineCorrector>& f) {
  f("_referenceSize", &GLXOutlineCorrector::_referenceSize);
}

void GLXOutlineCorrector::OnEnabled() {
  auto* text = Owner().Get<Engine::Text>();
  if (!text) return;
  // Read only while it is 0. Enabled again, the component would otherwise take an already
  // corrected width as its base.
  if (_width == 0) _width = text->OutlineWidth();
  _listening = text->Filled.Subscribe(this, [this](Engine::Text& filled) {
    // A width of 0.1 at reference size 72 becomes 0.2 at font size 36 and 0.05 at 144.
    float width = filled.FontSize() > 0 ? _width * float(_referenceSize) / filled.FontSize() : _width;
    // The tolerance keeps an outline that already fits from being set again at each fill.
    if (std::abs(width - filled.OutlineWidth()) > 1e-4f) filled.SetOutline(width, filled.OutlineColor());
  });
  // Comes after the subscription, so that the fill it asks for is corrected too.
  text->MarkStale();
}

// ---- texts made of sprites

void SpriteRendererText::SpriteChar::Describe(Fields<SpriteChar>& f) {
  f("char", &SpriteChar::Char);
  f("sprite", &SpriteChar::Sprite);
}
void SpriteRendererText::Describe(Fields<SpriteRendererText>& f) {
  f("_chars", &SpriteRendererText::_chars);
  f("_charTemplate", &SpriteRendererText::_charTemplate).Hidden();
  f("_holder", &SpriteRendererText::_holder);
  f("_charOffset", &SpriteRendererText::_charOffset);
  f("_color", &SpriteRendererText::_color);
  f("_text", &SpriteRendererText::_text, Write::NotZero);
}

void SpriteRendererText::SetText(const std::string& text) {
  if (text == _text) return;
  _text = text;
  SetSpritesDirty();
}

void SpriteRendererText::SetColor(Engine::vec4 color) {
  if (color == _color) return;
  _color = color;
  SetSpritesDirty();
}

void SpriteRendererText::PopulateRenderers(size_t length) {
  // Links whose renderer is gone are dropped first, or they would count towards the length and be
  // dereferenced later.
  std::erase_if(_objs, [](auto& object) { return !object; });
  // It doesn't matter which renderers go, as SetSpritesDirty gives those that stay a new sprite,
  // order and place.
  while (_objs.size() > length) {
    _objs.front()->Owner().Destroy();
    _objs.erase(_objs.begin());
  }
  while (_objs.size() < length) {
    if (_charTemplate) {
      auto copy = Engine::TreeCopy::Of(_charTemplate->Owner());
      copy->SetActive(true);
      // The link has to be taken before the copy is moved into the holder.
      _objs.emplace_back(copy->Get<SpriteRendererAdapter>());
      _holder->Adopt(std::move(copy));
    } else {
      _objs.emplace_back(_holder->Add("char").Add<SpriteRendererAdapter>());
    }
  }
}

void SpriteRendererText::SetSpritesDirty() {
  if (!OwnerLink()) return;
  if (!_holder) _holder = Owner().Add("holder");
  PopulateRenderers(_text.size());
  float x = 0;
  for (size_t i = 0; i < _text.size(); ++i) {
    auto& letter = *_objs[i];
    // Compares single bytes, so an entry matches only if its Char is one byte long. Without a
    // match the sprite is empty.
    auto found = std::ranges::find(_chars, std::string_view(&_text[i], 1), &SpriteChar::Char);
    letter.SetPicture(found == _chars.end() ? Engine::Sprite() : found->Sprite);
    letter.SetOrder(int(i));
    letter.SetColor(_color);
    auto extent = letter.Extent();
    float scale = letter.Owner().Scale().x;
    // With an extent from -0.5 to 0.5, scale 2 and offset 0.1, the first letter stands at 1 and
    // covers 0 to 2. The next begins at 1.9 and stands at 2.9.
    letter.Owner().SetPosition(vec3(x - extent.Min.x * scale, 0, 0));  // wherever the sprite's pivot is
    x += extent.Size().x * scale - _charOffset;
  }
  vec3 place = _holder->Position();
  // Moves the row left by half its advance, 1.9 for an advance of 3.8. Depth is kept, while y
  // returns to 0.
  _holder->SetPosition(vec3(-x * 0.5f, 0, place.z));
}

}  // namespace Common
