#pragma once

#include "base/text/shared_text.h"

class IObjetVivant;

// Why a bar code's kind can't hold its initial value; empty when it can, and without a value.
CXYString sErreurCodeBarre(const IObjetVivant& clCode);
