#include "modifications/geometry/kept_inside.h"

#include "elements/window/window_element.h"
#include "features/layouts/change_in_layout.h"
#include "modifications/geometry/window_resize.h"
#include "objects/layouts/layout_manager.h"
#include "objects/layouts/temporary_layout_switch.h"
#include "objects/window/edited_document.h"
#include "platform/live/interface/live_window.h"

namespace {
SIZE tailleInterieur(const CDocEdite& clDoc)
{
    const IFenetreVivante* pclVivante = clDoc.pGetElementRacine()->pGetFenetreVivante();
    return pclVivante ? pclVivante->GetTailleClient() : SIZE{};
}
} // namespace

CGardeInterieur::CGardeInterieur(CDocEdite& clDoc)
    : m_clDoc(clDoc), m_taille(tailleInterieur(clDoc)), m_tabPleins(tabGetAgencementsPleins(*clDoc.pGetElementRacine()))
{
}

void CGardeInterieur::Retablit() const
{
    CEFenetre& clFenetre = *m_clDoc.pGetElementRacine();
    clFenetre.MajMargesCadre();
    if (tailleInterieur(m_clDoc) != m_taille)
        m_clDoc.bExecuteFoncUtilSansContexte(
            std::make_unique<CChangeTailleFenetre>(m_taille, TAILLEFENETRE_CLIENT | TAILLEFENETRE_CADRE), nullptr);
    for (const auto& [qw, bDefile] : m_tabPleins) {
        const LONG nPleine = nGetHauteurPleine(clFenetre, clFenetre.clGetAgencements().pChercheAgencement(qw));
        if (nPleine <= 0) continue;
        CListeFoncs tab;
        {
            const CAgencementTemporaire clBascule(clFenetre, qw);
            const SIZE avant = clFenetre.GetRectLocal().GetTaille(),
                       apres{avant.cx, nGetHauteurPage(clFenetre, bDefile, nPleine)};
            tab = tabCreeBaisse(clFenetre, avant, apres, clFenetre.pGetPlateforme());
            if (tab.empty())
                tab.push_back(
                    std::make_unique<CChangeTailleFenetre>(apres, TAILLEFENETRE_CLIENT | TAILLEFENETRE_ANCRE));
        }
        for (auto& pcl : tab)
            m_clDoc.bExecuteFoncUtilSansContexte(std::make_unique<CFoncDansAgencement>(qw, std::move(pcl)), nullptr);
    }
}
