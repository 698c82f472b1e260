#pragma once

// An image input that can open its choice by itself, as its own button does.
class IChoixImageSaisie
{
public:
    virtual void Parcourt() = 0;

protected:
    virtual ~IChoixImageSaisie() = default;
};
