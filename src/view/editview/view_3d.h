#pragma once
// The edited window seen in space, in the view itself. Its renderer comes from the host; keys and the wheel move the
// camera, a click selects, and most commands rest meanwhile.

#include "autres/commun_editeur/documents/deletion_guard.h"
#include "platform/host/interface/tools/renderer_3d.h"

#include <array>
#include <memory>
#include <unordered_map>

class CDC;
class CEBase;
class CVueFenetre;

// Three turns in tenths of a degree, three shifts, and how far the levels stand apart.
using CCamera3D = std::array<int, 7>;

// A row of a played sequence: in so many steps the camera moves by that much.
struct stETAPE3D
{
    int nNbPas;
    CCamera3D tabPlus;
};

class CVue3D final : private IScene3D
{
public:
    explicit CVue3D(CVueFenetre& clVue) : m_clVue(clVue) {}
    ~CVue3D() { m_clGarde->Detruit(); }

    bool bActive() const { return m_bActive; }
    bool bSePilote() const { return m_bActive && m_eAnimation != eANIMATION::ARRETDEMANDE; }
    void Bascule();                          // while a sequence plays, it only asks for its end
    void LanceSequence(bool bComplete);      // the whole one, or a slow turn that goes on by itself
    void AnimePuisRevient();                 // shows 3D for the sequence, and ends it where the user stops it
    static bool bCommandePossible(UINT nId); // commands that don't rest

    bool bTraiteTouche(UINT nTouche);
    void ChangeDistance(int nPas);
    bool bTraiteMessage(const MSG& stMessage);
    void Clic(UINT nTouches, POINT pt);
    void OnTimer();
    void ContenuChange(); // the scene is made again when it is drawn next
    void SuitSelection(); // a key has changed it
    void Dessine(CDC& clDC);

    static constexpr UINT_PTR TIMER = 0x3D3D;

private:
    enum class eANIMATION
    {
        AUCUNE,
        EN_COURS,
        ARRETDEMANDE
    };
    enum eCAMERA
    {
        TOUR_X,
        TOUR_Y,
        TOUR_Z,
        DECALAGE_X,
        DECALAGE_Y,
        DECALAGE_Z,
        ECART
    };

    std::vector<stFACE3D> tabGetFaces() override;
    void AjouteFaces(CEBase& clElement, int nNiveau, std::vector<stFACE3D>& tabFaces);
    bool bCreeRendu();
    static void SignaleErreur(UINT nErreur);
    void Quitte();
    void DonneCamera(const CCamera3D& tabCamera);
    void Redessine();
    void MontreImage(const CCamera3D& tabCamera, DWORD& dwPrevue); // when it is due
    bool JoueAnimation(); // true: Escape or the command ended it, not Scroll Lock

    CVueFenetre& m_clVue;
    const CTReference<CCheckDeleteThis> m_clGarde = clCreeCompte<CCheckDeleteThis>();
    std::unique_ptr<IRendu3D> m_pclRendu;
    std::unordered_map<const IObjetVivant*, CEBase*> m_tabElements;
    bool m_bActive = false;
    eANIMATION m_eAnimation = eANIMATION::AUCUNE;
    UINT_PTR m_nTimer = 0;
    CCamera3D m_tabCamera{0, 0, 0, 0, 0, 0, 20};
};
