/*
 * Builds style elements from rows of data and carries their own values between the looks, the
 * element and the controls of the pane. A row registered by CElementsStyle is completed in
 * pCreeElementDecrit from the control's list of parts, then handed to the constructor of its
 * class. After that LitEtatSource takes the values from the looks, EcritEtatVolet shows them,
 * bRelitEtat reads the controls back and compares with what MemoriseEtat kept, and EcritEtatSource
 * writes to the looks. PrepareControles has to run before a colour is shown or read back, since it
 * makes the object behind the colour list.
 */
#include "styles/parts/described_parts.h"

#include "base/containers/name_tables.h"
#include "base/files/paths.h"
#include "base/host/host_services.h"
#include "base/text/text_helpers.h"
#include "dialogs/fields/colour_choices.h"
#include "dialogs/fields/host_inputs.h"
#include "dialogs/runtime/list_rows_and_questions.h"
#include "elements/base/element.h"
#include "elements/looks/palette_context.h"
#include "elements/looks/style_state.h"
#include "platform/windows/user.h"

#include <cmath>
#include <map>

// ---- Factory --------------------------------------------------------------------------------------------------------

namespace {
// Rows join it while the library is loaded.
auto& tabElementsDecrits()
{
    // A static inside the function exists from its first use, so rows registered by static objects
    // of other source files find it ready, whatever order those are constructed in. The keys are
    // views: the class names have to live as long as the table.
    static std::map<std::u16string_view, std::pair<stELEMENTSTYLE, PFNELEMENTDECRIT>> s_tab;
    return s_tab;
}

CStyleElement* pCreeElementDecrit(CEBase& clElement, const stPARTIESTYLE& stPartie)
{
    // at() throws std::out_of_range for a class without a row. The st below is a copy, so what is
    // filled in for one control never reaches the shared row.
    const auto& [stElement, pfnNouveau] = tabElementsDecrits().at(stPartie.pszClasse);
    stCREATIONELEMENTSTYLE st{stElement, clElement, stPartie};
    // With DU_CHAMP the identifier comes from the control's row. If that holds 0 and the class
    // doesn't take its options from there, the options field carries the identifier: 0 with
    // options 165 gives 165, while with bOptionsDuChamp it stays 0.
    if (st.nIdentifiant == stELEMENTSTYLE::DU_CHAMP)
        st.nIdentifiant =
            stPartie.nIdentifiant || st.bOptionsDuChamp ? stPartie.nIdentifiant : static_cast<int>(stPartie.dwOptions);
    if (st.bOptionsDuChamp && stPartie.dwOptions) st.dwOptions = stPartie.dwOptions;
    if (!st.pfnPositions) st.pfnPositions = stPartie.pfnPositions;
    // Has to follow the choice of the identifier, or the part would be looked up for DU_CHAMP,
    // which is -1.
    if (!st.nPartie) st.nPartie = nGetPartieElementStyle(st.nIdentifiant, clElement.nGetTypeElement());
    return pfnNouveau(st);
}
} // namespace

CElementsStyle::CElementsStyle(PFNELEMENTDECRIT pfnNouveau, std::initializer_list<stELEMENTSTYLE> tabElements)
{
    for (const stELEMENTSTYLE& st : tabElements) {
        // A later row with the same class name replaces the earlier one. The row is copied, but
        // the arrays behind its spans aren't, so they have to outlive the table.
        tabElementsDecrits().insert_or_assign(st.pszClasse, std::pair(st, pfnNouveau));
        const CClasseElementStyle clClasse(st.pszClasse, pCreeElementDecrit);
    }
}

// ---- One own value --------------------------------------------------------------------------------------------------

struct CStyleElementDecrit::stVALEUR : stVALEURPROPRE
{
    CAny clValeur, clMemorisee;
    std::unique_ptr<COptionCouleurEx> pclCouleurs; // once the pane has prepared it
    CTReference<IFDCSaisieImage> pclImage;         // likewise

    eGenreAttribut eGenre() const { return eGetGenreAttribut(stPlace.nAttribut); }
    void Fixe(const CAny& cl) { clValeur = clConvertitValeurStyle(stPlace.nAttribut, cl); }
    void Fixe(int n)
    {
        Fixe(eGenre() == eGenreAttribut::COULEUR ? clValeurCouleur(static_cast<COLORREF>(n)) : CAny(n));
    }
    int nGet() const
    {
        int n = 0;
        clValeur.nLitNumerique(&n);
        return n;
    }
    static constexpr double MILLE = 1000;

    template <class F>
    void PourChaqueCote(F&& fCote) const
    {
        for (const auto& [pszFin, pCote] :
             {std::pair{u"_H", &RECT::top}, {u"_B", &RECT::bottom}, {u"_G", &RECT::left}, {u"_D", &RECT::right}})
            fCote((std::u16string(pszControle) + pszFin).c_str(), pCote);
    }
    // MulDiv rounds to the nearest: 127 and 128 both give 50. Turning 50 back gives 128, so Relit
    // compares the percentages first, and a 127 that nobody touched isn't changed to 128.
    int nGetPourcentage() const { return MulDiv(nGet(), 100, 255); }

    bool bModifiee() const
    {
        if (bMemeValeurStyle(clValeur, clMemorisee)) return false;
        // Texts that differ as strings still count as unchanged when they name the same path.
        return eGenre() != eGenreAttribut::TEXTE || !bMemeChemin(clValeur.sVersTexte(), clMemorisee.sVersTexte());
    }

    void Prepare(const stCONTEXTEPALETTE& stContexte)
    {
        // Emptied first, so that preparing the pane again doesn't double the rows.
        if (!tabChoix.empty()) nListeVide(pszControle);
        for (const stCHOIXSTYLE& st : tabChoix) AjouteElementListeResValeur(pszControle, st.nIdTexte, st.nValeur);
        if (eSaisie == eSaisieStyle::IMAGE) PrepareImage(stContexte.sRepertoireImages);
        if (eSaisie != eSaisieStyle::COULEUR) return;
        // Several parts may use one list: its popup has to find that of the part which is shown.
        if (!pclCouleurs)
            pclCouleurs =
                std::make_unique<COptionCouleurEx>(pszControle, OPTCOULEUR_USUELLES | OPTCOULEUR_NONDEFINI | dwListe);
        if (stContexte.ptabCouleursAjoutees) pclCouleurs->FixeListeCouleursAjoutees(*stContexte.ptabCouleursAjoutees);
        if (stContexte.pclPalette) pclCouleurs->FixePaletteEtOption(stContexte.pclPalette);
        pclCouleurs->RemplitPalette(stContexte.hProprietaire ? stContexte.hProprietaire : pHandleFenetreEnCours());
    }

    // The picture's thumbnail and button are the host's.
    void PrepareImage(const CXYString& sRepertoire)
    {
        // Once pclImage exists the service isn't asked for again, so a later context with another
        // directory has no effect on it. If the host has no such service or returns null, the next
        // Prepare tries again.
        auto* pclService = pclImage ? nullptr : nAppelleApplicationHote<IServiceSaisieImage>(SERVICE_SAISIEIMAGE);
        if (!pclService) return;
        const auto pclOptions = clCreeCompte<CSaisieImageFDCOptionBase>();
        pclOptions->m_sRepertoire = sRepertoire;
        if (stImage.nGenre) pclOptions->RemplaceParValeurUnique(stImage.nGenre);
        if (stImage.pszNbEtats) pclOptions->FixeNbEtatsChamp(stImage.pszNbEtats);
        if (stImage.nCote > 0) pclOptions->m_szTaille = {stImage.nCote, stImage.nCote};
        if (stImage.bVectorielle) pclOptions->m_tabExtensions.emplace_back(u"svg");
        pclImage = pclService->pCree(pszControle, pclOptions.pclGet());
        if (pclImage) pclImage->Initialise();
    }

    // Has to stay the inverse of Relit for each kind of control: what one adds, scales or masks,
    // the other undoes. 1500 thousandths show as 1.5, and the value 0 of a LIGNE selects row 1.
    void Montre() const
    {
        using enum eSaisieStyle;
        if (eSaisie == VALEUR) EcritValeurChampType7(pszControle, clValeur);
        if (eSaisie == IMAGE) EcritValeurChamp(pszControle, clValeur.sVersTexte());
        if (eSaisie == MILLIEMES) EcritValeurChampReel(pszControle, nGet() / MILLE);
        if (eSaisie == OPTION) EcritBooleenChampLigne1(pszControle, nGet());
        if (eSaisie == DRAPEAU) EcritBooleenChampLigne1(pszControle, nGet() & nMasque);
        if (eSaisie == MARGES)
            PourChaqueCote([&](const CXYString& sChamp, LONG RECT::*pCote) {
                EcritValeurChampEntier(sChamp, stRecordValeur<RECT>(clValeur).*pCote);
            });
        if (eSaisie == LIGNE) SelectionneLigne(pszControle, nGet() + 1);
        if (eSaisie == CACHEE) SelectionneLigne(pszControle, nListeCherche(pszControle, nGet()));
        if (eSaisie == NOTE) EcritPropChamp(pszControle, PROP_NOTE, clValeur.sVersTexte());
        if (eSaisie == LIGNENOTE) EcritLigneNote();
        if (eSaisie == POURCENTAGE) EcritValeurChampEntier(pszControle, nGetPourcentage());
        if (pclCouleurs) pclCouleurs->SelectionneCouleur(static_cast<COLORREF>(nGet()));
    }

    std::vector<CXYString> tabLignesNote() const
    {
        std::vector<CXYString> tab;
        CXYString sNote = sLitPropChaineChamp(pszControle, PROP_NOTE), sLigne;
        sNote.Remplace(u"\r\n", u"\n");
        for (int i = 0; sNote.bChamp(i, u"\n", sLigne); ++i) tab.push_back(sLigne);
        // Line nMasque has to exist, since the callers index it: a note of one line with nMasque 2
        // grows to three, the new ones empty.
        tab.resize(std::max<std::size_t>(tab.size(), nMasque + 1));
        return tab;
    }
    void EcritLigneNote() const
    {
        std::vector<CXYString> tab = tabLignesNote();
        tab[nMasque] = eGenre() == eGenreAttribut::TEXTE ? clValeur.sVersTexte() : sChaineFormatee(u"%d", nGet());
        CXYString sNote = tab.front();
        for (std::size_t i = 1; i < tab.size(); ++i) sNote += sChaineFormatee(u"\r\n%s", tab[i]);
        EcritPropChamp(pszControle, PROP_NOTE, sNote);
    }
    // For a number, _wtoi turns text without digits into 0, which is then raised to nMinimum:
    // "abc" gives 1 where the minimum is 1.
    void LitLigneNote()
    {
        const CXYString sLigne = tabLignesNote()[nMasque];
        if (eGenre() == eGenreAttribut::TEXTE)
            clValeur.AffecteChaine(sLigne);
        else
            Fixe(std::max(_wtoi(sLigne.sGetChaine()), nMinimum));
    }

    // A list in which nothing is selected leaves the value as it is.
    void Relit()
    {
        using enum eSaisieStyle;
        const bool bTexte = eGenre() == eGenreAttribut::TEXTE;
        if (eSaisie == VALEUR && eGenre() == eGenreAttribut::REEL)
            clValeur.AffecteReel(pLitValeurChampReel(pszControle));
        else if (eSaisie == VALEUR)
            Fixe(bTexte ? CAny(sLitValeurChamp(pszControle).sGetChaine())
                        : CAny(std::max(nLitValeurChamp(pszControle), nMinimum)));
        if (eSaisie == IMAGE) clValeur.AffecteChaine(sLitValeurChamp(pszControle));
        // Rounded, as a cast would drop a thousandth when the product falls just below a whole
        // number.
        if (eSaisie == MILLIEMES) Fixe(static_cast<int>(std::lround(pLitValeurChampReel(pszControle) * MILLE)));
        if (eSaisie == OPTION) Fixe(nLitValeurChampInd(pszControle, 1));
        // Only the masked bits follow the box: with mask 4, a value of 5 becomes 1 when the box is
        // cleared and 5 again when it is ticked.
        if (eSaisie == DRAPEAU) Fixe((nGet() & ~nMasque) | (nLitValeurChampInd(pszControle, 1) ? nMasque : 0));
        if (eSaisie == MARGES) {
            RECT rc;
            PourChaqueCote([&](const CXYString& sChamp, LONG RECT::*pCote) { rc.*pCote = nLitValeurChamp(sChamp); });
            clValeur = clValeurRecord(rc);
        }
        if (eSaisie == LIGNE && nLitValeurChamp(pszControle) > 0) Fixe(nLitValeurChamp(pszControle) - 1);
        if (eSaisie == CACHEE && nLitValeurChamp(pszControle) > 0) Fixe(_wtoi(sListeValeurSelectionnee(pszControle)));
        if (eSaisie == NOTE) clValeur.AffecteChaine(sLitPropChaineChamp(pszControle, PROP_NOTE));
        if (eSaisie == LIGNENOTE) LitLigneNote();
        // Several values have the same percentage: one that wasn't touched stays.
        if (eSaisie == POURCENTAGE && nLitValeurChamp(pszControle) != nGetPourcentage())
            Fixe(MulDiv(nLitValeurChamp(pszControle), 255, 100));
        if (pclCouleurs && pclCouleurs->bSelectionValide())
            Fixe(static_cast<int>(pclCouleurs->nGetCouleurSelectionneeNormalisee()));
    }
};

// ---- The element ----------------------------------------------------------------------------------------------------

CStyleElementDecrit::CStyleElementDecrit(const stCREATIONELEMENTSTYLE& st, DWORD dwOptionsEnPlus)
    : CStyleElement(st.nCategorie, st.nIdentifiant,
                    (st.dwOptions | dwOptionsEnPlus) & ~(st.clElement.bPlateformeMobile() ? st.dwOptionsBureau : 0),
                    st.pszControle),
      m_tabVoiles(st.tabVoiles),
      m_tabZones(st.tabZones),
      m_nTypeImageCadre(st.nTypeImageCadre),
      m_nIdCouleur(st.nIdCouleur),
      m_nIdCouleur2(st.nIdCouleur2),
      m_pszGroupe(st.pszGroupe)
{
    // clGetPremiere and bLitCommun read front(), so nNbEtats has to be 1 or more unless a derived
    // class fills the list itself.
    for (int nEtat = 0; nEtat < st.nNbEtats; nEtat++) m_tabParties.push_back({st.nPartie, 0, nEtat});
    if (st.pfnPositions) m_tabPositions = st.pfnPositions(st.clElement.bPlateformeMobile());
    for (stVALEURPROPRE stValeur : st.tabValeurs) {
        if (!stValeur.stPlace.nPartie) stValeur.stPlace.nPartie = st.nPartie;
        if (st.clElement.bPlateformeMobile()) stValeur.stImage.bVectorielle = false;
        const CAny clNeutre = clConvertitValeurStyle(stValeur.stPlace.nAttribut, CAny());
        m_tabValeurs.push_back({stValeur, clNeutre, clNeutre, nullptr, {}});
    }
    // With neither positions nor own values, the default list has nothing to offer, so the element
    // gives up ELTSTYLE_VOLET. One that names another control keeps it.
    if (m_tabPositions.empty() && m_tabValeurs.empty() && sGetNomControle() == LISTE_POSITIONLIBELLE)
        FixeOptions(dwGetOptions() & ~ELTSTYLE_VOLET);
}

// Defined here because destroying the vector needs the complete stVALEUR, which the header only
// declares.
CStyleElementDecrit::~CStyleElementDecrit() = default;

CTReference<ILibelle> CStyleElementDecrit::clGetPremiere(IApparence& clLooks) const
{
    return clLibelleStyle(clLooks, m_tabParties.front().nPartie, m_tabParties.front().nEtat);
}

const CAny& CStyleElementDecrit::clGetValeur(int nIndice) const { return m_tabValeurs.at(nIndice).clValeur; }
void CStyleElementDecrit::FixeValeur(int nIndice, const CAny& clValeur) { m_tabValeurs.at(nIndice).Fixe(clValeur); }

int CStyleElementDecrit::SetEtatCourant(int nEtat)
{
    // Without positions the first own value is the state, so it is set there and the base class
    // isn't told.
    if (!bEtatEstValeur()) return CStyleElement::SetEtatCourant(nEtat);
    m_tabValeurs.front().Fixe(nEtat);
    return nEtat;
}

int CStyleElementDecrit::nGetEtatCourant() const
{
    return bEtatEstValeur() ? m_tabValeurs.front().nGet() : CStyleElement::nGetEtatCourant();
}

void CStyleElementDecrit::MemoriseEtat()
{
    CStyleElement::MemoriseEtat();
    for (stVALEUR& st : m_tabValeurs) st.clMemorisee = st.clValeur;
}

void CStyleElementDecrit::AjouteValeurs(std::vector<STInfoStyle>& tabValeurs)
{
    for (const stVALEUR& st : m_tabValeurs)
        if (st.nCode) tabValeurs.push_back({st.nCode, st.clValeur});
}

std::vector<stPLACESTYLE> CStyleElementDecrit::tabGetPlaces(eGenreAttribut eGenre) const
{
    std::vector<stPLACESTYLE> tab;
    for (const stVALEUR& st : m_tabValeurs)
        if (st.eGenre() == eGenre) tab.push_back(st.stPlace);
    return tab;
}

void CStyleElementDecrit::LitEtatSource(IApparence& clSource, bool bAjouteLigne)
{
    if (!m_tabPositions.empty()) CStyleElement::LitEtatSource(clSource, bAjouteLigne);
    // The remembered values stay as they are: MemoriseEtat has to follow before the values just
    // read serve as the basis for bRelitEtat.
    for (stVALEUR& st : m_tabValeurs) st.clValeur = clLitStyle(clSource, st.stPlace);
}

void CStyleElementDecrit::EcritEtatSource(IApparence& clCible)
{
    if (!m_tabPositions.empty()) CStyleElement::EcritEtatSource(clCible);
    for (const stVALEUR& st : m_tabValeurs) {
        if (st.eSaisie != eSaisieStyle::DRAPEAU) {
            EcritStyle(clCible, st.stPlace, st.clValeur);
            continue;
        }
        // Read from the target, not from st, whose other bits may be older. With masks 1 and 2,
        // both ticked and the looks at 0, the first box writes 1, then the second keeps that bit
        // and writes 3.
        const int nAutres = nLitStyle(clCible, st.stPlace) & ~st.nMasque; // other bits have boxes of their own
        EcritStyle(clCible, st.stPlace, nAutres | (st.nGet() & st.nMasque));
    }
}

void CStyleElementDecrit::CopieValeursPropres(const CStyleElementDecrit& clDe, const IApparence& clSource,
                                              IApparence& clCible) const
{
    // Matches by attribute alone and goes from looks to looks: the own values of both elements
    // stay as they were.
    for (const stVALEUR& st : m_tabValeurs)
        for (const stVALEUR& stDe : clDe.m_tabValeurs)
            if (stDe.stPlace.nAttribut == st.stPlace.nAttribut)
                EcritStyle(clCible, st.stPlace, clLitStyle(clSource, stDe.stPlace));
}

void CStyleElementDecrit::PrepareControles(const stCONTEXTEPALETTE* pstContexte)
{
    for (stVALEUR& st : m_tabValeurs) st.Prepare(pstContexte ? *pstContexte : stCONTEXTEPALETTE{});
}

void CStyleElementDecrit::DeclareSections()
{
    for (const int nZone : m_tabZones) AfficheZonesVoletStyle(false, {nZone});
}

void CStyleElementDecrit::EcritEtatVolet()
{
    if (!m_tabPositions.empty()) CStyleElement::EcritEtatVolet();
    for (const stVALEUR& st : m_tabValeurs) st.Montre();
}

void CStyleElementDecrit::AfficheVolet(const CXYString& sControle)
{
    CStyleElement::AfficheVolet(sControle);
    if (m_pszGroupe) AfficheChampSelonLecture(m_pszGroupe);
}

void CStyleElementDecrit::MasqueVolet(const CXYString& sControle)
{
    CStyleElement::MasqueVolet(sControle);
    if (m_pszGroupe) MasqueChamp(m_pszGroupe);
}

bool CStyleElementDecrit::bRelitEtat()
{
    // Kept in a variable so that the own values are read back even when the position has changed;
    // joining the calls with || would skip them.
    const bool bPositionModifiee = !m_tabPositions.empty() && CStyleElement::bRelitEtat();
    for (stVALEUR& st : m_tabValeurs) st.Relit();
    return bPositionModifiee || std::ranges::any_of(m_tabValeurs, &stVALEUR::bModifiee);
}

COptionCouleurEx* CStyleElementDecrit::pGetOptionCouleur(const char16_t* pszControle)
{
    for (const stVALEUR& st : m_tabValeurs)
        if (st.pclCouleurs && bMemeNom(st.pszControle, pszControle)) return st.pclCouleurs.get();
    return nullptr;
}

void CStyleElementDecrit::Surligne(IApparence& clSource, stPLACESTYLE stPlace, const CAny& clValeur)
{
    // The old value has to be saved before the write, or RetireSurbrillance would restore the
    // highlight itself.
    m_tabAvantSurbrillance.emplace_back(stPlace, clLitStyle(clSource, stPlace));
    EcritStyle(clSource, stPlace, clValeur);
}

COLORREF CStyleElementDecrit::AppliqueSurbrillance(IApparence& clSource, COLORREF cl)
{
    for (const stPLACESTYLE& st : m_tabVoiles) Surligne(clSource, st, CAny());
    for (const stVALEUR& st : m_tabValeurs)
        if (st.eSaisie == eSaisieStyle::COULEUR) Surligne(clSource, st.stPlace, cl);
    return CStyleElement::AppliqueSurbrillance(clSource, cl);
}

COLORREF CStyleElementDecrit::RetireSurbrillance(IApparence& clSource)
{
    // Undone from the last to the first, because a place may have been highlighted twice. Red
    // overwritten twice with blue saves red, then blue; undoing writes blue and then red, the
    // original.
    for (; !m_tabAvantSurbrillance.empty(); m_tabAvantSurbrillance.pop_back())
        EcritStyle(clSource, m_tabAvantSurbrillance.back().first, m_tabAvantSurbrillance.back().second);
    return CStyleElement::RetireSurbrillance(clSource);
}
