/*
 * Draws SVG text into a picture with librsvg and Cairo, and writes pictures out as PNG. Both ways
 * go through a Cairo surface whose bytes are reordered by hand, and the colours stay multiplied by
 * their alpha in between, so SavePng expects pictures in the form that Draw returns.
 */
#include "Picture.h"

#include <cairo.h>
#include <librsvg/rsvg.h>

#include <stdexcept>

namespace {
// Cairo's own types match their overloads exactly; GLib objects of whatever type fall to the void
// pointer. A unique_ptr doesn't call its deleter on null, so an absent base is fine.
struct Unref {
  void operator()(void* object) const { g_object_unref(object); }
  void operator()(cairo_surface_t* surface) const { cairo_surface_destroy(surface); }
  void operator()(cairo_t* canvas) const { cairo_destroy(canvas); }
};
template <class T>
using Held = std::unique_ptr<T, Unref>;

void Check(bool isGood, GError* error, const std::string& svg) {
  if (isGood) return;
  // The message is copied before the error that owns it is freed.
  std::string message = error ? error->message : "unknown error";
  g_clear_error(&error);
  throw std::runtime_error("can't draw " + svg.substr(0, 300) + ": " + message);
}
}  // namespace

Picture Draw(const std::string& svg, const std::filesystem::path& folder, int width, int height,
             const std::string& css) {
  GError* error = nullptr;
  // The stream reads svg's own memory without a copy, so the text has to outlive it.
  Held<GInputStream> stream(g_memory_input_stream_new_from_data(svg.data(), gssize(svg.size()), nullptr));
  // The file needn't exist: its name only gives the folder from which relative links in the
  // drawing are resolved.
  Held<GFile> base(folder.empty() ? nullptr : g_file_new_for_path((folder / "drawing.svg").c_str()));
  Held<RsvgHandle> drawing(
      rsvg_handle_new_from_stream_sync(stream.get(), base.get(), RSVG_HANDLE_FLAGS_NONE, nullptr, &error));
  Check(drawing != nullptr, error, svg);
  if (!css.empty()) {
    bool isSet =
        rsvg_handle_set_stylesheet(drawing.get(), reinterpret_cast<const guint8*>(css.data()), css.size(), &error);
    Check(isSet, error, css);
  }
  Held<cairo_surface_t> surface(cairo_image_surface_create(CAIRO_FORMAT_ARGB32, width, height));
  Held<cairo_t> canvas(cairo_create(surface.get()));
  RsvgRectangle all{0, 0, double(width), double(height)};
  Check(rsvg_handle_render_document(drawing.get(), canvas.get(), &all, &error), error, svg);
  // Cairo may still hold back drawing, so it is flushed before the pixels are read directly.
  cairo_surface_flush(surface.get());

  Picture picture(width, height);
  const unsigned char* rows = cairo_image_surface_get_data(surface.get());
  // Rows may be padded, so the next one starts a stride further and not width * 4.
  int stride = cairo_image_surface_get_stride(surface.get());
  for (int y = 0; y < height; ++y) {
    for (int x = 0; x < width; ++x) {  // from blue, green, red, alpha
      const unsigned char* from = rows + std::ptrdiff_t(y) * stride + x * 4;
      std::uint8_t* to = picture.At(x, y);
      to[0] = from[2];
      to[1] = from[1];
      to[2] = from[0];
      to[3] = from[3];
    }
  }
  return picture;
}

void SavePng(const Picture& picture, const std::filesystem::path& file) {
  Held<cairo_surface_t> surface(cairo_image_surface_create(CAIRO_FORMAT_ARGB32, picture.Width, picture.Height));
  unsigned char* rows = cairo_image_surface_get_data(surface.get());
  int stride = cairo_image_surface_get_stride(surface.get());
  for (int y = 0; y < picture.Height; ++y) {
    for (int x = 0; x < picture.Width; ++x) {
      const std::uint8_t* from = picture.At(x, y);
      unsigned char* to = rows + std::ptrdiff_t(y) * stride + x * 4;
      to[0] = from[2];
      to[1] = from[1];
      to[2] = from[0];
      to[3] = from[3];
    }
  }
  // Tells Cairo that the pixels were changed behind its back.
  cairo_surface_mark_dirty(surface.get());
  if (cairo_surface_write_to_png(surface.get(), file.c_str()) != CAIRO_STATUS_SUCCESS) {
    throw std::runtime_error("can't write " + file.string());
  }
}
