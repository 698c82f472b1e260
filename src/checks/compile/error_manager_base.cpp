#include "checks/compile/error_manager_base.h"

#include "base/buffers/checked_fields.h"
#include "module/services/resource_strings.h"
#include "objects/window/disabled_error_list.h"
#include "objects/window/window_object.h"

#include <unordered_map>

namespace {
constexpr UINT TEXTE_ERREURINCONNUE = 2523;
constexpr DWORD MARQUE_BLOC = 1;
} // namespace

const stDEFERREURCPL* pGetDefErreur(DWORD nCode)
{
    static const auto s_tabParCode = [] {
        std::unordered_map<DWORD, const stDEFERREURCPL*> tab;
        for (const stDEFERREURCPL& st : tabGetDefErreurs()) tab.emplace(st.nCode, &st);
        return tab;
    }();
    const auto it = s_tabParCode.find(nCode);
    return it == s_tabParCode.end() ? nullptr : it->second;
}

void FormateMessageErreur(DWORD nCode, CXYString& sTexte, const std::array<CXYString, 7>& tabTextes)
{
    const stDEFERREURCPL* pst = pGetDefErreur(nCode);
    const auto& [s1, s2, s3, s4, s5, s6, s7] = tabTextes;
    if (!pst || !bFormateRessourceXY(pst->nTexte, sTexte, s1, s2, s3, s4, s5, s6, s7))
        ChargeChaineDansXYString(TEXTE_ERREURINCONNUE, sTexte);
}

// ---- Raising --------------------------------------------------------------------------------------------------------

// The message tells errors about different pairs of elements apart, so it is made before the list is asked for an error
// that equals this one.
void CGestionErreurFenPageCommun::SignaleErreur(const stSIGNALERREURCPL& st)
{
    const stDEFERREURCPL* pstDef = pGetDefErreur(st.nCode);
    const auto Remplit = [&](CCplErreurFenPageCommun& clErreur) {
        clErreur.FixeCode(st.nCode, pstDef->dwCategorie);
        clErreur.Fixe(st.nLangue, st.sTexte1, st.sTexte2, st.nNombre);
        clErreur.FixeElementReference(st.pclElement);
    };
    const CTReference<CCplErreurFenPageCommun> clModele = pstDef ? pCreeErreurGenre(ERREUR_SIMPLE) : nullptr;
    if (!clModele) return;
    Remplit(*clModele);
    PlaceErreur(*clModele);
    const CXYString sMessage = clModele->sGetMessage();

    const CTReference<ICplErreur> clTrouvee = pCreeErreur(
        {st.nCode, st.nLangue, st.sTexte1.sGetChaine(), st.sTexte2.sGetChaine(), st.nNombre, sMessage.sGetChaine()});
    auto* pclErreur = dynamic_cast<CCplErreurFenPageCommun*>(clTrouvee.pclGet());
    if (!pclErreur) return;
    Remplit(*pclErreur);
    pclErreur->VideActions(); // forgets the actions of the former compilation
    if (st.clAction) pclErreur->AjouteAction(st.clAction);
    AttacheErreur(*pclErreur);
}

bool CGestionErreurFenPageCommun::bEgaleCle(ICplErreur& clErreur, const stCLEERREURCPL& stCle)
{
    auto* pclErreur = dynamic_cast<CCplErreurFenPageCommun*>(&clErreur);
    return pclErreur && pclErreur->bEgaleCle(stCle);
}

// ---- Stored form: a mark, the kind of error, and two sized blocks, of which the second is empty ---------------------

void CGestionErreurFenPageCommun::EcritErreur(CKXBuffer& clBuffer, ICplErreur& clErreur)
{
    const auto* pclErreur = dynamic_cast<CCplErreurFenPageCommun*>(&clErreur);
    if (!pclErreur) return;
    clBuffer.pEcritPaireEntiers(MARQUE_BLOC, ERREUR_SIMPLE);
    const DWORD nBloc = clBuffer.nDebutBlocTaille();
    clBuffer.nFinBlocTaille(clBuffer.nDebutBlocTaille());
    pclErreur->EcritBuffer(clBuffer);
    clBuffer.nFinBlocTaille(nBloc);
}

CTReference<ICplErreur> CGestionErreurFenPageCommun::pLitErreur(CKXBuffer& clBuffer)
{
    try {
        DWORD dwMarque, nGenre;
        clBuffer.pLitPaireEntiers(dwMarque, nGenre);
        const DWORD nFin = nLitBlocEntier(clBuffer);
        clBuffer.SePositionne(nLitBlocEntier(clBuffer));
        const CTReference<CCplErreurFenPageCommun> clErreur = pCreeErreurGenre(nGenre);
        if (!clErreur || !clErreur->bLitBuffer(clBuffer)) return nullptr;
        clBuffer.SePositionne(nFin);
        return clErreur;
    } catch (const CErreurLectureBuffer&) {
        return nullptr;
    }
}

// ---- Switching off --------------------------------------------------------------------------------------------------

// The window keeps a copy, as it would come back from its file.
bool CGestionErreurFenPageCommun::bAjouteDesactivation(CObjetFenetre& clObjet, ICplErreur& clErreur)
{
    OnStack<CKXBuffer> clCopie;
    EcritErreur(clCopie, clErreur);
    clCopie.Deplace(0);
    const CTReference<ICplErreur> clNouvelle = pLitErreur(clCopie);
    if (!clNouvelle) return false;
    clNouvelle->FixeDesactivee(true);
    clObjet.pGetErreursDesactivees()->Ajoute(clNouvelle, clErreur.sGetNomSource(), clErreur.sGetNomElementReference());
    return true;
}

bool CGestionErreurFenPageCommun::bDesactiveErreur(CCplErreurFenPageCommun& clErreur)
{
    const CTReference<ICplErreur> clMaintien(&clErreur);
    return bDesactiveErreurs({&clMaintien, 1});
}

bool CGestionErreurFenPageCommun::bDesactiveErreurs(std::span<const CTReference<ICplErreur>> tabErreurs)
{
    CTReference<CObjetFenetre> clObjet;
    bool bAjoutee = false;
    for (const CTReference<ICplErreur>& clErreur : tabErreurs) {
        if (clErreur->nGetTypeEditeur() != nGetTypeEditeur()) continue;
        if (!clObjet) clObjet = pOuvreObjetErreur(*clErreur);
        if (!clObjet) return false;
        bAjoutee |= bAjouteDesactivation(*clObjet, *clErreur);
    }
    if (bAjoutee) NotifieObjetModifie(*clObjet);
    return bAjoutee;
}
