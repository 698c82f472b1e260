#pragma once
// The looper "ZRListePlan": the planes of a window, with what each looks like. Those in use come first.

#include "base/containers/reference_counting.h"
#include "elements/window/support_window.h"

#include <memory>
#include <vector>

class CChampThread;
class CObjetFenetre;

class CListePlansZR
{
public:
    explicit CListePlansZR(CObjetFenetre& clObjet); // with Ctrl held down, there are no pictures
    ~CListePlansZR();
    CListePlansZR(const CListePlansZR&) = delete;
    CListePlansZR& operator=(const CListePlansZR&) = delete;

    void Remplit(const std::vector<int>& tabChoisis); // plane 0 stands for all of them
    static std::vector<int> tabGetChoisis();
    void DemandeVignetteLigne(); // that of the current row comes before the others

private:
    void AjouteVignettes(const std::vector<int>& tabPlans, int nPremierVierge);

    CObjetFenetre& m_clObjet;
    CTReference<CObjetFenetre> m_clCopie; // is pictured, plane after plane
    std::unique_ptr<CXAutoCreateSCSupport> m_pclSupport;
    std::unique_ptr<CChampThread> m_pclVignettes;
};
