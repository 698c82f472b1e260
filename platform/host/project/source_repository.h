#pragma once

#include "base/text/shared_text.h"
#include "platform/windows/file.h"
#include "platform/windows/types.h"

#include <functional>
#include <map>
#include <memory>
#include <span>
#include <string>
#include <utility>
#include <vector>

class CDiskFile;

constexpr const char16_t* DOSSIER_CONFLITS = u"Conflits"; // in the project: versions that had to give way

// The repository of a project: a folder that holds its files as everybody has them. Files that lie there are read-only
// in the project until they are checked out. A list in the project's folder says what came from there, in which
// version, and what the others have yet to hear of because the repository couldn't be reached.
class CDepotSources
{
public:
    CDepotSources(const CXYString& sProjet, const std::u16string& sDepot)
        : m_sProjet(sProjet), m_sDepot(sDepot), m_clClos(sDepot)
    {
    }

    const std::u16string& sGetRepertoire() const { return m_sDepot; }
    bool bJoignable() const; // else nothing can be checked out or handed in
    bool bContient(const CXYString& sChemin) const;
    DWORD dwGetEtat(const CXYString& sChemin) const; // as IControleModification tells it

    // From then on the files are this project's alone, in their latest version. False: somebody has one of them, or
    // can't be asked, and none of them changed.
    bool bExtrait(std::span<const CXYString> tabChemins) const;
    CXYString sGetDetenteur(const CXYString& sChemin) const; // who has it; empty: nobody
    bool bAUnAutre(const CXYString& sChemin) const;          // the holder is somebody else, or another project of his

    // Everybody gets it as it is now, and the user keeps it. A new file that can't be given is given later, with the
    // next opening of the project.
    bool bPublie(const CXYString& sChemin) const;
    bool bNomPris(const CXYString& sChemin) const; // somebody else has shared another file of that name
    bool bPerime(const CXYString& sChemin) const;  // somebody has handed in another version since

    // Who changed a file last in the repository, and where it is today when he renamed or moved it. Without a name when
    // that isn't known.
    struct stDERNIER
    {
        bool bParti = false; // the file isn't there any more
        CXYString sNouveau{};
        std::u16string sQui{};
        bool bSien = false; // in this project
    };
    stDERNIER stGetDernier(const CXYString& sChemin) const;
    bool bRenomme(const CXYString& sChemin) const; // in the repository, by somebody else

    // Of two versions, the other one goes to the project's folder "Conflits". Back to the repository's, which isn't
    // checked out any more, and may have another name:
    bool bReprend(const CXYString& sChemin) const;
    // or this one stays checked out, and will take the place of the repository's, or be there beside it.
    bool bImpose(const CXYString& sChemin) const;
    // Before what the user changed follows its element to a name that somebody else gave that: the other's version
    // there gives way. False: he has changed nothing, and it is gone.
    bool bCedeA(const CXYString& sAncien, const CXYString& sNouveau) const;

    // Tables in which everybody writes hold what each of them has added. Answers those that changed here.
    std::vector<CXYString> ReunitTables() const;
    // Unites what the project's own table says to everybody, such as its languages.
    bool bReunitReglages() const;

    // The latest version of a file that isn't checked out, or isn't here yet. False when it was that already.
    bool bMetAJour(const CXYString& sChemin) const;

    // What the others did since. Files that only they had are there now, and those that they deleted, renamed or moved
    // have gone, with the place where they are today; empty: nowhere. What this user changed himself always stays.
    struct stNOUVEAUTES
    {
        std::vector<CXYString> tabNouveaux, tabChanges, tabCapitales; // the last ones: only those of their names
        std::vector<std::pair<CXYString, CXYString>> tabPartis;
        // What was renamed or moved, in its order: a name that one file left may be another's by now. What others made
        // before they heard of this user's own follows, too.
        struct stRENOMMAGE
        {
            CXYString sAncien, sNouveau;
            bool bSien;
        };
        std::vector<stRENOMMAGE> tabRenommes;
        std::vector<std::pair<CXYString, CXYString>> tabRenommesAnalyse; // in the database, or of a query: the same
    };
    // What the user had removed from the project before, and left there, gives way to a new one of its name.
    using FLAISSE = std::function<bool(const CXYString& sChemin)>;
    stNOUVEAUTES stMetToutAJour(const FLAISSE& fLaisse = {}) const;
    void NoteRenommageAnalyse(const CXYString& sAncien, const CXYString& sNouveau) const; // for the others' news
    bool bAChange() const; // elements that others have made, changed or taken away since

    // The file is gone for everybody, or has another name from now on. False: somebody else has it, and it stays.
    bool bRetire(const CXYString& sChemin, const CXYString& sNouveau) const;
    void AnnonceDeparts() const; // what went while the repository was away; checking out and handing in do so, too

    // What was checked out or replaced here and isn't handed in yet. A file that somebody else has handed in meanwhile
    // stays out: his changes aren't in it.
    enum class enRETOUR
    {
        Rendu,
        ChangeParAutre,
        Laisse, // the user has decided that it stays out
        Echec
    };
    std::vector<CXYString> tabGetExtraits() const;
    enRETOUR eRend(const CXYString& sChemin, const CXYString& sCommentaire) const;

    bool bRepertoireDansBase(const CXYString& sRepertoire) const;
    bool bValide(std::span<const CXYString> tabAjouts, std::span<const CXYString> tabFichiers,
                 std::span<const CXYString> tabRepertoires, const CXYString& sCommentaire) const;

private:
    enum class enSUIVI
    {
        Recu,    // as everybody has it
        Extrait, // the user's, until he hands it in
        ADonner, // new, and not there yet
        Parti    // deleted or renamed here, and still there
    };
    struct stSUIVI
    {
        CXYString sChemin{};
        enSUIVI eEtat = enSUIVI::Recu;
        std::u16string sSomme{}; // of the version that this project got
        CXYString sNouveau{};    // of one that has gone: where it is now
        bool operator==(const stSUIVI&) const = default;
    };
    using CSuivis = std::map<std::u16string, stSUIVI>; // by normalised path

    CSuivis tabLitSuivis() const;
    std::shared_ptr<const CSuivis> pGetSuivis() const; // tabLitSuivis, read again only once the list has changed
    // What changed between the two: another instance of the program may have noted something else meanwhile.
    // With all that is new, the history is known as it is now.
    bool bEcritSuivis(const CSuivis& tabAvant, const CSuivis& tabApres, bool bAJour = false) const;
    bool bNote(std::span<const CXYString> tabChemins, enSUIVI eEtat) const; // as they are in the repository

    std::u16string sDansProjet(const CXYString& sChemin) const; // from the project's folder; empty outside
    CXYString sDansDepot(const CXYString& sChemin) const;       // empty for what isn't the project's
    void PourChaqueFichier(const std::u16string& sDossier, const std::function<void(const CXYString&)>& pfn) const;

    bool bVerrouille(CDiskFile& clHistorique) const; // the repository, while this file is open
    bool bReserve(const CXYString& sChemin) const;
    void Libere(const CXYString& sChemin) const;
    CXYString sReservation(const CXYString& sChemin) const;

    bool bDonne(const CXYString& sChemin) const;     // the repository gets the project's file, which is read-only then
    bool bRecoit(const CXYString& sChemin) const;    // the project gets the repository's file
    bool bPrend(const CXYString& sChemin) const;     // likewise, whatever is here
    bool bRevenuEnArriere() const;                   // what this project has may be all that is left of newer versions
    bool bReunitTable(const char16_t* pszNom) const; // true when this project's changed
    void LaisseAuxAutres() const;
    void Accorde(const CXYString& sChemin, CSuivis& tabSuivis, stNOUVEAUTES& st, const FLAISSE& fLaisse) const;
    void RetirePartis(CSuivis& tabSuivis, stNOUVEAUTES& st) const;
    bool bTermineDepart(const stSUIVI& st, const CSuivis& tabSuivis) const;
    void TermineDeparts(CSuivis& tabSuivis) const;

    // What is done meanwhile may fail: then nothing is noted.
    bool bNoteHistorique(const char16_t* pszQuoi, std::span<const CXYString> tab, const CXYString& sCommentaire,
                         const std::function<bool()>& fFait, const CXYString& sNouveau = {}) const;
    bool bNoteLignes(std::vector<std::vector<std::u16string>> tabLignes, const std::function<bool()>& fFait) const;
    void AnnonceRenommages(const std::vector<std::vector<std::u16string>>& tabNouveaux = {}) const; // and what waits
    using CHistorique = std::map<std::u16string, stDERNIER>;
    CHistorique tabLitHistorique() const;
    void LitRenommages(stNOUVEAUTES& st) const;                                  // since this project looked
    CXYString sGetPlace(const CXYString& sChemin, const CHistorique& tab) const; // today; empty: nowhere

    const CXYString m_sProjet;
    const std::u16string m_sDepot;
    const CDossierClos m_clClos;
    mutable bool m_bTenu = false; // somebody keeps the repository locked, and the user was told
};

// A copy in the project's folder "Conflits", as another file takes its place.
bool bMetDeCote(const CXYString& sProjet, const CXYString& sFichier);

// In a project that does without its repository, the user may change what came from there.
void RendFichiersSansDepot(const CXYString& sProjet);
