/*
 * Gives the node's picture the sprite of the current language while enabled. The sprite's name is
 * settled at creation, from the picture or from the field; each enabling then subscribes to
 * changes of the locale and runs the same update at once. That update loads the atlas
 * asynchronously, and _lastLocale tells it whether its answer is still wanted.
 */
#include "presentation/components/LocalizeSpriteFromAtlas.h"

#include "assets/provider/IAssetProvider.h"
#include "base/Log.h"
#include "engine/graphics/SpriteRenderer.h"
#include "engine/localization/StringTables.h"
#include "engine/ui/Image.h"
#include "presentation/graphics/CanvasSpriteRenderer.h"

namespace Common {
using Engine::Sprite;
using Engine::StringTables;

// Calls this with the picture on the node; false: there is none.
template <class F>
static bool WithPicture(Engine::Node& node, F call) {
  auto take = [&](auto* picture) {
    if (picture) call(*picture);
    return picture != nullptr;
  };
  return take(node.Get<Engine::Image>()) || take(node.Get<CanvasSpriteRenderer>()) ||
         take(node.Get<Engine::SpriteRenderer>());
}

void LocalizeSpriteFromAtlas::Describe(Fields<LocalizeSpriteFromAtlas>& f) {
  f("_spriteAtlas", &LocalizeSpriteFromAtlas::_spriteAtlas);
  f("_spriteName", &LocalizeSpriteFromAtlas::_spriteName);
  f("_overrideSpriteName", &LocalizeSpriteFromAtlas::_overrideSpriteName);
  f("_setNativeSize", &LocalizeSpriteFromAtlas::_setNativeSize);
}

void LocalizeSpriteFromAtlas::OnCreated() {
  // A picture that starts without a sprite has no name to give, so the flag goes up and the name
  // from the fields stays.
  bool isThere = WithPicture(Owner(), [this](auto& picture) {
    _overrideSpriteName |= !picture.Picture();
    if (!_overrideSpriteName) _spriteName = picture.Picture().Name();
  });
  if (!isThere) GetLogger<LocalizeSpriteFromAtlas>()->Error(Owner().Name() + " Missing Image component");
}

void LocalizeSpriteFromAtlas::OnEnabled() {
  _localeChanged = StringTables::Current().LocaleChanged.Subscribe(this, &LocalizeSpriteFromAtlas::UpdateAtlas);
  // Catches up with a change made while this was disabled; with the same locale it returns early.
  UpdateAtlas().Forget();
}

void LocalizeSpriteFromAtlas::OnDestroyed() {
  if (_assets) _assets->Dispose();
}

Task<> LocalizeSpriteFromAtlas::UpdateAtlas() {
  auto locale = StringTables::Current().SelectedLocale();
  if (locale == _lastLocale || locale.empty()) co_return;
  // Set before the load: a second call for this locale then stops above, and the check after the
  // await can see a newer one.
  _lastLocale = locale;
  auto key = _spriteAtlas + "_" + locale;
  auto atlas = co_await _assets->LoadAsync<Engine::ImageData>(key, Destroyed());
  if (locale != _lastLocale) co_return;  // another one was chosen meanwhile
  auto found = std::ranges::find(atlas->Sprites, _spriteName, &Engine::SpriteInfo::Name);
  bool isThere = found != atlas->Sprites.end();
  if (!isThere) {
    GetLogger<LocalizeSpriteFromAtlas>()->Warning("Sprite " + _spriteName + " not found in atlas " + key);
  }
  WithPicture(Owner(), [&](auto& picture) {
    // A missing sprite empties the picture, so that the one of the previous language does not
    // stay.
    picture.SetPicture(isThere ? Sprite(atlas, &*found) : Sprite());
    if constexpr (requires { picture.SetNativeSize(); }) {
      if (_setNativeSize) picture.SetNativeSize();
    }
  });
}

}  // namespace Common
