#pragma once

#include <vector>

#include "core/pools/object_pool.h"

namespace quintara::core {

// Lends out lists for temporary use, so that per-frame and per-tick code does not allocate. For the length of a scope
// a PooledList is simpler.
template<class T> class ListPool {
public:
    static std::vector<T> Get(std::size_t capacity = 0) {
        auto list = engine::World::HasCurrent() ? GlobalPool<std::vector<T>>::Get() : std::vector<T>();
        list.reserve(capacity);
        return list;
    }
    static std::vector<T> GetCopy(const std::vector<T>& source) {
        auto list = Get(source.size());
        list.assign(source.begin(), source.end());
        return list;
    }
    static void Pool(std::vector<T>&& list) {
        list.clear();
        if (list.capacity() > 0 && engine::World::HasCurrent()) GlobalPool<std::vector<T>>::Pool(std::move(list));
    }
};

// An empty list, or a copy of one, that goes back to its pool at the end of the scope.
//
//     PooledList<GridEntry*> entries;
//     selector.GetEntries(grid, entries);
template<class T> class PooledList : public std::vector<T> {
public:
    explicit PooledList(std::size_t capacity = 0) : std::vector<T>(ListPool<T>::Get(capacity)) {}
    explicit PooledList(const std::vector<T>& source) : std::vector<T>(ListPool<T>::GetCopy(source)) {}
    PooledList(const PooledList&) = delete;
    PooledList& operator=(const PooledList&) = delete;
    ~PooledList() { ListPool<T>::Pool(std::move(*this)); }
};

}
