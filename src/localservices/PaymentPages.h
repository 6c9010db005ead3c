#pragma once
#include "localservices/Backend.h"

namespace LocalServices {

/// What is for sale: the files of content/services/pages, with the prices of products.json. Other services change a
/// page through Backend::PageAdjusters.
class PaymentPages {
 public:
  explicit PaymentPages(const Backend& backend);

  /// The pages that this player gets, in the form that goes over the wire.
  std::vector<Json> All(Call& call) const;
  /// The first page in which the member has this value; null where there is none.
  Json Find(Call& call, const char* member, std::int64_t value) const;

 private:
  Json OptionOf(const Json& page, const Json& written, double shopFactor) const;

  const Backend& _backend;
  std::vector<Json> _pages;
  Json _products, _shopFactors;
};

/// Fixes what an option of a page holds now, and returns the ticket.
std::int64_t OpenTransaction(Call& call, const Json& page, const Json& option);

/// The one value of an argument, as a number. Anything else is a complaint.
std::int64_t OnlyNumber(const std::vector<std::string>& values, const std::string& name);

}  // namespace LocalServices
