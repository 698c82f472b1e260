/*
 * Turns a list of masks into rows a user can pick, and turns the pick back into the code that the
 * property modifier reads. RemplitCombo builds the entries, and the row searches, the reading of a
 * choice and the larger views all work on them, so it has to run first for the same kind of input.
 * Row n stays entry n - 1 because a row and its entry are added together. What the combo was last
 * given is kept with and without its decorations, so that a decorated text can be read back as a
 * plain label. The functions for memorised formats keep no state and look their table up by input
 * type at each call.
 */
#include "description/masks/mask_combo_list.h"

#include "base/host/host_services.h"
#include "base/text/interface_language.h"
#include "base/text/text_helpers.h"
#include "dialogs/fields/bubble_tags.h"
#include "dialogs/runtime/list_rows_and_questions.h"
#include "elements/controls/input/edit_control_element.h"
#include "elements/properties/mask_availability.h"
#include "elements/properties/property_converters.h"
#include "elements/properties/property_modifier.h"
#include "module/services/module_state.h"
#include "module/services/text_ids.h"
#include "objects/platforms/filter_marks.h"
#include "platform/host/interface/project/language_masks.h"
#include "platform/live/interface/property_ids.h"

#include <algorithm>

namespace {
constexpr UINT TEXTE_AUTOMATIQUE = 3467, TEXTE_COMMESAISIE = 21764;
constexpr const char16_t *TAILLE = u"Taille_", *COLONNE_COMBO = u"COLCOMBO";
constexpr const char16_t *ZONE_TEXTE = u"ZR_MasqueTexte", *RECHERCHE = u"SAI_Recherche";
constexpr int PLAN_TABLE = 2, PLAN_TEXTE = 3, PLAN_NOMBRE = 4;

// The result of the test serves as the start index: 1 when the code begins with the mark, 0
// otherwise. One mark at most is removed, and an empty code stays empty.
std::u16string sSansMarque(const std::u16string& sCode) { return sCode.substr(sCode.starts_with(MARQUE_MASQUE)); }

// Thousands separator first, decimal separator second. They follow the resource strings and not
// the project, which is why masks are converted in both directions.
std::pair<char16_t, char16_t> stSeparateursAffiches()
{
    return nExtraitNombreChaineRessource() != 0 ? std::pair(u',', u'.') : std::pair(u' ', u',');
}

std::u16string sIcone(const stValeurRetour& st)
{
    return st.nImage ? sImageElement(IMAGES_MASQUES, st.nImage).sGetChaine() : u"";
}

// True when each word of the search occurs, in any letter case, in the category, the short label
// or the description. Words may be found in different texts, and an empty search accepts the
// entry.
bool bContientMots(const stValeurRetour& st, const std::u16string& sMots)
{
    const std::u16string sTextes = st.sCategorie + u' ' + st.sLibelleCourt + u' ' + st.sDescription;
    for (std::size_t n = 0; n < sMots.size();) {
        // For "ab cd", n = 0 finds the space at 2 and takes "ab"; then n = 3 finds none, and the
        // huge length is cut at the end of the text, giving "cd". Two spaces in a row give an
        // empty word, which is passed over.
        const std::u16string sMot = sMots.substr(n, sMots.find(u' ', n) - n);
        if (!sMot.empty() && !pChercheChaineSansCasse(sTextes.c_str(), sMot.c_str())) return false;
        n += sMot.size() + 1;
    }
    return true;
}
} // namespace

bool stInfoTypeSaisie::bTypeNumerique() const { return bSaisieNumerique(nTypeSaisie); }

bool stInfoTypeSaisie::bTypeNonTexte() const
{
    return bTypeNumerique() || nTypeSaisie == SAISIE_DATE || nTypeSaisie == SAISIE_HEURE || nTypeSaisie == SAISIE_DUREE;
}

void stInfoTypeSaisie::MarqueInfoMasqueAffichage()
{
    // Exclusions are added to those already set, but the list options are replaced: an option such
    // as SANS_MASQUESPROJET has to be set after this call to last.
    nExclusions |= MASQUE_ROULEAU | MASQUE_HEXA;
    nOptionsListe = LIGNE_SPECIALE;
    nIdLibelleSpecial = TEXTE_COMMESAISIE;
}

std::optional<stMASQUESLANGUE> stGetMasquesProjet(int nLangue)
{
    // Language 0 and a host without this service both give no value, which callers must test
    // before reading masks.
    auto* pclProjet = nAppelleApplicationHote<IMasquesProjetHote>(SERVICE_ENVIRONNEMENT);
    return pclProjet && nLangue != 0 ? pclProjet->stGetMasquesLangue(nLangue) : std::nullopt;
}

// The project's separators are copied when the object is made; a later change of the globals does
// not reach it.
CMasqueTypeSaisie::CMasqueTypeSaisie(CProprieteModifieur* pclModifieur)
    : m_pclModifieur(pclModifieur), m_cMilliers(g_wParamMasqueB), m_cDecimal(g_wParamMasqueA)
{
}

// The separators the mask is written with are passed first and the wanted ones second.
// sVersAffichage passes the same pairs the other way round, so the two must be changed together.
std::u16string CMasqueTypeSaisie::sVersProjet(const std::u16string& sMasque) const
{
    const auto [cMilliers, cDecimal] = stSeparateursAffiches();
    return sChangeNoyau(sMasque, cMilliers, cDecimal, m_cMilliers, m_cDecimal);
}

std::u16string CMasqueTypeSaisie::sVersAffichage(const std::u16string& sMasque) const
{
    const auto [cMilliers, cDecimal] = stSeparateursAffiches();
    return sChangeNoyau(sMasque, m_cMilliers, m_cDecimal, cMilliers, cDecimal);
}

// ---- Entries --------------------------------------------------------------------------------------------------------

void CMasqueTypeSaisie::AjouteEntreeCombo(const char16_t* pszCombo, stValeurRetour st)
{
    // A label that an earlier entry already has, plain or decorated, is dropped from both the
    // combo and the entries, so the first one wins and the row numbers still agree.
    if (nLigneDuTexte(st.sLibelle) > 0) return;
    if (pszCombo) nListeAjoute(pszCombo, st.sLibelle.c_str());
    m_tabEntrees.push_back(std::move(st));
}

// Rebuilds the entries from the caller's list or, without one, from the catalogue. The combo
// receives plain labels; the decorated text is kept in the entry for the larger views.
void CMasqueTypeSaisie::RemplitCombo(const stInfoTypeSaisie& stInfo, const char16_t* pszCombo)
{
    if (pszCombo) nListeVide(pszCombo);
    m_tabEntrees.clear();
    // A copy is needed, since the loop below moves the entries out and the list may belong to the
    // caller.
    CListeMasques tabSource =
        stInfo.ptabMasques ? *stInfo.ptabMasques : tabGetMasques(stInfo.nTypeSaisie, stInfo.bEuro);
    // A type without catalogue masks gets no special row either. A caller's own list still gets
    // one when it is empty.
    if (tabSource.empty() && !stInfo.ptabMasques) return;

    // The special row comes first, ahead of the masks, and its code is the mark alone, that is, an
    // empty mask. With both options set, LIGNE_SPECIALE decides the label.
    if (stInfo.nOptionsListe & (stInfo.LIGNE_SPECIALE | stInfo.LIGNE_AUCUN)) {
        const UINT nIdSpecial = stInfo.nIdLibelleSpecial ? stInfo.nIdLibelleSpecial : TEXTE_AUTOMATIQUE;
        stValeurRetour st{
            sTexteRessource(stInfo.nOptionsListe & stInfo.LIGNE_SPECIALE ? nIdSpecial : TEXTE_AUCUNEVALEUR)
                .sGetChaine(),
            {MARQUE_MASQUE}};
        st.sAffichage = st.sLibelle;
        AjouteEntreeCombo(pszCombo, std::move(st));
    }
    const stCONTEXTEMASQUE stContexte{stInfo.nTypeSaisie, stInfo.nExclusions};
    // The system decoration is for catalogue masks of types other than text; a caller's own list
    // is shown without it.
    const std::u16string sDecor = stInfo.ptabMasques || stContexte.bEstTexte() ? u"" : sDecorationSysteme();
    for (stValeurRetour& st : tabSource) {
        const bool bProjet = st.nOptions & MASQUE_PROJET;
        if (!stContexte.bMasqueDisponible(st.nOptions) ||
            (bProjet && (stInfo.nOptionsListe & stInfo.SANS_MASQUESPROJET)))
            continue;
        st.sAffichage = sDecor + st.sLibelle + (bProjet ? sDecorationProjet() : u"");
        AjouteEntreeCombo(pszCombo, std::move(st));
    }
}

int CMasqueTypeSaisie::nLigneDuTexte(const std::u16string& sTexte) const
{
    // Both forms are compared because a combo may hold the plain label or, for the masks of a
    // language, the decorated one. The result counts from 1.
    const auto it = std::ranges::find_if(
        m_tabEntrees, [&](const stValeurRetour& st) { return st.sLibelle == sTexte || st.sAffichage == sTexte; });
    return it == m_tabEntrees.end() ? -1 : static_cast<int>(it - m_tabEntrees.begin()) + 1;
}

int CMasqueTypeSaisie::nChercheLigne(const stInfoTypeSaisie& stInfo, const std::u16string& sCode,
                                     std::u16string& sTexte) const
{
    // This text is what remains when no entry matches: the user's own mask without the mark and,
    // for numbers, with the displayed separators.
    sTexte = sSansMarque(stInfo.bTypeNumerique() ? sVersAffichage(sCode) : sCode);
    // An empty mask stands for the first entry, whatever it is. Any other code is compared whole,
    // mark included. With no entries at all, both ways end in -1.
    const auto it =
        sTexte.empty() ? m_tabEntrees.begin() : std::ranges::find(m_tabEntrees, sCode, &stValeurRetour::sMasque);
    if (it == m_tabEntrees.end()) return -1;
    sTexte = it->sLibelle;
    return static_cast<int>(it - m_tabEntrees.begin()) + 1;
}

stValeurRetour CMasqueTypeSaisie::MasqueDeLigne(const stInfoTypeSaisie& stInfo, int nLigne,
                                                const std::u16string& sTexte) const
{
    // The range test also catches -1 and 0. The entry made below reverses nChercheLigne: project
    // separators are put back for numbers, and the mark is put in front.
    if (nLigne >= 1 && nLigne <= std::ssize(m_tabEntrees)) return m_tabEntrees[nLigne - 1];
    return {sTexte, MARQUE_MASQUE + (stInfo.bTypeNumerique() ? sVersProjet(sTexte) : sTexte)};
}

// ---- The two controls -----------------------------------------------------------------------------------------------

void CMasqueTypeSaisie::MajTaille(const stInfoTypeSaisie& stInfo, int nTaille, bool bEcrit) const
{
    if (!bChampExiste(TAILLE)) return;
    // When a mask is merely shown, bEcrit is false and the length the user gave stays. A negative
    // length is not written in either case.
    if (bEcrit && nTaille >= 0) EcritValeurChampEntier(TAILLE, nTaille);
    const bool bModifiable = !m_pclModifieur || m_pclModifieur->bModifiable();
    // A mask that imposes the length locks the field, and another one unlocks it. If the
    // description cannot be modified, the state is left alone so that this does not unlock it.
    if (bModifiable && stInfo.nTypeSaisie == SAISIE_TEXTE) ActiveDesactiveChamp(TAILLE, nTaille != TAILLE_IMPOSEE);
}

stValeurRetour CMasqueTypeSaisie::AppliqueSelection(const stInfoTypeSaisie& stInfo)
{
    std::u16string sTexte = sLitValeurChamp(m_sCombo.c_str()).sGetChaine();
    // The combo still holds the decorated text it was given, so its plain label is used instead.
    // Otherwise a flag or a project sign would be taken for part of a typed mask.
    if (sTexte == m_sAffiche) sTexte = m_sAfficheSansDecor;
    const stValeurRetour st = MasqueDeLigne(stInfo, nLigneDuTexte(sTexte), sTexte);
    EcritValeurChamp(m_sControleCode.c_str(), st.sMasque.c_str());
    MajTaille(stInfo, st.nTaille, true);
    return st;
}

int CMasqueTypeSaisie::nAfficheValeur(const stInfoTypeSaisie& stInfo, const std::u16string& sCode,
                                      const std::u16string& sAvant, const std::u16string& sApres)
{
    // The search fills m_sAfficheSansDecor, so it must come before the decorated text is put
    // together from it.
    const int nLigne = nChercheLigne(stInfo, sCode, m_sAfficheSansDecor);
    m_sAffiche = sAvant + m_sAfficheSansDecor + sApres;
    EcritValeurChamp(m_sCombo.c_str(), m_sAffiche.c_str());
    return nLigne;
}

// Showing a mask changes neither it nor the length.
void CMasqueTypeSaisie::AfficheValeurElement(const stInfoTypeSaisie& stInfo, const CAny& clValeur,
                                             const std::u16string& sAvant, const std::u16string& sApres)
{
    // The entries have to be rebuilt for this type before the value is looked up in them.
    RemplitCombo(stInfo, m_sCombo.c_str());
    AfficheControlesType(stInfo);
    // An empty value clears the combo and leaves both the code control and the length as they are.
    if (clValeur.bEstVide() || clValeur.bEstNul()) {
        EcritValeurChamp(m_sCombo.c_str(), u"");
        return;
    }
    CAny clCode;
    // Stored text masks can be numbers, so the value is converted before it is read as text and
    // compared with the entries.
    ConvertitCodeOuTexte(clValeur, clCode, false, -1);
    const CXYString sCode = clCode.sVersTexte();
    EcritValeurChamp(m_sControleCode.c_str(), sCode);
    const int nLigne = nAfficheValeur(stInfo, sCode.sGetChaine(), sAvant, sApres);
    MajTaille(stInfo, MasqueDeLigne(stInfo, nLigne, {}).nTaille, false);
}

// Unlike AfficheValeurElement, this also writes the code and the length: AppliqueSelection reads
// back what nAfficheValeur has just put in the combo, so it has to stay last.
void CMasqueTypeSaisie::InitialiseCombo(const stInfoTypeSaisie& stInfo, const std::u16string& sCode)
{
    RemplitCombo(stInfo, m_sCombo.c_str());
    for (const std::u16string& sChamp : {m_sControleCode, m_sCombo}) {
        EcritPropChamp(sChamp.c_str(), PROP_NOTE, u"");
        MetAJourTexteElementRuntimeSimple(sChamp.c_str(), u"40_ValeurML");
    }
    ActiveInactiveChamp(m_sCombo.c_str(), !m_pclModifieur || m_pclModifieur->bModifiable());
    nAfficheValeur(stInfo, sCode, {}, {});
    AfficheControlesType(stInfo);
    AppliqueSelection(stInfo);
}

void CMasqueTypeSaisie::AfficheControlesType(const stInfoTypeSaisie& stInfo) const
{
    for (const char16_t* pszChamp : {TAILLE, u"Sup_Taille_"})
        AfficheMasqueChampSiExiste(pszChamp, stInfo.nTypeSaisie == SAISIE_TEXTE);
    AfficheMasqueChampSiExiste(COMBO_FORMATMEMORISE, !tabGetFormatsMemorises(stInfo.nTypeSaisie).empty());
}

// The code control is hidden, so a tip placed on it would not be seen; it is carried over to the
// combo.
void CMasqueTypeSaisie::CopieProprieteCode() const
{
    EcritPropChamp(m_sCombo.c_str(), PROP_BULLE, sLitPropChaineChamp(m_sControleCode.c_str(), PROP_BULLE));
}

// ---- Larger views ---------------------------------------------------------------------------------------------------

void CMasqueTypeSaisie::RemplitTableMasques(const stInfoTypeSaisie& stInfo) const
{
    // Text masks have a view of their own, with a search field that takes the focus.
    if (stInfo.nTypeSaisie == SAISIE_TEXTE) {
        RemplitZoneMasquesTexte();
        nChampReprendSaisie(RECHERCHE);
        return;
    }
    const bool bNombre = stInfo.bTypeNumerique();
    const char16_t* pszTable = bNombre ? u"FI_Num.TableMasqueNum" : u"TableMasque";
    ChangePlanFenetre(bNombre ? PLAN_NOMBRE : PLAN_TABLE);
    // Rows are appended to what the table holds. They come from the last RemplitCombo, which must
    // have been for the same type. Numbers get one more column, the code without its mark.
    for (const stValeurRetour& st : m_tabEntrees) {
        const std::u16string sLigne = sIcone(st) + u' ' + st.sAffichage + u'\t' + st.sLibelle;
        nTableAjoute(pszTable, (bNombre ? sLigne + u'\t' + sSansMarque(st.sMasque) : sLigne).c_str());
    }
    if (!bNombre) nChampReprendSaisie(pszTable);
}

void CMasqueTypeSaisie::RemplitZoneMasquesTexte() const
{
    constexpr int FONCTION_MASQUE = 15, MONTRE_LIGNE = 281;
    IFilterFoncEd* pclFiltre = m_pclModifieur ? m_pclModifieur->pGetFiltre() : nullptr;
    ChangePlanFenetre(PLAN_TEXTE);
    // The label of the selected row is read before the rows are cleared, because row numbers
    // change with the search.
    const int nAncienne = nZoneRepeteeSelection(ZONE_TEXTE, 1);
    const CXYString sChoisi =
        nAncienne > 0 ? sLitValeurChampInd(u"ZR_MasqueTexte.ATTVALEUREX", nAncienne) : CXYString();
    nZoneRepeteeVide(ZONE_TEXTE);
    // Without entries there is no first one to read and nothing to skip, so the steps below need
    // this return.
    if (m_tabEntrees.empty()) return;
    EcritValeurChamp(u"gsValeurPourAucunTexte", m_tabEntrees.front().sLibelle.c_str());

    const std::u16string sMots = sLitValeurChamp(RECHERCHE).sGetChaine();
    int nLigne = 0, nChoisie = 0;
    // The first entry is left out, as its label has gone to the variable above. nLigne counts the
    // rows that pass the search: if the second of three masks is filtered out, the third becomes
    // row 2.
    for (const stValeurRetour& st : std::span(m_tabEntrees).subspan(1)) {
        if (!bContientMots(st, sMots)) continue;
        nZoneRepeteeAjoute(ZONE_TEXTE, (sIcone(st) + u'\t' + st.sLibelleCourt + u'\t' + st.sDescription + u'\t' +
                                        st.sLibelle + u'\t' + st.sCategorie)
                                           .c_str());
        ++nLigne;
        if (sChoisi == st.sLibelle.c_str()) nChoisie = nLigne;
        CAny clMasque;
        // The filter is asked about the converted mask. An entry that cannot be converted is
        // listed without a colour.
        if (pclFiltre && ConvertitCodeOuTexte(CAny(st.sMasque.c_str()), clMasque, true, -1))
            nColoreChampFiltre(stFiltreValeurFoncPourElement(*pclFiltre, FONCTION_MASQUE, clMasque, nullptr, nullptr),
                               ZONE_TEXTE, nLigne, false);
    }
    // The former choice may have been filtered out by the search; then no row is selected.
    if (!nChoisie) return;
    nZoneRepeteeSelectionne(ZONE_TEXTE, nChoisie);
    nAppelleKSE(1, MONTRE_LIGNE, 0, ZONE_TEXTE, nChoisie);
}

void CMasqueTypeSaisie::RemplitColonneCombo(const stInfoTypeSaisie& stInfo, const std::u16string& sCode, int nLigne)
{
    // Without a combo name just the entries are made, which the search below needs. The row found
    // is not used, since the text is right for a mask of the user's own as well.
    RemplitCombo(stInfo, nullptr);
    std::u16string sTexte;
    nChercheLigne(stInfo, sCode, sTexte);
    EcritValeurChampInd(u"COLMASQUE", nLigne, sTexte.c_str());
}

void CMasqueTypeSaisie::RemplitColonneComboLangue(const stInfoTypeSaisie& stInfo, int nLangue)
{
    constexpr int CHAMP_JEUCARACTERES = 121;
    RemplitCombo(stInfo, COLONNE_COMBO);
    const int nType = stInfo.nTypeSaisie;
    const std::optional<stMASQUESLANGUE> stProjet = stGetMasquesProjet(nLangue);
    if (!stProjet || !stCONTEXTEMASQUE{nType, stInfo.nExclusions}.bAvecFormatsMemorises()) return;
    // This test relies on the numeric types having consecutive values, from SAISIE_NUMERIQUE to
    // SAISIE_MONETAIREEURO.
    if (nType >= SAISIE_NUMERIQUE && nType <= SAISIE_MONETAIREEURO)
        EcritPropChamp(COLONNE_COMBO, CHAMP_JEUCARACTERES, stProjet->nJeuCaracteres);
    if (nType != SAISIE_DATE && nType != SAISIE_HEURE) return;
    // These masks bypass AjouteEntreeCombo: the combo gets the text with its flag, and a mask the
    // catalogue also has is listed again. Row and entry are still added together, and
    // nLigneDuTexte finds them by the decorated text.
    for (const std::u16string& sMasque : nType == SAISIE_DATE ? stProjet->tabDates : stProjet->tabHeures) {
        stValeurRetour st{sMasque, MARQUE_MASQUE + sMasque};
        st.sAffichage = sDrapeauLangue(nLangue) + sMasque;
        nListeAjoute(COLONNE_COMBO, st.sAffichage.c_str());
        m_tabEntrees.push_back(std::move(st));
    }
}

// ---- Memorised formats ----------------------------------------------------------------------------------------------

void RemplitFormatsMemorises(int nTypeSaisie)
{
    nListeVide(COMBO_FORMATMEMORISE);
    // No format is left out, so row n is format n - 1, on which reading and selecting rely. The
    // empty format needs a label to be visible.
    for (const stFORMATMEMORISE& st : tabGetFormatsMemorises(nTypeSaisie))
        nListeAjoute(COMBO_FORMATMEMORISE, st.sFormat.empty() ? u"Tel quel" : st.sFormat.c_str());
}

void AfficheFormatMemorise(const CXYString& sFormat, int nTypeSaisie)
{
    RemplitFormatsMemorises(nTypeSaisie);
    const auto tab = tabGetFormatsMemorises(nTypeSaisie);
    // A known format is selected by row, so an empty one shows its label if the type has it. Any
    // other is written as text, which sLitFormatMemorise then reads back when no row is selected.
    if (const auto it = std::ranges::find(tab, sFormat.sGetChaine(), &stFORMATMEMORISE::sFormat); it != tab.end())
        nListeSelectionne(COMBO_FORMATMEMORISE, static_cast<int>(it - tab.begin()) + 1);
    else
        EcritValeurChamp(COMBO_FORMATMEMORISE, sFormat);
}

void ChargeFormatMemorise(int nTypeSaisie, const char16_t* pszFormat)
{
    // Null and empty differ here: null takes the type's default, while an empty format is kept as
    // such.
    AfficheFormatMemorise(pszFormat ? pszFormat : sFormatMemoriseDefaut(nTypeSaisie), nTypeSaisie);
}

CXYString sLitFormatMemorise(int nTypeSaisie)
{
    const int nLigne = nListeSelectionN(COMBO_FORMATMEMORISE, 1);
    const auto tab = tabGetFormatsMemorises(nTypeSaisie);
    // Without a selected row, the typed text is the format. With one, the format comes from the
    // table, because the label of the empty format must not be stored as a format.
    if (nLigne < 1) return sLitValeurChamp(COMBO_FORMATMEMORISE);
    return nLigne <= std::ssize(tab) ? tab[nLigne - 1].sFormat.c_str() : u"";
}
