// The environment's part in source control: elements go to the project's repository and come from there, with the files
// that they need.

#include "autres/commun_editeur/documents/editor_object_base.h"
#include "base/errors/error_records.h"
#include "base/files/file_stamp.h"
#include "base/files/file_system_operations.h"
#include "base/files/paths.h"
#include "base/host/host_services.h"
#include "base/host/kept_paths.h"
#include "module/interface/window_editor.h"
#include "objects/project/move_context.h"
#include "objects/window/window_object.h"
#include "platform/host/application/application.h"
#include "platform/host/application/environment.h"
#include "platform/host/application/texts.h"
#include "platform/host/automation/element_tests.h"
#include "platform/host/project/files_return.h"
#include "platform/host/shell/shell_texts.h"
#include "platform/windows/desk.h"
#include "platform/windows/user.h"

#include <algorithm>
#include <cstddef>
#include <ranges>
#include <utility>

DWORD CEnvironnementHote::dwGetEtatSource(const CXYString& sChemin)
{
    // Without a repository, each file counts as one that isn't managed, so callers needn't ask for
    // the repository first.
    return pGetDepot() ? pGetDepot()->dwGetEtat(sChemin) : ETATSOURCE_NONGERE;
}

namespace {
// Some of these numbers also steer the code: sRefusDepot compares the one it is given with
// TEXTE_NOMPARTAGE, TEXTE_ECHECEXTRACTION and TEXTE_ECHECRETOUR. Passing another number there can
// change which reason the user reads.
constexpr UINT TEXTE_CHANGE = 434, TEXTE_ECHECRETOUR = 435, TEXTE_DETENU = 436, TEXTE_ECHECEXTRACTION = 437,
               TEXTE_ETATEXTRAIT = 438, TEXTE_ETATAUTRE = 439, TEXTE_ETATNOUVEAU = 627, TEXTE_ETATBASE = 441,
               TEXTE_ECHECPARTAGE = 442, TEXTE_NOMPARTAGE = 445, TEXTE_INJOIGNABLE = 530, TEXTE_DEPLACE = 531,
               TEXTE_SUPPRIME = 532, TEXTE_CONFLIT = 533, TEXTE_AUTRE = 534, TEXTE_DEHORS = 535, TEXTE_FICHIERS = 430,
               TEXTE_NOUVELLEVERSION = 545, TEXTE_AECRIRE = 628, TEXTE_GARDERAUSSI = 550, TEXTE_RETRAITPARTAGE = 446;

// Clears the read-only attribute and keeps the others. When the attributes can't be read, as for a
// tests file that doesn't exist, nothing is done.
void RendModifiable(const CXYString& sChemin)
{
    DWORD dw = 0;
    if (nLitAttributsFichier(&dw, sChemin, nullptr))
        bFixeAttributsFichier(sChemin, dw & ~FILE_ATTRIBUTE_READONLY, nullptr);
}

// Where the repository knows no name, a general text stands in, so the messages always have
// somebody to mention.
std::u16string sAuteur(const CDepotSources::stDERNIER& st)
{
    return st.sQui.empty() ? sTexteHote(TEXTE_AUTRE) : st.sQui;
}
} // namespace

// ---- The files of an element ----------------------------------------------------------------------------------------

std::vector<CXYString> CEnvironnementHote::tabGetReferences(const CXYString& sElement) const
{
    std::vector<CXYString> tabFichiers;
    auto* pclHote = dynamic_cast<CApplicationHote*>(AfxGetApp());
    IEditeurFenetre* pclFenetres =
        pclHote ? pclHote->clGetModules().pGetEditeurFenetre(nTypeElementFichier(sElement)) : nullptr;
    // A type of file without a window editor has no references to list, and neither has any file
    // while the application object isn't the host's.
    if (!pclFenetres) return tabFichiers;
    // A window that is open isn't read again.
    const CXYString sNom = m_clProjet->sGetElementDuFichier(sElement);
    IEdEditeurObjet& clEditeur = *pclFenetres->pGetEditeurObjet();
    const auto clOuvert = pclFenetres->bFenetreOuverte(sNom) ? pclFenetres->pOuvreObjet(sNom, {}) : nullptr;
    const auto clContexte = clOuvert ? clEditeur.pCreeContexteDeplacementObjet(*clOuvert, sElement)
                                     : clEditeur.pCreeContexteDeplacement(sElement, sElement);
    // The context is that of a move of the element onto its own path: nothing is moved, but
    // preparing it lists the files that the element names. The filter accepts them all, and the
    // callers sort out what they need.
    clContexte->PrepareReferences([](const CXYString&) { return true; }, tabFichiers);
    for (CXYString& s : tabFichiers) s = sCheminDepuisGarde(s, sGetRepertoire(sElement));
    // An element may still name a file that is gone; such a file could be neither given nor
    // fetched.
    std::erase_if(tabFichiers, [](const CXYString& s) { return !bFichierExiste(s); });
    // unique only removes equal neighbours, so the list has to be sorted before: b, a, b becomes
    // a, b, b and then a, b.
    std::ranges::sort(tabFichiers);
    tabFichiers.erase(std::ranges::unique(tabFichiers).begin(), tabFichiers.end());
    return tabFichiers;
}

// Pictures and other files of the project that it names, and its tests. Other elements and the templates' files are
// shared by themselves.
std::vector<CXYString> CEnvironnementHote::tabGetFichiersDe(const CXYString& sElement) const
{
    std::vector<CXYString> tabFichiers = tabGetReferences(sElement);
    std::erase_if(tabFichiers, [&](const CXYString& s) {
        return !bCheminDansRepertoire(m_clProjet->sGetRepertoire(), s) || nTypeElementFichier(s) ||
               bDansGabarits(m_clProjet->sGetRepertoire(), s);
    });
    const CXYString sTests = sTestsACoteDe(sElement);
    // The element doesn't name its tests, so they are added here. Files without an element type,
    // such as pictures, also come through here when OteFichiersEncoreExtraits goes over what is
    // checked out; they get no tests.
    if (nTypeElementFichier(sElement) && bFichierExiste(sTests)) tabFichiers.push_back(sTests);
    return tabFichiers;
}

// What came with the program is everybody's.
std::vector<CXYString> CEnvironnementHote::tabGetFichiersDehors(const CXYString& sElement) const
{
    // The same references as in tabGetFichiersDe, but seen from the other side: what is left lies
    // outside the project's folder, where the repository won't carry it to the others.
    const CXYString sProgramme = sCheminSysteme(sDossierDonnees()).c_str();
    std::vector<CXYString> tabFichiers = tabGetReferences(sElement);
    std::erase_if(tabFichiers, [&](const CXYString& s) {
        return bCheminDansRepertoire(m_clProjet->sGetRepertoire(), s) || bCheminDansRepertoire(sProgramme, s);
    });
    return tabFichiers;
}

// Who changes the element may change its files too; those that somebody else has stay as they are.
void CEnvironnementHote::ExtraitFichiersDe(const CXYString& sElement) const
{
    // One call for each file, with its result ignored: a single call for all would let one file
    // that somebody else has stand in the way of the rest.
    for (const CXYString& s : tabGetFichiersDe(sElement)) pGetDepot()->bExtrait({&s, 1});
}

// Others get the files before the element that shows them.
std::vector<CXYString> CEnvironnementHote::tabDonneFichiersDe(const CXYString& sElement)
{
    // The result holds only the files that could be published. The others are dropped from it, so
    // that eRendElement doesn't try to hand them in.
    std::vector<CXYString> tab = tabGetFichiersDe(sElement);
    std::erase_if(tab, [&](const CXYString& s) {
        if (pGetDepot()->bPublie(s)) return false;
        _CXErrorModule355 clErreur;
        // A file in state 0 has nothing of the user's to lose, so its failure stays silent.
        const bool bChange = dwGetEtatSource(s) != 0; // the element tells itself that the repository is away
        IApplicationHote* pclHote = bChange && pGetDepot()->bJoignable() ? pGetApplicationHote() : nullptr;
        // bRefuseDepot gives false in every case; negating it fills clErreur and goes on to show
        // it.
        if (pclHote && !bRefuseDepot(s, nTexteConflit(s, TEXTE_ECHECPARTAGE), clErreur))
            pclHote->AfficheErreur(clErreur);
        return true;
    });
    return tab;
}

// Another element that the user still changes may show the files, too.
void CEnvironnementHote::OteFichiersEncoreExtraits(std::vector<CXYString>& tabFichiers) const
{
    // Spares reading the references of everything that is checked out when there is nothing to
    // remove.
    if (tabFichiers.empty()) return;
    for (const CXYString& sAutre : pGetDepot()->tabGetExtraits())
        for (const CXYString& sFichier : tabGetFichiersDe(sAutre)) std::erase(tabFichiers, sFichier);
}

CDepotSources::enRETOUR CEnvironnementHote::eRendElement(const CXYString& sElement)
{
    // Three steps in a fixed order: the files are published, the element is handed in, and only
    // then are its files handed in. If the element isn't handed in, its files stay checked out, as
    // the user goes on working with both.
    std::vector<CXYString> tabFichiers = tabDonneFichiersDe(sElement);
    const auto eRetour = eRend(sElement, {});
    if (eRetour != CDepotSources::enRETOUR::Rendu) return eRetour;
    // Only after the element itself has been handed in: while it still counted as checked out, its
    // own files would all be struck from the list.
    OteFichiersEncoreExtraits(tabFichiers);
    for (const CXYString& s : tabGetFichiersStyles(*this)) // the element's controls may follow new styles
        if (pGetDepot()->dwGetEtat(s) == ETATSOURCE_EXTRAIT) tabFichiers.push_back(s);
    // These results are ignored, since the caller is told about the element. Each call may still
    // put its own question to the user.
    for (const CXYString& s : tabFichiers) eRend(s, {});
    return eRetour;
}

bool CEnvironnementHote::bReprendElement(const CXYString& sElement)
{
    // Listed before the element is replaced: afterwards, files that only the user's version names
    // could no longer be found.
    std::vector<CXYString> tabFichiers = tabGetFichiersDe(sElement);
    if (!pGetDepot()->bReprend(sElement)) return false;
    // An element that the repository doesn't contain has been taken out or moved by somebody, so
    // the project has to catch up in SuitDepot.
    m_bNouveautes |= !pGetDepot()->bContient(sElement);
    // As in eRendElement, this must come after the element has been given back, or it would
    // protect its own files.
    OteFichiersEncoreExtraits(tabFichiers);
    for (const CXYString& s : tabFichiers)
        if (pGetDepot()->dwGetEtat(s) == ETATSOURCE_EXTRAIT) pGetDepot()->bReprend(s);
    return true;
}

CDepotSources::enRETOUR CEnvironnementHote::eRend(const CXYString& sChemin, const CXYString& sCommentaire)
{
    using enum CDepotSources::enRETOUR;
    const CDepotSources& clDepot = *pGetDepot();
    // The first try is made without a question. The user is asked only if somebody else changed
    // the file, nobody else holds it now, it was renamed or is out of date, and a question can be
    // answered; otherwise this result goes back as it is.
    const auto eRetour = clDepot.eRend(sChemin, sCommentaire);
    const bool bSansPersonne = bureau::bEnCours() && !bureau::bReponsePrete(bureau::enQUESTION::Message);
    const bool bRenomme = eRetour == ChangeParAutre && clDepot.bRenomme(sChemin);
    if (eRetour != ChangeParAutre || clDepot.bAUnAutre(sChemin) || !(bRenomme || clDepot.bPerime(sChemin)) ||
        bSansPersonne)
        return eRetour;
    const CXYString sFeuille = sGetFeuilleDeExemple(sChemin); // what was answered there
    // A file that belongs to a sheet follows the answer given for the sheet, so that both end in
    // the same version. Sheet still checked out: leave it. Sheet in m_tabARelire: take the others'
    // version. Otherwise: the user's version wins. 0 means that there is no sheet, and the user is
    // asked.
    const int nFeuille = sFeuille.bEstVide()                                 ? 0
                         : clDepot.dwGetEtat(sFeuille) == ETATSOURCE_EXTRAIT ? IDCANCEL
                         : bRepris(sFeuille)                                 ? IDNO
                                                                             : IDYES;
    const std::u16string sQuestion =
        bRenomme ? sTexteDepart(sChemin) + sTexteHote(TEXTE_GARDERAUSSI, pGetNomFichier(sChemin))
                 : sRefusDepot(sChemin, TEXTE_CONFLIT);
    // Cancel is the default button, so a hasty Enter leaves both versions as they are.
    switch (nFeuille ? nFeuille : AfxMessageBox(sQuestion.c_str(), MB_YESNOCANCEL | MB_DEFBUTTON3 | MB_ICONQUESTION)) {
    case IDYES:
        // The second try's result is returned as it is, without another question.
        return clDepot.bImpose(sChemin) ? clDepot.eRend(sChemin, sCommentaire) : Echec;
    case IDNO:
        // The documents have to let go of the file before it is replaced; if they don't, the
        // user's version stays.
        if (!bLibereDocuments(sChemin) || !clDepot.bReprend(sChemin)) return Echec;
        // Reading again waits for SuitDepot, since the command that led here may still use the
        // document. Until then, bRepris finds the file in this list.
        m_tabARelire.push_back(sChemin);
        m_bNouveautes |= bRenomme;
        // Counts as handed in although the others' version won: the matter is settled, and
        // eRendElement can go on with the element's files.
        return Rendu;
    default:
        return Laisse;
    }
}

// The element goes to the others all the same: they will miss these.
void CEnvironnementHote::SignaleDehors(const CXYString& sElement)
{
    std::vector<stRESULTAT> tab;
    for (const CXYString& s : tabGetFichiersDehors(sElement))
        tab.push_back({enRESULTAT::Avertissement, sTexteHote(TEXTE_DEHORS, s.sGetChaine()), pGetNomFichier(sElement)});
    // Without a place to show results, or without files outside, nothing appears; handing in
    // doesn't depend on it.
    auto* pclResultats = dynamic_cast<IResultatsHote*>(AfxGetApp());
    if (pclResultats && !tab.empty()) pclResultats->MontreResultats(sTexteHote(TEXTE_FICHIERS), std::move(tab));
}

bool CEnvironnementHote::bRepris(const CXYString& sChemin) const
{
    // True from the user's choice until SuitDepot empties the list.
    return std::ranges::count(m_tabARelire, sChemin) > 0;
}

// The user's own command may still be at work with the document.
void CEnvironnementHote::SuitDepot(CApplicationHote& clHote)
{
    if (m_tabARelire.empty() && !m_bNouveautes && !m_bStyles) return;
    // A disabled main window means that a dialog is open, and a captured mouse that something is
    // being dragged. The list and the flags stay as they are, so a later call takes up the work.
    if (!clHote.m_pMainWnd || !clHote.m_pMainWnd->IsWindowEnabled() || ::GetCapture()) return;
    // The list is emptied before the documents are read, so that what is added during the reading
    // is kept for the next call.
    bRelitDocuments(std::exchange(m_tabARelire, {}));
    std::vector<CXYString> tabStyles;
    if (std::exchange(m_bStyles, false) && pGetDepot()) tabStyles = tabGetFichiersStyles(*this);
    // Only style files for which a newer version came remain to be read again. The repository can
    // be used without a test here, because the list is empty when there is none.
    std::erase_if(tabStyles, [&](const CXYString& s) { return !pGetDepot()->bMetAJour(s); });
    bRelitDocuments(tabStyles);
    // Last, so that the documents already show the new versions when the project looks for what
    // else is new.
    if (std::exchange(m_bNouveautes, false)) PrendNouveautesDepot(clHote, false);
}

// ---- Elements -------------------------------------------------------------------------------------------------------

// What the user wanted, and what is in his way: the repository is away, somebody has the file, or did something to it.
std::u16string CEnvironnementHote::sRefusDepot(const CXYString& sChemin, UINT nIdTexte)
{
    const CDepotSources& clDepot = *pGetDepot();
    const char16_t* pszNom = pGetNomFichier(sChemin);
    // The first reason that applies is the one told: repository away, file held, file moved or
    // deleted, and only then the text for what the user wanted.
    if (!clDepot.bJoignable())
        return sTexteHote(nIdTexte, pszNom) + u"\n" +
               sTexteHote(TEXTE_INJOIGNABLE, sLarge(sCheminReel(clDepot.sGetRepertoire())).c_str());
    // When the name is taken by another file, whoever holds that one isn't the reason, so this
    // step is passed over.
    if (nIdTexte != TEXTE_NOMPARTAGE && clDepot.bAUnAutre(sChemin))
        return sTexteHote(TEXTE_DETENU, pszNom, clDepot.sGetDetenteur(sChemin).sGetChaine());
    const std::u16string sDepart = sTexteDepart(sChemin);
    // Asking for the text has an effect: a file that was moved or deleted makes SuitDepot bring
    // the project up to date.
    m_bNouveautes |= !sDepart.empty();
    if (!sDepart.empty()) return sDepart;
    const std::u16string sRefus = sTexteHote(nIdTexte, pszNom, sAuteur(clDepot.stGetDernier(sChemin)).c_str());
    // Only a failed check-out or check-in gets a second line with the repository's folder; for the
    // other texts the reason is already complete.
    if (nIdTexte != TEXTE_ECHECEXTRACTION && nIdTexte != TEXTE_ECHECRETOUR) return sRefus;
    return sRefus + u"\n" + sTexteHote(TEXTE_AECRIRE, sLarge(sCheminReel(clDepot.sGetRepertoire())).c_str());
}

std::u16string CEnvironnementHote::sTexteDepart(const CXYString& sChemin) const
{
    const CDepotSources::stDERNIER st = pGetDepot()->stGetDernier(sChemin);
    // Empty means that the file hasn't gone, and sRefusDepot then looks for another reason.
    if (!st.bParti) return {};
    if (st.sNouveau.bEstVide()) return sTexteHote(TEXTE_SUPPRIME, pGetNomFichier(sChemin), sAuteur(st).c_str());
    // The length of the project's folder plus one for the separator. With C:\P that is 5, and
    // C:\P\New\x.txt is shown as New\x.txt.
    const int nProjet = m_clProjet->sGetRepertoire().nGetLongueur() + 1;
    return sTexteHote(TEXTE_DEPLACE, pGetNomFichier(sChemin), sAuteur(st).c_str(), st.sNouveau.sGetChaine() + nProjet);
}

bool CEnvironnementHote::bRefuseDepot(const CXYString& sChemin, UINT nIdTexte, CXError& clErreur)
{
    // Gives false in every case, so that callers can return it directly. bAutoriseModification
    // calls it several times with the same clErreur to gather a line for each file.
    clErreur.nFixeErreur(ERREUR_NON_FATALE);
    clErreur.AjouteLigneMessage(sRefusDepot(sChemin, nIdTexte).c_str());
    return false;
}

// What somebody else did, if that is why a file can't be given.
UINT CEnvironnementHote::nTexteConflit(const CXYString& sChemin, UINT nIdTexte) const
{
    // A taken name is looked at first: the version in the repository is then that of another file,
    // and calling the user's out of date would mislead. bVersionPlusRecente draws the same line.
    return pGetDepot()->bNomPris(sChemin) ? TEXTE_NOMPARTAGE : pGetDepot()->bPerime(sChemin) ? TEXTE_CHANGE : nIdTexte;
}

// Files are checked out when they are first changed.
bool CEnvironnementHote::bAutoriseModification(std::span<const CXYString> tabChemins, DWORD dwOptions, bool& bRecharge)
{
    bRecharge = false;
    const CDepotSources* pclDepot = pGetDepot();
    // Without a repository nothing has to be checked out, and each change is allowed.
    if (!pclDepot) return true;
    // What was checked out before may be open with changes that nobody saved: only the others are read again.
    std::vector<CXYString> tabPris(tabChemins.begin(), tabChemins.end());
    // Has to be worked out before bExtrait, which changes the states that are read here.
    std::erase_if(tabPris, [&](const CXYString& s) { return pclDepot->dwGetEtat(s) != 0; });
    // All files are asked for in one call with one answer, so a refusal stops the whole change.
    if (!pclDepot->bExtrait(tabChemins)) {
        constexpr std::ptrdiff_t NB_CITES = 12;
        _CXErrorModule355 clErreur;
        // Only files that stand in the way themselves are named. With the repository away this
        // would hold for none of them, or the same message would come once for each file.
        const auto bPris = [&](const CXYString& s) { return pclDepot->bJoignable() && !bPeutExtraire(s); };
        // Of 20 files that can't be had, 12 are named, which keeps the message readable.
        for (const CXYString& s : tabChemins | std::views::filter(bPris) | std::views::take(NB_CITES))
            bRefuseDepot(s, TEXTE_ECHECEXTRACTION, clErreur);
        // When no single file explains the refusal, the first stands for them all. tabChemins
        // therefore mustn't be empty when it is refused.
        if (!clErreur.bErreur()) bRefuseDepot(tabChemins.front(), TEXTE_ECHECEXTRACTION, clErreur);
        if (IApplicationHote* pclHote = pGetApplicationHote()) pclHote->AfficheErreur(clErreur);
        return false;
    }
    // Only for files that were newly checked out; the others had theirs fetched at that time.
    for (const CXYString& s : tabPris) ExtraitFichiersDe(s);
    m_bStyles |= !tabPris.empty();
    // Tells the caller that a document was read again, so what it held of the old contents no
    // longer counts.
    bRecharge = bRelitDocuments(tabPris);
    m_bNouveautes |= bRecharge;
    // The notice names one document, so it comes only when a single one was being changed; a
    // change to several passes without it.
    if (bRecharge && dwOptions == MODIFICATION_DOCUMENT && tabPris.size() == 1) {
        const CXYString& s = tabPris.front();
        _CXErrorModule355 clErreur;
        clErreur.nFixeErreur(ERREUR_NON_FATALE);
        clErreur.AjouteLigneMessage(
            sTexteHote(TEXTE_NOUVELLEVERSION, pGetNomFichier(s), sAuteur(pclDepot->stGetDernier(s)).c_str()).c_str());
        if (IApplicationHote* pclHote = pGetApplicationHote()) pclHote->AfficheErreur(clErreur);
    }
    return true;
}

bool CEnvironnementHote::bPeutModifier(const CXYString& sChemin, bool& bArret)
{
    // bArret receives what bAutoriseModification reports as bRecharge: the document was read
    // again, and the change that was begun should not go on with the old contents.
    return bAutoriseModification({&sChemin, 1}, MODIFICATION_DOCUMENT, bArret);
}

bool CEnvironnementHote::bPeutRemplacer(const CXYString& sChemin, CEmpreinteFichier& clConnu)
{
    bool bRecharge;
    // The check-out comes first: if it is refused, the question about the other version isn't
    // reached.
    if (!bPeutModifier(sChemin, bRecharge) || !clConnu.bPeutRemplacer(sChemin)) return false;
    // A file that is missing, or the same as when it was noted, needs no copy. Otherwise the other
    // version must be put aside first, and if that fails, it isn't overwritten.
    if (bFichierExiste(sChemin) && !clConnu.bActuelle(sChemin) && !bMetDeCote(m_clProjet->sGetRepertoire(), sChemin))
        return false;
    clConnu.Note(sChemin); // he isn't asked again
    return true;
}

// With a repository, a file is protected because nobody has checked it out: that is what the user has to know.
bool CEnvironnementHote::bAfficheRefus(const CXError& clErreur)
{
    // False tells the caller that nothing was shown, because there is no repository or no
    // application object.
    IApplicationHote* pclHote = pGetDepot() ? pGetApplicationHote() : nullptr;
    if (pclHote) pclHote->AfficheErreur(clErreur);
    return pclHote != nullptr;
}

bool CEnvironnementHote::bExtrait(const CXYString& sChemin, CXYString& sCopie, CXError& clErreur)
{
    // The copy is the file itself, in keeping with bSurPlace.
    sCopie = sChemin;
    if (!pGetDepot()) return false;
    if (!pGetDepot()->bExtrait({&sChemin, 1})) return bRefuseDepot(sChemin, TEXTE_ECHECEXTRACTION, clErreur);
    ExtraitFichiersDe(sChemin);
    // SuitDepot fetches the style files later, once no dialog or drag is in the way.
    m_bStyles = true;
    return true;
}

bool CEnvironnementHote::bReintegre(const CXYString& sChemin, const CXYString&, CXError& clErreur)
{
    using enum CDepotSources::enRETOUR;
    if (!pGetDepot()) return false;
    const auto eRetour = eRendElement(sChemin);
    // Laisse is the user's own choice: the answer is false, but without an error message.
    if (eRetour != Rendu && eRetour != Laisse)
        return bRefuseDepot(sChemin, nTexteConflit(sChemin, TEXTE_ECHECRETOUR), clErreur);
    if (eRetour == Rendu) SignaleDehors(sChemin);
    return eRetour == Rendu;
}

bool CEnvironnementHote::bExtraitAuChangement(const CXYString& sChemin)
{
    // What is checked out already belongs to the instance that has it open.
    return pGetDepot() && dwGetEtatSource(sChemin) == 0 && !pGetDepot()->bAUnAutre(sChemin);
}

bool CEnvironnementHote::bPeutExtraire(const CXYString& sChemin)
{
    const CDepotSources* pclDepot = pGetDepot();
    // Also true where there is nothing left to check out: no repository, or a state other than 0.
    // For the rest, the repository must be reachable and contain the file, and nobody else may
    // have it.
    return !pclDepot || dwGetEtatSource(sChemin) != 0 ||
           (pclDepot->bJoignable() && pclDepot->bContient(sChemin) && !pclDepot->bAUnAutre(sChemin));
}

CXYString CEnvironnementHote::sGetTexteEtat(const CXYString& sChemin)
{
    const DWORD dwEtat = dwGetEtatSource(sChemin);
    if (dwEtat == ETATSOURCE_NONGERE) return {};
    // The order counts: a file still to be added is called new before anybody's hold on it is
    // looked at, and another's hold comes before the user's own. What remains is simply in the
    // repository.
    if (dwEtat & ETATSOURCE_A_AJOUTER) return sTexteHote(TEXTE_ETATNOUVEAU).c_str();
    if (pGetDepot()->bAUnAutre(sChemin))
        return sTexteHote(TEXTE_ETATAUTRE, sGetDetenteur(sChemin).sGetChaine()).c_str();
    return sTexteHote(dwEtat & ETATSOURCE_EXTRAIT ? TEXTE_ETATEXTRAIT : TEXTE_ETATBASE).c_str();
}

CXYString CEnvironnementHote::sGetDetenteur(const CXYString& sChemin)
{
    return pGetDepot() ? pGetDepot()->sGetDetenteur(sChemin) : CXYString();
}

bool CEnvironnementHote::bDesAutres(const CXYString& sChemin)
{
    return pGetDepot() && !pGetDepot()->stGetDernier(sChemin).bSien;
}

int CEnvironnementHote::nOuverture(const CXYString& sChemin)
{
    // Fetches a newer version before the element is opened. The result is 1 if one came and 0
    // otherwise.
    const bool bNouvelle = pGetDepot() && pGetDepot()->bMetAJour(sChemin);
    m_bNouveautes |= bNouvelle; // the element may show pictures and other elements that are new, too
    return bNouvelle;
}

bool CEnvironnementHote::bVersionPlusRecente(const CXYString& sChemin)
{
    return pGetDepot() && pGetDepot()->bPerime(sChemin) && !pGetDepot()->bNomPris(sChemin); // taken: by another file
}

void CEnvironnementHote::Ajoute(const CXYString& sChemin)
{
    // Files outside the project's folder are passed over without a message.
    if (!pGetDepot() || !bCheminDansRepertoire(m_clProjet->sGetRepertoire(), sChemin)) return;
    _CXErrorModule355 clErreur;
    if (bDonneElement(sChemin, clErreur)) return;
    if (IApplicationHote* pclHote = pGetApplicationHote()) pclHote->AfficheErreur(clErreur);
}

bool CEnvironnementHote::bDonneElement(const CXYString& sChemin, CXError& clErreur)
{
    // The files' result isn't needed here: tabDonneFichiersDe shows their errors itself, and the
    // element is published even if one of them fails.
    if (!pGetDepot()->bNomPris(sChemin)) tabDonneFichiersDe(sChemin); // else nobody needs them
    return pGetDepot()->bPublie(sChemin) || bRefuseDepot(sChemin, nTexteConflit(sChemin, TEXTE_ECHECPARTAGE), clErreur);
}

CXYString CEnvironnementHote::sGetRepertoirePartage()
{
    return pGetDepot() ? pGetDepot()->sGetRepertoire().c_str() : u"";
}

CXYString CEnvironnementHote::sGetRepertoireReference()
{
    return m_clProjet ? m_clProjet->sGetRepertoire() : CXYString();
}

// What is checked in already is everybody's as it is.
bool CEnvironnementHote::bPartage(const CXYString& sNom, CXError& clErreur)
{
    // The path stays empty without a repository or when the project gives none for this name; both
    // end in false without a message.
    const CXYString sChemin = pGetDepot() ? m_clProjet->sGetCheminElement(sNom) : CXYString();
    if (sChemin.bEstVide()) return false;
    // In state 0 there is nothing to publish, but the warning about files outside is still given.
    if (dwGetEtatSource(sChemin) != 0 && !bDonneElement(sChemin, clErreur)) return false;
    SignaleDehors(sChemin);
    return true;
}

bool CEnvironnementHote::bRepertoireDansBase(const CXYString& sRepertoire)
{
    return pGetDepot() && pGetDepot()->bRepertoireDansBase(sRepertoire);
}

bool CEnvironnementHote::bValideModifications(std::span<const CXYString> tabAjouts,
                                              std::span<const CXYString> tabFichiers,
                                              std::span<const CXYString> tabRepertoires, DWORD,
                                              const CXYString& sCommentaire)
{
    return pGetDepot() && pGetDepot()->bValide(tabAjouts, tabFichiers, tabRepertoires, sCommentaire);
}

void CEnvironnementHote::FichierRenomme(const CXYString& sAncien, const CXYString& sNouveau)
{
    if (!pGetDepot()) return;
    // With a new name this records a move, with an empty one, as in bRetireElement, a removal.
    pGetDepot()->bRetire(sAncien, sNouveau);
    // The tests follow only if the old file is gone, that is, if they moved along with the
    // element.
    if (const CXYString sTests = sTestsACoteDe(sAncien); !bFichierExiste(sTests))
        pGetDepot()->bRetire(sTests, sTestsACoteDe(sNouveau));
}

bool CEnvironnementHote::bEstPartage(const CXYString& sChemin)
{
    const DWORD dwEtat = dwGetEtatSource(sChemin);
    // A file still to be added is managed, but the others haven't got it yet.
    return dwEtat != ETATSOURCE_NONGERE && !(dwEtat & ETATSOURCE_A_AJOUTER);
}

std::u16string CEnvironnementHote::sQuestionRetrait(const CXYString& sNom)
{
    const bool bPartage = bEstPartage(m_clProjet->sGetCheminElement(sNom));
    return sTexteHote(bPartage ? TEXTE_RETRAITPARTAGE : UINT{TEXTESHELL_CONFIRMERETRAIT}, sNom);
}

// The user keeps the file, in the latest version. The others lose theirs with the next opening of the project.
bool CEnvironnementHote::bRetireElement(const CXYString& sNom, CXError& clErreur)
{
    if (!m_clProjet || !m_clProjet->bVerifieInscriptible(clErreur)) return false;
    const CXYString sChemin = m_clProjet->sGetCheminElement(sNom);
    if (pGetDepot() && !sChemin.bEstVide() && dwGetEtatSource(sChemin) != ETATSOURCE_NONGERE) {
        // Before the removal, while the repository still offers its version.
        pGetDepot()->bMetAJour(sChemin);
        // A refusal ends here, with the project's own table untouched.
        if (!pGetDepot()->bRetire(sChemin, {})) return bRefuseDepot(sChemin, TEXTE_ECHECEXTRACTION, clErreur);
        const CXYString sTests = sTestsACoteDe(sChemin);
        // The result is ignored, since an element needn't have tests.
        pGetDepot()->bRetire(sTests, {});
        // Once out of the repository, the file can't be checked out any more, so its protection
        // has to be lifted here.
        RendModifiable(sChemin);
        RendModifiable(sTests);
    }
    return m_clProjet->bRetireElement(sNom);
}
