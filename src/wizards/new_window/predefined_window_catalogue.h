#pragma once
// Ready-made windows that come with the program. Each has a folder with its files and their description.

#include "base/containers/reference_counting.h"
#include "base/text/shared_text.h"
#include "platform/windows/types.h"

#include <array>
#include <vector>

class CFenetrePredefiniItem;
class CListeFenetrePredefini;

// The kinds of devices, with the bit and the text of each; no text: another one.
struct stAPPAREILPREDEFINI
{
    DWORD dwBit;
    int nAppareil;
    UINT nTexte;
};
constexpr stAPPAREILPREDEFINI s_tabAppareils[] = {{1, 0, 24927}, {2, 1, 24928}, {4, 2, 24929}, {8, 3, 0}};

// A window, for some targets and devices.
class CFenetrePredefiniItemObject : public CAddRefRelease
{
public:
    CFenetrePredefiniItemObject(CFenetrePredefiniItem& clItem, const CXYString& sNom) : m_clItem(clItem), m_sNom(sNom)
    {
    }

    bool bCharge(const CXYString& sDescription, int nCibles); // false without its file
    CXYString sGetChemin() const;
    CXYString GetImage(int nAppareil) const; // a path, which may not exist; empty without
    DWORD dwGetCibles() const { return m_dwCibles; }
    DWORD dwGetMateriels() const { return m_dwMateriels; }

private:
    CFenetrePredefiniItem& m_clItem;
    const CXYString m_sNom;
    DWORD m_dwCibles = 0, m_dwMateriels = 0;
    std::array<CXYString, std::size(s_tabAppareils)> m_tabImages;
    CXYString m_sImage;
};

class CFenetrePredefiniItem : public CAddRefRelease
{
public:
    CFenetrePredefiniItem(CListeFenetrePredefini& clListe, const CXYString& sNom) : m_clListe(clListe), m_sNom(sNom) {}

    bool bCharge(); // false without a title and a window
    CXYString sGetRepertoire() const;
    CFenetrePredefiniItemObject* pChercheObjetPourMateriel(int nAppareil) const; // null without
    // The windows of other items that this one uses.
    std::vector<CFenetrePredefiniItemObject*> GetDependances(int nAppareil) const;

    const CXYString& sGetTitre() const { return m_sTitre; }
    const CXYString& sGetOrdre() const { return m_sOrdre; }
    const CXYString& sGetImage() const { return m_sImage; }
    const CXYString& sGetDescription() const { return m_sDescription; }
    const CXYString& sGetID() const { return m_sID; }
    DWORD dwGetCibles() const { return m_dwCibles; }
    DWORD dwGetMateriels() const { return m_dwMateriels; }

private:
    CXYString sLitFichier(const CXYString& sDescription, const char16_t* pszCle) const;

    CListeFenetrePredefini& m_clListe;
    const CXYString m_sNom;
    std::vector<CTReference<CFenetrePredefiniItemObject>> m_tabObjets;
    DWORD m_dwCibles = 0, m_dwMateriels = 0;
    CXYString m_sTitre, m_sOrdre, m_sImage, m_sDescription, m_sID;
    std::vector<CXYString> m_tabDependances;
};

class CListeFenetrePredefini
{
public:
    CListeFenetrePredefini() = default;
    CListeFenetrePredefini(const CListeFenetrePredefini&) = delete;
    CListeFenetrePredefini& operator=(const CListeFenetrePredefini&) = delete;

    bool Recharge(); // false when there is nothing
    const std::vector<CTReference<CFenetrePredefiniItem>>& tabGetItems() const { return m_tabItems; }
    CFenetrePredefiniItem* pChercheParID(const CXYString& sID) const; // null without
    const CXYString& sGetRepertoire() const { return m_sRepertoire; }
    DWORD dwGetCibles() const { return m_dwCibles; }
    DWORD dwGetMateriels() const { return m_dwMateriels; }
    // The folders whose description can't be used.
    const std::vector<CXYString>& tabGetEndommages() const { return m_tabEndommages; }

private:
    bool bCharge();
    void AjouteItem(const CXYString& sNom);

    std::vector<CTReference<CFenetrePredefiniItem>> m_tabItems;
    std::vector<CXYString> m_tabEndommages;
    CXYString m_sRepertoire;
    DWORD m_dwCibles = 0, m_dwMateriels = 0;
};

// The file of a predefined window for that kind of device; empty without.
CXYString sCheminFenetrePredefinie(const char16_t* pszID, int nAppareil, DWORD dwCibles);
