/*
 * Carries the values of one visual part to and from the controls of the style tab. Setters fill
 * m_stValeurs and MemoriseValeurs copies it as the reference. RemplitOnglet then shows the values,
 * and LitOnglet reads them back and sets m_bModifie where they differ from that reference. The
 * option bits decide which sections take part in both directions. The part's own state is matched
 * against the table of pGetTableValeurs, which is empty unless a derived class supplies one.
 */
#include "elements/looks/style_element_base.h"

#include "base/files/data_table.h"
#include "base/host/host_services.h"
#include "base/text/dates_and_colours.h"
#include "base/text/interface_language.h"
#include "base/text/text_helpers.h"
#include "dialogs/fields/colour_choices.h"
#include "dialogs/fields/font_control.h"
#include "dialogs/runtime/list_rows_and_questions.h"
#include "module/services/text_ids.h"
#include "platform/host/interface/application/colours.h"
#include "platform/live/interface/appearance.h"

#include <algorithm>
#include <unordered_map>

namespace {

constexpr const char16_t *OMBRE = u"Ombre", *CADRE = u"Cadre", *BOUTON_CADRE = u"BTN_Cadre";
constexpr const char16_t *PREMIERE_COULEUR = u"CouleurPolice", *SECONDE_COULEUR = u"COULEUR";
constexpr UINT IDS_COULEUR = 6846, IDS_COULEUROMBRE = 6849, IDS_COULEURBOUTON = 6851;
constexpr DWORD DETAILS_CADRE = ELTSTYLE_ARRONDI | ELTSTYLE_CADREIMAGE | ELTSTYLE_CADREPERSO | ELTSTYLE_CADREROND;

// Which of the details above a kind of frame has; 0 for none.
DWORD dwDetailCadre(int nTypeCadre)
{
    // A kind without details gives 0, on which RemplitCadre hides the button and
    // bDetailCadreModifie reports no change.
    switch (nTypeCadre) {
    case 23:
    case 27:
    case 28:
    case 29:
        return ELTSTYLE_ARRONDI;
    case 24:
        return ELTSTYLE_CADREIMAGE;
    case 30:
        return ELTSTYLE_CADREPERSO;
    case 31:
        return ELTSTYLE_CADREROND;
    default:
        return 0;
    }
}

// Reads the value stored with the selected row, not the row's number; _wtoi turns text that
// doesn't begin with a number into 0.
int nValeurCachee(const char16_t* pszListe) { return _wtoi(sListeValeurSelectionnee(pszListe)); }
// Folds -1 into 0, so that a list answering -1 compares equal to a stored 0 and doesn't count as a
// change.
int nSansMoinsUn(int n) { return n == -1 ? 0 : n; }

std::unordered_map<int, stDEFINITIONELEMENTSTYLE> tabLitDefinitions()
{
    const CTableDonnees clTable("style_parts.tsv");
    // The column of pictures is chosen once for the whole table, so the language in force at the
    // first lookup decides for the rest of the run.
    const char* pszImage = nExtraitNombreChaineRessource() ? "picture_abroad" : "picture";
    std::unordered_map<int, stDEFINITIONELEMENTSTYLE> tab;
    for (int i = 0; i < clTable.nGetNbLignes(); i++)
        tab[clTable.nGet(i, "id")] = {static_cast<UINT>(clTable.nGet(i, "name")), clTable.nGet(i, pszImage),
                                      clTable.nGet(i, "colour_role"), clTable.nGet(i, "part")};
    return tab;
}

} // namespace

const stDEFINITIONELEMENTSTYLE* pGetDefinitionElementStyle(int nIdentifiant)
{
    // Read on the first call and constant from then on, which keeps the pointers returned here
    // valid until the program ends.
    static const auto s_tabDefinitions = tabLitDefinitions();
    const auto it = s_tabDefinitions.find(nIdentifiant);
    return it == s_tabDefinitions.end() ? nullptr : &it->second;
}

int nGetPartieElementStyle(int nIdentifiant, int nTypeChamp)
{
    constexpr int LIGNE_SELECTIONNEE = 21, ZONE_MULTILIGNE = 97, PARTIE_BANDEAU = 56, PARTIE_SELECTION = 11;
    // This identifier bypasses the table, as its part depends on the type of field: 56 for type
    // 97, 11 for others.
    if (nIdentifiant == LIGNE_SELECTIONNEE) return nTypeChamp == ZONE_MULTILIGNE ? PARTIE_BANDEAU : PARTIE_SELECTION;
    const stDEFINITIONELEMENTSTYLE* pstDefinition = pGetDefinitionElementStyle(nIdentifiant);
    return pstDefinition ? pstDefinition->nPartie : 0;
}

RECT LitRectTexte(const char16_t* pszControle)
{
    RECT rc;
    // The text's order isn't that of RECT's members: "4;2;9;7" means top 4, left 2, bottom 9,
    // right 7. EcritRectTexte must keep the same order.
    swscanf(sLitPropChaineChamp(pszControle, PROP_NOTE).sGetChaine(), u"%d;%d;%d;%d", &rc.top, &rc.left, &rc.bottom,
            &rc.right);
    return rc;
}

void EcritRectTexte(const char16_t* pszControle, const RECT& rc)
{
    EcritPropChamp(pszControle, PROP_NOTE, sFormate(u"%d;%d;%d;%d", rc.top, rc.left, rc.bottom, rc.right).c_str());
}

// ---- Identity and values -------------------------------------------------------------------------------------------

CStyleElement::CStyleElement(int nCategorie, int nIdentifiant, DWORD dwOptions, const char16_t* pszControle)
    : m_stDefinition{nCategorie, nIdentifiant, dwOptions, pszControle}
{
    // An unknown identifier keeps 0 for name, picture and row colour. A known one without a colour
    // role, or without a colour service to ask, gets COULEUR_AUCUNE instead.
    const stDEFINITIONELEMENTSTYLE* pstDefinition = pGetDefinitionElementStyle(nIdentifiant);
    if (!pstDefinition) return;
    m_stDefinition.nIdNom = pstDefinition->nIdNom;
    m_stDefinition.nImage = pstDefinition->nImage;
    IServiceCouleurHote* pclCouleurs = pstDefinition->nRoleCouleur < 0 ? nullptr : pGetServiceCouleurHote();
    m_stDefinition.clLigne = pclCouleurs ? pclCouleurs->nGetCouleur(pstDefinition->nRoleCouleur) : COULEUR_AUCUNE;
}

CXYString CStyleElement::sGetNom() const { return nGetIdNom() ? sTexteRessource(nGetIdNom()) : CXYString(); }

void CStyleElement::SetPolice(int nNom, const LOGFONTW& stPolice, int nAngle)
{
    constexpr int POINTS_ECRAN = 96, GRAS = 700;
    stPOLICE& st = m_stValeurs.stPolice;
    st.nNom = nNom;
    // A height of 0 stands for no size and gives an empty text, not "0".
    st.sTaille = stPolice.lfHeight ? sFormate(u"%d", nTaillePoints(stPolice, POINTS_ECRAN)) : u"";
    // Weight 0 leaves the box undetermined. Otherwise only exactly 700 counts as bold: 600 gives
    // 0.
    st.nGras = stPolice.lfWeight == 0 ? CASE_INDETERMINEE : stPolice.lfWeight == GRAS;
    // Keeps the undetermined mark as it is and reduces other values to 0 or 1, so that later
    // comparisons don't see two different forms of "on".
    const auto nCase = [](BYTE n) { return n == CASE_INDETERMINEE ? int{n} : int{n != 0}; };
    st.nItalique = nCase(stPolice.lfItalic);
    st.nSouligne = nCase(stPolice.lfUnderline);
    st.nBarre = nCase(stPolice.lfStrikeOut);
    if (bA(ELTSTYLE_ANGLE)) st.nAngle = nAngle;
}

void CStyleElement::SetCadreImage(const CXYString& sImage, const stDECOR9IMAGE& stDecor, int nNbEtats, int nDebordement)
{
    m_stValeurs.sImage = sImage;
    m_stValeurs.stDecor = stDecor;
    m_stValeurs.nNbEtats = nNbEtats;
    if (nDebordement >= 0) m_stValeurs.nDebordement = nDebordement;
}

void CStyleElement::MemoriseValeurs()
{
    // Values and state are kept apart: the copy covers m_stValeurs, while the virtual MemoriseEtat
    // lets a derived class remember a state of its own.
    m_stMemorisees = m_stValeurs;
    m_bModifie = false;
    MemoriseEtat();
}

// The looks stay untouched here; the resolved colour is only kept, for RetireSurbrillance to
// return.
COLORREF CStyleElement::AppliqueSurbrillance(IApparence&, COLORREF cl) { return m_clSurbrillance = nResoutCouleur(cl); }

// ---- To the tab ----------------------------------------------------------------------------------------------------

void CStyleElement::SelectionneLigne(const char16_t* pszListe, int nLigne)
{
    nLigne > 0 ? nListeSelectionne(pszListe, nLigne) : nListeDeselectionne(pszListe);
}

void CStyleElement::AfficheChampSelonLecture(const char16_t* pszControle) const
{
    ActiveDesactiveChamp(pszControle, !m_bLectureSeule);
    AfficheChamp(pszControle);
}

void CStyleElement::EcarteListe(const char16_t* pszListe, DWORD dwMasque) const
{
    // With the mask option the list disappears and keeps its selection. Without it, the list stays
    // visible but is disabled and loses its selection.
    AfficheMasqueChamp(pszListe, !bA(dwMasque));
    if (bA(dwMasque)) return;
    DesactiveChamp(pszListe);
    SelectionneLigne(pszListe, 0);
}

void CStyleElement::RemplitPolice(CChampPolice& clPolice) const
{
    using enum CChampPolice::eAFFICHAGE;
    const stPOLICE& st = m_stValeurs.stPolice;
    // The font option wins over the mask: ELTSTYLE_MASQUEPOLICE only matters for an element
    // without a font.
    const auto eAffichage = bA(ELTSTYLE_POLICE) ? ACTIF : bA(ELTSTYLE_MASQUEPOLICE) ? MASQUE : GRISE;
    clPolice.FixeEtat(eAffichage, {.nIndice = st.nNom,
                                   .nGras = st.nGras,
                                   .nItalique = st.nItalique,
                                   .nSouligne = st.nSouligne,
                                   .nBarre = st.nBarre,
                                   .pszTaille = st.sTaille.c_str(),
                                   .nLigneAngle = bA(ELTSTYLE_ANGLE) ? st.nAngle : 0,
                                   .nAttribut = st.nAttribut,
                                   .bLectureSeule = m_bLectureSeule});
    if (!bChampExiste(OMBRE)) return;
    if (!bA(ELTSTYLE_OMBRE)) return EcarteListe(OMBRE, ELTSTYLE_MASQUEPOLICE);
    AfficheChampSelonLecture(OMBRE);
    SelectionneLigne(OMBRE, m_stValeurs.nOmbre);
}

void CStyleElement::RemplitCouleur(const char16_t* pszListe, DWORD dwOptions, int nEntree) const
{
    if (!bA(dwOptions)) return EcarteListe(pszListe, ELTSTYLE_MASQUE);
    AfficheChampSelonLecture(pszListe);
    // nEntree is an entry's value, not a row. A colour list with an object of its own selects by
    // that value; in a plain list the row must be searched for first.
    if (auto* pclOption = dynamic_cast<COptionCouleurEx*>(pChercheComboCouleur(pHandleFenetreEnCours(), pszListe)))
        pclOption->SelectionneIndiceSiPresent(nEntree);
    else
        SelectionneLigne(pszListe, nListeCherche(pszListe, nEntree));
}

void CStyleElement::RemplitCadre() const
{
    if (!bChampExiste(CADRE)) return; // options of menus have none
    if (!bA(ELTSTYLE_CADRE)) {
        EcarteListe(CADRE, ELTSTYLE_MASQUE);
        DesactiveChamp(BOUTON_CADRE);
        AfficheMasqueChamp(BOUTON_CADRE, !bA(ELTSTYLE_MASQUE));
        return;
    }
    AfficheChampSelonLecture(CADRE);
    // Must come before the button is dealt with, since nValeurCachee reads the kind of frame from
    // the row selected here.
    SelectionneLigne(CADRE, m_stValeurs.nCadre);
    if (bA(DETAILS_CADRE)) ActiveDesactiveChamp(BOUTON_CADRE, !m_bLectureSeule);
    // The selected kind counts, too: for an element with frame details, kind 23 shows the button
    // and kind 22 hides it.
    AfficheMasqueChamp(BOUTON_CADRE, bA(DETAILS_CADRE) && dwDetailCadre(nValeurCachee(CADRE)));
}

UINT CStyleElement::nGetLibellePremiereCouleur() const
{
    if (const UINT nId = nGetIdLibellePremiereCouleur()) return nId;
    const int n = nGetCategorie();
    if (n == CATEGORIESTYLE_CADREELEMENT || n == CATEGORIESTYLE_CADRESELECTION) return TEXTE_COULEURFOND;
    // Relies on the categories 11 to 14 being the even and odd rows and cells without a gap; 18 is
    // added by hand.
    const bool bLigneOuCellule =
        (n >= CATEGORIESTYLE_LIGNEPAIRE && n <= CATEGORIESTYLE_CELLULEIMPAIRE) || n == CATEGORIESTYLE_CELLULESURVOL;
    // Comes before the frame test, as ELTSTYLE_COULEURPOLICE is also one of the bits of
    // ELTSTYLE_PREMIERECOULEUR. For category 5, options 0x19 give the font colour's caption here,
    // while 0x18, without a font, go on to the background's.
    if (bA(ELTSTYLE_COULEURPOLICE) && (bA(ELTSTYLE_POLICE) || bLigneOuCellule)) return TEXTE_COULEURPOLICE;
    if (bA(ELTSTYLE_PREMIERECOULEUR) && (bA(ELTSTYLE_CADRE) || n == CATEGORIESTYLE_CADREINTERNE))
        return n == CATEGORIESTYLE_ASCENSEUR ? IDS_COULEURBOUTON : TEXTE_COULEURFOND;
    return n == CATEGORIESTYLE_CADRECOCHE ? TEXTE_COULEURFOND : IDS_COULEUR;
}

UINT CStyleElement::nGetLibelleSecondeCouleur() const
{
    if (const UINT nId = nGetIdLibelleSecondeCouleur()) return nId;
    const int n = nGetCategorie();
    if (n == CATEGORIESTYLE_CADREELEMENT || n == CATEGORIESTYLE_CADRESELECTION) return TEXTE_COULEURCADRE;
    // Cells are settled before shadows are looked at, so a cell with ELTSTYLE_OMBRE still gets the
    // background's caption.
    if (n == CATEGORIESTYLE_CELLULEPAIRE || n == CATEGORIESTYLE_CELLULEIMPAIRE) return TEXTE_COULEURFOND;
    const bool bLigne = n == CATEGORIESTYLE_LIGNEPAIRE || n == CATEGORIESTYLE_LIGNEIMPAIRE;
    // With a font, the second colour belongs to the shadow if there is one: for category 1,
    // options 0x23 give the shadow's caption and 0x21 the background's.
    if ((bA(ELTSTYLE_POLICE) || bLigne) && bA(ELTSTYLE_SECONDECOULEUR))
        return bA(ELTSTYLE_OMBRE) ? IDS_COULEUROMBRE : TEXTE_COULEURFOND;
    const bool bCadre = bA(ELTSTYLE_CADRE) || n == CATEGORIESTYLE_CADREINTERNE || n == CATEGORIESTYLE_CADRECOCHE;
    return bCadre ? TEXTE_COULEURCADRE : IDS_COULEUR;
}

void CStyleElement::RemplitOnglet(CChampPolice& clPolice)
{
    if (bChampExiste(u"FI_VoletStyleChamp")) DeclareSections();
    for (const char16_t* pszFenetre : {u"CFI_StyleOnglet", u"CFI_StyleOngletInterne"}) {
        // The inner window is only looked for when the outer one exists.
        if (!bChampExiste(pszFenetre)) break;
        EcritPlanChamp(pszFenetre, nGetPlan());
    }
    RemplitPolice(clPolice);
    if (bA(ELTSTYLE_VOLET)) {
        AfficheVolet(sGetNomControle());
        EcritEtatVolet(); // the state may switch off some of the controls
    } else
        MasqueVolet(sGetNomControle());
    RemplitCouleur(PREMIERE_COULEUR, ELTSTYLE_PREMIERECOULEUR, m_stValeurs.nPremiereCouleur);
    RemplitCadre();
    if (bA(ELTSTYLE_MARGES)) {
        EcritRectTexte(sGetNomControleMarges(), m_stValeurs.rcMarges);
        AfficheChampSelonLecture(sGetNomControleMarges());
    } else
        AfficheMasqueChampSiExiste(sGetNomControleMarges(), false);
    RemplitCouleur(SECONDE_COULEUR, ELTSTYLE_SECONDECOULEUR, m_stValeurs.nSecondeCouleur);
    // Both captions are set even when a colour doesn't apply, because EcarteListe may leave its
    // list visible, though greyed.
    EcritPropChamp(PREMIERE_COULEUR, PROP_LIBELLE, sTexteRessource(nGetLibellePremiereCouleur()));
    EcritPropChamp(SECONDE_COULEUR, PROP_LIBELLE, sTexteRessource(nGetLibelleSecondeCouleur()));
}

// ---- From the tab --------------------------------------------------------------------------------------------------

void CStyleElement::LitPolice(CChampPolice& clPolice)
{
    CXYString sTaille;
    const CChampPolice::stETAT st = clPolice.stLitEtat(sTaille);
    // Replaces the whole font. Without the angle option the angle becomes 0, the value that it has
    // from the start, so it can't pass for a change. The size is copied into a string of its own
    // and doesn't depend on the local text.
    m_stValeurs.stPolice = {.nNom = st.nIndice,
                            .nGras = st.nGras,
                            .nSouligne = st.nSouligne,
                            .nItalique = st.nItalique,
                            .nBarre = st.nBarre,
                            .nAngle = bA(ELTSTYLE_ANGLE) ? st.nLigneAngle : 0,
                            .nAttribut = st.nAttribut,
                            .sTaille = st.pszTaille};
}

bool CStyleElement::bDetailCadreModifie(int nTypeCadre) const
{
    const stVALEURS &a = m_stValeurs, &b = m_stMemorisees;
    const auto tabOctets = [](const CSimpleBuffer& cl) { return std::span(cl.pGetDonnees(), cl.nGetTaille()); };
    // Masking with the element's options drops a detail that it doesn't have: kind 24 gives 0x800,
    // which an element with only 0x400 turns into 0, hence no change.
    switch (dwDetailCadre(nTypeCadre) & dwGetOptions()) {
    case ELTSTYLE_ARRONDI:
        return a.arrondi != b.arrondi;
    case ELTSTYLE_CADREIMAGE:
        // Image names that differ only in case or accents count as the same.
        return nCompareChaine(a.sImage, b.sImage, COMPARE_SANS_CASSE | COMPARE_SANS_ACCENT) != 0 ||
               a.nNbEtats != b.nNbEtats || a.nDebordement != b.nDebordement || a.stDecor != b.stDecor;
    case ELTSTYLE_CADREPERSO:
        // Compares the bytes themselves, so two buffers with equal contents are no change.
        return !std::ranges::equal(tabOctets(a.clCadrePerso), tabOctets(b.clCadrePerso));
    case ELTSTYLE_CADREROND:
        return a.rond != b.rond;
    default:
        return false;
    }
}

void CStyleElement::LitOnglet(CChampPolice& clPolice, bool bGardeVolet)
{
    m_bModifie = false;
    // Stores the value even when it is unchanged, and only ever adds to m_bModifie, so that a
    // later section can't erase a change found by an earlier one.
    const auto Lit = [this](auto stVALEURS::*pValeur, const auto& valeur) {
        m_stValeurs.*pValeur = valeur;
        m_bModifie |= valeur != m_stMemorisees.*pValeur;
    };
    if (bA(ELTSTYLE_POLICE)) {
        LitPolice(clPolice);
        // A plain assignment loses nothing, since no other section has been compared yet.
        m_bModifie = m_stValeurs.stPolice != m_stMemorisees.stPolice;
    }
    if (bA(ELTSTYLE_OMBRE) && bChampExiste(OMBRE)) Lit(&stVALEURS::nOmbre, nSansMoinsUn(nLitValeurChamp(OMBRE)));
    if (bA(ELTSTYLE_VOLET)) m_bModifie |= bRelitEtat();
    if (!bGardeVolet) MasqueVolet(sGetNomControle());
    // Colours are compared by the value stored with their row, as RemplitCouleur selects them by
    // it; shadow and frame are kept as what nLitValeurChamp returns.
    if (bA(ELTSTYLE_PREMIERECOULEUR)) Lit(&stVALEURS::nPremiereCouleur, nSansMoinsUn(nValeurCachee(PREMIERE_COULEUR)));
    if (bA(ELTSTYLE_CADRE) && bChampExiste(CADRE)) {
        Lit(&stVALEURS::nCadre, nSansMoinsUn(nLitValeurChamp(CADRE)));
        // LitOnglet doesn't read the frame's details from the tab. Setters put them into
        // m_stValeurs, and this comparison makes them count as a change.
        m_bModifie |= bDetailCadreModifie(nValeurCachee(CADRE));
    }
    if (bA(ELTSTYLE_MARGES)) Lit(&stVALEURS::rcMarges, LitRectTexte(sGetNomControleMarges()));
    if (bA(ELTSTYLE_SECONDECOULEUR)) Lit(&stVALEURS::nSecondeCouleur, nSansMoinsUn(nValeurCachee(SECONDE_COULEUR)));
    m_bLues = true;
}

// ---- Its own control -----------------------------------------------------------------------------------------------

bool CStyleElement::bRelitEtat()
{
    m_nEtat = nLitValeurChamp(sGetNomControle());
    return bEtatModifie();
}

void CStyleElement::AfficheVolet(const CXYString& sControle)
{
    // An empty name means that the element has no control of its own.
    if (!sControle.bEstVide()) AfficheChampSelonLecture(sControle);
}

void CStyleElement::MasqueVolet(const CXYString& sControle)
{
    if (!sControle.bEstVide()) MasqueChamp(sControle);
}

int CStyleElement::nChercheEntreeValeur(std::span<const stENTREEVALEUR> tabEntrees, const stENTREEVALEUR& stEntree,
                                        bool bExact)
{
    int nProche = -1;
    for (int i = 0; i < std::ssize(tabEntrees); i++) {
        const stENTREEVALEUR& st = tabEntrees[i];
        // An entry that doesn't count alignments matches whatever alignments are sought.
        const bool bAlignee =
            !st.bAlignement || (st.nHorizontal == stEntree.nHorizontal && st.nVertical == stEntree.nVertical);
        if (st.nCode != stEntree.nCode || !bAlignee) continue;
        const bool bMemePaire = !st.bSecond || (st.nSecond1 == stEntree.nSecond1 && st.nSecond2 == stEntree.nSecond2);
        if (st.bSecond == stEntree.bSecond && bMemePaire && st.nDernier == stEntree.nDernier) return i;
        // Only code and alignments agree here. If two entries with code 3 have nDernier 0 and 1
        // and 2 is sought, all else being equal, an exact search gives -1 and a loose one the
        // index of the second.
        nProche = i;
    }
    return bExact ? -1 : nProche;
}

void CStyleElement::SelectionneEntree(const stENTREEVALEUR& stEntree, bool bAjouteLigne, const CXYString& sControle)
{
    constexpr int IMAGES_POSITIONS = 63;
    const auto tabEntrees = pGetTableValeurs();
    const int nIndice = nChercheEntreeValeur(tabEntrees, stEntree, true);
    m_nEtat = nIndice;
    if (!bAjouteLigne || !bChampExiste(sControle)) return;
    // The row gets the entry's index as its value, and EcritEtatSource finds the entry again by
    // it.
    if (nIndice >= 0 && nListeCherche(sControle, nIndice) <= 0) {
        const stENTREEVALEUR& st = tabEntrees[nIndice];
        if (st.nImage > 0)
            AjouteElementListeResImageValeur(sControle, st.nIdTexte, IMAGES_POSITIONS, st.nImage, nIndice);
        else
            AjouteElementListeResValeur(sControle, st.nIdTexte, nIndice);
    }
    // From here on the state is a row of the list, the form that EcritEtatVolet selects and
    // bRelitEtat reads back.
    m_nEtat = nListeCherche(sControle, nIndice);
}

void CStyleElement::LitEtatSource(IApparence& clSource, bool bAjouteLigne)
{
    stENTREEVALEUR stEntree;
    if (bA(ELTSTYLE_VOLET) && bLitValeur(clSource, stEntree))
        SelectionneEntree(stEntree, bAjouteLigne, sGetNomControle());
    else
        m_nEtat = 0;
}

void CStyleElement::EcritEtatSource(IApparence& clCible)
{
    const auto tabEntrees = pGetTableValeurs();
    // Without a selected row the target's looks stay as they are.
    if (nLitValeurChamp(sGetNomControle()) <= 0) return;
    const int nIndice = nValeurCachee(sGetNomControle());
    // The bounds also cover an element without a table, for which nothing is written.
    if (nIndice >= 0 && nIndice < std::ssize(tabEntrees)) EcritValeur(clCible, tabEntrees[nIndice]);
}
