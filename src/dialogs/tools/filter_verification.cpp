/*
 * Compares what the editor offers for each control type with what the filter of the window's
 * object allows, and lists the differences in a table. OnAnalyse goes through the types and, for
 * those that the editor uses, calls Verifie twice: once for the properties and once for the
 * attributes. A stPLAGE gives Verifie the identifiers to try and the messages to use, and
 * AjouteLigne writes the rows.
 */
#include "dialogs/tools/filter_verification.h"

#include "dialogs/runtime/named_control_access.h"
#include "elements/base/element.h"
#include "elements/properties/property_modifier.h"
#include "elements/properties/property_records.h"
#include "elements/window/window_element.h"
#include "features/filters/feature_filters.h"
#include "module/services/resource_strings.h"
#include "objects/platforms/filter_context.h"
#include "objects/window/window_object.h"
#include "view/document/window_document.h"

#include <algorithm>

namespace {
constexpr const char16_t* TABLE = u"TableAnalyse";
} // namespace

// Both ends of the range are included. The last two texts are formats, while pszSansListe is
// written as it stands.
struct CFVerifFilterFonc::stPLAGE
{
    int nPremier, nDernier;
    const char16_t *pszSansListe, *pszAbsent, *pszEnTrop; // with the number and the name
};

CFVerifFilterFonc::tACTIONS CFVerifFilterFonc::pGetTableActions()
{
    static const CActions s_cl(CKXDialogPilot::pGetTableActions(), {{u"OnAnalyse", &CFVerifFilterFonc::OnAnalyse}});
    return s_cl;
}

void CFVerifFilterFonc::AjouteLigne(int nType, const CXYString& sMessage)
{
    // A type without a name gets empty brackets, as in "7 ()".
    const int nNom = nGetIdNomTypeChamp(nType);
    const CXYString tabColonnes[] = {
        sChaineFormatee(u"%d (%s)", nType, nNom > 0 ? sTexteRessource(static_cast<UINT>(nNom)).sGetChaine() : u""),
        sMessage};
    nTableAjouteLigne(TABLE, tabColonnes);
}

void CFVerifFilterFonc::OnAnalyse()
{
    constexpr int DERNIER_TYPE = 133;
    static constexpr stPLAGE PROPRIETES{
        0, 379, u"Liste de propriétés impossible a récupérer, recherche interrompu (pas normal)",
        u"Prop=%d(%s) est \"NON DISPO\" dans le filtre, --> A mettre en \"FAIT\"",
        u"Prop=%d(%s) est \"DISPO\" dans le filtre, --> A mettre en \"INFAISABLE\""};
    static constexpr stPLAGE ATTRIBUTS{10000, 10614,
                                       u"Liste de attributs impossible a récupérer, recherche interrompu (pas normal)",
                                       u"Attribut=%d(%s) est \"NON DISPO\" dans le filtre, --> A mettre en \"FAIT\"",
                                       u"Attribut=%d(%s) est \"DISPO\" dans le filtre, --> A mettre en \"INFAISABLE\""};
    // Emptied first, so a new run replaces the old rows, and a window without a filter leaves an
    // empty table.
    nTableVide(TABLE);
    CObjetFenetre* pclObjet = m_clDoc.pGetObjetFenetre();
    const CTReference<IFilterFoncEd> clFiltre = pGetFiltreFoncObjet(pclObjet);
    if (!clFiltre) return;
    CFilterFoncGenContextFen clContexte(pclObjet);
    for (int nType = 0; nType <= DERNIER_TYPE; ++nType) {
        const int nEditeur = nInfoTypeChamp(nType, INFOTYPE_UTILISABLE) != 0,
                  nFiltre = clFiltre->bChampDispo(nType, &clContexte);
        if (nEditeur != nFiltre)
            AjouteLigne(nType, sChaineFormatee(u"Difference KXFEN-Filtre (pas normal) : FEN=%d   Filtre=%d", nEditeur,
                                               nFiltre));
        // Types that the editor doesn't use get at most the row above, even when the filter allows
        // them.
        if (!nEditeur) continue;
        Verifie(PROPRIETES, nType, tabGetProprietesVivantes(nType), *clFiltre, clContexte);
        Verifie(ATTRIBUTS, nType, stGetTypeElement(nType).tabProprietes, *clFiltre, clContexte);
    }
}

void CFVerifFilterFonc::Verifie(const stPLAGE& stPlage, int nType, std::span<const int> tabIds, IFilterFoncEd& clFiltre,
                                IFFContextGen& clContexte)
{
    // Without this, an empty list would give a separate row to each identifier that the filter
    // allows.
    if (tabIds.empty()) return AjouteLigne(nType, stPlage.pszSansListe);
    CProprieteModifieur clModifieur;
    clModifieur.FixePlateformeMobile(m_clDoc.bPlateformeMobileDocument());
    for (int nId = stPlage.nPremier; nId <= stPlage.nDernier; ++nId) {
        // The editor wants an identifier when the type lists it and the modifier finds it
        // available. If 12 is wanted but its verdict isn't DISPO_OUI, the row uses pszAbsent; if
        // it is allowed but not wanted, pszEnTrop.
        const bool bVoulue = std::ranges::count(tabIds, nId) && clModifieur.pGetProprieteDisponible(nId);
        const bool bDispo = clFiltre.GetPropAttDispo(nId, nType, &clContexte).dwVerdict == DISPO_OUI;
        if (bVoulue == bDispo) continue;
        AjouteLigne(nType, sChaineFormatee(bVoulue ? stPlage.pszAbsent : stPlage.pszEnTrop, nId,
                                           sNomPropriete(nId, false).sGetChaine()));
    }
}
