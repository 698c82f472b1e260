/*
 * Connects the buttons of the feature dialogs to a list that edits m_clReglages in place, while
 * m_clReference stays as it was given.
 */
#include "dialogs/controls/application_features_dialogs.h"

// The list keeps references to these two members, so they must outlive it. With type -1 it gets no
// reference settings, and its combo chooses the type.
CFFAABase::CFFAABase(const CXYString& sFenetre, CReglagesFAA clReglages, CReglagesFAA clReference, int nType,
                     HWND hParent)
    : CKXDialogPilot(sFenetre, hParent),
      m_clReglages(std::move(clReglages)),
      m_clReference(std::move(clReference)),
      m_clListe(nType == -1 ? CZRFAAChamp(m_clReglages) : CZRFAAChamp(m_clReglages, m_clReference, nType))
{
}

CFFAABase::tACTIONS CFFAABase::pGetTableActions()
{
    using C = CFFAABase;
    static const CActions s_cl(CKXDialogPilot::pGetTableActions(), {{u"OnActiveFAA", &C::OnActive},
                                                                    {u"OnSelectObjet", &C::OnSelectObjet},
                                                                    {u"OnTous", &C::OnTous},
                                                                    {u"OnAucun", &C::OnAucun},
                                                                    {u"OnCommeLeProjet", &C::OnReference},
                                                                    {u"OnParDefaut", &C::OnReference}});
    return s_cl;
}

void CFFAABase::nInitDialogue()
{
    m_clListe.InitialiseZRFAA();
    CKXDialogPilot::nInitDialogue();
}

void CFFAABase::OnReference()
{
    // Assigning keeps the list's reference valid, but its rows are stale until they are filled
    // again.
    m_clReglages = m_clReference;
    m_clListe.InitialiseZRFAA();
}
