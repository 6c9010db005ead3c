#include "Builder.h"

#include <atomic>
#include <future>
#include <map>
#include <sstream>
#include <thread>

#include "Files.h"

using Engine::BundleAsset;
using Engine::BundleWriter;
namespace fs = std::filesystem;

void InParallel(std::size_t count, const std::function<void(std::size_t)>& work) {
  std::atomic<std::size_t> next = 0;
  std::vector<std::future<void>> workers;
  for (unsigned i = 0; i < std::min<std::size_t>(count, std::max(1u, std::thread::hardware_concurrency())); ++i) {
    workers.push_back(std::async(std::launch::async, [&] {
      for (std::size_t at; (at = next++) < count;) {
        try {
          work(at);
        } catch (...) {
          next = count;
          throw;
        }
      }
    }));
  }
  for (auto& worker : workers) worker.wait();
  for (auto& worker : workers) worker.get();
}

namespace {

// '*' stands for anything.
bool Matches(std::string_view pattern, std::string_view key) {
  if (pattern.empty()) return key.empty();
  if (pattern[0] != '*') return !key.empty() && key[0] == pattern[0] && Matches(pattern.substr(1), key.substr(1));
  for (std::size_t skip = 0; skip <= key.size(); ++skip) {
    if (Matches(pattern.substr(1), key.substr(skip))) return true;
  }
  return false;
}

/// An asset of an earlier build, still packed.
struct Old {
  std::uint64_t Inputs = 0;
  std::shared_ptr<const std::string> File;
  std::uint64_t Start = 0;  // of the file's blocks
  BundleAsset Asset;

  Job::Blocks Read() const {
    Job::Blocks blocks;
    for (auto& block : Asset.Blocks) {
      blocks.push_back({File->substr(Start + block.Offset, block.Packed), block.Size, block.How});
    }
    return blocks;
  }
};

using Inputs = std::map<std::string, std::uint64_t>;

// Beside every bundle lies a list of what its assets were made from.
Inputs ReadInputs(const fs::path& file) {
  Inputs inputs;
  std::istringstream in(fs::exists(file) ? ReadFile(file) : "");
  std::string key;
  for (std::uint64_t hash; in >> hash && std::getline(in >> std::ws, key);) inputs[key] = hash;
  return inputs;
}

}  // namespace

Builder::Builder(fs::path out, const std::string& rules, std::uint64_t tool) : _out(std::move(out)), _tool(tool) {
  std::istringstream file(rules);
  for (std::string line; std::getline(file, line);) {
    std::istringstream words(line);
    Rule rule;
    if (!(words >> rule.Bundle) || rule.Bundle[0] == '#') continue;
    for (std::string word; words >> word;) {
      if (word == "remote")
        rule.IsRemote = true;
      else if (word.starts_with("label="))
        rule.Label = word.substr(6);
      else
        rule.Keys.push_back(word);
    }
    auto range = rule.Bundle.find('{');  // map_{1-46}: one bundle for each number, which stands for {} in the line
    if (range == std::string::npos) {
      _rules.push_back(rule);
      continue;
    }
    int from = std::stoi(rule.Bundle.substr(range + 1)),
        to = std::stoi(rule.Bundle.substr(rule.Bundle.find('-', range) + 1));
    std::string name = rule.Bundle.substr(0, range);
    for (int number = from; number <= to; ++number) {
      Rule one{name + std::to_string(number), Replaced(rule.Label, "{}", std::to_string(number)), rule.Keys,
               rule.IsRemote};
      for (auto& key : one.Keys) key = Replaced(key, "{}", std::to_string(number));
      _rules.push_back(one);
    }
  }
}

const Builder::Rule* Builder::RuleFor(const std::string& key) const {
  for (auto& rule : _rules) {
    if (std::ranges::any_of(rule.Keys, [&](auto& pattern) { return Matches(pattern, key); })) return &rule;
  }
  return nullptr;
}

int Builder::Build() {
  fs::create_directories(_out / "remote");
  std::map<std::string, std::vector<std::pair<const Job*, std::size_t>>> bundles;  // a job and which of its keys
  std::map<std::string, const Rule*> rules;
  std::set<std::string> keys;
  for (auto& job : _jobs) {
    job.Inputs ^= _tool;
    for (std::size_t i = 0; i < job.Keys.size(); ++i) {
      if (!keys.insert(job.Keys[i]).second) throw std::runtime_error("two assets are named " + job.Keys[i]);
      const Rule* rule = RuleFor(job.Keys[i]);
      std::string bundle = rule ? rule->Bundle : job.Folder;
      bundles[bundle].push_back({&job, i});
      rules[bundle] = rule;
    }
  }
  auto fileOf = [&](const std::string& bundle) {
    return _out / (rules[bundle] && rules[bundle]->IsRemote ? "remote" : "") / (bundle + ".bundle");
  };

  // What is there already.
  std::map<std::string, Old> old;
  std::set<std::string> stale;
  for (auto& [bundle, assets] : bundles) {
    fs::path file = fileOf(bundle), list = _out / (bundle + ".made");
    Inputs now, before = ReadInputs(list);
    for (auto& [job, i] : assets) now[job->Keys[i]] = job->Inputs;
    if (now == before && fs::exists(file)) continue;
    stale.insert(bundle);
    if (before.empty() || !fs::exists(file)) continue;
    auto bytes = std::make_shared<const std::string>(ReadFile(file));
    std::span all(reinterpret_cast<const std::uint8_t*>(bytes->data()), bytes->size());
    auto size = Engine::ByteReader(all.subspan(Engine::kBundleMark.size())).Get<std::uint64_t>();
    for (auto& asset : Engine::ReadBundleList(all.subspan(Engine::kBundleHead, size))) {
      old[asset.Key] = {before[asset.Key], bytes, Engine::kBundleHead + size, asset};
    }
  }

  // Make what is missing, all bundles side by side.
  std::vector<const Job*> wanted;
  std::map<const Job*, std::vector<Job::Blocks>> made;
  for (auto& bundle : stale) {
    for (auto& [job, i] : bundles[bundle]) {
      bool isKnown = old.contains(job->Keys[i]) && old[job->Keys[i]].Inputs == job->Inputs;
      if (!isKnown && !made.contains(job)) made[job], wanted.push_back(job);
    }
  }
  InParallel(wanted.size(), [&](std::size_t i) { made.at(wanted[i]) = wanted[i]->Make(); });

  std::vector<std::string> order(stale.begin(), stale.end());
  InParallel(order.size(), [&](std::size_t at) {
    const std::string& bundle = order[at];
    BundleWriter writer;
    std::string inputs;
    for (auto& [job, i] : bundles.at(bundle)) {
      auto fresh = made.find(job);
      const std::string& key = job->Keys[i];
      writer.Add(key, job->Kind, fresh != made.end() ? fresh->second[i] : old.at(key).Read());
      inputs += std::to_string(job->Inputs) + " " + key + "\n";
    }
    fs::path list = _out / (bundle + ".made");
    fs::remove(list);
    WriteFile(fileOf(bundle), writer.Finish());
    WriteFile(list, inputs);
  });

  std::vector<Engine::ListedBundle> listed;
  for (auto& [bundle, assets] : bundles) {
    auto& entry = listed.emplace_back();
    std::string bytes = ReadFile(fileOf(bundle));
    entry.Name = bundle + ".bundle", entry.Size = bytes.size(),
    entry.Hash = Engine::HashBytes(bytes.data(), bytes.size());
    if (rules[bundle] && !rules[bundle]->Label.empty()) entry.Labels.push_back(rules[bundle]->Label);
    for (auto& [job, i] : assets) entry.Keys.push_back(job->Keys[i]);
    std::ranges::sort(entry.Keys);
  }
  WriteFile(_out / "catalogue", Engine::WriteCatalogue(listed));
  fs::last_write_time(_out / "catalogue", fs::file_time_type::clock::now());  // newer than all that it was made from
  for (auto& entry : fs::recursive_directory_iterator(_out)) {                // of bundles that are no more
    fs::path file = entry.path(), bundle = file.stem();
    bool isKnown = bundles.contains(bundle);
    if (file.extension() == ".made" ? !isKnown
                                    : file.extension() == ".bundle" && (!isKnown || file != fileOf(bundle))) {
      fs::remove(file);
    }
  }
  return int(wanted.size());
}
