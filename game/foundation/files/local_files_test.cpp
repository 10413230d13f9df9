#include "game/foundation/files/local_files.h"

#include <gtest/gtest.h>

#include <cstdio>
#include <filesystem>

#include "engine/core/random.h"
#include "engine/resources/files.h"
#include "game/foundation/files/cryptography.h"
#include "game/foundation/files/file_keys.h"

using namespace ZTK::IO;
using namespace ZTK::Security::Cryptography;

class LocalFiles : public testing::Test {
protected:
  static void SetUpTestSuite() { FileKeys::Use(FileKeys::Make()); }
  void SetUp() override {
    SetProfileFolder(folder);
    SeedRandom(1);
  }
  void TearDown() override { std::filesystem::remove_all(folder); }
  const std::filesystem::path folder =
      std::filesystem::temp_directory_path() / ("local_files_" + std::to_string(getpid()));
};

TEST_F(LocalFiles, AesOutputMatchesOpenssl) {
  std::string secret = "Zwölf Kraken tanzen";
  std::string command =
      "printf %s '" + secret + "' | openssl enc -aes-256-cbc -md md5 -nosalt -base64 -A -k 'ink and rings' 2>/dev/null";
  auto pipe = popen(command.c_str(), "r");
  char line[200] = "";
  ASSERT_TRUE(fgets(line, sizeof line, pipe));
  pclose(pipe);
  EXPECT_EQ(AES::Encrypt(secret, "ink and rings"), line);
  EXPECT_EQ(AES::Decrypt(line, "ink and rings"), secret);
  // Only the low byte of each letter in a pass phrase counts: U+0141 is the same as "A", U+0041.
  EXPECT_EQ(AES::Encrypt("x", "A"), AES::Encrypt("x", "\u0141"));
  EXPECT_EQ(MD5::Encrypt(""), "d41d8cd98f00b204e9800998ecf8427e");
}

TEST_F(LocalFiles, RsaKeysEncryptAndSign) {
  std::string open, secret;
  RSA::GenerateKeyPair(open, secret);
  EXPECT_NEAR(double(secret.size()), 915, 8);
  EXPECT_EQ(RSA::Decrypt(RSA::Encrypt("ink", open), secret), "ink");
  auto signature = RSA::HashAndSignBytes("ink", secret);
  EXPECT_TRUE(RSA::VerifySignedHash("ink", *signature, open));
  EXPECT_FALSE(RSA::VerifySignedHash("oil", *signature, open));
  EXPECT_FALSE(RSA::HashAndSignBytes("ink", open));
  EXPECT_THROW(RSA::Encrypt(std::string(118, 'x'), open), std::runtime_error);
}

TEST_F(LocalFiles, EncryptedFileOpensOnlyUnderItsOwnPath) {
  EncryptedFile::Save("pearls", "a/note", PathType::PERSISTENCE);
  EXPECT_EQ(EncryptedFile::Load("a/note", PathType::PERSISTENCE), "pearls");
  std::string full = AssetsFile::GetFullPath("a/note", PathType::PERSISTENCE);
  try {
    EXPECT_NE(EncryptedFile::Load(full, PathType::CUSTOM_PATH), "pearls");
  } catch (const std::exception&) {}

  std::string text = AssetsFile::Load("a/note", PathType::PERSISTENCE);
  text[text.find('+') + 1] ^= 1;  // damages the digest
  EXPECT_FALSE(EncryptedFile::Decipher(text, "a/note"));

  DeviceBasedFile::Save("shells", "b", PathType::PERSISTENCE);
  EXPECT_EQ(DeviceBasedFile::Load("b", PathType::PERSISTENCE), "shells");
  try {
    EXPECT_NE(EncryptedFile::Load("b", PathType::PERSISTENCE), "shells");
  } catch (const std::exception&) {}
}

TEST_F(LocalFiles, NumberHiddenInAnEncryptedFilesPrefixIsFound) {
  std::string first = EncryptedFile::CreatePrefix(32), second = EncryptedFile::CreatePrefix(32);
  EXPECT_NE(first, second);
  EXPECT_NE(first.find("32"), first.npos);
  EXPECT_EQ(EncryptedFile::GetPrefixNumber(first), 32);
  EXPECT_EQ(EncryptedFile::GetPrefixNumber("a3bc2d+99"), 32);
}

TEST_F(LocalFiles, DamagedFilesThrowInsteadOfCrashing) {
  for (const char* text : {"", "nothing", "ab99999999999cd+x", "ab32cd+short", "ab0cd+", "ab1cd+a%%%"})
    EXPECT_ANY_THROW(EncryptedFile::Decipher(text, "p")) << text;
  for (const char* text : {"no comma", "12x,abc", "9999,abc", "-1,abc", ",abc"})
    EXPECT_ANY_THROW(ReadOnlyDataFile::GetReadOnlyString(text)) << text;
  EXPECT_FALSE(ReadOnlyDataFile::GetReadOnlyString(""));
  for (const char* text : {"====", "a===", "=aaa", "aa=a", "aaa", "aaaa----", " aaa", "aa\na"})
    EXPECT_ANY_THROW(ZTK::Security::Cryptography::FromBase64(text)) << text;
}

TEST_F(LocalFiles, PackedDataCanBeReadUnderItsResourcePath) {
  std::string packed = ReadOnlyDataFile::Pack(R"({"items":[]})", "GameData/Grid.json");
  EXPECT_EQ(ReadOnlyDataFile::GetReadOnlyString(*EncryptedFile::Decipher(packed, "GameData/Grid.json")),
            R"({"items":[]})");
  EXPECT_EQ(JsonHelper::ArrayToObject("[1, {\"a\": 2}]"), R"({"items":[1,{"a":2}]})");
  EXPECT_EQ(JsonHelper::ArrayToObject(" [1]"), " [1]");
}
