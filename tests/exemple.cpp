// The drawing program that the tests of the framework drive, for a person to use.

#include "tests/exemple/exemple.h"

#include "platform/windows/user.h"

int main(int argc, char** argv)
{
    const CInterface clInterface(argc, argv);
    CAppExemple clApp;
    return clApp.InitInstance() ? clApp.Run() : 1;
}
