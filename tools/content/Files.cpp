#include "Files.h"

#include <fstream>
#include <stdexcept>

std::string ReadFile(const std::filesystem::path& file) {
  std::ifstream in(file, std::ios::binary);
  if (!in) throw std::runtime_error("can't read " + file.string());
  return {std::istreambuf_iterator<char>(in), {}};
}

void WriteFile(const std::filesystem::path& file, std::string_view content) {
  std::error_code missing;
  if (std::filesystem::file_size(file, missing) == content.size() && !missing && ReadFile(file) == content) return;
  auto fresh = file;
  fresh += ".new";
  std::ofstream out(fresh, std::ios::binary);
  out << content;
  out.close();
  if (!out) throw std::runtime_error("can't write " + fresh.string());
  std::filesystem::rename(fresh, file);
}

std::string Replaced(std::string text, std::string_view what, std::string_view with) {
  for (auto at = text.find(what); at != text.npos; at = text.find(what, at + with.size())) {
    text.replace(at, what.size(), with);
  }
  return text;
}
