#pragma once

#include "elements/base/container_element.h"
#include "elements/base/control_element.h"

// A toolbar: a control that puts its children side by side, in their order.
class CEBarreOutil : public CTElementConteneur<CEChamp>
{
public:
    static constexpr int TYPE = 22;

    explicit CEBarreOutil(CElementSelection* pclParent, IObjetVivant* pclVivant = nullptr);
    int nGetTypeElement() const override { return TYPE; }
    int nGetMenuContextuel(POINT) const override { return 8; }
    void InitialiseChamp(bool bNouveau) override;

    // Where the bar is docked: 0 and 1 lie, the others stand. A free bar goes by its shape.
    int nGetOrientation() const;
    bool bEstHorizontale() const { return nGetOrientation() <= 1; }
    bool bGetRectClient(RECT& rc, int nOption = 0) const override;
    bool bAccepteEnfantType(int nType) const override;
    void FixeSousType(int nSousType);

    // The child that holds the point. Beside all of them: the last one that begins before it, or -1, and bApres is set.
    int nIndiceElementSousPoint(POINT pt, bool& bApres) const;

    void ModifieRect(const RECT& rc) override;
    void AppliquePosition(bool bTransmet) override;
    void RepositionneFilsApres(CEBase*) override { DisposeEnfants(); } // only the size of a child is its own
    int DeplaceEnfant(CElementSelection* pclEnfant, int nIndice) override;

    // While this object lives the children stay where they are, if the element is a toolbar.
    class CFigee
    {
    public:
        explicit CFigee(CEBase* pclElement) : m_pclBarre(dynamic_cast<CEBarreOutil*>(pclElement))
        {
            if (m_pclBarre) m_pclBarre->m_bDispose = true;
        }
        ~CFigee()
        {
            if (!m_pclBarre) return;
            m_pclBarre->m_bDispose = false;
            m_pclBarre->DisposeEnfants();
        }
        CFigee(const CFigee&) = delete;
        CFigee& operator=(const CFigee&) = delete;

    private:
        CEBarreOutil* const m_pclBarre;
    };

protected:
    bool bEcritPropElement(int nId, const CAny& clValeur) override;
    void OnFilsAjoute(CEBase* pclFils, int nIndice) override;
    void OnFilsRetire(CEBase* pclFils, int nIndice) override;

private:
    void DisposeEnfants();

    bool m_bDispose = false;
};
