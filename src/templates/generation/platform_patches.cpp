/*
 * Adapts the controls of a template to the looks of one target system, such as Android, iOS 7 or
 * Windows RT. FixeModeGeneration picks the system's entry in PLATEFORMES; bAppliquePatch then
 * finds the kind of a control and hands it to a short-lived CChampPatche. This looks for the first
 * patch of that kind, in the system's own table and then in those of the systems that it refines,
 * and lastly tries a more general kind from RELAIS. The patches are plain functions that write
 * sizes, properties and style attributes through the CChampPatche that they get.
 */
#include "templates/generation/platform_patches.h"

#include "base/drawing/image_options_record.h"
#include "base/drawing/lightness.h"
#include "base/text/dates_and_colours.h"
#include "elements/base/element.h"
#include "platform/live/interface/live_object.h"
#include "platform/live/interface/picture_stretching.h"
#include "platform/live/interface/property_ids.h"
#include "platform/live/interface/type_codes.h"
#include "styles/objects/style_object_factory.h"
#include "styles/values/button_free_positions.h"
#include "styles/values/style_access.h"
#include "templates/model/control_style_record.h"

#include <algorithm>
#include <array>
#include <cstdlib>
#include <span>

namespace {

// Held as int, since the colour methods of CChampPatche take int: so one literal fits Fond, Bord
// and Texte without casts at each call.
constexpr int BLANC = RGB(255, 255, 255), NOIR = 0, SANSCOULEUR = static_cast<int>(COULEUR_AUCUNE);
// Places in the template's palette, not colours: clChoisie and AssombritFond use them as indices
// into CPALETTEGENERATION, so the palette needs at least 46 entries.
constexpr int MARQUEUR_ACCENT = 45, MARQUEUR_FONDSELECTION = 4, MARQUEUR_TEXTENORMAL = 8, MARQUEUR_TEXTELIEN = 19;

// White can't be read on it.
bool bPale(COLORREF cl)
{
    // A value above 0xFFFFFF has something in its top byte and so is no plain RGB colour. It
    // counts as pale without asking nGris, so that white text on it gets a background of its own.
    constexpr int LIMITE = 150;
    return cl > 0xFFFFFF || nGris(cl) > LIMITE;
}

// Declared ahead because the patch tables need the function type, while the class itself needs the
// tables.
class CChampPatche;
using PFNPATCH = void (*)(CChampPatche&);
// One row of a system's table: the kinds that it serves and the function that adapts them.
struct stPATCH
{
    // Room for twelve kinds. Places that a row leaves out are zero-initialised and are searched
    // like the others, so a longer list needs a larger array here.
    std::array<ePatch, 12> tabPour;
    PFNPATCH pfn;
};

} // namespace

// The looks of a system: what it has of its own, before those of the system that it refines.
struct stPLATEFORMEGABARIT
{
    // The key that FixeModeGeneration compares with; the first entry that has it wins.
    int nMode;
    // Null ends the chain. Android Material leads to Android Holo and this to Android, whereas
    // Material for computers and iOS 7 stand alone: nothing from the Android or iOS tables reaches
    // them.
    const stPLATEFORMEGABARIT* pstBase;
    // A view of a static table, which must outlive this record.
    std::span<const stPATCH> tabPatches;
};

namespace {

// Controls without looks of their own in a system take those of a more general one.
constexpr std::pair<ePatch, ePatch> RELAIS[] = {
    {ePatch::BOUTONAPPRETOUR, ePatch::BOUTON20X24},
    {ePatch::BOUTONAPPMENU, ePatch::BOUTON20X24},
    {ePatch::BOUTONFIXE, ePatch::BOUTON20X24},
    {ePatch::BOUTONANNULER, ePatch::BOUTON20X24},
    {ePatch::BOUTONSUPPRIMER, ePatch::BOUTON20X24},
    {ePatch::BOUTONOK, ePatch::BOUTON20X24},
    {ePatch::BOUTONANNULERSANSLIB, ePatch::BOUTONANNULER},
    {ePatch::BOUTONSUPPRIMERSANSLIB, ePatch::BOUTONSUPPRIMER},
    {ePatch::BOUTONOKSANSLIB, ePatch::BOUTONOK},
    {ePatch::BOUTONMEDIACENTRE, ePatch::BOUTON42X47},
    {ePatch::BOUTONMEDIADROITE, ePatch::BOUTON42X47},
    {ePatch::BOUTONMEDIAGAUCHE, ePatch::BOUTON42X47},
    {ePatch::LIBELLEFONDHAUT, ePatch::LIBELLE8},
    {ePatch::LIBELLEFONDBAS, ePatch::LIBELLE8},
    {ePatch::TABLE, ePatch::LISTE},
    {ePatch::LIBELLEMEDIA, ePatch::LIBELLE8},
    {ePatch::SAISIESIMPLE, ePatch::SAISIEGROUPE1},
    {ePatch::SAISIEINTERNE, ePatch::SAISIEGROUPE2},
    {ePatch::SAISIESANSLIBELLE, ePatch::SAISIEGROUPE1},
    {ePatch::LIBELLESOUSTITRE, ePatch::LIBELLE10},
    {ePatch::LIBELLENOTE, ePatch::LIBELLE7},
    {ePatch::LIBELLELIEN, ePatch::LIBELLE8},
    {ePatch::LIBELLEINTERNEDEGRADE, ePatch::LIBELLE8},
    {ePatch::LIBELLEFONDCOULEURSOMBRE, ePatch::LIBELLE8},
    {ePatch::BOUTONSYSTEME, ePatch::BOUTONAUTRE},
    {ePatch::BOUTONSIMPLE, ePatch::BOUTON80X24},
    {ePatch::BOUTONMCU, ePatch::BOUTONAUTRE},
    {ePatch::BOUTONBOITEOUTIL, ePatch::BOUTON38X38},
};

// The margins follow the order of RECT: left, top, right, bottom. So {10, 6, 10, 9} is 10 at both
// sides, 6 at the top and 9 at the bottom. The nine leading ones are the same for each picture
// built here.
constexpr stDECOR9IMAGE stDecor(RECT rcMarges, int nLargeur = 0, int nCentre = 0, int nHauteur = 0)
{
    return {{1, 1, 1, 1, 1, 1, 1, 1, 1}, rcMarges, nLargeur, nCentre, nHauteur};
}

// One control while a system adapts it. A look that its type lacks is left out.
class CChampPatche
{
public:
    // Keeps references to all its arguments, so it must not outlive them; bAppliquePatch uses it
    // as a temporary. The style object is chosen by the element's type and serves all later reads
    // and writes through clStyle and Style.
    CChampPatche(const stPLATEFORMEGABARIT& stPlateforme, const CGabaritChamp& stStyle, CEBase& clElement,
                 const CPALETTEGENERATION& tabPalette)
        : m_stPlateforme(stPlateforme),
          m_stStyle(stStyle),
          m_clElement(clElement),
          m_tabPalette(tabPalette),
          m_clStyleObj(CreeStyleObjChamp(clElement.nGetTypeElement()))
    {
    }

    // Starts again from the chosen system, even when a patch of a refined one calls it, so the
    // most specific look wins. A patch must not pass its own kind: the search would find the same
    // patch again and not end.
    void Patch(ePatch ePour) { Applique(&m_stPlateforme, ePour); }
    // May be called just from within a patch: outside of one, m_pstCourante is null. Where no
    // refined system knows the kind, the search goes on with RELAIS as in Patch.
    void Base() { Applique(m_pstCourante->pstBase, m_eCourant); } // what the refined system does with the control

    CEBase& Element() { return m_clElement; }
    const CXYString& sNom() const { return m_stStyle.sNom; }
    SIZE TailleStyle() const { return m_stStyle.taille; }
    // The marker is used as an index as it stands, without a range check.
    int clChoisie(int nMarqueur) const { return static_cast<int>(m_tabPalette[static_cast<std::size_t>(nMarqueur)]); }

    void Taille(int nLargeur, int nHauteur) { m_clElement.ModifieTaille({nLargeur, nHauteur}, false); }
    // The result of the write is dropped, so a property that the element refuses doesn't stop the
    // rest of the patch.
    void Prop(int nId, int nValeur) { m_clElement.bEcritProp(nId, nValeur); }
    void Etapes(int n) { Prop(PROP_ATTNBETAPEANIMATION, n); }
    void Decor(int nId, const stDECOR9IMAGE& st) { m_clElement.bEcritProp(nId, clValeurRecord(st)); }
    // The background picture, cut into nine parts.
    void Etirement9Images(const stDECOR9IMAGE& st)
    {
        // The mode and the margins go together here. A patch that calls Decor alone changes the
        // margins and leaves the stretching as the element has it.
        Prop(PROP_ATTMODEETIREMENTIMAGE, ETIREMENT_9IMAGES);
        Decor(PROP_ATTOPTION9IMAGES, st);
    }

    CAny clStyle(int nPartie, int nAttribut) const
    {
        // No failure is reported: if the read doesn't succeed, the caller gets the value as
        // bLitPropriete left it.
        CAny clValeur;
        m_clStyleObj->bLitPropriete(dwIdentifiantStyle(nPartie, nAttribut), clValeur, m_clElement);
        return clValeur;
    }
    void Style(int nPartie, int nAttribut, const CAny& clValeur)
    {
        m_clStyleObj->bEcritPropriete(dwIdentifiantStyle(nPartie, nAttribut), clValeur, m_clElement);
    }
    void Style(int nPartie, int nAttribut, int nValeur)
    {
        // The attribute decides the form in which the number is stored, hence the conversion.
        // Calls with a bool or a COLORREF land here too, because a built-in conversion to int
        // ranks before one to CAny.
        Style(nPartie, nAttribut, clConvertitValeurStyle(nAttribut, CAny(nValeur)));
    }
    // A caption lies in the outer frame.
    static int nPartieCadre(int nPartie) { return nPartie == PARTIE_LIBELLE ? PARTIE_CADREEXTERNE : nPartie; }
    void Cadre(int nPartie, int nType) { Style(nPartieCadre(nPartie), ATTRIBUT_TYPECADRE, nType); }
    // Unlike the overload for frame types, this one doesn't move a caption to the outer frame:
    // callers name the frame part themselves.
    void Cadre(int nPartie, const stDECOR9IMAGE& st) { Style(nPartie, ATTRIBUT_DECOR9IMAGE, clValeurRecord(st)); }
    void Fond(int nPartie, int cl) { Style(nPartieCadre(nPartie), ATTRIBUT_COULEURFOND, cl); }
    void Bord(int nPartie, int cl) { Style(nPartieCadre(nPartie), ATTRIBUT_COULEUR, cl); }
    // White gets a dark background, unless a picture lies there; a dark text doesn't come onto one.
    void Texte(int nPartie, int cl)
    {
        // The choice rests on the background as it is now, so a patch that changes both must call
        // Fond before Texte, as EtatRT does. With a picture behind the part, neither test applies
        // and the colour is written as given.
        const bool bUni = !bAvecImage(nPartie), bFondPale = bPale(clFond(nPartie));
        // Black on a plain dark background stops here and the former text colour stays. White and
        // other pale colours go on.
        if (bUni && !bFondPale && cl != BLANC && !bPale(static_cast<COLORREF>(cl))) return;
        Style(nPartie, ATTRIBUT_COULEURTEXTE, cl);
        // Exact white alone changes the background. The RGB(249, 249, 249) of a pressed iOS 7
        // button doesn't, however pale the button is.
        if (bUni && bFondPale && cl == BLANC) AssombritFond(nPartie);
    }
    void Gras(int nPartie, bool bGras) { Style(nPartie, ATTRIBUT_GRAS, bGras); }
    void Aligne(int nPartie, int nVertical, int nHorizontal)
    {
        Style(nPartie, ATTRIBUT_ALIGNEMENTV, nVertical);
        Style(nPartie, ATTRIBUT_ALIGNEMENTH, nHorizontal);
    }
    // The rows at rest and the chosen one. The alignment is no look of theirs that a user sets: their texts keep it.
    void AligneLignes(int nVertical, int nHorizontal)
    {
        // Written straight to the text style of each part and not through the style object, unlike
        // Aligne.
        for (const int nPartie : {PARTIE_ELEMENT, PARTIE_SELECTION})
            clTexteStyle(*m_clElement.pGetObjetChamp(), nPartie)->FixeAlignement(nVertical, nHorizontal);
    }
    void Police(int nPartie, int nPoints)
    {
        constexpr int POINTS_POUCE = 72, PIXELS_POUCE = 96;
        // Font sizes are stored as negative pixel heights at 96 dots per inch, and MulDiv rounds
        // to the nearest: 9 points give -12, 5 points give -7 (from 6.67) and 4 points give -5
        // (from 5.33). Code that needs the height must take the absolute value.
        Style(nPartie, ATTRIBUT_TAILLEPOLICE, -MulDiv(PIXELS_POUCE, nPoints, POINTS_POUCE));
    }
    COLORREF clFond(int nPartie) const
    {
        return nResoutCouleur(clLitCouleurStyle(*m_clElement.pGetObjetChamp(), {nPartie, ATTRIBUT_COULEURFOND}));
    }
    bool bAvecImage(int nPartie) const
    {
        // A background picture of the element counts for each of its parts, a frame picture just
        // for the part asked about. One background picture therefore switches off the contrast
        // rules of Texte for the whole control.
        const CXYString sCadre = clLitStyle(*m_clElement.pGetObjetChamp(), {nPartie, ATTRIBUT_IMAGECADRE}).sVersTexte();
        return sCadre.nGetLongueur() || m_clElement.sLitProp(PROP_IMAGEFOND).nGetLongueur();
    }
    // A button without one keeps its caption.
    void MontreImageSeule()
    {
        if (m_clElement.sLitProp(PROP_IMAGE).nGetLongueur() || bAvecImage(PARTIE_CADREEXTERNE))
            Style(PARTIE_DIVERS, ATTRIBUT_LIBELLEAFFICHE, 0);
    }
    // Rows are as high as their looks say; those of tables and loopers have a property for it.
    void HauteurLigne(int nHauteur)
    {
        // Zero stands for "no such property", and the height then goes to the style of the rows.
        if (const int nId = nProprieteHauteurLigne())
            Prop(nId, nHauteur);
        else
            Style(PARTIE_ELEMENT, ATTRIBUT_HAUTEURLIGNE, nHauteur);
    }
    void HauteurLigneMin(int nHauteur)
    {
        const int nId = nProprieteHauteurLigne();
        // Reads from the same place that HauteurLigne writes to, or the comparison would be with a
        // height that isn't in use. With a minimum of 20, rows of 18 become 20 and rows of 30 stay
        // at 30.
        const int n = nId ? m_clElement.nLitProp(nId) : clStyle(PARTIE_ELEMENT, ATTRIBUT_HAUTEURLIGNE).nVersEntier();
        HauteurLigne(std::max(n, nHauteur));
    }

    // A button at rest, hovered, pressed and with the focus.
    void TextesBouton(int clRepos, int clSurvol, int clEnfonce, int clFocus)
    {
        // The order must be that of PARTIES_BOUTON, as the two are matched by index. Each state
        // goes through Texte on its own, so one state can keep its old colour while the others
        // change.
        const int tab[] = {clRepos, clSurvol, clEnfonce, clFocus};
        for (std::size_t i = 0; i < std::size(tab); ++i) Texte(PARTIES_BOUTON[i], tab[i]);
    }
    void TextesBouton(int cl) { TextesBouton(cl, cl, cl, cl); }
    void GrasBouton(bool bGras)
    {
        // Sets the weight for all states, so that the caption doesn't change its width when the
        // button is hovered or pressed.
        for (const int nPartie : PARTIES_BOUTON) Gras(nPartie, bGras);
    }
    void PoliceBouton(int nPoints)
    {
        for (const int nPartie : PARTIES_BOUTON) Police(nPartie, nPoints);
    }

private:
    int nProprieteHauteurLigne() const
    {
        const int nType = m_clElement.nGetTypeElement();
        // Must return 0 for the other types: HauteurLigne and HauteurLigneMin take that as the
        // sign to use the style attribute.
        return nType == TYPE_TABLE ? PROP_ATTHAUTEURLIGNESANSMARGE : nType == TYPE_ZONEREPETEE ? PROP_HAUTEURLIGNE : 0;
    }

    // Of the template's own accent.
    void AssombritFond(int nPartie)
    {
        // Limits the loop, since a step may leave the colour pale. An accent that is dark already
        // is used unchanged, and one that is still pale after eight steps is used as it then is.
        constexpr int TEINTES = 8;
        COLORREF cl = m_tabPalette[MARQUEUR_ACCENT];
        for (int i = 0; i < TEINTES && bPale(cl); ++i) cl = nCouleurPlusFoncee(cl);
        Fond(nPartie, static_cast<int>(cl));
        const int nCadre = nLitStyle(*m_clElement.pGetObjetChamp(), {nPartie, ATTRIBUT_TYPECADRE});
        // Parts that have a frame, and controls other than buttons, need no more than the
        // background.
        if (nCadre != TYPECADRE_AUCUN || !m_clElement.pCastCEChampBouton()) return;
        Cadre(nPartie, TYPECADRE_ARRONDI); // a button, which had only its text
        Bord(nPartie, static_cast<int>(cl));
    }

    void Applique(const stPLATEFORMEGABARIT* pstDepuis, ePatch ePour)
    {
        // Goes from the specific system to the general one, and the first match ends the search. A
        // patch in a refining system thus replaces the one below it completely, unless it calls
        // Base itself.
        for (const stPLATEFORMEGABARIT* pst = pstDepuis; pst; pst = pst->pstBase)
            for (const stPATCH& st : pst->tabPatches) {
                if (std::ranges::find(st.tabPour, ePour) == st.tabPour.end()) continue;
                // Patches nest through Base and Patch, so the current system and kind are put back
                // after each call. Material's looper calls Base, which runs Android's patch;
                // without the restore, a later Base in the outer patch would start from the wrong
                // system.
                const auto pstAvant = std::exchange(m_pstCourante, pst);
                const auto eAvant = std::exchange(m_eCourant, ePour);
                st.pfn(*this);
                m_pstCourante = pstAvant;
                m_eCourant = eAvant;
                return;
            }
        // Reached when no system in the chain has the kind. The relay starts over from the chosen
        // system and can take several steps: on plain Android, BOUTONOKSANSLIB leads to BOUTONOK
        // and then to BOUTON20X24, which gives 20 by 24. RELAIS must therefore hold no cycle. A
        // kind without a relay is left as it is.
        const auto it = std::ranges::find(RELAIS, ePour, &std::pair<ePatch, ePatch>::first);
        if (it != std::end(RELAIS)) Patch(it->second);
    }

    const stPLATEFORMEGABARIT& m_stPlateforme;
    const CGabaritChamp& m_stStyle;
    CEBase& m_clElement;
    const CPALETTEGENERATION& m_tabPalette;
    CTReference<CEStyleObjBase> m_clStyleObj;
    // Set just while a patch runs; Base depends on it and on the kind below.
    const stPLATEFORMEGABARIT* m_pstCourante = nullptr;
    ePatch m_eCourant = ePatch::AUCUN;
};

// ---- Android --------------------------------------------------------------------------------------------------------

void BoutonAndroid(CChampPatche& cl, int nLargeur, int nHauteur)
{
    // The size comes from the patch and replaces that of the template, so a caller that wants
    // another one must set it afterwards.
    cl.Taille(nLargeur, nHauteur);
    cl.Etirement9Images(stDecor({10, 6, 10, 9}, 1));
    cl.Etapes(1);
}

void CadreSaisie(CChampPatche& cl, const stDECOR9IMAGE& st, int nEtats)
{
    // The margins and the number of states describe the same picture, so they are changed
    // together.
    cl.Cadre(PARTIE_CADREINTERNE, st);
    cl.Style(PARTIE_CADREINTERNE, ATTRIBUT_NBETATSIMAGE, nEtats);
}

void SaisieAndroid(CChampPatche& cl, int nHauteur)
{
    constexpr int ETATS = 5;
    // The width stays that of the template; the system sets just the height.
    cl.Taille(cl.TailleStyle().cx, nHauteur);
    CadreSaisie(cl, stDecor({10, 10, 10, 10}, 1, 1), ETATS);
    cl.Fond(PARTIE_CADREINTERNE, SANSCOULEUR);
}

void ComboAndroid(CChampPatche& cl, int nHauteur)
{
    constexpr int ETATS = 5, HAUTEURLIGNE = 24;
    cl.Taille(cl.TailleStyle().cx, nHauteur);
    // A minimum, so that a template with taller rows keeps them.
    cl.HauteurLigneMin(HAUTEURLIGNE);
    // The wide right margin of 46 keeps that strip of the picture out of the horizontal
    // stretching.
    CadreSaisie(cl, stDecor({8, 8, 46, 8}, 1), ETATS);
    cl.Prop(PROP_CADRAGEV, CADRAGE_CENTRE);
    cl.Fond(PARTIE_CADREINTERNE, SANSCOULEUR);
}

void ListeAndroid(CChampPatche& cl)
{
    constexpr int LARGEUR = 260, HAUTEURLIGNE = 20;
    // The opposite of the entry fields: here the width is fixed and the height is the template's.
    cl.Taille(LARGEUR, cl.TailleStyle().cy);
    cl.HauteurLigneMin(HAUTEURLIGNE);
    cl.AligneLignes(1, 0);
}

void SaisieMultiligneAndroid(CChampPatche& cl)
{
    constexpr int LIGNES = 3, INTERLIGNE = 2;
    // The stored size is negative, as Police writes it. A size of -12 gives (12 + 2) * 3 = 42 for
    // three lines; a size of 0 would give 6.
    const int nPolice = std::abs(cl.clStyle(PARTIE_TEXTESAISIE, ATTRIBUT_TAILLEPOLICE).nVersEntier());
    SaisieAndroid(cl, (nPolice + INTERLIGNE) * LIGNES);
}

// Options of check boxes and radio buttons lie one below the other.
void OptionsAndroid(CChampPatche& cl)
{
    constexpr int LARGEUR = 48, HAUTEUR = 38;
    int nOptions = 0;
    for (int i = 0; i < cl.Element().nGetNbEnfants(); ++i) {
        CEBase& clOption = *cl.Element().pGetEnfantBase(i);
        // Other children keep their size and don't count towards the height of the whole.
        if (const int n = clOption.nGetTypeElement(); n != TYPE_OPTIONINTERRUPTEUR && n != TYPE_OPTIONSELECTEUR)
            continue;
        clOption.ModifieTaille({LARGEUR, HAUTEUR}, false);
        ++nOptions;
    }
    // Three options give 114. A control without options still gets the height of one, so that it
    // doesn't shrink to nothing.
    cl.Taille(LARGEUR, HAUTEUR * std::max(nOptions, 1));
}

void JaugeAndroid(CChampPatche& cl)
{
    // A gauge has two pictures with separate properties; both need the mode and the margins, or
    // one would stretch differently from the other.
    for (const int nId : {PROP_ATTMODE9IMAGES_IMAGE, PROP_ATTMODE9IMAGES}) cl.Prop(nId, 1);
    for (const int nId : {PROP_ATTOPTION9IMAGES_IMAGE, PROP_ATTOPTION9IMAGES}) cl.Decor(nId, stDecor({4, 4, 4, 4}, 1));
    cl.Cadre(PARTIE_CADREINTERNE, TYPECADRE_AUCUN);
}

// The lambdas capture nothing, which lets them convert to PFNPATCH and keeps the table constant.
// All that a patch knows about its control must come through its argument.
constexpr stPATCH ANDROID[] = {
    {{ePatch::BOUTON80X24, ePatch::BOUTON42X47, ePatch::BOUTON60X32, ePatch::BOUTON80X20, ePatch::BOUTON42X49},
     [](CChampPatche& cl) { BoutonAndroid(cl, 48, 24); }},
    {{ePatch::BOUTON20X24, ePatch::BOUTONMENU, ePatch::BOUTONMENU2, ePatch::BOUTONMENU3},
     [](CChampPatche& cl) { BoutonAndroid(cl, 20, 24); }},
    {{ePatch::BOUTON38X38}, [](CChampPatche& cl) { BoutonAndroid(cl, 38, 38); }},
    {{ePatch::SAISIEGROUPE1},
     [](CChampPatche& cl) {
         cl.Aligne(PARTIE_LIBELLE, 1, 0);
         SaisieAndroid(cl, 22);
     }},
    {{ePatch::SAISIEGROUPE2}, [](CChampPatche& cl) { SaisieAndroid(cl, 38); }},
    {{ePatch::COMBOGROUPE1},
     [](CChampPatche& cl) {
         cl.Aligne(PARTIE_LIBELLE, 1, 0);
         ComboAndroid(cl, 24);
     }},
    {{ePatch::COMBOGROUPE2}, [](CChampPatche& cl) { ComboAndroid(cl, 40); }},
    {{ePatch::SAISIEMULTILIGNE}, SaisieMultiligneAndroid},
    {{ePatch::LISTE}, ListeAndroid},
    {{ePatch::INTERRUPTEURSELECTEUR}, OptionsAndroid},
    {{ePatch::ZONEREPETEE},
     [](CChampPatche& cl) {
         // Shares the list's width of 260 and its minimum row height of 20. HauteurLigneMin writes
         // that to the property of the looper where the element is one.
         ListeAndroid(cl);
         for (const int n : {ATTRIBUT_TYPESEPARATEURV, ATTRIBUT_TYPESEPARATEURH}) cl.Style(PARTIE_DIVERS, n, 1);
         cl.Fond(PARTIE_LIGNEPAIRE, BLANC);
     }},
    {{ePatch::JAUGE}, JaugeAndroid},
};

constexpr stPATCH ANDROIDHOLO[] = {
    {{ePatch::BOUTON80X24, ePatch::BOUTON42X47, ePatch::BOUTON60X32, ePatch::BOUTON80X20, ePatch::BOUTON42X49},
     [](CChampPatche& cl) {
         // Must come first, as Android's patch sets a size of its own: the 48 by 24 from there
         // becomes 56 by 24 here.
         cl.Base();
         cl.Taille(56, 24);
     }},
    {{ePatch::BOUTONANNULER, ePatch::BOUTONSUPPRIMER, ePatch::BOUTONOK},
     [](CChampPatche& cl) {
         // The SANSLIB kinds below have a row of their own for the sake of their width: through
         // RELAIS they would come to this patch and be 56 wide instead of 20.
         cl.Patch(ePatch::BOUTON20X24);
         cl.Taille(56, 24);
     }},
    {{ePatch::BOUTONANNULERSANSLIB, ePatch::BOUTONSUPPRIMERSANSLIB, ePatch::BOUTONOKSANSLIB},
     [](CChampPatche& cl) { cl.Patch(ePatch::BOUTON20X24); }},
    {{ePatch::SAISIEGROUPE1, ePatch::SAISIEGROUPE2},
     [](CChampPatche& cl) {
         // Android's patch gives the size and the frame with five states; the next line replaces
         // the picture's margins and lowers the count to three.
         cl.Base();
         CadreSaisie(cl, stDecor({8, 8, 8, 8}, 1, 1), 3);
     }},
    {{ePatch::COMBOGROUPE1, ePatch::COMBOGROUPE2},
     [](CChampPatche& cl) {
         cl.Base();
         CadreSaisie(cl, stDecor({8, 1, 46, 36}), 5);
     }},
    {{ePatch::JAUGE},
     [](CChampPatche& cl) {
         // Brings the margins of 4 and the missing frame from Android, to which the next step
         // adds.
         cl.Base();
         // The track loses its colour only where it has a picture: else it would vanish.
         if (cl.bAvecImage(PARTIE_CADREINTERNE)) cl.Fond(PARTIE_CADREINTERNE, SANSCOULEUR);
     }},
};

// ---- Material -------------------------------------------------------------------------------------------------------

constexpr int GRISSEPARATEUR = RGB(230, 230, 230), GRISFONCE = RGB(51, 51, 51), GRISNOTE = RGB(153, 153, 153);

// The shadow below the button is part of its picture: the caption stands higher.
void BoutonImageMaterial(CChampPatche& cl)
{
    constexpr int REMONTEE = 4;
    cl.Etapes(1);
    // The bottom margin is twice the others, which keeps the shadow out of the stretching.
    cl.Etirement9Images(stDecor({10, 10, 10, 20}));
    IApparence& clLooks = *cl.Element().pGetObjetChamp();
    // The attribute must be read before it is written below. A button that already has free
    // positions keeps them as the starting point.
    if (!nLitStyle(clLooks, {PARTIE_DIVERS, ATTRIBUT_AVECPOSITIONSLIBRES}))
        InitialisePositionsLibres(*cl.Element().pGetObjetAssocie());
    cl.Style(PARTIE_DIVERS, ATTRIBUT_AVECPOSITIONSLIBRES, 1);
    stPairePositionLibre st = stLitPositionsLibres(clLooks, PARTIE_LIBELLE);
    // Works out the caption's position for the element's present size, so any change of size has
    // to come before this.
    st.stLibelle = st.stLibelle.stPour(cl.Element().GetTaille());
    // The shift is relative to the position just read: a y of 10 becomes 6. The patch is meant to
    // run once for a control, as another run would start from the raised position.
    st.stLibelle.y -= REMONTEE;
    // All states get the position read from the button at rest, so the caption doesn't jump when
    // it is hovered or pressed.
    for (const int nPartie : PARTIES_BOUTON) EcritPositionsLibres(clLooks, nPartie, st);
}

void TableMaterial(CChampPatche& cl)
{
    // Neither Material nor Holo has a patch for lists, so this runs ListeAndroid, with its width
    // and its minimum row height. The table's own looks come after it.
    cl.Patch(ePatch::LISTE);
    // On a plain pale heading this also darkens the background, by way of Texte.
    cl.Texte(PARTIE_TITRECOLONNE, BLANC);
    for (const int nPartie : {PARTIE_LIGNEPAIRE, PARTIE_LIGNEIMPAIRE}) {
        cl.Bord(nPartie, GRISFONCE); // of rows: their text
        cl.Fond(nPartie, BLANC);
    }
    cl.Cadre(PARTIE_CADREINTERNE, TYPECADRE_AUCUN);
    cl.Fond(PARTIE_CADREINTERNE, SANSCOULEUR);
    cl.Style(PARTIE_DIVERS, ATTRIBUT_TYPESEPARATEURV, 1);
    cl.Style(PARTIE_DIVERS, ATTRIBUT_COULEURSEPARATEURV, GRISSEPARATEUR);
    cl.Style(PARTIE_DIVERS, ATTRIBUT_TYPESEPARATEURH, 1);
    cl.Fond(PARTIE_RUPTURE, SANSCOULEUR);
}

// The first row doesn't call Base, so these buttons get none of Android's sizes or margins and
// keep the template's. Kinds such as BOUTONFIXE reach it through RELAIS.
constexpr stPATCH ANDROIDMATERIAL[] = {
    {{ePatch::BOUTON80X24, ePatch::BOUTON20X24, ePatch::BOUTON42X47, ePatch::BOUTON60X32, ePatch::BOUTON80X20,
      ePatch::BOUTONAUTRE, ePatch::BOUTONOK, ePatch::BOUTONOKSANSLIB},
     [](CChampPatche& cl) { cl.Etapes(1); }},
    {{ePatch::BOUTON38X38, ePatch::BOUTON42X49, ePatch::BOUTONMENU3, ePatch::BOUTONSUPPRIMERSANSLIB,
      ePatch::BOUTONMEDIADROITE, ePatch::BOUTONMEDIAGAUCHE},
     BoutonImageMaterial},
    {{ePatch::BOUTONMENU, ePatch::BOUTONMENU2, ePatch::BOUTONSUPPRIMER},
     [](CChampPatche& cl) {
         // The white captions come on top of the raised ones: on a plain pale button, Texte also
         // puts a darkened accent behind them.
         BoutonImageMaterial(cl);
         cl.TextesBouton(BLANC);
     }},
    {{ePatch::BOUTONAPPRETOUR},
     [](CChampPatche& cl) {
         cl.Etapes(1);
         cl.Etirement9Images(stDecor({80, 8, 70, 8}));
     }},
    {{ePatch::BOUTONAPPMENU},
     [](CChampPatche& cl) {
         cl.Etapes(1);
         cl.TextesBouton(BLANC);
     }},
    {{ePatch::BOUTONANNULER, ePatch::BOUTONANNULERSANSLIB},
     [](CChampPatche& cl) {
         cl.Etapes(1);
         cl.Etirement9Images(stDecor({8, 8, 8, 8}));
     }},
    {{ePatch::BOUTONMEDIACENTRE},
     [](CChampPatche& cl) {
         cl.Etapes(1);
         cl.Prop(PROP_IMAGEFOND_ETAT, 2);
         cl.Prop(PROP_ATTMODEETIREMENTIMAGE, ETIREMENT_AUCUN);
     }},
    {{ePatch::ZONEREPETEE},
     [](CChampPatche& cl) {
         // Android's patch colours the even rows white, which is taken back below, so the order
         // matters.
         cl.Base();
         cl.Cadre(PARTIE_CADREEXTERNE, TYPECADRE_AUCUN);
         cl.Fond(PARTIE_LIGNEPAIRE, SANSCOULEUR);
         cl.Style(PARTIE_DIVERS, ATTRIBUT_TYPESEPARATEURH, 1);
         cl.Style(PARTIE_DIVERS, ATTRIBUT_COULEURSEPARATEURH, GRISSEPARATEUR);
     }},
    {{ePatch::ONGLET},
     [](CChampPatche& cl) {
         for (const int nPartie : {PARTIE_VOLETACTIF, PARTIE_VOLETINACTIF}) cl.Texte(nPartie, BLANC);
     }},
    {{ePatch::LIBELLE14}, [](CChampPatche& cl) { cl.Police(PARTIE_LIBELLE, 9); }},
    {{ePatch::LIBELLESOUSTITRE, ePatch::LIBELLENOTE},
     [](CChampPatche& cl) {
         cl.Police(PARTIE_LIBELLE, 5);
         cl.Texte(PARTIE_LIBELLE, GRISNOTE);
     }},
    {{ePatch::LIBELLEFONDHAUT, ePatch::LIBELLEFONDBAS},
     [](CChampPatche& cl) {
         cl.Patch(ePatch::LIBELLE8);
         cl.Texte(PARTIE_LIBELLE, BLANC);
     }},
    {{ePatch::LIBELLEMEDIA},
     [](CChampPatche& cl) {
         cl.Patch(ePatch::LIBELLE8);
         cl.Prop(PROP_CADRAGEV, 1);
     }},
    {{ePatch::CALENDRIERNEGATIF}, [](CChampPatche& cl) { cl.Texte(PARTIE_BOUTON, cl.clChoisie(MARQUEUR_TEXTELIEN)); }},
    {{ePatch::CALENDRIER},
     [](CChampPatche& cl) {
         // Takes the colour of the buttons from the other calendar and adds the white names of the
         // days.
         cl.Patch(ePatch::CALENDRIERNEGATIF);
         cl.Texte(PARTIE_JOURSSEMAINE, BLANC);
     }},
    {{ePatch::ZONEMULTILIGNE},
     [](CChampPatche& cl) {
         cl.Cadre(PARTIE_CADREINTERNE, TYPECADRE_LIGNES);
         cl.Style(PARTIE_BANDEAU, ATTRIBUT_AVECDEGRADE, 0);
         cl.Fond(PARTIE_BANDEAU, cl.clChoisie(MARQUEUR_FONDSELECTION));
     }},
    {{ePatch::TABLE}, TableMaterial},
    {{ePatch::SAISIESIMPLE, ePatch::SAISIESANSLIBELLE},
     [](CChampPatche& cl) {
         // On Material this passes through Holo, which calls Android: the height becomes 22 with
         // margins of 10, then Holo puts in margins of 8 and three states. Just the indent is
         // added here. The relay alone would leave it as the template has it.
         cl.Patch(ePatch::SAISIEGROUPE1);
         cl.Prop(PROP_RETRAITGAUCHE, 0);
     }},
    {{ePatch::SAISIEINTERNE},
     [](CChampPatche& cl) {
         cl.Patch(ePatch::SAISIEGROUPE2);
         cl.Prop(PROP_RETRAITGAUCHE, 0);
     }},
    {{ePatch::POTAR}, [](CChampPatche& cl) { cl.Prop(PROP_ATTCHAMPNATIF, 0); }},
};

// The Material design for computers.
constexpr stPATCH MATERIALBUREAU[] = {
    {{ePatch::BOUTON80X24, ePatch::BOUTON60X32, ePatch::BOUTONANNULER, ePatch::BOUTONOK, ePatch::BOUTONOKSANSLIB},
     [](CChampPatche& cl) { cl.Prop(PROP_ATTMODEETIREMENTIMAGE, ETIREMENT_9IMAGES); }},
    {{ePatch::BOUTON42X49, ePatch::BOUTONFIXE, ePatch::BOUTONMEDIADROITE, ePatch::BOUTONMEDIAGAUCHE},
     [](CChampPatche& cl) {
         cl.Etirement9Images(stDecor({5, 5, 5, 5}));
     }},
    {{ePatch::BOUTONMENU, ePatch::BOUTONMENU2, ePatch::BOUTONMENU3},
     [](CChampPatche& cl) {
         // Changes the margins alone; the stretching mode stays as the control has it.
         cl.Decor(PROP_ATTOPTION9IMAGES, stDecor({8, 8, 8, 15}));
     }},
    {{ePatch::BOUTONSYSTEME, ePatch::BOUTONMCU},
     [](CChampPatche& cl) {
         cl.Etirement9Images(stDecor({20, 20, 20, 20}));
         cl.Etapes(12);
     }},
    {{ePatch::BOUTONSIMPLE},
     [](CChampPatche& cl) {
         // Concerns the button at rest; the other states keep their text colours.
         cl.Texte(PARTIE_LIBELLE, BLANC);
         cl.Prop(PROP_ATTMODEETIREMENTIMAGE, ETIREMENT_9IMAGES);
     }},
    {{ePatch::BOUTONMEDIACENTRE}, [](CChampPatche& cl) { cl.MontreImageSeule(); }},
    {{ePatch::COMBOGROUPE1, ePatch::COMBOGROUPE2},
     [](CChampPatche& cl) {
         cl.Cadre(PARTIE_CADREINTERNE, stDecor({6, 6, 6, 6}));
         cl.Style(PARTIE_BOUTON, ATTRIBUT_COULEURFLECHE, GRISFONCE);
     }},
    {{ePatch::RUBAN}, [](CChampPatche& cl) { cl.Texte(PARTIE_VOLETACTIF, cl.clChoisie(MARQUEUR_TEXTENORMAL)); }},
    {{ePatch::LIBELLEFONDHAUT, ePatch::LIBELLEFONDBAS},
     [](CChampPatche& cl) {
         // Without a picture the colour stays, or the caption would lose its background.
         if (cl.bAvecImage(PARTIE_CADREEXTERNE)) cl.Fond(PARTIE_CADREEXTERNE, SANSCOULEUR);
         cl.Cadre(PARTIE_CADREEXTERNE, stDecor({10, 10, 10, 20}));
     }},
    {{ePatch::LIBELLELIEN}, [](CChampPatche& cl) { cl.Texte(PARTIE_LIBELLE, cl.clChoisie(MARQUEUR_TEXTELIEN)); }},
    {{ePatch::LIBELLEINTERNEDEGRADE}, [](CChampPatche& cl) { cl.Cadre(PARTIE_CADREEXTERNE, TYPECADRE_AUCUN); }},
    {{ePatch::LIBELLEFONDCOULEURSOMBRE},
     [](CChampPatche& cl) { cl.Texte(PARTIE_LIBELLE, cl.clChoisie(MARQUEUR_TEXTENORMAL)); }},
};

// ---- iOS ------------------------------------------------------------------------------------------------------------

// The picture stands in the button's background.
void BoutonIOS(CChampPatche& cl)
{
    cl.Etapes(1);
    if (cl.Element().sLitProp(PROP_IMAGE).nGetLongueur()) cl.Element().bEcritProp(PROP_IMAGE, u"");
    cl.Texte(PARTIE_BOUTONENFONCE, BLANC);
}

void BoutonTexteIOS(CChampPatche& cl, int nPoints, bool bGras, bool bBlanc)
{
    // Runs before the colours, because it makes the pressed caption white and TextesBouton may set
    // that state again.
    BoutonIOS(cl);
    cl.PoliceBouton(nPoints);
    // False leaves the weight as the template has it; it doesn't remove bold, as GrasBouton(false)
    // does in the iOS 7 table.
    if (bGras) cl.GrasBouton(true);
    if (bBlanc) cl.TextesBouton(BLANC);
}

constexpr stPATCH IOS[] = {
    {{ePatch::BOUTON80X24}, [](CChampPatche& cl) { BoutonTexteIOS(cl, 6, true, false); }},
    {{ePatch::BOUTON20X24}, [](CChampPatche& cl) { BoutonTexteIOS(cl, 5, false, true); }},
    {{ePatch::BOUTON42X47, ePatch::BOUTON60X32, ePatch::BOUTON38X38, ePatch::BOUTON80X20, ePatch::BOUTON42X49},
     BoutonIOS},
    {{ePatch::BOUTONMENU}, [](CChampPatche& cl) { BoutonTexteIOS(cl, 8, true, false); }},
    {{ePatch::BOUTONMENU2, ePatch::BOUTONMENU3}, [](CChampPatche& cl) { BoutonTexteIOS(cl, 8, true, true); }},
    {{ePatch::SAISIEGROUPE1, ePatch::SAISIEGROUPE2, ePatch::SAISIEMULTILIGNE},
     [](CChampPatche& cl) {
         cl.Gras(PARTIE_LIBELLE, true);
         cl.Police(PARTIE_TEXTESAISIE, 5);
     }},
    {{ePatch::COMBOGROUPE1},
     [](CChampPatche& cl) {
         cl.Fond(PARTIE_CADREINTERNE, SANSCOULEUR);
         cl.Aligne(PARTIE_LIBELLE, 1, 0);
     }},
    {{ePatch::COMBOGROUPE2}, [](CChampPatche& cl) { cl.Fond(PARTIE_CADREINTERNE, SANSCOULEUR); }},
    {{ePatch::ONGLET},
     [](CChampPatche& cl) {
         cl.Texte(PARTIE_VOLETACTIF, BLANC);
         cl.Texte(PARTIE_VOLETINACTIF, NOIR);
     }},
    {{ePatch::LIBELLEESTAMPE, ePatch::LIBELLEGRIS}, [](CChampPatche& cl) { cl.Police(PARTIE_LIBELLE, 5); }},
    {{ePatch::LIBELLETITREESTAMPE}, [](CChampPatche& cl) { cl.Police(PARTIE_LIBELLE, 7); }},
    {{ePatch::IMAGEOVERFLOW},
     [](CChampPatche& cl) {
         // Read, changed in one field and written back whole, so that the other display options of
         // the picture survive.
         stOPTIONAFFIMAGE st = stOptionAffImageDepuisAny(cl.Element().LitPropValeur(PROP_ATTOPTIONIMAGE));
         st.dwAffichage = 1;
         cl.Element().bEcritProp(PROP_ATTOPTIONIMAGE, clValeurRecord(st));
     }},
};

// ---- iOS 7 ----------------------------------------------------------------------------------------------------------

constexpr int BLEUIOS = RGB(0, 122, 255), BLEUIOSPALE = RGB(210, 228, 248), BLEUCALENDRIER = RGB(5, 140, 245);

void BoutonIOS7(CChampPatche& cl)
{
    cl.Etapes(1);
    // Sets two states and leaves the button at rest and with the focus as the template has them.
    cl.Texte(PARTIE_BOUTONENFONCE, RGB(249, 249, 249));
    cl.Texte(PARTIE_BOUTONSURVOL, RGB(50, 79, 133));
}

void JaugeIOS7(CChampPatche& cl)
{
    // Any type other than 0 leaves here with its margins unchanged.
    if (cl.Element().nLitProp(PROP_TYPEJAUGE)) return; // a circular one
    constexpr RECT DEBOUT{0, 4, 0, 4}, COUCHEE{4, 0, 4, 0};
    // The margins lie at the two ends of the bar: 4 at the top and bottom of an upright one, 4 at
    // the left and right of a lying one. Both pictures get the same ones.
    const stDECOR9IMAGE st = stDecor(cl.Element().nLitProp(PROP_VERTICAL) ? DEBOUT : COUCHEE);
    for (const int nId : {PROP_ATTOPTION9IMAGES_IMAGE, PROP_ATTOPTION9IMAGES}) cl.Decor(nId, st);
}

// On a dark background the calendar keeps its own.
void CalendrierIOS7(CChampPatche& cl, bool bNegatif)
{
    // Backgrounds set through this helper are left out for the negative calendar. Those set with
    // cl.Fond directly, such as the one of the selection, apply to both calendars.
    const auto Fond = [&](int nPartie, int clFond) {
        if (!bNegatif) cl.Fond(nPartie, clFond);
    };
    cl.Cadre(PARTIE_CADREEXTERNE, TYPECADRE_AUCUN);
    Fond(PARTIE_CADREEXTERNE, BLANC);
    cl.Bord(PARTIE_DEFAUT, RGB(235, 235, 235));
    cl.Cadre(PARTIE_DEFAUT, TYPECADRE_LIGNES);
    Fond(PARTIE_DEFAUT, BLANC);
    for (const int nPartie : {PARTIE_FERIE, PARTIE_HORSBORNES, PARTIE_HORSMOIS}) {
        // Judged against the background that the template gave these days, as it is removed just
        // after.
        cl.Texte(nPartie, RGB(194, 194, 194));
        cl.Fond(nPartie, SANSCOULEUR);
    }
    cl.Cadre(PARTIE_AUJOURDHUI, TYPECADRE_AUCUN);
    cl.Bord(PARTIE_AUJOURDHUI, SANSCOULEUR);
    // On a plain pale background, Texte first puts in the darkened accent. The normal calendar
    // then replaces it with the red of the next line, while the negative one keeps it.
    cl.Texte(PARTIE_AUJOURDHUI, BLANC);
    Fond(PARTIE_AUJOURDHUI, RGB(252, 63, 41));
    cl.Style(PARTIE_AUJOURDHUI, ATTRIBUT_SOULIGNE, 0);
    cl.Style(PARTIE_SELECTION, ATTRIBUT_AVECDEGRADE, 0);
    cl.Cadre(PARTIE_SELECTION, TYPECADRE_AUCUN);
    cl.Fond(PARTIE_SELECTION, RGB(43, 147, 255));
    cl.Texte(PARTIE_BOUTON, BLEUCALENDRIER);
    cl.Cadre(PARTIE_BOUTON, TYPECADRE_AUCUN);
    cl.Bord(PARTIE_BOUTON, SANSCOULEUR);
    cl.Cadre(PARTIE_JOURSSEMAINE, TYPECADRE_LIGNES);
    cl.Bord(PARTIE_JOURSSEMAINE, RGB(212, 212, 212));
    cl.Texte(PARTIE_MOIS, BLEUCALENDRIER);
    Fond(PARTIE_MOIS, BLANC);
    for (const int nPartie : {PARTIE_LIGNEIMPAIRE, PARTIE_LIGNEPAIRE, PARTIE_SAMEDI, PARTIE_DIMANCHE})
        cl.Fond(nPartie, SANSCOULEUR);
}

// Only the pictures that are a plain colour.
void ImageIOS7(CChampPatche& cl)
{
    constexpr DWORD AFFICHAGE = 1;
    constexpr int PIXELHAUTGAUCHE = 3;
    const bool bPremiere = cl.sNom().bEgalSouple(u"IMG_Couleur");
    // Images with other names are left untouched.
    if (!bPremiere && !cl.sNom().bEgalSouple(u"IMG_Couleur2")) return;
    cl.Fond(PARTIE_CADREEXTERNE, bPremiere ? RGB(21, 126, 251) : RGB(211, 211, 211));
    // The record is read first so that its other fields stay as they were.
    stOPTIONAFFIMAGE st = stOptionAffImageDepuisAny(cl.Element().LitPropValeur(PROP_ATTOPTIONIMAGE));
    st.dwAffichage = AFFICHAGE;
    st.nTransparence = PIXELHAUTGAUCHE;
    cl.Element().bEcritProp(PROP_ATTOPTIONIMAGE, clValeurRecord(st));
}

constexpr stPATCH IOS7[] = {
    {{ePatch::BOUTON80X24, ePatch::BOUTON20X24, ePatch::BOUTON42X47, ePatch::BOUTON60X32, ePatch::BOUTON38X38,
      ePatch::BOUTON80X20, ePatch::BOUTON42X49, ePatch::BOUTONAUTRE},
     BoutonIOS7},
    {{ePatch::BOUTONMENU},
     [](CChampPatche& cl) {
         cl.Etapes(1);
         // The arguments are rest, hover, pressed and focus: just the pressed state is white. On a
         // plain dark button Texte holds the black ones back.
         cl.TextesBouton(NOIR, NOIR, BLANC, NOIR);
         cl.GrasBouton(false);
     }},
    {{ePatch::BOUTONMENU2},
     [](CChampPatche& cl) {
         cl.Etapes(1);
         cl.TextesBouton(NOIR);
         cl.GrasBouton(false);
     }},
    {{ePatch::BOUTONMENU3},
     [](CChampPatche& cl) {
         cl.Etapes(1);
         // The reverse of BOUTONMENU: white captions that turn black while pressed.
         cl.TextesBouton(BLANC, BLANC, NOIR, BLANC);
         cl.GrasBouton(false);
     }},
    {{ePatch::BOUTONAPPRETOUR},
     [](CChampPatche& cl) {
         cl.Etapes(1);
         cl.TextesBouton(BLEUIOS, BLEUIOS, BLEUIOSPALE, BLEUIOS);
         cl.GrasBouton(false);
     }},
    {{ePatch::BOUTONFIXE},
     [](CChampPatche& cl) {
         cl.Etapes(1);
         cl.TextesBouton(BLEUIOS, BLEUIOS, BLEUIOSPALE, BLEUIOS);
     }},
    {{ePatch::BOUTONAPPMENU}, // an icon above a small caption
     [](CChampPatche& cl) {
         constexpr int GRIS = RGB(146, 146, 146);
         cl.Etapes(1);
         // The captions are coloured before the frames go, so a frame type set here by Texte could
         // not remain.
         cl.TextesBouton(GRIS, GRIS, RGB(21, 125, 251), GRIS);
         for (const int nPartie : PARTIES_BOUTON) cl.Aligne(nPartie, CADRAGE_BAS, CADRAGE_CENTRE);
         for (const int nPartie : PARTIES_BOUTON) cl.Cadre(nPartie, TYPECADRE_AUCUN);
         // Four points are 5 pixels, stored as -5.
         cl.PoliceBouton(4);
     }},
    {{ePatch::BOUTONANNULER, ePatch::BOUTONSUPPRIMER},
     [](CChampPatche& cl) {
         // The white below replaces both text colours from here, so what remains of it is the
         // number of animation steps.
         BoutonIOS7(cl);
         cl.TextesBouton(BLANC);
     }},
    {{ePatch::SAISIEGROUPE1, ePatch::SAISIEGROUPE2}, [](CChampPatche& cl) { cl.Gras(PARTIE_LIBELLE, false); }},
    {{ePatch::COMBOGROUPE1, ePatch::COMBOGROUPE2},
     [](CChampPatche& cl) {
         // Gives the margins alone, without a count of states, unlike the Android systems.
         cl.Cadre(PARTIE_CADREINTERNE, stDecor({14, 6, 13, 6}, 1));
     }},
    {{ePatch::ZONEREPETEE},
     [](CChampPatche& cl) {
         cl.Fond(PARTIE_CADREINTERNE, BLANC);
         cl.Fond(PARTIE_LIGNEIMPAIRE, BLANC);
         cl.Fond(PARTIE_LIGNEPAIRE, SANSCOULEUR);
     }},
    {{ePatch::JAUGE}, JaugeIOS7},
    {{ePatch::ZONEMULTILIGNE},
     [](CChampPatche& cl) {
         cl.Cadre(PARTIE_CADREINTERNE, TYPECADRE_SIMPLE);
         cl.Bord(PARTIE_CADREINTERNE, RGB(204, 204, 204));
         cl.Fond(PARTIE_CADREINTERNE, BLANC);
     }},
    {{ePatch::LIBELLETITREESTAMPE},
     [](CChampPatche& cl) {
         cl.Texte(PARTIE_LIBELLE, NOIR);
         cl.Police(PARTIE_LIBELLE, 6);
         cl.Gras(PARTIE_LIBELLE, true);
         cl.Style(PARTIE_LIBELLE, ATTRIBUT_TYPEOMBRE, 0);
         cl.Style(PARTIE_DIVERS, ATTRIBUT_NIVEAUFLOU, 0);
     }},
    {{ePatch::CALENDRIER}, [](CChampPatche& cl) { CalendrierIOS7(cl, false); }},
    {{ePatch::CALENDRIERNEGATIF}, [](CChampPatche& cl) { CalendrierIOS7(cl, true); }},
    {{ePatch::IMAGE}, ImageIOS7},
};

// ---- Windows Phone --------------------------------------------------------------------------------------------------

void BoutonPhone(CChampPatche& cl, int nLargeur, int nHauteur)
{
    // Sets the size for the whole family of buttons; the callers differ in nothing else.
    cl.Taille(nLargeur, nHauteur);
    cl.Etirement9Images(stDecor({16, 16, 18, 16}, 1, 1, 1));
    cl.Etapes(1);
    cl.Texte(PARTIE_BOUTONENFONCE, NOIR);
}

constexpr stPATCH WINDOWSPHONE[] = {
    {{ePatch::BOUTON80X24, ePatch::BOUTON80X20}, [](CChampPatche& cl) { BoutonPhone(cl, 65, 32); }},
    {{ePatch::BOUTON20X24, ePatch::BOUTON38X38, ePatch::BOUTONMENU, ePatch::BOUTONMENU2, ePatch::BOUTONMENU3},
     [](CChampPatche& cl) { BoutonPhone(cl, 32, 32); }},
    {{ePatch::BOUTON42X47, ePatch::BOUTON42X49}, [](CChampPatche& cl) { BoutonPhone(cl, 33, 33); }},
    {{ePatch::BOUTON60X32}, [](CChampPatche& cl) { BoutonPhone(cl, 65, 36); }},
    {{ePatch::LISTE}, [](CChampPatche& cl) { cl.HauteurLigne(24); }},
};

// ---- Windows RT -----------------------------------------------------------------------------------------------------

// Paler than the button itself.
COLORREF clSurvolRT(COLORREF cl)
{
    constexpr double SATURATION = -0.22, LUMINOSITE = 0.06;
    constexpr DWORD TEINTE = 0xFF;
    // Colours are resolved before each step, since a stored or computed one need not be a plain
    // RGB value.
    cl = nResoutCouleur(nModifieSaturation(nResoutCouleur(cl), SATURATION));
    const DWORD dw = nCouleurVersTSLCompacte(nResoutCouleur(nModifieLuminosite(cl, LUMINOSITE)));
    // The low byte of the packed value goes up by one and wraps round within its mask: 0x10
    // becomes 0x11 and 0xFF becomes 0x00, without a carry into the other bytes.
    return nTSLCompacteVersCouleur((dw & ~TEINTE) | ((dw + 1) & TEINTE));
}

void EtatRT(CChampPatche& cl, int nPartie, int clFond, int clTexte)
{
    // Must come before Texte, which judges the contrast by the background. The border takes the
    // same colour, so the frame doesn't stand out.
    cl.Fond(nPartie, clFond);
    cl.Bord(nPartie, clFond);
    cl.Texte(nPartie, clTexte);
}

void TextesNormauxRT(CChampPatche& cl) { cl.TextesBouton(cl.clChoisie(MARQUEUR_TEXTENORMAL)); }

void BoutonRT(CChampPatche& cl)
{
    cl.Etapes(1);
    // BOUTONMENU and BOUTONMENU2 set another mode after this call, so it has to stay ahead of
    // theirs.
    cl.Prop(PROP_ATTMODEETIREMENTIMAGE, ETIREMENT_AUCUN);
    if (cl.Element().sLitProp(PROP_IMAGE).nGetLongueur()) { // the caption below its picture
        for (const int nPartie : PARTIES_BOUTON) {
            cl.Cadre(nPartie, TYPECADRE_AUCUN);
            cl.Fond(nPartie, SANSCOULEUR);
            cl.Aligne(nPartie, CADRAGE_BAS, CADRAGE_CENTRE);
        }
        // Nothing below applies to a button with a picture: it has no background from which a
        // hover colour could be derived.
        return TextesNormauxRT(cl);
    }
    // Fixed for each template, whereas the hover look is derived from the button at rest.
    EtatRT(cl, PARTIE_BOUTONENFONCE, NOIR, BLANC);
    const COLORREF clFond = clLitCouleurStyle(*cl.Element().pGetObjetChamp(), {PARTIE_LIBELLE, ATTRIBUT_COULEURFOND});
    const int clTexte = nLitStyle(*cl.Element().pGetObjetChamp(), {PARTIE_LIBELLE, ATTRIBUT_COULEURTEXTE});
    // Two values stand for a missing colour, and neither can be made paler. The background is then
    // left alone and the hovered caption takes the colour of the one at rest.
    if (clFond != COULEUR_AUCUNE && clFond != COLORREF(-1))
        EtatRT(cl, PARTIE_BOUTONSURVOL, static_cast<int>(clSurvolRT(clFond)), clTexte);
    else
        cl.Texte(PARTIE_BOUTONSURVOL, clTexte);
}

void BoutonTailleRT(CChampPatche& cl)
{
    const bool bImage = cl.Element().sLitProp(PROP_IMAGE).nGetLongueur();
    // The picture decides the size, not the dimensions in the kind's name: 42 by 35 with one, 60
    // by 20 without.
    bImage ? cl.Taille(42, 35) : cl.Taille(60, 20);
    BoutonRT(cl);
}

constexpr stPATCH WINDOWSRT[] = {
    {{ePatch::BOUTON80X24, ePatch::BOUTON20X24, ePatch::BOUTON42X47, ePatch::BOUTON60X32, ePatch::BOUTON38X38,
      ePatch::BOUTON42X49, ePatch::BOUTONAUTRE},
     BoutonTailleRT},
    {{ePatch::BOUTON80X20, ePatch::BOUTONAPPMENU},
     [](CChampPatche& cl) {
         BoutonTailleRT(cl);
         // For a button without any picture, the pressed state is black by now, so Texte refuses a
         // dark normal colour there and the white caption stays.
         TextesNormauxRT(cl);
     }},
    {{ePatch::BOUTONMENU, ePatch::BOUTONMENU2},
     [](CChampPatche& cl) {
         BoutonRT(cl);
         // Has to follow BoutonRT, which switches the stretching off. The size stays that of the
         // template.
         cl.Prop(PROP_ATTMODEETIREMENTIMAGE, ETIREMENT_TOUT);
     }},
    {{ePatch::BOUTONMENU3},
     [](CChampPatche& cl) {
         for (const int nPartie : {PARTIE_LIBELLE, PARTIE_BOUTONFOCUS})
             EtatRT(cl, nPartie, RGB(204, 204, 204), RGB(33, 33, 33));
         EtatRT(cl, PARTIE_BOUTONENFONCE, NOIR, BLANC);
         EtatRT(cl, PARTIE_BOUTONSURVOL, RGB(216, 216, 216), RGB(57, 57, 57));
     }},
    {{ePatch::BOUTONAPPRETOUR},
     [](CChampPatche& cl) {
         BoutonTailleRT(cl);
         // Comes after the size and the alignment; a button without a picture keeps its caption
         // and so stays usable.
         cl.MontreImageSeule();
     }},
    {{ePatch::SAISIEGROUPE1, ePatch::SAISIEGROUPE2},
     [](CChampPatche& cl) { cl.Cadre(PARTIE_CADREINTERNE, TYPECADRE_SIMPLE); }},
    {{ePatch::COMBOGROUPE1, ePatch::COMBOGROUPE2},
     [](CChampPatche& cl) {
         cl.Cadre(PARTIE_CADREINTERNE, TYPECADRE_SIMPLE);
         // Starts from the template's own margins: the left and right ones are kept, just the top
         // and bottom change.
         auto st = stRecordValeur<stDECOR9IMAGE>(cl.clStyle(PARTIE_CADREINTERNE, ATTRIBUT_DECOR9IMAGE));
         st.rcMarges.top = 2;
         st.rcMarges.bottom = 18;
         cl.Cadre(PARTIE_CADREINTERNE, st);
         cl.Fond(PARTIE_CADREINTERNE, SANSCOULEUR);
     }},
    {{ePatch::ONGLET, ePatch::RUBAN},
     [](CChampPatche& cl) {
         cl.Texte(PARTIE_VOLETINACTIF, RGB(39, 120, 237));
         // On a plain dark tab Texte leaves this black out and the template's colour stays.
         cl.Texte(PARTIE_VOLETACTIF, NOIR);
     }},
    {{ePatch::CALENDRIER},
     [](CChampPatche& cl) {
         cl.Cadre(PARTIE_CADREEXTERNE, TYPECADRE_AUCUN);
         cl.Texte(PARTIE_DEFAUT, cl.clChoisie(MARQUEUR_TEXTENORMAL));
     }},
    {{ePatch::CALENDRIERNEGATIF}, [](CChampPatche& cl) { cl.Cadre(PARTIE_CADREEXTERNE, TYPECADRE_AUCUN); }},
    {{ePatch::SPIN},
     [](CChampPatche& cl) {
         cl.Cadre(PARTIE_CADREINTERNE, TYPECADRE_SIMPLE);
         cl.Bord(PARTIE_CADREINTERNE, NOIR);
     }},
};

// ---- All of them ----------------------------------------------------------------------------------------------------

const stPLATEFORMEGABARIT PLATEFORMES[8] = {
    {GENERATION_ANDROID, nullptr, ANDROID},
    {GENERATION_ANDROIDHOLO, &PLATEFORMES[0], ANDROIDHOLO},
    {GENERATION_ANDROIDMATERIAL, &PLATEFORMES[1], ANDROIDMATERIAL},
    {GENERATION_ANDROIDMATERIALBUREAU, nullptr, MATERIALBUREAU},
    {GENERATION_IOS, nullptr, IOS},
    {GENERATION_IOS7, nullptr, IOS7},
    {GENERATION_WINDOWSPHONE, nullptr, WINDOWSPHONE},
    {GENERATION_WINDOWSRT, nullptr, WINDOWSRT},
};

} // namespace

void CGenerationGabaritPlateforme::FixeModeGeneration(int nMode)
{
    const auto it = std::ranges::find(PLATEFORMES, nMode, &stPLATEFORMEGABARIT::nMode);
    // An unknown mode gives null, which turns bAppliquePatch into a call that changes nothing.
    // Otherwise the pointer leads into the static table, so there is nothing to free.
    m_pstPlateforme = it == std::end(PLATEFORMES) ? nullptr : it;
}

bool CGenerationGabaritPlateforme::bAppliquePatch(const CGabaritChamp& stStyle, CEBase& clElement) const
{
    // Without a system the kind isn't even looked up. AUCUN also stands for a control that no
    // patch concerns.
    const ePatch ePour = m_pstPlateforme ? nGetTypePatch(stStyle, clElement) : ePatch::AUCUN;
    if (ePour == ePatch::AUCUN) return false;
    CChampPatche(*m_pstPlateforme, stStyle, clElement, m_tabPalette).Patch(ePour);
    // Says that the control has a kind, not that something was changed: the system may have no
    // patch for it, even through RELAIS.
    return true;
}
