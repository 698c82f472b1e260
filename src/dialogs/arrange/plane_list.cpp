/*
 * Fills a looper with the planes of a window, those with controls first and then the free ones up
 * to 99, and reads back which are selected. Remplit counts the controls of each plane, adds the
 * rows, restores the selection and then hands the worker one cell for each row. Rows, plane list
 * and cells share one order, so an index in the list is the row number less one. Without pictures,
 * the rows still get their text.
 */
#include "dialogs/arrange/plane_list.h"

#include "base/drawing/lightness.h"
#include "base/text/text_helpers.h"
#include "base/values/plane_numbers.h"
#include "dialogs/fields/worker_thread_cells.h"
#include "dialogs/runtime/named_control_access.h"
#include "elements/window/window_element.h"
#include "module/services/resource_strings.h"
#include "objects/window/window_object.h"
#include "platform/live/interface/image_component.h"
#include "platform/live/interface/property_ids.h"
#include "platform/windows/user.h"

#include <algorithm>
#include <map>

namespace {

constexpr const char16_t *ZONE = u"ZRListePlan", *IMAGE = u"ImgPlan";
// Bounds only the free planes: one above 99 that has controls is listed all the same.
constexpr int DERNIER_VIERGE = 99;

using CImage = CTReference<IImagePeinture>;

// Live controls are drawn on the interface thread only.
class CCelluleVignettePlan : public CChampThreadCell
{
public:
    CCelluleVignettePlan(CImagesPlans& clImages, int nPlan, std::shared_ptr<CImage> pclNue)
        : m_clImages(clImages), m_nPlan(nPlan), m_pclNue(std::move(pclNue))
    {
        m_pfnPrepareIHM = [](CChampThread& clChamp, CChampThreadCell& clCellule) {
            return static_cast<CCelluleVignettePlan&>(clCellule).bDessine(clChamp);
        };
        m_pfnLivre = bLivreImageBitmap;
    }

private:
    bool bDessine(CChampThread& clChamp)
    {
        // The first cell that succeeds fills the shared holder, and later ones take their picture
        // from it. A failed drawing leaves it null, so the next cell tries again.
        CImage pclImage = m_pclNue ? *m_pclNue : nullptr;
        if (!pclImage) pclImage = m_clImages.pDessine(m_nPlan, clChamp.m_hWnd);
        if (m_pclNue) *m_pclNue = pclImage;
        if (pclImage) m_clResultat = std::move(pclImage);
        return m_clResultat.has_value();
    }

    CImagesPlans& m_clImages;
    const int m_nPlan;
    const std::shared_ptr<CImage> m_pclNue;
};

// The window's own colour, some steps towards the middle.
int nCouleurVierge()
{
    constexpr int ECART = 30;
    const int nFond = nLitPropEntierChamp(ZONE, 21);
    // Light colours go darker and dark ones lighter. With a step of -30, the components 240, 200
    // and 10 become 210, 170 and 0, as the clamp stops them at the ends.
    const int nPas = nGris(nFond) >= 128 ? -ECART : ECART;
    const auto nDecale = [nPas](int n) { return std::clamp(n + nPas, 0, 255); };
    return static_cast<int>(RGB(nDecale(GetRValue(nFond)), nDecale(GetGValue(nFond)), nDecale(GetBValue(nFond))));
}

// How many controls each plane has; 0 counts those that all planes show.
std::map<int, int> tabCompteChamps(CObjetFenetre& clObjet)
{
    // Plane 0 has an entry even when no control is on all planes, so it gets a row in any case. A
    // control on planes 2 and 5 counts once in each.
    std::map<int, int> tab{{0, 0}};
    for (int i = 0; i < clObjet.nGetNbElements(); ++i) {
        const CEBase& clElement = *clObjet.pGetElement(i);
        if (clElement.bEstInterne()) continue;
        const std::vector<int> tabPlans = tabLitPlans(clElement.LitPropValeur(PROP_PLAN));
        if (tabPlans.empty()) ++tab[0];
        for (const int nPlan : tabPlans) ++tab[nPlan];
    }
    return tab;
}

CXYString sDecritPlan(CObjetFenetre& clObjet, int nPlan, int nChamps, bool bVierge)
{
    constexpr UINT TEXTE_CHAMPS = 17727;
    CXYString s = u"(Vierge)";
    if (!bVierge) bFormateRessourceXY(TEXTE_CHAMPS, s, nChamps);
    const CXYString sNom = nPlan > 0 ? clObjet.pGetFenetre()->sGetNomPlan(nPlan) : CXYString();
    return sNom.bEstVide() ? s : sChaineFormatee(u"%s\r\n%s", s, sNom);
}

} // namespace

CTReference<CChampThreadCell> pCreeCelluleVignettePlan(CImagesPlans& clImages, int nPlan,
                                                       std::shared_ptr<CTReference<IImagePeinture>> pclNue)
{
    return clCreeCompte<CCelluleVignettePlan>(clImages, nPlan, std::move(pclNue));
}

CListePlansZR::CListePlansZR(CObjetFenetre& clObjet) : m_clObjet(clObjet), m_clImages(clObjet)
{
    if (m_clImages.bPretes()) m_pclVignettes = std::make_unique<CChampThread>();
}

// The members go in reverse order of declaration: the worker first, then the pictures that its
// cells refer to.
CListePlansZR::~CListePlansZR() = default;

void CListePlansZR::Remplit(const std::vector<int>& tabChoisis)
{
    const std::map<int, int> tabChamps = tabCompteChamps(m_clObjet);
    std::vector<int> tabPlans;
    for (const auto& [nPlan, nChamps] : tabChamps) tabPlans.push_back(nPlan);
    // The map gives its keys in ascending order. With controls on planes 2 and 5, the list becomes
    // 0, 2, 5, 1, 3, 4, 6 and so on, and the first free plane is at index 3.
    const int nPremierVierge = static_cast<int>(tabPlans.size());
    for (int nPlan = 1; nPlan <= DERNIER_VIERGE; ++nPlan)
        if (!tabChamps.contains(nPlan)) tabPlans.push_back(nPlan);

    const int nFondVierge = nCouleurVierge();
    nZoneRepeteeVide(ZONE);
    for (int i = 0; i < std::ssize(tabPlans); ++i) {
        const int nPlan = tabPlans[i];
        const bool bVierge = i >= nPremierVierge;
        const CXYString sPlan = sChaineFormatee(u"%d", nPlan);
        const int nLigne = nZoneRepeteeAjouteLigne(
            ZONE, std::vector<CXYString>{nPlan ? sPlan : CXYString(u"Aucun plan (0)"),
                                         sDecritPlan(m_clObjet, nPlan, bVierge ? 0 : tabChamps.at(nPlan), bVierge), u"",
                                         sPlan, bVierge ? u"0" : u"1",
                                         bVierge ? u"Plans vierges (aucun champ associé)" : u"Plans utilisés"});
        if (bVierge) EcritPropChampInd(ZONE, nLigne, 21, nFondVierge);
    }
    nZoneRepeteeDeselectionne(ZONE);
    // A chosen plane that has no row, such as an empty one above 99, is passed over.
    for (const int nPlan : tabChoisis)
        if (const auto it = std::ranges::find(tabPlans, nPlan); it != tabPlans.end())
            nZoneRepeteeSelectionne(ZONE, static_cast<int>(it - tabPlans.begin()) + 1);
    if (m_pclVignettes) AjouteVignettes(tabPlans, nPremierVierge);
}

void CListePlansZR::AjouteVignettes(const std::vector<int>& tabPlans, int nPremierVierge)
{
    if (!m_pclVignettes->bAttache(ZONE, nullptr, u"ATTImage")) return;
    m_pclVignettes->m_tailleApercu = {nLitPropEntierChamp(IMAGE, 11), nLitPropEntierChamp(IMAGE, 10)};
    const auto pclNue = std::make_shared<CImage>();
    for (int i = 0; i < std::ssize(tabPlans); ++i) {
        // Plane 0 and the free planes look alike, so they are all drawn as 0 and share one holder,
        // which the cells keep alive after this method ends.
        const bool bNue = !tabPlans[i] || i >= nPremierVierge;
        m_pclVignettes->AjouteCellule(
            pCreeCelluleVignettePlan(m_clImages, bNue ? 0 : tabPlans[i], bNue ? pclNue : nullptr).pclGet());
    }
}

std::vector<int> CListePlansZR::tabGetChoisis()
{
    std::vector<int> tabPlans;
    // The selection is read entry by entry until the answer is no row number; with nothing
    // selected the result is empty.
    for (int i = 1, nLigne; (nLigne = nZoneRepeteeSelection(ZONE, i)) >= 1; ++i)
        tabPlans.push_back(nLitValeurChampInd(u"ATTNumPlan", nLigne));
    return tabPlans;
}

void CListePlansZR::DemandeVignetteLigne()
{
    if (const int nLigne = nLitValeurChamp(ZONE); m_pclVignettes && nLigne > 0)
        m_pclVignettes->AjouteDemande(nLigne - 1);
}
