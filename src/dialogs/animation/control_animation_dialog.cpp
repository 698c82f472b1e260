/*
 * Lets the user choose an animation type and its parameters for an image or a static text, with a
 * live preview. Tables describe the parameters of each type, and one dialog class serves both
 * kinds of control by walking them. Values travel from the property into m_stCourante, from there
 * into the fields, and back through LitParametres before each preview, change of type or
 * validation. bEditeAnimation opens the dialog from a tab and stores the result only when it was
 * validated.
 */
#include "dialogs/animation/control_animation_dialog.h"

#include "description/framework/tab_interfaces.h"
#include "dialogs/runtime/list_rows_and_questions.h"
#include "elements/base/control_element.h"
#include "elements/looks/control_pictures.h"
#include "module/services/resource_strings.h"
#include "objects/platforms/filter_context.h"
#include "objects/platforms/filter_marks.h"
#include "platform/live/interface/appearance.h"
#include "platform/live/interface/property_ids.h"
#include "platform/live/interface/style_places.h"

#include <algorithm>
#include <span>

namespace {

constexpr const char16_t* TYPE = u"TYPEANIMATION";
constexpr UINT TEXTE_PARAMETRE = 6706;

// How a control holds a parameter.
enum class eSAISIEANIM
{
    NOMBRE,
    OPTION,     // the first option stands for 0
    DIRECTIONS, // a check box for each bit
    DIRECTION,  // one of the directions
    COULEUR,
};
// The position is that of the option or check box, the number is the stored bit: the third choice
// stands for 8 and the fourth for 4.
constexpr int BITS_DIRECTIONS[] = {1, 2, 8, 4};

// Values are stored by position alone, so reordering or inserting entries in the tables below
// would give stored values another meaning.
struct stPARAMETRE
{
    const char16_t* pszChamp;
    const char16_t* pszNom;
    eSAISIEANIM eSaisie = eSAISIEANIM::NOMBRE;
    int nDefaut = 0;
};

struct stTYPEPARAMANIM
{
    const char16_t* pszLibelle;
    std::span<const stPARAMETRE> tabPropres; // behind those of all types
};

using enum eSAISIEANIM;
constexpr stPARAMETRE COMMUNS_IMAGE[] = {{u"INT_BOUCLE", u"En boucle", NOMBRE, 1},
                                         {u"SEL_SENS", u"Sens", OPTION},
                                         {u"INT_ALLERRETOUR", u"Aller-retour"},
                                         {u"SAI_DUREE", u"Durée", NOMBRE, 1000}};
constexpr stPARAMETRE VIGNETTES[] = {{u"Saisie1", u"Images en largeur", NOMBRE, 1},
                                     {u"Saisie2", u"Images en hauteur", NOMBRE, 1}};
constexpr stPARAMETRE DEFILEMENT_IMAGE[] = {{u"INT_DEFILE_04", u"Direction", DIRECTIONS, 1},
                                            {u"Saisie3", u"Nombre d'étapes", NOMBRE, 10}};
constexpr stTYPEPARAMANIM TYPES_IMAGE[] = {{u"Vignettes successives", VIGNETTES}, {u"Défilement", DEFILEMENT_IMAGE}};

constexpr stPARAMETRE COMMUNS_TEXTE[] = {{u"SAI_DUREE", u"Durée", NOMBRE, 1000}};
constexpr stPARAMETRE DEFILEMENT_TEXTE[] = {{u"INT_DEFILE_5", u"Direction", DIRECTION, 1},
                                            {u"SAI_TAILLEDEPLACEMENT", u"Déplacement", NOMBRE, 1}};
// As a COLORREF, 0xFF is pure red.
constexpr stPARAMETRE COULEUR_TEXTE[] = {{u"COULEUR", u"Couleur", COULEUR, 0xFF}};
constexpr stTYPEPARAMANIM TYPES_TEXTE[] = {
    {u"Clignotement", {}}, {u"Défilement", DEFILEMENT_TEXTE}, {u"Changement de couleur", COULEUR_TEXTE}};

} // namespace

// Stays outside the unnamed namespace because the header declares it. The spans only view the
// constant tables above, which live as long as the program.
struct stGENREANIMATION
{
    int nTypeChamp;
    const char16_t* pszApercu;
    std::span<const stPARAMETRE> tabCommuns;
    std::span<const stTYPEPARAMANIM> tabTypes;

    // Common parameters come first, then those of the type: thumbnails have 4 + 2, so their own
    // start at index 4. nType isn't checked here; callers pass it through bConnu first.
    std::vector<stPARAMETRE> tabGetParametres(int nType) const
    {
        std::vector<stPARAMETRE> tab(tabCommuns.begin(), tabCommuns.end());
        const auto& tabPropres = tabTypes[nType].tabPropres;
        tab.insert(tab.end(), tabPropres.begin(), tabPropres.end());
        return tab;
    }
    bool bConnu(int nType) const { return nType >= 0 && nType < std::ssize(tabTypes); }
};

namespace {
constexpr stGENREANIMATION ANIMATION_IMAGE{TYPE_IMAGE, u"IMGAPERCU", COMMUNS_IMAGE, TYPES_IMAGE},
    ANIMATION_TEXTE{TYPE_LIBELLE, u"LIBELLEANIM", COMMUNS_TEXTE, TYPES_TEXTE};

void EcritParametre(const stPARAMETRE& st, int nValeur, COptionCouleurEx& clCouleur)
{
    switch (st.eSaisie) {
    case NOMBRE:
        return void(EcritValeurChampEntier(st.pszChamp, nValeur));
    case OPTION:
        return void(EcritValeurChampEntier(st.pszChamp, nValeur ? 2 : 1));
    case DIRECTIONS:
        // Indexed fields count from 1. A value of 9, which is 1 + 8, ticks boxes 1 and 3 and
        // clears the others.
        for (int i = 0; i < std::ssize(BITS_DIRECTIONS); ++i)
            EcritValeurChampIndEntier(st.pszChamp, i + 1, (nValeur & BITS_DIRECTIONS[i]) != 0);
        return;
    case DIRECTION: {
        const auto it = std::ranges::find(BITS_DIRECTIONS, nValeur);
        // A value that isn't exactly one of the four, such as 0 or the combination 3, selects the
        // first option.
        const int nOption = it == std::end(BITS_DIRECTIONS) ? 1 : static_cast<int>(it - BITS_DIRECTIONS) + 1;
        return void(EcritValeurChampEntier(st.pszChamp, nOption));
    }
    case COULEUR:
        return clCouleur.SelectionneCouleur(static_cast<COLORREF>(nValeur));
    }
}

// The reverse of EcritParametre: what one writes for a kind of field, the other must read back.
int nLitParametre(const stPARAMETRE& st, const COptionCouleurEx& clCouleur)
{
    // Check boxes are read one by one and the colour comes from its own selector, so neither is
    // read as a single number.
    const int n = st.eSaisie == DIRECTIONS || st.eSaisie == COULEUR ? 0 : nLitValeurChamp(st.pszChamp);
    switch (st.eSaisie) {
    case OPTION:
        return n == 2;
    case DIRECTION:
        // Option 3 gives 8; a number outside 1 to 4 gives the first direction, 1.
        return BITS_DIRECTIONS[n >= 1 && n <= std::ssize(BITS_DIRECTIONS) ? n - 1 : 0];
    case DIRECTIONS: {
        int nBits = 0;
        for (int i = 0; i < std::ssize(BITS_DIRECTIONS); ++i)
            if (nLitValeurChampInd(st.pszChamp, i + 1)) nBits |= BITS_DIRECTIONS[i];
        return nBits;
    }
    case COULEUR:
        return static_cast<int>(clCouleur.nGetCouleurSelectionneeNormalisee());
    default:
        return n;
    }
}
} // namespace

// ---- Dialog ---------------------------------------------------------------------------------------------------------

CFParamAnimation::CFParamAnimation(const CAny& clAnimation, const CXYString& sImage, HWND hParent,
                                   IFilterFoncEd* pclFiltre)
    : CFParamAnimation(u"PARAMANIMATION", ANIMATION_IMAGE, clAnimation, sImage, hParent, pclFiltre)
{
}

CFParamAnimationLibelle::CFParamAnimationLibelle(const CAny& clAnimation, const CXYString& sTexte, HWND hParent,
                                                 IFilterFoncEd* pclFiltre)
    : CFParamAnimation(u"PARAMANIMATIONLibellé", ANIMATION_TEXTE, clAnimation, sTexte, hParent, pclFiltre)
{
}

CFParamAnimation::CFParamAnimation(const char16_t* pszFenetre, const stGENREANIMATION& stGenre, const CAny& clAnimation,
                                   const CXYString& sImage, HWND hParent, IFilterFoncEd* pclFiltre)
    : CKXDialogPilot(pszFenetre, hParent),
      m_stGenre(stGenre),
      m_sImage(sImage),
      m_clApercu(stGenre.nTypeChamp == TYPE_LIBELLE),
      m_pclFiltre(pclFiltre)
{
    // An unreadable value or a type outside the table is dropped as a whole, parameters included,
    // because nType later indexes tabTypes without a check.
    if (!m_stCourante.bDepuisValeur(clAnimation) || !m_stGenre.bConnu(m_stCourante.nType)) m_stCourante = {};
}

CKXDialog::tACTIONS CFParamAnimation::pGetTableActions()
{
    using C = CFParamAnimation;
    // Built at the first call and shared by all instances, on top of the actions of the base
    // class.
    static const CActions s_cl(CKXDialogPilot::pGetTableActions(), {{u"ANIM", &C::OnTypeAnimation},
                                                                    {u"MAJ", &C::OnMiseAJour},
                                                                    {u"MAJCLIC", &C::OnMiseAJour},
                                                                    {u"IMGPERSO", &C::OnImagePerso},
                                                                    {u"AVANCE", &C::OnAvance}});
    return s_cl;
}

void CFParamAnimation::nInitDialogue()
{
    constexpr int FONCTION_ANIMATION = 13;
    // The window for images has no parameter of the colour kind, hence the test before the palette
    // is filled.
    if (bChampExiste(m_clCouleur.sGetNom())) m_clCouleur.RemplitPalette(pHandleFenetre());
    nListeVide(TYPE);
    for (int i = 0; i < std::ssize(m_stGenre.tabTypes); ++i) {
        // Types count from 0 but rows, filter values and window planes count from 1, so type 0 is
        // row 1.
        AjouteElementListeValeur(TYPE, m_stGenre.tabTypes[i].pszLibelle, i);
        if (!m_pclFiltre) continue;
        CFilterFoncGenContextFen clContexte;
        nColoreChampFiltre(
            m_pclFiltre->GetValueFeatureDispo(FONCTION_ANIMATION, m_stGenre.nTypeChamp, CAny(i + 1), &clContexte), TYPE,
            i + 1, true);
    }
    nListeSelectionne(TYPE, m_stCourante.nType + 1);
    if (m_stGenre.nTypeChamp == TYPE_IMAGE) {
        // The box is ticked and shown only when there is an image of the control's own to preview.
        EcritValeurChampEntier(u"INTIMGPERSO", !m_sImage.bEstVide());
        AfficheMasqueChamp(u"INTIMGPERSO", !m_sImage.bEstVide());
    }
    m_clApercu.FixeContenu(m_sImage);
    CKXDialogPilot::nInitDialogue();
    m_clApercu.Montre(pHandleChamp(m_stGenre.pszApercu));
    // Last, because it starts the preview, which by now has its content and its placeholder.
    MontreType(m_stCourante.nType);
}

// What was typed for one type comes back with it.
void CFParamAnimation::OnTypeAnimation()
{
    const int nType = nListeSelectionN(TYPE, 1) - 1;
    // Choosing the current type again changes nothing and doesn't restart the preview.
    if (!m_stGenre.bConnu(nType) || nType == m_stCourante.nType) return;
    // The fields still belong to the old type here, so they are read before nType changes. Common
    // parameters are kept per type too: a duration of 500 typed for the first type isn't carried
    // to a type not yet seen, which shows 1000, but it returns with the first.
    LitParametres();
    m_tabParType[m_stCourante.nType] = m_stCourante.tabParametres;
    m_stCourante = {nType, m_tabParType[nType]};
    MontreType(nType);
}

// The plane is changed first, then the fields are filled and the preview plays what m_stCourante
// holds.
void CFParamAnimation::MontreType(int nType)
{
    ChangePlanFenetre(nType + 1);
    EcritParametres();
    MajApercu();
}

void CFParamAnimation::EcritParametres()
{
    const std::vector<stPARAMETRE> tab = m_stGenre.tabGetParametres(m_stCourante.nType);
    // Completes a short or empty list with defaults and leaves present values alone. Thumbnails
    // stored with 3 values get 1000, 1 and 1 for the duration and the two counts. LitParametres
    // relies on this length.
    for (std::size_t i = m_stCourante.tabParametres.size(); i < tab.size(); ++i)
        m_stCourante.tabParametres.push_back(tab[i].nDefaut);
    for (std::size_t i = 0; i < tab.size(); ++i) {
        EcritParametre(tab[i], m_stCourante.tabParametres[i], m_clCouleur);
        // The tooltip names the parameter; if the text can't be formatted, the field keeps the one
        // it has.
        if (CXYString sBulle; bFormateRessourceXY(TEXTE_PARAMETRE, sBulle, CXYString(tab[i].pszNom)))
            EcritPropChamp(tab[i].pszChamp, PROP_BULLE, sBulle);
    }
}

// Writes by index without growing the list, so EcritParametres must have run for the current type,
// as MontreType ensures.
void CFParamAnimation::LitParametres()
{
    const std::vector<stPARAMETRE> tab = m_stGenre.tabGetParametres(m_stCourante.nType);
    for (std::size_t i = 0; i < tab.size(); ++i) m_stCourante.tabParametres[i] = nLitParametre(tab[i], m_clCouleur);
}

void CFParamAnimation::OnMiseAJour()
{
    LitParametres();
    MajApercu();
}

void CFParamAnimation::OnImagePerso()
{
    // Unticking only empties the preview; m_sImage stays, so ticking again brings the picture
    // back.
    m_clApercu.FixeContenu(nLitValeurChamp(u"INTIMGPERSO") ? m_sImage : CXYString());
    OnMiseAJour();
}

void CFParamAnimation::Valide()
{
    // Picks up what was typed since the last update, as clGetAnimation returns m_stCourante and
    // not the fields.
    LitParametres();
    CKXDialogPilot::Valide();
}

// ---- From a tab -----------------------------------------------------------------------------------------------------

CXYString sGetLibelleAnimation(IFOngletBase& clOnglet, bool bTexte)
{
    const stGENREANIMATION& stGenre = bTexte ? ANIMATION_TEXTE : ANIMATION_IMAGE;
    CAny clAnimation;
    stPARAMANIMATION st;
    clOnglet.bGetValeurPropriete(PROP_ATTANIMPARAM, clAnimation);
    // The type is looked up only once the value was read and its type is in the table; otherwise
    // the label is empty.
    return st.bDepuisValeur(clAnimation) && stGenre.bConnu(st.nType) ? stGenre.tabTypes[st.nType].pszLibelle : u"";
}

bool bEditeAnimation(IFOngletBase& clOnglet, bool bTexte)
{
    const CEBase& clElement = *clOnglet.pGetElement();
    CAny clAnimation;
    clOnglet.bGetValeurPropriete(PROP_ATTANIMPARAM, clAnimation);
    const HWND hParent = clOnglet.pHandleFenetre();
    IFilterFoncEd* pclFiltre = clOnglet.pGetFiltreFonc();
    std::unique_ptr<CFParamAnimation> pclDialogue;
    if (bTexte)
        pclDialogue = std::make_unique<CFParamAnimationLibelle>(clAnimation, clOnglet.sGetPropriete(PROP_LIBELLE),
                                                                hParent, pclFiltre);
    else
        pclDialogue = std::make_unique<CFParamAnimation>(
            clAnimation, sCheminImage(clElement, clOnglet.sGetPropriete(PROP_VALEURINITIALE)), hParent, pclFiltre);
    // A text is previewed in its own font and colour when the control gives a style for its label;
    // otherwise the preview keeps its own defaults.
    if (const CEChamp* pclChamp = clOnglet.pGetElement()->pCastCEChamp(); bTexte && pclChamp)
        if (const auto clTexte = CTReference<ITexteStyle>::Adopte(pclChamp->pGetPoliceSousObjet(PARTIE_LIBELLE, 0))) {
            LOGFONTW stPolice{};
            clTexte->GetPolice(stPolice);
            pclDialogue->FixeTexte(clTexte->nGetCouleurTexte(), stPolice);
        }
    // Any other way out leaves the properties of the control untouched.
    if (pclDialogue->nOuvreModal() != DIALOGUE_VALIDE) return false;
    clOnglet.SetPropriete(PROP_ATTANIMPARAM, pclDialogue->clGetAnimation());
    // Only a zero is replaced, so a start setting that was already made is kept.
    if (!clElement.nLitProp(PROP_ANIMATIONINITIAL)) clOnglet.SetProprieteEntier(PROP_ANIMATIONINITIAL, 1);
    return true;
}
