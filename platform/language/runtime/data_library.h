#pragma once

#include "platform/language/interface/engine.h"

// Files that come with the runtime: a library is a folder of the data folder that has its name.
IBibliothequesLangage& clGetBibliotheques();
