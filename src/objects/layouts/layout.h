#pragma once
// One layout of a window: for which device it is meant, and its part of the live window, which keeps its size and the
// values that are its own.

#include "base/containers/reference_counting.h"
#include "base/text/shared_text.h"
#include "platform/windows/types.h"

#include <cstdint>
#include <map>
#include <utility>
#include <vector>

class CAgencementEdManager;
class CAny;
class CEBase;
class CEFenetre;
class CFenPlateformeBase;
class CKXBuffer;
class IAgencementVivant;
class IImagePeinture;
class IPlateforme;
struct stAPPAREILVIVANT;

constexpr int ORIENTATION_PORTRAIT = 0, ORIENTATION_PAYSAGE = 1, ORIENTATION_LIBRE = 2;
constexpr int TAILLE_VIGNETTE = 180; // of thumbnails and their strip until the user says otherwise, at 96 dots per inch

// A platform that layouts can be meant for, and its bit in their masks.
struct stCIBLEAGENCEMENT
{
    DWORD dwBit;
    const char16_t* pszNom;
    int nPlateforme;
};

class IAgencementEd
{
public:
    virtual bool bDisponible() const = 0;
    virtual int nGetOrientation() const = 0;

protected:
    ~IAgencementEd() = default;
};

class CAgencementEd : public CAddRefRelease, public IAgencementEd
{
public:
    CAgencementEd(CAgencementEdManager& clManager, CTReference<IAgencementVivant> clExec,
                  CFenPlateformeBase* pclPlateforme);
    ~CAgencementEd() override;

    bool bDisponible() const override { return true; }
    int nGetOrientation() const override;
    std::uint64_t qwGetIdentifiant() const { return m_qwIdentifiant; } // never 0
    int nGetIndice() const;                                            // -1 while it is out of the list
    IAgencementVivant& clGetExec() const { return *m_clExec; }         // as large as the client area
    void GetLibelle(CXYString& sTexte) const;                          // left alone without a platform

    // ---- Platform; null is none
    CFenPlateformeBase* pGetPlateforme() const { return m_clPlateforme.pclGet(); }
    IPlateforme* pGetDescription() const;
    bool bSetPlateforme(CFenPlateformeBase* pclPlateforme); // false for null, and for the one that it has
    void SynchronisePlateforme();
    int nGetPourcentage() const; // of its texts: lengths go with them
    bool bEstGenerique() const;  // for several platforms, or for any
    bool bEstValide() const;     // in this edition
    int nGetFamille() const;
    bool bCibleMasque(DWORD dwCiblesGeneration) const;

    // ---- From the window and back to it
    void InitialiseDepuisFenetre(CEFenetre& clFenetre);
    void CopieDe(const CAgencementEd& clAutre);
    void MemoriseDepuisFenetre(CEFenetre& clFenetre);
    void Applique(CEFenetre& clFenetre, int nPourcentageAvant); // of the texts, to which its lengths belong
    // How unlike the window the layout is, 0 for the same. Counting stops beyond the limit.
    int nDistance(CEFenetre& clFenetre, int nLimite) const;

    // ---- Its own values
    void SetSurcharge(CEBase& clElement, int nId, const CAny& clValeur);
    // The other layouts take the style, but keep their fonts.
    void PropageStyle(CEBase& clElement, const CAny& clStyle);
    // Where this layout had elements inside containers that they left while another layout was shown: by the
    // identifiers of container and element.
    std::map<std::pair<std::uint64_t, std::uint64_t>, RECT>& tabGetPlacesQuittees() { return m_tabPlacesQuittees; }

    // ---- Pictures; null without the painting service
    IImagePeinture* pCreeVignette(CEFenetre& clFenetre); // the layout keeps the thumbnail
    IImagePeinture* pGetVignette() const { return m_clVignette.pclGet(); }
    // The window as it would be on another device; one without a screen size gets the default.
    CTReference<IImagePeinture> pCreeApercu(CEFenetre& clFenetre, const CFenPlateformeBase& clPlateforme, bool bPaysage,
                                            SIZE tailleDefaut);
    int nGetHauteurVignette() const { return m_nHauteurVignette; }
    void FixeHauteurVignette(int nHauteur) { m_nHauteurVignette = nHauteur; }

    // ---- Storage. Reading throws at the end of the content.
    bool bToBuffer(CKXBuffer& clBuffer) const;
    bool bFromBuffer(CKXBuffer& clBuffer);

    // ---- Targets and devices
    static const stCIBLEAGENCEMENT* pGetCible(int nLigne); // null past the last one
    static DWORD nMasqueDePlateforme(int nPlateforme);
    static int nPlateformeDuMasque(DWORD dwMasque, int nPreferee);
    static bool bUneSeuleCible(DWORD dwMasque);
    static bool bPlateformeDansMasque(int nPlateforme, DWORD dwMasque);
    static void AjouteCibles(CXYString& sTexte, const CXYString& sNom, DWORD dwMasque);
    static CXYString sGetNomAvecCibles(IPlateforme& clDescription, DWORD dwMasque);
    static void SynchronisePlateformeExec(IAgencementVivant& clExec, IPlateforme* pclDescription);
    static CTReference<CFenPlateformeBase> pCreePlateformeExec(const IAgencementVivant& clExec, int nPreferee);
    static int nGetClasseAppareil(IPlateforme& clDescription);
    // Some models stand for any phone, any tablet, any size.
    static bool bClasseAppareilGenerique(int nModele, int& nClasse);
    static CTReference<IPlateforme> pResoutDescription(IPlateforme& clDescription, bool& bChangee);
    static CTReference<CFenPlateformeBase> pResoutPlateforme(CFenPlateformeBase& clPlateforme, bool& bChangee);
    static bool bMemeEcran(IPlateforme& clA, int nOrientationA, DWORD dwMasqueA, IPlateforme& clB, int nOrientationB,
                           DWORD dwMasqueB);

    // ---- Orientations
    static int nOrientationFenetre(const CEFenetre& clFenetre);
    static int nValeurOrientationFenetre(int nOrientation);                         // for the window's property
    static int nLibelleOrientation(int nOrientation, CXYString* psTexte = nullptr); // answers its picture

private:
    std::uint64_t m_qwIdentifiant;
    CTReference<CFenPlateformeBase> m_clPlateforme;
    CTReference<IAgencementVivant> m_clExec;
    CTReference<IImagePeinture> m_clVignette;
    int m_nHauteurVignette = TAILLE_VIGNETTE;
    std::map<std::pair<std::uint64_t, std::uint64_t>, RECT> m_tabPlacesQuittees;
    CAgencementEdManager& m_clManager;
};

// The devices that stand for a whole class on any system. The model is -1, the others are null, for a class that has
// none. Platform 0 is the project's.
int nCodeProfilMultiOS(int nClasse, CXYString* psNom = nullptr);
CTReference<IPlateforme> pCreeProfilMultiOS(int nPlateforme, int nClasse);
CTReference<IPlateforme> pCreeProfilTailleLibre(int nPlateforme); // a window of any size there; null on the others
CTReference<CFenPlateformeBase> pCreePlateformeMultiOS(int nPlateforme, int nClasse);
// A place in another window asks for a layout by its size alone: a narrow one on a tablet shows what phones do.
stAPPAREILVIVANT stGetPlace(SIZE taille, int nPrefere);
