#pragma once
// What a break of a table or a looper can be bound to: items of the source that the control goes through, and those of
// its columns or attributes that show such an item.

#include "platform/host/interface/project/database.h"

class CEBase;

// One break, while someone edits those of a control.
struct CInfoRupture
{
    CEBase* m_pclSource = nullptr; // the break's header; null for a new one
    bool bSurAttribut = true;
    CXYString sRubrique{};
    int nAttribut = -1;
    CXYString sNomHaut{}, sNomBas{}; // of its header and footer
};

// A column or an attribute.
struct CInfoChampPourRupture
{
    CXYString sNom, sLiaison;
};

struct stCANDIDATSRUPTURE
{
    std::vector<CTReference<IRubriqueGenerique>> tabRubriques;
    std::vector<int> tabChamps; // indices, ascending

    int nIndiceRubrique(const CXYString& sNom) const; // whatever its case; -1 without
};

class CSourceRupture
{
public:
    explicit CSourceRupture(int nModeRemplissage = 0) : m_nModeRemplissage(nModeRemplissage) {}

    // The item that orders the browsing, if there is one; "-" in front of it says downwards.
    void InitialiseSource(IFichierGenerique* pclSource, const CXYString& sRubrique, bool bAvecRubrique);
    void AjouteChamp(const CInfoChampPourRupture& stChamp) { m_tabChamps.push_back(stChamp); }
    const std::vector<CInfoChampPourRupture>& tabGetChamps() const { return m_tabChamps; }
    stCANDIDATSRUPTURE stGetCandidats() const;

private:
    bool bParcourtSource() const;
    std::vector<CTReference<IRubriqueGenerique>> tabGetRubriques() const;

    int m_nModeRemplissage;
    CTReference<IFichierGenerique> m_clSource;
    bool m_bAvecRubrique = false;
    CXYString m_sRubrique;
    std::vector<CInfoChampPourRupture> m_tabChamps;
};
