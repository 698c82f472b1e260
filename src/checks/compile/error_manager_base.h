#pragma once
// Raises, compares, stores and switches off the compile errors of windows and pages.

#include "checks/compile/compile_error_bridge.h"
#include "checks/compile/compile_error_kinds.h"
#include "checks/compile/compile_error_records.h"

#include <array>

class CObjetFenetre;

// An error that a check asks for. It must have a row in the table of kinds.
struct stSIGNALERREURCPL
{
    DWORD nCode = 0;
    const CEBase* pclElement = nullptr; // a second one that the message names
    int nLangue = 0;                    // 0: none
    CXYString sTexte1{}, sTexte2{};
    int nNombre = 0;
    CTReference<CActionErreur> clAction{}; // the correction that the error offers
};

class CGestionErreurFenPageCommun : public CGestionErreurBase
{
public:
    void SignaleErreur(const stSIGNALERREURCPL& st);
    bool bDesactiveErreur(CCplErreurFenPageCommun& clErreur);

    // ---- IGestionErreur
    int nGetTypeEditeur() override { return EDITEUR_FENETRE; }
    CTReference<ICplErreur> pLitErreur(CKXBuffer& clBuffer) override;
    void EcritErreur(CKXBuffer& clBuffer, ICplErreur& clErreur) override;
    bool bEgaleCle(ICplErreur& clErreur, const stCLEERREURCPL& stCle) override;
    CTReference<ICplErreur> pCreeErreurVide(const stCLEERREURCPL&) override { return pCreeErreurGenre(ERREUR_SIMPLE); }
    bool bDesactiveErreurs(std::span<const CTReference<ICplErreur>> tabErreurs) override;

    static constexpr int EDITEUR_FENETRE = 2;

protected:
    static constexpr DWORD ERREUR_SIMPLE = 0;

    virtual CTReference<CCplErreurFenPageCommun> pCreeErreurGenre(DWORD nGenre) = 0; // null for an unknown one
    virtual CTReference<CObjetFenetre> pOuvreObjetErreur(ICplErreur& clErreur) = 0;  // loaded; null: it can't be

private:
    bool bAjouteDesactivation(CObjetFenetre& clObjet, ICplErreur& clErreur);
};

const stDEFERREURCPL* pGetDefErreur(DWORD nCode); // null for a number without error
// With the inserts 1 to 7.
void FormateMessageErreur(DWORD nCode, CXYString& sTexte, const std::array<CXYString, 7>& tabTextes);
