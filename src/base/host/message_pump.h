#pragma once

// Lets the waiting messages through. False when the program is ending.
bool PompeMessages();
