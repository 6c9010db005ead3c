#pragma once
#include <filesystem>
#include <memory>
#include <string>
#include <vector>

#include "localservices/Json.h"

struct sqlite3;
struct sqlite3_stmt;

namespace LocalServices {

/// JSON documents by key. Failures throw std::runtime_error.
class Store {
 public:
  /// Without a folder it is in memory. A durable store has written to the disk when a transaction is committed. A
  /// damaged file is set aside as "services.db.damaged", and an empty store takes its place.
  Store(const std::filesystem::path& folder, bool isDurable);

  Json Get(const std::string& key, Json otherwise = nullptr);
  void Set(const std::string& key, const Json& document);
  void Remove(const std::string& key);
  /// What follows this beginning in each key that has it.
  std::vector<std::string> NamesBelow(const std::string& begin);
  /// True the first time for a key: whatever carries an id counts once, however often it comes.
  bool IsFirst(const std::string& key);

  /// What is changed while it stands is undone unless it is committed.
  class Transaction {
   public:
    explicit Transaction(Store& store) : _store(store) { _store.Execute("BEGIN IMMEDIATE"); }
    ~Transaction();
    Transaction(const Transaction&) = delete;
    void Commit() { _store.Execute("COMMIT"); }

   private:
    Store& _store;
  };

 private:
  using Statement = std::unique_ptr<sqlite3_stmt, int (*)(sqlite3_stmt*)>;
  void Open(const std::string& path, bool isDurable);
  bool IsSound();  ///< looks at all pages: opening reads the first alone
  void Execute(const char* sql);
  Statement Prepare(const char* sql, std::initializer_list<std::string_view> parameters);
  /// Whether there is a row.
  bool Step(const Statement& statement);
  [[noreturn]] void Fail() const;

  std::unique_ptr<sqlite3, int (*)(sqlite3*)> _database;
};

}  // namespace LocalServices
