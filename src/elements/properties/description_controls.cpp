/*
 * Carries out the operations on a description window's controls through calls to the dialog that
 * is running, finding each control by its name at every call. Reads and writes of properties go
 * through bReussi, so that a failure doesn't block what follows. Texts in several languages take
 * one of two paths: input controls of the host exchange them with the list directly, while tables
 * go through a temporary CTableMulti built from that list.
 */
#include "elements/properties/description_controls.h"

#include "dialogs/fields/bubble_tags.h"
#include "dialogs/fields/host_inputs.h"
#include "dialogs/fields/multilingual_table.h"
#include "dialogs/runtime/named_control_access.h"

namespace {
// A table over the languages of the list, with their texts.
std::unique_ptr<CTableMulti> pclTableDe(const CTStringPL& clTextes, IControlesDescription::eTEXTES eGenre)
{
    const bool bLignes = eGenre == IControlesDescription::TEXTES_TABLE;
    auto pcl = std::make_unique<CTableMulti>(nullptr, IMAGES_DRAPEAUX,
                                             bLignes ? CTableMulti::LIGNE_LANGUE : CTableMulti::COLONNE_LANGUE);
    pcl->DepuisListe(clTextes);
    return pcl;
}

// After a call that failed, the executor takes no other until it is told to go on.
bool bReussi(int nCode)
{
    if (nCode != KSE_SUCCES) nAppelHoteReprise();
    return nCode == KSE_SUCCES;
}

class CControlesDialogue : public IControlesDescription
{
public:
    // Without a loaded executor there is no dialog to ask, so that is tested first.
    bool bExiste(const char16_t* psz) override { return bExecuteurCharge() && bChampExiste(psz); }
    bool bLitPropriete(const char16_t* psz, int nPropriete, CAny& clValeur) override
    {
        return bReussi(nAppelHoteLitPropElemAny(psz, nPropriete, clValeur));
    }
    void EcritPropriete(const char16_t* psz, int nPropriete, const CAny& clValeur) override
    {
        // The result is dropped; bReussi is there to let the executor go on after a failed write.
        bReussi(EcritPropChamp(psz, nPropriete, clValeur));
    }
    int nLitOption(const char16_t* psz, int nOption) override { return nLitValeurChampInd(psz, nOption); }
    void EcritOption(const char16_t* psz, int nOption, int nPropriete, int nValeur) override
    {
        bReussi(EcritPropChampInd(psz, nOption, nPropriete, nValeur));
    }

    int nGetNbLignes(const char16_t* psz) override { return nLitPropEntierChamp(psz, PROP_NOMBRE); }
    CXYString sGetLigne(const char16_t* psz, int nLigne) override
    {
        return sLitPropChaineChampInd(psz, nLigne, PROP_VALEUR);
    }
    int nChercheLigne(const char16_t* psz, const CXYString& sTexte) override
    {
        return nListeCherche(psz, sTexte.sGetChaine());
    }
    void AjouteLigne(const char16_t* psz, const CXYString& sTexte) override { nListeAjoute(psz, sTexte); }
    void VideLignes(const char16_t* psz) override { nListeVide(psz); }
    int nGetSelection(const char16_t* psz) override
    {
        int nLigne;
        // Only the row is wanted, not its text.
        sListeSelectionEtIndice(psz, nLigne);
        return nLigne;
    }
    void Selectionne(const char16_t* psz, int nLigne) override
    {
        // Rows count from 1, so 0 deselects just as -1 does.
        bReussi(nLigne > 0 ? nListeSelectionne(psz, nLigne) : nListeDeselectionne(psz));
    }

    void FixeSectionAide(const char16_t* psz, const char16_t* pszSection, const CXYString& sTitre,
                         const CXYString& sTexte) override
    {
        // The runtime call takes the text before the title, the reverse of this method.
        MetAJourTexteElementRuntime(psz, pszSection, sTexte, sTitre);
    }

    // This host has no controls of its own for texts.
    bool bLitTextes(const char16_t* psz, eTEXTES eGenre, CTStringPL& clTextes) override
    {
        // False when no such control was found; otherwise the texts are fetched and the comma
        // gives true.
        const auto bLit = [&](const auto& pcl) { return pcl && (pcl->GetTextes(clTextes), true); };
        // The list brings the languages, so an empty one leaves nothing to fill.
        if (clTextes.nGetNb() == 0) return false;
        if (eGenre == TEXTES_SAISIEHOTE) return bLit(pChercheSaisieMultilangue(psz));
        if (eGenre == TEXTES_LISTEHOTE) return bLit(pChercheSaisieImage(psz));
        // A table without rows has nothing to read, and the list stays as it was.
        if (nTableNombre(psz) == 0) return false;
        const auto pclTable = pclTableDe(clTextes, eGenre);
        // The table got its languages from the list. Now it takes the texts on display, and only
        // then goes back into the list.
        pclTable->LitTable(psz);
        pclTable->VersListe(clTextes);
        return true;
    }
    void EcritTextes(const char16_t* psz, eTEXTES eGenre, const CTStringPL& clTextes) override
    {
        const auto Ecrit = [&](const auto& pcl) {
            // A control that isn't found is passed over without a word.
            if (pcl) pcl->FixeTextes(clTextes);
        };
        if (eGenre == TEXTES_SAISIEHOTE) return Ecrit(pChercheSaisieMultilangue(psz));
        if (eGenre == TEXTES_LISTEHOTE) return Ecrit(pChercheSaisieImage(psz));
        // The temporary table lives only for this statement, long enough to fill the control.
        pclTableDe(clTextes, eGenre)->AfficheTable(psz);
    }
};
} // namespace

IControlesDescription& clGetControlesDialogue()
{
    // One object serves all dialogs, as it has no fields and keeps nothing between calls.
    static CControlesDialogue s_cl;
    return s_cl;
}
