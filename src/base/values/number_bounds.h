#pragma once
// Which numbers a field takes that people type them into. Data tables give them in their columns "mini" and "maxi".

#include <functional>
#include <optional>
#include <string>
#include <string_view>

struct stBORNESNOMBRE
{
    std::optional<double> dMini, dMaxi;
    bool bEntier = false;
    char16_t cSeparateur = 0; // of several ones

    bool bPrend(double d) const;
    std::u16string sRefus(double d = 0) const; // what people read who typed that, or any other
};

// "2 000" as "2000": people write thousands apart.
std::u16string sSansEspaces(std::u16string sNombre);

enum class eBORNE
{
    Mini,
    Maxi
};
// The bound that the table of properties gives for a type of control: a number, the name of the property that holds it,
// or several of them, parted by commas; empty without. PARTIES is the number of panes or options.
std::string sBornePropriete(int nId, eBORNE eBorne, int nType);
// The strictest of them.
std::optional<double> dBorneStricte(std::u16string_view sBornes, eBORNE eBorne,
                                    const std::function<std::optional<double>(const std::u16string&)>& fNommee);
