#include "modifications/geometry/kept_inside.h"

#include "elements/window/window_element.h"
#include "features/layouts/change_in_layout.h"
#include "modifications/geometry/window_resize.h"
#include "objects/layouts/layout_manager.h"
#include "objects/layouts/needed_sizes.h"
#include "objects/layouts/temporary_layout_switch.h"
#include "objects/window/edited_document.h"
#include "platform/live/interface/live_window.h"

#include <algorithm>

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
        SIZE taille;
        {
            const CAgencementTemporaire clBascule(clFenetre, qw);
            taille = clFenetre.GetRectLocal().GetTaille();
            const LONG nMoindre = bDefile ? taille.cy : nGetHauteurNecessaire(*clFenetre.pGetObjetAssocie(), taille.cy);
            taille.cy = std::max(nPleine, nMoindre);
        }
        m_clDoc.bExecuteFoncUtilSansContexte(
            std::make_unique<CFoncDansAgencement>(
                qw, std::make_unique<CChangeTailleFenetre>(taille, TAILLEFENETRE_CLIENT | TAILLEFENETRE_ANCRE)),
            nullptr);
    }
}
