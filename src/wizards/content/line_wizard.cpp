#include "wizards/content/line_wizard.h"

#include "dialogs/runtime/list_rows_and_questions.h"
#include "platform/live/interface/type_codes.h"
#include "view/document/window_document.h"

#include <algorithm>

namespace {
constexpr const char16_t *GENRES = u"ZR_ChoixLigne", *GENRE = u"ATT_ZRLigneIdChoix";
constexpr UINT GENRE_PERSONNALISE = 22165;
constexpr int PAGE_GENRES = 1, PAGE_DESCRIPTION = 2;

constexpr struct
{
    UINT nGenre;
    const char16_t* pszImage;
    STDescriptionZoneContenu stDescription;
} s_tabGenres[] = {
    {22155, u"format-align-left", {TYPE_ZONEMULTILIGNE, 2, 0, 0, 1, 0}},
    {22156, u"format-list-bulleted", {TYPE_ZONEMULTILIGNE, 2, 0, 1, 1, 0}},
    {22157, u"format-align-justify", {TYPE_ZONEMULTILIGNE, 2, 0, 3, 0, 0}},
    {22158, u"image", {TYPE_ZONEMULTILIGNE, 2, 1, 0, 1, 0}},
    {22159, u"information-outline", {TYPE_ZONEMULTILIGNE, 2, 0, 0, 2, 0}},
    {22160, u"image-area", {TYPE_ZONEMULTILIGNE, 2, 1, 0, 2, 0}},
    {22186, u"check", {TYPE_ZONEMULTILIGNE, 6, 0, 0, 0, 0}},
    {22162, u"toggle-switch", {TYPE_ZONEMULTILIGNE, 2, 0, 0, 3, 0}},
    {22163, u"toggle-switch-off", {TYPE_ZONEMULTILIGNE, 2, 1, 0, 3, 0}},
    {22161, u"crop-square", {TYPE_ZONEMULTILIGNE, 0, 0, 0, 0, 0}},
    {GENRE_PERSONNALISE, u"pencil", {TYPE_ZONEMULTILIGNE, 2, 0, 0, 1, 0}},
};
} // namespace

CFAssLigneZoneMultiligne::CFAssLigneZoneMultiligne(CDocFenetre& clDoc, const stLIGNE& stLigne, HWND hParent)
    : CKXAssist(u"AssLigneZoneMultiligne", hParent),
      m_clDoc(clDoc),
      m_stDepart(stLigne),
      m_clConfiguration(u"FENINT_ZoneContenuIOS", &clGetChamps())
{
    m_nDernierPlan = PAGE_DESCRIPTION;
}

const char16_t* CFAssLigneZoneMultiligne::pszGetImage(UINT nGenre)
{
    const auto* pst = std::ranges::find(s_tabGenres, nGenre, [](const auto& st) { return st.nGenre; });
    return pst == std::end(s_tabGenres) ? u"" : pst->pszImage;
}

CKXDialog::tACTIONS CFAssLigneZoneMultiligne::pGetTableActions()
{
    static const stACTIONDIALOGUE s_tab[] = {{u"OnSelTypeLigne", &CFAssLigneZoneMultiligne::OnSelTypeLigne}};
    return s_tab;
}

// Switches are those of phones.
void CFAssLigneZoneMultiligne::Prepare()
{
    int nChoisie = 1, nLigne = 0;
    nZoneRepeteeVide(GENRES);
    for (const auto& st : s_tabGenres) {
        if (st.stDescription.nModePuce == PUCE_INTERRUPTEUR && !m_clDoc.bPlateformeMobileDocument()) continue;
        const CXYString tabAttributs[] = {st.pszImage, sTexteRessource(st.nGenre), sChaineFormatee(u"%d", st.nGenre)};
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
    const auto* pst = std::ranges::find(s_tabGenres, nGenre, [](const auto& st) { return st.nGenre; });
    if (pst == std::end(s_tabGenres) || nGenre == m_nGenre) return;
    m_nGenre = nGenre;
    m_clConfiguration.FixeConfiguration(pst->stDescription);
}

// A line of one's own may be finished at once, too.
void CFAssLigneZoneMultiligne::OnSelTypeLigne()
{
    const int nLigne = nZoneRepeteeSelection(GENRES, 1);
    if (nLigne <= 0) return;
    const bool bPersonnalisee = nLitValeurChampInd(GENRE, nLigne) == static_cast<int>(GENRE_PERSONNALISE);
    m_nDernierPlan = bPersonnalisee ? PAGE_DESCRIPTION : PAGE_GENRES;
    if (m_nPlan == PAGE_GENRES) AllerAuPlan(PAGE_GENRES);
    if (bPersonnalisee) ActiveChamp(u"TERMINER");
}

void CFAssLigneZoneMultiligne::ApresEntreePlan(int nPlan, bool bEnAvant)
{
    if (nPlan == 0 && bEnAvant) Prepare();
    if (nPlan == PAGE_GENRES) OnSelTypeLigne();
}

bool CFAssLigneZoneMultiligne::bPlanValide(int nPlan)
{
    if (nPlan == PAGE_GENRES) Synchronise();
    return true;
}

int CFAssLigneZoneMultiligne::nPlanSuivant(int nPlan) { return nPlan == PAGE_GENRES ? PAGE_DESCRIPTION : m_nDernierPlan; }
