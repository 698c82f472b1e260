#pragma once
// The ready-made controls that come with the program. Each is a folder with a "description.json"; a worker thread finds
// them below the catalogue's own folder and sorts them into categories.

#include "base/containers/reference_counting.h"
#include "base/host/worker_thread.h"
#include "base/text/shared_text.h"
#include "platform/windows/types.h"

#include <atomic>
#include <functional>
#include <memory>
#include <unordered_set>
#include <vector>

class CAny;
class CCacheDiskImage;
class CChampPrefaAction;
class CChampPrefaBase;
class CChampPrefaManagerBase;
class CChampPrefa_SourceRepMetier;
class CObjetFenetre;

// What a ready-made control is made of. The window is the edited one: looks and pictures follow its template.
class CChampPrefa_SourceBase : public CKXUnknown
{
public:
    virtual CXYString sGetCheminVignette() const { return {}; }
    virtual CXYString sGetCheminVignetteAnimee() const { return {}; }
    // Puts it into a window; null when it can't be.
    virtual CTReference<CChampPrefaAction> pCreeAction(CObjetFenetre& clFenetre) = 0;
    virtual void FinUtilisation() {} // nobody looks at the catalogue any more
    // A picture as its path, or as bytes. The second leaves the value alone when one is still to be made.
    virtual void GetVignette(CAny& clImage, CObjetFenetre* pclFenetre) = 0;             // also known as GetImage
    virtual void GetVignetteSiDisponible(CAny& clImage, CObjetFenetre* pclFenetre) = 0; // also known as GetImageAnimee
    // For lists, which wait for nothing: makes ready what takes long, and can be run on any thread. It gives up when it
    // is told to. Null: there is no picture to make.
    using FVIGNETTE = std::function<bool(CAny& clImage, const std::atomic<bool>& bAbandon)>;
    virtual FVIGNETTE pPrepareVignette(CObjetFenetre*) { return {}; }
    virtual void ConserveVignette(CAny& /*clImage*/, CObjetFenetre*) {} // what was made so is ready the next time
    virtual bool Teste(HWND hParent, CObjetFenetre* pclFenetre) = 0;
    virtual bool bCorrespondTypeChamp(int nType) const { return nType == 0; } // 0: any
    virtual bool bEstExecutable() const { return true; }
    virtual CXYString sGetID() const = 0;
};

class CChampPrefaCategorieBase
{
public:
    explicit CChampPrefaCategorieBase(const CXYString& sNom) : m_sNom(sNom) {}

    const CXYString m_sNom;
    std::vector<CChampPrefaBase*> m_tabPrefas; // in the order in which they were found
};

class CChampPrefaBase
{
public:
    explicit CChampPrefaBase(CChampPrefa_SourceBase& clSource) : m_clSource(&clSource) {}

    CChampPrefa_SourceBase& clGetSource() const { return *m_clSource; }
    void AjouteCategorie(CChampPrefaCategorieBase& clCategorie); // once

    CXYString m_sTitre;
    std::vector<CChampPrefaCategorieBase*> m_tabCategories;
    std::vector<CXYString> m_tabMotsCles;

private:
    const CTReference<CChampPrefa_SourceBase> m_clSource;
};

// What a search leaves. Everything belongs to the catalogue.
struct stResultatFiltrePrefa
{
    std::vector<CChampPrefaCategorieBase*> tabCategories;
    std::unordered_set<const CChampPrefaBase*> tabEnsemble;
    std::vector<CChampPrefaBase*> tabPrefas;
};

// The interface thread waits for the end of a load before it reads. It is empty until the first load.
class CChampPrefaManagerBase
{
public:
    explicit CChampPrefaManagerBase(const char16_t* pszSousDossier);
    virtual ~CChampPrefaManagerBase() = default;
    CChampPrefaManagerBase(const CChampPrefaManagerBase&) = delete;
    CChampPrefaManagerBase& operator=(const CChampPrefaManagerBase&) = delete;

    virtual CCacheDiskImage* pGetCacheImage() { return nullptr; } // of thumbnails; null without
    virtual CTReference<CChampPrefa_SourceRepMetier> pCreeSource() = 0;

    void LanceChargement(); // nothing while one runs, or when there is something
    void AttendChargement() { m_clThread.bAttend(INFINITE); }
    void ChargeEtAttend();
    void Vide(); // the next load reads the disk again

    void Filtre(const CXYString& sRecherche, stResultatFiltrePrefa& stResultat, int nType = 0);
    bool bExisteTypeChamp(int nType) const;
    CChampPrefaBase* pChercheParID(const CXYString& sIdentifiant) const; // case doesn't count
    void FinUtilisationTous() const;

    const std::vector<std::unique_ptr<CChampPrefaCategorieBase>>& tabGetCategories() const { return m_tabCategories; }
    const std::vector<CXYString>& tabGetRefus() const { return m_tabRefus; } // folders whose description is damaged
    CChampPrefaCategorieBase& pGetCategorie(const CXYString& sNom);          // while loading: made when it isn't there

    CXYString sGetCheminModeGo() const;                  // the library with which they are tried out
    int nGetNomDossier() const { return m_nNomDossier; } // 0 "Metier", 1 "Business"
    static CXYString sGetRepertoireMetier(int* pnNom = nullptr);
    static CXYString sGetRepertoireMetierExe(); // files that their programs need

protected:
    bool m_bVignettesConstruites = true; // pictures of them can be made

private:
    UINT nCharge(CProcThread& clThread);
    void ConstruitCategories();

    CXYString m_sRacine;
    int m_nNomDossier = 0;
    std::vector<std::unique_ptr<CChampPrefaBase>> m_tabPrefas;
    std::vector<std::unique_ptr<CChampPrefaCategorieBase>> m_tabCategories; // by name, after a load
    std::unique_ptr<CChampPrefaCategorieBase> m_pclTous;
    std::vector<CXYString> m_tabRefus;
    CProcThread m_clThread; // the last member: it ends before the others go
};
