#pragma once

#include <algorithm>
#include <functional>
#include <memory>
#include <vector>

#include "engine/callback.h"
#include "engine/error.h"

namespace quintara::core {

// Says of an item yes or no. A filter is also a function for the standard library:
//
//     entries | std::views::filter(std::cref(filter))
template<class T> class IFilter {
public:
    virtual ~IFilter() = default;
    virtual bool Accepts(engine::Passed<T> data) const = 0;
    bool operator()(engine::Passed<T> data) const { return Accepts(data); }
};

// Accepts what all its filters accept, and without any filter everything. It asks them in order, and none once the
// answer is known.
template<class T> class CompositeFilter : public IFilter<T> {
public:
    explicit CompositeFilter(std::vector<std::shared_ptr<const IFilter<T>>> filters = {})
        : filters(std::move(filters)) {}

    void Add(std::shared_ptr<const IFilter<T>> filter) { filters.push_back(std::move(filter)); }
    bool Accepts(engine::Passed<T> data) const override {
        return std::ranges::all_of(filters, [&](const auto& filter) { return filter->Accepts(data); });
    }

    std::vector<std::shared_ptr<const IFilter<T>>> filters;
};

// Accepts what one of its filters accepts, and without any filter nothing.
template<class T> class OrFilter : public CompositeFilter<T> {
public:
    using CompositeFilter<T>::CompositeFilter;
    bool Accepts(engine::Passed<T> data) const override {
        return std::ranges::any_of(this->filters, [&](const auto& filter) { return filter->Accepts(data); });
    }
};

// Also makes a filter of a base class one of a derived class: DelegatedFilter<Hero*>(std::cref(playerFilter)).
template<class T> class DelegatedFilter : public IFilter<T> {
public:
    explicit DelegatedFilter(std::function<bool(engine::Passed<T>)> functor) : functor(std::move(functor)) {}
    bool Accepts(engine::Passed<T> data) const override { return functor(data); }

private:
    std::function<bool(engine::Passed<T>)> functor;
};

template<class T> class ExcludeFilter : public IFilter<T> {
public:
    explicit ExcludeFilter(T excludedItem) : excludedItem(std::move(excludedItem)) {}
    bool Accepts(engine::Passed<T> data) const override { return !(data == excludedItem); }

private:
    T excludedItem;
};

template<class T> class InvertedFilter : public IFilter<T> {
public:
    explicit InvertedFilter(std::shared_ptr<const IFilter<T>> source) : source(std::move(source)) {
        if (!this->source) throw engine::MissingArgumentError("source");
    }
    bool Accepts(engine::Passed<T> data) const override { return !source->Accepts(data); }

private:
    std::shared_ptr<const IFilter<T>> source;
};

template<class T> class NullFilter : public IFilter<T> {
public:
    bool Accepts(engine::Passed<T>) const override { return true; }
};

// Accepts everything or nothing.
template<class T> class ToggleFilter : public IFilter<T> {
public:
    explicit ToggleFilter(bool isOpen) : isOpen(isOpen) {}
    bool Accepts(engine::Passed<T>) const override { return isOpen; }

    bool isOpen;
};

// Adds to a list only what the filter accepts. What is in the list already stays.
//
//     playerModel.GetPlayers(std::back_inserter(filteredTargets));
template<class T> class FilteredCollection {
public:
    using value_type = T;

    explicit FilteredCollection(std::vector<T>& source, std::shared_ptr<const IFilter<T>> filter = nullptr)
        : source(source) {
        SetFilter(std::move(filter));
    }

    void SetFilter(std::shared_ptr<const IFilter<T>> newFilter) {  // null accepts everything
        filter = newFilter ? std::move(newFilter) : std::make_shared<NullFilter<T>>();
    }
    const IFilter<T>& Filter() const { return *filter; }

    void Add(const T& item) {
        if (filter->Accepts(item)) source.push_back(item);
    }
    void push_back(const T& item) { Add(item); }

private:
    std::vector<T>& source;
    std::shared_ptr<const IFilter<T>> filter;
};

}
