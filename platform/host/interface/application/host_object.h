#pragma once

// Base of everything that the host hands out by number. Who asks for a number says which interface it expects.
class IObjetHote
{
public:
    virtual ~IObjetHote() = default;
};
