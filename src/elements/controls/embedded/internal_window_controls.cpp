/*
 * Lets a control in the editor show an internal window, drawn by a painter that the control owns.
 * The shared base hands that painter to the live window once it exists, takes it back before the
 * window goes, and answers the painter's questions about name, language, ground and options. The
 * two types differ mainly in where the window's name comes from: a property of the control itself,
 * or the button of the current view in the action bar. Sizes are found by opening the windows and
 * measuring them.
 */
#include "elements/controls/embedded/internal_window_controls.h"

#include "binding/model/automatic_calculation.h"
#include "elements/base/code_events.h"
#include "elements/base/element_factory.h"
#include "elements/base/flag_block.h"
#include "elements/base/optional_events.h"
#include "elements/looks/caption_positions.h"
#include "elements/looks/style_element_factory.h"
#include "elements/properties/anchoring_values.h"
#include "elements/window/action_bar_element.h"
#include "elements/window/window_element.h"
#include "platform/host/interface/code/declaration_collector.h"
#include "platform/live/interface/property_ids.h"
#include "platform/windows/user.h"

#include <algorithm>

namespace {
const CTypeFabrique s_clFenetre(CEChampIFrame::TYPE, pNouvelElement<CEChampIFrame>);
const CTypeFabrique s_clZone(CEChampIFrameActionBar::TYPE, pNouvelElement<CEChampIFrameActionBar>);

constexpr stPARTIESTYLE PARTIES[] = {
    {u"CStyleElementLibelle", 1, false, 0, 0x10004F, nullptr, tabPositionsLibelleCadre},
    {u"CStyleElementCadreImage", 2, false, 0, 0xB0C78, u"PositionLibelle"},
    {u"CStyleElementCouleurTexteAutoConteneur_IFrame"},
    {u"CStyleElementAnimation", 3},
    {u"CStyleElementAscenseurIFrame", 0, true},
};

// The size grows to hold the window; false when that can't be opened.
bool bEtend(SIZE& taille, const CXYString& sFenetre)
{
    RECT rc;
    if (!CFIPainter::bGetRectFenetreInterne(sFenetre, rc)) return false;
    // Width and height grow independently: 300x200 followed by 250x400 gives 300x400. When the
    // window can't be opened, taille stays as it was.
    taille = {std::max(taille.cx, rc.nLargeur()), std::max(taille.cy, rc.nHauteur())};
    return true;
}

const CEActionBar* pGetActionBar(const CEBase& clElement)
{
    // Also null without a window around the element, so callers test the result.
    return clElement.pGetFenetre() ? clElement.pGetFenetre()->pGetActionBar() : nullptr;
}
} // namespace

// ---- Both types -----------------------------------------------------------------------------------------------------

CEChampIFrameBase::~CEChampIFrameBase() { DonnePeintre(false); }

void CEChampIFrameBase::InitialiseChamp(bool bNouveau)
{
    constexpr int LIBELLE_A_GAUCHE = 4;
    CEChamp::InitialiseChamp(bNouveau);
    PrendObjetLibelle();
    // A loaded control keeps its own settings; the defaults below are for new ones.
    if (!bNouveau || !pGetObjetLibelle()) return;
    // bAfficheNom tests this state, so a new control shows the name of its window on the picture.
    bModifieEtat(ETAT_CALQUE_4, true);
    pGetObjetLibelle()->FixeAffiche(false);
    pGetObjetLibelle()->FixeModePosition(LIBELLE_A_GAUCHE);
}

void CEChampIFrameBase::DonnePeintre(bool bDonne)
{
    ICallBackPaintEd* pclPeintre = bDonne ? &m_clPeintre : nullptr;
    // SendMessageW returns after the live window has handled the message, so the null has arrived
    // before the destructor goes on to destroy m_clPeintre.
    if (CEChamp::bFenetreExiste())
        SendMessageW(CEChamp::pGetHwnd(), WM_VIVANT_PEINTRE, reinterpret_cast<WPARAM>(pclPeintre), 0);
    // Dropped on handing over as well as on taking back, so the next paint starts with a new
    // picture.
    m_clPeintre.LibereApercu();
}

bool CEChampIFrameBase::bCreeFenetre(HWND hwndParent)
{
    if (!CEChamp::bCreeFenetre(hwndParent)) return false;
    DonnePeintre(true);
    return true;
}

// The picture of a window shows the windows inside it, too.
bool CEChampIFrameBase::bCreeFenetreApercu(HWND hwndParent)
{
    if (!CEChamp::bCreeFenetreApercu(hwndParent)) return false;
    DonnePeintre(true);
    return true;
}

void CEChampIFrameBase::DetruitFenetre()
{
    // Has to come first: the message that withdraws the painter needs a window that still exists.
    DonnePeintre(false);
    CEChamp::DetruitFenetre();
}

COLORREF CEChampIFrameBase::LitCouleurFond() const
{
    COLORREF cl1, cl2, clFond;
    CTReference<ICadre>::Adopte(pGetObjetChamp()->pGetCadreLibelle())->GetCouleurs(cl1, cl2, clFond);
    return clFond;
}

bool CEChampIFrameBase::bGetTailleContenu(int& cx, int& cy) const
{
    SIZE taille;
    if (!bGetTailleFenetreInterne(taille)) return false;
    cx = taille.cx;
    cy = taille.cy;
    return true;
}

CStyleElement* CEChampIFrameBase::pCreeElementStyle(int nIndice) { return pCreePartieStyle(*this, PARTIES, nIndice); }

bool CEChampIFrameBase::bTypeCompatible(int nType) const
{
    return nType == CEChampIFrame::TYPE || nType == CEChampIFrameActionBar::TYPE;
}

bool CEChampIFrameBase::LitPropEtendue(int nId, CAny& clValeur) const
{
    if (nId != PROP_ATTAPERCUFENINT100) return CEChamp::LitPropEtendue(nId, clValeur);
    clValeur.AffecteBooleen(m_bChargeApercu);
    return true;
}

bool CEChampIFrameBase::bEcritPropType(int nId, const CAny& clValeur)
{
    if (nId != PROP_ATTAPERCUFENINT100) return CEChamp::bEcritPropType(nId, clValeur);
    // An empty value turns the option off, as 0 does.
    m_bChargeApercu = !clValeur.bEstVide() && clValeur.nVersEntier();
    return true;
}

bool CEChampIFrameBase::bEcritPropElement(int nId, const CAny& clValeur)
{
    if (!CEChamp::bEcritPropElement(nId, clValeur)) return false;
    // Both settings affect the drawing: whether the window gets opened for it, and whose records
    // it follows.
    constexpr int MONTRENT[] = {PROP_ATTAPERCUFENINT100, PROP_ATTMEMEINSTANCEPARLIGNEZR};
    if (std::ranges::count(MONTRENT, nId)) RafraichitContenuInitial();
    // The state of the selection event depends on this property, see
    // CEChampIFrame::MajEtatCommandes.
    if (nId == PROP_ATTAVECSWIPE) MajEtatCommandesElement();
    return true;
}

bool CEChampIFrameBase::bToBuffer(CKXBufferMark& clBuffer, DWORD dwOptions)
{
    if (!CEChamp::bToBuffer(clBuffer, dwOptions)) return false;
    // The flag follows the data of the base class, and bFromBuffer has to read both in the same
    // order.
    EcritBlocIndicateur(clBuffer, m_bChargeApercu);
    return true;
}

bool CEChampIFrameBase::bFromBuffer(CKXBufferMark& clBuffer, DWORD dwOptions, CXError& clErreur, WORD* pwVersion)
{
    // A local variable, since the flag's reader needs the version even when the caller passes no
    // pwVersion.
    WORD wVersion = 0;
    if (!CEChamp::bFromBuffer(clBuffer, dwOptions, clErreur, &wVersion)) return false;
    LitBlocIndicateur(clBuffer, wVersion, m_bChargeApercu);
    if (pwVersion) *pwVersion = wVersion;
    return true;
}

// ---- The control that names its window ------------------------------------------------------------------------------

CEChampIFrame::CEChampIFrame(CElementSelection* pclParent, IObjetVivant* pclVivant)
    : CEChampIFrameBase(pclParent, pclVivant)
{
    // Called in the final class and not in the base: during the base's constructor, virtual calls
    // would not yet reach the overrides made here.
    Construit();
}

// The window may get larger, wherever it is shown.
void CEChampIFrame::InitialiseNouvelElement()
{
    bEcritProp(PROP_ATTMEMEINSTANCEPARLIGNEZR, 0);
    bEcritProp(PROP_ATTASCENSEURAUTO, 1);
}

CXYString CEChampIFrame::sGetNomFenetreInterne() const { return sLitProp(PROP_ATTFENETREINTERNE); }

bool CEChampIFrame::bGetTailleFenetreInterne(SIZE& taille) const
{
    // bEtend only lets a size grow, so zero at the start yields the size of this one window.
    taille = {};
    return bEtend(taille, sGetNomFenetreInterne());
}

CEBase* CEChampIFrame::pGetMontrant() const
{
    // With null, the painter keeps one picture for all rows instead of one for each.
    const bool bCommun = nLitProp(PROP_ATTMEMEINSTANCEPARLIGNEZR) && pGetConteneurCalcul(*this);
    return bCommun ? nullptr : const_cast<CEChampIFrame*>(this);
}

// The live control knows whether each row of a looper has a content of its own.
bool CEChampIFrame::LitPropEtendue(int nId, CAny& clValeur) const
{
    if (!CEChampIFrameBase::LitPropEtendue(nId, clValeur)) return false;
    // The live setting has the opposite sense: 1 there reads as false here.
    if (nId == PROP_ATTMEMEINSTANCEPARLIGNEZR) clValeur.AffecteBooleen(!pGetChampVivant()->nReglage(nId));
    return true;
}

bool CEChampIFrame::bEcritPropType(int nId, const CAny& clValeur)
{
    if (nId != PROP_ATTMEMEINSTANCEPARLIGNEZR) return CEChampIFrameBase::bEcritPropType(nId, clValeur);
    // Inverted for the live control: 0 or an empty value becomes 1, and 5 becomes 0.
    // LitPropEtendue has to turn it back the same way.
    return CEChampIFrameBase::bEcritPropType(nId, CAny(clValeur.bEstVide() || !clValeur.nVersEntier() ? 1 : 0));
}

void CEChampIFrame::MajEtatCommandes(CContexteEtatCommandes& clContexte)
{
    clContexte.FixeEtat(*this, EVENEMENT_SELECTION, nLitProp(PROP_ATTAVECSWIPE));
}

void CEChampIFrame::CompleteDeclaration(stDECLARATIONELEMENT& stElement) const
{
    CEChamp::CompleteDeclaration(stElement);
    stElement.sFenetreInterne = sGetNomFenetreInterne();
}

bool CEChampIFrame::bGetSousElementDeclare(stSOUSELEMENTDECLARE& stSousElement, int nIndice, int) const
{
    stSousElement = {.nGenre = 8, .nCode = 5, .sNom = sGetNomFenetreInterne()};
    // There is at most one entry, at index 0. stSousElement is overwritten even when the result is
    // false.
    return nIndice == 0 && !stSousElement.sNom.bEstVide();
}

// ---- The zone of an action bar --------------------------------------------------------------------------------------

CEChampIFrameActionBar::CEChampIFrameActionBar(CElementSelection* pclParent, IObjetVivant* pclVivant)
    : CEChampIFrameBase(pclParent, pclVivant)
{
    Construit();
}

void CEChampIFrameActionBar::InitialiseNouvelElement()
{
    bEcritProp(PROP_TAUXANCRAGELARGEUR, TAUX_ENTIER);
    bEcritProp(PROP_TAUXANCRAGEHAUTEUR, TAUX_ENTIER);
    bEcritProp(PROP_AUTOEXTENSION, ANCRAGE_LARGEURETHAUTEUR);
    bEcritProp(PROP_ATTAVECSWIPE, 1);
}

CXYString CEChampIFrameActionBar::sGetNomFenetreInterne() const
{
    const CEActionBar* pclBarre = pGetActionBar(*this);
    // The value counts views from 1 and the buttons count from 0, so value 3 takes button 2.
    // Without a bar or a button the name stays empty, and the painter then draws no picture.
    const CEBase* pclVue = pclBarre ? pclBarre->pGetBouton(pclBarre->nLitProp(PROP_VALEUR) - 1) : nullptr;
    return pclVue ? pclVue->sLitProp(PROP_ATTFENETREINTERNE) : CXYString();
}

bool CEChampIFrameActionBar::bGetTailleFenetreInterne(SIZE& taille) const
{
    const CEActionBar* pclBarre = pGetActionBar(*this);
    bool bTrouve = false;
    taille = {};
    // With |= the loop measures every button, where a short-circuiting test would stop at the
    // first window found. Views whose window can't be opened add nothing; if none can, or there is
    // no bar, the result is false.
    for (int i = 0; pclBarre && i < pclBarre->nGetNbBoutons(); ++i)
        bTrouve |= bEtend(taille, pclBarre->pGetBouton(i)->sLitProp(PROP_ATTFENETREINTERNE));
    return bTrouve;
}
