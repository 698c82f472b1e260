/*
 * Carries out a remote request through the first module command that accepts it, and offers the
 * modules a reader and a writer of JSON. bExecuteDistant goes through the modules, and bExecute
 * tries the binary form of a command before its JSON form. Notifications sent meanwhile gather in
 * s_sNotifications, which is emptied at the start of a request and joined to the reply at its end.
 */
#include "platform/host/automation/remote_editing.h"

#include "base/containers/json_nodes.h"
#include "base/containers/json_text_writer.h"
#include "base/files/whole_files.h"
#include "base/values/variant_value.h"
#include "module/automation/remote_commands.h"
#include "module/services/ed_module_target.h"
#include "platform/host/application/modules.h"
#include "platform/host/application/small_services.h"
#include "platform/host/interface/application/editor_module.h"
#include "platform/windows/file.h"

#include <cmath>

namespace {
std::string s_sNotifications; // since the last command

std::string sOctets(const CXYStringA& s) { return {s.sGetChaine(), static_cast<std::size_t>(s.nGetLongueur())}; }

class CNotificationDistante : public INotificationDistante
{
public:
    void FixeCommande(WORD wCommande) override { m_wCommande = wCommande; }
    void FixeTypeObjet(int nType) override { m_nType = nType; }
    void FixeCible(const CXYString& sCible) override { m_sCible = sCible; }
    void FixeJSON(const CXYStringA& sJSON) override { m_sJSON = sJSON; }
    // Begins with the line break, so that the gathered notifications can be put straight after the
    // reply, one to a line. The fields keep their values, so a second call sends them again.
    void Envoie() override
    {
        s_sNotifications += "\n" + std::to_string(m_wCommande) + " " + std::to_string(m_nType) + " " +
                            s8Bits(m_sCible.sGetChaine()) + " " + sOctets(m_sJSON);
    }

private:
    WORD m_wCommande = 0;
    int m_nType = 0;
    CXYString m_sCible;
    CXYStringA m_sJSON;
};

class CReponse : public ICloudCmdReponse
{
public:
    void FixeReponseBinaire(int, const void* pDonnees, DWORD dwTaille) override
    {
        // Copies the bytes, so the caller's buffer need not outlive the call.
        m_sBinaire.assign(static_cast<const char*>(pDonnees), dwTaille);
    }
    // Empty data is what bExecute takes for failure.
    void SignaleEchec() override { m_sBinaire.clear(); }
    void FixeReponseJSON(const CXYStringA& sJSON) override { m_sJSON = sOctets(sJSON); }

    std::string m_sJSON, m_sBinaire;
};

bool bExecute(ICloudCmd& clCmd, const stDEMANDEDISTANTE& st, std::string& sReponse)
{
    CReponse clReponse;
    const std::string sJSON = s8Bits(st.sParametres.sGetChaine());
    CCloudCmdParamImpl clParam(st.wCommande, st.nTypeObjet, st.sCible, CXYStringA(sJSON.c_str()));
    if (clCmd.bExecuteCommandeBinaire(clParam, clReponse)) {
        // The reply is the size in bytes, such as "2048", while the data goes to the file that
        // sParametres names. It is set before the write, so it counts only when the result is
        // true.
        sReponse = std::to_string(clReponse.m_sBinaire.size());
        return !clReponse.m_sBinaire.empty() && bEcritFichierEntier(st.sParametres, clReponse.m_sBinaire, nullptr);
    }
    if (!clCmd.bExecuteCommande(clParam, clReponse)) return false;
    sReponse = clReponse.m_sJSON;
    return true;
}

// ---- JSON -----------------------------------------------------------------------------------------------------------

class CContenuJSON : public IContenuJSON
{
public:
    CTReference<INoeudJSON> pAnalyse(std::string_view sv) override { return pAnalyseJSON(sv); }
};

class CGenerateurJSON : public IGenerateurJSON
{
public:
    bool bGenere(const CAny& clValeur, CXYStringA& sJSON) override
    {
        // Empty and null values are refused, not written as null, and sJSON is left as it was.
        if (clValeur.bEstVide() || clValeur.bEstNul()) return false;
        CXYString sTexte;
        switch (clValeur.nGetType()) {
        case TYPEANY_BOOL:
            sJSON = CXYStringA(clValeur.nVersEntier() ? "true" : "false");
            return true;
        case TYPEANY_R4:
        case TYPEANY_R8:
            return bReel(clValeur, sJSON);
        case TYPEANY_BIN:
        case TYPEANY_BUFFER:
        case TYPEANY_MEMOIMG:
            return false;
        default:
            break;
        }
        if (clValeur.nLitChaineW(&sTexte) >= ANY_ERREUR) return false;
        const int nType = clValeur.nGetType();
        // Relies on the integer types having consecutive numbers. An integer 42 is written bare,
        // while the text 42 falls outside the range and gets quotes.
        if (nType >= TYPEANY_UI1 && nType <= TYPEANY_I8)
            sJSON = CXYStringA(s8Bits(sTexte.sGetChaine()).c_str());
        else
            EcritChaineJSON(sJSON, sTexte);
        return true;
    }

private:
    static bool bReel(const CAny& clValeur, CXYStringA& sJSON)
    {
        // Converted in a copy, because the caller's value is const and must keep its type.
        CAny cl = clValeur;
        double d = 0;
        // JSON has no form for infinity or for a value that is not a number.
        if (cl.nConvertit(TYPEANY_R8) >= ANY_ERREUR || cl.nLitReel(&d) >= ANY_ERREUR || !std::isfinite(d)) return false;
        // Fifteen digits write 0.1 as 0.1, where seventeen would give 0.10000000000000001.
        sJSON = CXYStringA(sFormate("%.15g", d).c_str()); // with a point in every country
        return true;
    }
};
} // namespace

bool bExecuteDistant(CModulesHote& clModules, const stDEMANDEDISTANTE& stDemande, std::string& sReponse)
{
    constexpr int VERSION = 7;
    s_sNotifications.clear();
    for (const auto& pclModule : clModules.tabGetModules()) {
        IEdModuleTarget* pcl =
            pclModule->pGetModule() ? pclModule->pGetModule()->pGetInterfaceModule(VERSION) : nullptr;
        int nIndice = 0;
        // Nothing in this loop advances nIndice, so the enumeration has to do it, and must end
        // with null.
        while (ICloudCmd* pclCmd = pcl ? pcl->pEnumereCommandesDistantes(nIndice) : nullptr) {
            const bool bFait = static_cast<int>(pclCmd->nGetTypeObjet()) == stDemande.nTypeObjet &&
                               bExecute(*pclCmd, stDemande, sReponse);
            // Released before the result is looked at, so that a command that was passed over and
            // one that succeeded both give back their reference.
            pclCmd->Release();
            if (!bFait) continue;
            sReponse += s_sNotifications;
            return true;
        }
    }
    return false;
}

std::unique_ptr<IObjetHote> pCreeNotificationDistante() { return std::make_unique<CNotificationDistante>(); }

void DeclareJSON(CComposantes& clObjets)
{
    // The object is made at the first request and then shared. The cast to the interface comes
    // before the pointer turns into void*, because whoever receives it can only cast it back to
    // that same type.
    clObjets.Declare(COMPOSANT_CONTENUJSON, VERSION_JSON, []() -> void* {
        static CContenuJSON s_cl;
        return static_cast<IContenuJSON*>(&s_cl);
    });
    clObjets.Declare(COMPOSANT_GENERATEURJSON, VERSION_JSON, []() -> void* {
        static CGenerateurJSON s_cl;
        return static_cast<IGenerateurJSON*>(&s_cl);
    });
}
