/*
 * Fills a list control whose rows each carry a caption, a picture and a link, and reads it back.
 * The methods that work on the rows first hold a context guard on the control, then reach the
 * repeated zone and its attributes by name. The link that nAjouteLigne writes is what
 * sLienSelection returns for the chosen row. Selections and double clicks come in through the
 * action table and run the callbacks registered by the list's owner.
 */
#include "wizards/new_window/new_window_list.h"

#include "dialogs/runtime/named_control_access.h"
#include "platform/windows/user.h"

namespace {
constexpr const char16_t *ZONE = u"ZRListe", *LIBELLE = u"ZRListe.ATTLibelle", *IMAGE = u"ZRListe.ATTImage",
                         *LIEN = u"ZRListe.ATTGLien", *RUPTURE = u"HautRuptZRListe";
} // namespace

CKXDialChamp::tACTIONS CFDCNouvListe::pGetTableActions()
{
    using C = CFDCNouvListe;
    // Built on the first call and shared by every list; the two handlers here extend the table of
    // the base class.
    static const CActions s_cl(CKXDialChamp::pGetTableActions(),
                               {{u"OnSelectionZRListe", &C::OnSelectionZRListe, &CKXDialChamp::bConcerneContexte},
                                {u"OnDoubleClicZRListe", &C::OnDoubleClicZRListe, &CKXDialChamp::bConcerneContexte}});
    return s_cl;
}

void CFDCNouvListe::VideListe()
{
    const CGardeContexteChamp clGarde(*this);
    // The cells stand for rows in order, so they go together with the rows; ones left behind would
    // no longer match the rows added next.
    if (m_pclVignettes) m_pclVignettes->SupprimeToutesCellules();
    nZoneRepeteeVide(ZONE);
}

void CFDCNouvListe::AfficheRuptures(bool bAffiche)
{
    const CGardeContexteChamp clGarde(*this);
    AfficheMasqueChamp(RUPTURE, bAffiche);
}

int CFDCNouvListe::nAjouteLigne(const CXYString& sLibelle, const CXYString& sImage, const CXYString& sLien,
                                const CXYString& sRupture)
{
    const CGardeContexteChamp clGarde(*this);
    // Visibility is read as each row is added, so showing the headings later gives no group to the
    // rows already there.
    const CXYString tab[] = {bChampVisible(RUPTURE) ? sRupture : CXYString()};
    const int nLigne = nZoneRepeteeAjouteLigne(ZONE, tab);
    EcritValeurChampInd(LIBELLE, nLigne, sLibelle);
    EcritValeurChampInd(IMAGE, nLigne, sImage);
    EcritValeurChampInd(LIEN, nLigne, sLien);
    return nLigne;
}

CXYString CFDCNouvListe::sLienSelection()
{
    const CGardeContexteChamp clGarde(*this);
    const int nLigne = nZoneRepeteeSelection(ZONE, 1);
    return nLigne > 0 ? sLitValeurChampInd(LIEN, nLigne) : CXYString();
}

int CFDCNouvListe::nLigneSelectionnee()
{
    const CGardeContexteChamp clGarde(*this);
    // A negative result is raised to 0, so callers have a single value to test for no selection.
    return std::max(nZoneRepeteeSelection(ZONE, 1), 0);
}

int CFDCNouvListe::nChercheLien(const CXYString& sLien)
{
    const CGardeContexteChamp clGarde(*this);
    return nZoneRepeteeCherche(LIEN, sLien);
}

void CFDCNouvListe::SelectionneLigne(int nLigne)
{
    const CGardeContexteChamp clGarde(*this);
    nZoneRepeteeSelectionne(ZONE, nLigne);
}

void CFDCNouvListe::EcritImageLigne(int nLigne, const void* pOctets, int nTaille)
{
    const CGardeContexteChamp clGarde(*this);
    EcritValeurChampIndTypee(IMAGE, nLigne, pOctets, nTaille);
}

int CFDCNouvListe::nNombreLignes()
{
    const CGardeContexteChamp clGarde(*this);
    return nZoneRepeteeNombre(ZONE);
}

bool CFDCNouvListe::bListeVisible()
{
    const CGardeContexteChamp clGarde(*this);
    const HWND hListe = pHandleChamp(ZONE);
    // IsWindowVisible also looks at the parent windows, so a list inside a hidden parent counts as
    // not visible.
    return hListe && IsWindowVisible(hListe);
}

CXYString CFDCNouvListe::sNomListe()
{
    const CGardeContexteChamp clGarde(*this);
    return sLitNomChamp(ZONE, true);
}

void CFDCNouvListe::AjouteVignette(CChampThreadCell* pclCellule)
{
    const CGardeContexteChamp clGarde(*this);
    if (!m_pclVignettes) {
        // The worker is made for the first cell only, and is tied to the zone and its picture
        // attribute before it receives any.
        m_pclVignettes = std::make_unique<CChampThread>();
        m_pclVignettes->bAttache(ZONE, this, IMAGE);
    }
    m_pclVignettes->AjouteCellule(pclCellule);
}
