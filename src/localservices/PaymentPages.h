#pragma once
#include <ranges>

#include "localservices/Backend.h"

namespace LocalServices {

constexpr int kShopPageType = 67;

/// What is for sale: the files of content/services/pages, with the prices of products.json. Other services change a
/// page through Backend::PageAdjusters.
class PaymentPages {
 public:
  explicit PaymentPages(const Backend& backend);

  /// The pages that this player gets, in the form that goes over the wire. Each is made when it is looked at.
  auto All(Call& call) const {
    return std::views::transform(_pages, [&call, this](auto* page) { return OnWire(call, *page); });
  }
  /// The first page in which the member has this value; null where there is none.
  Json Find(Call& call, const char* member, std::int64_t value) const;
  /// Whether a coupon raises the credits of the shop's shelf. What is offered beside them would then be a bad bargain.
  bool IsShelfRaised(Call& call) const;
  /// Throws at a fault in what is written.
  void Check() const;

 private:
  Json OnWire(Call& call, Json page) const;
  Json OptionOf(const Json& page, const Json& written, int levelPrice) const;

  const Backend& _backend;
  const Json& _products;
  std::vector<const Json*> _pages;
};

/// Fixes what an option of a page holds now, and returns the ticket.
std::int64_t OpenTransaction(Call& call, const Json& page, const Json& option);

/// The one value of an argument, as a number. Anything else is a complaint.
std::int64_t OnlyNumber(const std::vector<std::string>& values, const std::string& name);

}  // namespace LocalServices
