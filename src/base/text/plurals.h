#pragma once

#include <string>

// "3 champ(s)" reads "3 champs", and "1 champ(s)" reads "1 champ".
void AccordeAvecNombres(std::u16string& s);
