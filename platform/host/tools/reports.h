#pragma once
// Reports are small text elements of the project, "NAME.kxe": a line for each thing that they print.

#include "platform/host/interface/application/host_object.h"
#include "platform/host/interface/tools/report_editor.h"
#include "platform/host/interface/tools/test_run.h"

class CEnvironnementHote;
class CXError;

bool bEcritEtat(const char16_t* pszChemin, const stCHAMPIMPRIME& st, CXError* pclErreur);
bool bLitEtat(const char16_t* pszChemin, stCHAMPIMPRIME& st); // false for what is no report

class CEtatsHote : public IObjetHote, public IServiceEtatsHote, public IDemandeParametresGo
{
public:
    explicit CEtatsHote(CEnvironnementHote& clEnvironnement) : m_clEnvironnement(clEnvironnement) {}
    CXYString sCreeEtatSurChamp(int nTypeFenetre, const stCHAMPIMPRIME& stChamp, bool bDansProjet) override;

    std::unique_ptr<IEtatOuvert> pOuvreEtat(const CXYString& sChemin) override;
    std::unique_ptr<IOutilEtatHote> pCreeOutilEtat() override;
    // Nothing that runs here has parameters.
    std::unique_ptr<IParametresGo> pDemandeParametres(const CXYString& sNom, DWORD dwType, HWND hParent) override;

    bool bModifie(const CXYString& sEtat); // the user may change its lines; false when it can't be read

private:
    CEnvironnementHote& m_clEnvironnement;
};
