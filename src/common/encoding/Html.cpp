/*
 * Turns characters into HTML references and back, working on UTF-8 text. Escaping walks the text
 * by code points and writes references for the markup characters and for 160 to 255. Unescaping
 * looks for "&", hands what follows up to ";" to Referred, and copies the "&" as it is when that
 * gives 0. Names are looked up in a table that is built once from two word lists.
 */
#include "common/encoding/Html.h"

#include <charconv>
#include <sstream>

#include "base/Utf8.h"

namespace Common {
namespace {
// The names of the characters from 160 on, in a row.
constexpr const char* kLatinNames =
    "nbsp iexcl cent pound curren yen brvbar sect uml copy ordf laquo not shy reg macr deg plusmn sup2 "
    "sup3 acute micro para middot cedil sup1 ordm raquo frac14 frac12 frac34 iquest Agrave Aacute Acirc "
    "Atilde Auml Aring AElig Ccedil Egrave Eacute Ecirc Euml Igrave Iacute Icirc Iuml ETH Ntilde Ograve "
    "Oacute Ocirc Otilde Ouml times Oslash Ugrave Uacute Ucirc Uuml Yacute THORN szlig agrave aacute "
    "acirc atilde auml aring aelig ccedil egrave eacute ecirc euml igrave iacute icirc iuml eth ntilde "
    "ograve oacute ocirc otilde ouml divide oslash ugrave uacute ucirc uuml yacute thorn yuml ";
// Pairs of a name and its code point, parted by blanks. A name without its number would end the
// reading there and lose the names after it.
constexpr const char* kOtherNames =
    "lt 60 gt 62 amp 38 quot 34 apos 39 "
    "OElig 338 oelig 339 Scaron 352 scaron 353 Yuml 376 fnof 402 circ 710 tilde 732 Alpha 913 Beta 914 "
    "Gamma 915 Delta 916 Epsilon 917 Zeta 918 Eta 919 Theta 920 Iota 921 Kappa 922 Lambda 923 Mu 924 "
    "Nu 925 Xi 926 Omicron 927 Pi 928 Rho 929 Sigma 931 Tau 932 Upsilon 933 Phi 934 Chi 935 Psi 936 "
    "Omega 937 alpha 945 beta 946 gamma 947 delta 948 epsilon 949 zeta 950 eta 951 theta 952 iota 953 "
    "kappa 954 lambda 955 mu 956 nu 957 xi 958 omicron 959 pi 960 rho 961 sigmaf 962 sigma 963 tau 964 "
    "upsilon 965 phi 966 chi 967 psi 968 omega 969 thetasym 977 upsih 978 piv 982 ensp 8194 emsp 8195 "
    "thinsp 8201 zwnj 8204 zwj 8205 lrm 8206 rlm 8207 ndash 8211 mdash 8212 lsquo 8216 rsquo 8217 "
    "sbquo 8218 ldquo 8220 rdquo 8221 bdquo 8222 dagger 8224 Dagger 8225 bull 8226 hellip 8230 "
    "permil 8240 prime 8242 Prime 8243 lsaquo 8249 rsaquo 8250 oline 8254 frasl 8260 euro 8364 "
    "image 8465 weierp 8472 real 8476 trade 8482 alefsym 8501 larr 8592 uarr 8593 rarr 8594 darr 8595 "
    "harr 8596 crarr 8629 lArr 8656 uArr 8657 rArr 8658 dArr 8659 hArr 8660 forall 8704 part 8706 "
    "exist 8707 empty 8709 nabla 8711 isin 8712 notin 8713 ni 8715 prod 8719 sum 8721 minus 8722 "
    "lowast 8727 radic 8730 prop 8733 infin 8734 ang 8736 and 8743 or 8744 cap 8745 cup 8746 int 8747 "
    "there4 8756 sim 8764 cong 8773 asymp 8776 ne 8800 equiv 8801 le 8804 ge 8805 sub 8834 sup 8835 "
    "nsub 8836 sube 8838 supe 8839 oplus 8853 otimes 8855 perp 8869 sdot 8901 lceil 8968 rceil 8969 "
    "lfloor 8970 rfloor 8971 lang 9001 rang 9002 loz 9674 spades 9824 clubs 9827 hearts 9829 diams 9830 ";

// The table is filled on the first call and lives until the program ends, so the reference stays
// valid. Names differ by case: "Alpha" is 913, "alpha" is 945.
const std::unordered_map<std::string, char32_t>& Names() {
  static const auto names = [] {
    std::unordered_map<std::string, char32_t> table;
    std::string name;
    char32_t next = 160;
    // The number comes from the position alone, so a name left out or added would shift those
    // behind it. "nbsp" gets 160, "eacute" as the 74th gets 233, "yuml" as the last gets 255.
    for (std::istringstream words(kLatinNames); words >> name;) table[name] = next++;
    unsigned character = 0;
    for (std::istringstream words(kOtherNames); words >> name >> character;) table[name] = character;
    return table;
  }();
  return names;
}

/// What stands between "&" and ";", as a character; 0 when it names none.
char32_t Referred(std::string_view name) {
  if (!name.starts_with('#')) {
    auto found = Names().find(std::string(name));
    return found == Names().end() ? 0 : found->second;
  }
  name.remove_prefix(1);
  int base = name.starts_with('x') || name.starts_with('X') ? 16 : 10;
  if (base == 16) name.remove_prefix(1);
  std::uint32_t character = 0;
  // from_chars stops at the first character that is no digit, so the end is compared too: "12z" is
  // refused. It also fails on no digits and on overflow. "#x41" arrives here as "41" in base 16
  // and gives 65, "A". Halves of surrogate pairs are no characters and give 0, and so does "#0",
  // which therefore stays as text.
  auto [end, error] = std::from_chars(name.data(), name.data() + name.size(), character, base);
  bool isHalfOfPair = character >= 0xD800 && character < 0xE000;
  if (error != std::errc() || end != name.data() + name.size() || character > 0x10FFFF || isHalfOfPair) return 0;
  return character;
}
}  // namespace

std::string EscapeHtml(std::string_view text) {
  std::string escaped;
  while (!text.empty()) {
    char32_t c = TakeCodePoint(text);
    switch (c) {
      case '<': escaped += "&lt;"; break;
      case '>': escaped += "&gt;"; break;
      case '&': escaped += "&amp;"; break;
      case '"': escaped += "&quot;"; break;
      case '\'': escaped += "&#39;"; break;
      default:
        // The upper half of Latin-1 is written as numbers, 233 as "&#233;"; higher characters such
        // as the euro sign, 8364, stay in UTF-8.
        if (c >= 160 && c <= 255) {
          escaped += "&#" + std::to_string(c) + ";";
        } else {
          AppendCodePoint(escaped, c);
        }
    }
  }
  return escaped;
}

std::string UnescapeHtml(std::string_view text) {
  std::string plain;
  while (!text.empty()) {
    auto start = std::min(text.find('&'), text.size());
    plain += text.substr(0, start);
    text.remove_prefix(start);
    if (text.empty()) break;
    // The search stops at the next "&" as well, so that in "a & b &lt;" the first "&" doesn't
    // swallow the real reference behind it.
    auto end = text.find_first_of(";&", 1);
    char32_t character = end != text.npos && text[end] == ';' ? Referred(text.substr(1, end - 1)) : 0;
    if (character) {
      AppendCodePoint(plain, character);
      // The whole reference is skipped and its result is not read again: "&amp;lt;" becomes
      // "&lt;", not "<".
      text.remove_prefix(end + 1);
    } else {
      // Only the "&" is taken; the rest, such as "none;", is copied as plain text in the next
      // round.
      plain += '&';
      text.remove_prefix(1);
    }
  }
  return plain;
}

}  // namespace Common
