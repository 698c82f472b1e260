/*
 * Draws a calendar into pictures, one for each layer of its looks, and puts them into the image
 * controls of a style pane. Each picture comes from a copy of the calendar whose parts are
 * repainted or cleared first, so the calendar itself keeps its looks. Choisit changes the layer:
 * it draws the new picture, lets the two pictures change places, then shows the mask of the days
 * concerned. m_sImage belongs to the layer m_nCouche and both change together there, while
 * Actualise only redraws that picture. DessineToutes fills the small pictures and leaves this
 * state alone.
 */
#include "description/tabs/charts/day_layers_section.h"

#include "base/buffers/growable_buffer.h"
#include "base/drawing/double_buffered_painting.h"
#include "base/text/date_time_records.h"
#include "dialogs/fields/gliding_controls.h"
#include "dialogs/frames/live_control_copy.h"
#include "dialogs/runtime/named_control_access.h"
#include "elements/base/control_element.h"
#include "platform/live/interface/property_ids.h"
#include "platform/live/interface/style_places.h"
#include "platform/live/interface/time_controls.h"
#include "platform/windows/user.h"

#include <algorithm>
#include <utility>
#include <vector>

namespace {

constexpr COLORREF BLANC = 0xFFFFFF, MAGENTA = 0xFF00FF;
constexpr const char16_t *MASQUE = u"Image_Masque", *APERCU = u"ZoneAcceuil2";

struct stCOUCHE
{
    int nPartie;
    const char16_t *pszImage, *pszBouton;
};
// The order is that of the layers, from the lowest up: sCouche and sMasque compare indexes to tell
// what lies above or below. The first row also serves for parts that aren't in the table.
constexpr stCOUCHE COUCHES[] = {{PARTIE_DEFAUT, u"Image_Base", u"BoutonBase"},
                                {PARTIE_LIGNEPAIRE, u"Image_LignesPaires", u"BoutonLignePaire"},
                                {PARTIE_LIGNEIMPAIRE, u"Image_LignesImpaires", u"BoutonLigneImpaire"},
                                {PARTIE_SAMEDI, u"Image_Samedi", u"BoutonSamedi"},
                                {PARTIE_DIMANCHE, u"Image_Dimanche", u"BoutonDimanche"},
                                {PARTIE_FERIE, u"Image_JoursFeries", u"BoutonJoursFeries"},
                                {PARTIE_HORSBORNES, u"Image_HorsBorne", u"BoutonHorsBorne"},
                                {PARTIE_HORSMOIS, u"Image_HorsMois", u"BoutonHorsMois"},
                                {PARTIE_AUJOURDHUI, u"Image_Aujourdhui", u"BoutonAujourdhui"},
                                {PARTIE_SELECTION, u"Image_Selection", u"BoutonSelection"}};
constexpr int NB_COUCHES = std::size(COUCHES);

// In one colour, texts and frame included; without one the part has no looks of its own.
void Peint(const CCopieVivante& clCopie, int nPartie, COLORREF cl)
{
    constexpr int CADRE_SIMPLE = 2, TOUTES_SURCHARGES = 0x307FF;
    IApparence& clLooks = clCopie.clGetApparence();
    const auto clPartie = CTReference<ILibelle>::Adopte(clLooks.pGetLibelle(nPartie));
    clPartie->FixeTypeCadre(CADRE_SIMPLE);
    clPartie->FixeCouleurFond(cl);
    clPartie->FixeCouleursCadre(cl, cl);
    clPartie->FixeAvecDegrade(false);
    clPartie->FixeImage({});
    // COULEUR_AUCUNE takes the other way: the text colour is emptied and the overrides are set to
    // 0, so the layers below show through.
    const bool bPropre = cl != COULEUR_AUCUNE;
    if (bPropre)
        CTReference<ITexteStyle>::Adopte(clPartie->pGetTexte())->FixeCouleurTexte(cl);
    else
        clLooks.EcritAttribut(nPartie, ATTRIBUT_COULEURTEXTE, 0, CAny());
    clLooks.EcritAttribut(nPartie, ATTRIBUT_SURCHARGES, 0, CAny(bPropre ? TOUTES_SURCHARGES : 0));
}

// Gives an empty string if the bitmap can't be made or its bytes can't be copied. White is laid
// down first, so places that the calendar doesn't paint have a defined colour.
std::string sImage(const CCopieVivante& clCopie)
{
    const SIZE taille = clCopie.clGetObjet().GetTaille();
    CDCBitmapIO clDC;
    CSimpleBuffer clImage;
    if (!clDC.bCree(taille)) return {};
    clDC.FillSolidRect(0, 0, taille.cx, taille.cy, BLANC);
    clCopie.Dessine(clDC.GetSafeHdc(), {0, 0});
    if (!clDC.bCopieDansBuffer(clImage)) return {};
    return {reinterpret_cast<const char*>(clImage.pGetDonnees()), clImage.nGetTaille()};
}

void Montre(const char16_t* pszImage, const std::string& sOctets)
{
    EcritValeurChampTypee(pszImage, sOctets.data(), static_cast<int>(sOctets.size()));
}

// Only programs say which days are holidays, or can't be chosen: here each has a week in the middle of the month.
void AjouteExemples(const CCopieVivante& clCopie)
{
    stDateHeure dh;
    dh.FixeDateCourante();
    // Six characters hold the year and the month, and the seventh stays zero as the end of the
    // text. The loop adds the day to it.
    char16_t szMois[7] = {};
    dh.DateEnTexteCourt(szMois, 6);
    // Holidays get the days 8 to 14 and days out of bounds 15 to 21, which exist in each month and
    // don't overlap.
    for (const auto& [nReglage, nPremier] : {std::pair{REGLAGE_JOURSFERIES, 8}, {REGLAGE_JOURSHORSBORNES, 15}}) {
        CXYString sJours;
        for (int i = 0; i < 7; ++i) sJours += sChaineFormatee(u"%s%02d ", szMois, nPremier + i);
        clCopie.clGetObjet().FixeReglage(nReglage, sJours);
    }
}

// The calendar with the looks up to that layer.
std::string sCouche(const CEChamp& clCalendrier, int nCouche)
{
    const CCopieVivante clCopie(clCalendrier);
    AjouteExemples(clCopie);
    // For layer 2 the layers 3 to 9 are cleared; for the last one nothing is.
    for (int i = nCouche + 1; i < NB_COUCHES; ++i) Peint(clCopie, COUCHES[i].nPartie, COULEUR_AUCUNE);
    return sImage(clCopie);
}

// Which days the layer concerns doesn't depend on its looks.
std::string sMasque(const CEChamp& clCalendrier, int nCouche)
{
    const CCopieVivante clCopie(clCalendrier);
    AjouteExemples(clCopie);
    // For Saturdays, index 3, layers 0 to 2 turn white, 3 magenta, and 4 to 9 are cleared so that
    // they can't cover it. What is magenta in the picture is what the layer concerns.
    for (int i = 0; i < NB_COUCHES; ++i)
        Peint(clCopie, COUCHES[i].nPartie, i < nCouche ? BLANC : i == nCouche ? MAGENTA : COULEUR_AUCUNE);
    Peint(clCopie, PARTIE_SUIVANTPRECEDENT, BLANC);
    for (const int nPartie : {PARTIE_BOUTON, PARTIE_JOURSSEMAINE, PARTIE_MOIS}) Peint(clCopie, nPartie, COULEUR_AUCUNE);
    return sImage(clCopie);
}

// The picture of the chosen layer glides to the large place, and that of the former one back to its own.
void Echange(int nAvant, const std::string& sAvant, int nCouche, const std::string& sChoisie)
{
    constexpr int DUREE = 400;
    constexpr const char16_t *ARRIVE = u"Image_Arrive", *PART = u"Image_Part";
    const RECT rcGrand = rcChamp(APERCU);
    std::vector<stGLISSEMENT> tab{{ARRIVE, rcChamp(COUCHES[nCouche].pszImage), rcGrand}};
    // At the first choice nAvant is -1 and no picture has to go back, so only one glides.
    if (nAvant >= 0) tab.push_back({PART, rcGrand, rcChamp(COUCHES[nAvant].pszImage)});
    // Tested before anything is shown or emptied, so leaving here changes no control; Choisit then
    // shows the result without movement.
    for (const stGLISSEMENT& st : tab)
        if (IsRectEmpty(&st.rcDepart) || IsRectEmpty(&st.rcArrivee)) return; // the pane isn't in sight yet
    Montre(ARRIVE, sChoisie);
    Montre(PART, sAvant);
    // The large place and the mask are emptied, else the former picture would stay there during
    // the movement.
    for (const char16_t* psz : {APERCU, MASQUE}) Montre(psz, {});
    for (const stGLISSEMENT& st : tab) {
        // Placed before it is shown, so that it doesn't appear for a moment where the last glide
        // left it.
        PlaceChamp(st.pszChamp, st.rcDepart);
        AfficheChamp(st.pszChamp);
    }
    Glisse(MAFENETRE, tab, DUREE);
    for (const stGLISSEMENT& st : tab) MasqueChamp(st.pszChamp);
}

} // namespace

void CCouchesJours::Choisit(const CEChamp& clCalendrier, int nPartie)
{
    const auto* pst = std::ranges::find(COUCHES, nPartie, &stCOUCHE::nPartie);
    const int nCouche = pst == std::end(COUCHES) ? 0 : static_cast<int>(pst - COUCHES);
    // A pane without the mask has no layers to show; m_nCouche then stays as it was.
    if (!bChampExiste(MASQUE)) return;
    // Comes before the test for the same layer, so the buttons are set right even if the chosen
    // one is pressed again.
    for (int i = 0; i < NB_COUCHES; ++i) EcritPropChamp(COUCHES[i].pszBouton, PROP_ENFONCE, i == nCouche);
    const int nAvant = std::exchange(m_nCouche, nCouche);
    if (nAvant == nCouche) return;
    // The former picture is kept for the way back while the new one takes its place in m_sImage.
    const std::string sAvant = std::exchange(m_sImage, sCouche(clCalendrier, nCouche));
    Echange(nAvant, sAvant, nCouche, m_sImage);
    // Needed after the glide, which emptied the large place and hid the moving controls.
    MontreCourante();
    Montre(MASQUE, sMasque(clCalendrier, nCouche));
}

// Needs a chosen layer, as m_nCouche is used as an index; both callers see to that.
void CCouchesJours::MontreCourante() const
{
    for (const char16_t* psz : {COUCHES[m_nCouche].pszImage, APERCU}) Montre(psz, m_sImage);
}

void CCouchesJours::DessineToutes(const CEChamp& clCalendrier) const
{
    if (!bChampExiste(MASQUE)) return;
    for (int i = 0; i < NB_COUCHES; ++i) Montre(COUCHES[i].pszImage, sCouche(clCalendrier, i));
}

void CCouchesJours::Actualise(const CEChamp& clCalendrier)
{
    // Until Choisit has run there is no layer to redraw. The mask isn't drawn again, only the
    // small and the large picture.
    if (m_nCouche < 0) return;
    m_sImage = sCouche(clCalendrier, m_nCouche);
    MontreCourante();
}
