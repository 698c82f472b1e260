#pragma once

#include "editing/transfer/drag_outlines.h"
#include "modifications/clipboard/paste_creation.h"
#include "module/services/static_registrations.h"
#include "platform/host/interface/code/object_code.h"
#include "platform/windows/shell.h"
#include "tests/modifications/fenetre_modifiee.h"

class CFenetreCollee : public CFenetreModifiee
{
protected:
    std::unique_ptr<CFoncColleDataObjetCreation> pclColle(POINT pt, CEBase* pclCible = nullptr,
                                                          UINT nFormat = g_cfKXGroup)
    {
        COleDataObject clDonnees;
        EXPECT_TRUE(clDonnees.AttachClipboard());
        return std::make_unique<CFoncColleDataObjetCreation>(pclCible, clDonnees, nullptr, nFormat, pt);
    }
    // In this order, from the ones that are selected after a paste.
    std::vector<std::u16string> tabNomsSelection()
    {
        std::vector<std::u16string> tab;
        for (const CEBase* pcl : tabGetSelection(m_pclVue)) tab.push_back(pcl->sGetNom().sGetChaine());
        return tab;
    }
    CEBase& clElement(const char16_t* pszNom)
    {
        CEBase* pcl = m_pclDoc->pGetObjetFenetre()->pChercheElementParNom(pszNom);
        EXPECT_TRUE(pcl) << CTStringUTF8(pszNom);
        return pcl ? *pcl : clFenetre();
    }
    static void PoseDonnees(CLIPFORMAT cfFormat, const void* pDonnees, std::size_t nTaille)
    {
        auto* pclSource = new COleDataSource;
        HGLOBAL hBloc = nullptr;
        EXPECT_TRUE(bCopieDansGlobal(hBloc, pDonnees, nTaille));
        pclSource->CacheGlobalData(cfFormat, hBloc);
        pclSource->SetClipboard();
    }
    static void PoseTexte(CLIPFORMAT cfFormat, const std::u16string& s)
    {
        PoseDonnees(cfFormat, s.c_str(), (s.size() + 1) * sizeof(char16_t));
    }
    static void PoseFichiers(const std::vector<std::u16string>& tabChemins)
    {
        auto* pclSource = new COleDataSource;
        pclSource->CacheGlobalData(CF_HDROP, hCreeListeFichiers(tabChemins));
        pclSource->SetClipboard();
    }
    std::u16string sCode(const CEBase& clElement, int nEvenement = 18)
    {
        CXYString s;
        m_pclDoc->pGetObjetFenetre()->pGetObjetCode()->bGetCode(clElement.NomComplet(), nEvenement, s);
        return s.sGetChaine();
    }
};
