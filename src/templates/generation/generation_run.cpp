#include "templates/generation/generation_run.h"

eRESULTATGENERATION bGenereGabarit(stPARAMETRESGENERATION&, HWND) { return eRESULTATGENERATION::ABANDONNEE; }
