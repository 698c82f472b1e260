#pragma once
// One finding of the audit, and what the user wants done about it.

#include "checks/audit/audit_base.h"

class CDocEdite;
class CAny;

class CElemAuditStatiqueBase : public CKXUnknown
{
public:
    enum eCHANGE
    {
        CHANGE_AUCUN,
        CHANGE_DESACTIVE,
        CHANGE_REACTIVE
    };

    // ---- Where
    const CXYString& sGetNomObjet() const { return m_sObjet; }     // of the window
    const CXYString& sGetCheminObjet() const { return m_sChemin; } // of the window's file
    void RetrouveFichier();                                        // of a window that had none when it was audited
    int nGetTypeObjet() const { return m_nTypeObjet; }             // kind of window in the project
    const CXYString& sGetNomComplet() const { return m_sElement; } // begins with the window
    int nGetTypeElement() const { return m_nTypeElement; }         // TYPE_FENETRE for the window itself
    CEBase* pChercheElement(const CObjetFenetre& clObjet) const;   // null when it is gone

    // ---- What each kind of finding answers for itself
    virtual bool bEstValide() const = 0; // still to be reported
    // The correction, as changes of the window's document. False when it can't be done.
    virtual bool bAppliqueAction(CDocEdite& /*clDoc*/, CEBase& /*clElement*/) { return false; }
    virtual void ValideAction(CObjetFenetre& /*clObjet*/) {} // the correction was done
    virtual void AnnuleAction() {}                           // the correction is wanted no more
    virtual CTReference<CDesactivationBase> pCreeDesactivation() const { return nullptr; }

    // ---- What the user decided
    bool bEstDesactive(bool bAvecChange) const; // with what is still to be applied
    eCHANGE eGetChange() const { return m_eChange; }
    void DemandeDesactivation() { m_eChange = m_bDesactive ? CHANGE_AUCUN : CHANGE_DESACTIVE; }
    void DemandeReactivation() { m_eChange = m_bDesactive ? CHANGE_REACTIVE : CHANGE_AUCUN; }
    void OublieChange() { m_eChange = CHANGE_AUCUN; }
    bool bActionDemandee() const { return m_bAction; }
    void DemandeAction() { m_bAction = true; }
    void AbandonneAction();
    bool bEnAttente() const { return m_bAction || m_eChange != CHANGE_AUCUN; }

private:
    friend class CConcentrateurAuditStatiqueItem;
    void Renseigne(CObjetFenetre& clObjet, CEBase& clElement);
    CTReference<CDesactivationBase> pCreeDesactivationRenseignee() const;
    void EvalueDesactivation(CObjetFenetre& clObjet, CEBase& clElement, const STTypeDesactivation* pstType);
    // True when the window changed.
    bool bApplique(CDocEdite& clDoc, const STTypeDesactivation* pstType);

    CXYString m_sObjet, m_sChemin;
    int m_nTypeObjet = 0;
    CXYString m_sElement;
    int m_nIndice = -1; // of a part among its parent's children
    int m_nTypeElement = -1;
    bool m_bDesactive = false;
    eCHANGE m_eChange = CHANGE_AUCUN;
    bool m_bAction = false;
};

// A correction gives a property another value; language 0 is the one that is shown.
bool bCorrigePropriete(CDocEdite& clDoc, CEBase& clElement, int nPropriete, const CAny& clValeur, int nLangue = 0);

// False for what a template of the project gives to the element: that is looked at in the template, and changed there.
bool bProprieteModifiable(const CEBase& clElement, int nPropriete, int nLangue = 0);
