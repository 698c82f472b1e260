#pragma once
// Ready-made controls of the window editor. Their pictures are taken of the window as it runs, in the looks of the
// edited one's template, and kept on the disk.

#include "base/buffers/growable_buffer.h"
#include "templates/model/template_name.h"
#include "wizards/prefab/prefab_description_file.h"

#include <optional>

class CXError;
class IProjetHote;
struct CElementChampMetier;
struct STContexteGoMetier;

class CChampPrefaManagerFEN : public CChampPrefaManagerBase
{
public:
    explicit CChampPrefaManagerFEN(bool bMobile);

    CCacheDiskImage* pGetCacheImage() override;
    CTReference<CChampPrefa_SourceRepMetier> pCreeSource() override;
    bool bVignettesConstruites() const { return m_bVignettesConstruites; }
};

// What an element is loaded for.
struct stUSAGEPREFA
{
    enum eMODE
    {
        VIGNETTE,
        ESSAI,
        INSERTION
    };
    eMODE eMode = VIGNETTE;
    CObjetFenetre* pclFenetre = nullptr; // the edited one; its template's looks are taken
    bool bAnnexe = false;                // an element that comes along with the main one
};

class CChampPrefa_SourceRepMetierFEN : public CChampPrefa_SourceRepMetier
{
public:
    explicit CChampPrefa_SourceRepMetierFEN(CChampPrefaManagerFEN& clManager)
        : CChampPrefa_SourceRepMetier(clManager), m_clManagerFEN(clManager)
    {
    }

    CTReference<CChampPrefaAction> pCreeAction(CObjetFenetre& clFenetre) override; // in business_control_drop.cpp
    void GetVignette(CAny& clImage, CObjetFenetre* pclFenetre) override;
    void GetVignetteSiDisponible(CAny& clImage, CObjetFenetre* pclFenetre) override;
    FVIGNETTE pPrepareVignette(CObjetFenetre* pclFenetre) override;
    void ConserveVignette(CAny& clImage, CObjetFenetre* pclFenetre) override;
    bool Teste(HWND hParent, CObjetFenetre* pclFenetre) override; // also known as LanceGo

    // The files that its controls need come into the project of the window; what is there already stays.
    void ImporteDansProjet(CObjetFenetre& clFenetre);

private:
    std::optional<CNomEdition> clGetGabarit(const CObjetFenetre* pclFenetre) const; // whose looks it takes
    CXYString sNomVignetteCache(const CObjetFenetre* pclFenetre) const;
    bool bVignetteEnCache(CAny& clImage, const CObjetFenetre* pclFenetre) const;
    bool bPrepareContexte(STContexteGoMetier& st, stUSAGEPREFA stUsage, CXYString& sPremiere);
    const CElementChampMetier* pAjouteFichierContexte(STContexteGoMetier& st, const stUSAGEPREFA& stUsage,
                                                      const CXYString& sFichier) const;
    CTReference<CObjetFenetre> pChargeObjetElement(const stUSAGEPREFA& stUsage, const CXYString& sFichier) const;
    bool bAppliqueGabaritApercu(CObjetFenetre& clObjet, const stUSAGEPREFA& stUsage) const;
    bool bImporteFichier(const CXYString& sFichier, const CXYString& sDossier, IProjetHote& clProjet,
                         const stUSAGEPREFA& stUsage, CXError& clErreur) const;

    CChampPrefaManagerFEN& m_clManagerFEN;
    CMemoirePartagee m_clBlocEssai; // the last test run's, which reads it as it starts
};

// The catalogue for windows of desktops, or of phones; made when first asked for.
CChampPrefaManagerFEN& clGetManagerChampPrefa(bool bMobile);
void LibereManagersChampPrefa();
