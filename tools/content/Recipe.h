#pragma once
#include <filesystem>
#include <map>
#include <string>
#include <vector>

/// A JSON value of the sound recipes. What is asked for and missing or of another kind fails with its name.
struct Recipe {
  enum Kind { Number, Text, List, Object };
  Kind Is = Number;
  double Value = 0;
  std::string Words;
  std::vector<Recipe> Items;
  std::map<std::string, Recipe> Fields;
  std::string Feature;  // of a whole effect or piece of music: the file that it stands in

  const Recipe& Get(const std::string& name, Kind kind) const;
  const Recipe* Find(const std::string& name, Kind kind) const;
  double Num(const std::string& name, double otherwise) const;
  std::string Str(const std::string& name, const std::string& otherwise = "") const;
  /// The number at a place of a list that may be missing or shorter.
  static double At(const Recipe* list, std::size_t index, double otherwise);
  /// Everything in it as one text: equal recipes, equal texts.
  std::string Describe() const;
  /// Catches typing errors: every field must be one of these words.
  void AllowOnly(const std::string& words) const;
};

/// The instruments, effects and music of all files in the folder. Fails when a name stands in two.
Recipe ReadRecipeBook(const std::filesystem::path& folder);
std::vector<std::string> Split(const std::string& text);
