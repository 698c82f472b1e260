#pragma once

#include <optional>
#include <string>

// The characters of a rich text (RTF) without their looks; any other text as it is.
std::u16string sTexteSimple(const std::u16string& sRiche);

// For those who only change its words, with numbers in place of the marks inside: "Welcome to the {1}Lake". What can't
// be told so stays as it is, and so does any other text.
std::u16string sTexteNumerote(const std::u16string& sRiche);
// Other words with the marks of the rich text. Nothing where they lack a number, or have them in another order.
std::optional<std::u16string> sAvecMarques(const std::u16string& sRiche, const std::u16string& sNumerote);
