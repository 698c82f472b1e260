#pragma once
// An edit control joins others of the same name, told apart by their index, or leaves them.

#include "autres/commun_editeur/undo/command_objects.h"
#include "base/containers/reference_counting.h"
#include "platform/host/interface/code/object_code.h"

#include <map>
#include <string>

class CDocEdite;
class CDocFenetre;
class CEBase;
class CEChampSaisie;

// The first member of each array that came, and the index that it had.
struct stMEMBREVENU
{
    CEChampSaisie* pclSaisie = nullptr;
    int nIndice = 0;
};
using CMembresVenus = std::map<std::u16string, stMEMBREVENU>; // by name
// For a copy, with the name that its original had: "SAI_A[2]". One that was taken out goes back to its array, which
// still has room for it. Others that came together form one.
void RejointTableau(CDocEdite& clDoc, CEBase& clElement, const CXYString& sNomEntree, CMembresVenus& tabVenus);

class CModifChampIndice final : public CFoncUtil
{
public:
    // The other control must have the same parent; it begins an array when it is in none. Null: the control begins its
    // own array.
    CModifChampIndice(CEBase& clElement, bool bIndice, CEBase* pclAssocie = nullptr);

    bool bExecute(CDocument* pclDoc, CView* pclVue) override;
    bool bAnnule(CDocument* pclDoc, CView* pclVue) override;
    bool bRefait(CDocument* pclDoc, CView* pclVue) override;
    void sGetDescription(CXYString& sTexte) override;
    const char16_t* pszGetNomCommande() override { return u"IndiceChamp"; }

private:
    void Indice(CDocFenetre& clDoc);
    void Desindice(CDocFenetre& clDoc);
    bool bBascule(CDocument* pclDoc, bool bIndice);

    CEBase& m_clElement;
    const bool m_bIndice;
    CEChampSaisie* m_pclAssocie;
    CXYString m_sNom;               // the control's own, outside the array
    ULONGLONG m_ullIdentifiant = 0; // likewise
    ULONGLONG m_ullTableau = 0;     // of the array that it leaves
    int m_nIndice = -1;             // in the array; -1: the first free one
    CTReference<ICodeDetache> m_clCode;
    bool m_bAssocieAussi = false; // the other control wasn't in an array either
    int m_nIndiceAssocie = -1;    // the other control's place in the array
};
