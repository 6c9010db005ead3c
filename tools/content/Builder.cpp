#include "Builder.h"

#include <atomic>
#include <future>
#include <sstream>
#include <thread>

#include "Files.h"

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
      if (word == "remote") {
        rule.IsRemote = true;
      } else if (word.starts_with("label=")) {
        rule.Label = word.substr(6);
      } else {
        rule.Keys.push_back(word);
      }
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
  SortIntoBundles();
  std::vector<BundlePlan*> stale;
  for (auto& [name, bundle] : _bundles) {
    if (IsStale(bundle)) stale.push_back(&bundle);
  }

  std::vector<const Job*> wanted;  // of all bundles together, so that every core has work
  for (auto* bundle : stale) {
    for (auto& [job, i] : bundle->Assets) {
      auto old = _old.find(job->Keys[i]);
      bool isKnown = old != _old.end() && old->second.Inputs == job->Inputs;
      if (!isKnown && _made.try_emplace(job).second) wanted.push_back(job);
    }
  }
  InParallel(wanted.size(), [&](std::size_t i) { _made.at(wanted[i]) = wanted[i]->Make(); });
  InParallel(stale.size(), [&](std::size_t i) { Write(*stale[i]); });
  WriteList();
  RemoveStrangers();
  return int(wanted.size());
}

void Builder::SortIntoBundles() {
  std::set<std::string> keys;
  for (auto& job : _jobs) {
    job.Inputs ^= _tool;
    for (std::size_t i = 0; i < job.Keys.size(); ++i) {
      if (!keys.insert(job.Keys[i]).second) throw std::runtime_error("two assets are named " + job.Keys[i]);
      const Rule* rule = RuleFor(job.Keys[i]);
      std::string name = rule ? rule->Bundle : job.Folder;
      BundlePlan& bundle = _bundles[name];
      bundle.By = rule;
      bundle.File = _out / (rule && rule->IsRemote ? "remote" : "") / (name + ".bundle");
      bundle.List = _out / (name + ".made");
      bundle.Assets.push_back({&job, i});
    }
  }
}

/// Whether the bundle has to be written. What it held before is kept at hand: much of it may still be good.
bool Builder::IsStale(const BundlePlan& bundle) {
  Inputs now, before = ReadInputs(bundle.List);
  for (auto& [job, i] : bundle.Assets) now[job->Keys[i]] = job->Inputs;
  bool isThere = fs::exists(bundle.File);
  if (isThere && now == before) return false;
  if (!isThere || before.empty()) return true;
  std::string bytes = ReadFile(bundle.File);
  std::span all(reinterpret_cast<const std::uint8_t*>(bytes.data()), bytes.size());
  auto size = Engine::ByteReader(all.subspan(Engine::kBundleMark.size())).Get<std::uint64_t>();
  for (auto& asset : Engine::ReadBundleList(all.subspan(Engine::kBundleHead, size))) {
    Old& old = _old[asset.Key];
    old.Inputs = before[asset.Key];
    for (auto& block : asset.Blocks) {
      old.Blocks.push_back(
          {bytes.substr(Engine::kBundleHead + size + block.Offset, block.Packed), block.Size, block.How});
    }
  }
  return true;
}

void Builder::Write(const BundlePlan& bundle) const {
  BundleWriter writer;
  std::string inputs;
  for (auto& [job, i] : bundle.Assets) {
    auto made = _made.find(job);
    Job::Blocks blocks = made != _made.end() ? made->second[i] : _old.at(job->Keys[i]).Blocks;
    if (bundle.By && bundle.By->IsRemote) {
      for (auto& block : blocks) block = Engine::Repack(block, Engine::Packing::Small);
    }
    writer.Add(job->Keys[i], job->Kind, blocks);
    inputs += std::to_string(job->Inputs) + " " + job->Keys[i] + "\n";
  }
  fs::remove(bundle.List);  // until the bundle is whole
  WriteFile(bundle.File, writer.Finish());
  WriteFile(bundle.List, inputs);
}

void Builder::WriteList() const {
  std::vector<Engine::ListedBundle> listed;
  for (auto& [name, bundle] : _bundles) {
    auto& entry = listed.emplace_back();
    std::string bytes = ReadFile(bundle.File);
    entry.Name = bundle.File.filename();
    entry.Size = bytes.size();
    entry.Hash = Engine::HashBytes(bytes.data(), bytes.size());
    if (bundle.By && !bundle.By->Label.empty()) entry.Labels.push_back(bundle.By->Label);
    for (auto& [job, i] : bundle.Assets) entry.Keys.push_back(job->Keys[i]);
    std::ranges::sort(entry.Keys);
  }
  WriteFile(_out / "catalogue", Engine::WriteCatalogue(listed));
  fs::last_write_time(_out / "catalogue", fs::file_time_type::clock::now());  // newer than all that it was made from
}

/// Bundles that are no more, or have moved.
void Builder::RemoveStrangers() const {
  std::vector<fs::path> files;
  for (auto& entry : fs::recursive_directory_iterator(_out)) files.push_back(entry.path());
  for (auto& file : files) {
    bool isBundle = file.extension() == ".bundle", isList = file.extension() == ".made";
    auto known = _bundles.find(file.stem());
    bool isOurs = known != _bundles.end() && (file == known->second.File || file == known->second.List);
    if ((isBundle || isList) && !isOurs) fs::remove(file);
  }
}
