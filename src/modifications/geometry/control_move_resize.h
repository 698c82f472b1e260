#pragma once
// Command that changes the place and size of one element.

#include "features/arrange/tab_order_commands.h"
#include "features/layouts/layout_dissociation.h"
#include "features/templates/inheritance_bookkeeping.h"
#include "modifications/common/change_for_each.h"
#include "modifications/common/saved_geometry.h"

class CDocEdite;

// What the change does besides.
constexpr DWORD CHANGETAILLE_CONTENU = 0x2;       // the inside of a container follows
constexpr DWORD CHANGETAILLE_AGENCEMENTS = 0x200; // other layouts of the window keep what they have, if they should

constexpr DWORD CHANGETAILLE_AUBORD = 0x400; // a bar that makes room for others, which stay where they are

// In a toolbar only the size changes: the bar places what it holds.
class CChangePosTailleChamp final : public CGroupeFoncUtil,
                                    public CFoncSubHeritage,
                                    public CFoncSubAgencement,
                                    public CMultiFoncUtilItem
{
public:
    CChangePosTailleChamp() = default; // for the automation
    CChangePosTailleChamp(CEBase& clElement, const RECT& rc, DWORD dwMode);
    // With the frame inside, and the one around, of controls that have them. An empty one stays as it is.
    CChangePosTailleChamp(CEBase& clElement, const RECT& rc, const RECT& rcInterne, DWORD dwMode);
    CChangePosTailleChamp(CEBase& clElement, const RECT& rc, const RECT& rcInterne, const RECT& rcExterne,
                          DWORD dwMode);

    bool bExecute(CDocument* pclDoc, CView* pclVue) override;
    bool bAnnule(CDocument* pclDoc, CView* pclVue) override;
    bool bRefait(CDocument* pclDoc, CView* pclVue) override;
    void SurRefus(CDocument* pclDoc, CView* pclVue) override;

    void sGetDescription(CXYString& sTexte) override;
    bool bGetParametres(CXYString& sTexte) override;
    bool bInitialiseDepuisPilote(IPiloteCommande& clParametres, CDocument* pclDoc, CView* pclVue) override;

    // Done again, a move has the same offset; a new width or height stays what it is.
    std::unique_ptr<CFoncUtil> pCreeCopieRejeu(CDocument* pclDoc, CView* pclVue) override;
    bool bConcerneRejeu(CReplayFoncUtilSelection& clSelection, CDocument* pclDoc, CView* pclVue,
                        CReplayFoncUtil& clRejoueur) override;
    CFoncUtil* pGetFoncUtil() override { return this; }
    CMultiFoncUtilItem* pClone(CDocument* pclDoc, CView* pclVue) override;
    eCIBLE nAssocieElement(int nCible, CDocument* pclDoc, CView* pclVue) override;

private:
    enum eCHANGEMENT : DWORD
    {
        CHANGE_POSITION = 0x1,
        CHANGE_TAILLE = 0x2,
        CHANGE_CADRES = 0x4
    };
    struct stRECTANGLES
    {
        RECT rc{}, rcInterne{}, rcExterne{};
    };

    static stRECTANGLES stDe(const CEBase& clElement);
    void CompareRect();
    void FixeRectangles(const stRECTANGLES& st);
    void ApresModification(CDocEdite& clDoc);

    CEBase* m_pclElement = nullptr;
    stRECTANGLES m_stCible;
    DWORD m_dwChange = 0;
    DWORD m_dwMode = 0;
    CGeometrieSauvee m_clGeometrie;
    stRECTANGLES m_stAvant; // the first execution's, for doing the same to another element
    CMajOrdreNavAuto m_clOrdre;
};

// With an inner frame when one is given.
std::unique_ptr<CFoncUtil> pCreeChangePosTailleChamp(CEBase& clElement, const RECT& rc, const RECT* prcInterne,
                                                     DWORD dwMode);
