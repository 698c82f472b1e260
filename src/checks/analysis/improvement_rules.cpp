/*
 * Keeps a fixed table of rules about what could be improved in a window or a control, with lookups
 * by position and by proposal label. A row ties together a test that finds something, a check
 * whether the finding still holds, and an action that corrects it or shows it. Where the test can
 * simply be run again, bEncoreVrai turns it into the check; findings about two controls or about
 * splitters have checks of their own. Several actions look at the element again before they change
 * it, since an earlier correction may have settled the matter.
 */
#include "checks/analysis/improvement_rules.h"

#include "autres/commun_editeur/undo/undo_manager.h"
#include "base/drawing/image_options_record.h"
#include "base/host/host_services.h"
#include "base/values/variant_value.h"
#include "binding/model/item_control_types.h"
#include "checks/analysis/maintenance_menu.h"
#include "conversion/controls/type_change.h"
#include "conversion/windows/automatic_splitters.h"
#include "dialogs/arrange/anchoring_dialogs.h"
#include "editing/layers/window_handle_layer.h"
#include "elements/containers/tables/table_element_base.h"
#include "elements/controls/input/combo_box_element.h"
#include "elements/controls/input/drop_down_supports.h"
#include "elements/window/window_element.h"
#include "modifications/properties/control_property_change.h"
#include "modifications/properties/window_property_change.h"
#include "objects/window/window_object.h"
#include "platform/host/interface/project/binary_memo.h"
#include "platform/host/interface/project/database.h"
#include "platform/host/interface/project/project.h"
#include "platform/live/interface/appearance.h"
#include "platform/live/interface/property_ids.h"
#include "platform/live/interface/style_places.h"
#include "platform/live/interface/type_codes.h"
#include "view/document/window_document.h"
#include "view/editview/window_view.h"

#include <algorithm>

namespace {
// Takes over the change object and runs it on the document. Null counts as failure, as does a
// result other than FAIT; && makes sure that the null test comes before the move.
bool bFait(CDocFenetre& clDoc, std::unique_ptr<CFoncUtil> pclFonc)
{
    return pclFonc && clDoc.bExecuteFoncUtil(std::move(pclFonc), nullptr) == eEXECUTION::FAIT;
}

bool bEcritPropriete(CDocFenetre& clDoc, CEBase& clElement, int nId, int nValeur)
{
    return bFait(clDoc, pCreeModifPropChamp(clElement, nId, CAny(nValeur), 0));
}

// Gives a test the signature of a check. The test gets index -1 and a null out pointer, so it must
// cope with both, and the other control is dropped: a rule about two controls can't use this.
template <stRegleAmeliorationIHM::PFNTESTE pfnTeste>
bool bEncoreVrai(CObjetFenetre& clObjet, CEBase& clElement, CEBase*)
{
    return pfnTeste(clObjet, clElement, -1, nullptr);
}

// The user is shown what he has to see to.
bool bMontre(CDocFenetre& clDoc, CView*, CEBase& clElement)
{
    // Without a view there is nothing to select in, which counts as failure. Two rules have this
    // as their whole action; bCorrigeAncrage ignores the result and opens its dialog regardless.
    CVueFenetre* pclVue = clDoc.pGetVueFenetre();
    if (!pclVue) return false;
    pclVue->AmeneAuPremierPlan(clElement);
    pclVue->SelectionneElement(&clElement, SELECTION_REMPLACE);
    pclVue->AssureVisible(&clElement);
    return true;
}

// ---- Anchoring and splitters ----------------------------------------------------------------------------------------

constexpr int MIN_ELEMENTS = 4; // fewer need neither

// The calculation runs on a temporary and only for controls, so nothing of it remains after the
// test.
bool bAncrageRecouvre(CObjetFenetre&, CEBase& clElement, int, CEBase**)
{
    return clElement.bEstChamp() && CAncrageAuto().bCalcule(&clElement);
}

bool bCorrigeAncrage(CDocFenetre& clDoc, CView* pclVue, CEBase& clElement)
{
    // Nothing left to correct is a success, and the user is spared the dialog.
    if (!bAncrageRecouvre(*clDoc.pGetObjetFenetre(), clElement, -1, nullptr)) return true;
    bMontre(clDoc, pclVue, clElement);
    CElementSelectionArrayEx tabElements;
    tabElements.Add(&clElement);
    CFAncrage clDialogue(clDoc, tabElements, hGetFenetrePrincipale());
    clDialogue.FixeSurConflit();
    // A cancelled dialog skips Applique through the && and is reported as not corrected.
    return clDialogue.nOuvreModal() == DIALOGUE_VALIDE && clDialogue.Applique(clDoc, pclVue) == eEXECUTION::FAIT;
}

// Answers two questions. For the window itself: does it have at least 4 elements, and does the
// calculation find splitters? For another element: is it something other than a splitter?
bool bSansSeparateurs(CObjetFenetre& clObjet, CEBase& clElement, int, CEBase**)
{
    if (&clElement != clObjet.pGetFenetre()) return clElement.nGetTypeElement() != TYPE_SPLITTER;
    return clObjet.nGetNbElements() >= MIN_ELEMENTS &&
           CConstruitSplitterAuto(*clObjet.pGetFenetre()).bCalculeSplitters();
}

// Goes through the elements itself instead of being asked about them one by one, and doesn't
// repeat the splitter calculation. One splitter, or a zero PROP_ATTREDIMEN, ends the finding.
bool bToujoursSansSeparateur(CObjetFenetre& clObjet, CEBase&, CEBase*)
{
    if (!clObjet.pGetFenetre()->nLitProp(PROP_ATTREDIMEN)) return false;
    for (int i = 0; i < clObjet.nGetNbElements(); ++i)
        if (clObjet.pGetElement(i)->nGetTypeElement() == TYPE_SPLITTER) return false;
    return true;
}

// The cheap conditions come first, so that the anchors aren't calculated for a window with 3
// elements or with PROP_ATTREDIMEN at zero.
bool bAncragesAmeliorables(CObjetFenetre& clObjet, CEBase&, int, CEBase**)
{
    return clObjet.nGetNbElements() >= MIN_ELEMENTS && clObjet.pGetFenetre()->nLitProp(PROP_ATTREDIMEN) &&
           CConstruitSplitterAuto(*clObjet.pGetFenetre()).bCalculeAncrages();
}

// Exactly one of the two flags passed on is true: splitters without anchors, or anchors without
// splitters. As a template parameter the choice needs no argument, so both variants fit the
// table's function pointer.
template <bool bSeparateurs>
bool bDispose(CDocFenetre& clDoc, CView*, CEBase&)
{
    return bCreeSeparateursEtAncragesAuto(clDoc, bSeparateurs, !bSeparateurs);
}

// ---- Combos ---------------------------------------------------------------------------------------------------------

struct stLISTEDEROULEE
{
    int nHauteur = 0; // 0: as high as its lines need
    int nLignes = 0;  // known beforehand
    // The line height starts at 1 because both tests below divide by it.
    int nHauteurLigne = 1, nBord = 0;

    bool bTropPetite() const
    {
        // With a height of 120 and lines of 20, 6 lines show: 15 known lines are too many for
        // that, but 8 are not, as lists of up to 10 lines are left alone. From a height of 300 on,
        // the list counts as large enough.
        constexpr int BEAUCOUP = 10;
        return nHauteur / nHauteurLigne < nLignes && nLignes > BEAUCOUP && nHauteur < HAUTEUR_MAX;
    }
    // For contents not known beforehand. The division rounds down: with lines of 20, a height of
    // 199 shows 9 lines and is too small, while 200 shows 10 and will do.
    bool bPeuDeLignes() const { return nLignes == 0 && nHauteur / nHauteurLigne < LIGNES_USUELLES; }

    static constexpr int HAUTEUR_MAX = 300, LIGNES_USUELLES = 10;
};

int nGetNbLignes(const CEBase& clCombo)
{
    const CXYString sContenu = clCombo.sLitProp(PROP_CONTENUINITIAL);
    // Text that isn't empty has one line more than it has separators: "a\r\nb" gives 2, an empty
    // text 0. A separator at the very end counts as starting another line. The search resumes one
    // character after the last hit, so it moves on and ends.
    int nNb = !sContenu.bEstVide();
    for (int n = -1; (n = sContenu.nCherche(u"\r\n", n + 1)) >= 0;) ++nNb;
    return nNb;
}

stLISTEDEROULEE stGetListe(const CEBase& clCombo)
{
    stLISTEDEROULEE st{clCombo.nLitProp(PROP_ATTHAUTEURDEROULE), nGetNbLignes(clCombo)};
    IApparence* pclApparence = clCombo.pGetObjetChamp();
    if (!pclApparence) return st;
    // Starts from 1, and the result is held to at least 1, to keep the divisor in stLISTEDEROULEE
    // valid.
    CAny clHauteur(1);
    pclApparence->bLitAttribut(PARTIE_ELEMENT, ATTRIBUT_HAUTEURLIGNE, 0, clHauteur);
    st.nHauteurLigne = std::max(1, clHauteur.nVersEntier());
    if (const auto clCadre = CTReference<ICadre>::Adopte(pclApparence->pGetCadreInterne()))
        st.nBord = clCadre->nGetEpaisseur();
    return st;
}

bool bListePetite(CObjetFenetre&, CEBase& clElement, int, CEBase**)
{
    if (clElement.nGetTypeElement() != TYPE_COMBO) return false;
    const stLISTEDEROULEE st = stGetListe(clElement);
    // A height of 0 fits itself to the lines and so can't be too small. bAgranditListe doesn't
    // test this again and must be given a combo for which this test held.
    return st.nHauteur != 0 && (st.bTropPetite() || st.bPeuDeLignes());
}

bool bAgranditListe(CDocFenetre& clDoc, CView*, CEBase& clElement)
{
    const stLISTEDEROULEE st = stGetListe(clElement);
    if (!st.bTropPetite() && !st.bPeuDeLignes()) return true;
    // With lines of 16 and a border of 1, 15 known lines give 15 * 16 + 2 = 242, and unknown
    // contents 10 * 16 + 2 = 162. Then 15 and 10 lines show, so the finding is gone. The cap of
    // 300 ends it too, because bTropPetite wants less than 300.
    const int nContenu = st.bTropPetite() ? std::min(st.HAUTEUR_MAX, st.nHauteurLigne * st.nLignes)
                                          : st.LIGNES_USUELLES * st.nHauteurLigne;
    return bEcritPropriete(clDoc, clElement, PROP_ATTHAUTEURDEROULE, nContenu + 2 * st.nBord);
}

bool bDerouleFenetre(const CEBase& clCombo) { return !clCombo.sLitProp(PROP_ATTFENETREPOPUP).bEstVide(); }

// Tells a property that is 0 from one that the element doesn't have. The call on the left fills
// bTrouve before the right side reads it, so the operands must keep their order.
bool bVautZero(const CEBase& clElement, int nId)
{
    bool bTrouve;
    return clElement.nLitProp(nId, &bTrouve) == 0 && bTrouve;
}

bool bTailleFixe(CObjetFenetre&, CEBase& clElement, int, CEBase**)
{
    return clElement.nGetTypeElement() == TYPE_COMBO && !bDerouleFenetre(clElement) && nGetNbLignes(clElement) == 0 &&
           bVautZero(clElement, PROP_ATTTABLEREDIM);
}

// As one step for undo, of its own unless it is part of another.
bool bRendRedimensionnable(CDocFenetre& clDoc, CView*, CEBase& clElement)
{
    if (nGetNbLignes(clElement) != 0 || !bVautZero(clElement, PROP_ATTTABLEREDIM)) return true;
    CContremaitre& clContremaitre = clDoc.clGetContremaitre();
    // A modification already under way is joined rather than nested, so that its owner decides
    // where the undo step ends.
    const bool bGroupe = !clContremaitre.bModificationEnCours();
    if (bGroupe && clContremaitre.DebutModification({}) != eEXECUTION::FAIT) return false;
    const bool bFaite = bEcritPropriete(clDoc, clElement, PROP_ATTTABLEREDIM, 1);
    // The second property follows only if the first was written and if the element has it at 0.
    // Its own failure doesn't change the result.
    if (bFaite && bVautZero(clElement, PROP_ATTDDMEMORISEREDIM))
        bEcritPropriete(clDoc, clElement, PROP_ATTDDMEMORISEREDIM, 1);
    // Closes what was opened here even if the write failed; otherwise the modification would stay
    // open.
    if (bGroupe) clContremaitre.bFinModification();
    return bFaite;
}

// The item with pictures of the file that fills the combo; empty without one.
CXYString sGetRubriqueImage(CObjetFenetre& clObjet, const CEBase& clCombo)
{
    constexpr WORD MEMO_BINAIRE = 30;
    const CXYString sFichier = clCombo.sLitProp(PROP_FICHIERPARCOURU);
    IProjetHote* pclProjet = clObjet.pGetProjet();
    IAnalyseGenerique* pclAnalyse = pclProjet && !sFichier.bEstVide() ? pclProjet->pGetAnalyse() : nullptr;
    const CTReference<IFichierGenerique> clFichier = pclAnalyse ? pclAnalyse->pGetFichier(sFichier) : nullptr;
    // The condition also covers a file that wasn't found. The first item that matches wins, in the
    // order of the file.
    for (WORD i = 0; clFichier && i < clFichier->nGetNbRubriques(); ++i)
        if (const auto clRubrique = clFichier->pGetRubrique(i);
            clRubrique && clRubrique->nGetType() == MEMO_BINAIRE && nGetGenreMemo(*clRubrique) == GENREMEMO_IMAGE)
            return clRubrique->sGetNom();
    return {};
}

bool bContenuAvecImages(CObjetFenetre& clObjet, CEBase& clElement, int, CEBase**)
{
    // Membership is asked before the type is read: the correction of this rule replaces the
    // control, so a finding can outlive its element.
    if (!clObjet.bContientElement(&clElement) || clElement.nGetTypeElement() != TYPE_COMBO ||
        bDerouleFenetre(clElement))
        return false;
    return !clElement.pCastCEChampCombo()->bModeListView() && !sGetRubriqueImage(clObjet, clElement).bEstVide();
}

bool bTransformeEnListeImage(CDocFenetre& clDoc, CView*, CEBase& clElement)
{
    CObjetFenetre& clObjet = *clDoc.pGetObjetFenetre();
    // Both are read before the transformation, since clElement is no longer the control in the
    // window afterwards. The name is the way to find its successor.
    const CXYString sNom = clElement.NomRelatif(clObjet.pGetFenetre()),
                    sRubrique = sGetRubriqueImage(clObjet, clElement);
    if (!bFait(clDoc, std::make_unique<CFoncTransforme>(clElement, TYPE_COMBO, CHANGETYPE_LISTEIMAGE))) return false;
    // Another element has taken the control's place. It comes and goes with its list, so undo needn't know what that
    // shows.
    CEBase* pclNouveau = clObjet.pChercheElementParNom(sNom, true);
    CEChampCombo* pclCombo = pclNouveau ? pclNouveau->pCastCEChampCombo() : nullptr;
    if (CEBase* pclListe = pclCombo ? pclCombo->pGetSupportListView() : nullptr)
        pclListe->bEcritProp(PROP_RUBRIQUEAFFICHEEIMAGE, sRubrique);
    // The type has been changed by now, so a list that couldn't be found leaves the item unset but
    // isn't reported as failure.
    return true;
}

// ---- Buttons and tables ---------------------------------------------------------------------------------------------

// Validation, cancel, help and so on; 0 for all others.
int nGetRole(const CEBase& clElement)
{
    constexpr int ORDINAIRE = 2;
    // Ordinary buttons and elements that aren't buttons both give 0, which lets callers ask for a
    // role with a single test.
    const int nType = clElement.nGetTypeElement() == TYPE_BOUTON ? clElement.nLitProp(PROP_ATTTYPEBOUTON) : 0;
    return nType == ORDINAIRE ? 0 : nType;
}

bool bRoleEnDouble(CObjetFenetre& clObjet, CEBase& clElement, int nIndice, CEBase** ppclAutre)
{
    const int nRole = nGetRole(clElement);
    if (!nRole) return false;
    // Looks only behind nIndice, so that a pair is reported once, from its first control. With the
    // same role at 2, 5 and 7, index 2 names 5, index 5 names 7, and 7 finds nothing. From index
    // -1 the search meets the element itself, hence the comparison in the loop.
    for (int i = nIndice + 1; i < clObjet.nGetNbElements(); ++i) {
        CEBase* pclAutre = clObjet.pGetElement(i);
        if (pclAutre == &clElement || nGetRole(*pclAutre) != nRole) continue;
        if (ppclAutre) *ppclAutre = pclAutre;
        return true;
    }
    return false;
}

bool bRolesEgaux(CObjetFenetre& clObjet, CEBase& clElement, CEBase* pclAutre)
{
    // Both controls must still be in the window before their roles are read, and the shared role
    // must not be 0, or two ordinary buttons would count as equal.
    return clObjet.bContientElement(&clElement) && pclAutre && clObjet.bContientElement(pclAutre) &&
           nGetRole(clElement) && nGetRole(clElement) == nGetRole(*pclAutre);
}

bool bLignesPareilles(CObjetFenetre&, CEBase& clElement, int, CEBase**)
{
    constexpr int LIGNES = 5, COLONNES = 2;
    CEChampTableBase* pclTable = clElement.pCastCEChampTableBase();
    const int nType = clElement.nGetTypeElement();
    if (!pclTable || (nType != TYPE_TABLE && nType != TYPE_TABLEHIERARCHIQUE)) return false;
    const RECT rc = clElement.GetRect();
    // With rows of 20, a table up to 100 high is passed over: stripes matter only where there are
    // more rows to follow.
    if (rc.nHauteur() <= LIGNES * pclTable->nGetHauteurLigneTotale(true)) return false;
    const auto clCouleur = [&](int nPartie) {
        CAny clValeur(0);
        clElement.pGetObjetChamp()->bLitAttribut(nPartie, ATTRIBUT_COULEURFOND, 0, clValeur);
        return clValeur.nVersEntier();
    };
    if (clCouleur(PARTIE_LIGNEPAIRE) != clCouleur(PARTIE_LIGNEIMPAIRE)) return false;
    int nVisibles = 0;
    for (int i = 0; i < clElement.nGetNbEnfants(); ++i) {
        const CEBase& clEnfant = *clElement.pGetEnfantBase(i);
        // Adds 1 for a visible column and 0 for other children. Three visible columns make a
        // finding, two don't.
        nVisibles += clEnfant.nGetTypeElement() == TYPE_COLONNE && clEnfant.nLitProp(PROP_VISIBLEINITIAL);
    }
    return nVisibles > COLONNES;
}

// ---- The window -----------------------------------------------------------------------------------------------------

constexpr int TRANSPARENCE_IMAGE = 1;

bool bFondTransparent(CObjetFenetre& clObjet, CEBase& clElement, int, CEBase**)
{
    if (&clElement != clObjet.pGetFenetre() || clElement.sLitProp(PROP_IMAGEFOND).bEstVide()) return false;
    // One nonzero value among these three properties is enough to leave the window alone.
    for (const int nId : {PROP_ATTGENREMDI, PROP_ATTDETOURE, PROP_ATTGRIPDANSIMAGE})
        if (clElement.nLitProp(nId)) return false;
    return stOptionAffImageDepuisAny(clElement.LitPropValeur(PROP_ATTOPTIONIMAGE)).nTransparence != TRANSPARENCE_IMAGE;
}

bool bRetireTransparence(CDocFenetre& clDoc, CView*, CEBase& clElement)
{
    // The whole record is read, one field changed and everything written back, so the other image
    // options keep their values.
    stOPTIONAFFIMAGE st = stOptionAffImageDepuisAny(clElement.LitPropValeur(PROP_ATTOPTIONIMAGE));
    st.nTransparence = TRANSPARENCE_IMAGE;
    CAny clOptions;
    clOptions.FixeBuffer(&st, sizeof st);
    return bFait(clDoc, std::make_unique<CModifPropFenetre>(PROP_ATTOPTIONIMAGE, clOptions, 0));
}

bool bSansMenuAide(CObjetFenetre& clObjet, CEBase&, int, CEBase**)
{
    return bPeutAjouterMenuMaintenance(*clObjet.pGetFenetre());
}

bool bAjouteMenuAide(CDocFenetre& clDoc, CView*, CEBase&) { return AjouteMenuMaintenance(clDoc, false); }

// pGetRegleAmeliorationIHM hands out rows by position, so moving a row changes what an index
// means. The last column combines flags: 0x70 contains REGLE_SAUFPROJET (0x20) and
// REGLE_SAUFINTEGRE (0x40), 0x81 contains REGLE_SAUFMOBILE (0x1).
constexpr stRegleAmeliorationIHM s_tabRegles[] = {
    {1, 1, 6, 11318, bAncrageRecouvre, bEncoreVrai<bAncrageRecouvre>, bCorrigeAncrage, 0, 0x70},
    {2, 0, 10, 11679, bSansSeparateurs, bToujoursSansSeparateur, bDispose<true>, 0, 0x70},
    {3, 0, 10, 14516, bAncragesAmeliorables, bEncoreVrai<bAncragesAmeliorables>, bDispose<false>, 0, 0x70},
    {5, PORTEE_CHAMP, 6, 11765, bListePetite, bEncoreVrai<bListePetite>, bAgranditListe, 11818, 0x80},
    {6, PORTEE_CHAMP, 6, 11873, bRoleEnDouble, bRolesEgaux, bMontre, 0, 0x70},
    {8, PORTEE_FENETRE, 6, 12742, bFondTransparent, bEncoreVrai<bFondTransparent>, bRetireTransparence, 12741, 0x1},
    {9, PORTEE_FENETRE, 10, 12950, bSansMenuAide, bEncoreVrai<bSansMenuAide>, bAjouteMenuAide, 12953, 0x1},
    {5, PORTEE_CHAMP, 8, 13356, bTailleFixe, bEncoreVrai<bTailleFixe>, bRendRedimensionnable, 13358, 0x81},
    {5, PORTEE_CHAMP, 10, 13359, bContenuAvecImages, bEncoreVrai<bContenuAvecImages>, bTransformeEnListeImage, 13552,
     0x60},
    {4, PORTEE_CHAMP, 6, 13593, bLignesPareilles, bEncoreVrai<bLignesPareilles>, bMontre, 0, 0x70},
};
} // namespace

const stRegleAmeliorationIHM* pGetRegleAmeliorationIHM(int nIndice)
{
    return nIndice >= 0 && nIndice < std::ssize(s_tabRegles) ? &s_tabRegles[nIndice] : nullptr;
}

// Pass a label other than 0. Rows without a proposal hold 0, so a search for 0 returns the first
// of them and not null.
const stRegleAmeliorationIHM* pChercheRegleParLibelle(UINT nIdLibelle)
{
    const auto* pst = std::ranges::find(s_tabRegles, nIdLibelle, &stRegleAmeliorationIHM::nIdLibelle);
    return pst == std::end(s_tabRegles) ? nullptr : pst;
}
