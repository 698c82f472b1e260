#pragma once
// Makes files in the project's database, as the window editor describes them.

#include "platform/host/interface/application/host_object.h"

IObjetHote& clGetServiceAnalyse();
