#pragma once
// The looks of a control as one block of bytes, as copies, templates and changes of type pass them on. Behind those of
// a table stands what its runtime keeps beside them, if it keeps anything.

class CEChamp;
class CSimpleBuffer;
class IApparence;

// False, and nothing read, for a control without looks or bytes that it can't read. An empty block: those of the theme.
bool bEcritDonneesAvecPartiePerso(const CEChamp& clChamp, CSimpleBuffer& clDonnees);
bool bLitDonneesAvecPartiePerso(CEChamp& clChamp, const CSimpleBuffer& clDonnees);
bool bLitDonneesElement(CEChamp& clChamp, const CSimpleBuffer& clDonnees); // only the looks, of any control
bool bCopieDonneesElement(const CEChamp& clSource, CEChamp& clCible);

// The looks of another type name the same places, but some that this type hasn't: there they would stay unseen, and go
// along into every copy.
void RetireApparenceEtrangere(int nType, IApparence& clApparence, int nTypeSource);
