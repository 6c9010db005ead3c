/*
 * Builds the meshes of two kinds of image. The mirrored one fits the whole into its node, fills
 * the first part of it with the sprite, and then doubles the mesh once for each mirrored axis. The
 * other takes the mesh of the base class and adds a second set of coordinates.
 */
#include "presentation/components/MirrorImage.h"

#include "engine/scene/VectorFields.h"

namespace Common {
using Engine::MeshBuilder;
using Engine::Rect;
using Engine::vec2;

void MirrorImage::Describe(Fields<MirrorImage>& f) {
  f.Base<Image>();
  f("_direction", &MirrorImage::_direction);
  f("_offset", &MirrorImage::_offset);
}

void MirrorImage::SetDirection(MirrorDir direction) {
  if (std::exchange(_direction, direction) != direction) MarkStale();
}

vec2 MirrorImage::Copies() const {
  return {_direction == MirrorDir::Vertical ? 1 : 2, _direction == MirrorDir::Horizontal ? 1 : 2};
}

void MirrorImage::SetNativeSize() {
  if (!Picture()) return;
  // Copies() - 1 is 1 on a mirrored axis and 0 on the other: 100 x 50 with an offset of (10, 10)
  // becomes 210 x 50 when mirrored horizontally.
  vec2 offset = _direction == MirrorDir::Quater ? vec2(0) : _offset * (Copies() - vec2(1));
  Owner().SetSize(Picture().Size() * Copies() + offset);
}

// What a vertex says of its place between the edges now counts for the whole picture, so that the edges stay smooth and
// the middle has none.
static void Mirror(MeshBuilder& mesh, int axis, float sum) {
  auto place = [axis](Engine::Brush& paint) -> std::uint8_t& { return axis == 0 ? paint.A : paint.B; };
  static constexpr int kOrder[2][4] = {{1, 0, 3, 2}, {3, 2, 1, 0}};  // of a quad whose corners have changed places
  size_t count = mesh.Vertices.size();
  for (auto& vertex : mesh.Vertices) {
    // 0 to 255 becomes 0 to 127 here, and the copies get 255 to 128, so that the halves join.
    // Halved values end at 127, so the test below finds 128 only where it was left alone.
    if (!vertex.Paint.IsField && place(vertex.Paint) != 128) place(vertex.Paint) /= 2;
  }
  for (size_t quad = 0; quad + 3 < count; quad += 4) {
    for (int corner : kOrder[axis]) {
      auto vertex = mesh.Vertices[quad + size_t(corner)];
      vertex.Position[axis] = sum - vertex.Position[axis];
      if (!vertex.Paint.IsField && place(vertex.Paint) != 128) place(vertex.Paint) = 255 - place(vertex.Paint);
      mesh.Vertices.push_back(vertex);
    }
  }
}

void MirrorImage::OnFill(MeshBuilder& mesh) {
  if (!Picture()) return Image::OnFill(mesh);
  Rect room = Owner().Bounds();
  bool isStretched = DrawMode() != Mode::Sliced && DrawMode() != Mode::Tiled;
  if (vec2 whole = Picture().Size() * Copies(); PreserveAspect() && isStretched && whole.x > 0 && whole.y > 0) {
    vec2 fitted = whole * std::min(room.Size().x / whole.x, room.Size().y / whole.y);
    // The pivot shares out the spare room: 100 x 100 in 300 x 100 leaves 200, and a pivot of 0.5
    // puts half of it on the left.
    room.Min += (room.Size() - fitted) * Owner().Pivot();
    room.Max = room.Min + fitted;
  }
  Rect part{room.Min, room.Min + room.Size() / Copies()};
  auto color = Engine::Pack(Color());
  auto middle = FillCenter() ? Engine::Middle::Filled : Engine::Middle::Empty;
  if (DrawMode() == Mode::Sliced) {
    AddSliced(mesh, Picture(), part, color, BorderScale(), middle);
  } else if (DrawMode() == Mode::Tiled) {
    AddTiled(mesh, Picture(), part, color, BorderScale(), middle);
  } else {
    AddSprite(mesh, Picture(), part, color);
  }
  // With Quater the second pass also copies what the first one added: one quad becomes two, then
  // four.
  for (int axis : {0, 1}) {
    if (Copies()[axis] == 2) Mirror(mesh, axis, room.Min[axis] + room.Max[axis]);
  }
}

void SmoothFillImage::OnFill(MeshBuilder& mesh) {
  float amount = FillAmount();
  if (amount < 0.001f) return;
  Image::OnFill(mesh);
  for (auto& vertex : mesh.Vertices) {
    // Measured from the end where the bar begins: at an amount of 0.3 uv1.x is 0.7 there and 1 at
    // u = 0.3, or at u = 0.7 when reversed.
    float across = IsFillReversed() ? 1 - vertex.Uv.x : vertex.Uv.x;
    mesh.Uv1.emplace_back(1 - amount + across, vertex.Uv.y + amount, 0, 0);
  }
}

}  // namespace Common
