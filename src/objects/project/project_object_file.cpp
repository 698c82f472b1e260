// The file of an element: opening, the write hold, versions.

#include "base/files/file_system_operations.h"
#include "objects/files/files_by_path.h"
#include "objects/files/object_files.h"
#include "objects/files/text_file.h"

namespace {
constexpr UINT nMSG_PARTIE = 28239;
constexpr DWORD ACCES_ECRITURE = GENERIC_READ | GENERIC_WRITE;

// A text has no versions: its last save stands beside it while it holds something else.
CXYString sCheminSauvegarde(const CXYString& sChemin) { return sChaineFormatee(u"%s.~", sChemin.sGetChaine()); }
} // namespace

// ---- Paths ---------------------------------------------------------------------------------------------------

CXYString CObjetKX::sGetCheminFichier() const
{
    // The path stays empty for an element detached by bDetacheCommeNouveau, although it still has
    // the file object of the one it was made from.
    return m_bNouveau || !m_pclFichier ? CXYString() : m_pclFichier->sGetChemin();
}

CXYString CObjetKX::sGetNomElement() const
{
    // A checked-out element has two paths: m_sCheminPropre, by which the project knows it, and the
    // working copy that is open.
    if (m_nEtat == ETAT_SANS_FICHIER) return {};
    return m_nEtat == ETAT_EXTRAIT && !m_bNouveau ? m_sCheminPropre : sGetCheminFichier();
}

void CObjetKX::FixeChemin(const char16_t* pszChemin)
{
    // Sets the path without opening anything, so bPrendFichier has to follow before the file is
    // used. A planned name is settled by this.
    if (!m_pclFichier) m_pclFichier = std::make_unique<CFichierObjetKX>(*this);
    m_pclFichier->FixeChemin(pszChemin);
    m_sCheminEnAttente.Vide();
}

CEltProjetFilePartieMemoire& CObjetKX::pGetMagasinParties()
{
    // With a file its store is used, otherwise one in memory that is made on first need.
    // AdopteFichier discards the one in memory, so the reference mustn't be kept across an
    // opening.
    if (m_pclFichier) return m_pclFichier->clGetMagasin();
    if (!m_pclMagasin) m_pclMagasin = std::make_unique<CEltProjetFilePartieMemoire>(this);
    return *m_pclMagasin;
}

std::unique_ptr<CEltProjetFileEditeur> CObjetKX::pCreeEltProjetFile(int nVersion)
{
    return std::make_unique<CEltProjetFileEditeur>(static_cast<DWORD>(nGetType()), nVersion);
}

CTReference<CDeserializerObjetKX> CObjetKX::pGetLecteur() { return clCreeCompte<CDeserializerObjetKX>(*this); }

// ---- Opening and closing -------------------------------------------------------------------------------------

bool CObjetKX::bErreur(CXError& clCause)
{
    // The first error stays, since what fails afterwards is often only its consequence. The result
    // is false so that callers can return it directly.
    if (!m_clErreur.bErreur()) m_clErreur.Copie(clCause);
    return false;
}

// What the file says of the element; the content is read later.
bool CObjetKX::bLitDescription(CFichierObjetKX& clFichier)
{
    CEnteteObjetKX clEntete;
    CKXBuffer clParties;
    const bool bEntete = clFichier.bLitEntete(clEntete);
    const bool bAvecParties = clFichier.nGetPartie(PARTIE_NOMMEES) > 0;
    // Emptied before reading, so a description that can't be read leaves no parts of an earlier
    // one. A file without named parts is valid and ends with none.
    m_tabParties.clear();
    if (bEntete &&
        (!bAvecParties || (clFichier.bLitPartie(PARTIE_NOMMEES, clParties) && bLitPartiesNommees(clParties)))) {
        // m_sNomLecture keeps the name as it stood in the file, even where a caller puts another
        // one back in m_sNom; AssureObjetCode compares the two to rename the code's nodes.
        m_sNom = m_sNomLecture = clEntete.m_sNom;
        m_sDescription = clEntete.m_sDescription;
        m_bCodeIntegre = clEntete.m_bCodeIntegre;
        m_nGenreSauvegarde = clEntete.m_stVersion.nGenre;
        return true;
    }
    m_clErreur.nFixeErreur(ERREUR_AUCUNE);
    m_clErreur.FixeInfosModule(gstErrorDef, true);
    m_clErreur.nFixeErreur(ERREUR_NON_FATALE);
    // The message names the part that failed; the header is reported first, as nothing else counts
    // without it.
    m_clErreur.InsereMessageRes(gstErrorDef, nMSG_PARTIE, bEntete ? PARTIE_NOMMEES : PARTIE_ENTETE);
    m_clErreur.nFixeInfo(EIT_SRCFILE, clFichier.sGetChemin());
    return false;
}

bool CObjetKX::bOuvreFichier(const char16_t* pszChemin, bool bEcriture, int nVersion)
{
    auto pclFichier = std::make_unique<CFichierObjetKX>(*this);
    // When writing is refused the file is opened for reading instead, so the element still opens.
    // Whether it may be written shows afterwards in m_bDetientEcriture.
    const bool bOuvert = (bEcriture && pclFichier->Ouvre(pszChemin, ACCES_ECRITURE, nVersion)) ||
                         pclFichier->Ouvre(pszChemin, GENERIC_READ, nVersion);
    if (!bOuvert) return bErreur(pclFichier->clGetErreur());
    if (!bLitDescription(*pclFichier)) return false;
    // Has to be cleared before AdopteFichier, because PoseVerrou sets no lock for a new element.
    m_bNouveau = false;
    m_nVersionOuverte = nVersion;
    AdopteFichier(std::move(pclFichier), bEcriture);
    // A version recovered after a crash counts as provisional only for the one who holds the file
    // for writing; bEstModifie relies on this flag.
    m_bVersionProvisoire = m_bDetientEcriture && m_nGenreSauvegarde == SAUVEGARDE_RECUPEREE;
    return true;
}

bool CObjetKX::bOuvreMemoire(IXStream& clFlux)
{
    auto pclFichier = std::make_unique<CFichierObjetKX>(*this);
    if (!pclFichier->OuvreFlux(clFlux)) return bErreur(pclFichier->clGetErreur());
    // The element keeps the name it had before: bLitDescription would put the one from the stream
    // in its place.
    const CXYString sNom = m_sNom;
    if (!bLitDescription(*pclFichier)) return false;
    m_sNom = sNom;
    m_pclFichier = std::move(pclFichier);
    return true;
}

void CObjetKX::AdopteFichier(std::unique_ptr<CFichierObjetKX> pclFichier, bool bEcriture)
{
    m_pclFichier = std::move(pclFichier);
    m_pclMagasin.reset();
    // Comes before the two values below, so that they describe the file as it is finally open. It
    // also makes a second attempt at writing if bOuvreFichier had to settle for reading.
    bPrendFichier(bEcriture);
    m_nEmpreinteLue = m_pclFichier->nGetEmpreinte();
    m_nFormeLue = m_pclFichier->nGetForme();
}

// Opens the file that way, unless it is already. Who may not write reads.
bool CObjetKX::bPrendFichier(bool bEcriture)
{
    // A file open for writing doesn't count when reading is asked for: it is reopened, which is
    // how bLibereFichier gives up the hold. m_pclFichier must not be null here.
    const bool bDejaOuvert = m_pclFichier->bEstOuvert() && m_pclFichier->bEnEcriture() == bEcriture;
    const bool bOuvert =
        bDejaOuvert || (bEcriture && m_pclFichier->bReouvre(ACCES_ECRITURE)) || m_pclFichier->bReouvre(GENERIC_READ);
    // Taken from the file and not from what was asked, since the reopening may have fallen back to
    // reading. PoseVerrou depends on it and so comes after.
    m_bDetientEcriture = m_pclFichier->bEnEcriture();
    m_pclFichier->ChargePourEcrire();
    PoseVerrou();
    return bOuvert || bErreur(m_pclFichier->clGetErreur());
}

void CObjetKX::PoseVerrou()
{
    // The old lock goes first in any case, so an element that lost the write hold or changed its
    // path doesn't keep it.
    m_pclVerrou.reset();
    if (!m_bDetientEcriture || m_bNouveau || !m_pclFichier) return;
    m_pclVerrou = std::make_unique<CVerrouFichierObjet>();
    m_pclVerrou->Pose(m_pclFichier->sGetChemin());
}

bool CObjetKX::bFermeFichier()
{
    // m_bDetientEcriture isn't touched by closing, which lets bReouvreFichier and bRenommeFichier
    // open the file again in the same way.
    if (m_bNouveau) return true;
    if (!m_pclFichier) return false;
    m_pclFichier->Ferme();
    m_pclVerrou.reset();
    return true;
}

void CObjetKX::FermeSourceFichier()
{
    m_pclVerrou.reset();
    m_pclFichier.reset();
}

// Parts that were written to memory and not saved yet belong to the content that was read before.
bool CObjetKX::bReouvreFichier()
{
    if (m_bNouveau || !m_pclFichier) return false;
    // Closing first makes bPrendFichier really open the file again instead of finding it already
    // open.
    m_pclFichier->Ferme();
    if (!bPrendFichier(m_bDetientEcriture)) return false;
    if (bFichierDetenu()) return true;
    // The file is another one than was read. Its present state is noted as known, otherwise
    // bFichierDetenu would go on reporting a change, and the stored parts are dropped before the
    // new ones are loaded.
    m_pclFichier->clGetConnu().Note(m_pclFichier->sGetChemin());
    m_nEmpreinteLue = m_pclFichier->nGetEmpreinte();
    m_pclFichier->clGetMagasin().Vide();
    m_pclFichier->ChargePourEcrire();
    // The element keeps its name in the project, whatever the changed file calls it.
    const CXYString sNom = m_sNom;
    const bool bLu = bLitDescription(*m_pclFichier);
    m_sNom = sNom;
    return bLu;
}

void CObjetKX::AcquiertElementHote()
{
    // The first user opens the file again if it was closed; further ones only count.
    if (m_nUtilisations++ == 0 && m_pclFichier && !m_pclFichier->bEstOuvert()) bReouvreFichier();
}

int CObjetKX::nLibereElementHote()
{
    // The last user closes the file, except under the write hold, where it has to stay open. The
    // count doesn't fall below 0.
    if (m_nUtilisations > 0 && --m_nUtilisations == 0 && !m_bDetientEcriture) bFermeFichier();
    return m_nUtilisations;
}

bool CObjetKX::bRenommeFichier(const char16_t* pszCible)
{
    const CXYString sChemin = sGetCheminFichier();
    // Without a file, or with one that already has that path, there is nothing to move and the
    // planned name is dropped.
    if (m_bNouveau || sChemin.bEstVide() || sChemin == pszCible) {
        m_sCheminEnAttente.Vide();
        return true;
    }
    m_clErreur.Reinitialise();
    // Our own open handle and lock would stand in the way of the rename.
    bFermeFichier();
    const bool bRenomme = ::bRenommeFichier(pszCible, sChemin, &m_clErreur);
    if (bRenomme) FixeChemin(pszCible);
    // The cache and the kept last save of a text are found through its path, so they move along.
    // Their failure isn't reported, as they needn't exist.
    if (bRenomme && m_nFormeLue == FORME_TEXTE) {
        ::bRenommeFichier(sCheminCache(pszCible), sCheminCache(sChemin), nullptr);
        ::bRenommeFichier(sCheminSauvegarde(pszCible), sCheminSauvegarde(sChemin), nullptr);
    }
    // Reopens the file first, whether or not the rename worked: on failure the old path is still
    // set. Only then does the result of the rename count.
    return bPrendFichier(m_bDetientEcriture) && bRenomme;
}

// ---- Write hold ----------------------------------------------------------------------------------------------

bool CObjetKX::bFichierDetenu()
{
    return !m_bNouveau && m_pclFichier && m_pclFichier->clGetConnu().bActuelle(m_pclFichier->sGetChemin());
}

bool CObjetKX::nRelitFichier(bool bSansRechargement, bool& bChange)
{
    bChange = false;
    if (m_bDetientEcriture || m_bNouveau) return true;
    // bSourceInterdit comes last, so source control is only asked about an element that has a file
    // and may be written at all.
    if (m_nEtat == ETAT_JAMAIS_ECRIT || !m_pclFichier || bSourceInterdit()) return false;
    bChange = !bFichierDetenu();
    // With bSansRechargement true, a changed file is opened and its loaded content read again
    // before the hold is taken, and a failure there refuses it. With false the change is only told
    // through bChange.
    if (bChange && bSansRechargement && !(bReouvreFichier() && bRelitContenu(m_clErreur))) return false;
    return bPrendFichier(true);
}

bool CObjetKX::bLibereFichier()
{
    LacheFichierEcriture(); // whoever writes next mustn't find it there
    // Reopening for reading also removes the lock, through PoseVerrou.
    if (!m_bNouveau && m_pclFichier && m_bDetientEcriture) bPrendFichier(false);
    return true;
}

// ---- Versions ------------------------------------------------------------------------------------------------

bool CObjetKX::bLitVersion(int nVersion, stENTETEVERSION& stVersion)
{
    const CXYString sChemin = sGetCheminFichier();
    CFichierObjetKX clFichier(*this);
    CEnteteObjetKX clEntete;
    // A file object of its own leaves the open one undisturbed. 0 is refused here because Ouvre
    // would take it for the latest version.
    if (nVersion < 1 || sChemin.bEstVide() || !clFichier.Ouvre(sChemin, GENERIC_READ, nVersion)) return false;
    if (!clFichier.bLitEntete(clEntete)) return false;
    stVersion = clEntete.m_stVersion;
    return true;
}

// Begins to change the versions of the file, beside it.
std::unique_ptr<CFichierObjetKX> CObjetKX::pPrepareVersions()
{
    const CXYString sChemin = sGetCheminFichier();
    // Refuses when there is no path, no write hold, a text, or a file changed since it was read:
    // replacing that one would lose somebody else's save.
    if (sChemin.bEstVide() || !m_bDetientEcriture || m_nFormeLue == FORME_TEXTE || !bFichierDetenu()) return nullptr;
    auto pclFichier = std::make_unique<CFichierObjetKX>(*this);
    if (pclFichier->bCree(sChemin, true)) return pclFichier;
    bErreur(pclFichier->clGetErreur());
    return nullptr;
}

bool CObjetKX::bSupprimeVersion(int nVersion)
{
    auto pclFichier = pPrepareVersions();
    CEnteteObjetKX clEntete; // of the newest that is left
    // The order matters: the header is read after the removal, so it is that of the newest version
    // left, and before the move, which gives the file object away. Until bRemplaceFichier the
    // element's file isn't changed.
    if (!pclFichier || !pclFichier->pGetEltProjetFile()->bSupprimeVersion(nVersion) ||
        !pclFichier->bLitEntete(clEntete) || !bRemplaceFichier(std::move(pclFichier), false))
        return false;
    // An element opened at an older version keeps the kind of that version.
    if (!m_nVersionOuverte) m_nGenreSauvegarde = clEntete.m_stVersion.nGenre;
    return true;
}

// A further version with the content of the newest one, which the next saves leave alone.
bool CObjetKX::bAjouteVersion(BYTE nGenre)
{
    auto pclFichier = pPrepareVersions();
    // The version is created before it is marked, so the mark goes to the new one and the save
    // behind it keeps its own.
    return pclFichier && pclFichier->pGetEltProjetFile()->bCreeNouvelleVersion() &&
           bFixeOctetEtatEntete(*pclFichier->pGetEltProjetFile(), nGenre) &&
           bRemplaceFichier(std::move(pclFichier), false);
}

bool CObjetKX::bMarqueVersion(BYTE nGenre)
{
    const bool bMarquee = bFixeOctetEtatEntete(*m_pclFichier->pGetEltProjetFile(), nGenre);
    // Writing in place changes the file; without this note bFichierDetenu would take our own
    // writing for somebody else's.
    m_pclFichier->clGetConnu().Note(m_pclFichier->sGetChemin());
    return bMarquee;
}

int CObjetKX::nEnregistreVersion(const CXYString& sCommentaire)
{
    if (m_nEtat == ETAT_SANS_FICHIER || m_bNouveau || m_nFormeLue == FORME_TEXTE) return 0;
    // The comment is written first; if that fails, no version is added.
    return bEcritCommentaire(sCommentaire) && bAjouteVersion(SAUVEGARDE_UTILISATEUR);
}

bool CObjetKX::nPrendFichierEcriture()
{
    if (m_bVersionProvisoire) return true;
    // A text is copied aside before it is overwritten, a binary file gets a further version.
    // Either way the user's last save remains. A checked-out element is refused, as are the other
    // states.
    if (m_nEtat != ETAT_PROJET ||
        !(m_nFormeLue == FORME_TEXTE ? bGardeTexte() : bAjouteVersion(SAUVEGARDE_AUTOMATIQUE)))
        return false;
    m_nGenreSauvegarde = SAUVEGARDE_AUTOMATIQUE;
    return m_bVersionProvisoire = true;
}

bool CObjetKX::bGardeTexte()
{
    const CXYString sChemin = sGetCheminFichier();
    // The copy is only worth keeping if the file is still what was read, hence the test before it.
    return m_bDetientEcriture && bFichierDetenu() && bCopieFichier(sCheminSauvegarde(sChemin), sChemin, nullptr);
}

void CObjetKX::ReprendTexte()
{
    const CXYString sChemin = sGetCheminFichier();
    // The file must be closed while the kept save takes its place. Opening it again and noting its
    // state make it the known file, with the hold as it was.
    bFermeFichier();
    ::bRemplaceFichier(sChemin, sCheminSauvegarde(sChemin), nullptr);
    bPrendFichier(m_bDetientEcriture);
    m_pclFichier->clGetConnu().Note(sChemin);
}

CXYString CObjetKX::sGetDerniereSauvegarde() const
{
    const CXYString sChemin = sGetCheminFichier();
    // In a binary file the last save is a version inside, so the path is the same; only a text has
    // it in a second file.
    return m_bVersionProvisoire && m_nFormeLue == FORME_TEXTE ? sCheminSauvegarde(sChemin) : sChemin;
}

void CObjetKX::LacheFichierEcriture()
{
    // The flag is cleared before anything else, so a second call does nothing.
    if (!std::exchange(m_bVersionProvisoire, false)) return;
    const bool bSien = bFichierDetenu(); // somebody else's has none
    if (m_nFormeLue == FORME_TEXTE) {
        m_nGenreSauvegarde = SAUVEGARDE_UTILISATEUR;
        // If somebody else has written the file meanwhile, it is left as it is, since putting the
        // old save back would destroy that work.
        if (bSien) ReprendTexte();
    } else if (bSien && !bSupprimeVersion(0))
        bMarqueVersion(SAUVEGARDE_RECUPEREE); // there is no room for that: the next opening does it
}

// Behind what the user has just saved stands what he had saved before; in a file that he left, what was only kept.
void CObjetKX::RetireVersionRemplacee(const CXYString& sAvant)
{
    // Tells a save over the same file from one to a new path, after which sAvant is a file left
    // behind.
    const bool bPropre = bMemeChemin(sAvant, sGetCheminFichier());
    if (const CXYString sTexte = sCheminSauvegarde(sAvant); bFichierExiste(sTexte)) {
        // After a save in place the kept copy is outdated and goes. In a file left behind it is
        // the user's last save and takes its place again.
        bPropre ? bSupprimeFichier(sTexte, nullptr) : ::bRemplaceFichier(sAvant, sTexte, nullptr);
        return;
    }
    if (!bPropre) return RetireVersionProvisoire(sAvant);
    CEltProjetFileEditeur* pclFichier = m_pclFichier->pGetEltProjetFile();
    // Versions count from 1, so this is the one just before the newest: of 3 versions, version 2
    // is removed unless it has a comment. With a single version it gives 0, which bLitVersion
    // refuses, and nothing is removed.
    const int nRemplacee = pclFichier ? pclFichier->nGetNbVersions() - 1 : 0;
    stENTETEVERSION stVersion;
    if (bLitVersion(nRemplacee, stVersion) && stVersion.nGenre != SAUVEGARDE_COMMENTEE) bSupprimeVersion(nRemplacee);
}

// What a crash left stays in the file until the user saves it, or closes it without.
bool CObjetKX::bEstModifie()
{
    // For a text the automatic kind read from the file is enough to tell that it wasn't saved by
    // the user; nothing has to be marked in it.
    if (m_nFormeLue == FORME_TEXTE && m_nGenreSauvegarde == SAUVEGARDE_AUTOMATIQUE && m_bDetientEcriture)
        return m_bModifie = m_bVersionProvisoire = true;
    if (m_nEtat != ETAT_PROJET || m_nGenreSauvegarde != SAUVEGARDE_RECUPEREE || !m_bVersionProvisoire) return false;
    // Changing the kind makes a second call return false, so the answer has to be used the first
    // time. The version goes back to being an ordinary provisional one, which LacheFichierEcriture
    // can remove.
    m_nGenreSauvegarde = SAUVEGARDE_AUTOMATIQUE;
    return m_bModifie = bMarqueVersion(SAUVEGARDE_AUTOMATIQUE);
}
