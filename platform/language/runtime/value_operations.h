#pragma once

#include "platform/windows/types.h"

// The language runtime's module, "kx250vm.dll", under which its value operations are found by name. Other C functions
// of this library are exports of it too.
HMODULE DeclareModuleLangage();

// Hands the value operations to the module as a host does at start: without them no value converts or compares.
void InstalleOperationsValeurs();
