#pragma once
// What the dialogs and commands that work on styles share.

#include "autres/commun_editeur/undo/single_step.h"
#include "templates/model/style_sheet_file.h"

class CDocFenetre;

// ---- Sheets

CTReference<CGabaritFile> pGetFeuilleStyleProjet();         // a project that has none gets one; null without a project
bool bFeuilleEnLectureSeule(const CGabaritFile& clFeuille); // also for a sheet that is shipped, or damaged
// Tells the user why not. A sheet under source control is checked out, and read again if that changed it. Who replaces
// one of its styles has to have seen it: not if somebody else has handed in another version since.
bool bPeutModifierFeuille(CGabaritFile& clFeuille, bool bRemplaceStyle = false);
// A failure is shown, and the sheet is then as its file has it: styles that were only in memory are gone.
bool bSauveFichierStyle(CGabaritFile& clFeuille);
void RelitFeuilleOuverte(const CGabaritFile& clFeuille); // by the document that shows it, if its file has changed
bool bAjouteFeuilleAuKVR(const CGabaritFile& clFeuille); // to source control, where the project has that

// ---- Names

CXYString sGetNomAffichageFeuille(const CGabaritFile& clFeuille);              // "<Projet>", "Bleu-KX"
CXYString RendNomUnique(const CGabaritFile& clFeuille, const CXYString& sNom); // an identifier that no style has
CXYString sSansNumeroFinal(const CXYString& sNom);

// ---- Styles

// The picture of a button tells what that one does: a style made of it has none, or keeps that of the style before.
void PrendImageStyle(CEBase& clElement, const CEBase* pclStyle = nullptr);
// What a preview shows of the control, with its pictures, wherever it names them from.
CGabaritChamp clGetAspectMontre(const CEChamp& clChamp);
// The sheet gets a style with these looks, and the files that they name, and is saved. Null when that fails.
const CGabaritChamp* pAjouteStyle(CGabaritFile& clFeuille, const CGabaritChamp& clLooks, const CGabaritFile* pclSource,
                                  const CXYString& sNom);
const CGabaritChamp* pAjouteStyle(CGabaritFile& clFeuille, const CEChamp& clChamp, const CXYString& sNom);
// A style of the sheet takes the looks of the control, and the sheet is saved.
bool bRemplaceStyle(CGabaritFile& clFeuille, CGabaritChamp& clStyle, const CEChamp& clChamp);

// Asks for a name and adds the control's looks to the project's sheet; the control may follow the new style.
bool bCreeStyleDepuisChamp(CDocFenetre& clDoc, CEChamp& clChamp, bool bApplique);
bool bConfirmeMajStyle();

// A style has taken other looks. Undoing that gives it back the former, unless it got others meanwhile.
class CFoncMajStyle final : public CFoncUtil
{
public:
    CFoncMajStyle(CGabaritFile& clFeuille, const CGabaritChamp& clAvant, const CGabaritChamp& clApres);
    static CXYString sTexte(const CGabaritChamp& clStyle);

    bool bExecute(CDocument*, CView*) override { return true; }
    bool bAnnule(CDocument* pclDoc, CView*) override { return bRemplace(pclDoc, m_clApres, m_clAvant); }
    bool bRefait(CDocument* pclDoc, CView*) override { return bRemplace(pclDoc, m_clAvant, m_clApres); }
    void sGetDescription(CXYString& sDescription) override { sDescription = sTexte(m_clAvant); }

private:
    bool bRemplace(CDocument* pclDoc, const CGabaritChamp& clAncien, const CGabaritChamp& clNouveau) const;

    const CTReference<CGabaritFile> m_clFeuille;
    const CGabaritChamp m_clAvant, m_clApres;
};

// The controls of all open windows, but of that one, take the styles again that changed; each window can undo that.
void ReactualiseStylesOuverts(int nMode = 0, const CDocFenetre* pclSauf = nullptr); // as the look refresher knows it
// Runs a change, if there is one. Styles that were updated on the way are shown, too, and undone with it.
void ExecuteAvecMajs(CDocFenetre& clDoc, CListeFoncs tabMajs, std::unique_ptr<CFoncUtil> pclChangement = nullptr);
// Lists the controls of the project's windows that follow the style.
void MontreUtilisationsStyle(CDocFenetre& clDoc, std::uint64_t qwFeuille, DWORD dwStyle);
