#pragma once

class CDocFenetre;
class CEBase;

// Panes around the views that follow the windows being edited. Each joins while it lives, and hears of every window.
class CSuiveurFenetres
{
public:
    CSuiveurFenetres();
    virtual ~CSuiveurFenetres();
    CSuiveurFenetres(const CSuiveurFenetres&) = delete;
    CSuiveurFenetres& operator=(const CSuiveurFenetres&) = delete;

    virtual void FenetreOuverte(CDocFenetre&) {}     // or made
    virtual void FenetreFermee(CDocFenetre&) {}      // about to be closed
    virtual void FenetreActualisee(CDocFenetre&) {}  // saved, made, activated, or shown in another language
    virtual void FenetreEnregistree(CDocFenetre&) {} // a shown window
    virtual void FenetreQuittee(CDocFenetre&) {}     // another document is in front, or none

    virtual void ContenuChange(CDocFenetre&) {} // in whatever way: changes, undoing and redoing them

    // With everything inside it.
    virtual void ElementAjoute(CDocFenetre&, CEBase&) {}
    virtual void ElementRetire(CDocFenetre&, CEBase&) {}
    virtual void ElementCree(CDocFenetre&, CEBase&) {} // the user is making a new one, which comes next
    // The user turns to the window, or away from it: what shows samples of the project's data follows.
    virtual void DonneesActivees(CDocFenetre&) {}
    virtual void DonneesAuRepos(CDocFenetre&) {}

    // Elements of the window in which the user works whose properties can be shown, one by one; not while the option
    // for that is off.
    virtual void ProprietesOffertes(CDocFenetre&, CEBase&) {}
    virtual void ProprietesRetirees(CDocFenetre&, CEBase&) {}
};

// Tells all of them: AnnonceSuiveurs(&CSuiveurFenetres::FenetreOuverte, clDoc).
void AnnonceSuiveurs(void (CSuiveurFenetres::*pfn)(CDocFenetre&), CDocFenetre& clDoc);
void AnnonceSuiveurs(void (CSuiveurFenetres::*pfn)(CDocFenetre&, CEBase&), CDocFenetre& clDoc, CEBase& clElement);
