#pragma once

class CXError;
class CXYBuffer;

// The running language program, as dialogs ask it.
class IMoteurLangage
{
public:
    virtual ~IMoteurLangage() = default;

    // Whether the event that is being handled comes from a popup that a control opened ("MonChampPopup").
    virtual bool bEvenementDePopup() = 0;
};

// Files that come with the runtime.
class IBibliothequeDonnees
{
public:
    virtual ~IBibliothequeDonnees() = default;

    virtual int nLitFichier(const char16_t* pszNom, CXYBuffer& clContenu) = 0; // 0 when read
    virtual int nLitElement(int nNumero, CXYBuffer& clContenu) = 0;            // likewise, for what has a number
};

class IBibliothequesLangage
{
public:
    virtual ~IBibliothequesLangage() = default;

    // (1, 0, 22, 1, "VMData", 355, error): the library, which stays the store's; null and the error set when there
    // is none of that name.
    virtual IBibliothequeDonnees* pOuvre(int nUn, int nZero, int nGenre, int nVersion, const char16_t* pszNom,
                                         int nModuleErreur, CXError* pclErreur) = 0;
};
