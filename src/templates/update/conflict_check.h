#pragma once
// Before a window takes a template, or what changed in one: would names collide?

#include "base/text/shared_text.h"
#include "platform/windows/types.h"

#include <cstdint>
#include <unordered_map>

class CEBase;
class CObjetFenetre;
class CTemplateBase;
class CXError;

class CVerifApplicationTemplate
{
public:
    // Without a name, the template's own is told.
    explicit CVerifApplicationTemplate(CObjetFenetre& clModele, const CXYString& sModele = {});

    // Every problem is told in one error; that may be null. Nothing changes in either window. The options are those of
    // the update; the layer is the template's that the window has already, null for a first application.
    bool bVerifie(CObjetFenetre& clCible, DWORD dwOptions, CXError* pclErreur, CEBase& clRacine,
                  const CTemplateBase* pclCalque);

private:
    bool bVerifieUnites();
    bool bVerifieElement(CEBase& clElement);
    CEBase* pGetCible(const CEBase& clElement) const; // what stands for it in the window; null when nothing does
    CEBase* pGetPortee(CEBase& clElement) const;      // where its name must be unique there; null: it comes with it
    bool bConflit(const CEBase& clHomonyme, const CEBase& clElement) const;
    bool bADeplace(const CEBase* pclElement) const; // into another container than the template had it in
    void Signale(const CXYString& sLigne);

    CObjetFenetre& m_clModele;
    const CXYString m_sModele;

    // For the time of one check.
    CObjetFenetre* m_pclCible = nullptr;
    DWORD m_dwOptions = 0;
    CXError* m_pclErreur = nullptr;
    CEBase* m_pclRacine = nullptr;
    const CTemplateBase* m_pclCalque = nullptr;
    std::unordered_map<std::uint64_t, CEBase*> m_tabCibles, m_tabOriginaux;
    std::unordered_multimap<DWORD, CEBase*> m_tabParNom; // of the window, by the hash of the name
};
