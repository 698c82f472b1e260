// Texts, pictures and files of other programs become controls that show them.

#include "modifications/clipboard/paste_creation.h"

#include "base/drawing/nested_rectangles.h"
#include "base/files/paths.h"
#include "base/host/host_services.h"
#include "editing/transfer/mandatory_container.h"
#include "elements/base/caption_width.h"
#include "elements/base/element_factory.h"
#include "elements/base/surroundings.h"
#include "elements/controls/input/edit_control_element.h"
#include "elements/names/naming_rules.h"
#include "elements/window/window_element.h"
#include "modifications/clipboard/pasted_files.h"
#include "modifications/controls/adding_built_element.h"
#include "module/services/static_registrations.h"
#include "objects/platforms/platform_rules.h"
#include "objects/window/edited_document.h"
#include "platform/host/interface/project/file_service.h"
#include "platform/host/interface/tools/paste.h"
#include "platform/live/interface/property_ids.h"
#include "platform/live/interface/type_codes.h"
#include "platform/mfc/core.h"
#include "templates/model/default_look.h"

#include <algorithm>

std::unique_ptr<CEBase> CFoncColleDataObjetCreation::pCreeChamp(CDocEdite& clDoc, int nType) const
{
    return std::unique_ptr<CEBase>(CreeEChampSelonType(nType, &clGetConteneur(clDoc), nullptr, true));
}

bool CFoncColleDataObjetCreation::bPlaceEtInsere(CDocEdite& clDoc, std::unique_ptr<CEBase> pclElement,
                                                 bool bAvecGabarit)
{
    CEBase& clElement = *pclElement;
    SIZE taille = m_tailleColle;
    RECT rcAjustee;
    if (taille.cx == 0 &&
        (clElement.nGetTypeElement() == TYPE_LIBELLE || !clElement.bGetTailleAjustee(taille, rcAjustee, true)))
        taille = clElement.GetTaille();
    const LONG nEcart = stGetEspacement(clElement.bPlateformeMobile()).nEcartY;
    clElement.ModifieRect({m_ptColle.x, m_ptColle.y, m_ptColle.x + taille.cx, m_ptColle.y + taille.cy});
    if (bAvecGabarit) AppliqueGabaritDefaut(clElement);
    if (CEChamp* pclChamp = clElement.pCastCEChamp()) AjusteAuLibelleSurPlace(*pclChamp, m_tailleColle.cx == 0);
    TientSurEcran(clElement);
    if (!bInsereElement(clDoc, std::move(pclElement), true)) return false;
    m_ptColle.y = clElement.GetRect().bottom + nEcart;
    return true;
}

// ---- Texts ----------------------------------------------------------------------------------------------------------

bool CFoncColleDataObjetCreation::bColleTexte(CDocEdite& clDoc)
{
    const CXYString sTexte = sLitTexte();
    auto pclLibelle = sTexte.bEstVide() ? nullptr : pCreeChamp(clDoc, TYPE_LIBELLE);
    if (!pclLibelle) return false;
    pclLibelle->bEcritProp(PROP_RICHEDIT, m_nGenreColle == COLLE_RTF);
    pclLibelle->bEcritPropTousAgencements(PROP_LIBELLE, CAny(sTexte.sGetChaine()));
    return bPlaceEtInsere(clDoc, std::move(pclLibelle));
}

// ---- Pictures and files ---------------------------------------------------------------------------------------------

bool CFoncColleDataObjetCreation::bCreeChampFichier(CDocEdite& clDoc, int nType, const CXYString& sChemin,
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

bool CFoncColleDataObjetCreation::bColleImage(CDocEdite& clDoc)
{
    CXYString sChemin;
    return bSauveImage(sChemin, clDoc) && bCreeChampFichier(clDoc, TYPE_IMAGE, sChemin, {});
}

// Makes a control for each picture, film and sound; the host opens the other files.
bool CFoncColleDataObjetCreation::bColleFichiersDeposes(CDocEdite& clDoc)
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
