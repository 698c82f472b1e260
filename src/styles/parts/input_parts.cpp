// Edits, combos, lists, list views, and options of check boxes and radio buttons.

#include "dialogs/fields/colour_choices.h"
#include "dialogs/runtime/list_rows_and_questions.h"
#include "elements/base/element.h"
#include "module/services/text_ids.h"
#include "platform/live/interface/type_codes.h"
#include "styles/parts/part_positions.h"
#include "styles/parts/text_colour_parts.h"
#include "styles/parts/text_frame_parts.h"

namespace {
using enum eSaisieStyle;
constexpr int CATEGORIE_LIBELLEPRINCIPAL = 0, CATEGORIE_CONSEIL = 21;
// These bits serve twice: as the options of both caption entries below, and, less ELTSTYLE_VOLET,
// as the set that CStyleElementLibelleSaisie switches on and off. A bit added here therefore also
// goes away while the hint stands in for the caption, unless that constructor takes it out too.
constexpr DWORD OPTIONS_LIBELLE = 0x10004F;
constexpr UINT IDS_SELECTIONIMAGE = 72224;

// ---- Captions of edits and combos -----------------------------------------------------------------------------------

// A text whose letters are only offered while they are seen.
class CStyleElementLettres : public CStyleElementLibelle
{
public:
    // dwLettres is the set of option bits this class may switch. The other bits come with st and
    // are left as they are.
    CStyleElementLettres(const stCREATIONELEMENTSTYLE& st, DWORD dwLettres)
        : CStyleElementLibelle(st), m_dwLettres(dwLettres)
    {
    }
    void LitEtatSource(IApparence& clSource, bool bAjouteLigne) override
    {
        // The options are settled after the base has done its reading, because bLettresVues may
        // depend on the element's own values rather than on clLooks, as it does for hint texts.
        CStyleElementLibelle::LitEtatSource(clSource, bAjouteLigne);
        AdapteOptions(clSource);
    }
    void EcritEtatSource(IApparence& clCible) override
    {
        // The target is asked once it has been written: the caption of an edit reads its hint flag
        // from clCible itself, and before the write it would still find the previous one.
        CStyleElementLibelle::EcritEtatSource(clCible);
        AdapteOptions(clCible);
    }

private:
    // Tells whether the letters show with these looks, which are the source after a read and the
    // target after a write.
    virtual bool bLettresVues(IApparence& clLooks) const = 0;
    void AdapteOptions(IApparence& clLooks)
    {
        // Sets or clears exactly the bits of m_dwLettres, so repeated calls change nothing more.
        // With letters 0b0011 and options 0b0101, seen letters give 0b0111 and unseen ones 0b0100.
        FixeOptions(bLettresVues(clLooks) ? dwGetOptions() | m_dwLettres : dwGetOptions() & ~m_dwLettres);
    }

    const DWORD m_dwLettres; // the options that offer them
};

// A caption as old windows have it is known by the room above and below: of the body in an edit, around a combo.
class CStyleElementLibelleSaisie final : public CStyleElementLettres
{
public:
    // ELTSTYLE_VOLET stays out of the switched set, so that option survives when the letters are
    // hidden. Edits and combos share this class, and the type of the element, not the class name
    // in the table, tells them apart.
    explicit CStyleElementLibelleSaisie(const stCREATIONELEMENTSTYLE& st)
        : CStyleElementLettres(st, OPTIONS_LIBELLE & ~ELTSTYLE_VOLET),
          m_bCombo(st.clElement.nGetTypeElement() == TYPE_COMBO)
    {
    }

    // The old codes exist only between this method and bLitValeur. The base gets the matching
    // current code, and the margins then carry the difference, so both methods must agree on the
    // marker values.
    void EcritValeur(IApparence& clCible, const stENTREEVALEUR& st) override
    {
        stENTREEVALEUR stActuelle = st;
        if (st.nCode == LIBELLE_AUCUN_ANCIEN) stActuelle.nCode = LIBELLE_AUCUN;
        if (st.nCode == LIBELLE_ACHEVAL_ANCIEN) stActuelle.nCode = LIBELLE_ACHEVAL;
        CStyleElementLibelle::EcritValeur(clCible, stActuelle);

        // Left and right are read here and written back unchanged, since Fixe touches only the top
        // and bottom.
        RECT rc = rcLit(clCible);
        const auto Fixe = [&](LONG n) { rc.top = rc.bottom = n; };
        // Margins that would mark an old caption must not outlive the choice of a current one, or
        // bLitValeur would report the old code again. An edit with 0 and 0 that is given
        // LIBELLE_AUCUN ends with 2 and 2, while margins of 5 and 5 stay. A combo's 0 and 0 mark
        // nothing, so they are kept.
        const bool bAncienne = bMarges(rc, MARGE_ACHEVAL) || (!m_bCombo && bMarges(rc, MARGE_AUCUN));
        if (st.nCode == LIBELLE_AUCUN_ANCIEN)
            Fixe(MARGE_AUCUN);
        else if (st.nCode == LIBELLE_ACHEVAL_ANCIEN)
            Fixe(MARGE_ACHEVAL);
        else if (bAncienne)
            Fixe(MARGE_USUELLE);
        Ecrit(clCible, rc);
        // Bit 0 of nDernier carries the hint flag, and any higher bits are dropped.
        EcritStyle(clCible, EN_CONSEIL, st.nDernier & 1);
    }

    // The base fills st first, and its code is then refined by the margins. Its return value is
    // not used: this method reports success in every case.
    bool bLitValeur(IApparence& clSource, stENTREEVALEUR& st) override
    {
        CStyleElementLibelle::bLitValeur(clSource, st);
        const RECT rc = rcLit(clSource);
        // Both the code and the margins must match. An edit without a caption and with margins 0
        // and 0 gives LIBELLE_AUCUN_ANCIEN, with 2 and 2 it stays LIBELLE_AUCUN, and a combo keeps
        // LIBELLE_AUCUN either way.
        if (st.nCode == LIBELLE_AUCUN && !m_bCombo && bMarges(rc, MARGE_AUCUN)) st.nCode = LIBELLE_AUCUN_ANCIEN;
        if (st.nCode == LIBELLE_ACHEVAL && bMarges(rc, MARGE_ACHEVAL)) st.nCode = LIBELLE_ACHEVAL_ANCIEN;
        st.nDernier = nLitStyle(clSource, EN_CONSEIL) & 1;
        return true;
    }

private:
    // MARGE_USUELLE has to differ from the two markers, because EcritValeur uses it to turn an old
    // caption into a current one.
    static constexpr LONG MARGE_AUCUN = 0, MARGE_ACHEVAL = 4, MARGE_USUELLE = 2;
    static constexpr stPLACESTYLE EN_CONSEIL{PARTIE_LIBELLE, ATTRIBUT_LIBELLEENCONSEIL};

    // In place of the hint, the caption has the hint's letters.
    bool bLettresVues(IApparence& clLooks) const override { return !nLitStyle(clLooks, EN_CONSEIL); }
    // A marker needs the same room on both sides: 4 above and 2 below is an ordinary margin.
    static bool bMarges(const RECT& rc, LONG n) { return rc.top == n && rc.bottom == n; }
    // The margins belong to the first element of a combo but to the label object of an edit. The
    // temporary reference to that object lasts until the end of the statement, which is as long as
    // the call needs it.
    RECT rcLit(IApparence& clLooks) const
    {
        RECT rc;
        if (m_bCombo)
            clGetPremiere(clLooks)->GetMarges(rc);
        else
            CTReference<IObjetLibelle>::Adopte(clLooks.pGetObjetLibelle())->GetMarges(rc);
        return rc;
    }
    // Has to pick the same object as rcLit. EcritValeur reads, changes and writes the rectangle,
    // and with another choice here it would copy the margins of one object onto the other.
    void Ecrit(IApparence& clLooks, const RECT& rc) const
    {
        if (m_bCombo)
            clGetPremiere(clLooks)->FixeMarges(rc);
        else
            CTReference<IObjetLibelle>::Adopte(clLooks.pGetObjetLibelle())->FixeMarges(rc);
    }

    const bool m_bCombo;
};

constexpr stELEMENTSTYLE stLibelle(const char16_t* pszClasse, std::span<const stENTREEVALEUR> (*pfnPositions)(bool))
{
    // Edits and combos differ only in the class name and in the function that gives their
    // positions. Category, identifier and options are shared.
    return {.pszClasse = pszClasse,
            .nCategorie = CATEGORIE_LIBELLEPRINCIPAL,
            .nIdentifiant = 83,
            .dwOptions = OPTIONS_LIBELLE,
            .pfnPositions = pfnPositions};
}
// No code here refers to the table by name, so its whole effect lies in its construction. Both
// entries create the same class.
const CElementsStyle s_clLibelles(pNouvelElementStyle<CStyleElementLibelleSaisie>,
                                  {stLibelle(u"CStyleElementLibelleSaisie", tabPositionsSaisie),
                                   stLibelle(u"CStyleElementLibelleCombo", tabPositionsCombo)});

// ---- Hint texts -----------------------------------------------------------------------------------------------------

// Until it has looks of its own, there is nothing to choose.
class CStyleElementTexteConseil final : public CStyleElementLettres
{
public:
    // Only the font and its colour come and go with the text's own looks. The table entry gives
    // ELTSTYLE_VOLET, which is not in this set and so stays.
    explicit CStyleElementTexteConseil(const stCREATIONELEMENTSTYLE& st)
        : CStyleElementLettres(st, ELTSTYLE_POLICE | ELTSTYLE_COULEURPOLICE)
    {
    }

    // The base fills the pane first, so the state of the position list is decided last. Without
    // looks of its own the list is disabled, whatever was read for it.
    void RemplitOnglet(CChampPolice& clPolice) override
    {
        CStyleElementLibelle::RemplitOnglet(clPolice);
        if (bPerso())
            AfficheChampSelonLecture(LISTE_POSITIONLIBELLE);
        else
            DesactiveChamp(LISTE_POSITIONLIBELLE);
    }
    // The state in the high half, whether the text has looks of its own in the low one.
    int nGetEtatCourant() const override { return CStyleElement::nGetEtatCourant() << 16 | bPerso(); }
    // Undoes the packing of nGetEtatCourant: 0x00020001 puts 1 into value 0 and hands state 2 to
    // the base. The shift keeps the sign, so a negative state also survives the round trip. The
    // packed number is returned, not the state the base was given.
    int SetEtatCourant(int nEtat) override
    {
        FixeValeur(0, CAny(nEtat & 0xFFFF));
        CStyleElement::SetEtatCourant(nEtat >> 16);
        return nEtat;
    }
    COLORREF AppliqueSurbrillance(IApparence& clSource, COLORREF cl) override
    {
        // The call names CStyleElement, which passes over the version that CStyleElementLibelle
        // would otherwise supply.
        return CStyleElement::AppliqueSurbrillance(clSource, cl);
    }
    // A hint has no position code to write, only a horizontal alignment. FixeAlignement takes both
    // directions at once, so the vertical one is read and handed back unchanged.
    void EcritValeur(IApparence& clCible, const stENTREEVALEUR& st) override
    {
        const CTReference<ITexteStyle> clTexte = clTexteStyle(*clGetPremiere(clCible));
        clTexte->FixeAlignement(clTexte->nGetAlignementV(), st.nHorizontal);
    }
    bool bLitValeur(IApparence& clSource, stENTREEVALEUR& st) override
    {
        // The whole entry is replaced, which resets the members not named here, the code among
        // them. The vertical alignment is given as 1 whatever the text has; this loses nothing on
        // a write, since EcritValeur ignores that member.
        st = {.bAlignement = true,
              .nHorizontal = clTexteStyle(*clGetPremiere(clSource))->nGetAlignementH(),
              .nVertical = 1};
        return true;
    }

private:
    // Value 0 is the first entry of CONSEIL, and SetEtatCourant writes the same index. An entry
    // placed before it would make both methods work on the wrong value.
    bool bPerso() const { return clGetValeur(0).nVersEntier() != 0; }
    // The answer comes from the element's own value, so the looks passed in play no part.
    bool bLettresVues(IApparence&) const override { return bPerso(); }
};
constexpr stVALEURPROPRE CONSEIL[] = {
    {u"INT_MODIFSTYLETEXTECONSEIL", OPTION, {PARTIE_CONSEIL, ATTRIBUT_CONSEILPERSO}, 79}};
constexpr stELEMENTSTYLE stConseil(const char16_t* pszClasse)
{
    // The font bits are absent here on purpose of the class: AdapteOptions adds them once the text
    // has looks of its own.
    return {.pszClasse = pszClasse,
            .nCategorie = CATEGORIE_CONSEIL,
            .nIdentifiant = 55,
            .dwOptions = ELTSTYLE_VOLET,
            .tabValeurs = CONSEIL,
            .pfnPositions = tabPositionsConseil,
            .pszGroupe = u"GR_STYLETEXTECONSEIL"};
}
const CElementsStyle s_clConseils(pNouvelElementStyle<CStyleElementTexteConseil>,
                                  {stConseil(u"CStyleElementTexteConseil"),
                                   stConseil(u"CStyleElementTexteConseilCombo")});

// ---- Input areas, tokens, and what drops down -----------------------------------------------------------------------

constexpr stVALEURPROPRE JETONS[] = {
    {u"BTN_IMAGECROIXJETON", LIGNENOTE, {PARTIE_JETONS, ATTRIBUT_IMAGEFERMER}},
    {.pszControle = u"BTN_IMAGECROIXJETON",
     .eSaisie = LIGNENOTE,
     .stPlace = {PARTIE_JETONS, ATTRIBUT_NBETATS},
     .nMinimum = 1,
     .nMasque = 1},
};
// A single picture, edited in a control of its own, hence IMAGE rather than a line of a note as
// for the tokens.
constexpr stVALEURPROPRE CALENDRIER[] = {{u"SAI_ImgBtnCalendrier", IMAGE, {PARTIE_BOUTON, ATTRIBUT_IMAGECALENDRIER}}};
constexpr stVALEURPROPRE BOUTON_COMBO[] = {{.pszControle = u"COULEURFLECHE",
                                            .eSaisie = COULEUR,
                                            .stPlace = {PARTIE_BOUTON, ATTRIBUT_COULEURFLECHE},
                                            .nCode = 27,
                                            .dwListe = OPTCOULEUR_TRANSPARENT}};
// The two buttons share the arrow colour, options and frame picture type, and differ in class name
// and identifier alone.
constexpr stELEMENTSTYLE stBoutonCombo(const char16_t* pszClasse, int nIdentifiant)
{
    return {.pszClasse = pszClasse,
            .nCategorie = 19,
            .nIdentifiant = nIdentifiant,
            .dwOptions = 0xB087C,
            .pszControle = u"GR_COULEURFLECHE",
            .tabValeurs = BOUTON_COMBO,
            .nTypeImageCadre = 12};
}
const CElementsStyle s_clCadres(pNouvelElementStyle<CStyleElementCadre>,
                                {{.pszClasse = u"CStyleElementCadreCombo",
                                  .nCategorie = CATEGORIESTYLE_CADREINTERNE,
                                  .nIdentifiant = 3,
                                  .dwOptions = 0x30878,
                                  .nTypeImageCadre = 20},
                                 {.pszClasse = u"CStyleElementCadreJetonSaisie",
                                  .nCategorie = CATEGORIESTYLE_CADRE,
                                  .nIdentifiant = 172,
                                  .dwOptions = 0x3087C,
                                  .pszControle = u"BTN_IMAGECROIXJETON",
                                  .tabValeurs = JETONS},
                                 stBoutonCombo(u"CStyleElementCadreBoutonDD", 54),
                                 stBoutonCombo(u"CStyleElementCadreBoutonDDColonneTable", 28)});

// Only the background of the input area names the place of its colour. The token and the inner
// text leave stCouleur at its default.
const CElementsStyle s_clTextes(pNouvelElementStyle<CStyleElementCouleurSimple>,
                                {{.pszClasse = u"CStyleElementLibelleJeton",
                                  .nCategorie = CATEGORIESTYLE_AUTRE,
                                  .nIdentifiant = 171,
                                  .dwOptions = ELTSTYLE_COULEURPOLICE},
                                 {.pszClasse = u"CStyleElementCouleurFondZoneSaisie",
                                  .nCategorie = CATEGORIESTYLE_AUTRE,
                                  .nIdentifiant = 2,
                                  .dwOptions = 0x8,
                                  .stCouleur = {PARTIE_CADREINTERNE, ATTRIBUT_COULEURFOND}},
                                 {.pszClasse = u"CStyleElementTexteInterneCombo",
                                  .nCategorie = CATEGORIESTYLE_TEXTE,
                                  .nIdentifiant = 4,
                                  .dwOptions = 0x9}});
// Entries without member names depend on the order of the members of stELEMENTSTYLE: class,
// category, identifier, options, control, values. A member inserted among these would shift what
// follows.
const CElementsStyle s_clCalendrier(pNouvelElementStyle<CStyleElementValeurs>,
                                    {{u"CStyleElementPictoBtnCalendrier", CATEGORIESTYLE_AUTRE, 156, 0x204,
                                      u"SAI_ImgBtnCalendrier", CALENDRIER}});

// The values come from the scroll bar class itself, so this table adds only the identity of the
// element and its group of controls.
const CElementsStyle s_clAscenseur(pNouvelElementStyle<CStyleElementAscenseur>,
                                   {{u"CStyleElementAscenseurCombo", CATEGORIESTYLE_ASCENSEUR, 29, 0,
                                     u"GR_CHAMPSUPASCENSEUR", CStyleElementAscenseur::VALEURS}});

// ---- Rows and cells -------------------------------------------------------------------------------------------------

constexpr stVALEURPROPRE HAUTEUR_COMBO[] = {
    {u"HauteurLigne", VALEUR, {PARTIE_ELEMENT, ATTRIBUT_HAUTEURLIGNE}, 26, {}, 1}};
// Edits the same attribute as HAUTEUR_COMBO and differs only in the fourth member. The last member
// is the minimum, so a row is at least 1 high.
constexpr stVALEURPROPRE HAUTEUR_LISTE[] = {
    {u"HauteurLigne", VALEUR, {PARTIE_ELEMENT, ATTRIBUT_HAUTEURLIGNE}, 29, {}, 1}};

// Colours of text and background.
constexpr stELEMENTSTYLE stDeuxCouleurs(const char16_t* pszClasse, int nCategorie, int nIdentifiant, int nPartie)
{
    // Both colours lie in the same part, but hovered cells keep their background under another
    // attribute. PARTIE_LIGNEPAIRE leads to ATTRIBUT_COULEUR and PARTIE_CELLULESURVOL to
    // ATTRIBUT_COULEURFOND.
    return {.pszClasse = pszClasse,
            .nCategorie = nCategorie,
            .nIdentifiant = nIdentifiant,
            .dwOptions = 0x20048,
            .stCouleur = {nPartie, ATTRIBUT_COULEURTEXTE},
            .stCouleur2 = {nPartie, nPartie == PARTIE_CELLULESURVOL ? ATTRIBUT_COULEURFOND : ATTRIBUT_COULEUR}};
}
constexpr stELEMENTSTYLE stSelection(const char16_t* pszClasse, int nIdentifiant)
{
    // Only the background is given a place. The first colour is left to the class, and
    // CStyleElementLigneListViewSelect relies on that colour being the text's.
    return {.pszClasse = pszClasse,
            .nCategorie = CATEGORIESTYLE_LIBELLE,
            .nIdentifiant = nIdentifiant,
            .dwOptions = 0x49,
            .stCouleur2 = {PARTIE_SELECTION, ATTRIBUT_COULEURFOND}};
}
// The rows at rest carry a height besides their colours, the chosen ones do not. The row of a list
// has DU_CHAMP in place of a fixed identifier, while the chosen rows of combos and lists share 21.
const CElementsStyle s_clLignes(
    pNouvelElementStyle<CStyleElementCouleurSimple>,
    {{u"CStyleElementLigneCombo", CATEGORIESTYLE_LIGNE, 53, 0xD, u"HauteurLigne", HAUTEUR_COMBO},
     {u"CStyleElementLigneListe", CATEGORIESTYLE_LIGNE, stELEMENTSTYLE::DU_CHAMP, 0xD, u"HauteurLigne", HAUTEUR_LISTE},
     stSelection(u"CStyleElementLigneComboSelect", 21),
     stSelection(u"CStyleElementLigneListeSelect", 21),
     stDeuxCouleurs(u"CStyleElementCellulePaire", CATEGORIESTYLE_CELLULEPAIRE, 60, PARTIE_LIGNEPAIRE),
     stDeuxCouleurs(u"CStyleElementCelluleImpaire", CATEGORIESTYLE_CELLULEIMPAIRE, 61, PARTIE_LIGNEIMPAIRE),
     stDeuxCouleurs(u"CStyleElementCelluleSurvol", CATEGORIESTYLE_CELLULESURVOL, 62, PARTIE_CELLULESURVOL)});

// Chosen cells have the colours of chosen rows.
class CStyleElementLigneListViewSelect final : public CStyleElementCouleurSimple
{
public:
    explicit CStyleElementLigneListViewSelect(const stCREATIONELEMENTSTYLE& st) : CStyleElementCouleurSimple(st) {}

    COLORREF AppliqueSurbrillance(IApparence& clSource, COLORREF cl) override
    {
        // Text and background of the chosen cells are highlighted as well, so rows and cells look
        // alike during the highlight. The returned colour is the one the base gives.
        for (const stPLACESTYLE& st : {TEXTE, FOND}) Surligne(clSource, st, cl);
        return CStyleElementCouleurSimple::AppliqueSurbrillance(clSource, cl);
    }
    // Writes the row through the base and then repeats the colour on the cells. No override reads
    // the cells back, so a cell colour that differed from the row's is replaced at the next write.
    void EcritPremiereCouleur(IApparence& clCible, COLORREF cl) override
    {
        CStyleElementCouleurSimple::EcritPremiereCouleur(clCible, cl);
        EcritCouleurStyle(clCible, TEXTE, cl);
    }
    void EcritSecondeCouleur(IApparence& clCible, COLORREF cl1, COLORREF cl2) override
    {
        CStyleElementCouleurSimple::EcritSecondeCouleur(clCible, cl1, cl2);
        // The cells take a single background, so only the first of the two colours is repeated.
        // The base still gets both.
        EcritCouleurStyle(clCible, FOND, cl1);
    }

private:
    // TEXTE goes with the first colour and FOND with the second. The highlight runs over both, so
    // a further place must be added there too.
    static constexpr stPLACESTYLE TEXTE{PARTIE_CELLULESELECTION, ATTRIBUT_COULEURTEXTE},
        FOND{PARTIE_CELLULESELECTION, ATTRIBUT_COULEURFOND};
};
// A table creates objects of one class, named by its template argument, so this row cannot stand
// in s_clLignes although stSelection describes it as well.
const CElementsStyle s_clChoisies(pNouvelElementStyle<CStyleElementLigneListViewSelect>,
                                  {stSelection(u"CStyleElementLigneListViewSelect", 68)});

constexpr stELEMENTSTYLE stCellule(const char16_t* pszClasse, int nCategorie, int nIdentifiant, int nTypeImageCadre)
{
    // The first colour is labelled as the background and the second as the frame, in place of the
    // usual labels.
    return {.pszClasse = pszClasse,
            .nCategorie = nCategorie,
            .nIdentifiant = nIdentifiant,
            .dwOptions = 0x875,
            .nTypeImageCadre = nTypeImageCadre,
            .pfnPositions = tabPositionsCellule,
            .nIdCouleur = TEXTE_COULEURFOND,
            .nIdCouleur2 = TEXTE_COULEURCADRE,
            .pszGroupe = u"BTN_PERSO"};
}
// In the last entry the first 17 is the category and the last one the type of frame picture. They
// fill different members and only happen to be equal.
const CElementsStyle
    s_clCellules(pNouvelElementStyle<CStyleElementCadrePolice>,
                 {stCellule(u"CStyleElementCadrePoliceCellule", CATEGORIESTYLE_CADREELEMENT, 63, 9),
                  stCellule(u"CStyleElementCadrePoliceCelluleSel", CATEGORIESTYLE_CADRESELECTION, 64, 17),
                  stCellule(u"CStyleElementCadrePoliceCelluleSurvol", 17, 65, 17)});

// The frame's label depends on the control: a list box has one frame inside, a list view that of its mode as a list.
class CStyleElementCadreListe final : public CStyleElementCadre
{
public:
    // The fixed bits are added to those of the table entry, which gives 0, so options set in the
    // table later would still count.
    explicit CStyleElementCadreListe(const stCREATIONELEMENTSTYLE& st)
        : CStyleElementCadre(stAvecIdentifiant(st), 0x80800 | st.stPartie.dwOptions)
    {
    }

private:
    // Runs before the base exists, so it is static and works on its own copy of st. An image list
    // gets identifier 67, and any other control keeps the one it came with.
    static stCREATIONELEMENTSTYLE stAvecIdentifiant(stCREATIONELEMENTSTYLE st)
    {
        constexpr int CADRE_LISTE = 67;
        if (st.clElement.nGetTypeElement() == TYPE_LISTEIMAGE) st.nIdentifiant = CADRE_LISTE;
        return st;
    }
};
const CElementsStyle s_clCadreListe(pNouvelElementStyle<CStyleElementCadreListe>,
                                    {{u"CStyleElementCadreListe", CATEGORIESTYLE_CADREINTERNE, 2, 0}});

// ---- Options --------------------------------------------------------------------------------------------------------

constexpr stVALEURPROPRE ECART[] = {{u"EcartPrincipalSecondaire", VALEUR, {PARTIE_SOUSLIBELLE, ATTRIBUT_MARGEHAUT}}};
// Options with pictures mark the chosen one by the second colour.
const CElementsStyle s_clOptions(pNouvelElementStyle<CStyleElementCouleurSimple>,
                                 {{.pszClasse = u"CStyleElementLibelleOption",
                                   .nCategorie = CATEGORIESTYLE_TEXTE,
                                   .nIdentifiant = 10,
                                   .dwOptions = 0x4D,
                                   .pfnPositions = tabPositionsOption,
                                   .stCouleur2 = {PARTIE_TEXTESAISIE, ATTRIBUT_COULEURSELECTIONIMAGE},
                                   .nIdCouleur2 = IDS_SELECTIONIMAGE},
                                  {.pszClasse = u"CStyleElementLibelleSousOption",
                                   .nCategorie = CATEGORIESTYLE_AUTRE,
                                   .nIdentifiant = 11,
                                   .dwOptions = 0x20004D,
                                   .pszControle = u"EcartPrincipalSecondaire",
                                   .tabValeurs = ECART,
                                   .stCouleur2 = {PARTIE_SOUSLIBELLE, ATTRIBUT_COULEURSELECTIONIMAGE},
                                   .nIdCouleur2 = IDS_SELECTIONIMAGE}});

// The margins belong to the banner part, although the element they are offered with is the frame
// of the selection.
constexpr stVALEURPROPRE MARGES_BANDEAU[] = {{u"BTNMarge", MARGES, {PARTIE_BANDEAU, ATTRIBUT_MARGES}}};
const CElementsStyle
    s_clCadresOptions(pNouvelElementStyle<CStyleElementCadre>,
                      {{u"CStyleElementCadreInterneInterrupteur", CATEGORIESTYLE_CADREINTERNE, 2, 0x30078},
                       {.pszClasse = u"CStyleElementCadreSelectionSelInt",
                        .nCategorie = CATEGORIESTYLE_AUTRE,
                        .nIdentifiant = 14,
                        .dwOptions = 0xB087C,
                        .pszControle = u"BTNMarge",
                        .tabValeurs = MARGES_BANDEAU,
                        .nTypeImageCadre = 17}});

// ---- Check marks ----------------------------------------------------------------------------------------------------

constexpr stCHOIXSTYLE COCHES[] = {{6417, 2}, {6840, 14}, {6416, 1},  {6420, 6},
                                   {6418, 3}, {6841, 15}, {6421, 13}, {6419, 4}};
// The second numbers of COCHES run 2, 14, 1, 6, 3, 15, 13, 4. They are neither sorted nor without
// gaps, so a position in the table cannot be used in their place.
constexpr stVALEURPROPRE COCHE[] = {{u"STYLECOCHE", CACHEE, {PARTIE_COCHE, ATTRIBUT_TYPECOCHE}, 28, COCHES}};
// The kind of mark and its colour are two attributes of the same part, the first edited through
// COCHE and the second through stCouleur.
const CElementsStyle s_clCoche(pNouvelElementStyle<CStyleElementCouleurSimple>,
                               {{.pszClasse = u"CStyleElementCoche",
                                 .nCategorie = CATEGORIESTYLE_COCHE,
                                 .nIdentifiant = 12,
                                 .dwOptions = 0xC,
                                 .pszControle = u"STYLECOCHE",
                                 .tabValeurs = COCHE,
                                 .stCouleur = {PARTIE_COCHE, ATTRIBUT_COULEUR}}});

// The side stands in the high half of a list's value, the height in the low one.
class CStyleElementCadreCoche final : public CStyleElementCadre
{
public:
    // Any control that is not a TYPE_INTERRUPTEUR is treated as a radio button, which affects only
    // the pictures shown in the list.
    explicit CStyleElementCadreCoche(const stCREATIONELEMENTSTYLE& st)
        : CStyleElementCadre(st), m_bCase(st.clElement.nGetTypeElement() == TYPE_INTERRUPTEUR)
    {
    }

    // Fills the list that EcritEtatVolet later searches by value, so it has to run before it. The
    // palette context is not used.
    void PrepareControles(const stCONTEXTEPALETTE*) override
    {
        constexpr int IMAGES = 101, ECART_RADIO = 3;
        // Each height is listed for the left and then for the right. The pictures are numbered for
        // check boxes, and radio buttons have theirs 3 further on: left at height 0 is picture 2
        // for a check box and 2 + 3 = 5 for a radio button, right is 8 and 11.
        constexpr struct
        {
            UINT nIdTexte;
            // nValeur has the same packing as m_nPlace, which lets a stored place be found in the
            // list directly.
            int nValeur, nImage;
        } PLACES[] = {{59107, 0, 2},           {59108, A_DROITE, 8}, {59109, 1, 3},
                      {2715, A_DROITE | 1, 9}, {59111, 2, 4},        {59112, A_DROITE | 2, 10}};
        // A pane without this list is left alone.
        if (!bChampExiste(LISTE)) return;
        // Emptied first, so that preparing the controls again does not double the six entries.
        nListeVide(LISTE);
        for (const auto& st : PLACES)
            AjouteElementListeResImageValeur(LISTE, st.nIdTexte, IMAGES, st.nImage + !m_bCase * ECART_RADIO,
                                             st.nValeur);
    }
    void LitEtatSource(IApparence& clSource, bool) override
    {
        // Packs two attributes into one number: height 1 on the right becomes 0x10001, the same
        // height on the left is 1. The height must fit in 16 bits, or it would run into the side.
        m_nPlace = nLitStyle(clSource, HAUTEUR) | (nLitStyle(clSource, COTE) ? A_DROITE : 0);
    }
    // The reverse of LitEtatSource. Since heights are not negative, a place of at least A_DROITE
    // has the side bit set.
    void EcritEtatSource(IApparence& clCible) override
    {
        EcritStyle(clCible, HAUTEUR, m_nPlace & 0xFFFF);
        EcritStyle(clCible, COTE, m_nPlace >= A_DROITE);
    }
    void EcritEtatVolet() override { SelectionneLigne(LISTE, nListeCherche(LISTE, m_nPlace)); }
    // Without a selected line the place already held is kept, so an empty selection is not taken
    // for a change. The value comes as text: "65537" is read as 0x10001, height 1 on the right.
    bool bRelitEtat() override
    {
        if (nLitValeurChamp(LISTE) > 0) m_nPlace = _wtoi(sListeValeurSelectionnee(LISTE));
        return m_nPlace != m_nPlaceMemorisee;
    }
    // Sets the mark against which bRelitEtat compares. Until this is called the mark is 0, and any
    // other place counts as changed.
    void MemoriseEtat() override { m_nPlaceMemorisee = m_nPlace; }

private:
    // The table entry of this class spells out the same control name, so the two must be changed
    // together.
    static constexpr const char16_t* LISTE = u"POSITIONCOCHE";
    // One more than the largest height the low half can hold.
    static constexpr int A_DROITE = 0x10000;
    static constexpr stPLACESTYLE HAUTEUR{PARTIE_CADRECOCHE, ATTRIBUT_POSITIONCOCHE},
        COTE{PARTIE_CADRECOCHE, ATTRIBUT_COCHEADROITE};

    const bool m_bCase;
    int m_nPlace = 0, m_nPlaceMemorisee = 0;
};
const CElementsStyle
    s_clCadreCoche(pNouvelElementStyle<CStyleElementCadreCoche>,
                   {{u"CStyleElementCadreCoche", CATEGORIESTYLE_CADRECOCHE, 13, 0x1006C, u"POSITIONCOCHE"}});

} // namespace
