/*
 * Runs the part that toggle switch tabs have in common: it edits two child elements, one per
 * position, along with the control's own properties, and draws a sketch of the captions. The
 * children's values are read into m_tabOptions and shown in controls whose names end in the
 * position. Before changes are counted, the controls are read back; the differences are then
 * applied to the children, and a successful application fills everything again. The display mode
 * decides both the sketch and which alignment and width controls can be used. In template mode the
 * positions are filled but neither counted nor applied.
 */
#include "description/framework/toggle_switch_tab_base.h"

#include "dialogs/runtime/list_rows_and_questions.h"
#include "platform/live/interface/property_ids.h"

#include <algorithm>

namespace {

constexpr const char16_t *APERCU = u"IMG_ApercuIAB", *PLANCHE = u"IMG_PlancheIAB";
constexpr int IMAGES_BASCULE = 81;
constexpr SIZE TAILLE_CROQUIS{352, 32}; // off, then on

constexpr int MODE_DANSCURSEUR = 0, MODE_DANSGLISSIERE = 1, MODE_DERNIER = 4;
constexpr int CADRAGE_PARDEFAUT = 2;

// One picture of the sheet for a pair of mode and alignment. The pairs are unique, so the order of
// the rows doesn't matter.
struct stCROQUIS
{
    int nMode, nCadrage;
    int nImage, nImageDemi; // with a cursor of its usual width, and of half the slide
};
// In mode 0 the usual width has picture 0, which is never shown because that mode always takes the
// half one. In the other rows the half picture comes 16 after the usual one: mode 1 with alignment
// 2 has 3 and 19.
constexpr stCROQUIS CROQUIS[] = {{0, 2, 0, 1},   {1, 0, 2, 18},  {1, 2, 3, 19},  {1, 1, 4, 20},  {2, 1, 6, 22},
                                 {2, 2, 7, 23},  {2, 0, 8, 24},  {4, 1, 10, 26}, {4, 2, 11, 27}, {4, 0, 12, 28},
                                 {3, 1, 14, 30}, {3, 2, 15, 31}, {3, 0, 16, 32}};

} // namespace

// There is one initialiser per position, so a change of NB_OPTIONS must be followed here.
CFOngletInterrupteurABasculeCommun::CFOngletInterrupteurABasculeCommun(const stCREATIONONGLET& stCreation)
    : CFOngletChamp(stCreation), m_tabOptions{CInfoPourSubElement(NB_OPTIONS), CInfoPourSubElement(NB_OPTIONS)}
{
}

CKXDialog::tACTIONS CFOngletInterrupteurABasculeCommun::pGetTableActions()
{
    // Made at the first call, then shared by all later ones; it extends the table of the base
    // class.
    static const CActions s_cl(CFOngletChamp::pGetTableActions(),
                               {{u"OnUpdateApercuIAB", &CFOngletInterrupteurABasculeCommun::OnMajApercu}});
    return s_cl;
}

void CFOngletInterrupteurABasculeCommun::nInitDialogue()
{
    using C = CFOngletInterrupteurABasculeCommun;
    // Closes when the method returns, on the early returns too, so the update pass comes after the
    // procedures below have been registered.
    const CFOngletAutoAllUpdateUI clPortee(*this);
    CFOngletChamp::nInitDialogue();
    RemplitOptions();
    // Template mode stops after the values: it gets no state procedures and no sketch.
    if (m_bModeGabaritChamp) return;
    AjouteMajUI<&C::MajEtatCadrageInterne>(pszGetNomChampPropriete(PROP_ATTCADRAGEHLIBELLEOPTION_INTERNE));
    AjouteMajUI<&C::MajEtatLargeurCurseur>(pszGetNomChampPropriete(PROP_ATTLARGEURCURSEUR_DEMIGLISSIERE));
    AjouteMajUI<&C::MajEtatCadrageExterne>(u"CFI_ModeAffichageIAB");
    if (!bChampExiste(PLANCHE)) return;
    nImageDeclarePlanche(IMAGES_BASCULE, sLitValeurChamp(PLANCHE), TAILLE_CROQUIS.cx, TAILLE_CROQUIS.cy);
    OnMajApercu();
}

// ---- Both positions -------------------------------------------------------------------------------------------------

template <class F>
void CFOngletInterrupteurABasculeCommun::PourChaqueValeur(const F& f)
{
    // The suffixes are in the order of the child elements: for a control "X", child 0 uses
    // "X_OFF_" and child 1 "X_ON_". Values without a control are passed over and keep what was
    // read from the child.
    constexpr const char16_t* SUFFIXES[NB_OPTIONS] = {u"_OFF_", u"_ON_"};
    for (int i = 0; i < NB_OPTIONS; ++i)
        for (const stPROPSOUSELEMENT& st : pGetTableProprietesOptions())
            if (const CXYString sChamp = sChaineFormatee(u"%s%s", st.pszChamp, SUFFIXES[i]); bChampExiste(sChamp))
                f(m_tabOptions[i], st, clGetOption(i).nGetTypeElement(), sChamp);
}

void CFOngletInterrupteurABasculeCommun::RemplitOptions()
{
    // Reads the children first; the loop after it only copies these values to the controls.
    for (int i = 0; i < NB_OPTIONS; ++i)
        m_tabOptions[i].LitSousElement(pGetTableProprietesOptions(), *pGetModifieur(), clGetOption(i));
    PourChaqueValeur([&](auto& clInfo, const stPROPSOUSELEMENT& st, int nType, const CXYString& sChamp) {
        clInfo.EcritChamp(st.nCle, *pGetModifieur(), st.nId, nType, sChamp);
        if (!bModifiable()) ActiveChamp(sChamp);
    });
}

void CFOngletInterrupteurABasculeCommun::LitOptions()
{
    PourChaqueValeur([&](auto& clInfo, const stPROPSOUSELEMENT& st, int nType, const CXYString& sChamp) {
        clInfo.LitChamp(st.nCle, *pGetModifieur(), st.nId, nType, sChamp);
    });
}

int CFOngletInterrupteurABasculeCommun::nGetNbModifsSpecifiques()
{
    if (m_bModeGabaritChamp) return 0;
    // Needed before counting, or the differences would miss what has been typed since the last
    // reading.
    LitOptions();
    int nNb = 0;
    for (int i = 0; i < NB_OPTIONS; ++i)
        nNb += m_tabOptions[i].nCompteDifferences(pGetTableProprietesOptions(), clGetOption(i));
    return nNb;
}

// Applies what LitOptions last read and doesn't look at the controls itself, so
// nGetNbModifsSpecifiques has to run first. The first failure ends it, and the position after it
// isn't tried. In template mode the loop never starts and the result is true.
bool CFOngletInterrupteurABasculeCommun::bAppliqueModifsSpecifiques()
{
    for (int i = 0; !m_bModeGabaritChamp && i < NB_OPTIONS; ++i)
        if (!m_tabOptions[i].bAppliqueDifferences(pGetTableProprietesOptions(), clGetOption(i), *this)) return false;
    return true;
}

bool CFOngletInterrupteurABasculeCommun::ApresApplication(bool bApplique)
{
    if (!CFOngletChamp::ApresApplication(bApplique)) return false;
    // After an application the children are read again, so that later differences count from the
    // new values.
    if (bApplique) RemplitOptions();
    return true;
}

// ---- Display mode ---------------------------------------------------------------------------------------------------

void CFOngletInterrupteurABasculeCommun::OnMajApercu()
{
    if (!bChampExiste(APERCU)) return;
    // Runs before the mode is read, so that what an override changes in the properties shows in
    // the sketch.
    AvantMajApercu();
    const int nMode = nGetPropriete(PROP_ATTMODEAFFICHAGEINTERRUPTEURBASCULE);
    int nCadrage = CADRAGE_PARDEFAUT;
    // Mode 0 and values out of range keep alignment 2. Mode 1 has the caption inside the slide and
    // uses the internal alignment; modes 2 to 4 use the external one.
    if (nMode > MODE_DANSCURSEUR && nMode <= MODE_DERNIER)
        nCadrage = nGetProprieteDefaut(nMode == MODE_DANSGLISSIERE ? PROP_ATTCADRAGEHLIBELLEOPTION_INTERNE
                                                                   : PROP_ATTCADRAGEHLIBELLEOPTION,
                                       CADRAGE_PARDEFAUT);
    // Mode 0 counts as half width without asking the property.
    const bool bDemi = nMode == MODE_DANSCURSEUR || nGetProprieteConvertie(PROP_ATTLARGEURCURSEUR_DEMIGLISSIERE);
    const auto* pst = std::ranges::find_if(
        CROQUIS, [&](const stCROQUIS& st) { return st.nMode == nMode && st.nCadrage == nCadrage; });
    // 0 also stands for no picture, so a pair that isn't in the table clears the sketch. Mode 3
    // with alignment 1 gives 14, or 30 with a half-width cursor; mode 0 gives 1.
    const int nImage = pst == std::end(CROQUIS) ? 0 : bDemi ? pst->nImageDemi : pst->nImage;
    EcritValeurChamp(APERCU, nImage ? sImageElement(IMAGES_BASCULE, nImage) : CXYString());
    // The mode may have changed, so the procedures below have to run again.
    MetAJourUIChamp();
}

void CFOngletInterrupteurABasculeCommun::DefinitSelonMode(CKXDialUICmd& clCommande, UINT nIdRaison)
{
    const bool bLibre = nGetPropriete(PROP_ATTMODEAFFICHAGEINTERRUPTEURBASCULE) != MODE_DANSCURSEUR;
    // The reason is passed only when the control is greyed.
    DefinitEtatActivation(clCommande, bLibre, bLibre ? 0 : nIdRaison);
}

void CFOngletInterrupteurABasculeCommun::MajEtatCadrageInterne(CKXDialUICmd& clCommande)
{
    DefinitSelonMode(clCommande, 43746);
}

void CFOngletInterrupteurABasculeCommun::MajEtatLargeurCurseur(CKXDialUICmd& clCommande)
{
    DefinitSelonMode(clCommande, 43772);
}

void CFOngletInterrupteurABasculeCommun::MajEtatCadrageExterne(CKXDialUICmd& clCommande)
{
    using enum CKXDialUICmd::eCHOIX;
    // This one is hidden rather than greyed: modes 0 and 1 don't show it, modes from 2 on do.
    clCommande.m_eVisible = nGetPropriete(PROP_ATTMODEAFFICHAGEINTERRUPTEURBASCULE) > MODE_DANSGLISSIERE ? OUI : NON;
}
