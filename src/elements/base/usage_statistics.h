#pragma once

// For the host's usage statistics, if it keeps any.
void SignaleCreationChamp(int nType); // -1: nothing
