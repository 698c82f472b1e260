#include "modifications/controls/default_event_code.h"

#include "base/files/paths.h"
#include "elements/base/element.h"
#include "module/services/resource_strings.h"
#include "objects/window/edited_document.h"
#include "platform/host/interface/code/object_code.h"
#include "platform/live/interface/gateway.h"
#include "platform/live/interface/property_ids.h"

#include <algorithm>

namespace {
constexpr int EVENEMENT_SUPPRESSION = 134;

struct stCODE
{
    int nEvenement;
    UINT nTexte;
};
constexpr stCODE s_tabAgenda[] = {{135, 90020}, {136, 90021}, {130, 90022}, {131, 90023},
                                  {132, 90024}, {134, 90025}, {137, 90026}, {139, 90027}};
constexpr stCODE s_tabLigneTemps[] = {{135, 90028}, {136, 90029}, {130, 90030}, {131, 90031},
                                      {132, 90032}, {134, 90033}, {137, 90034}, {139, 90035}};
constexpr stCODE s_tabGantt[] = {{135, 90036}, {136, 90037}, {130, 90038}, {131, 90039}, {132, 90040},
                                 {134, 90041}, {137, 90042}, {139, 90043}, {226, 90044}, {227, 90045}};
constexpr stCODE s_tabTableauDeBord[] = {{194, 90046}, {195, 90047}, {196, 90048}, {197, 90049}};
constexpr stCODE s_tabHtml[] = {{266, 90050}};

struct stTYPE
{
    int nType;
    std::span<const stCODE> tabCodes;
};
constexpr stTYPE s_tabTypes[] = {{76, s_tabAgenda}, {80, s_tabAgenda},         {99, s_tabLigneTemps},
                                 {110, s_tabGantt}, {111, s_tabTableauDeBord}, {23, s_tabHtml}};

CXYString sGetCode(const CEBase& clElement, const stCODE& st)
{
    constexpr UINT CONFIRMATION = 90011;
    constexpr int DEPUIS_FICHIER = 1, DEPUIS_REQUETE = 2;
    CXYString sCode = sTexteRessource(st.nTexte);
    const int nSource = clElement.nLitProp(PROP_ATTSOURCEREMPLISSAGE);
    if (st.nEvenement == EVENEMENT_SUPPRESSION && (nSource == DEPUIS_FICHIER || nSource == DEPUIS_REQUETE)) {
        const CXYString sConfirmation = sTexteRessource(CONFIRMATION);
        sCode.nAjoute(u"\n");
        sCode += sConfirmation;
    }
    sCode.nAjoute(u"\n\n");
    return sCode;
}
} // namespace

void EcritCodeEvenement(CDocEdite& clDoc, const CEBase& clElement, int nEvenement, const char16_t* pszCode)
{
    if (ICodeObjet* pclCode = clDoc.pGetObjetFenetre()->pGetObjetCode())
        pclCode->FixeCode(clElement.NomComplet(), nEvenement, pszCode);
}

void EcritCodeParDefaut(CDocEdite& clDoc, const CEBase& clElement, int nType, bool bVidesSeuls)
{
    const auto* pst = std::ranges::find(s_tabTypes, nType, &stTYPE::nType);
    ICodeObjet* pclCode = clDoc.pGetObjetFenetre()->pGetObjetCode();
    if (pst == std::end(s_tabTypes) || !pclCode) return;
    for (const stCODE& st : pst->tabCodes) {
        CXYString sCode;
        if (!g_pclPasserelle || !g_pclPasserelle->bEvenementExiste(nType, st.nEvenement)) continue;
        if (bVidesSeuls && pclCode->bGetCode(clElement.NomComplet(), st.nEvenement, sCode) && !sCode.bEstVide())
            continue;
        pclCode->FixeCode(clElement.NomComplet(), st.nEvenement, sGetCode(clElement, st));
    }
}

CXYString sTexteDansCode(const CXYString& sTexte)
{
    std::u16string sPropre = sTexte.sGetChaine();
    std::erase_if(sPropre, [](char16_t c) { return c == u'"' || c < u' '; });
    return sPropre.c_str();
}

CXYString sNomDansCode(const CXYString& sNom)
{
    char16_t szPropre[256];
    nVerifieNom(szPropre, std::size(szPropre), sNom, -1, false);
    return sNom == CXYString(szPropre) ? sNom : sChaineFormatee(u"\"%s\"", sTexteDansCode(sNom).sGetChaine());
}
