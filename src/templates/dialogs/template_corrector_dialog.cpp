#include "templates/dialogs/template_corrector_dialog.h"

#include "base/host/host_services.h"
#include "dialogs/runtime/named_control_access.h"
#include "elements/base/element_types.h"
#include "elements/base/surroundings.h"
#include "elements/window/window_element.h"
#include "features/arrange/drawing_order_command.h"
#include "modifications/common/selected_elements.h"
#include "modifications/geometry/control_move_resize.h"
#include "modifications/geometry/frame_sizes.h"
#include "module/services/module_steps.h"
#include "module/services/resource_strings.h"
#include "objects/window/window_object.h"
#include "platform/live/interface/property_ids.h"
#include "platform/live/interface/type_codes.h"
#include "platform/mfc/core.h"
#include "platform/mfc/frame.h"
#include "styles/refresh/look_refresher.h"
#include "templates/model/template_source.h"
#include "view/document/window_document.h"
#include "view/editview/window_view.h"

#include <algorithm>
#include <array>

namespace {
constexpr const char16_t *TABLE_OBJET = u"TABLE_OBJET", *NOM = u"TABLE_OBJET.Fenetre",
                         *GENRE = u"TABLE_OBJET.IdFenetre";
constexpr const char16_t *TABLE_PROP = u"TABLE_PROP", *PROP = u"TABLE_PROP.Prop", *ATTENDU = u"TABLE_PROP.Attendu",
                         *CHAMP = u"TABLE_PROP.pclchamp";
constexpr int COTE_BOUTON = 24; // of the small ones beside an input

int nMilieu(const RECT& rc) { return (rc.top + rc.bottom) / 2; }

bool bSaisie(const CEBase& clElement)
{
    static constexpr std::array s_tabTypes = {TYPE_SAISIE, TYPE_COMBO, TYPE_COMBOTABLE};
    return std::ranges::count(s_tabTypes, clElement.nGetTypeElement()) != 0;
}

// Calls the function for each element of the window that covers the point and is seen together with the given one.
template <class F>
void PourVoisins(const CObjetFenetre& clObjet, const CEBase& clElement, POINT pt, const F& fn)
{
    for (int i = 0; CEBase* pcl = clObjet.pGetElement(i); ++i)
        if (const RECT rc = pcl->GetRect(); pcl != &clElement && PtInRect(&rc, pt) && bVusEnsemble(clElement, *pcl))
            fn(*pcl);
}
} // namespace

CFCorrecteurGabarit::CFCorrecteurGabarit(HWND hParent, const CXYString& sFenetre)
    : CKXDialogPilot(u"CorrecteurGabarit", hParent), m_sFenetre(sFenetre)
{
}

namespace {
std::unique_ptr<CFCorrecteurGabarit> s_pclOuvert;

const CEtapeModule s_clFin(eETAPEMODULE::FinPanneaux, [](CEditFenetre&) {
    s_pclOuvert.reset();
    return true;
});
} // namespace

void CFCorrecteurGabarit::Ouvre(HWND hParent, const CXYString& sFenetre)
{
    s_pclOuvert.reset();
    s_pclOuvert = std::make_unique<CFCorrecteurGabarit>(hParent, sFenetre);
    s_pclOuvert->nOuvreNonModal();
}

CDocFenetre* CFCorrecteurGabarit::pGetDoc() const
{
    return m_stDocument.bDocumentOuvert() ? const_cast<CDocFenetre*>(m_stDocument.pclDoc) : nullptr;
}

CVueFenetre* CFCorrecteurGabarit::pGetVue() const { return pGetDoc() ? pGetDoc()->pGetVueFenetre() : nullptr; }

CKXDialog::tACTIONS CFCorrecteurGabarit::pGetTableActions()
{
    using C = CFCorrecteurGabarit;
    static const CActions s_cl(CKXDialogPilot::pGetTableActions(), {{u"Charger", &C::Charger},
                                                                    {u"Afficher", &C::Afficher},
                                                                    {u"Modifier", &C::Modifier},
                                                                    {u"Adapter", &C::Adapter}});
    return s_cl;
}

void CFCorrecteurGabarit::nInitDialogue()
{
    IProjetHote* pclProjet = pGetProjetCourant();
    int nNumero = 0;
    for (const int nType : {FENETRE_NORMALE, FENETRE_INTERNE})
        for (const CXYString& sNom : pclProjet ? pclProjet->tabGetElements(nType) : std::vector<CXYString>())
            nTableAjoute(TABLE_OBJET, sChaineFormatee(u"%d\t%s\t%d", ++nNumero, sNom.sGetChaine(), nType));
    if (const int nLigne = m_sFenetre.bEstVide() ? 0 : nTableCherche(NOM, m_sFenetre.sGetChaine(), 1); nLigne > 0) {
        nTableSelectionne(TABLE_OBJET, nLigne);
        Charger();
    }
    CKXDialogPilot::nInitDialogue();
}

void CFCorrecteurGabarit::Charger()
{
    const int nLigne = nTableSelection(TABLE_OBJET, 1);
    if (nLigne < 1) return;
    if (CDocFenTemplate* pclModele = pGetModeleFenetres(nLitValeurChampInd(GENRE, nLigne)))
        m_stDocument.FixeDocument(pclModele->pOuvreDocument(OUVERTURE_NOM, sLitValeurChampInd(NOM, nLigne)));
    RemplitEcarts();
}

// ---- Measuring ------------------------------------------------------------------------------------------------------

void CFCorrecteurGabarit::AjouteEcart(CEBase& clElement, ePROPRIETE ePropriete, int nActuel, int nAttendu)
{
    CXYString sType;
    if (const int nTexte = nGetIdNomTypeChamp(clElement.nGetTypeElement())) sType = sTexteRessource(nTexte);
    nTableAjoute(TABLE_PROP,
                 sChaineFormatee(u"%s\t%s\t%d\t%d\t%d\t%d\t%s", clElement.sGetNom().sGetChaine(), sType.sGetChaine(),
                                 clElement.nLitProp(PROP_PLAN), static_cast<int>(ePropriete), nActuel, nAttendu,
                                 sFormatePointeur(&clElement).sGetChaine()));
}

void CFCorrecteurGabarit::RemplitEcarts()
{
    nTableVide(TABLE_PROP);
    if (!pGetDoc()) return;
    const CObjetFenetre& clObjet = *pGetDoc()->pGetObjetFenetre();
    const RECT rcFenetre = clObjet.pGetFenetre()->GetRect();
    std::vector<CEBase*> tabSpins, tabSaisies;
    for (int i = 0; CEBase* pcl = clObjet.pGetElement(i); ++i) {
        const RECT rc = pcl->GetRect();
        if (pcl->bTesteEtat(ETAT_CALQUE_4) || !PtInRect(&rcFenetre, {rc.left, rc.top})) continue;
        MesureContenu(*pcl);
        if (pcl->nGetTypeElement() == TYPE_SPIN) tabSpins.push_back(pcl);
        if (bSaisie(*pcl)) tabSaisies.push_back(pcl);
    }
    for (CEBase* pcl : tabSpins) MesureSpin(*pcl);
    for (CEBase* pcl : tabSaisies) MesureBouton(*pcl);
}

// Too small for what it shows.
void CFCorrecteurGabarit::MesureContenu(CEBase& clElement)
{
    constexpr int HAUTEUR_MINI = 19;
    const int nType = clElement.nGetTypeElement();
    const RECT rc = clElement.GetRect();
    if (nType == TYPE_BOUTON && !clElement.sLitProp(PROP_IMAGEFOND).bEstVide()) {
        if (rc.nHauteur() < HAUTEUR_MINI) AjouteEcart(clElement, HAUTEUR, rc.nHauteur(), COTE_BOUTON);
        return;
    }
    SIZE taille{};
    RECT rcVoulu{};
    if ((nType == TYPE_LIBELLE && clElement.sLitProp(PROP_VALEURINITIALE).bEstVide()) ||
        !clElement.bGetTailleAjustee(taille, rcVoulu, true))
        return;
    const bool bHauteur = nType != TYPE_INTERRUPTEUR && nType != TYPE_SELECTEUR;
    const int nManque = taille.cx - rc.nLargeur();
    if (nManque > 0) {
        AjouteEcart(clElement, LARGEUR, rc.nLargeur(), taille.cx);
        if (bSaisie(clElement))
            AjouteEcart(clElement, LARGEUR_SAISIE_INT, rcVoulu.nLargeur(),
                        rcVoulu.nLargeur() + rc.nLargeur() - taille.cx);
    }
    if (bHauteur && rc.nHauteur() < taille.cy) AjouteEcart(clElement, HAUTEUR, rc.nHauteur(), taille.cy);
    if (!clElement.bACadreInterne()) return;
    const RECT rcInterne = clElement.GetRectInterne();
    if (rcInterne.nLargeur() < rcVoulu.nLargeur())
        AjouteEcart(clElement, LARGEUR_INT, rcInterne.nLargeur(), rcVoulu.nLargeur());
    if (bHauteur && rcInterne.nHauteur() < rcVoulu.nHauteur())
        AjouteEcart(clElement, HAUTEUR_INT, rcInterne.nHauteur(), rcVoulu.nHauteur());
}

// A spin button follows the input at its left.
void CFCorrecteurGabarit::MesureSpin(CEBase& clSpin)
{
    constexpr int ECART = 5;
    const RECT rc = clSpin.GetRect();
    PourVoisins(*pGetDoc()->pGetObjetFenetre(), clSpin, {rc.left - ECART, nMilieu(rc)}, [&](CEBase& clSaisie) {
        if (!bSaisie(clSaisie)) return;
        const RECT rcInterne = clSaisie.GetRectInterne();
        if (rc.top != rcInterne.top) AjouteEcart(clSpin, POSITION_Y, rc.top, rcInterne.top);
        if (rc.nHauteur() != rcInterne.nHauteur()) AjouteEcart(clSpin, HAUTEUR, rc.nHauteur(), rcInterne.nHauteur());
        if (rc.left != rcInterne.right) AjouteEcart(clSpin, POSITION_X, rc.left, rcInterne.right);
    });
}

// The small button at its right.
void CFCorrecteurGabarit::MesureBouton(CEBase& clSaisie)
{
    constexpr int ECART = 6, LARGEUR_GRAND = 28, RECOUVREMENT = 2;
    const RECT rc = clSaisie.GetRect(), rcInterne = clSaisie.GetRectInterne();
    PourVoisins(*pGetDoc()->pGetObjetFenetre(), clSaisie, {rc.right + ECART, nMilieu(rc)}, [&](CEBase& clBouton) {
        const RECT rcBouton = clBouton.GetRect();
        if (clBouton.nGetTypeElement() != TYPE_BOUTON || rcBouton.nLargeur() >= LARGEUR_GRAND) return;
        if (rcBouton.nLargeur() > COTE_BOUTON) AjouteEcart(clBouton, LARGEUR, rcBouton.nLargeur(), COTE_BOUTON);
        if (rcBouton.nHauteur() > COTE_BOUTON) AjouteEcart(clBouton, HAUTEUR, rcBouton.nHauteur(), COTE_BOUTON);
        if (rcBouton.top != rcInterne.top) AjouteEcart(clBouton, POSITION_Y, rcBouton.top, rcInterne.top);
        if (rc.nHauteur() > COTE_BOUTON) AjouteEcart(clSaisie, HAUTEUR, rc.nHauteur(), COTE_BOUTON);
        if (rc.right - RECOUVREMENT != rcBouton.left)
            AjouteEcart(clSaisie, LARGEUR, rc.nLargeur(), rcBouton.left - rc.left + RECOUVREMENT);
        if (clSaisie.nLitProp(PROP_ZORDER) < clBouton.nLitProp(PROP_ZORDER)) AjouteEcart(clSaisie, PREMIER_PLAN, 0, 0);
    });
}

// ---- Correcting -----------------------------------------------------------------------------------------------------

bool CFCorrecteurGabarit::bBonDocVue() const
{
    auto* pclCadre = dynamic_cast<CMDIFrameWnd*>(AfxGetMainWnd());
    const CMDIChildWnd* pclActif = pclCadre ? pclCadre->MDIGetActive() : nullptr;
    return pGetVue() && pclActif && pclActif->GetActiveView() == static_cast<const CView*>(pGetVue());
}

CEBase* CFCorrecteurGabarit::pGetElement(int nLigne) const
{
    const auto* pclVoulu = nLigne > 0 && pGetDoc() ? pLitPointeurChampInd(CHAMP, nLigne) : nullptr;
    if (!pclVoulu) return nullptr;
    for (int i = 0; CEBase* pcl = pGetDoc()->pGetObjetFenetre()->pGetElement(i); ++i)
        if (pcl == pclVoulu) return pcl;
    return nullptr;
}

bool CFCorrecteurGabarit::bAffiche()
{
    if (!bBonDocVue()) {
        AfxMessageBox(u"Mauvais Doc/Vue");
        return false;
    }
    CEBase* pclElement = pGetElement(nTableSelection(TABLE_PROP, 1));
    if (!pclElement) return false;
    pGetVue()->AmeneAuPremierPlan(*pclElement);
    SelectionneElement(pGetVue(), *pclElement);
    return true;
}

void CFCorrecteurGabarit::Modifier()
{
    constexpr int CORRIGE = 0x00C800;
    constexpr DWORD PLACE = 1, TAILLE = 2;
    if (!bAffiche()) return;
    const int nLigne = nTableSelection(TABLE_PROP, 1), nAttendu = nLitValeurChampInd(ATTENDU, nLigne);
    CEBase& clElement = *pGetElement(nLigne);
    RECT rc = clElement.GetRect(), rcInterne = clElement.GetRectInterne();
    std::unique_ptr<CFoncUtil> pclFonc;
    switch (nLitValeurChampInd(PROP, nLigne)) {
    case POSITION_X:
        OffsetRect(&rc, nAttendu - rc.left, 0);
        pclFonc = std::make_unique<CChangePosTailleChamp>(clElement, rc, PLACE);
        break;
    case POSITION_Y:
        OffsetRect(&rc, 0, nAttendu - rc.top);
        pclFonc = std::make_unique<CChangePosTailleChamp>(clElement, rc, PLACE);
        break;
    case LARGEUR:
        rc.right = rc.left + nAttendu;
        pclFonc = std::make_unique<CChangePosTailleChamp>(clElement, rc, TAILLE);
        break;
    case HAUTEUR:
        rc.bottom = rc.top + nAttendu;
        pclFonc = std::make_unique<CChangePosTailleChamp>(clElement, rc, TAILLE);
        break;
    case LARGEUR_INT:
        rcInterne.right = rcInterne.left + nAttendu;
        pclFonc = std::make_unique<CChangeTailleInterneBase>(clElement, rcInterne);
        break;
    case HAUTEUR_INT:
        rcInterne.bottom = rcInterne.top + nAttendu;
        pclFonc = std::make_unique<CChangeTailleInterneBase>(clElement, rcInterne);
        break;
    case LARGEUR_SAISIE_INT:
        rcInterne.left = rcInterne.right - nAttendu;
        pclFonc = std::make_unique<CChangeTailleInterneBase>(clElement, rcInterne);
        break;
    case PREMIER_PLAN:
        pclFonc = std::make_unique<CFoncZOrder>(CListeElementsBase{&clElement}, ORDRE_DEVANT);
        break;
    }
    if (pclFonc && pGetDoc()->bExecuteFoncUtil(std::move(pclFonc), pGetVue()) == eEXECUTION::FAIT)
        EcritPropChampInd(TABLE_PROP, nLigne, PROP_COULEURFOND, CORRIGE);
}

void CFCorrecteurGabarit::Adapter()
{
    if (!bAffiche()) return;
    if (const CListeElementsBase tab = tabGetSelection(pGetVue()); tab.size() == 1)
        pGetVue()->AdapteTailleChamp(*pGetElement(nTableSelection(TABLE_PROP, 1)));
}
