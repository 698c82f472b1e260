// Which buttons of the ribbon drop down ready-made looks, and where their catalogues lie.

#include "autres/commun_editeur/undo/document_undo_layer.h"
#include "base/files/file_system_operations.h"
#include "base/host/host_services.h"
#include "elements/window/window_element.h"
#include "modifications/controls/control_creation_table.h"
#include "module/services/static_registrations.h"
#include "objects/platforms/platform_rules.h"
#include "platform/host/interface/application/thread_context.h"
#include "platform/windows/user.h"
#include "view/document/template_document.h"
#include "view/document/window_document.h"
#include "view/panes/picker_dialogs.h"
#include "view/ribbon/ribbon_popups.h"

#include <algorithm>

namespace {
struct stCATALOGUE
{
    UINT nCommande;
    std::vector<int> tabTypes; // that are kept of it
    const char16_t* pszFichier;
};

const stCATALOGUE* pChercheCatalogue(UINT nCommande)
{
    static const stCATALOGUE s_tab[] = {{32772, {2}, u"SCSaisie"},      {32839, {4}, u"SCBouton"},
                                        {32896, {6}, u"SCSelecteur"},   {32897, {5, 132}, u"SCInterrupteur"},
                                        {33027, {14}, u"SCCombo"},      {32773, {3, 4}, u"SCLibelle"},
                                        {33641, {40}, u"SCSuperchamp"}, {32958, {10, 113}, u"SCJauge"},
                                        {35228, {85}, u"SCRating"},     {35256, {93}, u"SCPub"},
                                        {35930, {30}, u"SCGalerie"}};
    const auto* pst = std::ranges::find(s_tab, nCommande, &stCATALOGUE::nCommande);
    return pst == std::end(s_tab) ? nullptr : pst;
}

// One for the window's own platform comes first. Empty when there is none.
CXYString sGetCheminCatalogue(const stCATALOGUE& st, const CEFenetre& clFenetre)
{
    char16_t szDossier[nTAILLE_CHEMIN];
    IContexteThread* pclContexte = pGetContexteThreadCourant();
    if (!pclContexte || !pclContexte->bGetRepertoire(u"Data", szDossier, nTAILLE_CHEMIN)) return {};
    const bool bMobile = clFenetre.bPlateformeMobile();
    const CFenPlateformeBase* pclPlateforme = clFenetre.pGetPlateforme();
    const CXYString sPlateforme(pclPlateforme ? pclPlateforme->sGetIdentifiant() : u"");
    const auto sChemin = [&](const CXYString& sSuffixe) {
        return sChaineFormatee(u"%s\\%s\\%s%s.%s", szDossier, bMobile ? u"KM" : u"KX", st.pszFichier,
                               sSuffixe.sGetChaine(), bMobile ? u"kmw" : u"kxw");
    };
    if (!sPlateforme.bEstVide())
        if (const CXYString s = sChemin(sChaineFormatee(u"_%s", sPlateforme.sGetChaine())); bFichierExiste(s)) return s;
    const CXYString s = sChemin({});
    return bFichierExiste(s) ? s : CXYString();
}

CObjetFenetre* pGetObjetEdite()
{
    const CView* pclVue = pGetVueActive();
    auto* pclDoc = pclVue ? dynamic_cast<CDocFenetre*>(pclVue->GetDocument()) : nullptr;
    CObjetFenetre* pclObjet = pclDoc ? pclDoc->pGetObjetFenetre() : nullptr;
    return pclObjet && pclObjet->pGetFenetre() ? pclObjet : nullptr;
}

class CPopupDerouleBouton final : public CImplInterfaceAddRefRelease<IPopupKSBarreBouton>
{
public:
    explicit CPopupDerouleBouton(UINT nCommande) : m_nCommande(nCommande) {}

    bool bCreePopup(HWND hParent) override
    {
        const stCATALOGUE* pst = pChercheCatalogue(m_nCommande);
        CObjetFenetre* pclObjet = pGetObjetEdite();
        const CXYString sChemin = pst && pclObjet ? sGetCheminCatalogue(*pst, *pclObjet->pGetFenetre()) : CXYString();
        if (sChemin.bEstVide()) return false;
        m_clSource = clCreeCompte<CSCSourceFen>(sChemin);
        if (!m_clSource->bCharge()) return false;
        m_clControleur = clCreeCompte<CSCControleurFen>(*pclObjet);
        m_clSource->Filtre(pst->tabTypes);
        m_hParent = hParent;
        return true;
    }

    int nAffiche(const RECT& rcBouton) override
    {
        if (!m_clSource || !m_clControleur) return 0;
        CFPopupSelecteurChamps clPopup(*m_clSource, *m_clControleur, m_hParent);
        clPopup.FixeVierge(m_nCommande, g_nMsgSelecteurChampNouveau);
        return clPopup.bChoisit(rcBouton);
    }

    COLORREF nGetCouleurFond() override { return ::GetSysColor(COLOR_WINDOW); }

private:
    const UINT m_nCommande;
    HWND m_hParent = nullptr;
    CTReference<CSCSourceFen> m_clSource;
    CTReference<CSCControleurFen> m_clControleur;
};

// With Ctrl the plain control is meant. Style sheets take no ready-made controls.
IPopupKSBarreBouton* pCreePopupDerouleBouton(UINT nCommande)
{
    const CView* pclVue = pGetVueActive();
    if (::GetKeyState(VK_CONTROL) < 0 || !pclVue || dynamic_cast<CDocGabaritChamp*>(pclVue->GetDocument()) ||
        !pChercheCatalogue(nCommande))
        return nullptr;
    return new CPopupDerouleBouton(nCommande);
}

// A group of the galleries by its name, in the language of the catalogue or the other. The user puts it down.
class COleDropSelecteurChamp
{
public:
    explicit COleDropSelecteurChamp(CObjetFenetre& clObjet) : m_clObjet(clObjet) {}

    bool bCreeGroupeParNom(std::initializer_list<const char16_t*> tabNoms) const
    {
        constexpr UINT GALERIES = 35930; // also of the other command
        const stCATALOGUE* pst = pChercheCatalogue(GALERIES);
        const CXYString sChemin = sGetCheminCatalogue(*pst, *m_clObjet.pGetFenetre());
        if (sChemin.bEstVide()) return false;
        const auto clSource = clCreeCompte<CSCSourceFen>(sChemin);
        if (!clSource->bCharge()) return false;
        clSource->Filtre(pst->tabTypes);
        const auto clControleur = clCreeCompte<CSCControleurFen>(m_clObjet);
        for (const char16_t* pszNom : tabNoms)
            for (int i = 0; const stTYPESC* pstType = clSource->pGetType(i); ++i)
                for (const stCATEGORIESC& stCategorie : pstType->tabCategories)
                    for (const auto& pclGroupe : stCategorie.tabGroupes)
                        if (_wcsicmp(pclGroupe->sGetNom(), pszNom) == 0)
                            return clControleur->pCreeAction(*pclGroupe)->bExecute(), true; // or gives up
        return false;
    }

private:
    CObjetFenetre& m_clObjet;
};

bool bCreeGalerie(CObjetFenetre& clObjet, UINT nCommande)
{
    constexpr UINT EN_COLONNES = 35931;
    const COleDropSelecteurChamp cl(clObjet);
    return nCommande == EN_COLONNES ? cl.bCreeGroupeParNom({u"GalerieColonne", u"GalleryColumn"})
                                    : cl.bCreeGroupeParNom({u"GalerieLigne", u"GalleryRow"});
}

const bool s_bDeclare = [] {
    clGetPopupsRuban().pfnDerouleBouton = pCreePopupDerouleBouton;
    pfnGetCreationGalerie() = bCreeGalerie;
    return true;
}();
} // namespace
