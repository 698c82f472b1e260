/*
 * Gives access to the one service that asks about such files.
 */
#pragma once

#include "platform/host/interface/project/external_files.h"

IFichiersExternesHote& clGetServiceFichiersExternes();
