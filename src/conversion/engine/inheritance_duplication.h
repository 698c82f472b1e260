#pragma once
// Copies of several windows and templates that belong together: what one of them shows or follows is copied too, and
// the copies follow the copies.

#include "platform/host/interface/tools/window_conversion.h"

#include <memory>
#include <unordered_map>

class CEBase;
class CTemplateBase;
class IConfigurationProjet;
class IPlateforme;
class IGenresConversion;

// Tells what stands for an element that is named elsewhere.
class IResolveurNomElement
{
public:
    virtual bool bResoutNom(const STInfoExplorateur& stElement, stORIGINEMODELE& stCible) = 0;

protected:
    virtual ~IResolveurNomElement() = default;
};

class CMutDuplicationHeritageFen final : public IResolveurNomElement
{
public:
    explicit CMutDuplicationHeritageFen(IGenresConversion& clGenres) : m_clGenres(clGenres) {}

    // For those configurations; without any, for the current one. One name for each element, empty for a failure.
    void Duplique(std::span<const STInfoExplorateur> tabElements, IProjetHote* pclProjet,
                  std::span<IConfigurationProjet* const> tabConfigurations, const CXYString& sSuffixe,
                  std::vector<CXYString>& tabNoms);
    bool bResoutNom(const STInfoExplorateur& stElement, stORIGINEMODELE& stCible) override;

private:
    enum eETAT
    {
        ETAT_ETRANGER = 0, // not met yet: to be copied
        ETAT_DUPLIQUE = 1,
        ETAT_EN_COURS = 2,   // or it couldn't be done
        ETAT_REMPLACANT = 3, // used as it is
    };
    struct CMutElemDuplication
    {
        eETAT eEtat = ETAT_EN_COURS;
        bool bSuit = false; // the copy follows other copies already
        stORIGINEMODELE stSource, stCible;
        std::unordered_map<ULONGLONG, ULONGLONG> tabIdentifiants{}; // of elements, in the source and in the copy
        ULONGLONG nTraduitIdentifiant(ULONGLONG ull) const;
    };

    CMutElemDuplication* pCherche(const STInfoExplorateur& st) const;
    eETAT nEtatElement(const STInfoExplorateur& st);
    CXYString sGetRemplacant(const CXYString& sNom, int nGenre) const;
    CMutElemDuplication* pCreeElemReference(const STInfoExplorateur& st);
    CMutElemDuplication* pDupliqueElement(const STInfoExplorateur& st); // the record of what stands for it, else null
    bool bCopie(CMutElemDuplication& cl);
    void CalculeNomUnique(CMutElemDuplication& cl) const;
    void CorrespondanceIdentifiants(CMutElemDuplication& cl, CObjetFenetre& clCopie, bool bParNom);
    void DupliqueSousObjets(CObjetFenetre& clCopie);
    void DupliqueFenetresInternes(CObjetFenetre& clCopie);
    void SuitCopies(CMutElemDuplication& cl);
    void SuitVersions(CObjetFenetre& clCopie);
    void NotifieConfigurations(std::span<IConfigurationProjet* const> tabConfigurations) const;

    IGenresConversion& m_clGenres;
    std::span<const STInfoExplorateur> m_tabElements;
    IProjetHote* m_pclProjet = nullptr;
    CXYString m_sSuffixe;
    std::span<IConfigurationProjet* const> m_tabConfigurations;
    CTReference<IPlateforme> m_clPlateforme; // of the first configuration that has one; null: that of the source
    std::vector<std::unique_ptr<CMutElemDuplication>> m_tabRecords;
};
