#pragma once
// Compile errors that the user switched off for one window. Each silences one such error at a time, and goes when the
// element compiles without it.

#include "platform/host/interface/tools/compile_errors.h"

#include <vector>

class CEBase;
class CElementSelection;

// A copy of the error, with the names of the elements that it concerned then.
class CErreurDesactiveFenPageCommun : public ICplErreur
{
public:
    CErreurDesactiveFenPageCommun(const CTReference<ICplErreur>& clErreur, const CXYString& sNom1,
                                  const CXYString& sNom2)
        : m_clErreur(clErreur), m_sNom1(sNom1), m_sNom2(sNom2)
    {
    }

    // What this class adds to a stored entry, behind the error.
    void EcritBuffer(CKXBuffer& clBuffer) const;
    void bLitBuffer(CKXBuffer& clBuffer);

    ICplErreur& clGetErreur() const { return *m_clErreur; }
    bool bConcerne(const CXYString& sNom) const;
    void Renomme(const CXYString& sAncien, const CXYString& sNouveau);

    // ---- ICplErreur: what isn't said here is the error's own answer
    int AddRef() override { return ++m_nReferences; }
    int Release() override;
    int nGetNature() override { return 8; }
    int nGetTypeEditeur() override { return m_clErreur->nGetTypeEditeur(); }
    IGestionErreur* pGetGestionErreur() override { return m_clErreur->pGetGestionErreur(); }
    IFiltreErreur* pGetFiltres() override { return m_clErreur->pGetFiltres(); }
    DWORD nGetCode() override { return m_clErreur->nGetCode(); }
    int nGetFamilleErreur() override { return m_clErreur->nGetFamilleErreur(); }
    CXYString sGetMessage() override { return m_clErreur->sGetMessage(); }
    CXYString sGetNomSource() override { return m_sNom1; }
    CXYString sGetSecondTexte() override { return m_sNom1; }
    CXYString sGetNomElementReference() override { return m_clErreur->sGetNomElementReference(); }
    int nGetLangue() override { return m_clErreur->nGetLangue(); }
    RECT GetPosition() override { return m_clErreur->GetPosition(); }
    ULONGLONG ullGetContexte() override { return m_clErreur->ullGetContexte(); }
    void FixeContexte(ULONGLONG ullElement) override { m_clErreur->FixeContexte(ullElement); }
    IEdObjet* pGetObjet() override { return m_clErreur->pGetObjet(); }
    bool bEstDesactivee() override { return m_clErreur->bEstDesactivee(); }
    void FixeDesactivee(bool bDesactivee) override { m_clErreur->FixeDesactivee(bDesactivee); }
    bool bDesactive() override { return m_clErreur->bDesactive(); }
    void AtteintErreur() override { m_clErreur->AtteintErreur(); }
    int nGetNbActions() override { return 0; }
    CXYString sGetLibelleAction(int) override { return {}; }
    bool bExecuteAction(int) override { return false; }
    void AjouteFiltre(int nCle, DWORD dwMarques) override { m_clErreur->AjouteFiltre(nCle, dwMarques); }
    bool bRetireFiltre(int nCle, DWORD dwMarques) override { return m_clErreur->bRetireFiltre(nCle, dwMarques); }
    bool bAFiltre(int nCle) override { return m_clErreur->bAFiltre(nCle); }
    CXYString sDecritFiltres() override { return m_clErreur->sDecritFiltres(); }
    void Ecrit(CKXBuffer&) override {} // the list writes it
    void FixeSuivi(bool bSuivi) override { m_clErreur->FixeSuivi(bSuivi); }

private:
    int m_nReferences = 0;
    const CTReference<ICplErreur> m_clErreur;
    CXYString m_sNom1, m_sNom2;
};

// Without the module's manager of errors, what a file holds is kept as it is.
class CListeErreurDesactiveFenPageCommun : public IListeErreurDesactive
{
public:
    explicit CListeErreurDesactiveFenPageCommun(IEdObjet* pclObjet = nullptr) : m_pclObjet(pclObjet) {}

    int nGetNb() const { return static_cast<int>(m_tabErreurs.size() + m_tabIllisibles.size()); }
    void VideTout();
    void Ajoute(const CTReference<ICplErreur>& clErreur, const CXYString& sNom1, const CXYString& sNom2);
    void RenommeElement(const CElementSelection& clElement, const CXYString& sAncien);

    // ---- IListeErreurDesactive
    std::span<const CTReference<ICplErreur>> pGetListe() override { return m_tabErreurs; }
    void Supprime(const ICplErreur* pclErreur) override;
    void Rafraichit() override;

    // ---- The compilation of one element, in this order
    void PrepareCompilation(const CEBase& clElement);
    bool bConsommeDesactivation(DWORD nCode, const CEBase* pclElement, int nLangue); // true: the error stays unsaid
    bool bPurgeNonUtilisees(); // errors that weren't consumed go; false without any
    void FinCompilation() { m_tabEnAttente.clear(); }

    void Ecrit(CKXBuffer& clBuffer) const;
    void Lit(CKXBuffer& clBuffer); // a list of another version counts as empty

private:
    IEdObjet* const m_pclObjet;                        // the element that the list belongs to
    std::vector<CTReference<ICplErreur>> m_tabErreurs; // each a CErreurDesactiveFenPageCommun
    std::vector<CErreurDesactiveFenPageCommun*> m_tabEnAttente;
    std::vector<std::vector<BYTE>> m_tabIllisibles; // entries that no manager could read, whole
};
