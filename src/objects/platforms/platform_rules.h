#pragma once
// What differs between the platforms that windows are made for.

#include "base/containers/reference_counting.h"
#include "platform/windows/types.h"

class CEFenetre;
class ICataloguePlateformes;
class IObjetVivant;
class IPlateforme;
struct stDECOR9IMAGE;

class CFenPlateformeBase : public CKXUnknown
{
public:
    explicit CFenPlateformeBase(IPlateforme& clDescription);
    ~CFenPlateformeBase() override;

    IPlateforme& clGetDescription() const { return *m_clDescription; }
    int nGetFamillePlateforme() const; // 1 Windows, 2 Android, 4 Apple, 5 Windows Runtime
    DWORD nGetMasqueCible() const;     // among the targets of generation

    virtual int nGetCodePlateforme() const = 0; // the host's; 0 is the desktop
    virtual bool bEstMobile() const = 0;
    virtual int nGetPourcentageAffichage() const = 0; // 100 or 200
    // Column of the default sizes of new controls: 0 desktop, 1 mobile, 2 with its own.
    virtual int nGetIndiceTailleDefaut() const = 0;
    virtual void AjusteTailleNouveauChamp(int nType, SIZE& taille) const = 0;
    virtual RECT GetRectClient(const CEFenetre& clFenetre) const = 0;

    // Whether the button of a main menu would lie at a point of the window; the question to ask about it may change.
    virtual bool bPointSurBoutonMenu(const CEFenetre&, POINT, UINT& /*nQuestion*/) const { return false; }

    // ---- What controls ask
    virtual bool bGetCodeFormat(DWORD&) const { return false; }         // display mode of a new image
    virtual bool bEffaceTriplet(stDECOR9IMAGE&) const { return false; } // true when it had to stop repeating
    virtual void AppliqueHauteurMinimale(LONG&) const {}                // of an input area
    virtual bool bRegleSaufWindowsMobile() const { return true; }       // people choose the height of a combo
    virtual bool bProposeRouleaux() const { return false; }             // dates and times are picked, not typed

    bool bTypeAccepteDansZoneRepetee(int nType) const; // any on the desktop

    // Tells a live object what it is shown for; nothing without one.
    void AppliqueAObjet(IObjetVivant* pclVivant) const;

private:
    CTReference<IPlateforme> m_clDescription;
};

// The rules of a platform; null without one.
CTReference<CFenPlateformeBase> pCreeFenPlateforme(IPlateforme* pclPlateforme);
ICataloguePlateformes* pGetCataloguePlateformes(); // null without a host
int nGetCodePlateformeProjet();
bool bGereAgencements(int nPlateforme);
bool bPlateformeEditable(IPlateforme* pclPlateforme); // in this edition
// How much two platforms are alike, the higher the more; 0 without one of them.
int nScoreProximitePlateforme(IPlateforme* pclCandidat, IPlateforme* pclReference, bool* pbExact = nullptr);
