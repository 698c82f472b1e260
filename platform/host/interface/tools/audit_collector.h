#pragma once
// The audit of a project: an editor module adds checks to it, which the host runs, lists and shows.

#include "base/containers/reference_counting.h"
#include "base/text/shared_text.h"

#include <vector>

// What the host knows of a check whatever it finds.
struct stCONTROLEAUDIT
{
    int nIdentifiant;
    int nNiveau;         // how much it matters to the host
    UINT nIdTitre;       // texts of the module
    UINT nIdConseil = 0; // 0: no advice
    UINT nIdAide = 18483;
    bool bRapport = false;            // the check writes a section of the report
    int nOption21 = 0, nOption22 = 0; // marks that hosts read
};

class IInfoAuditStatique : public CKXUnknown
{
public:
    virtual const stCONTROLEAUDIT& stGetControle() const = 0;
    int nGetIdentifiant() const { return stGetControle().nIdentifiant; }
    UINT nGetIdTitre() const { return stGetControle().nIdTitre; }
    UINT nGetIdConseil() const { return stGetControle().nIdConseil; }
    UINT nGetIdAide() const { return stGetControle().nIdAide; } // with the results
    bool bARapport() const { return stGetControle().bRapport; }
    static constexpr int CATEGORIE = 6; // of all these checks: windows

    virtual CXYString GetResume() = 0; // one line; empty when there is nothing to tell
    // Looks again. Checks that share a pass over the project all look when the first of them gets a new stamp.
    virtual void Actualise(int nTampon) = 0;
    virtual bool bGetAucunResultat() const = 0; // neither findings nor switched-off ones
    virtual void FixeAucunResultat(bool bAucun) = 0;
    virtual int AfficheResultats(HWND hParent) = 0;
    virtual void EcritRapport() = 0;
    // Every finding is switched off, in its window. -1 for a check whose findings can't be; 0 when the host refused.
    virtual int DesactiveTout() = 0;
    virtual bool bDesactivable() const = 0;
    virtual void FermeDialogueResultats() = 0; // when it is open
};

class ICollecteurAudit
{
public:
    enum eNIVEAU
    {
        NIVEAU_RESULTATS = 1,
        NIVEAU_DESACTIVES = 2 // nothing but switched-off findings
    };

    virtual int nGetVersion() = 0;
    virtual void AjouteControle(const CTReference<IInfoAuditStatique>& clControle) = 0;
    virtual void ResultatsChanges(IInfoAuditStatique& clControle) = 0; // after changes that the user applied
    virtual void SignaleNiveau(IInfoAuditStatique& clControle, eNIVEAU eNiveau) = 0;
    virtual bool bSuitNiveau(IInfoAuditStatique& clControle) = 0; // from version 2 on: asked before
    virtual bool bElementsChoisis() = 0;                          // some elements are audited, not all of the project
    virtual void AjouteElements(std::vector<CXYString>& tabNoms, int nType) = 0; // of that kind
    virtual void SignaleIllisible(const CXYString& sNom) = 0; // an element that the checks go without

protected:
    virtual ~ICollecteurAudit() = default;
};
