#pragma once
#include <cstdint>
#include <filesystem>
#include <string>
#include <vector>

/// RGBA, colour multiplied by alpha, rows from the top.
struct Picture {
  int Width = 0, Height = 0;
  std::vector<std::uint8_t> Pixels;

  Picture() = default;
  Picture(int width, int height) : Width(width), Height(height), Pixels(std::size_t(width) * height * 4) {}
  std::uint8_t* At(int x, int y) { return &Pixels[(std::size_t(y) * Width + x) * 4]; }
  const std::uint8_t* At(int x, int y) const { return &Pixels[(std::size_t(y) * Width + x) * 4]; }
  bool operator==(const Picture&) const = default;
};

/// Renders an SVG text to the whole picture. It may use the drawings in the folder: href="cards.svg#front".
Picture Draw(const std::string& svg, const std::filesystem::path& folder, int width, int height,
             const std::string& css = {});

void SavePng(const Picture& picture, const std::filesystem::path& file);
