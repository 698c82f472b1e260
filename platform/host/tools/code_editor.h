#pragma once

class IObjetHote;

// IEditeurCodeHote: the code of one part of an open element, all its events in one text. Each event that the user
// changed is a step of the history.
IObjetHote& clGetServiceEditeurCode();
