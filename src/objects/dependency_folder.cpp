#include "objects/dependency_folder.h"

#include "base/files/paths.h"
#include "base/text/text_helpers.h"
#include "base/ui/host_services.h"
#include "elements/base/shared_element_base.h"
#include "platform/host/interface/environnement_hote.h"

void AjouteSousChemin(CXYString& sChemin, const CXYString& sAncien, const CXYString& sNouveau)
{
    if (sChemin.bEstVide()) return;
    char16_t szRelatif[nTAILLE_CHEMIN], szAbsolu[nTAILLE_CHEMIN];
    const bool bRelatif = !sAncien.bEstVide() && bCheminRelatif(szRelatif, sChemin, sAncien, true);
    const char16_t* pszRelatif = bRelatif ? szRelatif : sChemin.sGetChaine();
    if (sNouveau == u"." || wcsncmp(sNouveau, u".\\", 2) == 0)
        sChemin = CXYString(pszRelatif);
    else if (bCheminAbsolu(szAbsolu, pszRelatif, sNouveau))
        sChemin = szAbsolu;
}

void CModifRep_ChangeRepertoireDependanceGabarit::ModifieChemin(CXYString& sChemin)
{
    constexpr std::u16string_view MARQUE = u"<REPGABARIT>";
    const CXYString sDebut = sChemin.Gauche(static_cast<int>(MARQUE.size()));
    if (nCompareChaine(sDebut, MARQUE.data(), COMPARE_SANS_CASSE) != 0)
        return CModifRep_ChangeRepertoireDependance::ModifieChemin(sChemin);
    if (m_sRepertoireGabarits.bEstVide()) {
        // Templates lie beside the style sheet of new windows.
        auto* pclHote = nAppelleApplicationHote<IEnvironnementHote>(SERVICE_ENVIRONNEMENT);
        CCheminLong clFeuille(pclHote ? pclHote->sGetFeuilleStyle() : CXYString());
        clFeuille.GardeRepertoire();
        m_sRepertoireGabarits = clFeuille.pszGetTexte();
        if (m_sRepertoireGabarits.bEstVide()) m_sRepertoireGabarits = m_sNouveau;
        m_sRepertoireGabarits.SupprimeFinCar(u'\\');
    }
    const char16_t* pszReste = sChemin.sGetChaine() + MARQUE.size();
    sChemin = sChaineFormatee(*pszReste == u'\\' ? u"%s%s" : u"%s\\%s", m_sRepertoireGabarits.sGetChaine(), pszReste);
}

void ChangeDependancesElement(CEBaseCommun& clElement, IModifyRep& clModif)
{
    CListeDepMulti tabFichiers;
    clElement.nListeProprietesFichiers(0, tabFichiers);
    for (stDEPMULTI& stFichier : tabFichiers) {
        if (stFichier.sValeur.bEstVide()) continue;
        clModif.ModifieChemin(stFichier.sValeur);
        clElement.bEcritValeurPropAgencement(stFichier);
    }
}

void ChangeRepertoireDependancesElement(CEBaseCommun& clElement, const CXYString& sNouveau, const CXYString& sAncien)
{
    CModifRep_ChangeRepertoireDependance clModif(sAncien, sNouveau);
    ChangeDependancesElement(clElement, clModif);
}
