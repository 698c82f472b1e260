#pragma once

// Tells the language runtime where a module spends its time.
class IServiceTrace
{
public:
    virtual ~IServiceTrace() = default;

    virtual void Enregistre(int nModule) = 0;
    virtual void Desenregistre(int nModule) = 0;
    virtual void DebutPortee(int nModule, const char* pszFichier, int nLigne, const char* pszFonction,
                             const char16_t* pszTexte) = 0;
    virtual void FinPortee(int nModule) = 0;
};
