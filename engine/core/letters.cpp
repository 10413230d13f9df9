#include "engine/core/letters.h"

#include <unicode/normalizer2.h>
#include <unicode/uchar.h>

std::string InOneSpelling(const std::string& text) {
  UErrorCode error = U_ZERO_ERROR;
  auto whole = icu::UnicodeString::fromUTF8(text);
  if (auto rules = icu::Normalizer2::getNFCInstance(error)) whole = rules->normalize(whole, error);
  if (U_FAILURE(error)) return text;
  for (int i = 0; i < whole.length(); i++)
    if (whole[i] >= 0x80 && u_isUWhiteSpace(whole[i])) whole.setCharAt(i, u' ');
  std::string spelled;
  return whole.toUTF8String(spelled);
}

std::string WithAccentsApart(const std::string& text) {
  UErrorCode error = U_ZERO_ERROR;
  std::string spelled;
  if (auto rules = icu::Normalizer2::getNFDInstance(error))
    rules->normalize(icu::UnicodeString::fromUTF8(text), error).toUTF8String(spelled);
  return U_FAILURE(error) ? text : spelled;
}

static std::string WithoutHiddenLetters(const std::string& text) {
  constexpr int mostAccents = 4;  // on one letter: no language has more, and they climb out of their line
  const auto whole = icu::UnicodeString::fromUTF8(text);
  icu::UnicodeString seen;
  int accents = 0;
  for (int i = 0; i < whole.length(); i = whole.moveIndex32(i, 1)) {
    const UChar32 letter = whole.char32At(i);
    if (u_charType(letter) == U_FORMAT_CHAR || u_hasBinaryProperty(letter, UCHAR_DEFAULT_IGNORABLE_CODE_POINT))
      continue;
    accents = u_getCombiningClass(letter) ? accents + 1 : 0;
    if (accents <= mostAccents) seen.append(letter);
  }
  std::string plain;
  return seen.toUTF8String(plain);
}

std::string AsItLooks(const std::string& text) { return InOneSpelling(WithoutHiddenLetters(text)); }
