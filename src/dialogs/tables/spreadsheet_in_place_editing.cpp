#include "dialogs/tables/spreadsheet_in_place_editing.h"

#include "description/framework/control_preview.h"
#include "dialogs/runtime/named_control_access.h"
#include "editing/transfer/clipboard_copy.h"
#include "elements/base/control_element.h"
#include "elements/containers/tables/spreadsheet_mouse.h"
#include "modifications/properties/control_property_change.h"
#include "platform/live/interface/inner_zones.h"
#include "platform/live/interface/live_object.h"
#include "platform/live/interface/property_ids.h"
#include "platform/live/interface/settings.h"
#include "view/document/window_document.h"
#include "view/editview/window_view.h"

#include <algorithm>

namespace {
constexpr const char16_t *GRILLE = u"TBLR_Support", *CONTENU = u"SAI_Contenu", *CELLULE = u"SAI_Cellule",
                         *FEUILLE = u"SAI_Feuille";
} // namespace

CFSupportEditionTableur::CFSupportEditionTableur(CEBase& clTableur, CVueFenetre& clVue, POINT ptCellule)
    : CKXDialogPilot(u"SupportEditionTableur", clVue.m_hWnd),
      m_clTableur(clTableur),
      m_clVue(clVue),
      m_clContenu(clTableur.LitPropValeur(PROP_CONTENUINITIAL)),
      m_nColonne(ptCellule.x),
      m_nRangee(ptCellule.y)
{
}

CFSupportEditionTableur::~CFSupportEditionTableur() = default;

CFSupportEditionTableur::tACTIONS CFSupportEditionTableur::pGetTableActions()
{
    using C = CFSupportEditionTableur;
    static const CActions s_cl(CKXDialogPilot::pGetTableActions(), {
                                                                       {u"CELLULE", &C::OnCellule},
                                                                       {u"CONTENU", &C::OnContenu},
                                                                       {u"NOMFEUILLE", &C::OnNomFeuille},
                                                                       {u"HAUT", &C::OnHaut},
                                                                       {u"BAS", &C::OnBas},
                                                                       {u"GAUCHE", &C::OnGauche},
                                                                       {u"DROITE", &C::OnDroite},
                                                                       {u"RENONCE", &C::OnRenonce},
                                                                       {u"COLLE", &C::OnColle},
                                                                   });
    return s_cl;
}

// ---- The live control -----------------------------------------------------------------------------------------------

IObjetVivant& CFSupportEditionTableur::clGetVivant() const { return *m_pclSupport->pGetCopie()->pGetChampVivant(); }

void CFSupportEditionTableur::nInitDialogue()
{
    m_pclSupport = std::make_unique<CApercuChamp>(m_clTableur, pHandleFenetre(), 0, 100);
    CEChamp& clCopie = *m_pclSupport->pGetCopie();
    clCopie.bEcritProp(PROP_LIBELLE, CAny(u""));
    clCopie.bEcritProp(PROP_BARREOUTILSVISIBLE, m_clTableur.LitPropValeur(PROP_BARREOUTILSVISIBLE));
    Couvre();
    CKXDialogPilot::nInitDialogue();

    CWndSubMereEditInPlace& cl = m_clSurface;
    cl.Ajoute(cl.m_tabPaint, this, &CFSupportEditionTableur::OnPaint);
    cl.Ajoute(cl.m_tabSize, this, &CFSupportEditionTableur::OnTaille);
    cl.Ajoute(cl.m_tabLButtonDown, this, &CFSupportEditionTableur::OnClic);
    cl.Ajoute(cl.m_tabMouseMove, this, &CFSupportEditionTableur::OnSouris);
    cl.Ajoute(cl.m_tabLButtonUp, this, &CFSupportEditionTableur::OnSouris);
    cl.Ajoute(cl.m_tabLButtonDblClk, this, &CFSupportEditionTableur::OnDoubleClic);
    cl.Prend(GRILLE);
    RECT rc{};
    cl.GetClientRect(&rc);
    clCopie.ModifieTaille({rc.right, rc.bottom}, true);
    MontreFeuille();
    Choisit(m_nColonne, m_nRangee);
}

void CFSupportEditionTableur::nFinDialogue()
{
    m_clSurface.Relache();
    m_pclCurseur.reset();
    m_pclSupport.reset();
    CKXDialogPilot::nFinDialogue();
}

// The window stands over the control, and has room for its cells over a small one.
void CFSupportEditionTableur::Couvre()
{
    RECT rc = m_clTableur.GetRect(), rcPropre;
    m_clVue.ConvertitRectClient(rc);
    m_clVue.ClientToScreen(&rc);
    GetWindowRect(pHandleFenetre(), &rcPropre);
    SetWindowPos(pHandleFenetre(), nullptr, rc.left, rc.top, std::max(rc.nLargeur(), rcPropre.nLargeur()),
                 std::max(rc.nHauteur(), rcPropre.nHauteur()), SWP_NOZORDER | SWP_NOACTIVATE);
}

void CFSupportEditionTableur::MontreFeuille()
{
    clGetVivant().FixeReglage(REGLAGE_FEUILLEMONTREE, m_nFeuille);
    m_pclSupport->pGetCopie()->RemplitContenuExemple(CAny(m_clContenu.sGetTexte().c_str()));
    m_clSurface.Redessine();
}

void CFSupportEditionTableur::OnPaint(CWndSubMereEditInPlace::STCallbackPaint& st)
{
    clGetVivant().Dessine(st.clDC.GetSafeHdc(), st.rcClient);
}

void CFSupportEditionTableur::OnTaille(CWndSubMereEditInPlace::STCallbackOnSize& st)
{
    const CGardeContexteChamp clContexte(clGetChamps());
    m_pclSupport->pGetCopie()->ModifieTaille({st.cx, st.cy}, true);
    Choisit(m_nColonne, m_nRangee);
}

// ---- The chosen cell ------------------------------------------------------------------------------------------------

void CFSupportEditionTableur::Choisit(int nColonne, int nRangee)
{
    m_nColonne = std::clamp(nColonne, 0, COLONNE_TABLEUR_MAX);
    m_nRangee = std::clamp(nRangee, 0, RANGEE_TABLEUR_MAX);
    clGetVivant().FixeReglage(REGLAGE_CELLULECHOISIE, m_nColonne | m_nRangee << 16);
    AmeneEnVue();
    const CXYString sContenu = clGetFeuille().sGetCellule(m_nColonne, m_nRangee).c_str();
    m_sCelluleAvant = sContenu;
    EcritValeurChamp(CONTENU, sContenu);
    EcritValeurChamp(CELLULE, sContenu);
    MasqueChamp(FEUILLE);
    RECT rc;
    const bool bVisible = bGetRectCellule(rc);
    if (bVisible) PlaceSaisie(CELLULE, rc);
    AfficheMasqueChamp(CELLULE, bVisible);
    if (bVisible) nChampReprendSaisie(CELLULE);
    constexpr LONG NOM_DE_CELLULE = 92; // the live control writes it before the formula
    if (clGetVivant().bGetRectZone(ZONE_BANDEAU, 1, rc))
        PlaceSaisie(CONTENU, {rc.left + NOM_DE_CELLULE, rc.top, rc.right, rc.bottom});
    m_clSurface.Redessine();
}

bool CFSupportEditionTableur::bGetRectCellule(RECT& rc) const
{
    RECT rcTitre, rcLigne;
    if (!clGetVivant().bGetRectZone(ZONE_TITRECOLONNE, m_nColonne, rcTitre) ||
        !clGetVivant().bGetRectZone(ZONE_LIGNE, m_nRangee, rcLigne))
        return false;
    rc = {rcTitre.left, rcLigne.top, rcTitre.right, rcLigne.bottom};
    return true;
}

void CFSupportEditionTableur::PlaceSaisie(const char16_t* pszSaisie, const RECT& rc)
{
    EcritPropChamp(pszSaisie, PROP_XVIVANT, nLitPropEntierChamp(GRILLE, PROP_XVIVANT) + static_cast<int>(rc.left));
    EcritPropChamp(pszSaisie, PROP_YVIVANT, nLitPropEntierChamp(GRILLE, PROP_YVIVANT) + static_cast<int>(rc.top));
    EcritPropChamp(pszSaisie, PROP_LARGEURVIVANTE, static_cast<int>(rc.nLargeur()));
    EcritPropChamp(pszSaisie, PROP_HAUTEURVIVANTE, static_cast<int>(rc.nHauteur()));
}

// Cells scroll by their own size. The last one that is seen may be cut: the chosen one stands before it.
void CFSupportEditionTableur::AmeneEnVue()
{
    IObjetVivant& cl = clGetVivant();
    const struct
    {
        int nZone, nReglage, nCible;
        LONG RECT::*pnDe;
        LONG RECT::*pnA;
    } AXES[] = {{ZONE_TITRECOLONNE, REGLAGE_DEFILEMENTH, m_nColonne, &RECT::left, &RECT::right},
                {ZONE_LIGNE, REGLAGE_DEFILEMENTV, m_nRangee, &RECT::top, &RECT::bottom}};
    RECT rcVue, rc;
    cl.bGetRectZone(ZONE_VUE, -1, rcVue);
    for (const auto& st : AXES) {
        int nPremiere = 0;
        while (nPremiere <= RANGEE_TABLEUR_MAX && !cl.bGetRectZone(st.nZone, nPremiere, rc)) ++nPremiere;
        if (nPremiere > RANGEE_TABLEUR_MAX) continue; // no room for any
        const LONG nPas = rc.*st.pnA - rc.*st.pnDe;
        const int nVues = std::max<int>(1, static_cast<int>((rcVue.*st.pnA - rc.*st.pnDe) / nPas));
        const int nVoulue = st.nCible < nPremiere            ? st.nCible
                            : st.nCible >= nPremiere + nVues ? st.nCible - nVues + 1
                                                             : nPremiere;
        if (nVoulue != nPremiere) cl.FixeReglage(st.nReglage, static_cast<int>(nVoulue * nPas));
    }
}

void CFSupportEditionTableur::Ecrit(const char16_t* pszDepuis, const char16_t* pszVers)
{
    const CXYString sContenu = sLitValeurChamp(pszDepuis);
    EcritValeurChamp(pszVers, sContenu);
    clGetFeuille().FixeCellule(m_nColonne, m_nRangee, sContenu.sGetChaine());
    MontreFeuille();
}

void CFSupportEditionTableur::OnCellule() { Ecrit(CELLULE, CONTENU); }
void CFSupportEditionTableur::OnContenu() { Ecrit(CONTENU, CELLULE); }

// Escape gives up what is being typed. It only closes the window while no cell was changed.
void CFSupportEditionTableur::OnRenonce()
{
    if (bChampVisible(FEUILLE)) return Choisit(m_nColonne, m_nRangee);
    if (!(sLitValeurChamp(CELLULE) == m_sCelluleAvant)) {
        EcritValeurChamp(CELLULE, m_sCelluleAvant);
        OnCellule();
    } else if (!bModifie())
        Annule();
}

// A table that was copied fills the cells from the chosen one on.
void CFSupportEditionTableur::OnColle()
{
    const std::u16string sTexte = sLitTextePressePapier().sGetChaine();
    if (sTexte.find_first_of(u"\t\n") == sTexte.npos) {
        SendMessageW(pHandleChamp(CELLULE), WM_PASTE, 0, 0);
        return;
    }
    const CContenuTableur clColle(sTexte);
    int nRangee = m_nRangee;
    for (const auto& tabRangee : clColle.clGetFeuille(0).tabRangees) {
        for (int nColonne = m_nColonne; const std::u16string& s : tabRangee)
            if (nColonne <= COLONNE_TABLEUR_MAX && nRangee <= RANGEE_TABLEUR_MAX)
                clGetFeuille().FixeCellule(nColonne++, nRangee, s);
        ++nRangee;
    }
    MontreFeuille();
    Choisit(m_nColonne, m_nRangee);
}

// ---- Mouse ----------------------------------------------------------------------------------------------------------

void CFSupportEditionTableur::OnClic(STSouris& st)
{
    const CGardeContexteChamp clContexte(clGetChamps());
    const IObjetVivant& cl = clGetVivant();
    const stZONEVIVANTE stZone = cl.stZoneSousPoint(st.pt);
    if (stZone.nZone == ZONE_BOUTON || stZone.nZone == ZONE_VOLET) {
        m_nFeuille = stZone.nZone == ZONE_BOUTON ? m_clContenu.nAjouteFeuille() : stZone.nIndice;
        MontreFeuille();
        return Choisit(0, 0);
    }

    m_pclCurseur = CCurseurTableur::pPrend(clGetVivant(), st.pt);
    if (bDefileTableur(clGetVivant(), st.pt))
        SuitDefilement();
    else if (const std::optional<POINT> pptCellule = pCelluleSousPoint(cl, st.pt))
        Choisit(pptCellule->x, pptCellule->y);
}

void CFSupportEditionTableur::OnSouris(STSouris& st)
{
    if (!m_pclCurseur) return;
    const CGardeContexteChamp clContexte(clGetChamps());
    if (st.nTouches & MK_LBUTTON)
        m_pclCurseur->Va(st.pt);
    else
        std::exchange(m_pclCurseur, nullptr)->Lache();
    SuitDefilement();
}

void CFSupportEditionTableur::SuitDefilement()
{
    RECT rc;
    const bool bVisible = bGetRectCellule(rc);
    if (bVisible) PlaceSaisie(CELLULE, rc);
    AfficheMasqueChamp(CELLULE, bVisible);
    m_clSurface.Redessine();
}

// A sheet is renamed where its name stands.
void CFSupportEditionTableur::OnDoubleClic(STSouris& st)
{
    const CGardeContexteChamp clContexte(clGetChamps());
    const stZONEVIVANTE stZone = clGetVivant().stZoneSousPoint(st.pt);
    RECT rc;
    if (stZone.nZone != ZONE_VOLET || !clGetVivant().bGetRectZone(ZONE_VOLET, stZone.nIndice, rc)) return;
    EcritValeurChamp(FEUILLE, clGetFeuille().sNom.c_str());
    PlaceSaisie(FEUILLE, rc);
    AfficheChamp(FEUILLE);
    nChampReprendSaisie(FEUILLE);
}

void CFSupportEditionTableur::OnNomFeuille()
{
    if (!bChampVisible(FEUILLE)) return;
    std::u16string sNom = sLitValeurChamp(FEUILLE).sGetChaine();
    std::erase_if(sNom, [](char16_t c) { return c < u' '; });
    if (!sNom.empty()) clGetFeuille().sNom = std::move(sNom);
    MontreFeuille();
    Choisit(m_nColonne, m_nRangee);
}

// ---- End ------------------------------------------------------------------------------------------------------------

void CFSupportEditionTableur::Valide()
{
    OnNomFeuille(); // the name that is being typed
    m_bValide = true;
    CKXDialogPilot::Valide();
}

bool CFSupportEditionTableur::bModifie() const
{
    return m_clContenu.sGetTexte() != CContenuTableur(m_clTableur.LitPropValeur(PROP_CONTENUINITIAL)).sGetTexte();
}

void CFSupportEditionTableur::Applique()
{
    if (!m_bValide || !bModifie()) return;
    m_clVue.pGetDocFenetre()->bExecuteFoncUtil(
        pCreeModifPropChamp(m_clTableur, PROP_CONTENUINITIAL, CAny(m_clContenu.sGetTexte().c_str()), 0), &m_clVue);
}
