#pragma once
// The program as a test program: a process of its own that shows a window as it runs, or takes its picture.

// What follows "--essai" on its command line; the process's exit code.
int nJoueEssai(int nNb, char** ppszArguments);

constexpr const char* OPTION_ESSAI = "--essai";
constexpr const char* OPTION_ESSAIBREF = "--bref"; // shows the window for a moment only: nobody would close it
