#pragma once
// What the program in use tells of its controls: how often each is used, how long that takes, how often it fails.

#include "base/containers/reference_counting.h"
#include "base/text/date_time_records.h"
#include "base/text/shared_text.h"

#include <span>
#include <utility>
#include <vector>

struct STInfoExplorateur;

constexpr int SERVICE_TELEMETRIE = 85;

// What a picture shows.
constexpr DWORD TLM_UTILISATION = 0x1, TLM_TEMPSEXEC = 0x2, TLM_BUG = 0x4, TLM_CHAMPNONUTILISE = 0x8;

struct stCHAMPTLM
{
    CXYString sNom;
    RECT rc{};               // in the picture
    bool bUtilisable = true; // the user can do something with it: when he never does, that says something

    friend bool operator==(const stCHAMPTLM& a, const stCHAMPTLM& b)
    {
        return a.sNom == b.sNom && EqualRect(&a.rc, &b.rc) && a.bUtilisable == b.bUtilisable;
    }
};

// The sums of one window over one period.
class IResultatTlm : public IAddRefRelease
{
public:
    // 32 bits a pixel, with their opacity, by which the colours aren't multiplied yet. The threshold is the least use
    // to be shown, in percent of the control that is used most.
    virtual HBITMAP hCreeImage(SIZE taille, std::span<const stCHAMPTLM> tabChamps, DWORD dwMesures,
                               int nSeuil) const = 0;
    virtual double dGetUtilisationMax() const = 0; // part that the most used control has in all uses of the window
};

// Whoever asked for sums. Called on the thread of the user interface.
class IResultatTlmEdCk : public IAddRefRelease
{
public:
    virtual void SignaleErreur(const CXYString& sTexte) = 0;
    virtual void SignaleResultat(CTReference<IResultatTlm> clResultat) = 0;
};

class IParamResultatTlm
{
public:
    virtual CXYString sGetFenetre() const = 0;
    virtual void GetPeriode(stDateHeure& stDebut, stDateHeure& stFin, CXYString& sGenre) const = 0; // both days count

protected:
    virtual ~IParamResultatTlm() = default;
};

// What a project has collected for one configuration.
class IDonneesTlm : public IAddRefRelease
{
public:
    // Answers later, and never once the last reference on the data is gone. A new request takes the place of the
    // former.
    virtual void DemandeResultat(const IParamResultatTlm& clParam, CTReference<IResultatTlmEdCk> clReceveur) = 0;
};

class ITelemetrieHote
{
public:
    virtual void OuvreEditeur(const STInfoExplorateur& stElement) = 0; // the list of what was measured in a window
    virtual CXYString sGetCle() = 0; // of the project's current configuration; empty without project
    virtual CTReference<IDonneesTlm> pclGetDonnees() = 0; // of the same; null without project
    // Controls after their window's name, before and after: what was measured of them is kept.
    virtual void RenommeChamps(const std::vector<std::pair<CXYString, CXYString>>& tabNoms) = 0;

protected:
    virtual ~ITelemetrieHote() = default;
};
