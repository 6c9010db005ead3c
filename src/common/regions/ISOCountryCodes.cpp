/*
 * Tells whether a country code stands in the list of a continent or of the European Union, each
 * test being one search by Holds in a fixed text of codes.
 */
#include "common/regions/ISOCountryCodes.h"

namespace Common::ISOCountryCodes {

/// Codes with one blank between them.
static bool Holds(std::string_view codes, std::string_view region) {
  // Codes start at multiples of 3, so a hit elsewhere includes a blank, as "Z " does at position 1
  // of "DZ AO", and is refused. The length is tested too, because an empty text is found at 0.
  auto at = codes.find(region);
  return region.size() == 2 && at != codes.npos && at % 3 == 0;
}

bool IsInAfrica(std::string_view region) {
  // The blank before each closing quote matters: the compiler joins the pieces, and without it the
  // codes of the next piece would no longer start at multiples of 3.
  return Holds(
      "DZ AO SH BJ BW BF BI CM CV CF TD KM CG CD DJ EG GQ ER SZ ET GA GM GH GN GW CI KE LS LR LY MG MW ML "
      "MR MU YT MA MZ NA NE NG ST RE RW SN SC SL SO ZA SS SD TZ TG TN UG ZM ZW ",
      region);
}
bool IsInAntarctica(std::string_view region) { return Holds("AQ ", region); }
bool IsInAsia(std::string_view region) {
  return Holds(
      "AF AM AZ BH BD BT BN KH CN CX CC IO GE HK IN ID IR IQ IL JP JO KZ KW KG LA LB MO MY MV MN MM NP KP "
      "OM PK PS PH QA SA SG KR LK SY TW TJ TH TR TM AE UZ VN YE ",
      region);
}
bool IsInAustralia(std::string_view region) {
  return Holds("AS AU NZ CK TL FM FJ PF GU KI MP MH UM NR NC NU NF PW PG WS SB TK TO TV VU WF ", region);
}
bool IsInEurope(std::string_view region) {
  return Holds(
      "AL AD AT BY BE BA BG HR CY CZ DK EE FO FI FR DE GI GR HU IS IE IM IT RS LV LI LT LU MK MT MD MC ME "
      "NL NO PL PT RO RU SM SK SI ES SE CH UA GB VA ",
      region);
}
bool IsInNorthAmerica(std::string_view region) {
  return Holds(
      "AI AG AW BS BB BZ BM BQ VG CA KY CR CU CW DM DO SV GL GD GP GT HT HN JM MQ MX PM MS KN NI PA PR SX "
      "LC VC TT TC US VI ",
      region);
}
bool IsInSouthAmerica(std::string_view region) { return Holds("AR BO BR CL CO EC FK GF GY PY PE SR UY VE ", region); }
bool IsInEuropeanUnion(std::string_view region) {
  return Holds("AT BE BG HR CY CZ DK EE FI FR DE GR HU IE IT LV LT LU MT NL PL PT RO SK SI ES SE GB UK ", region);
}

}  // namespace Common::ISOCountryCodes
