// Pictures of a window.

#include "objects/window_object.h"
#include "platform/live/interface/composant_image.h"

// Both picture methods here make nothing; a caller must accept null from them.
HGLOBAL CObjetFenetre::hCreeVignette(COLORREF) { return nullptr; }
CTReference<IImagePeinture> CObjetFenetre::pCreeImageFenetre(CDC&, HWND, DWORD) { return nullptr; }
