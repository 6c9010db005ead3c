/*
 * Declares the parts that a skin can change: a node's state, its place, the alignment of its text
 * and three kinds of picture. Each takes a task through ApplyDynamicAssetTask, acts on the records
 * it has handlers for and keeps what the template had, so that SetDefaults can restore it.
 * Pictures share the handling of keys, sprites and records in DynamicSpriteAdapter, and the
 * classes below it only reach the component that draws.
 */
#pragma once

#include "presentation/skins/DynamicView.h"

namespace Common::DynamicAssets {

/// Switches its node on or off.
class DynamicGameObject : public DynamicComponent {
 public:
  static void Describe(Fields<DynamicGameObject>& f) { f.Base<DynamicComponent>(); }
  void ApplyEnableGameObject(const EnableGameObjectTaskData& data);
  void ApplyDynamicAssetTask(const DynamicAssetTask& task) override;
  void SetDefaults() override;

 private:
  // None until a skin first switches the node; afterwards it keeps the template's state for good.
  std::optional<bool> _default;
};

/// Places its node, counted from the middle of the parent.
class DynamicRectTransform : public DynamicComponent {
 public:
  static void Describe(Fields<DynamicRectTransform>& f) { f.Base<DynamicComponent>(); }
  void TranslateObject(Engine::vec2 position);
  void ResizeObject(Engine::vec2 size);
  /// Times the scale that the template gave.
  void ScaleObject(Engine::vec2 scale);
  void ApplyDynamicAssetTask(const DynamicAssetTask& task) override;
  void SetDefaults() override;

 protected:
  void OnEnabled() override;

 private:
  // Saved and restored as a whole, so a skin that only moved the node also has its size and scale
  // written back.
  struct Place {
    Engine::vec2 Position, Size;
    Engine::vec3 Scale;
  };
  const Place& Remember();

  // Unlike the memory of the other parts, this is emptied by SetDefaults.
  std::optional<Place> _default;
};

/// Aligns the text on its node.
class DynamicText : public DynamicComponent {
 public:
  static void Describe(Fields<DynamicText>& f) { f.Base<DynamicComponent>(); }
  // Takes the horizontal bits from the number and leaves the vertical ones of the text alone.
  void SetHorizontalAlign(int align);
  void ApplyDynamicAssetTask(const DynamicAssetTask& task) override;
  void SetDefaults() override;

 private:
  // Holds the full alignment, though only its horizontal bits are put back.
  std::optional<int> _defaultHorizontalAlign;
};

/// Base of the three kinds of picture. Its key is "atlas/sprite".
class DynamicSpriteAdapter : public DynamicComponent {
 public:
  using ImageType = Engine::Image::Mode;
  static void Describe(Fields<DynamicSpriteAdapter>& f);

  virtual Engine::Sprite GetCurrentSprite() const = 0;
  virtual ImageType GetImageType() const = 0;
  // Remembers the template's sprite, silences the localized one where that is asked for, and then
  // calls Show.
  void SetSprite(Engine::Sprite sprite);
  virtual void SetImageType(ImageType type) = 0;
  void ApplyFillTaskData(SpriteFillMode fillMode);
  void ApplyDynamicAssetTask(const DynamicAssetTask& task) override;
  /// Only the sprite goes back.
  void SetDefaults() override;

 protected:
  // Only puts the sprite on the target. It serves both the skin and the way back, so remembering
  // must stay in SetSprite.
  virtual void Show(Engine::Sprite sprite) = 0;
  // Does nothing by default, so a kind that doesn't override it accepts a Native record without
  // effect.
  virtual void SetSpriteNativeSize() {}
  // Throws unless overridden, which ends the applying of the whole skin.
  virtual void FillSpriteByParent();
  std::string AssetKeyInternal() const override;
  // Applies to keys set by code: exactly one slash, with text on both sides. The key made from the
  // fields below doesn't pass through it.
  bool ValidateAssetKey(const std::string& assetKey) const override;

 private:
  // An empty atlas stands for "default". An empty sprite key makes AssetKey throw, unless the key
  // comes from the code.
  std::string _atlasKey, _spriteKey;
  // Adds "_shared" to the end of the key.
  bool _isSharedSprite = false;
  bool _isLocalizableSprite = false;  // the skin's sprite beats that of the language
  Engine::Sprite _defaultSprite;
};

class DynamicImage : public DynamicSpriteAdapter {
 public:
  static void Describe(Fields<DynamicImage>& f) { f.Base<DynamicSpriteAdapter>(); }
  Engine::Sprite GetCurrentSprite() const override;
  ImageType GetImageType() const override;
  void SetImageType(ImageType type) override;

 protected:
  void Show(Engine::Sprite sprite) override;
  void SetSpriteNativeSize() override;
};

class DynamicCanvasSpriteRenderer : public DynamicSpriteAdapter {
 public:
  static void Describe(Fields<DynamicCanvasSpriteRenderer>& f) { f.Base<DynamicSpriteAdapter>(); }
  Engine::Sprite GetCurrentSprite() const override;
  ImageType GetImageType() const override;
  void SetImageType(ImageType type) override;

 protected:
  void Show(Engine::Sprite sprite) override;
  void SetSpriteNativeSize() override;
  // Accepts a Fill record and changes nothing, where the base class would throw.
  void FillSpriteByParent() override {}
};

// Overrides neither of the two size methods, so a Native record has no effect here and a Fill
// record throws.
class DynamicSpriteRenderer : public DynamicSpriteAdapter {
 public:
  static void Describe(Fields<DynamicSpriteRenderer>& f) { f.Base<DynamicSpriteAdapter>(); }
  Engine::Sprite GetCurrentSprite() const override;
  ImageType GetImageType() const override;
  void SetImageType(ImageType type) override;

 protected:
  void Show(Engine::Sprite sprite) override;
};

}  // namespace Common::DynamicAssets
