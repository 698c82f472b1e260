// The style sections and the preview, for a tab that has neither.

#include "description/framework/tab_base.h"
#include "dialogs/runtime/named_control_access.h"

CFOngletBase::tACTIONS CFOngletBase::tabGetActionsSections() { return {}; }
bool CFOngletBase::bTraiteActionSpecifique(const char16_t*) { return false; }
CChampPolice* CFOngletBase::pGetChampPolice() { return nullptr; }
// The control's value counts from 1: 1 gives index 0, and 0 gives -1.
int CFOngletBase::nGetIndiceElement() { return nLitValeurChamp(u"Element") - 1; }
// Even without sections the working copy must be created here, as the preview draws on it.
void CFOngletBase::InitialiseSectionsCommunes() { CreeCopieTravail(); }
void CFOngletBase::AppliqueEtRafraichit() { RecreeCopieTravail(); }
void CFOngletBase::RafraichitApercu() { MajApercu(); }
void CFOngletBase::SauveOptionsApercu() {}
bool CFOngletBase::bOuvrePopupCadre(int) { return false; }
bool CFOngletBase::RemplitCadreImage() { return false; }
void CFOngletBase::LitCadreImage() {}
// Creates nothing, so its counterpart below has nothing to release; a tab with an image input
// needs both.
void CFOngletBase::CreeConteneurSaisieImage() {}
void CFOngletBase::DetruitConteneurSaisieImage() {}
