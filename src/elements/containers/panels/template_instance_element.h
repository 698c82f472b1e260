#pragma once
// A control that shows the controls of a control template, and follows it.

#include "elements/base/container_element.h"
#include "elements/base/control_element.h"
#include "elements/base/reserved_block.h"

class CTemplateChampFenetre;

class CEChampModeleChamps : public CTAvecBlocReserve<CTElementConteneur<CEChamp>>
{
public:
    static constexpr int TYPE = 43;

    explicit CEChampModeleChamps(CElementSelection* pclParent, IObjetVivant* pclVivant = nullptr);
    ~CEChampModeleChamps() override;
    int nGetTypeElement() const override { return TYPE; }

    CElementCalque* pGetModele() const override;
    void FixeModele(CElementCalque* pclModele) override; // keeps a reference to the model

    bool bGetTailleContenu(int& cx, int& cy) const override;
    bool bGetSousElementDeclare(stSOUSELEMENTDECLARE& st, int nIndice, int nPropriete) const override;

    int nDeclareElement(IKXGroup& clGroupe, bool bFichiers, bool bCode, HGLOBAL hSuivi,
                        IContexteCode* pclContexte) override;

protected:
    void InitialiseChamp(bool bNouveau) override;
    void ReconstruitSousElements() override;

private:
    CTReference<CTemplateChampFenetre> m_clModele;
};

// Of an element that was read from a group, and isn't in a window yet: the instances in it follow their templates
// again, and controls that came without their instance follow none.
void ReprendModeles(CEBase& clElement, const IKXGroup& clGroupe, int nEntree);
