/*
 * Answers questions about a control with an int code, and carries out a few small actions. The
 * context says which way the conversion goes (bDepuisFenetre) and whether an element is being
 * asked about (bQuestionElement). Besides a plain yes or no, a method may leave a converted value
 * in valResultat and answer MUT_VALEUR, or put a function in pfnApresConversion and answer
 * MUT_OUI. The methods hold no state of their own, so what passes from one step to another goes
 * through the context or the element.
 */
#include "conversion/engine/conversion_questions.h"

#include "elements/base/element.h"
#include "elements/window/menu_option_elements.h"
#include "platform/host/interface/code/object_code.h"
#include "platform/live/interface/property_ids.h"
#include "platform/live/interface/type_codes.h"

namespace {
constexpr int RAD_LOUPE = 79; // of buttons
constexpr int EVENEMENT_CLIC = 18;

int nReponse(bool bOui) { return bOui ? MUT_OUI : MUT_NON; }

template <int PROPRIETE, int VALEUR>
int nInstalle(stMutageneContexte& st)
{
    // Property and value are template arguments, so the lambda captures nothing and can't dangle
    // once the context is gone. The result of the write is dropped.
    st.pfnApresConversion = [](CEBase& cl) { cl.bEcritProp(PROPRIETE, VALEUR); };
    return MUT_OUI;
}

const CEOptionMenu* pGetOption(const stMutageneContexte& st)
{
    return st.bQuestionElement && st.pElement ? st.pElement->pCastCEOptionMenu() : nullptr;
}

// Whether the value counts as true here is the question's affair; there anything but 0 does.
int nConvertit(stMutageneContexte& st, bool (*bVrai)(int))
{
    // Without a source value the 1 stays, and the answer is true in both directions.
    int n = 1;
    // From the window the result is a Boolean decided by bVrai; towards it, an integer 0 or 1. So
    // -1 leaves the window as false under nConvertitBooleenSeuil and as true under
    // nConvertitBooleen, but enters it as 1 under both.
    if (st.bDepuisFenetre) {
        if (st.pValeurSource) st.pValeurSource->nGetEntier(&n);
        st.valResultat.AffecteBooleen(bVrai(n));
    } else {
        if (st.pValeurSource) st.pValeurSource->nLitNumerique(&n);
        st.valResultat.AffecteEntier(n != 0);
    }
    return MUT_VALEUR;
}
} // namespace

int CMutConversionBase::nSaufCodeBarreSortant(stMutageneContexte& st)
{
    // Only a bar code that leaves the window is refused; towards the window the type isn't looked
    // at.
    return nReponse(!st.bDepuisFenetre || st.nTypeSource != TYPE_CODEBARRE);
}

int CMutConversionFen::nEstLieOuSaisieTypee(stMutageneContexte& st)
{
    if (!st.bQuestionElement || !st.pElement) return MUT_NON;
    const int n = nEstSaisieTypee(st);
    // The link is read only when the input type is 0. The guard above is what allows pElement to
    // be dereferenced here.
    return n != MUT_NON ? n : nReponse(!st.pElement->sLitProp(PROP_LIENOB).bEstVide());
}

int CMutConversionFen::nEstSaisieTypee(stMutageneContexte& st)
{
    return nReponse(st.bQuestionElement && st.pElement && st.pElement->nLitProp(PROP_TYPESAISIE));
}

int CMutConversionFen::nEstSaisieRTF(stMutageneContexte& st)
{
    return nReponse(st.bQuestionElement && st.pElement && st.pElement->nLitProp(PROP_RICHEDIT));
}

int CMutConversionFen::nPrepareSaisieRTF(stMutageneContexte& st)
{
    if (st.bDepuisFenetre || !st.pElementFenetre) return MUT_NON;
    CEBase& cl = *st.pElementFenetre;
    // This first write is also the test: an element that refuses it is left as it was. Of the
    // later writes only the last one, PROP_RICHEDIT, counts for the answer.
    if (!cl.bEcritProp(PROP_TYPESAISIE, 0)) return MUT_NON;
    cl.bEcritProp(PROP_ATTEURO, 0);
    cl.bEcritProp(PROP_MULTILIGNE, 1);
    cl.bEcritProp(PROP_MOTDEPASSE, 0);
    if (cl.bPlateformeMobile()) cl.bEcritProp(PROP_FORMATHTML, 0);
    return nReponse(cl.bEcritProp(PROP_RICHEDIT, 1));
}

int CMutConversionFen::nConvertitBooleenSeuil(stMutageneContexte& st)
{
    return nConvertit(st, [](int n) { return n >= 1; });
}

int CMutConversionFen::nConvertitBooleen(stMutageneContexte& st)
{
    return nConvertit(st, [](int n) { return n != 0; });
}

// Whether the control can be clicked and has code for the click.
int CMutConversionFen::nTesteCliquable(stMutageneContexte& st)
{
    if (!st.bQuestionElement || !st.pElement || !st.pMutageneEditeur || !st.pElement->nLitProp(PROP_ATTCLICABLE))
        return MUT_NON;
    const stCODEELEMENT stCode = st.pMutageneEditeur->pGetObjetHoteElement(st.pElement, st.pConteneur);
    CXYString sCode;
    // stCode is tested before pclCode is used, since an element may have no code object. Click
    // code made of blanks alone counts as none.
    return nReponse(stCode && stCode.pclCode->bGetCode(stCode.sNoeud, EVENEMENT_CLIC, sCode) &&
                    !sCode.bEstVideOuBlanc());
}

int CMutConversionFen::nRendCliquable(stMutageneContexte& st) { return nInstalle<PROP_ATTCLICABLE, 1>(st); }
int CMutConversionFen::nRendNonCliquable(stMutageneContexte& st) { return nInstalle<PROP_ATTCLICABLE, 0>(st); }
int CMutConversionFen::nRendRTF(stMutageneContexte& st) { return nInstalle<PROP_RICHEDIT, 1>(st); }

int CMutConversionFen::nEstImage(stMutageneContexte& st)
{
    // Looks at the window's side in both directions: the source type when leaving the window, the
    // target type when entering it.
    return nReponse((st.bDepuisFenetre ? st.nTypeSource : st.nTypeCible) == TYPE_IMAGE);
}

int CMutConversionFen::nTesteType79(stMutageneContexte& st)
{
    // Serves as action and as question: when no element is asked about, it installs the type;
    // otherwise it tests for it.
    if (!st.bQuestionElement) return nInstalle<PROP_ATTTYPERAD, RAD_LOUPE>(st);
    return nReponse(st.nNature == TYPE_BOUTON && st.pElement && st.pElement->nLitProp(PROP_ATTTYPERAD) == RAD_LOUPE);
}

// Menus come without the flag, their options with it.
int CMutConversionFen::nEstOptionMenuSansDrapeau(stMutageneContexte& st)
{
    const CEOptionMenu* pcl = pGetOption(st);
    return nReponse(pcl && !pcl->bEstOption());
}

int CMutConversionFen::nEstOptionMenuAvecSousOptions(stMutageneContexte& st)
{
    const CEOptionMenu* pcl = pGetOption(st);
    return nReponse(pcl && pcl->nGetNbEnfants() > 0);
}

int CMutConversionFen::nEstOptionMenuFeuille(stMutageneContexte& st)
{
    const CEOptionMenu* pcl = pGetOption(st);
    // An empty menu has no children either, so bEstOption is needed to keep it from passing as a
    // leaf.
    return nReponse(pcl && pcl->bEstOption() && pcl->nGetNbEnfants() == 0);
}

int CMutConversionFen::nHauteurSansBarreTitre(stMutageneContexte& st)
{
    constexpr int HAUTEUR_BARRE = 32, SANS_CADRE = 2, DETOUREE = 1;
    const CEBase* pcl = st.bDepuisFenetre ? st.pElementFenetre : nullptr;
    if (!pcl) return MUT_OUI;
    // A property that the element lacks fails the test, whatever value nLitProp returns for it.
    const auto bVaut = [&](int nPropriete, auto bBon) {
        bool bTrouve = false;
        const int n = pcl->nLitProp(nPropriete, &bTrouve);
        return bTrouve && bBon(n);
    };
    // All three conditions must hold before the height is corrected: an initial height of 232 then
    // becomes 200. In every other case the answer is MUT_OUI and valResultat stays untouched.
    if (!bVaut(PROP_ATTBARREDETITRE, [](int n) { return n != 0; }) ||
        !bVaut(PROP_ATTTYPECADRE, [](int n) { return n != SANS_CADRE; }) ||
        !bVaut(PROP_ATTDETOURE, [](int n) { return n != DETOUREE; }))
        return MUT_OUI;
    st.valResultat.AffecteEntier(pcl->nLitProp(PROP_HAUTEURINITIALE) - HAUTEUR_BARRE);
    return MUT_VALEUR;
}
