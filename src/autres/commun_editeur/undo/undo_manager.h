#pragma once

#include "autres/commun_editeur/undo/command_objects.h"
#include "base/containers/reference_counting.h"

#include <utility>

class CDocUndoRedo;
class IControleModification;

// What became of a change. Callers stop on anything but FAIT.
enum class eEXECUTION
{
    FAIT,
    ECHEC, // the change itself failed; the document's error record says why
    REFUS, // the document may not be changed
    PERDU  // the host closed or reloaded the document while it was asked: don't touch it any more
};

// Undo and redo of one document. Every change runs through it; what can be undone is kept up to the document's memory
// limit, the newest entry always. Also tells the document whether it is as it was saved.
//
// Before a change the host may be asked, and messages go on meanwhile: other commands can run in between.
class CContremaitre
{
public:
    // A temporary one stands in for a document's own while a dialog works: it asks nobody, and leaves the document's
    // modified mark to whoever applies the result.
    explicit CContremaitre(CDocUndoRedo& clDoc, bool bTemporaire = false);
    virtual ~CContremaitre();
    CContremaitre(const CContremaitre&) = delete;
    CContremaitre& operator=(const CContremaitre&) = delete;

    eEXECUTION nExecuteFoncUtil(std::unique_ptr<CFoncUtil> pclFonc, CView* pclVue);
    bool bExecuteFoncUtil(std::unique_ptr<CFoncUtil> pclFonc, CView* pclVue);
    // Only runs a change, for one that consists of others and keeps them itself.
    bool bLance(CFoncUtil& clFonc, CView* pclVue);

    // To ask before a dialog opens or the mouse drags something: FAIT, REFUS or PERDU. Null asks the host's own.
    eEXECUTION eVerifieModifiable(IControleModification* pclHote = nullptr);

    // Undoes or redoes up to a number of entries, or all of them with -1. False when one was refused or failed; those
    // before stay undone.
    virtual bool bAnnuleDernier(CView* pclVue, int nNombre);
    virtual bool bRefaitDernier(CView* pclVue, int nNombre);

    // What runs in between is undone in one step. Groups don't nest. False when nothing ran.
    eEXECUTION DebutModification(const CXYString& sDescription);
    eEXECUTION DebutModificationId(unsigned nIdDescription);
    bool bFinModification();

    void VideHistorique(); // keeps an open group
    bool bAnnulationPossible() const { return !m_tabAnnuler.empty(); }
    bool bRefairePossible() const { return !m_tabRefaire.empty(); }

    // True while a group is open, or while a change runs others.
    bool bModificationEnCours() const { return m_bGroupeOuvert || m_bImbrique || m_tabPile.size() > 1; }
    // True when nothing runs and no group is open.
    bool bAuRepos() const { return m_tabPile.empty() && !m_bImbrique && !m_bGroupeOuvert; }
    bool bFixeExecutionImbriquee(bool bImbrique) { return std::exchange(m_bImbrique, bImbrique); }
    bool bEstTemporaire() const { return m_bTemporaire; }

    // Descriptions, cut to 40 characters or to the maximum given. The first two need an entry.
    void sGetTexteAnnuler(CXYString& sTexte);
    void sGetTexteRefaire(CXYString& sTexte);
    // Entries count from 0, the next one to undo or redo. False past the last one.
    bool bGetTexteAnnuler(int nIndice, CXYString& sTexte, int nMaximum = 0, CFoncUtil** ppclEntree = nullptr);
    bool bGetTexteRefaire(int nIndice, CXYString& sTexte, int nMaximum = 0);

    void MemoriseEtatSauve(); // the document is saved as it is now
    void OublieEtatSauve() { m_bEtatSauveValide = false; }

    // Undo stops at this entry, and doesn't undo it. Gives the one before; an entry that isn't in the history clears
    // it.
    CFoncUtil* pFixeBarriere(CFoncUtil* pclEntree);
    CFoncUtil* pGetBarriere() const { return m_pclBarriere; }
    CFoncUtil* pGetDerniereEntree() const { return m_tabAnnuler.empty() ? nullptr : m_tabAnnuler.back().get(); }

    std::size_t nGetTailleMax() const;

    // The last actions again, on what is selected now.
    void RejoueDerniere();
    void RejoueDernieres();
    bool bPeutRejouer();

private:
    using CHistorique = std::vector<std::unique_ptr<CFoncUtil>>; // the next one to undo or redo last

    // What became of a change that was offered to the entry before it.
    enum class eFUSION
    {
        AUCUNE,
        FUSIONNEE, // the last entry does both changes now
        ABSORBEE   // the change is part of an open group
    };

    bool bAutoriseModification(CFoncUtil& clFonc, bool& bPerdu);
    bool bModificationLibre(CFoncUtil* pclFonc);
    eEXECUTION nExecuteEtEnregistre(std::unique_ptr<CFoncUtil> pclFonc, CView* pclVue);
    void Enregistre(std::unique_ptr<CFoncUtil> pclFonc, CView* pclVue);
    eFUSION nFusionne(std::unique_ptr<CFoncUtil>& pclFonc, CFoncUtil* pclCible);

    // Takes entries from one history to the other.
    bool bParcourt(CHistorique& tabDe, CHistorique& tabVers, bool (CFoncUtil::*pfnSens)(CDocument*, CView*),
                   CView* pclVue, int nNombre);
    static CFoncUtil* pGetEntree(const CHistorique& tabHistorique, int nIndice);
    // For a change that makes all anew. They are undone, or redone, and run back.
    void RemplaceParEntieres(bool bAnnuler, CFoncUtil& clFonc);
    void LimiteHistorique();
    void OublieAnciennes(std::size_t nNombre);
    void VideRefaire();
    void MetAJourModifie();

    bool bGetRejoueur(CView* pclVue);
    void NotifieRejoueur(eFUSION eFusion, CFoncUtil* pclFonc, CView* pclVue);

    CDocUndoRedo& m_clDoc;
    CHistorique m_tabAnnuler;
    CHistorique m_tabRefaire;
    std::vector<CFoncUtil*> m_tabPile;   // what is being executed, innermost last
    CFoncUtil* m_pclEtatSauve = nullptr; // the last entry when the document was saved; null: there was none
    CFoncUtil* m_pclBarriere = nullptr;  // one of m_tabAnnuler
    bool m_bEtatSauveValide = true;      // false: no undo or redo leads back to the saved state
    bool m_bGroupeOuvert = false;
    bool m_bImbrique = false; // a group undoes, redoes or runs its members
    const bool m_bTemporaire;
    CTReference<CReplayFoncUtil> m_clRejoueur;
    bool m_bSansRejoueur = false; // asked for once, and there was none
};

// A text longer than the maximum by more than two characters is cut there, and ends with "...". 0 means 40.
void TronqueTexte(CXYString& sTexte, int nMaximum);
