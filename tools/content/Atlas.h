#pragma once
#include "Drawings.h"
#include "Picture.h"
#include "SpriteTable.h"
#include "engine/content/ImageData.h"

/// An image with its pages; Engine::ImagePage::Pixels stay empty.
struct Atlas {
  Engine::ImageData Image;
  std::vector<Picture> Pages;
};

/// Draws the sprites, cuts off their see-through edges and packs them. Equal pictures are stored once.
Atlas MakeAtlas(const AtlasRow& row, const Drawings& drawings);
/// The SVG text that a sprite is drawn from.
std::string DocumentOf(const SpriteRow& row, const Drawings& drawings);

/// How far each pixel is from the outline of what is drawn: 0 at the spread (in pixels) outside, 255 at it inside.
/// The picture is so many times larger than the field.
Picture DistanceField(const Picture& large, int shrink, double spread);
