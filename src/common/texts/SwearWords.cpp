/*
 * Tells whether one lower-case word is on a fixed list of swear words. Inflected spells the
 * compact list in kWords out into a sorted set of full words, and IsSwearWord looks a word up
 * there as a whole. The set is made at the first question and kept for the later ones.
 */
#include "common/texts/SwearWords.h"

#include <set>
#include <string>

namespace Common {
namespace {
/// Words with the endings that they are met with: "damn,ed,s" stands for damn, damned and damns.
constexpr std::string_view kWords =
    "arse,s,hole,holes arsing ass,es,hole,holes,hat,hats,wipe,wipes asshat asskisser,s asslicker,s bampot,s "
    "bastard,s bellend,s bitch,es,ed,ing,y blowjob,s bollock,s,ed,ing boner,s boob,s,ies bugger,s,ed,ing,y "
    "bullshit,s,ter,ting butthead,s butthole,s buttplug,s clit,s cockhead,s cocksucker,s cocksucking "
    "crap,s,ped,per,ping,py cum,s,ming,shot,shots cunt,s,y dammit damn,s,ed,ing,it dick,s,head,heads,ish,wad,wads "
    "dildo,s dingleberry dipshit,s douche,s,bag,bags,y dumbass,es dyke,s effing fag,s fap,s,ped,ping "
    "feck,er,ers,ing fuck,s,ed,er,ers,face,faces,head,heads,ing,off,tard,up,wit,wits fucker,y gobshite,s "
    "goddamn,ed,it handjob,s hellhole,s homo,s horny jackass,es jerkoff,s jizz,ed,es knob,end,ends,head,heads,s "
    "minge,s mofo,s motherfucked motherfucker,s motherfucking nonce,s numpty nutsack,s orgasm,s,ic orgies orgy "
    "penis,es pillock,s piss,ed,er,ers,es,head,ing pisspot,s plonker,s poon,tang porn,o,os,s prick,s pube,s "
    "pussies pussy queef,s rimjob,s scrote,s scrotum,s semen shag,ged,ger,ging,s "
    "shit,s,e,face,faces,head,heads,hole,holes,show,ter,ters,ting,ty,load,loads shithouse,s skank,s,y slag,s "
    "slut,s,ty,tier smut,ty sod,ding,off spunk,ed,s strumpet,s suck,er,ers,my tit,s,ties,ty tosser,s trollop,s "
    "turd,s twat,s,ted vagina,s vulva,s wank,ed,er,ers,ing,s,y wanker,y wazzock,s whore,d,s,house,houses,ish wtf";

std::set<std::string, std::less<>> Inflected() {
  std::set<std::string, std::less<>> words;
  // Blanks part the entries, so a row of kWords that another follows has to end with one, or its
  // last word would run into the next.
  for (auto entry : std::views::split(kWords, ' ')) {
    std::string stem;
    for (auto part : std::views::split(entry, ',')) {
      std::string text(part.begin(), part.end());
      // While stem is empty this adds the stem itself, later the stem with an ending:
      // "sod,ding,off" gives sod, sodding and sodoff. A word that two entries give, such as
      // wanker, is kept once.
      words.insert(stem + text);
      if (stem.empty()) stem = text;
    }
  }
  return words;
}
}  // namespace

bool IsSwearWord(std::string_view word) {
  static const auto words = Inflected();
  // std::less<> compares the view with the strings directly, so no string is made for the lookup.
  return words.contains(word);
}

}  // namespace Common
