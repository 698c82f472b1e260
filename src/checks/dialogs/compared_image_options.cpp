// Comparisons describe the options of a picture as the dialogs that edit them do.

#include "checks/compare/compared_values.h"
#include "dialogs/pictures/image_display_options.h"

namespace {
[[maybe_unused]] const bool s_bInstalle = (g_pfnResumeOptionsImage = sResumeOptionAffImage, true);
}
