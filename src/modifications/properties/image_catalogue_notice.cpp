#include "modifications/properties/image_catalogue_notice.h"

#include "base/host/host_services.h"
#include "base/text/text_helpers.h"
#include "elements/base/control_element.h"
#include "elements/base/element_state.h"
#include "elements/looks/control_pictures.h"
#include "modifications/properties/control_property_change.h"
#include "objects/window/edited_document.h"
#include "platform/host/interface/tools/image_catalogue.h"

namespace {
class CNotifCatalogueFenetre final : public CImplAddRefRelease<INotifCatalogue>
{
public:
    CNotifCatalogueFenetre(CEChamp& clChamp, CDocEdite& clDoc)
        : m_clChamp(clChamp), m_clDoc(clDoc), m_pclModele(clDoc.GetDocTemplate())
    {
    }
    stINFOCATALOGUE& stGetInfo() { return m_stInfo; }

    int nGetVersion() override { return 3; }
    int nGetMode() override { return m_stInfo.nMode; }
    int nGetGenre() override { return 1; }
    CXYString sGetDescription() override { return m_stInfo.sDescription; }
    SIZE GetTaille() override { return m_stInfo.taille; }
    bool bMemeDemande(INotifCatalogue& clAutre) override
    {
        return clAutre.nGetGenre() == nGetGenre() && !clAutre.sGetDescription().bEstVide() &&
               nCompareChaine(clAutre.sGetDescription(), m_stInfo.sDescription,
                              COMPARE_SANS_CASSE | COMPARE_SANS_ACCENT) == 0;
    }
    // Nobody sees the control while its window runs, or another document is in front.
    bool bValide() override
    {
        return m_stInfo.nProprieteImage >= 0 && bDocumentOuvert() && pGetVueActive(m_clDoc) &&
               m_clDoc.pGetObjetFenetre()->bContientElement(&m_clChamp) && !m_clChamp.bTesteEtat(ETAT_FIXE_PAR_MODELE);
    }
    bool bApplique(const CXYString& sImage, int nNbEtats) override;

private:
    // Looks for the document by its address only: it may be gone.
    bool bDocumentOuvert() const
    {
        for (POSITION pos = m_pclModele ? m_pclModele->GetFirstDocPosition() : nullptr; pos;)
            if (m_pclModele->GetNextDoc(pos) == &m_clDoc) return true;
        return false;
    }
    bool bChange(int nPropriete, const CAny& clValeur)
    {
        return m_clDoc.bExecuteFoncUtil(
                   pCreeModifPropChamp(m_clChamp, nPropriete, clValeur, m_clDoc.nGetLangueCourante()), nullptr) ==
               eEXECUTION::FAIT;
    }

    CEChamp& m_clChamp;
    CDocEdite& m_clDoc;
    const CDocTemplate* const m_pclModele;
    stINFOCATALOGUE m_stInfo;
};

// The picture and its number of states are undone together.
bool CNotifCatalogueFenetre::bApplique(const CXYString& sImage, int nNbEtats)
{
    if (!bValide()) return false;
    const bool bEtats = m_stInfo.nProprieteEtats >= 0;
    CContremaitre& clContremaitre = m_clDoc.clGetContremaitre();
    if (bEtats && clContremaitre.DebutModification({}) != eEXECUTION::FAIT) return false;
    const bool bFait = bChange(m_stInfo.nProprieteImage, CAny(sCheminImageGarde(m_clChamp, sImage)));
    if (bFait && bEtats) bChange(m_stInfo.nProprieteEtats, CAny(nNbEtats));
    if (bEtats) clContremaitre.bFinModification();
    return bFait;
}
} // namespace

void NotifieCatalogue(CEChamp* pclChamp, CDocEdite& clDoc)
{
    auto* pclCatalogue = nAppelleApplicationHote<ICatalogueImages>(SERVICE_CATALOGUEIMAGES);
    if (!pclCatalogue) return;
    CTReference<CNotifCatalogueFenetre> clNotif;
    if (pclChamp) clNotif = clCreeCompte<CNotifCatalogueFenetre>(*pclChamp, clDoc);
    if (clNotif && !pclChamp->bConstruitTexteInfo(clNotif->stGetInfo())) clNotif = nullptr;
    pclCatalogue->Notifie(clNotif);
}
