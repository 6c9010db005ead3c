/*
 * Keeps a stack of weak links to atlases and puts one missing page on the card with each call of
 * PutPageOnCard, newest atlas first. Each such call also notes its frame, by which Arrival tells
 * whether there is still time for this work.
 */
#include "engine/graphics/ComingPictures.h"

#include "base/FrameLoop.h"
#include "engine/content/PictureDetail.h"
#include "engine/content/WaitingPages.h"
#include "engine/graphics/Sprite.h"

namespace Engine {

static std::vector<Weak<ImageData>> gComing;
static long gLastFrameWithTime = -1;

/// None when all pages are on the card.
static const SpriteInfo* FindMissing(const ImageData& atlas) {
  auto isMissing = [&](const SpriteInfo& sprite) { return !atlas.Pages[size_t(sprite.Page)].Texture; };
  auto sprite = std::ranges::find_if(atlas.Sprites, isMissing);
  return sprite == atlas.Sprites.end() ? nullptr : &*sprite;
}

void ComingPictures::Add(const Ref<ImageData>& atlas) {
  if (!PictureDetail::IsHalf() && !DoWholePagesWait()) gComing.push_back(atlas);
}

bool ComingPictures::PutPageOnCard() {
  gLastFrameWithTime = FrameLoop::Main().Frame();
  for (; !gComing.empty(); gComing.pop_back()) {
    auto atlas = gComing.back().lock();
    if (auto* sprite = atlas ? FindMissing(*atlas) : nullptr) return Sprite(atlas, sprite).Page() != nullptr;
  }
  return false;
}

// If pages last had time in frame 7, this still waits in frame 8 and gives up in frame 9.
Task<> ComingPictures::Arrival(Ref<ImageData> atlas) {
  auto isComing = [&] {
    return FindMissing(*atlas) && std::ranges::any_of(gComing, [&](auto& coming) { return coming.lock() == atlas; });
  };
  while (isComing() && FrameLoop::Main().Frame() <= gLastFrameWithTime + 1) co_await NextFrame();
}

}  // namespace Engine
