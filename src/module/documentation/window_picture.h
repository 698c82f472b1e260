#pragma once
// Pictures of a window for people who don't see it: translators, and readers of its documentation.

#include "base/containers/reference_counting.h"
#include "base/text/shared_text.h"
#include "platform/windows/types.h"

#include <memory>
#include <optional>

class CEBase;
class CObjetFenetre;
class CXAutoCreateSCSupport;
class IImagePeinture;

class IGenereHCObjet : public IInterfaceAddRefRelease
{
public:
    // Where an element stands, and what must be in front for it to be seen. An empty name is the window.
    virtual bool bGetInfoElement(const CXYString& sNom, CXYString& sPremierPlan, RECT* prc) = 0;
    // The whole window in a PNG file, with that in front. The origin is that of the window in the picture.
    virtual bool bGenereImage(const CXYString& sPremierPlan, const CXYString& sFichier, POINT& ptOrigine) = 0;
};

class CGenereHCObjetFenetre final : public CImplAddRefRelease<IGenereHCObjet>
{
public:
    explicit CGenereHCObjetFenetre(CObjetFenetre& clObjet);
    ~CGenereHCObjetFenetre() override;

    bool bGetInfoElement(const CXYString& sNom, CXYString& sPremierPlan, RECT* prc) override;
    bool bGetInfoChamp(CEBase& clElement, CXYString& sPremierPlan, RECT* prc);
    bool bGenereImage(const CXYString& sPremierPlan, const CXYString& sFichier, POINT& ptOrigine) override;

private:
    bool bPrepare();
    CTReference<IImagePeinture> pDessine();

    const CTReference<CObjetFenetre> m_clObjet;
    std::unique_ptr<CXAutoCreateSCSupport> m_pclSupport;
    std::optional<RECT> m_rcCapture; // of the window's coordinates; found at the first picture, and kept
};
