#include "platform/language/dialogs/gestures.h"

#include "platform/language/dialogs/number_input.h"
#include "platform/language/dialogs/row_grid.h"
#include "platform/language/runtime/executor.h"
#include "platform/live/interface/property_ids.h"

#include <algorithm>

namespace {
// Events of one act, in order; the window may be closed by any of them.
void Annonce(CChampDialogue& cl, std::initializer_list<int> tabEvenements)
{
    CExecuteur& clExecuteur = CExecuteur::clGet();
    const CExecuteur::CGarde clGarde(clExecuteur);
    for (const int nEvenement : tabEvenements)
        if (CElementDialogue::bVivant(&cl) && cl.clGetFenetre().clGetRacine().bOuverte())
            clExecuteur.Evenement(cl, nEvenement);
}

void EcritVariable(CChampDialogue& cl, const char16_t* pszNom, int nValeur) // where the window has it
{
    if (CElementDialogue* pclVariable = CExecuteur::clGet().stCherche(pszNom, &cl.clGetFenetre()).pcl)
        pclVariable->Ecrit(VALEUR_CHAMP, 0, std::int64_t{nValeur});
}
} // namespace

CChampDialogue* pclGetColonneSaisie(const CChampDialogue& clColonne)
{
    const std::u16string sNom = sCle(clColonne.stGetDescription().sGetMot(u"edits"));
    if (sNom.empty()) return nullptr;
    const auto& tab = clColonne.pclGetTable()->tabGetFils();
    const auto it = std::ranges::find_if(tab, [&](const CChampDialogue* pcl) { return sCle(pcl->sNom()) == sNom; });
    return it == tab.end() ? nullptr : *it;
}

void gestes::Saisit(CChampDialogue& cl, const std::u16string& sTape)
{
    const CExecuteur::CGarde clGarde(CExecuteur::clGet());
    const std::u16string sTexte = sCommeNombre(cl, sTape);
    if (!bPrendSaisie(cl, sTexte)) return;
    cl.Ecrit(VALEUR_CHAMP, 0, sTexte);
    if (const auto pclComplement = cl.m_pclComplement) pclComplement->OnSaisie();
    if (!CElementDialogue::bVivant(&cl)) return;
    Annonce(cl, {EVT_MODIFICATION});
}

void gestes::Retablit(CChampDialogue& cl)
{
    const int nLigne = cl.m_nLigneSaisie;
    const tVALEUR clAvant = cl.m_clAvantSaisie.value_or(cl.clLit(VALEUR_CHAMP, nLigne));
    cl.Ecrit(VALEUR_CHAMP, nLigne, clAvant);
    if (CChampDialogue* pclTable = nLigne ? cl.pclGetTable() : nullptr) SelectionneLignes(*pclTable, {nLigne}, nLigne);
    if (!CElementDialogue::bVivant(&cl)) return;
    Annonce(cl, {EVT_MODIFICATION});
    if (CElementDialogue::bVivant(&cl)) cl.m_clAvantSaisie.reset();
}

void gestes::Regle(CChampDialogue& cl, int nValeur)
{
    cl.Ecrit(VALEUR_CHAMP, 0, std::int64_t{nValeur});
    Annonce(cl, {EVT_MODIFICATION});
}

void gestes::Choisit(CChampDialogue& cl, int nLigne)
{
    if (cl.stGetGenre().eValeur == eVALEURCHAMP::Liste)
        cl.SelectionneLigne(nLigne);
    else
        cl.Ecrit(VALEUR_CHAMP, 0, std::int64_t{nLigne});
    Annonce(cl, {EVT_MODIFICATION, EVT_LIGNE});
}

void gestes::SelectionneLignes(CChampDialogue& cl, const std::vector<int>& tabLignes, int nCourante)
{
    CMagasinLignes& clLignes = cl.clGetLignes();
    if (clLignes.tabSelection() == tabLignes && clLignes.nCourante() == nCourante) return;
    clLignes.Deselectionne(0);
    for (const int n : tabLignes)
        if (n != nCourante) clLignes.bSelectionne(n);
    if (std::find(tabLignes.begin(), tabLignes.end(), nCourante) != tabLignes.end()) clLignes.bSelectionne(nCourante);
    Annonce(cl, {EVT_LIGNE, EVT_MODIFICATION});
}

void gestes::Coche(CChampDialogue& cl, int nOption, int nValeur)
{
    cl.Ecrit(VALEUR_CHAMP, nOption, std::int64_t{nValeur});
    Annonce(cl, {EVT_MODIFICATION, EVT_CLIC});
}

void gestes::Bascule(CChampDialogue& cl)
{
    const bool bBascule = cl.stGetDescription().uOptions & CHAMP_BASCULE;
    const bool bOption = cl.stGetGenre().nType == pstGenreDuMot(u"option")->nType;
    if (bBascule) cl.Ecrit(PROP_ENFONCE, 0, cl.nGetPropriete(PROP_ENFONCE, 0) == 0);
    if (bOption && cl.pclGetPropriete(PROP_COCHE)) cl.Ecrit(PROP_COCHE, 0, cl.nGetPropriete(PROP_COCHE, 0) == 0);
}

void gestes::Clique(CChampDialogue& cl)
{
    const CExecuteur::CGarde clGarde(CExecuteur::clGet());
    Bascule(cl);
    Annonce(cl, {EVT_CLIC});
    const bool bLa = CElementDialogue::bVivant(&cl) && cl.clGetFenetre().clGetRacine().bOuverte();
    if (bLa && !cl.stGetDescription().sPopup.empty()) CExecuteur::clGet().OuvrePopupDuChamp(cl);
}

namespace {
// Menus only know what is greyed once they are opened.
void CompteBoutons(CFenetreDialogue& clFenetre, const std::u16string& sActions, int& nBoutons, int& nActifs)
{
    for (const auto& pcl : clFenetre.tabGetChamps()) {
        if (pcl->pclGetInterne()) CompteBoutons(*pcl->pclGetInterne(), sActions, nBoutons, nActifs);
        const CChampDialogue* pclParent = pcl->pclGetParent();
        if (pcl->stGetGenre().eChamp != enCHAMP::Bouton || pcl->pclGetTable() ||
            (pclParent && pclParent->stGetGenre().eChamp == enCHAMP::Bouton))
            continue;
        const auto& tab = pcl->stGetDescription().tabActions;
        const auto it = tab.find(EVT_CLIC);
        if (it == tab.end() || it->second != sActions) continue;
        ++nBoutons;
        nActifs += pcl->bActif();
    }
}
} // namespace

bool gestes::bOfferte(CFenetreDialogue& clFenetre, const std::u16string& sActions)
{
    int nBoutons = 0, nActifs = 0;
    CompteBoutons(clFenetre.clGetRacine(), sActions, nBoutons, nActifs);
    return !nBoutons || nActifs;
}

void gestes::DoubleClique(CChampDialogue& cl, int nLigne)
{
    const CExecuteur::CGarde clGarde(CExecuteur::clGet());
    SelectionneLignes(cl, {nLigne}, nLigne);
    Annonce(cl, {EVT_DOUBLECLIC});
}

void gestes::CliqueCellule(CChampDialogue& clColonne, int nLigne)
{
    const CExecuteur::CGarde clGarde(CExecuteur::clGet());
    const tVALEUR* pclEtat = clColonne.pclGetProprieteLigne(PROP_ETAT, nLigne);
    if (!clColonne.bActif() || (pclEtat && nEntierDe(*pclEtat) != ETAT_ACTIF)) return;
    EcritVariable(clColonne, u"gnLigneClique", nLigne);
    Annonce(clColonne, {EVT_CLIC});
}

void gestes::EcritCellule(CChampDialogue& clColonne, int nLigne, const std::u16string& sTexte, bool bSuivante)
{
    const CExecuteur::CGarde clGarde(CExecuteur::clGet());
    CChampDialogue& clTable = *clColonne.pclGetTable();
    if (CChampDialogue* pclSaisie = pclGetColonneSaisie(clColonne)) pclSaisie->Ecrit(VALEUR_CHAMP, nLigne, sTexte);
    EcritVariable(clColonne, u"gnCauseValidationEditInPlace", bSuivante);
    // A column of choices holds their numbers.
    const int nChoix = clColonne.pclGetLignes() ? clColonne.pclGetLignes()->nFilsDeNom(0, sTexte) : 0;
    clColonne.Ecrit(VALEUR_CHAMP, nLigne, nChoix ? tVALEUR(std::int64_t{nChoix}) : sTexte);
    Annonce(clColonne, {EVT_MODIFICATION, EVT_SORTIE});
    if (CElementDialogue::bVivant(&clTable)) Annonce(clTable, {EVT_CELLULE});
}

void gestes::ModifieDansLigne(CChampDialogue& cl, int nLigne, const tVALEUR& clValeur)
{
    if (!cl.pclGetTable()->clGetLignes().pstLigne(nLigne)) return;
    if (std::exchange(cl.m_nLigneSaisie, nLigne) != nLigne) OublieSaisie(cl);
    if (!bPrendSaisie(cl, sTexteDe(clValeur))) return;
    cl.Ecrit(VALEUR_CHAMP, nLigne, clValeur);
    Annonce(cl, {EVT_MODIFICATION});
}

void gestes::AfficheLignes(CChampDialogue& cl)
{
    CMagasinLignes* pclLignes = cl.pclGetLignes();
    if (!pclLignes || !cl.stGetDescription().tabActions.contains(EVT_AFFICHAGE)) return;
    const CExecuteur::CGarde clGarde(CExecuteur::clGet());
    for (int i = 1; i <= pclLignes->nNombre(); ++i) {
        if (std::exchange(pclLignes->pstLigne(i)->bVue, true)) continue;
        const int nAvant = std::exchange(pclLignes->m_nAffichee, i);
        Annonce(cl, {EVT_AFFICHAGE});
        if (!CElementDialogue::bVivant(&cl)) return;
        for (CChampDialogue* pcl : cl.tabGetFils()) // the headers above the row
            if (pcl->stGetDescription().tabActions.contains(EVT_AFFICHAGE) && nDebutRupture(*pcl, i) == i)
                Annonce(*pcl, {EVT_AFFICHAGE});
        pclLignes->m_nAffichee = nAvant;
    }
}

void gestes::Plie(CChampDialogue& cl, int nLigne, bool bPlie)
{
    stLIGNEMAGASIN* pst = cl.clGetLignes().pstLigne(nLigne);
    if (!pst || pst->bPliee == bPlie) return;
    pst->bPliee = bPlie;
    EcritVariable(cl, u"gnLigneEnrouleDeroule", nLigne);
    cl.Ecrit(PROP_NOTE, 0, sCheminDeLigne(cl.clGetLignes(), nLigne)); // which one it is about
    Annonce(cl, {EVT_PLI});
}

void gestes::Montre(CChampDialogue& cl)
{
    const CExecuteur::CGarde clGarde(CExecuteur::clGet());
    if (CChampDialogue* pclAutour = cl.pclGetAutour()) Montre(*pclAutour);
    if (!CElementDialogue::bVivant(&cl)) return;
    if (!cl.bTiroirOuvert()) cl.Ecrit(PROP_TIROIROUVERT, 0, true);
    CChampDialogue* pclOnglet = cl.pclGetOnglet();
    const int nVolet = cl.stGetDescription().nVolet;
    if (pclOnglet && nEntierDe(pclOnglet->clLit(VALEUR_CHAMP, 0)) != nVolet &&
        nEntierDe(pclOnglet->clLit(PROP_VISIBLE, nVolet)) &&
        nEntierDe(pclOnglet->clLit(PROP_ETAT, nVolet)) == ETAT_ACTIF)
        Choisit(*pclOnglet, nVolet);
}
