// The zones in the description of a window's pattern.

#include "base/containers/name_tables.h"
#include "description/tabs/window/template_description_tab.h"
#include "description/tabs/window/zone_anchoring.h"
#include "dialogs/runtime/list_rows_and_questions.h"
#include "elements/base/element.h"
#include "elements/properties/property_records.h"
#include "features/arrange/group_features.h"
#include "module/services/text_ids.h"
#include "platform/host/interface/project/patterns.h"
#include "platform/live/interface/property_ids.h"
#include "templates/model/window_rad_information.h"
#include "view/document/window_document.h"

#include <algorithm>

namespace {
// COL_INDICE holds each row's index in m_tabZones, so a row still finds its zone after other rows
// are deleted. COL_GENRE shows the kind for free zones and the anchoring for zones of the host's
// patterns.
constexpr const char16_t *ZONES = u"TABLEZONE", *COL_INDICE = u"INDICE", *COL_NOM = u"NOMZONE",
                         *COL_GENRE = u"COLONNEZONE";
constexpr const char16_t *PLACES = u"TABLEZONE_M", *COL_INDICE_M = u"INDICE_M", *COL_POSITION = u"POSITIONZONE_M",
                         *COL_TAILLE = u"TAILLEZONE_M", *COL_ANCRAGE_M = u"ANCRAGEZONE_M";
constexpr const char16_t *ANCRAGEZONE = u"ANCRAGEZONE", *GROUPE = u"GROUPEZONE", *REPETEE = u"ZONEREPETEE1",
                         *RECHERCHE = u"IntRechercheRapide", *MISEENPAGE = u"SELMISEENPAGE";
// For the zone, and for the one that is linked to it.
constexpr const char16_t* FICHIERS[] = {u"FICHIERASSOCIE1", u"FICHIERASSOCIE2"};
constexpr const char16_t* TYPESFICHIER[] = {u"TYPEFICHIER1", u"TYPEFICHIER2"};
constexpr const char16_t* ASSOCIEES[] = {u"ZONEASSOCIE1", u"ZONEASSOCIE2"};
constexpr const char16_t* LIBELLES[] = {u"LIBELLEZONE1", u"LIBELLEZONE2"};

constexpr UINT TEXTE_FICHIER = 3458;
constexpr int FICHIERS_MAX = 3;

struct stANCRAGE
{
    int nAncrage;
    UINT nTexte, nTexteIgnore;
};
// The order here is the order of the rows in every anchoring list: nLigneAncrage and nAncrageLigne
// convert by position alone. Anchoring 10 is the sixth entry, so it is row 6.
constexpr stANCRAGE ANCRAGES[] = {{0, 2693, 4628},  {8, 2713, 4798}, {2, 2714, 4799}, {4, 2715, 4800}, {1, 2716, 4801},
                                  {10, 2717, 4802}, {5, 2718, 4803}, {9, 2719, 4804}, {6, 2720, 4805}};

struct stGENRE
{
    int nGenre;
    UINT nTexte;
};
// The rows of the kind column, in this order. They carry no value of their own, so LitTableZones
// takes the chosen row minus one as an index into this table.
constexpr stGENRE GENRES[] = {{ZONE_FICHE, 11435},          {ZONE_TABLE, 11436},   {ZONE_BOUTONS, 11437},
                              {GENREZONE_RECHERCHE, 11911}, {ZONE_REPETEE, 11855}, {ZONE_AUTRE, 11438}};

// A kind that is missing from GENRES gives 7, one past the last row. LitTableZones ignores choices
// beyond the table, so such a zone keeps its type.
int nLigneGenre(const stATTRIBUTSZONE& st)
{
    return static_cast<int>(std::ranges::find(GENRES, nGetGenreAffiche(st), &stGENRE::nGenre) - GENRES) + 1;
}

// "10,5" or "50x20". False, and both stay, for anything else.
template <class T>
bool bLitCouple(const CXYString& sTexte, T& nPremier, T& nSecond)
{
    // Moves the pointer past the number only on success. Text without digits fails, and so does a
    // number that does not fit an int, because it differs from its own cast.
    const auto bLitNombre = [](const char16_t*& psz, int& n) {
        char16_t* pszFin = nullptr;
        const long long nLu = wcstoll(psz, &pszFin, 10);
        if (pszFin == psz || nLu != static_cast<int>(nLu)) return false;
        psz = pszFin;
        n = static_cast<int>(nLu);
        return true;
    };
    const char16_t* psz = sTexte.sGetChaine();
    int a, b;
    // Exactly one character of whatever kind separates the numbers; the test for the end of the
    // text keeps ++psz from stepping over the terminator. "50x20" reads 50, skips the x and reads
    // 20. The results are written only once both numbers are known.
    if (!bLitNombre(psz, a) || !*psz || !bLitNombre(++psz, b)) return false;
    nPremier = a;
    nSecond = b;
    return true;
}

// Rows with a hidden text; the first stands for none.
CXYString sTexteChoisi(const char16_t* pszListe)
{
    return nListeSelectionN(pszListe, 1) > 1 ? sListeValeurSelectionnee(pszListe) : CXYString();
}
void SelectionneTexte(const char16_t* pszListe, const CXYString& sValeur)
{
    // A text that the list lacks selects row 1 as well, and sTexteChoisi then reads it back as
    // empty.
    nListeSelectionne(pszListe, sValeur.bEstVide() ? 1 : std::max(nListeCherche(pszListe, sValeur), 1));
}
} // namespace

// ---- Anchoring ------------------------------------------------------------------------------------------------------

UINT nTexteAncrageGabarit(int nAncrage)
{
    // The flag is masked out for the search and then picks between the two texts: 8 gives 2713,
    // and 8 with ANCRAGE_IGNORE gives 4798.
    const auto it = std::ranges::find(ANCRAGES, nAncrage & ~ANCRAGE_IGNORE, &stANCRAGE::nAncrage);
    if (it == std::end(ANCRAGES)) return TEXTE_AUCUNEVALEUR;
    return nAncrage & ANCRAGE_IGNORE ? it->nTexteIgnore : it->nTexte;
}

void RemplitAncrages(const char16_t* pszListe)
{
    nListeVide(pszListe);
    for (const stANCRAGE& st : ANCRAGES) AjouteElementListeResValeur(pszListe, st.nTexte, st.nAncrage);
}

// Gives 0 for an anchoring without a row. The readers compare rows before they write, so such a
// value stays as it is until the user picks a real row.
int nLigneAncrage(int nAncrage)
{
    const auto it = std::ranges::find(ANCRAGES, nAncrage, &stANCRAGE::nAncrage);
    return it == std::end(ANCRAGES) ? 0 : static_cast<int>(it - ANCRAGES) + 1;
}

// The reverse of nLigneAncrage; a row outside the table, such as 0 for no selection, gives
// anchoring 0.
int nAncrageLigne(int nLigne)
{
    return nLigne >= 1 && nLigne <= std::ssize(ANCRAGES) ? ANCRAGES[nLigne - 1].nAncrage : 0;
}

// ---- What the pattern allows ----------------------------------------------------------------------------------------

void CFDescriptionGabarit::AdapteAuModele()
{
    // Must run before the zones are filled in: it sets m_bLibres, which decides what
    // AjouteLigneZone writes, and it fills the lists in which OnSelectionZone looks up its rows.
    constexpr int VOLET_PLACES = 3, VOLET_SECONDE = 2;
    m_bLibres = m_clDepart.nIdentifiant <= CGabarit::VIERGE || (m_clInfo.dwGetDrapeaux() & GABARITINFO_DEPUISGABARIT);
    EcritPropChamp(COL_GENRE, PROP_TITRE, sNomPropriete(m_bLibres ? PROP_ATTTYPERAD : PROP_AUTOEXTENSION, false));
    AfficheMasqueChamp(u"GR_PATTERN", m_bLibres);
    AfficheMasqueChampInd(u"ONGLGAB", VOLET_PLACES, m_bLibres);
    if (m_bLibres)
        ActiveChamp(COL_NOM);
    else
        FixeEtatChamp1(COL_NOM);

    const stMODELERAD* pstModele = pGetModeleRAD(m_clDepart.nIdentifiant);
    ActiveDesactiveChampInd(u"ONGLETLIEN", VOLET_SECONDE, pstModele && pstModele->nNbFichiers == FICHIERS_MAX);
    // A model with one or two files offers that many, and one with none still offers file A.
    // Without a model, or with more than two files, all three are offered.
    const int nFichiers = pstModele && pstModele->nNbFichiers <= 2 ? std::max(pstModele->nNbFichiers, 1) : FICHIERS_MAX;
    for (int nCote = 0; nCote < 2; ++nCote) {
        nListeVide(FICHIERS[nCote]);
        AjouteElementListeResValeur(FICHIERS[nCote], TEXTE_AUCUNEVALEUR, 0);
        // The value is the file's number counted from 1, as tabFichier stores it, with 0 for none:
        // i = 1 gives the letter B and the value 2.
        for (int i = 0; i < nFichiers; ++i)
            AjouteElementListeValeur(
                FICHIERS[nCote], sChaineFormatee(u"%s %c", sTexteRessource(TEXTE_FICHIER), char16_t(u'A' + i)), i + 1);
        nListeVide(TYPESFICHIER[nCote]);
        for (const auto& [nTexte, nType] : {std::pair<UINT, int>{11607, 0}, {11608, 1}, {11609, 2}})
            AjouteElementListeResValeur(TYPESFICHIER[nCote], nTexte, nType);
    }
    nListeVide(GROUPE);
    AjouteElementListeResValeurChaine(GROUPE, TEXTE_AUCUNEVALEUR, u"");
    for (const CXYString& s : tabGetGroupesFenetre(*pGetObjetFenetre()))
        AjouteElementListeTexteValeurChaine(GROUPE, s, nullptr, s);

    RemplitAncrages(ANCRAGEZONE);
    RemplitAncrages(COL_ANCRAGE_M);
    // For the host's patterns the kind column lists anchorings, which is why its rows are then
    // converted with nLigneAncrage instead of nLigneGenre.
    if (!m_bLibres) return RemplitAncrages(COL_GENRE);
    nListeVide(COL_GENRE);
    for (const stGENRE& st : GENRES) AjouteElementListeRes(COL_GENRE, st.nTexte);
}

// The zones of the chosen pattern take the place of those that are shown, and controls join them.
void CFDescriptionGabarit::OnModele()
{
    // Choosing the window's own pattern again, with variant 0 or the one it has, brings back its
    // saved zones. The blank pattern starts without zones, and others are loaded for the window's
    // present size. If loading fails, the combo returns to the former choice and the zones stay
    // untouched.
    const int nModele = m_clModeles.nGetModeleChoisi(), nVariante = m_clModeles.nGetVarianteChoisie();
    const RECT rc = m_clInfo.GetRect();
    CGabarit clNouveau;
    if (nModele == m_clInfo.nGetIdentifiant() && (nVariante == 0 || nVariante == m_clInfo.nGetVariante()))
        clNouveau = m_clInfo.pGetZonesSauvees();
    else if (nModele == CGabarit::VIERGE)
        clNouveau = {nModele, nVariante, {}};
    else if (!bChargeModele(nModele, nVariante, {rc.right, rc.bottom}, clNouveau))
        return m_clModeles.Selectionne(m_clDepart.nIdentifiant, m_clDepart.nVariante);
    // m_clDepart has to be replaced first, since both calls below read it. Edits made to the
    // former zones are dropped here, because RemplitZones rebuilds m_tabZones.
    m_clDepart = std::move(clNouveau);
    AdapteAuModele();
    RemplitZones();
    for (stCHAMP& st : m_tabChamps) {
        // A control joins the zone under its centre: one that spans 10 to 110 across and 20 to 40
        // down is looked up at (60, 30).
        const RECT rcChamp = st.pclElement->GetRect();
        st.nZone =
            m_clDepart.nGetZoneSousPoint({(rcChamp.left + rcChamp.right) / 2, (rcChamp.top + rcChamp.bottom) / 2});
    }
    MontreChamps();
}

// ---- Filling --------------------------------------------------------------------------------------------------------

void CFDescriptionGabarit::RemplitZones()
{
    nTableVide(ZONES);
    m_tabZones.clear();
    // With no current zone, the LitDetail that OnSelectionZone triggers below cannot write the
    // former zone's controls into one of the new zones.
    m_nZone = m_nMiseEnPage = -1;
    for (const CZoneGabarit& cl : m_clDepart.tabZones) {
        stDESCZONE st;
        static_cast<stATTRIBUTSZONE&>(st) = cl;
        // A nameless zone is shown under its number plus one, so number 0 becomes Zone1.
        // bZoneChangee builds the same name, so this alone does not count as a change.
        if (st.sNom.bEstVide()) st.sNom = sChaineFormatee(u"Zone%d", cl.nNumero + 1);
        st.nNumero = cl.nNumero;
        st.nNumeroLie = cl.nNumeroLie;
        m_tabZones.push_back(st);
        // Zones are added in the order of m_clDepart.tabZones, so both share their indices;
        // bZoneChangee depends on that.
        AjouteLigneZone(static_cast<int>(m_tabZones.size()) - 1);
    }
    // The control counts layouts from 1, while tabRect and tabValeur count from 0. A value of 0
    // gives -1, for which no places are shown or read.
    m_nMiseEnPage = nLitValeurChamp(MISEENPAGE) - 1;
    MontreMiseEnPage();
    MajZonesAssociees();
    if (!m_tabZones.empty()) nTableSelectionne(ZONES, 1);
    OnSelectionZone();
}

void CFDescriptionGabarit::AjouteLigneZone(int nIndice)
{
    const stDESCZONE& st = m_tabZones[nIndice];
    const int nChoix = m_bLibres ? nLigneGenre(st) : nLigneAncrage(st.tabValeur[0]);
    nTableAjoute(ZONES, sChaineFormatee(u"%d\t%s\t%d", nIndice, st.sNom, nChoix));
}

// Rebuilds the table from m_tabZones, so anything typed into it must have been read by
// LitMiseEnPage before.
void CFDescriptionGabarit::MontreMiseEnPage()
{
    nTableVide(PLACES);
    if (m_nMiseEnPage < 0) return;
    for (int i = 0; i < std::ssize(m_tabZones); ++i) {
        const stDESCZONE& st = m_tabZones[i];
        if (st.eOperation == CFoncModifZoneGabarit::SUPPRIMEE) continue;
        const RECT& rc = st.tabRect[m_nMiseEnPage];
        // Position and size are written in the form that bLitCouple reads back: a rectangle from
        // 10,20 to 110,70 gives "10,20" and "100x50".
        nTableAjoute(PLACES, sChaineFormatee(u"%d\t%s\t%d,%d\t%dx%d\t%d", i, st.sNom, rc.left, rc.top, rc.nLargeur(),
                                             rc.nHauteur(), nLigneAncrage(st.tabValeur[m_nMiseEnPage])));
    }
}

// Fills all lists that offer the zones by name.
void CFDescriptionGabarit::MajZonesAssociees()
{
    constexpr const char16_t* ZONES_CHAMPS = u"ATTZONEGABARIT";
    nListeVide(ZONES_CHAMPS);
    AjouteElementListeResValeur(ZONES_CHAMPS, TEXTE_AUCUNECHOISIE, -1);
    for (const char16_t* psz : ASSOCIEES) {
        nListeVide(psz);
        AjouteElementListeResValeurChaine(psz, TEXTE_AUCUNECHOISIE, u"");
    }
    for (const stDESCZONE& st : m_tabZones) {
        if (st.eOperation == CFoncModifZoneGabarit::SUPPRIMEE) continue;
        for (const char16_t* psz : ASSOCIEES) AjouteElementListeTexteValeurChaine(psz, st.sNom, nullptr, st.sNom);
        // A zone with a linked one takes two entries, so that a control can be given to either
        // half: (1) carries the zone's own number and (2) the linked one. The lists of associated
        // zones go by name and get a single entry.
        if (st.nNumeroLie < 0) {
            AjouteElementListeValeur(ZONES_CHAMPS, st.sNom, st.nNumero);
        } else {
            AjouteElementListeValeur(ZONES_CHAMPS, sChaineFormatee(u"%s (1)", st.sNom), st.nNumero);
            AjouteElementListeValeur(ZONES_CHAMPS, sChaineFormatee(u"%s (2)", st.sNom), st.nNumeroLie);
        }
    }
}

// With an empty new name this clears the references, which is how OnSupprimeZone detaches the
// zones that named the deleted one.
void CFDescriptionGabarit::RenommeReferences(const CXYString& sAncien, const CXYString& sNouveau)
{
    for (stDESCZONE& st : m_tabZones)
        for (CXYString& s : st.tabZoneAssociee)
            if (!s.bEstVide() && bMemeNom(s, sAncien)) s = sNouveau;
}

// ---- Reading --------------------------------------------------------------------------------------------------------

CFDescriptionGabarit::stDESCZONE* CFDescriptionGabarit::pGetZone(int nIndice)
{
    // The pointer is good only until m_tabZones grows or is refilled.
    return nIndice >= 0 && nIndice < std::ssize(m_tabZones) ? &m_tabZones[nIndice] : nullptr;
}

// A zone that came and went is nothing.
bool CFDescriptionGabarit::bZoneChangee(int nIndice) const
{
    const stDESCZONE& st = m_tabZones[nIndice];
    // Indices past the pattern's own zones belong to zones added here. These count only while
    // still marked as added, because deleting one overwrites that mark.
    if (nIndice >= std::ssize(m_clDepart.tabZones)) return st.eOperation == CFoncModifZoneGabarit::AJOUTEE;
    const CZoneGabarit& clAvant = m_clDepart.tabZones[nIndice];
    stATTRIBUTSZONE stAvant = clAvant;
    if (stAvant.sNom.bEstVide()) stAvant.sNom = sChaineFormatee(u"Zone%d", clAvant.nNumero + 1);
    return st.eOperation == CFoncModifZoneGabarit::SUPPRIMEE || static_cast<const stATTRIBUTSZONE&>(st) != stAvant;
}

void CFDescriptionGabarit::LitSaisie()
{
    // The details go first: LitTableZones may rename zones, which updates the associated names
    // just read and refills the lists they were read from. Zones of the host's patterns have only
    // their anchoring to read, in the zones' table.
    if (m_bLibres) LitDetail();
    LitTableZones();
    if (m_bLibres) LitMiseEnPage();
}

void CFDescriptionGabarit::LitTableZones()
{
    bool bRenomme = false;
    for (int nLigne = 1; nLigne <= nTableNombre(ZONES); ++nLigne) {
        stDESCZONE* pst = pGetZone(nLitValeurChampInd(COL_INDICE, nLigne));
        if (!pst) continue;
        const int nChoix = nLitValeurChampInd(COL_GENRE, nLigne);
        if (!m_bLibres) {
            // Written only when the row differs, so an anchoring that has no row is not replaced
            // by 0.
            if (nChoix != nLigneAncrage(pst->tabValeur[0])) pst->tabValeur[0] = nAncrageLigne(nChoix);
            continue;
        }
        // The search kind is not a type of its own: it is stored as the type that
        // nGetTypeDepuisGenre returns, with nBoutonsRecherche set. Every other kind clears that
        // flag.
        if (nChoix >= 1 && nChoix <= std::ssize(GENRES) && nChoix != nLigneGenre(*pst)) {
            pst->nType = nGetTypeDepuisGenre(GENRES[nChoix - 1].nGenre);
            pst->nBoutonsRecherche = GENRES[nChoix - 1].nGenre == GENREZONE_RECHERCHE;
        }
        const CXYString sNom = sLitValeurChampInd(COL_NOM, nLigne);
        // An emptied cell does not take the zone's name away, as other zones refer to it by that
        // name.
        if (sNom.bEstVide() || sNom == pst->sNom) continue;
        RenommeReferences(std::exchange(pst->sNom, sNom), sNom);
        bRenomme = true;
    }
    // Refilled once, after all rows are read, as several names may have changed.
    if (bRenomme) MajZonesAssociees();
}

void CFDescriptionGabarit::LitDetail()
{
    // m_nZone still names the zone whose values the controls show, so it must not move on before
    // this has run.
    stDESCZONE* pst = pGetZone(m_nZone);
    if (!pst) return;
    for (int nCote = 0; nCote < 2; ++nCote) {
        pst->tabFichier[nCote] = _wtoi(sListeValeurSelectionnee(FICHIERS[nCote]));
        pst->tabTypeFichier[nCote] = _wtoi(sListeValeurSelectionnee(TYPESFICHIER[nCote]));
        pst->tabZoneAssociee[nCote] = sTexteChoisi(ASSOCIEES[nCote]);
        pst->tabLibelle[nCote] = sLitValeurChamp(LIBELLES[nCote]);
    }
    pst->sGroupe = sTexteChoisi(GROUPE);
    pst->sZoneRepetee = sLitValeurChamp(REPETEE);
    pst->nRechercheRapide = nLitValeurChamp(RECHERCHE);
}

void CFDescriptionGabarit::LitMiseEnPage()
{
    if (m_nMiseEnPage < 0) return;
    for (int nLigne = 1; nLigne <= nTableNombre(PLACES); ++nLigne) {
        stDESCZONE* pst = pGetZone(nLitValeurChampInd(COL_INDICE_M, nLigne));
        if (!pst) continue;
        RECT& rc = pst->tabRect[m_nMiseEnPage];
        // The size is taken before the position changes, so a zone can move without being resized.
        // If 0,0,100,100 gets the position "10,5" and an unreadable size, it becomes 10,5,110,105.
        // Negative sizes are cut to 0.
        SIZE taille = rc.GetTaille();
        bLitCouple(sLitValeurChampInd(COL_POSITION, nLigne), rc.left, rc.top);
        bLitCouple(sLitValeurChampInd(COL_TAILLE, nLigne), taille.cx, taille.cy);
        rc.right = rc.left + std::max<int>(taille.cx, 0);
        rc.bottom = rc.top + std::max<int>(taille.cy, 0);
        const int nChoix = nLitValeurChampInd(COL_ANCRAGE_M, nLigne);
        int& nAncrage = pst->tabValeur[m_nMiseEnPage];
        if (nChoix != nLigneAncrage(nAncrage)) nAncrage = nAncrageLigne(nChoix);
    }
}

// ---- What the user does ---------------------------------------------------------------------------------------------

// Places and names go from one pane to the other.
void CFDescriptionGabarit::OnVolet()
{
    // Reading comes first, since the next call empties the table of places and would lose what was
    // typed there.
    LitSaisie();
    MontreMiseEnPage();
    OnSelectionZone();
    MontreChamps();
}

void CFDescriptionGabarit::OnSelectionZone()
{
    if (!m_bLibres) return;
    // Stores the details of the zone being left; only then may m_nZone take the index from the
    // selected row.
    LitSaisie();
    const int nLigne = nTableSelection(ZONES, 1);
    m_nZone = nLigne >= 1 ? nLitValeurChampInd(COL_INDICE, nLigne) : -1;
    const stDESCZONE* pst = pGetZone(m_nZone);
    for (const char16_t* psz : {u"GR_DETAILZONE", u"BTN_SUPPRIMEZONE"}) ActiveDesactiveChamp(psz, pst && bModifiable());
    if (!pst) return;
    // The details show the anchoring of the first layout only; the other layouts are edited in the
    // table of places.
    nListeSelectionne(ANCRAGEZONE, std::max(nLigneAncrage(pst->tabValeur[0]), 1));
    for (int nCote = 0; nCote < 2; ++nCote) {
        nListeSelectionne(FICHIERS[nCote], std::max(nListeCherche(FICHIERS[nCote], pst->tabFichier[nCote]), 1));
        nListeSelectionne(TYPESFICHIER[nCote],
                          std::max(nListeCherche(TYPESFICHIER[nCote], pst->tabTypeFichier[nCote]), 1));
        SelectionneTexte(ASSOCIEES[nCote], pst->tabZoneAssociee[nCote]);
        EcritValeurChamp(LIBELLES[nCote], pst->tabLibelle[nCote]);
    }
    SelectionneTexte(GROUPE, pst->sGroupe);
    AfficheMasqueChamp(REPETEE, pst->nType == ZONE_REPETEE || pst->nType == ZONE_BOUTONS);
    EcritValeurChamp(REPETEE, pst->sZoneRepetee);
    const bool bRecherche = pst->nType == ZONE_TABLE || pst->nType == ZONE_REPETEE;
    ActiveDesactiveChamp(RECHERCHE, bRecherche && bModifiable());
    // Kinds other than table and repeated zones show 0 here, and the next LitDetail stores that 0.
    EcritValeurChampEntier(RECHERCHE, bRecherche && pst->nRechercheRapide);
}

void CFDescriptionGabarit::OnAjouteZone()
{
    LitSaisie();
    stDESCZONE st;
    // The search starts after the number of rows: with two zones shown, Zone3 is tried first, then
    // Zone4 if that name is taken. Deleted zones are still in m_tabZones, so their names are
    // passed over too.
    int nNom = nTableNombre(ZONES);
    do st.sNom = sChaineFormatee(u"Zone%d", ++nNom);
    while (std::ranges::any_of(m_tabZones, [&](const stDESCZONE& stAutre) { return stAutre.sNom == st.sNom; }));
    st.nType = ZONE_AUTRE;
    st.tabRect.fill({0, 0, 100, 100});
    st.eOperation = CFoncModifZoneGabarit::AJOUTEE;
    // Controls can be given to it at once.
    const auto bPris = [&](const stDESCZONE& stAutre) {
        return stAutre.nNumero == st.nNumero || stAutre.nNumeroLie == st.nNumero;
    };
    // Takes the lowest number that no zone uses as its own or as its linked one: with a single
    // zone 0 linked to 1, the new zone gets 2.
    for (st.nNumero = 0; std::ranges::any_of(m_tabZones, bPris);) ++st.nNumero;
    m_tabZones.push_back(st);
    AjouteLigneZone(static_cast<int>(m_tabZones.size()) - 1);
    MajZonesAssociees();
    MontreMiseEnPage();
    nTableSelectionne(ZONES, nTableNombre(ZONES));
    OnSelectionZone();
}

void CFDescriptionGabarit::OnSupprimeZone()
{
    const int nLigne = nTableSelection(ZONES, 1);
    if (nLigne < 1) return;
    LitSaisie();
    if (stDESCZONE* pst = pGetZone(nLitValeurChampInd(COL_INDICE, nLigne))) {
        // The zone is only marked, not erased, so the indices held in the rows of the other zones
        // stay right.
        pst->eOperation = CFoncModifZoneGabarit::SUPPRIMEE;
        RenommeReferences(pst->sNom, {});
        for (stCHAMP& st : m_tabChamps) // a new zone may get the number
            if (st.nZone >= 0 && (st.nZone == pst->nNumero || st.nZone == pst->nNumeroLie)) st.nZone = -1;
    }
    // Keeps OnSelectionZone from reading the detail controls into the deleted zone.
    m_nZone = -1;
    nTableSupprime(ZONES, nLigne);
    MajZonesAssociees();
    MontreMiseEnPage();
    // The row that moved up is selected, or the last one if the end was deleted: removing row 3 of
    // 3 selects row 2.
    if (const int nNb = nTableNombre(ZONES)) nTableSelectionne(ZONES, std::min(nLigne, nNb));
    OnSelectionZone();
}

void CFDescriptionGabarit::OnAncrageZone()
{
    stDESCZONE* pst = pGetZone(m_nZone);
    if (!pst) return;
    const int nChoix = nListeSelectionN(ANCRAGEZONE, 1);
    pst->tabValeur[0] = nAncrageLigne(nChoix);
    // If the table of places shows the first layout, its cell must follow; otherwise LitMiseEnPage
    // would read the old row back over the new anchoring. Both lists have the same rows, so nChoix
    // fits either.
    const int nLigne = m_nMiseEnPage == 0 ? nTableCherche(COL_INDICE_M, m_nZone) : 0;
    if (nLigne >= 1) EcritValeurChampIndEntier(COL_ANCRAGE_M, nLigne, nChoix);
}

void CFDescriptionGabarit::OnAncrageZoneMiseEnPage()
{
    // The other direction of OnAncrageZone, for the first layout and the zone in the details only.
    // It just updates the list; LitMiseEnPage stores the value.
    const int nLigne = nTableSelection(PLACES, 1);
    if (m_nMiseEnPage == 0 && nLigne >= 1 && nLitValeurChampInd(COL_INDICE_M, nLigne) == m_nZone)
        nListeSelectionne(ANCRAGEZONE, std::max(nLitValeurChampInd(COL_ANCRAGE_M, nLigne), 1));
}

void CFDescriptionGabarit::OnSelectionMiseEnPage()
{
    // Must come before m_nMiseEnPage changes, or the places of the former layout would be written
    // into the new one.
    LitSaisie();
    m_nMiseEnPage = nLitValeurChamp(MISEENPAGE) - 1;
    MontreMiseEnPage();
}
