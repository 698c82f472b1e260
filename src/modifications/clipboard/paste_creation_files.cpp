// Texts, pictures and files of other programs become controls that show them.

#include "modifications/clipboard/paste_creation.h"

#include "base/drawing/nested_rectangles.h"
#include "base/files/paths.h"
#include "base/host/host_services.h"
#include "editing/transfer/mandatory_container.h"
#include "elements/base/caption_width.h"
#include "elements/base/element_factory.h"
#include "elements/base/naming_rules.h"
#include "elements/base/surroundings.h"
#include "elements/controls/input/edit_control_element.h"
#include "elements/window/window_element.h"
#include "modifications/clipboard/pasted_files.h"
#include "modifications/controls/adding_built_element.h"
#include "modifications/geometry/room_below.h"
#include "module/services/static_registrations.h"
#include "objects/platforms/platform_rules.h"
#include "platform/host/interface/project/file_service.h"
#include "platform/host/interface/tools/paste.h"
#include "platform/live/interface/property_ids.h"
#include "platform/live/interface/type_codes.h"
#include "platform/mfc/core.h"
#include "templates/model/default_look.h"
#include "view/document/window_document.h"

#include <algorithm>

std::unique_ptr<CEBase> CFoncColleDataObjetCreation::pCreeChamp(CDocFenetre& clDoc, int nType) const
{
    return std::unique_ptr<CEBase>(CreeEChampSelonType(nType, &clGetConteneur(clDoc), nullptr, true));
}

// Tables are large: they stay inside, and end before the controls around the place that was chosen, as long as enough
// of them is left to be read.
static void PlaceTable(const CEBase& clConteneur, LONG nEcart, POINT& pt, SIZE& taille)
{
    constexpr LONG LISIBLE = 100;
    RECT rcClient, rcCommun;
    if (!clConteneur.bGetRectClient(rcClient)) return;
    InflateRect(&rcClient, -nEcart, -nEcart);
    if (IsRectEmpty(&rcClient)) return;
    taille = {std::min(taille.cx, rcClient.nLargeur()), std::min(taille.cy, rcClient.nHauteur())};
    pt.y = std::max(pt.y, rcClient.top);
    const LONG x = std::max(rcClient.left, std::min(pt.x, rcClient.right - taille.cx));
    // Not on one of them, either, nor so close above one that it would cover it while there is room below.
    const auto bGene = [&](const RECT& rc) {
        const bool bDessous = rc.top > pt.y && rc.top - nEcart < pt.y + LISIBLE && rc.left < x + taille.cx &&
                              rc.right > x && rc.bottom + nEcart + LISIBLE <= rcClient.bottom;
        return PtInRect(&rc, pt) || bDessous;
    };
    for (int i = 0; i < clConteneur.nGetNbEnfants(); ++i)
        if (const RECT rc = clConteneur.pGetEnfantBase(i)->GetRect(); bGene(rc)) {
            pt.y = rc.bottom + nEcart;
            i = -1; // others may lie there
        }
    const LONG y = std::max(rcClient.top, std::min(pt.y, rcClient.bottom - taille.cy));
    RECT rc{x, y, x + taille.cx, y + taille.cy};
    for (int i = 0; i < clConteneur.nGetNbEnfants(); ++i) {
        const RECT rcAutre = clConteneur.pGetEnfantBase(i)->GetRect();
        if (!IntersectRect(&rcCommun, &rc, &rcAutre)) continue;
        const LONG nGauche = rcAutre.right + nEcart, nDroite = rcAutre.left - nEcart;
        const bool bACote = rcAutre.top <= pt.y && rcAutre.bottom > pt.y;
        if (bACote && rcAutre.right <= pt.x && nGauche <= rc.right - LISIBLE)
            rc.left = std::max(rc.left, nGauche);
        else if (bACote && rcAutre.left > pt.x && nDroite >= rc.left + LISIBLE)
            rc.right = std::min(rc.right, nDroite);
        else if (rcAutre.top > pt.y)
            rc.bottom = std::min(rc.bottom, std::max(rcAutre.top - nEcart, rc.top + LISIBLE));
        else
            rc.top = std::max(rc.top, rcAutre.bottom + nEcart);
    }
    rc.bottom = std::max(rc.bottom, rc.top + LISIBLE); // what sticks out below gets room
    pt = {rc.left, rc.top};
    taille = rc.GetTaille();
}

// What a table covers all the same: it begins right of that, as long as half of it is left, or below it.
static void EcarteTable(CEBase& clTable, LONG nEcart)
{
    RECT rc = clTable.GetRect();
    const std::vector<RECT> tabAutour = tabGetAutour(clTable);
    const auto pCouvert = [&] {
        return std::ranges::find_if(tabAutour, [&](const RECT& rcAutre) { return bSeCroisent(rc, rcAutre); });
    };
    const LONG nMoitie = rc.nLargeur() / 2;
    for (auto it = pCouvert(); it != tabAutour.end(); it = pCouvert())
        if (const LONG x = it->right + nEcart; rc.right - x >= nMoitie)
            rc.left = x;
        else
            OffsetRect(&rc, 0, it->bottom + nEcart - rc.top);
    if (rc != clTable.GetRect()) clTable.ModifieRect(rc);
}

// Inside its container. What would come over others for that stays at the place that was chosen: narrower, or with
// what sticks out below. So does a text that loses little: it stands in line with the others of its column.
static void RentreSansCouvrir(CEBase& clElement, bool bAussiDessous, LONG nEcart)
{
    constexpr LONG LISIBLE = 100;
    const RECT rcChoisi = clElement.GetRect();
    RentreDansConteneur(clElement, bAussiDessous);
    RECT rc = clElement.GetRect();
    const std::vector<RECT> tabAutour = tabGetAutour(clElement);
    const auto bCouvre = [&](const RECT& rcAutre) { return rcAutre.left < rcChoisi.left && bSeCroisent(rc, rcAutre); };
    const bool bTexte =
        clElement.nGetTypeElement() == CEChampSaisie::TYPE && clElement.nLitProp(PROP_TYPESAISIE) == SAISIE_TEXTE;
    const LONG nReste = rc.right - rcChoisi.left;
    if (rc.left < rcChoisi.left && nReste >= LISIBLE &&
        ((bTexte && nReste >= rc.nLargeur() / 4 * 3) || std::ranges::any_of(tabAutour, bCouvre)))
        rc.left = rcChoisi.left;
    LONG y = rc.top;
    for (const RECT& rcAutre : tabAutour)
        if (rc.top < rcChoisi.top && rcAutre.top < rcChoisi.top && bSeCroisent(rc, rcAutre))
            y = std::max({y, rcChoisi.top, rcAutre.bottom > rcChoisi.top ? rcAutre.bottom + nEcart : y});
    OffsetRect(&rc, 0, y - rc.top);
    if (rc != clElement.GetRect()) clElement.ModifieRect(rc);
}

bool CFoncColleDataObjetCreation::bPlaceEtInsere(CDocFenetre& clDoc, std::unique_ptr<CEBase> pclElement,
                                                 bool bAvecGabarit)
{
    CEBase& clElement = *pclElement;
    SIZE taille = m_tailleColle;
    RECT rcAjustee;
    if (taille.cx == 0 &&
        (clElement.nGetTypeElement() == TYPE_LIBELLE || !clElement.bGetTailleAjustee(taille, rcAjustee, true)))
        taille = clElement.GetTaille();
    const LONG nEcart = stGetEspacement(clElement.bPlateformeMobile()).nEcartY;
    const bool bTable = m_tailleColle.cx == 0 && clElement.pCastCEChampTableBase();
    if (bTable) PlaceTable(clGetConteneur(clDoc), nEcart, m_ptColle, taille);
    clElement.ModifieRect({m_ptColle.x, m_ptColle.y, m_ptColle.x + taille.cx, m_ptColle.y + taille.cy});
    if (bTable) EcarteTable(clElement, nEcart);
    if (bAvecGabarit) AppliqueGabaritDefaut(clElement);
    if (CEChamp* pclChamp = clElement.pCastCEChamp()) AjusteAuLibelleSurPlace(*pclChamp, m_tailleColle.cx == 0);
    TientSurEcran(clElement);
    RentreSansCouvrir(clElement, !m_tabColles.empty(), nEcart);
    if (!bInsereElement(clDoc, std::move(pclElement), true)) return false;
    FaitPlaceAuBas(clDoc, clElement);
    m_ptColle.y = clElement.GetRect().bottom + nEcart;
    return true;
}

// ---- Texts ----------------------------------------------------------------------------------------------------------

bool CFoncColleDataObjetCreation::bColleTexte(CDocFenetre& clDoc)
{
    const CXYString sTexte = sLitTexte();
    auto pclLibelle = sTexte.bEstVide() ? nullptr : pCreeChamp(clDoc, TYPE_LIBELLE);
    if (!pclLibelle) return false;
    pclLibelle->bEcritProp(PROP_RICHEDIT, m_nGenreColle == COLLE_RTF);
    pclLibelle->bEcritPropTousAgencements(PROP_LIBELLE, CAny(sTexte.sGetChaine()));
    return bPlaceEtInsere(clDoc, std::move(pclLibelle));
}

// ---- Pictures and files ---------------------------------------------------------------------------------------------

bool CFoncColleDataObjetCreation::bCreeChampFichier(CDocFenetre& clDoc, int nType, const CXYString& sChemin,
                                                    const CXYString& sNom)
{
    auto pclChamp = pCreeChamp(clDoc, nType);
    if (!pclChamp) return false;
    if (!sNom.bEstVide()) pclChamp->FixeNom(sNom);
    CEBase& clChamp = *pclChamp;
    clChamp.bEcritPropTousAgencements(PROP_VALEURINITIALE, CAny(sChemin));
    if (!bPlaceEtInsere(clDoc, std::move(pclChamp))) return false;
    // Only in its window does it find a file by the name that it keeps, and its size is that of the file.
    clChamp.bEcritPropTousAgencements(PROP_VALEURINITIALE, CAny(sCheminColle(*clDoc.pGetObjetFenetre(), sChemin)));
    return true;
}

bool CFoncColleDataObjetCreation::bColleImage(CDocFenetre& clDoc)
{
    CXYString sChemin;
    return bSauveImage(sChemin, clDoc) && bCreeChampFichier(clDoc, TYPE_IMAGE, sChemin, {});
}

// One control for each picture, film and sound; the host opens the others.
bool CFoncColleDataObjetCreation::bColleFichiersDeposes(CDocFenetre& clDoc)
{
    auto* pclHote = dynamic_cast<IColleHote*>(pGetApplicationHote());
    CXYString sChemin;
    for (UINT i = 0; bLitFichierDepose(sChemin, i); ++i) {
        const int nType = bEstFichierImage(sChemin) ? TYPE_IMAGE : TYPE_MULTIMEDIA;
        if (nType != TYPE_IMAGE && !bEstFichierMedia(sChemin)) {
            m_tabFichiersHote.push_back(sChemin);
            continue;
        }
        if (pclHote && !pclHote->bVerifieFichierPourProjet(sChemin, sGetRepertoireFichiers(*clDoc.pGetObjetFenetre())))
            continue;
        CCheminLong clNom(sChemin);
        clNom.GardeNomSansExtension();
        char16_t szNom[nTAILLE_CHEMIN];
        nVerifieNom(szNom, nTAILLE_CHEMIN, clNom, -1, false);
        bCreeChampFichier(clDoc, nType, sChemin, sNomSelonCharte(nType, szNom));
    }
    return !m_tabColles.empty();
}

// An element of a project comes alone.
void CFoncColleDataObjetCreation::TransmetFichiersDeposes()
{
    const std::vector<CXYString> tabFichiers = std::exchange(m_tabFichiersHote, {});
    CWinApp* pclProgramme = AfxGetApp();
    if (!pclProgramme) return;
    IServiceFichierHote* pclFichiers = pGetEnvironnementHote();
    for (const CXYString& sFichier : tabFichiers)
        if (pclFichiers && pclFichiers->nGetTypeElement(sFichier)) {
            pclProgramme->OpenDocumentFile(sFichier);
            return;
        }
    for (const CXYString& sFichier : tabFichiers) pclProgramme->OpenDocumentFile(sFichier);
}
