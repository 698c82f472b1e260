#include "features/arrange/anchoring_feature.h"

#include "autres/commun_editeur/undo/command_objects.h"
#include "elements/base/element.h"
#include "elements/properties/anchoring_values.h"
#include "elements/selection/view_hints.h"
#include "modifications/properties/control_property_change.h"
#include "objects/window/edited_document.h"
#include "platform/host/interface/automation/script_command.h"
#include "platform/live/interface/property_ids.h"

#include <algorithm>

namespace {
struct stTAUX
{
    int stTAUXANCRAGE::*pnTaux;
    int nPropriete;
    bool bEnLargeur;
};
constexpr stTAUX s_tabTaux[] = {
    {&stTAUXANCRAGE::nDroite, PROP_TAUXANCRAGEDROITE, true},
    {&stTAUXANCRAGE::nBas, PROP_TAUXANCRAGEBAS, false},
    {&stTAUXANCRAGE::nLargeur, PROP_TAUXANCRAGELARGEUR, true},
    {&stTAUXANCRAGE::nHauteur, PROP_TAUXANCRAGEHAUTEUR, false},
};
} // namespace

// ---- Execution ------------------------------------------------------------------------------------------------------

void CFoncAncrage::Ecrit(CEBase& clElement, int nPropriete, int nValeur)
{
    m_tabAutres.push_back({&clElement, nPropriete, clElement.nLitProp(nPropriete)});
    AjouteProp(clElement, nPropriete);
    clElement.bEcritProp(nPropriete, nValeur);
}

bool CFoncAncrage::bExecute(CDocument* pclDoc, CView*)
{
    if (m_tabSelection.empty()) return false;
    m_tabAutres.clear();
    const int nPart = TAUX_ENTIER / static_cast<int>(m_tabSelection.size());
    for (const stTAUX& st : s_tabTaux)
        if (m_stTaux.*st.pnTaux == stTAUXANCRAGE::PROGRESSIF)
            std::ranges::stable_sort(m_tabSelection, {}, [&](const CEBase* pcl) {
                return st.bEnLargeur ? pcl->GetPosition().x : pcl->GetPosition().y;
            });

    CListeElementsBase tabAilleurs; // what would look different in other layouts
    std::vector<stVALEUR> tabValeurs;
    for (int nRang = 0; CEBase * pclElement : m_tabSelection) {
        stANCRAGE stNouveau = stANCRAGE::stLit(*pclElement);
        const auto Fixe = [&](int nPropriete, int nValeur) {
            stNouveau.bFixe(nPropriete, nValeur);
            tabValeurs.push_back({pclElement, nPropriete, nValeur});
        };
        const DWORD dwAncrage = (static_cast<DWORD>(stNouveau.nBits) & ~m_dwMasque) | m_dwAncrage;
        Fixe(PROP_AUTOEXTENSION, static_cast<int>(dwAncrage));
        for (const stTAUX& st : s_tabTaux) {
            int nTaux = m_stTaux.*st.pnTaux;
            if (nTaux == stTAUXANCRAGE::INCHANGE || (m_bTauxSelonAncrage && (dwAncrage >> (&st - s_tabTaux) & 1)))
                continue;
            if (nTaux == stTAUXANCRAGE::PARTAGE) nTaux = nPart;
            if (nTaux == stTAUXANCRAGE::PROGRESSIF) nTaux = nPart * nRang;
            Fixe(st.nPropriete, nTaux);
        }
        if (bChangeAutresAgencements(*pclElement, stNouveau)) tabAilleurs.push_back(pclElement);
        ++nRang;
    }
    auto& clDoc = static_cast<CDocEdite&>(*pclDoc);
    InitMode(clDoc, tabAilleurs.empty() ? MODE_AUCUN : MODE_DISSOCIE);
    TailleSelection(clDoc, tabAilleurs);
    for (const stVALEUR& st : tabValeurs) Ecrit(*st.pclElement, st.nPropriete, st.nValeur);
    bAjouteTaille(pclDoc, m_tabAutres.size() * sizeof(stVALEUR));
    pclDoc->UpdateAllViews(nullptr, MAJ_POSITION);
    return true;
}

void CFoncAncrage::Echange(CDocument* pclDoc, CView* pclVue)
{
    for (stVALEUR& st : m_tabAutres) {
        const int nValeur = std::exchange(st.nValeur, st.pclElement->nLitProp(st.nPropriete));
        st.pclElement->bEcritProp(st.nPropriete, nValeur);
    }
    SelectionneElements(pclVue, m_tabSelection);
    pclDoc->UpdateAllViews(nullptr, MAJ_POSITION);
}

// What was there before the first change comes back.
bool CFoncAncrage::bAbsorbe(std::unique_ptr<CFoncUtil>& pclFonc, CDocument*)
{
    auto* pclSuivant = dynamic_cast<CFoncAncrage*>(pclFonc.get());
    if (!pclSuivant || pclSuivant->m_tabSelection != m_tabSelection) return false;
    for (const stVALEUR& st : pclSuivant->m_tabAutres)
        if (std::ranges::none_of(m_tabAutres, [&](const stVALEUR& stAvant) {
                return stAvant.pclElement == st.pclElement && stAvant.nPropriete == st.nPropriete;
            }))
            m_tabAutres.push_back(st);
    m_dwAncrage = (m_dwAncrage & ~pclSuivant->m_dwMasque) | pclSuivant->m_dwAncrage;
    m_dwMasque |= pclSuivant->m_dwMasque;
    for (const stTAUX& st : s_tabTaux)
        if (pclSuivant->m_stTaux.*st.pnTaux != stTAUXANCRAGE::INCHANGE)
            m_stTaux.*st.pnTaux = pclSuivant->m_stTaux.*st.pnTaux;
    Reprend(*pclSuivant);
    ReprendDissociations(*pclSuivant);
    return true;
}

bool CFoncAncrage::bAnnule(CDocument* pclDoc, CView* pclVue)
{
    CFoncSubHeritage::Annule();
    Echange(pclDoc, pclVue);
    CFoncSubAgencement::Annule(static_cast<CDocEdite&>(*pclDoc));
    return true;
}

bool CFoncAncrage::bRefait(CDocument* pclDoc, CView* pclVue)
{
    CFoncSubAgencement::Refait(static_cast<CDocEdite&>(*pclDoc));
    CFoncSubHeritage::Refait();
    Echange(pclDoc, pclVue);
    return true;
}

// ---- Texts and repetition -------------------------------------------------------------------------------------------

void CFoncAncrage::sGetDescription(CXYString& sTexte)
{
    DecritModifPropriete(PROP_AUTOEXTENSION, m_tabSelection, sTexte);
}

std::unique_ptr<CFoncUtil> CFoncAncrage::pCreeCopieRejeu(CDocument*, CView*)
{
    auto pclCopie = std::make_unique<CFoncAncrage>(CListeElementsBase(), m_dwAncrage, m_dwMasque, m_stTaux);
    pclCopie->m_bTauxSelonAncrage = m_bTauxSelonAncrage;
    return pclCopie;
}

static const CDeclareFoncUtil<CFoncAncrage> s_clDeclaration(u"AncrageSelection");

bool CFoncAncrage::bGetParametres(CXYString& sTexte)
{
    sTexte.nFormate(u"%d,%d,%d,%d,%d,%d,%d", m_dwAncrage, m_dwMasque, m_stTaux.nDroite, m_stTaux.nBas,
                    m_stTaux.nLargeur, m_stTaux.nHauteur, m_bTauxSelonAncrage ? 1 : 0);
    return true;
}

// The anchoring, the bits of it that count, the four rates, and whether those depend on it. A parameter that stands
// alone says nothing.
bool CFoncAncrage::bInitialiseDepuisPilote(IPiloteCommande& clParametres, CDocument*, CView* pclVue)
{
    constexpr int TOUS = 7;
    const auto n = [&](int i) { return clParametres.nGetParametreEntier(i); };
    if (clParametres.nGetNbParametre() == TOUS) {
        m_dwAncrage = static_cast<DWORD>(n(0));
        m_dwMasque = static_cast<DWORD>(n(1));
        m_stTaux = {n(2), n(3), n(4), n(5)};
        m_bTauxSelonAncrage = n(6) != 0;
    } else if (clParametres.nGetNbParametre() != 1)
        return false;
    return bPrendSelection(clParametres, pclVue, m_tabSelection);
}

// ---- A control that turns -------------------------------------------------------------------------------------------

void EchangeSensAncrage(CEBase& clElement)
{
    const auto dw = static_cast<DWORD>(clElement.nLitProp(PROP_AUTOEXTENSION));
    const DWORD dwTourne = (dw & ~0xFU) | (dw & 0x3) << 2 | (dw & 0xC) >> 2;
    clElement.bEcritProp(PROP_AUTOEXTENSION, static_cast<int>(dwTourne));
    const auto Echange = [&](int nA, int nB) {
        const int nValeur = clElement.nLitProp(nA);
        clElement.bEcritProp(nA, clElement.nLitProp(nB));
        clElement.bEcritProp(nB, nValeur);
    };
    Echange(PROP_TAUXANCRAGEDROITE, PROP_TAUXANCRAGEBAS);
    Echange(PROP_TAUXANCRAGELARGEUR, PROP_TAUXANCRAGEHAUTEUR);
}
