// The drawing program's classes, which a program can't lend to another one as a library would.
#include "platform/atelier/exemple.cpp"
