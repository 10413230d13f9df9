#include "game/foundation/composite_format.h"

std::string CompositeFormat(const std::string& format, const std::vector<std::string>& values) {
  std::string text;
  for (size_t i = 0; i < format.size(); i++) {
    char letter = format[i];
    if (letter != '{' && letter != '}') {
      text += letter;
    } else if (i + 1 < format.size() && format[i + 1] == letter) {
      text += letter;
      i++;
    } else {
      size_t end = format.find('}', i), place = 0;
      std::string number = letter == '{' && end != format.npos ? format.substr(i + 1, end - i - 1) : "";
      for (char digit : number)
        place = digit >= '0' && digit <= '9' && place < 1000 ? place * 10 + size_t(digit - '0') : 1000;
      if (number.empty() || place >= values.size())
        throw FormatError(number.empty() ? "Input string was not in a correct format."
                                         : "There is no value for {" + number + "}.");
      text += values[place];
      i = end;
    }
  }
  return text;
}
