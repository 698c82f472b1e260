/*
 * Gives the rows of a looper their pictures through a worker that gets one cell for each row, the
 * derived class making the cells from a copy of the window that it keeps until Libere.
 */
#include "dialogs/arrange/plane_filter_list.h"

#include "dialogs/arrange/plane_list.h"
#include "dialogs/fields/worker_thread_cells.h"
#include "dialogs/runtime/named_control_access.h"

#include <algorithm>

namespace {
constexpr const char16_t *ZONE = u"ZRListePerso", *IMAGE = u"ImgPerso";
} // namespace

CZRListePersoBase::CZRListePersoBase() = default;
CZRListePersoBase::~CZRListePersoBase() = default;

void CZRListePersoBase::Initialise()
{
    m_pclVignettes = std::make_unique<CChampThread>();
    if (!m_pclVignettes->bAttache(ZONE, nullptr, u"ATTIMAGE")) return m_pclVignettes.reset();
    m_pclVignettes->m_tailleApercu = {nLitPropEntierChamp(IMAGE, 11), nLitPropEntierChamp(IMAGE, 10)};
    for (int i = 1; i <= nZoneRepeteeNombre(ZONE); ++i)
        m_pclVignettes->AjouteCellule(pCreeCellule(sLitValeurChampInd(u"ATTGLien", i)).pclGet());
}

void CZRListePersoBase::DemandeImage()
{
    // Rows count from 1 and cells from 0, so row 3 asks for cell 2.
    if (const int nLigne = nLitValeurChamp(ZONE); m_pclVignettes && nLigne > 0)
        m_pclVignettes->AjouteDemande(nLigne - 1);
}

void CZRListePersoBase::Libere() { m_pclVignettes.reset(); }

// ---- Planes ---------------------------------------------------------------------------------------------------------

CZRListePlanFiltre::~CZRListePlanFiltre() { CZRListePlanFiltre::Libere(); }

// The worker first: it draws from the copy.
void CZRListePlanFiltre::Libere()
{
    CZRListePersoBase::Libere();
    m_clImages.reset();
}

CTReference<CChampThreadCell> CZRListePlanFiltre::pCreeCellule(const CXYString& sLigne)
{
    // A set that is not ready is made again for the next row. One that is ready stays, since cells
    // hold a reference to it.
    if (!m_clImages || !m_clImages->bPretes()) m_clImages.emplace(m_clObjet);
    // Text that is no number gives 0, which pDessine takes as what all planes show.
    return m_clImages->bPretes() ? pCreeCelluleVignettePlan(*m_clImages, std::max(0, _wtoi(sLigne))) : nullptr;
}
