#include "platform/host/running/running_inner_windows.h"

#include "base/values/variant_value.h"
#include "elements/controls/embedded/embedded_control_base.h"
#include "elements/controls/embedded/internal_window_painter.h"
#include "objects/window/window_object.h"
#include "platform/live/interface/live_window.h"
#include "platform/live/interface/property_ids.h"
#include "platform/live/interface/type_codes.h"
#include "platform/windows/user.h"

namespace {
constexpr int PROFONDEUR_MAX = 5; // of windows that show each other

CXYString sGetFenetreMontree(const IObjetVivant& cl, eListeVivante eListe)
{
    if (cl.nGetType() == TYPE_FENETREINTERNE) return cl.sReglage(PROP_ATTFENETREINTERNE);
    CXYString sNom;
    if (CAny clValeur; eListe == eListeVivante::WIDGETS && cl.bLitPropriete(PROP_FENETREWIDGET, clValeur))
        clValeur.nLitChaineW(&sNom);
    return sNom;
}

// The painter stays with a native window, which is never shown.
void Attache(IObjetVivant& cl, ICallBackPaintEd& clPeintre)
{
    SendMessageW(cl.hGetFenetre(), WM_VIVANT_PEINTRE, reinterpret_cast<WPARAM>(&clPeintre), 0);
}
} // namespace

class CFenetresInternesExecution::CPeintre final : public ICallBackPaintEd
{
public:
    explicit CPeintre(CTReference<IFenetreVivante> clFenetre) : m_clFenetre(std::move(clFenetre)) {}
    ~CPeintre() override { m_clFenetre->DetruitFenetre(); }

    void Peint(HDC hdc, int, int) override { m_clFenetre->DessineFenetre(hdc, {}, DESSINEVIVANT_SANSCADRE); }
    void EnregistreRappel(bool) override {}

private:
    CTReference<IFenetreVivante> m_clFenetre;
};

CFenetresInternesExecution::CFenetresInternesExecution() = default;
CFenetresInternesExecution::~CFenetresInternesExecution() = default;

void CFenetresInternesExecution::Montre(IFenetreVivante& clFenetre, const CTReference<CObjetFenetre>& clSource,
                                        int nLangue)
{
    if (!clSource) return;
    m_tabSources.push_back(clSource);
    MontreDans(clFenetre, *clSource, clFenetre.hGetFenetre(), nLangue, 0);
}

void CFenetresInternesExecution::MontreDans(IObjetVivant& clObjet, const CObjetFenetre& clSource, HWND hwndParent,
                                            int nLangue, int nProfondeur)
{
    for (const eListeVivante eListe :
         {eListeVivante::CHAMPS, eListeVivante::VOLETS, eListeVivante::CELLULES, eListeVivante::WIDGETS})
        for (int i = 0; i < clObjet.nNb(eListe); ++i) {
            IObjetVivant& clEnfant = *clObjet.pGet(eListe, i);
            MontreDans(clEnfant, clSource, hwndParent, nLangue, nProfondeur);
            auto* pclSubstitut = dynamic_cast<CEChampSubstitut*>(clSource.pChercheElementParNom(clEnfant.sGetNom()));
            if (pclSubstitut && clEnfant.bCreeFenetre(hwndParent, false))
                Attache(clEnfant, pclSubstitut->clGetSubstitut());
            const CTReference<CObjetFenetre> clInterne =
                nProfondeur < PROFONDEUR_MAX ? pOuvreObjetFenetreParNom(sGetFenetreMontree(clEnfant, eListe)) : nullptr;
            CTReference<IFenetreVivante> clMontree = clInterne ? clInterne->pCreeObjetLangue(nLangue) : nullptr;
            if (!clMontree || !clEnfant.bCreeFenetre(hwndParent, false)) continue;
            clMontree->FixeModeSupport(true);
            if (clMontree->bCreeFenetre(clEnfant.hGetFenetre(), false))
                MontreDans(*clMontree, *clInterne, clMontree->hGetFenetre(), nLangue, nProfondeur + 1);
            m_tabSources.push_back(clInterne);
            m_tabPeintres.push_back(std::make_unique<CPeintre>(std::move(clMontree)));
            Attache(clEnfant, *m_tabPeintres.back());
        }
}
