#pragma once
// What the devices of the host's projects can show: told to the module's filters, and by a check of windows for
// watches.

class IModuleEditeur;
class IObjetHote;

void DeclareTelephones(IModuleEditeur& clModule);
bool bChampMontre(int nType);                 // whether watches have that type of control
IObjetHote& clGetServiceVerificationMontre(); // IVerificationExterne
