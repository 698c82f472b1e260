#include "modifications/binding/control_synchronisation.h"

#include "elements/base/control_element.h"
#include "elements/containers/tables/table_column_element.h"
#include "elements/controls/input/edit_control_element.h"
#include "elements/properties/property_records.h"
#include "module/services/resource_strings.h"
#include "platform/live/interface/property_ids.h"
#include "platform/live/interface/type_codes.h"
#include "platform/mfc/doc.h"

#include <algorithm>
#include <array>

namespace {
constexpr int PARTAGE_TOUJOURS = 2; // of stPROPCONNUE::nEchange: whatever the user has set

void DecritChamp(UINT nTexte, const CEBase& clElement, CXYString& sTexte)
{
    bFormateRessourceXY(nTexte, sTexte, clElement.sGetNom());
}

void MontreChange(CDocument* pclDoc)
{
    if (pclDoc) pclDoc->UpdateAllViews(nullptr);
}

int nGetContenu(const CEBase& clElement)
{
    const CEColonneDeTable* pclColonne = clElement.pCastCEColonneDeTable();
    return pclColonne ? pclColonne->nGetTypeContenu() : clElement.nGetTypeElement();
}

int nPartage(int nPropriete)
{
    const stPROPCONNUE* pst = pGetProprieteConnue(nPropriete);
    return pst ? pst->nEchange : 0;
}

int nTailleTexte(const CEBase& clElement, int nPropriete) { return clElement.sLitProp(nPropriete).nGetLongueur(); }
} // namespace

// ---- Type and size --------------------------------------------------------------------------------------------------

CFoncReacChamp::CFoncReacChamp(CEBase& clElement, const stDescriptionRubrique& stAncienne,
                               const stDescriptionRubrique& stNouvelle, bool bForce)
    : m_clElement(clElement), m_stAncienne(stAncienne), m_stNouvelle(stNouvelle), m_bForce(bForce)
{
}

namespace {
// The type comes back first: it brings masks of its own.
constexpr int ADAPTEES[] = {PROP_TAILLE, PROP_FORMATMEMORISE, PROP_MASQUESAISIE, PROP_CADRAGEH, PROP_TYPESAISIE};

CValeursSauvees clReleve(CEBase& clElement)
{
    CValeursSauvees cl;
    for (const int nPropriete : ADAPTEES) cl.Memorise(clElement, nPropriete);
    return cl;
}
} // namespace

bool CFoncReacChamp::bAdapteType()
{
    int nTaille;
    const int nActuel = m_clElement.nLitProp(PROP_TYPESAISIE),
              nNouveau = nGetCategorieType(m_stNouvelle.nType, nTaille);
    if (nNouveau < 0 || nNouveau == nActuel) return false;
    const bool bSuivait =
        nGetCategorieType(m_stAncienne.nType, nTaille) == nActuel && m_stAncienne.nType != m_stNouvelle.nType;
    if (!m_bForce && !bSuivait) return false;
    AppliqueTypeSource(m_stNouvelle, m_clElement);
    return true;
}

// The size stands in the returned format, or else by itself, or else in the mask.
bool CFoncReacChamp::bAdapteTaille(bool bTypeAdapte)
{
    if (!nPartage(PROP_TAILLE) || !m_clElement.bProprieteExiste(PROP_TAILLE)) return false;
    enum class ePLACE
    {
        FORMAT,
        TAILLE,
        MASQUE
    } ePlace = ePLACE::TAILLE;
    int nActuelle = m_clElement.nLitProp(PROP_TAILLE);
    if (const int n = nTailleTexte(m_clElement, PROP_FORMATMEMORISE)) {
        ePlace = ePLACE::FORMAT;
        nActuelle = n;
    } else if (!nActuelle && nTailleTexte(m_clElement, PROP_MASQUESAISIE)) {
        ePlace = ePLACE::MASQUE;
        nActuelle = nTailleMasqueSaisie(m_clElement.nLitProp(PROP_TYPESAISIE), m_clElement.sLitProp(PROP_MASQUESAISIE));
    }
    const int nNouvelle = nTailleSource(m_stNouvelle, m_clElement),
              nAncienne = nTailleSource(m_stAncienne, m_clElement);
    if (nActuelle == nNouvelle) return false;
    const bool bSuivait = nActuelle == nAncienne;
    if (!bTypeAdapte && !m_bForce && nPartage(PROP_TAILLE) != PARTAGE_TOUJOURS && !bSuivait) return false;
    switch (ePlace) {
    case ePLACE::FORMAT:
        m_clElement.bEcritProp(PROP_FORMATMEMORISE, sFormatMemoriseSource(m_stNouvelle).sGetChaine());
        break;
    case ePLACE::TAILLE:
        m_clElement.bEcritProp(PROP_TAILLE, nNouvelle);
        break;
    case ePLACE::MASQUE:
        m_clElement.bEcritPropTousAgencements(PROP_MASQUESAISIE, clMasqueSource(m_stNouvelle, m_clElement));
        break;
    }
    return true;
}

bool CFoncReacChamp::bExecute(CDocument* pclDoc, CView*)
{
    if (nGetContenu(m_clElement) != CEChampSaisie::TYPE) return true;
    m_clValeurs = clReleve(m_clElement);
    const bool bType = bAdapteType();
    m_bChange = bAdapteTaille(bType) || bType;
    if (!m_bChange) return true;
    bAjouteTaille(pclDoc, m_clValeurs.nGetPoids());
    MontreChange(pclDoc);
    return true;
}

bool CFoncReacChamp::bAnnule(CDocument* pclDoc, CView*)
{
    if (!m_bChange) return true;
    CValeursSauvees clActuelles = clReleve(m_clElement);
    m_clValeurs.Restaure();
    m_clValeurs = std::move(clActuelles);
    MontreChange(pclDoc);
    return true;
}

void CFoncReacChamp::sGetDescription(CXYString& sTexte) { DecritChamp(4603, m_clElement, sTexte); }

// ---- Shared description ---------------------------------------------------------------------------------------------

namespace {
// A control keeps its own name, place, size and binding, whatever others look like.
constexpr int PROPRES[] = {PROP_NOM,
                           PROP_XINITIAL,
                           PROP_YINITIAL,
                           PROP_XVIVANT,
                           PROP_YVIVANT,
                           PROP_PLAN,
                           PROP_ORDRE,
                           PROP_ZORDER,
                           PROP_GROUPE,
                           PROP_LIENOB,
                           PROP_VOLETSASSOCIES,
                           PROP_ATTSYNCHROINFORAD,
                           PROP_VALEUR,
                           PROP_HAUTEURVIVANTE,
                           PROP_LARGEURVIVANTE,
                           PROP_ATTXINTERNE,
                           PROP_ATTLARGEURINTERNE,
                           PROP_LARGEURINITIALE,
                           PROP_HAUTEURINITIALE};
} // namespace

void CFoncReacRADChamp::Prend(CEBase& clAvant, CEBase& clApres, int nSource)
{
    const bool bLibelle = nSource == PROP_LIBELLE;
    const auto clPorteur = [&](CEBase& cl) -> CEBase& { return bLibelle ? clPorteurLibelle(cl) : cl; };
    CEBase& clCible = clPorteur(m_clElement);
    // What a control has as its caption, a column has as its title.
    const int nPropriete = bLibelle && clCible.pCastCEColonneDeTable() ? PROP_TITRE : nSource;
    const int nGenre = nPartage(nPropriete);
    if (!nGenre || std::ranges::count(PROPRES, nPropriete) || !clCible.bProprieteExiste(nPropriete)) return;

    std::vector<stANYMULTI> tabValeurs;
    clCible.LitPropTousAgencements(nPropriete, tabValeurs);
    if (clCible.nIndicePropAgencement(nPropriete) < 0 || tabValeurs.empty())
        tabValeurs.assign(1, {0, clCible.LitPropValeur(nPropriete)});
    // A description without a language says there what it says in the current one.
    const auto bLit = [&](CEBase& cl, int nLangue, CAny& clValeur) {
        return clPorteur(cl).LitPropAgencement(nSource, cl.bAgencementExiste(nLangue) ? nLangue : 0, clValeur);
    };
    std::erase_if(tabValeurs, [&](stANYMULTI& st) {
        CAny clAncienne, clNouvelle;
        const bool bChange = bLit(clAvant, st.nLangue, clAncienne) && bLit(clApres, st.nLangue, clNouvelle) &&
                             !clNouvelle.bEgal(clAncienne) && !clNouvelle.bEgal(st.clValeur);
        const bool bSuit = bChange && (nGenre == PARTAGE_TOUJOURS || st.clValeur.bEgal(clAncienne));
        st.clValeur = clNouvelle;
        return !bSuit;
    });
    if (tabValeurs.empty()) return;

    m_clValeurs.Memorise(clCible, nPropriete);
    m_tabProprietes.emplace_back(&clCible, nPropriete);
    for (const stANYMULTI& st : tabValeurs) clCible.bEcritPropAgencement(nPropriete, st);
}

bool CFoncReacRADChamp::bExecute(CDocument* pclDoc, CView*)
{
    const auto pclAvant = m_clAvant.pCreeModele(m_clElement), pclApres = m_clApres.pCreeModele(m_clElement);
    m_clAvant = m_clApres = {};
    if (!pclAvant || !pclApres) return true;
    m_clGeometrie.Memorise(m_clElement, true);
    for (const std::span<const int> tabIds : {pclApres->pGetListePropHote(), pclApres->pGetListePropType()})
        for (const int nPropriete : tabIds) Prend(*pclAvant, *pclApres, nPropriete);
    if (m_tabProprietes.empty()) return true;
    bAjouteTaille(pclDoc, m_clValeurs.nGetPoids() + m_clGeometrie.nGetPoids());
    MontreChange(pclDoc);
    return true;
}

bool CFoncReacRADChamp::bAnnule(CDocument* pclDoc, CView*)
{
    CValeursSauvees clActuelles;
    for (const auto& [pcl, nPropriete] : m_tabProprietes) clActuelles.Memorise(*pcl, nPropriete);
    m_clGeometrie.EchangeAutour([&] { m_clValeurs.Restaure(); });
    m_clValeurs = std::move(clActuelles);
    MontreChange(pclDoc);
    return true;
}

void CFoncReacRADChamp::sGetDescription(CXYString& sTexte) { DecritChamp(4603, m_clElement, sTexte); }

// ---- No longer shared -----------------------------------------------------------------------------------------------

// True for controls that were made for their item, and for those that share what they look like.
bool bSuitInfosPartagees(const CEBase& clElement)
{
    return (clElement.clGetInfo().dwDrapeaux & DRAPEAUX_INFOSPARTAGEES) || clElement.nLitProp(PROP_ATTSYNCHROINFORAD);
}

CFoncSuppReacRAD::CFoncSuppReacRAD(CEBase& clElement)
    : m_clElement(clElement), m_dwDrapeaux(clElement.clGetInfo().dwDrapeaux & DRAPEAUX_INFOSPARTAGEES)
{
}

bool CFoncSuppReacRAD::bExecute(CDocument*, CView*)
{
    m_clElement.nModifieDrapeaux(0, DRAPEAUX_INFOSPARTAGEES);
    if (!m_clElement.nLitProp(PROP_ATTSYNCHROINFORAD)) return true;
    m_clPartage = {};
    m_clPartage.Memorise(m_clElement, PROP_ATTSYNCHROINFORAD);
    m_clElement.bEcritProp(PROP_ATTSYNCHROINFORAD, 0);
    return true;
}

bool CFoncSuppReacRAD::bAnnule(CDocument*, CView*)
{
    m_clPartage.Restaure();
    m_clElement.nModifieDrapeaux(m_dwDrapeaux, DRAPEAUX_INFOSPARTAGEES);
    return true;
}

void CFoncSuppReacRAD::sGetDescription(CXYString& sTexte) { DecritChamp(4678, m_clElement, sTexte); }
