#include "modifications/tables/columns.h"

#include "base/text/text_helpers.h"
#include "binding/model/element_references.h"
#include "dialogs/runtime/named_control_access.h"
#include "elements/containers/tables/table_column_element.h"
#include "elements/containers/tables/table_element_base.h"
#include "elements/controls/input/combo_table_element.h"
#include "elements/controls/input/drop_down_supports.h"
#include "elements/controls/input/edit_control_element.h"
#include "elements/looks/control_pictures.h"
#include "elements/names/naming_rules.h"
#include "elements/selection/view_hints.h"
#include "modifications/common/named_element.h"
#include "modifications/common/recorded_name.h"
#include "modifications/common/selected_elements.h"
#include "modifications/controls/default_event_code.h"
#include "modifications/tables/column_widths.h"
#include "module/services/resource_strings.h"
#include "module/services/text_ids.h"
#include "objects/platforms/platform_rules.h"
#include "objects/window/edited_document.h"
#include "platform/host/interface/automation/script_command.h"
#include "platform/live/interface/property_ids.h"

#include <array>
#include <iterator>

namespace {
const CDeclareFoncUtil<CFoncColonneDeplace> s_clDeplace(u"DeplaceColonne");
const CDeclareFoncUtil<CFoncColonneSupprime> s_clSupprime(u"SupprimeColonne");
const CDeclareFoncUtil<CFoncColonneInsere> s_clInsere(u"InsereColonne");

int nGetPosition(const CEColonneDeTable& clColonne) { return clColonne.pGetTable()->nIndiceColonne(&clColonne); }

CEBase* pGetPremier(CView* pclVue)
{
    const CListeElementsBase tabSelection = tabGetSelection(pclVue);
    return tabSelection.empty() ? nullptr : tabSelection.front();
}

void Montre(CDocEdite& clDoc, CEBase& clTable, LPARAM lIndications, CEBase* pclColonne = nullptr)
{
    if (ICollecteurDeclaration* pclExplorateur = clDoc.pGetExplorateur())
        clTable.DeclareElementSeulDefaut(*pclExplorateur);
    clTable.AppliquePosition(false);
    clTable.ReappliqueStyle();
    clTable.RafraichitContenuInitial();
    if (!pclColonne) return clDoc.UpdateAllViews(nullptr, lIndications);
    CEBase* const pclCombo = pGetComboFermee(clTable); // selected in place of a column that it hides
    CIndicationElements clIndication(pclCombo ? pclCombo : pclColonne);
    clDoc.UpdateAllViews(nullptr, lIndications, &clIndication);
}
} // namespace

CEColonneDeTable* pGetColonnePilote(IPiloteCommande& clParametres, int nParametre, CView* pclVue)
{
    if (pclVue && clParametres.nGetTypeParametre(nParametre) == TYPEPARAMETRE_TEXTE) {
        CEBase* pclNommee = pPrendElementNomme(clParametres, nParametre, *pclVue->GetDocument());
        return pclNommee ? pclNommee->pCastCEColonneDeTable() : nullptr;
    }
    CEBase* pclElement = pGetPremier(pclVue);
    if (pclElement && pclElement->pCastCEColonneDeTable()) return pclElement->pCastCEColonneDeTable();
    const CEChampTableBase* pclTable = pclElement ? pclElement->pCastCEChampTableBase() : nullptr;
    if (!pclTable) {
        clParametres.FixeErreur(u"Pas de colonne ou table selectionne");
        return nullptr;
    }
    if (clParametres.nGetNbParametre() <= nParametre) return nullptr;
    CEColonneDeTable* pclColonne = pclTable->pGetColonneDeTable(clParametres.nGetParametreEntier(nParametre));
    if (!pclColonne) clParametres.FixeErreur(u"Colonne introuvable");
    return pclColonne;
}

eCIBLE ePrendColonne(int nCible, CView* pclVue, CEColonneDeTable*& pclColonne)
{
    const CListeElementsBase tabSelection = tabGetSelection(pclVue);
    if (nCible >= std::ssize(tabSelection)) return eCIBLE::AUCUNE;
    pclColonne = tabSelection[nCible]->pCastCEColonneDeTable();
    return pclColonne ? eCIBLE::PRISE : eCIBLE::INADAPTEE;
}

void CSuitesColonnes::Memorise(CEBase& clTable)
{
    m_clAncree = clTable.LitPropValeur(PROP_ATTCOLONNEVARIABLE);
    m_clArbre = clTable.LitPropValeur(PROP_ATTCOLONNETV);
    m_clSurEntetes = clTable.LitPropValeur(PROP_ATTSURENTETE);
    m_clTextes = clTable.LitPropValeur(PROP_ATTSURENTETES);
    m_tabTextes = clTable.tabGetCopies(PROP_ATTSURENTETES);
    if (auto* pclRuptures = clTable.pCastCGestionERuptureZone()) m_tabRuptures = pclRuptures->tabGetAttributsRuptures();
}

void CSuitesColonnes::Restaure(CEBase& clTable) const
{
    clTable.bEcritPropBase(PROP_ATTCOLONNEVARIABLE, m_clAncree);
    clTable.bEcritPropBase(PROP_ATTCOLONNETV, m_clArbre);
    clTable.bEcritPropBase(PROP_ATTSURENTETE, m_clSurEntetes);
    clTable.bEcritPropBase(PROP_ATTSURENTETES, m_clTextes);
    clTable.FixeCopies(PROP_ATTSURENTETES, m_tabTextes);
    clTable.ReappliquePropAgencement(PROP_ATTSURENTETES); // another language may be shown by now
    if (auto* pclRuptures = clTable.pCastCGestionERuptureZone()) pclRuptures->FixeAttributsRuptures(m_tabRuptures);
}

CColonneRetiree::CColonneRetiree() = default;
CColonneRetiree::~CColonneRetiree() = default;

bool CColonneRetiree::bRetire(CDocEdite& clDoc, CEColonneDeTable& clColonne)
{
    m_nPosition = clColonne.nIndiceDansParent();
    if (!clDoc.bRetireColonne(*clColonne.pGetTable(), m_nPosition, &m_clCode)) return false;
    m_pclColonne.reset(&clColonne);
    return true;
}

void CColonneRetiree::Remet(CDocEdite& clDoc)
{
    CEColonneDeTable& clColonne = *m_pclColonne.release();
    clDoc.InsereColonne(*clColonne.pGetTable(), m_nPosition, clColonne, m_clCode.pclGet());
    m_clCode = nullptr;
}

void CColonneRetiree::Oublie()
{
    m_pclColonne.reset();
    m_clCode = nullptr;
}

// ---- Moving ---------------------------------------------------------------------------------------------------------

CFoncColonneDeplace::CFoncColonneDeplace(CEBase& clColonne, bool bDroite)
    : m_pclColonne(clColonne.pCastCEColonneDeTable()), m_bDroite(bDroite)
{
}

bool CFoncColonneDeplace::bExecute(CDocument* pclDoc, CView*)
{
    if (!m_pclColonne) return false;
    CEChampTableBase& clTable = *m_pclColonne->pGetTable();
    m_nAvant = nGetPosition(*m_pclColonne);
    m_clSuites.Memorise(clTable);
    clTable.PermuteColonnes(m_nAvant, m_nAvant + (m_bDroite ? 1 : -1));
    clTable.AppliquePosition(false);
    pclDoc->UpdateAllViews(nullptr);
    return true;
}

bool CFoncColonneDeplace::bAnnule(CDocument* pclDoc, CView*)
{
    CEChampTableBase& clTable = *m_pclColonne->pGetTable();
    clTable.PermuteColonnes(nGetPosition(*m_pclColonne), m_nAvant);
    m_clSuites.Restaure(clTable);
    clTable.AppliquePosition(false);
    pclDoc->UpdateAllViews(nullptr);
    return true;
}

void CFoncColonneDeplace::sGetDescription(CXYString& sTexte)
{
    DecritElement(m_bDroite ? 4188 : 4189, *m_pclColonne, sTexte);
}

bool CFoncColonneDeplace::bGetParametres(CXYString& sTexte)
{
    sTexte.nFormate(u"'%s',%d", m_bDroite ? u"D" : u"G", nGetPosition(*m_pclColonne));
    return true;
}

bool CFoncColonneDeplace::bInitialiseDepuisPilote(IPiloteCommande& clParametres, CDocument*, CView* pclVue)
{
    if (clParametres.nGetNbParametre() > 2) return false;
    m_bDroite = nCompareChaineSansCasse(clParametres.sGetParametre(0), u"D") == 0;
    m_pclColonne = pGetColonnePilote(clParametres, 1, pclVue);
    return m_pclColonne;
}

std::unique_ptr<CFoncUtil> CFoncColonneDeplace::pCreeCopieRejeu(CDocument* pclDoc, CView* pclVue)
{
    return pCreeRepetition(*this, pclDoc, pclVue);
}

bool CFoncColonneDeplace::bConcerneRejeu(CReplayFoncUtilSelection& clSelection, CDocument*, CView*, CReplayFoncUtil&)
{
    return bConcerneElements(clSelection, CListeElementsBase{m_pclColonne});
}

CMultiFoncUtilItem* CFoncColonneDeplace::pClone(CDocument*, CView*)
{
    auto* pclCopie = new CFoncColonneDeplace;
    pclCopie->m_bDroite = m_bDroite;
    return pclCopie;
}

eCIBLE CFoncColonneDeplace::nAssocieElement(int nCible, CDocument*, CView* pclVue)
{
    return ePrendColonne(nCible, pclVue, m_pclColonne);
}

bool CFoncColonneDeplace::bRienAFaire(CDocument*, CView*)
{
    return !m_pclColonne->pGetTable()->pGetColonneDeTable(nGetPosition(*m_pclColonne) + (m_bDroite ? 1 : -1));
}

// ---- Deleting -------------------------------------------------------------------------------------------------------

CFoncColonneSupprime::CFoncColonneSupprime(CEBase& clColonne, bool bDerniere)
    : m_pclColonne(clColonne.pCastCEColonneDeTable()), m_tabSelection{&clColonne}, m_bDerniere(bDerniere)
{
}

CFoncColonneSupprime::CFoncColonneSupprime(std::span<CEBase* const> tabColonnes)
    : CFoncColonneSupprime(*tabColonnes.front())
{
    m_tabSelection.assign(tabColonnes.begin(), tabColonnes.end());
}

bool CFoncColonneSupprime::bExecute(CDocument* pclDoc, CView* pclVue)
{
    constexpr std::size_t POIDS_COLONNE = 944;
    if (!m_pclColonne || (!m_bDerniere && m_pclColonne->pGetTable()->nGetNbColonnes() == 1)) return false;
    bAjouteTaille(pclDoc, POIDS_COLONNE);
    return bRefait(pclDoc, pclVue);
}

bool CFoncColonneSupprime::bRefait(CDocument* pclDoc, CView*)
{
    auto& clDoc = static_cast<CDocEdite&>(*pclDoc);
    CEChampTableBase& clTable = *m_pclColonne->pGetTable();
    const int nResteAvant = nGetReste(clTable);
    m_clSuites.Memorise(clTable);
    CEBase* const tabColonnes[] = {m_pclColonne};
    const auto tabCitants = tabChercheReferences(*clDoc.pGetObjetFenetre(), tabColonnes);
    if (!m_clRetiree.bRetire(clDoc, *m_pclColonne)) return false;
    m_clCitants = {};
    for (const stREFERENCEELEMENT& st : tabCitants) {
        m_clCitants.Memorise(*st.pclElement, st.nPropriete);
        st.pclElement->bEcritPropTousAgencements(st.nPropriete, st.clSans);
    }
    Montre(clDoc, clTable, MAJ_ELEMENTS);
    m_pclPlace.reset();
    // Other columns may have taken the place of the deleted one, with widths of their own.
    if (m_bDerniere || nGetReste(clTable) <= nResteAvant) return true;
    m_pclPlace = std::make_unique<CAjusteColonnesAncrees>(clTable, nResteAvant);
    return m_pclPlace->bExecute(pclDoc, nullptr);
}

bool CFoncColonneSupprime::bAnnule(CDocument* pclDoc, CView* pclVue)
{
    auto& clDoc = static_cast<CDocEdite&>(*pclDoc);
    if (m_pclPlace) m_pclPlace->bAnnule(pclDoc, nullptr);
    m_clRetiree.Remet(clDoc);
    m_clCitants.Restaure();
    m_clSuites.Restaure(*m_pclColonne->pGetTable());
    Montre(clDoc, *m_pclColonne->pGetTable(), 0);
    CEBase* const pclCombo = pGetComboFermee(*m_pclColonne->pGetTable());
    SelectionneElements(pclVue, pclCombo ? CListeElementsBase{pclCombo} : m_tabSelection);
    return true;
}

void CFoncColonneSupprime::sGetDescription(CXYString& sTexte) { DecritElement(4190, *m_pclColonne, sTexte); }

bool CFoncColonneSupprime::bGetParametres(CXYString& sTexte)
{
    // By the position of the column while it, or its table, is what is selected.
    const bool bSeule = sSuiteSiAutre(*m_pclColonne).bEstVide() || sSuiteSiAutre(*m_pclColonne->pGetTable()).bEstVide();
    if (bSeule)
        sTexte.nFormate(u"%d", nGetPosition(*m_pclColonne));
    else
        sTexte.nFormate(u"'%s'", sNomPourScript(*m_pclColonne).sGetChaine());
    return true;
}

bool CFoncColonneSupprime::bInitialiseDepuisPilote(IPiloteCommande& clParametres, CDocument*, CView* pclVue)
{
    m_pclColonne = pGetColonnePilote(clParametres, 0, pclVue);
    if (m_pclColonne) m_tabSelection = {m_pclColonne};
    return m_pclColonne;
}

// ---- Inserting ------------------------------------------------------------------------------------------------------

CEColonneDeTable* pCreeColonneNommee(CEChampTableBase& clTable, int nPosition, CXYString sNom, int nTypeContenu)
{
    if (sNom.bEstVide()) {
        sNom = sNomDePartie(clTable, CEColonneDeTable::TYPE, TEXTE_MOTCOLONNE);
        sNom.nAjoute(u"1");
    }
    clTable.pGetObjetFenetre()->CalculeNomUnique(&clTable, sNom, NOM_ENFANTS_DIRECTS);
    CEColonneDeTable* pclColonne = clTable.pAjouteNouvelleColonne(nPosition, sNom, nTypeContenu);
    const CXYString sTitre = sLibelleSelonNom(CEColonneDeTable::TYPE, sNom);
    if (pclColonne) pclColonne->bEcritPropTousAgencements(PROP_TITRE, CAny(sTitre.sGetChaine()));
    return pclColonne;
}

CFoncColonneInsere::CFoncColonneInsere(CEBase& clTable, int nPosition, int nTypeContenu, int nSousType,
                                       const CXYString& sNom)
    : m_nTypeContenu(nTypeContenu),
      m_nSousType(nSousType),
      m_sNom(sNom),
      m_pclTable(clTable.pCastCEChampTableBase()),
      m_nPosition(nPosition)
{
}

CEBase* CFoncColonneInsere::pGetColonne() const { return m_pclColonne; }

void CFoncColonneInsere::InitialiseContenu()
{
    constexpr int EURO = 6;
    CEChampSaisie* pclSaisie = m_pclColonne->clGetContenu().pCastCEChampSaisie();
    if (pclSaisie && m_nSousType >= 0) pclSaisie->AppliqueTypeSaisie(m_nSousType == EURO, m_nSousType);
    if (const CFenPlateformeBase* pclPlateforme = m_pclTable->pGetPlateformeElement();
        pclPlateforme && m_pclColonne->nGetTypeContenu() == CONTENU_IMAGE)
    {
        auto tabOptions = stLitEnregistrement<std::array<DWORD, 10>>(m_pclColonne->LitPropValeur(PROP_ATTOPTIONIMAGE));
        if (pclPlateforme->bGetCodeFormat(tabOptions[0]))
            m_pclColonne->bEcritProp(PROP_ATTOPTIONIMAGE, clEcritEnregistrement(tabOptions));
    }
    m_pclColonne->InitialiseValeursAgencement(false, true);
}

bool CFoncColonneInsere::bExecute(CDocument* pclDoc, CView*)
{
    auto& clDoc = static_cast<CDocEdite&>(*pclDoc);
    if (!m_pclTable) return false;
    m_clSuites.Memorise(*m_pclTable);
    const int nResteAvant = nGetReste(*m_pclTable);
    m_pclColonne = pCreeColonneNommee(*m_pclTable, m_nPosition, m_sNom, m_nTypeContenu);
    if (!m_pclColonne) return false;
    InitialiseContenu();
    clDoc.bAttacheElement(*m_pclColonne);
    EcritCodeParDefaut(clDoc, *m_pclColonne, m_pclColonne->nGetTypeContenu(), true);
    Montre(clDoc, *m_pclTable, MAJ_ELEMENTS | MAJ_SELECTIONNE, m_pclColonne);
    m_pclPlace = std::make_unique<CAjusteColonnesAncrees>(*m_pclTable, nResteAvant);
    return m_pclPlace->bExecute(pclDoc, nullptr);
}

bool CFoncColonneInsere::bAnnule(CDocument* pclDoc, CView*)
{
    auto& clDoc = static_cast<CDocEdite&>(*pclDoc);
    m_pclPlace->bAnnule(pclDoc, nullptr);
    m_clSuitesApres.Memorise(*m_pclTable);
    if (!m_clRetiree.bRetire(clDoc, *m_pclColonne)) return false;
    m_clSuites.Restaure(*m_pclTable);
    Montre(clDoc, *m_pclTable, MAJ_ELEMENTS);
    return true;
}

bool CFoncColonneInsere::bRefait(CDocument* pclDoc, CView*)
{
    auto& clDoc = static_cast<CDocEdite&>(*pclDoc);
    m_clRetiree.Remet(clDoc);
    m_clSuitesApres.Restaure(*m_pclTable);
    Montre(clDoc, *m_pclTable, MAJ_ELEMENTS | MAJ_SELECTIONNE, m_pclColonne);
    return m_pclPlace->bRefait(pclDoc, nullptr);
}

void CFoncColonneInsere::sGetDescription(CXYString& sTexte) { DecritElement(4191, *m_pclTable, sTexte); }

bool CFoncColonneInsere::bGetParametres(CXYString& sTexte)
{
    sTexte.nFormate(u"%d,%d", m_nPosition, m_nTypeContenu);
    if (m_nTypeContenu == CONTENU_SAISIE) sTexte.nAjoute(sChaineFormatee(u",%d", m_nSousType));
    return true;
}

bool CFoncColonneInsere::bInitialiseDepuisPilote(IPiloteCommande& clParametres, CDocument*, CView* pclVue)
{
    const int nNb = clParametres.nGetNbParametre();
    if (nNb < 2 || nNb > 3) return false;
    CEBase* pclElement = pGetPremier(pclVue);
    if (const auto* pclCombo = dynamic_cast<const CEChampComboTable*>(pclElement)) pclElement = &pclCombo->clGetTable();
    m_pclTable = pclElement ? pclElement->pCastCEChampTableBase() : nullptr;
    if (!m_pclTable) {
        clParametres.FixeErreur(u"Pas de table selectionnee");
        return false;
    }
    m_nPosition = clParametres.nGetParametreEntier(0);
    m_nTypeContenu = clParametres.nGetParametreEntier(1);
    m_nSousType = nNb == 3 ? clParametres.nGetParametreEntier(2) : 0;
    return true;
}

std::unique_ptr<CFoncUtil> CFoncColonneInsere::pCreeCopieRejeu(CDocument* pclDoc, CView* pclVue)
{
    return pCreeRepetition(*this, pclDoc, pclVue);
}

bool CFoncColonneInsere::bConcerneRejeu(CReplayFoncUtilSelection& clSelection, CDocument*, CView*, CReplayFoncUtil&)
{
    return bConcerneElements(clSelection, CListeElementsBase{m_pclTable});
}

CMultiFoncUtilItem* CFoncColonneInsere::pClone(CDocument*, CView*)
{
    auto* pclCopie = new CFoncColonneInsere;
    pclCopie->m_nTypeContenu = m_nTypeContenu;
    pclCopie->m_nSousType = m_nSousType;
    return pclCopie;
}

// Before a selected column, or at the end of a selected table.
eCIBLE CFoncColonneInsere::nAssocieElement(int nCible, CDocument*, CView* pclVue)
{
    const CListeElementsBase tabSelection = tabGetSelection(pclVue);
    if (nCible >= std::ssize(tabSelection)) return eCIBLE::AUCUNE;
    const CEColonneDeTable* pclColonne = tabSelection[nCible]->pCastCEColonneDeTable();
    m_pclTable = pclColonne ? pclColonne->pGetTable() : tabSelection[nCible]->pCastCEChampTableBase();
    if (!m_pclTable) return eCIBLE::INADAPTEE;
    m_nPosition = pclColonne ? nGetPosition(*pclColonne) : m_pclTable->nGetNbColonnes();
    return eCIBLE::PRISE;
}
