#pragma once
// The usual colours of the series of charts; also those of appointments and tasks where the template that should give
// them has none of its own.

#include "platform/windows/types.h"

inline constexpr COLORREF COULEURS_SERIES_DEFAUT[] = {0x0040D4FF, 0x00F89DD7, 0x00E6C365, 0x0033E4B0,
                                                      0x0069BFFF, 0x00FFA3B2, 0x00CBD75E, 0x002BEBD8,
                                                      0x00C79DFF, 0x00E8AF67, 0x0071E388};
