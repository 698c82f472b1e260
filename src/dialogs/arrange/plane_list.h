#pragma once
// The looper "ZRListePlan": the planes of a window, with what each looks like. Those in use come first.

#include "dialogs/arrange/plane_pictures.h"

#include <memory>
#include <vector>

class CChampThread;
class CChampThreadCell;
class CObjetFenetre;

// The picture of one plane, for a row. What all free planes show is drawn once, and kept in the last argument.
CTReference<CChampThreadCell> pCreeCelluleVignettePlan(CImagesPlans& clImages, int nPlan,
                                                       std::shared_ptr<CTReference<IImagePeinture>> pclNue = nullptr);

class CListePlansZR
{
public:
    explicit CListePlansZR(CObjetFenetre& clObjet); // with Ctrl held down, there are no pictures
    ~CListePlansZR();
    CListePlansZR(const CListePlansZR&) = delete;
    CListePlansZR& operator=(const CListePlansZR&) = delete;

    void Remplit(const std::vector<int>& tabChoisis); // plane 0 stands for all planes
    static std::vector<int> tabGetChoisis();
    void DemandeVignetteLigne(); // the picture of the current row comes before the others

private:
    void AjouteVignettes(const std::vector<int>& tabPlans, int nPremierVierge);

    CObjetFenetre& m_clObjet;
    CImagesPlans m_clImages;
    std::unique_ptr<CChampThread> m_pclVignettes;
};
