// The values of all languages at once, as lists of texts and values hold them.

#include "base/text/language_catalogue_numbers.h"
#include "base/text/multilingual_string_lists.h"
#include "base/values/multilingual_value.h"
#include "elements/base/shared_element_base.h"

void CEBaseCommun::SynchroniseAgencements(const CListeLangue& clLangues, bool bSansSuppression)
{
    for (const auto& stLangue : clLangues)
        if (!bAgencementExiste(stLangue.nLangue)) AjouteAgencement(stLangue.nLangue, false);
    for (int i = nGetNbAgencements() - 1; !bSansSuppression && i >= 0; --i)
        if (clLangues.nChercheLangue(nGetNumeroAgencement(i)) < 0) SupprimeAgencement(nGetNumeroAgencement(i));
    for (int i = 0; i < nGetNbEnfants(); ++i) pGetEnfantCommun(i)->SynchroniseAgencements(clLangues, bSansSuppression);
}

bool CEBaseCommun::bEcritPropTousAgencementsTexte(int nId, const CTStringPL& clTextes)
{
    std::vector<stANYMULTI> tabValeurs;
    for (int i = 0; i < clTextes.nGetNb(); ++i) {
        const CTStringML& clElement = clTextes.clGetElement(i);
        tabValeurs.push_back({clElement.m_nLangue, CAny(clElement.m_clTexte.pszGetChaine())});
    }
    return bEcritPropLangues(nId, tabValeurs);
}

bool CEBaseCommun::bEcritPropTousAgencementsML(int nId, const CTabAnyML& clValeurs)
{
    std::vector<stANYMULTI> tabValeurs;
    for (int i = 0; i < clValeurs.nGetNb(); ++i)
        tabValeurs.push_back({clValeurs.clGetElement(i).m_nLangue, clValeurs.clGetElement(i).m_clValeur});
    return bEcritPropLangues(nId, tabValeurs);
}

bool CEBaseCommun::bEcritTexteTousAgencements(int nCode, const CTStringPL& clTextes)
{
    const int nId = nIdPropTexte(nCode);
    if (nId < 0) return false;
    for (int i = 0; i < nGetNbAgencements(); ++i) {
        const int nLangue = nGetNumeroAgencement(i);
        bEcritPropAgencement(nId, {nLangue, CAny(clTextes.sGetTexteLangue(nLangue))});
    }
    return true;
}

bool CEBaseCommun::LitPropTousAgencementsML(int nId, CTabAnyML& clValeurs) const
{
    std::vector<stANYMULTI> tabValeurs;
    const bool bOk = LitPropTousAgencements(nId, tabValeurs);
    clValeurs.Vide();
    for (const stANYMULTI& stValeur : tabValeurs) clValeurs.Ajoute(stValeur.clValeur, stValeur.nLangue);
    return bOk;
}

bool CEBaseCommun::LitPropTousAgencementsTexte(int nId, CTStringPL& clTextes) const
{
    std::vector<stANYMULTI> tabValeurs;
    const bool bOk = LitPropTousAgencements(nId, tabValeurs);
    clTextes.Vide();
    for (const stANYMULTI& stValeur : tabValeurs) {
        CXYString sTexte;
        if (!stValeur.clValeur.bEstVide()) stValeur.clValeur.nLitChaineW(&sTexte);
        clTextes.ModifieTexteLangue(sTexte, stValeur.nLangue);
    }
    return bOk;
}

bool CEBaseCommun::bLitTexteTousAgencements(int nCode, CTStringPL& clTextes) const
{
    const int nId = nIdPropTexte(nCode);
    return nId >= 0 && LitPropTousAgencementsTexte(nId, clTextes);
}
