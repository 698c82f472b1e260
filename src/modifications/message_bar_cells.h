#pragma once

#include <memory>

class CEBarreMessage;
class CECaseBarre;
class CObjetFenetre;

// A cell with a name of its own, as wide as the window leaves room. It isn't in the bar yet.
std::unique_ptr<CECaseBarre> pCreeCaseDefaut(CObjetFenetre& clObjet, CEBarreMessage& clBarre);
