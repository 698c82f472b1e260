#pragma once

#include "platform/windows/desk.h"

namespace bureau {

// To whatever is asked while no answer waits; null: such a question fails again.
void RepondAuReste(PFNREPONSE pfn);

} // namespace bureau
