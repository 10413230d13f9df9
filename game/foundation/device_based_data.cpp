#include "game/foundation/device_based_data.h"

#include <stdexcept>

#include "engine/resources/preferences.h"
#include "game/foundation/files/cryptography.h"
#include "game/foundation/files/device_secret.h"
#include "game/foundation/files/file_keys.h"
#include "services/cloud/cloud_database.h"

DeviceFlag::operator bool() const { return DeviceBasedData::GetBoolFlag(key, true); }

const DeviceFlag& DeviceFlag::operator=(bool value) const {
  DeviceBasedData::SetBoolFlag(key, value);
  Preferences::Current().Save();
  return *this;
}

bool DeviceBasedData::GetBoolFlag(const std::string& key, bool defaultFlag) {
  return Preferences::Current().Integer(key, defaultFlag) == 1;
}

void DeviceBasedData::SetBoolFlag(const std::string& key, bool value) { Preferences::Current().Set(key, int(value)); }

std::string DeviceBasedData::lastUser() {
  std::string stored = Preferences::Current().Text(PerServerKey("lastUser"));
  if (stored.empty()) throw std::runtime_error("No login is saved");
  try {
    return DecryptForDevice(stored);
  } catch (const std::exception&) {  // old versions used another encryption
    const std::string& phrase = FileKeys::Get().legacyLastUserPassPhrase;
    if (phrase.empty()) throw;
    std::string login = ZTK::Security::Cryptography::AES::Decrypt(stored, phrase);
    SetLastUser(login);
    return login;
  }
}

void DeviceBasedData::SetLastUser(const std::string& login) {
  Preferences::Current().Set(PerServerKey("lastUser"), EncryptForDevice(login));
  Preferences::Current().Save();
}
