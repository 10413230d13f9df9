#include "game/menus/user_country_dropdown.h"

#include "game/menus/network_utils.h"
#include "game/online/sign_up_instruction_controller.h"

static std::string CountryName(Flag flag) {
  return flag == Flag::CotedIvoire ? "Cote d'Ivorie" : NetworkUtils::InsertSpacesInCamelCasingNaming(NameOf(flag));
}

void UserCountryDropdown::OnCreate() {
  dropdownCountry->changed.Add(this, &UserCountryDropdown::DropdownCountryFlagLoad);
  DropdownCountryFormat();
  SetSelection(SignUpInstructionController::userCountry);
}

void UserCountryDropdown::DropdownCountryFormat() {
  flagList = {Flag::SouthKorea, Flag::NewZealand, Flag::UnitedStatesOfAmerica};  // most players live there
  for (auto& [name, value] : NamesOf(Flag()).all)
    if (auto flag = Flag(value);
        flag != Flag::NAFlag && std::find(flagList.begin(), flagList.begin() + 3, flag) == flagList.begin() + 3)
      flagList.push_back(flag);
  dropdownCountry->options.clear();
  for (Flag flag : flagList)
    dropdownCountry->options.push_back({CountryName(flag), Ref<Picture>(NetworkUtils::GetCountry(flag))});
}

Flag UserCountryDropdown::selection() const {
  auto at = size_t(dropdownCountry->value);
  return at < flagList.size() ? flagList[at] : Flag::NewZealand;
}

void UserCountryDropdown::SetSelection(Flag flag) {
  auto at = std::find(flagList.begin(), flagList.end(), flag);
  int position = at == flagList.end() ? 0 : int(at - flagList.begin());
  dropdownCountry->SetSilently(position);
  DropdownCountryFlagLoad(position);
}

void UserCountryDropdown::DropdownCountryFlagLoad(int selection) {
  auto& country = SignUpInstructionController::userCountry;
  if (size_t(selection) < flagList.size()) country = flagList[size_t(selection)];
  imageFlag->picture = Ref<Picture>(NetworkUtils::GetCountry(country));
}

SCENE_NAMES(UserCountryDropdown, dropdownCountry, imageFlag)
