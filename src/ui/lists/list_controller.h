#pragma once

#include <functional>
#include <limits>
#include <memory>
#include <string>
#include <vector>

#include "engine/disposable.h"
#include "toolbox/layout/component_pool.h"
#include "ui/lists/list_cell_renderer.h"
#include "ui/lists/list_model.h"

namespace quintara::ui {

// Makes the renderers of a list and takes them back.
template<class T> class IListCellFactory {
public:
    using Renderer = ListCellRenderer<T>;

    virtual ~IListCellFactory() = default;
    virtual Renderer& CreateRenderer(T data) = 0;
    virtual void ReleaseRenderer(Renderer& renderer) = 0;

    // Callbacks for renderers of class U: after one has got its data, and when it is released. There is only one of
    // each; an empty one removes it.
    template<class U = Renderer> void SetRendererCreatedCallback(std::type_identity_t<engine::Callback<U&>> callback) {
        rendererCreated = Convert<U>(std::move(callback));
    }
    template<class U = Renderer> void SetRendererReleasedCallback(std::type_identity_t<engine::Callback<U&>> callback) {
        rendererReleased = Convert<U>(std::move(callback));
    }

protected:
    engine::Callback<Renderer&> rendererCreated, rendererReleased;

private:
    template<class U> static engine::Callback<Renderer&> Convert(engine::Callback<U&> callback) {
        return [callback = std::move(callback)](Renderer& renderer) {
            if (auto* const typed = dynamic_cast<U*>(&renderer)) callback(*typed);
        };
    }
};

// Makes copies of one template. All of them are placed below the container, even unused ones.
template<class T> class TemplateListCellFactory : public IListCellFactory<T> {
public:
    using Renderer = ListCellRenderer<T>;

    TemplateListCellFactory(engine::Ref<Renderer> original, engine::SceneObject& listContainer, int poolCapacity)
        : rendererPool(std::move(original), poolCapacity) {
        rendererPool.parent = &listContainer;
    }

    Renderer& CreateRenderer(T data) override {
        Renderer& renderer = *rendererPool.Get();
        renderer.SetCellData(std::move(data));
        this->rendererCreated(renderer);
        return renderer;
    }
    void ReleaseRenderer(Renderer& renderer) override {
        renderer.OnReleased();
        this->rendererReleased(renderer);
        rendererPool.Pool(&renderer);
    }

private:
    toolbox::ComponentPool<Renderer> rendererPool;
};

// Keeps one renderer for each element of a model, in the same order. It does not react when the model is sorted.
template<class T> class ListController : public virtual engine::Living, public engine::IDisposable {
public:
    using Renderer = ListCellRenderer<T>;
    using Model = IListModel<T>;

    explicit ListController(std::shared_ptr<IListCellFactory<T>> factory, Model* model = nullptr) {
        SetCellFactory(std::move(factory));
        SetListModel(model);
    }

    // Existing renderers stay, and are later released to the new factory.
    void SetCellFactory(std::shared_ptr<IListCellFactory<T>> factory) {
        if (!factory) throw engine::MissingArgumentError("cellFactory");
        cellFactory = std::move(factory);
    }

    Model* ListModel() const { return listModel.Get(); }
    void SetListModel(Model* model) {
        if (model && listModel == model) return;
        Dispose();
        listModel = model;
        if (!model) return;
        model->ModelModifiedEvent.Add(engine::Bind<&ListController::OnListModelModified>(this));
        for (int i = 0; i < model->ElementCount(); ++i) Insert(i);
    }

    const std::vector<engine::Ref<Renderer>>& Renderers() const { return renderers; }
    Renderer* GetRenderer(int elementIndex) const {
        return IsRenderer(elementIndex) ? renderers[static_cast<std::size_t>(elementIndex)].Get() : nullptr;
    }
    Renderer* GetRenderer(const std::function<bool(const T&)>& selector) const {
        const auto found =
            std::ranges::find_if(renderers, [&](const auto& each) { return selector(each->CellData()); });
        return found == renderers.end() ? nullptr : found->Get();
    }

    // Releases all renderers. They only come back with another model.
    void Dispose() override {
        if (listModel) {
            listModel->ModelModifiedEvent.Remove(engine::Bind<&ListController::OnListModelModified>(this));
        }
        for (const auto& renderer : std::exchange(renderers, {})) Release(renderer);
    }

private:
    bool IsRenderer(int index) const { return index >= 0 && index < static_cast<int>(renderers.size()); }

    void OnListModelModified(ListModelEvent event) {
        const int index = event.elementIndex;
        const bool isNew = event.type == EListModelEvents::ElementAdded;
        if (!IsRenderer(index) && !(isNew && index == static_cast<int>(renderers.size()))) {
            throw engine::OutOfRangeError("A list has no element " + std::to_string(index));
        }
        if (isNew) return Insert(index);
        const auto renderer = renderers[static_cast<std::size_t>(index)];
        if (event.type == EListModelEvents::ElementModified) return renderer->OnDataUpdated();
        renderers.erase(renderers.begin() + index);
        Release(renderer);
    }

    void Insert(int index) {
        Renderer& renderer = cellFactory->CreateRenderer(listModel->GetElement(index));
        renderers.insert(renderers.begin() + index, &renderer);
        renderer.Object().SetSiblingIndex(index);
    }
    // Moves unused renderers to the end, so that the others keep their order on the screen.
    void Release(const engine::Ref<Renderer>& renderer) {
        if (!renderer || renderer->IsLeaving()) return;
        renderer->Object().SetSiblingIndex(std::numeric_limits<int>::max());
        cellFactory->ReleaseRenderer(*renderer);
    }

    engine::Ref<Model> listModel;
    std::shared_ptr<IListCellFactory<T>> cellFactory;
    std::vector<engine::Ref<Renderer>> renderers;
};

}
