#include "server/protocol/flag.h"

using enum Flag;

// clang-format off: a list of words
static const std::map<PlayerRegion, std::vector<Flag>> countries = {
    {PlayerRegion::Africa,
     {Algeria, Angola, Benin, Botswana, BurkinaFaso, Burundi, CaboVerde, Cameroon, CentralAfricanRepublic, Chad,
      Comoros, Congo, CotedIvoire, DemocraticRepublicOfTheCongo, Djibouti, Egypt, EquatorialGuinea, Eritrea,
      Ethiopia, Gabon, Gambia, Ghana, Guinea, GuineaBissau, Kenya, Lesotho, Liberia, Libya, Madagascar, Malawi,
      Mali, Mauritania, Mauritius, Morocco, Mozambique, Namibia, Niger, Nigeria, Rwanda, SaoTomeAndPrincipe,
      Senegal, Seychelles, SierraLeone, Somalia, SouthAfrica, Sudan, Swaziland, Tanzania, Togo, Tunisia,
      WesternSahara, Zambia, Zimbabwe}},
    {PlayerRegion::Asia,
     {Afghanistan, Armenia, Azerbaijan, Bahrain, Bangladesh, Bhutan, Brunei, Cambodia, China, Cyprus,
      DemocraticPeoplesRepublicOfKorea, Georgia, India, Indonesia, Iran, Iraq, Israel, Japan, Jordan, Kazakhstan,
      Kuwait, Kyrgyzstan, Laos, Lebanon, Malaysia, Maldives, Mongolia, Myanmar, Nepal, Oman, Pakistan,
      Philippines, Qatar, SaudiArabia, Singapore, SouthKorea, SriLanka, Syria, Taiwan, Tajikistan, Thailand,
      TimorLeste, Turkey, Turkmenistan, UnitedArabEmirates, Uzbekistan, Vietnam, Yemen}},
    {PlayerRegion::Europe,
     {Albania, Andorra, Austria, Belarus, Belgium, BosniaAndHerzegovina, Bulgaria, Croatia, CzechRepublic,
      Denmark, Estonia, Finland, France, Germany, Greece, HolySee, Hungary, Iceland, Ireland, Italy, Latvia,
      Liechtenstein, Lithuania, Luxembourg, Macedonia, Malta, Moldova, Monaco, Montenegro, Netherlands, Norway,
      Poland, Portugal, Romania, Russia, SanMarino, Serbia, Slovakia, Slovenia, Spain, Sweden, Switzerland,
      Ukraine, UnitedKingdom}},
    {PlayerRegion::Americas,
     {AntiguaAndBarbuda, Argentina, Bahamas, Barbados, Belize, Bolivia, Brazil, Canada, Chile, Colombia,
      CostaRica, Cuba, Dominica, DominicanRepublic, Ecuador, ElSalvador, Grenada, Guatemala, Guyana, Haiti,
      Honduras, Jamaica, Mexico, Nicaragua, Panama, Paraguay, Peru, SaintKittsAndNevis, SaintLucia,
      SaintVincentAndTheGrenadines, Suriname, TrinidadAndTobago, UnitedStatesOfAmerica, Uruguay, Venezuela}},
    {PlayerRegion::Oceania,
     {Australia, FederatedStatesOfMicronesia, Fiji, Kiribati, MarshallIslands, Nauru, NewZealand, Palau,
      PapuaNewGuinea, Samoa, SolomonIslands, Tonga, Tuvalu, Vanuatu}},
};
// clang-format on

PlayerRegion CountryToRegion::ToRegion(Flag flag) {
  for (auto& [region, flags] : countries)
    if (std::find(flags.begin(), flags.end(), flag) != flags.end()) return region;
  return PlayerRegion::World;
}
