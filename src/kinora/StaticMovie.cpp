#include "kinora/StaticMovie.hpp"

#include "kinora/LibraryKinora.hpp"
#include "kinora/Tint.hpp"

void StaticMovie::onMake() {
    setName(_mold->id);
    for (const LayerMold& layer : _mold->layers)
        for (const KeyframeMold& k : layer.keyframes) {
            if (k.ref.empty()) continue;
            const Ref<DisplayObject> part = _library->createDisplayObject(k.ref);
            part->setPosition(k.x, k.y);
            part->setScaleX(k.scaleX), part->setScaleY(k.scaleY);
            part->setSkew(k.skewX, k.skewY);
            part->setPivot(k.pivotX, k.pivotY);
            part->setAlpha(k.alpha);
            if (auto* image = dynamic_cast<Image*>(part.get())) {
                tint(*image, k);
                addMesh(*image);
            } else if (auto* movie = dynamic_cast<StaticMovie*>(part.get())) {
                if (hasMultipler(k)) movie->setPartColors(multiplerColor(k));
                addMesh(*movie);
            }
        }
    _mold = nullptr;
    _library = nullptr;
}

void StaticMovie::addMesh(const Image& image) {
    if (canAdd(image))
        MeshBatch::addMesh(image);
    else if (partLeftOut)
        partLeftOut(image.name(), name());
}

void StaticMovie::addMesh(const MeshBatch& batch) {
    if (canAdd(batch))
        MeshBatch::addMesh(batch);
    else if (partLeftOut)
        partLeftOut(batch.name(), name());
}
