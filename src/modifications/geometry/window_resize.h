#pragma once
// The edited window gets another size.

#include "autres/commun_editeur/undo/command_objects.h"
#include "features/layouts/layout_dissociation.h"
#include "features/templates/inheritance_bookkeeping.h"
#include "modifications/common/saved_geometry.h"
#include "modifications/common/saved_values.h"
#include "modifications/common/selected_elements.h"
#include "objects/platforms/window_platforms.h"

#include <memory>

class CDocEdite;
class CEFenetre;

constexpr DWORD TAILLEFENETRE_DECALE = 0x1;  // the content and the guides of the rulers move by the difference
constexpr DWORD TAILLEFENETRE_ANCRE = 0x2;   // anchored controls follow
constexpr DWORD TAILLEFENETRE_DEFILE = 0x4;  // the view scrolls, so that the content stays where it is seen
constexpr DWORD TAILLEFENETRE_CLIENT = 0x8;  // the size is that of the client area
constexpr DWORD TAILLEFENETRE_CADRE = 0x10;  // the client area has it already, but for the frame, which has changed
constexpr DWORD TAILLEFENETRE_TOUS = 0x20;   // in all layouts: what lies there has nothing to follow
constexpr DWORD TAILLEFENETRE_BANDES = 0x40; // then, too, bands keep to their side

class CChangeTailleFenetre final : public CFoncUtil, public CFoncSubHeritage, public CFoncSubAgencement
{
public:
    CChangeTailleFenetre() = default; // for the automation
    CChangeTailleFenetre(SIZE taille, DWORD dwOptions) : m_taille(taille), m_dwOptions(dwOptions) {}

    bool bExecute(CDocument* pclDoc, CView* pclVue) override;
    bool bAnnule(CDocument* pclDoc, CView* pclVue) override;
    bool bRefait(CDocument* pclDoc, CView* pclVue) override;
    void SurRefus(CDocument* pclDoc, CView* pclVue) override;

    unsigned nGetTexteDescription() override { return 2604; } // "changement de taille de la fenêtre"
    bool bGetParametres(CXYString& sTexte) override;
    bool bInitialiseDepuisPilote(IPiloteCommande& clParametres, CDocument* pclDoc, CView* pclVue) override;
    std::unique_ptr<CFoncUtil> pCreeCopieRejeu(CDocument* pclDoc, CView* pclVue) override;
    eREJEU nPrepareRejeu(CDocument* pclDoc, CView* pclVue, CReplayFoncUtil& clRejoueur) override;

private:
    void GardeAutresAgencements(CDocEdite& clDoc, bool bSuivent);
    void Accompagne(CDocEdite& clDoc, CView* pclVue, SIZE difference) const;
    bool bEchange(CDocument* pclDoc, CView* pclVue);

    SIZE m_taille{}; // to set next
    CCadreGarde m_clCadre;
    DWORD m_dwOptions = 0;
    bool m_bExecute = false;
    CValeursSauvees m_clValeurs; // the limits, which the change may move
    CGeometrieSauvee m_clGeometrie;
};
