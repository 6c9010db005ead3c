#pragma once
#include "base/Container.h"
#include "base/Event.h"
#include "base/Task.h"
#include "engine/graphics/Sprite.h"
#include "engine/scene/Node.h"

namespace Common {
struct IAssetProvider;

/// Gives the picture on its node, of whatever kind it is, the sprite of the same name from the atlas of the player's
/// language: "Signs_en", "Signs_de"...
class LocalizeSpriteFromAtlas : public Engine::Component {
 public:
  void Construct(Ref<IAssetProvider> assets) { _assets = std::move(assets); }
  const std::string& SpriteName() const { return _spriteName; }
  void SetSpriteName(std::string name) { _spriteName = std::move(name); }
  /// The name is the one that was set, and not that of the picture.
  bool OverrideSpriteName() const { return _overrideSpriteName; }
  void SetOverrideSpriteName(bool isOverridden) { _overrideSpriteName = isOverridden; }
  static void Describe(Fields<LocalizeSpriteFromAtlas>& f);

 protected:
  void OnCreated() override;
  void OnEnabled() override;
  void OnDisabled() override { _localeChanged.Dispose(); }
  void OnDestroyed() override;

 private:
  Task<> UpdateAtlas();
  std::string _spriteAtlas;  // without the language
  std::string _spriteName;   // taken from the picture that it begins with, if it may and there is one
  bool _overrideSpriteName = false;
  bool _setNativeSize = true;  // of images
  std::string _lastLocale;
  Ref<IAssetProvider> _assets;
  Subscription _localeChanged;
};

}  // namespace Common
