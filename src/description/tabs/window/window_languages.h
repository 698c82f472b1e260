#pragma once
// The languages of a described window, and the one that it is edited in. What is changed counts once the tab is
// accepted; it can't be undone then.

#include <vector>

class CDocFenetre;
class CKXDialUICmd;

class CLanguesFenetre
{
public:
    explicit CLanguesFenetre(CDocFenetre& clDoc) : m_clDoc(clDoc) {}

    void Remplit(); // the languages of the window, in the project's order

    // ---- What the user does
    void Ajoute();
    void Supprime();
    void ChoisitDefaut();
    void Synchronise(); // as the project has them

    void MajEtatDefaut(CKXDialUICmd& clCommande) const;
    void MajEtatSupprime(CKXDialUICmd& clCommande) const;

    // ---- Accepting the tab
    enum class eEXAMEN
    {
        RIEN,
        CHANGEES,
        REFUSEES // too many, or the user went back
    };
    bool bChangees() const; // languages were added or deleted
    eEXAMEN eExamine();
    void Applique();
    void ChangeLangueCourante() const; // the current language of the document

private:
    void Affiche(int nSelection = 0);
    std::vector<int> tabGetChoisies() const; // indices of the chosen languages
    std::vector<int> tabGetDeLaFenetre() const;

    CDocFenetre& m_clDoc;
    std::vector<int> m_tabLangues;
    int m_nDefaut = 0;
    std::vector<int> m_tabASupprimer, m_tabAAjouter;
};
