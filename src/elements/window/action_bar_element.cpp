#include "elements/window/action_bar_element.h"

#include "base/buffers/buffer_variants.h"
#include "elements/window/window_element.h"
#include "platform/live/interface/gateway.h"
#include "platform/live/interface/inner_zones.h"
#include "platform/live/interface/property_ids.h"
#include "platform/live/interface/type_codes.h"

CEActionBar::CEActionBar(CElementSelection* pclParent, IObjetVivant* pclVivant)
    : CTElementConteneur<CEPartieVivante>(pclParent, pclVivant, TYPE)
{
    ConstruitBoutons();
}

void CEActionBar::ConstruitBoutons()
{
    const IObjetVivant* pclVivant = pGetObjetAssocie();
    for (int i = 0; pclVivant && i < pclVivant->nNb(eListeVivante::ITEMS); ++i) {
        auto pclBouton = std::make_unique<CEBoutonActionBar>(this, pclVivant->pGet(eListeVivante::ITEMS, i));
        pclBouton->CopieAgencementsDe(*this);
        pclBouton->InitialiseValeursAgencement(true, false);
        AjouteFils(pclBouton.release(), -1);
    }
}

// Over the controls, it takes no room from them; nor does it below the window when the views stand in itself.
bool CEActionBar::bEcritPropType(int nId, const CAny& clValeur)
{
    if (!CTElementConteneur::bEcritPropType(nId, clValeur)) return false;
    const bool bPlace = nId == PROP_ATTACTIONBARSURCHAMPS || nId == PROP_ATTAFFICHERVUEDANSACTIONBARCOMPAT;
    CEFenetre* pclFenetre = bPlace ? pGetFenetre() : nullptr;
    if (!pclFenetre) return true;
    pclFenetre->MajMargesCadre();
    pclFenetre->AppliquePosition(false);
    return true;
}

// ---- Buttons --------------------------------------------------------------------------------------------------------

int CEActionBar::nGetNbBoutons() const
{
    const int nNb = nGetNbFils();
    return nNb && pGetFils(nNb - 1)->nGetTypeElement() != CEBoutonActionBar::TYPE ? nNb - 1 : nNb;
}

CEBoutonActionBar* CEActionBar::pGetBouton(int nIndice) const
{
    return nIndice < nGetNbBoutons() ? static_cast<CEBoutonActionBar*>(pGetFils(nIndice)) : nullptr;
}

CEBoutonActionBar& CEActionBar::pCreeBouton(int nIndice)
{
    const int nNb = nGetNbBoutons();
    auto pclBouton = std::make_unique<CEBoutonActionBar>(this);
    pclBouton->CopieAgencementsDe(*this);
    pclBouton->InitialiseNouvelElement();
    pclBouton->InitialiseValeursAgencement(true, true);
    CEBoutonActionBar& clBouton = *pclBouton.release();
    AjouteFils(&clBouton, nIndice < 0 || nIndice > nNb ? nNb : nIndice);
    return clBouton;
}

// The control that shows the current view loads its content again.
void CEActionBar::SelectionneBouton(int nNumero)
{
    bEcritProp(PROP_VALEUR, nNumero);
    const CEFenetre* pclFenetre = pGetFenetre();
    for (int i = 0; pclFenetre && i < pclFenetre->nGetNbEnfants(); ++i) {
        CEBase* pclEnfant = pclFenetre->pGetEnfantBase(i);
        if (pclEnfant->nGetTypeElement() == TYPE_IFRAMEACTIONBAR) pclEnfant->RafraichitContenuInitial();
    }
}

// What the window's menu has in the bar: some of its options, and the button that opens the others.
bool CEActionBar::bItemSousPoint(POINT pt, int* pnIndice) const
{
    const IObjetVivant* pclVivant = pGetObjetAssocie();
    if (!pclVivant || !bPointDans(pt)) return false;
    const RECT rc = GetRect();
    const stZONEVIVANTE st = pclVivant->stZoneSousPoint({pt.x - rc.left, pt.y - rc.top});
    if (st.nZone != ZONE_OPTIONBARRE && st.nZone != ZONE_SUITEMENU) return false;
    if (pnIndice) *pnIndice = st.nIndice;
    return true;
}

// ---- State ----------------------------------------------------------------------------------------------------------

void CEActionBar::SauveEtat(CSimpleBuffer& clEtat) const
{
    CKXBuffer clBuffer;
    if (const IObjetVivant* pclVivant = pGetObjetAssocie()) pclVivant->Ecrit(clBuffer);
    clEtat.Copie(clBuffer.pGetDonnees(), clBuffer.nGetTailleActuelle());
}

void CEActionBar::RestaureEtat(const CSimpleBuffer& clEtat)
{
    IObjetVivant* pclVivant = pGetObjetAssocie();
    if (!pclVivant) return;
    CKXBufferOwnerMemory clBuffer(clEtat.pGetDonnees(), clEtat.nGetTaille());
    pclVivant->Lit(clBuffer);
    // The items are other ones now.
    while (CEBase* pclFils = pGetFils(nGetNbFils() - 1)) {
        m_tabFils.nSupprime(nGetNbFils() - 1);
        delete pclFils;
    }
    ConstruitBoutons();
}

void CEActionBar::ReinitialiseEtat()
{
    CSimpleBuffer clEtat;
    CEActionBar(nullptr).SauveEtat(clEtat);
    RestaureEtat(clEtat);
}
