#include "wizards/content/line_wizard.h"

#include "dialogs/runtime/list_rows_and_questions.h"
#include "elements/window/window_element.h"
#include "objects/platforms/platform_rules.h"
#include "objects/window/edited_document.h"
#include "platform/live/interface/type_codes.h"

#include <algorithm>

namespace {
constexpr const char16_t *GENRES = u"ZR_ChoixLigne", *GENRE = u"ATT_ZRLigneIdChoix";
constexpr UINT GENRE_PERSONNALISE = 22165;
constexpr int PAGE_GENRES = 1, PAGE_DESCRIPTION = 2;

// Illustrations of the kinds. A switch looks like those of its system.
constexpr int IMAGES = 147, INTERRUPTEUR = -1;
constexpr struct
{
    UINT nGenre;
    int nImage;
    STDescriptionZoneContenu stDescription;
} s_tabGenres[] = {
    {22155, 1, {TYPE_ZONEMULTILIGNE, 2, 0, 0, 1, 0}},
    {22156, 2, {TYPE_ZONEMULTILIGNE, 2, 0, 1, 1, 0}},
    {22157, 3, {TYPE_ZONEMULTILIGNE, 2, 0, 3, 0, 0}},
    {22158, 4, {TYPE_ZONEMULTILIGNE, 2, 1, 0, 1, 0}},
    {22159, 5, {TYPE_ZONEMULTILIGNE, 2, 0, 0, 2, 0}},
    {22160, 6, {TYPE_ZONEMULTILIGNE, 2, 1, 0, 2, 0}},
    {22186, 9, {TYPE_ZONEMULTILIGNE, 6, 0, 0, 0, 0}},
    {22162, INTERRUPTEUR, {TYPE_ZONEMULTILIGNE, 2, 0, 0, 3, 0}},
    {22163, INTERRUPTEUR, {TYPE_ZONEMULTILIGNE, 2, 1, 0, 3, 0}},
    {22161, 10, {TYPE_ZONEMULTILIGNE, 0, 0, 0, 0, 0}},
    {GENRE_PERSONNALISE, 10, {TYPE_ZONEMULTILIGNE, 2, 0, 0, 1, 0}},
};

const auto* pstGetGenre(UINT nGenre)
{
    const auto* pst = std::ranges::find(s_tabGenres, nGenre, [](const auto& st) { return st.nGenre; });
    return pst == std::end(s_tabGenres) ? nullptr : pst;
}
} // namespace

CFAssLigneZoneMultiligne::CFAssLigneZoneMultiligne(CDocEdite& clDoc, const stLIGNE& stLigne, HWND hParent)
    : CKXAssist(u"AssLigneZoneMultiligne", hParent),
      m_clDoc(clDoc),
      m_stDepart(stLigne),
      m_clConfiguration(u"FENINT_ZoneContenuIOS", &clGetChamps())
{
    m_nDernierPlan = PAGE_DESCRIPTION;
}

CXYString CFAssLigneZoneMultiligne::sGetImage(UINT nGenre, const CFenPlateformeBase* pclRegles)
{
    constexpr int IMAGE_IOS = 7, IMAGE_AUTRE = 11; // the next one has a pictogram, too
    const auto* pst = pstGetGenre(nGenre);
    if (!pst) return {};
    if (pst->nImage != INTERRUPTEUR) return sImageElement(IMAGES, pst->nImage);
    const bool bIOS = pclRegles && pclRegles->bParmi(REGLES_IOS);
    return sImageElement(IMAGES, (bIOS ? IMAGE_IOS : IMAGE_AUTRE) + (pst->stDescription.nVignette != 0));
}

CKXDialog::tACTIONS CFAssLigneZoneMultiligne::pGetTableActions()
{
    using C = CFAssLigneZoneMultiligne;
    static const CActions s_cl(CKXAssist::pGetTableActions(),
                               {{u"OnSelTypeLigne", &C::OnSelTypeLigne}, {u"PostInitCreation", &C::OnApresCreation}});
    return s_cl;
}

void CFAssLigneZoneMultiligne::OnApresCreation() { nChampRedispose(MAFENETRE); }

// Switches are those of phones.
void CFAssLigneZoneMultiligne::Prepare()
{
    const CFenPlateformeBase* pclRegles = m_clDoc.pGetElementRacine()->pGetPlateformeElement();
    int nChoisie = 1, nLigne = 0;
    nZoneRepeteeVide(GENRES);
    for (const auto& st : s_tabGenres) {
        if (st.stDescription.nModePuce == PUCE_INTERRUPTEUR && !m_clDoc.bPlateformeMobileDocument()) continue;
        const CXYString tabAttributs[] = {sGetImage(st.nGenre, pclRegles), sTexteRessource(st.nGenre),
                                          sChaineFormatee(u"%d", st.nGenre)};
        nZoneRepeteeAjouteLigne(GENRES, tabAttributs);
        ++nLigne;
        if (st.nGenre == m_stDepart.nGenre) nChoisie = nLigne;
    }
    m_clConfiguration.FixeContexte(*m_clDoc.pGetObjetFenetre(), &m_clDoc);
    m_clConfiguration.Initialise();
    nZoneRepeteeSelectionne(GENRES, nChoisie);
    if (m_stDepart.nGenre == GENRE_PERSONNALISE) {
        m_nGenre = GENRE_PERSONNALISE;
        m_clConfiguration.FixeConfiguration(m_stDepart.stDescription);
    }
    Synchronise();
    OnSelTypeLigne();
}

void CFAssLigneZoneMultiligne::Synchronise()
{
    const int nLigne = nZoneRepeteeSelection(GENRES, 1);
    const auto nGenre = static_cast<UINT>(nLigne > 0 ? nLitValeurChampInd(GENRE, nLigne) : 0);
    const auto* pst = pstGetGenre(nGenre);
    if (!pst || nGenre == m_nGenre) return;
    m_nGenre = nGenre;
    m_clConfiguration.FixeConfiguration(pst->stDescription);
}

// A line of one's own may be finished at once, too.
void CFAssLigneZoneMultiligne::OnSelTypeLigne()
{
    const int nLigne = nZoneRepeteeSelection(GENRES, 1);
    if (nLigne <= 0) return;
    const bool bPersonnalisee = nLitValeurChampInd(GENRE, nLigne) == static_cast<int>(GENRE_PERSONNALISE);
    Synchronise(); // the example follows
    m_nDernierPlan = bPersonnalisee ? PAGE_DESCRIPTION : PAGE_GENRES;
    if (m_nPlan == PAGE_GENRES) AllerAuPlan(PAGE_GENRES);
    if (bPersonnalisee) ActiveChamp(u"TERMINER");
}

void CFAssLigneZoneMultiligne::ApresEntreePlan(int nPlan, bool bEnAvant)
{
    if (nPlan == 0 && bEnAvant) Prepare();
    if (nPlan == PAGE_GENRES) OnSelTypeLigne();
    // The kinds have their settings; only a line of one's own is described.
    AfficheMasqueChamp(u"FENINT_ZoneContenuIOS.GR_Parametres", m_nPlan == PAGE_DESCRIPTION);
    m_clConfiguration.FixeConfiguration(m_clConfiguration.stGetConfiguration()); // the example has moved
}

bool CFAssLigneZoneMultiligne::bPlanValide(int nPlan)
{
    if (nPlan == PAGE_GENRES) Synchronise();
    return true;
}

bool CFAssLigneZoneMultiligne::bPeutTerminer()
{
    if (m_nPlan == PAGE_GENRES) Synchronise();
    return true;
}

int CFAssLigneZoneMultiligne::nPlanSuivant(int nPlan)
{
    return nPlan == PAGE_GENRES ? PAGE_DESCRIPTION : m_nDernierPlan;
}
