#pragma once
// The components of a machine on which a few are installed. Their own editors are a question: OK changes something.

#include "platform/host/interface/tools/embedded_components.h"

#include <string>

class CActiveXHote : public IActiveXHote
{
public:
    std::vector<stCOMPOSANTHOTE> tabGetControles() override;
    CXYString sGetIdentifiantInscrit(const CXYString& sIdentifiant) override;
    bool bEditeProprietes(HWND hParent, const CXYString& sIdentifiant, CAny& clProprietes) override;
};

class CAssembliesHote : public IAssembliesHote
{
public:
    std::vector<stASSEMBLY> tabGetAssemblies() override;
    std::vector<stESPACE> tabGetEspaces(const CXYString& sNom) override;
    void AjouteAssembly(HWND hParent) override;
};

// A file begins with the server's identifier.
class CObjetOLEHote : public IObjetOLEHote
{
public:
    std::vector<stCOMPOSANTHOTE> tabGetServeurs() override;
    bool bCree(const CXYString& sServeur) override;
    bool bOuvre(const CXYString& sFichier) override;
    bool bEdite(HWND hParent) override;
    bool bSauve(const CXYString& sFichier) override;

private:
    std::string m_sContenu; // empty without an object
};

class CModeExecutionHote : public IModeExecutionHote
{
public:
    CXYString sGetMode() override { return s_bRecent ? u"Moteur récent" : u"Moteur du système"; }
    bool bModifiable() override { return true; }
    void Edite(HWND hParent) override;

private:
    static inline bool s_bRecent = true;
};
