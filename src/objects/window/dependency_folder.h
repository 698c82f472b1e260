#pragma once
// Paths of the files that elements name, when the folder that they are based on changes.

#include "base/text/shared_text.h"
#include "platform/windows/types.h"

#include <span>
#include <vector>

class CEBase;
class CEBaseCommun;

class IModifyRep
{
public:
    virtual void ModifieChemin(CXYString& sChemin) = 0;

protected:
    virtual ~IModifyRep() = default;
};

// A path keeps its place beside the folder. It stays as it is when it shares only the drive with the old folder, or
// would get too long. With "." as the new folder it becomes a relative one.
void AjouteSousChemin(CXYString& sChemin, const CXYString& sAncien, const CXYString& sNouveau);

// For a window that goes elsewhere alone: a relative path leads to the same file from there. False when it stays as it
// is, because it is absolute, names no file, or there is no way to it.
bool bGardeFichier(CXYString& sChemin, const CXYString& sAncien, const CXYString& sNouveau);

// Files that the element names from the folder of the other one's window are named in full.
void CompleteCheminsDependances(CEBase& clElement, const CEBase& clDe);

// The path becomes that of the copy. Never over another file: the copy gets a number then. False, and the path as it
// was, when it names no file or the copy fails.
bool bCopieDansRepertoire(CXYString& sChemin, CXYString sRepertoire);

// The files that elements name come into the folder, and the elements name the copies. The user is asked once when
// other files of those names lie there. Only those from the origin, unless it is empty. False when one can't be copied.
bool bCopieDependances(std::span<CEBase* const> tabElements, const CXYString& sRepertoire,
                       const CXYString& sOrigine = {});
// The user's answer for such files (eFICHIERSEXISTANTS); a host that can't ask keeps both.
constexpr UINT TEXTE_DEPENDANCES = 13270;
int NotifieDependances(const std::vector<CXYString>& tabFichiers, const CXYString& sRepertoire,
                       UINT nIdMessage = TEXTE_DEPENDANCES);

bool bMemeContenu(const char16_t* pszA, const char16_t* pszB); // false when a file can't be read

// The folders are lent.
class CModifRep_ChangeRepertoireDependance : public IModifyRep
{
public:
    CModifRep_ChangeRepertoireDependance(const CXYString& sAncien, const CXYString& sNouveau)
        : m_sAncien(sAncien), m_sNouveau(sNouveau)
    {
    }
    void ModifieChemin(CXYString& sChemin) override { AjouteSousChemin(sChemin, m_sAncien, m_sNouveau); }

protected:
    const CXYString& m_sAncien;
    const CXYString& m_sNouveau;
};

class CModifRep_GardeFichiers final : public CModifRep_ChangeRepertoireDependance
{
public:
    using CModifRep_ChangeRepertoireDependance::CModifRep_ChangeRepertoireDependance;
    void ModifieChemin(CXYString& sChemin) override { bGardeFichier(sChemin, m_sAncien, m_sNouveau); }
};

// Also takes paths that begin with "<REPGABARIT>", which stands for the folder of the templates.
class CModifRep_ChangeRepertoireDependanceGabarit : public CModifRep_ChangeRepertoireDependance
{
public:
    using CModifRep_ChangeRepertoireDependance::CModifRep_ChangeRepertoireDependance;
    void ModifieChemin(CXYString& sChemin) override;

private:
    CXYString m_sRepertoireGabarits; // once it was needed
};

// For the text form: paths of the project become relative to the folder, those of templates begin with their mark.
class CModifRep_PourSerialisationTexte : public IModifyRep
{
public:
    explicit CModifRep_PourSerialisationTexte(const CXYString& sRepertoire);

    void ModifieChemin(CXYString& sChemin) override;

private:
    CXYString m_sRepertoire, m_sGabarits, m_sProjet;
};

void ChangeDependancesElement(CEBaseCommun& clElement, IModifyRep& clModif); // in all languages
void ChangeRepertoireDependancesElement(CEBaseCommun& clElement, const CXYString& sNouveau, const CXYString& sAncien);
