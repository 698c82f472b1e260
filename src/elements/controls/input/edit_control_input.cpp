// Edit controls by their input type: value type, sample, size of the content.

#include "base/text/text_helpers.h"
#include "editing/trackers/frame_tracker.h"
#include "elements/controls/input/drop_down_supports.h"
#include "elements/controls/input/edit_control_element.h"
#include "elements/properties/mask_catalogue.h"
#include "elements/properties/property_converters.h"
#include "modifications/common/stack_group.h"
#include "modifications/geometry/control_move_resize.h"
#include "modifications/properties/control_property_change.h"
#include "module/services/resource_strings.h"
#include "platform/live/interface/appearance.h"
#include "platform/live/interface/gateway.h"
#include "platform/live/interface/inner_zones.h"
#include "platform/live/interface/property_ids.h"
#include "platform/live/interface/settings.h"
#include "platform/live/interface/style_places.h"
#include "platform/live/interface/token_margins.h"
#include "platform/mfc/core.h"
#include "platform/mfc/gdi.h"
#include "platform/mfc/wnd.h"

#include <algorithm>

namespace {
// Loaded from the resources only when a text edit with tokens has no other sample.
constexpr int TEXTE_JETONS = 43468; // two sample tokens

// A sign that stands alone: once, and not doubled.
bool bSigneSeul(std::u16string_view s, char16_t cSigne)
{
    // Each occurrence is checked against both neighbours, and the first one without a twin settles
    // it. "-99" has a lone minus, "99%%" has no lone percent sign, and an empty text gives false.
    for (std::size_t i = s.find(cSigne); i != s.npos; i = s.find(cSigne, i + 1)) {
        const bool bAvant = i > 0 && s[i - 1] == cSigne, bApres = i + 1 < s.size() && s[i + 1] == cSigne;
        if (!bAvant && !bApres) return true;
    }
    return false;
}

bool bContient(const CXYString& sTexte, const char16_t* pszCherche) { return sTexte.nCherche(pszCherche) >= 0; }

// What the system's own edit window leaves on both sides of a text in the font of those looks.
int nGetMargesEdition(IApparence& clApparence)
{
    constexpr int PARTIE_TEXTE = 4;
    LOGFONTW stPolice;
    CTReference<ITexteStyle>::Adopte(clApparence.pGetTexte(PARTIE_TEXTE))->GetPolice(stPolice);
    // Declared before the window so that the font outlives it: locals are destroyed in reverse
    // order.
    CFont clPolice;
    clPolice.CreateFontIndirect(&stPolice);
    CWnd* pclParent = AfxGetMainWnd();
    CEdit clSaisie;
    // No main window, or a failed creation, counts as margins of 0, so the caller widens nothing.
    if (!pclParent || !clSaisie.Create(0, {0, 0, 1000, 1000}, pclParent, 0)) return 0;
    // The font comes before the reading, since the margins wanted are those that go with this
    // font.
    clSaisie.SetFont(static_cast<HFONT>(clPolice.m_hObject));
    const DWORD dwMarges = clSaisie.GetMargins();
    clSaisie.DestroyWindow();
    // The left margin is in the low word and the right one in the high word.
    return LOWORD(dwMarges) + HIWORD(dwMarges);
}
} // namespace

int nLitTypeSaisieObjet(IObjetVivant* pclVivant)
{
    // -1 stands for both a null object and a property that can't be read, so it can't be taken for
    // a real type.
    CAny clType;
    return pclVivant && pclVivant->bLitPropriete(PROP_TYPESAISIE, clType) ? clType.nVersEntier() : -1;
}

void EcritTypeSaisieObjet(IObjetVivant* pclVivant, int nType)
{
    if (pclVivant) pclVivant->bEcritPropriete(PROP_TYPESAISIE, CAny(nType));
}

// Turns the -1 of an object that can't be read into 0, so the code of this class never meets a
// negative type.
int CEChampSaisie::nGetTypeSaisie() const { return std::max(0, nLitTypeSaisieObjet(pGetChampVivant())); }

// ---- Type of the value ----------------------------------------------------------------------------------------------

void CEChampSaisie::MajTypeValeur()
{
    // Run only when there is a live object to receive the result. The int{} around the constants
    // gives each return the same type, which the deduced return type of a lambda requires.
    const auto nType = [this] {
        constexpr int PRECIS = 13; // numbers of high precision
        const int nTypeSaisie = nGetTypeSaisie();
        if (nTypeSaisie == SAISIE_MONETAIREEURO) return int{TYPEANY_CY};
        if (nTypeSaisie == SAISIE_MONETAIRE) return PRECIS;
        if (nTypeSaisie != SAISIE_NUMERIQUE) return int{TYPEANY_PSTRW};

        // Only plain numbers depend on their mask. One that isn't text leaves sMasque empty, and
        // an empty mask gives the widest integer type.
        const CAny clMasque = LitPropValeur(PROP_MASQUESAISIE);
        CXYString sMasque;
        if (bEstValeurTexte(clMasque)) clMasque.nLitChaineW(&sMasque);
        if (sMasque.bEstVide()) return int{TYPEANY_I8};
        char16_t cDecimal, cMilliers;
        g_pclPasserelle->GetSeparateurs(cDecimal, cMilliers);
        // The mask is searched for the decimal separator that the gateway reports, not for a fixed
        // character. A decimal part needs a real, and so does a percentage written with a single
        // sign: "99%" gives TYPEANY_R8, while "99%%" goes on to the integer sizes.
        const char16_t szDecimal[] = {cDecimal, 0};
        if (bContient(sMasque, szDecimal) || (bContient(sMasque, u"%") && !bContient(sMasque, u"%%")))
            return int{TYPEANY_R8};
        // The integer is as small as the mask allows; sizes other than 1, 2 and 4 take TYPEANY_I8.
        switch (nTailleEntierMasque(sMasque, cDecimal)) {
        case 1:
            return int{TYPEANY_I1};
        case 2:
            return int{TYPEANY_I2};
        case 4:
            return int{TYPEANY_I4};
        default:
            return int{TYPEANY_I8};
        }
    };
    if (IObjetVivant* pclVivant = pGetChampVivant()) pclVivant->FixeReglage(REGLAGE_TYPEVALEUR, nType());
}

void CEChampSaisie::AppliqueTypeSaisie(bool bEuro, int nType)
{
    // Done first, because both the stored type and the properties that follow from it are chosen
    // by nType.
    if (bEuro) nType = SAISIE_MONETAIREEURO;
    bEcritProp(PROP_TYPESAISIE, nType);
    // The mask may differ from one layout to another, so it is written to all of them; the other
    // properties are written once.
    for (const auto& [nId, clValeur] : tabSuiteTypeSaisie(nType, bEuro))
        nId == PROP_MASQUESAISIE ? bEcritPropTousAgencements(nId, clValeur) : bEcritProp(nId, clValeur);
    RafraichitContenuInitial(); // in that format
}

void CEChampSaisie::ConvertitMasquesAnciens()
{
    // Doubles the signs that stand alone in numeric masks, in each layout: "-99%" becomes
    // "--99%%". Masks whose signs are already doubled are left as they are, so a second pass
    // changes nothing.
    if (!bSaisieNumerique(nGetTypeSaisie())) return;
    std::vector<stANYMULTI> tabMasques;
    if (!LitPropTousAgencements(PROP_MASQUESAISIE, tabMasques)) return;
    for (stANYMULTI& stMasque : tabMasques) {
        CXYString sMasque;
        if (!bEstValeurTexte(stMasque.clValeur)) continue;
        stMasque.clValeur.nLitChaineW(&sMasque);
        // Kept for the sign tests and to find out at the end whether the mask changed at all.
        const std::u16string sAvant = sMasque.sGetChaine();
        // With PROP_ATTEURO set the dollar sign stays single.
        if (!nLitProp(PROP_ATTEURO) && bSigneSeul(sAvant, u'$')) sMasque.Remplace(u"$", u"$$");
        if (bSigneSeul(sAvant, u'%')) sMasque.Remplace(u"%", u"%%");
        if (bSigneSeul(sAvant, u'-')) sMasque.Remplace(u"-", u"--");
        // A layout whose mask didn't change isn't written.
        if (sMasque == sAvant.c_str()) continue;
        stMasque.clValeur.AffecteChaine(sMasque);
        bEcritPropAgencement(PROP_MASQUESAISIE, stMasque);
    }
}

// ---- Sample ---------------------------------------------------------------------------------------------------------

bool CEChampSaisie::bJetonsPossibles() const
{
    // Tokens need a text edit that is neither a password, nor rich text, nor HTML.
    return nGetTypeSaisie() == SAISIE_TEXTE && !nLitProp(PROP_MOTDEPASSE) && !nLitProp(PROP_RICHEDIT) &&
           !nLitProp(PROP_FORMATHTML);
}

bool CEChampSaisie::bAfficheJetons() const { return nLitProp(PROP_JETONACTIF) && bJetonsPossibles(); }

// The content passed in is ignored: an edit shows its initial value, or a sample when that is
// empty.
void CEChampSaisie::RemplitContenuExemple(const CAny&) { FixeValeurApercu(LitPropValeur(PROP_VALEURINITIALE)); }

void CEChampSaisie::FixeValeurApercu(const CAny& clValeur)
{
    if (!sLitProp(PROP_LIENOB).bEstVide()) return; // shows the data that it is bound to
    CXYString sTexte = clValeur.sVersTexte();
    // A real initial value wins. Below, sTexte is empty and the sources of a sample are tried in
    // turn: the memorised format, the form of the mask held by the live object, then the mask
    // itself.
    if (!sTexte.bEstVide()) return CEChampCadreInt::FixeValeurApercu(clValeur);

    const int nType = nGetTypeSaisie();
    CAny clExemple;
    if (!bExempleFormatMemorise(nType, sLitProp(PROP_FORMATMEMORISE), sTexte))
        sTexte = pGetChampVivant()->sReglage(REGLAGE_FORMEMASQUE); // a date that is kept as it is shown
    if (sTexte.bEstVide()) {
        char16_t cDecimal, cMilliers;
        g_pclPasserelle->GetSeparateurs(cDecimal, cMilliers);
        bExempleMasque(nType, LitPropValeur(PROP_MASQUESAISIE), cMilliers, cDecimal, sTexte);
    }
    if (nType == SAISIE_TEXTE) {
        // The blank makes the text non-empty, so a password never gets the sample tokens of the
        // next line.
        if (sTexte.bEstVide() && nLitProp(PROP_MOTDEPASSE)) sTexte = u" ";
        if (sTexte.bEstVide() && nLitProp(PROP_JETONACTIF)) ChargeChaineDansXYString(TEXTE_JETONS, sTexte);
    }
    // A doubled percent sign is excluded here, so such a sample is not divided by 100.
    const bool bNombre = bSaisieNumerique(nType) && !bContient(sTexte, u"%%");
    // A sample "50%" is stored as 0.5.
    if (bNombre && !nLitProp(PROP_ATTEURO) && bContient(sTexte, u"%"))
        clExemple.AffecteReel(wcstod(sTexte, nullptr) / 100); // the mask multiplies it again
    else if (const int nDebut = sTexte.nCherche(u"9"); bNombre && nDebut >= 0) {
        // Keeps what runs from the first 9 to the last one, separators included: "$9,999.99" is
        // stored as "9,999.99". Left in the value, the unit would show twice.
        const std::u16string s = sTexte.sGetChaine(); // the mask adds the unit again
        clExemple.AffecteChaine(s.substr(nDebut, s.rfind(u'9') + 1 - nDebut).c_str());
    } else
        clExemple.AffecteChaine(sTexte);
    bEcritPropBase(PROP_VALEUR, clExemple);
}

// ---- Size of the content --------------------------------------------------------------------------------------------

// Of the given text for typed values, else of the input size. -1 where any size will do.
bool CEChampSaisie::bMesureTexte(SIZE& taille, const CXYString& sTexte) const
{
    constexpr int LONGUEUR_MAX = 50;
    const int nType = nGetTypeSaisie();
    const bool bLignes = nType == SAISIE_TEXTE && nLitProp(PROP_MULTILIGNE);
    // Text edits are measured by their input size, the other types by the length of the sample.
    int n = nType == SAISIE_TEXTE ? nLitProp(PROP_TAILLE) : sTexte.nGetLongueur();
    // Without a size, a single line may have any width, but several lines are measured as if they
    // had LONGUEUR_MAX characters.
    bool bLibre = !bLignes && n <= 0;
    if (bLignes && n <= 0) n = LONGUEUR_MAX;

    // Short texts are mostly codes: capitals, wider than the average letter. So is the hint of an hour, "HH:MM".
    constexpr int LONGUEUR_CODE = 9;
    // A code of 6 characters is given (6 + 2) / 3 = 2 more, so it is measured as 8. From 10
    // characters on nothing is added.
    const int nLarges = nType == SAISIE_HEURE ? 1 : nType == SAISIE_TEXTE && n <= LONGUEUR_CODE ? (n + 2) / 3 : 0;

    if (!pGetObjetChamp()) return false;
    taille = TailleCaracteres(n + nLarges, bSaisieNumerique(nType), sTexte);
    // Beyond 50 characters, an inner frame already wide enough for the full size leaves the width
    // free; a narrower one is asked for 50 characters only.
    if (!bLibre && nType == SAISIE_TEXTE && n > LONGUEUR_MAX) {
        const RECT rc = GetRectInterne();
        bLibre = rc.nLargeur() >= taille.cx;
        if (!bLibre) taille = TailleCaracteres(LONGUEUR_MAX, false);
    }
    constexpr int MARGES_COMPTEES = 6;
    // TailleCaracteres already counts 6 pixels of margins, so only the excess is added: system
    // margins of 10 add 4, and those of 6 or less add nothing.
    if (!bLibre && nLitProp(PROP_CADRAGEH) && !bPlateformeMobile())
        taille.cx += std::max(0, nGetMargesEdition(*pGetObjetChamp()) - MARGES_COMPTEES);
    if (RECT rcBouton; pGetChampVivant()->bGetRectZone(ZONE_BOUTON, -1, rcBouton)) taille.cx += rcBouton.nLargeur();
    if (bAfficheJetons()) {
        taille.cx += nLargeurAutourJeton(nLitProp(PROP_JETONSUPPRIMABLE));
        // Once above the token and once below.
        taille.cy += 2 * MARGEHAUTJETON;
    }
    // The -1 marks are set last, as the additions above would turn them into ordinary sizes.
    if (bLibre) taille.cx = -1;
    if (bLignes) taille.cy = -1;
    return true;
}

// Typed values have to fit both as they are entered and as they are displayed, so both forms are
// measured and the larger extent is kept for each axis.
bool CEChampSaisie::bCalculeTailleTexte(int& cx, int& cy) const
{
    const auto sForme = [&](int nReglage, int nMasque) {
        // Text edits are measured by their input size alone; the empty display form also skips the
        // second measure.
        if (nGetTypeSaisie() == SAISIE_TEXTE) return CXYString();
        const CXYString sTexte = pGetChampVivant()->sReglage(nReglage);
        return sTexte.bEstVide() ? sLitProp(nMasque) : sTexte;
    };
    SIZE taille, tailleAffichage;
    if (!bMesureTexte(taille, sForme(REGLAGE_FORMEMASQUE, PROP_MASQUESAISIE))) return false;
    const CXYString sAffichage = sForme(REGLAGE_FORMEAFFICHEE, PROP_MASQUEAFFICHAGE);
    // A width of -1 from the first measure gives way to a real one from the second.
    if (!sAffichage.bEstVide() && bMesureTexte(tailleAffichage, sAffichage))
        taille = {std::max(taille.cx, tailleAffichage.cx), std::max(taille.cy, tailleAffichage.cy)};
    cx = taille.cx;
    cy = taille.cy;
    return true;
}

bool CEChampSaisie::bGetTailleContenu(int& cx, int& cy) const
{
    if (!bCalculeTailleTexte(cx, cy)) return false;
    const int nBords = nGetBordsInternes();
    // 0 takes the place of -1 for the caller, and borders are added only to a size that was
    // measured.
    cx = cx < 0 ? 0 : cx + nBords;
    cy = cy < 0 ? 0 : cy + nBords;
    return true;
}

// ---- Mouse ----------------------------------------------------------------------------------------------------------

bool CEChampSaisie::bSuitTracker(CWnd* pclCalque, POINT pt, UINT nOptions, int nZoom,
                                 std::unique_ptr<CFoncUtil>& pclModif)
{
    // All of this is taken before the drag, since the test afterwards compares with the height at
    // its start. nLigne is only filled when the earlier conditions hold, and only used then.
    int cx, nLigne = 0;
    const RECT rcInterne = GetRectInterne();
    const LONG nHauteur = GetTaille().cy;
    const bool bUneLigne = bEstSaisieSimple(*this) && !nLitProp(PROP_MULTILIGNE) && !m_bVertical &&
                           bCalculeTailleTexte(cx, nLigne) && rcInterne.nHauteur() < 2 * nLigne;
    if (!CEChampCadreInt::bSuitTracker(pclCalque, pt, nOptions, nZoom, pclModif)) return false;
    if (!bUneLigne || !pGetTracker()) return true;
    const RECT rcApres = pGetTracker()->GetRect();
    // The drag must add a full line and leave room for two. With lines of 20, a control 24 high
    // turns multiline from 44 on, and one 15 high from 40 on.
    if (rcApres.nHauteur() < std::max<LONG>(nHauteur + nLigne, 2 * nLigne)) return true;

    // The change to multiline, the properties that go with it and the resize are handed back as
    // one modification, with the resize last.
    auto pclPile = std::make_unique<CPileMacro>(u"");
    pclPile->Empile(pCreeModifPropChamp(*this, PROP_MULTILIGNE, CAny(1), 0));
    for (const auto& [nId, nValeur] : tabSuiteMultiligne(true, bPlateformeMobile()))
        pclPile->Empile(pCreeModifPropChamp(*this, nId, CAny(nValeur), 0));
    // The resize goes into the stack before pclModif is replaced; the other way round it would be
    // destroyed.
    if (pclModif) pclPile->Empile(std::move(pclModif));
    pclModif = std::move(pclPile);
    return true;
}
