// Opening an element: may it be opened, in which file, and what the project makes of it.

#include "autres/commun_editeur/documents/document_base.h"
#include "autres/commun_editeur/documents/element_rename_record.h"
#include "autres/commun_editeur/documents/name_in_file.h"
#include "autres/commun_editeur/documents/reader_right.h"
#include "base/files/file_system_operations.h"
#include "base/files/whole_files.h"
#include "base/host/host_services.h"
#include "base/text/text_helpers.h"
#include "objects/files/files_by_path.h"
#include "objects/project/editor_object.h"
#include "objects/project/object_manipulator.h"
#include "platform/host/interface/application/environment.h"
#include "platform/host/interface/application/notifications.h"
#include "platform/host/interface/application/options.h"
#include "platform/host/interface/code/code_service.h"
#include "platform/host/interface/code/code_view.h"
#include "platform/host/interface/project/dictionary_service.h"
#include "platform/host/interface/project/element_intake.h"
#include "platform/host/interface/project/modification_control.h"

namespace {
// Decides whether an element may be opened, from which file and with which rights, then settles
// its place in the project. bVerifieAccesOuverture works from the file's header and may repair the
// file or name another path; bVerifieDroitLectureEtVersion judges the element once its file is
// open; bFinOuverture checks it out, sets the title and settles names and dictionary links.
// m_nEtapeOuverture carries the stage from one step to the next, so that bDeclareDansProjet knows
// what a renaming has already settled. In the steps that return a bool, true mostly means that the
// opening goes on, even if the project does without the element.
constexpr const char16_t* pszDROIT_LECTURE = u"TKQLECTURE"; // who has it may only read

// Sixteen hexadecimal digits, filled with zeros: 255 becomes 00000000000000FF. The width is fixed
// because the text is what a rename record is checked against.
CXYString sIdentifiant(IProjetHote& clProjet) { return sChaineFormatee(u"%016I64X", clProjet.nGetIdentifiant()); }

// Whether another project renamed the element. When it was this one, gives where the element is for it.
bool bRenommeAilleurs(stInfoRenommage& stInfo, IProjetHote* pclProjet, CXYString& sAutreChemin)
{
    if (!stInfo.bValide) return false;
    // With a valid record and no project to compare it with, the renaming counts as somebody
    // else's.
    if (!pclProjet || !stInfo.bEstDuProjet(sIdentifiant(*pclProjet))) return true;
    // The record must be moved to the project's present folder before its path is read.
    stInfo.DeplaceProjet(pclProjet->sGetRepertoire());
    sAutreChemin = stInfo.sCheminElement;
    return false;
}

// A program that ended badly left a provisional version in the file. The first opening after that reads it, and marks
// it so; the next one drops it. False: the file can't even be read.
bool bRepareFichier(const char16_t* pszChemin, int nType, BYTE nGenre, bool bPeutEcrire, bool& bRepare)
{
    constexpr DWORD ECRITURE = GENERIC_READ | GENERIC_WRITE, PARTAGE = FILE_SHARE_READ | FILE_SHARE_WRITE;
    CEltProjetFileEditeur clFichier(static_cast<DWORD>(nType));
    // Writing is tried first, with other writers shut out. If that isn't allowed or fails, bRepare
    // is false, the file is opened for reading with a wider sharing, and the result merely tells
    // whether that worked.
    bRepare = bPeutEcrire &&
              clFichier.nOuvre(pszChemin, 0, ECRITURE, FILE_SHARE_READ, OPEN_EXISTING, FILE_FLAG_RANDOM_ACCESS);
    if (!bRepare) return clFichier.nOuvre(pszChemin, 0, GENERIC_READ, PARTAGE, OPEN_EXISTING, FILE_FLAG_RANDOM_ACCESS);
    // The first opening: the provisional version stays, and its mark changes from
    // SAUVEGARDE_AUTOMATIQUE to SAUVEGARDE_RECUPEREE, by which the next opening knows it.
    if (nGenre == SAUVEGARDE_AUTOMATIQUE) return bFixeOctetEtatEntete(clFichier, SAUVEGARDE_RECUPEREE);
    // With a single version there is nothing to fall back on, so it is kept and marked as the
    // user's own save.
    if (clFichier.nGetNbVersions() < 2) return bFixeOctetEtatEntete(clFichier, SAUVEGARDE_UTILISATEUR);
    clFichier.bSupprimeVersion(0) && clFichier.bTermineEcriture(); // without room for that, it is read once more
    return true;
}
} // namespace

bool bLecteurSeulement(IProjetHote* pclProjet)
{
    IContexteThread* pclReglages = pGetContexteThreadCourant();
    BOOL bAccorde = FALSE;
    // The call tells whether the right could be read, bAccorde whether it is granted; both are
    // needed. The right takes something away from whoever has it, so without settings or a project
    // the answer is false and nothing is restricted.
    return pclReglages && pclProjet && pclReglages->bLitDroit(pszDROIT_LECTURE, &bAccorde, pclProjet->sGetNom()) &&
           bAccorde;
}

// ---- Before the element is read -------------------------------------------------------------------------------------

bool CDocumentObjetKX::bVerifieAccesOuverture(const char16_t* pszChemin, int nVersion, CManipObjetKX* pclManip,
                                              bool& bRepare, WORD& wDroits, CXYString& sAutreChemin)
{
    // The three results are set before any branch, because an older version, with nVersion other
    // than 0, goes through neither branch and passes with full rights.
    bRepare = false;
    wDroits = DROIT_TOUS;
    sAutreChemin.Vide();
    bool bLectureSeule = false;
    CObjetKX* pclOuvert = nVersion == 0 && pclManip ? pclManip->pGetObjetOuvertParChemin(pszChemin) : nullptr;
    if (pclOuvert) {
        wDroits = pclOuvert->nGetDroitsAcces(false);
        IProjetHote* pclProjet = pGetProjet(pclOuvert);
        // An element that is already open keeps the rights it has. The header is read again just
        // for a shared project without active source control, where somebody else may have renamed
        // the element since.
        if (!pclProjet || !pclProjet->bPartageElements() || bSourceActif()) return true;
        CEnteteObjetKX clEntete;
        stInfoRenommage stInfo;
        // A result above 0 means that the header could be read. sAutreChemin may be filled in even
        // when the answer is false.
        if (nLitEnteteFichierObjet(pszChemin, clEntete, &stInfo) > 0)
            bLectureSeule = bRenommeAilleurs(stInfo, pclProjet, sAutreChemin);
    } else if (nVersion == 0) {
        const int nType = pclManip ? pclManip->nGetType() : 0;
        if (!bVerifieFichierOuverture(pszChemin, nType, bRepare, bLectureSeule, &sAutreChemin)) return false;
        // Comes after the check of the file, so it can add the restriction but not lift one found
        // above.
        if (!bExtraitOuHorsGestionnaire(pGetProjet(), pszChemin)) bLectureSeule = true;
    }
    // Takes away the rights listed in the mask and leaves the others as they were.
    if (bLectureSeule) wDroits &= ~DROIT_PERDUS_EN_LECTURE;
    return true;
}

bool CDocumentObjetKX::bVerifieFichierOuverture(const char16_t* pszChemin, int nType, bool& bRepare,
                                                bool& bLectureSeule, CXYString* psAutreChemin)
{
    CEnteteObjetKX clEntete;
    stInfoRenommage stInfo;
    if (nLitEnteteFichierObjet(pszChemin, clEntete, &stInfo) != nType) return true; // the opening will say why

    IProjetHote* pclProjet = pGetProjet();
    if (pclProjet && pclProjet->bPartageElements()) {
        CXYString sAutre;
        // A valid rename record decides alone: reading only if another project did the renaming.
        // Without a record it is the user's right in the project that counts.
        bLectureSeule = stInfo.bValide ? bRenommeAilleurs(stInfo, pclProjet, sAutre) : bLecteurSeulement(pclProjet);
        if (psAutreChemin && !sAutre.bEstVide() && !bMemeChemin(sAutre, pszChemin)) {
            *psAutreChemin = sAutre;
            // The file at the other path is judged in its turn. The null pointer keeps that call
            // from following a further path, so the search goes one step at most.
            return bVerifieFichierOuverture(sAutre, nType, bRepare, bLectureSeule, nullptr);
        }
    }
    const BYTE nGenre = clEntete.m_stVersion.nGenre;
    // A file saved in the ordinary way needs no repair; these two marks belong to the two openings
    // that bRepareFichier tells apart.
    if (nGenre != SAUVEGARDE_AUTOMATIQUE && nGenre != SAUVEGARDE_RECUPEREE) return true;
    if (m_pclEnvironnement && m_pclEnvironnement->bGetOption(OPTIONENV_SANSREPARATION)) return true;
    const bool bPeutEcrire = bExtraitOuHorsGestionnaire(pclProjet, pszChemin);
    return bRepareFichier(pszChemin, nType, nGenre, bPeutEcrire, bRepare);
}

// ---- Once its file is open ------------------------------------------------------------------------------------------

bool CDocumentObjetKX::bVerifieDroitLectureEtVersion(CObjetKX& clObjet)
{
    if (!bAvecInterface()) return true;
    const DWORD nEtat = clObjet.nEtatStockage();
    // The right to read is asked for an element that has a written file; the two other states
    // pass.
    if (!(clObjet.nGetDroitsAcces(false) & DROIT_LIRE) && nEtat != ETAT_SANS_FICHIER && nEtat != ETAT_JAMAIS_ECRIT) {
        // Clears the flag before the refusal, so that closing the document doesn't ask to save it.
        SetModifiedFlag(FALSE);
        return false;
    }
    const CFichierObjetKX* pclFichier = clObjet.pGetFichier();
    // Any major version other than the current one counts as old here. Without a file the answer
    // is no.
    const bool bAncienne = pclFichier && pclFichier->nGetVersionMajeure() != stENTETEBINAIRE::nGENERATION;
    // The copy matters just where a save from here would overwrite the old file: an element in the
    // project's own file, with write access, that isn't new.
    if (!bAncienne || nEtat != ETAT_PROJET || !clObjet.bDetientEcriture() || clObjet.bEstNouveau()) return true;
    return bProposeCopieAncienneVersion(clObjet);
}

// The older version won't be able to read the file once it was saved here. Without anybody to ask, the copy is made.
bool CDocumentObjetKX::bProposeCopieAncienneVersion(CObjetKX& clObjet)
{
    constexpr UINT REPERTOIRE = 28993, QUESTION = 28992;
    IApplicationHote* pclHote = pGetApplicationHote();
    IOptionsHote* pclOptions = pclHote ? pclHote->pGetOptions() : nullptr;
    const bool bAutomatique = pclOptions && pclOptions->bModeAutomatique();
    const CXYString sChemin = clObjet.sGetNomElement();
    IProjetHote* pclProjet = pGetProjet(&clObjet);
    const bool bDuProjet = pclProjet && !pclProjet->sGetElementDuFichier(sChemin).bEstVide();
    // With a user present, an element that belongs to the project opens without the question or
    // the copy. Automatic mode goes on and copies it too.
    if (!bAutomatique && bDuProjet) return true;

    // pGetFichier() isn't tested here: the caller comes this way with a file whose version it has
    // just read.
    const int nMajeure = clObjet.pGetFichier()->nGetVersionMajeure();
    CCheminLong clRepertoire, clNom;
    CCheminLong(sChemin).Decoupe(&clRepertoire, &clNom);
    clRepertoire.RetireSeparateurFinal();
    CTString sModele, sSauvegarde;
    sModele.bChargeRessource(REPERTOIRE);
    sSauvegarde.FormateMessage(sModele, clRepertoire.pszGetTexte(), nMajeure);
    CXYString sVersion = sChaineFormatee(u"%s %d", pclHote ? pclHote->sGetNomProduit().sGetChaine() : u"", nMajeure);
    // Any minor version other than 0 shows as "x": major 12 with minor 3 ends in "12.x", major 12
    // with minor 0 in "12".
    if (clObjet.pGetFichier()->nGetVersionMineure()) sVersion = sChaineFormatee(u"%s.x", sVersion.sGetChaine());
    // Any answer but Yes gives up the opening, not just the copy. Automatic mode skips the
    // question and goes straight to the copy.
    if (!bAutomatique && nMessageHote(hGetDernierePopupActive(), QUESTION, MB_YESNO, sChemin.sGetChaine(),
                                      sSauvegarde.pszGetChaine(), sVersion.sGetChaine()) != IDYES)
    {
        SetModifiedFlag(FALSE);
        return false;
    }
    // The full path of the copy, backup folder and file name; bCopieFichier takes it before the
    // source.
    CCheminLong clCopie(sSauvegarde);
    clCopie.AjouteChemin(clNom);
    // The element opens all the same, but its user must know that the promised copy isn't there.
    if (!bCreeRepertoire(sSauvegarde, nullptr) || !bCopieFichier(clCopie, sChemin, nullptr))
        SignaleFichierNonEcrit(clCopie);
    return true;
}

// ---- Once it is read ------------------------------------------------------------------------------------------------

bool CDocumentObjetKX::bFinOuverture(const char16_t*, bool bOption, bool bEcriture)
{
    CObjetKX* pclObjet = pGetObjet();
    if (!pclObjet) return false;
    m_nEtapeOuverture = eETAPE::OUVERT;
    MarqueModifieSiObjetModifie(); // the element may be what a crash had left
    IProjetHote* pclProjet = pGetProjet();
    // The conditions for sharing the element at its opening: write access held and asked for, an
    // attached element in the project's own file, and a user interface. They serve both the
    // check-out and the source control step below.
    const bool bPartage = pclObjet->bDetientEcriture() && bAttache() && bEcriture && !bOption &&
                          pclObjet->nEtatStockage() == ETAT_PROJET && bAvecInterface();
    if (bPartage && pclProjet && pclProjet->bPartageElements() && bElementConnuDuProjet(true)) {
        _CXErrorModule355 clErreur;
        // A false result without an error isn't a refusal: the flags are then set just as after a
        // success. A real refusal is shown, and the opening still goes on.
        const bool bRefuse = !bExtrait(clErreur, false) && clErreur.bErreur();
        if (!bRefuse)
            m_bExtraitAOuverture = m_bFermetureParCadre = true;
        else if (IApplicationHote* pclHote = pGetApplicationHote())
            pclHote->AfficheErreur(clErreur);
    }
    m_bPremiereCopieSecours = true;
    bRafraichitVerrous();
    if (bPartage && !(m_pclEnvironnement && m_pclEnvironnement->bGetOption(OPTIONENV_SANSSOURCE)))
        nOperationGestionnaireSources();
    SetTitle(pclObjet->sGetNom());
    // Without a code record the cast gets a null pointer and gives null, so an element without
    // code passes over this step.
    if (auto* pclCode = dynamic_cast<IVueCode*>(pclObjet->bAEnregistrementCode() ? pclObjet->pGetObjetCode() : nullptr))
        pclCode->FixeAvecVue(bAvecInterface());

    bool bOuvert = true;
    if (bHorsProjetActif()) {
        if (bAttache()) PublieApresEnregistrement(false);
        // Asked a second time rather than with an else: if publishing leaves the document
        // unattached, the notification follows as well.
        if (!bAttache()) NotifieElementProjet(false);
    } else
        bOuvert = bVerifieRenommageHorsProjet(*pclObjet);
    // Runs after the names are settled, and not at all if that step has already given up the
    // opening.
    if (bOuvert && bPeutRejouer() && bAttache() && bAvecInterface()) bOuvert = bSynchroniseAbonnements();
    if (!bOuvert) {
        // The stage was set to OUVERT at the start, so a refusal has to take it back.
        m_nEtapeOuverture = eETAPE::RIEN;
        return false;
    }
    AvertitModeVisualisation();
    // The check-out above can set this flag. It is lowered on the successful way out alone, so an
    // opening given up in between leaves it set.
    m_bFermetureParCadre = false;
    return true;
}

// The project may know the file under another name: the element was renamed while another project was open.
bool CDocumentObjetKX::bVerifieRenommageHorsProjet(CObjetKX& clObjet)
{
    constexpr UINT RENOMME_SEUL = 28439;
    IProjetHote* pclProjet = pGetProjet();
    if (!pclProjet) return true;
    const bool bConnu = bElementConnuDuProjet(false);
    CXYString sAutre;
    // Asked just for an element that the project doesn't know; sAutre then receives the name of
    // the element that has the file.
    const bool bPris = !bConnu && bFichierPrisParAutreElement(&sAutre);
    if (clObjet.m_bRenommeSeul && !bPris && bAvecInterface())
        nMessageHote(hGetDernierePopupActive(), RENOMME_SEUL, MB_OK, clObjet.sGetNom().sGetChaine(),
                     clObjet.sGetNomElement().sGetChaine());
    if (bConnu) return true; // the file keeps the name that the project knows
    // While the stage is RENOMMAGE, bDeclareDansProjet returns at once, so the element isn't
    // declared under a name that is still open to question.
    const eETAPE eAvant = std::exchange(m_nEtapeOuverture, eETAPE::RENOMMAGE);
    const bool bNomConnu = pclProjet->nGetTypeElement(sNomDuFichier(clObjet)) != 0;
    bool bOuvert = true;
    if (!bPris) {
        // Nobody else has the file, so its new name stands. The mark is dropped and the document
        // counts as modified, which gets the name written at the next save.
        if (std::exchange(clObjet.m_bRenommeSeul, false)) SetModifiedFlag(TRUE);
    } else if (!bNomConnu)
        bOuvert = bAccepteNouveauNom(clObjet, sAutre);
    else { // the file has another element's name; the right one is written with the next change
        // Renaming could mark the element as modified. The earlier state is put back, so merely
        // opening it doesn't call for a save.
        const bool bModifie = clObjet.bGetModifie();
        clObjet.Renomme(sAutre);
        clObjet.FixeModifie(bModifie);
        clObjet.m_bRenommeSeul = false;
    }
    // bAccepteNouveauNom may have moved the stage on to RENOMME, which has to survive; the old
    // stage comes back otherwise.
    if (m_nEtapeOuverture == eETAPE::RENOMMAGE) m_nEtapeOuverture = eAvant;
    return bOuvert;
}

bool CDocumentObjetKX::bAccepteNouveauNom(CObjetKX& clObjet, const CXYString& sAutreNom)
{
    constexpr UINT QUESTION = 28316, SANS_DROITS = 28550;
    const bool bDroits = bDroitsProjetSuffisants();
    if (bAvecInterface()) {
        // Without the rights the message is another one, and No is its default button.
        const int nReponse = nMessageHote(hGetDernierePopupActive(), bDroits ? QUESTION : SANS_DROITS,
                                          bDroits ? MB_YESNO : MB_YESNO | MB_DEFBUTTON2, sAutreNom.sGetChaine(),
                                          clObjet.sGetNom().sGetChaine(), clObjet.sGetNomElement().sGetChaine());
        // With the rights, No keeps the project's old name and the element opens all the same.
        // Without them, No gives up the opening, while Yes opens the element outside the project.
        if (nReponse != IDYES) return bDroits;
    }
    if (!bDroits) return true; // the project goes on without this element
    // The project takes the new name first; then the others are told, and the document follows
    // last.
    pGetProjet()->bRenommeElement(sAutreNom, clObjet.sGetNom());
    DiffuseRenommage(sAutreNom, clObjet.sGetNom());
    ApresRenommage(sAutreNom);
    // bDeclareDansProjet reads this stage as already declared, so the element isn't presented or
    // added a second time.
    m_nEtapeOuverture = eETAPE::RENOMME;
    return true;
}

// ---- Into the project -----------------------------------------------------------------------------------------------

void CDocumentObjetKX::MarqueOuvertureProjet()
{
    m_nEtapeOuverture = eETAPE::RATTACHE;
    if (bElementConnuDuProjet(false)) ApresRattachementProjet();
}

// Outside the active project there is nothing to declare, which counts as success. Otherwise the
// document must have an element, as the pointer isn't tested.
bool CDocumentObjetKX::bRattacheAuProjet() { return bHorsProjetActif() || bDeclareDansProjet(*pGetObjet()); }

// What the project makes of an element that it doesn't know: it has it already, takes it, or does without. False: the
// element isn't to be opened at all.
bool CDocumentObjetKX::bPresenteAuProjet(CObjetKX& clObjet, IProjetHote& clProjet, bool& bDeclare, bool& bAjoute)
{
    auto* pclAccueil = dynamic_cast<IAccueilElements*>(&clProjet);
    // The default: a project that has no say in the matter, or a document without an interface,
    // gets the element added without further questions.
    bAjoute = true;
    if (!pclAccueil || !bAvecInterface()) return true;
    STInfoExplorateur stInfo;
    RemplitInfo(stInfo, clObjet.sGetNom());
    const CXYString sChemin = clObjet.sGetNomElement();
    const int nAccueil = pclAccueil->nAccueille(stInfo, sChemin);
    bAjoute = nAccueil == ACCUEIL_AJOUTE;
    bDeclare = nAccueil == ACCUEIL_ENREGISTRE;
    // Both answers settle the matter: the caller adds the element itself after ACCUEIL_AJOUTE, and
    // finds it already registered after ACCUEIL_ENREGISTRE.
    if (bAjoute || bDeclare) return true;
    bool bAbandon = false;
    bDeclare = pclAccueil->bResoutNom(stInfo, sChemin, bAbandon);
    // In the REMPLACE stage the element isn't opened even if its name could be settled.
    return !bAbandon && m_nEtapeOuverture != eETAPE::REMPLACE;
}

// The project takes an element that it doesn't know yet, unless another one has its name or its file.
bool CDocumentObjetKX::bDeclareDansProjet(CObjetKX& clObjet)
{
    if (m_nEtapeOuverture == eETAPE::RENOMMAGE || !pGetObjetStocke()) return true;
    IProjetHote* pclProjet = pGetProjet(&clObjet);
    const bool bNormal = m_nModeProjet == eMODEPROJET::NORMAL;
    const bool bConnu = bElementConnuDuProjet(false);
    // An unknown element needs the normal mode and the right to change the project. Without them
    // it opens all the same, undeclared.
    if (!bConnu && (!bNormal || !pclProjet->bDroitModification())) return true;
    // A known or just renamed element counts as declared, so both the presentation and the
    // addition below are skipped.
    bool bDeclare = bConnu || m_nEtapeOuverture == eETAPE::RENOMME, bAjoute = false;
    if (!bDeclare && !bPresenteAuProjet(clObjet, *pclProjet, bDeclare, bAjoute)) return false;
    if (bAjoute) bDeclare = pclProjet->bAjouteElement(clObjet.sGetNom(), clObjet.sGetNomElement(), clObjet.nGetType());
    // If the project refuses the addition, the element opens without belonging to it.
    if (!bDeclare) return true;
    clObjet.FixeProjet(pclProjet);
    if (!m_pclNotifications) return true;
    // Lives until the method returns, so the notifications and the work on the code below fall
    // within one group of changes.
    const CXAutoAjoutElement clLot(pclProjet);
    // Tells the listeners true just for an element that is new to a project in normal mode.
    NotifieElementOuvert(bNormal && !bConnu);
    NotifieElementProjet(false);
    if (bAjoute) clObjet.s_CompileOptimisee(nAppelleApplicationHote<IServiceCodeHote>(SERVICE_CODE));
    clObjet.AssureObjetCode();
    return true;
}

// ---- Elements that follow a dictionary ------------------------------------------------------------------------------

bool CDocumentObjetKX::bSynchroniseAbonnements()
{
    if (!m_pclDictionnaires) return true;
    stABONNEMENTS stAbonnements;
    // Having nothing to follow, like having no dictionary service, isn't a failure: the opening
    // goes on.
    if (!bCollecteAbonnements(stAbonnements)) return true;
    CTString sModele, sTitre;
    sModele.bChargeRessource(nGetIdTitreAbonnements());
    sTitre.FormateMessage(sModele, GetTitle().GetString());
    stAbonnements.sTitre = sTitre.pszGetChaine();
    stAbonnements.pclProjet = pGetProjet();
    // The dictionary service calls back through this function for the entries that it wants
    // treated. It holds this document, so it must not be used after the document is gone.
    stAbonnements.fnTraite = [this](stENTREEDICO& stEntree, stIDENTIFIANTSUIVI& stIdentite, int nAction,
                                    const CXYBuffer& clOptions) {
        return bTraiteAbonnement(stEntree, stIdentite, nAction, clOptions);
    };
    // The answer is kept aside so that the subscriptions are released before it is returned,
    // whatever it is.
    const bool bSuite = m_pclDictionnaires->bSynchronise(stAbonnements);
    LibereAbonnements(stAbonnements);
    return bSuite;
}

bool CDocumentObjetKX::bAppliqueMajAbonnement(stENTREEDICO& stEntree, stIDENTIFIANTSUIVI& stIdentite)
{
    if (!m_pclDictionnaires) return true;
    CXYBuffer clOptions;
    const int nAction = m_pclDictionnaires->nGetAction(pGetProjet(), stIdentite, clOptions);
    // DICO_RIEN ends with true and no treatment. For the other actions clOptions, which nGetAction
    // may have filled, goes along.
    return nAction == DICO_RIEN || bTraiteAbonnement(stEntree, stIdentite, nAction, clOptions);
}

bool CDocumentObjetKX::bTraiteAbonnement(stENTREEDICO& stEntree, stIDENTIFIANTSUIVI& stIdentite, int nAction,
                                         const CXYBuffer& clOptions)
{
    // Shared by the synchronisation at opening and by bAppliqueMajAbonnement for a single entry.
    // Storing and linking take no options, and an action not listed counts as done, so it doesn't
    // stop the opening.
    switch (nAction) {
    case DICO_MISEAJOUR:
        return bMajDepuisDico(stEntree, stIdentite, clOptions);
    case DICO_FUSION:
        return bFusionneDansDico(stEntree, stIdentite, clOptions);
    case DICO_STOCKE:
        return bStockeDansDico(stEntree, stIdentite);
    case DICO_LIE:
        return bLieADico(stEntree, stIdentite);
    default:
        return true;
    }
}
