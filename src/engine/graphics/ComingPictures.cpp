#include "engine/graphics/ComingPictures.h"

#include "engine/content/PictureDetail.h"
#include "engine/content/WaitingPages.h"
#include "engine/graphics/Sprite.h"

namespace Engine {

static std::vector<Weak<ImageData>> gComing;

void ComingPictures::Add(const Ref<ImageData>& atlas) {
  if (!PictureDetail::IsHalf() && !DoWholePagesWait()) gComing.push_back(atlas);
}

bool ComingPictures::PutPageOnCard() {
  for (; !gComing.empty(); gComing.pop_back()) {
    auto atlas = gComing.back().lock();
    if (!atlas) continue;
    auto isMissing = [&](const SpriteInfo& sprite) { return !atlas->Pages[size_t(sprite.Page)].Texture; };
    auto sprite = std::ranges::find_if(atlas->Sprites, isMissing);
    if (sprite != atlas->Sprites.end()) return Sprite(atlas, &*sprite).Page() != nullptr;
  }
  return false;
}

}  // namespace Engine
