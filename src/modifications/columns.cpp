#include "modifications/columns.h"

#include "base/text/text_helpers.h"
#include "elements/base/element.h"
#include "elements/base/property_ids.h"
#include "elements/base/view_hints.h"
#include "elements/controls/edit_control_element.h"
#include "modifications/default_event_code.h"
#include "modifications/selected_elements.h"
#include "module/resource_strings.h"
#include "objects/element_factory.h"
#include "platform/host/interface/pilote_commande.h"
#include "platform/live/interface/passerelle.h"
#include "view/window_document.h"

#include <iterator>

namespace {
const CDeclareFoncUtil<CFoncColonneDeplace> s_clDeplace(u"DeplaceColonne");
const CDeclareFoncUtil<CFoncColonneSupprime> s_clSupprime(u"SupprimeColonne");
const CDeclareFoncUtil<CFoncColonneInsere> s_clInsere(u"InsereColonne");

constexpr int TYPE_COLONNE = 56;

bool bEstTable(const CEBase& clElement)
{
    constexpr int TABLE = 9, TABLE_HIERARCHIQUE = 35;
    return clElement.nGetTypeElement() == TABLE || clElement.nGetTypeElement() == TABLE_HIERARCHIQUE;
}

// A table may hold other parts before or behind its columns.
std::vector<CEBase*> tabGetColonnes(const CEBase& clTable)
{
    std::vector<CEBase*> tabColonnes;
    for (int i = 0; i < clTable.nGetNbEnfants(); ++i)
        if (clTable.pGetEnfantBase(i)->nGetTypeElement() == TYPE_COLONNE)
            tabColonnes.push_back(clTable.pGetEnfantBase(i));
    return tabColonnes;
}

int nGetPosition(const CEBase& clColonne)
{
    const auto tabColonnes = tabGetColonnes(*clColonne.pGetParentBase());
    return static_cast<int>(std::ranges::find(tabColonnes, &clColonne) - tabColonnes.begin());
}

void Montre(CDocFenetre& clDoc, CEBase& clTable, LPARAM lIndications, CEBase* pclColonne = nullptr)
{
    clTable.AppliquePosition(false);
    clTable.ReappliqueStyle();
    clTable.RafraichitContenuInitial();
    if (!pclColonne) return clDoc.UpdateAllViews(nullptr, lIndications);
    CIndicationElements clIndication(pclColonne);
    clDoc.UpdateAllViews(nullptr, lIndications, &clIndication);
}

// The selected column, or the one that a parameter names in the selected table.
CEBase* pGetColonnePilote(IPiloteCommande& clParametres, int nParametre, CView* pclVue)
{
    const CListeElementsBase tabSelection = tabGetSelection(pclVue);
    CEBase* pclElement = tabSelection.empty() ? nullptr : tabSelection.front();
    if (pclElement && pclElement->nGetTypeElement() == TYPE_COLONNE) return pclElement;
    if (!pclElement || !bEstTable(*pclElement)) {
        clParametres.FixeErreur(u"Pas de colonne ou table selectionne");
        return nullptr;
    }
    if (clParametres.nGetNbParametre() != nParametre + 1) return nullptr;
    const auto tabColonnes = tabGetColonnes(*pclElement);
    const int nPosition = clParametres.nGetParametreEntier(nParametre);
    if (nPosition >= 0 && nPosition < std::ssize(tabColonnes)) return tabColonnes[nPosition];
    clParametres.FixeErreur(u"Colonne introuvable");
    return nullptr;
}
} // namespace

// ---- Moving ---------------------------------------------------------------------------------------------------------

void CFoncColonneDeplace::Deplace(CDocument* pclDoc, bool bDroite)
{
    CEBase& clTable = *m_pclColonne->pGetParentBase();
    const auto tabColonnes = tabGetColonnes(clTable);
    const int nPosition = nGetPosition(*m_pclColonne) + (bDroite ? 1 : -1);
    if (nPosition >= 0 && nPosition < std::ssize(tabColonnes)) {
        clTable.DeplaceEnfant(m_pclColonne, tabColonnes[nPosition]->nIndiceDansParent());
        clTable.AppliquePosition(false);
    }
    pclDoc->UpdateAllViews(nullptr);
}

bool CFoncColonneDeplace::bExecute(CDocument* pclDoc, CView*)
{
    if (!m_pclColonne) return false;
    Deplace(pclDoc, m_bDroite);
    return true;
}

bool CFoncColonneDeplace::bAnnule(CDocument* pclDoc, CView*)
{
    Deplace(pclDoc, !m_bDroite);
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
    return bConcerneElements(clSelection, {&m_pclColonne, 1});
}

CMultiFoncUtilItem* CFoncColonneDeplace::pClone(CDocument*, CView*)
{
    auto* pclCopie = new CFoncColonneDeplace;
    pclCopie->m_bDroite = m_bDroite;
    return pclCopie;
}

eCIBLE CFoncColonneDeplace::nAssocieElement(int nCible, CDocument*, CView* pclVue)
{
    const CListeElementsBase tabSelection = tabGetSelection(pclVue);
    if (nCible >= std::ssize(tabSelection)) return eCIBLE::AUCUNE;
    if (tabSelection[nCible]->nGetTypeElement() != TYPE_COLONNE) return eCIBLE::INADAPTEE;
    m_pclColonne = tabSelection[nCible];
    return eCIBLE::PRISE;
}

bool CFoncColonneDeplace::bRienAFaire(CDocument*, CView*)
{
    const auto tabColonnes = tabGetColonnes(*m_pclColonne->pGetParentBase());
    return m_pclColonne == (m_bDroite ? tabColonnes.back() : tabColonnes.front());
}

// ---- Deleting -------------------------------------------------------------------------------------------------------

CFoncColonneSupprime::CFoncColonneSupprime() = default;
CFoncColonneSupprime::CFoncColonneSupprime(CEBase& clColonne, bool bDerniere)
    : m_pclColonne(&clColonne), m_bDerniere(bDerniere)
{
}
CFoncColonneSupprime::~CFoncColonneSupprime() = default;

bool CFoncColonneSupprime::bExecute(CDocument* pclDoc, CView* pclVue)
{
    constexpr std::size_t POIDS_COLONNE = 944;
    if (!m_pclColonne) return false;
    if (!m_bDerniere && tabGetColonnes(*m_pclColonne->pGetParentBase()).size() == 1) return false;
    bAjouteTaille(pclDoc, POIDS_COLONNE);
    return bRefait(pclDoc, pclVue);
}

bool CFoncColonneSupprime::bRefait(CDocument* pclDoc, CView*)
{
    auto& clDoc = static_cast<CDocFenetre&>(*pclDoc);
    CEBase& clTable = *m_pclColonne->pGetParentBase();
    m_nPosition = m_pclColonne->nIndiceDansParent();
    if (!clDoc.bRetireColonne(clTable, m_nPosition, &m_clCode)) return false;
    m_pclHors.reset(m_pclColonne);
    Montre(clDoc, clTable, MAJ_ELEMENTS);
    return true;
}

bool CFoncColonneSupprime::bAnnule(CDocument* pclDoc, CView*)
{
    auto& clDoc = static_cast<CDocFenetre&>(*pclDoc);
    CEBase& clTable = *m_pclColonne->pGetParentBase();
    clDoc.InsereColonne(clTable, m_nPosition, *m_pclHors.release(), m_clCode.pclGet());
    m_clCode = nullptr;
    Montre(clDoc, clTable, 0);
    return true;
}

void CFoncColonneSupprime::OublieAnnulation()
{
    m_pclHors.reset();
    m_clCode = nullptr;
}

void CFoncColonneSupprime::sGetDescription(CXYString& sTexte) { DecritElement(4190, *m_pclColonne, sTexte); }

bool CFoncColonneSupprime::bGetParametres(CXYString& sTexte)
{
    sTexte.nFormate(u"%d", nGetPosition(*m_pclColonne));
    return true;
}

bool CFoncColonneSupprime::bInitialiseDepuisPilote(IPiloteCommande& clParametres, CDocument*, CView* pclVue)
{
    m_pclColonne = pGetColonnePilote(clParametres, 0, pclVue);
    return m_pclColonne;
}

// ---- Inserting ------------------------------------------------------------------------------------------------------

CFoncColonneInsere::CFoncColonneInsere() = default;
CFoncColonneInsere::CFoncColonneInsere(CEBase& clTable, int nPosition, int nTypeContenu, int nSousType,
                                       const CXYString& sNom)
    : m_nTypeContenu(nTypeContenu), m_nSousType(nSousType), m_sNom(sNom), m_pclTable(&clTable), m_nPosition(nPosition)
{
}
CFoncColonneInsere::~CFoncColonneInsere() = default;

// Around a live column that shows a control of the type.
std::unique_ptr<CEBase> CFoncColonneInsere::pCreeColonne() const
{
    IObjetVivant* pclVivant = g_pclPasserelle->pDonneObjet(TYPE_COLONNE);
    IObjetVivant* pclContenu = g_pclPasserelle->pDonneObjet(m_nTypeContenu);
    std::unique_ptr<CEBase> pclColonne;
    if (pclVivant && pclContenu) {
        if (m_nTypeContenu == CONTENU_SAISIE && m_nSousType >= 0) EcritTypeSaisieObjet(pclContenu, m_nSousType);
        pclVivant->Insere(eListeVivante::CONTENU, 0, pclContenu);
        pclColonne = pCreeSousElement(TYPE_COLONNE, m_pclTable, pclVivant);
    }
    if (pclContenu) g_pclPasserelle->ReprendObjet(pclContenu);
    if (pclVivant) g_pclPasserelle->ReprendObjet(pclVivant);
    return pclColonne;
}

void CFoncColonneInsere::Nomme(CDocFenetre& clDoc)
{
    constexpr UINT COLONNE = 3856;
    CXYString sNom = m_sNom;
    if (sNom.bEstVide()) {
        ChargeChaineDansXYString(COLONNE, sNom);
        sNom.nAjoute(u"1");
    }
    clDoc.pGetObjetFenetre()->CalculeNomUnique(m_pclTable, sNom, NOM_ENFANTS_DIRECTS);
    m_pclColonne->FixeNom(sNom);
    m_pclColonne->bEcritPropTousAgencements(PROP_TITRE, CAny(sNom.sGetChaine()));
}

bool CFoncColonneInsere::bExecute(CDocument* pclDoc, CView*)
{
    auto& clDoc = static_cast<CDocFenetre&>(*pclDoc);
    if (!m_pclTable || !g_pclPasserelle) return false;
    m_pclHors = pCreeColonne();
    if (!m_pclHors) return false;
    m_pclColonne = m_pclHors.get();
    m_pclColonne->CopieAgencementsDe(*m_pclTable);
    Nomme(clDoc);
    const auto tabColonnes = tabGetColonnes(*m_pclTable);
    const bool bAvant = m_nPosition >= 0 && m_nPosition < std::ssize(tabColonnes);
    const int nIndice = bAvant ? tabColonnes[m_nPosition]->nIndiceDansParent() : -1;
    if (!clDoc.InsereColonne(*m_pclTable, nIndice, *m_pclColonne)) return false;
    m_pclHors.release();
    EcritCodeParDefaut(clDoc, *m_pclColonne, m_nTypeContenu, true);
    Montre(clDoc, *m_pclTable, MAJ_ELEMENTS | MAJ_SELECTIONNE, m_pclColonne);
    return true;
}

bool CFoncColonneInsere::bAnnule(CDocument* pclDoc, CView*)
{
    auto& clDoc = static_cast<CDocFenetre&>(*pclDoc);
    m_nPosition = m_pclColonne->nIndiceDansParent();
    if (!clDoc.bRetireColonne(*m_pclTable, m_nPosition, &m_clCode)) return false;
    m_pclHors.reset(m_pclColonne);
    Montre(clDoc, *m_pclTable, MAJ_ELEMENTS);
    return true;
}

bool CFoncColonneInsere::bRefait(CDocument* pclDoc, CView*)
{
    auto& clDoc = static_cast<CDocFenetre&>(*pclDoc);
    clDoc.InsereColonne(*m_pclTable, m_nPosition, *m_pclHors.release(), m_clCode.pclGet());
    m_clCode = nullptr;
    Montre(clDoc, *m_pclTable, MAJ_ELEMENTS | MAJ_SELECTIONNE, m_pclColonne);
    return true;
}

void CFoncColonneInsere::OublieRefaire()
{
    m_pclHors.reset();
    m_clCode = nullptr;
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
    const CListeElementsBase tabSelection = tabGetSelection(pclVue);
    if (tabSelection.empty() || !bEstTable(*tabSelection.front())) {
        clParametres.FixeErreur(u"Pas de table selectionnee");
        return false;
    }
    m_pclTable = tabSelection.front();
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
    return bConcerneElements(clSelection, {&m_pclTable, 1});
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
    CEBase& clElement = *tabSelection[nCible];
    const bool bColonne = clElement.nGetTypeElement() == TYPE_COLONNE;
    if (!bColonne && !bEstTable(clElement)) return eCIBLE::INADAPTEE;
    m_pclTable = bColonne ? clElement.pGetParentBase() : &clElement;
    m_nPosition = bColonne ? nGetPosition(clElement) : -1;
    return eCIBLE::PRISE;
}
