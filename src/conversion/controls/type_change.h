#pragma once
// A control becomes one of another type. That takes its place, its name, its code, and as much of its content and looks
// as both types have; one step undoes it all.

#include "autres/commun_editeur/undo/command_objects.h"
#include "base/text/shared_text.h"
#include "conversion/controls/control_successor.h"
#include "modifications/common/change_for_each.h"

class CDocEdite;
class CEBase;

class CFoncTransforme final : public CGroupeFoncUtil, public CMultiFoncUtilItem
{
    DECLARE_CLASSE_RUNTIME(CGroupeFoncUtil)

    CFoncTransforme() = default; // for the automation
    explicit CFoncTransforme(CEBase& clSource, int nType, DWORD dwOptions = 0)
        : m_pclSource(&clSource), m_nType(nType), m_dwOptions(dwOptions)
    {
    }

    CEBase* pGetResultat() const { return m_pclResultat; } // null before it is made

    bool bExecute(CDocument* pclDoc, CView* pclVue) override;
    bool bAnnule(CDocument* pclDoc, CView* pclVue) override;
    bool bRefait(CDocument* pclDoc, CView* pclVue) override;
    void sGetDescription(CXYString& sTexte) override;
    bool bGetParametres(CXYString& sTexte) override;
    bool bInitialiseDepuisPilote(IPiloteCommande& clParametres, CDocument* pclDoc, CView* pclVue) override;

    std::unique_ptr<CFoncUtil> pCreeCopieRejeu(CDocument* pclDoc, CView* pclVue) override;
    bool bConcerneRejeu(CReplayFoncUtilSelection& clSelection, CDocument* pclDoc, CView* pclVue,
                        CReplayFoncUtil& clRejoueur) override;
    CFoncUtil* pGetFoncUtil() override { return this; }
    CMultiFoncUtilItem* pClone(CDocument* pclDoc, CView* pclVue) override;
    eCIBLE nAssocieElement(int nCible, CDocument* pclDoc, CView* pclVue) override;

private:
    bool bTransforme(CDocEdite& clDoc);
    bool bRetireSansSuite(CDocEdite& clDoc, const stSUCCESSION& st) const;

    CEBase* m_pclSource = nullptr;
    CEBase* m_pclResultat = nullptr;
    int m_nType = -1;
    DWORD m_dwOptions = 0;
    CXYString m_sNom; // of the source, once it runs
};

// No template holds it as it is; an instance may leave its own.
bool bPeutChangerDeType(const CEBase& clElement);
