#pragma once
// Reads what was measured in the project's programs from the table "telemetrie.tsv" of its folder. Each line has a day
// (20261231, or -2 for the day before yesterday), a configuration (empty: all of them), a control after its window's
// name and a dot, and three numbers: uses, milliseconds, errors.

#include "platform/host/interface/application/host_object.h"

IObjetHote& clGetServiceTelemetrie();
