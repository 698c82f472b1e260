#pragma once

#include "platform/host/interface/application/host_object.h"

IObjetHote& clGetServiceMenuMaintenance();
