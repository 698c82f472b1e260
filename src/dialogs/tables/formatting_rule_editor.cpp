/*
 * Edits a conditional formatting rule as two loopers, one of conditions and one of actions, each
 * driven by its own CFMiseEnFormeFicheBase object. A term travels from the rule into a row through
 * RemplitLigne and back through stLitLigne; in between, the controls of the row hold the state.
 * Rows name their type by rank in m_tabCatalogue and their colour by rank in a list common to the
 * looper, so Initialise must fill both before it writes rows. CFMiseEnFormeFiche routes events to
 * the right side and replaces the rule once both sides have passed their checks.
 */
#include "dialogs/tables/formatting_rule_editor.h"

#include "base/containers/name_tables.h"
#include "base/host/host_services.h"
#include "base/text/text_helpers.h"
#include "base/values/number_bounds.h"
#include "dialogs/runtime/list_rows_and_questions.h"
#include "elements/base/element.h"
#include "elements/properties/property_converters.h"
#include "elements/properties/property_information.h"
#include "platform/live/interface/language_properties.h"
#include "platform/live/interface/property_ids.h"
#include "platform/windows/user.h"

#include <algorithm>

namespace {
constexpr const char16_t* TABLE_POPUP = u"TableProp";

// Operators that the property allows, read from a bit mask in ascending order: mask 5 gives 0 and
// 2. Predefined entries have none. The operator combo holds a rank in this list, so writing and
// reading a row must both come through here.
std::vector<int> tabOperateurs(const stTERMEMISEENFORME& st, int nType)
{
    std::vector<int> tab;
    const int nMasque = st.bPropriete ? CInfoPropriete(st.nCode, nType).nGetMasqueOperateurs() : 0;
    for (int n = 0; n < NB_OPERATEURS; ++n)
        if (nMasque >> n & 1) tab.push_back(n);
    return tab;
}

void AjouteChoix(std::u16string& sLignes, const char16_t* pszTexte)
{
    (sLignes += sLignes.empty() ? u"" : u"\r\n") += pszTexte;
}

// Of the value; a number may also begin with, or contain, what is none.
bool bCompareATexte(const stTERMEMISEENFORME& st)
{
    // Works on a copy, so that the conversion leaves the term as it was read. An empty value is
    // not counted as text, nor is one that converts to a number.
    CAny clNombre = st.clValeur;
    return st.bPropriete && st.nCode == PROP_VALEUR && st.nOperateur < OPERATEUR_COMMENCE &&
           !clNombre.sVersTexte().bEstVide() && !bConvertitEnReel(clNombre);
}

class CFMiseEnFormeFicheCondition final : public CFMiseEnFormeFicheBase
{
public:
    explicit CFMiseEnFormeFicheCondition(int nType)
        : CFMiseEnFormeFicheBase({u"Condition",
                                  u"AttVisible_LibLorsque",
                                  true,
                                  nType == TYPE_MESUREOLAP ? std::span<const UINT>() : tabTextesConditionsPredefinies(),
                                  EPINGLEES,
                                  {},
                                  GROUPE_PREDEFINIES,
                                  GROUPE_PROPRIETES},
                                 nType)
    {
    }

private:
    // Their order here is their order in the list. The array is static because the base keeps a
    // span onto it.
    static constexpr int EPINGLEES[] = {PROP_VALEUR, 248, PROP_NOTE};
    static constexpr UINT GROUPE_PREDEFINIES = 18900, GROUPE_PROPRIETES = 18901, TEXTE_IDENTIQUES = 18806;

    stTERMEMISEENFORME stNouveauTerme() const override
    {
        constexpr int CHAMP_VIDE = 2;
        // With predefined entries a new row starts on the one at index 2 of
        // tabTextesConditionsPredefinies; otherwise it compares the value with an empty text for
        // equality.
        return {!bAvecPredefinis(), bAvecPredefinis() ? CHAMP_VIDE : PROP_VALEUR, CAny(u""), OPERATEUR_EGAL};
    }
    bool bVerifiePaire(const stTERMEMISEENFORME& stA, const stTERMEMISEENFORME& stB, int nA, int nB,
                       HWND hFenetre) const override
    {
        if (!bConditionsIdentiques(stA, stB)) return true;
        nMessageHote(hFenetre, TEXTE_IDENTIQUES, MB_OK | MB_ICONERROR, nA, nB);
        return false;
    }
};

class CFMiseEnFormeFicheAction final : public CFMiseEnFormeFicheBase
{
public:
    explicit CFMiseEnFormeFicheAction(int nType)
        : CFMiseEnFormeFicheBase({u"Action", u"AttVisible_LibFaire", false,
                                  nType == TYPE_MESUREOLAP || nType == TYPE_COLONNE ? std::span<const UINT>()
                                                                                    : tabTextesActionsPredefinies(),
                                  EPINGLEES, EXCLUES, GROUPE_PREDEFINIES, GROUPE_PROPRIETES},
                                 nType)
    {
    }

private:
    static constexpr int EPINGLEES[] = {PROP_COULEUR, PROP_COULEURFOND, PROP_BULLE};
    // Kept out of the catalogue, though a rule that already holds one still gets it through
    // nRangCatalogue.
    static constexpr int EXCLUES[] = {PROP_NOM,      PROP_VALEUR,   PROP_MULTILIGNE,
                                      PROP_CADRAGEH, PROP_RICHEDIT, PROP_FORMATHTML};
    static constexpr UINT GROUPE_PREDEFINIES = 18896, GROUPE_PROPRIETES = 18897, TEXTE_IDENTIQUES = 18803,
                          TEXTE_ILLISIBLE = 18805;

    stTERMEMISEENFORME stNouveauTerme() const override
    {
        if (bAvecPredefinis()) return {false, 0, CAny(u"")};
        return {true, PROP_COULEURFOND, CAny(static_cast<int>(RGB(255, 0, 0)))};
    }
    CTermes tabTermesDefaut() const override
    {
        if (!bAvecPredefinis()) return {stNouveauTerme()};
        // A rule without actions opens with two rows, the first predefined action and an empty
        // PROP_BULLE.
        return {stNouveauTerme(), {true, PROP_BULLE, CAny(u"")}};
    }
    bool bVerifiePaire(const stTERMEMISEENFORME& stA, const stTERMEMISEENFORME& stB, int nA, int nB,
                       HWND hFenetre) const override
    {
        // Equal colours in two different actions just raise a question, and answer 1 accepts them;
        // identical actions are refused outright.
        if (!bActionsIdentiques(stA, stB))
            return !bCouleursIdentiques(stA, stB) ||
                   nAfficheMessageResIcone(2, ICONE_ATTENTION, TEXTE_ILLISIBLE, nA, nB) == 1;
        nMessageHote(hFenetre, TEXTE_IDENTIQUES, MB_OK | MB_ICONERROR, nA, nB);
        return false;
    }
};
} // namespace

// m_st is declared before m_clCouleurs and must stay so, as sNom needs the suffix to build the
// name of the colour list.
CFMiseEnFormeFicheBase::CFMiseEnFormeFicheBase(const stDIFFERENCES& st, int nType)
    : m_st(st),
      m_nType(nType == TYPE_COMBOTABLE ? TYPE_COMBO : nType),
      m_clCouleurs(sNom(u"Couleur"), OPTCOULEUR_STANDARD | OPTCOULEUR_SYSTEME)
{
}

// For example, CBX becomes CBXCondition on one side and CBXAction on the other.
CXYString CFMiseEnFormeFicheBase::sNom(const char16_t* pszPrefixe) const
{
    return sChaineFormatee(u"%s%s", pszPrefixe, m_st.pszSuffixe);
}

void CFMiseEnFormeFicheBase::Ecrit(const char16_t* pszAttribut, int nLigne, int nValeur) const
{
    EcritValeurChampIndEntier(sNom(pszAttribut), nLigne, nValeur);
}

int CFMiseEnFormeFicheBase::nLit(const char16_t* pszAttribut, int nLigne) const
{
    return nLitValeurChampInd(sNom(pszAttribut), nLigne);
}

int CFMiseEnFormeFicheBase::nLigneCliquee() const { return nZoneRepeteeSelection(sNom(u"ZR"), 1); }

// Both sides share the popups, so each compares the control that opened one with its own.
bool CFMiseEnFormeFicheBase::bAOuvertPopup(const char16_t* pszPrefixe) const
{
    return bMemeNom(sLitNomChamp(u"MonChampPopup", false), sNom(pszPrefixe));
}

// ---- The catalogue --------------------------------------------------------------------------------------------------

void CFMiseEnFormeFicheBase::AjouteAuCombo(stPropMiseEnForme st)
{
    // Combo and vector grow together: combo row n is m_tabCatalogue[n - 1]. New entries go to the
    // end, because rows already hold such ranks.
    const CXYString sCombo = sNom(u"CBX");
    nListeAjoute(sCombo, st.bPropriete ? sTextePropriete(st.nCode, true) : st.sLibelle);
    m_tabCatalogue.push_back(std::move(st));
}

// Appends without clearing, so it is meant to run once per object. A predefined entry gets its
// index as its code, which is what the terms of a rule hold.
void CFMiseEnFormeFicheBase::RemplitCatalogue()
{
    for (int n = 0; n < std::ssize(m_st.tabPredefinis); ++n)
        AjouteAuCombo({sTexteRessource(m_st.tabPredefinis[n]), false, n});

    std::vector<stPropMiseEnForme> tab;
    for (const int nId : tabGetProprietesVivantes(m_nType)) {
        const CXYString sLibelle = sNomPropriete(nId, false);
        // Conditions may test a frozen property, but actions are not offered one. The next test
        // keeps a property just where nIdProprieteLangage gives back its own number.
        const bool bEcrite = m_st.bConditions || !pEntreeTableProprietes(nId)->bFigee;
        if (bEcrite && nIdProprieteLangage(nId) == nId && !sLibelle.bEstVide() &&
            !std::ranges::count(m_st.tabExclues, nId))
            tab.push_back({sLibelle, true, nId, std::ranges::count(m_st.tabEpinglees, nId) > 0, nId == PROP_TAILLE});
    }
    // Pinned properties come first, in the order of tabEpinglees; the rest all compare as its end
    // and are sorted by label. For conditions, PROP_VALEUR is at index 0, PROP_NOTE at 2 and an
    // unpinned property at the end, 3, so they appear in that order.
    std::ranges::sort(tab, [this](const stPropMiseEnForme& stA, const stPropMiseEnForme& stB) {
        const auto itA = std::ranges::find(m_st.tabEpinglees, stA.nCode),
                   itB = std::ranges::find(m_st.tabEpinglees, stB.nCode);
        return itA != itB ? itA < itB
                          : nCompareChaine(stA.sLibelle, stB.sLibelle, COMPARE_SANS_CASSE | COMPARE_SANS_ACCENT) < 0;
    });
    for (stPropMiseEnForme& st : tab) AjouteAuCombo(std::move(st));
}

// What a rule holds is offered, whatever it is.
int CFMiseEnFormeFicheBase::nRangCatalogue(const stTERMEMISEENFORME& st)
{
    for (int i = 0; i < std::ssize(m_tabCatalogue); ++i)
        if (m_tabCatalogue[i].bPropriete == st.bPropriete && m_tabCatalogue[i].nCode == st.nCode) {
            // Clears the mark that would keep OnToutesProprietes from showing this entry.
            m_tabCatalogue[i].bMasquee = false;
            return i + 1;
        }
    // Appended at the end, so ranks that other rows hold stay valid. A predefined code without an
    // entry gets an empty label.
    AjouteAuCombo({st.bPropriete ? sNomPropriete(st.nCode, false) : CXYString(), st.bPropriete, st.nCode});
    return static_cast<int>(m_tabCatalogue.size());
}

// Other properties than the pinned ones are listed on demand.
void CFMiseEnFormeFicheBase::RemplitPopup() const
{
    if (!bAOuvertPopup(u"CBX")) return;
    const CBasculeProprieteChamp clSansDessin(TABLE_POPUP);
    const int nChoisie = nLigneCliquee() > 0 ? nLit(u"ATTValeur_Type", nLigneCliquee()) : 0;
    int nLigne = 0;
    for (const stPropMiseEnForme& st : m_tabCatalogue) {
        const CXYString sGroupe = sTexteRessource(st.bPropriete ? m_st.nIdGroupeProprietes : m_st.nIdGroupePredefinis);
        const CXYString sImage = sLitValeurChamp(st.bPropriete ? u"IMGPropriete" : u"IMGPredefini");
        nTableAjoute(TABLE_POPUP,
                     sChaineFormatee(u"%s\t%d\t%s\t%s\t%d",
                                     sElementListe(sImageElementNommee(sImage), st.sLibelle, {}).sGetChaine(), ++nLigne,
                                     sGroupe.sGetChaine(), sImage.sGetChaine(), int{st.bMasquee}));
        // Hidden after it is added, so that row numbers keep matching the ranks of the catalogue.
        // The current type stays visible even when it is not pinned.
        if (st.bPropriete && !st.bEpinglee && nLigne != nChoisie) MasqueChampInd(TABLE_POPUP, nLigne);
    }
    if (nChoisie > 0) nTableSelectionne(TABLE_POPUP, nChoisie);
}

// ---- Rows -----------------------------------------------------------------------------------------------------------

void CFMiseEnFormeFicheBase::Initialise(const CTermes& tabTermes, HWND hFenetre)
{
    m_clCouleurs.RemplitPalette(hFenetre);
    RemplitCatalogue();
    int nLigne = 0;
    // An empty side of the rule gets its default rows, so the looper starts with at least one.
    for (const stTERMEMISEENFORME& st : tabTermes.empty() ? tabTermesDefaut() : tabTermes) InsereLigne(++nLigne, st);
}

void CFMiseEnFormeFicheBase::InsereLigne(int nLigne, const stTERMEMISEENFORME& st)
{
    nZoneRepeteeInsere(sNom(u"ZR"), u"", nLigne);
    RemplitLigne(nLigne, st);
    MajLibelles();
}

void CFMiseEnFormeFicheBase::RemplitLigne(int nLigne, const stTERMEMISEENFORME& st)
{
    Ecrit(u"ATTValeur_Type", nLigne, nRangCatalogue(st));
    if (m_st.bConditions) ConfigureOperateur(nLigne, st);
    ConfigureValeur(nLigne, st);
}

void CFMiseEnFormeFicheBase::ConfigureOperateur(int nLigne, const stTERMEMISEENFORME& st) const
{
    const std::vector<int> tab = tabOperateurs(st, m_nType);
    std::u16string sLignes;
    for (const int nOperateur : tab) AjouteChoix(sLignes, sTexteRessource(nIdTexteOperateur(nOperateur)));
    const auto it = std::ranges::find(tab, st.nOperateur);
    EcritValeurChampInd(sNom(u"ATTContenu_Operateur"), nLigne, sLignes.c_str());
    Ecrit(u"ATTEtat_Operateur", nLigne, tab.empty() ? ETATCHAMP_GRISE : ETATCHAMP_ACTIF);
    // Falls back to the first operator when the type lacks the wanted one, and to 0 when it has
    // none. With operators 0, 2 and 5, operator 5 gives 3 and operator 1 gives 1.
    Ecrit(u"ATTValeur_Operateur", nLigne, it == tab.end() ? !tab.empty() : static_cast<int>(it - tab.begin()) + 1);
}

void CFMiseEnFormeFicheBase::ConfigureValeur(int nLigne, const stTERMEMISEENFORME& st)
{
    const CInfoPropriete clInfo(st.bPropriete ? st.nCode : -1, m_nType);
    const eFORMEVALEUR eForme = clInfo.nTypeSaisieValeur();
    Ecrit(u"ATTVisible_Valeur", nLigne, eForme == VALEUR_LIBRE);
    Ecrit(u"ATTVisible_CbxValeur", nLigne, eForme == VALEUR_LISTE);
    Ecrit(u"ATTVisible_Couleur", nLigne, eForme == VALEUR_COULEUR);
    Ecrit(u"ATTEtat_Valeur", nLigne, st.bPropriete ? ETATCHAMP_ACTIF : ETATCHAMP_GRISE);

    const CAny clValeur = clInfo.FormateValeur(st.clValeur);
    if (eForme == VALEUR_COULEUR) {
        // An empty value counts as black. What the row needs next is the index of the colour in
        // the list, not the colour itself.
        const COLORREF cl = st.clValeur.bEstVide() ? 0 : st.clValeur.nVersEntierNonSigne();
        EcritCouleur(nLigne, m_clCouleurs.nAjouteDoubleCouleur(cl, cl));
    } else if (eForme == VALEUR_LISTE) {
        std::u16string sLignes;
        for (const stCHOIXPROPRIETE& stChoix : clInfo.tabGetListeValeurs())
            AjouteChoix(sLignes, stChoix.sLibelle.c_str());
        EcritValeurChampInd(sNom(u"ATTContenu_CbxValeur"), nLigne, sLignes.c_str());
        // Values count from 0 and combo rows from 1, so value 2 shows row 3 and stLitLigne takes
        // the 1 off again. A negative value shows the first row.
        Ecrit(u"ATTValeur_CbxValeur", nLigne, std::max(clValeur.nVersEntier(), 0) + 1);
    } else {
        CXYString sValeur;
        if (!clValeur.bEstVide()) clValeur.nLitChaineW(&sValeur);
        EcritValeurChampInd(sNom(u"ATTValeur_Valeur"), nLigne, sValeur);
    }
}

// All rows share the list of colours; each holds the number of its own.
void CFMiseEnFormeFicheBase::EcritCouleur(int nLigne, int nIndice)
{
    m_clCouleurs.SelectionneIndice(nIndice);
    Ecrit(u"ATTValeur_Couleur", nLigne, nListeCherche(m_clCouleurs.sGetNom(), nIndice));
}

int CFMiseEnFormeFicheBase::nLitIndiceCouleur(int nLigne) const
{
    const int nRang = nLit(u"ATTValeur_Couleur", nLigne);
    if (nRang < 1) return -1;
    // The index is read from the current selection, so this moves the selection of the list that
    // all rows share; code that still needs the old one must fetch it before.
    nListeSelectionne(m_clCouleurs.sGetNom(), nRang);
    return m_clCouleurs.nGetIndiceCourant();
}

void CFMiseEnFormeFicheBase::AvantPopupCouleur()
{
    if (bAOuvertPopup(u"Couleur") && nLigneCliquee() > 0)
        m_clCouleurs.SelectionneIndice(nLitIndiceCouleur(nLigneCliquee()));
}

void CFMiseEnFormeFicheBase::ApresPopupCouleur()
{
    if (nLigneCliquee() > 0 && m_clCouleurs.bSelectionValide())
        EcritCouleur(nLigneCliquee(), m_clCouleurs.nGetIndiceCourant());
}

stTERMEMISEENFORME CFMiseEnFormeFicheBase::stLitType(int nLigne) const
{
    // A row without a choice, which reads as 0, counts as the first entry of the catalogue.
    const stPropMiseEnForme& st = m_tabCatalogue.at(std::max(nLit(u"ATTValeur_Type", nLigne), 1) - 1);
    return {st.bPropriete, st.nCode};
}

stTERMEMISEENFORME CFMiseEnFormeFicheBase::stLitLigne(int nLigne) const
{
    stTERMEMISEENFORME st = stLitType(nLigne);
    if (!st.bPropriete) return st;
    // The combo gives a rank, which means something just in the list that ConfigureOperateur built
    // for the same property and type.
    if (m_st.bConditions)
        st.nOperateur = tabOperateurs(st, m_nType).at(std::max(nLit(u"ATTValeur_Operateur", nLigne), 1) - 1);
    const CInfoPropriete clInfo(st.nCode, m_nType);
    switch (clInfo.nTypeSaisieValeur()) {
    case VALEUR_LIBRE:
        st.clValeur = clInfo.AnalyseValeur(CAny(sLitValeurChampInd(sNom(u"ATTValeur_Valeur"), nLigne).sGetChaine()));
        break;
    case VALEUR_LISTE:
        st.clValeur = clInfo.AnalyseValeur(CAny(nLit(u"ATTValeur_CbxValeur", nLigne) - 1));
        break;
    case VALEUR_COULEUR:
        if (const int nIndice = nLitIndiceCouleur(nLigne); nIndice >= 0)
            st.clValeur.AffecteEntier(static_cast<int>(m_clCouleurs.nGetCouleur(nIndice)));
        break;
    }
    return st;
}

// Must run after a change in the number of rows. The greyed minus button is what keeps a last row
// in the looper.
void CFMiseEnFormeFicheBase::MajLibelles() const
{
    const int nNb = nZoneRepeteeNombre(sNom(u"ZR"));
    for (int nLigne = 1; nLigne <= nNb; ++nLigne) {
        Ecrit(m_st.pszPremierLibelle, nLigne, nLigne == 1);
        Ecrit(u"ATTVisible_LibEt", nLigne, nLigne > 1);
        Ecrit(u"ATTEtat_BtnMoins", nLigne, nNb > 1 ? ETATCHAMP_ACTIF : ETATCHAMP_GRISE);
    }
}

void CFMiseEnFormeFicheBase::OnAjoute()
{
    if (const int nLigne = nLigneCliquee(); nLigne > 0) InsereLigne(nLigne + 1, stNouveauTerme());
}

void CFMiseEnFormeFicheBase::OnSupprime()
{
    if (nLigneCliquee() < 1) return;
    nZoneRepeteeSupprime(sNom(u"ZR"), nLigneCliquee());
    MajLibelles();
}

// The operator as the list of the row still names it, though the type may have changed.
int CFMiseEnFormeFicheBase::nLitOperateurMontre(int nLigne) const
{
    // The row already names the new type, but the operator combo still has the old choices, so the
    // operator has to be found by its wording.
    const std::u16string sLignes = sLitValeurChampInd(sNom(u"ATTContenu_Operateur"), nLigne).sGetChaine();
    std::size_t nDebut = 0;
    // Skips one break per step. For choice 3 of A, BB and C, nDebut goes from 0 to 1 and then to
    // 5, and the text starts at 5 + 2 = 7. Choice 1 needs no step and starts at 0.
    for (int i = nLit(u"ATTValeur_Operateur", nLigne); i > 1 && nDebut != sLignes.npos; --i)
        nDebut = sLignes.find(u"\r\n", nDebut + (nDebut ? 2 : 0));
    if (nDebut == sLignes.npos || sLignes.empty()) return OPERATEUR_EGAL;
    if (nDebut) nDebut += 2;
    // After the last choice no break follows; the length is then far too large, and substr cuts it
    // at the end.
    const std::u16string sTexte = sLignes.substr(nDebut, sLignes.find(u"\r\n", nDebut) - nDebut);
    for (int n = 0; n < NB_OPERATEURS; ++n)
        if (sTexteRessource(nIdTexteOperateur(n)) == sTexte.c_str()) return n;
    return OPERATEUR_EGAL;
}

// The operator stays, where the new type has it, and so does what was typed for an action.
void CFMiseEnFormeFicheBase::OnType()
{
    const int nLigne = nLigneCliquee();
    if (nLigne <= 0) return;
    stTERMEMISEENFORME st = stLitType(nLigne);
    // This and the operator must be read before RemplitLigne, which overwrites the row.
    const CXYString sSaisie = sLitValeurChampInd(sNom(u"ATTValeur_Valeur"), nLigne);
    if (m_st.bConditions) st.nOperateur = nLitOperateurMontre(nLigne);
    RemplitLigne(nLigne, st);
    // The new term carries no value, so the typed text has to be put back by hand; a condition
    // starts without one.
    if (!m_st.bConditions && st.bPropriete) EcritValeurChampInd(sNom(u"ATTValeur_Valeur"), nLigne, sSaisie);
}

bool CFMiseEnFormeFicheBase::bValideLignes(CTermes& tabTermes, HWND hFenetre)
{
    CTermes tab;
    for (int nLigne = 1; nLigne <= nZoneRepeteeNombre(sNom(u"ZR")); ++nLigne) tab.push_back(stLitLigne(nLigne));
    // Each pair is compared once: three rows give 1-2, 1-3 and 2-3. The first refusal ends the
    // check, before tabTermes is written.
    for (int i = 0; i < std::ssize(tab); ++i)
        for (int j = i + 1; j < std::ssize(tab); ++j)
            if (!bVerifiePaire(tab[i], tab[j], i + 1, j + 1, hFenetre)) return false;
    tabTermes = std::move(tab);
    return true;
}

// ---- The dialog -----------------------------------------------------------------------------------------------------

CFMiseEnFormeFiche::CFMiseEnFormeFiche(CMiseEnForme& clRegle, int nType, HWND hParent, bool bNombre)
    : CKXDialogPilot(u"MiseEnFormeFiche", hParent),
      m_clRegle(clRegle),
      m_bNombre(bNombre),
      m_pclConditions(std::make_unique<CFMiseEnFormeFicheCondition>(nType)),
      m_pclActions(std::make_unique<CFMiseEnFormeFicheAction>(nType))
{
}

CFMiseEnFormeFiche::tACTIONS CFMiseEnFormeFiche::pGetTableActions()
{
    using C = CFMiseEnFormeFiche;
    using L = CFMiseEnFormeFicheBase;
    // Built at the first call and then shared by all dialogs of this class, so it holds pointers
    // to members and no object.
    static const CActions s_cl(CKXDialogPilot::pGetTableActions(),
                               {{u"AddCondition", &C::SurCondition<&L::OnAjoute>},
                                {u"SuppCondition", &C::SurCondition<&L::OnSupprime>},
                                {u"SelTypeCondition", &C::SurCondition<&L::OnType>},
                                {u"SelCouleurCondition", &C::SurCondition<&L::ApresPopupCouleur>},
                                {u"AddAction", &C::SurAction<&L::OnAjoute>},
                                {u"SuppAction", &C::SurAction<&L::OnSupprime>},
                                {u"SelTypeAction", &C::SurAction<&L::OnType>},
                                {u"SelCouleurAction", &C::SurAction<&L::ApresPopupCouleur>},
                                {u"OnInitPopupProp", &C::OnInitPopupProp},
                                {u"OnToutesProprietes", &C::OnToutesProprietes}});
    return s_cl;
}

bool CFMiseEnFormeFiche::bTraiteActionSpecifique(const char16_t* pszAction)
{
    // Both sides are asked, as the action does not tell which colour control opened the popup. The
    // colour of the row is selected before the popup handles the action itself.
    if (bMemeNom(pszAction, u"PopCoulInitDialog")) {
        m_pclConditions->AvantPopupCouleur();
        m_pclActions->AvantPopupCouleur();
    }
    return bTraiteActionPopupCouleur(pHandleFenetre(), pszAction);
}

void CFMiseEnFormeFiche::nInitDialogue()
{
    m_pclConditions->Initialise(m_clRegle.tabConditions, pHandleFenetre());
    m_pclActions->Initialise(m_clRegle.tabActions, pHandleFenetre());
    CKXDialogPilot::nInitDialogue();
}

void CFMiseEnFormeFiche::OnInitPopupProp()
{
    m_pclConditions->RemplitPopup();
    m_pclActions->RemplitPopup();
}

void CFMiseEnFormeFiche::OnToutesProprietes()
{
    // Undoes the hiding in RemplitPopup, except for entries that carry bMasquee in their last
    // column. PROP_TAILLE keeps that mark until a row uses it.
    for (int nLigne = 1; nLigne <= nTableNombre(TABLE_POPUP); ++nLigne)
        if (!nLitValeurChampInd(u"ColMasquee", nLigne)) AfficheChampInd(TABLE_POPUP, nLigne);
    DesactiveChamp(MOIMEME);
}

void CFMiseEnFormeFiche::Valide()
{
    // Both sides are read into a local rule, so a refusal on either leaves m_clRegle unchanged and
    // does not reach the base's Valide.
    CMiseEnForme clRegle;
    if (!m_pclConditions->bValideLignes(clRegle.tabConditions, pHandleFenetre()) ||
        !m_pclActions->bValideLignes(clRegle.tabActions, pHandleFenetre()))
        return;
    // When the control holds a number, comparing its value with plain text is refused, though the
    // rows themselves have passed.
    if (m_bNombre && std::ranges::any_of(clRegle.tabConditions, bCompareATexte)) {
        MessageBoxW(pHandleFenetre(), stBORNESNOMBRE{}.sRefus().c_str(), sNomPropriete(PROP_VALEUR, false),
                    MB_OK | MB_ICONEXCLAMATION);
        return;
    }
    m_clRegle = std::move(clRegle);
    CKXDialogPilot::Valide();
}
