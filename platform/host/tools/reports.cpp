/*
 * Keeps reports as tab-separated text, where the first field of a line tells its kind, and creates
 * and edits them for the current project. bEcritEtat and bLitEtat are the two directions, and
 * bLitLignes checks the lines both for a file and for text that was just edited. A new kind of
 * line therefore has to go into bEcritEtat and bLitLignes together, or reports that were written
 * can't be read again.
 */
#include "platform/host/tools/reports.h"

#include "base/errors/error_records.h"
#include "base/files/file_stamp.h"
#include "base/files/file_system_operations.h"
#include "base/files/paths.h"
#include "base/host/host_services.h"
#include "base/text/text_coding.h"
#include "platform/host/application/environment.h"
#include "platform/host/application/tab_separated_file.h"
#include "platform/host/project/project.h"
#include "platform/host/shell/shell_texts.h"
#include "platform/host/shell/text_question.h"

#include <algorithm>

namespace {

std::u16string sChamp(const CXYString& s) // a tab or the end of a line would begin another field
{
    std::u16string sPropre = s.sGetChaine();
    std::ranges::replace_if(
        sPropre, [](char16_t c) { return c < u' '; }, u' ');
    return sPropre;
}

bool bLitLignes(const std::vector<CLigneTableau>& tabLignes, stCHAMPIMPRIME& st)
{
    // Cleared before anything is checked, so after a failure st holds a part of the lines and not
    // its former content.
    st = {};
    for (CLigneTableau tab : tabLignes) {
        const std::size_t nNb = tab.size();
        // Short lines are filled up with empty fields, so that tab[1] to tab[3] can be read below;
        // further fields are ignored.
        tab.resize(std::max<std::size_t>(nNb, 4));
        const std::u16string& sGenre = tab[0];
        if (sGenre == u"fenetre")
            st.sFenetre = tab[1].c_str();
        else if (sGenre == u"champ")
            st.sChamp = tab[1].c_str();
        else if (sGenre == u"colonne")
            st.tabColonnes.push_back({tab[1].c_str(), _wtoi(tab[2].c_str()), tab[3].c_str()});
        else if (sGenre == u"couleurs") {
            // Both colours must be readable, while a column's width that isn't a number becomes 0
            // through _wtoi and is accepted.
            if (!bLitCouleurHexa(tab[1], st.clTexte) || !bLitCouleurHexa(tab[2], st.clFond)) return false;
        } else if (sGenre == u"image")
            st.sImage = tab[1].c_str();
        else
            return false;
    }
    // The window and the field are required; columns, colours and picture may be missing.
    return !st.sFenetre.bEstVide() && !st.sChamp.bEstVide();
}

// "ETAT_Clients" for "TABLE_Clients".
std::u16string sNomEtat(const CXYString& sChamp)
{
    const std::u16string s = sChamp.sGetChaine();
    const std::size_t nPrefixe = s.find(u'_');
    // A name without an underscore, or with nothing after it, is taken whole: "Clients" gives
    // "ETAT_Clients", "TABLE_" gives "ETAT_TABLE_".
    return u"ETAT_" + (nPrefixe == s.npos || nPrefixe + 1 == s.size() ? s : s.substr(nPrefixe + 1));
}
} // namespace

bool bEcritEtat(const char16_t* pszChemin, const stCHAMPIMPRIME& st, CXError* pclErreur)
{
    std::vector<CLigneTableau> tab = {{u"fenetre", sChamp(st.sFenetre)}, {u"champ", sChamp(st.sChamp)}};
    for (const stCHAMPIMPRIME::stCOLONNE& stColonne : st.tabColonnes)
        tab.push_back(
            {u"colonne", sChamp(stColonne.sTitre), sFormate(u"%d", stColonne.nLargeur), sChamp(stColonne.sLiaison)});
    tab.push_back({u"couleurs", sCouleurEnHexa(st.clTexte), sCouleurEnHexa(st.clFond)});
    // The line is left out when there is no picture, and reading then leaves sImage empty.
    if (!st.sImage.bEstVide()) tab.push_back({u"image", sChamp(st.sImage)});
    return bEcritTableau(pszChemin, tab, pclErreur);
}

bool bLitEtat(const char16_t* pszChemin, stCHAMPIMPRIME& st)
{
    std::vector<CLigneTableau> tab;
    return bLitTableau(pszChemin, tab) && bLitLignes(tab, st);
}

// Returns the name of the new report, or an empty one after a failure.
CXYString CEtatsHote::sCreeEtatSurChamp(int, const stCHAMPIMPRIME& stChamp, bool)
{
    IProjetHote* pclProjet = m_clEnvironnement.pGetProjetCourant();
    IApplicationHote* pclHote = pGetApplicationHote();
    _CXErrorModule355 clErreur;
    if (!pclProjet) {
        clErreur.nFixeErreur(ERREUR_NON_FATALE);
        clErreur.AjouteLigneMessage(sTexteHote(TEXTESHELL_ETATSANSPROJET).c_str());
        if (pclHote) pclHote->AfficheErreur(clErreur);
        return {};
    }
    const std::u16string sBase = sNomEtat(stChamp.sChamp);
    std::u16string sNom = sBase, sChemin;
    for (int i = 1;; ++i) {
        CCheminLong clChemin(pclProjet->sGetRepertoire());
        clChemin.AjouteChemin((sNom + u".kxe").c_str());
        sChemin = clChemin.pszGetTexte();
        // A name is free when neither the project nor the folder has it, so a file that isn't in
        // the project isn't overwritten either.
        if (!pclProjet->nGetTypeElement(sNom.c_str()) && !bFichierExiste(sChemin.c_str())) break;
        // The number goes behind sBase and not behind the last try: ETAT_Clients, ETAT_Clients1,
        // ETAT_Clients2.
        sNom = sBase + sFormate(u"%d", i);
    }
    // The file is written first, so the project gets no element whose file couldn't be written.
    if (bEcritEtat(sChemin.c_str(), stChamp, &clErreur) &&
        pclProjet->bAjouteElement(sNom.c_str(), sChemin.c_str(), TYPEELEMENT_ETAT))
    {
        m_clEnvironnement.Ajoute(sChemin.c_str());
        return sNom.c_str();
    }
    if (pclHote) pclHote->AfficheErreur(clErreur);
    return {};
}

// True means that the text was offered for editing, not that it was changed; false that the file
// couldn't be read.
bool CEtatsHote::bModifie(const CXYString& sEtat)
{
    IProjetHote* pclProjet = m_clEnvironnement.pGetProjetCourant();
    const CXYString sChemin = pclProjet ? pclProjet->sGetCheminElement(sEtat) : CXYString();
    std::string sContenu;
    if (!bLitFichierEntier(sChemin, sContenu)) return false;
    std::u16string sTexte = sXYStringDepuisUTF8(sContenu.c_str()).sGetChaine();
    CEmpreinteFichier clConnu;
    // Notes the state of the file as the editing begins, which bPeutRemplacer gets before anything
    // is written.
    clConnu.Note(sChemin);
    // The function reads sTexte by reference, and so sees the text as edited. It returns true once
    // the report is written.
    bSaisitTexte(sEtat.sGetChaine(), sTexte, [&] {
        const std::string sNouveau = s8Bits(sTexte);
        stCHAMPIMPRIME st;
        _CXErrorModule355 clErreur;
        // Checked before the file is touched. What is written comes from the record, so the lines
        // return to the order of bEcritEtat.
        if (!bLitLignes(tabAnalyseTableau(sNouveau), st)) {
            clErreur.nFixeErreur(ERREUR_NON_FATALE);
            clErreur.AjouteLigneMessage(sTexteHote(TEXTESHELL_ETATINVALIDE, sEtat).c_str());
        } else if (!m_clEnvironnement.bPeutRemplacer(sChemin, clConnu))
            return false;
        else if (bEcritEtat(sChemin, st, &clErreur))
            return true;
        if (IApplicationHote* pclHote = pGetApplicationHote()) pclHote->AfficheErreur(clErreur);
        return false;
    });
    return true;
}

std::unique_ptr<IParametresGo> CEtatsHote::pDemandeParametres(const CXYString&, DWORD, HWND)
{
    class CSansParametre final : public IParametresGo
    {
    public:
        int nGetNb() override { return 0; }
        int nGetEtat() override { return 0; }
        CXYString sGetValeur() override { return {}; }
    };
    // The arguments play no part: the answer is an object with no parameters and an empty value.
    return std::make_unique<CSansParametre>();
}
