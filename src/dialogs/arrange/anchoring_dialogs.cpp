/*
 * Lets the user anchor controls by a picture of a usual way, by detailed sides and rates, or by a
 * way that suits a control following its content. What the elements have and what is chosen are
 * kept as two states of the same type, and a change is whatever differs between them. In modal use
 * the choice waits for validation; the modeless description applies each change at once to the
 * current selection. Every choice passes through the same display steps, which press the matching
 * picture, write its description and mark conflicts with neighbours. A description can also work
 * without elements, on bits and rates given by its caller.
 */
#include "dialogs/arrange/anchoring_dialogs.h"

#include "autres/commun_editeur/documents/document_template.h"
#include "autres/commun_editeur/undo/macro_group.h"
#include "autres/commun_editeur/undo/single_step.h"
#include "base/files/paths.h"
#include "base/host/host_services.h"
#include "base/text/text_helpers.h"
#include "dialogs/runtime/list_rows_and_questions.h"
#include "editing/layers/window_handle_layer.h"
#include "elements/base/element.h"
#include "elements/names/name_scope.h"
#include "features/arrange/anchoring_feature.h"
#include "modifications/properties/control_property_change.h"
#include "module/services/module_state.h"
#include "module/services/module_steps.h"
#include "module/services/window_kinds.h"
#include "platform/live/interface/property_ids.h"
#include "view/document/window_document.h"
#include "view/editview/window_view.h"

#include <algorithm>
#include <cmath>
#include <optional>
#include <utility>

namespace {
using CTaux = CFAncrage::CTaux;

struct stCOTE
{
    int nBit, nPropriete;
    const char16_t *pszCase, *pszTaux;
};
// The order is that of CTaux and of the arrays in stCHOIX: right, down, width, height. The loops
// use one index for all of them, so a row can't move alone.
constexpr stCOTE s_tabCotes[] = {{ANCRAGE_DROITE, PROP_TAUXANCRAGEDROITE, u"INT_ANCRAGE_1", u"TAUXDROITE"},
                                 {ANCRAGE_BAS, PROP_TAUXANCRAGEBAS, u"INT_ANCRAGE_2", u"TAUXBAS"},
                                 {ANCRAGE_LARGEUR, PROP_TAUXANCRAGELARGEUR, u"INT_ANCRAGE_3", u"TAUXLARGEUR"},
                                 {ANCRAGE_HAUTEUR, PROP_TAUXANCRAGEHAUTEUR, u"INT_ANCRAGE_4", u"TAUXHAUTEUR"}};
constexpr int NB_COTES = std::size(s_tabCotes);

// The usual ways. Rate -1 is any; -2 and -3 share the growth among several controls.
struct stUSUEL
{
    UINT nLibelle, nDescription;
    int nBits;
    CTaux tabTaux;

    // The smallest rate is below -1 as soon as one side shares the growth.
    bool bPartage() const { return std::ranges::min(tabTaux) < -1; }
};
// A row's position gives both its control and its picture: the first row is IMAGE1 and picture 1,
// and the action IMG1 chooses it. Rows can't be reordered without changing those too. Rates are in
// tenths of a percent, so 1000 is 100 % and 500 is half.
constexpr stUSUEL s_tabUsuels[] = {{2693, 6659, 0, {-1, -1, -1, -1}},     {2713, 6660, 8, {-1, -1, 1000, -1}},
                                   {2715, 6661, 4, {1000, -1, -1, -1}},   {7587, 7594, 4, {500, -1, -1, -1}},
                                   {2714, 6656, 2, {-1, -1, -1, 1000}},   {2717, 6657, 10, {-1, -1, 1000, 1000}},
                                   {2720, 6658, 6, {1000, -1, -1, 1000}}, {7588, 7595, 3, {-1, -3, -1, -2}},
                                   {2716, 6662, 1, {-1, 1000, -1, -1}},   {2719, 6663, 9, {-1, 1000, 1000, -1}},
                                   {2718, 6664, 5, {1000, 1000, -1, -1}}, {7589, 7596, 5, {500, 1000, -1, -1}},
                                   {7590, 7597, 1, {-1, 500, -1, -1}},    {7591, 7600, 12, {-3, -1, -2, -1}},
                                   {7592, 7598, 5, {1000, 500, -1, -1}},  {7593, 7599, 5, {500, 500, -1, -1}}};
// These two stand outside the table and have bits of -1. Callers test for that before they derive
// a position from the address of a row.
constexpr stUSUEL MULTIPLE{6759, 6680, -1, {}}, PERSONNALISE{7611, 7612, -1, {}};

constexpr int CONTENU_HAUTEUR = 1, CONTENU_LARGEUR = 2;
constexpr const char16_t *COMBO_CONTENU = u"COMBO_TYPEANCRAGE", *VOLET = u"VoletSelAncrage", *DETAIL = u"GR_DETAIL",
                         *CONFLIT = u"BTN_CONFLIT", *CONSEIL = u"BTN_CONSEIL";

// The few ways that are left to a control that follows its content: what is chosen, and its picture.
struct stAUCONTENU
{
    const char16_t* pszImage;
    UINT nLibelle;
    int nContenu, nBits;
    CTaux tabTaux;
    int nImage;
};
constexpr stAUCONTENU s_tabAuContenu[] = {{u"Image1_H", 42711, CONTENU_HAUTEUR, 2, {-1, -1, -1, 1000}, 5},
                                          {u"Image2_H", 42712, CONTENU_HAUTEUR, 10, {-1, -1, 1000, 1000}, 6},
                                          {u"Image3_H", 42713, CONTENU_HAUTEUR, 6, {1000, -1, -1, 1000}, 7},
                                          {u"Image1_V", 42715, CONTENU_LARGEUR, 8, {-1, -1, 1000, -1}, 2},
                                          {u"Image5_V", 42716, CONTENU_LARGEUR, 10, {-1, -1, 1000, 1000}, 6},
                                          {u"Image9_V", 42717, CONTENU_LARGEUR, 9, {-1, 1000, 1000, -1}, 10}};
// Planes of the choices: without content, with it, and those for its height or its width alone.
enum ePLAN
{
    PLAN_SANSCONTENU = 1,
    PLAN_TOUS = 3,
    PLAN_HAUTEUR,
    PLAN_LARGEUR
};

bool bTauxCompatibles(const CTaux& tabUsuels, const CTaux& tabTaux)
{
    // A rate of -1 in the row accepts anything, but not the other way round: a row that asks for
    // 1000 refuses a mixed rate of -1.
    return std::ranges::equal(tabUsuels, tabTaux, [](int a, int b) { return a == -1 || a == b; });
}

const stUSUEL& stChercheAncrage(int nBits, const CTaux& tabTaux)
{
    // The first row that fits wins. Bits 4 with a right rate of 500 skip the row that asks for
    // 1000 and reach the next one; with 250 no row fits and the result is PERSONNALISE. Bits of -1
    // give MULTIPLE.
    const auto* pst = std::ranges::find_if(
        s_tabUsuels, [&](const stUSUEL& st) { return st.nBits == nBits && bTauxCompatibles(st.tabTaux, tabTaux); });
    return pst != std::end(s_tabUsuels) ? *pst : nBits < 0 ? MULTIPLE : PERSONNALISE;
}

CXYString sNomChoix(const stUSUEL& st)
{
    CXYString sNom;
    // The number comes from the address, so st must be a row of s_tabUsuels itself, not a copy and
    // not one of the two special values.
    sNom.nFormate(u"IMAGE%d", static_cast<int>(&st - s_tabUsuels) + 1);
    return sNom;
}

// What several elements say: the same, or -1.
void Combine(std::optional<int>& nCommun, int nValeur) { nCommun = !nCommun || *nCommun == nValeur ? nValeur : -1; }

// In the upper right corner of another control.
void PoseSur(const char16_t* pszBouton, const CXYString& sChamp)
{
    constexpr int BORD = 1;
    // A button 16 wide over a control at 100 that is 50 wide goes to 100 + 50 - 16 - 1 = 133.
    EcritPropChamp(pszBouton, PROP_XVIVANT,
                   nLitPropEntierChamp(sChamp, PROP_XVIVANT) + nLitPropEntierChamp(sChamp, PROP_LARGEURVIVANTE) -
                       nLitPropEntierChamp(pszBouton, PROP_LARGEURVIVANTE) - BORD);
    EcritPropChamp(pszBouton, PROP_YVIVANT, nLitPropEntierChamp(sChamp, PROP_YVIVANT) + BORD);
}

const stUSUEL& stChercheAncrage(const stANCRAGE& st)
{
    return stChercheAncrage(st.nBits, {st.nTauxDroite, st.nTauxBas, st.nTauxLargeur, st.nTauxHauteur});
}

int nNouvelleSuite()
{
    static int s_nSuite = 0;
    return ++s_nSuite;
}

std::unique_ptr<CFAncrage> s_pclSuiveuse; // stays when its window has closed, until the next one

// Destroys the modeless description at this step of the module instead of leaving it to the
// destruction of static objects.
const CEtapeModule s_clFin(eETAPEMODULE::FinPanneaux, [](CEditFenetre&) {
    s_pclSuiveuse.reset();
    return true;
});
} // namespace

UINT nGetLibelleAncrage(const CEBase& clElement)
{
    const stANCRAGE st = stANCRAGE::stLit(clElement);
    return stChercheAncrage(st.nBits, {st.nTauxDroite, st.nTauxBas, st.nTauxLargeur, st.nTauxHauteur}).nLibelle;
}

stDESCANCRAGE stDecritAncrage(int nBits, const CTaux& tabTaux, int nAuContenu)
{
    constexpr int IMAGE_PERSONNALISE = 19;
    // What the other direction does: nothing, stretches, moves, or something else.
    constexpr stDESCANCRAGE EN_HAUTEUR[] = {
        {25, 42711, 42732}, {26, 42712, 42737}, {27, 42713, 42736}, {IMAGE_PERSONNALISE, 42714, 7612}};
    constexpr stDESCANCRAGE EN_LARGEUR[] = {
        {29, 42715, 42733}, {30, 42716, 42734}, {31, 42717, 42735}, {IMAGE_PERSONNALISE, 42718, 7612}};
    const stUSUEL& st = stChercheAncrage(nBits, tabTaux);
    // Without a content to follow, the picture is the position in the table plus one. The bits are
    // tested first because the special values have no position there.
    if (nAuContenu != CONTENU_HAUTEUR && nAuContenu != CONTENU_LARGEUR)
        return {st.nBits < 0 ? IMAGE_PERSONNALISE : static_cast<int>(&st - s_tabUsuels) + 1, st.nLibelle,
                st.nDescription};
    const bool bHauteur = nAuContenu == CONTENU_HAUTEUR,
               bEntier = st.nBits >= 0 && !std::ranges::count(st.tabTaux, 500);
    // The direction of the content is taken out, and what remains selects the line. Following the
    // height with bits 10 leaves 8, the width, at index 1 of tabAutres and so the second line.
    // Anything else, a half rate or an unusual anchoring gives index 3, the last line.
    const int nAutres = nBits & ~(bHauteur ? ANCRAGE_HAUTEUR : ANCRAGE_LARGEUR);
    const int tabAutres[] = {0, bHauteur ? ANCRAGE_LARGEUR : ANCRAGE_HAUTEUR, bHauteur ? ANCRAGE_DROITE : ANCRAGE_BAS};
    return (bHauteur ? EN_HAUTEUR
                     : EN_LARGEUR)[(bEntier ? std::ranges::find(tabAutres, nAutres) : std::end(tabAutres)) - tabAutres];
}

int CFAncrage::stCHOIX::nGetBits() const
{
    int nBits = 0;
    for (int i = 0; i < NB_COTES; ++i) {
        // A single side on which the elements differ makes the whole anchoring undecided, which
        // the callers see as -1.
        if (tabCotes[i] < 0) return -1;
        if (tabCotes[i]) nBits |= s_tabCotes[i].nBit;
    }
    return nBits;
}

// ---- Beginning and end ----------------------------------------------------------------------------------------------

CFAncrage::CFAncrage(CDocFenetre& clDoc, const CElementSelectionArrayEx& tabSelection, HWND hParent)
    : CKXDialogPilot(u"SelAncrage75", hParent), m_pclDoc(&clDoc)
{
    m_tabDecrits.Copy(tabSelection);
}

CFAncrage::CFAncrage(int nBits, const CTaux& tabTaux, HWND hParent, const CXYString& sFenetre)
    : CKXDialogPilot(sFenetre, hParent), m_pclDoc(nullptr), m_bSansElements(true)
{
    // Negative bits skip the loop and leave the sides undecided by the caller as they were
    // constructed. A rate is taken over only for a side that is anchored.
    for (int i = 0; i < NB_COTES && nBits >= 0; ++i) {
        m_stElements.tabCotes[i] = (nBits & s_tabCotes[i].nBit) != 0;
        if (m_stElements.tabCotes[i]) m_stElements.tabTaux[i] = tabTaux[i];
    }
    // Both states start out equal, so that Valide can tell whether the user changed anything.
    m_stChoix = m_stElements;
}

void CFAncrage::FixeAncrageAuContenu(int nAuContenu, bool bSansLargeur)
{
    // Written to both states, because this is a starting value and not a change.
    m_stChoix.nContenu = m_stElements.nContenu = nAuContenu;
    // A control that already follows its width keeps that line available, whatever the caller
    // says.
    m_bSansLargeur = bSansLargeur && nAuContenu != CONTENU_LARGEUR;
}

void CFAncrage::FixeElementExamine(CEBase& clElement) { m_clConflits.bCalcule(&clElement); }

void CFAncrage::GetChangement(int& nBits, int& nMasque) const
{
    // The mask holds the sides with a decision and nBits those that are anchored. With right at 1,
    // down at 0 and the others at -1, the mask is right and down, and the bits are right alone.
    nBits = nMasque = 0;
    for (int i = 0; i < NB_COTES; ++i) {
        if (m_stChoix.tabCotes[i] >= 0) nMasque |= s_tabCotes[i].nBit;
        if (m_stChoix.tabCotes[i] > 0) nBits |= s_tabCotes[i].nBit;
    }
}

void CFAncrage::OuvreSuiveuse(CDocFenetre& clDoc, const CElementSelectionArrayEx& tabSelection, HWND hParent)
{
    // Emptied first, so that the former description is gone before the new one is built; the
    // assignment alone would build the new one while the old still exists.
    s_pclSuiveuse.reset();
    s_pclSuiveuse = std::make_unique<CFAncrage>(clDoc, tabSelection, hParent);
    // Registered with the document template only if it opened and has a window. nFinDialogue takes
    // the registration back.
    if (s_pclSuiveuse->nOuvreNonModal() == 0 && s_pclSuiveuse->m_hWnd)
        FixeDescriptionNonModale(clDoc.GetDocTemplate(), s_pclSuiveuse.get());
}

CKXDialog::tACTIONS CFAncrage::pGetTableActions()
{
    static const CActions s_cl(CKXDialogPilot::pGetTableActions(),
                               {{u"MODIFDETAIL", &CFAncrage::OnModifDetail},
                                {u"CONFLIT", &CFAncrage::ProposeAncrageOptimal},
                                {u"DETAIL", &CFAncrage::BasculeDetail},
                                {u"RAFRAICHIR", &CFAncrage::Rafraichit},
                                {u"OnChangeAncrageAuContenu", &CFAncrage::OnChangeAncrageAuContenu}});
    return s_cl;
}

void CFAncrage::nInitDialogue()
{
    m_hFenetre = pHandleFenetre();
    m_nSuite = nNouvelleSuite();
    for (const stUSUEL& st : s_tabUsuels) {
        EcritPropChamp(sNomChoix(st), PROP_BULLE, sTexteRessource(st.nLibelle));
        EcritPropChamp(sNomChoix(st), PROP_IMAGE,
                       sImageElement(IMAGES_ANCRAGE, static_cast<int>(&st - s_tabUsuels) + 1));
    }
    for (const stAUCONTENU& st : s_tabAuContenu) {
        EcritPropChamp(st.pszImage, PROP_LIBELLE, sTexteRessource(st.nLibelle));
        EcritPropChamp(st.pszImage, PROP_IMAGE, sImageElement(IMAGES_ANCRAGE, st.nImage));
    }
    // The three lines stand for nContenu 0, 1 and 2, which is why the other methods add or
    // subtract one around this list.
    nListeVide(COMBO_CONTENU);
    for (const UINT nTexte : {2693, 42564, 42565}) AjouteElementListeRes(COMBO_CONTENU, nTexte);
    AfficheMasqueChamp(u"BTN_ANNULE", m_bModal);
    // Without elements the constructor has already set both states; otherwise they come from the
    // selection now.
    m_bSansElements ? Affiche(m_stChoix.nContenu >= 0) : LitElements();
    m_bSuspendu = false;
    CKXDialogPilot::nInitDialogue();
    if (m_bModal && m_stChoix.nContenu <= 0) { // the arrow keys go on from there
        const stUSUEL& st = stChercheAncrage(m_stChoix.nGetBits(), m_stChoix.tabTaux);
        // An anchoring that isn't in the table has no picture of its own, so the focus goes to the
        // first one.
        nChampDonneFocus(sNomChoix(st.nBits < 0 ? s_tabUsuels[0] : st));
    }
    if (!m_bSurConflit) return;
    // When the dialog is opened because of a conflict, a proposal that is a usual way is chosen
    // straight away; otherwise the user gets the message. The flag is cleared only afterwards,
    // since the message depends on it.
    if (stANCRAGE st; bConflit() && m_clConflits.bPropose(st) && stChercheAncrage(st).nBits >= 0)
        Choisit(st.nBits, {st.nTauxDroite, st.nTauxBas, st.nTauxLargeur, st.nTauxHauteur});
    else
        ProposeAncrageOptimal();
    m_bSurConflit = false;
}

void CFAncrage::Valide()
{
    // Without a change the dialog ends as if cancelled, so the caller has nothing to apply.
    if (m_stChoix == m_stElements)
        Annule();
    else
        CKXDialogPilot::Valide();
}

void CFAncrage::nFinDialogue()
{
    m_bSuspendu = true;
    // Removes this dialog from each template that still refers to it, so that none keeps a pointer
    // to a description that has ended. Another description registered there is left alone.
    for (const stGENREFENETRE& st : g_tabGenreFenetre)
        if (const CDocTemplate* pclModele = pGetDocTemplateParType(st.nType); pGetDescription(pclModele) == this)
            FixeDescriptionNonModale(pclModele, nullptr);
    CKXDialogPilot::nFinDialogue();
}

// ---- What the elements have -----------------------------------------------------------------------------------------

void CFAncrage::DetacheDocument()
{
    m_pclDoc = nullptr;
    m_tabDecrits.RemoveAll();
}

// Of the view in which the user works now: nothing that it kept may be there any more.
void CFAncrage::SuitSelection()
{
    auto* pclVue = DYNAMIC_DOWNCAST(CVueFenetre, pGetVueActive());
    // The selection is followed only in a view that allows changes and isn't in an internal
    // selection. Otherwise document and elements are both empty, and Change then applies nothing.
    const bool bPermis = pclVue && pclVue->bSelectionModifiable() && !pclVue->bSelectionInterne();
    m_pclDoc = bPermis ? pclVue->pGetDocFenetre() : nullptr;
    m_tabDecrits.RemoveAll();
    if (bPermis) m_tabDecrits.Copy(pclVue->pGetCalquePoignee()->GetSelection());
}

void CFAncrage::Rafraichit()
{
    if (m_bModal) return;
    m_bRafraichissement = false;
    m_tabAttente.RemoveAll();
    // Changes made from here on carry another number than those made for the former selection.
    m_nSuite = nNouvelleSuite();
    SuitSelection();
    LitElements();
}

void CFAncrage::LitElements()
{
    std::optional<int> tabCotes[NB_COTES], tabTaux[NB_COTES], nContenu;
    m_bAutresAncres = false;
    for (const CEBase* pcl : tabGetElements(m_tabDecrits)) {
        const int nBits = pcl->nLitProp(PROP_AUTOEXTENSION);
        for (int i = 0; i < NB_COTES; ++i) {
            const bool bAncre = nBits & s_tabCotes[i].nBit;
            Combine(tabCotes[i], bAncre);
            // Rates are compared among the controls anchored on that side only. With right rates
            // of 1000 and 500 and a third control not anchored there, both side and rate become
            // -1; with 1000 twice, the side is -1 but the rate stays 1000.
            if (bAncre) Combine(tabTaux[i], pcl->nLitProp(s_tabCotes[i].nPropriete));
        }
        if (pcl->bProprieteExiste(PROP_ANCRAGEAUCONTENU))
            Combine(nContenu, pcl->nLitProp(PROP_ANCRAGEAUCONTENU));
        else
            m_bAutresAncres |= pcl->bProprieteExiste(PROP_AUTOEXTENSION);
    }
    for (int i = 0; i < NB_COTES; ++i) {
        // With nothing selected no value was ever combined, and all becomes -1.
        m_stElements.tabCotes[i] = tabCotes[i].value_or(-1);
        m_stElements.tabTaux[i] = tabTaux[i].value_or(-1);
    }
    m_stElements.nContenu = nContenu.value_or(-1);
    m_stChoix = m_stElements;
    m_clConflits.Vide();
    // Conflicts are examined for one control alone and in modal use; in other cases the
    // examination stays empty and bConflit returns false.
    if (m_bModal && m_tabDecrits.GetSize() == 1) m_clConflits.bCalcule(m_tabDecrits[0]);
    // Following the width is withheld when every control that could follow its content is of type
    // TYPE_HTML, unless they all follow their width already.
    m_bSansLargeur =
        nContenu != CONTENU_LARGEUR && std::ranges::all_of(tabGetElements(m_tabDecrits), [](const CEBase* pcl) {
            return pcl->nGetTypeElement() == TYPE_HTML || !pcl->bProprieteExiste(PROP_ANCRAGEAUCONTENU);
        });
    Affiche(nContenu.has_value());
}

void CFAncrage::Affiche(bool bAvecContenu)
{
    m_bAvecContenu = bAvecContenu;
    ActiveDesactiveChamp(u"GR_CHAMP", m_bSansElements || !m_tabDecrits.IsEmpty());
    constexpr int PARTAGE_GRISE = 18; // of the vertical one; the horizontal one's stands before it
    // Sharing the growth needs at least two controls. With fewer, the two shared ways are disabled
    // and show pictures 17 and 18 instead of their own.
    const bool bPlusieurs = m_tabDecrits.GetSize() > 1;
    for (int i = 0; const stUSUEL& st : s_tabUsuels) {
        ++i;
        if (!st.bPartage()) continue;
        const int nGrisee = st.nBits & ANCRAGE_BAS ? PARTAGE_GRISE : PARTAGE_GRISE - 1;
        EcritPropChamp(sNomChoix(st), PROP_IMAGE, sImageElement(IMAGES_ANCRAGE, bPlusieurs ? i : nGrisee));
        ActiveDesactiveChamp(sNomChoix(st), bPlusieurs);
    }
    AfficheMasqueChamp(COMBO_CONTENU, bAvecContenu);
    ActiveDesactiveChampInd(COMBO_CONTENU, CONTENU_LARGEUR + 1, !m_bSansLargeur);
    nListeDeselectionne(COMBO_CONTENU);
    if (m_stChoix.nContenu >= 0) nListeSelectionne(COMBO_CONTENU, m_stChoix.nContenu + 1);
    AfficheDetail();
    AfficheChoix();
}

// ---- What the user chooses ------------------------------------------------------------------------------------------

bool CFAncrage::bTraiteActionSpecifique(const char16_t* pszAction)
{
    int nNumero;
    // The number at the end of the action is the position counted from 1: IMG7 chooses the seventh
    // row. A number outside the table chooses nothing, yet the action still counts as handled.
    if (!bCommenceParSansCasse(u"IMG", pszAction) || nExtraitNumeroFinal(pszAction, &nNumero) < 0) return false;
    if (nNumero >= 1 && nNumero <= std::ssize(s_tabUsuels))
        Choisit(s_tabUsuels[nNumero - 1].nBits, s_tabUsuels[nNumero - 1].tabTaux);
    return true;
}

void CFAncrage::Choisit(int nBits, const CTaux& tabTaux)
{
    for (int i = 0; i < NB_COTES; ++i) {
        m_stChoix.tabCotes[i] = (nBits & s_tabCotes[i].nBit) != 0;
        // Sides that aren't anchored lose their rate, so that a leftover number can't make two
        // equal choices look different.
        m_stChoix.tabTaux[i] = m_stChoix.tabCotes[i] ? tabTaux[i] : -1;
    }
    AfficheDetail();
    Change();
}

void CFAncrage::OnModifDetail()
{
    constexpr double POURCENT_MAX = 1000;
    for (int i = 0; i < NB_COTES; ++i) {
        const stCOTE& st = s_tabCotes[i];
        const int nAvant = std::exchange(m_stChoix.tabCotes[i], std::clamp(nLitValeurChamp(st.pszCase), -1, 1));
        // Erased before the rate is read below; otherwise the old rate would tick the side again
        // that the user has just cleared.
        if (!m_stChoix.tabCotes[i] && nAvant) EcritValeurChamp(st.pszTaux, u"");
        const bool bTaux = !sLitValeurChamp(st.pszTaux).bEstVide();
        if (bTaux && !m_stChoix.tabCotes[i]) { // a rate that is typed decides on its side
            m_stChoix.tabCotes[i] = 1;
            EcritValeurChamp(st.pszCase, u"1");
        }
        const double dPourcent = std::clamp(pLitValeurChampReel(st.pszTaux), 0.0, POURCENT_MAX);
        // A typed 33.5 becomes 335, and anything above 1000 % is held at 10000. An empty field
        // gives -1.
        m_stChoix.tabTaux[i] = bTaux ? static_cast<int>(std::lround(dPourcent * 10)) : -1;
        // Controls that weren't anchored on that side have no rate yet.
        if (!bTaux && m_stChoix.tabCotes[i] == 1 && m_stElements.tabCotes[i] != 1) m_stChoix.tabTaux[i] = 1000;
    }
    Change();
}

// What follows its content stretches that way, and doesn't move. An anchoring for which there is no usual way of that
// kind stays as it is.
void CFAncrage::OnChangeAncrageAuContenu()
{
    m_stChoix.nContenu = std::max(nListeSelectionN(COMBO_CONTENU, 1) - 1, -1);
    const int nAvant = m_stChoix.nGetBits();
    if (nAvant < 0 || m_stChoix.nContenu <= 0) return Change();
    CTaux tabTaux = m_stChoix.tabTaux;
    // Gives the side that is about to be added a full rate. Sides that end up without an anchor
    // get one too, but Choisit discards it.
    std::ranges::replace(tabTaux, -1, 1000);
    // With height to follow, bits 1 lose the downward move and gain the stretch, which gives 2, a
    // usual way. With 500 as the width rate, bits 10 fit no row, and the sides stay as they are.
    const int nBits = m_stChoix.nContenu == CONTENU_HAUTEUR ? (nAvant & ~ANCRAGE_BAS) | ANCRAGE_HAUTEUR
                                                            : (nAvant & ~ANCRAGE_DROITE) | ANCRAGE_LARGEUR;
    if (stChercheAncrage(nBits, tabTaux).nBits < 0) return Change();
    Choisit(nBits, tabTaux);
}

// Of what is chosen now. The examination then keeps the controls that are in the way.
bool CFAncrage::bConflit()
{
    const int nBits = m_stChoix.nGetBits();
    // Unknown and shared rates are tried as a full 1000, since the test needs a number for each
    // side.
    const auto nTaux = [&](int i) { return m_stChoix.tabTaux[i] < 0 ? 1000 : m_stChoix.tabTaux[i]; };
    return m_clConflits.pGetElement() && nBits >= 0 &&
           m_clConflits.bEssaie({nBits, nTaux(0), nTaux(1), nTaux(2), nTaux(3)});
}

void CFAncrage::ProposeAncrageOptimal()
{
    constexpr UINT AVEC_CONSEIL = 11188, SANS_CONSEIL = 11189, CONSEIL_SURCONFLIT = 11323;
    constexpr int NOMMES_MAX = 4;
    // Called for its effect, not its result: it brings the list of conflicting controls up to date
    // with the present choice.
    bConflit();
    const CElementSelectionArrayEx& tabConflits = m_clConflits.tabGetConflits();
    CXYString sNoms;
    // One turn more than the names allowed, for the dots: six conflicts give four names and then
    // "...".
    for (int i = 0; i < std::min(tabConflits.GetSize(), NOMMES_MAX + 1); ++i)
        sNoms.nAjouteFormate(u"\r\n - %s", i < NOMMES_MAX ? sNomPropre(*tabConflits[i]).sGetChaine() : u"...");
    stANCRAGE st;
    const bool bConseil = m_clConflits.bPropose(st);
    const UINT nTexte = !bConseil ? SANS_CONSEIL : m_bSurConflit ? CONSEIL_SURCONFLIT : AVEC_CONSEIL;
    // IDYES can only come from the question with two buttons, which is asked only when bPropose
    // has filled st.
    if (nMessageHote(m_hFenetre, nTexte, bConseil ? MB_YESNO : MB_OK, pGetApplicationHote()->sGetNomProduit(), sNoms) ==
        IDYES)
        Choisit(st.nBits, {st.nTauxDroite, st.nTauxBas, st.nTauxLargeur, st.nTauxHauteur});
}

// The window grows by what it shows more.
void CFAncrage::MontreDetail(bool bMontre)
{
    m_bDetail = bMontre;
    // Shown before and hidden after the measurement, so that the height is read while the group is
    // visible in both cases. A group 120 high changes the window by 146.
    if (bMontre) AfficheChamp(DETAIL);
    constexpr int INTERVALLE = 26; // around it
    const int nHauteur = nLitPropEntierChamp(DETAIL, PROP_HAUTEURVIVANTE) + INTERVALLE;
    EcritPropChamp(MAFENETRE, PROP_HAUTEURVIVANTE,
                   nLitPropEntierChamp(MAFENETRE, PROP_HAUTEURVIVANTE) + (bMontre ? nHauteur : -nHauteur));
    if (!bMontre) MasqueChamp(DETAIL);
    EcritPropChamp(u"BTN_DETAIL", PROP_IMAGE, bMontre ? u"chevron-up" : u"chevron-down");
}

void CFAncrage::Change()
{
    AfficheChoix();
    if (m_bModal || m_stChoix == m_stElements) return;
    // The selection may have moved since the last reading, so it is taken anew from the active
    // view before anything is applied.
    SuitSelection();
    // The new state becomes the reference only once it has been carried out. After a failure the
    // difference remains, and the next change tries to apply it again.
    if (m_pclDoc && !m_tabDecrits.IsEmpty() && Applique(*m_pclDoc, nullptr) == eEXECUTION::FAIT)
        m_stElements = m_stChoix;
}

void CFAncrage::AfficheDetail() const
{
    constexpr int INDETERMINE = 2;
    for (int i = 0; i < NB_COTES; ++i) {
        const stCOTE& st = s_tabCotes[i];
        const int nCote = m_stChoix.tabCotes[i];
        // The box must accept a third state before it is given the undecided value.
        EcritPropChamp(st.pszCase, PROP_TROISETAT, nCote < 0);
        EcritValeurChamp(st.pszCase, sValeurCaseTroisEtats(nCote < 0 ? INDETERMINE : nCote));
        if (m_stChoix.tabTaux[i] < 0)
            EcritValeurChamp(st.pszTaux, u"");
        else
            EcritValeurChampReel(st.pszTaux, m_stChoix.tabTaux[i] / 10.0);
    }
}

void CFAncrage::AfficheChoix()
{
    constexpr UINT SANS_SELECTION = 10514;
    const int nBits = m_stChoix.nGetBits();
    const stUSUEL& stChoisi = stChercheAncrage(nBits, m_stChoix.tabTaux);
    // Compared by address, so at most one picture is pressed, and none when the choice is MULTIPLE
    // or PERSONNALISE.
    for (const stUSUEL& st : s_tabUsuels) EcritPropChamp(sNomChoix(st), PROP_ENFONCE, &st == &stChoisi);
    const bool bPersonne = !m_bSansElements && m_tabDecrits.IsEmpty();
    EcritValeurChamp(
        u"DESC",
        sTexteRessource(bPersonne ? SANS_SELECTION
                                  : stDecritAncrage(nBits, m_stChoix.tabTaux, m_stChoix.nContenu).nIdDescription));
    // An anchoring without a picture can only be seen in the detail, which is therefore opened. It
    // isn't closed again when a usual way is chosen later.
    if (&stChoisi == &PERSONNALISE && !m_bDetail) MontreDetail(true);
    // Sets the plane first, because AfficheConflit reads it to decide whether its marks can be
    // shown.
    MajAffichageContenu(nBits);
    AfficheConflit(stChoisi.nBits < 0 ? CXYString(u"DESC") : sNomChoix(stChoisi));
}

void CFAncrage::MajAffichageContenu(int nBits)
{
    const int nContenu = m_stChoix.nContenu;
    // The reduced choices for height or width appear only when no other anchorable control is
    // selected and a direction is chosen; in a mixed selection PLAN_TOUS keeps the usual ways too.
    const bool bSeulement = !m_bAutresAncres && nContenu > 0;
    EcritPlanChamp(VOLET, !m_bAvecContenu ? PLAN_SANSCONTENU
                          : !bSeulement   ? PLAN_TOUS
                                          : (nContenu == CONTENU_HAUTEUR ? PLAN_HAUTEUR : PLAN_LARGEUR));
    for (const stAUCONTENU& st : s_tabAuContenu)
        EcritPropChamp(st.pszImage, PROP_ENFONCE,
                       st.nContenu == nContenu && st.nBits == nBits && bTauxCompatibles(st.tabTaux, m_stChoix.tabTaux));
}

// The choice that runs into other controls is marked, and the one that wouldn't.
void CFAncrage::AfficheConflit(const CXYString& sChoisi)
{
    const int nPlan = nPlanChamp(VOLET);
    // The planes for height or width alone don't show the usual pictures on which the marks are
    // placed.
    const bool bMontre = (nPlan == PLAN_SANSCONTENU || nPlan == PLAN_TOUS) && bConflit();
    if (bMontre) PoseSur(CONFLIT, sChoisi);
    AfficheMasqueChamp(CONFLIT, bMontre);
    stANCRAGE st;
    // PERSONNALISE stands for no advice here. A proposal that matches no usual way also has bits
    // of -1, so either case hides the mark.
    const stUSUEL& stConseil = bMontre && m_clConflits.bPropose(st) ? stChercheAncrage(st) : PERSONNALISE;
    if (stConseil.nBits >= 0) PoseSur(CONSEIL, sNomChoix(stConseil));
    AfficheMasqueChamp(CONSEIL, stConseil.nBits >= 0);
}

// Sides about which the user said nothing stay as each control has them.
eEXECUTION CFAncrage::Applique(CDocFenetre& clDoc, CView* pclVue)
{
    CListeElementsBase tabElements = tabGetElements(m_tabDecrits);
    CListeFoncs tabFoncs;
    // Anchoring and content are compared separately, so each yields a modification only if it has
    // changed.
    if (m_stChoix.tabCotes != m_stElements.tabCotes || m_stChoix.tabTaux != m_stElements.tabTaux) {
        int nBits, nMasque;
        GetChangement(nBits, nMasque);
        const CTaux& tab = m_stChoix.tabTaux;
        auto pclFonc =
            std::make_unique<CFoncAncrage>(tabElements, nBits, nMasque, stTAUXANCRAGE{tab[0], tab[1], tab[2], tab[3]});
        // In modeless use several changes may follow one another on the same selection; they all
        // carry the number given at the last opening or refresh.
        if (!m_bModal) pclFonc->FixeSuite(m_nSuite);
        tabFoncs.push_back(std::move(pclFonc));
    }
    // An undecided content is never written to the controls.
    if (m_stChoix.nContenu != m_stElements.nContenu && m_stChoix.nContenu >= 0)
        tabFoncs.push_back(pCreeModifPropChampMulti(tabElements, PROP_ANCRAGEAUCONTENU, CAny(m_stChoix.nContenu), 0));
    std::optional<CGroupeDeMacro> clMacro;
    // Two modifications need a macro around them to form one step. As a local variable it stays
    // open until eExecuteEnUnPas has returned.
    if (tabFoncs.size() > 1) clMacro.emplace(clDoc, u"Ancrage");
    return eExecuteEnUnPas(clDoc, pclVue, std::move(tabFoncs), u"Ancrage");
}
