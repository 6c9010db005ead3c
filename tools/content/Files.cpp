#include "Files.h"

#include <algorithm>
#include <fstream>
#include <sstream>
#include <stdexcept>

std::string ReadFile(const std::filesystem::path& file) {
  std::ifstream in(file, std::ios::binary);
  if (!in) throw std::runtime_error("can't read " + file.string());
  std::ostringstream text;
  text << in.rdbuf();
  return std::move(text).str();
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

std::vector<std::filesystem::path> FilesIn(const std::filesystem::path& folder, std::string_view ending) {
  std::vector<std::filesystem::path> files;
  for (auto& entry : std::filesystem::directory_iterator(folder)) {
    if (entry.path().extension() == ending) files.push_back(entry.path());
  }
  std::ranges::sort(files);
  return files;
}

void InFile(const std::filesystem::path& file, const std::function<void(const std::string&)>& read) {
  std::string text = ReadFile(file);
  try {
    read(text);
  } catch (const std::exception& e) {
    throw std::runtime_error(file.string() + ": " + e.what());
  }
}

std::string Replaced(std::string text, std::string_view what, std::string_view with) {
  for (auto at = text.find(what); at != text.npos; at = text.find(what, at + with.size())) {
    text.replace(at, what.size(), with);
  }
  return text;
}
