// JSON text, written piece by piece.
#pragma once

#include "base/text/shared_text.h"

// Keeps no stack of what is open: whether a comma is due shows in the text so far. The caller keeps the order:
//   cl.AjouteCle(u"nom"); cl.AjouteChaine(u"FEN_Essai");            {"nom":"FEN_Essai"
//   cl.AjouteCleTableau(u"champs");                                 ,"champs":[
//   cl.ObjetSuivant(); ... members ...; cl.ObjetSuivant(); ...      {...},{...
//   cl.FermeTableauObjets(); cl.Termine(sTexte);                    }]}
// The first key opens the outermost object. The text is plain ASCII, but for what AjouteTexteBrut brings.
class CRedacteurJSON
{
public:
    // A writer with a link writes into the text of that one, which must outlive it.
    explicit CRedacteurJSON(CRedacteurJSON* pclLien = nullptr) : m_pclLien(pclLien) {}

    void AjouteSeparateur(); // a comma, unless something has just been opened
    void AjouteCle(const char16_t* pszNom);
    void AjouteCleTableau(const char16_t* pszNom);
    void OuvreObjet() { Ajoute("{"); }
    void FermeObjet() { Ajoute("}"); }
    void FermeTableau() { Ajoute("]"); }
    void ObjetSuivant() { Ajoute(bApresOuverture() ? "{" : "},{"); }
    void FermeTableauObjets() { Ajoute(bApresOuvertureTableau() ? "]" : "}]"); }

    void AjouteChaine(const char16_t* pszTexte);
    void AjouteBooleen(bool bValeur) { Ajoute(bValeur ? "true" : "false"); }
    void AjouteEntier(LONGLONG nValeur);
    void AjouteEntierNonSigne(ULONGLONG nValeur);
    void AjouteTexteBrut(const CXYStringA& sTexte); // a fragment that is JSON already

    // Closes the outermost object, once, and gives the text of this writer itself.
    void Termine(CXYStringA& sTexte);

    bool bVide() const { return m_sTexte.bEstVide(); } // nothing written yet
    bool bApresOuverture() const { return bApres("[{"); }
    bool bApresOuvertureTableau() const { return bApres("["); }

private:
    CXYStringA& sRacine() { return pGetRacine()->m_sTexte; }
    CRedacteurJSON* pGetRacine();
    void Ajoute(std::string_view sTexte) { sRacine().nAjoute(sTexte.data(), static_cast<int>(sTexte.size())); }
    bool bApres(std::string_view sOuvertures) const;

    CXYStringA m_sTexte;
    CRedacteurJSON* m_pclLien;
    bool m_bTermine = false;
};

// Appends the text in double quotes, escaped.
void EcritChaineJSON(CXYStringA& sJSON, const char16_t* pszTexte);
