#pragma once
// Templates as elements of the project, which windows read and never change.

#include "base/buffers/growable_buffer.h"
#include "base/containers/reference_counting.h"
#include "base/text/shared_text.h"

#include <vector>

class CEBase;
class CKXBuffer;
class CObjetFenetre;
class CTemplateBase;
class CXError;
class IProjetHote;

// By name or by path, and loaded; one that is being edited is as it is now. Null, and the error says why.
CTReference<CObjetFenetre> pOuvreModele(const CXYString& sModele, int nType, CXError& clErreur);
CTReference<CObjetFenetre> pOuvreModele(const CTemplateBase& clTemplate, CXError& clErreur);

// An update works on a copy: the template may be open in an editor of its own. Null, and the error says why.
CTReference<CObjetFenetre> pCopieTravailModele(CObjetFenetre& clSource, CXError& clErreur);

// The stamp of its file, which changes with each save; 0 when it can't be read.
DWORD nVersionFichierModele(const CXYString& sModele, int nType);

// The templates that an element of the project follows, and the stamps that it has applied. Its file tells them by
// itself: only one that was written before they were kept there is loaded for it.
struct stMODELESUIVI
{
    CXYString sModele;
    DWORD dwVersion = 0;
};
std::vector<stMODELESUIVI> tabGetModelesSuivis(const CXYString& sElement, int nType);
void EcritModelesSuivis(const CObjetFenetre& clObjet, CKXBuffer& clBuffer); // behind what the file depends on

// By which windows know an element of a template, whatever its name and its place become.
std::uint64_t qwIdentifiantModele(const CEBase& clElement);
// The template had dropped what the window had overridden, so that it stayed, and has it again.
bool bRevient(const CEBase& clElement, const CEBase& clModele);
CEBase* pChercheElementModele(CObjetFenetre& clModele, std::uint64_t qwIdentifiant); // null when it has none such
// What a member, or what carries the template, stands for there. May be null.
CEBase* pGetOriginal(const CEBase& clElement, CObjetFenetre& clModele);

// Whether the element would come to hold itself by taking that template.
bool bCycleModele(const CXYString& sElement, const CXYString& sModele, int nType);
bool bAccepteModele(CObjetFenetre& clObjet, const CXYString& sModele); // false for such a one: the user has been told

std::vector<CXYString> tabGetModelesProjet(int nType); // names of the models, in order
bool bModeleEnEdition(const CXYString& sModele, int nType);

// What an element has no code of its own for is the code of the template's element, as it is now; then so is the rest.
void SuitCodeModele(const CEBase& clElement, const CEBase& clOriginal);
void RendCodeModele(const CEBase& clElement, const CEBase& clOriginal);
void QuitteCodeModele(const CEBase& clElement); // all that it shows becomes its own

// The code of one element, without that of its children. It can be given to an element of any window.
class CCodeElement
{
public:
    CCodeElement() = default;
    explicit CCodeElement(const CEBase& clElement);
    void DonneA(const CEBase& clElement) const; // in place of what it has
    bool bEstVide() const { return m_clCode.bEstVide(); }

private:
    bool m_bPris = false; // of an element, which may have had none
    CSimpleBuffer m_clCode;
};
