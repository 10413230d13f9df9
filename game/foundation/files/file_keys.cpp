#include "game/foundation/files/file_keys.h"

#include <random>
#include <stdexcept>

#include "engine/json/json_record.h"
#include "engine/resources/files.h"
#include "game/foundation/files/cryptography.h"

namespace {

std::optional<FileKeys>& Loaded() {
  static std::optional<FileKeys> keys;
  return keys;
}

}  // namespace

FileKeys FileKeys::Make() {
  std::random_device source;
  auto phrase = [&](size_t length) {
    std::string text;
    while (text.size() < length) text += char(33 + source() % 94);
    return text;
  };
  std::string letters = "ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz";
  std::shuffle(letters.begin(), letters.end(), source);
  FileKeys keys{phrase(76), phrase(21), letters.substr(0, 49), "", "", ""};
  ZTK::Security::Cryptography::RSA::GenerateKeyPair(keys.publicKey, keys.privateKey);
  return keys;
}

const FileKeys& FileKeys::Get() {
  if (!Loaded()) {
    auto text = ReadFile(ContentFile("settings/file_keys.json"));
    if (!text) throw std::runtime_error("The content has no settings/file_keys.json: build it again");
    Use(*FromJson<FileKeys>(*text));
  }
  return *Loaded();
}

void FileKeys::Use(FileKeys keys) { Loaded() = std::move(keys); }
