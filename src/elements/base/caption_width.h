#pragma once
// The caption beside a control, and the room that it takes.

class CEChamp;

// The room follows the caption in the language that has the longest one. Only captions beside an inner frame have some.
void AjusteAuLibelle(CEChamp& clChamp, bool bForce);
