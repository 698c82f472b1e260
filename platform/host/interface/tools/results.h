#pragma once
// The host's list of results: what a compilation, an audit, a search or a long change found.

#include <functional>
#include <string>
#include <vector>

enum class enRESULTAT
{
    Information,
    Avertissement,
    Erreur,
    Titre, // the rows below it, deeper, are its own
};

struct stRESULTAT
{
    enRESULTAT eGenre = enRESULTAT::Information;
    std::u16string sTexte{};
    std::u16string sElement{}; // where: shown in the second column
    int nProfondeur = 0;
    std::function<void()> pfnOuvre{}; // none: nothing to go to

    struct stACTION
    {
        std::u16string sTexte;
        std::function<void()> pfn;
    };
    std::vector<stACTION> tabActions{};
};

// The application object offers it beside IApplicationHote.
class IResultatsHote
{
public:
    // In place of the former list; the user sees it at once.
    virtual void MontreResultats(const std::u16string& sTitre, std::vector<stRESULTAT> tabResultats) = 0;

protected:
    virtual ~IResultatsHote() = default;
};
