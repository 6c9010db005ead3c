/*
 * Keeps the cached Facebook picture and its listeners in step, and ends the Facebook session.
 * Pictures are cached as plain pixels and become textures only when they are handed out.
 */
#include "session/account/facebook/FacebookAccount.h"

#include "engine/graphics/Picture.h"
#include "engine/graphics/Texture.h"

namespace Common::Account {

static Ref<Engine::Texture> TextureOf(const Ref<const Engine::Picture>& picture) {
  if (!picture) return nullptr;
  return std::make_shared<Engine::Texture>(Engine::ivec2(picture->Width, picture->Height),
                                           Engine::TextureOptions{.HasSmallForms = true}, picture->Pixels);
}

Task<> FacebookPictureService::SetImage(Ref<const Engine::Picture> image, CancellationToken token) {
  co_await _cacheService->CacheImage(image, CacheKey, token);
  // Without a listener no texture is built.
  if (PictureUpdated.HasSubscribers()) PictureUpdated.SafeInvoke(TextureOf(image));
}

Task<Ref<Engine::Texture>> FacebookPictureService::GetImage(CancellationToken token) {
  co_return TextureOf(co_await _cacheService->GetImage(CacheKey, token));
}

void FacebookPictureService::DeleteImages(bool notifyImageUpdated) {
  _cacheService->Delete(CacheKey);
  // Null tells the listeners that the picture is gone.
  if (notifyImageUpdated) PictureUpdated.SafeInvoke(nullptr);
}

void FacebookAccount::SignOut() {
  // The first check keeps the others from reaching an SDK that isn't initialized.
  if (_sdk->IsInitialized() && _sdk->IsLoggedIn()) _sdk->LogOut();
  _pictures->DeleteImages(true);
}

}  // namespace Common::Account
