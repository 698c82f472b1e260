#include "templates/template_layers_window.h"

#include "base/files/file_object.h"

CTemplateBase::CTemplateBase(int nType) : m_qwIdentifiant(nGenereIdentifiant()), m_nType(nType) {}

void CTemplateBase::InitDepuisNom(const CXYString& sNom, const CXYString& sChemin, int nType)
{
    FixeNom(sNom);
    m_sChemin = sChemin;
    m_nType = nType;
}
