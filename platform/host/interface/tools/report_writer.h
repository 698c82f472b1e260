#pragma once
// The host's writer of reports: service 24.

#include "base/text/shared_text.h"

#include <memory>

// Rows are in the report as soon as they end, so those of several tables can take turns.
class ITableRapport
{
public:
    enum eOPTION
    {
        OPTION_REMPLIT = 6, // the column takes the place that is left
        OPTION_DROITE = 17,
        OPTION_SANSBORD = 18
    };
    static constexpr DWORD COLONNE_USUELLE = 8;

    virtual ~ITableRapport() = default;
    virtual void AjouteColonne(const CXYString& sTitre, int nPourcent, bool bRiche, DWORD dwOptions) = 0;
    virtual void FixeOption(eOPTION eOption, int nColonne, bool bValeur) = 0;
    virtual void CommenceLigne() = 0;
    virtual void FixeCellule(int nColonne, const CXYString& sTexte, bool bRiche) = 0; // rich: RTF
    virtual void TermineLigne() = 0;
};

class IEcrivainRapport
{
public:
    virtual void Titre(int nNiveau, const CXYString& sTexte) = 0;
    virtual void Paragraphe(const CXYString& sTexte) = 0;
    virtual void Espace(double dHauteur) = 0;
    virtual std::unique_ptr<ITableRapport> pCreeTable() = 0;

protected:
    virtual ~IEcrivainRapport() = default;
};
