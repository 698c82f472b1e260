/*
 * Helpers for an element, its window and its project: names it is bound to, elements found by name
 * or identifier, languages of its layouts, margins around it. Most take what they need as
 * arguments and keep nothing between calls; the project lookup falls back on the module's current
 * project. Callers get null, 0 or an unchanged value when there is nothing to find.
 */
#include "module/interface/shared_editor_functions.h"

#include "autres/commun_editeur/documents/document_base.h"
#include "autres/commun_editeur/undo/document_undo_layer.h"
#include "base/containers/name_tables.h"
#include "base/host/host_services.h"
#include "base/text/multilingual_string_lists.h"
#include "binding/model/binding_accessors.h"
#include "editing/guides/automatic_positioning.h"
#include "elements/base/element_types.h"
#include "elements/properties/property_ids.h"
#include "elements/window/window_element.h"
#include "module/services/module_state.h"
#include "module/services/resource_strings.h"
#include "module/services/window_kinds.h"
#include "objects/window/window_object.h"
#include "platform/host/interface/application/environment.h"
#include "platform/host/interface/project/element_uses.h"
#include "view/editview/window_view.h"

#include <algorithm>
#include <string>

IEdObjet* CEditeurFenPageEtatCommun::pGetPartieCommune(CObjetFenetre* pclObjet)
{
    return pclObjet ? pclObjet->pGetIEdObjet() : nullptr;
}

// Walks the element's bindings and, within each, the identifiers it names. A name is dropped only
// if the same binding already gave it: X, X, Y from one binding and X from another add X, Y, X and
// return 3. A null element adds nothing.
int CEditeurFenPageEtatCommun::TraiteNomsLogiquesLiaisons(CEBase* pclElement, std::vector<stINFOLISTEDETAIL>& tabNoms)
{
    const std::size_t nAvant = tabNoms.size();
    int nCurseur = 0;
    while (const auto cl = pclElement ? nAttributLiaisonSuivant(nCurseur, pclElement) : nullptr) {
        // The comparison starts here, so entries from earlier bindings, or from the caller, don't
        // hide a name.
        const std::size_t nDebut = tabNoms.size();
        int nCurseurNom = 0;
        for (std::u16string sNom; cl->bGetIdentifiantSuivant(nCurseurNom, sNom, true);) {
            const auto bMeme = [&](const stINFOLISTEDETAIL& st) { return nCompareNomLogique(st.sNom, sNom.c_str()) == 0; };
            if (!sNom.empty() && std::none_of(tabNoms.begin() + static_cast<std::ptrdiff_t>(nDebut), tabNoms.end(), bMeme))
                tabNoms.push_back({pclElement, cl->nGetPropriete(), CXYString(sNom.c_str())});
        }
    }
    // The list may have come with entries in it; only the new ones are counted.
    return static_cast<int>(tabNoms.size() - nAvant);
}

// ---- The project ---

IProjetHote* pGetProjetElement(CDocumentObjetKX* pclDoc, CObjetKX* pclObjet)
{
    // With a document the search ends here, even if it returns null.
    if (pclDoc) return pclDoc->pGetProjet(pclObjet);
    if (pclObjet && pclObjet->pGetProjet()) return pclObjet->pGetProjet();
    return g_pclProjet ? g_pclProjet->pGetProjetCourant() : nullptr;
}

void ListeFenetresDependantes(std::vector<CXYString>& tabFenetres, const CXYString& sElement)
{
    auto* pclUtilisations = nAppelleApplicationHote<IUtilisationsHote>(SERVICE_UTILISATIONS);
    IProjetHote* pclProjet = pGetProjetElement(nullptr, nullptr);
    // A null project has to be caught before the loop, which asks it for the type of each user.
    if (!pclUtilisations || pclUtilisations->nGetEtat() != 0 || !pclProjet) return;
    for (const CXYString& sNom : pclUtilisations->tabGetUtilisateurs(sElement))
        if (nGenreDeType(pclProjet->nGetTypeElement(sNom)) >= 0 && std::ranges::count(tabFenetres, sNom) == 0)
            tabFenetres.push_back(sNom);
}

// ---- Elements ---

CEBase* pGetElementQualifie(CObjetFenetre* pclObjet, const CXYString& sNomQualifie, int nIndice)
{
    if (!pclObjet) return nullptr;
    // The window's own name, or none, gives its main element; the index plays no part then.
    if (sNomQualifie.bEstVide() || nCompareNomLogique(sNomQualifie, pclObjet->sGetNom()) == 0)
        return pclObjet->pGetElementPrincipal();
    const int nPoint = sNomQualifie.nCherche(u".");
    // "FEN.CHAMP" is looked up as "CHAMP". The part before the point isn't compared with the
    // object's name, so the caller must pass the right window.
    CEBase* pclElement = pclObjet->pChercheElementParNom(nPoint > 0 ? sNomQualifie.Milieu(nPoint + 1) : sNomQualifie);
    return pclElement && nIndice >= 0 ? pclElement->pGetEnfantBase(nIndice) : pclElement;
}

CEBase* pChercheElementParIdentifiant(CEBase& clElement, std::uint64_t qwIdentifiant)
{
    // The element is tested before its children, and each branch is followed to its end before the
    // next, so the first match in that order wins.
    if (clElement.qwGetIdentifiantUnique() == qwIdentifiant) return &clElement;
    for (int i = 0; clElement.bEstConteneur() && i < clElement.nGetNbEnfants(); ++i)
        if (CEBase* pcl = pChercheElementParIdentifiant(*clElement.pGetEnfantBase(i), qwIdentifiant)) return pcl;
    return nullptr;
}

// ---- Texts -----------------------------------------------------------------------------------------------------

void NormaliseEspaces(CXYString& sTexte)
{
    const auto bSepare = [](char16_t c) {
        // Digits and letters lie outside these ranges. From 96 on everything belongs to a word,
        // accented letters and braces included.
        return c <= u' ' || (c >= 33 && c <= 47) || (c >= 58 && c <= 64) || (c >= 91 && c <= 95);
    };
    std::u16string sMots;
    bool bEspace = false;
    for (const char16_t* p = sTexte.sGetChaine(); *p; ++p) {
        if (!bSepare(*p)) {
            // The space is written only when another word follows, which leaves none at either
            // end: " Nom, code_2!" becomes "Nom code 2".
            if (bEspace && !sMots.empty()) sMots += u' ';
            sMots += *p;
        }
        bEspace = bSepare(*p);
    }
    // Assigned at the end, because the loop reads the characters of sTexte itself.
    sTexte = sMots.c_str();
}

// ---- Statistics ------------------------------------------------------------------------------------------------

// ---- What there is ---------------------------------------------------------------------------------------------

bool bContientTypeParmi(IProjetHote& clProjet, std::span<const int> tabTypes)
{
    // Entries of 0 are passed over, and the first type with an element ends the search.
    return std::ranges::any_of(tabTypes, [&](int nType) { return nType && !clProjet.tabGetElements(nType).empty(); });
}

bool bProjetContientTypes(IProjetHote* pclProjet)
{
    // One place for each kind in the table; transform writes without checking the size.
    std::array<int, NB_GENREFENETRE> tabTypes;
    std::ranges::transform(g_tabGenreFenetre, tabTypes.begin(), &stGENREFENETRE::nType);
    return pclProjet && bContientTypeParmi(*pclProjet, tabTypes);
}

int nCleAgencementLangue(const CEBase& clElement, int nLangue)
{
    if (clElement.bAgencementExiste(nLangue)) return nLangue;
    // Only languages that have a layout are offered as a replacement. With layouts for 1 and 3,
    // index 1 gives language 3, and a negative index gives 0.
    CTStringPL clLangues;
    for (int i = 0; i < clElement.nGetNbAgencements(); ++i)
        clLangues.AjouteLangueSansActiver(clElement.nGetNumeroAgencement(i));
    const int nIndice = clLangues.nChercheLangueRepli(nLangue);
    return nIndice < 0 ? 0 : clLangues.clGetElement(nIndice).m_nLangue;
}

void RetireMargesPositionAuto(CEBase& clElement, RECT& rc)
{
    CEFenetre* pclFenetre = clElement.pGetFenetre();
    if (!pclFenetre) return;
    RECT rcMarges{};
    SIZE tailleEspace{};
    CPositionAuto(*pclFenetre).GetMargesEspacement(clElement, rcMarges, tailleEspace);
    // Each side moves inwards by its own margin: 10, 10, 110, 60 with margins of 5 becomes 15, 15,
    // 105, 55. The spacing size is fetched by the same call but not used.
    rc = {rc.left + rcMarges.left, rc.top + rcMarges.top, rc.right - rcMarges.right, rc.bottom - rcMarges.bottom};
}
