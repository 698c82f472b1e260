#pragma once
// The working copy of a described control, in a hidden live window, and the picture of it that its tab shows.

#include "base/containers/reference_counting.h"
#include "base/text/shared_text.h"
#include "dialogs/fields/control_previews.h"

#include <functional>
#include <memory>
#include <utility>
#include <vector>

class CEBase;
class CEChamp;
class IFenetreVivante;
class IObjetVivant;
enum class eListeVivante;

// The parts that a control will have.
struct stPARTIEAPERCU
{
    int nSource;                                       // where the part was among the present ones, -1 for a new one
    std::vector<std::pair<int, CXYString>> tabValeurs; // properties that are seen
    bool operator==(const stPARTIEAPERCU&) const = default;
};
using CPartiesApercu = std::vector<stPARTIEAPERCU>;
void RangeParties(IObjetVivant& clVivant, eListeVivante eListe, const CPartiesApercu& tabVoulues);

class CApercuChamp : private IObjetApercu
{
public:
    using CPrepare = std::function<void(IObjetVivant&)>; // gets the live object before its copy is made
    CApercuChamp(CEBase& clElement, HWND hOnglet, UINT nOptionsDessin, int nZoom, const CPrepare& fPrepare = {});
    ~CApercuChamp() override;

    CEChamp* pGetCopie() const { return m_pclCopie.get(); } // null for an element that can't stand alone
    IFenetreVivante& clGetFenetre() const { return *m_pclFenetre; }
    CStaticAcceuil& clGetStatique() { return m_clStatique; }

    void Montre(HWND hZone); // once; until then the picture has no window
    void Actualise();        // after a change of the copy
    void Dessine(HDC hDC) const;
    SIZE GetTaille() override;

private:
    SIZE GetTailleCorps() const;
    void TientOptions(); // also options that are still to come

    void Detache() override {}
    HWND hGetFenetre() override;
    bool bAttache(HWND, bool) override { return true; }
    void Redimensionne(int nLargeur, int nHauteur) override;

    const UINT m_nOptionsDessin;
    CTReference<IFenetreVivante> m_pclFenetre;
    std::unique_ptr<CEChamp> m_pclCopie;
    CStaticAcceuil m_clStatique;
    SIZE m_tailleCorps{}; // what the caption left at first
};
