#include "modifications/binding/query_changes.h"

#include "autres/commun_editeur/undo/command_objects.h"
#include "base/buffers/buffer_variants.h"
#include "base/host/host_services.h"
#include "module/services/resource_strings.h"
#include "objects/window/window_object.h"
#include "platform/host/interface/project/named_part.h"
#include "platform/host/interface/tools/element_references.h"
#include "platform/mfc/doc.h"

namespace {
class CFoncRemplaceRequete final : public CFoncUtil
{
public:
    CFoncRemplaceRequete(CObjetFenetre& clObjet, CTReference<IPartieNommee> clRequete)
        : m_clObjet(clObjet), m_clRequete(std::move(clRequete))
    {
    }
    bool bExecute(CDocument* pclDoc, CView*) override
    {
        const CXYString sNom = m_clRequete->sGetNom();
        CTReference<IPartieNommee> clActuelle = m_clObjet.pGetPartieAvecReference(sNom);
        if (!clActuelle || !m_clObjet.RemplacePartie(sNom, m_clRequete.pclGet())) return false;
        m_clRequete = std::move(clActuelle);
        m_clObjet.AppliqueContenuInitialTous(); // any control may show its records
        if (pclDoc) pclDoc->UpdateAllViews(nullptr);
        return true;
    }
    bool bAnnule(CDocument* pclDoc, CView* pclVue) override { return bExecute(pclDoc, pclVue); }
    void sGetDescription(CXYString& sTexte) override { bFormateRessourceXY(4603, sTexte, m_clRequete->sGetNom()); }
    const char16_t* pszGetNomCommande() override { return u"SynchroniseRequete"; }

private:
    CObjetFenetre& m_clObjet;
    CTReference<IPartieNommee> m_clRequete; // the one to put next
};
} // namespace

CTReference<IPartieNommee> pCopieRequete(IPartieNommee& clRequete)
{
    auto* pclService = nAppelleApplicationHote<IServicePartiesHote>(SERVICE_REQUETES);
    if (!pclService) return nullptr;
    OnStack<CKXBuffer> clTexte;
    clRequete.Ecrit(clTexte);
    OnStack<CKXBufferOwnerMemory> clLu(clTexte.pGetDonnees(), clTexte.nGetTailleActuelle());
    return pclService->pDecodePartie(clRequete.sGetNom(), clLu);
}

std::unique_ptr<CFoncUtil> pCreeModifRequete(CObjetFenetre& clObjet, const CTReference<IPartieNommee>& clAvant)
{
    CTReference<IPartieNommee> clActuelle =
        clAvant ? clObjet.pGetPartieAvecReference(clAvant->sGetNom()) : CTReference<IPartieNommee>();
    if (!clActuelle || !clObjet.RemplacePartie(clAvant->sGetNom(), clAvant.pclGet())) return nullptr;
    return pCreeRemplaceRequete(clObjet, std::move(clActuelle));
}

std::unique_ptr<CFoncUtil> pCreeRemplaceRequete(CObjetFenetre& clObjet, CTReference<IPartieNommee> clRequete)
{
    return std::make_unique<CFoncRemplaceRequete>(clObjet, std::move(clRequete));
}
