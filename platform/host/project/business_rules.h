#pragma once
// The rules of a project, in the table "regles.tsv" of its folder: control and text.

#include "platform/host/interface/application/host_object.h"
#include "platform/host/interface/project/business_rules.h"
#include "platform/host/interface/tools/element_references.h"

constexpr UINT ID_HOTE_REGLES = 0xE263; // of the menu "Projet"

class CComposantes;
class CEnvironnementHote;
struct stPORTEE;

class CReglesMetierHote final : public IObjetHote, public IReferencesElementHote, public IReglesMetierHote
{
public:
    explicit CReglesMetierHote(CEnvironnementHote& clEnvironnement);
    ~CReglesMetierHote() override;
    void Declare(CComposantes& clComposantes);

    int nGetVersion() override { return VERSION_AFFICHAGE; }
    void AfficheRegle(const CXYString& sChamp) override; // the user may change it there
    void RenommeChamps(const std::vector<std::pair<CXYString, CXYString>>& tabNoms) override;
    void EditeRegles(); // all of the project, a line each
    void Actualise();   // others have changed some rules

    CXYString sGetFenetreReferences(const STInfoExplorateur& stFenetre, const CXYString& sElement) override;
    void MontreReferences(const STInfoExplorateur& stFenetre, const CXYString& sElement) override;

private:
    class CModele;
    const CTReference<CModele> m_clModele;
};

// Of a window's controls: their names within it, and the texts.
std::vector<std::pair<std::u16string, std::u16string>> tabGetReglesFenetre(const std::u16string& sDossier,
                                                                           const std::u16string& sFenetre);

// Rules follow a window that gets another name.
void RenommeRegles(const std::u16string& sDossier, const std::u16string& sAncien, const std::u16string& sNouveau);
void PorteRegles(const stPORTEE& st); // to another project
