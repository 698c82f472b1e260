#include "description/tabs/charts/day_layers_section.h"

#include "base/buffers/growable_buffer.h"
#include "base/drawing/double_buffered_painting.h"
#include "dialogs/frames/live_control_copy.h"
#include "dialogs/runtime/named_control_access.h"
#include "elements/base/control_element.h"
#include "platform/live/interface/style_places.h"

#include <algorithm>
#include <utility>

namespace {

constexpr COLORREF BLANC = 0xFFFFFF, MAGENTA = 0xFF00FF;
constexpr const char16_t* MASQUE = u"Image_Masque";

struct stCOUCHE
{
    int nPartie;
    const char16_t *pszImage, *pszBouton;
};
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
    const bool bPropre = cl != COULEUR_AUCUNE;
    if (bPropre)
        CTReference<ITexteStyle>::Adopte(clPartie->pGetTexte())->FixeCouleurTexte(cl);
    else
        clLooks.EcritAttribut(nPartie, ATTRIBUT_COULEURTEXTE, 0, CAny());
    clLooks.EcritAttribut(nPartie, ATTRIBUT_SURCHARGES, 0, CAny(bPropre ? TOUTES_SURCHARGES : 0));
}

void Montre(const CCopieVivante& clCopie, const char16_t* pszImage)
{
    const SIZE taille = clCopie.clGetObjet().GetTaille();
    CDCBitmapIO clDC;
    CSimpleBuffer clImage;
    if (!clDC.bCree(taille)) return;
    clDC.FillSolidRect(0, 0, taille.cx, taille.cy, BLANC);
    clCopie.Dessine(clDC.GetSafeHdc(), {0, 0});
    if (clDC.bCopieDansBuffer(clImage))
        EcritValeurChampTypee(pszImage, clImage.pGetDonnees(), static_cast<int>(clImage.nGetTaille()));
}

} // namespace

// Which days the layer concerns doesn't depend on its looks.
void CCouchesJours::Choisit(const CEChamp& clCalendrier, int nPartie)
{
    constexpr int PROP_ENFONCE = 132;
    const auto* pst = std::ranges::find(COUCHES, nPartie, &stCOUCHE::nPartie);
    const int nCouche = pst == std::end(COUCHES) ? 0 : static_cast<int>(pst - COUCHES);
    if (!bChampExiste(MASQUE)) return;
    for (int i = 0; i < NB_COUCHES; ++i) EcritPropChamp(COUCHES[i].pszBouton, PROP_ENFONCE, i == nCouche);
    if (std::exchange(m_nCouche, nCouche) != nCouche) DessineMasque(clCalendrier);
}

void CCouchesJours::Dessine(const CEChamp& clCalendrier, int nCouche) const
{
    const CCopieVivante clCopie(clCalendrier);
    for (int i = nCouche + 1; i < NB_COUCHES; ++i) Peint(clCopie, COUCHES[i].nPartie, COULEUR_AUCUNE);
    Montre(clCopie, COUCHES[nCouche].pszImage);
}

void CCouchesJours::DessineMasque(const CEChamp& clCalendrier) const
{
    const CCopieVivante clCopie(clCalendrier);
    for (int i = 0; i < NB_COUCHES; ++i)
        Peint(clCopie, COUCHES[i].nPartie, i < m_nCouche ? BLANC : i == m_nCouche ? MAGENTA : COULEUR_AUCUNE);
    Peint(clCopie, PARTIE_SUIVANTPRECEDENT, BLANC);
    for (const int nPartie : {PARTIE_BOUTON, PARTIE_JOURSSEMAINE, PARTIE_MOIS}) Peint(clCopie, nPartie, COULEUR_AUCUNE);
    Montre(clCopie, MASQUE);
}

void CCouchesJours::DessineToutes(const CEChamp& clCalendrier) const
{
    if (!bChampExiste(MASQUE)) return;
    for (int i = 0; i < NB_COUCHES; ++i) Dessine(clCalendrier, i);
}

void CCouchesJours::Actualise(const CEChamp& clCalendrier) const
{
    if (m_nCouche >= 0) Dessine(clCalendrier, m_nCouche);
}
