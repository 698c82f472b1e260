#pragma once
// Which window object an element belongs to, and who is told when windows come and go.

#include <unordered_map>
#include <vector>

class CAssocEtoO;
class CElementSelection;
class CObjetFenetre;

// Looks windows up, and is told of them, for as long as it lives.
class CAssocEtoOClientItem
{
public:
    explicit CAssocEtoOClientItem(CAssocEtoO* pclAssoc);
    virtual ~CAssocEtoOClientItem();
    CAssocEtoOClientItem(const CAssocEtoOClientItem&) = delete;
    CAssocEtoOClientItem& operator=(const CAssocEtoOClientItem&) = delete;

    virtual void OnRetireObjet(CObjetFenetre&) {}
    virtual void OnAjouteObjet(CObjetFenetre&) {}

    // Null for an element that is in no window, or in one without object.
    CObjetFenetre* pCherche(const CElementSelection* pclElement) const;

private:
    CAssocEtoO* m_pclAssoc;
};

class CAssocEtoO
{
public:
    // Adds the object with its window element; nothing for an object that has none.
    void AjouteObjet(CObjetFenetre& clObjet);
    void RetireObjet(CObjetFenetre& clObjet);

private:
    friend class CAssocEtoOClientItem;

    std::unordered_map<const CElementSelection*, CObjetFenetre*> m_tabObjets;
    std::vector<CAssocEtoOClientItem*> m_tabClients;
};

// The module's, for as long as it is loaded; null before and after.
extern CAssocEtoO* g_pclAssocEtoO;
