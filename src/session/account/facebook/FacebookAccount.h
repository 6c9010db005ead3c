/*
 * Declares the picture store and the sign-out that clears it. Both work on one cached picture, and
 * the account holds the same service that fills it, so a sign-out reaches what a login stored.
 */
#pragma once
#include "assets/images/ImageCacheService.h"
#include "engine/device/SocialSignIn.h"
#include "map/scene/api/MapQuestions.h"
#include "session/account/api/Account.h"

namespace Common::Account {

/// Keeps the player's one picture from run to run.
class FacebookPictureService : public Object, public Features::Map::IFacebookPictureService {
 public:
  explicit FacebookPictureService(Ref<IImageCacheService> cache) : _cacheService(std::move(cache)) {}

  Task<> SetImage(Ref<const Engine::Picture> image, CancellationToken token);
  // Gives null when the cache has no picture.
  Task<Ref<Engine::Texture>> GetImage(CancellationToken token) override;
  bool ContainImage() const { return _cacheService->ContainImage(CacheKey); }
  void DeleteImages(bool notifyImageUpdated);

 private:
  // One key for storing, reading and deleting, whoever the player is; the former player's picture
  // must therefore be deleted at sign-out.
  static constexpr auto CacheKey = "Facebook_";
  Ref<IImageCacheService> _cacheService;
};

class FacebookAccount : public Object, public ISocialAccount {
 public:
  FacebookAccount(Ref<Engine::IFacebookSdk> sdk, Ref<FacebookPictureService> pictures)
      : _sdk(std::move(sdk)), _pictures(std::move(pictures)) {}
  void SignOut() override;

 private:
  Ref<Engine::IFacebookSdk> _sdk;
  Ref<FacebookPictureService> _pictures;
};

}  // namespace Common::Account
