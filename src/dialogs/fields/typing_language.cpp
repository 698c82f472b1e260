#include "dialogs/fields/typing_language.h"

#include "base/files/paths.h"
#include "base/host/host_services.h"
#include "base/text/language_catalogue_numbers.h"
#include "dialogs/runtime/named_control_access.h"
#include "platform/host/interface/application/languages.h"
#include "platform/windows/user.h"

namespace {

constexpr int ARABE = 31, HEBREU = 40;

// Null without a project that describes the language.
std::unique_ptr<IDescriptionLangueHote> pGetInfoLangueHote(int nLangue)
{
    auto* pclProjet = nAppelleApplicationHote<IServiceLanguesHote>(SERVICE_ENVIRONNEMENT);
    return pclProjet && pclProjet->bDisponible() ? pclProjet->pGetLangue(nLangue, -1) : nullptr;
}

constexpr int SENS_USUEL = 0, DROITE_A_GAUCHE = 2;

int nSensLecture(int nLangue) { return bLangueDroiteAGauche(nLangue) ? DROITE_A_GAUCHE : SENS_USUEL; }

int nGetNationExecution() { return nAppelleEntierKSE(1, 323, 1, 1); }

// Spelling isn't checked while the nation changes.
void FixeNationExecution(const CXYString& sChamp, int nNation)
{
    EcritPropChamp(sChamp, PROP_VERIFIEORTHOGRAPHE, false);
    nAppelleKSE(1, 323, 0, 1, nNation);
    EcritPropChamp(sChamp, PROP_VERIFIEORTHOGRAPHE, true);
}

} // namespace

int nJeuCaracteresLangueHote(int nLangue)
{
    const auto pclInfo = pGetInfoLangueHote(nLangue);
    return pclInfo ? pclInfo->nGetJeuCaracteres() : nJeuCaracteresLangue(nLangue);
}

bool bLangueDroiteAGauche(int nLangue)
{
    const auto pclInfo = pGetInfoLangueHote(nLangue);
    return pclInfo ? pclInfo->bDroiteAGauche() : nLangue == ARABE || nLangue == HEBREU;
}

UINT nCodePageLangue(int nLangue) { return nCodePageDeCharset(nJeuCaracteresLangueHote(nLangue)); }

void AssocieLangueSaisie(const CXYString& sChamp, int nLangue)
{
    EcritPropChamp(sChamp, PROP_JEUCARACTERES, nJeuCaracteresLangueHote(nLangue));
    EcritPropChamp(sChamp, PROP_SENSLECTURE, nSensLecture(nLangue));
}

void CLangueSaisieChamp::ActiveLangue(const CXYString& sChamp, int nLangue)
{
    constexpr int ANSI = 0, PAR_DEFAUT = 1;
    Restaure();
    if (!nLangue) return;
    m_sChamp = sChamp;
    m_nLangue = nLangue;
    m_nNation = nGetNationExecution();
    FixeNationExecution(sChamp, nNationLangue(nLangue));

    const int nJeu = nJeuCaracteresLangueHote(nLangue), nAvant = nLitPropEntierChamp(sChamp, PROP_JEUCARACTERES);
    if (nJeu != nAvant) {
        m_nJeuCaracteres = nAvant;
        EcritPropChamp(sChamp, PROP_JEUCARACTERES, nJeu);
    }
    if (nJeu != ANSI && nJeu != PAR_DEFAUT) m_hClavier = ActiveClavierLangue(nLangue);
    EcritPropChamp(sChamp, PROP_SENSLECTURE, nSensLecture(nLangue));
}

void CLangueSaisieChamp::Restaure()
{
    if (m_nLangue) {
        FixeNationExecution(m_sChamp, m_nNation);
        if (m_nJeuCaracteres >= 0) EcritPropChamp(m_sChamp, PROP_JEUCARACTERES, m_nJeuCaracteres);
        EcritPropChamp(m_sChamp, PROP_SENSLECTURE, SENS_USUEL);
        if (m_hClavier) ActivateKeyboardLayout(m_hClavier, 0);
    }
    *this = {};
}
