// Calendars, agendas and time scales; charts, organisation charts and tree maps.

#include "base/text/dates_and_colours.h"
#include "dialogs/fields/colour_choices.h"
#include "dialogs/runtime/named_control_access.h"
#include "module/services/text_ids.h"
#include "platform/live/interface/property_ids.h"
#include "styles/parts/part_positions.h"
#include "styles/parts/text_colour_parts.h"
#include "styles/parts/text_frame_parts.h"

#include <string_view>

namespace {
using enum eSaisieStyle;
constexpr UINT IDS_COULEURBOUTON = 6851;

// ---- Days, hours and appointments -----------------------------------------------------------------------------------

bool bCouleurSpeciale(COLORREF cl) { return cl == COULEUR_AUCUNE || cl == 0xFFFFFFFF; }

// In which fields two fonts differ.
int nGetSurcharges(const LOGFONTW& a, const LOGFONTW& b)
{
    // Turns one comparison into its flag or 0, so that the results can be joined with a bitwise
    // or. Two equal fonts give 0.
    const auto n = [](bool bDifferent, int nSurcharge) { return bDifferent ? nSurcharge : 0; };
    // The view ends at the first null character, so whatever lies behind the end of a face name
    // makes no difference. Heights are compared with their sign: -12 and 12 count as different.
    // With weights 400 and 700 and all else equal, the result is SURCHARGE_GRAS alone.
    return n(std::u16string_view(a.lfFaceName) != b.lfFaceName, SURCHARGE_NOMPOLICE) |
           n(a.lfHeight != b.lfHeight, SURCHARGE_TAILLEPOLICE) | n(a.lfWeight != b.lfWeight, SURCHARGE_GRAS) |
           n(a.lfItalic != b.lfItalic, SURCHARGE_ITALIQUE) | n(a.lfUnderline != b.lfUnderline, SURCHARGE_SOULIGNE) |
           n(a.lfStrikeOut != b.lfStrikeOut, SURCHARGE_BARRE);
}

// The first colour is the text's, the second pair the frame's; the background has a list of its own, with gradients.
class CStyleElementCalendrierBase : public CStyleElementCadrePolice
{
    DECLARE_CLASSE_RUNTIME(CStyleElement)

    explicit CStyleElementCalendrierBase(const stCREATIONELEMENTSTYLE& st)
        : CStyleElementCadrePolice(stSelonChamp(st)), m_bFond(!st.tabValeurs.empty() && bFond(st.tabValeurs.front()))
    {
    }

    // The text colour lies outside the colours the base class knows of, so it is passed to
    // Surligne here first. The colour returned is the one the base class works out.
    COLORREF AppliqueSurbrillance(IApparence& clSource, COLORREF cl) override
    {
        Surligne(clSource, {nPartie(), ATTRIBUT_COULEURTEXTE}, cl);
        return CStyleElementCadrePolice::AppliqueSurbrillance(clSource, cl);
    }
    // The first colour goes to the text style of the part and does not reach the base class, which
    // would take it for a frame colour.
    void EcritPremiereCouleur(IApparence& clCible, COLORREF cl) override
    {
        clTexteStyle(clCible, nPartie())->FixeCouleurTexte(cl);
    }
    // Without ELTSTYLE_COULEURPOLICE there is no text colour to report: the result is false and cl
    // keeps what the caller had in it.
    bool bLitPremiereCouleur(IApparence& clSource, COLORREF& cl) override
    {
        if (!bAOption(ELTSTYLE_COULEURPOLICE)) return false;
        cl = clTexteStyle(clSource, nPartie())->nGetCouleurTexte();
        return true;
    }
    // The part counts as having frame colours of its own as soon as one of the two is a real
    // colour. With cl1 = 0x0000FF and cl2 = 0xFFFFFFFF the flag is set; with COULEUR_AUCUNE and
    // 0xFFFFFFFF it is cleared. Both values are handed on to the base class in either case.
    void EcritSecondeCouleur(IApparence& clCible, COLORREF cl1, COLORREF cl2) override
    {
        FixeSurcharge(clCible, SURCHARGE_COULEURSCADRE, !bCouleurSpeciale(cl1) || !bCouleurSpeciale(cl2));
        CStyleElementCadrePolice::EcritSecondeCouleur(clCible, cl1, cl2);
    }

    // A sort of days keeps what it changes of the default font.
    void EcritPolice(IApparence& clCible, const LOGFONTW& stPolice) override
    {
        CStyleElementCadrePolice::EcritPolice(clCible, stPolice);
        // The default part is what the others are compared with, so it gets no font flags of its
        // own.
        if (nPartie() == PARTIE_DEFAUT) return;
        LOGFONTW stDefaut;
        clTexteStyle(clCible, PARTIE_DEFAUT)->GetPolice(stDefaut);
        // All font flags are cleared before the differing ones are set. Otherwise a field that has
        // gone back to the default value would keep its old flag. The comparison uses the default
        // font as it stands now, so a later change of that font does not update these flags by
        // itself.
        FixeSurcharge(clCible, SURCHARGES_POLICE, false);
        FixeSurcharge(clCible, nGetSurcharges(stPolice, stDefaut), true);
    }
    // Replaces the whole set of font flags without touching the font itself. Bits outside
    // SURCHARGES_POLICE are dropped, so a caller can't change the frame or other flags through
    // here.
    void EcritAttributPolice(IApparence& clCible, int nSurcharges) override
    {
        FixeSurcharge(clCible, SURCHARGES_POLICE, false);
        FixeSurcharge(clCible, nSurcharges & SURCHARGES_POLICE, true);
    }
    // Gives the flags as EcritPolice or EcritAttributPolice left them. The fonts are not compared
    // again, and 0 is a valid answer.
    bool bLitAttributPolice(IApparence& clSource, int& nSurcharges) override
    {
        nSurcharges = nLitStyle(clSource, {nPartie(), ATTRIBUT_SURCHARGES}) & SURCHARGES_POLICE;
        return true;
    }

    void EcritValeur(IApparence& clCible, const stENTREEVALEUR& st) override
    {
        // Visibility is set first. For LIBELLE_AUCUN the work ends there and the alignment stays
        // as it was, ready for when the caption is shown again.
        const CTReference<ILibelle> clLibelle = clGetPremiere(clCible);
        clLibelle->FixeLibelleAffiche(st.nCode != LIBELLE_AUCUN);
        if (st.nCode == LIBELLE_AUCUN) return;
        const CTReference<ITexteStyle> clTexte = clTexteStyle(*clLibelle);
        // Only the horizontal alignment comes from the entry. The setter takes both, so the
        // vertical one is read back and written unchanged.
        clTexte->FixeAlignement(clTexte->nGetAlignementV(), st.nHorizontal);
    }
    bool bLitValeur(IApparence& clSource, stENTREEVALEUR& st) override
    {
        const CTReference<ILibelle> clLibelle = clGetPremiere(clSource);
        // Starts from "no caption", which is also the answer for a hidden one. For a visible
        // caption the entry is built anew, with the real horizontal alignment and a fixed 1 for
        // the vertical one, which EcritValeur does not use.
        st = {.nCode = LIBELLE_AUCUN};
        if (clLibelle->bLibelleAffiche())
            st = {.bAlignement = true, .nHorizontal = clTexteStyle(*clLibelle)->nGetAlignementH(), .nVertical = 1};
        return true;
    }

    // ---- Background
    void LitEtatSource(IApparence& clSource, bool bAjouteLigne) override
    {
        CStyleElementCadrePolice::LitEtatSource(clSource, bAjouteLigne);
        const CTReference<ILibelle> clCadre = clGetPremiere(clSource);
        // The description is read only if the frame has a gradient. Otherwise an empty one is
        // stored, so that nothing from a source read earlier is left in m_stDegrade.
        m_stDegrade = {clCadre->bADegrade() ? stLitDegradeCadre(*clCadre) : stDESCDEGRADE{}, clCadre->bADegrade()};
    }
    void EcritEtatSource(IApparence& clCible) override
    {
        CStyleElementCadrePolice::EcritEtatSource(clCible);
        // Elements whose list does not start with the background leave the target's gradient
        // alone, even though LitEtatSource has read one.
        if (!m_bFond) return;
        const CTReference<ILibelle> clCadre = clGetPremiere(clCible);
        // The flag is written in both cases: going from a gradient back to a plain colour has to
        // switch the old gradient off.
        clCadre->FixeAvecDegrade(m_stDegrade.bPresent);
        if (m_stDegrade.bPresent) EcritDegradeCadre(*clCadre, m_stDegrade);
    }
    void EcritEtatVolet() override
    {
        CStyleElementCadrePolice::EcritEtatVolet();
        // The pointer is null where there is no such colour control, and then nothing is selected.
        // The gradient comes after the base class has filled the pane, so that its selection is
        // the one that stays.
        if (COptionCouleurEx* pcl = pGetOptionCouleur(FOND); pcl && m_stDegrade.bPresent)
            pcl->SelectionneDegrade(m_stDegrade);
    }
    bool bRelitEtat() override
    {
        // Kept in a variable rather than tested at once: the gradient must be read again even when
        // the base class has already found a change.
        const bool bModifie = CStyleElementCadrePolice::bRelitEtat();
        // If no gradient is chosen, bPresent becomes false and the description is not read.
        // Without the control, m_stDegrade stays as it was.
        if (COptionCouleurEx* pcl = pGetOptionCouleur(FOND))
            m_stDegrade.bPresent = pcl->bDegradeSelectionne() && pcl->bGetDegradeSelectionne(m_stDegrade);
        // A change of gradient alone is enough. If none was memorised and the user picks one, the
        // result is true although the base class saw no change.
        return bModifie || !bMemeDegradeValeur(m_stDegrade, m_stDegradeMemorise);
    }
    // Sets the reference that bRelitEtat compares with, so it has to run once the state has been
    // loaded and before the pane is read again.
    void MemoriseEtat() override
    {
        CStyleElementCadrePolice::MemoriseEtat();
        m_stDegradeMemorise = m_stDegrade;
    }

protected:
    // Name of the control, the same as in stFond(); the two must stay equal or the gradient is no
    // longer found in the pane. Inside this class the name hides the list FOND declared further
    // down.
    static constexpr const char16_t* FOND = u"COULEURFOND";
    static constexpr int SURCHARGES_POLICE = 0x3F;

    // Styles are read and written through the first part, so m_tabParties must not be empty when
    // this is called.
    int nPartie() const { return m_tabParties.front().nPartie; }

private:
    // Applied to the first value of the list only, which is why stFond() has to stay at the head
    // of each list that includes it. EVENEMENT and TACHE start with the shadow and so have no
    // background here.
    static bool bFond(const stVALEURPROPRE& st) { return st.stPlace.nAttribut == ATTRIBUT_COULEURFOND; }

    // A table keeps the working and the chosen hours of its Gantt column apart from its own rows.
    static stCREATIONELEMENTSTYLE stSelonChamp(stCREATIONELEMENTSTYLE st)
    {
        // Works on a copy, and is static because it runs before the base class is constructed: the
        // base must receive the corrected part, identifier and options.
        constexpr int ENTETE_CHOISIE = 21, ENTETE_MOIS = 23, ENTETE_SEMAINE = 24;
        // Month and week headers take the list of positions without the "no caption" choice,
        // whatever list their class was declared with.
        if (st.stPartie.nEtat == ENTETE_MOIS || st.stPartie.nEtat == ENTETE_SEMAINE) st.pfnPositions = tabPositionsJour;
        // The end of the class name decides. For CStyleElementCalendrierLibelle_ColGantt,
        // PARTIE_LIGNEIMPAIRE becomes PARTIE_HORAIREOUVRABLE; without the suffix the part is kept.
        const bool bColonne = std::u16string_view(st.pszClasse).ends_with(u"_ColGantt");
        if (bColonne && st.nPartie == PARTIE_LIGNEIMPAIRE) st.nPartie = PARTIE_HORAIREOUVRABLE;
        if (bColonne && st.nPartie == PARTIE_SELECTION) st.nPartie = PARTIE_HORAIRESELECTION;
        if (std::u16string_view(st.pszClasse).ends_with(u"_TBLR")) {
            // State 21 gives identifier 151 and the header of the selection; every other state
            // gives 152 and the hovered header. Both replace what the declaration says.
            const bool bChoisie = st.stPartie.nEtat == ENTETE_CHOISIE;
            st.nIdentifiant = bChoisie ? 151 : 152;
            st.nPartie = bChoisie ? PARTIE_ENTETESELECTION : PARTIE_ENTETESURVOL;
        }
        // The options of the part are added to those of the class; a part can't take one away.
        st.dwOptions |= st.stPartie.dwOptions;
        st.nIdCouleur2 = TEXTE_COULEURCADRE;
        return st;
    }
    // Reads the flags, changes the given ones and writes the whole back, so the others survive.
    // From 0x05, clearing 0x01 leaves 0x04, and then setting 0x02 gives 0x06. Setting 0 changes
    // nothing, which is what EcritPolice relies on when both fonts are equal.
    void FixeSurcharge(IApparence& clCible, int nSurcharge, bool bPropre) const
    {
        const stPLACESTYLE stPlace{nPartie(), ATTRIBUT_SURCHARGES};
        const int n = nLitStyle(clCible, stPlace);
        EcritStyle(clCible, stPlace, bPropre ? n | nSurcharge : n & ~nSurcharge);
    }

    const bool m_bFond;
    // The gradient being worked on, and the one kept by MemoriseEtat for comparison.
    stVALEURDEGRADEE m_stDegrade, m_stDegradeMemorise;
};

// The list flags allow gradients and transparency in the colour control; the gradient part is
// handled by CStyleElementCalendrierBase, not by the value itself.
constexpr stVALEURPROPRE stFond()
{
    return {.pszControle = u"COULEURFOND",
            .eSaisie = COULEUR,
            .stPlace = {0, ATTRIBUT_COULEURFOND},
            .nCode = 55,
            .dwListe = OPTCOULEUR_DEGRADE | OPTCOULEUR_TRANSPARENT};
}
constexpr stVALEURPROPRE FOND[] = {stFond()};
constexpr stVALEURPROPRE FOND_ET_HAUTEUR[] = {stFond(), {u"HauteurLigne", VALEUR, {0, ATTRIBUT_HAUTEUR}, 0, {}, 0}};
constexpr stVALEURPROPRE FOND_ET_SEPARATEUR[] = {stFond(),
                                                 {u"EpaisseurSepJours", VALEUR, {0, ATTRIBUT_EPAISSEURTRAIT}}};
constexpr stVALEURPROPRE FOND_ET_PLACE[] = {stFond(),
                                            {u"INT_CENTRERLIBELLESURTRAIT", OPTION, {0, ATTRIBUT_TEXTESURTRAIT}}};
constexpr stIMAGEVOULUE IMAGE_BOUTON{.nGenre = 1, .nCote = 32};
constexpr stVALEURPROPRE FOND_ET_IMAGES[] = {
    stFond(),
    {.pszControle = u"SAI_ImgPeriodePrecedente",
     .eSaisie = IMAGE,
     .stPlace = {0, ATTRIBUT_IMAGEPRECEDENT},
     .stImage = IMAGE_BOUTON},
    {.pszControle = u"SAI_ImgPeriodeSuivante",
     .eSaisie = IMAGE,
     .stPlace = {0, ATTRIBUT_IMAGESUIVANT},
     .stImage = IMAGE_BOUTON},
};

constexpr stCHOIXSTYLE LOOKS[] = {{42039, 0}, {15604, 1}, {42040, 2}};
constexpr stVALEURPROPRE EVENEMENT[] = {
    {u"INT_AVECOMBRE", OPTION, {0, ATTRIBUT_AVECOMBRE}},
    {u"INT_SEPHEURE", OPTION, {0, ATTRIBUT_SEPARATEURHEURES}},
    {u"CBX_LookCadreRdv", CACHEE, {0, ATTRIBUT_MODEDEGRADE}, 0, LOOKS},
};
// Takes over the entries of EVENEMENT by index. One added there does not appear here by itself,
// and a change of order there changes the order here.
constexpr stVALEURPROPRE TACHE[] = {
    EVENEMENT[0],
    EVENEMENT[1],
    EVENEMENT[2],
    {u"INT_LIBTACHEEXTERNEDROITE", OPTION, {0, ATTRIBUT_LIBELLEEXTERNE}},
    {u"INT_MASQUERTACHEJOURNONOUVRABLE", OPTION, {0, ATTRIBUT_ATTENUE}},
};

// The two lists differ in whether the caption can be hidden. EcritValeur handles both, since
// hiding is just the code LIBELLE_AUCUN.
constexpr auto AVEC_SANS_LIBELLE = tabPositionsJourOuSans;
constexpr auto TOUJOURS_MONTRE = tabPositionsJour;

constexpr stELEMENTSTYLE stJours(const char16_t* pszClasse, DWORD dwOptions,
                                 std::span<const stENTREEVALEUR> (*pfnPositions)(bool),
                                 std::span<const stVALEURPROPRE> tabValeurs = FOND,
                                 const char16_t* pszGroupe = u"COULEURFOND")
{
    return {.pszClasse = pszClasse,
            .nCategorie = CATEGORIESTYLE_AUTRE,
            .nIdentifiant = stELEMENTSTYLE::DU_CHAMP,
            .dwOptions = dwOptions,
            .tabValeurs = tabValeurs,
            .pfnPositions = pfnPositions,
            .pszGroupe = pszGroupe};
}
// Background alone: no positions, no group, and the colour control itself is named as the
// element's control instead.
constexpr stELEMENTSTYLE stFondSeul(const char16_t* pszClasse)
{
    stELEMENTSTYLE st = stJours(pszClasse, ELTSTYLE_VOLET, nullptr, FOND, nullptr);
    st.pszControle = u"COULEURFOND";
    return st;
}
// Has no list of positions and takes its identifier from the caller: DU_CHAMP leaves it to the
// field, while the Gantt tasks fix it at 143.
constexpr stELEMENTSTYLE stEvenement(const char16_t* pszClasse, DWORD dwOptions,
                                     std::span<const stVALEURPROPRE> tabValeurs, int nIdentifiant,
                                     const char16_t* pszControle)
{
    return {.pszClasse = pszClasse,
            .nCategorie = CATEGORIESTYLE_AUTRE,
            .nIdentifiant = nIdentifiant,
            .dwOptions = dwOptions,
            .pszControle = pszControle,
            .tabValeurs = tabValeurs};
}
// Built on stJours, then given the control and a colour text of its own. Its options are those of
// COMPLET without 0x10001.
constexpr stELEMENTSTYLE stBoutons(const char16_t* pszClasse)
{
    stELEMENTSTYLE st = stJours(pszClasse, 0x2087C, nullptr, FOND_ET_IMAGES, u"GR_IMAGESPERIODE");
    st.pszControle = u"COULEURFOND";
    st.nIdCouleur = IDS_COULEURBOUTON;
    return st;
}
// The first three build on each other: AVEC_CADRE is SIMPLE plus 0x20060, and COMPLET is
// AVEC_CADRE plus 0x810. EVENEMENTS does not follow that line: it is COMPLET plus 0x101000 but
// without 0x4.
constexpr DWORD SIMPLE = 0x1000D, AVEC_CADRE = 0x3006D, COMPLET = 0x3087D, EVENEMENTS = 0x131879;
// The names are more than labels: stSelonChamp looks for the endings _ColGantt and _TBLR, so
// renaming an entry can change its part or identifier. Pairs that differ only by _ColGantt are
// otherwise declared alike on purpose of that lookup.
const CElementsStyle s_clJours(
    pNouvelElementStyle<CStyleElementCalendrierBase>,
    {stJours(u"CStyleElementCalendrierLibelle", COMPLET, AVEC_SANS_LIBELLE),
     stJours(u"CStyleElementCalendrierLibelle_ColGantt", COMPLET, AVEC_SANS_LIBELLE),
     stJours(u"CStyleElementEnteteSemaines", COMPLET, TOUJOURS_MONTRE),
     stBoutons(u"CStyleElementCalendrierLibelleBtnSuiv"),
     stJours(u"CSECalendrierSansCadre", AVEC_CADRE, AVEC_SANS_LIBELLE),
     stJours(u"CSECalendrierSansCadre_ColGantt", AVEC_CADRE, AVEC_SANS_LIBELLE),
     stJours(u"CSECalendrierSansCadreSansCouleur", SIMPLE, TOUJOURS_MONTRE),
     stJours(u"CSECalendrierSansCadreSansCouleur_ColGantt", SIMPLE, TOUJOURS_MONTRE),
     stJours(u"CSECalendrierSansCadreSansCouleur_TBLR", SIMPLE, TOUJOURS_MONTRE),
     stFondSeul(u"CSECalendrierSansPoliceSansCadreSansCouleur"),
     stFondSeul(u"CSECalendrierSansPoliceSansCadreSansCouleur_ColGantt"),
     stJours(u"CSECalendrierSansCadre_EpaisseurJours", AVEC_CADRE, AVEC_SANS_LIBELLE, FOND_ET_SEPARATEUR,
             u"GR_SEPARATEURJOURS"),
     stJours(u"CSECalendrierSansCadre_CentrerHeure", AVEC_CADRE, AVEC_SANS_LIBELLE, FOND_ET_PLACE, u"GR_PLACEHEURES"),
     stJours(u"CStyleElementLibJoursSemaine_Hauteur", COMPLET, TOUJOURS_MONTRE, FOND_ET_HAUTEUR, u"GR_HAUTEURJOURS"),
     stEvenement(u"CSEEvenementAvecOmbre", EVENEMENTS | ELTSTYLE_VOLET, EVENEMENT, stELEMENTSTYLE::DU_CHAMP,
                 u"GR_STYLE_EVENEMENT"),
     stEvenement(u"CSEEvenementAvecOmbreEtPosTache_ColGantt", EVENEMENTS | ELTSTYLE_VOLET, TACHE, 143,
                 u"GR_STYLE_TACHE"),
     stEvenement(u"CSECalendrierCadreSansCouleurFond", EVENEMENTS, {}, stELEMENTSTYLE::DU_CHAMP, LISTE_POSITIONLIBELLE),
     stEvenement(u"CSECalendrierCadreSansCouleurFond_ColGantt", EVENEMENTS, {}, stELEMENTSTYLE::DU_CHAMP,
                 LISTE_POSITIONLIBELLE)});

// A plain colour element rather than a calendar one, so writing it sets none of the flags for
// differences from the default.
const CElementsStyle s_clJourDuMois(pNouvelElementStyle<CStyleElementCouleurSimple>,
                                    {{.pszClasse = u"CSECalendrierJourEnModeMois",
                                      .nCategorie = CATEGORIESTYLE_AUTRE,
                                      .nIdentifiant = 164,
                                      .dwOptions = ELTSTYLE_VOLET,
                                      .pfnPositions = tabPositionsJourDuMois}});

// ---- Tasks: progress, links, colours --------------------------------------------------------------------------------

constexpr stELEMENTSTYLE stAvancement(const char16_t* pszClasse)
{
    return {.pszClasse = pszClasse, .nCategorie = CATEGORIESTYLE_AUTRE, .nIdentifiant = 145, .dwOptions = 0xB0078};
}
// Both names give the same element. CStyleElementCadre is used directly, so the suffix does not go
// through stSelonChamp here.
const CElementsStyle s_clAvancement(pNouvelElementStyle<CStyleElementCadre>,
                                    {stAvancement(u"CStyleElementCadreAvancement"),
                                     stAvancement(u"CStyleElementCadreAvancement_ColGantt")});

constexpr stVALEURPROPRE EPAISSEUR[] = {{u"EpaisseurPersoEx", VALEUR, {PARTIE_TRAIT, ATTRIBUT_EPAISSEURTRAIT}, 66}};
// Colour and thickness belong to the same part, PARTIE_TRAIT. The callers differ in name and
// identifier: 126 for organisation charts, 142 for both Gantt variants.
constexpr stELEMENTSTYLE stLiaisons(const char16_t* pszClasse, int nIdentifiant)
{
    return {.pszClasse = pszClasse,
            .nCategorie = CATEGORIESTYLE_AUTRE,
            .nIdentifiant = nIdentifiant,
            .dwOptions = 0xC,
            .pszControle = u"EpaisseurPersoEx",
            .tabValeurs = EPAISSEUR,
            .stCouleur = {PARTIE_TRAIT, ATTRIBUT_COULEUR}};
}
const CElementsStyle s_clLiaisons(pNouvelElementStyle<CStyleElementCouleurSimple>,
                                  {stLiaisons(u"CStyleElementCouleurEpaisseurFlecheOrga", 126),
                                   stLiaisons(u"CStyleElementCouleurEpaisseurFlecheGantt", 142),
                                   stLiaisons(u"CStyleElementCouleurEpaisseurFlecheGantt_ColGantt", 142)});

constexpr stCHOIXSTYLE MODES_SERIES[] = {{43003, 0}, {43011, 3}};
// The mode must stay first: PrepareControles takes the name of its control from SERIES[0]. The
// second entry has no control, and is listed so that the colours belong to the element's values
// too.
constexpr stVALEURPROPRE SERIES[] = {
    {u"Combo_ModeCouleurSerie", CACHEE, {PARTIE_DIVERS, ATTRIBUT_MODECOULEURSERIES}, 79, MODES_SERIES},
    {nullptr, AUCUNE, {PARTIE_DIVERS, ATTRIBUT_COULEURSSERIES}}}; // a dialog sets them
constexpr stVALEURPROPRE RELIEF[] = {{u"INT_Elem3D", OPTION, {PARTIE_DIVERS, ATTRIBUT_ENRELIEF}, 77}};

// What has the colours of the series is named in the pane.
class CStyleElementModeCouleurSerie final : public CStyleElementValeurs
{
public:
    using CStyleElementValeurs::CStyleElementValeurs;
    void PrepareControles(const stCONTEXTEPALETTE* pstContexte) override
    {
        // Identifiers of the two elements with a caption of their own. Inside this method
        // EVENEMENTS hides the option mask of the same name.
        constexpr int EVENEMENTS = 168, TACHES = 169;
        // The base class prepares the controls first; the caption is then put on the result.
        CStyleElementValeurs::PrepareControles(pstContexte);
        const int nIdentifiant = nGetIdentifiant();
        if (nIdentifiant != EVENEMENTS && nIdentifiant != TACHES) return;
        const char16_t* pszNom = nIdentifiant == EVENEMENTS ? u"LibSerie_TimeLine" : u"LibSerie_Gantt";
        // The text comes from another control of the dialog. If that one does not exist, the
        // caption stays as the base class left it.
        if (bChampExiste(pszNom))
            EcritPropChamp(SERIES[0].pszControle, PROP_LIBELLE, sLitPropChaineChamp(pszNom, PROP_LIBELLE));
    }
};
// The first entry gets its identifier from the field and so may or may not have a special caption.
// The second is fixed at 169 and takes the text of LibSerie_Gantt.
const CElementsStyle s_clSeries(pNouvelElementStyle<CStyleElementModeCouleurSerie>,
                                {{u"CStyleElementModeCouleurSerie", CATEGORIESTYLE_AUTRE, stELEMENTSTYLE::DU_CHAMP,
                                  ELTSTYLE_VOLET, u"GR_COULEURSSERIE", SERIES},
                                 {u"CStyleElementModeCouleurSerie_ColGantt", CATEGORIESTYLE_AUTRE, 169, ELTSTYLE_VOLET,
                                  u"GR_COULEURSSERIE", SERIES}});
const CElementsStyle s_clRelief(pNouvelElementStyle<CStyleElementValeurs>,
                                {{u"CStyleElementOptionAffichageTreeMap", CATEGORIESTYLE_AUTRE, 112, ELTSTYLE_VOLET,
                                  u"INT_Elem3D", RELIEF}});

// ---- Charts ---------------------------------------------------------------------------------------------------------

class CStyleElementCouleurGraphe final : public CStyleElementCouleurSimple
{
public:
    explicit CStyleElementCouleurGraphe(const stCREATIONELEMENTSTYLE& st) : CStyleElementCouleurSimple(stSelonNom(st))
    {
    }

private:
    static stCREATIONELEMENTSTYLE stSelonNom(stCREATIONELEMENTSTYLE st)
    {
        constexpr int AXES = 90;
        // Indexed by identifier, so the order counts: a new place goes at the end or the
        // identifiers shift.
        constexpr stPLACESTYLE PLACES[] = {{PARTIE_AXES, ATTRIBUT_COULEUR},
                                           {PARTIE_AXES, ATTRIBUT_COULEUR2},
                                           {PARTIE_DIVERS, ATTRIBUT_COULEURBORDURE},
                                           {PARTIE_DIVERS, ATTRIBUT_COULEURHAUSSE},
                                           {PARTIE_LEGENDE, ATTRIBUT_COULEUR},
                                           {PARTIE_LEGENDE, ATTRIBUT_COULEURFOND},
                                           {PARTIE_DIVERS, ATTRIBUT_COULEURQUADRILLAGE}};
        // Despite the method's name, the identifier decides. It must lie between 90 and 96: 93,
        // for instance, gives index 3, PARTIE_DIVERS with ATTRIBUT_COULEURHAUSSE.
        st.stCouleur = PLACES[st.nIdentifiant - AXES];
        return st;
    }
};
// One declaration serves all seven colours, as the constructor picks the place from the field's
// identifier.
const CElementsStyle
    s_clCouleursGraphe(pNouvelElementStyle<CStyleElementCouleurGraphe>,
                       {{u"CStyleElementCouleurGraphe", CATEGORIESTYLE_AUTRE, stELEMENTSTYLE::DU_CHAMP, 0x10008}});
const CElementsStyle
    s_clTextesGraphe(pNouvelElementStyle<CStyleElementILibelle>,
                     {{u"CStyleElementTexteGraphe", CATEGORIESTYLE_TEXTE, stELEMENTSTYLE::DU_CHAMP, 0}});

// ---- Items of organisation charts and tree maps ---------------------------------------------------------------------

constexpr stELEMENTSTYLE stTexte(const char16_t* pszClasse, int nCategorie, int nIdentifiant, DWORD dwOptions = 0)
{
    // Identifier 127, the subtitle of organisation charts, gets the positions for contents; the
    // others get those for elements. A new text follows the second case unless it is added to this
    // test.
    return {.pszClasse = pszClasse,
            .nCategorie = nCategorie,
            .nIdentifiant = nIdentifiant,
            .dwOptions = dwOptions,
            .pfnPositions = nIdentifiant == 127 ? tabPositionsContenu : tabPositionsElement};
}
const CElementsStyle
    s_clTextes(pNouvelElementStyle<CStyleElementLibelleICadreLibelleBase>,
               {stTexte(u"CStyleElementLibelleElementOrga", CATEGORIESTYLE_LIGNE, 122),
                stTexte(u"CStyleElementLibelleElementSelOrga", CATEGORIESTYLE_LIBELLE, 124),
                stTexte(u"CStyleElementLibelleSousTitreOrga", CATEGORIESTYLE_AUTRE, 127),
                stTexte(u"CStyleElementLibelleElementTreeMap", CATEGORIESTYLE_LIGNE, 104, 0x100000),
                stTexte(u"CStyleElementLibelleElementSelTreeMap", CATEGORIESTYLE_LIBELLE, 106, 0x100000),
                stTexte(u"CStyleElementLibelleRepertoireTreeMap", CATEGORIESTYLE_AUTRE, 108),
                stTexte(u"CStyleElementLibelleRepertoireSelTreeMap", CATEGORIESTYLE_AUTRE, 110)});

constexpr stVALEURPROPRE OMBRE[] = {{u"INT_AVECOMBRE", OPTION, {PARTIE_ELEMENT, ATTRIBUT_AVECOMBRE}}};
// Each frame has the identifier of its text in s_clTextes plus one: 122 and 123, 104 and 105. The
// subtitle, 127, has no frame here. The shadow is offered for the unselected organisation chart
// item alone.
const CElementsStyle
    s_clCadres(pNouvelElementStyle<CStyleElementCadre>,
               {{u"CStyleElementCadreElementOrga", CATEGORIESTYLE_CADREELEMENT, 123, 0xB087C, u"INT_AVECOMBRE", OMBRE},
                {u"CStyleElementCadreElementSelOrga", CATEGORIESTYLE_CADRESELECTION, 125, 0xB0878},
                {u"CStyleElementCadreElementTreeMap", CATEGORIESTYLE_CADREELEMENT, 105, 0x870},
                {u"CStyleElementCadreElementSelTreeMap", CATEGORIESTYLE_CADRESELECTION, 107, 0x30878},
                {u"CStyleElementCadreRepertoireTreeMap", CATEGORIESTYLE_AUTRE, 109, 0x870},
                {u"CStyleElementCadreRepertoireSelTreeMap", CATEGORIESTYLE_AUTRE, 111, 0x870}});

} // namespace
