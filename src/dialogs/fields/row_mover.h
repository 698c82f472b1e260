#pragma once
// The buttons beside an ordered list: to the top, up, down, to the bottom, delete. They work on all selected rows.

#include "base/text/shared_text.h"

#include <vector>

// Rows count from 1.
class IBtnUpDownHelperCommand
{
public:
    virtual int nNombre() = 0;
    virtual int nNombreSelection() = 0;
    virtual int nSelection(int n) = 0; // the n-th selected row, from 1
    virtual void Deplace(int nDe, int nVers) = 0;
    virtual void Montre(int nLigne) = 0;
    virtual void Supprime(int nLigne) = 0;
    virtual void Selectionne(int nLigne, bool bAjoute) = 0;

protected:
    virtual ~IBtnUpDownHelperCommand() = default;
};

// Over a table of the current window.
class CBtnUpDownHelperCommand_Table : public IBtnUpDownHelperCommand
{
public:
    explicit CBtnUpDownHelperCommand_Table(const CXYString& sTable) : m_sTable(sTable) {}
    int nNombre() override;
    int nNombreSelection() override;
    int nSelection(int n) override;
    void Deplace(int nDe, int nVers) override;
    void Montre(int nLigne) override;
    void Supprime(int nLigne) override;
    void Selectionne(int nLigne, bool bAjoute) override;

private:
    const CXYString m_sTable;
};

class CBtnUpDownHelper
{
public:
    explicit CBtnUpDownHelper(IBtnUpDownHelperCommand& clListe) : m_clListe(clListe) {}

    bool bPeutSupprimer() { return m_clListe.nNombreSelection() > 0; }
    bool bPeutMonter(); // asked also for moving to the top
    bool bPeutDescendre();

    void Monte();
    void Descend();
    void MonteEnHaut();
    void DescendEnBas();
    void Supprime(); // the row that was selected last, or what took its place, is selected then

private:
    std::vector<int> tabSelection(); // in rising order

    IBtnUpDownHelperCommand& m_clListe;
};
