#pragma once
// The looper "ZRListePerso": rows with a picture that takes time to make.

#include "dialogs/arrange/plane_pictures.h"

#include <optional>

class CChampThread;
class CChampThreadCell;
class CXYString;

class CZRListePersoBase
{
public:
    CZRListePersoBase();
    CZRListePersoBase(const CZRListePersoBase&) = delete;
    CZRListePersoBase& operator=(const CZRListePersoBase&) = delete;
    virtual ~CZRListePersoBase();

    void Initialise();   // makes pictures for the rows that are there
    void DemandeImage(); // the picture of the current row comes before the others
    virtual void Libere();

protected:
    virtual CTReference<CChampThreadCell> pCreeCellule(const CXYString& sLigne) = 0; // null: no picture

private:
    std::unique_ptr<CChampThread> m_pclVignettes;
};

// A list of planes of a window, drawn as they are when the first is asked for.
class CZRListePlanFiltre final : public CZRListePersoBase
{
public:
    explicit CZRListePlanFiltre(CObjetFenetre& clObjet) : m_clObjet(clObjet) {}
    ~CZRListePlanFiltre() override;
    void Libere() override;

private:
    CTReference<CChampThreadCell> pCreeCellule(const CXYString& sLigne) override;

    CObjetFenetre& m_clObjet;
    std::optional<CImagesPlans> m_clImages;
};
