#include "description/framework/control_preview.h"

#include "base/buffers/buffer_variants.h"
#include "dialogs/runtime/named_control_access.h"
#include "elements/base/control_element.h"
#include "elements/base/element_factory.h"
#include "elements/window/window_element.h"
#include "module/services/resource_strings.h"
#include "module/services/text_ids.h"
#include "objects/platforms/platform_rules.h"
#include "platform/live/interface/gateway.h"
#include "platform/live/interface/live_window.h"
#include "platform/live/interface/property_ids.h"

namespace {

constexpr SIZE TAILLE_FENETRE{1024, 1024};
constexpr POINT HORS_ECRAN{-4000, -4000};

bool bAVolets(int nType) { return nType == TYPE_ONGLET || nType == TYPE_BOITEAOUTILS || nType == TYPE_RUBAN; }

// The window knows where the images of the control are, and in which unit it is measured.
CTReference<IFenetreVivante> pCreeFenetre(const CEBase& clElement, HWND hOnglet)
{
    auto pclFenetre = CTReference<IFenetreVivante>::Adopte(g_pclPasserelle->pDonneFenetre());
    pclFenetre->FixeModeSupport(true);
    if (const CEFenetre* pclEditee = clElement.pGetFenetre(); pclEditee && pclEditee->pGetObjetAssocie()) {
        if (const IFenetreVivante* pclVivante = pclEditee->pGetObjetAssocie()->pCastFenetre())
            pclFenetre->FixeChemin(pclVivante->sGetChemin());
        pclFenetre->FixeReglage(PROP_ATTUNITEXYMULTIPLATEFORME, pclEditee->nLitProp(PROP_ATTUNITEXYMULTIPLATEFORME));
    }
    pclFenetre->FixeTaille(TAILLE_FENETRE);
    pclFenetre->FixePosition(HORS_ECRAN);
    pclFenetre->bCreeFenetre(hOnglet, true);
    ShowWindow(pclFenetre->hGetFenetre(), SW_HIDE); // the window would cover the buttons of the tab
    return pclFenetre;
}

// A ribbon shows its looks only with a group.
void AjouteRegroupement(IObjetVivant& clVolet)
{
    constexpr SIZE TAILLE_CONTENU{250, 10};
    IObjetVivant* pclGroupe = clVolet.pCreeDans(eListeVivante::REGROUPEMENTS, -1);
    pclGroupe->bEcritPropriete(PROP_LIBELLE, CAny(sTexteRessource(TEXTE_REGROUPEMENT).sGetChaine()));
    const auto pclContenu = CTReference<IObjetVivant>::Adopte(g_pclPasserelle->pDonneObjet(TYPE_LIBELLE));
    pclContenu->FixeTaille(TAILLE_CONTENU);
    pclGroupe->Insere(eListeVivante::CHAMPS, -1, pclContenu.pclGet());
}

void SimplifieVolets(IObjetVivant& clVivant)
{
    constexpr int VOLETS_MAX = 5;
    using enum eListeVivante;
    while (IObjetVivant* pclEnTrop = clVivant.pGet(VOLETS, VOLETS_MAX)) clVivant.Retire(VOLETS, pclEnTrop);
    IObjetVivant* pclPremier = clVivant.pGet(VOLETS, 0);
    if (clVivant.nGetType() == TYPE_RUBAN && pclPremier && pclPremier->nNb(REGROUPEMENTS) == 0)
        AjouteRegroupement(*pclPremier);
    for (int i = 0; IObjetVivant* pclVolet = clVivant.pGet(VOLETS, i); ++i)
        pclVolet->bEcritPropriete(PROP_ETATINITIAL, CAny(0));
    clVivant.bEcritPropriete(PROP_VALEURINITIALE, CAny(0));
}

void Charge(IObjetVivant& clVivant, const CEBase& clElement, const CApercuChamp::CPrepare& fPrepare)
{
    const bool bVolets = bAVolets(clElement.nGetTypeElement());
    OnStack<CKXBuffer> clDonnees;
    clElement.pGetObjetAssocie()->Ecrit(clDonnees, bVolets ? ECRITVIVANT_SANSVOLETS : 0);
    clDonnees.Deplace(0);
    const int nEtat = clVivant.nGetEtat();
    clVivant.FixeEtat(0);
    clVivant.Lit(clDonnees);
    clVivant.FixePosition({0, 0});
    if (const SIZE taille = clVivant.GetTaille(); taille.cy == 0) // the table of a combo is as high as its rows need
        clVivant.FixeTaille({taille.cx, clElement.GetTailleDefaut().cy});
    clVivant.FixeEtat(nEtat);
    if (fPrepare) fPrepare(clVivant);
    if (bVolets) SimplifieVolets(clVivant);
    for (const auto& [nId, nValeur] : {std::pair(PROP_APERCU, 1), {PROP_PLAN, 0}, {PROP_BARREOUTILSVISIBLE, 0}})
        clVivant.bEcritPropriete(nId, CAny(nValeur));
}

} // namespace

void RangeParties(IObjetVivant& clVivant, eListeVivante eListe, const CPartiesApercu& tabVoulues)
{
    std::vector<CTReference<IObjetVivant>> tabAvant;
    while (IObjetVivant* pcl = clVivant.pGet(eListe, 0)) {
        tabAvant.emplace_back(pcl);
        clVivant.Retire(eListe, pcl);
    }
    for (const auto& [nSource, tabValeurs] : tabVoulues) {
        const bool bPresente = nSource >= 0 && nSource < std::ssize(tabAvant);
        IObjetVivant* pcl =
            bPresente ? tabAvant[static_cast<std::size_t>(nSource)].pclGet() : clVivant.pCreeDans(eListe, -1);
        if (bPresente) clVivant.Insere(eListe, -1, pcl);
        for (const auto& [nId, sValeur] : tabValeurs) pcl->bEcritPropriete(nId, CAny(sValeur));
    }
}

CApercuChamp::CApercuChamp(CEBase& clElement, HWND hOnglet, UINT nOptionsDessin, int nZoom, const CPrepare& fPrepare)
    : m_nOptionsDessin(nOptionsDessin),
      m_pclFenetre(pCreeFenetre(clElement, hOnglet)),
      m_clStatique(nOptionsDessin, nZoom)
{
    const int nType = clElement.nGetTypeElement();
    if (!clElement.pCastCEChamp() || !clElement.pGetObjetAssocie() || !bTypeCreable(nType)) return;
    const auto pclVivant = CTReference<IObjetVivant>::Adopte(g_pclPasserelle->pDonneObjet(nType));
    m_pclFenetre->AttacheChamp(pclVivant.pclGet(), -1);
    Charge(*pclVivant, clElement, fPrepare);
    if (const CFenPlateformeBase* pclPlateforme = clElement.pGetPlateformeElement()) {
        pclPlateforme->AppliqueAObjet(m_pclFenetre.pclGet());
        pclPlateforme->AppliqueAObjet(pclVivant.pclGet());
    }
    m_pclCopie.reset(CreeEChampSelonType(nType, nullptr, pclVivant.pclGet(), false)->pCastCEChamp());
    m_pclCopie->bCreeFenetreApercu(m_pclFenetre->hGetFenetre());
    m_pclCopie->bEcritPropBase(PROP_VISIBLE, CAny(1));
    m_pclCopie->RafraichitContenuInitial();
    m_tailleCorps = GetTailleCorps();
    TientOptions();
}

CApercuChamp::~CApercuChamp()
{
    if (m_clStatique.m_hWnd) m_clStatique.DestroyWindow();
    m_pclCopie.reset();
    m_pclFenetre->DetruitFenetre();
}

void CApercuChamp::Montre(HWND hZone)
{
    if (m_pclCopie && hZone && !m_clStatique.m_hWnd)
        m_clStatique.bCree(this, m_pclFenetre->hGetFenetre(), CWnd::FromHandle(hZone));
}

SIZE CApercuChamp::GetTailleCorps() const
{
    RECT rc = m_pclCopie->GetRect();
    if (const IObjetLibelle* pclLibelle = m_pclCopie->pGetObjetLibelle()) rc = pclLibelle->GetRectCorps(rc);
    return rc.GetTaille();
}

void CApercuChamp::TientOptions()
{
    SIZE taille;
    RECT rc;
    if (!m_pclCopie->pCastCEChampSelecteurInterrupteurBase() || !m_pclCopie->bGetTailleAjustee(taille, rc, true))
        return;
    taille = GetTaille();
    Redimensionne(std::max(taille.cx, rc.nLargeur()), std::max(taille.cy, rc.nHauteur()));
}

// What the caption leaves of the copy keeps its size.
void CApercuChamp::Actualise()
{
    if (!m_pclCopie) return;
    m_pclCopie->ReappliqueStyle();
    if (m_pclCopie->bACadreInterne()) {
        const SIZE taille = GetTaille(), tailleCorps = GetTailleCorps();
        Redimensionne(taille.cx + m_tailleCorps.cx - tailleCorps.cx, taille.cy + m_tailleCorps.cy - tailleCorps.cy);
    }
    TientOptions();
}

void CApercuChamp::Dessine(HDC hDC) const
{
    if (m_pclCopie)
        SendMessageW(m_pclCopie->pGetHwnd(), WM_PRINTCLIENT, reinterpret_cast<WPARAM>(hDC), m_nOptionsDessin);
}

SIZE CApercuChamp::GetTaille() { return m_pclCopie ? m_pclCopie->pGetChampVivant()->GetTaille() : SIZE{}; }

HWND CApercuChamp::hGetFenetre() { return m_pclCopie->pGetHwnd(); }

void CApercuChamp::Redimensionne(int nLargeur, int nHauteur)
{
    m_pclCopie->pGetChampVivant()->FixeTaille({nLargeur, nHauteur});
}
