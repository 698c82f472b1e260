#include "elements/controls/input/combo_table_element.h"

#include "base/buffers/buffer_variants.h"
#include "base/ui/zoom.h"
#include "elements/base/element_factory.h"
#include "elements/base/part_frames.h"
#include "elements/controls/input/drop_down_supports.h"
#include "elements/looks/caption_positions.h"
#include "elements/looks/style_element_factory.h"
#include "platform/live/interface/inner_zones.h"
#include "platform/live/interface/property_ids.h"
#include "platform/mfc/gdi.h"
#include "platform/mfc/wnd.h"
#include "platform/windows/user.h"

#include <algorithm>

namespace {
constexpr stPARTIESTYLE PARTIES[] = {
    {u"CStyleElementLibelle", 1, false, 0, 0x10004F, nullptr, tabPositionsLibelleDehors},
    {u"CStyleElementCadreImage", 2, false, 0, 0xB0C78, u"PositionLibelle"},
    {u"CStyleElementTexteInterneCombo", 3},
    {u"CStyleElementCadreCombo", 4},
    {u"CStyleElementLigneCombo", 5},
    {u"CStyleElementLigneComboSelect", 6},
    {u"CStyleElementCadreBoutonDD", 7, false, 0, 54},
    {u"CStyleElementAscenseurCombo", 8, true},
    {u"CStyleElementDivers", 9, true},
};
const CTypeFabrique s_clType(CEChampComboTable::TYPE, pNouvelElement<CEChampComboTable>, PARTIES);

constexpr char16_t SANS_MENU[] = u"<NO CONTEXT MENU>";

// The property of the table that one of the combo stands for; 0 for the combo's own.
int nProprieteTable(int nId)
{
    constexpr int MEMES[] = {PROP_ATTBULLEAUTO,        PROP_ATTMODEASCHORIZ,    PROP_ATTMODEASCVERT,
                             PROP_ATTCOLONNEVARIABLE,  PROP_ATTMENUDEFAUTTABLE, PROP_ATTSOURCEREMPLISSAGE,
                             PROP_ATTSRCFICMEMNBENRMAX};
    if (nId == PROP_ATTHAUTEURDEROULE) return PROP_HAUTEURINITIALE;
    if (nId == PROP_ATTLARGEURDEROULE) return PROP_LARGEURINITIALE;
    return std::ranges::count(MEMES, nId) ? nId : 0;
}

const CESupportTable* pTableDe(const CEBaseCommun& clElement)
{
    const auto* pclCombo = dynamic_cast<const CEChampComboTable*>(&clElement);
    return pclCombo ? &pclCombo->clGetTable() : nullptr;
}
} // namespace

CEChampComboTable::CEChampComboTable(CElementSelection* pclParent, IObjetVivant* pclVivant)
    : CEChampComboBase(pclParent, pclVivant)
{
    Construit();
}

CEChampComboTable::~CEChampComboTable() = default;

void CEChampComboTable::InitialiseChamp(bool bNouveau)
{
    m_pclTable = std::make_unique<CESupportTable>(*this, clGetPartieDeroulee(CESupportTable::TYPE));
    CEChampComboBase::InitialiseChamp(bNouveau);
    nSetEtat(dwGetEtat() | ETAT_GROUPANT | ETAT_RACINE);
}

void CEChampComboTable::InitialiseNouvelElement()
{
    m_pclTable->ModifieTaille(m_pclTable->GetTailleDefaut(), false);
    bEcritPropBase(PROP_ATTHAUTEURDEROULE, CAny(0)); // as high as its rows need
}

void CEChampComboTable::InitialiseTextesNouvelElement() { m_pclTable->InitialiseTextesNouvelElement(); }

void CEChampComboTable::RemplitContenuExemple(const CAny&) { m_pclTable->RafraichitContenuInitial(); }

// The table stays the object that its columns know, and takes what was read.
void CEChampComboTable::ReconstruitSousElements()
{
    IObjetVivant &clLue = clGetPartieDeroulee(CESupportTable::TYPE), &clPropre = *m_pclTable->pGetChampVivant();
    if (&clLue != &clPropre) {
        OnStack<CKXBuffer> clBuffer;
        clLue.Ecrit(clBuffer, ECRITVIVANT_GROUPANT);
        clBuffer.Deplace(0);
        clPropre.Lit(clBuffer);
        pGetChampVivant()->Vide(eListeVivante::CONTENU);
        pGetChampVivant()->Insere(eListeVivante::CONTENU, 0, &clPropre);
    }
    m_pclTable->ReconstruitSousElements();
}

// ---- Columns --------------------------------------------------------------------------------------------------------

CElementSelection* CEChampComboTable::pGetEnfant(int nIndice) const { return m_pclTable->pGetEnfant(nIndice); }

int CEChampComboTable::nGetNbEnfants() const { return m_pclTable ? m_pclTable->nGetNbEnfants() : 0; }

int CEChampComboTable::nIndiceEnfant(const CElementSelection* pclEnfant) const
{
    return m_pclTable->nIndiceEnfant(pclEnfant);
}

void CEChampComboTable::DeclareElement(ICollecteurDeclaration& clCollecteur, const CXYString& sPrefixe)
{
    CEChampComboBase::DeclareElement(clCollecteur, sPrefixe);
    for (int i = 0; i < nGetNbEnfants(); ++i) pGetEnfantBase(i)->DeclareElement(clCollecteur, sNomDeclare(sPrefixe));
}

bool CEChampComboTable::bGetSousElementDeclare(stSOUSELEMENTDECLARE& stSousElement, int nIndice, int) const
{
    return nIndice <= 0 && bGetFichierParcouru(*this, stSousElement);
}

// ---- The table follows ----------------------------------------------------------------------------------------------

bool CEChampComboTable::bCreeFenetre(HWND hwndParent)
{
    return CEChampComboBase::bCreeFenetre(hwndParent) && m_pclTable->bCreeFenetre(pGetHwnd());
}

void CEChampComboTable::DetruitFenetre()
{
    m_pclTable->DetruitFenetre();
    CEChampComboBase::DetruitFenetre();
}

void CEChampComboTable::AjouteAgencement(int nLangue, bool bCopieCourant)
{
    CEChampComboBase::AjouteAgencement(nLangue, bCopieCourant);
    m_pclTable->AjouteAgencement(nLangue, bCopieCourant);
}

void CEChampComboTable::SupprimeAgencement(int nLangue)
{
    CEChampComboBase::SupprimeAgencement(nLangue);
    m_pclTable->SupprimeAgencement(nLangue);
}

void CEChampComboTable::CopieValeursTousAgencements(const CEBaseCommun& clSource)
{
    CEChampComboBase::CopieValeursTousAgencements(clSource);
    if (const CESupportTable* pclSource = pTableDe(clSource)) m_pclTable->CopieValeursTousAgencements(*pclSource);
}

void CEChampComboTable::CopieValeursAgencement(const CEBaseCommun& clSource, int nLangue)
{
    CEChampComboBase::CopieValeursAgencement(clSource, nLangue);
    if (const CESupportTable* pclSource = pTableDe(clSource)) m_pclTable->CopieValeursAgencement(*pclSource, nLangue);
}

void CEChampComboTable::NotifieAgencementCourant(int nLangue) { m_pclTable->nSelectionneAgencement(nLangue); }

// ---- Properties -----------------------------------------------------------------------------------------------------

CEBase* CEChampComboTable::pGetColonneAffichee() const
{
    const CXYString sNom = sLitProp(PROP_ATTNOMCOLRETOUR);
    for (int i = 0; CEBase* pcl = m_pclTable->pGetEnfantBase(i); ++i)
        if (pcl->sGetNom() == sNom) return pcl;
    return nullptr;
}

// The item that it shows is that of a column, which names the file, too.
bool CEChampComboTable::LitPropBase(int nId, CAny& clValeur) const
{
    if (nId != PROP_RUBRIQUEAFFICHEE) return CEChampComboBase::LitPropBase(nId, clValeur);
    const CEBase* pclColonne = pGetColonneAffichee();
    const std::u16string sLiaison = pclColonne ? pclColonne->sLitProp(PROP_LIENOB).sGetChaine() : u"",
                         sFichier = std::u16string(sLitProp(PROP_FICHIERPARCOURU).sGetChaine()) + u'.';
    clValeur.AffecteChaine(sLiaison.c_str() + (sLiaison.starts_with(sFichier) ? sFichier.size() : 0));
    return true;
}

bool CEChampComboTable::bEcritPropBase(int nId, const CAny& clValeur)
{
    if (nId != PROP_RUBRIQUEAFFICHEE) return CEChampComboBase::bEcritPropBase(nId, clValeur);
    const CXYString sRubrique = clValeur.sVersTexte(), sFichier = sLitProp(PROP_FICHIERPARCOURU);
    const bool bEntiere =
        sRubrique.bEstVide() || sFichier.bEstVide() || sRubrique.nCherche(u".") >= 0 || sRubrique.nCherche(u":") == 0;
    const CXYString sLiaison = bEntiere ? sRubrique : sChaineFormatee(u"%s.%s", sFichier, sRubrique);
    CEBase* pclColonne = pGetColonneAffichee();
    return !pclColonne || pclColonne->bEcritProp(PROP_LIENOB, sLiaison.sGetChaine());
}

bool CEChampComboTable::LitPropEtendue(int nId, CAny& clValeur) const
{
    if (const int nTable = nProprieteTable(nId)) return m_pclTable->LitPropElement(nTable, clValeur);
    if (!CEChampComboBase::LitPropEtendue(nId, clValeur)) return false;
    const CEBase* pclPremiere = nId == PROP_ATTNOMCOLRETOUR ? m_pclTable->pGetEnfantBase(0) : nullptr;
    if (pclPremiere && pGetChampVivant()->sReglage(nId).bEstVide()) clValeur.AffecteChaine(pclPremiere->sGetNom());
    if (nId == PROP_ATTMENUCONTEXTUEL && pGetChampVivant()->sReglage(nId).bEstVide() &&
        !nLitProp(PROP_ATTMENUDEFAUTTABLE))
        clValeur.AffecteChaine(SANS_MENU);
    return true;
}

bool CEChampComboTable::bEcritPropType(int nId, const CAny& clValeur)
{
    if (nId == PROP_ATTCOLONNEVARIABLE)
        return m_pclTable->bEcritPropBase(nId, CAny(std::min(clValeur.nVersEntier(), m_pclTable->nGetNbColonnes())));
    if (const int nTable = nProprieteTable(nId)) return m_pclTable->bEcritPropBase(nTable, clValeur);
    if (nId != PROP_ATTMENUCONTEXTUEL) return CEChampComboBase::bEcritPropType(nId, clValeur);
    const CXYString sMenu = clValeur.sVersTexte();
    const bool bSansMenu = sMenu == SANS_MENU;
    m_pclTable->bEcritPropBase(PROP_ATTMENUDEFAUTTABLE, CAny(bSansMenu ? 0 : 1));
    return CEChampComboBase::bEcritPropType(nId, bSansMenu ? CAny() : clValeur);
}

// ---- Open table -----------------------------------------------------------------------------------------------------

namespace {
// While this lives, the table lies where its combo shows it.
class CTablePosee
{
public:
    CTablePosee(const CESupportTable& clTable, const RECT& rc)
        : m_clVivant(*clTable.pGetChampVivant()), m_pt(m_clVivant.GetPosition()), m_taille(m_clVivant.GetTaille())
    {
        const POINT ptDecalage = m_clVivant.GetDecalage();
        m_clVivant.FixePosition({rc.left - ptDecalage.x, rc.top - ptDecalage.y});
        m_clVivant.FixeTaille(rc.GetTaille());
    }
    ~CTablePosee()
    {
        m_clVivant.FixePosition(m_pt);
        m_clVivant.FixeTaille(m_taille);
    }
    CTablePosee(const CTablePosee&) = delete;
    CTablePosee& operator=(const CTablePosee&) = delete;

private:
    IObjetVivant& m_clVivant;
    const POINT m_pt;
    const SIZE m_taille;
};
} // namespace

bool CEChampComboTable::bSuitTracker(CWnd* pclCalque, POINT pt, UINT nOptions, int nZoom,
                                     std::unique_ptr<CFoncUtil>& pclModif)
{
    return CEChampComboBase::bSuitTracker(pclCalque, pt, nOptions, nZoom, pclModif) ||
           bClicTable(pclCalque, pt, nOptions, nZoom, pclModif);
}

bool CEChampComboTable::bClicTable(CWnd* pclCalque, POINT pt, UINT nOptions, int nZoom,
                                   std::unique_ptr<CFoncUtil>& pclModif)
{
    const RECT rc = GetRectListe();
    if (!bListeOuverte() || !PtInRect(&rc, pt)) return false;
    if (const CTablePosee clPosee(*m_pclTable, rc);
        m_pclTable->bGereClicInterne(pclCalque, pt, nOptions, nZoom, true, pclModif))
        return true;
    for (int i = 0; i < nGetNbEnfants(); ++i)
        if (RECT rcColonne; bGetRectColonne(*pGetEnfantBase(i), rcColonne) && PtInRect(&rcColonne, pt))
            return bSelectionneSeul(pclCalque, *pGetEnfantBase(i));
    return false;
}

bool CEChampComboTable::bGetRectColonne(const CEBase& clColonne, RECT& rc) const
{
    if (!bListeOuverte()) return false;
    const CTablePosee clPosee(*m_pclTable, GetRectListe());
    return m_pclTable->bGetRectZone(ZONE_COLONNE, m_pclTable->nIndiceColonne(&clColonne), rc);
}

void CEChampComboTable::CreeRegionTable(CRgn& clRegion, CWnd* pclSource, CWnd* pclCible, int nZoom) const
{
    const auto pclCadre = pCreeCadrePartie(GetRectListe(), CRectTracker::resizeOutside, 1);
    AjouteRegionCadrePartie(pclCadre.get(), clRegion, pclSource, pclCible, nZoom);
}

bool CEChampComboTable::bPositionneCurseur(CWnd* pclCalque, UINT nZoneTouchee, POINT ptOrigine, int nZoom)
{
    if (CEChampComboBase::bPositionneCurseur(pclCalque, nZoneTouchee, ptOrigine, nZoom)) return true;
    if (!bListeOuverte() || nZoneTouchee != static_cast<UINT>(HTCLIENT)) return false;
    POINT pt;
    GetCursorPos(&pt);
    pclCalque->ScreenToClient(&pt);
    pt = {pt.x + ptOrigine.x, pt.y + ptOrigine.y};
    DezoomPoint(pt, nZoom);
    const RECT rc = GetRectListe();
    if (!PtInRect(&rc, pt)) return false;
    const CTablePosee clPosee(*m_pclTable, rc);
    const int nCurseur = m_pclTable->nGetCurseur(pt);
    if (nCurseur) ::SetCursor(::LoadCursorW(AfxGetInstanceHandle(), MAKEINTRESOURCEW(nCurseur)));
    return nCurseur != 0;
}

int CEChampComboTable::nTestePoigneeElement(CWnd* pclCalque, POINT pt, int nOption, int nZoom)
{
    if (const int nPoignee = CEChampComboBase::nTestePoigneeElement(pclCalque, pt, nOption, nZoom)) return nPoignee;
    const RECT rc = GetRectListe();
    if (!bListeOuverte() || !PtInRect(&rc, pt)) return 0;
    const CTablePosee clPosee(*m_pclTable, rc);
    return m_pclTable->nGetCurseur(pt) != 0;
}

CEBase* CEChampComboTable::pGetSousElementSousPoint(POINT pt)
{
    const RECT rc = GetRectListe();
    if (!bListeOuverte() || !PtInRect(&rc, pt)) return CEChampComboBase::pGetSousElementSousPoint(pt);
    const CTablePosee clPosee(*m_pclTable, rc);
    return m_pclTable->pGetSousElementSousPoint(pt);
}

void CEChampComboTable::DessineListe(CDC& clDC, const RECT& rc) { m_pclTable->pGetChampVivant()->Dessine(clDC, rc); }

std::pair<int, int> CEChampComboTable::GetPasListe() const
{
    return {m_pclTable->nGetHauteurLigneTotale(true), m_pclTable->nGetHauteurHorsLignes()};
}

CEChampComboTable* pGetComboFermee(const CEBase& clTable)
{
    auto* pclCombo = dynamic_cast<CEChampComboTable*>(clTable.pGetParentBase());
    return pclCombo && !pclCombo->bListeOuverte() ? pclCombo : nullptr;
}
