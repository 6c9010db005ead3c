/*
 * Carries out the tasks of a skin on nodes, texts and pictures, and takes them back. Each part
 * passes its handlers to ProcessTask, which goes through the records in order and calls the
 * handler for each one's type; a record without a handler is passed over. A part remembers the
 * template's value before it first changes it, and SetDefaults restores that. The three kinds of
 * picture share DynamicSpriteAdapter and differ in the component they draw with.
 */
#include "presentation/skins/DynamicComponents.h"

#include <algorithm>

#include "base/Log.h"
#include "engine/graphics/SpriteRenderer.h"
#include "engine/text/Text.h"
#include "presentation/components/LocalizeSpriteFromAtlas.h"
#include "presentation/graphics/CanvasSpriteRenderer.h"

namespace Common::DynamicAssets {

using Engine::vec2;

namespace {

// Looks the target up on the part's own node at each call and throws when there is none, so
// callers can use the result unchecked. It takes a const component, which lets the getters use it
// too.
template <class T>
T& TargetOf(const Engine::Component& component) {
  auto* target = component.Owner().Get<T>();
  if (!target) throw InvalidOperation(component.Owner().Name() + " has no " + DottedName(TypeName<T>) + " to re-skin.");
  return *target;
}

/// Hands each record of the task to the handler that takes its kind. A task of another version of the format is
/// skipped.
template <class Family, class... Handler>
void ProcessTask(const DynamicAssetTask& task, Handler... handlers) {
  constexpr int kTaskVersion = 1;
  // A task that was stored without a version has 0 and is logged as an error; a 2 comes from a
  // newer format and is only a warning. Either way no record runs.
  if (task.Version != kTaskVersion) {
    auto text = "Not exist on client task processor of " + DottedName(TypeName<Family>) + " with version " +
                std::to_string(task.Version);
    if (task.Version < kTaskVersion) return GetLogger<Family>()->Error(text);
    return GetLogger<Family>()->Warning(text + ". Maximum existed version is " + std::to_string(kTaskVersion) +
                                        ". Task was skipped");
  }
  // Joins the lambdas into one object with an overload for each kind, so the type of the record
  // picks the handler.
  struct Handlers : Handler... {
    using Handler::operator()...;
  } all{handlers...};
  for (auto& data : task.Data) {
    std::visit(
        [&](auto& record) {
          // The visitor is compiled for every kind in the variant, the empty one included. Without
          // this test, a kind that the part has no handler for wouldn't compile.
          if constexpr (requires { all(record); }) all(record);
        },
        data);
  }
}

}  // namespace

// ---- nodes and texts

void DynamicGameObject::ApplyDynamicAssetTask(const DynamicAssetTask& task) {
  ProcessTask<DynamicGameObject>(task, [this](const EnableGameObjectTaskData& data) { ApplyEnableGameObject(data); });
}

void DynamicGameObject::ApplyEnableGameObject(const EnableGameObjectTaskData& data) {
  // Saved only the first time, so a second skin on top of the first doesn't pass for the
  // template's state.
  if (!_default) _default = Owner().IsActive();
  Owner().SetActive(data.Enable);
}

void DynamicGameObject::SetDefaults() {
  // A part that no skin has switched has nothing saved and is left as it is.
  if (_default) Owner().SetActive(*_default);
}

void DynamicRectTransform::ApplyDynamicAssetTask(const DynamicAssetTask& task) {
  ProcessTask<DynamicRectTransform>(
      task, [this](const RectTransformPositionTaskData& data) { TranslateObject(data.Position); },
      [this](const RectTransformSizeTaskData& data) { ResizeObject(data.Size); },
      [this](const RectTransformScaleTaskData& data) { ScaleObject(data.Scale); });
}

// Positions in a skin are counted from the parent's middle, which needs centred anchors. They
// aren't part of what is remembered, so they stay centred when the skin comes off.
void DynamicRectTransform::OnEnabled() {
  Owner().SetAnchors(vec2(0.5f), vec2(0.5f));
  Owner().SetPivot(vec2(0.5f));
}

// Saves all three values at the first change of any of them. The reference holds until SetDefaults
// empties the memory.
auto DynamicRectTransform::Remember() -> const Place& {
  if (!_default) _default = {Owner().AnchoredPosition(), Owner().SizeDelta(), Owner().Scale()};
  return *_default;
}

void DynamicRectTransform::TranslateObject(vec2 position) {
  Remember();
  Owner().SetAnchoredPosition(position);
}

void DynamicRectTransform::ResizeObject(vec2 size) {
  Remember();
  Owner().SetSizeDelta(size);
}

// Multiplies the remembered scale and not the present one, so repeating a task doesn't add up: a
// template's 1.5 times 2 gives 3 the first time and the second. The depth is set to 0.
void DynamicRectTransform::ScaleObject(vec2 scale) { Owner().SetScale({scale * vec2(Remember().Scale), 0}); }

void DynamicRectTransform::SetDefaults() {
  // Emptied as it is read, so the next skin remembers the place that the node has by then.
  auto place = std::exchange(_default, std::nullopt);
  if (!place) return;
  Owner().SetAnchoredPosition(place->Position);
  Owner().SetSizeDelta(place->Size);
  Owner().SetScale(place->Scale);
}

void DynamicText::ApplyDynamicAssetTask(const DynamicAssetTask& task) {
  ProcessTask<DynamicText>(task, [this](const TextHorizontalAlignTaskData& data) { SetHorizontalAlign(data.Align); });
}

// Replaces the low eight bits and keeps the rest, which hold the vertical alignment: 0x0201 with
// an align of 4 becomes 0x0204. Higher bits in the skin's number are dropped.
void DynamicText::SetHorizontalAlign(int align) {
  constexpr int kHorizontalBits = 0xff;
  auto& text = TargetOf<Engine::Text>(*this);
  if (!_defaultHorizontalAlign) _defaultHorizontalAlign = text.Align();
  text.SetAlign((text.Align() & ~kHorizontalBits) | (align & kHorizontalBits));
}

void DynamicText::SetDefaults() {
  // The whole alignment was saved, but this way only its horizontal bits return, and a vertical
  // change made in the meantime stays.
  if (_defaultHorizontalAlign) SetHorizontalAlign(*_defaultHorizontalAlign);
}

// ---- pictures

void DynamicSpriteAdapter::Describe(Fields<DynamicSpriteAdapter>& f) {
  f.Base<DynamicComponent>();
  f("_atlasKey", &DynamicSpriteAdapter::_atlasKey);
  f("_spriteKey", &DynamicSpriteAdapter::_spriteKey);
  f("_isSharedSprite", &DynamicSpriteAdapter::_isSharedSprite);
  f("_isLocalizableSprite", &DynamicSpriteAdapter::_isLocalizableSprite);
}

// "Icon" alone gives "default/Icon"; with the atlas "Shop" and the shared flag it gives
// "Shop/Icon_shared". The inherited "_assetKey" isn't used for pictures.
std::string DynamicSpriteAdapter::AssetKeyInternal() const {
  if (_spriteKey.empty()) throw Error("The SpriteKey in asset " + Description() + " is null");
  return (_atlasKey.empty() ? "default" : _atlasKey) + "/" + _spriteKey + (_isSharedSprite ? "_shared" : "");
}

bool DynamicSpriteAdapter::ValidateAssetKey(const std::string& assetKey) const {
  // The base class logs the empty key with a message of its own, so the one about the format is
  // left for keys that have text.
  if (!DynamicComponent::ValidateAssetKey(assetKey)) return false;
  if (std::ranges::count(assetKey, '/') == 1 && assetKey.front() != '/' && assetKey.back() != '/') return true;
  GetLogger<DynamicSpriteAdapter>()->Error("DynamicImage AssetKey format should be \"[AtlasName]/[SpriteName]\"}");
  return false;
}

void DynamicSpriteAdapter::ApplyDynamicAssetTask(const DynamicAssetTask& task) {
  // Records run in the order of the task, so a native size has to follow the sprite that it is
  // meant to fit.
  ProcessTask<DynamicSpriteAdapter>(
      task, [this](const SpriteTaskData& data) { SetSprite(data.Sprite); },
      [this](const FillTaskData& data) { ApplyFillTaskData(data.FillMode); },
      [this](const ImageTypeTaskData& data) { SetImageType(data.Type); });
}

void DynamicSpriteAdapter::SetSprite(Engine::Sprite sprite) {
  // Has to happen before Show, which replaces the sprite that is read here.
  if (!_defaultSprite) _defaultSprite = GetCurrentSprite();
  auto* localized = _isLocalizableSprite ? Owner().Get<LocalizeSpriteFromAtlas>() : nullptr;
  // Switched off before the skin's sprite is shown, so that it doesn't put the sprite of the
  // language back over it.
  if (localized) localized->SetEnabled(false);
  Show(std::move(sprite));
}

void DynamicSpriteAdapter::ApplyFillTaskData(SpriteFillMode fillMode) {
  if (fillMode == SpriteFillMode::Fill) return FillSpriteByParent();
  if (fillMode == SpriteFillMode::Native) return SetSpriteNativeSize();
  // Reached only by a value outside the enum, as both of its members have returned above.
  throw ArgumentOutOfRange("fillMode", ToText(fillMode), "Unexpected enum");
}

// The default for pictures that have no way to fill; DynamicCanvasSpriteRenderer overrides it, the
// other two don't.
void DynamicSpriteAdapter::FillSpriteByParent() { throw InvalidOperation(Description() + " can't fill its parent."); }

void DynamicSpriteAdapter::SetDefaults() {
  // Goes straight to Show, because SetSprite would also deal with the localized sprite.
  if (_defaultSprite) Show(_defaultSprite);
}

Engine::Sprite DynamicImage::GetCurrentSprite() const { return TargetOf<Engine::Image>(*this).Picture(); }
auto DynamicImage::GetImageType() const -> ImageType { return TargetOf<Engine::Image>(*this).DrawMode(); }
void DynamicImage::SetImageType(ImageType type) { TargetOf<Engine::Image>(*this).SetDrawMode(type); }
void DynamicImage::Show(Engine::Sprite sprite) { TargetOf<Engine::Image>(*this).SetPicture(sprite); }
void DynamicImage::SetSpriteNativeSize() { TargetOf<Engine::Image>(*this).SetNativeSize(); }

/// The three kinds of picture name the modes alike that they share.
template <class To, class From>
static To ConvertMode(From mode, To otherwise) {
  // Goes by the names, as the enums needn't number their modes alike. A mode without a namesake
  // becomes the fallback, whose type also sets the type of the result.
  return mode == From::Sliced ? To::Sliced : mode == From::Tiled ? To::Tiled : otherwise;
}

Engine::Sprite DynamicCanvasSpriteRenderer::GetCurrentSprite() const {
  return TargetOf<CanvasSpriteRenderer>(*this).Picture();
}
auto DynamicCanvasSpriteRenderer::GetImageType() const -> ImageType {
  // Stretch and Fixed both read as Simple, so setting the type that was read can turn Fixed into
  // Stretch.
  return ConvertMode(TargetOf<CanvasSpriteRenderer>(*this).Mode(), ImageType::Simple);
}
void DynamicCanvasSpriteRenderer::SetImageType(ImageType type) {
  // Only a Simple picture stretches; a mode that is neither Simple, Sliced nor Tiled comes out as
  // Fixed.
  auto plain = type == ImageType::Simple ? DrawMode::Stretch : DrawMode::Fixed;
  TargetOf<CanvasSpriteRenderer>(*this).SetMode(ConvertMode(type, plain));
}
void DynamicCanvasSpriteRenderer::Show(Engine::Sprite sprite) {
  TargetOf<CanvasSpriteRenderer>(*this).SetPicture(std::move(sprite));
}
void DynamicCanvasSpriteRenderer::SetSpriteNativeSize() {
  // The native size is a drawing mode here and not a size of the node, so a later record with an
  // image type replaces it.
  TargetOf<CanvasSpriteRenderer>(*this).SetMode(DrawMode::Fixed);
}

Engine::Sprite DynamicSpriteRenderer::GetCurrentSprite() const {
  return TargetOf<Engine::SpriteRenderer>(*this).Picture();
}
auto DynamicSpriteRenderer::GetImageType() const -> ImageType {
  return ConvertMode(TargetOf<Engine::SpriteRenderer>(*this).DrawMode(), ImageType::Simple);
}
void DynamicSpriteRenderer::SetImageType(ImageType type) {
  TargetOf<Engine::SpriteRenderer>(*this).SetDrawMode(ConvertMode(type, Engine::SpriteRenderer::Mode::Simple));
}
void DynamicSpriteRenderer::Show(Engine::Sprite sprite) {
  TargetOf<Engine::SpriteRenderer>(*this).SetPicture(std::move(sprite));
}

}  // namespace Common::DynamicAssets
