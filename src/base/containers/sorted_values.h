#pragma once

#include <algorithm>
#include <utility>
#include <vector>

// A few values by number, in the order of the numbers. It takes half the memory of a std::map, and is used like one,
// but for this: each change may move the values, so nobody may keep a reference or an iterator beyond it.
template <class T>
class CValeursTriees
{
public:
    using value_type = std::pair<int, T>;
    using iterator = typename std::vector<value_type>::iterator;
    using const_iterator = typename std::vector<value_type>::const_iterator;

    CValeursTriees() = default;
    // The values may come in any order. Those with the same number all stay, for the caller to find.
    explicit CValeursTriees(std::vector<value_type> tab) : m_tab(std::move(tab))
    {
        std::ranges::stable_sort(m_tab, {}, &value_type::first);
    }

    iterator begin() { return m_tab.begin(); }
    iterator end() { return m_tab.end(); }
    const_iterator begin() const { return m_tab.begin(); }
    const_iterator end() const { return m_tab.end(); }
    auto rbegin() const { return m_tab.rbegin(); }
    auto rend() const { return m_tab.rend(); }
    bool empty() const { return m_tab.empty(); }
    std::size_t size() const { return m_tab.size(); }

    const_iterator lower_bound(int n) const { return std::ranges::lower_bound(m_tab, n, {}, &value_type::first); }
    iterator find(int n)
    {
        const iterator it = std::ranges::lower_bound(m_tab, n, {}, &value_type::first);
        return it != end() && it->first == n ? it : end();
    }
    const_iterator find(int n) const
    {
        const const_iterator it = lower_bound(n);
        return it != end() && it->first == n ? it : end();
    }
    bool contains(int n) const { return find(n) != end(); }

    // False, and nothing changes, when the number is there already.
    bool emplace(int n, T&& clValeur)
    {
        const auto nPlace = lower_bound(n) - m_tab.cbegin();
        if (nPlace < std::ssize(m_tab) && m_tab[static_cast<std::size_t>(nPlace)].first == n) return false;
        if (m_tab.size() == m_tab.capacity()) m_tab.reserve(m_tab.size() * 5 / 4 + 1); // most never grow again
        m_tab.emplace(m_tab.begin() + nPlace, n, std::move(clValeur));
        return true;
    }
    void FixeValeur(int n, T clValeur)
    {
        const iterator it = find(n);
        if (it != end())
            it->second = std::move(clValeur);
        else
            emplace(n, std::move(clValeur));
    }
    void erase(const_iterator it) { m_tab.erase(it); }
    void erase(int n)
    {
        if (const const_iterator it = std::as_const(*this).find(n); it != end()) m_tab.erase(it);
    }
    template <class F>
    void RetireSi(F&& fRetire)
    {
        std::erase_if(m_tab, fRetire);
    }

private:
    std::vector<value_type> m_tab;
};
