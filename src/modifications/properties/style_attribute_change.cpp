#include "modifications/properties/style_attribute_change.h"

#include "autres/commun_editeur/undo/document_undo_layer.h"
#include "elements/base/caption_width.h"
#include "elements/looks/series_colours.h"
#include "elements/selection/view_hints.h"
#include "modifications/common/named_element.h"
#include "modifications/common/recorded_name.h"
#include "modifications/common/selected_elements.h"
#include "module/services/resource_strings.h"
#include "objects/window/edited_document.h"
#include "platform/host/interface/automation/script_command.h"
#include "platform/live/interface/style_places.h"
#include "platform/mfc/doc.h"
#include "styles/values/style_property_identifiers.h"

namespace {
const CDeclareFoncUtil<CModifAttStyle> s_clDeclaration(u"ModifAttStyle");
}

bool bEcritPropriete4139(CEBase& clElement, const CAny& clPosition)
{
    constexpr DWORD POSITION_LIBELLE = 4139;
    CAny clAvant;
    if (!bEcritProprieteStyleChamp(clElement, POSITION_LIBELLE, clPosition, &clAvant)) return false;
    if (!clAvant.bEgal(clPosition)) pAjouteStyleSurchargeElem(clElement, POSITION_LIBELLE, clAvant);
    return true;
}

// The control follows its caption, its letters, and the frames around it.
static bool bChangeTaille(DWORD dwPropriete)
{
    const int nAttribut = nAttributStyle(dwPropriete);
    return nAttribut == ATTRIBUT_POSITIONLIBELLE || nAttribut == ATTRIBUT_ALIGNEMENTH ||
           (nAttribut >= ATTRIBUT_TYPECADRE && nAttribut <= ATTRIBUT_MARGES) || nAttribut <= ATTRIBUT_ITALIQUE;
}

void AjouteSurcharge12450(CEBase& clElement) { GardeCouleursSeries(clElement); }

bool bCopieProprietes3B000(const CEBase& clSource, CEBase& clCible)
{
    constexpr int CADRE_RUPTURES = 0x3B;
    const std::vector<DWORD> tabProprietes = tabGetProprietesStyle(clCible.nGetTypeElement());
    for (const DWORD dw : tabProprietes)
        if (CAny clValeur; nPartieEtEtatStyle(dw) == CADRE_RUPTURES && bLitProprieteStyleChamp(clSource, dw, clValeur))
            bEcritProprieteStyleChamp(clCible, dw, clValeur);
    return !tabProprietes.empty();
}

static bool bEcrit(CEBase& clElement, DWORD dwPropriete, const CAny& clValeur, CAny* pclAvant = nullptr)
{
    const bool bACote = bLibelleACote(clElement);
    if (!bEcritProprieteStyleChamp(clElement, dwPropriete, clValeur, pclAvant)) return false;
    SuitCoteLibelle(clElement, bACote);
    return true;
}

bool CModifAttStyle::bExecute(CDocument* pclDoc, CView* pclVue)
{
    constexpr std::size_t POIDS_SURCHARGE = 48;
    if (!m_pclElement) return false;
    m_pclElement->bAppliqueDonneesChamp(nullptr, false, &m_clLooks);
    if (bChangeTaille(m_dwPropriete)) m_clGeometrie.Memorise(*m_pclElement, true);
    if (!bEcrit(*m_pclElement, m_dwPropriete, m_clNouvelle, &m_clAncienne)) return false;
    AjouteElemFenetre(*m_pclElement);
    m_clSurcharge = pAjouteStyleSurchargeElem(*m_pclElement, m_dwPropriete, m_clAncienne);
    if (m_clSurcharge && pclDoc) bAjouteTaille(pclDoc, POIDS_SURCHARGE);
    return bMontre(pclDoc) && CGroupeFoncUtil::bExecute(pclDoc, pclVue);
}

bool CModifAttStyle::bAnnule(CDocument* pclDoc, CView*)
{
    CGroupeFoncUtil::bAnnule(pclDoc, nullptr); // the steps of the change select nothing
    m_clGeometrie.EchangeAutour([this] {
        bEcritProprieteStyleChamp(*m_pclElement, m_dwPropriete, m_clAncienne);
        m_pclElement->bAppliqueDonneesChamp(&m_clLooks, false, nullptr);
    });
    CFoncSubHeritage::Annule();
    if (m_clSurcharge) m_pclElement->clGetSurchargesStyle().bRetireSurcharge(m_clSurcharge.pclGet());
    return bMontre(pclDoc);
}

bool CModifAttStyle::bRefait(CDocument* pclDoc, CView*)
{
    m_clGeometrie.EchangeAutour([this] { bEcrit(*m_pclElement, m_dwPropriete, m_clNouvelle); });
    CFoncSubHeritage::Refait();
    if (m_clSurcharge) m_pclElement->clGetSurchargesStyle().bAjouteSurcharge(*m_clSurcharge);
    CGroupeFoncUtil::bRefait(pclDoc, nullptr);
    return bMontre(pclDoc);
}

// Heights move what lies inside the control.
bool CModifAttStyle::bMontre(CDocument* pclDoc) const
{
    constexpr int PREMIERE_HAUTEUR = 57, DERNIERE_HAUTEUR = 59;
    if (nAttributStyle(m_dwPropriete) >= PREMIERE_HAUTEUR && nAttributStyle(m_dwPropriete) <= DERNIERE_HAUTEUR)
        m_pclElement->AppliquePosition(false);
    m_pclElement->ReappliqueStyle();
    if (pclDoc) pclDoc->UpdateAllViews(nullptr, MAJ_POSITION); // a style of the project has none
    return true;
}

// "Couleur (Cadre externe)": the attribute comes first.
void CModifAttStyle::sGetDescription(CXYString& sTexte)
{
    constexpr UINT TEXTE_MODIFICATION = 2659;
    if (!m_pclElement) return;
    std::u16string sNom = sGetNomProprieteStyle(m_pclElement->nGetTypeElement(), m_dwPropriete, u".").sGetChaine();
    if (const std::size_t nDernier = sNom.rfind(u'.'); nDernier != sNom.npos) {
        std::u16string sParties = sNom.substr(0, nDernier);
        for (std::size_t n; (n = sParties.find(u'.')) != sParties.npos;) sParties.replace(n, 1, u", ");
        sNom = sNom.substr(nDernier + 1) + u" (" + sParties + u")";
    }
    bFormateRessourceXY(TEXTE_MODIFICATION, sTexte, sNom.c_str(), m_pclElement->sGetNom().sGetChaine());
}

bool CModifAttStyle::bGetParametres(CXYString& sTexte)
{
    if (!m_pclElement || m_clNouvelle.nGetType() == TYPEANY_BIN) return false;
    int nValeur;
    CXYString sValeur;
    const bool bEntier = m_clNouvelle.nGetEntier(&nValeur) == ANY_OK;
    if (!bEntier) m_clNouvelle.nLitChaineW(&sValeur);
    sValeur = bEntier ? sChaineFormatee(u"%d", nValeur) : sChaineFormatee(u"'%s'", sValeur.sGetChaine());
    sTexte.nFormate(u"%d,%d,%s", static_cast<int>(m_dwPropriete >> 12), nAttributStyle(m_dwPropriete),
                    sValeur.sGetChaine());
    sTexte += sSuiteSiAutre(*m_pclElement);
    return true;
}

// ModifAttStyle(part, attribute, value[, control]), else for the selected control
bool CModifAttStyle::bInitialiseDepuisPilote(IPiloteCommande& clParametres, CDocument* pclDoc, CView* pclVue)
{
    const int nNb = clParametres.nGetNbParametre();
    CListeElementsBase tabSelection;
    if (nNb == 4)
        tabSelection = {pPrendElementNomme(clParametres, 3, *pclDoc)};
    else if (nNb != 3 || !bPrendSelection(clParametres, pclVue, tabSelection))
        return false;
    m_pclElement = tabSelection.front();
    if (!m_pclElement) return false;
    m_dwPropriete = dwIdentifiantStyle(clParametres.nGetParametreEntier(0), clParametres.nGetParametreEntier(1));
    CAny clActuelle;
    const bool bLue = bLitProprieteStyleChamp(*m_pclElement, m_dwPropriete, clActuelle);
    const bool bTexte = bLue && (clActuelle.nGetType() == TYPEANY_DSTRW || clActuelle.nGetType() == TYPEANY_PSTRW);
    m_clNouvelle = bTexte ? CAny(clParametres.sGetParametre(2)) : CAny(clParametres.nGetParametreEntier(2));
    if (bLue) m_clNouvelle.nConvertit(clActuelle.nGetType());
    return true;
}

std::unique_ptr<CFoncUtil> CModifAttStyle::pCreeCopieRejeu(CDocument* pclDoc, CView* pclVue)
{
    return pCreeRepetition(*this, pclDoc, pclVue);
}

bool CModifAttStyle::bConcerneRejeu(CReplayFoncUtilSelection& clSelection, CDocument*, CView*, CReplayFoncUtil&)
{
    return bConcerneElements(clSelection, {&m_pclElement, 1});
}

eCIBLE CModifAttStyle::nAssocieElement(int nCible, CDocument*, CView* pclVue)
{
    const CListeElementsBase tabSelection = tabGetSelection(pclVue);
    if (nCible >= std::ssize(tabSelection)) return eCIBLE::AUCUNE;
    if (!tabSelection[nCible]->bEstChamp()) return eCIBLE::INADAPTEE;
    m_pclElement = tabSelection[nCible];
    return eCIBLE::PRISE;
}
