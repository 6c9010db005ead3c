#include "localservices/Options.h"

#include <algorithm>
#include <charconv>
#include <ranges>

namespace LocalServices {

// A service that brings a fault of its own adds its name here.
static constexpr std::string_view kFaultNames[] = {"offline", "maintenance",      "other-device",
                                                   "ban",     "self-exclusion",   "age",
                                                   "deleted", "pending-purchase", "declined-purchase"};

static int NumberOf(const std::string& option, std::string_view text, int most) {
  int number = 0;
  auto [end, failure] = std::from_chars(text.begin(), text.end(), number);
  if (failure == std::errc() && end == text.end() && number >= 1 && number <= most) return number;
  throw WrongOption(option + " takes a number from 1 to " + std::to_string(most) + ".");
}

static void ReadFlags(std::string_view text, std::map<std::string, bool>& flags) {
  for (auto piece : std::views::split(text, ',')) {
    std::string_view flag(piece.begin(), piece.end());
    bool isOn = flag.ends_with("=on");
    if (!isOn && !flag.ends_with("=off")) throw WrongOption("--flags takes NAME=on,NAME=off.");
    flags[std::string(flag.substr(0, flag.rfind('=')))] = isOn;
  }
}

static std::string FaultOf(std::string_view text) {
  if (std::ranges::count(kFaultNames, text)) return std::string(text);
  std::string message = "--fault takes one of:";
  for (auto name : kFaultNames) message.append(" ").append(name);
  throw WrongOption(message);
}

Options Options::TakeFrom(std::vector<const char*>& arguments) {
  Options options;
  std::vector<const char*> others;
  for (size_t i = 0; i < arguments.size(); ++i) {
    std::string name = arguments[i];
    auto value = [&]() -> std::string_view {
      if (++i == arguments.size()) throw WrongOption(name + " needs a value.");
      return arguments[i];
    };
    if (name == "--services") {
      options.Services = value();
    } else if (name == "--level") {
      options.Level = NumberOf(name, value(), 99'999);
    } else if (name == "--flags") {
      ReadFlags(value(), options.Flags);
    } else if (name == "--link") {
      options.Link = value();
    } else if (name == "--days") {
      options.Days = NumberOf(name, value(), 3650);
    } else if (name == "--give") {
      options.Give.emplace_back(value());
    } else if (name == "--fault") {
      options.Faults.insert(FaultOf(value()));
    } else {
      others.push_back(arguments[i]);
    }
  }
  arguments = std::move(others);

  if (!options.UsesRealServices()) {
    if (options.Services.contains("://")) throw WrongOption("--services takes https://... or a folder.");
  } else if (options.Level || options.Days || !options.Flags.empty() || !options.Faults.empty() ||
             !options.Give.empty()) {
    throw WrongOption("--level, --flags, --days, --give and --fault work only with the local services.");
  } else if (!options.Services.ends_with('/')) {
    options.Services += '/';
  }
  return options;
}

}  // namespace LocalServices
