/*
 * Makes a converted copy of a project element for one configuration's platform and enters it in
 * the project. The registry maps an element's kind to the editor able to convert it;
 * bConvertitElement looks up that editor, checks the new name, lets the editor write the files,
 * then registers the copy and reports. Checks come before writing, and registration comes last, so
 * a failure at any step ends in a single error line and false.
 */
#include "platform/host/tools/element_conversion.h"

#include "base/files/file_system_operations.h"
#include "base/files/paths.h"
#include "platform/host/analysis/project_data.h"
#include "platform/host/application/application.h"
#include "platform/host/application/texts.h"
#include "platform/host/project/phones.h"

namespace {
constexpr UINT TEXTE_ILLISIBLE = 475, TEXTE_NONCREE = 476, TEXTE_NONECRIT = 477, TEXTE_CONVERTI = 478;

UINT nTexte(eREMARQUECONVERSION eGenre)
{
    switch (eGenre) {
    case eREMARQUECONVERSION::Perdu:
        return 472;
    case eREMARQUECONVERSION::Remplace:
        return 473;
    case eREMARQUECONVERSION::Image:
        return 474;
    case eREMARQUECONVERSION::AspectsPerdus:
        return 484;
    default:
        return 485;
    }
}

// Meant for outcomes other than Faite: whatever is neither an unreadable source nor an impossible
// copy is told as not written.
UINT nTexteEchec(eCONVERSION eFin)
{
    return eFin == eCONVERSION::SourceIllisible   ? TEXTE_ILLISIBLE
           : eFin == eCONVERSION::CopieImpossible ? TEXTE_NONCREE
                                                  : TEXTE_NONECRIT;
}
} // namespace

// The pointer is borrowed: the registry's reference keeps the editor alive, until Vide or a new
// Enregistre for the same kind.
IMutageneEditeur* CRegistreConversion::pGet(int nGenre) const
{
    const auto it = m_tab.find(nGenre);
    return it == m_tab.end() ? nullptr : it->second.pclGet();
}

CRegistreConversion& clGetRegistreConversion()
{
    static CRegistreConversion s_cl;
    return s_cl;
}

bool bConvertitElement(CApplicationHote& clHote, const stCONVERSION& st, std::vector<stRESULTAT>& tabRemarques)
{
    CProjetHote* pclProjet = clHote.clGetEnvironnement().pGetProjetCourant();
    const int nGenre = pclProjet ? pclProjet->nGetTypeElement(st.sSource) : 0;
    IMutageneEditeur* pclEditeur = clGetRegistreConversion().pGet(nGenre);
    IConfigurationProjet* pclConfiguration = pclProjet ? pclProjet->pGetConfiguration(st.nConfiguration) : nullptr;
    // Replaces the whole list, so after a failure the error is its one entry; success appends
    // instead.
    const auto bEchec = [&](UINT nTexte, const CXYString& sNom) {
        tabRemarques = {{enRESULTAT::Erreur, sTexteHote(nTexte, sNom.sGetChaine()), sNom.sGetChaine()}};
        return false;
    };
    // Without a current project pclConfiguration is null, so this test also guards the uses of
    // pclProjet below.
    if (!pclEditeur || !pclConfiguration) return bEchec(TEXTE_ILLISIBLE, st.sSource);
    const CXYString sSource = pclProjet->sGetCheminElement(st.sSource);
    CCheminLong clChemin(sSource);
    clChemin.ChangeNomFichier(sChaineFormatee(u"%s%s", st.sNom.sGetChaine(), ::pGetExtension(sSource)));
    // The name must be given, unused in the project and free on disk, since the editor is about to
    // write there.
    if (st.sNom.bEstVide() || pclProjet->nGetTypeElement(st.sNom) || bFichierExiste(clChemin))
        return bEchec(TEXTE_NONCREE, st.sNom);

    // Held as a reference because the editor receives a bare pointer; it may be null, hence the
    // test before nGetCode.
    const CTReference<IPlateforme> clPlateforme = pclConfiguration->pGetPlateforme();
    stBILANCONVERSION stBilan;
    const eCONVERSION eFin = pclEditeur->Convertit(
        {.stSource = {.pszNom = st.sSource,
                      .dwType = static_cast<DWORD>(nGenre),
                      .pclProjet = pclProjet,
                      .pszNomPhysique = sSource},
         .sNom = st.sNom,
         .sChemin = clChemin.pszGetTexte(),
         .pclPlateforme = clPlateforme.pclGet(),
         .dwCibles = pclConfiguration->nGetMasque(),
         .pfnChampPossible = clPlateforme && clPlateforme->nGetCode() == PLATEFORME_MONTRE ? bChampMontre : nullptr},
        stBilan);
    if (eFin != eCONVERSION::Faite)
        return bEchec(nTexteEchec(eFin), eFin == eCONVERSION::SourceIllisible ? st.sSource : st.sNom);
    // The editor has already written its files by now, so a refused registration deletes those
    // listed in stBilan.
    if (!pclProjet->bAjouteElementConfiguration(st.sNom, clChemin.pszGetTexte(), nGenre, st.nConfiguration)) {
        for (const std::u16string& s : stBilan.tabFichiers) bSupprimeFichier(s.c_str(), nullptr);
        return bEchec(TEXTE_NONECRIT, st.sNom);
    }
    clHote.clGetEnvironnement().Ajoute(clChemin.pszGetTexte());
    // The action keeps its own copy of the name, as st may be gone when it runs, but refers to
    // clHote, which must outlive the list.
    tabRemarques.push_back({enRESULTAT::Information,
                            sTexteHote(TEXTE_CONVERTI, st.sSource.sGetChaine(), st.sNom.sGetChaine()),
                            st.sNom.sGetChaine(), 0,
                            [&clHote, sNom = std::u16string(st.sNom.sGetChaine())] { clHote.bOuvreElement(sNom); }});
    for (const stREMARQUECONVERSION& stRemarque : stBilan.tabRemarques)
        tabRemarques.push_back(
            {enRESULTAT::Avertissement,
             sTexteHote(nTexte(stRemarque.eGenre), stRemarque.sType.c_str(), stRemarque.sDetail.c_str()),
             stRemarque.sElement});
    return true;
}
