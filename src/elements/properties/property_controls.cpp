// How each kind of control shows a value, and how the value is read back from it.

#include "base/text/text_coding.h"
#include "base/text/text_helpers.h"
#include "elements/properties/property_converters.h"
#include "elements/properties/property_modifier.h"
#include "module/services/resource_strings.h"
#include "platform/live/interface/property_ids.h"
#include "platform/live/interface/type_codes.h"

#include <algorithm>

namespace {
constexpr char16_t SEPARATEUR_LANGUE = 0x0B; // before each text of a hidden list, and the letter of its language
constexpr char16_t SECTION_LANGUES[] = u"40_ValeurML";
constexpr UINT TEXTE_VALEURSDIFFERENTES = 7101; // of a text that isn't the same in all languages
// Both ends are included. EcritListe takes a value of a type in this range as a row rank, and for
// another type that isn't text it selects row 0.
constexpr int PREMIER_TYPE_NOMBRE = 2, DERNIER_TYPE_NOMBRE = 15;

// Empty and null are two states of a value, but the writers here treat both as "nothing to show":
// no row selected, no radio button set, a check box in its third state.
bool bSansValeur(const CAny& clValeur) { return clValeur.bEstVide() || clValeur.bEstNul(); }

// No value and an empty text give the same result, so a caller that must tell them apart has to
// ask bSansValeur first, as EcritListe and EcritAvecSens do.
CXYString sTexteDe(const CAny& clValeur) { return bSansValeur(clValeur) ? CXYString() : clValeur.sVersTexte(); }

CAny clTexte(const char16_t* psz)
{
    CAny cl;
    cl.AffecteChaine(psz);
    return cl;
}

// Leaves a null that still has a type, so the caller learns which type was expected though there
// is no value. The old content goes first, and the null mark comes last, after the change of type.
void FixeNul(CAny& clValeur, int nType)
{
    clValeur.Vide();
    clValeur.nChangeType(nType);
    clValeur.FixeNul();
}

// Decides what an empty control means. With bVideEstNul it is "no answer" and gives a null;
// without, the empty text is itself a value that replaces the old one.
void FixeTexteLu(CAny& clValeur, const CXYString& sTexte, bool bVideEstNul)
{
    if (bVideEstNul && sTexte.bEstVide())
        FixeNul(clValeur, TYPEANY_PSTRW);
    else
        clValeur.AffecteChaine(sTexte);
}

// ---- Bytes as two hexadecimal digits each ---------------------------------------------------------------------------

CXYString sHexa(const CAny& clValeur)
{
    CXYBuffer clOctets;
    // A value that can't be read as binary gives the same empty text as one that is missing.
    if (bSansValeur(clValeur) || clValeur.nLitBinaire(&clOctets) != ANY_OK) return {};
    return sOctetsEnHexa(std::as_bytes(std::span(clOctets.pGetDonnees(), clOctets.nGetLongueur()))).c_str();
}

// Counterpart of sHexa. The result depends on the bytes obtained: none gives a null and not a
// buffer of length 0, so that an empty text written by sHexa comes back as "no value".
void LitHexa(const CXYString& sTexte, CAny& clValeur)
{
    std::vector<BYTE> tabOctets;
    bLitOctetsHexa(sTexte.sGetChaine(), tabOctets);
    clValeur.Vide();
    if (tabOctets.empty())
        clValeur.FixeNul();
    else
        clValeur.FixeBuffer(tabOctets.data(), static_cast<int>(tabOctets.size()));
}

// Name of the control that holds the direction of a sort: for "TRI" it is "TRISENS". EcritAvecSens
// and bSensDescendant both use it, so they look for the same control.
std::u16string sNomSens(const char16_t* pszNom) { return std::u16string(pszNom) + u"SENS"; }

// A list without input that shows a text or a number: each row has its value hidden, else the row's text is the value.
bool bListeDeValeurs(IControlesDescription& clControles, const char16_t* pszNom)
{
    CAny clType, clValeur;
    if (!clControles.bLitPropriete(pszNom, PROP_TYPE, clType)) return false;
    const int nType = clType.bEstVide() ? 0 : clType.nVersEntier();
    // A combo or list whose own value is already a text fails this test and is handled like an
    // edit control by the callers.
    return (nType == TYPE_COMBO || nType == TYPE_LISTE) && clControles.bLitPropriete(pszNom, VALEUR_CHAMP, clValeur) &&
           !bEstValeurTexte(clValeur);
}

// Options count from 1 and -1 means that none is chosen. A plain selector gives the option less
// one, so option 3 is read as 2; an inverted one gives true for option 1 and false for the others.
// An unreadable control counts as one without a choice. EcritSelecteur does the reverse, so both
// must change together.
void LitSelecteur(IControlesDescription& clControles, const char16_t* pszNom, CAny& clValeur, bool bInverse)
{
    CAny clOption;
    const int nOption = clControles.bLitPropriete(pszNom, VALEUR_CHAMP, clOption) ? clOption.nVersEntier() : -1;
    if (nOption == -1) return FixeNul(clValeur, bInverse ? TYPEANY_BOOL : TYPEANY_I4);
    if (bInverse) return clValeur.AffecteBooleen(nOption == 1);
    clValeur.AffecteEntier(nOption - 1);
}

// Tells the control interface which sort of text store to use. CONTROLE_TEXTEML doesn't get here,
// since bLanguesDansSaisie answers true for it before EcritTextes or LitTextes ask for a sort.
IControlesDescription::eTEXTES eGenreTextes(eGENRECONTROLE eGenre)
{
    switch (eGenre) {
    case CONTROLE_TEXTEMLHOTE:
        return IControlesDescription::TEXTES_SAISIEHOTE;
    case CONTROLE_LISTEMLHOTE:
        return IControlesDescription::TEXTES_LISTEHOTE;
    case CONTROLE_TABLEML2:
        return IControlesDescription::TEXTES_TABLE2;
    default:
        return IControlesDescription::TEXTES_TABLE;
    }
}
} // namespace

// Also false when no set of controls is attached, so the methods that ask this first may then use
// m_pclControles without a test of their own.
bool CProprieteModifieur::bControleExiste(const char16_t* pszNom) const
{
    return m_pclControles && m_pclControles->bExiste(pszNom);
}

// Gate of the writing methods, with a side effect: a control that exists but has no kind, or whose
// property has nEchange 0 in restricted mode, is hidden here. A missing control gives false and
// nothing else happens. Success doesn't make a hidden control visible again.
bool CProprieteModifieur::bControlePret(const stPROPCONNUE& stProp, eGENRECONTROLE eGenre)
{
    const char16_t* pszNom = stProp.sControle.c_str();
    if (!bControleExiste(pszNom)) return false;
    if (eGenre != CONTROLE_AUCUN && !(m_bRestreint && stProp.nEchange == 0)) return true;
    CAny clMasque;
    clMasque.AffecteBooleen(false);
    m_pclControles->EcritPropriete(pszNom, PROP_VISIBLE, clMasque);
    return false;
}

// ---- Writing --------------------------------------------------------------------------------------------------------

void CProprieteModifieur::EcritValeurControle(const stPROPCONNUE& stProp, eGENRECONTROLE eGenre, const CAny& clValeur,
                                              int nLangue)
{
    if (!bControlePret(stProp, eGenre)) return;
    const char16_t* pszNom = stProp.sControle.c_str();
    switch (eGenre) {
    case CONTROLE_TEXTENOMBRE:
    case CONTROLE_TEXTE:
    case CONTROLE_ENTIER:
    case CONTROLE_REEL:
    case CONTROLE_VALEUR:
        return EcritTexte(pszNom, clValeur);
    case CONTROLE_RANG:
    case CONTROLE_RANGOUTEXTE:
        return EcritListe(pszNom, clValeur, false, false);
    case CONTROLE_ENTIERDELISTE:
    case CONTROLE_TEXTEDELISTE:
    case CONTROLE_LISTESAISIE:
    case CONTROLE_LISTEAJOUT:
        return EcritListe(pszNom, clValeur, true, eGenre == CONTROLE_LISTEAJOUT);
    case CONTROLE_LISTESANSCASSE:
        return EcritListeParTexte(pszNom, clValeur);
    case CONTROLE_LISTEUNIQUE:
        // Without a value the row from an earlier write stays in the list, merely unselected. With
        // one, the rows are emptied first so that the list holds just the new value, as row 1.
        if (bSansValeur(clValeur)) return m_pclControles->Selectionne(pszNom, -1);
        m_pclControles->VideLignes(pszNom);
        m_pclControles->AjouteLigne(pszNom, sTexteDe(clValeur));
        return m_pclControles->Selectionne(pszNom, 1);
    case CONTROLE_SELECTEUR:
    case CONTROLE_SELECTEUR2:
    case CONTROLE_SELECTEURINVERSE:
        return EcritSelecteur(pszNom, clValeur, eGenre == CONTROLE_SELECTEURINVERSE);
    case CONTROLE_INTERRUPTEUR:
    case CONTROLE_BITS:
        return EcritInterrupteur(pszNom, clValeur, eGenre == CONTROLE_BITS);
    case CONTROLE_BOUTON:
        return EcritEntier(pszNom, PROP_ENFONCE, clValeur.nVersEntier() != 0);
    case CONTROLE_HEXA:
        return m_pclControles->EcritPropriete(pszNom, VALEUR_CHAMP, clTexte(sHexa(clValeur)));
    case CONTROLE_HEXACACHE:
        // The digits go into the note of the control and not into its visible value;
        // LitValeurControle has to read them from the same property.
        return m_pclControles->EcritPropriete(pszNom, PROP_NOTE, clTexte(sHexa(clValeur)));
    case CONTROLE_RANGAVECSENS:
    case CONTROLE_TEXTEAVECSENS:
        return EcritAvecSens(pszNom, clValeur, eGenre == CONTROLE_RANGAVECSENS);
    case CONTROLE_TEXTEML:
    case CONTROLE_TABLEML:
    case CONTROLE_TABLEML2:
    case CONTROLE_TEXTEMLHOTE:
    case CONTROLE_LISTEMLHOTE:
        return EcritTexteLangue(stProp, eGenre, clValeur, nLangue);
    case CONTROLE_AUCUN:
    case CONTROLE_SELONTYPE:
        break;
    }
}

// Writes the texts of several languages in one go. The readiness test comes first, so a control
// that may not be used is hidden even if its kind has no languages and nothing would be written.
void CProprieteModifieur::EcritValeursControle(const stPROPCONNUE& stProp, eGENRECONTROLE eGenre,
                                               const std::vector<stANYMULTI>& tabValeurs)
{
    if (!bControlePret(stProp, eGenre) || !bGenreMultilangue(eGenre)) return;
    EcritTextes(stProp.sControle.c_str(), eGenre, tabValeurs);
}

// Language 0 stands for all of them. Otherwise the other languages keep their texts.
void CProprieteModifieur::EcritTexteLangue(const stPROPCONNUE& stProp, eGENRECONTROLE eGenre, const CAny& clValeur,
                                           int nLangue)
{
    const char16_t* pszNom = stProp.sControle.c_str();
    std::vector<stANYMULTI> tabValeurs;
    // The control receives a complete set of languages at the end, so the texts that must survive
    // are read from it before that write. For languages 1, 2 and 3 with nLangue 2, the texts of 1
    // and 3 come from the control and that of 2 from clValeur.
    for (const int n : tabGetNumerosLangues()) {
        // This reference holds only until the next emplace_back, which may move the elements; it
        // isn't used beyond its own turn of the loop.
        CAny& clTexteLangue = tabValeurs.emplace_back(stANYMULTI{n, clValeur}).clValeur;
        if (nLangue != 0 && n != nLangue) LitTextes(pszNom, eGenre, clTexteLangue, n, false);
    }
    EcritTextes(pszNom, eGenre, tabValeurs);
}

// An edit control that the host doesn't serve keeps the languages by itself, so that no text is lost.
bool CProprieteModifieur::bLanguesDansSaisie(const char16_t* pszNom, eGENRECONTROLE eGenre)
{
    // CONTROLE_TEXTEML keeps its languages itself and the table kinds don't; only the two host
    // kinds need the question below.
    if (eGenre != CONTROLE_TEXTEMLHOTE && eGenre != CONTROLE_LISTEMLHOTE) return eGenre == CONTROLE_TEXTEML;
    CTStringPL clTextes(&clGetLangues());
    // A trial read is how the host is asked: if it fails, the host doesn't serve this control. The
    // texts read are dropped. Reading and writing both go through this answer, so they agree on
    // where the texts are.
    return !m_pclControles->bLitTextes(pszNom, eGenreTextes(eGenre), clTextes);
}

void CProprieteModifieur::EcritEntier(const char16_t* pszNom, int nPropriete, int nValeur)
{
    m_pclControles->EcritPropriete(pszNom, nPropriete, CAny(nValeur));
}

// An edit control simply gets the text, empty for no value. A list of values must select a row
// instead, because its own value isn't the text that is shown.
void CProprieteModifieur::EcritTexte(const char16_t* pszNom, const CAny& clValeur)
{
    if (bListeDeValeurs(*m_pclControles, pszNom)) {
        // A row with an empty text, if the list has one, stands for "no value" and is preferred to
        // no selection.
        if (const int nSans = bSansValeur(clValeur) ? m_pclControles->nChercheLigne(pszNom, {}) : -1; nSans >= 0)
            return m_pclControles->Selectionne(pszNom, nSans);
        // A text that no row has is added as a new row, so that the present value can be shown and
        // read back.
        return EcritListe(pszNom, clValeur, true, true);
    }
    m_pclControles->EcritPropriete(pszNom, VALEUR_CHAMP, clTexte(sTexteDe(clValeur)));
}

// Shows a value as a selected row. With bTexte the value is looked up by its text; without, a
// number is a rank from 0 and a text is still looked up. bAjoute allows a missing text to become a
// row.
void CProprieteModifieur::EcritListe(const char16_t* pszNom, const CAny& clValeur, bool bTexte, bool bAjoute)
{
    if (bSansValeur(clValeur)) return m_pclControles->Selectionne(pszNom, -1);
    if (!bTexte && !bEstValeurTexte(clValeur)) {
        if (clValeur.nGetType() < PREMIER_TYPE_NOMBRE || clValeur.nGetType() > DERNIER_TYPE_NOMBRE)
            return m_pclControles->Selectionne(pszNom, 0);
        const int nRang = clValeur.nVersEntier();
        // Ranks count from 0 and rows from 1. In a list of 3 rows, rank 2 selects row 3; rank 3
        // has no row and is written as the value of the control.
        if (nRang < m_pclControles->nGetNbLignes(pszNom)) return m_pclControles->Selectionne(pszNom, nRang + 1);
        return EcritEntier(pszNom, VALEUR_CHAMP, nRang);
    }
    const CXYString sTexte = sTexteDe(clValeur);
    int nLigne = m_pclControles->nChercheLigne(pszNom, sTexte);
    if (nLigne < 0 && bAjoute) {
        m_pclControles->AjouteLigne(pszNom, sTexte);
        // Searched again, as the place of the new row isn't assumed to be the last.
        nLigne = m_pclControles->nChercheLigne(pszNom, sTexte);
    }
    // Without a row the text goes into the control's value. LitListe finds it there for the kinds
    // that fall back on LitTexte when nothing is selected.
    if (nLigne < 0) return m_pclControles->EcritPropriete(pszNom, VALEUR_CHAMP, clTexte(sTexte));
    m_pclControles->Selectionne(pszNom, nLigne);
}

// An exact match wins, so that rows that differ only in case or accents keep their own values.
// Then the first row that is equal without them is taken: "etat" selects "État". A value that
// isn't text, or has no match, removes the selection.
void CProprieteModifieur::EcritListeParTexte(const char16_t* pszNom, const CAny& clValeur)
{
    int nLigne = -1;
    if (!bSansValeur(clValeur) && bEstValeurTexte(clValeur)) {
        const CXYString sTexte = sTexteDe(clValeur);
        nLigne = m_pclControles->nChercheLigne(pszNom, sTexte);
        for (int i = 1; nLigne < 0 && i <= m_pclControles->nGetNbLignes(pszNom); ++i)
            if (nCompareChaine(m_pclControles->sGetLigne(pszNom, i), sTexte,
                               COMPARE_SANS_CASSE | COMPARE_SANS_ACCENT) == 0)
                nLigne = i;
    }
    m_pclControles->Selectionne(pszNom, nLigne);
}

void CProprieteModifieur::EcritSelecteur(const char16_t* pszNom, const CAny& clValeur, bool bInverse)
{
    int nOption = -1;
    // A plain value 0 is option 1. For an inverted selector any value but 0 is option 1 and 0 is
    // option 2, which LitSelecteur reads back as true and false.
    if (!bSansValeur(clValeur)) nOption = bInverse ? (clValeur.nVersEntier() ? 1 : 2) : clValeur.nVersEntier() + 1;
    EcritEntier(pszNom, VALEUR_CHAMP, nOption);
}

// Ticks one box for a yes or no, or one box per bit. With three boxes the value 5, binary 101,
// ticks options 1 and 3. LitOptions rebuilds the number from the same order.
void CProprieteModifieur::EcritInterrupteur(const char16_t* pszNom, const CAny& clValeur, bool bBits)
{
    CAny clNombre;
    if (bBits) m_pclControles->bLitPropriete(pszNom, PROP_NOMBRE, clNombre);
    // The value has 32 bits, and a shift by 32 or more would be undefined, so further options are
    // left alone.
    const int nNb = bBits ? std::clamp(clNombre.nVersEntier(), 0, 32) : 1;
    const bool bIndetermine = bSansValeur(clValeur);
    const unsigned nValeur = bIndetermine ? 0 : static_cast<unsigned>(clValeur.nVersEntier());
    for (int i = 0; i < nNb; ++i) {
        // The third state is enabled before -1 is written, as a box with two states has no way to
        // show it.
        if (bIndetermine) m_pclControles->EcritOption(pszNom, i + 1, PROP_TROISETAT, 1);
        const int nCoche = bBits ? nValeur >> i & 1 : nValeur != 0;
        m_pclControles->EcritOption(pszNom, i + 1, VALEUR_CHAMP, bIndetermine ? -1 : nCoche);
    }
}

// The direction stands in a control of its own: radio buttons, or a check box for "descending".
void CProprieteModifieur::EcritAvecSens(const char16_t* pszNom, const CAny& clValeur, bool bListe)
{
    const std::u16string sSens = sNomSens(pszNom);
    const bool bSens = bControleExiste(sSens.c_str());
    // Without a direction control, a text kind is left untouched, while a list still shows the
    // name without its direction.
    if (!bSens && !bListe) return;

    const bool bIndetermine = bSansValeur(clValeur);
    std::u16string sTexte = sTexteDe(clValeur).sGetChaine();
    // A leading "-" means descending: "-NOM" shows "NOM" and sets the direction to 1. The sign
    // must go before the search for the row, whose text doesn't have it.
    const bool bDescendant = sTexte.starts_with(u'-');
    if (bDescendant) sTexte.erase(0, 1);

    CAny clType;
    if (bSens) {
        m_pclControles->bLitPropriete(sSens.c_str(), PROP_TYPE, clType);
        CAny clSens(bDescendant ? 1 : 0);
        // The direction of an unknown value is unknown too: no radio button, or a box in its third
        // state, and not "ascending".
        if (bIndetermine) clSens.FixeNul();
        // Direction 1 becomes radio button 2, the option that bSensDescendant tests for; in a
        // check box it becomes a tick.
        if (clType.nVersEntier() == TYPE_SELECTEUR)
            EcritSelecteur(sSens.c_str(), clSens, false);
        else
            EcritInterrupteur(sSens.c_str(), clSens, false);
    }
    const CAny clReste = bIndetermine ? clValeur : clTexte(sTexte.c_str());
    if (bListe)
        EcritListe(pszNom, clReste, true, false);
    else
        EcritTexte(pszNom, clReste);
}

// Shows one text when all languages have the same; else a mark, with the texts hidden in the control, and in its help.
void CProprieteModifieur::EcritSaisieMultilangue(const char16_t* pszNom, const std::vector<stANYMULTI>& tabValeurs)
{
    if (tabValeurs.empty()) return;
    const CXYString sPremier = sTexteDe(tabValeurs.front().clValeur);
    const bool bEgaux =
        std::ranges::all_of(tabValeurs, [&](const stANYMULTI& st) { return sTexteDe(st.clValeur) == sPremier; });

    std::u16string sTous, sAide;
    CXYString sMarque, sTitre;
    // The hidden list is filled only when the texts differ. With language 1 "Yes" and language 2
    // "Oui", it is the separator, "B", "Yes", the separator, "C", "Oui", the letter being "A" plus
    // the number of the language.
    if (!bEgaux) {
        ChargeChaineDansXYString(11762, sTitre); // "Value by language"
        for (const stANYMULTI& st : tabValeurs) {
            const CXYString sTexte = sTexteDe(st.clValeur);
            (sTous += SEPARATEUR_LANGUE) += static_cast<char16_t>(u'A' + st.nLangue);
            sTous += sTexte.sGetChaine();
            const char16_t* pszCode = pszCodeCourtLangue(st.nLangue);
            if (!sAide.empty()) sAide += u"\r\n";
            // A language may have no short code; a string can't be built from a null pointer,
            // hence the test.
            sAide += std::u16string(pszCode ? pszCode : u"") + u": " + sTexte.sGetChaine();
        }
        ChargeChaineDansXYString(TEXTE_VALEURSDIFFERENTES, sMarque);
    }
    EcritEntier(pszNom, PROP_PROPUNICODE, 1);
    // The visible field can stand for the whole property only if the texts are equal; otherwise it
    // shows a mark and is made inactive.
    EcritEntier(pszNom, PROP_ETAT, m_bModifiable && bEgaux ? CONTROLE_ACTIF : CONTROLE_INACTIF);
    m_pclControles->EcritPropriete(pszNom, VALEUR_CHAMP, clTexte(bEgaux ? sPremier : sMarque));
    // Written even when empty: LitSaisieMultilangue trusts a filled note before the visible text,
    // so the list of an earlier element would otherwise be read as the value of this one.
    m_pclControles->EcritPropriete(pszNom, PROP_NOTE, clTexte(sTous.c_str()));
    m_pclControles->FixeSectionAide(pszNom, SECTION_LANGUES, sTitre, sAide.c_str());
}

void CProprieteModifieur::EcritTextes(const char16_t* pszNom, eGENRECONTROLE eGenre,
                                      const std::vector<stANYMULTI>& tabValeurs)
{
    // From here either the control keeps the languages itself, in its note, or one set of texts is
    // handed over below. LitTextes makes the same choice.
    if (bLanguesDansSaisie(pszNom, eGenre)) return EcritSaisieMultilangue(pszNom, tabValeurs);
    CTStringPL clTextes(&clGetLangues());
    for (const stANYMULTI& st : tabValeurs) clTextes.ModifieTexteLangue(sTexteDe(st.clValeur), st.nLangue);
    clTextes.FixeLangueCourante(m_nLangue); // the one to show first
    m_pclControles->EcritTextes(pszNom, eGenreTextes(eGenre), clTextes);
}

// ---- Reading --------------------------------------------------------------------------------------------------------

void CProprieteModifieur::LitValeurControle(const stPROPCONNUE& stProp, eGENRECONTROLE eGenre, CAny& clValeur,
                                            int nLangue, bool bVideEstNul)
{
    const char16_t* pszNom = stProp.sControle.c_str();
    // A missing control leaves clValeur as the caller passed it, which is different from a null.
    if (!bControleExiste(pszNom)) return;
    // A number or a value that differs between elements is shown empty, and stays theirs while it is.
    if (bVideEstNul && (eGenre == CONTROLE_TEXTENOMBRE || eGenre == CONTROLE_ENTIER || eGenre == CONTROLE_REEL ||
                        eGenre == CONTROLE_VALEUR))
    {
        // Needed because LitEntier takes an empty field for 0: without this, a blank that stands
        // for differing numbers would be read as 0. If there is a text, the value is read again
        // below in the form of its kind.
        LitTexte(pszNom, clValeur, true);
        if (clValeur.bEstNul()) return;
    }
    switch (eGenre) {
    case CONTROLE_TEXTENOMBRE:
        // The number stays a text, as typed; a control that returns another type has it converted.
        if (!m_pclControles->bLitPropriete(pszNom, VALEUR_CHAMP, clValeur))
            clValeur.FixeNul();
        else if (!bEstValeurTexte(clValeur))
            clValeur.nConvertit(TYPEANY_DSTRW);
        return;
    case CONTROLE_VALEUR:
        if (bListeDeValeurs(*m_pclControles, pszNom))
            return LitListe(pszNom, CONTROLE_TEXTEDELISTE, clValeur, bVideEstNul);
        clValeur.Vide();
        m_pclControles->bLitPropriete(pszNom, VALEUR_CHAMP, clValeur);
        return;
    case CONTROLE_TEXTE:
        return LitTexte(pszNom, clValeur, bVideEstNul);
    case CONTROLE_ENTIER:
        return LitEntier(pszNom, VALEUR_CHAMP, clValeur);
    case CONTROLE_REEL:
        clValeur.Vide();
        // A text that isn't a number gives a null of type real, as an unreadable control does.
        if (!m_pclControles->bLitPropriete(pszNom, VALEUR_CHAMP, clValeur) || !bConvertitEnReel(clValeur))
            FixeNul(clValeur, TYPEANY_R8);
        return;
    case CONTROLE_RANG:
    case CONTROLE_ENTIERDELISTE:
    case CONTROLE_TEXTEDELISTE:
    case CONTROLE_RANGOUTEXTE:
    case CONTROLE_RANGAVECSENS:
    case CONTROLE_LISTESAISIE:
    case CONTROLE_LISTESANSCASSE:
    case CONTROLE_LISTEUNIQUE:
    case CONTROLE_LISTEAJOUT:
        return LitListe(pszNom, eGenre, clValeur, bVideEstNul);
    case CONTROLE_SELECTEUR:
    case CONTROLE_SELECTEUR2:
    case CONTROLE_SELECTEURINVERSE:
        return LitSelecteur(*m_pclControles, pszNom, clValeur, eGenre == CONTROLE_SELECTEURINVERSE);
    case CONTROLE_INTERRUPTEUR: {
        const int nCoche = m_pclControles->nLitOption(pszNom, 1);
        return nCoche == -1 ? FixeNul(clValeur, TYPEANY_BOOL) : clValeur.AffecteBooleen(nCoche == 1);
    }
    case CONTROLE_BITS:
        return LitOptions(pszNom, clValeur);
    case CONTROLE_BOUTON:
        LitEntier(pszNom, PROP_ENFONCE, clValeur);
        // LitEntier leaves an integer null when the state can't be read; it is replaced by a
        // boolean one so that the type of the result doesn't depend on success.
        return clValeur.bEstNul() ? FixeNul(clValeur, TYPEANY_BOOL)
                                  : clValeur.AffecteBooleen(clValeur.nVersEntier() != 0);
    case CONTROLE_HEXA:
    case CONTROLE_HEXACACHE: {
        CAny clHexa;
        m_pclControles->bLitPropriete(pszNom, eGenre == CONTROLE_HEXA ? VALEUR_CHAMP : PROP_NOTE, clHexa);
        return LitHexa(sTexteDe(clHexa), clValeur);
    }
    case CONTROLE_TEXTEAVECSENS:
        LitTexte(pszNom, clValeur, bVideEstNul);
        // Puts back the "-" that EcritAvecSens took off. A null stays null, whatever the direction
        // control says.
        if (!clValeur.bEstNul() && bSensDescendant(pszNom))
            clValeur = clTexte((u"-" + std::u16string(sTexteDe(clValeur).sGetChaine())).c_str());
        return;
    case CONTROLE_TEXTEML:
    case CONTROLE_TABLEML:
    case CONTROLE_TABLEML2:
    case CONTROLE_TEXTEMLHOTE:
    case CONTROLE_LISTEMLHOTE:
        return LitTextes(pszNom, eGenre, clValeur, nLangue, bVideEstNul);
    case CONTROLE_AUCUN:
    case CONTROLE_SELONTYPE:
        return;
    }
}

// An empty field is 0 and a property that can't be read is a null. The list test applies only to
// the main value, so a button's state is read directly even if the name belongs to a list.
void CProprieteModifieur::LitEntier(const char16_t* pszNom, int nPropriete, CAny& clValeur)
{
    CAny clLue;
    if (nPropriete == VALEUR_CHAMP && bListeDeValeurs(*m_pclControles, pszNom))
        return LitListe(pszNom, CONTROLE_ENTIERDELISTE, clValeur, false);
    if (m_pclControles->bLitPropriete(pszNom, nPropriete, clLue))
        clValeur.AffecteEntier(sTexteDe(clLue).bEstVide() ? 0 : clLue.nVersEntier());
    else
        FixeNul(clValeur, TYPEANY_I4);
}

// The result of the read isn't tested: a failure leaves clLue empty and is then treated like an
// empty text, by the rule of FixeTexteLu.
void CProprieteModifieur::LitTexte(const char16_t* pszNom, CAny& clValeur, bool bVideEstNul)
{
    if (bListeDeValeurs(*m_pclControles, pszNom)) return LitListe(pszNom, CONTROLE_TEXTEDELISTE, clValeur, bVideEstNul);
    CAny clLue;
    m_pclControles->bLitPropriete(pszNom, VALEUR_CHAMP, clLue);
    FixeTexteLu(clValeur, sTexteDe(clLue), bVideEstNul);
}

// Takes the value from the selected row. The kind decides whether that is a rank, a text or a
// number written in the row, and also what a missing selection means.
void CProprieteModifieur::LitListe(const char16_t* pszNom, eGENRECONTROLE eGenre, CAny& clValeur, bool bVideEstNul)
{
    const int nLigne = m_pclControles->nGetSelection(pszNom);
    if (nLigne < 0) {
        switch (eGenre) {
        case CONTROLE_RANG:
        case CONTROLE_ENTIERDELISTE:
            return FixeNul(clValeur, TYPEANY_I4);
        case CONTROLE_RANGOUTEXTE:
        case CONTROLE_LISTESAISIE:
        case CONTROLE_LISTEUNIQUE: // what a popup gave
            // The control may hold a text that no row has, as EcritListe writes it. For a list of
            // values LitTexte comes back here with CONTROLE_TEXTEDELISTE, which ends in the null
            // below, so the two don't call each other without end.
            return LitTexte(pszNom, clValeur, bVideEstNul);
        case CONTROLE_LISTESANSCASSE:
            return FixeTexteLu(clValeur, {}, bVideEstNul);
        default:
            return FixeNul(clValeur, TYPEANY_PSTRW);
        }
    }
    // Row 3 is rank 2, the reverse of the step in EcritListe.
    if (eGenre == CONTROLE_RANG || eGenre == CONTROLE_RANGOUTEXTE) return clValeur.AffecteEntier(nLigne - 1);
    const CXYString sTexte = m_pclControles->sGetLigne(pszNom, nLigne);
    if (eGenre == CONTROLE_RANGAVECSENS && bSensDescendant(pszNom))
        clValeur = clTexte((u"-" + std::u16string(sTexte.sGetChaine())).c_str());
    else
        clValeur.AffecteChaine(sTexte);
    // The row's text is the number itself, not its place: a selected row "25" gives 25.
    if (eGenre == CONTROLE_ENTIERDELISTE) clValeur.nConvertit(TYPEANY_I4);
}

void CProprieteModifieur::LitOptions(const char16_t* pszNom, CAny& clValeur)
{
    CAny clNombre;
    m_pclControles->bLitPropriete(pszNom, PROP_NOMBRE, clNombre);
    unsigned nBits = 0;
    // Goes from the last option to the first, so that option 1 ends in the lowest bit. Of three
    // options with 1 and 3 ticked, nBits becomes 1, 2 and then 5.
    for (int i = std::clamp(clNombre.nVersEntier(), 0, 32); i > 0; --i) {
        const int nCoche = m_pclControles->nLitOption(pszNom, i);
        // One undetermined option makes the whole number unknown; the bits read so far are
        // dropped.
        if (nCoche == -1) return FixeNul(clValeur, TYPEANY_I4);
        nBits = nBits << 1 | (nCoche == 1);
    }
    clValeur.AffecteEntier(static_cast<int>(nBits));
}

// False, so ascending, when there is no direction control or its state can't be read. Callers can
// therefore ask without checking that it exists.
bool CProprieteModifieur::bSensDescendant(const char16_t* pszNom)
{
    const std::u16string sSens = sNomSens(pszNom);
    if (!bControleExiste(sSens.c_str())) return false;
    CAny clType, clSens;
    m_pclControles->bLitPropriete(sSens.c_str(), PROP_TYPE, clType);
    if (clType.nVersEntier() != TYPE_SELECTEUR) return m_pclControles->nLitOption(sSens.c_str(), 1) == 1;
    constexpr int OPTION_DESCENDANT = 2;
    return m_pclControles->bLitPropriete(sSens.c_str(), VALEUR_CHAMP, clSens) &&
           clSens.nVersEntier() == OPTION_DESCENDANT;
}

void CProprieteModifieur::LitSaisieMultilangue(const char16_t* pszNom, CAny& clValeur, int nLangue, bool bVideEstNul)
{
    CAny clCachee, clVue;
    m_pclControles->bLitPropriete(pszNom, PROP_NOTE, clCachee);
    std::u16string sTous = sTexteDe(clCachee).sGetChaine();
    // No hidden list means that the languages share one text, so the visible one answers for
    // whichever is asked.
    if (sTous.empty()) return LitTexte(pszNom, clValeur, bVideEstNul);
    // A filled list means that the texts differ, so there is no common text to give, and null says
    // so.
    if (nLangue == 0) {
        clValeur.Vide();
        return clValeur.FixeNul();
    }
    const auto Borne = [&](int n) { // where the text of a language stands; a language without any has the first one's
        const char16_t szMarque[] = {SEPARATEUR_LANGUE, static_cast<char16_t>(u'A' + n), 0};
        // For separator, "B", "Yes", separator, "C", "Oui" and language 2, the marker is at 5, the
        // text begins at 7 and runs to the end, 10: the pair is 7 and 3. The limits to the size
        // keep a short list from giving a position beyond its end.
        const std::size_t nMarque = sTous.find(szMarque),
                          nDebut = std::min((nMarque == sTous.npos ? 0 : nMarque) + 2, sTous.size());
        return std::pair(nDebut, std::min(sTous.find(SEPARATEUR_LANGUE, nDebut), sTous.size()) - nDebut);
    };
    // What was typed over the mark is meant for the language that is shown.
    CXYString sMarque;
    ChargeChaineDansXYString(TEXTE_VALEURSDIFFERENTES, sMarque);
    if (LitTexte(pszNom, clVue, false); !(sTexteDe(clVue) == sMarque)) {
        const auto [nDebut, nNb] = Borne(m_nLangue);
        // Changes the local copy only; the note in the control keeps the old text, so each read
        // applies the typed one anew.
        sTous.replace(nDebut, nNb, sTexteDe(clVue).sGetChaine());
    }
    // Gives the list in its packed form, with separators and letters, for a caller that wants the
    // languages together.
    if (nLangue == TOUTES_LANGUES) return clValeur.AffecteChaine(sTous.c_str());
    // Worked out again after the replacement, which may have moved the texts behind it.
    const auto [nDebut, nNb] = Borne(nLangue);
    FixeTexteLu(clValeur, sTous.substr(nDebut, nNb).c_str(), bVideEstNul);
}

void CProprieteModifieur::LitTextes(const char16_t* pszNom, eGENRECONTROLE eGenre, CAny& clValeur, int nLangue,
                                    bool bVideEstNul)
{
    if (bLanguesDansSaisie(pszNom, eGenre)) return LitSaisieMultilangue(pszNom, clValeur, nLangue, bVideEstNul);
    CTStringPL clTextes(&clGetLangues());
    // An empty set is dealt with here, so the access to element 0 further down has an element to
    // find.
    if (!m_pclControles->bLitTextes(pszNom, eGenreTextes(eGenre), clTextes) || clTextes.nGetNb() == 0)
        return FixeTexteLu(clValeur, {}, bVideEstNul);
    // CONTROLE_LISTEMLHOTE is kept out because it has its own rule below: a language that isn't in
    // the set gets the first text.
    if (eGenre != CONTROLE_LISTEMLHOTE && nLangue != 0)
        return FixeTexteLu(clValeur, clTextes.sGetTexteLangue(nLangue), bVideEstNul);

    const char16_t* pszPremier = clTextes.clGetElement(0).m_clTexte;
    // Must come before the test for language 0, which then means that the texts differ and gives a
    // null.
    if (clTextes.bTextesIdentiques()) return FixeTexteLu(clValeur, pszPremier, bVideEstNul);
    if (nLangue == 0) {
        clValeur.Vide();
        return clValeur.FixeNul();
    }
    // Declared outside the choice below because pszTexte may point into it until the last line.
    CTString sTous;
    if (nLangue == TOUTES_LANGUES) clTextes.Compose(sTous);
    const int nIndice = clTextes.nChercheLangue(nLangue);
    const char16_t* pszTexte = nLangue == TOUTES_LANGUES ? static_cast<const char16_t*>(sTous)
                               : nIndice < 0             ? pszPremier
                                                         : clTextes.sGetTexteLangue(nLangue);
    FixeTexteLu(clValeur, pszTexte, bVideEstNul);
}
