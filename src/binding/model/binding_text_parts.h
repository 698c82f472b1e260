#pragma once
// The text of a binding property, with the places where it names files, items and variables: a new name is written in
// place, and the rest stays as it was typed.

#include "binding/model/binding_paths.h"

#include <vector>

class CKXBuffer;

class CPropManipLiaisonFichierTexte
{
public:
    // What a part shows of its identifier.
    enum : int
    {
        GENRE_ENTIER = 1,
        GENRE_FICHIER = 2,
        GENRE_RUBRIQUE = 3
    };
    struct STPartPropTexte
    {
        std::u16string sIdentifiant;
        std::u16string sTexte; // as it was found
        int nDebut = -1;
        int nLongueur = -1;
        int nGenre = 0;

        bool operator==(const STPartPropTexte&) const = default;
    };

    const std::u16string& sGetTexte() const { return m_sTexte; }
    const std::vector<STPartPropTexte>& tabGetParties() const { return m_tabParties; }
    void SetTexte(std::u16string_view sTexte); // without parts
    // Parts come in the order of the text; what lies outside it is cut off.
    void AjoutePartie(std::u16string_view sIdentifiant, int nDebut, int nLongueur, int nGenre);

    // Renaming and searching are about the identifier and all below it. Case and indexes don't count.
    bool bRenomme(std::u16string_view sAncien, std::u16string_view sNouveau); // whether anything changed
    bool bUtiliseIdentifiant(std::u16string_view sIdentifiant) const;

    bool bEcrit(CKXBuffer& clBuffer) const;
    bool bLit(CKXBuffer& clBuffer); // false, and nothing changed, for what can't be read

private:
    struct _STExtractIdentifiant // one component of a path that gets a new name
    {
        std::u16string sAncien, sNouveau;
        bool bEgal;
        eSEPARATEURLIAISON eSeparateur;
    };
    using CEtapes = std::vector<_STExtractIdentifiant>;

    static bool ListeEtapesRenommage(CEtapes& tabEtapes, std::u16string_view sAncien, std::u16string_view sNouveau);
    bool bRenommePartie(std::size_t nIndice, const CEtapes& tabEtapes, bool bAbsolu);
    void AppliquePartie(std::size_t nIndice);

    std::u16string m_sTexte;
    std::vector<STPartPropTexte> m_tabParties;
};
