#pragma once
// Pasted or dropped data become styles of a sheet's document.

#include "modifications/clipboard/paste_formats.h"
#include "modifications/common/selected_elements.h"
#include "platform/host/interface/code/object_code.h"

#include "base/containers/reference_counting.h"

class CDocEdite;

class CGabaritColleDataObjet final : public CGroupeFoncUtil, public CColleDataObjet
{
    DECLARE_CLASSE_RUNTIME(CGroupeFoncUtil)

    CGabaritColleDataObjet(); // for the automation
    // A parent of null is the window. The corner of the first control goes to the point.
    CGabaritColleDataObjet(CEBase* pclParent, COleDataObject& clDonnees, POINT pt, UINT nFormat);
    ~CGabaritColleDataObjet() override;

    bool bExecute(CDocument* pclDoc, CView* pclVue) override;
    bool bAnnule(CDocument* pclDoc, CView* pclVue) override;
    bool bRefait(CDocument* pclDoc, CView* pclVue) override;
    void OublieRefaire() override;

    void sGetDescription(CXYString& sTexte) override { DecritColle(sTexte); }
    const char16_t* pszGetNomCommande() override { return u"GabaritCollePressePapier"; }
    bool bGetParametres(CXYString& sTexte) override;
    bool bInitialiseDepuisPilote(IPiloteCommande& clParametres, CDocument* pclDoc, CView* pclVue) override;

private:
    struct stCOLLE
    {
        CEBase* pclElement;
        std::unique_ptr<CEBase> pclHors{}; // the element, while it isn't in the window
        CTReference<ICodeDetache> clCode{};
        int nIndice = -1;
    };
    struct stREPONSES;

    bool bCreeChamps() const override { return true; }
    bool bColle(CDocEdite& clDoc);
    bool bColleGroupeObjets(CDocEdite& clDoc);
    bool bColleTexte(CDocEdite& clDoc);
    bool bColleImage(CDocEdite& clDoc);
    bool bColleFichiersWindows(CDocEdite& clDoc);
    bool bColleFichier(CDocEdite& clDoc, const CXYString& sChemin, const CXYString& sNom);
    // Of the same name and type; null without.
    static CEBase* pChercheHomonyme(CDocEdite& clDoc, const CEBase& clElement);
    bool bAjouteChampGabarit(CDocEdite& clDoc, std::unique_ptr<CEBase> pclElement, bool bRemplace);
    void Montre(CDocEdite& clDoc) const;

    CEBase* m_pclParent = nullptr;
    bool m_bMemePlace = false;
    std::vector<stCOLLE> m_tabColles;
};
