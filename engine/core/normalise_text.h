// Normalises Unicode text: the same word becomes the same bytes, whichever keyboard or clipboard it came from.
#pragma once
#include <string>

// For untrusted names. Both functions drop everything after the first 1,000 letters.
std::string NormaliseName(const std::string& text);  // normalised, without invisible letters: "An\u200bn" becomes "Ann"
std::string DecomposeAccents(const std::string& text);  // like NormaliseName, but with accents as separate characters

// Composes accents with their letters and turns all white space into plain spaces. Only for trusted text and results of
// NormaliseName: thousands of accents on one letter would take minutes.
std::string ComposeAccents(const std::string& text);
