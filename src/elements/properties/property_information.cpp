/*
 * Works out how the value of a property is entered, compared and shown, from the editor's record
 * of that property. The constructor finds or builds the record once; the kind of its pane then
 * decides whether values are colours, list entries or free, and that form decides the operators.
 * Conversions and texts go through the same record, so a list's index and its labels belong
 * together.
 */
#include "elements/properties/property_information.h"

#include "base/text/dates_and_colours.h"
#include "base/text/text_helpers.h"
#include "dialogs/runtime/named_control_access.h"
#include "elements/properties/property_converters.h"
#include "module/services/resource_strings.h"
#include "platform/live/interface/language_properties.h"
#include "platform/live/interface/property_ids.h"

#include <algorithm>

namespace {
// Zero and negative numbers become false: 5 gives true, -1 false.
bool bConvertitBooleen(const CAny& clEntree, CAny& clSortie, bool, int)
{
    clSortie.AffecteBooleen(clEntree.nVersEntier() > 0);
    return true;
}
} // namespace

CInfoPropriete::CInfoPropriete(int nPropriete, int nType) : m_nType(nType)
{
    constexpr int DRAPEAUX_SANS_FICHE[] = {PROP_BARRE, PROP_GRAS, 116, 248}; // 116 is italic, 248 a mark of the runtime
    // The record is sought under the editor's number. Failing that, the four flags get a small
    // yes/no record; other properties leave m_stProp empty, which the methods take as free entry.
    if (const stPROPCONNUE* pst = pGetProprieteConnue(nIdProprieteEditeur(nPropriete)))
        m_stProp = *pst;
    else if (std::ranges::count(DRAPEAUX_SANS_FICHE, nPropriete)) {
        m_stProp.emplace().nId = nPropriete;
        m_stProp->eGenrePane = PANE_OUINON;
        m_stProp->pfnConvertitPane = bConvertitBooleen;
    }
}

std::span<const stCHOIXPROPRIETE> CInfoPropriete::tabGetListeValeurs() const
{
    if (!m_stProp) return {};
    // Yes/no properties share the choices of PROP_VISIBLEINITIAL, whatever their own number.
    if (m_stProp->eGenrePane == PANE_OUINON) return pListeChoixPropriete(m_nType, PROP_VISIBLEINITIAL);
    return m_stProp->eGenrePane == PANE_CHOIX ? pListeChoixPropriete(m_nType, m_stProp->nId)
                                              : std::span<const stCHOIXPROPRIETE>();
}

eFORMEVALEUR CInfoPropriete::nTypeSaisieValeur() const
{
    if (m_stProp && m_stProp->eGenrePane == PANE_COULEUR) return VALEUR_COULEUR;
    return tabGetListeValeurs().empty() ? VALEUR_LIBRE : VALEUR_LISTE;
}

int CInfoPropriete::nGetMasqueOperateurs() const
{
    // Operators 0 to 11, 0 to 5, and 0 and 1. Colours and lists get the last set, whole numbers
    // the second.
    constexpr int TOUS = 0xFFF, COMPARAISONS = 0x3F, EGALITES = 3;
    if (nTypeSaisieValeur() != VALEUR_LIBRE) return EGALITES;
    return m_stProp && m_stProp->pfnConvertitPane == ConvertitEntier ? COMPARAISONS : TOUS;
}

CAny CInfoPropriete::FormateValeur(const CAny& clStockee) const
{
    CAny cl;
    // Converts into a separate value, so that a failed conversion can't spoil what is returned.
    return m_stProp && bConvertitVersPane(m_nType, *m_stProp, clStockee, cl) ? cl : clStockee;
}

CAny CInfoPropriete::AnalyseValeur(const CAny& clAffichee) const
{
    CAny cl;
    return m_stProp && bConvertitPaneVersStocke(m_nType, *m_stProp, clAffichee, cl) ? cl : clAffichee;
}

CXYString CInfoPropriete::sTexteValeur(const CAny& clStockee) const
{
    const CAny clAffichee = FormateValeur(clStockee);
    const auto tabValeurs = tabGetListeValeurs();
    switch (nTypeSaisieValeur()) {
    case VALEUR_COULEUR:
        return sTexteCouleur(clStockee.nVersEntierNonSigne());
    case VALEUR_LISTE:
        // An index outside the list ends at the text for binary values.
        if (const int n = clAffichee.nVersEntier(); n >= 0 && n < std::ssize(tabValeurs))
            return tabValeurs[n].sLibelle.c_str();
        break;
    case VALEUR_LIBRE:
        if (CXYString s; clAffichee.bEstVide() || clAffichee.nLitChaineW(&s) < ANY_ERREUR)
            return sChaineFormatee(u"\"%s\"", s.sGetChaine());
        break;
    }
    return u"<Valeur binaire>";
}

CXYString sTexteCouleur(COLORREF cl)
{
    constexpr UINT TEXTE_INVALIDE = 17436, TEXTE_COMPOSANTES = 17437;
    if (CTString sNom; bNomCouleur(cl, sNom)) return static_cast<const char16_t*>(sNom);
    // Above 0xFFFFFF the top byte is in use, so there are no plain components. Below, red is the
    // low byte: 0x0080FF gives 255, 128, 0.
    if (cl > RGB(255, 255, 255)) return sTexteRessource(TEXTE_INVALIDE);
    CXYString s;
    bFormateRessourceXY(TEXTE_COMPOSANTES, s, int{GetRValue(cl)}, int{GetGValue(cl)}, int{GetBValue(cl)});
    return s;
}
