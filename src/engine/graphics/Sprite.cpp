/*
 * Describes sprites of an atlas in scene units, finds them by key and turns them into quads of a
 * mesh. An atlas page becomes a texture only when Page is first asked for it, and all sprites of
 * that page then share it. The table of atlases holds them weakly, so a key finds something only
 * while somebody uses the atlas. Plain, sliced and tiled shapes take their picture from the
 * sprite, cutting off what lies outside its drawn part.
 */
#include "engine/graphics/Sprite.h"

#include "engine/content/AssetData.h"
#include "engine/content/PictureDetail.h"
#include "engine/content/WaitingPages.h"
#include "engine/graphics/ComingPictures.h"
#include "engine/graphics/Texture.h"
#include "engine/graphics/Window.h"

namespace Engine {

Sprite::Sprite(const SpriteData& data) : Sprite(data.Image, data.Info) {}

Sprite Sprite::Of(Ref<Texture> texture, vec2 size) {
  auto image = std::make_shared<ImageData>();
  auto pixels = texture->Size();
  SpriteInfo info;
  info.Rect = {0, 0, pixels.x, pixels.y};
  info.Width = pixels.x;
  info.Height = pixels.y;
  // The height alone sets the scale: 50 pixels shown 100 units high give 0.5, and the width
  // follows from the texture's own shape.
  info.PixelsPerUnit = float(pixels.y) / size.y;
  image->Sprites.push_back(info);
  image->Pages.push_back({pixels.x, pixels.y, {}, nullptr, std::move(texture)});
  // The pointer stays valid because the sprite holds the image and its list doesn't grow any more.
  return {image, &image->Sprites[0]};
}

vec2 Sprite::Size() const { return vec2(_info->Width, _info->Height) / _info->PixelsPerUnit; }
vec2 Sprite::Pivot() const { return {_info->PivotX, _info->PivotY}; }

vec4 Sprite::Border() const {
  auto& border = _info->Border;
  return vec4(border.Left, border.Bottom, border.Right, border.Top) / _info->PixelsPerUnit;
}

Rect Sprite::Drawn() const {
  auto& rect = _info->Rect;
  // Top is counted downwards and the scene upwards: with a height of 100, 10 cut off above and 60
  // left, the lower edge lies at 30.
  vec2 from(_info->Left, _info->Height - _info->Top - rect.Height);
  return {from / _info->PixelsPerUnit, (from + vec2(rect.Width, rect.Height)) / _info->PixelsPerUnit};
}

Rect Sprite::Uv() const {
  auto& page = _image->Pages[size_t(_info->Page)];
  auto& rect = _info->Rect;
  vec2 size(page.Width, page.Height);
  // Rows of the page run downwards, so the lower corner takes the larger y and the picture stands
  // upright in the scene.
  return {vec2(rect.X, rect.Y + rect.Height) / size, vec2(rect.X + rect.Width, rect.Y) / size};
}

Ref<Texture> Sprite::Page() const {
  auto& page = _image->Pages[size_t(_info->Page)];
  // Without a window the pixels stay where they are, and a later call can still make the texture.
  if (!page.Texture && Window::Current()) {
    TextureOptions options;
    constexpr int kLargestAtlas = 2048;  // what is larger is a background, shown at about its own size
    options.HasSmallForms =
        page.Width <= kLargestAtlas && PictureDetail::ReductionOf(page) == 1;  // a reduced one is small already
    auto texture = std::make_shared<Texture>(page, options);
    if (!DoWholePagesWait()) texture->Id();
    page.Texture = texture;
    // The texture takes over from here. The page's bytes are let go, so a page can be turned into
    // a texture only once, and page.Texture has to be set by then.
    page.Pixels = {};
    page.Memory = nullptr;
  }
  return std::static_pointer_cast<Texture>(page.Texture);
}

// ---- by key

static std::map<std::string, Weak<ImageData>, std::less<>>& Atlases() {
  static std::map<std::string, Weak<ImageData>, std::less<>> atlases;
  return atlases;
}

/// Stands in for a damaged atlas: all its sprites are there, and show nothing.
static const Ref<ImageData>& MissingAtlas() {
  static const Ref<ImageData> missing = [] {
    static constexpr std::uint8_t kSeeThrough[4] = {};
    auto image = std::make_shared<ImageData>();
    image->Pages.push_back({1, 1, kSeeThrough});
    image->Sprites.push_back({.Rect = {0, 0, 1, 1}, .Width = 1, .Height = 1});
    return image;
  }();
  return missing;
}

void Sprites::Add(std::string key, const Ref<ImageData>& atlas) {
  if (atlas) ComingPictures::Add(atlas);
  Atlases()[std::move(key)] = atlas ? atlas : MissingAtlas();
}

Ref<ImageData> Sprites::Atlas(std::string_view key) {
  auto found = Atlases().find(key);
  return found == Atlases().end() ? nullptr : found->second.lock();
}

Sprite Sprites::Find(std::string_view key) {
  auto bracket = key.find('[');
  auto image = Atlas(key.substr(0, bracket));
  if (!image) return {};
  // Whatever name the key asks for, a damaged atlas gives its one see-through sprite.
  if (image == MissingAtlas()) return {image, &image->Sprites[0]};
  std::string_view name;
  // In "Cards[red]" the bracket is at 5 of 10 characters, so 3 are taken from 6 on. Without a
  // closing bracket the name stays empty.
  if (bracket != key.npos && key.ends_with(']')) name = key.substr(bracket + 1, key.size() - bracket - 2);
  auto* info = image->Find(name);
  return info ? Sprite(image, info) : Sprite();
}

// Must not be called for no sprite, as the name is read from its info. A sprite whose atlas isn't
// in the table gives its bare name.
std::string Sprites::KeyOf(const Sprite& sprite) {
  for (auto& [key, atlas] : Atlases()) {
    if (atlas.lock() != sprite.Image()) continue;
    return sprite.Name().empty() ? key : key + "[" + sprite.Name() + "]";
  }
  return sprite.Name();
}

// ---- shapes

/// Draws the part `from` of the sprite's own area, in scene units, at `to`; the sprite as a whole covers `whole`.
static void AddPart(MeshBuilder& mesh, const Rect& drawn, const Rect& uv, const Rect& from, const Rect& to,
                    const Rect& whole, PackedColor color) {
  // Only the drawn part has pixels, so the rest of the cell is left bare. If a cell from 0 to 30
  // goes to 0 to 60 and drawing starts at 10, the quad starts at 20.
  Rect seen{glm::max(from.Min, drawn.Min), glm::min(from.Max, drawn.Max)};
  if (seen.Min.x >= seen.Max.x || seen.Min.y >= seen.Max.y) return;
  auto convert = [](vec2 point, const Rect& a, const Rect& b) { return b.Min + (point - a.Min) / a.Size() * b.Size(); };
  mesh.Part({convert(seen.Min, from, to), convert(seen.Max, from, to)},
            {convert(seen.Min, drawn, uv), convert(seen.Max, drawn, uv)}, color, whole);
}

void AddSprite(MeshBuilder& mesh, const Sprite& sprite, const Rect& place, PackedColor color) {
  // A mesh has one picture. The first sprite sets it, and later ones have to come from the same
  // page.
  if (!mesh.Picture) mesh.Picture = sprite.Page();
  vec2 scale = place.Size() / sprite.Size();
  auto drawn = sprite.Drawn();
  // The cut-off edges stay empty: a sprite of 100, drawn from 10 to 90, covers 20 to 180 of a
  // place 200 wide.
  Rect to{place.Min + drawn.Min * scale, place.Min + drawn.Max * scale};
  mesh.Part(to, sprite.Uv(), color, to);
}

namespace {
/// A sprite cut along its border: four lines each way, on the sprite and where they come to lie.
struct Cuts {
  vec2 From[4], To[4];

  Cuts(const Sprite& sprite, const Rect& place, float borderScale) {
    vec4 border = sprite.Border();
    vec2 size = sprite.Size(), low(border.x, border.y), high(border.z, border.w);
    vec2 lowTo = low * borderScale, highTo = high * borderScale;
    // Where both borders don't fit they share the room.
    vec2 fit = glm::min(vec2(1), place.Size() / glm::max(lowTo + highTo, vec2(1e-6f)));
    From[0] = vec2(0);
    From[1] = low;
    From[2] = size - high;
    From[3] = size;
    To[0] = place.Min;
    // Two borders of 30 on a place 40 wide give a fit of 2/3, so each takes 20 and the middle
    // vanishes. Each direction is reckoned by itself.
    To[1] = place.Min + lowTo * fit;
    To[2] = place.Max - highTo * fit;
    To[3] = place.Max;
  }
  // There are four lines but three cells each way, so x and y go from 0 to 2.
  static Rect Cell(const vec2 (&lines)[4], int x, int y) {
    return {{lines[x].x, lines[y].y}, {lines[x + 1].x, lines[y + 1].y}};
  }
};
}  // namespace

void AddSliced(MeshBuilder& mesh, const Sprite& sprite, const Rect& place, PackedColor color, float borderScale,
               Middle middle) {
  if (!mesh.Picture) mesh.Picture = sprite.Page();
  auto drawn = sprite.Drawn(), uv = sprite.Uv();
  Cuts cuts(sprite, place, borderScale);
  for (int y = 0; y < 3; ++y) {
    for (int x = 0; x < 3; ++x) {
      if (x == 1 && y == 1 && middle == Middle::Empty) continue;
      auto to = Cuts::Cell(cuts.To, x, y);
      // A sprite without a border has empty cells everywhere but in the middle, and these add
      // nothing to the mesh.
      if (to.Size().x > 0 && to.Size().y > 0) AddPart(mesh, drawn, uv, Cuts::Cell(cuts.From, x, y), to, place, color);
    }
  }
}

void AddTiled(MeshBuilder& mesh, const Sprite& sprite, const Rect& place, PackedColor color, float tileScale,
              Middle middle) {
  if (!mesh.Picture) mesh.Picture = sprite.Page();
  auto drawn = sprite.Drawn(), uv = sprite.Uv();
  Cuts cuts(sprite, place, tileScale);
  bool hasBorder = sprite.Border() != vec4(0);
  for (int y = 0; y < 3; ++y) {
    for (int x = 0; x < 3; ++x) {
      if (x == 1 && y == 1 && middle == Middle::Empty) continue;
      auto from = Cuts::Cell(cuts.From, x, y), to = Cuts::Cell(cuts.To, x, y);
      if (from.Size().x <= 0 || from.Size().y <= 0) continue;
      // Corners take their whole cell as one tile. Edges repeat in one direction only, the middle
      // in both.
      vec2 tile(x == 1 ? from.Size().x * tileScale : to.Size().x, y == 1 ? from.Size().y * tileScale : to.Size().y);
      if (tile.x <= 0 || tile.y <= 0) continue;
      constexpr float kRounding = 0.01f;
      constexpr float kMostTiles = 200;  // a tiny tile on a huge place would never end
      // Larger tiles instead of more: at most about 200 each way in a cell.
      tile = glm::max(tile, to.Size() / kMostTiles);
      // A cell of 100 with tiles of 30 holds 3.33, rounded to 3, so each becomes 33.3 wide.
      // Without a border they stay 30 and the last is cut.
      if (hasBorder)
        tile = to.Size() / glm::max(vec2(1), glm::round(to.Size() / tile));  // seams meet the corners whole
      // Adding up tiles leaves small errors. The margin keeps a sliver from being added when the
      // last tile ends just short of the edge.
      for (float bottom = to.Min.y; bottom < to.Max.y - kRounding; bottom += tile.y) {
        for (float left = to.Min.x; left < to.Max.x - kRounding; left += tile.x) {
          // Source and target are cut by the same share, so the picture isn't squeezed: with tiles
          // of 30 on 100, the fourth starts at 90 and shows a third.
          vec2 at(left, bottom), share = glm::min(vec2(1), (to.Max - at) / tile);  // the last one is cut off
          AddPart(mesh, drawn, uv, {from.Min, from.Min + from.Size() * share}, {at, at + tile * share}, place, color);
        }
      }
    }
  }
}

}  // namespace Engine

// In texts a sprite stands as its key and none as null. Reading looks the key up in the table, so
// the atlas has to be there before.
const TypeInfo& TypeOf<Engine::Sprite>::Info() {
  using Engine::Sprite;
  static const TypeInfo info = [] {
    TypeInfo made;
    made.Read = [](const TypeInfo&, JsonReader& reader, void* value) {
      *static_cast<Sprite*>(value) = reader.IsNull() ? Sprite() : Engine::Sprites::Find(reader.Text());
    };
    made.Write = [](const TypeInfo&, JsonWriter& writer, const void* value) {
      auto& sprite = *static_cast<const Sprite*>(value);
      // None has to be sorted out first, because KeyOf reads the sprite's name.
      if (sprite) {
        writer.Text(Engine::Sprites::KeyOf(sprite));
      } else {
        writer.Null();
      }
    };
    // The copy shares the atlas with the original and helps to keep it in memory.
    made.Copy = [](const TypeInfo&, Copier&, void* to, const void* from) {
      *static_cast<Sprite*>(to) = *static_cast<const Sprite*>(from);
    };
    made.IsZero = [](const TypeInfo&, const void* value) { return !*static_cast<const Sprite*>(value); };
    made.CanBeNull = true;
    return made;
  }();
  return info;
}
