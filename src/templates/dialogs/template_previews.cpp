#include "templates/dialogs/template_previews.h"

#include "base/files/file_system_operations.h"
#include "base/files/paths.h"
#include "base/host/host_services.h"
#include "base/text/interface_language.h"
#include "base/text/language_catalogue_numbers.h"
#include "base/text/text_helpers.h"
#include "elements/window/window_element.h"
#include "features/templates/template_application.h"
#include "objects/window/window_object.h"
#include "objects/window/window_object_manipulator.h"
#include "platform/host/interface/project/patterns.h"
#include "platform/live/interface/image_component.h"
#include "platform/live/interface/property_ids.h"
#include "templates/model/rad_pattern_zones.h"
#include "templates/model/template_manager.h"
#include "view/document/window_document.h"

namespace {
constexpr const char16_t *COPIE = u"@@", *EXEMPLE = u"FEN_ExempleGabarit.png",
                         *EXEMPLE_US = u"FEN_ExempleGabaritUS.png";
} // namespace

// Files are read on the worker thread; windows are made and drawn on that of the interface.
class CEnumGabaritChampThreadCtx::CCellule final : public CChampThreadCell
{
public:
    CCellule(CEnumGabaritChampThreadCtx& clContexte, const CNomEdition& clGabarit, const CXYString& sImage,
             bool bImageSeule)
        : m_clContexte(&clContexte), m_clGabarit(clGabarit)
    {
        m_clValeur.AffecteChaine(sImage);
        m_pfnLivre = bLivreImageBitmap;
        if (!sImage.bEstVide()) m_pfnPrepareThread = bPrepareImageFichier;
        if (!bImageSeule)
            m_pfnPrepareIHM = [](CChampThread&, CChampThreadCell& cl) { return static_cast<CCellule&>(cl).bDessine(); };
    }

private:
    bool bDessine()
    {
        CTReference<IImagePeinture> clImage = m_clContexte->pDessine(m_clGabarit);
        if (clImage) m_clResultat = std::move(clImage);
        return m_clResultat.has_value();
    }

    const CTReference<CEnumGabaritChampThreadCtx> m_clContexte;
    const CNomEdition m_clGabarit;
};

CEnumGabaritChampThreadCtx::~CEnumGabaritChampThreadCtx() = default;

void CEnumGabaritChampThreadCtx::Reinitialise()
{
    m_sFichier.Vide();
    m_clCopie = nullptr;
    m_clPlateforme = nullptr;
    m_bModeleHote = false;
    m_nPlan = 0;
    m_nModele = -1;
    m_nMiseEnPage = 0;
}

void CEnumGabaritChampThreadCtx::SourceFenetre(CObjetFenetre& clObjet, int nPlan, int nModele, int nMiseEnPage)
{
    Reinitialise();
    m_clCopie = CManipObjetFenetre::pCopieFenetre(clObjet, COPIE);
    m_nPlan = nPlan;
    m_nModele = nModele;
    m_nMiseEnPage = nMiseEnPage;
}

bool CEnumGabaritChampThreadCtx::bSourceFichier(const CXYString& sChemin, IPlateforme* pclPlateforme)
{
    Reinitialise();
    if (!bFichierExiste(sChemin) || !CManipObjetFenetre(FENETRE_NORMALE).pOuvreObjetChemin(sChemin, nullptr, false))
        return false;
    m_sFichier = sChemin;
    m_clPlateforme = CTReference<IPlateforme>(pclPlateforme);
    return true;
}

bool CEnumGabaritChampThreadCtx::bSourceListeHote(int nModele, int nMiseEnPage)
{
    Reinitialise();
    if (!pGetModeleRAD(nModele)) return false;
    m_bModeleHote = true;
    m_nModele = nModele;
    m_nMiseEnPage = nMiseEnPage;
    return true;
}

CTReference<IImagePeinture> CEnumGabaritChampThreadCtx::pDessine(const CNomEdition& clGabarit) const
{
    // Without files to show, the pattern has nothing but the template's window for it.
    if (const stMODELERAD* pstModele = m_bModeleHote ? pGetModeleRAD(m_nModele) : nullptr)
        if (auto* pclService = nAppelleApplicationHote<IServiceModelesHote>(SERVICE_MODELES))
            if (auto clImage = pclService->pGetApercu(
                    *pstModele, clGabarit.sNom.bEstVide() ? CXYString() : clGabarit.sAjouteSuffixeProduit(),
                    m_nMiseEnPage))
                return clImage;
    const CTReference<CObjetFenetre> clObjet = pCreeFenetre();
    return clObjet ? pImageSousGabarit(*clObjet, clGabarit, m_nModele, m_nMiseEnPage,
                                       APPLIQUE_ARBRE | (m_clCopie ? m_dwOptions : APPLIQUE_TOUT))
                   : nullptr;
}

CTReference<CObjetFenetre> CEnumGabaritChampThreadCtx::pCreeFenetre() const
{
    if (m_clCopie) {
        const CXYString sNom = sChaineFormatee(u"%s%08x", COPIE, nIdentifiantAleatoire());
        CTReference<CObjetFenetre> clObjet = CManipObjetFenetre::pCopieFenetre(*m_clCopie, sNom);
        if (clObjet) clObjet->pGetFenetre()->VideAgencements();
        if (clObjet && m_nPlan > 0) clObjet->pGetFenetre()->bEcritProp(PROP_PLAN, m_nPlan);
        return clObjet;
    }
    if (!m_sFichier.bEstVide()) {
        CManipObjetFenetre clManip(FENETRE_NORMALE);
        const CTReference<CObjetFenetre> clObjet(
            static_cast<CObjetFenetre*>(clManip.pOuvreObjetChemin(m_sFichier, nullptr, false).pclGet()));
        _CXErrorModule355 clErreur;
        if (!clObjet || !clObjet->bChargeSiNecessaire(clErreur)) return nullptr;
        if (m_clPlateforme) clObjet->AppliquePlateforme(m_clPlateforme.pclGet());
        return clObjet;
    }
    const CTReference<CObjetFenetre> clObjet(
        CManipObjetFenetre::pCreeObjetFenetre(FENETRE_NORMALE, nullptr, nullptr).release());
    clObjet->InitialiseNouvelObjet(COPIE);
    return clObjet->InitialiseNouvelleFenetre({}, m_clPlateforme.pclGet()) ? clObjet : nullptr;
}

// The picture that the template brings for what is shown; empty without.
CXYString CEnumGabaritChampThreadCtx::sGetImage(const CNomEdition& clGabarit) const
{
    CGabaritManager& clManager = *pGetGabaritManager();
    const auto Existe = [](const CXYString& s) { return bFichierExiste(s) ? s : CXYString(); };
    if (!m_sSuffixe.bEstVide()) {
        CCheminLong clImage(clManager.GetCheminFeuilleStyle(clGabarit));
        clImage.ChangeExtension(nullptr);
        return Existe(sChaineFormatee(u"%s_%s.gif", clImage.pszGetTexte(), m_sSuffixe.sGetChaine()));
    }
    if (m_clCopie || m_bModeleHote || clGabarit.sNom.bEstVide()) return {};
    if (!m_sFichier.bEstVide() && m_clPlateforme) return {}; // the picture shows another platform
    if (m_sFichier.bEstVide()) {
        const CXYString sImage = Existe(clManager.GetImageGabarit(clGabarit, 0));
        return sImage.bEstVide() ? Existe(clManager.GetImageGabarit(clGabarit, 1)) : sImage;
    }
    const CXYString sRepertoire = clManager.GetRepertoireGabarit(clGabarit);
    const bool bUS = nExtraitNombreChaineRessource() != 0;
    const CXYString sImage = Existe(sCheminDans(sRepertoire, bUS ? EXEMPLE_US : EXEMPLE));
    return sImage.bEstVide() ? Existe(sCheminDans(sRepertoire, bUS ? EXEMPLE : EXEMPLE_US)) : sImage;
}

CTReference<CChampThreadCell> CEnumGabaritChampThreadCtx::pCreeCellule(const CNomEdition& clGabarit)
{
    return clCreeCompte<CCellule>(*this, clGabarit, sGetImage(clGabarit), !m_sSuffixe.bEstVide());
}
